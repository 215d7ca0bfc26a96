/*
 * Carries a bullet from its records to its end. UpdateInfo copies the records into fields and into
 * the triggers of the children named b; then OnTaken or Launch turns speed and direction into
 * velocity, and a countdown stores the bullet in the pool or leaves it stuck. Since bullets are
 * reused, state such as the HIT_ON switch and dont_destroy has to be reset on the way. rigid2d may
 * be null, so code that moves the bullet tests it first.
 */
#include "game/bullets/bullet.h"

#include "game/bullets/bullet_trigger.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/triggers/rebound.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/weapons/weapon_property.h"

Ref<Object> RGBullet::b() {
    if (!_b) _b = Find("b");
    return _b;
}

// A bullet may have several children of that name, and each has to be served; b() gives just one.
template <class Do> static void EachHitChild(const Ref<Object>& bullet, const Do& run) {
    for (int i = 0; i < bullet->ChildCount(); ++i)
        if (const Ref<Object> child = bullet->Child(i); child->name == "b") run(child);
}

float RGBullet::PaceOfFoes() {
    const BattleData& run = BattleData::data();
    // Both together cancel out: .8 times 1.25 is 1.
    return (run.HasBuff(emBuff::ExpertForce) ? .8f : 1) * (run.CompareFactor(emBattleFactor::FastEnemyBullet) ? 1.25f : 1);
}

void RGBullet::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(bullet), hit);
    speed = bulletInfo.speed * (IsEnemyBullet() ? PaceOfFoes() : 1);
    repel = damageInfo.repel;
    critical = damageInfo.critic;
    source_objcet = bulletInfo.sourceObject;
    initial_velocity = bulletInfo.initVelocity;
    damage = damageInfo.damage;
    EachHitChild(object(), [&](const Ref<Object>& child) {
        // A size of 0 or less leaves the child as it is, which UpdateAttribute relies on.
        if (bulletInfo.size > 0) child->SetLocalScale(bulletInfo.size);
        const Ref<RGBulletTrigger> trigger = child->Get<RGBulletTrigger>();
        trigger->SetInfo(damageInfo);
        trigger->rigid2d = rigid2d;
    });
    if (rigid2d && rigid2d->IsKinematic() && speed > 0) rigid2d->SetKinematic(false);
    // A reused bullet may still have HIT_ON set from ReboundBullet.
    if (IsEnemyBullet()) SetHitOn(false);
}

void RGBullet::UpdateInfoWithMotion(BulletInfo bullet, DamageInfo hit) {
    // Position and angle are read before the record is moved away below.
    SetPosition(bullet.createPosition);
    object()->SetWorldRotation(bullet.directionAngle);
    UpdateInfo(std::move(bullet), hit);
    SetAwakeTrue();
}

void RGBullet::Launch() {
    awake = true;
    if (rigid2d) rigid2d->SetKinematic(false);
    if (const Ref<Object> first = object()->Child(0))
        if (const Ref<Collider> collider = first->Get<Collider>()) collider->SetEnabled(true);
    if (rigid2d) rigid2d->SetVelocity(object()->Right() * speed);
    BeginFlight();
}
void RGBullet::BeginFlight() {
    EachHitChild(object(), [](const Ref<Object>& child) {
        if (const Ref<RGBulletTrigger> trigger = child->Get<RGBulletTrigger>()) trigger->LeaveShooter();
    });
}
void RGBullet::SetAwakeTrue() {
    Launch();
    if (const Ref<ReboundEffectTrigger> rebound = GetInChildren<ReboundEffectTrigger>()) rebound->circle->SetEnabled(true);
    DestroySelf();
}

void RGBullet::OnTaken() {
    BeginFlight();
    if (awake && rigid2d) {
        rigid2d->SetVelocity(initial_velocity + object()->Right() * speed);
        if (rotate_angle != 0)
            if (const Ref<Object> sprite = object()->Child(0)) {
                // The absolute value drops a mirroring left from an earlier flight, so a size of 1
                // gives -1 to the left and 1 to the right, however often it is reused.
                const float size = std::abs(sprite->LocalScale().x);
                sprite->SetLocalScale({rigid2d->Velocity().x >= 0 ? size : -size, size});
            }
    }
    // An old countdown would otherwise end the new flight early.
    StopDestroy();
    if (!manual_destroy) DestroySelf();
}

void RGBullet::StopBullet() {
    if (rigid2d) {
        rigid2d->SetVelocity({});
        rigid2d->SetKinematic(true);
    }
    awake = false;
    if (const Ref<Particles> particles = Get<Particles>()) particles->Stop();
}

void RGBullet::SetBulletVelocity(Vec2 value) {
    // Only the direction of value counts: {3, 4} at speed 10 flies with {6, 8}.
    object()->SetAngle(value.Angle());
    if (rigid2d) rigid2d->SetVelocity(value.Normalized() * speed);
}

void RGBullet::UpdateBulletVelocity(float new_speed) {
    speed = new_speed;
    if (rigid2d) rigid2d->SetVelocity(initial_velocity + object()->Right() * speed);
}

