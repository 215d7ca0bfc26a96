// What the defence of the stone remembers between waves, and when the run is left.
#pragma once

#include "game/data/tables/pickable_info.h"
#include "game/foundation/lists/game_modes.h"
#include "game/game.h"

struct DFBatteryInfo {
    std::string batteryName;  // its template
    std::string weaponName;   // lent to a hologram turret
    int weaponLevel = 0;
    Vec2 position;
    int hp = 0;
};

struct DefenceModeData {
    static constexpr int MaxBaseHp = 30;

    emLevelScene levelScene{};
    int waveIndex = 0;
    int baseHp = MaxBaseHp;
    int heroLevel = 0;
    int weaponLevel = 0;
    int batteryLevel = 0;
    std::vector<DFBatteryInfo> batteriesInfo;
    std::vector<PickableInfo> lyingFinds;  // whoever leaves has them

    void SetHeroLevel(int level);
    void SetBatteryLevel(int level);
    void UpdateData();  // from the living map
};
