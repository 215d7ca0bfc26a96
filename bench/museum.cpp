// The museum: its slowest frame while it builds, and a quiet one with all booths standing.
#include <benchmark/benchmark.h>

#include <chrono>

#include "../tests/game/dungeon/level.h"
#include "game/foundation/startup/resources_util.h"
#include "game/lobby/museum/aisles.h"

namespace {

// Answers the milliseconds of the slowest frame, the one in which it is cloned included.
double BuildTheMuseum() {
    using Clock = std::chrono::steady_clock;
    const auto done = [] { return std::ranges::all_of(FindAllOfType<CellerAisleCreator>(), [](auto aisle) { return aisle->createDone; }); };
    double slowest = 0;
    for (bool first = true; first || !done(); first = false) {
        const Clock::time_point before = Clock::now();
        if (first) Clone(ResourcesUtil::Load("map_Scene_museum"));
        World::Frame(.02);
        slowest = std::max(slowest, std::chrono::duration<double, std::milli>(Clock::now() - before).count());
    }
    return slowest;
}

void ComeHome() {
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
