// A blade so heavy that it only swings after a full charge. Its clips call OnAtk at the release, and Attack where the swing hits.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/charge.h"

class GunHoldSword : public ChargeWeapon, public WeaponInterface {
public:
    bool hold = false;  // the bar of this charge has been shown

    GunHoldSword() { max_time = .8f; }
    emWeaponType default_type() override { return emWeaponType::Sword; }
    emChargeKind ChargeKind() override { return emChargeKind::Hold; }
    void EveryFrame() override;
    void SetAttack(bool down, bool manual) override { RGWeapon::SetAttack(down, manual); }
    void AttackStop() override;
    void StopWeapon() override;
    void MakeConsume() override { SpendAnyway(); }

    void Attack() override;
    virtual void HoldMax() {}  // the charge has become full
    virtual void OnAtk();      // swings if it is full, else refuses

protected:
    void HideBar();
    void ForgetCharge() override;
};
