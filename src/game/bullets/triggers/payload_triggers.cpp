/*
 * Bullets that leave something behind where they end: a blast, a cloud, a creature or energy. For
 * most, DestroyBullet calls ExplodeStart, which calls the Release of the kind at most once per
 * flight, and only then lets RGBulletTrigger end the bullet. OnTaken clears the mark, so that a
 * bullet taken again can release again. BulletBottle keeps a mark of its own in the same way,
 * while RGBTEnergy leaves its burst straight from DestroyBullet.
 */
#include "game/bullets/triggers/payload_triggers.h"

#include "game/bosses/kinds/mothmother.h"
#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/bullets/triggers/arrow_triggers.h"
#include "game/effects/blasts/clouds.h"
#include "game/effects/blasts/explode.h"
#include "game/effects/triggers/continuous_damage.h"

void PayloadTrigger::OnTaken() {
    RGBulletTrigger::OnTaken();
    exploded = false;
}

void PayloadTrigger::ExplodeStart() {
    // Marked before anything is released, so that a call arriving during Release does nothing. A
    // bullet without a template is marked too.
    if (!std::exchange(exploded, true) && explode_obj) Release();
}

void PayloadTrigger::DestroyBullet(Ref<Collider> other) {
    // Comes before the base, while the bullet is still there to give its place and records.
    ExplodeStart();
    if (const Ref<Particles> particles = has_effect ? object()->Parent()->Get<Particles>() : Ref<Particles>()) particles->Stop();
    RGBulletTrigger::DestroyBullet(other);
}

void RGBTExplode::WhenCreated() {
    RGBulletTrigger::WhenCreated();
    // The harm is left to the blast. It is set after the base has done its own setup.
    makeDamage = false;
}

void RGBTExplode::TriggerEnter(Ref<Collider> other) {
    const Ref<DamageCarrier> own = carrier();
    // Only a player's rocket meeting an enemy is handled here; other cases take the usual way
    // through the base.
    if (!own || !own->IsPlayerBullet() || other->Tag() != "Body_E") return RGBulletTrigger::TriggerEnter(other);
    if (!Reaches(other)) return;
    if (const Ref<Object> spark = Hits::Spark(hit_object, Position())) spark->SetLocalScale(object()->LocalScale());
    // Has to be set before DestroyBullet, as overrides such as that of RGBTExplodeThrow read it to
    // tell a real end from a pass.
    need_destory = emDestroyState::Destroy;
    DestroyBullet(other);
}

Ref<Object> RGBTExplode::TakeBlast(const Template& kind) {
    const Ref<Object> blast = PrefabPool::Inst()->Take(kind, PlaceBelow());
    blast->SetParent(Hits::TempObjects());
    // Set on each blast taken, since one from the pool may have been used at another size.
    blast->SetLocalScale(explode_scale);
    HandOver(blast);
    return blast;
}

void RGBTExplode::Release() {
    if (const Ref<Explode> blast = TakeBlast(explode_obj)->Get<Explode>()) {
        // Written after TakeBlast has handed over the records, so that the bullet's damage is what
        // remains.
        blast->damage = damage;
        blast->damageInfo.levels = 0;  // the bullet's damage has grown by them
    }
    Hits::Play(audioClip);
}

// A rocket with further blasts, which keep their own damage.
class RGBTMultiExplode : public RGBTExplode {
public:
    std::vector<Template> explosions;

protected:
    void Release() override {
        // The main blast goes first and plays the sound, so the others add none.
        RGBTExplode::Release();
        for (const Template& kind : explosions)
            if (kind) TakeBlast(kind);
    }
};

// A thrown charge whose casing sticks in whom it blew up on. For that its bullet must outlive it: `destory_parent` is off.
class RGBTExplodeThrow : public RGBTExplode {
public:
    void DestroyBullet(Ref<Collider> other) override {
        // The charge blows up before its casing is dealt with.
        RGBTExplode::DestroyBullet(other);
        const Ref<Object> casing = object()->Parent();
        // With `destory_parent` on, the casing is left to the base. In any other state than these
        // two the flight isn't over.
        if (destory_parent || (need_destory != emDestroyState::Destroy && need_destory != emDestroyState::ForceDestroy)) return;
        const Ref<Object> victim = other && IsBodyOfOtherSide(*this, other) ? other->Find("img") : Ref<Object>();
        // After a wall, a box or a body without a picture nothing holds the casing, and it goes at
        // once.
        if (!victim) return Destroy(casing);
        ComeToRest(*this, "Shadow");
        casing->SetParent(victim);
        // Only in an enemy is the casing kept; in a hero it goes when its time is over.
        if (other->Tag() == "Body_E") StayLying(*this);
        if (const Ref<Animator> anim = casing->Get<Animator>()) anim->SetTrigger("destroy");
    }
};

void RGBTCreate::WhenCreated() {
    RGBulletTrigger::WhenCreated();
    makeDamage = false;
}

// Whoever clones a bullet instead of taking it tells only its root.
void RGBTCreate::WhenStarted() {
    // A bullet that was taken has its countdown already, and a second one would end it twice. A
    // delay of 0 means no countdown.
    if (explodeDelay > 0 && !IsCallPending("DestroySelf")) CallLater("DestroySelf", explodeDelay);
}

