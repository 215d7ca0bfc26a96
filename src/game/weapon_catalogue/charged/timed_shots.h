// Weapons that only decide when to fire. What they fire is up to the bullet creator beside them.
#pragma once

#include "game/weapons/charge.h"
#include "game/weapons/cool_down.h"

// Fires once when it is let go with a full charge, and not at all before.
class GunHoldOneShot : public RGWeapon, public WeaponInterface {
public:
    Sound clipHold;
    Template loadingPrefab;  // the bar
    float a_time = 0;        // seconds of charge so far
    float max_time = 1;
    float holdSpeed = 1;
    ChargeBar loadingGO;

    float ChargeTime() override { return max_time; }
    float ChargeSoFar() override { return a_time; }
    void TakeCharge(float seconds) override { a_time = std::min(seconds, max_time); }
    void EveryFrame() override;
    void WhenDestroyed() override;
    void AttackKeyUp(bool manual) override;
    void StopWeapon() override;
    void Attack() override;
};

// Fires once for a press, and then takes no other for a while.
class GunOneShotColdDown : public RGWeapon, public WeaponInterface {
public:
    bool needSetTriggerStart = false;
    float coldDown = 1;  // seconds from the press
    Event<void()> OnColdDownStart, OnColdDownFinished;
    bool isAttacked = false;  // since the last press that it took

    bool IsInColdDown() const { return attackStartTime.Within(coldDown); }
    bool IsColdDownOver() const { return attackStartTime.Past(coldDown); }
    void EveryFrame() override;
    void AttackKeyDown(bool manual) override;
    bool TakesHeldKey() override { return RGWeapon::TakesHeldKey() && !IsInColdDown(); }
    void StartUseWeapon() override;
    void Attack() override;
    void Attack2() { Attack(); }

private:
    CoolDown attackStartTime;
};
