// Guns that fire several pellets at once, each a little faster or slower than the others.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

// A shotgun whose pellets leave in an even fan. A subclass overrides CreateBullet, which Attack calls once for each pellet.
class Gun002 : public RGWeapon, public WeaponInterface {
public:
    float speed_correction = 0;  // units a second by which a pellet may be faster or slower
    int multiCount = 3;          // pellets in one shot
    int angle = 15;              // degrees between two neighbours

    emWeaponType default_type() override { return emWeaponType::ShotGun; }
    void OnTypicalChange() override;
    void Attack() override;
    virtual void CreateBullet(int i);  // counted from 0, from the fan's lower edge
};