void RGBTCreate::OnTaken() {
    PayloadTrigger::OnTaken();
    // A countdown left from the last flight would cut this one short.
    CancelCalls("DestroySelf");
    if (explodeDelay > 0) CallLater("DestroySelf", explodeDelay);
}

void RGBTCreate::Release() {
    // The bullet may have hit something before its time was up, and the countdown must not end it
    // again.
    CancelCalls("DestroySelf");
    const Ref<Object> made = LeaveBehind(explode_obj);
    // Without a time, what was made is left to end by itself.
    if (creationTime <= 0) return;
    if (const Ref<BloodHoleTrigger> hole = made->GetInChildren<BloodHoleTrigger>())
        hole->DestroySelf(creationTime);
    else
        Destroy(made, creationTime);
}

// A bottle that breaks on whatever it meets, and leaves a gas that spares the heroes.
class BulletBottle : public RGBulletTrigger {
public:
    Template bullet;  // the cloud
    Sound audio_clip;
    bool exploded = false;

    void WhenCreated() override {
        RGBulletTrigger::WhenCreated();
        // The bottle itself doesn't hurt; that is left to its gas.
        makeDamage = false;
    }
    void OnTaken() override {
        RGBulletTrigger::OnTaken();
        exploded = false;
    }
    // Whatever was hit, no passes are left.
    void OnHit(Ref<Collider>, bool) override { need_destory = emDestroyState::ForceDestroy; }
    void DestroyBullet(Ref<Collider> other) override {
        ExplodeStart();
        RGBulletTrigger::DestroyBullet(other);
    }
    void ExplodeStart();
};

void BulletBottle::ExplodeStart() {
    // Both a direct call and DestroyBullet lead here, but only the first leaves a cloud.
    if (std::exchange(exploded, true)) return;
    Hits::Play(audio_clip);
    const Ref<Object> cloud = Hits::Spark(bullet, PlaceBelow());
    const Ref<BulletGas> gas = PartOf<BulletGas>(cloud);
    if (!gas) return;
    gas->hit_player = false;
    // The puffs last as long as the gas does, so that it doesn't hurt unseen or linger harmlessly.
    if (const Ref<Object> puffs = cloud->Find("particle"))
        if (const Ref<Particles> particles = puffs->Get<Particles>()) particles->duration = float(gas->duration);
    HandOver(cloud);
}

void RGBTSpawn::TriggerEnter(Ref<Collider> other) {
    // Bodies are ignored, so an egg flies on through them until it meets a wall or a box.
    if ((other->Tag() != "Wall" && other->Tag() != "Box") || !Reaches(other)) return;
    need_destory = emDestroyState::Destroy;
    DestroyBullet(other);
}

void RGBTSpawn::Release() {
    const Ref<RGBullet> egg = the_bullet();
    const Ref<Object> layer = egg ? egg->source_objcet : Ref<Object>();
    // It joins its layer's surroundings, or the temporary objects if the layer is gone.
    const Ref<Object> hatchling = Clone(explode_obj, PlaceBelow(), {}, layer ? layer->Parent() : Hits::TempObjects());
    hatchling->SetLocalScale(explode_scale);
    const Ref<BossAI19> boss = PartOf<BossAI19>(layer);
    // Only a boss of this kind keeps count of its eggs, and only of hatchlings that are enemies.
    if (const Ref<RGEController> enemy = hatchling->Get<RGEController>(); boss && enemy) boss->AddCallEgg(hatchling, enemy);
}

void RGBTEnergy::DestroyBullet(Ref<Collider> other) {
    if (const Ref<Object> burst = LeaveBehind(explode_obj)) {
        if (const Ref<ExplodeEnergy> energy = burst->Get<ExplodeEnergy>(); energy && energy->hit_enemy) {
            // Half the damage, rounded up: 5 gives 3. A burst that doesn't hit enemies keeps its
            // own.
            energy->damage = int(std::ceil(float(damage) * .5f));
            energy->damageInfo.levels = 0;
        }
        // A size of 0 or less leaves the burst as large as its template.
        if (const Ref<RGBullet> bullet = the_bullet(); bullet && bullet->bulletInfo.size > 0)
            burst->SetLocalScale(bullet->bulletInfo.size * sizeFactor);
    }
    RGBulletTrigger::DestroyBullet(other);
}

CLASS(RGBTExplode, RGBulletTrigger) {
    FIELDS(explode_obj, audioClip, has_effect, explode_scale);
    METHODS(ExplodeStart);
}
CLASS(RGBTMultiExplode, RGBTExplode) { FIELDS(explosions); }
CLASS(RGBTExplodeThrow, RGBTExplode) {}
CLASS(RGBTCreate, RGBulletTrigger) {
    FIELDS(explode_obj, has_effect, explodeDelay, creationTime);
    // DestroySelf is scheduled, looked up and cancelled by its name, so the spellings must stay
    // alike.
    METHODS(ExplodeStart, DestroySelf);
}
CLASS(BulletBottle, RGBulletTrigger) {
    FIELDS(bullet, audio_clip);
    METHODS(ExplodeStart);
}
CLASS(RGBTSpawn, RGBulletTrigger) {
    FIELDS(explode_obj, has_effect, explode_scale);
    METHODS(ExplodeStart);
}
CLASS(RGBTEnergy, RGBulletTrigger) { FIELDS(explode_obj, sizeFactor); }
