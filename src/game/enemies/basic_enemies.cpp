/*
 * These enemies share a pattern: RunReflection picks a way to approach, ShootReflection carries
 * out the attack, and FixedRotation keeps body and hands on the aim. The flag can_shoot closes
 * when an attack begins and is opened by a delayed call after the cooldown, while shooting marks
 * an attack that is still running. Much of an attack therefore lies in delayed calls, which can
 * arrive when the enemy is already stunned or dead. The kind that charges to strike starts its
 * attack from EveryStep.
 */
#include "game/enemies/basic_enemies.h"

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_weapon.h"
#include "game/foundation/lists/talents_and_factors.h"

void EnemyAI01::WhenCreated() {
    RGEController::WhenCreated();
    hand2_tf = Find("img/h2");
    if (hand2_tf) hand2 = hand2_tf->Get<RGEHand>();
}

void EnemyAI01::RunReflection() { Chase({.presses_on = true, .winds_up = need_tap}); }

void EnemyAI01::ShootReflection() {
    if (CanAct() && !shooting && can_shoot) {
        can_shoot = false;
        if (hand) hand->SetAttackTrigger();
        CallLater("Hand2Atk", .1f);
        CallLater("TurnCanShoot", shoot_cd);
    }
    // Reached without a shot too, so that an enemy which can't fire now still finishes its cycle.
    EndCycle();
}
void EnemyAI01::Hand2Atk() {
    if (hand2) hand2->SetAttackTrigger();
}

void EnemyAI01::FixedRotation() {
    const Vec2 aim = AimAt();
    // While it shoots, Face isn't even called and the body keeps its side; the angle below goes on
    // following the aim.
    if (!shooting && Face(aim.x))
        for (const Ref<RGEHand>& each : {hand, hand2})
            if (each) each->SetWeaponFacing(facing);
    fixed_angle = AngleTo(aim);
    if (!weapon_lock_target) return;
    for (const Ref<Object>& each : {hand_tf, hand2_tf})
        if (each) each->SetLocalRotation(fixed_angle);
}

// What a strike adds to its speed rate, and takes back at its end. Two may overlap, after a short stun.
static float Rush() { return BattleData::data().CompareFactor(emBattleFactor::FastEnemy) ? 0 : .5f; }

void EnemyAI02::EveryStep() {
    if (!awake) return;
    Walk(true, true);
    if (dead || AwaitsHost() || !can_shoot || Distance(Position(), target_point) >= atk_range) return;
    SetTapAtk();
    can_shoot = false;
    role_attribute->speed_rate += Rush();
    CallLater("ShootReflection", 1);
}

void EnemyAI02::ShootReflection() {
    // First of all, before the test for death or a stun: the strike was paid for with extra speed
    // a second ago, and an early return would leave that on for good.
    role_attribute->speed_rate -= Rush();
    if (dead || dizzy) return;
    if (hand) hand->SetAttackTrigger();
    CallLater("TurnCanShoot", shoot_cd);
}

void EnemyAI02::FixedRotation() {
    const Vec2 aim = AimAt();
    if (Face(aim.x) && hand) hand->SetWeaponFacing(facing);
    fixed_angle = AngleTo(aim);
    if (hand_tf) hand_tf->SetLocalRotation(fixed_angle);
}

void EnemyAI03::EveryStep() {
    if (!(stand_in_shooting && shooting)) Walk(true, true);
}

void EnemyAI03::RunReflection() {
    Chase({.winds_up = true, .before_attack = ChaseRule::drawn_first, .without_attack = ChaseRule::drawn_first});
}

void EnemyAI03::ShootReflection() {
    if (CanAct()) {
        // An attack that still runs is ended first, so that two holds never overlap on one weapon.
        BreakOff();
        shooting = true;
        // The hand then keeps its angle until StopShooting sets this again.
        if (!lock_in_shooting) weapon_lock_target = false;
        rigibody->SetVelocity({});
        HoldTrigger(true);
        CallLater("StopShooting", shoot_time);
        StartCooldown();
    }
    EndCycle();
}

void EnemyAI03::HoldTrigger(bool held) {
    if (hand && hand->weapon) hand->SetAttack(held);
}

void EnemyAI03::StopShooting() {
    weapon_lock_target = true;
    shooting = false;
    HoldTrigger(false);
}

// A weapon may slow its owner while it is held: each hold must be released exactly once.
void EnemyAI03::BreakOff() {
    if (!shooting) return;
    // Left in the queue, this call would come during a later attack and release it too early.
    CancelCalls("StopShooting");
    StopShooting();
}

void EnemyAI03::Dizzy(float duration, bool isFreeze) {
    RGEController::Dizzy(duration, isFreeze);
    if (!dead) BreakOff();
}

void EnemyAI03::FixedRotation() {
    const Vec2 aim = AimAt();
    if (Face(aim.x, false) && hand) hand->SetWeaponFacing(facing);
    // In an attack without lock the body keeps its side, even if the target walks round it.
    if (lock_in_shooting || !shooting) object()->SetLocalFlip(facing < 0);
    fixed_angle = AngleTo(aim);
    if (weapon_lock_target && hand_tf) HandLockTarget();
}

void EnemyWithRemains::ChildDead() {
    if (dead_obj) CallLater("DeadEvent", later_time);
}

// The remains are credited to the enemy itself, so their harm has a sender.
void EnemyAI04::DeadEvent() { Hits::Credit(PrefabPool::Inst()->Take(dead_obj, Position()), object()); }

CLASS(EnemyAI01, RGEController) {
    FIELDS(need_tap);
    // CallLater gets this method by its name as a string, so a new name has to be changed in both
    // places.
    METHODS(Hand2Atk);
}
CLASS(EnemyAI02, RGEController) { FIELDS(atk_range); }
CLASS(EnemyAI03, RGEController) {
    FIELDS(shoot_time, stand_in_shooting, lock_in_shooting);
    METHODS(StopShooting);
}
CLASS(EnemyWithRemains, RGEController) {
    FIELDS(dead_obj, later_time);
    METHODS(DeadEvent);
}
CLASS(EnemyAI04, EnemyWithRemains) { FIELDS(damage); }
