/*
 * Counts the charge of a held weapon, shows it as a bar and clears it at a revival or destruction.
 * The bar plays its own clip for a given time, so it must be started with the time that Charge
 * will still need.
 */
#include "game/weapons/charge.h"

#include "game/weapon_catalogue/charged/reload_clip.h"

void ChargeBar::Show(const Template& bar, const Ref<Object>& over, float seconds) {
    // Comes before the check, so the old bar goes even if no new one can be shown.
    Hide();
    if (!bar || !over) return;
    shown = Clone(bar, over);
    Restart(seconds);
}
void ChargeBar::Restart(float seconds) {
    if (shown) shown->Get<ReloadClip>()->PlayReloadAnim(seconds);
}
void ChargeBar::Hide() {
    if (shown) Destroy(shown);
    shown = {};
}

void ChargeWeapon::SetAttack(bool down, bool manual) {
    RGWeapon::SetAttack(down, manual);
    if (manual) attackPressed = down;
}

void ChargeWeapon::OnReborn() {
    RGWeapon::OnReborn();
    ForgetCharge();
    activate = true;
}

void ChargeWeapon::WhenDestroyed() {
    ForgetCharge();
    RGWeapon::WhenDestroyed();
}

void ChargeWeapon::ForgetCharge() {
    the_reload_obj.Hide();
    a_time = 0;
}

// Tells of the full charge once: with 2 seconds needed, a step from 1.99 to 2.01 returns true, and
// the next call false.
bool ChargeWeapon::Charge() {
    if (Full()) return false;
    a_time += Time::Delta() * holdSpeed * _speedFactor;
    return Full();
}

void ChargeWeapon::ShowBar() {
    // Divides by the rates that Charge multiplies by: from 0.5 of 2 seconds, at a holdSpeed of 1.5
    // and a factor of 1, the bar takes 1 second.
    if (controller) the_reload_obj.Show(reload_obj, controller->object(), (max_time - a_time) / holdSpeed / _speedFactor);
}

void ChargeWeapon::PauseAfterRelease(std::string_view then, float seconds) {
    activate = false;
    // An older call of that name would end the new pause too early.
    CancelCalls(then);
    CallLater(then, seconds);
}

void ChargeKeyProcessor::OnKeyUp() {
    // Asked before the reset, because the answer comes from startTime.
    if (IsHoldComplete()) onHoldMax();
    startTime.reset();
}

float ChargeKeyProcessor::CurrentProgress() const {
    return startTime ? std::clamp(float(Time::Now() - *startTime) / hold_time, 0.f, 1.f) : std::numeric_limits<float>::quiet_NaN();
}

CLASS(ChargeWeapon, RGWeapon) { FIELDS(max_time, holdSpeed, reload_obj, clip_hold); }
