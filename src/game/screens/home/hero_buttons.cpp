/*
 * Sets the confirm and level-up buttons under the hero screen to suit what is being looked at: a
 * hero, a skin, a pet or a mech. Each ShowBtn method notes the mode and the index, resets the
 * buttons and then offers a price in gems or money. BtnLevelUp reads those notes again to decide
 * what a press buys, so its choices must match what was shown. The unlocking itself is left to
 * UIChoseHero, and purchases for money go through SDKManager and come back in a callback.
 */
#include "game/screens/home/hero_buttons.h"

#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/hero_skill_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/fonts.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/hud_canvas.h"
#include "game/screens/home/hero_choice.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases.h"
#include "game/workshop/open_window.h"
#include "game/workshop/share_windows.h"

CLASS(UIBtnMaskDown, Behaviour) {
    FIELDS(text_levelup_1, text_levelup_2, text_confirm, text_next);
    METHODS(BtnLevelUp, UnLockRole5, UnLockRole6, UnLockRole7, UnLockRole9, UnLockRole11);
    METHODS(UnLockCharSkin6, UnLockCharSkin7, UnLockCharSkin8, UnLockCharSkin9, UnLockCharSkin10, UnLockCharSkin11);
    PATHS("btn_ok", "btn_levelup", "btn_levelup/Image", "ticket");
}

void UIBtnMaskDown::WhenCreated() {
    btn_confirm = Find("btn_ok");
    btn_levelup = Find("btn_levelup");
    share_icon = Find("btn_levelup/Image");
    tryTicket = Find("ticket");
    tryTicketText = tryTicket->GetInChildren<Text>(true);
    ui_chose_hero = object()->Parent()->Get<UIChoseHero>();
}

std::string UIBtnMaskDown::TransValueToId(int hero) {
    static const char* const products[] = {"knight", "rogue",    "wizard", "assassin", "alchemist", "engineer", "vampire",    "paladin",
                                           "elf",    "werewolf", "pastor", "druid",    "robot",     "viking",   "necromancer"};
    // The remainder keeps the index inside the table: 3 gives "assassin", and 15, one past the
    // end, gives "knight" again.
    return products[std::size_t(hero) % std::size(products)];
}
// Hero 1 with skin 4 gives "rogue_skin_4".
std::string UIBtnMaskDown::SkinProduct(int hero, int skin) { return UIBtnMaskDown::TransValueToId(hero) + "_skin_" + std::to_string(skin); }
// The hero's word comes from the enum's own name here, not from the table of products above, so
// the two needn't agree.
std::string UIBtnMaskDown::SkillProduct(int hero, int skill) {
    return LowerCase("skill_" + NameOf(emHero(hero)) + "_" + std::to_string(skill));
}
// A hero or skill that isn't listed costs 0, which ShowBtnChar takes to mean that it is sold for
// money.
int UIBtnMaskDown::SkillPrice(int hero, int skill) {
    const auto& heroes = HeroSkillInfo::info().skillInfo;
    const auto prices = heroes.find(emHero(hero));
    if (prices == heroes.end()) return 0;
    const auto price = prices->second.find(skill);
    return price == prices->second.end() ? 0 : price->second.price;
}

// Undoes what the previous choice hid or wrote. Call it after mode and skin_mode are set, because
// the confirm button's text depends on both.
void UIBtnMaskDown::ReSetMashDown() {
    btn_confirm->SetActive(true);
    btn_levelup->SetActive(true);
    share_icon->SetActive(false);
    text_levelup_1->SetEnabled(true);
    text_levelup_2->SetEnabled(true);
    text_next->SetText("");
    SetTextFont(false);
    // A hero's skin is the last question.
    text_confirm->SetText(ScriptLocalization::Get(skin_mode && mode == int(UIChoseHero::emMode::Hero) ? "hero/set_out" : "hero/choose"));
}
void UIBtnMaskDown::SetTextFont(bool isChargingPoint) {
    // Other languages and channels keep one font throughout. Here a money price needs pixelBold,
    // and ReSetMashDown puts the number font back before the next gem price.
    if (!LanguageUtil::IsPersian() && !ChannelConfig::IsHuaWeiOutseas()) return;
    (isChargingPoint ? FontManager::Inst()->pixelBold : FontManager::Inst()->number).ApplyTo(*text_levelup_2);
    text_levelup_2->least = 20;
}
void UIBtnMaskDown::Offer(const std::string& term, int gems) {
    text_levelup_1->SetText(ScriptLocalization::Get(term));
    text_levelup_2->SetText("<sprite=icon_gem> " + std::to_string(gems));
}
void UIBtnMaskDown::OfferForMoney(const std::string& term, const std::string& product) {
    SetTextFont(true);
    text_levelup_1->SetText(ScriptLocalization::Get(term));
    text_levelup_2->SetText(SDKManager::Inst()->GetPriceDiscription(product, true));
}

