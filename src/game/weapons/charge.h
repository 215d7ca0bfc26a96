// Weapons that grow stronger while the button is held, and strike when it is let go.
#pragma once

#include "game/weapons/weapon.h"

class ChargeWeaponInterface {
public:
    virtual ~ChargeWeaponInterface() = default;
    virtual float GetMaxChargeTime() = 0;  // seconds to hold the button for a full charge
};

// A weapon that announces its bullet when the charge begins, and lets it fly later.
class IDelayReleaseWeapon {
public:
    virtual ~IDelayReleaseWeapon() = default;
    Event<void(Ref<Object> bullet)> onDelayedBulletRelease;
};

// The bar that fills over whoever charges.
class ChargeBar {
public:
    void Show(const Template& bar, const Ref<Object>& over, float seconds);  // in place of the one it shows
    void Restart(float seconds);
    void Hide();
    explicit operator bool() const { return bool(shown); }

private:
    Ref<Object> shown;
};

// What most charged weapons share. A subclass calls Charge in every frame in which it is held, ShowBar when the player shall see
// that, and fires from AttackStop or AttackKeyUp. One that holds more than the bar overrides ForgetCharge.
class ChargeWeapon : public RGWeapon, public ChargeWeaponInterface {
public:
    float a_time = 0;     // seconds of charge so far
    float max_time = 2;   // of a full one
    float holdSpeed = 1;  // seconds of charge in each second
    Template reload_obj;  // the bar
    Sound clip_hold;      // heard when the charge begins
    ChargeBar the_reload_obj;

    float GetMaxChargeTime() override { return max_time; }
    float ChargeTime() override { return max_time; }
    float ChargeSoFar() override { return a_time; }
    void TakeCharge(float seconds) override { a_time = std::min(seconds, max_time); }
    bool IsHold() override { return true; }
    void SetAttack(bool down, bool manual) override;  // remembers a press that was refused
    void OnReborn() override;
    void WhenDestroyed() override;

    float Charged() const { return a_time / max_time; }  // 1 when full; the last frame may carry it beyond
    bool Full() const { return a_time >= max_time; }

protected:
    bool Charge();   // by one frame; true in the one in which it becomes full
    void ShowBar();  // it is full when the charge is
    void PauseAfterRelease(std::string_view then = "TurnActivate", float seconds = .1f);
    virtual void ForgetCharge();  // at a revival, and when the weapon is destroyed
};

// A key that does something when it is let go after a long press.
class ChargeKeyProcessor {
public:
    ChargeKeyProcessor(float holdTime, std::function<void()> held) : hold_time(holdTime) { onHoldMax.Add(std::move(held)); }
    Event<void()> onHoldMax;

    void OnKeyDown() { startTime = Time::Now(); }
    void OnKeyUp();
    float HoldTime() const { return hold_time; }
    float CurrentProgress() const;  // 0 to 1; no number while the key is up
    bool IsHoldComplete() const { return startTime && Time::Now() - *startTime >= hold_time; }
    bool IsHolding() const { return startTime && !IsHoldComplete(); }

private:
    float hold_time;
    std::optional<double> startTime;
};
