#include "game/lobby/lobby_exit.h"

#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/dungeon/map_manager.h"
#include "game/lobby/forge.h"
#include "game/lobby/room_object_manager.h"
#include "game/run/game_process.h"

bool LobbyExit::Taken() {
    const Ref<MapManager> map = MapManager::Instance();
    return map && map->enterNextMap;
}

bool LobbyExit::Take() {
    const Ref<MapManager> map = MapManager::Instance();
    return !map || !std::exchange(map->enterNextMap, true);
}

void LobbyExit::SaveRoom() {
    const Ref<RoomObjectManager> room = FindObject("/room")->Get<RoomObjectManager>();
    if (const Ref<ItemForge> forge = room->GetInChildren<ItemForge>()) forge->TidyUp();
    room->SavePlants();
    room->SaveForgeWeapons();
}

void LobbyExit::SaveProgress(int counter) {
    PlayerSaveData::Save();
    RGGameProcess::Inst()->this_index = counter;
    RGSaveManager::Inst()->SaveGameData();
    ItemData::Save();
}

void LobbyExit::SaveForMode() {
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    SaveRoom();
    process->SetUpPlayerInfo();
    SaveProgress(0);
    BattleData::Save();
    process->use_br_ticket_flag = false;
}
