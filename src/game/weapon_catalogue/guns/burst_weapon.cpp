/*
 * Spreads the shots of one attack over time with a coroutine. Attack starts it and pays at once
 * for the whole burst, while the shots follow with a pause between them. The length of a burst is
 * fixed at creation, and OnTypicalChange divides that length anew among the shots.
 */
#include "game/weapon_catalogue/guns/burst_weapon.h"

#include "game/bullets/muzzle.h"
#include "game/weapons/hand.h"
#include "game/weapons/volleys.h"

void BurstWeapon::WhenCreated() {
    RGWeapon::WhenCreated();
    CalculateTotalTime();
}

void BurstWeapon::OnTypicalChange() {
    RGWeapon::OnTypicalChange();
    ResetShootInterval();
}

void BurstWeapon::ResetShootInterval() {
    // Three shots at .1 last .2 seconds; with five the pause becomes .2 / 4 = .05. A single shot
    // has no pause, and the division would be by zero.
    if (continuousCount > 1) delay = delayTotal / float(continuousCount - 1);
}

void Gun008::Attack() {
    StartRoutine(Burst(continuousCount));
    MakeConsume();
    AfterAttackEvent();
}

Routine Gun008::Burst(int count) {
    // Copied, so that a change of delay doesn't alter a burst already running.
    const float pause = delay;
    // The holder may be gone after a wait; the rest of the burst is then dropped.
    for (int i = 0; i < count && controller; ++i) {
        PlayAttackSound();
        Shoot(*this, GetBulletInfo(0), GetDamageInfo(0));  // aimed with its holder
        if (i + 1 < count) co_await Seconds{pause};
    }
    AfterBulletCreateEvent();
}

// A burst gun with two barrels, whose shots bounce off walls.
class GunNext4 : public BurstWeapon, public WeaponInterface {
public:
    int reflectCount = 0;
    std::array<Ref<Object>, 2> gunPoints;

    void WhenCreated() override {
        BurstWeapon::WhenCreated();
        gunPoints = {gun_point, Find("w/gun_point2")};
    }
    void Attack() override {
        StartRoutine(CreatingBullet(continuousCount));
        MakeConsume();
        AfterAttackEvent();
    }
    void CreateBullet();  // one from each barrel

private:
    Routine CreatingBullet(int totalCount);
};

Routine GunNext4::CreatingBullet(int totalCount) {
    const float pause = delay;
    for (int i = 0; i < totalCount && controller; ++i) {
        CreateBullet();
        if (i + 1 < totalCount) co_await Seconds{pause};
    }
}

void GunNext4::CreateBullet() {
    // Both barrels fire at each step, so a burst of 3 makes six shots.
    for (const Ref<Object>& barrel : gunPoints) {
        BulletInfo shot = GetBulletInfo(0).SetReflectCount(reflectCount);
        if (barrel != gun_point && object()->GetInParents<RGBaseHand>()) shot = LeaveMuzzle(shot, barrel->Position());
        Shoot(*this, shot, GetDamageInfo(0));
        PlayAttackSound();
    }
    AfterAttackEvent();
}

CLASS(BurstWeapon, RGWeapon) { FIELDS(continuousCount, delay); }
CLASS(Gun008, BurstWeapon) {
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(GunNext4, BurstWeapon) {
    FIELDS(reflectCount);
    METHODS(Attack);
    PATHS("w/gun_point", "w/gun_point2");
    CLIP_EVENTS("Attack");
}
