// Some weapons leave their bullets to a creator beside them: one at the aim, or a ring around it.
#pragma once

#include "game/game.h"

class RGWeapon;

class IWeaponBulletCreator {
public:
    virtual ~IWeaponBulletCreator() = default;
    virtual void CreateBullet() = 0;
};

// A bullet of the weapon's first record. The weapon has a holder; its events aren't told.
struct BulletCreateUtils {
    static Ref<Object> CreateDefaultBullet(const Ref<RGWeapon>& weapon);  // at the aim, within its spread
    static Ref<Object> CreateDefaultBullet(const Ref<RGWeapon>& weapon, float currentAngle);
};

// A ring in steps of whole degrees: seven leave a wider gap between the last and the first.
class CircularBulletSync {
public:
    using IntegerGetter = std::function<int()>;
    using FloatGetter = std::function<float()>;
    using CircularGenerateBullet = std::function<void(int index, float currentAngle)>;

    IntegerGetter BulletCountGetter;
    FloatGetter InitAngleOffsetGetter;
    CircularGenerateBullet OnBulletGenerate;

    void GenerateBullet() const;
};
