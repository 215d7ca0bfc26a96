/*
 * Makes bullets for weapons that leave this to a behaviour beside them. Both creators find their
 * weapon on their own object, have BulletCreateUtils take a bullet from the factory, and hand it
 * to the weapon's BulletCreateEvent. The ring gets its angles from CircularBulletSync, which knows
 * nothing of weapons and works through three functions.
 */
#include "game/weapons/bullet_creators.h"

#include "game/enemies/volley.h"
#include "game/weapons/volleys.h"

// In the world: so many degrees beside the holder's aim, and the weapon's spread on top.
static float Aimed(RGWeapon& weapon, float beside) {
    // The spread is drawn anew in each call, so the bullets of a ring stray independently. Offset
    // and spread are added before mirroring and so turn with the holder's facing.
    return Mirrored(weapon.controller->fixed_angle + beside + DrawSpread(weapon), weapon.controller->facing());
}

Ref<Object> BulletCreateUtils::CreateDefaultBullet(const Ref<RGWeapon>& weapon) { return CreateDefaultBullet(weapon, Aimed(*weapon, 0)); }

// Takes the angle as final: a caller who wants spread or mirroring applies it before.
Ref<Object> BulletCreateUtils::CreateDefaultBullet(const Ref<RGWeapon>& weapon, float currentAngle) {
    const BulletInfo bullet = weapon->GetBulletInfo(0).SetAngle(currentAngle).SetSpeed(weapon->bullet_speed());
    return BulletFactory::TakeBullet(bullet, weapon->GetDamageInfo(0));
}

void CircularBulletSync::GenerateBullet() const {
    const int count = BulletCountGetter();
    const float first = InitAngleOffsetGetter();
    // The step is a whole number: seven bullets stand 51 degrees apart, the last at 306, which
    // leaves 54 to the first. With a count of 0 the division isn't reached.
    for (int index = 0; index < count; ++index) OnBulletGenerate(index, first + float(index * (360 / count)));
}

// One bullet at the aim.
class OneShotBulletCreator : public Behaviour, public IWeaponBulletCreator {
public:
    void WhenCreated() override { _weapon = Get<RGWeapon>(); }
    void CreateBullet() override { _weapon->BulletCreateEvent(BulletCreateUtils::CreateDefaultBullet(_weapon)); }

private:
    Ref<RGWeapon> _weapon;
};

// A ring of bullets that begins at the aim.
class CircularBulletCreator : public Behaviour, public IWeaponBulletCreator {
public:
    int bulletCount = 0;
    float initAngleOffset = 0;  // degrees from the aim to the first

    void WhenCreated() override {
        _weapon = Get<RGWeapon>();
        // The functions read the fields at each shot, so a changed count or offset holds from the
        // next ring on.
        _circularPattern = {[this] { return bulletCount; }, [this] { return initAngleOffset; },
                            [this](int, float currentAngle) { GenerateBullet(currentAngle); }};
    }
    void CreateBullet() override { _circularPattern.GenerateBullet(); }

private:
    void GenerateBullet(float currentAngle) {
        _weapon->BulletCreateEvent(BulletCreateUtils::CreateDefaultBullet(_weapon, Aimed(*_weapon, currentAngle)));
    }

    CircularBulletSync _circularPattern;
    Ref<RGWeapon> _weapon;
};

CLASS(OneShotBulletCreator, Behaviour) {}
CLASS(CircularBulletCreator, Behaviour) { FIELDS(bulletCount, initAngleOffset); }
