/*
 * Implements three enemies that shoot in different ways. Two of them only set a clip's trigger
 * when they decide to attack, and the shots leave later, when the clip calls Atk1, Atk2 or OnAtk.
 * The third holds down the triggers of its hands and extends its base class so that a second hand
 * copies the first in aim, facing and firing.
 */
#include "game/enemies/kinds/gunners.h"

#include "game/enemies/enemy_weapon.h"
#include "game/enemies/volley.h"

// Fires an aimed shot or a ring of eight, as its clips "atk_1" and "atk_2" say. An elite's shot is three, and its ring passes through.
class EnemyAI15 : public RGEController {
public:
    Template bullet01;  // aimed
    int bullet01_speed = 12;
    Template bullet02;  // of the ring
    Sound atk1_clip, atk2_clip;
    bool atk1Only = false;  // it never fires the ring

    void RunReflection() override { Chase({.attack_tenths = 8, .before_attack = ChaseRule::at_once, .without_attack = ChaseRule::drawn}); }
    void ShootReflection() override;
    void FixedRotation() override { TurnAndAim(AimAt()); }
    void Atk1();
    void Atk2();
};

void EnemyAI15::ShootReflection() {
    if (CanAct()) {
        SetTapAtk();
        // A luck of 59 still gives the aimed shot and 60 the ring, unless atk1Only rules the ring
        // out.
        const int luck = rg_random.Range(0, 100);
        StartCooldown();
        anim->SetTrigger(luck < 60 || atk1Only ? "atk_1" : "atk_2");
    }
    EndCycle();
}

void EnemyAI15::Atk1() {
    // Asked again because the clip gets here later than the decision, and it may have lost the
    // ability to act in between.
    if (!CanAct()) return;
    // Multiplying by the facing moves the mouth to the side it looks towards.
    const Vec2 mouth = Position() + Vec2{float(facing) * .6f, .6f};
    FireFan(object(), bullet01, mouth,
            {.count = intensive ? 3 : 1, .angle = Mirrored(fixed_angle, facing), .step = 20, .damage = 4, .speed = float(bullet01_speed)});
    PlaySound(atk1_clip);
}

void EnemyAI15::Atk2() {
    FireRing(object(), bullet02, Position(),
             {.count = 8, .angle = Mirrored(fixed_angle, facing) - 180, .damage = intensive ? 5 : 4, .speed = 11, .through = intensive});
    PlaySound(atk2_clip);
    EndCycle();
}

void EnemyAI19::WhenCreated() {
    EnemyAI03::WhenCreated();
    // The base class has already set up a first hand, and a path given here replaces it. That path
    // must lead to an object, as the result is used untested, whereas a missing second hand is
    // allowed.
    if (!hand1_path.empty()) {
        hand_tf = Find(hand1_path);
        hand = hand_tf->Get<RGEHand>();
    }
    hand_tf2 = Find(hand2_path.empty() ? "img/h2" : hand2_path);
    if (hand_tf2) hand2 = hand_tf2->Get<RGEHand>();
}

void EnemyAI19::EveryStep() {
    // The step is skipped only when both hold: a push of more than 1 is left over and the body is
    // static.
    if (inertial_vel <= 1 || rigibody->kind != Body::static_body) EnemyAI03::EveryStep();
}

void EnemyAI19::HandLockTarget() {
    EnemyAI03::HandLockTarget();
    if (!hand_tf2) return;
    hand_tf2->SetLocalRotation(fixed_angle);
    // A gun that doesn't know which way its owner faces fires backwards.
    if (hand2 && hand2->weapon) hand2->SetWeaponFacing(facing);
}

void EnemyAI19::HoldTrigger(bool held) {
    EnemyAI03::HoldTrigger(held);
    if (hand2 && hand2->weapon) hand2->SetAttack(held);
}

void EnemyAI19::ChildDead() {
    rigibody->SetVelocity({});
    shooting = false;
    // Goes through the override above, so both hands let go.
    HoldTrigger(false);
}

void EnemyAI20::StandStill() {
    _move_direction = {};
    rigibody->SetVelocity({});
}

void EnemyAI20::RunReflection() {
    const ChaseRule rule{.winds_up = need_tap};
    if (!target_obj) return Chase(rule);
    SetMoveDirection(ChooseWay(rule));
    if (!shooting) anim->SetBool("run", true);
    // The direction chosen above is wiped again until it can shoot, which keeps it rooted between
    // two fans. This has to come after SetMoveDirection, or it would walk off.
    if (!can_shoot) StandStill();
    CreateSmoke();
    DecideAttack(rule);
}

void EnemyAI20::ShootReflection() {
    if (CanAct() && can_shoot) {
        anim->SetTrigger("atk_1");
        // Stays set until OnAtk. The cycle ends below while the clip is still playing, and without
        // this flag the next RunReflection would switch to the running animation.
        shooting = true;
        StandStill();
        StartCooldown();
    }
    EndCycle();
}

void EnemyAI20::OnAtk() {
    const float aim = Mirrored(hand_tf->Angle(), facing);
    // With a bullet_count of 2 and an angle of 15, `i` runs from -2 to 2 and gives five shots at
    // -30, -15, 0, 15 and 30 degrees from the aim. A count of 0 leaves just the middle one.
    for (int i = -bullet_count; i <= bullet_count; ++i) {
        // Drawn anew for each shot, so a fan with a bullet_speed of 10 spreads out in depth, at
        // speeds from 3 to 10.
        const float speed = need_random_speed ? rg_random.Range(.3f * bullet_speed, bullet_speed) : bullet_speed;
        FireOne(object(), bullet01, hand_tf->Position(), {.angle = aim + angle * float(i), .damage = damage, .speed = speed});
    }
    shooting = false;
    PlaySound(atk1_cilp);
}

CLASS(EnemyAI15, RGEController) {
    FIELDS(bullet01, bullet01_speed, bullet02, atk1_clip, atk2_clip, atk1Only);
    METHODS(Atk1, Atk2);
    PATHS("img/body");
    CLIP_EVENTS("Atk1", "Atk2");
}
CLASS(EnemyAI19, EnemyAI03) {
    FIELDS(hand1_path, hand2_path);
    PATHS("img/body");
}
CLASS(EnemyAI20, RGEController) {
    FIELDS(need_tap, damage, atk1_cilp, bullet01, dead_obj, bullet_count, need_random_speed, bullet_speed, angle);
    METHODS(OnAtk, DeadEvent);
    PATHS("img/body", "img/h1");
    CLIP_EVENTS("OnAtk");
}
