/*
 * The children of the container are ordered by visible_count: those below it are ready, those from
 * it on are hidden and grow back. Attack pays and starts Throwing, which takes the ready ones from
 * the end, while EveryFrame adds them again at the same end. A derived class makes the bullet in
 * ThrowWeapon and must call UseUp there. The price depends on the count, so ResetConsume follows
 * wherever the count changes.
 */
#include "game/weapon_catalogue/thrown/thrown_fan.h"

#include "game/bullets/flight/parabola.h"
#include "game/characters/controller.h"
#include "game/foundation/util/sixtieths.h"
#include "game/run/game_scene_manager.h"

// The fan.

void ThrownFan::WhenCreated() {
    RGWeapon::WhenCreated();
    gun_point = weapon_container = Find("w");
    // The speed before anything quickens the weapon. EveryFrame divides by it to get the growth
    // rate.
    usual_speed = weapon_speed;
}

void ThrownFan::WhenStarted() {
    RGWeapon::WhenStarted();
    ResetSubWeapon();
}

void ThrownFan::OnTypicalChange() {
    RGWeapon::OnTypicalChange();
    ResetSubWeapon();
}

float ThrownFan::GetWeaponAngle(int index) const {
    // A single one points straight ahead; it would also make the division below one by zero.
    if (multiCount < 2) return 0;
    const float from_middle = float(index) - float(multiCount - 1) / 2;
    // Three in a fan of 60 degrees stand at -30, 0 and 30. Four stand at -22.5, -7.5, 7.5 and
    // 22.5, so an even number spans less than the full width.
    return float(max_angle ? max_angle : 60) * (from_middle / float(multiCount / 2)) / 2;
}

Sprite ThrownFan::SubWeaponPicture(int) {
    const Sprite own = weapon_container->Find("sub_container/sub_weapon")->Get<SpriteRenderer>()->sprite;
    return own ? own : Picture();
}

void ThrownFan::ResetSubWeapon() {
    const Ref<Object> first = weapon_container->Find("sub_container");
    first->SetActive(true);
    // At least one has to remain: it is the pattern for the clones, and ResetConsume divides by
    // multiCount.
    visible_count = multiCount = std::max(1, multiCount);
    while (weapon_container->ChildCount() > multiCount) DestroyNow(weapon_container->Child(multiCount));
    while (weapon_container->ChildCount() < multiCount) Clone(first, weapon_container);

    constexpr float arc_radius = .333f;
    // Taken off each place below, so that the outermost stand at 0 and the middle is farthest
    // forward. With three in 60 degrees the middle one is .134 * .333, about .045, ahead of the
    // others.
    const float outermost = Cos(GetWeaponAngle(multiCount - 1));
    for (int i = 0; i < multiCount; ++i) {
        const Ref<Object> sub_weapon = weapon_container->Child(i);
        const float angle = GetWeaponAngle(i);
        // Those that had been thrown count as ready again.
        sub_weapon->SetActive(true);
        sub_weapon->SetLocalRotation(angle);
        if (hasPosOffset) sub_weapon->SetLocalPosition(Vec2{Cos(angle) - outermost, Sin(angle)} * arc_radius);
        sub_weapon->Find("sub_weapon")->Get<SpriteRenderer>()->sprite = SubWeaponPicture(i);
    }
    // A large fan must not move in step.
    if (multiCount > 10)
        for (int i = multiCount - 1; i >= 0; --i)
            if (rg_random.Range(0, 100) < 70) {
                weapon_container->Child(i)->SetActive(false);
                weapon_container->Child(i)->SetActive(true);
            }
    ResetConsume();
}

void ThrownFan::ResetDir() {
    for (int i = 0; i < visible_count; ++i) weapon_container->Child(i)->SetLocalRotation(GetWeaponAngle(i));
}

void ThrownFan::ResetConsume() {
    // Rounded up, so that a small rest isn't free: with 3 for a full fan of five, two ready ones
    // come to 1.2 and cost 2.
    consume = int(std::ceil(float(max_consume * visible_count) / float(multiCount)));
    ShowCostOnButton();
}

void ThrownFan::EveryFrame() {
    // Both limits are needed: multiCount may have been raised before ResetSubWeapon has made the
    // children for it.
    if (visible_count >= multiCount || visible_count >= weapon_container->ChildCount()) return;
    preparingTime -= Time::Delta() * anim->speed / usual_speed * holdSpeed;
    if (preparingTime >= 0) return;
    // Added rather than set, so that time overrun isn't lost: at -.02 the next one needs .48
    // instead of .5. One at most grows in a frame.
    preparingTime += prepare_time;
    const Ref<Object> grown = weapon_container->Child(visible_count++);
    grown->SetActive(true);
    grown->Get<Animator>()->Play("w_throw_sub_create");
    ResetConsume();
}

void ThrownFan::DropWeapon(int target_layer) {
    RGWeapon::DropWeapon(target_layer);
    // On the ground the whole fan is shown, though visible_count still tells how many are ready.
    // It is kept at one or more, so the next holder has something to throw.
    for (int i = 0; i < weapon_container->ChildCount(); ++i) weapon_container->Child(i)->SetActive(true);
    visible_count = std::max(1, visible_count);
    ResetConsume();
}

// The throw.

bool ThrownFan::ThrowsWhenDrawn() { return RGGameSceneManager::FightIsOn(); }

void ThrownFan::OnSwitchWeapon(bool toFront, bool isPick) {
    RGWeapon::OnSwitchWeapon(toFront, isPick);
    // Picking it up doesn't count as drawing it, so that alone throws nothing.
    if (!toFront || isPick || !controller || !ThrowsWhenDrawn()) return;
    if (Affordable())
        Attack();
    else
        Refuse();
}

void ThrownFan::Attack() {
    if (throwing || visible_count <= 0 || !object()->Active()) return;  // hidden in mid-throw, it keeps the rest
    preparingTime = prepare_time;
    // Paid before the routine starts, because Throwing lowers the price with each piece, down to 0
    // after the last.
    MakeConsume();
    throwing = StartRoutine(Throwing());
    PlayAttackSound();
    AfterAttackEvent();
}

Routine ThrownFan::Throwing() {
    WhenThrowBegins();
    // Both are checked anew after each wait: the weapon may lose its holder in mid-throw, and then
    // the rest stays in the fan.
    while (controller && visible_count > 0) {
        ThrowWeapon(weapon_container->Child(visible_count - 1));
        ResetConsume();
        co_await Seconds{sixtieth};
    }
    // Raised once for the whole fan, while BulletCreateEvent belongs to the single bullets.
    AfterBulletCreateEvent();
    WhenThrowEnds();
}

void ThrownFan::AimAtTarget(const Ref<Object>& bullet) {
    const Ref<BulletParabola> arc = bullet->Get<BulletParabola>();
    if (const Ref<Object> target = GetControllerTarget(); target && arc) arc->SetTargetPosition(target->Position());
}

// Expects the last of the ready ones. Hiding another would leave a gap, since the count alone
// tells which are ready.
void ThrownFan::UseUp(const Ref<Object>& sub_weapon) {
    sub_weapon->Get<Animator>()->Play("w_throw_sub_idle");
    sub_weapon->SetActive(false);
    --visible_count;
}

CLASS(ThrownFan, RGWeapon) {
    FIELDS(multiCount, max_consume, prepare_time, hasPosOffset, max_angle, holdSpeed);
    METHODS(Attack, Attack2, ResetDir);
    PATHS("w/sub_container/sub_weapon");
    CLIP_EVENTS("Attack");
}
