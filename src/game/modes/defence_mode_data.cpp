#include "game/modes/defence_mode_data.h"

void DefenceModeData::SetHeroLevel(int level) { heroLevel = level; }
void DefenceModeData::SetBatteryLevel(int level) { batteryLevel = level; }
void DefenceModeData::UpdateData() { UNBUILT("the defence map's state"); }

RECORD(DFBatteryInfo) { FIELDS(batteryName, weaponName, weaponLevel, position, hp); }
RECORD(DefenceModeData) { FIELDS(levelScene, waveIndex, baseHp, heroLevel, weaponLevel, batteryLevel, batteriesInfo); }
