#include "game/run/music_manager.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapons/volleys.h"

// Three swings: two send a fan of light ahead, the third a whole wedge of it.
// Its bullets: the strike, the third strike, and the light.
class GunSwordKnight : public StrikesForFree<RestsOnBack<RGWeapon>>, public WeaponInterface {
public:
    int multiCount = 3;  // in the fan
    int angle = 0;       // degrees between two neighbours
    int index = 2;       // the swing before

    void StopWeapon() override {
        RGWeapon::StopWeapon();
        index = 2;
        if (anim) anim->SetInteger("index", index);
    }
    void Attack() override;
    void CreateBullet();
};

void GunSwordKnight::Attack() {
    index = (index + 1) % 3;
    if (anim) anim->SetInteger("index", index);
    RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::Sword);
    BulletInfo info = GetBulletInfo(0);
    if (index == 2) info = GetBulletInfo(1);
    BulletCreateEvent(Swing(*this, info, GetDamageInfo(0), index == 1));
    if (Affordable()) {
        CreateBullet();
        MakeConsume();
    }
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunSwordKnight::CreateBullet() {
    if (index != 2) {
        for (int i = 0; i < multiCount; ++i) {
            const float r = DrawSpread(*this);
            const BulletInfo info = GetBulletInfo(2).SetAngle(r + fixedAngle() + FanAngle(i, multiCount, float(angle)));
            Shoot(*this, info, GetDamageInfo(2));
        }
        return;
    }
    const int light = GetDamageInfo(2).damage;
    // The outer ones are slower, so that all stay on two straight lines.
    for (int side = 60; side >= 10; side -= 10) {
        BulletInfo info = GetBulletInfo(2).SetSpeed(16 / Cos(float(60 - side)));
        const DamageInfo hit = GetDamageInfo(2).SetDamage(3 * light);
        const Ref<Object> first = BulletFactory::TakeBullet(info.SetAngle(fixedAngle() - float(side)), hit);
        const Ref<Object> second = BulletFactory::TakeBullet(info.SetAngle(fixedAngle() + float(side)), hit);
        BulletCreateEvent(first);
        BulletCreateEvent(second);
    }
    const BulletInfo middle = GetBulletInfo(2);
    Shoot(*this, middle, GetDamageInfo(2).SetDamage(4 * light).SetThrough(true));
    RGMusicManager::GetInstance()->PlayEffect(audio_clip);
}

CLASS(GunSwordKnight, RGWeapon) {
    FIELDS(multiCount, angle);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 3);
}
