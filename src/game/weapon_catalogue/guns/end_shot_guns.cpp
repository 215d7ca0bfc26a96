// Guns that fire while they are held, and save up a last, greater shot meanwhile. Their records: the plain shot, and the last one.
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/volleys.h"

// A subclass fires the last shot in CreateEndShootBullet, and says when an attack's end calls for it.
class EndShotGun : public RGWeapon, public WeaponInterface {
public:
    Sound clip_end_shoot;
    bool shoot_end = false;    // the last shot is ready
    float shoot_end_time = 2;  // seconds of firing until then
    float holdSpeed = 1;

    emWeaponType default_type() override { return emWeaponType::Gun; }
    bool IsHold() override { return true; }
    float ChargeTime() override { return shoot_end_time; }
    void AttackStart() override;
    void TurnEndShoot();
    void AutoCreateEndBullet();
    virtual void CreateEndShootBullet() = 0;

private:
    float ArmingTime() const { return shoot_end_time / holdSpeed / _speedFactor; }
    void CallAnew(std::string_view method, float seconds) {
        CancelCalls(method);
        CallLater(method, seconds);
    }
};

void EndShotGun::AttackStart() {
    RGWeapon::AttackStart();
    shoot_end = false;
    CallAnew("TurnEndShoot", ArmingTime());
}

void EndShotGun::TurnEndShoot() {
    shoot_end = true;
    // Nobody lets go of a gun that fires by itself.
    if (_autoAttack()) CallAnew("AutoCreateEndBullet", ArmingTime() / 2);
}

void EndShotGun::AutoCreateEndBullet() {
    if (!_autoAttack() || !shoot_end || !controller) return;
    CreateEndShootBullet();
    CallAnew("TurnEndShoot", ArmingTime());
}

// Ends with one great shot, whatever stops it.
class Gun011 : public EndShotGun {
public:
    emChargeKind ChargeKind() override { return emChargeKind::Burst; }
    void Attack() override;
    void AttackStop() override;
    void CreateEndShootBullet() override;
    std::array<std::string, 4> texts() override {
        return {std::to_string(damageFinal()) + "/" + std::to_string(damageFinal2()), std::to_string(consume),
                std::to_string(criticalFinal()), std::to_string(deviation)};
    }
};

void Gun011::Attack() {
    ShootNew(*this, GetBulletInfo(0), GetDamageInfo(0));
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

void Gun011::AttackStop() {
    CancelCalls("TurnEndShoot");
    CancelCalls("AutoCreateEndBullet");
    if (shoot_end) CreateEndShootBullet();
    RGWeapon::AttackStop();
}

void Gun011::CreateEndShootBullet() {
    shoot_end = false;
    Shoot(*this, GetBulletInfo(1), GetDamageInfo(1));
    AfterBulletCreateEvent();
    PlaySound(clip_end_shoot);
}

// Ends with a fan, when the button is let go.
class Gun011Multi : public EndShotGun {
public:
    int multiCount = 3;  // shots in the fan
    int angle = 0;       // degrees between two neighbours

    void Attack() override;
    void AttackKeyUp(bool manual) override;
    void StopWeapon() override;
    void CreateEndShootBullet() override;
};

void Gun011Multi::Attack() {
    const Ref<Object> shot = BulletFactory::CreateBullet(GetBulletInfo(0), GetDamageInfo(0));
    PlayAttackSound();
    BulletCreateEvent(shot);
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
}

void Gun011Multi::AttackKeyUp(bool manual) {
    CancelCalls("TurnEndShoot");
    if (shoot_end) CreateEndShootBullet();
    RGWeapon::AttackKeyUp(manual);
}

// Put away, it forgets the fan.
void Gun011Multi::StopWeapon() {
    CancelCalls("TurnEndShoot");
    shoot_end = false;
    RGWeapon::StopWeapon();
}

void Gun011Multi::CreateEndShootBullet() {
    shoot_end = false;
    for (int i = 0; i < multiCount; ++i)
        BulletFactory::CreateBullet(GetBulletInfo(1).SetAngle(fixedAngle() + FanAngle(i, multiCount, float(angle))), GetDamageInfo(1));
    PlaySound(clip_end_shoot);
}

CLASS(EndShotGun, RGWeapon) {
    FIELDS(clip_end_shoot, shoot_end_time, holdSpeed);
    METHODS(Attack, TurnEndShoot, AutoCreateEndBullet);
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 2);
}
CLASS(Gun011, EndShotGun) {}
CLASS(Gun011Multi, EndShotGun) { FIELDS(multiCount, angle); }
