/*
 * Decides what becomes of an arrow that has hit something. OnHit turns Destroy into ForceDestroy
 * where the arrow can't stick, so it has to run before DestroyBullet, which reads that state.
 * DestroyBullet then leaves the end to RGBulletTrigger, or sticks the arrow through
 * TriggerBodyDestroy or TriggerWallDestroy. The trigger sits on a child of the arrow, so it is the
 * parent that is hung up or destroyed. The special arrows override single steps, and still call
 * the base for the rest.
 */
#include "game/bullets/triggers/arrow_triggers.h"

#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/effects/triggers/buff_triggers.h"
#include "game/foundation/lists/game_constants.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

bool IsBodyOfOtherSide(RGBulletTrigger& trigger, const Ref<Collider>& other) {
    // The carrier tells whose shot it is, so the trigger must have one.
    return other->Tag() == (trigger.carrier()->IsPlayerBullet() ? "Body_E" : "Body_P");
}

static bool SticksInWall(RGBulletTrigger& trigger, const Ref<Collider>& other) {
    return other->Tag() == "Wall" && trigger.carrier()->IsPlayerBullet();
}

void ComeToRest(RGBulletTrigger& trigger, const char* sorting_layer) {
    // Without its collider, what hangs in a body can't strike again.
    if (const Ref<Collider> collider = trigger.Get<Collider>()) collider->SetEnabled(false);
    if (const Ref<SpriteRenderer> picture = trigger.Get<SpriteRenderer>()) {
        picture->SetSortingLayer(sorting_layer);
        picture->glow = 0;  // what shines can still hurt
    }
    trigger.the_bullet()->StopBullet();
}

void StayLying(RGBulletTrigger& trigger) {
    Destroy(trigger.Get<Body>());
    trigger.the_bullet()->dont_destroy = true;
}

void RGArrowTrigger::OnHit(Ref<Collider> other, bool isCritic) {
    if (isCritic) {
        GameUtil::CameraShake(2);
        RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::Hit);
    }
    // A player's arrow that meets a box, or a foe's that meets a wall, has nothing to stick in.
    // Only Destroy is changed, so an arrow that is still passing through goes on.
    if (need_destory == emDestroyState::Destroy && !IsBodyOfOtherSide(*this, other) && !SticksInWall(*this, other))
        need_destory = emDestroyState::ForceDestroy;
}

void RGArrowTrigger::DestroyBullet(Ref<Collider> other) {
    // Without a collider there is nothing to stick in, so the base ends the arrow as it would any
    // bullet.
    if (!other || need_destory == emDestroyState::ForceDestroy) return RGBulletTrigger::DestroyBullet(other);
    if (need_destory != emDestroyState::Destroy) return;
    const Ref<Object> arrow = object()->Parent();
    if (IsBodyOfOtherSide(*this, other))
        TriggerBodyDestroy(other);
    else if (SticksInWall(*this, other)) {
        TriggerWallDestroy(other);
        // Only where the battle clears its remains does an arrow in a wall get a time limit. For
        // one in a body, none is set here.
        if (BattleData::data().remainsDestroy()) Destroy(arrow, RGGameConst::REMAINS_TIME);
    } else
        Destroy(arrow);
}

static bool ShotByFriend(RGArrowTrigger& trigger) {
    const Ref<Object> archer = trigger.the_bullet()->source_objcet;
    // A shooter that isn't part of a hero gives no hero here, and so doesn't count as a friend.
    const Ref<RGController> hero = PartOf<RGController>(archer);
    return hero && !hero->IsLocalPlayer();
}

void RGArrowTrigger::TriggerBodyDestroy(Ref<Collider> other) {
    // Comes before the search for a picture, so that the arrow stops even in a body without one.
    ComeToRest(*this, cover_enemy ? "WallFont" : "Shadow");
    const Ref<Object> picture = other->Find("img");
    if (!picture) return;
    Ref<Object> arrows = picture->Find("tmp_arrow_root");
    // Made once for each victim, so that its arrows gather in one place and can be counted.
    if (!arrows) arrows = Object::Make("tmp_arrow_root", picture);
    object()->Parent()->SetParent(arrows);
    // The new arrow already hangs there and is counted: after two others, the check gets 3. A
    // friend's arrow doesn't start the check, but adds to the number that the next one sees.
    if (other->Name() != RGGameConst::stake_name && !ShotByFriend(*this))
        AchieveInfos::info().CheckUnlock(emAchievementType::ArrowCount, arrows->ChildCount());
    // In a hero the arrow keeps its Body, and isn't marked to outlast its time.
    if (other->Tag() == "Body_E") StayLying(*this);
}

void RGArrowTrigger::TriggerWallDestroy(Ref<Collider> other) {
    ComeToRest(*this, "Shadow");
    object()->Parent()->SetParent(other->object());
    StayLying(*this);
}

void RGArrowTrigger::StopEffect() {
    // Looks at the first child only, so the order of the children matters.
    if (const Ref<Object> first = object()->Child(0))
        if (const Ref<Particles> particles = first->Get<Particles>()) particles->Stop();
}

void RGArrowTrigger::HideTrail() {
    if (const Ref<TrailRenderer> trail = object()->Parent()->Get<TrailRenderer>()) trail->SetEnabled(false);
}

void RGArrowThroughTrigger::DestroyBullet(Ref<Collider> other) {
    RGArrowTrigger::DestroyBullet(other);
    // With ForceDestroy the base has ended the arrow already, and no trail is left to hide.
    if (other && need_destory == emDestroyState::Destroy) CallLater("HideTrail", 1);
}

