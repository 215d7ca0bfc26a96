// Blades that strike for free, and send something flying while their holder can pay for it.
#include "game/foundation/lists/weapon_kinds.h"
#include "game/run/music_manager.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapons/volleys.h"

// Each swing also fires a fan. Its bullets: the strike, and what flies.
class GunSwordShutgun : public StrikesForFree<RestsOnBack<RGWeapon>>, public WeaponInterface {
public:
    int multiCount = 3;
    int angle = 0;  // degrees between two neighbours

    emWeaponType default_type() override { return emWeaponType::Sword; }
    void Attack() override;
    void Attack2();  // the swing back, of which items hear only the fan
    void CreateBullet();

private:
    Ref<Object> Strike(bool back);
    void FireIfAffordable();
};

Ref<Object> GunSwordShutgun::Strike(bool back) {
    const float aim = controller->facing() > 0 ? controller->fixed_angle : -controller->fixed_angle;
    return Swing(*this, GetBulletInfo(0).SetAngle(aim), GetDamageInfo(0), back);
}

void GunSwordShutgun::FireIfAffordable() {
    if (!Affordable()) return;
    CreateBullet();
    MakeConsume();
}

void GunSwordShutgun::Attack() {
    const Ref<Object> strike = Strike(false);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Sword);
    BulletCreateEvent(strike);
    FireIfAffordable();
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunSwordShutgun::Attack2() {
    Strike(true);
    PlayAttackSound();
    FireIfAffordable();
}

void GunSwordShutgun::CreateBullet() {
    for (int i = 0; i < multiCount; ++i)
        Shoot(*this, GetBulletInfo(1).RotateAngle(FanAngle(i, multiCount, float(angle))), GetDamageInfo(1));
}

// The same with a string of crackers that dangles from it, except on a back.
class GunFirecracker : public GunSwordShutgun {
public:
    static constexpr float _max_angle = 25;       // degrees to either side
    static constexpr float _time_per_circle = 2;  // seconds
    Ref<Object> firecracker;

    void WhenCreated() override {
        anim = Get<Animator>();
        gun_point = Find("w/gun_point");
        PlaceMuzzle();
        firecracker = Find("w/firecracker");
        if (weapon_type == emWeaponType::Default) weapon_type = emWeaponType::Strange;
    }
    void EveryFrame() override { firecracker->SetAngle(_max_angle * Sin(float(Time::Now()) * 360 / _time_per_circle) - 90); }
    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        firecracker->SetActive(true);
    }
    void StopWeapon() override {
        RGWeapon::StopWeapon();
        if (controller) firecracker->SetActive(false);
    }
    void DropWeapon(int target_layer) override {
        RGWeapon::DropWeapon(target_layer);
        firecracker->SetActive(true);
    }
};

// A racket, forehand and backhand. Its bullets: the stroke, and the shuttle.
class GunBadminton : public StrikesForFree<RestsOnBack<RGWeapon>>, public WeaponInterface {
public:
    emWeaponType default_type() override { return emWeaponType::Strange; }
    void SetAttack(bool down, bool manual) override {
        if (!down)
            AttackKeyUp(manual);
        else if (activate)
            AttackKeyDown(manual);
    }
    void Attack() override {
        Bullet(false);
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Sword);
    }
    void Attack2() {
        Bullet(true);
        PlayAttackSound();
    }
    void Bullet(bool reverse);
    void CreateSword(bool reverse) { BulletCreateEvent(Swing(*this, GetBulletInfo(0), GetDamageInfo(0), reverse)); }
    void CreateBullet() { Shoot(*this, GetBulletInfo(1), GetDamageInfo(1)); }
};

void GunBadminton::Bullet(bool reverse) {
    if (!controller) return;
    CreateSword(reverse);
    if (Affordable()) {
        CreateBullet();
        MakeConsume();
    }
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

CLASS(GunSwordShutgun, RGWeapon) {
    FIELDS(multiCount, angle);
    METHODS(Attack, Attack2);
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 2);
}
CLASS(GunFirecracker, GunSwordShutgun) { PATHS("w/firecracker"); }
CLASS(GunBadminton, RGWeapon) {
    METHODS(Attack, Attack2);
    CLIP_EVENTS("Attack", "Attack2");
    AT_LEAST(bulletsInfo, 2);
}
