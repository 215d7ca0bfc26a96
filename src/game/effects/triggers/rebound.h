// Makes a bullet bounce off walls. It hangs below the bullet's trigger as a small solid core, which the physics throws back.
#pragma once

#include "game/bullets/bullet_trigger.h"

class ReboundEffectTrigger : public RGBulletEffectTrigger, public IPrefabPoolObject {
public:
    int max_rebound_count = 0;  // without the talent
    int rebound_count = 0;      // in this flight
    Ref<CircleCollider> circle;

    void WhenCreated() override { circle = Get<CircleCollider>(); }
    void WhenStarted() override;
    void ContactEnter(const Contact& contact) override;
    void TriggerWith(Ref<Collider> other, bool isCritic, bool canThrough) override;
    void OnTaken() override;

private:
    void FitCircle();
    void HitBox(const Ref<Collider>& other);
    void EndBullet(const Ref<Collider>& other);
    Routine CheckSpeed();

    int most_rebounds = 0;  // in this flight
    Vec2 left_with;         // its velocity after the last one
};
