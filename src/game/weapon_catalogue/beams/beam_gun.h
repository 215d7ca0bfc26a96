// A gun whose beam burns for as long as it is held. The beam hangs from its muzzle and makes it pay at every hit.
// The speed of its record is the time between two hits.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

class Gun003 : public RGWeapon, public WeaponInterface {
public:
    int reflectCount = 0;    // walls that the beam bounces off
    float holdSpeed = 1;     // how fast it grows
    bool has_burnt = false;  // its beam, which takes a moment until it hurts

    emWeaponType default_type() override { return emWeaponType::Laser; }
    bool IsHold() override { return true; }
    void SetAttack(bool down, bool manual) override;
    void AttackStart() override;
    void AttackStop() override;
    void MakeConsume() override {
        has_burnt = true;
        RGWeapon::MakeConsume();
    }
    void StopWeapon() override;
    void OnWeaponSpeedChanged() override;
    void OnTypicalChange() override;
    void Attack() override {}

    BulletInfo WeaponBulletInfo() { return GetBulletInfo(0).SetReflectCount(reflectCount); }
    DamageInfo WeaponDamageInfo() { return GetDamageInfo(0).SetDamageInterval(bullet_speed()); }
    void DestroyLaserChild();  // at once
    void EndLaserChild();      // they fade
};
