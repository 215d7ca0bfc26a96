// A frame of the real game in a level that nobody fights in: with its hero, its HUD, and at least 7,000 objects.
#include <benchmark/benchmark.h>

#include "../tests/game/start_game.h"
#include "engine/graphics/painter.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "objects_in.h"

namespace {

constexpr int wanted_objects = 7000;

Ref<MapManagerLevel> Enter(int level, const std::string& branch) {
    RGGameProcess::Inst()->this_index = BattleData::data().levelIndex = level;
    BattleData::data().branchIndex = branch;
    Scene::Load("Scene_Game");
    Application::Run(3);
    return MapManagerLevel::Instance();
}

// Floors and walls are tile maps, so even the largest level has far fewer. It gets copies of all that stands in its rooms, beside it.
void FillUp(MapManagerLevel& map) {
    std::vector<Ref<Object>> things;
    for (const Ref<RGRoomX>& room : map.all_room)
        for (int group = 0; group < room->object()->ChildCount(); ++group)
            for (int i = 0; i < room->object()->Child(group)->ChildCount(); ++i) things.push_back(room->object()->Child(group)->Child(i));
    for (int copy = 1; ObjectsIn(map.object()) < wanted_objects; ++copy)
        for (const Ref<Object>& thing : things)
            Clone(thing, thing->Position() + Vec2(copy * 5 * MapManagerLevel::cell, 0), {}, thing->Parent());
    Application::Run(3);
}

void AQuietFrame(benchmark::State& state) {
    StartGame("Scene_Game");
    const Ref<MapManagerLevel> map = Enter(14, "A");
    state.counters["its own objects"] = ObjectsIn(map->object());
    FillUp(*map);
    for (auto _ : state) Application::Step(Time::step);
    state.counters["objects"] = ObjectsIn(map->object());
    if (!RGGameSceneManager::GetInstance()->controller) state.SkipWithError("there is no hero");
    Application::Stop();
}
BENCHMARK(AQuietFrame)->Iterations(5000)->Unit(benchmark::kMillisecond);

// In each of the eight places: a picture of every room, and one of the whole level. "draw calls" is the most that one took.
void DrawingEveryPlace(benchmark::State& state) {
    const std::pair<int, const char*> places[] = {{4, "A"}, {4, "B"}, {4, "C"}, {9, "A"}, {9, "B"}, {9, "C"}, {14, "A"}, {14, "B"}};
    StartGame("Scene_Game");
    int most = 0;
    const auto draw = [&](Vec2 middle, float size) {
        Camera::Main()->object()->SetPosition(middle);
        Camera::Main()->size = size;
        Painter::Frame();
        most = std::max(most, Painter::DrawCalls());
    };
    for (auto _ : state)
        for (const auto& [level, branch] : places) {
            const Ref<MapManagerLevel> map = Enter(level, branch);
            FillUp(*map);
            const float usual = Camera::Main()->size;
            for (const Ref<RGRoomX>& room : map->all_room) draw(room->Position() + Vec2{20, 20}, usual);
            draw(map->centerPoint, 1000);
        }
    state.counters["draw calls"] = most;
    Application::Stop();
}
BENCHMARK(DrawingEveryPlace)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
