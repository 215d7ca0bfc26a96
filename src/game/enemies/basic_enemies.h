// The ways in which most enemies fight; their templates make dozens out of them.
#pragma once

#include "game/enemies/enemy_controller.h"

// Keeps its distance and shoots.
class EnemyAI01 : public RGEController {
public:
    bool need_tap = true;  // its body moves with the attack
    Ref<RGEHand> hand2;
    Ref<Object> hand2_tf;

    void WhenCreated() override;
    void EveryStep() override { Walk(!kinematic, true); }
    void RunReflection() override;
    void ShootReflection() override;
    void FixedRotation() override;
    void Hand2Atk();
};

// Charges, and strikes when it is near.
class EnemyAI02 : public RGEController {
public:
    float atk_range = 2;

    void EveryStep() override;
    void RunReflection() override { Charge(); }
    void ShootReflection() override;
    void FixedRotation() override;
};

// Holds its attack for a while.
class EnemyAI03 : public RGEController {
public:
    float shoot_time = 2;  // seconds
    bool stand_in_shooting = false;
    bool lock_in_shooting = true;  // its aim goes on following

    void EveryStep() override;
    void RunReflection() override;
    void ShootReflection() override;
    void FixedRotation() override;
    void ChildDead() override { shooting = false; }
    void Dizzy(float duration, bool isFreeze) override;
    void StopShooting();

protected:
    virtual void HoldTrigger(bool held);

private:
    void BreakOff();  // the attack that runs, if one does
};

// An enemy that may leave something where it fell, a while after its death: a blast, a cloud, a puddle.
class EnemyWithRemains : public RGEController {
public:
    Template dead_obj;        // none: it leaves nothing
    float later_time = 1.5f;  // seconds after its death

    void ChildDead() override;
    virtual void DeadEvent() { LeaveBehind(dead_obj); }
};

// Hurts by touch.
class EnemyAI04 : public EnemyWithRemains {
public:
    int damage = 3;

    void TriggerEnter(Ref<Collider> other) override { HitUnit(other, damage, 1.5f); }
    void RunReflection() override { Charge(); }
    void FixedRotation() override { TurnAndAim(AimAt()); }
    void DeadEvent() override;
};
