// Bullets that leave together, and what every shot and swing of a weapon has in common.
#pragma once

#include "game/bullets/bullet_factory.h"
#include "game/weapons/weapon.h"

// Of bullet i, counted from 0: an odd number has one in the middle, an even number two beside it.
constexpr float FanAngle(int i, int count, float step) { return (float(i) - float(count - 1) / 2) * step; }

// Around the angle that the record has. They know no weapon: whoever fires with one tells its events himself.
std::vector<Ref<Object>> Fan(BulletInfo bullet, DamageInfo hit, int count, float step);
std::vector<Ref<Object>> Ring(BulletInfo bullet, DamageInfo hit, int count, float first = 0);  // first: where it begins, from that angle

float DrawSpread(RGWeapon& weapon);                   // degrees off the aim
float DrawSpeed(RGWeapon& weapon, float correction);  // of its first record, up to so much more or less
// The step of a fan that must not go around its holder.
constexpr int NarrowFan(int count, int step) { return count * step > 360 ? 360 / count : step; }
bool HasTrail(RGWeapon& weapon);             // its first bullet draws one
void ClearTrail(const Ref<Object>& bullet);  // of its earlier flight

// Both tell the weapon's listeners of the bullet.
Ref<Object> Shoot(RGWeapon& weapon, const BulletInfo& bullet, const DamageInfo& hit);     // from the pool
Ref<Object> ShootNew(RGWeapon& weapon, const BulletInfo& bullet, const DamageInfo& hit);  // a clone of its own
// A strike around the hand, mirrored as its holder is; the swing back is upside down.
Ref<Object> Swing(RGWeapon& weapon, BulletInfo bullet, const DamageInfo& hit, bool back);
