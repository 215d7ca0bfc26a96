/*
 * Starts a game scene and names the map that a level index leads to. WhenStarted first hands the
 * map seed to SetRGRandomSeed, which is virtual, so a subclass can build its whole level inside
 * that call; music, background colour and path finding follow. The room queries walk all_room,
 * which subclasses fill. RoomInFight is static and reaches the scene's manager through Instance.
 */
#include "game/dungeon/map_manager.h"

#include "game/account/limits/play_time.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/room.h"
#include "game/foundation/lists/game_modes.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/sdk/analytics.h"

void MapManager::WhenStarted() {
    SetRGRandomSeed(RGGameInfo::Inst()->map_random_seed);
    if (bgm_clip.empty())
        Log(Name() + " has no bgm clip");
    else
        RGMusicManager::Inst()->PlayBGM(bgm_clip);
    if (const Ref<Camera> camera = Camera::Main()) camera->background = {camera_bg_r, camera_bg_g, camera_bg_b, camera_bg_a};
    RGGetPath::RegisterTransform(object());
    try {
        StatisticGameStart();
    } catch (const std::exception&) {}  // a level begins without it as well
}

void MapManager::SetRGRandomSeed(int seed) { rg_random.SetRandomSeed(seed); }

Ref<RGRoomX> MapManager::GetRoomByName(const std::string& room_name) {
    for (const Ref<RGRoomX>& room : all_room)
        if (room && room->Name() == room_name) return room;
    return {};
}

Ref<RGRoomX> MapManager::RoomInFight() {
    if (const Ref<MapManager> map = Instance())
        for (const Ref<RGRoomX>& room : map->all_room)
            if (room && room->FightIsOn()) return room;
    return {};
}

Ref<MapManager> MapManager::Instance() {
    static Ref<MapManager> here;
    // The search is repeated only while the kept reference tests empty.
    if (!here) here = FindOfType<MapManager>();
    return here;
}

void MapManager::StatisticGameStart() {
    if (gameStartTracked) return;
    TAUtil::Track("game_start", "game_length", GameTimeCounter::lastTime);
    // Set after Track, so if Track throws, the next scene tries again. The flag is static: one
    // success counts for the whole run of the program.
    gameStartTracked = true;
}

std::string MapManager::GetMapManagerName(int levelIndex) {
    BattleData& run = BattleData::data();
    const bool waiting = DataUtil::IsMultiRoom();
    // patternMap is emptied as it is read, so it serves for one call and later calls go by the
    // level index. A waiting room leaves it untouched.
    if (!waiting && !run.patternMap.empty()) return std::exchange(run.patternMap, {});
    if (run.IsNormalMode()) {
        if (waiting || levelIndex == 0) return "map_A0";
        if (levelIndex == 16) return "map_G1";
        if (levelIndex > 0) return "map_" + run.branchIndex + std::to_string(levelIndex);
        if (levelIndex == -1) return "map_Scene_toturial";
        if (levelIndex == -2) return "map_A1";
        if (levelIndex == -3) return "map_Scene_toturial_advance";
    }
    if (run.IsBossRushMode()) {
        if (waiting || levelIndex == 0) return "map_A0";
        if (levelIndex >= 13) return "map_End_BR";
        // With n for BR_PER_LEVEL_COUNT, indices 1 to n give map number 1 and n + 1 gives 2.
        return "map_" + run.branchIndex + std::to_string((levelIndex - 1) / RGGameProcess::BR_PER_LEVEL_COUNT + 1) + "_BR";
    }
    switch (run.gameMode) {
        case emGameMode::Defence: return "map_zombie";
        case emGameMode::Endless: return "map_endless";
        case emGameMode::Soccer: return "map_soccer";
        case emGameMode::Sandbox: return "map_sandbox";
        default: return "map_A0";
    }
}

CLASS(MapManager, Behaviour) { FIELDS(level, bgm_clip, camera_bg_r, camera_bg_g, camera_bg_b, camera_bg_a, centerPoint); }
