/*
 * Steers a bullet in small turns towards the nearest foe in sight. Begin resets the flight and
 * starts the routine AdjustmentAngle, which looks for a target, turns once and waits, until the
 * bullet sleeps or its turns run out. The heading is kept in move_angle, and both the drawn angle
 * and the velocity are set from it, so whatever turns the bullet from outside must change
 * move_angle as well.
 */
#include "game/bullets/homing_bullets.h"

#include "game/bullets/flight/steering.h"
#include "game/bullets/simple_bullets.h"
#include "game/foundation/util/sight.h"

void Bullet02::WhenCreated() {
    if (!rigid2d) rigid2d = Get<Body>();
    trail = Get<TrailRenderer>();
}

void Bullet02::EveryStep() {
    // This only spins the object; the velocity, and so the way it flies, stays as it is.
    if (awake && rotate_angle != 0) object()->SetAngle(object()->Angle() + float(rotate_angle));
}

void Bullet02::OnTaken() {
    if (trail) trail->Clear();
    Begin();
}

void Bullet02::Begin() {
    BeginFlight();
    SetUpTrail(object());
    tracking = false;
    move_angle = object()->LocalAngle();
    // A bullet that still sleeps gets no speed, no end and no steering. SetAwakeTrue comes through
    // here again after Launch and does the rest.
    if (!awake) return;
    if (rigid2d) rigid2d->SetVelocity(object()->Right() * speed);
    _limit_time = limit_time;
    // Begin may run more than once for the same bullet, from the pool and from WhenStarted, so the
    // earlier end is called off before a new one is set.
    StopDestroy();
    DestroySelf();
    StartSteering();
}

void Bullet02::StartSteering() {
    // Two routines at once would turn the bullet twice in each interval.
    StopRoutine("AdjustmentAngle");
    StartRoutine(AdjustmentAngle());
}

void Bullet02::SetAwakeTrue() {
    Launch();
    OnTaken();
}

void Bullet02::ReboundBullet() {
    RGBullet::ReboundBullet();
    // Steer adds to this angle; without the half turn, the next step would send the bullet back
    // the way it came before the rebound.
    move_angle += 180;
}

Routine Bullet02::AdjustmentAngle() {
    tracking = false;
    if (delay_time > 0) co_await Seconds{delay_time};
    tracking = true;
    while (MaySteer()) {
        FindTarget();
        if (has_target) Steer(speed);
        // A turn is used up even when nobody is in sight. With 24 turns and an interval of .1,
        // steering ends after about 2.4 seconds, and the bullet then flies straight on.
        if (has_limit) --_limit_time;
        co_await Seconds{interval};
    }
    tracking = false;
}

void Bullet02::FindTarget() { FindTarget(stops_shots); }
void Bullet02::FindTarget(LayerMask walls) {
    const LayerMask prey = MaskOf(IsEnemyBullet() ? layer_body_p : layer_body_e);
    const Ref<Object> seen = NearestInSight(Position(), {.prey = prey, .walls = walls, .considered = 16});
    // When nobody is seen, target keeps the last foe, but has_target is false and the bullet holds
    // its course.
    has_target = bool(seen);
    if (seen) target = seen;
}

void Bullet02::Steer(float new_speed) {
    if (!rigid2d || !target) return;
    // One turn is limited to angle_speed: at 15 degrees, a foe 40 degrees aside takes three turns,
    // of 15, 15 and 10.
    move_angle += TurnTowards(Position(), rigid2d->Velocity(), target->Position(), float(angle_speed));
    object()->SetLocalAngle(move_angle);
    rigid2d->SetVelocity(Direction(move_angle) * new_speed);
}

class Bullet02AngleLimit : public Bullet02 {
public:
    void OnTaken() override { Begin(); }
    // AdjustmentAngle calls the virtual FindTarget, so this other mask for walls applies to every
    // look.
    void FindTarget() override { Bullet02::FindTarget(hides_all); }
};

// Charged, it follows more closely.
class Bullet02Percentage : public Behaviour, public IBulletPercentage {
public:
    float a_interval_time = 0;
    int a_angle = 0;

    void SetPercentage(float) override {
        const Ref<Bullet02> bullet = Get<Bullet02>();
        bullet->angle_speed += a_angle;
        bullet->interval += a_interval_time;
        // An interval of .1 with a change of -.1 would leave no wait between turns; the smallest
        // wait keeps the routine pausing after each one.
        if (bullet->interval <= 0) bullet->interval = .001f;
    }
};

CLASS(Bullet02, RGBullet) { FIELDS(interval, delay_time, has_limit, limit_time, angle_speed); }
CLASS(Bullet02AngleLimit, Bullet02) {}
CLASS(Bullet02Percentage, Behaviour) { FIELDS(a_interval_time, a_angle); }
