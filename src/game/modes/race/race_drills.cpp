/*
 * Turns a press of the attack key, or a car being given its racer, into a drill and a dash.
 * SetAttack only sets the animator's "atk_b"; a clip event then calls Attack, which mounts the
 * drill and starts the Dashing routine. The two sides meet in the_bullet: Mount fills it,
 * EndAttack empties it, and Dashing waits frame by frame until it is empty. Whatever stops the
 * routines early has to undo by hand what Dashing would have undone at its end.
 */
#include "game/modes/race/race_drills.h"

#include "game/characters/role_attribute_player.h"
#include "game/effects/strikes/drill.h"
#include "game/modes/race/racer.h"
#include "game/objects/focus.h"

static constexpr int hits_enemies = 0;  // a drill's camp

bool RaceDrill::Affordable() { return engine().racer && engine().racer->role_attribute->energy() >= engine().consume; }
void RaceDrill::Refuse() {
    if (engine().racer) Focus::Say(engine().racer->object(), "...");
}

// Letting go always gets through, while a start needs activate, which Dashing withholds, and
// energy for one round.
void RaceDrill::SetAttack(bool value) {
    if (!value) return EndAttack();
    if (!engine().ready || !Affordable()) return Refuse();
    engine().anim->SetBool("atk_b", true);
}

void RaceDrill::EndAttack() {
    if (the_bullet) {
        the_bullet->EndDrill();
        the_bullet->GetInChildren<RGDrillTrigger>(true)->weapon = {};  // it runs down for free, also beside the next one
    }
    // Once forgotten here, the drill is out of Mount's reach, so the next attack doesn't destroy
    // it. This also lets the waiting Dashing go on.
    the_bullet = {};
    engine().anim->SetBool("atk_b", false);
}

Ref<RGDrill> RaceDrill::Mount(const Template& kind, const Ref<Object>& point, const Sound& sound) {
    if (the_bullet) Destroy(the_bullet->object());
    RGWeapon::PlaySound(sound);
    return the_bullet = Clone(kind, point)->Get<RGDrill>();
}

void RaceDrill::Pay() {
    if (!engine().racer || !the_bullet) return;
    engine().racer->role_attribute->RestoreEnergy(-engine().consume, false, false);
    // Checked after paying, so the drill ends as soon as another round is out of reach: with 5
    // energy and a consume of 2 it pays down to 3, then to 1, and stops.
    if (Affordable()) return;
    Refuse();
    EndAttack();
}

Ref<RaceController> GunRace::raceController() { return dynamic_cast<RaceController*>(controller.Get()); }

void GunRace::WhenCreated() {
    RGWeapon::WhenCreated();
    direct = gun_point->Find("direct");
}

void GunRace::EveryStep() {
    const Ref<RaceController> racer = raceController();
    if (!racer || !racer->awake) return;
    const bool fixed = !need_lock && direct;
    if (fixed) direct->SetAngle(racer->Heading());
    // A force of 0 still turns the velocity towards the aim, so the racer can steer while it rolls
    // out.
    racer->AddForce((fixed ? direct : object())->Right(), racer->isDashing ? force : 0, angleForce);
    if (!racer->isDashing) racer->SlowDown(slowDownSpeed);
}

void GunRace::Attack() {
    if (atk_b() && raceController()) StartAttack();
}

void GunRace::StartAttack() {
    const Ref<RGDrill> drill = Mount(bullet(), gun_point, audio_clip);
    const DamageInfo hit = GetDamageInfo();
    drill->UpdateAttribute(controller->object(), hit.damage, hits_enemies, float(hit.repel), hit.critic, Ref<RGWeapon>(this));
    drill->UpdateInterval(.05f);
    // An earlier Dashing may still be in its first pause, and two at once would switch isDashing
    // against each other.
    StopRoutines();
    StartRoutine(Dashing());
    BulletCreateEvent(drill->object());
    AfterBulletCreateEvent();
}

