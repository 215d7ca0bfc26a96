// What a level costs: to build, and while its traps work.
#include <benchmark/benchmark.h>

#include "../tests/game/dungeon/level.h"
#include "game/dungeon/traps/floors.h"
#include "held_memory.h"

namespace {

// The longest that the game has. The first hundred read the rooms' templates and let the pools grow. Levels differ by up to a megabyte, so
// the hundredth is built once more before what has grown is counted.
void BuildingALevel(benchmark::State& state) {
    OpenDungeon(true);
    int seed = 0;
    while (seed < 100) EnterLevel(14, "A", ++seed);
    const double before = Megabytes();
    for (auto _ : state) EnterLevel(14, "A", ++seed);
    EnterLevel(14, "A", 100);
    state.counters["MB more"] = Megabytes() - before;
}
BENCHMARK(BuildingALevel)->Unit(benchmark::kMillisecond)->Iterations(100);

// The vault's two guarded rooms: spikes, wax and launchers, all at work.
void AFrameOfTraps(benchmark::State& state) {
    OpenDungeon(true);
    const auto map = EnterLevel(3, "A", 3, "map_vault_1");
    for (const Ref<ObjectSting>& spikes : FindAllOfType<ObjectSting>()) spikes->ShowSting();
    for (auto _ : state) World::Frame(.02);
    state.counters["traps"] =
        map->GetRoomByName("room2_3")->Find("traps")->ChildCount() + map->GetRoomByName("room3_3")->Find("traps")->ChildCount();
}
BENCHMARK(AFrameOfTraps)->Unit(benchmark::kMillisecond);

}  // namespace
