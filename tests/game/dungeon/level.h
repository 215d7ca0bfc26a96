// A level as the game builds it, without a hero.
#pragma once

#include <unistd.h>

#include "../open_game.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_modes.h"
#include "game/multiplayer/game_info.h"
#include "game/run/game_process.h"

inline void OpenDungeon(bool anew = false) {
    if (!OpenGame(anew)) return;
    World::Clear();
    PlayerSaveData::ResetSaveData();  // who has played much meets more foes
    BattleData::Reset();
    Clone(ResourcesUtil::Load("singleton_group"))->name = "singleton_group";
}

// Waits until the rooms have been read and have built themselves.
inline Ref<MapManagerLevel> EnterLevel(int index, const std::string& branch, int seed, const std::string& pattern_map = "") {
    OpenDungeon();
    Scene::Load("nowhere");
    World::Frame(.02);
    Random::Seed(seed);  // of the rooms' own seeds
    BattleData& run = BattleData::data();
    run.gameMode = emGameMode::Normal;
    RGGameProcess::Inst()->this_index = run.levelIndex = index;
    run.branchIndex = branch;
    run.patternMap = pattern_map;
    RGGameInfo::Inst()->SetMapRandomSeed(seed);
    const Ref<MapManagerLevel> map = Clone(ResourcesUtil::Load(MapManager::GetMapManagerName(index)))->Get<MapManagerLevel>();
    map->object()->name = "map_manager";
    for (int frame = 0; frame < 400; ++frame) {
        World::Frame(.02);
        if ((!pattern_map.empty() || (!map->map_list.empty() && map->all_room.size() == map->map_list.size())) && frame > 3) break;
    }
    World::Frame(.02);
    return map;
}
