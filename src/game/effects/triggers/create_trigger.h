// Bullets that leave something behind where they hit, or are exchanged for better ones.
#pragma once

#include "game/bullets/bullet_trigger.h"

// Its creation is a pet, which follows the shooter, or whatever takes a source.
class CreateEffectTrigger : public RGBulletEffectTrigger {
public:
    Template creation;
    int probability = 0;  // percent; 0: only critical hits
    bool destroyAfterCreate = false;
    Sound audioClip;
    bool influencedByAllAlone = true;

    void WhenCreated() override { own_state = destroyState; }
    void WhenDisabled() override;
    void TriggerWith(Ref<Collider> other, bool isCritic, bool canThrough) override;
    virtual void CreateObject();

private:
    emDestroyState own_state = emDestroyState::None;  // as its template has it
};

// Names the bullet that stands in for its own once that is upgraded.
class BulletUpgradeEffector : public Behaviour {
public:
    Template upgradedBullet;
    bool isUpgrade = false;

    Ref<Object> GetBullet() const { return isUpgrade ? upgradedBullet : object(); }
};
