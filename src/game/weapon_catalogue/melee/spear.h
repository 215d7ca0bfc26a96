// The plain spear: each thrust pulls its holder along.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

class Gun015 : public RGWeapon, public WeaponInterface {
public:
    int force = 10;  // of the lunge

    emWeaponType default_type() override { return emWeaponType::Spear; }
    void Attack() override;
};

// A thrust with one of the weapon's records, and all that follows it: sound, events and payment.
// It ends the attack when the energy is too little for another.
void ThrustAndPay(RGWeapon& weapon, int record, int force);
