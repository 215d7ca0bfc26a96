/*
 * Carries changes of the run's record over to the heroes in the level and to the screen. A talent
 * that is learnt or lost becomes a signed change of the highest values, given first to this
 * device's picture of the friends and then to its own hero and his bar. Between levels the record
 * can be given another hero: the fitness of the old one is noted as fractions before his successor
 * is drawn.
 */
#include "game/run/heroes_at_play.h"

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/maxima.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/run/game_util.h"

void HeroesAtPlay::TalentTurned(const BattleData& run, emBuff talent, bool learnt) {
    // Stands ahead of the return below, so it is done even when this device has no hero.
    PrefabPool::Inst()->ForgetParked();
    const Ref<RGController> hero = Focus::OwnHero();
    if (!hero) return;
    RoleAttributePlayer& role = *hero->role_attribute;
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    const Maxima added = AddedBy(talent);
    const int sign = learnt ? 1 : -1;
    // The half is taken before the sign, so while the factor stays the same a loss takes back
    // exactly what was gained: 25 energy with LackEnergy is 12 both ways.
    const int change = sign * (run.CompareFactor(emBattleFactor::LackEnergy) ? added.energy / 2 : added.energy);
    // A talent is everybody's. How much they have left friends tell themselves, and their bars show it as a part of the most.
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) {
        // The own hero is left out here because he gets his share below; counting him twice would
        // double it.
        if (!player || !player->controller || player->controller == hero || !player->teammate_hp) continue;
        RoleAttributePlayer& friends = *player->controller->role_attribute;
        friends.max_energy += change, friends.max_armor += sign * added.armor;
        friends.max_hp = std::max(friends.max_hp + sign * added.hp, 1);
    }
    if (added.energy) {
        role.max_energy += change;
        // The energy at hand moves with its maximum but stops at 0: with 30 left, a loss of 50
        // gives 0 and not -20.
        role.SetEnergy(std::max(role.energy() + change, 0));  // he may have spent it
        if (canvas) canvas->UpdateEnergyBar();
    } else if (added.armor) {
        role.max_armor += sign * added.armor;
        role.armor = std::max(role.armor + sign * added.armor, 0);
        if (canvas) canvas->UpdateArmorBar();
    } else if (added.hp) {
        role.max_hp = std::max(role.max_hp + sign * added.hp, 1);
        role.hp = std::min(role.hp + added.hp, role.max_hp);
        if (canvas) canvas->UpdateHpBar();
        // With health a fallen one would get up on the others' devices.
        const Ref<NetPlayerController> own = NetControllerManager::Inst()->localController;
        if (own && !GameUtil::MultiGameInHeroRoom() && !hero->dead) own->SetHeroHp(role.hp);
    }
}

void HeroesAtPlay::ShowTalents() {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdatePauseInfo();
}

void HeroesAtPlay::DrawNextHero(BattleData& run) {
    if (!run.CompareFactor(emBattleFactor::RandomCharactor)) return;
    const Ref<RGController> hero = Focus::OwnHero();
    // Fractions, because the next hero has other maxima: 3 of 6 health is kept as .5. They are
    // noted even if the return below keeps the hero, and the 1 prevents a division by zero.
    if (hero) {
        run.hpPercentage = float(run.hp) / std::max(hero->role_attribute->max_hp, 1);
        run.energyPercentage = float(run.energy) / std::max(hero->role_attribute->max_energy, 1);
    }
    // Whoever has beaten the last boss also wins the run, and all waves of a defence are fought on one level.
    const ModeTraits mode = ModeTraits::Of(run.gameMode);
    // With a last_level of 15 the last draw is made at levelIndex 13, and 14 returns here. A mode
    // without levels draws only at index 0.
    if (run.levelIndex >= (mode.HasLevels() ? mode.last_level - 1 : 1)) return;
    // The buffs of the heroes who leave must go before playerIndex is overwritten by the draw.
    if (GameUtil::IsMultiGame()) {
        for (const auto& [id, player] : NetControllerManager::Inst()->id2Controllers)
            if (player && player->controller) run.ForgetBuffCharactor(player->controller->role_attribute->default_buff);
    } else if (hero)
        run.ForgetBuffCharactor(hero->role_attribute->default_buff);

    run.playerIndex = Random::Range(0, hero_count);
    const RGCharacterInfo& next = RGSaveManager::Inst()->char_list.at(run.playerIndex);
    run.skillIndex = Random::Range(0, next.skillCount);
    // Skin 0 is always there, so this ends.
    do run.skinIndex = Random::Range(0, int(next.skin_list.size()));
    while (run.skinIndex > 0 && next.skin_list[run.skinIndex] != owned_skin);
    run.heroLevel = next.level;
}
