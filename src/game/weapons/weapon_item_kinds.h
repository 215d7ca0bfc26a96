// Weapon items that others talk to; the rest stands in the .cpp.
#pragma once

#include "game/weapons/weapon_item_base.h"

// Fires by itself: a moment when its weapon comes to the front, or as long as that stays there.
class WISwitchWeapon : public WeaponItemBase {
public:
    bool continuous = false;

    void MakeEffect(bool isSetup) override;
    void RemoveEffect() override;
    void OnReborn() override { Resume(); }
    void OnSwithWeapon(bool toFront, bool isPick);
    void OnRestoreEnergy() { Resume(); }

private:
    bool InFront();
    void Resume();
};

// Changes some of the bullets that its weapon fires.
class WIBulletModify : public WeaponItemBase {
public:
    float probability = 1;

    void MakeEffect(bool isSetup) override;
    void RemoveEffect() override;
    bool CanMakeBulletEffect();  // rolls
    void BulletEffect(Ref<Object> bullet);
    void MakeBulletEffect(Ref<Object> bullet);
    virtual void BulletMod(Ref<Object>) {}
};

// Of a bullet that decides for itself what such an item changes.
class ICustomWIBulletModifier {
public:
    virtual ~ICustomWIBulletModifier() = default;
    virtual void BulletMod(Ref<WIBulletModify> originModifier) = 0;
};