void RGBullet::ReboundBullet() {
    object()->SetAngle(object()->Right().Angle() + 180);
    // What has flagged on its way, or lies there, is struck away as fast as it once came.
    if (rigid2d) rigid2d->SetVelocity(rigid2d->damping > 0 ? object()->Right() * speed : -rigid2d->Velocity());
    SetHitOn(true);
}

void RGBullet::UpdateAttribute(Ref<Object> source_object, int amount, float the_speed, bool through, int push) {
    BulletInfo bullet;
    bullet.SetUp({}, source_object, the_speed, {}, 0, 0);
    bullet.size = 0;
    UpdateInfo(bullet, DamageInfo().SetDamage(amount).SetThrough(through).SetRepel(push));
}

void RGBullet::AddAttribuet(emWeaponProperty property, float value) {
    if (property == emWeaponProperty::BulletSpeed) speed += value;
    // The fraction is cut off, so .5 adds nothing to critical or damage.
    if (property == emWeaponProperty::Critic) critical += int(value);
    if (property == emWeaponProperty::Atk) damage += int(value);
    EachHitChild(object(), [&](const Ref<Object>& child) { child->Get<RGBulletTrigger>()->AddAttribuet(property, value); });
}

bool RGBullet::FliesInto(const Ref<Collider>& wall, const Ref<Collider>& shape) const {
    constexpr float core = .05f;  // units around its middle
    const Rect covered = shape->Bounds();
    const Vec2 middle = shape->Centre(), velocity = rigid2d ? rigid2d->Velocity() : Vec2(), way = velocity.Normalized();
    const LayerMask layer = MaskOf(wall->object()->layer);
    const float step = Time::step * velocity.Length();  // it is asked in every one
    // At a step of .4 and a shape one unit wide and high, soon is .8, half .5 and reach 1.3. The
    // later test lets a head-on hit count up to 1.3 away, but one at facing .5 only up to 1.05.
    const float soon = 2 * step, half = std::min(covered.w, covered.h) / 2, reach = soon + half;
    // Most walls that it rubs along lie beside that way, and a rectangle tells so sooner than a cast.
    const Vec2 length = way * reach;
    // The cast's circle is .1 wide, and the rest is a margin so that the rectangle does not reject
    // what the cast would hit.
    constexpr float around = 2 * core + .02f;
    if (!Rect::Around(middle + length / 2, {std::abs(length.x) + around, std::abs(length.y) + around}).Overlaps(wall->Bounds()))
        return false;
    const Hit ahead = Physics::CircleCast(middle, core, velocity, reach, layer);
    // Another wall in front would end the flight first.
    if (ahead.collider != wall) return false;
    // The more it slants, the later that wall ends it: up to some 17 degrees only from inside, and not in the step in which it has sunk
    // in, for it hears only afterwards of whom it has met in that.
    constexpr float least = .3f;
    const auto facing = [&](const Hit& met) { return -Dot(way, met.normal); };
    if (ahead.distance > 0) return facing(ahead) >= least && ahead.distance <= soon + half * facing(ahead);
    // The core already touches the wall, so the cast is repeated from one step back to learn at
    // what slant it came in; if it was inside even then, the slant no longer matters.
    const Hit entry = Physics::CircleCast(middle - way * step, core, velocity, step, layer);
    return entry.distance <= 0 || facing(entry) >= least;
}

void RGBullet::StopDestroy() { StopRoutine("Destroying"); }
void RGBullet::DestroySelf() { DestroySelf(destroy_time); }
void RGBullet::DestroySelf(float totalTime) {
    // Has to be set again after the countdown starts if the bullet is to stay where it stuck.
    dont_destroy = false;
    StartRoutine(Destroying(totalTime));
}

Routine RGBullet::Destroying(float totalTime) {
    co_await Seconds{totalTime};
    if (IsPlayerBullet() && dont_destroy) {
        // An arrow that stuck stays where it is, and harms nobody any more.
        if (const Ref<Object> first = object()->Child(0)) Destroy(first->Get<Collider>());
        Destroy(rigid2d);
    } else
        PrefabPool::Inst()->Store(object());
    OnDestory();
}

void RGBullet::ResetToProto() {
    if (bulletInfo.bulletProto && b()) ChangeSize(b()->LocalScale().x);
}

void RGBullet::ChangeSize(float size) {
    bulletInfo.size = size;
    if (b()) b()->SetLocalScale(size);
}

void RGBullet::SetHitOn(bool on) {
    // Spares a walk through all sprites when nothing changes.
    if (on == _isHitOn) return;
    _isHitOn = on;
    for (const Ref<SpriteRenderer>& sprite : object()->GetAllInChildren<SpriteRenderer>(true)) sprite->material.Switch("HIT_ON", on);
}

CLASS(RGBullet, DamageCarrier) {
    FIELDS(speed, rigid2d, destroy_time, rotate_angle, awake, can_rebound, manual_destroy);
    METHODS(SetAwakeTrue, StopBullet, StopDestroy);
    PATHS("b");
}
