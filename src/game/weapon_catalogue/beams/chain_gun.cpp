/*
 * Keeps one chain at the gun point from AttackStart to AttackStop and hands it new records when
 * speed or damage change. The chain is looked up among the gun point's children, not stored.
 */
#include "game/weapon_catalogue/beams/chain_gun.h"

#include "game/bullets/bullet_factory.h"
#include "game/effects/beams/chain.h"

// A bullet_speed of 0.5 with a _speedFactor of 2 gives 0.25 seconds between hits.
BulletInfo GunChain::ChainRecord() { return GetBulletInfo(0).SetSpeed(Interval()).SetReflectCount(reflectCount); }

void GunChain::AttackStart() {
    // Each call restarts the 0.01 second timer, so starts that follow within that time count as
    // one attack.
    StopRoutine("EndJustAttack");
    StartRoutine(EndJustAttack());
    if (justAttack) return;
    RGWeapon::AttackStart();
    justAttack = true;
    if (gun_point->ChildCount() > 0) return;

    const Ref<Object> made = BulletFactory::TakeBullet(ChainRecord().SetAngle(gun_point->Angle()), GetDamageInfo(0), false, gun_point);
    const Ref<RGChain> chain = made->Get<RGChain>();
    chain->SetCount(multiCount);
    chain->last_object = object();
    BulletFactory::OnBulletTaken(made);
    BulletCreateEvent(made);
    AfterBulletCreateEvent();
}

Routine GunChain::EndJustAttack() {
    co_await Seconds{.01f};
    justAttack = false;
}

void GunChain::AttackStop() {
    RGWeapon::AttackStop();
    for (const Ref<RGChain>& chain : gun_point->GetAllInChildren<RGChain>()) chain->DestoryLaser(true);
}

void GunChain::MakeConsume() {
    if (!controller) return;
    if (Affordable()) return SpendAnyway();
    Refuse();
    // A round that cannot be paid also takes the chain down.
    AttackStop();
}

void GunChain::OnWeaponSpeedChanged() {
    if (const Ref<RGChain> chain = gun_point->GetInChildren<RGChain>()) chain->SetRate(Interval());
}

void GunChain::OnTypicalChange() {
    RGWeapon::OnTypicalChange();
    for (const Ref<RGChain>& chain : gun_point->GetAllInChildren<RGChain>()) chain->UpdateInfo(ChainRecord(), GetDamageInfo(0));
}

CLASS(GunChain, RGWeapon) {
    FIELDS(reflectCount, multiCount);
    METHODS(Attack);
    PATHS("w/gun_point");
}
