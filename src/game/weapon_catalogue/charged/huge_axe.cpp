/*
 * Tells a tap from a held attack by how far holdTime has run. HoldStart sets it to 0 and
 * EveryFrame advances it through TakeCharge; past a fifth of maxTime the axe's own picture is
 * hidden and a copy grows in its place. AttackStop then triggers the swing or the throw.
 * HoldAtkStart launches the copy with values that depend on the charge, and HoldAtkFinish shows
 * the axe again. While reloadGO and bulletGO are set, a throw is being prepared.
 */
#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/charged/bow.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapon_catalogue/thrown/throw_angle.h"
#include "game/weapons/volleys.h"

// A tap swings it. Held, it makes way for a copy of itself that grows, and is thrown at the release.
// Its bullets: the swing, the smallest throw, and the largest.
class GunHugeAxe : public RestsOnBack<RGWeapon>, public WeaponInterface, public ChargeWeaponInterface, public IDelayReleaseWeapon {
public:
    float maxTime = 1;  // seconds of a full charge
    Sound holdClip;
    float holdSpeed = 1;
    Template reloadPrefab;
    ChargeBar reloadGO;             // as long as it is there, a throw is being prepared
    std::optional<float> holdTime;  // of the charge that runs
    Ref<Object> bulletGO;           // the copy
    bool triggerHoldAtk = false;    // the throw has been asked for

    emWeaponType default_type() override { return emWeaponType::Sword; }
    bool IsHold() override { return true; }
    float GetMaxChargeTime() override { return maxTime; }
    float ChargeTime() override { return maxTime; }
    float ChargeSoFar() override { return holdTime.value_or(0); }
    void TakeCharge(float seconds) override;
    void EveryFrame() override;
    void WhenDestroyed() override {
        reloadGO.Hide();
        RGWeapon::WhenDestroyed();
    }
    void AttackKeyDown(bool) override {
        RGWeapon::AttackStart();
        anim->ResetTrigger("hold_atk");
    }
    void AttackStop() override;
    void StopWeapon() override;
    std::array<std::string, 4> texts() override;

    // Its clips call these.
    void Attack() override { CreateBullet(false); }
    virtual void Attack2() { CreateBullet(true); }
    void HoldStart() { holdTime = 0; }
    void HoldAtkStart();
    void HoldAtkFinish() { PictureRenderer()->SetEnabled(true); }

    bool isHolding() const { return holdTime && *holdTime > TapTime() && *holdTime <= maxTime; }
    // With a maxTime of 1, a charge of .6 gives .4 / .8, which is .5.
    float progress() const { return Clamp01((holdTime.value_or(0) - .2f) / (maxTime - .2f)); }

private:
    float TapTime() const { return .2f * maxTime; }
    // Runs from record 1 at no progress to record 2 at full progress: 10 and 20 give 15 at .5.
    template <class Number> float ByCharge(Number BulletInfoInspector::*number) const {
        return Lerp(float(bulletsInfo.at(1).*number), float(bulletsInfo.at(2).*number), progress());
    }
    void CreateBullet(bool reverse);
    void NormalAtk();
    void HoldAtk();
    void EnLargeStart();
    void Launch(RGBullet& copy, float direction);
};

void GunHugeAxe::EveryFrame() {
    if (!holdTime || !controller) return;
    if (*holdTime < maxTime) TakeCharge(*holdTime + Time::Delta() * _speedFactor * holdSpeed);
    // triggerHoldAtk stays set until the throw is made, so that the frames in between do not ask
    // for it again.
    if (*holdTime >= maxTime && _autoAttack() && !triggerHoldAtk) HoldAtk();
}

void GunHugeAxe::TakeCharge(float seconds) {
    if (!holdTime || !controller) return;
    *holdTime = reloadGO ? std::max(seconds, TapTime()) : seconds;  // what has grown is thrown
    if (!reloadGO && seconds > TapTime()) {
        // EveryFrame charges faster by both factors, so the bar needs the real time left: from .25
        // to 1 at a holdSpeed of 1.5 and a _speedFactor of 1 takes .5 seconds.
        reloadGO.Show(reloadPrefab, controller->object(), (maxTime - seconds) / holdSpeed / _speedFactor);
        PlaySound(holdClip);
        EnLargeStart();
    }
    if (isHolding() && bulletGO) bulletGO->SetLocalScale(ByCharge(&BulletInfoInspector::size));
}

void GunHugeAxe::EnLargeStart() {
    PictureRenderer()->SetEnabled(false);
    bulletGO = Nock(bulletsInfo.at(1).bulletProto, object()->Child(0));
    bulletGO->SetLocalScale(1);
    bulletGO->SetLocalRotation({});
    BulletCreateEvent(bulletGO);
    AfterBulletCreateEvent();
}

