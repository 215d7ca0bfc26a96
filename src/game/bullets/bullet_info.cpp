/*
 * Fills the records that travel with a shot: from plain values, from a template's carrier, or from
 * the numbers kept in an inspector entry. The setters change the record in place and answer a
 * copy. The angle depends on the order of calls, as a weapon that is already set overrides the
 * angle given to SetUp.
 */
#include "game/bullets/bullet_info.h"

#include "game/bullets/damage_carrier.h"
#include "game/weapons/weapon.h"

BulletInfo BulletInfo::SetUp(Template proto, Ref<Object> source, float flight, Vec2 position, float angle, int side) {
    bulletProto = proto;
    sourceObject = source;
    speed = flight;
    createPosition = position;
    directionAngle = angle;
    camp = side;
    size = 1;
    // With a held source weapon this replaces the angle just given; without one the angle stays.
    // To keep an angle of your own, call SetAngle afterwards.
    return AdjustAngle();
}

BulletInfo BulletInfo::AdjustAngle() {
    if (!sourceWeapon || !sourceWeapon->controller) return *this;
    RGWeapon& weapon = *sourceWeapon;
    RGBaseController& holder = *weapon.controller;
    // The holder's deviation is a share on top: a weapon's 4 with a holder's .5 gives 4 * 1.5 = 6,
    // so the shot strays up to 6 degrees to either side.
    const float most = float(weapon.deviation) * (holder.attribute()->deviation + 1);
    const float spread = weapon.rg_random.Range(-most, most);
    // A strike's angle is mirrored for a holder who faces left: 30 becomes -30 before the spread
    // is added.
    if (weapon.HasDamageType(bulletProto, emDamageType::Melle | emDamageType::MelleAngle))
        directionAngle = (holder.facing() > 0 ? holder.fixed_angle : -holder.fixed_angle) + spread;
    else
        directionAngle = weapon.fixedAngle() + spread;
    return *this;
}

DamageInfo DamageInfo::SetUp(Template bullet, int amount, int critical, int push, int side) {
    SetBullet(bullet);
    damage = amount;
    critic = critical;
    repel = push;
    camp = side;
    return *this;
}

DamageInfo DamageInfo::SetBullet(Template bullet) {
    // Without a template or a carrier on it, the kind stays as it was.
    if (bullet)
        if (const Ref<DamageCarrier> carrier = bullet->Get<DamageCarrier>()) damageType = carrier->damageType;
    return *this;
}

BulletInfo BulletInfoInspector::GetBulletInfo() const {
    // Source, place, angle and camp keep their defaults, so the caller has to set them.
    BulletInfo info;
    info.bulletProto = bulletProto;
    info.speed = speed;
    info.size = size;
    return info;
}

DamageInfo BulletInfoInspector::GetDamageInfo() const {
    return DamageInfo().SetBullet(bulletProto).SetDamage(damage).SetCritic(critic).SetThroughCount(throughCount).SetRepel(repel);
}

ENUM(emDamageType) {
    FLAG_VALUES(None, Physics, Magic, Laser, Fire, Explode, Ice, Gas, Energy, Metal, Arrow, Electric, Throw, Create, Divide, MultiTrigger,
                Upgradable, Melle, Dart, MelleAngle, IgnoreBox);
}
ENUM(emDestroyState) { VALUES(None, Destroy, ForceAlive, ForceDestroy); }
RECORD(BulletInfo) {
    FIELDS(bulletProto, sourceObject, sourceWeapon, createPosition, initVelocity, speed, size, directionAngle, reflectCount, duration,
           camp);
}
RECORD(DamageInfo) { FIELDS(damageType, damage, throughCount, critic, repel, damageInterval, camp, levels); }
RECORD(BulletInfoInspector) { FIELDS(bulletProto, speed, size, damage, critic, repel, throughCount); }
