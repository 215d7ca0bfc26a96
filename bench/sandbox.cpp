// What a full map of the sandbox costs, and whether trying it out leaves anything behind.
#include <benchmark/benchmark.h>

#include "../tests/game/start_game.h"
#include "engine/graphics/painter.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/lists/game_modes.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_scene_manager.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sandbox/placed_object.h"
#include "game/sandbox/room_info.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "held_memory.h"

namespace {

// Also the bound of the other ids in FullMap: a remainder by 38 gives 0 to 37, so no battle room
// gets among the 5,000.
constexpr int room_id = 38;

// 5,000 things of all kinds around the start, and 30 battle rooms in the north.
SandboxMapData FullMap() {
    SandboxMapData map;
    // Hands back the new entry so that more can be added to it. The next call may move the list,
    // so the reference mustn't be kept.
    const auto add = [&](int id, int x, int y) -> SandboxObjectData& {
        return map.objectDatas.emplace_back(id, SandboxObjectData::Datas{{"x", std::to_string(x)}, {"y", std::to_string(y)}});
    };
    // A hundred to a row, two apart: x runs from 3 to 201, y from 21 to 119. Four of five take the
    // first 24 ids and each fifth goes through all 38: number 7 has id 7 at (17, 21), number 10
    // has id 2.
    for (int i = 0; i < 5000; ++i) add(i % 5 ? i % 24 : i / 5 % room_id, 3 + i % 100 * 2, 21 + i / 100 * 2);
    // Ten across and three up, 19 apart, beginning above the last row of things.
    for (int i = 0; i < 30; ++i)
        add(room_id, 15 + i % 10 * 19, 132 + i / 10 * 19).datas["room"] =
            JsonUtil::ToJson(SBRoomInfo{emSBRoom::Enemy, SBRoomInfo::looks[i % 8], {15, 15}, emDirection::Up | emDirection::Down, {}});
    map.startPosition = {102, 118};
    return map;
}

void Open() {
    StartGame("Scene_Game");
    Application::Run(.1);
    Content::LoadNow("sandbox");
    BattleData::data().gameMode = emGameMode::Sandbox;
    SandboxConfigData::data().firstEnter = false;
    SandboxMaps::data().SetEditingMap(FullMap());
}

// The scene before it is taken down in the same frames.
void Build() {
    // This reference turns empty when the old manager is gone. Waiting for the new one alone could
    // end at once, with the old scene still there.
    const Ref<MapManager> old = MapManager::Instance();
    Scene::Load("Scene_Game");
    while (old || !MapManagerSandbox::Instance()) Application::Step();
    Application::Step();
}
// Waits in steps of a tenth until the map's manager and the hero's controller exist; the manager
// is asked for first.
void MeetHero() {
    while (!MapManagerSandbox::Instance() || !RGGameSceneManager::GetInstance()->controller) Application::Step(.1);
    Application::Step();
}

void BuildingAFullMap(benchmark::State& state) {
    Open();
    // Chosen before the scene is loaded, so that the map is built for this mode.
    BattleData::data().SetSandboxEditing(state.range(0));
    for (auto _ : state) Build();
    Application::Stop();
}
BENCHMARK(BuildingAFullMap)->ArgName("editing")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond)->Iterations(5);

void AFrameOfAFullMap(benchmark::State& state) {
    Open();
    BattleData::data().SetSandboxEditing(state.range(0));
    Build();
    MeetHero();
    Camera::Main()->size = 20;
    for (auto _ : state) World::Frame(1.f / 60);
    // The timed frames don't include drawing. One picture is painted afterwards so that there are
    // draw calls to count.
    Painter::Frame();
    state.counters["draw calls"] = Painter::DrawCalls();
    Application::Stop();
}
BENCHMARK(AFrameOfAFullMap)->ArgName("editing")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond)->Iterations(300);

void ANewFloor(benchmark::State& state) {
    Open();
    Build();
    // Goes through tiles 0 to 8, so each round asks for another floor than the one before.
    for (int tile = 0; auto _ : state) MapManagerSandbox::Instance()->RefreshFloor(tile++ % 9);
    Application::Stop();
}
BENCHMARK(ANewFloor)->Unit(benchmark::kMillisecond)->Iterations(90);

// By the editor's own buttons. The first ten changes fill the pools.
void FiftyChangesBetweenEditingAndPlaying(benchmark::State& state) {
    Open();
    Build();
    const auto change = [](int times) {
        for (; times > 0; --times) {
            MeetHero();
            // Kept to see when the change is done: it turns empty once the old scene's canvas is
            // gone.
            const Ref<UICanvas> canvas = UICanvas::GetInstance();
            // The editor's window exists only while editing, so its presence tells which button
            // leads to the other mode.
            canvas->windowSandbox ? canvas->windowSandbox->OnClick_Play() : canvas->BtnRetryClick();
            while (canvas) Application::Step(.1);
        }
        MeetHero();
        return Held{Megabytes(), FindAllOfType<Component>(true).size()};
    };
    const auto before = change(10);
    for (auto _ : state) ReportGrowth(state, before, change(50));
    Application::Stop();
}
BENCHMARK(FiftyChangesBetweenEditingAndPlaying)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
