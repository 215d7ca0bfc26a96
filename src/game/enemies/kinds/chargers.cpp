// Enemies that throw themselves at their target.
#include "game/enemies/basic_enemies.h"
#include "game/enemies/enemy_strike.h"
#include "game/enemies/volley.h"
#include "game/foundation/content/resources_util.h"

// A duellist with three attacks, each played by a clip: a stance that nothing hurts, a charge, and a ring of shots.
class EnemyAI07 : public RGEController {
public:
    // Raised by Atk1 and Atk2 and lowered by EndAtk1. While it is up, the two overrides below drop
    // the call before the base class hears of it.
    bool in_atk1 = false;  // in its stance or its charge: hits and pushes glance off
    Template bullet01;     // of the ring
    Sound atk1_cilp;       // of the charge
    Sound atk2_clip;       // of the ring
    Ref<Object> point_1;   // where the ring begins

    void WhenCreated() override;
    void RunReflection() override { Chase({.attack_tenths = 8, .before_attack = ChaseRule::at_once, .without_attack = ChaseRule::drawn}); }
    void ShootReflection() override;
    // The number that ShootReflection picks becomes part of the trigger's name, so 2 sets "atk_2".
    // The clips then call the Atk and EndAtk methods as events, which is why those are listed at
    // the end of the file.
    void StartAttack(int index) override { anim->SetTrigger("atk_" + std::to_string(index)); }
    void FixedRotation() override { TurnAndAim(AimAt()); }
    // EndAtk2 rather than EndAtk1, because it puts back the friction as well as in_atk1 and so
    // fits whichever attack was cut short.
    void ReSetAtk() override { EndAtk2(); }
    void GetHurt(int damage, Ref<Object> source_object) override;
    void GetForce(Vec2 direction, float force) override;

    void Atk1();
    void EndAtk1();
    void Atk2();
    void EndAtk2();
    void Atk3();
};

void EnemyAI07::WhenCreated() {
    RGEController::WhenCreated();
    point_1 = Find("img/h1/weapon/point_1");
}

void EnemyAI07::ShootReflection() {
    if (!CanAct()) return;
    const int luck = rg_random.Range(0, 100);
    StartCooldown();
    // A luck of 29 still gives the stance, 30 to 69 the charge, and 70 or more the ring.
    AttackCommand(luck < 30 ? 1 : luck < 70 ? 2 : 3);
}

void EnemyAI07::GetHurt(int damage, Ref<Object> source_object) {
    if (!in_atk1) RGEController::GetHurt(damage, source_object);
}
void EnemyAI07::GetForce(Vec2 direction, float force) {
    if (!in_atk1) RGEController::GetForce(direction, force);
}

void EnemyAI07::Atk1() {
    in_atk1 = true;
    SetMoveDirection({});
}
void EnemyAI07::EndAtk1() {
    in_atk1 = false;
    EndCycle();
}

// The clip calls this some time after the attack was chosen, so CanAct is asked again.
void EnemyAI07::Atk2() {
    if (!CanAct()) return;
    const Ref<Object> charge = Clone(ResourcesUtil::Load("charge"), object());
    charge->name = "charge";
    const Ref<EnemyAtkTrigger> blow = charge->Get<EnemyAtkTrigger>();
    blow->damage = 5;
    blow->source_object = object();

    rigibody->SetVelocity({});
    // The push has to come before in_atk1 is raised. The GetForce above drops pushes while the
    // flag is up, so the other way round the charge would never get going.
    GetForce((target_point - Position()).Normalized(), 12);
    in_atk1 = true;
    friction = 1;
    PlaySound(atk1_cilp);
}
// The friction of 1 lasts only for the charge. Ending a charge through EndAtk1 alone would leave
// it in place.
void EnemyAI07::EndAtk2() {
    friction = .6f;
    EndAtk1();
}

void EnemyAI07::Atk3() {
    FireRing(object(), bullet01, point_1->Position(), {.count = 18, .angle = -180, .damage = 3, .speed = 10});
    PlaySound(atk2_clip);
    EndCycle();
}

// A beast without a weapon: it dashes at its target, and hurts whomever it touches, dashing or not.
class EnemyAI09 : public EnemyWithRemains {
public:
    int damage = 3;
    bool in_atk1 = false;  // it dashes, and can't be pushed aside
    Sound atk1_cilp;

    void RunReflection() override;
    void ShootReflection() override {
        // If it can't act, the cycle is ended here. Otherwise that is left to EndAtk, when the
        // dash is over.
        if (CanAct())
            AttackCommand(0);
        else
            EndCycle();
    }
    void StartAttack(int index) override;
    void FixedRotation() override { TurnAndAim(AimAt()); }
    void ReSetAtk() override { EndAtk(); }
    void GetForce(Vec2 direction, float force) override;
    void TriggerEnter(Ref<Collider> other) override { HitUnit(other, damage, 1.5f); }
    void EndAtk();
};

void EnemyAI09::RunReflection() {
    Chase({.path = ChaseRule::closes_in,
           .presses_on = true,
           .attack_tenths = 6,
           .before_attack = ChaseRule::at_once,
           .without_target = ChaseRule::whole_cycle});
}

void EnemyAI09::StartAttack(int) {
    StartCooldown();
    anim->SetBool("in_atk", true);
    rigibody->SetVelocity({});
    // Pushed first and flagged after, since GetForce ignores pushes during a dash. The direction
    // is normalized, so a target 2 away and one 10 away get the same force of 8.
    GetForce((target_point - Position()).Normalized(), 8);
    in_atk1 = true;
    friction = 1;
    PlaySound(atk1_cilp);
    // Time ends the dash, not a clip. The method is called by its name, so renaming it means
    // changing this string and METHODS too.
    CallLater("EndAtk", 1.5f);
}

void EnemyAI09::EndAtk() {
    anim->SetBool("in_atk", false);
    friction = .8f;
    in_atk1 = false;
    EndCycle();
}

void EnemyAI09::GetForce(Vec2 direction, float force) {
    if (!in_atk1) RGEController::GetForce(direction, force);
}

CLASS(EnemyAI07, RGEController) {
    FIELDS(bullet01, atk1_cilp, atk2_clip);
    METHODS(Atk1, EndAtk1, Atk2, EndAtk2, Atk3);
    PATHS("img/body", "img/h1/weapon/point_1");
    CLIP_EVENTS("Atk1", "EndAtk1", "Atk2", "EndAtk2", "Atk3");
}
CLASS(EnemyAI09, EnemyWithRemains) {
    FIELDS(damage, atk1_cilp);
    METHODS(EndAtk);
    PATHS("img/body");
}
