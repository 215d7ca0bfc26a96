/*
 * Lets a spider hop aside from where it appears, then hands it to the pet base class until its
 * time runs out. WhenStarted starts Hop, Hop ends in StartRun, and only StartRun sets awake,
 * without which EveryFrame and Escape do nothing.
 */
#include "game/companions/summons/nec_spider_controller.h"

#include "game/foundation/util/sight.h"

void NecSpiderController::WhenStarted() {
    boxCollider = Get<Collider>();
    boxCollider->SetEnabled(false);
    shadowLockSprite = Find("shadow_lock")->Get<SpriteRenderer>();
    state = 0;
    awake = false;
    StartRoutine(Hop());
}

Routine NecSpiderController::Hop() {
    const Vec2 from = Position(), aside{bornXOffset, 0};
    // An obstacle on the right sends it the same distance to the left.
    const Vec2 to = PhysicsUtil::HitObstacle(from, from + aside) ? from - aside : from + aside;
    const double began = Time::Now();
    co_await Seconds{bornInitDealy};
    for (float share = 0; share < 1; share = float(Time::Now() - began) / bornTime) {
        const float rising = 2 * share, falling = 2 * share - 1;
        // A share of .25 gives a height of .25, .5 gives the top at 1, and .75 gives .75 on the
        // way down.
        const float height = share <= .5f ? rising * rising : 1 - falling * falling;
        SetPosition(Lerp(from, to, share) + Vec2{0, bornYHeight * height});
        co_await NextFrame();
    }
    SetPosition(to);
    StartRun();
}

void NecSpiderController::StartRun() {
    boxCollider->SetEnabled(true);
    startTime = Time::Now();
    awake = true;
    state = 1;
    RGPetController::WhenStarted();
}

void NecSpiderController::EveryFrame() {
    if (awake && Time::Now() - startTime > lifeTime) Escape();
}

void NecSpiderController::Escape() {
    if (!awake) return;
    StopActing();
    onDead(Position());
    // Listeners of onDead hear at once; the body stays for ten more seconds.
    CallLater("DestroySelf", 10);
}

CLASS(NecSpiderController, RGPetController) {
    PATHS("shadow_lock");
    FIELDS(lifeTime, bornInitDealy, bornTime, bornYHeight, bornXOffset);
    METHODS(DestroySelf);
}
