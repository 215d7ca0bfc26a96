// Staffs cast their shots from where they are held, not from a muzzle.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

// What is raised when it comes to the front: its animator hears "start".
class Staff : public RGWeapon, public WeaponInterface {
public:
    emWeaponType default_type() override { return emWeaponType::Staff; }
    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        Trigger("start");
    }
};

// A staff that casts a fan of shots from above its holder's hand.
class Gun012 : public Staff {
public:
    float speed_correction = 0;  // units a second by which a shot may be faster or slower
    int multiCount = 3;
    int angle = 15;  // degrees between two neighbours; an even number of them leans to one side

    void WhenStarted() override;
    void OnTypicalChange() override;
    void Attack() override;
};
