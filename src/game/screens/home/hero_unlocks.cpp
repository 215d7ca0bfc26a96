// What the hero selection sells.
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/hud_canvas.h"
#include "game/run/music_manager.h"
#include "game/screens/home/hero_buttons.h"
#include "game/screens/home/hero_choice.h"
#include "game/screens/home/hero_widgets.h"
#include "game/sdk/analytics.h"
#include "game/sdk/purchases.h"

static void TellOfHero(int hero) { FirebaseUtil::LogEvent("unlock_player", "role_name", NameOf(emHero(hero))); }
// Skin 2 of hero 3 is logged as "player3_skin_2".
static void TellOfSkin(int hero, int skin) {
    FirebaseUtil::LogEvent("UnlockPlayerSkin", "player" + std::to_string(hero) + "_skin_" + std::to_string(skin), 1);
}

// The common end of a purchase the player can't pay for. The callers return through it before they
// change anything on screen.
void UIChoseHero::Shop() {
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Error);
    UICanvas::GetInstance()->ShowUIWinowShop(this, {});
}

// The answer to an offer: value is false if the player declined. HeroUnLock comes before the
// refreshes because they show the state it leaves behind; if it fails, the shop opens instead.
void UIChoseHero::UnLockRole(bool value, int hero) {
    if (!value) return;
    Answered();
    if (!Progress().HeroUnLock(hero)) return Shop();
    CheckCharGray();
    ui_mask_down->ShowBtnChar(hero);
    UnLockEffect(Figure(hero)->object(), Progress().GetHeroUISprite(hero, 0), DataUtil::GetSkinName(hero, 0, false), true);
    TellOfHero(hero);
    Figure(hero)->skillIndex = 0;
    RefreshSkillList();
    RefreshChoices();
}
// Takes no payment and asks nothing: it only shows and logs an unlock, without the pop-up.
void UIChoseHero::UnLockRole(int hero) {
    CheckCharGray();
    ui_mask_down->ShowBtnChar(hero);
    UnLockEffect(Figure(hero)->object(), Progress().GetHeroUISprite(hero, 0), DataUtil::GetSkinName(hero, 0, false), false);
    TellOfHero(hero);
    RefreshChoices();
}

// Goes like UnLockRole: declined, refused for want of means, or unlocked and then shown.
void UIChoseHero::UnLockCharSkin(bool value, int hero, int skin) {
    if (!value) return;
    Answered();
    if (!Progress().HeroSkinUnlock(hero, skin)) return Shop();
    CheckCharGray();
    ui_mask_down->ShowBtnCharSkin(hero, skin);
    UnLockEffect(Figure(hero)->object(), Progress().GetHeroUISprite(hero, skin), DataUtil::GetSkinName(hero, skin, false), true);
    TellOfSkin(hero, skin);
    RefreshChoices();
}
// The counterpart without payment or pop-up, for a skin.
void UIChoseHero::UnLockCharSkin(int hero, int skin) {
    CheckCharGray();
    ui_mask_down->ShowBtnCharSkin(hero, skin);
    UnLockEffect(Figure(hero)->object(), Progress().GetHeroUISprite(hero, skin), DataUtil::GetSkinName(hero, skin, false), false);
    TellOfSkin(hero, skin);
    RefreshChoices();
}

// The price decides the way: 0 goes through the store, above 0 costs gems, and below 0 the skill
// isn't for sale and nothing happens.
void UIChoseHero::UnlockSkill(int hero, int skill) {
    Answered();
    Log("UnlockSkill:" + NameOf(emHero(hero)) + "_" + std::to_string(skill));
    // The store answers later, when the window may be gone or show another hero. So this checks
    // self first, and keeps its own copies of hero and skill.
    const auto done = [self = Ref<UIChoseHero>(this), hero, skill](bool pop_up) {
        if (!self) return;
        self->ui_mask_down->ShowBtnChar(hero);
        const Ref<RGController> figure = self->Figure(hero);
        self->UnLockEffect(figure->object(), figure->skills.at(std::size_t(skill)).icon, NameUtil::GetSkillName(emHero(hero), skill),
                           pop_up);
        self->RefreshSkillListUnlock();
        self->RefreshSkillPanel();
    };
    const int price = UIBtnMaskDown::SkillPrice(hero, skill);
    if (price == 0)
        return SDKManager::Inst()->BuyRole(UIBtnMaskDown::SkillProduct(hero, skill), [done](bool bought) {
            if (bought) done(false);
        });
    if (price < 0) return;
    // Nothing is unlocked unless the gems were taken. Saving after both steps writes payment and
    // skill together, and done comes last because the panel reads the new state.
    if (!Progress().ConsumeGem(price)) return Shop();
    Progress().SetSkillUnlock(hero, skill, true);
    PlayerSaveData::Save();
    done(true);
}

void UIChoseHero::LevelUpRole(int hero) {
    Answered();
    // The message goes by the level he leaves: rising from 2 to 3 shows "C_level_up_2". It must be
    // read before HeroLevelUp changes it.
    const int before = Progress().char_list.at(std::size_t(hero)).level;
    if (!Progress().HeroLevelUp(hero)) return Shop();
    UICanvas::GetInstance()->ShowMessage(ScriptLocalization::Get("C_level_up_" + std::to_string(before)), 1);
    // Read afresh, since everything below shows what the new level brings: numbers, stars, the
    // talent from 6 on, the weapon's icon from 7 on.
    const int level = Progress().char_list.at(std::size_t(hero)).level;
    hero_info->GetChoice(hero, level);
    level_bar->ShowLevelBar(level, hero);
    RefreshTalent(hero, level);
    RefreshSkillPanel();
    RefreshWeaponIcon(hero, level);
    UnLockEffect(Figure(hero)->object());
}

// No declined answer reaches this one: it tries to pay at once, and opens the shop if that fails.
void UIChoseHero::UnLockPet(int value) {
    Answered();
    if (!Progress().PetUnLock(value)) return Shop();
    ui_mask_down->ShowBtnPet(value);
    pet->Get<RGPetController>()->GrayBack();
    UnLockEffect(pet, Progress().GetPetUISprite(value), NameUtil::GetPetName(emPet(value)), true);
    FirebaseUtil::LogEvent("unlock_pet", "pet_name", NameOf(emPet(value)));
    RefreshChoices();
}

// Every successful sale in this file passes through here, level-ups included, so this is the one
// place where next_offer hears of it. Without the prefab the effect is skipped, but the pop-up
// still comes.
void UIChoseHero::UnLockEffect(const Ref<Object>& target, Sprite sprite, const std::string& text, bool showUI) {
    ui_mask_down->next_offer.Sold();
    if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_out))
        Clone(effect, target->Position(), {}, Hits::TempObjects());
    if (showUI) UICanvas::GetInstance()->ShowUIWinowObject(sprite, text);
}
// For a level-up: no pop-up, so sprite and text can stay empty, but a sound of its own.
void UIChoseHero::UnLockEffect(const Ref<Object>& target) {
    UnLockEffect(target, {}, {}, false);
    RGMusicManager::Inst()->PlayEffect(levelup_clip);
}