void RGArrowThroughTrigger::SetPercentage(float percentage) {
    // Rounded down: 3 at a draw of .5 gives 1.5, and so 1 more. It is added to the present count,
    // so a second call adds again. The sum below is made in 64 bits, as an int could overflow
    // before the limit is applied.
    const int more = int(std::floor(float(a_through_count) * percentage));
    // One that passes everybody already can't count any higher.
    SetThroughCount(int(std::min<std::int64_t>(std::int64_t(through_count()) + more, std::numeric_limits<int>::max())));
    if (const Ref<DamageCarrier> arrow = carrier()) arrow->damageInfo.throughCount = through_count();  // for those split off it
}

// An arrow that leaves a buff.
class RGArrowBuffTrigger : public RGArrowTrigger {
public:
    Template buff;

    // Uses an effect trigger that is there already, so that the object doesn't get a second one.
    void WhenStarted() override { object()->GetOrAdd<BuffEffectTrigger>()->buff = buff; }
    void DestroyBullet(Ref<Collider> other) override {
        RGArrowTrigger::DestroyBullet(other);
        if (need_destory == emDestroyState::Destroy) StopEffect();
    }
};

// The elf's arrow: it leaves a buff, and the particles of its flight die away when it sticks.
class RGArrowBuffTriggerElf : public RGArrowTrigger {
public:
    Template buff;
    Ref<Particles> particle;

    void WhenCreated() override {
        RGArrowTrigger::WhenCreated();
        // These sit on the arrow itself, while StopEffect only reaches those of the trigger's
        // first child. StopEffects needs both.
        if (const Ref<Object> arrow = object()->Parent()) particle = arrow->Get<Particles>();
    }
    void WhenStarted() override { object()->GetOrAdd<BuffEffectTrigger>()->buff = buff; }
    void TriggerBodyDestroy(Ref<Collider> other) override {
        RGArrowTrigger::TriggerBodyDestroy(other);
        StopEffects();
    }
    void TriggerWallDestroy(Ref<Collider> other) override {
        RGArrowTrigger::TriggerWallDestroy(other);
        StopEffects();
    }
    void StopEffects() {
        StopEffect();
        // A routine needs an active object to run on.
        if (object()->Active()) StartRoutine(ParticleFade());
    }
    Routine ParticleDestroy() {
        co_await ParticleFade();
        Destroy(object()->Parent());
    }

private:
    Routine ParticleFade() {
        // Stops the particles, then looks once a frame until none is alive. An arrow without
        // particles is done at once.
        if (const Ref<Collider> collider = Get<Collider>()) collider->SetEnabled(false);
        if (particle) particle->Stop();
        while (particle && particle->Alive()) co_await NextFrame{};
    }
};

// Never passes an enemy, and tells its arrow that it has arrived: that lights the fuse.
class RGArrowTriggerExplode : public RGArrowTrigger {
public:
    void OnHit(Ref<Collider> other, bool isCritic) override {
        // Set before the base looks at the state, so that an arrow with passes left ends at its
        // first enemy too.
        if (carrier()->IsPlayerBullet() && other->Tag() == "Body_E") need_destory = emDestroyState::Destroy;
        RGArrowTrigger::OnHit(other, isCritic);
    }
    void TriggerBodyDestroy(Ref<Collider> other) override {
        RGArrowTrigger::TriggerBodyDestroy(other);
        // Sent once the arrow has come to rest, and also when the victim had no picture to hang it
        // on.
        object()->Parent()->Send("TouchBody");
    }
    // A wall has to light the fuse too. As its tag isn't Body_E, the arrow isn't kept lying there.
    void TriggerWallDestroy(Ref<Collider> other) override { TriggerBodyDestroy(other); }
};

// A critical hit shatters into three shards.
class RGArrowTriggerIce : public RGArrowTrigger {
public:
    Template ice_obj;
    Sound effect_clip;

    void OnHit(Ref<Collider> other, bool isCritic) override {
        RGArrowTrigger::OnHit(other, isCritic);
        // Without a shard to clone, the sound is left out as well.
        if (!isCritic || !ice_obj) return;
        for (const float angle : {0.f, 120.f, 240.f}) {
            const Ref<RGBullet> shard = Clone(ice_obj, Position(), angle, Hits::TempObjects())->Get<RGBullet>();
            shard->UpdateAttribute(the_bullet()->source_objcet, carrier()->damageInfo.Grown(3), 6, true, 4);
            // Arming without records leaves everything on the enemies' side, and as fast as their shots.
            shard->speed = shard->bulletInfo.speed;
            // The side is written in four places, and all must agree with the arrow's, or a shard
            // would count as a friend in one and as a foe in another.
            shard->camp = shard->bulletInfo.camp = shard->damageInfo.camp = shard->b()->Get<RGBulletTrigger>()->camp = carrier()->camp;
        }
        Hits::Play(effect_clip);
    }
};

CLASS(RGArrowTrigger, RGBulletTrigger) {
    FIELDS(cover_enemy);
    // HideTrail is called by its name through CallLater, so the two spellings must stay alike.
    METHODS(StopEffect, HideTrail);
}
CLASS(RGArrowThroughTrigger, RGArrowTrigger) { FIELDS(a_through_count); }
CLASS(RGArrowBuffTrigger, RGArrowTrigger) { FIELDS(buff); }
CLASS(RGArrowBuffTriggerElf, RGArrowTrigger) { FIELDS(buff); }
CLASS(RGArrowTriggerExplode, RGArrowTrigger) {}
CLASS(RGArrowTriggerIce, RGArrowTrigger) { FIELDS(ice_obj, effect_clip); }
