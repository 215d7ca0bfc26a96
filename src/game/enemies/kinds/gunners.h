// Enemies that circle their target and fire in bursts or fans.
#pragma once

#include "game/enemies/basic_enemies.h"

// Holds the triggers of one or two hands for a while. Nothing pushes it.
class EnemyAI19 : public EnemyAI03 {
public:
    std::string hand1_path, hand2_path;  // empty: "img/h1" and "img/h2"
    Ref<Object> hand_tf2;                // none if it has one hand only
    Ref<RGEHand> hand2;

    void WhenCreated() override;
    void EveryStep() override;
    void HandLockTarget() override;
    void ChildDead() override;
    void GetForce(Vec2, float) override { EnemyAI03::GetForce({}, 0); }

protected:
    void HoldTrigger(bool held) override;
};

// Spits a fan, and stands still until it can spit again. Its touch hurts.
class EnemyAI20 : public RGEController {
public:
    bool need_tap = true;  // it winds up before it spits
    int damage = 3;        // of its touch, and of each shot
    Sound atk1_cilp;
    Template bullet01;
    Template dead_obj;              // left when a clip calls DeadEvent
    int bullet_count = 0;           // shots on each side of the middle one
    bool need_random_speed = true;  // each flies at three to ten tenths of `bullet_speed`
    float bullet_speed = 10;
    float angle = 0;  // degrees between neighbours

    void RunReflection() override;
    void ShootReflection() override;
    void FixedRotation() override { TurnAndAim(AimAt()); }
    void TriggerEnter(Ref<Collider> other) override { HitUnit(other, damage, 1.5f); }
    void OnAtk();
    void DeadEvent() { LeaveBehind(dead_obj); }

private:
    void StandStill();  // on every peer, without waiting for the host
};
