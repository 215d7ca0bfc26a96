/*
 * Carries out a whole paid thrust for a weapon that is passed in, so that other weapons can use it
 * with a record of their own.
 */
#include "game/weapon_catalogue/melee/spear.h"

#include "game/weapon_catalogue/melee/thrust.h"

void ThrustAndPay(RGWeapon& weapon, int record, int force) {
    const Ref<Object> strike = Thrust(weapon, record, float(force));
    weapon.PlayAttackSound();
    weapon.BulletCreateEvent(strike);
    weapon.AfterBulletCreateEvent();
    weapon.MakeConsume();
    weapon.AfterAttackEvent();
    // Asked after MakeConsume, so that the energy left over decides.
    if (!weapon.Affordable()) weapon.SetAttack(false, true);
}

void Gun015::Attack() { ThrustAndPay(*this, 0, force); }

CLASS(Gun015, RGWeapon) {
    FIELDS(force);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
