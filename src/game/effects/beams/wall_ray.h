// How far a beam gets, and where it goes on from the wall that it meets.
#pragma once

#include "game/game.h"

// The wall that ends a beam. A reflected beam passes the wall that it starts on, also where two tiles of it join; if it finds no
// other, it ends where it begins.
Hit CastBeam(Vec2 from, Vec2 direction, float distance, LayerMask walls, bool reflected);

// The direction in which it leaves that wall. From a corner it goes back the way it came, so that it never gets into the rock.
Vec2 ReflectBeam(const Hit& wall, Vec2 direction, LayerMask walls);
