// Enemies that walk straight at their target, and fire to all sides from where they stand.
#include "game/enemies/basic_enemies.h"
#include "game/enemies/volley.h"

// Leaves something at its feet, and fires a ring of twelve.
class EnemyAI10 : public EnemyWithRemains {
public:
    Template bullet01;  // what it leaves
    Template bullet02;  // of the ring; none: there is no ring

    void RunReflection() override;
    void ShootReflection() override;
    void FixedRotation() override { TurnAndAim(AimAt()); }
    void GetHurt(int damage, Ref<Object> source_object) override;
    virtual void OnAtk();

protected:
    void Erupt();
};

void EnemyAI10::RunReflection() {
    Chase({.path = ChaseRule::straight, .attack_tenths = 6, .before_attack = ChaseRule::at_once, .without_target = ChaseRule::whole_cycle});
}

void EnemyAI10::ShootReflection() {
    if (CanAct()) {
        StartCooldown();
        SetTapAtk();
        anim->SetTrigger("atk_1");
    }
    EndCycle();
}

void EnemyAI10::OnAtk() {
    SetMoveDirection({});
    Erupt();
}

void EnemyAI10::Erupt() {
    LeaveBehind(bullet01);
    if (bullet02) FireRing(object(), bullet02, Position(), {.count = 12, .angle = -180, .damage = 2, .speed = 6});
}

// A summoned one lives on each peer by itself: every hit counts there, and nobody is told.
void EnemyAI10::GetHurt(int damage, Ref<Object> source_object) {
    if (!temp_enemy) return RGEController::GetHurt(damage, source_object);
    GetHurtEvent(source_object);
    if (dead) return;
    ShowDamage(damage, Name());
    role_attribute->hp -= OnEnemyDamageProcess(damage, true);
    AfterHurtEvent(source_object);
    Flash();
    if (role_attribute->hp < 1) {
        role_attribute->hp = 0;
        Dead(source_object, false);
    }
    EndFlashSoon();
}

// A ring shooter that hides for as long as it attacks: shots take it for a wall. Nothing ever pushes it.
class EnemyAI16 : public EnemyAI10 {
public:
    bool in_atk = false;  // it hides

    void EveryStep() override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void GetForce(Vec2, float) override { EnemyAI10::GetForce({}, 0); }
    void ChildDead() override;
    void BeginAtk();
    void OnAtk() override { Erupt(); }
    void EndAtk();

private:
    void StandStill();
};

void EnemyAI16::StandStill() {
    SetMoveDirection({});
    rigibody->SetVelocity({});
}

void EnemyAI16::EveryStep() {
    EnemyAI10::EveryStep();
    if (in_atk) StandStill();
}

void EnemyAI16::GetHurt(int damage, Ref<Object> source_object) {
    if (!invincible_mode) EnemyAI10::GetHurt(damage, source_object);
}

void EnemyAI16::ChildDead() {
    rigibody->SetVelocity({});
    EnemyAI10::ChildDead();
}

void EnemyAI16::BeginAtk() {
    object()->tag = "Wall";
    StandStill();
    invincible_mode = in_atk = true;
}

void EnemyAI16::EndAtk() {
    object()->tag = "Body_E";
    invincible_mode = in_atk = false;
}

CLASS(EnemyAI10, EnemyWithRemains) {
    FIELDS(bullet01, bullet02);
    METHODS(OnAtk);
    PATHS("img/body");
    CLIP_EVENTS("OnAtk");
}
CLASS(EnemyAI16, EnemyAI10) {
    METHODS(BeginAtk, EndAtk);
    CLIP_EVENTS("BeginAtk", "EndAtk");
}
