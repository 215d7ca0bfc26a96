// Blows that go straight ahead and take their holder along.
#pragma once

#include "game/weapons/weapon.h"

// A strike where the record puts it, mirrored as its holder is. It tells none of the weapon's events.
Ref<Object> Stab(RGWeapon& weapon, const BulletInfo& bullet, const DamageInfo& hit);
// Pushes the holder the way that a mirrored strike points; a negative force pushes it back.
void Lunge(RGWeapon& weapon, const Ref<Object>& strike, float force);
// Both, with one of the weapon's bullet records at its gun point.
Ref<Object> Thrust(RGWeapon& weapon, int record, float force);
// A strike that goes along with the holder, mirrored as that is.
Ref<Object> Sweep(RGWeapon& weapon, const BulletInfo& bullet, const DamageInfo& hit);
