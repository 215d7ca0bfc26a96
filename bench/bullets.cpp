#include <benchmark/benchmark.h>

#include "../tests/game/open_game.h"
#include "game/bullets/bullet_factory.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/run/prefab_pool.h"
#include "game/foundation/startup/resources_util.h"
#include "game/multiplayer/net_controller_manager.h"

namespace {

constexpr float hall = 40;  // its width and height

// A target that walks about, is hit, and thinks nothing.
class BenchTarget : public RGEController {
public:
    Vec2 heading;
    void WhenStarted() override {}
    void WhenDestroyed() override {}
    void EveryFrame() override {}
    void EveryStep() override { rigibody->SetVelocity(heading); }
    void ContactEnter(const Contact& contact) override { heading = Reflect(heading, contact.normal); }
    void GetHurt(int, Ref<Object>) override {}
    void GetForce(Vec2, float) override {}
};
CLASS(BenchTarget, RGEController) {}

Vec2 Somewhere() { return {Random::Range(1.f, hall - 1), Random::Range(1.f, hall - 1)}; }

Ref<Object> Thing(const char* tag, int layer, Vec2 at) {
    const auto made = Object::Make(tag);
    made->tag = tag;
    made->layer = layer;
    made->SetPosition(at);
    return made;
}

void Open() {
    OpenGame();
    World::Clear();
    NetControllerManager::Inst();  // it is there in every game, and asked for by every hit
    Random::Seed(1);
    for (int i = 0; i <= int(hall); ++i)
        for (const Vec2 at : {Vec2{float(i), 0}, Vec2{float(i), hall}, Vec2{0, float(i)}, Vec2{hall, float(i)}})
            Thing("Wall", layer_wall, at)->Add<BoxCollider>();
    for (int i = 0; i < 100; ++i) {
        const auto enemy = Thing("Body_E", layer_body_e, Somewhere());
        enemy->Add<CircleCollider>()->SetRadius(.4f);
        enemy->Add<Body>();
        enemy->Add<BenchTarget>()->heading = Direction(Random::Range(0.f, 360.f)) * 4;
    }
}

Ref<Object> Fire(const Template& kind) {
    BulletInfo bullet;
    bullet.SetUp(kind, {}, 9, Somewhere(), Random::Range(0.f, 360.f), 1);
    return BulletFactory::TakeBullet(bullet, DamageInfo().SetDamage(3).SetCritic(10).SetRepel(3).SetCamp(1));
}

// A whole frame of a fight: whatever hit something is fired anew, outside the measured time.
void FightWithRealBullets(benchmark::State& state) {
    Open();
    const Template kind = ResourcesUtil::Load("bullet_bolt");
    std::vector<Ref<Object>> shots(state.range(0));
    for (auto _ : state) {
        state.PauseTiming();
        for (Ref<Object>& shot : shots)
            if (!shot || !shot->Active()) shot = Fire(kind);
        state.ResumeTiming();
        World::Frame(Time::step);
    }
    World::Clear();
}
BENCHMARK(FightWithRealBullets)->Arg(0)->Arg(2000)->Unit(benchmark::kMillisecond);

void TakeABulletAndStoreIt(benchmark::State& state) {
    Open();
    const Template kind = ResourcesUtil::Load("bullet_bolt");
    std::vector<Ref<Object>> others(500);  // that fly meanwhile
    for (Ref<Object>& shot : others) shot = Fire(kind);
    int made = 0;
    for (auto _ : state) {
        PrefabPool::Inst()->Store(Fire(kind));
        if (++made % 1000 == 0) {
            state.PauseTiming();
            World::Frame(Time::step);
            state.ResumeTiming();
        }
    }
    World::Clear();
}
BENCHMARK(TakeABulletAndStoreIt)->Unit(benchmark::kMicrosecond);

}  // namespace
