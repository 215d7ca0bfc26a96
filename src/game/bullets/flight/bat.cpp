/*
 * Steers a bat through its states: it flies straight at first, circles until its victim lies
 * ahead, dashes, bites and returns. The physics step picks the movement for the present state, and
 * each movement decides when to go on to the next. The field for the target serves both ways,
 * since turning back points it at the owner. Without an enemy to hunt, the bat heads home unfed.
 */
#include "game/bullets/flight/bat.h"

#include "game/bullets/hits.h"
#include "game/characters/heroes/vampire.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/util/sight.h"

static Ref<C07Controller> Vampire(const Ref<Object>& owner) { return PartOf<C07Controller>(owner); }

void BulletBat::WhenCreated() {
    rigid2d = Get<Body>();
    anim = Get<Animator>();
}

void BulletBat::WhenStarted() {
    // Read as radians, the even angles of a flock scatter it every which way.
    rigid2d->SetVelocity(Direction(move_angle * (180 / pi)) * (object()->LocalScale().x * speed));
    // Until then the state stays launched, in which EveryStep does nothing and the velocity set
    // above carries it.
    CallLater("FindTarget", .5f);
    const auto vampire = Vampire(source_object);
    // A negative skin index turns into a huge unsigned number, so this check refuses it too.
    if (!vampire || !anim || std::size_t(vampire->GetSkinIndex()) >= anim_name.size()) return;
    if (const Controller look = Controller::Named(anim_name[std::size_t(vampire->GetSkinIndex())])) anim->SetController(look);
}

void BulletBat::FindTarget() {
    target = NearestInSight(Position(), {.walls = 0});
    state = homing;
    // Homing relies on this: Circle uses the target's enemy controller without checking it.
    if (!target || !target->Get<RGEController>()) TurnBack();
}

void BulletBat::TurnBack() {
    state = returning;
    target = source_object;
}

void BulletBat::EveryStep() {
    if (state == homing)
        Circle();
    else if (state == dashing)
        Dash();
    else if (state == returning)
        FlyHome();
}

// It always turns left, until its victim lies straight ahead.
void BulletBat::Circle() {
    if (!target || target->Get<RGEController>()->attribute()->hp < 1) return FindTarget();
    const float off = std::abs(SignedAngle(rigid2d->Velocity(), ToTarget()));
    // Each step turns it by a tenth of what is missing, so 90 degrees off gives 9; within 5
    // degrees it dashes.
    if (off > 5)
        move_angle += .1f * off;
    else
        state = dashing;
    rigid2d->SetVelocity(Direction(move_angle) * speed);
    // A bite ends in TurnBack, which also overrides a dash begun just above.
    if (ToTarget().Length() < 1) Bite();
}

void BulletBat::Dash() {
    if (!target) return TurnBack();
    rigid2d->SetVelocity(ToTarget().Normalized() * (speed * 3));
    if (ToTarget().Length() >= .5f) return;
    // The spark must come before Bite, which leaves the target pointing at the owner.
    Hits::Spark(hit_object, target->Position());
    Bite();
}

void BulletBat::Bite() {
    const Ref<RGEController> enemy = target->Get<RGEController>();
    enemy->GetForce(rigid2d->Velocity().Normalized(), 9);
    enemy->GetHurt(damage, source_object);
    Hits::Play(audio_clip);
    has_hit = true;
    TurnBack();
}

// Only the vampire waits for his bats.
void BulletBat::FlyHome() {
    const auto vampire = Vampire(source_object);
    if (!vampire) return Destroy(object());
    rigid2d->SetVelocity(ToTarget().Normalized() * (speed * 3));
    if (ToTarget().Length() >= 1) return;
    vampire->BatBack(has_hit, createdBySkill);
    Destroy(object());
}

CLASS(BulletBat, Behaviour) {
    FIELDS(audio_clip, speed, move_angle, damage, hit_object, anim_name);
    METHODS(FindTarget);
}
