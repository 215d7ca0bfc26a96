/*
 * Here a bullet brings more into the world in three ways: a hit clones a creation, an object fires
 * a fan once it is given a source, and a flying bullet drops a star on enemies in range. The
 * sender or the damage data is handed on each time, so that the later harm still belongs to
 * whoever fired. A changed destroy state and the list of enemies that had a star last for one use;
 * WhenDisabled and OnTaken put them back.
 */
#include "game/effects/triggers/create_trigger.h"

#include <algorithm>

#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/companions/joining.h"
#include "game/companions/pet_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/run/music_manager.h"

// CreateObject may have forced the destroy state. Going back to the value that WhenCreated kept
// stops one use from deciding how the next one ends.
void CreateEffectTrigger::WhenDisabled() {
    RGBulletEffectTrigger::WhenDisabled();
    destroyState = own_state;
}

void CreateEffectTrigger::TriggerWith(Ref<Collider>, bool isCritic, bool) {
    if (!active || (influencedByAllAlone && !Joining::Allowed())) return;
    // A probability other than 0 replaces the critical hit as the condition. With 30, a draw of 29
    // creates and a draw of 30 doesn't, critical or not.
    if (probability != 0 ? Random::Range(0, 100) < probability : isCritic) CreateObject();
}

void CreateEffectTrigger::CreateObject() {
    const Ref<Object> made = Clone(creation, bullet() ? bullet()->Position() : Position(), {}, Hits::TempObjects());
    const Ref<Object> shooter = GetBulletSourceObject();
    if (const Ref<RGPetController> pet = made->Get<RGPetController>()) pet->SetMaster(shooter);
    Hits::Credit(made, shooter);
    RGMusicManager::GetInstance()->PlayEffect(audioClip);
    if (destroyAfterCreate) destroyState = emDestroyState::ForceDestroy;
}

// Fires a fan of bullets as soon as it learns whose they are, and is gone a second later.
class CreateBulletObject : public Behaviour, public OffensiveInterface, public IPrefabPoolObject {
public:
    Sound audip_clip;
    int atk = 3;
    float speed = 10;
    int critical = 0;
    int count = 1;   // half of its bullets
    int angle = 15;  // degrees between two of them
    bool pierced = false;
    Template bullet;
    Ref<Object> source_object;

    // Setting the source is what fires, so the other fields have to be filled in before, and a
    // second call fires a second fan.
    void SetSourceObject(Ref<Object> value) override {
        source_object = value;
        Attack();
    }
    Ref<Object> GetSourceObject() override { return source_object; }
    void OnTaken() override {}
    void Attack();
    void DestroySelf(float totalTime) { StartRoutine(StoreLater(object(), totalTime)); }
};

void CreateBulletObject::Attack() {
    RGMusicManager::GetInstance()->PlayEffect(audip_clip);
    const Ref<RGBaseController> owner = PartOf<RGBaseController>(source_object);
    // A source that belongs to no controller still fires, with camp 0.
    const int camp = owner ? owner->camp() : 0;
    const DamageInfo hit = DamageInfo().SetUp(bullet, atk, critical, 3, camp).SetThrough(pierced);
    // With count 2 and angle 15, i runs from -2 to 1: four bullets at -30, -15, 0 and 15 degrees
    // from its own angle.
    for (int i = -count; i < count; ++i)
        BulletFactory::TakeBullet(
            BulletInfo().SetUp(bullet, source_object, speed, Position() + Vec2{0, .5f}, object()->Angle() + float(i * angle), camp), hit);
    DestroySelf(1);
}

// Lets a star fall on every enemy that its bullet passes.
class StarEffectTrigger : public Behaviour, public IPrefabPoolObject {
public:
    Template fallStar;
    float hitRange = 2.5f;                     // units
    std::vector<Ref<RGEController>> hitEnemy;  // who has had one
    Ref<RGBullet> bullet;

    void WhenStarted() override { bullet = GetInParents<RGBullet>(); }
    void EveryStep() override {
        if (bullet->awake) HitEnemy();
    }
    void OnTaken() override { hitEnemy.clear(); }
    void HitEnemy();
    void CreateStar(Vec2 position);

private:
    std::array<Ref<Collider>, 8> hit_list;
};

void StarEffectTrigger::HitEnemy() {
    // The array has room for eight, so one step looks at no more than eight colliders.
    const int count = Physics::OverlapCircleAll(Position(), hitRange, hit_list, MaskOf(layer_body_e));
    for (int i = 0; i < count; ++i) {
        const Ref<RGEController> enemy = hit_list[i]->Get<RGEController>();
        if (!enemy || enemy->Tag() != "Body_E" || std::ranges::find(hitEnemy, enemy) != hitEnemy.end()) continue;
        // Noted before the next collider is looked at, so an enemy found twice in one step still
        // gets one star.
        hitEnemy.push_back(enemy);
        CreateStar(enemy->Position());
    }
}

void StarEffectTrigger::CreateStar(Vec2 position) {
    // Works on a copy: the bullet that flies on keeps its own prototype, speed and angle.
    BulletInfo star = bullet->bulletInfo;
    star.bulletProto = fallStar;
    // It comes from above, wherever the arrow flies.
    BulletFactory::TakeBullet(star.SetSpeed(0).SetAngle(0).SetPosition(position), DamageInfo(bullet->damageInfo).SetBullet(fallStar));
}

CLASS(CreateEffectTrigger, RGBulletEffectTrigger) { FIELDS(creation, probability, destroyAfterCreate, audioClip, influencedByAllAlone); }
CLASS(BulletUpgradeEffector, Behaviour) { FIELDS(upgradedBullet, isUpgrade); }
CLASS(CreateBulletObject, Behaviour) { FIELDS(audip_clip, atk, speed, critical, count, angle, pierced, bullet); }
CLASS(StarEffectTrigger, Behaviour) { FIELDS(fallStar, hitRange); }
