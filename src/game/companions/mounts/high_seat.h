// A rider and his weapons are a unit above the floor. With his back to a wall they reach into it, though he stands before it.
#pragma once

#include "game/game.h"

// Whether what `shooter` sends that way passes in front of the wall: he rides, the wall is right behind him, and it doesn't head for it.
bool PassesBeforeWall(const Ref<Object>& shooter, const Ref<Collider>& wall, Vec2 way);
// The same for a beam, of which only the beginning is known.
bool PassesBeforeWall(Vec2 muzzle, const Ref<Collider>& wall, Vec2 way);
