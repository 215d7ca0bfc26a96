// What a level costs: to build, and to stand there.
#include <benchmark/benchmark.h>

#include "../tests/game/dungeon/level.h"
#include "game/dungeon/traps/floors.h"
#include "held_memory.h"

namespace {

int Objects(const Ref<Object>& in) {
    int count = 1;
    for (int i = 0; i < in->ChildCount(); ++i) count += Objects(in->Child(i));
    return count;
}

// With LongMap-sized chains: the largest that the game has.
void BuildingALevel(benchmark::State& state) {
    int seed = 1;
    EnterLevel(11, "A", seed);
    const double before = Megabytes();
    for (auto _ : state) EnterLevel(11, "A", ++seed);
    state.counters["MB more"] = Megabytes() - before;
}
BENCHMARK(BuildingALevel)->Unit(benchmark::kMillisecond)->Iterations(100);

void AQuietFrame(benchmark::State& state) {
    const auto map = EnterLevel(11, "A", 3);
    for (auto _ : state) World::Frame(.02);
    state.counters["objects"] = Objects(map->object());
}
BENCHMARK(AQuietFrame)->Unit(benchmark::kMillisecond);

// The vault's two guarded rooms: spikes, wax and launchers, all at work.
void AFrameOfTraps(benchmark::State& state) {
    const auto map = EnterLevel(3, "A", 3, "map_vault_1");
    for (const Ref<ObjectSting>& spikes : FindAllOfType<ObjectSting>()) spikes->ShowSting();
    for (auto _ : state) World::Frame(.02);
    state.counters["traps"] =
        map->GetRoomByName("room2_3")->Find("traps")->ChildCount() + map->GetRoomByName("room3_3")->Find("traps")->ChildCount();
}
BENCHMARK(AFrameOfTraps)->Unit(benchmark::kMillisecond);

}  // namespace
