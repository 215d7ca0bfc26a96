/*
 * Drives a companion that fights with a weapon in its hand. Begin scouts once it is awake, and
 * RunReflection picks a move for each cycle, which leads to ShootReflection at once or after a
 * delay. That one triggers Strike or Shoot, and the seconds they return are the wait until can_atk
 * is raised again. Weapons that must be held are pressed by Hold and let go by EndAtk on a timer.
 */
#include "game/companions/armed_companion.h"

#include "game/companions/pet_hand.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/weapon_kinds.h"

void ArmedCompanion::WhenCreated() {
    RGPetController::WhenCreated();
    hand_tf = Find("img/h1");
    hand = hand_tf->Get<PetHand>();
    shadow_lock = Find("shadow_lock")->Get<SpriteRenderer>();
}

void ArmedCompanion::Begin() {
    AddDelegate();
    if (!awake) return;
    Scout();
    rigibody->SetKinematic(false);
}

void ArmedCompanion::ResetIsCharge(Ref<RGWeapon> weapon) {
    using enum emWeaponType;
    const auto is = [&](emWeaponType type) { return weapon->weapon_type == type; };
    // 1 means that the attack is held for a while, 0 that it is a single trigger. The null test
    // comes first, since is() reads the weapon.
    atk_mode = weapon && (weapon->IsHold() || is(Bow) || is(Laser) || is(Hold)) ? 1 : 0;
}

void ArmedCompanion::RunReflection() {
    if (!is_melee && has_target()) {
        GoTowards(target_obj->Position());
        // The distance is drawn anew each time, so it doesn't always back off at the same point.
        // It turns round only when the target is nearer than that.
        if (TargetWithin(float(Random::Range(back_min, back_max)))) move_direction = -move_direction;
        return CallLater("ShootReflection", Random::Range(.5f * scout_rate, scout_rate));
    }
    CloseInOrReturn(Random::Range(0, 10) < aiLevel);
    CallLater("EndCycle", scout_rate);
}

void ArmedCompanion::AttackIfInReach() {
    if (!dead && can_atk && TargetWithin(atk_range)) ShootReflection();
}

void ArmedCompanion::ShootReflection() {
    // Since its last look somebody may have felled whom it aims at.
    const Ref<RGEController> foe = PartOf<RGEController>(target_obj);
    if (foe && foe->Felled()) return EndCycle();
    // A higher aiLevel attacks more often, and one of 0 never does. If the draw fails, the cycle
    // just ends and the next one draws again.
    if (Random::Range(0, 10) < aiLevel && can_atk) {
        // Lowered before the attack starts, so that no other begins until the delayed
        // TurnToCanAtk. With an empty hand that takes plain atk_cd.
        can_atk = false;
        // An armed pet has no such frames.
        if (const char* pose = is_melee ? "strikes" : "shoots"; hand->front_weapon && anim->HasParameter(pose)) anim->SetTrigger(pose);
        CallLater("TurnToCanAtk", !hand->front_weapon ? atk_cd : is_melee ? Strike() : Shoot());
    }
    EndCycle();
}

// A weapon is held a tenth longer than its full charge, but only if focus_time reaches that
// charge. For a charge of 1 s, a focus of 1.5 gives 1.1 s and one of 0.8 stays 0.8 s.
float ArmedCompanion::HoldTime(float full_charge) const { return focus_time >= full_charge ? 1.1f * full_charge : focus_time; }

float ArmedCompanion::MeleeHoldTime(RGWeapon& weapon) {
    return weapon.ChargeKind() == emChargeKind::Charge ? HoldTime(weapon.ChargeTime()) : focus_time;
}

float ArmedCompanion::Hold(float seconds) {
    hand->SetAttack(true);
    CallLater("EndAtk", seconds);
    return seconds;
}
void ArmedCompanion::EndAtk() { hand->SetAttack(false); }

// The next attack waits until this one is let go, or it would end with it.
static float Pause(float held, float rest) { return std::max(held + .02f, .5f * held + rest); }

float ArmedCompanion::Strike() {
    RGWeapon& weapon = *hand->front_weapon;
    // With atk_cd 1 and item level 2 the rest is 1.5 s. Held for 1.1 s, the pause is the larger of
    // 1.12 and .55 + 1.5, so 2.05 s.
    const float rest = atk_cd + .25f * float(weapon.item_level);
    if (atk_mode == 1) return Pause(Hold(MeleeHoldTime(weapon)), rest);
    hand->SetAttackTrigger();
    return rest;
}

float ArmedCompanion::Shoot() {
    RGWeapon& weapon = *hand->front_weapon;
    // Here the level scales the cooldown instead of adding to it: atk_cd 2 at level 1 gives 2.6 s,
    // where Strike would give 2.25.
    const float rest = atk_cd * (1 + .3f * float(weapon.item_level));
    const emChargeKind kind = weapon.ChargeKind();
    // Stays 0 for a shield, whose short press doesn't lengthen the pause, and for a single
    // trigger.
    float held = 0;
    if (kind == emChargeKind::Burst)
        held = Hold(std::min(focus_time, 1.1f * weapon.ChargeTime()));
    else if (kind == emChargeKind::Shield)
        Hold(.1f);
    else if (atk_mode == 1)
        held = Hold(kind == emChargeKind::Charge ? HoldTime(weapon.ChargeTime()) : focus_time);
    else
        hand->SetAttackTrigger();
    return Pause(held, rest);
}

// The hand's own target goes before the one that the companion moves towards.
Ref<Object> ArmedCompanion::AimPoint() { return hand->handTarget ? hand->handTarget : target_obj; }

bool ArmedCompanion::AimHand(Vec2 way) {
    TurnTowards(way);
    return hand->Point(fixed_angle);
}

void ArmedCompanion::GetHurt(int hurt) {
    // The dead take no more hurt, so Dead() isn't called from here a second time.
    if (dead) return;
    if (LosesLife(hurt)) Dead();
    CallLater("HitBack", .05f);
}

CLASS(ArmedCompanion, RGPetController) {
    PATHS("img/h1", "shadow_lock");
    FIELDS(aiLevel, is_melee, atk_range, focus_time, back_min, back_max);
    METHODS(ShootReflection, EndAtk, Dead);
}
