/*
 * Moves a flying enemy whose attack is its own flight. ShootReflection asks for the attack,
 * StartAttack winds up for half a second, and Dash sets the course and in_atk1. While that flag is
 * set, EveryStep keeps the speed up, Dashing sheds shots, and Collide hurts heroes, breaks boxes
 * or glances off. EndAtk clears it, whether the timer calls it or ReSetAtk does.
 */
#include "game/characters/controller.h"
#include "game/enemies/turning.h"
#include "game/enemies/volley.h"
#include "game/objects/box.h"

// A flyer that dashes at its target in a straight line, glances off walls, and sheds shots to both sides of its flight.
class EnemyAIWitch : public RGEController {
public:
    int damage = 3;        // of a collision, and of each shot
    bool in_atk1 = false;  // it dashes
    Sound atk1_cilp;
    Template wave_bullet;
    Ref<Object> img;  // tilted along its flight

    void WhenCreated() override;
    void EveryStep() override;
    void RunReflection() override;
    void ShootReflection() override;
    void StartAttack(int index) override;
    void FixedRotation() override;
    void GetForce(Vec2 direction, float force) override;
    void ReSetAtk() override { EndAtk(); }
    void TriggerEnter(Ref<Collider> other) override;
    void Dash();
    void EndAtk();
    void AdjustFlyingAngle();
    void CreateBullet();

private:
    // Units a second and seconds: one dash covers about 15 units, glancing included.
    static constexpr float dash_speed = 10, dash_time = 1.5f;

    Routine Dashing();
    void Collide(const Contact& contact);
};

void EnemyAIWitch::WhenCreated() {
    RGEController::WhenCreated();
    img = Find("img");
    if (const Ref<CollisionSpecial> solid = GetInChildren<CollisionSpecial>())
        solid->onCollision = [witch = Ref<EnemyAIWitch>(this)](const Contact& contact) { witch->Collide(contact); };
}

void EnemyAIWitch::EveryStep() {
    // Set anew in every step, so a dash neither slows down nor stops at what it hits; only
    // force_direction bends it.
    if (awake && in_atk1)
        rigibody->SetVelocity(force_direction.Normalized() * dash_speed);
    else
        WalkOrLieStill(true);
}

void EnemyAIWitch::RunReflection() {
    Chase(
        {.path = ChaseRule::closes_in, .attack_tenths = 8, .before_attack = ChaseRule::at_once, .without_target = ChaseRule::whole_cycle});
}

void EnemyAIWitch::ShootReflection() {
    if (CanAct()) AttackCommand(0);
}

void EnemyAIWitch::StartAttack(int) {
    SetTapAtk();
    can_shoot = false;
    CallLater("Dash", .5f);
}

void EnemyAIWitch::Dash() {
    can_shoot = false;
    anim->SetBool("in_atk", true);
    friction = 1;
    rigibody->SetVelocity({});
    // Has to come before in_atk1 is set, as GetForce ignores every push during a dash, this one
    // too. The tilt is taken from force_direction and so comes after it.
    GetForce((target_point - Position()).Normalized(), dash_speed);
    AdjustFlyingAngle();
    in_atk1 = true;
    PlaySound(atk1_cilp);
    CallLater("EndAtk", dash_time);
    StartRoutine(Dashing());
}

void EnemyAIWitch::AdjustFlyingAngle() {
    TurnAndAim(force_direction);
    img->SetLocalRotation(fixed_angle);
}

// Counts intervals, not the clock: bursts come at 0, .225, .45 and so on up to 1.35, seven in a
// full dash, as 1.575 is past dash_time. EndAtk stops it early by clearing in_atk1.
Routine EnemyAIWitch::Dashing() {
    constexpr float interval = .225f;
    for (float flown = 0; in_atk1 && flown < dash_time; flown += interval) {
        CreateBullet();
        co_await Seconds{interval};
    }
}

void EnemyAIWitch::CreateBullet() {
    Volley wave{.angle = Mirrored(fixed_angle, facing), .step = 90, .damage = damage, .speed = intensive ? 3 : 6.5f};
    FirePair(object(), wave_bullet, Position(), wave);
    // An intensive one fires two pairs at once, at speeds 3 and 8, so the second draws ahead of
    // the first; otherwise there is a single pair at 6.5.
    if (!intensive) return;
    wave.speed = 8;
    FirePair(object(), wave_bullet, Position(), wave);
}

void EnemyAIWitch::EndAtk() {
    CancelCalls("Dash");  // stunned while it winds up, it mustn't set off all the same
    // After an early end through ReSetAtk, the timer set by Dash would otherwise cut short a later
    // attack.
    CancelCalls("EndAtk");
    img->SetLocalRotation({});
    anim->SetBool("in_atk", false);
    friction = .8f;
    in_atk1 = false;
    EndCycle();
    CallLater("TurnCanShoot", shoot_cd);
}

void EnemyAIWitch::GetForce(Vec2 direction, float force) {
    if (!in_atk1) RGEController::GetForce(direction, force);
}

// Among friends the host may turn its flight at any time.
void EnemyAIWitch::FixedRotation() {
    if (in_atk1)
        AdjustFlyingAngle();
    else
        TurnAndAim(AimAt());
}

// Heroes and boxes don't bend the flight; whatever else it meets, pets aside, does. Something
// tagged as a hero or a box but without the matching component is treated as a wall.
void EnemyAIWitch::Collide(const Contact& contact) {
    const Ref<Object> other = contact.OtherObject();
    if (other->tag == "Pet") return;
    if (!in_atk1) return TurnTo(contact.normal);
    if (const Ref<RGController> hero = other->tag == "Body_P" ? other->Get<RGController>() : Ref<RGController>())
        hero->GetHurt(damage, object());
    else if (const Ref<RGBox> box = other->tag == "Box" ? other->Get<RGBox>() : Ref<RGBox>())
        box->BoxDestroy(object());
    else {
        TurnTo(contact.normal);
        AdjustFlyingAngle();
    }
}

void EnemyAIWitch::TriggerEnter(Ref<Collider> other) {
    // The rest is as long as a dash: a touch .2 seconds into the flight keeps can_hit off until
    // 1.7, when the flight is over.
    if (in_atk1) HitUnit(other, 3, 1.5f);
}

CLASS(EnemyAIWitch, RGEController) {
    FIELDS(damage, atk1_cilp, wave_bullet);
    METHODS(Dash, EndAtk);
    PATHS("img/body", "collider");
}
