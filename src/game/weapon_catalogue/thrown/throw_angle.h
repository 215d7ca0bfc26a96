// How a blade is aimed that leaves the hand spinning.
#pragma once

#include "game/bullets/muzzle.h"
#include "game/weapons/weapon.h"

// In the world: from where it leaves the weapon to its holder's target, and without one where the holder aims.
inline float ThrowAngle(RGWeapon& weapon) {
    // Who throws up or down along a wall may hold the weapon beyond his target, and face away from it.
    if (const Ref<Object> target = weapon.GetControllerTarget()) {
        const Vec2 held = weapon.Position(), there = target->Position();
        return (there - LeaveMuzzle(held, (there - held).Normalized(), weapon.controller->object())).Angle();
    }
    const float aim = weapon.controller->fixed_angle;
    return weapon.controller->facing() < 0 ? 180 - aim : aim;
}
