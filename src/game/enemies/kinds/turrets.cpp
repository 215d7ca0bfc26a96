#include "game/enemies/kinds/turrets.h"

#include <cmath>

#include "game/enemies/enemy_weapon.h"
#include "game/enemies/volley.h"
#include "game/foundation/util/sight.h"

void EnemyTurret::Scout() {
    if (!MayScout()) return;
    FindNearestHero(20, hides_all);
    ShootReflection();
    CallLater("EndCycle", CycleTime());
}

void EnemyTurret::EndCycle() {
    CancelCalls("EndCycle");
    SetMoveDirection({});
    if (!dead) Scout();
}

void EnemyTurret::ShootReflection() {
    if (!CanAct() || rg_random.Range(0, 10) > 5 || !can_shoot) return;
    SetTapAtk();
    StartCooldown();
}

// A second stun doesn't make the first one last longer.
void EnemyTurret::Dizzy(float duration, bool) {
    if (dead) return;
    dizzy = true;
    CallLater("EndDizzy", duration);
}

void EnemyTurret::ChildDead() {
    awake = false;
    if (bodyCol()) bodyCol()->SetEnabled(false);
    EnemyWithRemains::ChildDead();
}

// A turret that fires the weapon in its hand. The hand never aims: it wants a weapon that fires to all sides.
class EnemyAI06 : public EnemyTurret {
public:
    void FixedRotation() override { Face(AimAt().x); }
    void Atk() {
        if (!dead) hand->SetAttackTrigger();
    }
};

// A turret without a hand that fires a fan at whom it sees.
class EnemyAI17 : public EnemyTurret {
public:
    Template bullet01;
    int count = 1;           // shots on each side of the middle one
    float delta_angle = 10;  // degrees between neighbours
    int atk = 2;

    void FixedRotation() override { TurnAndAim(AimAt()); }
    void OnAtk() {
        if (!target_obj) return;
        FireFan(
            object(), bullet01, Position(),
            {.count = 2 * count + 1, .angle = Mirrored(fixed_angle, facing), .step = delta_angle, .damage = atk, .speed = 6, .repel = 4});
    }
};

void EnemyAI18::StartEnemyAI() {
    const bool held = rigibody && rigibody->IsKinematic();
    EnemyTurret::StartEnemyAI();
    if (held && !rigibody->IsKinematic()) rigibody->mass = 100'000;
}

void EnemyAI18::ShootReflection() {
    if (CanAct() && awake) StartShooting();
}

void EnemyAI18::FixedRotation() {
    if (!awake) return;
    if (shooting && AwaitsHost()) StopShooting();  // no cycle of its own ever does
    fixed_angle = std::fmod(fixed_angle + seach_time * hand_rot_speed, 360.f);
    if (hand_tf && weapon_lock_target) HandLockTarget();
}

void EnemyAI18::StartShooting() {
    shooting = true;
    hand->SetAttack(true);
}

void EnemyAI18::StopShooting() {
    weapon_lock_target = true;
    shooting = false;
    hand->SetAttack(false);
}

void EnemyAI18::Atk() {
    if (!dead) hand->SetAttackTrigger();
}

void EnemyAI18::Dizzy(float duration, bool isFreeze) {
    if (dead) return;
    EnemyTurret::Dizzy(duration, isFreeze);
    StopShooting();
}

void EnemyAI18::EndDizzy() {
    EnemyTurret::EndDizzy();
    if (!dead) StartShooting();
}

void EnemyAI18::ChildDead() {
    EnemyTurret::ChildDead();
    StopShooting();
}

CLASS(EnemyTurret, EnemyWithRemains) { PATHS("img/body", "collider"); }
CLASS(EnemyAI06, EnemyTurret) {
    METHODS(Atk);
    PATHS("img/h1");
    CLIP_EVENTS("Atk");
}
CLASS(EnemyAI17, EnemyTurret) {
    FIELDS(bullet01, count, delta_angle, atk);
    METHODS(OnAtk);
    CLIP_EVENTS("OnAtk");
}
CLASS(EnemyAI18, EnemyTurret) {
    FIELDS(hand_rot_speed);
    METHODS(Atk, StartShooting, StopShooting);
    PATHS("img/h1");
}
