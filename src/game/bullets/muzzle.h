// Where a shot begins. Weapons are held above the floor, so close to a wall the muzzle is drawn inside it or beyond it.
//
// The way over the floor decides, from the shooter to below the muzzle. With a wall in it, the shot begins before that wall, and hits it.
// Else it begins at the muzzle, lowered until its middle is clear of the wall behind.
// Whatever else of it still touches a wall doesn't end it: RGBulletTrigger::Reaches.
#pragma once

#include "game/bullets/bullet_info.h"

// For a record that knows its shooter, its bullet and its angle. Only what flies is moved.
BulletInfo LeaveMuzzle(BulletInfo record, Vec2 muzzle);
// For a new shot that has its size and its direction, before it sets off.
void LeaveMuzzle(const Ref<Object>& shot, const Ref<Object>& shooter);
// For a beam.
Vec2 LeaveMuzzle(Vec2 muzzle, Vec2 way, const Ref<Object>& shooter);

// A shot that waits at a weapon's muzzle and turns with it. It neither flies nor hits until it is woken.
Ref<Object> Nock(const Template& shot, const Ref<Object>& muzzle);
