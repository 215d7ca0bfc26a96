/*
 * Settles what leaves the hero room with the hero and what stays, then writes it to the saves.
 * SaveRoom sorts the weapons in his hands before it records plants and rack; LeaveThings empties
 * the hands first and builds on it. SaveForMode picks one of these two ways by the mode of the
 * run. A run with friends is split: GoToFriends keeps the reduced state in left_behind, and
 * RunBeginsTogether puts it into force later.
 */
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
#include "game/weapons/weapon_item_base.h"

bool LobbyExit::Taken() {
    const Ref<MapManager> map = MapManager::Instance();
    return map && map->enterNextMap;
}

// Tests and sets in one step, so of two exits used together just the first gets true. Without a
// map there is nothing to mark, and every call succeeds.
bool LobbyExit::Take() {
    const Ref<MapManager> map = MapManager::Instance();
    return !map || !std::exchange(map->enterNextMap, true);
}

// Weapons of the rack out of his hands: all, or those that the run's rules forbid.
static void LayDown(const RGController& hero, bool all) {
    for (const Ref<WeaponOfTheRack>& his : FindAllOfType<WeaponOfTheRack>(true))  // a skill may hold a third one
        if (his->Held() && (all || RGHand::MustStay(his->Name()))) his->stays = true, hero.hand->DropWeapon(his->Get<RGWeapon>());
}

// What the token machine has drawn for a weapon, and nobody has fitted, goes along with it, as it would hang with it at home.
static void FitWhatWasDrawn() {
    // The drawn item must belong to no weapon yet, and the held weapon must have none, so nothing
    // already fitted is replaced.
    for (const Ref<WeaponOfTheRack>& his : FindAllOfType<WeaponOfTheRack>(true))
        if (const Ref<RGWeapon> weapon = his->Get<RGWeapon>(); his->Held() && his->item && !his->item->owner && !weapon->weapon_item)
            weapon->AddWeaponItem(his->item);
}

void LobbyExit::SaveRoom() {
    if (const Ref<RGController> hero = Focus::OwnHero(); hero && hero->hand->front_weapon) {
        // Read before LayDown, which may empty his hands; SetUpWeapon below needs the name.
        const std::string held = hero->hand->GetWeaponKey();
        LayDown(*hero, false);
        // After LayDown, so that no item goes to a weapon that has to stay.
        FitWhatWasDrawn();
        if (hero->hand->GetAllWeapons().empty()) hero->hand->SetUpWeapon({{held, {}, 0}});  // what the rules allow instead
    }
    const Ref<RoomObjectManager> room = FindObject("/room")->Get<RoomObjectManager>();
    room->SavePlants();
    // Comes after the hands are sorted, so that the rack is recorded with what was just laid down.
    room->SaveForgeWeapons();
}

void LobbyExit::LeaveThings() {
    if (const Ref<RGController> hero = Focus::OwnHero()) {
        if (hero->mount) hero->mount->Land();
        // SaveRoom sorts the hands again, but by then no weapon of the rack is left in them.
        LayDown(*hero, true);
    }
    SaveRoom();
    PaidAhead::PutAside();
}

void LobbyExit::TakeAlong() {
    RGGameProcess::Inst()->SetUpPlayerInfo();
    PaidAhead::RunBegins();
}

LobbyExit::Parked LobbyExit::Parked::Now() { return {ItemData::data().forgeWeapons, ItemData::data().mechInRoom}; }
void LobbyExit::Parked::Restore() const {
    ItemData::data().forgeWeapons = weapons;
    ItemData::data().mechInRoom = mech;
}

// Takes one copy before SaveRoom and one after it, then puts the first back. The items so still
// show everything at home, while left_behind waits with what remains once the run begins. Only
// weapons and mech are put back; the plants stay as saved.
void LobbyExit::GoToFriends() {
    KeptAtHome::KeepAll();
    PaidAhead::Keep();
    const Parked all = Parked::Now();
    SaveRoom();
    left_behind = Parked::Now();
    all.Restore();
}

void LobbyExit::RunBeginsTogether() {
    // Nothing is pending if GoToFriends was not called, or if this has run already: the reset
    // below makes a second call harmless.
    if (!left_behind) return;
    left_behind->Restore();
    left_behind.reset();
    ItemData::Save();
    PaidAhead::RunBegins();
}

void LobbyExit::SaveProgress(int counter) {
    PlayerSaveData::Save();
    RGGameProcess::Inst()->this_index = counter;
    RGSaveManager::Inst()->SaveGameData();
    ItemData::Save();
}

// The mode has to be set before the call, since it decides the way taken here.
void LobbyExit::SaveForMode() {
    BattleData& run = BattleData::data();
    if (ModeTraits::Of(run.gameMode).uses_things) {
        SaveRoom();
        TakeAlong();
    } else {
        LeaveThings();
        RGGameProcess::Inst()->SetUpPlayerInfo();
        // Follows SetUpPlayerInfo, and BattleData is saved only after it, so the saved run holds
        // the starting weapon of this hero and skin.
        run.InitWeapons(RGController::GetInitWeaponName(emHero(run.playerIndex), run.skinIndex));  // also if he had laid it down
    }
    SaveProgress(0);
    BattleData::Save();
    RGGameProcess::Inst()->use_br_ticket_flag = false;
}
