// The lists that the whole game shares.
#pragma once

#include "game/foundation/content/channels.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
