/*
 * Keeps a ring of balls centred on its holder, turning and fading it by its own age instead of
 * flying. New records restart that age; each frame then checks whether the ring must end, and
 * eases its speed and visibility together. Visibility also decides whether the balls can touch
 * anything. Adding or removing balls spreads them evenly again and renews the list of sprites that
 * fading works on.
 */
#include "game/bullets/flight/guard_ring.h"

#include "game/bullets/bullet_trigger.h"
#include "game/enemies/enemy_controller.h"

// A critically damped spring: it nears its target in about `time`, and never overshoots.
static float SmoothDamp(float value, float target, float& rate, float time) {
    // The time must be above zero; Ease is only called when there is an easing time.
    const float stiffness = 2 / time, decay = std::exp(-stiffness * Time::Delta());
    const float off = value - target, push = (rate + stiffness * off) * Time::Delta();
    rate = (rate - stiffness * push) * decay;
    const float next = target + (off + push) * decay;
    // If old and new offsets have opposite signs, the step has crossed the target, so it stops
    // there.
    return (next - target) * off < 0 ? target : next;
}

void BulletFollow::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    manual_destroy = true;
    RGBullet::UpdateInfo(std::move(bullet), hit);
    // Taken from the stored record, because the parameter has been moved away by now.
    SetLife(bulletInfo.duration);
    start_time = 0;
    const bool eases = ease_time > 0;
    sprite_alpha = eases ? 0 : 1;
    current_rotate_speed = eases ? 0 : float(rotate_angle);
    // Hides the balls and switches off their colliders at once, not just from the first frame.
    if (eases) ShowAlpha();
}

void BulletFollow::EveryFrame() {
    start_time += Time::Delta();
    const Ref<RGEController> enemy = target_obj && IsEnemyBullet() ? target_obj->Get<RGEController>() : Ref<RGEController>();
    // A dead enemy's ring ends even while his body remains; a players' ring ends with its holder
    // object or its time.
    if (!target_obj || start_time >= left_time || (enemy && enemy->dead)) return Destroy(object());
    if (ease_time > 0) Ease();
    object()->SetAngle(object()->Angle() + Time::Delta() * (ease_time > 0 ? current_rotate_speed : float(rotate_angle)));
}

// At its holder's pace, so that both are seen moving as one.
void BulletFollow::EveryStep() {
    if (target_obj) SetPosition(target_obj->Position() + target_offset);
}

void BulletFollow::Ease() {
    if (start_time >= left_time - ease_time) {
        // Falls evenly to the end: with an age limit of 10 and 2 seconds of easing, age 9 gives
        // half visibility and half speed. If the limit is put off meanwhile, the other branch
        // eases it back in from there.
        sprite_alpha = (left_time - start_time) / ease_time;
        current_rotate_speed = sprite_alpha * float(rotate_angle);
    } else if (current_rotate_speed <= float(rotate_angle)) {
        current_rotate_speed = SmoothDamp(current_rotate_speed, float(rotate_angle), smooth_rotate_speed, ease_time);
        sprite_alpha = SmoothDamp(sprite_alpha, 1, smooth_alpha, ease_time);
    }
    ShowAlpha();
}

void BulletFollow::ShowAlpha() {
    constexpr float seen = .3f;  // what can't be seen hits nobody
    for (const Ref<SpriteRenderer>& sprite : sprites) {
        if (!sprite) continue;
        sprite->SetAlpha(sprite_alpha);
        if (const Ref<Collider> ball = sprite->Get<Collider>()) ball->SetEnabled(sprite_alpha >= seen);
    }
}

void BulletFollow::SetSize(float sizeFactor) {
    // Scales the balls but not their distance from the centre. Calls multiply: doubling twice
    // gives four times the size.
    for (int i = 0; i < object()->ChildCount(); ++i) object()->Child(i)->SetLocalScale(object()->Child(i)->LocalScale() * sizeFactor);
}

void BulletFollow::AddChild(int count) {
    const Ref<Object> model = object()->Child(0);
    for (int i = 0; model && i < count; ++i) {
        const Ref<Object> ball = Clone(model, object());
        ball->name = model->name;
        if (const Ref<RGBulletTrigger> trigger = ball->Get<RGBulletTrigger>()) {
            trigger->SetInfo(damageInfo);
            trigger->rigid2d = rigid2d;
        }
        extraChild.push_back(ball);
    }
    SpaceBalls();
}

void BulletFollow::RemoveChild() {
    // Destroyed at once, since SpaceBalls counts the children right afterwards and would leave
    // gaps for those still there.
    for (const Ref<Object>& ball : std::exchange(extraChild, {}))
        if (ball) DestroyNow(ball);
    SpaceBalls();
}

void BulletFollow::SpaceBalls() {
    const int count = object()->ChildCount();
    // Four balls stand at 0, 90, 180 and 270 degrees. Without balls the loop, and with it the
    // division by their count, is skipped.
    for (int i = 0; i < count; ++i) object()->Child(i)->SetLocalPosition(Rotated({0, ballPositionOffset}, 360 / float(count) * float(i)));
    FindSprites();
}

void BulletFollow::UpdateDamageInfo(DamageInfo hit) {
    damageInfo = hit;
    for (int i = 0; i < object()->ChildCount(); ++i)
        if (const Ref<RGBulletTrigger> trigger = object()->Child(i)->Get<RGBulletTrigger>()) trigger->SetInfo(hit);
}

CLASS(BulletFollow, RGBullet) { FIELDS(ease_time, ballPositionOffset, target_offset); }
