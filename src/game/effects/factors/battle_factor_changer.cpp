/*
 * Applies a factor to the hero the moment it is set, and takes it back when it is removed.
 * OnFactorChanged notes the change, alters the run's buff count or the hero, and then tells the
 * listeners. LackHp and Tiny overwrite maxima, so these are remembered beforehand and brought back
 * by RestoreMaxima, or worked out anew where the memory won't do. The run's own list still shows
 * the old state meanwhile, so questions about it go through Holds.
 */
#include "game/effects/factors/battle_factor_changer.h"

#include "game/characters/controller.h"
#include "game/characters/hero_template.h"
#include "game/characters/maxima.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"

using enum emBattleFactor;

// Set and removed, the factors cancel out: 1.25 times .8 is 1. The hands are moved and not scaled,
// to stay at the edge of the resized body.
static void Resize(RGController& hero, float factor) {
    for (const Ref<Object>& part : {hero.Find("img/body"), hero.shadow_lock->object()}) part->SetLocalScale(part->LocalScale() * factor);
    for (const char* hand : {"img/h1", "img/h2"})
        if (const Ref<Object> part = hero.Find(hand)) part->SetLocalPosition(part->LocalPosition() * factor);
}

// A sign of 1 grows and -1 takes the same amounts back. With 3 hp left, shrinking would give -1,
// so he keeps 1.
static void Grow(RoleAttributePlayer& role, int sign) {
    role.max_hp += 4 * sign;
    role.max_armor += sign;
    role.speed -= float(sign);
    // Shrinking back kills nobody.
    role.hp = std::max(1, role.hp + 4 * sign);
    role.armor = std::max(0, role.armor + sign);
}

void BattleFactorChanger::OnFactorChanged(emBattleFactor factor, bool isSet) {
    (isSet ? added : removed).insert(factor);
    (isSet ? removed : added).erase(factor);
    if (factor == LessBuff || factor == MoreBuff) {
        // Setting MoreBuff or removing LessBuff adds 3; the two opposite cases take 3 away. No
        // hero is needed for it.
        BattleData::data().buffCount += isSet == (factor == MoreBuff) ? 3 : -3;
        if (const Ref<UICanvas> screen = UICanvas::GetInstance()) screen->UpdatePauseInfo();
    } else if (const Ref<RGController> hero = Focus::OwnHero()) {
        ChangeHero(*hero, factor, isSet);
        hero->UpdateStateBar();
    }

    // Listeners are told even when there is no hero to change.
    AfterFactorChange(factor, isSet);
    (isSet ? AfterFactorAdd : AfterFactorRemove)(factor);
    const auto raise = [&](auto event) {
        event.battleFactor = factor;
        SimpleEventManager::Raise(event);
    };
    if (isSet)
        raise(BattleFactorAddEvent());
    else
        raise(BattleFactorRemoveEvent());
}

void BattleFactorChanger::ChangeHero(RGController& hero, emBattleFactor factor, bool isSet) {
    RoleAttributePlayer& role = *hero.role_attribute;
    // Removing doubles what setting halved, and FastShooter uses the inverse, 2 and then .5.
    // Energy is cut to whole numbers: a maximum of 101 becomes 50, and then 100.
    const float half_if_set = isSet ? .5f : 2;
    switch (factor) {
        case LackHp:
            if (!isSet) return RestoreMaxima(role, factor);
            // Has to come before the maximum is overwritten.
            Remember(role, factor);
            role.hp = role.max_hp = 1;
            break;
        case LackEnergy:
            role.max_energy = int(half_if_set * float(role.max_energy));
            role.SetEnergy(int(half_if_set * float(role.energy())));
            break;
        case SlowShooter: hero.ChangeWeaponSpeed(half_if_set, -1, false); break;
        case FastShooter: hero.ChangeWeaponSpeed(1 / half_if_set, -1, false); break;
        case Huge:
            Grow(role, isSet ? 1 : -1);
            Resize(hero, isSet ? 1.25f : .8f);
            break;
        case Tiny:
            if (isSet)
                SetTiny(role);
            else
                RestoreMaxima(role, factor);
            role.speed += isSet ? 1.5f : -1.5f;
            Resize(hero, isSet ? .8f : 1.25f);
            break;
        default: break;
    }
}

void BattleFactorChanger::SetTiny(RoleAttributePlayer& role) {
    Remember(role, Tiny);
    // Fills him up to the lowered maximum, which stays at 1 or more: 7 becomes 5, and 2 becomes 1.
    role.hp = role.max_hp = std::max(1, role.max_hp - 2);
    role.armor = role.max_armor = std::max(1, role.max_armor - 1);
}

bool BattleFactorChanger::Holds(emBattleFactor factor) const {
    // What this changer has noted outweighs the run's list, which its caller updates afterwards.
    return added.contains(factor) || (BattleData::data().CompareFactor(factor) && !removed.contains(factor));
}

// With both factors, the second would remember what the first has left.
void BattleFactorChanger::Remember(const RoleAttributePlayer& role, emBattleFactor factor) {
    originHp = role.max_hp;
    originArmor = role.max_armor;
    remembered_for = Holds(LackHp) && Holds(Tiny) ? std::nullopt : std::optional(factor);
}

void BattleFactorChanger::RestoreMaxima(RoleAttributePlayer& role, emBattleFactor factor) {
    const int before = role.max_hp;
    // Clears the memory whether or not it fits, so it serves one removal at most. An empty one
    // equals no factor and leads to the fresh maxima.
    if (std::exchange(remembered_for, std::nullopt) == factor) {
        role.max_hp = originHp;
        if (factor == Tiny) role.max_armor = originArmor;
    } else
        SetFreshMaxima(role);
    // Current hp moves with the maximum: after LackHp, going from 1 back to 7 turns 1 hp into 7.
    role.hp += role.max_hp - before;
}

// As RoleAttributePlayer::SetUpChar would work them out in the next level.
void BattleFactorChanger::SetFreshMaxima(RoleAttributePlayer& role) const {
    const BattleData& run = BattleData::data();
    const auto born = ResourcesUtil::Load<RoleAttributePlayer>(HeroTemplateName(role.c_index));
    const Maxima learnt = AddedByTalents(run);
    int hp = born->max_hp + learnt.hp + (role.c_level >= 1 ? 1 : 0);
    int armor = born->max_armor + learnt.armor + (role.c_level >= 2 ? 1 : 0);
    // The order counts: with 6 hp, Huge makes 10 and Tiny then 8. LackHp comes last and overrides
    // them, along with the additional hp.
    if (Holds(Huge)) hp += 4, armor += 1;
    if (Holds(Tiny)) hp = std::max(1, hp - 2), armor = std::max(1, armor - 1);
    role.max_hp = Holds(LackHp) ? 1 : std::max(1, hp + run.GetAdditionAttribute(emRoleAttribute::MaxHp));
    role.max_armor = armor + run.GetAdditionAttribute(emRoleAttribute::MaxArmor);
}
