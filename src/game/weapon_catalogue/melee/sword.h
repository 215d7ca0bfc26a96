// The plain blade: each swing is one strike around the hand.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/melee/melee.h"

class Gun006 : public RestsOnBack<RGWeapon>, public WeaponInterface {
public:
    bool sword_reverse = false;  // swings upwards first

    emWeaponType default_type() override { return emWeaponType::Sword; }
    void WhenStarted() override;
    void StartUseWeapon() override;
    void StopWeapon() override;
    void Attack() override;
    virtual void Attack2();
    virtual void CreateBullet(bool reverse);
};
