// Guns that the special button switches between two ways of firing, each with its own price.
#include "game/bullets/prefab_pool.h"
#include "game/weapons/volleys.h"

class TwoModeGun : public RGWeapon, public WeaponInterface, public IWeaponSpecial {
public:
    int mode = 0;  // 0 or 1; its animator knows it too

    bool isSpecial() override { return true; }
    void WeaponSpecial(bool isDown) override {
        if (isDown) ChangeMode();
    }
    int WayNow() override { return mode; }
    void TakeWay(int way) override { SetMode(way != 0); }
    void ChangeMode() { SetMode(1 - mode); }

protected:
    virtual void AdoptMode() = 0;
    void SetMode(int value) {
        anim->SetInteger("mode", mode = value);
        AdoptMode();
        FlushIcon();
    }
};

// One bullet of any damage from 0 to 8, or a burst with the damage of its second record. A double press switches it too.
class GunCalculator : public TwoModeGun {
public:
    float delay = .1f;  // seconds between the bullets of a burst
    int continuousCount = 3;
    int consume_mode2 = 5;
    float speed_mode2 = 25;
    Colour gun_point_color_mode1, gun_point_color_mode2;
    bool change_mode = false;  // it was pressed a moment ago

    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return RGWeapon::TakesHeldKey() && !change_mode; }
    void StopWeapon() override {
        RGWeapon::StopWeapon();
        SetMode(0);
    }
    std::array<std::string, 4> texts() override {
        std::array<std::string, 4> told = RGWeapon::texts();
        told[0] = mode == 1 ? std::to_string(damageFinal2()) : RangeText(0, GetDamageInfo(0).Grown(9));
        return told;
    }
    void TurnChangeModeBack() { change_mode = false; }
    void Attack() override;
    Routine CreateBullet(int totalCount);

protected:
    void AdoptMode() override {
        consume = mode == 1 ? consume_mode2 : 2;
        gun_point->Get<SpriteRenderer>()->colour = mode == 1 ? gun_point_color_mode2 : gun_point_color_mode1;
    }
};

void GunCalculator::SetAttack(bool down, bool manual) {
    if (down) {
        if (change_mode) return ChangeMode();
        change_mode = true;
        CallLater("TurnChangeModeBack", .2f);
    }
    RGWeapon::SetAttack(down, manual);
}

void GunCalculator::Attack() {
    StartRoutine(CreateBullet(mode == 1 ? continuousCount : 1));
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

Routine GunCalculator::CreateBullet(int totalCount) {
    for (int i = 0; i < totalCount && controller; ++i) {
        const DamageInfo hit = GetDamageInfo(0).SetOwnDamage(mode == 1 ? bulletsInfo.at(1).damage : rg_random.Range(0, 9));
        PlayAttackSound();
        ShootNew(*this, GetBulletInfo(0).SetSpeed(mode == 1 ? speed_mode2 : bullet_speed()), hit);
        if (i + 1 < totalCount) co_await Seconds{delay};
    }
    AfterBulletCreateEvent();
}

// Fires for free until the special button wakes it. It stays awake when it is put away.
class SleepingGun : public TwoModeGun {
public:
    Sound audio_clip_mode2;

    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        SetMode(mode);
    }
    void CopyFrom(Ref<RGWeapon> proto) override {
        RGWeapon::CopyFrom(proto);
        if (const Ref<SleepingGun> other = proto->Get<SleepingGun>(); other && other->mode != mode) ChangeMode();
    }
    // A clip changes its picture, a moment after the button.
    void EveryFrame() override {
        if (std::exchange(shown, Picture()) != Picture()) ShowCostOnButton();
    }

protected:
    void AdoptMode() override { consume = 4 * mode; }

private:
    Sprite shown;
};

// Spits, now and then with a fan beside it, or breathes something that bounces off walls.
// Its bullets: the spit, the fan, and the breath.
class GunDragon : public SleepingGun {
public:
    int multiCount = 3;  // in the fan
    int reflectCount = 0;

    void Attack() override;
    void Attack1() { ShootNew(*this, GetBulletInfo(0), GetDamageInfo(0)); }
    void Attack2();
    void Attack3();
};

void GunDragon::Attack() {
    if (mode == 1)
        Attack2();
    else {
        Attack1();
        if (rg_random.Range(0, 100) < critical()) Attack3();
    }
    AfterBulletCreateEvent();
    MakeConsume();
    PlaySound(mode == 1 ? audio_clip_mode2 : audio_clip);
    AfterAttackEvent();
}

void GunDragon::Attack2() {
    const Ref<Object> breath = BulletFactory::TakeBullet(GetBulletInfo(2).SetReflectCount(reflectCount), GetDamageInfo(2));
    if (const Ref<IPrefabPoolObject> pooled = breath->Get<IPrefabPoolObject>()) pooled->OnTaken();
    BulletCreateEvent(breath);
}

void GunDragon::Attack3() {
    for (int i = 0; i < multiCount; ++i) ShootNew(*this, GetBulletInfo(1).RotateAngle(FanAngle(i, multiCount, 30)), GetDamageInfo(1));
}

// Fires wildly while it sleeps. Awake, each shot counts.
class GunWaken : public SleepingGun {
public:
    // What it fires when it is awake.
    Template bullet2;
    int atk_mode2 = 12;
    int critical_mode2 = 50;
    float speed_mode2 = 45;

    void Attack() override;
    BulletInfo GetBulletInfo2() { return GetBulletInfo(0).SetBullet(bullet2).SetSpeed(speed_mode2); }
    DamageInfo GetDamageInfo2() { return GetDamageInfo(0).SetBullet(bullet2).SetOwnDamage(atk_mode2).SetCritic(critical_mode2); }
};

void GunWaken::Attack() {
    if (mode == 0) {
        const float stray = DrawSpread(*this);
        Shoot(*this, GetBulletInfo(0).RotateAngle(stray), GetDamageInfo(0));
    } else
        Shoot(*this, GetBulletInfo2(), GetDamageInfo2());
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlaySound(mode == 0 ? audio_clip : audio_clip_mode2);
}

CLASS(TwoModeGun, RGWeapon) {
    METHODS(Attack);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(GunCalculator, TwoModeGun) {
    FIELDS(delay, continuousCount, consume_mode2, speed_mode2, gun_point_color_mode1, gun_point_color_mode2);
    METHODS(TurnChangeModeBack);
    AT_LEAST(bulletsInfo, 2);
}
CLASS(SleepingGun, TwoModeGun) { FIELDS(audio_clip_mode2); }
CLASS(GunDragon, SleepingGun) {
    FIELDS(multiCount, reflectCount);
    AT_LEAST(bulletsInfo, 3);
}
CLASS(GunWaken, SleepingGun) { FIELDS(bullet2, atk_mode2, critical_mode2, speed_mode2); }
