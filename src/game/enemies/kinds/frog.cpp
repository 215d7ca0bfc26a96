/*
 * Moves an enemy by leaps alone. A cycle picks a point and may call Jump, which fixes the
 * direction and, after a short crouch, leads to ShootReflection for the take-off. The clip then
 * calls OnAtk for the landing, which either crouches for the next leap or ends the cycle.
 * `inAttack` ties this together: EveryStep uses the walking velocity only while it is set.
 */
#include "game/enemies/enemy_controller.h"

// Never walks: it leaps at its target again and again, hurts what it touches, and may leave something where it lands.
class EnemyAIFrog : public RGEController {
public:
    int damage = 3;
    Template bullet01;      // left where it lands
    Template dead_obj;      // left when a clip calls DeadEvent
    bool inAttack = false;  // it is in the air

    void EveryStep() override;
    void RunReflection() override;
    void ShootReflection() override;  // takes off
    void FixedRotation() override { TurnAndAim(AimAt()); }
    void ChildDead() override;
    void TriggerEnter(Ref<Collider> other) override { HitUnit(other, damage, 1.5f); }
    void Jump();   // crouches
    void OnAtk();  // lands
    void DeadEvent() { LeaveBehind(dead_obj); }
};

void EnemyAIFrog::EveryStep() {
    if (!awake) return;
    if (inAttack)
        rigibody->SetVelocity(WalkVelocity());
    else if (!dead || (inertial_vel > 1 && !kinematic)) {
        // On the ground only a push moves it, and the push fades: at a friction of .92, a speed of
        // 10 drops to 9.2 and then to about 8.5. A dead one slides until it is down to 1.
        rigibody->SetVelocity(force_direction.Normalized() * inertial_vel);
        inertial_vel *= friction;
    } else
        LieStill();
}

void EnemyAIFrog::RunReflection() {
    target_point = target_obj ? target_obj->Position() : Position() + RandomWay();
    // An elite with a target passes this roll every time, but still has to wait for can_shoot.
    const int jump_tenths = !target_obj ? 3 : intensive ? 10 : 7;
    if (rg_random.Range(0, 10) < jump_tenths && can_shoot)
        Jump();
    else
        CallLater("EndCycle", scout_rate);
}

void EnemyAIFrog::Jump() {
    // The direction is fixed now, a quarter of a second before take-off, so a target that moves
    // meanwhile can be missed.
    SetMoveDirection((target_point - Position()).Normalized());
    SetTapAtk();
    CallLater("ShootReflection", .25f);
}

void EnemyAIFrog::ShootReflection() {
    if (!CanAct()) return EndCycle();
    CreateSmoke();
    inAttack = true;
    StartCooldown();
    anim->SetTrigger("atk_1");
}

void EnemyAIFrog::OnAtk() {
    inAttack = false;
    SetMoveDirection({});
    rigibody->SetVelocity({});
    if (target_obj) {
        target_point = target_obj->Position();
        // This goes straight back to Jump, past the roll and the can_shoot test in RunReflection.
        CallLater("Jump", rg_random.Range(.25f, 1.f));
    } else
        EndCycle();
    LeaveBehind(bullet01);
}

void EnemyAIFrog::ChildDead() {
    friction = .92f;
    // Otherwise a frog killed in the air would keep its flying speed in EveryStep.
    inAttack = false;
}

CLASS(EnemyAIFrog, RGEController) {
    FIELDS(damage, bullet01, dead_obj);
    METHODS(Jump, OnAtk, DeadEvent);
    PATHS("img/body");
    CLIP_EVENTS("OnAtk");
}
