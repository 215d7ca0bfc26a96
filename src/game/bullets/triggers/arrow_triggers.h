// Arrows don't vanish where they end: they stick in bodies and walls.
#pragma once

#include "game/bullets/bullet_trigger.h"

class RGArrowTrigger : public RGBulletTrigger {
public:
    bool cover_enemy = false;  // stuck, it is drawn over its victim

    void OnHit(Ref<Collider> other, bool isCritic) override;
    void DestroyBullet(Ref<Collider> other) override;
    virtual void TriggerBodyDestroy(Ref<Collider> other);
    virtual void TriggerWallDestroy(Ref<Collider> other);
    void StopEffect();
    void HideTrail();
};

// Passes the more bodies the further its bow was drawn.
class RGArrowThroughTrigger : public RGArrowTrigger {
public:
    int a_through_count = 0;  // at a full draw

    void DestroyBullet(Ref<Collider> other) override;
    virtual void SetPercentage(float percentage);
};

// What arrows and thrown things that stick have in common.
bool IsBodyOfOtherSide(RGBulletTrigger& trigger, const Ref<Collider>& other);
void ComeToRest(RGBulletTrigger& trigger, const char* sorting_layer);  // it stops, and hits nobody any more
void StayLying(RGBulletTrigger& trigger);                              // also when its time is over
