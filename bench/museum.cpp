// The museum: its slowest frame while it builds, and a quiet one with all booths standing.
#include <benchmark/benchmark.h>

#include <ctime>

#include "../tests/game/dungeon/level.h"
#include "game/foundation/content/resources_util.h"
#include "game/lobby/museum/aisles.h"

namespace {

// Answers the processor's milliseconds for the slowest frame, those in which it is read and cloned included.
double BuildTheMuseum() {
    const auto done = [] { return std::ranges::all_of(FindAllOfType<CellerAisleCreator>(), [](auto aisle) { return aisle->createDone; }); };
    double slowest = 0;
    Template museum;
    for (int frame = 0; frame < 2 || !done(); ++frame) {
        if (frame > 10000) throw std::runtime_error("The museum is never finished.");
        const std::clock_t before = std::clock();
        if (frame == 0) museum = ResourcesUtil::Load("map_Scene_museum");
        if (frame == 1) Clone(museum);
        World::Frame(.02);
        slowest = std::max(slowest, 1000. * double(std::clock() - before) / CLOCKS_PER_SEC);
    }
    return slowest;
}

void ComeHome() {
    OpenDungeon(true);
    EnterLevel(1, "A", 1);
    Content::LoadNow("celler");
    Scene::Load("HeroRoom");
    for (int frame = 0; frame < 50; ++frame) World::Frame(.02);
}

void BuildingTheMuseum(benchmark::State& state) {
    ComeHome();
    for (auto _ : state) state.counters["slowest frame, ms"] = BuildTheMuseum();
}
BENCHMARK(BuildingTheMuseum)->Unit(benchmark::kMillisecond)->Iterations(1);

void AQuietFrameInTheMuseum(benchmark::State& state) {
    ComeHome();
    BuildTheMuseum();
    for (auto _ : state) World::Frame(.02);
    for (const Ref<CellerAisleCreator>& aisle : FindAllOfType<CellerAisleCreator>())
        state.counters["booths"] += aisle->object()->ChildCount() - 1;
}
BENCHMARK(AQuietFrameInTheMuseum)->Unit(benchmark::kMillisecond);

}  // namespace
