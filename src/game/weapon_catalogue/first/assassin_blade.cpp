/*
 * Turns key presses into single slashes or charged runs, steered by animator flags. AttackStart
 * begins a hold, EveryFrame raises "max" once the charge is full, and the release sets atk_b and
 * ends the hold. Clip events then call back: Attack and Attack2 make a plain slash, Attack3 and
 * Attack4 charged ones, until MaxCounting has seen enough and resets everything. With auto attack,
 * EveryFrame does the releasing and MaxCounting the next press. Both kinds of slash end in Strike.
 */
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapons/charge.h"
#include "game/weapons/volleys.h"

// The Assassin's first weapon. A tap is one slash; a full charge buys a run of greater ones that carry her along. Its second record
// is theirs.
class GunInitAssassin : public RestsOnBack<RGWeapon>, public WeaponInterface, public ChargeWeaponInterface {
public:
    float max_hold_time = 1;          // seconds of a full charge
    int max_hold_force = 20;          // the push of each charged slash
    float max_hold_atk_speed = 1.5f;  // how much faster it is over
    int continuousCount = 3;          // charged slashes
    float holdSpeed = 1;
    Template reload_object;
    int master_skin_index = 0;     // in this skin the charged slashes are always critical ...
    Template master_sword_bullet;  // ... and look so
    float hold_time = 0;
    bool is_hold = false;
    int count = 0;  // charged slashes made so far
    bool is_master_skin = false;

    emWeaponType default_type() override { return emWeaponType::Sword; }
    bool IsHold() override { return true; }
    emChargeKind ChargeKind() override { return emChargeKind::Hold; }
    float ChargeTime() override { return max_hold_time; }
    float ChargeSoFar() override { return is_hold ? hold_time : 0; }
    void TakeCharge(float seconds) override;
    float GetMaxChargeTime() override { return max_hold_time; }
    void WhenStarted() override;
    void EveryFrame() override;
    void WhenDestroyed() override;
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return RGWeapon::TakesHeldKey() && !is_hold && !atk_b() && !hold_max(); }  // the last slashes are over
    void AttackStart() override;
    void AttackStop() override;
    void AttackKeyUp(bool manual) override;
    void StartUseWeapon() override;
    void StopWeapon() override;
    void OnReborn() override;

    void Attack() override { Slash(false); }
    void Attack2() { Slash(true); }
    void Attack3() { ChargedSlash(false); }
    void Attack4() { ChargedSlash(true); }

private:
    bool hold_max() { return anim->GetBool("max"); }
    void StateInitialize();
    void SetHold(bool on);
    void Slash(bool mirrored);
    void ChargedSlash(bool mirrored);
    void Strike(BulletInfo bullet, DamageInfo hit, bool mirrored, float speed);
    void MaxCounting();

    ChargeBar the_reload_object;
};

void GunInitAssassin::WhenStarted() {
    RGWeapon::WhenStarted();
    const BattleData& run = BattleData::data();
    // The two factors pull opposite ways with the same rate. At a rate of 2, fast alone gives 0.5,
    // slow alone 2, and both together 1.
    const float fast = run.CompareFactor(emBattleFactor::FastShooter) ? 1 / FactorSpeedRate() : 1;
    const float slow = run.CompareFactor(emBattleFactor::SlowShooter) ? FactorSpeedRate() : 1;
    ChangeAtk(fast * slow, 1, emChangeValueType::Multiply);
    if (run.HasBuff(emBuff::MasterContinuous)) ++continuousCount;
}

void GunInitAssassin::WhenDestroyed() {
    // The bar is shown at the holder's object, so it is taken down here rather than left to go
    // with the weapon.
    the_reload_object.Hide();
    RGWeapon::WhenDestroyed();
}

void GunInitAssassin::EveryFrame() {
    // Counting stops at a full charge, so what follows the second check runs once, in the frame
    // that crosses the limit. At a speed factor of 2 and a holdSpeed of 1, a charge of 1 second is
    // full after half a second.
    if (!is_hold || hold_time >= max_hold_time) return;
    hold_time += Time::Delta() * holdSpeed * _speedFactor;
    if (hold_time < max_hold_time) return;
    anim->SetBool("max", true);
    if (_autoAttack()) SetAttack(false, false);
}

// Sets the charge from outside. Unlike EveryFrame it can also take "max" back, when the given time
// is below the limit.
void GunInitAssassin::TakeCharge(float seconds) {
    if (!is_hold) return;
    hold_time = seconds;
    anim->SetBool("max", hold_time >= max_hold_time);
}

void GunInitAssassin::SetAttack(bool down, bool manual) {
    // A key that was let go is no longer held, whatever blocks the weapon.
    if (manual && !down) attackPressed = false;
    if (!activate) return;
    // A release counts only during a hold. A press by hand is ignored while one is going on, and
    // one that can't be paid for clears atk_b, so no slash stays pending.
    if (!down) {
        if (is_hold) AttackKeyUp(manual);
    } else if (!Affordable())
        SetAtkB(false);
    else if (!manual || !is_hold)
        AttackKeyDown(manual);
}

