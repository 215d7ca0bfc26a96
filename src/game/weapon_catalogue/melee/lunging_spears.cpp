// Spears whose thrust is free and takes their holder along, and which fire a fan while there is energy for it.
// Their bullets: the thrust, and what flies.
#include "game/run/music_manager.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapon_catalogue/melee/thrust.h"
#include "game/weapons/volleys.h"

class FiringSpear : public StrikesForFree<RGWeapon>, public WeaponInterface {
public:
    int force = 10;  // a negative one pushes back
    int angle = 0;   // degrees between two neighbours

    void Attack() override {
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Sword);
        BulletCreateEvent(Thrust(*this, 0, float(force)));
        if (Affordable()) {
            CreateBullet();
            MakeConsume();
        }
        AfterBulletCreateEvent();
        AfterAttackEvent();
    }
    virtual void CreateBullet() = 0;
};

class GunSpearBullet : public FiringSpear {
public:
    int multiCount = 3;

    void CreateBullet() override {
        for (int i = 0, count = multiCount; i < count; ++i)
            Shoot(*this, GetBulletInfo(1).RotateAngle(FanAngle(i, count, float(angle))), GetDamageInfo(1));
    }
};

// What it fires bounces off walls.
class GunSpearLaser : public FiringSpear {
public:
    int reflectCount = 0;
    int bullet2_count = 0;

    GunSpearLaser() { angle = 30; }
    void CreateBullet() override {
        for (int i = 0; i < bullet2_count; ++i) {
            const float turn = FanAngle(i, bullet2_count, float(angle));
            Shoot(*this, GetBulletInfo(1).SetReflectCount(reflectCount).RotateAngle(turn), GetDamageInfo(1));
        }
        PlayAttackSound();
    }
};

CLASS(FiringSpear, RGWeapon) {
    FIELDS(force, angle);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 2);
}
CLASS(GunSpearBullet, FiringSpear) { FIELDS(multiCount); }
CLASS(GunSpearLaser, FiringSpear) { FIELDS(reflectCount, bullet2_count); }