void GunHugeAxe::AttackStop() {
    // With auto attack EveryFrame asks for the throw, and the release chooses nothing.
    if (!_autoAttack()) {
        // No charge yet also counts as a tap. With a maxTime of 1, .15 seconds swing and .3 throw.
        if (!holdTime || *holdTime < TapTime())
            NormalAtk();
        else if (atk_b())
            HoldAtk();
    }
    // Has to follow the choice above, which still asks atk_b().
    RGWeapon::AttackStop();
}

void GunHugeAxe::NormalAtk() {
    Trigger("atk");
    // Stops the charge, so that EveryFrame cannot grow a copy during the swing.
    holdTime.reset();
}

void GunHugeAxe::HoldAtk() {
    Trigger("hold_atk");
    triggerHoldAtk = true;
}

void GunHugeAxe::StopWeapon() {
    RGWeapon::StopWeapon();
    // Nothing is left for its clips to do on a back or on the floor.
    anim->ResetTrigger("atk");
    anim->ResetTrigger("hold_atk");
    // A copy that has begun to grow is thrown even now. Without one this returns at once.
    HoldAtkStart();
    // The clip that would show the axe again may be cut short, and the axe would stay hidden.
    HoldAtkFinish();
    // Covers a charge too short for a copy, which HoldAtkStart leaves running.
    holdTime.reset();
}

void GunHugeAxe::CreateBullet(bool reverse) {
    const Ref<Object> strike = Swing(*this, GetBulletInfo(0), GetDamageInfo(0), reverse);
    PlayAttackSound();
    BulletCreateEvent(strike);
    AfterBulletCreateEvent();
    AfterAttackEvent();
    onDelayedBulletRelease(strike);
    MakeConsume();
}

void GunHugeAxe::HoldAtkStart() {
    if (!reloadGO || !bulletGO) return;
    const float direction = DrawSpread(*this) + ThrowAngle(*this);
    Launch(*bulletGO->Get<RGBullet>(), direction);
    onDelayedBulletRelease(bulletGO);
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
    // Running out of energy may just have asked for this very throw once more.
    anim->ResetTrigger("hold_atk");
    triggerHoldAtk = false;
    // Cleared only after Launch, which reads progress() from it for speed and damage.
    holdTime.reset();
    bulletGO = {};
    reloadGO.Hide();
}

void GunHugeAxe::Launch(RGBullet& copy, float direction) {
    BulletInfo info = bulletsInfo.at(1).GetBulletInfo().SetSourceObject(controller->object()).SetSourceWeapon(Ref<RGWeapon>(this));
    info.speed = ByCharge(&BulletInfoInspector::speed);
    info.camp = controller->camp();
    // Fractions are cut off: damages of 10 and 15 give 12 at half progress.
    DamageInfo hit = GetDamageInfo(1).SetOwnDamage(int(ByCharge(&BulletInfoInspector::damage)));
    hit.critic = int(ByCharge(&BulletInfoInspector::critic)) + controller->attribute()->critical;
    // Piercing does not grow with the charge. It jumps to that of record 2 at the very end, and
    // until then stays that of record 1.
    if (progress() > .99f) hit.throughCount = bulletsInfo.at(2).throughCount;

    // Read before the copy changes its parent, and set again below. The height takes the sign of
    // the facing, so a size of 1.5 becomes 1.5 by -1.5 on the left.
    const float size = bulletGO->LocalScale().x, facing = float(controller->facing());
    copy.UpdateInfo(info, hit);
    bulletGO->SetParent(Hits::TempObjects());
    bulletGO->SetAngle(direction);
    bulletGO->SetLocalScale({size, size * facing});
    LeaveMuzzle(bulletGO, controller->object());
    // The spin follows the facing whatever sign it had: 10 or -10 becomes -10 to the right and 10
    // to the left.
    copy.rotate_angle = -controller->facing() * std::abs(copy.rotate_angle);
    copy.SetAwakeTrue();
}

std::array<std::string, 4> GunHugeAxe::texts() {
    return {RangeText(damageFinal(), GetDamageInfo(2).damage), GetDescConsume(), RangeText(criticalFinal(), bulletsInfo.at(2).critic),
            GetDescDeviation()};
}

CLASS(GunHugeAxe, RGWeapon) {
    FIELDS(maxTime, holdClip, holdSpeed, reloadPrefab);
    METHODS(Attack, Attack2, HoldStart, HoldAtkStart, HoldAtkFinish);
    CLIP_EVENTS("Attack", "HoldStart", "HoldAtkStart", "HoldAtkFinish");
    // The swing reads record 0, and a throw blends records 1 and 2.
    AT_LEAST(bulletsInfo, 3);
}
