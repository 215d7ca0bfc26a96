// Bullets that hurt everybody around them, again and again.
#pragma once

#include "game/bullets/bullet_trigger.h"

class RGController;
class RGEController;

class ContinuousDamageTrigger : public RGBulletEffectTrigger, public IPrefabPoolObject {
public:
    int damage = 1;        // the first time
    float radius = 3;      // units
    float interval = .5f;  // seconds
    bool hit_enemy = true, hit_player = true;
    int max_mul_time = 1;  // each time it does that damage once more, up to so many times
    int tmp_damage = 0;    // this time

    void WhenStarted() override;
    void OnTaken() override;
    virtual void OnMakeDamage(Ref<RGController>) {}
    virtual void OnMakeDamage(Ref<RGEController>) {}
    virtual void OnLoop() {}

protected:
    RoutineHandle damaging;

private:
    Routine Damaging();
};

// The vampire's pool of blood. It swallows bullets, and sends him a drop for each enemy that it hurts.
class BloodHoleTrigger : public ContinuousDamageTrigger {
public:
    Template bloodSpot;  // the drop
    Ref<Object> target;  // whom the last one was sent to

    using ContinuousDamageTrigger::OnMakeDamage;
    void OnMakeDamage(Ref<RGEController> enemy) override;
    void OnLoop() override { ClearBullets(); }

    void DestroySelf(float delayTime) { CallLater("Close", delayTime); }
    void Close();
    void ClearBullets();
};
