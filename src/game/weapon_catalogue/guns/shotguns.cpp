#include "game/weapon_catalogue/guns/shotguns.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/volleys.h"

void Gun002::Attack() {
    for (int i = 0; i < multiCount; ++i) CreateBullet(i);
    AfterBulletCreateEvent();
    MakeConsume();
    PlayAttackSound();
    AfterAttackEvent();
}

void Gun002::CreateBullet(int i) {
    // Every device draws the same numbers only as long as they come in this order.
    const float stray = DrawSpread(*this);
    const float speed = DrawSpeed(*this, speed_correction);
    const float direction = fixedAngle() + FanAngle(i, multiCount, float(angle)) + stray;
    Shoot(*this, GetBulletInfo(0).SetSpeed(speed).SetAngle(direction), GetDamageInfo(0));
}

void Gun002::OnTypicalChange() {
    RGWeapon::OnTypicalChange();
    angle = NarrowFan(multiCount, angle);
}

// A shotgun whose pellets each leave at a random angle within its spread, at once or after a short fuse.
class Gun004 : public RGWeapon, public WeaponInterface {
public:
    int multiCount = 3;          // pellets in one shot
    bool has_delay = false;      // it has a fuse
    float max_delay = .15f;      // seconds that the fuse burns
    float speed_correction = 0;  // units a second by which a pellet may be faster or slower

    emWeaponType default_type() override { return emWeaponType::ShotGun; }
    void Attack() override;
    void Attack2() { Attack(); }
    void CreateBullet();
};

void Gun004::Attack() {
    for (int i = 0; i < multiCount; ++i) {
        if (has_delay)
            CallLater("CreateBullet", max_delay);
        else
            CreateBullet();
    }
    MakeConsume();
    PlayAttackSound();
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void Gun004::CreateBullet() {
    // The gun may have been dropped while its fuse burnt.
    if (!controller) return;
    const float speed = DrawSpeed(*this, speed_correction);
    Shoot(*this, GetBulletInfo(0).SetSpeed(speed), GetDamageInfo(0));
}

// A shotgun that is loaded with pellets of several kinds, which take turns from shot to shot.
class Gun004Rainbow : public RGWeapon, public WeaponInterface {
public:
    std::vector<Template> bullets;  // the kinds of pellet
    int multiCount = 3;             // pellets in one shot
    float speed_correction = 0;     // units a second by which a pellet may be faster or slower
    int tempCount = 0;              // which kind comes next

    emWeaponType default_type() override { return emWeaponType::ShotGun; }
    void Attack() override;
    void Attack2() { Attack(); }
    void CreateBullet();
};

void Gun004Rainbow::Attack() {
    for (int i = 0; i < multiCount; ++i) CreateBullet();
    MakeConsume();
    PlayAttackSound();
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void Gun004Rainbow::CreateBullet() {
    const Template kind = bullets.at(tempCount);
    const float speed = DrawSpeed(*this, speed_correction);
    BulletInfo pellet = GetBulletInfo(0).SetSpeed(speed);
    // SetBullet would aim the pellet anew, and draw once more.
    pellet.bulletProto = kind;
    Shoot(*this, pellet, GetDamageInfo(0).SetBullet(kind));
    tempCount = (tempCount + 1) % int(bullets.size());
}

// A part that makes its shotgun cost more energy in the hands of a master of shotguns, who fires more pellets with it.
class Gun002Consume : public Behaviour {
public:
    int consume = 0;  // energy added to each shot

    void WhenCreated() override {
        if (BattleData::data().HasBuff(emBuff::MasterShotgun)) Get<RGWeapon>()->consume += consume;
    }
};

CLASS(Gun002, RGWeapon) {
    FIELDS(speed_correction, multiCount, angle);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(Gun004, RGWeapon) {
    FIELDS(multiCount, has_delay, max_delay, speed_correction);
    METHODS(Attack, Attack2, CreateBullet);
    CLIP_EVENTS("Attack");
}
CLASS(Gun004Rainbow, RGWeapon) {
    FIELDS(bullets, multiCount, speed_correction);
    METHODS(Attack, Attack2);
    CLIP_EVENTS("Attack");
}
CLASS(Gun002Consume, Behaviour) { FIELDS(consume); }
