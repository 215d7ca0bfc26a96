// The lists that the whole game shares.
#pragma once

#include "game/foundation/channels.h"
#include "game/foundation/game_modes.h"
#include "game/foundation/heroes_and_pets.h"
#include "game/foundation/item_kinds.h"
#include "game/foundation/talents_and_factors.h"
#include "game/weapons/weapon_type.h"
