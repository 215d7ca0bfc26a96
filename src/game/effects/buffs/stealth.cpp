/*
 * Makes a hero transparent and listens to his attacks, skills and mount; the first one that
 * betrays him destroys the buff, as does the end of its time. WhenDestroyed undoes the look, so
 * both endings share one way back.
 */
#include "game/effects/buffs/stealth.h"

#include "game/characters/controller.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon.h"

// The hero's events forget a listener that is gone.
void BuffStealth::BuffSetting(Ref<RGController> hero) {
    controller = hero;
    hero->TurnTransparent();
    hero->SetBodyColor(buff_color);
    hero->OnRoleAttack.Add(this, &BuffStealth::OnAttack);
    hero->OnWeaponAttack.Add(this, &BuffStealth::OnAttack);
    hero->OnRoleSkillStart.Add(this, &BuffStealth::Reveal);
    hero->OnMountAttack.Add(this, &BuffStealth::Reveal);
    hero->OnRoleSpecial.Add(this, &BuffStealth::Reveal);
    Destroy(object(), buff_time);
}

void BuffStealth::OnAttack() {
    const Ref<RGWeapon> weapon = controller->hand ? controller->hand->front_weapon : Ref<RGWeapon>();
    // A front weapon with GunCrown lets him attack unseen; attacking without a weapon reveals him.
    if (!weapon || !weapon->object()->Get("GunCrown")) Reveal();
}

void BuffStealth::WhenDestroyed() {
    if (!controller || !controller->bodyRenderer) return;
    controller->TurnNormal();
    controller->SetBodyColor(Colour::white);
}

CLASS(BuffStealth, RGBuff) { FIELDS(buff_color); }
