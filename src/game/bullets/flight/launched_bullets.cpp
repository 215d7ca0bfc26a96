// Bullets whose way is more than a straight line: an arc, or a launch.
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/flight/missile.h"
#include "game/bullets/flight/parabola.h"
#include "game/foundation/util/sight.h"

// Kept before any throw changes speed: SetTargetPosition scales from it, so aiming a second time
// does not multiply the first result.
void BulletParabola::WhenCreated() {
    img = object()->Child(0);
    _origin_speed = speed;
}

void BulletParabola::OnTaken() {
    RGBullet::OnTaken();
    _y_speed = y_speed;
    was_above = PlaceBelow();
}

// Speed grows with the square of the distance: 5 units away gives 25 / 35, about .71 of
// _origin_speed, and from about 7.5 units on it stays at 1.6 times.
void BulletParabola::SetTargetPosition(Vec2 target) {
    const Vec2 from = source_objcet ? source_objcet->Position() : Position();
    speed = _origin_speed * std::min((target - from).LengthSquared() / 35, 1.6f);
    bulletInfo.speed = speed;  // so that those split off it land beside it
}

// Each rise goes into both relative_offset and the position, so PlaceBelow can subtract it again.
// With the defaults, a throw from height 0 lasts about 2 * 10 / 35 = .57 seconds.
void BulletParabola::EveryStep() {
    SpinningBullet::EveryStep();
    const float rise = _y_speed * Time::Delta();
    relative_offset += rise;
    object()->Translate({0, rise});
    _y_speed -= gravity * Time::Delta();
    if (relative_offset >= 0) return LookBelow();
    if (img) img->Send(explode_fun_name);
    Destroy(object());
}

// Keeps the collider on the floor beneath the picture, and enables it only under half a unit of
// height. The line covers the whole way since the last step, so a fast one does not skip a thin
// wall.
void BulletParabola::LookBelow() {
    constexpr float clears_all = .5f, radius = .3f, margin = .05f;  // units
    const Ref<Collider> shape = PartOf<Collider>(img);
    const Ref<RGBulletTrigger> trigger = PartOf<RGBulletTrigger>(shape);
    if (!trigger) return;
    const bool low = relative_offset < clears_all;
    shape->SetEnabled(low);
    shape->SetOffset(img->ToLocal(PlaceBelow()));
    const Vec2 from = std::exchange(was_above, PlaceBelow()), way = (was_above - from).Normalized();
    const Hit wall = Physics::Line(from, was_above + way * radius, low ? stops_shots : ends_room);
    if (!wall) return;
    // One that only grazes it, at up to some 17 degrees, slides along.
    if (wall.distance > 0 && -Dot(way, wall.normal) < .3f) {
        // Pushes it out to .05 from the wall: at .02 it moves by .03. was_above moves along, so
        // the next line starts from the corrected place.
        const Vec2 out = wall.normal * std::max(0.f, margin - Dot(was_above - wall.point, wall.normal));
        object()->Translate(out);
        was_above += out;
        return;
    }
    // MeetsWall answers true for this collider alone, so it is set before the trigger hears of the
    // wall.
    stopped_by = wall.collider;
    trigger->TriggerEnter(wall.collider);
}

void BulletMissle::WhenStarted() {
    SetUpTrail(object());
    OnTaken();
}

void BulletMissle::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    RGBullet::UpdateInfo(std::move(bullet), hit);
    missleLauch = false;
}

// The sideways speed falls evenly to zero: 6 over .5 seconds gives -12 per second. A time of 0
// means no launch, and skips the division.
void BulletMissle::SetMissleSpeed(float sideways, float time) {
    verticleSpeed = sideways;
    launchTime = time;
    missleLauch = time > 0;
    verticleAcceleration = missleLauch ? -sideways / time : 0;
}

void BulletMissle::OnTaken() {
    // A routine left from an earlier launch would go on setting the velocity beside the new one.
    StopRoutine("GatheringSpeed");
    RGBullet::OnTaken();
    if (!missleLauch || !awake) return;
    _verticleSpeed = verticleSpeed;
    _horizontalSpeed = 0;
    rigid2d->SetVelocity(initial_velocity + object()->Up() * _verticleSpeed);
    if (const Ref<Object> picture = object()->Child(0); picture && rotate_angle != 0) {
        const Vec2 scale = picture->LocalScale();
        picture->SetLocalScale({rigid2d->Velocity().x < 0 ? -std::abs(scale.x) : std::abs(scale.x), scale.y});
    }
    StartRoutine(GatheringSpeed());
}

Routine BulletMissle::GatheringSpeed() {
    while (awake && (_verticleSpeed != 0 || _horizontalSpeed < speed)) {
        const float sideways = _verticleSpeed + verticleAcceleration * Time::Delta();
        // A changed sign means it passed zero; exactly 0 is what lets the loop end.
        _verticleSpeed = sideways * _verticleSpeed > 0 ? sideways : 0;
        _horizontalSpeed = std::min(_horizontalSpeed + Time::Delta() * speed / launchTime, speed);
        // Half the sideways speed is held back: 5 gathered with 3 sideways gives 3.5 ahead.
        const float ahead = std::max(0.f, _horizontalSpeed - .5f * std::abs(_verticleSpeed));
        rigid2d->SetVelocity(initial_velocity + object()->Right() * ahead + object()->Up() * _verticleSpeed);
        co_await NextFrame{};
    }
}

CLASS(BulletParabola, RGBullet) {
    FIELDS(gravity, y_speed, explode_fun_name);
    ONLY_ONCE;
}
CLASS(BulletMissle, RGBullet) {}
