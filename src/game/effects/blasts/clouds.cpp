/*
 * Hurts everyone within a radius, beat by beat. A cloud's Beat picks the element and calls
 * HurtAround, which finds enemies and heroes, sorts out protection and passes each one to
 * HurtEnemy or HurtHero. Those two are what a kind of cloud overrides to add its own effect, so a
 * new effect needs no search of its own. Both name source_object as the cause, which UpdateInfo
 * has to set first.
 */
#include "game/effects/blasts/clouds.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"

void HazardCloud::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    ExplodeDamageCarrier::UpdateInfo(std::move(bullet), hit);
    SetSourceObject(bulletInfo.sourceObject);
}

void HazardCloud::HurtAround(Element element, float radius, int amount) {
    constexpr int most = 8;  // of each side
    const emBuff shield = element == Element::gas ? emBuff::ShieldGas : element == Element::fire ? emBuff::ShieldFire : emBuff::ShieldIce;
    const bool shielded = BattleData::data().HasBuff(shield);
    if (hit_enemy)
        for (const Ref<RGEController>& enemy : BodiesAround<RGEController, most>(Position(), radius, layer_body_e))
            HurtEnemy(*enemy, shielded ? amount + 1 : amount);
    if (!hit_player) return;
    for (const Ref<RGController>& hero : BodiesAround<RGController, most>(Position(), radius, layer_body_p)) {
        const bool immune = element == Element::gas ? hero->ImmunGas() : element == Element::fire ? hero->ImmunFire() : hero->ImmunIce();
        if (!immune) HurtHero(*hero, amount);
    }
}

void HazardCloud::HurtEnemy(RGEController& enemy, int amount) { enemy.GetHurt(amount, source_object); }
void HazardCloud::HurtHero(RGController& hero, int amount) { hero.GetHurt(amount, source_object); }

void BulletGas::HurtEnemy(RGEController& enemy, int amount) {
    SizedCloud::HurtEnemy(enemy, amount);
    enemy.attribute()->ChangeSpeed("gas", -.8f, 2);
}

void BulletFireGas::Beat() {
    // Flipped before use, so gas and fire take turns, one element a beat.
    isGas = !isGas;
    HurtAround(isGas ? Element::gas : Element::fire, radius, Damage());
}

void BulletFrost::OnTaken() {
    SizedCloud::OnTaken();
    // Starts the cycle afresh, so that a pooled cloud freezes on its first beat again.
    hitIndex = 0;
}

void BulletFrost::Beat() {
    // Runs 1, 2, 3, 0. Enemies get the buff at 1, so on beats 1, 5, 9 and so on, but are hurt on
    // every beat.
    hitIndex = (hitIndex + 1) % 4;
    HurtAround(Element::ice, damage_radius, damageInfo.Grown(damage));
}

void BulletFrost::HurtEnemy(RGEController& enemy, int amount) {
    if (enemy.dead) return;
    // The buff comes before the damage, while the enemy is still known to be alive.
    if (hitIndex == 1) EnemyAddBuff(enemy.object());
    SizedCloud::HurtEnemy(enemy, amount);
}

void BulletFrost::HurtHero(RGController& hero, int amount) {
    SizedCloud::HurtHero(hero, amount);
    // Unlike enemies, heroes get the buff on each beat that hurts them. Immune ones don't get this
    // far, as HurtAround leaves them out.
    PlayerAddBuff(hero.object());
}

void BulletFrost::EnemyAddBuff(Ref<Object> target) { AttachBuff(buff, target, true, source_object); }
void BulletFrost::PlayerAddBuff(Ref<Object> target) { AttachBuff(buff, target, false, source_object); }

CLASS(HazardCloud, ExplodeDamageCarrier) {
    FIELDS(damage, hit_player, hit_enemy);
    METHODS(TurnCanHit, GasEnd);
}
CLASS(BulletGas, HazardCloud) { FIELDS(damage_radius, duration, hit_invert); }
CLASS(BulletFire, HazardCloud) {}
CLASS(BulletFireGas, HazardCloud) {}
CLASS(BulletFrost, HazardCloud) { FIELDS(buff, damage_radius, duration, hit_invert); }