void GunInitAssassin::SetHold(bool on) {
    // The holder's speed changes only when the state does. A release ends the hold and
    // StateInitialize ends it again later, yet the bonus is taken back once. For this to balance,
    // is_hold must be set nowhere else.
    if (on != is_hold && controller) controller->attribute()->speed_rate += on ? atk_move_speed : -atk_move_speed;
    is_hold = on;
    anim->SetBool("hold", on);
    if (!on) the_reload_object.Hide();
}

void GunInitAssassin::StateInitialize() {
    SetHold(false);
    hold_time = 0;
    count = 0;
    SetAtkB(false);
    anim->SetBool("max", false);
}

void GunInitAssassin::AttackStart() {
    // While "max" is up, charged slashes may still be due; starting anew would wipe their count
    // and break off the run.
    if (hold_max()) return;
    StateInitialize();
    SetHold(true);
    // The length is the charge time divided by both rates that EveryFrame multiplies by, so bar
    // and charge fill together. Neither may be zero.
    the_reload_object.Show(reload_object, controller->object(), max_hold_time / _speedFactor / holdSpeed);
}

void GunInitAssassin::AttackKeyUp(bool manual) {
    // With auto attack, letting go of the key doesn't cut the charge short; EveryFrame releases it
    // when it is full.
    if (manual && _autoAttack()) return;
    AttackStop();
    ResetAttackCount();
    // For a tenth of a second SetAttack takes no new press or release.
    activate = false;
    CallLater("TurnActivate", .1f);
}

// The slash comes with the release.
void GunInitAssassin::AttackStop() {
    SetAtkB(true);
    SetHold(false);
}

void GunInitAssassin::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    is_master_skin = Hero() && Hero()->GetSkinIndex() == master_skin_index;
}

// Ends a charge without a slash: unlike a release, it leaves atk_b cleared.
void GunInitAssassin::StopWeapon() {
    attackPressed = false;
    Trigger("stop");
    StateInitialize();
}

void GunInitAssassin::OnReborn() {
    // A rebirth may fall into the short pause after a release, which would still block the weapon.
    activate = true;
    StateInitialize();
    RGWeapon::OnReborn();  // last: clockwork begins there
}

void GunInitAssassin::Slash(bool mirrored) {
    Strike(GetBulletInfo(), GetDamageInfo(), mirrored, 1);
    // One release buys one plain slash. A charged run keeps the flag until StateInitialize.
    SetAtkB(false);
}

void GunInitAssassin::ChargedSlash(bool mirrored) {
    const Template kind = is_master_skin ? master_sword_bullet : bullet();
    // The holder's own chance counts in both cases. With 5 of his own, the master skin makes it
    // 105.
    const int critical = controller->attribute()->critical + (is_master_skin ? 100 : criticalFinal2());
    controller->GetForce(object()->Right(), float(max_hold_force));
    Strike(GetBulletInfo().SetBullet(kind).SetBulletSize(bulletInfo2().size),
           GetDamageInfo().SetBullet(kind).SetDamage(damageFinal2()).SetCritic(critical), mirrored, max_hold_atk_speed);
    // This comes last, because it may reset the weapon and at once begin a new charge.
    MaxCounting();
}

void GunInitAssassin::Strike(BulletInfo bullet, DamageInfo hit, bool mirrored, float speed) {
    const Ref<Object> strike = Swing(*this, bullet, hit, mirrored);
    // A plain slash passes 1 and a charged one max_hold_atk_speed, so at 1.5 the latter plays half
    // as fast again.
    strike->Get<Animator>()->speed = weapon_speed * _speedFactor * speed;
    PrefabPool::Inst()->RemoveUsingObject(strike);  // others swing at their own pace
    BulletCreateEvent(strike);
    PlayAttackSound();
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunInitAssassin::MaxCounting() {
    // Slashes that come after "max" was cleared aren't counted. With continuousCount at 3, counts
    // 1 and 2 return here and the third ends the run.
    if (!hold_max() || ++count < continuousCount) return;
    StateInitialize();
    if (_autoAttack()) SetAttack(true, false);
}

CLASS(GunInitAssassin, RGWeapon) {
    FIELDS(max_hold_time, max_hold_force, max_hold_atk_speed, continuousCount, holdSpeed, reload_object, master_skin_index,
           master_sword_bullet);
    METHODS(Attack, Attack2, Attack3, Attack4);
    CLIP_EVENTS("Attack", "Attack2", "Attack3", "Attack4");
    // Charged slashes take their size, damage and critical chance from the second record, so it
    // has to exist.
    AT_LEAST(bulletsInfo, 2);
}
