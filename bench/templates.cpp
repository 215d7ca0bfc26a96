// What the game's own templates cost: to read at their first use, to keep, and to clone.
#include <benchmark/benchmark.h>

#include <ctime>

#include "../tests/game/characters/training_ground.h"
#include "game/bullets/bullet.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "held_memory.h"
#include "objects_in.h"

namespace {

double Microseconds(const std::function<void()>& work) {
    const std::clock_t before = std::clock();
    work();
    return 1e6 * double(std::clock() - before) / CLOCKS_PER_SEC;
}

// A template that has been read stays: this is the most that they add to a long game.
void ReadingEveryTemplate(benchmark::State& state) {
    OpenEmptyWorld();
    for (const char* bundle : {"level-common", "level-objects", "hall"}) Content::LoadNow(bundle);
    const double before = Megabytes();
    for (auto _ : state)
        for (const std::string& name : Content::Templates()) Content::FindTemplate(name);
    state.counters["templates"] = double(Content::Templates().size());
    state.counters["MB more"] = Megabytes() - before;
}
BENCHMARK(ReadingEveryTemplate)->Iterations(1)->Unit(benchmark::kSecond);

// Every shot and every weapon that is made of three objects. The label names the dearest.
void CloningRealTemplates(benchmark::State& state) {
    constexpr int clones = 500;
    TrainingGround ground({.hero = emHero::Knight});
    double dearest = 0;
    for (auto _ : state)
        for (const std::string& name : Content::Templates()) {
            const Template kind = Content::FindTemplate(name);
            if (ObjectsIn(kind) != 3 || !(kind->Get<RGBullet>() || name.starts_with("weapon_"))) continue;
            double least = 1e9;
            for (int take = 0; take < 3; ++take) {
                const Ref<Object> heap = Object::Make("heap");
                least = std::min(least, Microseconds([&] {
                                     for (int i = 0; i < clones; ++i) Clone(kind, Vec2{50, 50}, {}, heap);
                                 }));
                DestroyNow(heap);
                World::Frame(0);
            }
            ++state.counters["templates"].value;
            if (least / clones > dearest) dearest = least / clones, state.SetLabel(name);
        }
    state.counters["dearest"] = dearest;
}
BENCHMARK(CloningRealTemplates)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