Routine GunRace::Dashing() {
    constexpr float shortest = .05f;  // seconds. A short tap moves the car, too; with more, tapping would be the fastest way
    const Ref<RaceController> racer = raceController();
    racer->isDashing = false;  // a press in the last moment of the pause may have found it dashing
    co_await Seconds{pause};
    activate = false;
    racer->isDashing = true;
    co_await Seconds{shortest};
    // After a tap, activate is back .1 + .05 + .05 = .2 s from the start; after a longer drill, .1
    // s from its end.
    const float rest = the_bullet ? pause : pause - shortest;  // the next press needn't wait longer after a tap
    while (the_bullet) co_await NextFrame{};
    racer->isDashing = false;
    co_await Seconds{rest};
    activate = true;
}

// Free until the car moves, or whoever taps would spend each drop of energy on the spot.
void GunRace::MakeConsume() {
    if (const Ref<RaceController> racer = raceController(); !racer || !racer->isDashing) return;
    Pay();
    if (!the_bullet) AttackStop();  // a key that stays down goes on with the next energy
}

// SetAttack and Pay use RaceDrill's own test instead. With 4 energy and a consume of 2, a new
// press starts the drill, but this returns false.
bool GunRace::Affordable() {
    constexpr int worth_a_dash = 10;
    return controller && controller->attribute()->energy() >= worth_a_dash;
}

void GunRace::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    // EndAttack has dropped its reference to these, so they have to be looked up below the gun
    // point.
    for (const Ref<RGDrill>& left_over : gun_point->GetAllInChildren<RGDrill>(true)) Destroy(left_over->object());
}

void GunRace::StopWeapon() {
    RGWeapon::StopWeapon();
    EndAttack();
    // This cuts Dashing off before its last steps, so activate and isDashing are reset here.
    StopRoutines();
    activate = true;
    if (const Ref<RaceController> racer = raceController()) racer->isDashing = false;  // or a stun would leave it dashing for nothing
}

void GunRace::OnReborn() {
    RGWeapon::OnReborn();
    if (const Ref<RaceController> racer = raceController()) racer->isDashing = false;
}

void RGRaceCar::WhenCreated() {
    gun_point = Find("w/gun_point");
    direct = gun_point->Find("direct");
    anim = Get<Animator>();
}

void RGRaceCar::SetController(Ref<RaceController> racer) {
    // Has to come first: without a racer SetAttack finds nobody to pay and refuses.
    controller = racer;
    StartEngine();
}

void RGRaceCar::Attack() {
    if (anim->GetBool("atk_b")) StartAttack();
}

void RGRaceCar::StartAttack() {
    Mount(bullet, gun_point, audio_clip)->UpdateAttribute(controller->object(), 5, hits_enemies, 3, 0, {});
    StopRoutines();
    StartRoutine(Dashing());
}

Routine RGRaceCar::Dashing() {
    co_await Seconds{pause};
    activate = false;
    // Adds up because a new dash may begin with friction still lent. From .9 the loan is .1; with
    // half of it returned, friction is .95 and the loan .05, and adding .05 makes it .1 again.
    frictionOffset += 1 - controller->friction;
    controller->friction = 1;
    while (the_bullet) {
        direct->SetAngle(controller->Heading());
        co_await NextFrame{};
    }
    co_await Seconds{pause};
    TakeBackFriction(.5f);
    co_await Seconds{pause};
    TakeBackFriction(1);
    activate = true;
}

// The loan shrinks by what is returned, so the shares .5 and then 1 give back all of it, and a
// further call changes nothing.
void RGRaceCar::TakeBackFriction(float share) {
    if (controller) controller->friction -= frictionOffset * share;
    frictionOffset *= 1 - share;
}

void RGRaceCar::StopEngine() {
    // StopRoutines ends the routine that would have returned the friction.
    ResetFiction();
    EndAttack();
    StopRoutines();
    activate = true;
}

void RGRaceCar::OnReborn() {
    ResetFiction();
    StartEngine();
}

CLASS(GunRace, RGWeapon) {
    FIELDS(force, angleForce, maxSpeed, slowDownSpeed);
    METHODS(Attack, MakeConsume);
    PATHS("w/gun_point/direct");
    CLIP_EVENTS("Attack");
}
CLASS(RGRaceCar, Behaviour) {
    FIELDS(consume, audio_clip, bullet);
    METHODS(Attack, EndAttack, MakeConsume);
    PATHS("w/gun_point/direct");
    CLIP_EVENTS("Attack", "EndAttack");
}
