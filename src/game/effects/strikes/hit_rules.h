// Rules that strikes, beams and blasts share.
#pragma once

#include "game/bullets/bullet_trigger.h"

// The zones that something stands in from the moment it appears, and which therefore never see it enter.
std::vector<Ref<RGBulletModTrigger>> ZonesAt(Vec2 centre, Vec2 size);

// What a critical hit multiplies with if it also leaves an element: nothing, without the talent for it.
float ElementalCriticFactor();
