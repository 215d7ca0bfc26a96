// Guns that fire fans, each in a way of its own.
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/guns/burst_weapon.h"
#include "game/weapon_catalogue/guns/shotguns.h"
#include "game/weapons/volleys.h"

// Pellet i of a fan. Its speed is drawn before its spread.
static BulletInfo Pellet(RGWeapon& weapon, int i, int count, int angle, float speed_correction) {
    const float speed = DrawSpeed(weapon, speed_correction);
    return weapon.GetBulletInfo(0).SetSpeed(speed).RotateAngle(FanAngle(i, count, float(angle)));
}

// Fires ever faster while it is held; at full speed each shot has a ragged fan around it, which is its second record.
class Gun018 : public RGWeapon, public WeaponInterface {
public:
    Sprite state1_sprite, state2_sprite;  // winding up, and at full speed
    float shoot_max_time = 2;             // seconds until then
    float shoot_time = 0;
    float max_anim_speed = 1;  // attacks a second that it has gained then
    int multiCount = 3;        // on either side of the middle one
    int bullet_1_angle = 20;   // degrees between two neighbours
    int bullet_1_deviation = 20;
    float holdSpeed = 1;

    emWeaponType default_type() override { return emWeaponType::Strange; }
    void SetAttack(bool down, bool manual) override {
        if (!down || !atk_b()) RunDown();  // one more press doesn't slow it
        RGWeapon::SetAttack(down, manual);
    }
    void StopWeapon() override {
        RunDown();
        RGWeapon::StopWeapon();
    }
    // What quickens or slows it meanwhile leaves the speed that it has gained.
    void OnWeaponSpeedChanged() override {
        if (anim) anim->speed *= 1 + shoot_time / shoot_max_time * max_anim_speed / weapon_speed;
    }
    void EveryFrame() override;
    void Attack() override;

private:
    bool Spun() const { return shoot_time >= shoot_max_time; }
    void RunDown() {
        ChangeSprite(state1_sprite);
        shoot_time = 0;
    }
};

void Gun018::EveryFrame() {
    if (!atk_b() || Spun()) return;
    shoot_time += Time::Delta() * holdSpeed;
    ResetWeaponSpeed();
    if (Spun()) ChangeSprite(state2_sprite);
}

void Gun018::Attack() {
    ShootNew(*this, GetBulletInfo(0), GetDamageInfo(0));
    if (Spun())
        for (int i = -multiCount; i <= multiCount; ++i) {
            const int turn = rg_random.Range(-bullet_1_deviation, bullet_1_deviation) + i * bullet_1_angle;
            ShootNew(*this, GetBulletInfo(1).SetAngle(fixedAngle() + float(turn)), GetDamageInfo(1));
        }
    AfterBulletCreateEvent();
    MakeConsume();
    PlayAttackSound();
    AfterAttackEvent();
}

// A shotgun that fires several volleys for one attack.
class Gun019 : public BurstWeapon, public WeaponInterface {
public:
    float speed_correction = 0;  // units a second by which a pellet may be faster or slower
    int multiCount = 3;
    int angle = 15;  // degrees between two neighbours
    int index = 0;   // volleys so far
    bool in_atk = false;

    emWeaponType default_type() override { return emWeaponType::ShotGun; }
    void Attack() override;
    void CreateBullet();  // one volley
};

void Gun019::Attack() {
    if (in_atk) return;
    in_atk = true;
    index = 0;
    CreateBullet();
    MakeConsume();
    AfterAttackEvent();
}

void Gun019::CreateBullet() {
    if (controller) {
        for (int i = 0; i < multiCount; ++i) Shoot(*this, Pellet(*this, i, multiCount, angle, speed_correction), GetDamageInfo(0));
        AfterBulletCreateEvent();
        PlayAttackSound();
    }
    in_atk = ++index < continuousCount;
    if (in_atk) CallLater("CreateBullet", delay);
}

// Blows a fan of bubbles. It minds the talents for shotguns and for aim by itself, once.
class GunBubble : public RGWeapon, public WeaponInterface {
public:
    float speed_correction = 0;
    int multiCount = 3;
    int angle = 15;

    emWeaponType default_type() override { return emWeaponType::ShotGun; }
    void WhenCreated() override;
    void WhenStarted() override;
    void AdjustAngle() { angle = NarrowFan(multiCount, angle); }
    void Attack() override;
    virtual void CreateBullet(int i) { Shoot(*this, Pellet(*this, i, multiCount, angle, speed_correction), GetDamageInfo(0)); }
};

void GunBubble::WhenCreated() {
    RGWeapon::WhenCreated();
    if (!BattleData::data().HasBuff(emBuff::MasterShotgun)) return;
    // What becomes a shotgun eats like one.
    if (multiCount == 1 || multiCount == 2) {
        consume += 3 - multiCount;
        FlushIcon();
    }
    multiCount += 2;
    AdjustAngle();
}

void GunBubble::WhenStarted() {
    RGWeapon::WhenStarted();
    if (!BattleData::data().HasBuff(emBuff::MasterAccurate)) return;
    deviation -= 8;
    if (deviation < 0) angle = std::max(4, angle + std::exchange(deviation, 0));
}

void GunBubble::Attack() {
    for (int i = 0; i < multiCount; ++i) CreateBullet(i);
    AfterBulletCreateEvent();
    MakeConsume();
    PlayAttackSound();
    AfterAttackEvent();
}

// A haunted shotgun. Its animator hears when it is drawn and dropped, and may then make it vanish.
class GunGhost : public Gun002 {
public:
    void CreateBullet(int i) override { ShootNew(*this, Pellet(*this, i, multiCount, angle, speed_correction), GetDamageInfo(0)); }
    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        anim->ResetTrigger("drop");  // a turret takes it in the very frame in which it is let go
        Trigger("start");
    }
    void DropWeapon(int target_layer) override {
        RGWeapon::DropWeapon(target_layer);
        if (DataUtil::IsHeroRoom()) return;  // his own hangs on the rack again
        Trigger("drop");
        anim->ResetTrigger("stop");
    }
    void Destroy() { engine::Destroy(object()); }
};

CLASS(Gun018, RGWeapon) {
    FIELDS(state1_sprite, state2_sprite, shoot_max_time, max_anim_speed, multiCount, bullet_1_angle, bullet_1_deviation, holdSpeed);
    METHODS(Attack);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 2);
}
CLASS(Gun019, BurstWeapon) {
    FIELDS(speed_correction, multiCount, angle);
    METHODS(Attack, CreateBullet);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(GunBubble, RGWeapon) {
    FIELDS(speed_correction, multiCount, angle);
    METHODS(Attack, AdjustAngle);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(GunGhost, Gun002) { METHODS(Destroy); }
