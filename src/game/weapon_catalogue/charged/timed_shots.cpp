#include "game/weapon_catalogue/charged/timed_shots.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/animator_states.h"
#include "game/weapons/bullet_creators.h"
#include "game/weapons/volleys.h"
#include "game/weapons/weapon_state_listener.h"

static void FireCreator(RGWeapon& weapon) {
    weapon.Get<IWeaponBulletCreator>()->CreateBullet();
    weapon.AfterBulletCreateEvent();
    weapon.MakeConsume();
    weapon.PlayAttackSound();
    weapon.AfterAttackEvent();
}

void GunHoldOneShot::EveryFrame() {
    if (a_time > max_time || !atk_b()) return;
    a_time += Time::Delta() * _speedFactor * holdSpeed;
    if (loadingGO || a_time <= .2f * max_time) return;
    loadingGO.Show(loadingPrefab, controller->object(), (max_time - a_time) / holdSpeed / _speedFactor);
    PlaySound(clipHold);
}

void GunHoldOneShot::AttackKeyUp(bool manual) {
    RGWeapon::AttackKeyUp(manual);
    if (a_time >= max_time)
        Trigger("atk_t");
    else if (a_time > 0)
        Refuse();
    a_time = 0;
    loadingGO.Hide();
}

void GunHoldOneShot::StopWeapon() {
    RGWeapon::StopWeapon();
    a_time = 0;
    loadingGO.Hide();
}

void GunHoldOneShot::WhenDestroyed() {
    loadingGO.Hide();
    RGWeapon::WhenDestroyed();
}

void GunHoldOneShot::Attack() {
    AddAttackCount();
    FireCreator(*this);
}

void GunOneShotColdDown::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    if (needSetTriggerStart) Trigger("start");
}

void GunOneShotColdDown::AttackKeyDown(bool manual) {
    if (IsInColdDown()) return;
    RGWeapon::AttackKeyDown(manual);
    isAttacked = false;  // a key that stays down presses again in the frame in which the weapon is ready
    attackStartTime.Begin();
}

void GunOneShotColdDown::Attack() {
    if (isAttacked && IsInColdDown()) return;
    if (!attackStartTime) attackStartTime.Begin();
    AddAttackCount();
    const Ref<WeaponStateListener> listener = Get<WeaponStateListener>();
    if (listener) listener->OnWeaponAttackStart();
    FireCreator(*this);
    // The release finds no attack to end, so the holder gets its pace back here.
    AttackStop();
    SetGrey(true);
    OnColdDownStart();
    if (listener) listener->OnWeaponAttackFinished();
    isAttacked = true;
}

void GunOneShotColdDown::EveryFrame() {
    if (!IsColdDownOver()) return;
    isAttacked = false;
    attackStartTime.Clear();
    SetGrey(false);
    OnColdDownFinished();
}

// A part that stores up a fan of shots while its weapon attacks, and lets it go when the attack ends.
class DrOrrinAttackListener : public Behaviour, public IStateEnterListener, public IStateExitListener {
public:
    Ref<SpriteRenderer> lightningSprite;  // glows while the fan is ready
    float angle = 15;                     // degrees between two neighbours
    int bulletIndex = 0;                  // which of the weapon's records it fires
    std::string attackStateName;
    int bulletCount = 0;
    float stayDuration = 0;  // seconds of attack until the fan is ready
    emBuff countEnhanceBuff = emBuff::None;
    int extraBulletCount = 0;  // for those who have that talent

    bool canTrigger() const { return enterTime.Past(stayDuration); }
    int ActualBulletCount() const;
    void WhenStarted() override { lightningSprite->SetEnabled(false); }
    void WhenDisabled() override { enterTime.Clear(); }  // hidden in the middle of an attack, it never hears of its end
    void EveryFrame() override { lightningSprite->SetEnabled(canTrigger()); }
    std::string EnterStateName() override { return attackStateName; }
    std::string ExitStateName() override { return attackStateName; }
    void OnStateEnter() override { enterTime.Begin(); }
    void OnStateExit() override;

private:
    CoolDown enterTime;
};

int DrOrrinAttackListener::ActualBulletCount() const {
    const bool talented = countEnhanceBuff != emBuff::None && BattleData::data().HasBuff(countEnhanceBuff);
    return bulletCount + (talented ? extraBulletCount : 0);
}

void DrOrrinAttackListener::OnStateExit() {
    const bool ready = canTrigger();
    enterTime.Clear();
    RGWeapon& weapon = *Get<RGWeapon>();
    // The attack also ends when the weapon is dropped.
    if (!ready || !weapon.controller) return;
    weapon.MakeConsume();
    const int count = ActualBulletCount();
    for (int i = 0; i < count; ++i) {
        const BulletInfo shot = weapon.GetBulletInfo(bulletIndex).SetAngle(weapon.fixedAngle() + FanAngle(i, count, angle));
        Shoot(weapon, shot, weapon.GetDamageInfo(bulletIndex));
    }
}

CLASS(GunHoldOneShot, RGWeapon) {
    FIELDS(clipHold, loadingPrefab, max_time, holdSpeed);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(GunOneShotColdDown, RGWeapon) {
    FIELDS(needSetTriggerStart, coldDown);
    METHODS(Attack, Attack2);
    CLIP_EVENTS("Attack");
}
CLASS(DrOrrinAttackListener, Behaviour) {
    FIELDS(lightningSprite, angle, bulletIndex, attackStateName, bulletCount, stayDuration, countEnhanceBuff, extraBulletCount);
    AT_LEAST(bulletsInfo, 2);
}
