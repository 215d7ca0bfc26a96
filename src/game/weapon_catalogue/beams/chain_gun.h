// While the key is held, a chain of lightning hangs at its gun point. The chain finds its targets, and has each round of hits paid.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

class GunChain : public RGWeapon, public WeaponInterface {
public:
    int reflectCount = 0;     // how often it jumps on
    int multiCount = 1;       // links from the weapon
    bool justAttack = false;  // an attack has begun a moment ago

    emWeaponType default_type() override { return emWeaponType::Laser; }
    bool IsHold() override { return true; }
    void AttackStart() override;
    void AttackStop() override;
    void MakeConsume() override;
    void OnWeaponSpeedChanged() override;
    void OnTypicalChange() override;
    void Attack() override {}

private:
    Routine EndJustAttack();
    BulletInfo ChainRecord();
    float Interval() { return bullet_speed() / _speedFactor; }  // a chain's speed is the seconds between two hits
};
