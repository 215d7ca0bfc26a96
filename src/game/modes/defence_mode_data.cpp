/*
 * Passes newly bought levels on to those in play, and gathers from the map what a save needs. Each
 * setter stores the level before it tells anyone, because the turrets read it back from the
 * record.
 */
#include "game/modes/defence_mode_data.h"

#include "game/characters/controller.h"
#include "game/modes/defence/defence_map.h"
#include "game/modes/defence/turrets.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/objects/item_pickable.h"
#include "game/run/game_util.h"

void DefenceModeData::SetHeroLevel(int level) {
    heroLevel = level;
    if (GameUtil::IsMultiGame()) {
        for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers)
            if (player && player->controller) player->controller->OnAdditionLevelChanged();
    } else if (const Ref<RGController> hero = Focus::OwnHero())
        hero->OnAdditionLevelChanged();
}

void DefenceModeData::SetBatteryLevel(int level) {
    batteryLevel = level;
    const Ref<MapManagerDefence> map = MapManagerDefence::Instance();
    // Without a map the level is merely stored; a turret takes it up in WhenStarted.
    if (!map) return;
    for (const Ref<DFBattery>& battery : map->batteries)
        if (battery) battery->OnAdditionLevelChanged();
    map->RestoreAllBatteries();
}

void DefenceModeData::UpdateData() {
    const Ref<MapManagerDefence> map = MapManagerDefence::Instance();
    if (!map) return;
    batteriesInfo = map->GetBatteryInfos();
    // Built anew each time, so that finds taken since the last save drop out. One that is already
    // destroyed may still turn up in the search and is left out.
    lyingFinds.clear();
    for (const Ref<ItemPickable>& find : FindAllOfType<ItemPickable>())
        if (!find->object()->Destroyed()) lyingFinds.push_back({find->itemType, find->Name(), find->count});
}

RECORD(DFBatteryInfo) { FIELDS(batteryName, weaponName, weaponLevel, position, hp); }
RECORD(DefenceModeData) { FIELDS(levelScene, waveIndex, baseHp, heroLevel, weaponLevel, batteryLevel, batteriesInfo, lyingFinds); }
