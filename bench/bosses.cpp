#include <benchmark/benchmark.h>

#include "../tests/game/open_game.h"
#include "game/bosses/boss_controller.h"
#include "game/bullets/bullet.h"
#include "game/foundation/content/resources_util.h"

namespace {

// A frame of the busiest boss fight: two angry Sorbets, hit ten times a second, with all their scoops. No wall ends a shot early.
void TwoAngrySorbets(benchmark::State& state) {
    OpenEmptyWorld();
    AddSceneManager();
    AddHud();
    const Ref<Object> hero = Object::Make("hero");
    hero->layer = layer_body_p;
    hero->Add<BoxCollider>()->SetTrigger(true);
    std::vector<Ref<RGEBossController>> sorbets;
    for (const float x : {-6.f, 6.f}) {
        sorbets.push_back(Clone(ResourcesUtil::Load("boss_sorbet"), Vec2{x, 0})->Get<RGEBossController>());
        sorbets.back()->SetRGRandomSeed(int(x) + 7);
        sorbets.back()->start_awake = true;
        sorbets.back()->BossAngry();
    }
    const auto frame = [&] {
        if (Time::Frame() % 5 == 0)
            for (const Ref<RGEBossController>& sorbet : sorbets) sorbet->GetHurt(0, {});
        World::Frame(Time::step);
    };
    for (int i = 0; i < 1000; ++i) frame();
    for (auto _ : state) frame();
    state.counters["shots"] = double(FindAllOfType<RGBullet>().size());
    state.counters["foes"] = double(FindAllOfType<RGEController>().size());
    World::Clear();
}
BENCHMARK(TwoAngrySorbets)->Unit(benchmark::kMillisecond);

}  // namespace
