// A bullet that another bullet gives birth to.
#pragma once

#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"

struct ChildShot {
    Template kind;
    Ref<Object> source = {};  // who fired the parent
    int camp = 0;
    Vec2 from;
    float speed = 0;
    int damage = 0, critical = 0, repel = 0;
    Vec2 carried = {};   // velocity that it takes along from the parent
    float duration = 0;  // seconds
    bool through = false;
    int levels = 0;          // bought for the weapon that fired the parent
    bool sent_back = false;  // its parent was parried: it looks and fights like that one

    // What it has of its parent: whose it is, whose side it is on, and how strong its weapon became.
    static ChildShot Of(const RGBullet& parent, ChildShot child) {
        child.source = parent.source_objcet;
        child.camp = parent.camp;
        child.levels = parent.damageInfo.levels;
        child.sent_back = parent.hitOn();
        return child;
    }

    Ref<Object> Fire(float angle, bool invokeOnTake = true, const Ref<Object>& parent = {}) const {
        if (!kind) return {};
        const BulletInfo flight = BulletInfo().SetUp(kind, source, speed, from, angle, camp).SetInitVelocity(carried).SetDuration(duration);
        const DamageInfo hit =
            DamageInfo().SetUp(kind, 0, critical, repel, camp).SetThrough(through).SetLevels(levels).SetOwnDamage(damage);
        const Ref<Object> made = BulletFactory::TakeBullet(flight, hit, invokeOnTake, parent);
        if (const Ref<RGBullet> shot = PartOf<RGBullet>(made)) shot->SetHitOn(sent_back);
        return made;
    }
};
