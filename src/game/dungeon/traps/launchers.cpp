/*
 * Two traps: one shoots pooled bullets on a timer, the other is a stand of fireworks that a hit
 * sets off. For the stand, TriggerEnter decides between show and explosion, stores that choice in
 * the animator and switches the colliders off. From there the animation's clip events call
 * OnPlayFireWork, OnExplode and FireWorkInit, the last of which makes it ready again.
 */
#include "game/dungeon/traps/launchers.h"

#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/bullets/triggers/payload_triggers.h"
#include "game/effects/blasts/explode.h"
#include "game/effects/strikes/sword.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/util/sight.h"
#include "game/objects/focus.h"

void ArrowRest::EveryFrame() {
    run_time += Time::Delta();
    if (run_time <= interval) return;
    Attack();
    // Starting from zero drops the overshoot, so a shot comes at the first frame past the
    // interval, and a long frame still gives one arrow.
    run_time = 0;
}
void ArrowRest::Attack() {
    if (fire_point) CreateBullet();
}

static bool InEarshot(Vec2 place) {
    const Ref<Camera> camera = Camera::Main();
    return camera && camera->View().Contains(place);
}

void ArrowRest::CreateBullet() {
    const Ref<Object> arrow = PrefabPool::Inst()->Take(bullet, fire_point->Position());
    // The arrow comes from a pool, and its trail could otherwise still show points of its last
    // flight.
    if (const Ref<TrailRenderer> trail = arrow->GetInChildren<TrailRenderer>()) trail->Clear();
    arrow->SetWorldRotation(object()->WorldRotation());
    const Ref<RGBullet> flight = arrow->Get<RGBullet>();
    flight->UpdateAttribute(object(), atk, bullet_speed, can_through, repel);
    flight->SetAwakeTrue();
    arrow->SetParent(Hits::TempObjects());
    if (InEarshot(Position())) Hits::Play(audio_clip);  // every launcher of the level shoots all the time
}

bool FireWork::shouldFire() const { return Get<Animator>()->GetBool("isFire"); }

bool FireWork::ShouldPlay(const Ref<Object>& other) {
    // Looked up at each touch, even one that is then refused; OnExplode uses it later to choose
    // who speaks.
    player = FindObject("/p1");
    constexpr LayerMask bodies = all_feet | MaskOf(layer_body_e, layer_body_pet);
    // The shift binds before the &, so this tests the bit of the other's layer: bodies on these
    // layers don't light the stand.
    if (other->tag == "Body_P" || other->tag == "Pet" || bodies >> other->layer & 1) return false;
    return player && Distance(player->Position(), Position()) < hitDistance;
}

template <class Trigger> static bool Kindles(const Ref<Object>& shot) {
    const Ref<Trigger> trigger = shot->GetInChildren<Trigger>();
    return trigger && trigger->buff && trigger->buff->name == "buff_fire";
}
bool FireWork::ShouldFire(const Ref<Object>& other) {
    return other->Get<RGBTExplode>() || other->Get<RGBTEnergy>() || Kindles<RGBulletBuffTrigger>(other) ||
           Kindles<RGSwordBuffTrigger>(other);
}

void FireWork::SetReady(bool ready) {
    Get<BoxCollider>()->SetEnabled(ready);
    object()->Child(0)->Get<CircleCollider>()->SetEnabled(ready);
}

void FireWork::TriggerEnter(Ref<Collider> other) {
    if (!ShouldPlay(other->object())) return;
    const Ref<Animator> anim = Get<Animator>();
    // ShouldFire judges the shot; shouldFire, with a small s, reads this stored answer back.
    anim->SetBool("isFire", ShouldFire(other->object()));
    if (shouldFire()) object()->Child(1)->Get<Particles>()->Play();
    Hits::Play(shouldFire() ? fireworkExplodePrepare : fireworkNormal);
    anim->SetTrigger("play");
    // Further hits do nothing until FireWorkInit switches the colliders on again.
    SetReady(false);
}

void FireWork::OnPlayFireWork() {
    Clone(fireFx, Position() + fireFxPosition, {}, object());
    Hits::Play(fireworkPlay);
}
void FireWork::OnExplode() {
    const Ref<Object> blast = Clone(explode, Position() + explodePosition, {}, Hits::TempObjects());
    blast->SetLocalScale(explodeScale);
    blast->Get<Explode>()->damage = 10;
    if (player && LanguageUtil::CurrentLanguage() == "Chinese") Focus::Say(player, "春节期间，请小心燃放烟花爆竹！");
}
void FireWork::FireWorkInit() {
    SetReady(true);
    Get<Animator>()->SetTrigger("init");
}

CLASS(ArrowRest, Behaviour) { FIELDS(audio_clip, interval, bullet_speed, atk, repel, can_through, bullet); }
CLASS(FireWork, Behaviour) {
    FIELDS(explode, explodeScale, fireFx, fireFxPosition, explodePosition, hitDistance);
    FIELDS(fireworkNormal, fireworkExplodePrepare, fireworkPlay);
    METHODS(OnPlayFireWork, OnExplode, FireWorkInit);
    CLIP_EVENTS("OnPlayFireWork", "OnExplode", "FireWorkInit");
}
