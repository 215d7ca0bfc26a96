/*
 * Builds strikes through BulletFactory and flips them by the holder's facing. Thrust stabs first,
 * because the lunge takes its direction from the finished strike. If the factory gives nothing,
 * there is no flip and no push, and the caller gets the empty reference.
 */
#include "game/weapon_catalogue/melee/thrust.h"

#include "game/bullets/bullet_factory.h"

Ref<Object> Stab(RGWeapon& weapon, const BulletInfo& bullet, const DamageInfo& hit) {
    const Ref<Object> strike = BulletFactory::TakeBullet(bullet, hit);
    if (strike) strike->SetLocalScale({float(weapon.controller->facing()), 1});
    return strike;
}

void Lunge(RGWeapon& weapon, const Ref<Object>& strike, float force) {
    // Flipping the scale doesn't turn Right(), so it is negated for a holder who faces left.
    if (strike) weapon.controller->GetForce(weapon.controller->facing() > 0 ? strike->Right() : -strike->Right(), force);
}

Ref<Object> Thrust(RGWeapon& weapon, int record, float force) {
    const Ref<Object> strike = Stab(weapon, weapon.GetBulletInfo(record), weapon.GetDamageInfo(record));
    Lunge(weapon, strike, force);
    return strike;
}

Ref<Object> Sweep(RGWeapon& weapon, const BulletInfo& bullet, const DamageInfo& hit) {
    const Ref<Object> strike = BulletFactory::TakeBullet(bullet, hit, true, weapon.controller->object());
    if (strike) strike->SetLocalScale({float(weapon.controller->facing()), 1});
    return strike;
}
