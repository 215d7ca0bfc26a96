// How a blade is aimed that leaves the hand spinning.
#pragma once

#include "game/weapons/weapon.h"

// In the world: from the weapon itself to its holder's target, and without one where the holder aims.
inline float ThrowAngle(RGWeapon& weapon) {
    float tilt = weapon.controller->fixed_angle;
    if (const Ref<Object> target = weapon.GetControllerTarget()) {
        const Vec2 way = target->Position() - weapon.Position();
        tilt = Atan2(way.y, std::abs(way.x));
    }
    return weapon.controller->facing() < 0 ? 180 - tilt : tilt;
}
