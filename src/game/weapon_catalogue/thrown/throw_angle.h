// How a blade is aimed that leaves the hand spinning.
#pragma once

#include "game/weapons/weapon.h"

// In the world: from the weapon itself to its holder's target, and without one where the holder aims.
inline float ThrowAngle(RGWeapon& weapon) {
    // Who throws up or down along a wall may hold the weapon beyond his target, and face away from it.
    if (const Ref<Object> target = weapon.GetControllerTarget()) return (target->Position() - weapon.Position()).Angle();
    const float aim = weapon.controller->fixed_angle;
    return weapon.controller->facing() < 0 ? 180 - aim : aim;
}
