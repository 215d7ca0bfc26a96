/*
 * Each burst finds the bodies within its range once, moves them through Whirl and, where it does
 * damage, hurts them. What sets it off differs: BulletPolymerization strikes as soon as UpdateInfo
 * gives it its records, BulletCoinExplode when it is told its source, BulletEPoly when it starts,
 * and BulletFullScreen only when OnAttack is called. BulletPolymerization goes back to the pool,
 * while the others are destroyed.
 */
#include "game/bullets/areas/bursts.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/characters/base_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/util/sight.h"
#include "game/run/game_scene_manager.h"
#include "game/weapon_catalogue/odd/camera.h"

// A pull is the stronger the further out its victim stands, so that all arrive together; a push is the same for all.
template <class Victim> static void Whirl(Victim& victim, Vec2 centre, float range, float power, bool pulls) {
    // With power 15 and range 6, a victim 3 units out is pulled with 7.5 and one at the rim with
    // 15; a push gives both 15.
    const Vec2 inwards = centre - victim.Position();
    if (pulls)
        victim.GetForce(inwards.Normalized(), power * inwards.Length() / range);
    else
        victim.GetForce(-inwards.Normalized(), power);
}

static void PlayAnimation(const Component& burst) {
    if (const Ref<Animator> anim = burst.Get<Animator>()) anim->SetTrigger("play");
}

void BulletFullScreen::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(bullet), hit);
    source_obj = bulletInfo.sourceObject;
    damage = hit.damage;
    useCustomData = true;
}

void BulletFullScreen::UpdateAttribute(Ref<Object> source_object, Ref<GunCamera> weapon, int amount, float, bool, float push) {
    source_obj = source_object;
    sourceWeapon = weapon;
    damage = amount;
    repel = push;
}

// The zero and the false fill parameters that UpdateAttribute ignores. Range, delay, sound and
// has_force are not copied, so the copy keeps its own.
void BulletFullScreen::CopyFrom(Ref<BulletFullScreen> origin) {
    autoAttack = false;
    UpdateAttribute(origin->source_obj, origin->sourceWeapon, origin->damage, 0, false, origin->repel);
}

void BulletFullScreen::OnAttack() {
    Hits::Play(audio_clip);
    for (const Ref<RGEController>& enemy : BodiesAround<RGEController>(Position(), range, layer_body_e)) {
        if (has_force) Whirl(*enemy, Position(), range, repel, false);
        if (damage > 0) enemy->GetHurt(damage, source_obj);
    }
    if (sourceWeapon) sourceWeapon->FlickLight();
    Destroy(object());
}

// This is what sets it off, so damage and the other fields must be in place before the call; a
// pooled object strikes again with each new one.
void BulletPolymerization::UpdateInfo(BulletInfo flight, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(flight), hit);
    anim = Get<Animator>();
    Polymerization();
}

void BulletPolymerization::Polymerization() {
    PlayAnimation(*this);
    Hits::Play(audio_clip);
    for (const Ref<RGEController>& enemy : BodiesAround<RGEController>(Position(), range, layer_body_e)) {
        Whirl(*enemy, Position(), range, power, is_poly);
        // A damage of 0 only moves them, as when a black hole of damage 1 halves it for its pulls.
        if (damage >= 1) enemy->GetHurt(damage, bulletInfo.sourceObject);
    }
    // Without a bullet the object still stays a second before it is stored.
    CallLater("ExplodeStart", bullet ? delay : 1);
}

void BulletPolymerization::ExplodeStart() {
    // Drops the pending call, so that an earlier direct call does not fire the bullet twice.
    CancelCalls("ExplodeStart");
    if (bullet) BulletFactory::TakeBullet(BulletInfo(bulletInfo).SetBullet(bullet).SetPosition(Position()), damageInfo);
    PrefabPool::Inst()->Store(object());
}

// An enemy's whirl: it drags heroes and their companions in, or flings them out.
class BulletEPoly : public Behaviour {
public:
    int range = 20;
    int power = 20;
    Sound audio_clip;
    bool is_poly = true;  // it pulls

    void WhenStarted() override {
        Destroy(object(), 1);
        PlayAnimation(*this);
        Hits::Play(audio_clip);
        for (const Ref<RGBaseController>& victim : BodiesAround<RGBaseController>(Position(), float(range), layer_body_p))
            Whirl(*victim, Position(), float(range), float(power), is_poly);
    }
};

// A coin that enemies rush to, and are hurt by. Outside a fight it only glitters.
class BulletCoinExplode : public Behaviour, public OffensiveInterface {
public:
    Ref<Object> source_objcet;

    Ref<Object> GetSourceObject() override { return source_objcet; }
    void SetSourceObject(Ref<Object> value) override {
        constexpr float range = 6;
        source_objcet = value;
        PlayAnimation(*this);
        Destroy(object(), 1);
        // Animation and removal come first, so they happen outside a fight too.
        if (!RGGameSceneManager::FightIsOn()) return;
        for (const Ref<RGEController>& enemy : BodiesAround<RGEController>(Position(), range, layer_body_e)) {
            Whirl(*enemy, Position(), range, 40, true);
            enemy->GetHurt(4, source_objcet);
        }
    }
};

CLASS(BulletFullScreen, DamageCarrier) {
    FIELDS(audio_clip, damage, delay, range, repel, has_force);
    METHODS(OnAttack);
}
CLASS(BulletPolymerization, DamageCarrier) {
    FIELDS(bullet, audio_clip, damage, power, delay, range, is_poly);
    METHODS(ExplodeStart);
}
CLASS(BulletEPoly, Behaviour) { FIELDS(range, power, audio_clip, is_poly); }
CLASS(BulletCoinExplode, Behaviour) {}
