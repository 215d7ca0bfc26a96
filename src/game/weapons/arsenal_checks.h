// What the weapon table can get wrong without anybody noticing until the weapon is in a player's hand. The packer asks.
#pragma once

#include "engine/content/checks.h"
#include "game/data/tables/weapon_info.h"

// The rows as the table has them: their names lack "weapon_".
void CheckArsenal(const std::vector<WeaponInfoRow>& rows, ContentReport& report);
