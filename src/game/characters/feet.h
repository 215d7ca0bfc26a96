// What of somebody stands on the floor, and is stopped by walls and by others: the child "collider".
#pragma once

#include "game/game.h"

// Heroes pass each other and all companions, or four players and their pets would shove each other about. Everybody else holds each
// other off, companions too.
struct Feet {
    static int OfHeroes() { return LayerNamed("Feet_P"); }
    static int OfCompanions() { return LayerNamed("Feet_pet"); }
    static LayerMask OfAll() { return MaskOf(layer_body, OfHeroes(), OfCompanions()); }
};