bool UIBtnMaskDown::ShowTryTicket(bool heroUnlock, bool skillUnlock) {
    const int tickets = ItemData::data().GetMaterialCount(ItemData::TryTicketName);
    // Without a ticket there is nothing to try, and the count's text stays as it was. With one, it
    // is enough that either the hero or the skill is locked.
    if (tickets < 1) return false;
    tryTicketText->SetText(std::to_string(tickets));
    return !heroUnlock || !skillUnlock;
}

void UIBtnMaskDown::ShowBtnChar(int hero) {
    mode = int(UIChoseHero::emMode::Hero);
    // tryMode is cleared here and set again further down; ShowBtnCharSkin reads it later, when the
    // player goes on to the skins.
    skin_mode = tryMode = false;
    ReSetMashDown();
    char_index = hero;
    const RGCharacterInfo& info = Progress().char_list.at(hero);
    const int skill = ui_chose_hero->Figure(hero)->skillIndex;
    const bool skill_owned = Progress().GetSkillUnlock(hero, skill);
    if (info.unlock && skill_owned) {
        tryTicket->SetActive(false);
        const std::vector<int>& prices = Progress().c_levelup_gems;
        // The level is the index of the next price, so it must lie inside the list, and heroes
        // stop at 7. With five prices the last rise is from level 4; with nine it is from level 6.
        const bool can_rise = info.level >= 0 && info.level < std::min(7, int(prices.size()));
        btn_levelup->SetActive(can_rise);
        if (!can_rise) return;
        Offer("UPGRADE", prices[info.level]);
        return text_next->SetText(ScriptLocalization::Get("C_level_up_" + std::to_string(info.level)));
    }
    tryMode = ShowTryTicket(info.unlock, skill_owned);
    tryTicket->SetActive(tryMode);
    // Something is still locked at this point, so the player can go on only with a ticket.
    btn_confirm->SetActive(tryMode);
    // A locked hero is offered before his skill. A gem price of 0 means that he is sold for money,
    // under his product name.
    if (!info.unlock)
        return info.unlock_gem != 0 ? Offer("hero/unlock", info.unlock_gem) : OfferForMoney("hero/unlock", TransValueToId(hero));
    const int price = SkillPrice(hero, skill);
    // A skill priced -1 can't be bought here: the fragment text is set and the level-up button is
    // hidden.
    if (price == -1) {
        text_levelup_2->SetText(ScriptLocalization::Get("I_FragmentSkin"));
        btn_levelup->SetActive(false);
    } else if (price != 0)
        Offer("UNLOCK_SKILL", price);
    else
        OfferForMoney("UNLOCK_SKILL", SkillProduct(hero, skill));
}

void UIBtnMaskDown::ShowBtnCharSkin(int hero, int skin) {
    mode = int(UIChoseHero::emMode::Hero);
    skin_mode = true;
    ReSetMashDown();
    char_index = hero;
    skin_index = skin;
    // An owned skin needs no offer, and the confirm button stays as the reset left it, visible.
    if (DataUtil::GetSkinUnlock(hero, skin)) return btn_levelup->SetActive(false);
    btn_confirm->SetActive(false);
    const int state = Progress().char_list.at(hero).skin_list.at(skin);
    // From 2 upwards the state is itself the price, so 2000 means 2000 gems. The special marks are
    // compared only after that.
    if (state >= 2)
        Offer("hero/unlock", state);
    else if (state == product_skin)
        OfferForMoney("hero/unlock", SkinProduct(hero, skin));
    else if (state == skin_for_sharing) {
        share_icon->SetActive(true);
        text_levelup_1->SetEnabled(false);
        text_levelup_2->SetEnabled(false);
    } else
        btn_levelup->SetActive(false);
    // Comes last because it overrides each offer above: while a hero or skill is only being tried,
    // his skins aren't for sale.
    if (tryMode) btn_levelup->SetActive(false);
}

