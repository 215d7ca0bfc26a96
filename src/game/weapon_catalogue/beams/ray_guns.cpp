// Guns that flash a ray across the room, at once or after a short wind-up.
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/volleys.h"

// A subclass makes its rays in CreateBullet.
class RayGun : public RGWeapon, public WeaponInterface {
public:
    bool has_delay = false;  // it winds up
    float max_delay = .15f;  // seconds
    int reflectCount = 0;    // walls that a ray bounces off

    emWeaponType default_type() override { return emWeaponType::ShortLaser; }
    void Attack() override {
        if (has_delay)
            CallLater("CreateBullet", max_delay);
        else
            CreateBullet();
    }
    virtual void CreateBullet() = 0;

protected:
    void Flash(float turn) { Shoot(*this, GetBulletInfo(0).SetReflectCount(reflectCount).RotateAngle(turn), GetDamageInfo(0)); }
};

// Fires one ray. Let go while it winds up, it neither fires nor costs anything.
class Gun009 : public RayGun {
public:
    void SetAttack(bool down, bool manual) override {
        RGWeapon::SetAttack(down, manual);
        if (has_delay && !down) CancelCalls();
    }
    void CreateBullet() override;
};

void Gun009::CreateBullet() {
    if (!controller) return;
    Flash(0);
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

// Fires a fan of rays, which is paid for before it winds up.
class Gun014 : public RayGun {
public:
    int multiCount = 3;
    int angle = 0;  // degrees between two neighbours

    void WhenStarted() override {
        RGWeapon::WhenStarted();
        angle = NarrowFan(multiCount, angle);
    }
    void Attack() override;
    void CreateBullet() override;
};

void Gun014::Attack() {
    RayGun::Attack();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

void Gun014::CreateBullet() {
    for (int i = 0; i < multiCount && controller; ++i) Flash(FanAngle(i, multiCount, float(angle)));
    AfterBulletCreateEvent();
}

CLASS(RayGun, RGWeapon) {
    FIELDS(has_delay, max_delay, reflectCount);
    METHODS(Attack, CreateBullet);
    CLIP_EVENTS("Attack");
}
CLASS(Gun009, RayGun) {}
CLASS(Gun014, RayGun) { FIELDS(multiCount, angle); }
