// Guns that fire several bullets at once, each a little faster or slower than the others.
#pragma once

#include "game/weapons/weapon.h"

// In an even fan.
class Gun002 : public RGWeapon, public WeaponInterface {
public:
    float speed_correction = 0;  // units a second, up to so much more or less
    int multiCount = 3;
    int angle = 15;  // degrees between two neighbours

    emWeaponType default_type() override { return emWeaponType::ShotGun; }
    void OnTypicalChange() override;
    void Attack() override;
    virtual void CreateBullet(int i);
};
