// Makes a live projectile, strike or blast of a pair of records.
#pragma once

#include "game/bullets/bullet_info.h"

class RGEController;
class RGRandom;

struct BulletFactory {
    static Ref<Object> TakeBullet(BulletInfo bulletInfo, DamageInfo damageInfo, bool invokeOnTake = true,
                                  Ref<Object> parent = {});  // from the pool
    static Ref<Object> CreateBullet(BulletInfo bulletInfo, DamageInfo damageInfo, bool invokeOnTake = true,
                                    Ref<Object> parent = {});  // a new one
    static void UpdateBulletInfo(Ref<Object> bulletObj, BulletInfo bulletInfo, DamageInfo damageInfo, bool invokeOnTake,
                                 Ref<Object> parent);
    static void OnBulletTaken(Ref<Object> bulletObj);
    static void ChangeColor(Ref<Object> bullet, Colour bulletColor);
};

void Tint(const Ref<Object>& tree, Colour colour);  // all of its pictures; what is see-through stays so

struct DamageUtil {
    // A hit on an enemy without a projectile.
    static void HurtDamage(Ref<RGEController> enemyController, DamageInfo damageInfo, RGRandom& random, Vec2 forceDir,
                           Ref<Object> sourceObject);
};
