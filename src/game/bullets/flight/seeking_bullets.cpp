// Bullets that choose their own way.
#include "game/bosses/boss_controller.h"
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/flight/boomerang.h"
#include "game/bullets/flight/magic_stone.h"
#include "game/bullets/flight/steering.h"
#include "game/bullets/simple_bullets.h"
#include "game/foundation/util/sight.h"

// Its target is whoever fired it, which is what brings it back.
void BulletRoundabout::OnTaken() {
    target = source_objcet;
    has_target = true;
    Bullet02::OnTaken();
}

Routine BulletRoundabout::AdjustmentAngle() {
    tracking = false;
    if (delay_time > 0) co_await Seconds{delay_time};
    if (const Ref<RGBulletTrigger> trigger = GetInChildren<RGBulletTrigger>()) trigger->repel += 2;
    tracking = true;
    // Starts at the fraction that lets whole steps end exactly on speed: 7.5 gives .5, 1.5 and so
    // on up to 7.5, while 8 starts at 1. It thus turns back slowly and gathers pace with every
    // steer.
    for (float back = speed - std::ceil(speed) + 1; MaySteer(); back = std::min(back + 1, speed)) {
        Steer(back);
        if (has_limit) --_limit_time;
        co_await Seconds{interval};
    }
    tracking = false;
}

// Crawls after whom it sees, and now and then stops to look around.
class BulletBeetle : public Bullet02 {
public:
    float pause_time = .6f;    // seconds
    float pause_interval = 0;  // most seconds between two pauses; 0: it makes none

    void OnTaken() override {
        Begin();
        // Stopped first, so that one taken again does not run two pausing routines that change its
        // speed in turn.
        StopRoutine("Pausing");
        if (awake && pause_interval > 0) StartRoutine(Pausing());
    }
    void SetAwakeTrue() override {
        RGBullet::SetAwakeTrue();
        // Steering goes on from the way it faces now, not from an angle kept from before.
        move_angle = object()->LocalAngle();
        StartSteering();
    }
    void StopBullet() override {
        Bullet02::StopBullet();
        StopRoutine("AdjustmentAngle");
        StopRoutine("Pausing");
    }
    void FindTarget() override { Bullet02::FindTarget(hides_all); }

private:
    Routine Pausing();
    void Crawl(float new_speed) {
        speed = new_speed;
        rigid2d->SetVelocity(object()->Right() * speed);
    }
};

// With a pause_interval of 2 it crawls for 1 to 2 seconds before each pause. Only one without a
// target turns to a random heading, and move_angle is set with it so that both agree. The usual
// speed comes back after the turn, because Crawl takes its direction from where the object faces.
Routine BulletBeetle::Pausing() {
    while (awake) {
        co_await Seconds{pause_interval * Random::Range(.5f, 1.f)};
        const float usual = speed;
        Crawl(.25f);
        co_await Seconds{pause_time};
        if (!has_target) object()->SetLocalAngle(move_angle = float(Random::Range(0, 360)));
        Crawl(usual);
    }
}

// Flies out, stops, takes aim, and a while later darts at whom it saw.
class BulletLaterFixedTarget : public RGBullet {
public:
    float later_time = 1;  // it waits once to twice so many seconds
    float next_speed = 10;
    Ref<Object> target;
    bool has_target = false;

    // With the default later_time it darts 1.5 to 3 seconds after its start: .5 until FindTarget,
    // then 1 to 2 until ShootTarget. The count for destroy_time begins here too, so a shorter one
    // ends it before the dart.
    void WhenStarted() override {
        SetUpTrail(object());
        if (!awake) return;
        CallLater("FindTarget", .5f);
        UpdateBulletVelocity(speed);
        Destroy(object(), destroy_time);
    }
    void FindTarget() {
        CallLater("ShootTarget", Random::Range(later_time, 2 * later_time));
        rigid2d->SetVelocity({});
        target = NearestInSight(Position(), {.prey = MaskOf(IsEnemyBullet() ? layer_body_p : layer_body_e)});
        has_target = bool(target);
    }
    // Sent back while it takes aim, it goes where it came from, not for whom it saw.
    void ReboundBullet() override {
        RGBullet::ReboundBullet();
        target = {};
    }
    // Without a target it still darts, along the heading it already has.
    void ShootTarget() {
        if (target) object()->SetLocalAngle((target->Position() + eye_height - Position()).Angle());
        rigid2d->SetVelocity(initial_velocity + object()->Right() * next_speed);
    }
};

void BulletMagicStone::SetTarget(Ref<Object> boss) {
    target = boss;
    // No turn is ever more than 180 degrees, so a limit of 360 faces it straight at the boss
    // before it sets off.
    AdjustAngle(360);
    SetOff();
}

void BulletMagicStone::AdjustAngle(float most) {
    if (!target) return;
    // The turn may carry the sum past a full circle: 350 plus 20 becomes 10.
    angle = std::fmod(object()->Angle() + TurnTowards(Position(), object()->Right(), target->Position(), most), 360.f);
    object()->SetLocalAngle(angle);
}

// One that still circles after three seconds goes straight for its target.
Routine BulletMagicStone::AdjustingAngle() {
    constexpr float beat = .04f;
    for (float patience = 3;; patience -= beat) {
        AdjustAngle(patience >= 0 ? angleSpeed : 360);
        co_await Seconds{beat};
    }
}

void BulletMagicStone::EveryFrame() {
    if (FlyOn(.5f)) ArriveTarget();
}

void BulletMagicStone::ArriveTarget() {
    arrived = true;
    // Only a boss that is awake and alive gains from it; the stone is gone in either case.
    if (const Ref<RGEBossController> boss = target->Get<RGEBossController>(); boss && boss->awake && !boss->dead) boss->PowerUp();
    DestroySelf();
}

CLASS(BulletRoundabout, Bullet02) {}
CLASS(BulletBeetle, Bullet02) { FIELDS(pause_time, pause_interval); }
CLASS(BulletLaterFixedTarget, RGBullet) {
    FIELDS(later_time, next_speed);
    // CallLater gets both names as strings, so a rename has to reach those calls as well as this
    // list.
    METHODS(FindTarget, ShootTarget);
    ONLY_ONCE;
}
CLASS(BulletMagicStone, CurvingMote) {}