void UIBtnMaskDown::ShowBtnPet(int pet) {
    tryTicket->SetActive(false);
    tryMode = false;
    mode = int(UIChoseHero::emMode::Pet);
    skin_mode = true;
    ReSetMashDown();
    // The pet's index is kept in skin_index, and BtnLevelUp passes it to UnLockPet from there.
    skin_index = pet;
    const RGPetInfo& info = Progress().pet_list.at(pet);
    btn_confirm->SetActive(info.unlock);
    // A locked pet without a gem price shows neither button.
    btn_levelup->SetActive(!info.unlock && info.unlock_gem > 0);
    if (IsBtnLevelupActive()) Offer("hero/unlock", info.unlock_gem);
}

void UIBtnMaskDown::ShowBtnMech(Ref<RGMountController> mech, int, bool materialEnough) {
    tryTicket->SetActive(false);
    tryMode = false;
    mode = int(UIChoseHero::emMode::Mech);
    skin_mode = true;
    ReSetMashDown();
    skin_index = 0;
    btn_levelup->SetActive(false);
    // The mech may be null, so it is tested before it is asked whether it is unlocked.
    btn_confirm->SetActive(mech && mech->unlocked() && materialEnough);
    // Replaces the text from the reset until the hero screen itself is in its skin mode; the
    // skin_mode set above is this object's own.
    if (!ui_chose_hero->skin_mode) text_confirm->SetText(ScriptLocalization::Get("mech/build"));
}

// With a value, the unlocking takes the path that BtnLevelUp uses for gems. The skin here is fixed
// at 2.
void UIBtnMaskDown::UnLockForGems(bool value, int hero) { ui_chose_hero->UnLockRole(value, hero); }
void UIBtnMaskDown::UnLockSkinForGems(bool value, int hero) { ui_chose_hero->UnLockCharSkin(value, hero, 2); }
// Without a value, for what has already been paid for: the purchase callbacks end here.
void UIBtnMaskDown::UnLockRole(int hero) { ui_chose_hero->UnLockRole(hero); }
void UIBtnMaskDown::UnLockCharSkin(int hero, int skin) { ui_chose_hero->UnLockCharSkin(hero, skin); }

void UIBtnMaskDown::BtnLevelUp() {
    // A press counts only while the button is visible, the hero screen is awake and next_offer has
    // been read.
    if (!IsBtnLevelupActive() || !ui_chose_hero->awake || next_offer.Unread()) return;
    const Ref<UIBtnMaskDown> self = this;  // a purchase takes its time
    // Copied, because the player may look at another hero before the purchase is answered, and the
    // callback must unlock the one that was paid for.
    const int hero = char_index, skin = skin_index;
    if (mode == int(UIChoseHero::emMode::Pet)) return ui_chose_hero->UnLockPet(skin);
    // Mechs have nothing to buy with this button.
    if (mode != int(UIChoseHero::emMode::Hero)) return;

    const RGCharacterInfo& info = Progress().char_list.at(hero);
    if (skin_mode) {
        const int state = info.skin_list.at(skin);
        if (state == skin_for_sharing) {
            // A skin for sharing costs nothing here: the share window opens and the hero screen
            // steps back.
            OpenWindow<UIWindowShareUnlockSkin>("window_share_unlockskin_0")->ShowWindow();
            return ui_chose_hero->BtnBack();
        }
        // What is left after the two special marks is bought with gems.
        if (state != product_skin) return ui_chose_hero->UnLockCharSkin(true, hero, skin);
        return SDKManager::Inst()->BuyRole(SkinProduct(hero, skin), [self, hero, skin](bool done) {
            if (done && self) self->UnLockCharSkin(hero, skin);
        });
    }
    const Ref<RGController> figure = ui_chose_hero->Figure(hero);
    if (info.unlock) {
        // The same order as in ShowBtnChar: an owned hero's chosen skill must be unlocked before a
        // press raises his level.
        const bool skill_owned = Progress().GetSkillUnlock(hero, figure->skillIndex);
        return skill_owned ? ui_chose_hero->LevelUpRole(hero) : ui_chose_hero->UnlockSkill(hero, figure->skillIndex);
    }
    if (info.unlock_gem != 0) return ui_chose_hero->UnLockRole(true, hero);
    SDKManager::Inst()->BuyRole(TransValueToId(hero), [self, hero](bool done) {
        // The screen may be gone by the time the shop answers, so self is tested before it is
        // used.
        if (!done || !self) return;
        // A hero just bought starts with skill 0, whichever was being looked at. The list is
        // refreshed last, so that it shows both the new hero and that choice.
        self->ui_chose_hero->Figure(hero)->skillIndex = 0;
        self->UnLockRole(hero);
        self->ui_chose_hero->RefreshSkillList();
    });
}
