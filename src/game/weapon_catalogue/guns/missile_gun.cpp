/*
 * Launches multiCount missiles for one attack, giving each its own sideways speed before its
 * flight begins.
 */
#include "game/bullets/flight/missile.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/volleys.h"

// A launcher whose missiles first drift apart sideways, and then fly on together.
class GunMissle : public RGWeapon, public WeaponInterface {
public:
    float verticle_speed = 0;  // units a second between two neighbours, sideways
    float launch_time = 0;     // seconds that they drift
    int multiCount = 3;

    emWeaponType default_type() override { return emWeaponType::Rocket; }
    void WhenStarted() override {
        RGWeapon::WhenStarted();
        // The talent draws the missiles closer by 1, but not below 0: 3 becomes 2, and 0.5 becomes
        // 0, where they no longer drift apart.
        if (BattleData::data().HasBuff(emBuff::MasterAccurate)) verticle_speed = std::max(0.f, verticle_speed - 1);
    }
    void Attack() override;
};

void GunMissle::Attack() {
    for (int i = 0; i < multiCount; ++i) {
        const Ref<Object> shot = BulletFactory::TakeBullet(GetBulletInfo(0), GetDamageInfo(0));
        const Ref<BulletMissle> missile = shot->Get<BulletMissle>();
        // FanAngle shares out speeds here instead of degrees. They are set before OnTaken, which
        // comes last for each missile.
        missile->SetMissleSpeed(FanAngle(i, multiCount, verticle_speed), launch_time);
        BulletCreateEvent(shot);
        missile->OnTaken();
    }
    // From here on it is once per attack, so the price doesn't grow with multiCount.
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

CLASS(GunMissle, RGWeapon) {
    FIELDS(verticle_speed, launch_time, multiCount);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
