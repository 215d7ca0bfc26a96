// The two records that travel with every shot, strike and blast: what flies from where, and what it does to whom it meets.
#pragma once

#include "game/bullets/damage_type.h"
#include "game/game.h"

class RGWeapon;

// Every setter changes the record and answers a copy, so that they chain.
struct BulletInfo {
    Template bulletProto;
    Ref<Object> sourceObject;  // damage and kills are its
    Ref<RGWeapon> sourceWeapon;
    Vec2 createPosition;
    Vec2 initVelocity;         // of what fired it, while that moved
    float speed = 0;           // units a second
    float size = 0;            // 0 or less keeps the template's
    float directionAngle = 0;  // degrees in the world
    int reflectCount = 0;
    float duration = 0;  // seconds
    int camp = 0;

    BulletInfo SetUp(Template bulletProto, Ref<Object> sourceObject, float speed, Vec2 createPosition, float directionAngle, int camp);
    BulletInfo RotateAngle(float angleDelta) { return directionAngle += angleDelta, *this; }
    BulletInfo SetAngle(float angle) { return directionAngle = angle, *this; }
    BulletInfo SetBullet(Template bullet) { return bulletProto = bullet, AdjustAngle(); }
    BulletInfo AdjustAngle();  // melee strikes aim with their holder
    BulletInfo SetPosition(Vec2 position) { return createPosition = position, *this; }
    BulletInfo SetSourceObject(Ref<Object> source) { return sourceObject = source, *this; }
    BulletInfo SetSpeed(float value) { return speed = value, *this; }
    BulletInfo SetBulletSize(float bulletSize) { return size = bulletSize, *this; }
    BulletInfo SetDuration(float value) { return duration = value, *this; }
    BulletInfo SetInitVelocity(Vec2 velocity) { return initVelocity = velocity, *this; }
    BulletInfo SetReflectCount(int count) { return reflectCount = count, *this; }
    BulletInfo SetCamp(int value) { return camp = value, *this; }
    BulletInfo SetSourceWeapon(Ref<RGWeapon> weapon) { return sourceWeapon = weapon, *this; }
};

struct DamageInfo {
    emDamageType damageType = emDamageType::None;
    int damage = 0;
    int throughCount = 0;      // further targets it passes; the largest number for all
    int critic = 0;            // percent
    int repel = 0;             // knock-back for each point of damage
    float damageInterval = 0;  // seconds between hits on one target, for what stays in contact
    int camp = 0;
    int levels = 0;  // bought for the weapon behind it; `damage` has grown by them already

    // What a shot leaves or splits into, and a weapon's numbers beside its records: a tenth more for each level.
    int Grown(int own) const { return own + int(float(own * levels) * .1f); }

    DamageInfo SetUp(Template bullet, int damage, int critic, int repel, int camp);
    DamageInfo SetBullet(Template bullet);  // takes its kind
    DamageInfo SetDamage(int value) { return damage = value, *this; }
    DamageInfo AddDamage(int more) { return damage += more, *this; }
    DamageInfo SetOwnDamage(int own) { return damage = Grown(own), *this; }  // a number that the levels haven't reached yet
    DamageInfo SetDamageInterval(float value) { return damageInterval = value, *this; }
    DamageInfo SetCritic(int value) { return critic = value, *this; }
    DamageInfo SetThrough(bool flag) { return throughCount = flag ? 2147483647 : 0, *this; }
    DamageInfo SetRepel(int value) { return repel = value, *this; }
    DamageInfo SetThroughCount(int value) { return throughCount = value, *this; }
    DamageInfo SetCamp(int value) { return camp = value, *this; }
    DamageInfo SetLevels(int value) { return levels = value, *this; }
};

// One kind of bullet that a weapon fires, as its template has it.
struct BulletInfoInspector {
    Template bulletProto;
    float speed = 16;
    float size = 1;
    int damage = 3;
    int critic = 10;
    int repel = 3;
    int throughCount = 0;

    BulletInfo GetBulletInfo() const;
    DamageInfo GetDamageInfo() const;
};
