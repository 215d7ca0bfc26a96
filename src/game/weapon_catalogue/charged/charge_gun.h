// A gun that gathers its shot at the muzzle while it is held. A release fires a fan, or a row of shots one after the other;
// the weaker the charge, the fewer. Its records: the shot of a mere tap, and what a full charge adds to it.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/charge.h"

class Gun007 : public ChargeWeapon, public WeaponInterface, public IDelayReleaseWeapon {
public:
    Sound clip_big;            // of a large shot
    Ref<Object> the_bullet;    // grows at the muzzle, and never flies itself
    int multiCount = 3;        // shots in a full fan; with 0 it fires one, and only when it is full
    int continuousCount = 1;   // shots in a full row
    float a_interval = .222f;  // seconds between those; 0 for a fan
    int angle = 15;            // degrees between two neighbours in the fan
    float inactiveTime = .1f;  // seconds of rest after the last shot

    bool is_shotgun_type() const { return a_interval == 0; }
    emWeaponType default_type() override { return emWeaponType::Hold; }
    emChargeKind ChargeKind() override { return emChargeKind::Charge; }
    void EveryFrame() override;
    void AttackStart() override;
    void AttackStop() override;
    void StartUseWeapon() override;
    void StopWeapon() override;
    void MakeConsume() override { SpendOrRefuse(); }
    std::array<std::string, 4> texts() override { return RangeTexts(); }
    void Attack() override;

private:
    Routine CreateBullet(float percentage);
    int ShotsOf(float percentage) const;
    DamageInfo HitOf(float percentage);
    float SizeOf(float percentage) { return bulletSize() + bulletInfo2().size * percentage; }
    Ref<Object> Fire(Vec2 from, float direction, float percentage);
    void RemovePreview();
    void ForgetCharge() override;
};
