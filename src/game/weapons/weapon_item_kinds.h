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
