// Hit triggers that leave something where their bullet ends: a blast, a cloud, a hatchling.
#pragma once

#include "game/bullets/bullet_trigger.h"

// Releases its payload once in a flight.
class PayloadTrigger : public RGBulletTrigger {
public:
    Template explode_obj;
    bool has_effect = false;  // the bullet's particles stop with it
    bool exploded = false;

    void OnTaken() override;
    void DestroyBullet(Ref<Collider> other) override;
    void ExplodeStart();  // also called by a thrown bullet that lands

protected:
    virtual void Release() = 0;
};

// A rocket: its blast carries its damage.
class RGBTExplode : public PayloadTrigger {
public:
    Sound audioClip;
    float explode_scale = 1;

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;

protected:
    void Release() override;
    Ref<Object> TakeBlast(const Template& kind);
};

// Ends on its first hit, or after a while, and leaves something there.
class RGBTCreate : public PayloadTrigger {
public:
    float explodeDelay = 0;  // seconds of flight; 0: until it hits
    float creationTime = 0;  // seconds that what it leaves lasts; 0: as long as that likes

    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDisabled() override {
        PayloadTrigger::WhenDisabled();
        CancelCalls("DestroySelf");
    }
    void OnTaken() override;
    void OnHit(Ref<Collider>, bool) override { need_destory = emDestroyState::ForceDestroy; }
    void DestroySelf() { DestroyBullet({}); }

protected:
    void Release() override;
};

// An egg: it hurts nobody, and hatches on a wall or a box.
class RGBTSpawn : public PayloadTrigger {
public:
    float explode_scale = 1;

    void TriggerEnter(Ref<Collider> other) override;

protected:
    void Release() override;
};

// Hurts as any bullet does, and ends in a burst of half that strength.
class RGBTEnergy : public RGBulletTrigger {
public:
    Template explode_obj;
    float sizeFactor = 1;  // of the burst, times the bullet's size

    void DestroyBullet(Ref<Collider> other) override;
};
