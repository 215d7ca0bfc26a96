// Bows: a press lays an arrow on the string, and the longer it is drawn the harder it flies.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/charge.h"

class RGBullet;

// Its records: the arrow of a mere tap, and what a full draw adds to it.
// A subclass nocks in AttackStart, between Draw and its events, and shoots in AttackStop, after Slacken.
class DrawnBow : public ChargeWeapon, public WeaponInterface, public IDelayReleaseWeapon {
public:
    Sprite s_ide, s_atk;     // at rest and drawn; without them its picture, and the one that adds "_drawn" to that name
    Ref<Object> the_bullet;  // on the string

    emWeaponType default_type() override { return emWeaponType::Bow; }
    void WhenCreated() override;
    void EveryFrame() override;  // draws, and lets go of a full draw when it attacks by itself
    void AttackKeyUp(bool manual) override;
    void MakeConsume() override { SpendOrRefuse(); }
    std::array<std::string, 4> texts() override { return RangeTexts(); }
    void TurnActivatex();

protected:
    void Draw();     // the attack begins
    void Slacken();  // the attack ends
    void ForgetCharge() override;
};

// The plain bow. The draw also makes its arrow faster.
class Gun005 : public DrawnBow {
public:
    emChargeKind ChargeKind() override { return emChargeKind::Charge; }
    void EveryFrame() override;
    void AttackStart() override;
    void AttackStop() override;
    BulletInfo GetBulletInfo(int index) override;
    void Attack() override;
};
