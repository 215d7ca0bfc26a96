/*
 * Fires a whole cylinder for one press, then loads it again one cartridge at a time. AttackKeyDown
 * pays for what is loaded and moves validCount into the animator's integer, so cartridges loaded
 * and shots still to fire are counted apart. Attack takes one off that integer for each shot,
 * while EveryFrame fills validCount and keeps the price in step with it.
 */
#include "game/weapons/volleys.h"

// A press empties the whole cylinder, which fills again by itself. Of a full one the last shot explodes.
// Its animator counts the shots down, and calls Attack for each.
class GunGoldenRevolver : public RGWeapon, public WeaponInterface {
public:
    int continuousCount = 5;  // cartridges in a full cylinder
    int maxConsume = 5;       // energy for all of them
    float prepareTime = .3f;  // seconds to load one
    std::string shootCountAnimName = "shoot_count";
    Template expBullet;
    bool has_trail = false;
    float addTime = 0;  // until the next one is loaded
    bool hasExpShoot = false;
    int validCount = 0;  // loaded

    void WhenCreated() override {
        RGWeapon::WhenCreated();
        has_trail = HasTrail(*this);
        addTime = prepareTime;
    }
    void WhenStarted() override {
        RGWeapon::WhenStarted();
        validCount = continuousCount;
        ResetConsume();
    }
    void EveryFrame() override;
    void AttackKeyDown(bool manual) override;
    bool TakesHeldKey() override { return RGWeapon::TakesHeldKey() && validCount == continuousCount; }
    void StopWeapon() override {
        RGWeapon::StopWeapon();
        // Shots not yet fired are lost here, though the press has paid for them.
        SetShootCount(0);
    }
    std::array<std::string, 4> texts() override {
        std::array<std::string, 4> told = RGWeapon::texts();
        told[1] = RangeText(maxConsume / continuousCount, maxConsume);
        return told;
    }
    void Attack() override;
    void Attack2() { Attack(); }
    void CreateBullet(float speed, float angle);
    void ResetConsume();
    int shootCount() { return anim->GetInteger(shootCountAnimName); }

private:
    void SetShootCount(int count) { anim->SetInteger(shootCountAnimName, count); }
};

void GunGoldenRevolver::ResetConsume() {
    // Rounded up, so that a part of the price isn't lost: with a maxConsume of 3 and 2 of 5
    // loaded, 6 / 5 gives 2.
    consume = int(std::ceil(float(maxConsume * validCount) / float(continuousCount)));
    ShowCostOnButton();
}

void GunGoldenRevolver::EveryFrame() {
    if (validCount >= continuousCount) return;
    addTime -= Time::Delta() * _speedFactor;
    if (addTime >= 0) return;
    addTime = prepareTime;
    ++validCount;
    ResetConsume();
    if (validCount < continuousCount || !_autoAttack()) return;
    // For an automatic holder the next round starts here. The key goes up first, so that the press
    // comes as a new one.
    SetAttack(false, false);
    SetAttack(true, false);
}

void GunGoldenRevolver::AttackKeyDown(bool manual) {
    RGWeapon::AttackKeyDown(manual);
    if (validCount == 0) return;
    // Pay before the cylinder is emptied, as ResetConsume then sets the price to 0. With 3 of 5
    // loaded and a maxConsume of 5, the price is 3, the animator gets 3, and no shot explodes.
    MakeConsume();
    hasExpShoot = validCount == continuousCount;
    SetShootCount(std::exchange(validCount, 0));
    ResetConsume();
    addTime = prepareTime;
}

void GunGoldenRevolver::Attack() {
    if (!controller) return;
    AddAttackCount();
    // Counted down before the bullet is made, so that CreateBullet sees 0 on the last shot and can
    // pick expBullet.
    SetShootCount(shootCount() - 1);
    CreateBullet(bullet_speed(), controller->fixed_angle);
    AfterBulletCreateEvent();
    PlayAttackSound();
    // Each shot puts loading off by a full prepareTime.
    addTime = prepareTime;
    AfterAttackEvent();
    if (shootCount() == 0 && !_autoAttack()) AttackStop();
}

void GunGoldenRevolver::CreateBullet(float speed, float angle) {
    const float tilt = DrawSpread(*this) + angle;
    BulletInfo info = GetBulletInfo(0).SetAngle(controller->facing() < 0 ? 180 - tilt : tilt).SetSpeed(speed);
    if (shootCount() == 0 && hasExpShoot) info.SetBullet(expBullet);
    const Ref<Object> shot = BulletFactory::TakeBullet(info, GetDamageInfo(0));
    if (has_trail) ClearTrail(shot);
    BulletCreateEvent(shot);
}

CLASS(GunGoldenRevolver, RGWeapon) {
    FIELDS(continuousCount, maxConsume, prepareTime, shootCountAnimName, expBullet);
    METHODS(Attack, Attack2);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
