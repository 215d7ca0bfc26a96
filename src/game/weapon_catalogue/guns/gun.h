// The plain gun: one shot where its holder aims.
#pragma once

#include "game/weapons/weapon.h"

class Gun001 : public RGWeapon, public WeaponInterface {
public:
    bool has_trail = false;               // its bullets draw a streak
    bool need_set_trigger_start = false;  // its animator has something to show when it comes to the front

    void WhenCreated() override;
    void StartUseWeapon() override;
    void Attack() override;
    void Attack2() { Attack(); }
    void CreateBullet(float speed, float angle);  // the angle as for a holder who faces right
};
