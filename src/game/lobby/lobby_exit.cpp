#include "game/lobby/lobby_exit.h"

#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/lobby/forge.h"
#include "game/lobby/paid_ahead.h"
#include "game/lobby/room_object_manager.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/weapons/hand.h"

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
    KeptAtHome::TidyUp();
    room->SavePlants();
    room->SaveForgeWeapons();
}

void LobbyExit::LeaveThings() {
    if (const Ref<RGController> hero = Focus::OwnHero()) {
        if (hero->mount) hero->mount->Land();
        for (const Ref<RGWeapon>& weapon : hero->hand->GetAllWeapons())
            if (const Ref<WeaponOfTheRack> his = weapon->Get<WeaponOfTheRack>()) his->stays = true, hero->hand->DropWeapon(weapon);
    }
    SaveRoom();
    PaidAhead::PutAside();
}

void LobbyExit::TakeAlong() {
    for (const Ref<WeaponOfTheRack>& his : FindAllOfType<WeaponOfTheRack>(true))
        if (his->Held() && RGHand::MustStay(his->Name())) ItemData::data().forgeWeapons.emplace_back(his->Name());
    RGGameProcess::Inst()->SetUpPlayerInfo();
    PaidAhead::Forget();
}

LobbyExit::Parked LobbyExit::Parked::Now() { return {ItemData::data().forgeWeapons, ItemData::data().mechInRoom}; }
void LobbyExit::Parked::Restore() const {
    ItemData::data().forgeWeapons = weapons;
    ItemData::data().mechInRoom = mech;
}

void LobbyExit::GoToFriends() {
    KeptAtHome::KeepAll();
    PaidAhead::Keep();
    const Parked all = Parked::Now();
    SaveRoom();
    left_behind = Parked::Now();
    all.Restore();
}

void LobbyExit::RunBeginsTogether() {
    if (!left_behind) return;
    left_behind->Restore();
    left_behind.reset();
    ItemData::Save();
    PaidAhead::Forget();
}

void LobbyExit::SaveProgress(int counter) {
    PlayerSaveData::Save();
    RGGameProcess::Inst()->this_index = counter;
    RGSaveManager::Inst()->SaveGameData();
    ItemData::Save();
}

void LobbyExit::SaveForMode() {
    BattleData& run = BattleData::data();
    if (ModeTraits::Of(run.gameMode).uses_things) {
        SaveRoom();
        TakeAlong();
    } else {
        LeaveThings();
        RGGameProcess::Inst()->SetUpPlayerInfo();
        run.InitWeapons(RGController::GetInitWeaponName(emHero(run.playerIndex), run.skinIndex));  // also if he had laid it down
    }
    SaveProgress(0);
    BattleData::Save();
    RGGameProcess::Inst()->use_br_ticket_flag = false;
}
