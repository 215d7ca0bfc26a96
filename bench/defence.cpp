// What the defence costs late in a run, and whether a long one leaves anything behind.
#include <benchmark/benchmark.h>

#include "../tests/game/start_game.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_modes.h"
#include "game/modes/defence/defence_map.h"
#include "game/modes/defence/turrets.h"
#include "game/objects/item_pickable.h"
#include "game/objects/pots.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "held_memory.h"

namespace {

void Run(double seconds) {
    for (int i = 0; i < seconds * 50; ++i) Application::Step(.02);
}

// With twelve turrets; neither they nor the hero nor the stone can fall.
Ref<MapManagerDefence> OpenField(int wave) {
    constexpr int plenty = 1'000'000'000;
    StartGame("Scene_Game");
    Run(2);
    BattleData::data().gameMode = emGameMode::Defence;
    MapManagerDefence::Record() = {.waveIndex = wave - 1, .baseHp = plenty, .batteriesInfo = {}, .lyingFinds = {}};
    RGGameProcess::Inst()->NextScene();
    while (!MapManagerDefence::Instance() || !RGGameSceneManager::GetInstance()->controller) Run(.1);
    for (int k = 0; k < 12; ++k)
        DFBattery::CreateBattery({k % 3 ? "tower_gun" : "tower_flame", "", 0, Vec2(34 + k / 2 * 2, k % 2 ? 23 : 29), plenty});
    Run(1);
    for (const Ref<RoleAttribute>& made_of : FindAllOfType<RoleAttribute>()) made_of->hp = made_of->max_hp = plenty;
    return MapManagerDefence::Instance();
}

void AFrameOfWave(benchmark::State& state) {
    const Ref<MapManagerDefence> map = OpenField(int(state.range(0)));
    while (map->enemyCount == 0) Run(.1);
    Run(8);
    int most = 0;
    for (auto _ : state) World::Frame(.02), most = std::max(most, map->enemyCount);
    state.counters["foes"] = most;
    Application::Stop();
}
// Six gates: with bosses, and with crowds.
BENCHMARK(AFrameOfWave)->Arg(360)->Arg(361)->Unit(benchmark::kMillisecond)->Iterations(750);

// The first 45 waves fill the pools; the fifty after them are measured.
void FiftyWaves(benchmark::State& state) {
    const Ref<MapManagerDefence> map = OpenField(1);
    map->waveInterval = map->waveExInterval = 4;
    map->createInterval = .2f;
    const auto fight_until = [&](int wave) {
        while (map->waveIndex() < wave) {
            Run(2);
            for (const Ref<RGEController>& foe : FindAllOfType<RGEController>()) foe->Dead({}, true);
            // What foes leave lies there until somebody fetches or drinks it, as a player does.
            for (const Ref<ItemPickable>& found : FindAllOfType<ItemPickable>()) Destroy(found->object());
            for (const Ref<Pot>& potion : map->enemyRoot()->GetAllInChildren<Pot>()) Destroy(potion->object());
        }
        Run(3.5);
        return Held{Megabytes(), FindAllOfType<Component>().size()};
    };
    const auto before = fight_until(46);
    for (auto _ : state) ReportGrowth(state, before, fight_until(96));
    Application::Stop();
}
BENCHMARK(FiftyWaves)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
