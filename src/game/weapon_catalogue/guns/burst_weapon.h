// Guns that fire several shots, one after the other, for one attack.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

// A burst keeps its length when a talent or an item adds a shot: the shots move closer together. A subclass fires it from Attack.
class BurstWeapon : public RGWeapon {
public:
    int continuousCount = 3;  // shots in one burst
    float delay = .1f;        // seconds between two of them
    float delayTotal = 0;     // seconds from the first to the last

    emWeaponType default_type() override { return emWeaponType::Gun; }
    void WhenCreated() override;
    void OnTypicalChange() override;
    void CalculateTotalTime() { delayTotal = delay * float(continuousCount - 1); }
    void ResetShootInterval();
};

// The plain burst gun. Its later shots follow its holder's aim.
class Gun008 : public BurstWeapon, public WeaponInterface {
public:
    void Attack() override;

private:
    Routine Burst(int count);
};
