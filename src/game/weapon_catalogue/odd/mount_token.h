// Stands in a rider's hand for a weapon that is fixed to the mount, so that the usual buttons reach that one. Nobody sees it.
#pragma once

#include "game/weapons/weapon.h"

class GunMount : public RGWeapon {
public:
    Ref<RGWeapon> linkWeapon;

    void SetLinkWeapon(Ref<RGWeapon> weapon);
    void WhenCreated() override;
    void WhenStarted() override;
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return linkWeapon && linkWeapon->TakesHeldKey(); }
    void StopWeapon() override;
    void OnWeaponSpeedChanged() override;
    void OnReborn() override;
};
