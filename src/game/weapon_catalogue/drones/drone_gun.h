// In the hand a plain gun; put on the back, it flies off as a drone and fights by itself.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

class Gun017Child;

class Gun017 : public RGWeapon, public WeaponInterface {
public:
    Ref<Gun017Child> fin_funnel;

    emWeaponType default_type() override { return emWeaponType::Strange; }
    void WhenCreated() override;
    void DropWeapon(int target_layer) override;
    void SetWeaponBack(Ref<Object> parent) override;
    void SetWeaponFront(Ref<Object> parent, int target_layer) override;

    void Attack() override;
    virtual void ShowSelf();  // docks the drone
    virtual void HideSelf();  // launches it
    // For holders that aren't a hero's hand.
    void ShowSelfManually() { ShowSelf(); }
    void HideSelfManually() { HideSelf(); }

private:
    void ShowGun(bool on);
};
