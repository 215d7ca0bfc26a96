#include "game/bullets/hits.h"
#include "game/enemies/basic_enemies.h"
#include "game/enemies/enemy_laser.h"
#include "game/enemies/victim.h"

// Takes aim, holds its hand still, and burns a beam along it. Its hand holds nothing but its beams.
class EnemyAI14 : public EnemyWithRemains {
public:
    int damage = 3;  // of its touch
    Sound atk1_cilp;
    Template bullet01;  // an RGELaser

    void RunReflection() override;
    void ShootReflection() override;
    void FixedRotation() override;
    void ChildDead() override;
    void TriggerEnter(Ref<Collider> other) override;
    void OnAtk();
    void EndAtk();
    void RemoveLaser();

private:
    template <class Do> void EachBeam(const Do& run) {
        for (int i = hand_tf->ChildCount() - 1; i >= 0; --i) run(hand_tf->Child(i));
    }
};

// Its body may turn after somebody who runs past; a beam that burns goes on the way in which it began.
void EnemyAI14::FixedRotation() {
    std::optional<Rotation> way;
    EachBeam([&](const Ref<Object>& beam) { way = beam->WorldRotation(); });
    TurnAndAim(AimAt());
    EachBeam([&](const Ref<Object>& beam) { beam->SetWorldRotation(*way); });
}

void EnemyAI14::RunReflection() {
    Chase({.path = ChaseRule::straight, .attack_tenths = 6, .before_attack = ChaseRule::at_once, .without_target = ChaseRule::whole_cycle});
}

void EnemyAI14::ShootReflection() {
    if (!CanAct()) return EndCycle();
    weapon_lock_target = false;
    StartCooldown();
    SetTapAtk();
    CallLater("OnAtk", .5f);
}

void EnemyAI14::OnAtk() {
    if (dead) return;
    SetMoveDirection({});
    const Ref<Object> beam = Clone(bullet01, hand_tf);
    beam->Get<RGELaser>()->UpdateAttribute(object(), 4, .05f, 3);
    beam->SetLocalPosition({});
    beam->SetLocalScale(1);
    beam->SetLocalRotation({});
    CallLater("EndAtk", 1.6f);
    PlaySound(atk1_cilp);
}

void EnemyAI14::EndAtk() {
    RemoveLaser();
    weapon_lock_target = true;
    EndCycle();
}

void EnemyAI14::RemoveLaser() {
    EachBeam([](const Ref<Object>& beam) {
        beam->Get<RGELaser>()->EndLaser();
        beam->SetParent(Hits::TempObjects());
    });
}

void EnemyAI14::ChildDead() {
    RemoveLaser();
    EnemyWithRemains::ChildDead();
}

// Unlike HitUnit, its touch hurts while it is stunned too, and pushes by its damage.
void EnemyAI14::TriggerEnter(Ref<Collider> other) {
    if (const Ref<RGBaseController> hurt = Sting(*this, other, damage, 1.5f)) hurt->GetForce(move_direction(), float(damage * 3));
}

CLASS(EnemyAI14, EnemyWithRemains) {
    FIELDS(damage, atk1_cilp, bullet01);
    METHODS(OnAtk, EndAtk);
    PATHS("img/body", "img/h1");
}
