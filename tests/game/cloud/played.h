/*
 * Fills a device's records by direct calls instead of play, with numbers on which the tests rely,
 * such as the 4321 gems and the mage's level 3.
 */
#pragma once

#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/setting_data.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/sandbox/sandbox_maps.h"

// Leaves something in each of the device's records, as some evenings of play would.
inline void PlayAWhile() {
    // A first_in_room of 0 is how a test tells that a device has not been played on yet.
    PlayerSaveData::has_tutorial = PlayerSaveData::first_in_room = 1;
    PlayerSaveData::room_level = 4, PlayerSaveData::furniture_safe_level = 2;
    RGSaveManager::Inst()->AddGem(4321);
    DataUtil::SetHeroUnlock(int(emHero::Mage), true);
    DataUtil::SetHeroLevel(int(emHero::Mage), 3);
    DataUtil::SetPetUnlock(int(emPet::Dog), true);
    ItemData::data().AddMaterial("material_iron", 30);
    ItemData::data().AddSeed("plant_shallot_seed", 4);
    ItemData::data().GetBlueprint("blueprint_weapon_016");
    StatisticData::data().AddEventCount("pass", 3, true);
    SettingData::data().shakeLevel = 2;
    SettingData::Save();
    // Asking for map 2 makes room for it; a test counts three maps afterwards.
    SandboxMaps::data().GetMapData(2);
    SandboxMaps::Save(false);
}
