// Hammers: a blow sets off a blast where the head lands.
#include "game/effects/blasts/hammer_blast.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapons/volleys.h"
#include "game/weapons/weapon_state_listener.h"

// It takes no energy by itself: where it shows a cost, its clip calls MakeConsume.
class GunHarmmer : public RestsOnBack<RGWeapon>, public WeaponInterface {
public:
    bool useGunPoint = false;    // the blow lands there
    float hammer_offset = 1.5f;  // else so many units before the hand
    Ref<WeaponStateListener> _weaponStateListener;

    emWeaponType default_type() override { return emWeaponType::Axe; }
    void WhenCreated() override {
        RGWeapon::WhenCreated();
        _weaponStateListener = Get<WeaponStateListener>();
    }
    void AttackKeyDown(bool manual) override {
        RGWeapon::AttackKeyDown(manual);
        if (_weaponStateListener) _weaponStateListener->OnWeaponAttackStart();
    }
    void Attack() override { CreateBullet(); }
    virtual void Attack2() { CreateBullet(); }
    void CreateBullet();
};

void GunHarmmer::CreateBullet() {
    const Vec2 landing = useGunPoint ? gun_point->Position() : object()->Parent()->Position() + object()->Right() * hammer_offset;
    Shoot(*this, GetBulletInfo(0).SetPosition(landing).SetAngle(0), GetDamageInfo(0));
    AfterBulletCreateEvent();
    AfterAttackEvent();
    PlayAttackSound();
    if (_weaponStateListener) _weaponStateListener->OnWeaponAttackFinished();
}

// Lightning jumps from its blast.
class GunHarmmerLightning : public RGWeapon, public WeaponInterface {
public:
    float hammer_offset = 1.5f;  // units from the weapon to where the blow lands
    int multiCount = 3;          // arcs
    int distance = 5;            // units that they reach
    Template release_object;     // the arc

    emWeaponType default_type() override { return emWeaponType::Axe; }
    void Attack() override { AttackProcess(); }
    virtual void Attack2() { AttackProcess(); }
    virtual void CreateBullet();
    void AttackProcess();

protected:
    Vec2 Landing() { return Position() + object()->Right() * hammer_offset; }
    Ref<Object> TakeBlast() {
        return BulletFactory::TakeBullet(GetBulletInfo(0).SetPosition(Landing()).SetAngle(0), GetDamageInfo(0), false);
    }
    void SetOff(ExplodeHammerLightning& blast);
};

void GunHarmmerLightning::AttackProcess() {
    CreateBullet();
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
}

void GunHarmmerLightning::CreateBullet() {
    const Ref<ExplodeHammerLightning> blast = TakeBlast()->Get<ExplodeHammerLightning>();
    blast->count = multiCount;
    blast->maxDistance = distance;
    SetOff(*blast);
}

void GunHarmmerLightning::SetOff(ExplodeHammerLightning& blast) {
    blast.release_obj = release_object;
    blast.OnTaken();
    PlayAttackSound();
    BulletCreateEvent(blast.object());
}

// Its blast lays a ring of multiCount bombs, the first one straight ahead.
class GunHarmmerExplode : public GunHarmmerLightning {
public:
    float boom_time = 0;  // seconds until all go off

    void CreateBullet() override;
    std::vector<Vec2> boom_positions();
};

void GunHarmmerExplode::CreateBullet() {
    const Ref<ExplodeHarmmerBoom> blast = TakeBlast()->Get<ExplodeHarmmerBoom>();
    blast->boom_positions = boom_positions();
    blast->boom_time = boom_time;
    blast->time_interval = boom_time / float(std::max(1, multiCount));
    SetOff(*blast);
}

std::vector<Vec2> GunHarmmerExplode::boom_positions() {
    std::vector<Vec2> ring;
    for (int k = 0; k < multiCount; ++k)
        ring.push_back(Landing() + Direction(fixedAngle() + 360 * float(k) / float(multiCount)) * float(distance));
    return ring;
}

CLASS(GunHarmmer, RGWeapon) {
    FIELDS(useGunPoint, hammer_offset);
    METHODS(Attack, Attack2, MakeConsume);
    CLIP_EVENTS("Attack");
}
CLASS(GunHarmmerLightning, RGWeapon) {
    FIELDS(hammer_offset, multiCount, distance, release_object);
    METHODS(Attack, Attack2);
    CLIP_EVENTS("Attack");
}
CLASS(GunHarmmerExplode, GunHarmmerLightning) { FIELDS(boom_time); }
