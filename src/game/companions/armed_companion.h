// What mercenaries, armed pets and summoned warriors share: a hand with a weapon, and the way they fight with it.
#pragma once

#include "game/companions/pet_controller.h"

class PetHand;
class RGWeapon;

// With a blade it closes in; with anything else it keeps its distance.
class ArmedCompanion : public RGPetController {
public:
    Ref<PetHand> hand;
    Ref<Object> hand_tf;
    Ref<SpriteRenderer> shadow_lock;
    int aiLevel = 8;  // in how many of ten decisions it acts
    bool is_melee = false;
    float atk_range = 2;              // whoever comes nearer is attacked at once
    int atk_mode = 0;                 // 1: it presses, holds and lets go; 0: one pull
    float focus_time = 1;             // seconds that it holds at most
    int back_min = 3, back_max = 10;  // it backs off from an enemy nearer than a draw between these

    void WhenCreated() override;
    void RunReflection() override;
    void GetHurt(int damage) override;
    bool Recovers() const override { return false; }
    virtual void Dead() = 0;

    void ShootReflection();
    void EndAtk();
    void ResetIsCharge(Ref<RGWeapon> weapon);

protected:
    void Begin();  // listens to the fight, and begins to think if it is awake
    void AttackIfInReach();
    Ref<Object> AimPoint();
    bool AimHand(Vec2 way);  // whether the hand turned; some weapons aim by themselves
    virtual float MeleeHoldTime(RGWeapon& weapon);
    float HoldTime(float full_charge) const;

private:
    float Strike();  // both answer the seconds until the next attack
    float Shoot();
    float Hold(float seconds);
};
