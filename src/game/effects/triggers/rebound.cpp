/*
 * The physics turns the bullet round at a wall, while this code counts the bounces and decides
 * when the flight ends. OnTaken resets the count, the last velocity and the limit; ContactEnter
 * then uses up that limit. CheckSpeed follows the start and each counted bounce, to end a bullet
 * that has lost its speed. TriggerWith keeps a hit on anything but a body from ending the bullet,
 * which leaves walls to ContactEnter. ReboundBuffEffector adds or removes the whole core according
 * to the talent.
 */
#include "game/effects/triggers/rebound.h"

#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/foundation/util/sixtieths.h"
#include "game/objects/box.h"
#include "game/run/music_manager.h"

void ReboundEffectTrigger::WhenStarted() {
    RGBulletEffectTrigger::WhenStarted();
    FitCircle();
    OnTaken();
}

// The core gets half the size of the bullet's own collider: a box of 2 by 1 gives a radius of .25,
// and so does a circle of radius .5. With neither shape the radius stays as it was, and only the
// offset is taken over.
void ReboundEffectTrigger::FitCircle() {
    const Ref<Collider> outer = object()->Parent()->Get<Collider>();
    if (!outer) return;
    if (const Ref<BoxCollider> box = outer->Get<BoxCollider>())
        circle->SetRadius(std::min(box->size.x, box->size.y) / 4);
    else if (const Ref<CircleCollider> round = outer->Get<CircleCollider>())
        circle->SetRadius(round->radius / 2);
    circle->SetOffset(outer->offset);
}

void ReboundEffectTrigger::OnTaken() {
    destroyState = emDestroyState::None;
    rebound_count = 0;
    left_with = {};
    const bool learnt = bullet() && bullet()->IsPlayerBullet() && BattleData::data().HasBuff(emBuff::MasterReflection);
    // Fixed for the whole flight; a talent learnt meanwhile counts from the next one.
    most_rebounds = max_rebound_count + (learnt ? 1 : 0);
    StartRoutine(CheckSpeed());
}

// A bullet that is wedged against a wall would lie there for the rest of its life.
Routine ReboundEffectTrigger::CheckSpeed() {
    if (!bullet() || !bullet()->awake) co_return;
    // Three looks, a sixtieth of a second apart. A speed below 1 at one of them ends the bullet,
    // with an empty collider because it has hit nothing new.
    for (int i = 0; i < 3; ++i) {
        co_await Seconds{sixtieth};
        if (bullet()->rigid2d->Velocity().LengthSquared() >= 1) continue;
        EndBullet({});
        co_return;
    }
}

void ReboundEffectTrigger::ContactEnter(const Contact& contact) {
    const Vec2 velocity = bullet()->rigid2d->Velocity();
    // Where two tiles of a wall join it meets both, and bounces once.
    if (rebound_count > 0 && velocity == left_with) return;
    // With a limit of 2, the first two contacts bounce and the third ends the flight. That last
    // one skips HitBox and hands the collider to DestroyBullet instead.
    if (rebound_count >= most_rebounds) return EndBullet(contact.other);
    // Before the test for a standstill, so that a bullet which stops dead at a box still damages
    // it.
    HitBox(contact.other);
    if (velocity == Vec2()) return EndBullet(contact.other);
    // The velocity already points away from the wall, so the bullet is turned to its new course.
    bullet()->object()->SetAngle(velocity.Angle());
    left_with = velocity;
    bulletTrigger()->SetOff(bullet()->Position() - eye_height);
    ++rebound_count;
    StartRoutine(CheckSpeed());
}

void ReboundEffectTrigger::HitBox(const Ref<Collider>& other) {
    const Ref<RGBox> box = other->Tag() == "Box" ? other->GetInParents<RGBox>() : Ref<RGBox>();
    if (!box || !box->Hit(bulletTrigger()->damage, GetBulletSourceObject(), bullet()->camp)) return;
    Hits::Spark(bulletTrigger()->hit_object, Position());
    RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::Hit);
}

void ReboundEffectTrigger::EndBullet(const Ref<Collider>& other) {
    bulletTrigger()->need_destory = emDestroyState::Destroy;
    bulletTrigger()->DestroyBullet(other);
}

void ReboundEffectTrigger::TriggerWith(Ref<Collider> other, bool, bool) {
    const bool body = other->Tag() == "Body_E" || other->Tag() == "Body_P";
    destroyState = body ? emDestroyState::None : emDestroyState::ForceAlive;
}

// On a plain shot of the heroes: it bounces for as long as the talent for that is known.
class ReboundBuffEffector : public Behaviour, public IPrefabPoolObject {
public:
    void WhenStarted() override { OnTaken(); }
    void OnTaken() override;
};

void ReboundBuffEffector::OnTaken() {
    constexpr const char* name = "effect_rebound_by_buff";
    // Foes may get hold of the heroes' weapons, but not of their talents.
    const Ref<RGBullet> bullet = GetInParents<RGBullet>(true);
    if (BattleData::data().HasBuff(emBuff::MasterReflection) && bullet && bullet->IsPlayerBullet()) {
        // A bullet that already has a core gets no second one; its extra bounce comes from the
        // limit in OnTaken.
        if (!GetInChildren<ReboundEffectTrigger>(true)) Clone(ResourcesUtil::Load("effect_rebound"), object())->name = name;
    } else if (const Ref<Object> core = Find(name)) {
        // Taken off the trigger's list before it is destroyed, or the list would keep a dead
        // entry. As the core is looked up by name, one that belongs to the bullet's template
        // stays.
        GetInParents<RGBulletTrigger>(true)->RemoveEffectTrigger(core->Get<ReboundEffectTrigger>());
        DestroyNow(core);
    }
}

CLASS(ReboundEffectTrigger, RGBulletEffectTrigger) { FIELDS(max_rebound_count); }
CLASS(ReboundBuffEffector, Behaviour) {}
