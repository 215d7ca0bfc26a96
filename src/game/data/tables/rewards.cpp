/*
 * Turns a gift package into a list of rewards and carries out each one when it is granted.
 * AwardManager::GetRewardables builds the list without giving anything; the unlocks and pickups
 * happen when GetReward is called on an entry. A reward applies its change first and then passes
 * itself to Show, which asks it for picture and name if a window is wanted.
 */
#include "game/data/tables/rewards.h"

#include <charconv>

#include "game/cloud/mail_box.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/run/game_util.h"
#include "game/workshop/gain_windows.h"

static void Show(const IRewardable& reward, bool showUi) {
    if (showUi) UIWinodwShowObject::ShowUIWinowObject(reward.GetSprite(), reward.GetName());
}

void PetRewardInfo::GetReward(bool showUi) { DataUtil::SetPetUnlock(int(pet), true), Show(*this, showUi); }
std::string PetRewardInfo::GetName() const { return NameUtil::GetPetName(pet); }
Sprite PetRewardInfo::GetSprite() const { return RGSaveManager::Inst()->GetPetUISprite(int(pet)); }

Sprite HeroReward::GetSprite() const { return RGSaveManager::Inst()->GetHeroUISprite(int(hero), 0); }

void SkinRewardInfo::GetReward(bool showUi) { DataUtil::SetSkinUnlock(int(hero), skinIndex, true), Show(*this, showUi); }
std::string SkinRewardInfo::GetName() const { return NameUtil::GetSkinName(hero, skinIndex); }
Sprite SkinRewardInfo::GetSprite() const { return RGSaveManager::Inst()->GetHeroUISprite(int(hero), skinIndex); }

void HeroRewarInfo::GetReward(bool showUi) { DataUtil::SetHeroUnlock(int(hero), true), Show(*this, showUi); }
// Skin 0 stands for the hero himself, so its name serves as his.
std::string HeroRewarInfo::GetName() const { return NameUtil::GetSkinName(hero, 0) + ScriptLocalization::Get("UNLOCK"); }

void HeroLevelRewardInfo::GetReward(bool showUi) {
    // A reward never lowers a level and opens no window when it brings nothing: a hero at level 5
    // who is given level 3 stays at 5.
    if (DataUtil::GetHeroLevel(int(hero)) >= level) return;
    DataUtil::SetHeroLevel(int(hero), level);
    Show(*this, showUi);
}
std::string HeroLevelRewardInfo::GetName() const {
    return NameUtil::GetSkinName(hero, 0) + std::to_string(level) + ScriptLocalization::Get("LEVEL") + ScriptLocalization::Get("UNLOCK");
}

void HeroSkillRewardInfo::GetReward(bool showUi) {
    RGSaveManager::Inst()->SetSkillUnlock(int(hero), skillIndex, true);
    Show(*this, showUi);
}
std::string HeroSkillRewardInfo::GetName() const { return NameUtil::GetSkillName(hero, skillIndex); }

void WeaponRewardInfo::GetReward(bool showUi) { GameUtil::PlayerPickUpWeapon(weaponName), Show(*this, showUi); }
std::string WeaponRewardInfo::GetName() const {
    const WeaponInfoRow* row = WeaponInfo::info().Find(weaponName);
    const std::string name = ScriptLocalization::Get("weapon/" + weaponName);
    // The colour follows the weapon's level; a name that the weapon table doesn't know stays
    // plain.
    return row ? NameUtil::GetStringWithColor(name, row->level) : name;
}
Sprite WeaponRewardInfo::GetSprite() const {
    const Template weapon = ResourcesUtil::Load(weaponName);
    // The renderer may sit on a child; without a template or a renderer the sprite is empty.
    const Ref<SpriteRenderer> picture = weapon ? weapon->GetInChildren<SpriteRenderer>() : Ref<SpriteRenderer>();
    return picture ? picture->sprite : Sprite();
}

// The order of the blocks is the order of the list: materials, pets, skills, levels, skins,
// heroes, weapons, then loose items. The entries own copies of the data, so the list may outlive
// the gift.
std::vector<std::shared_ptr<IRewardable>> AwardManager::GetRewardables(const GiftPackage& gift) {
    std::vector<std::shared_ptr<IRewardable>> rewards;
    const auto give = [&](const char* material, int count) {
        if (count > 0) rewards.push_back(std::make_shared<PickableInfo>(emItemType::Material, material, count));
    };
    give(ItemData::GemName, gift.RewardGem);
    give(ItemData::TryTicketName, gift.ExperienceTicket);
    give(ItemData::RebornCard, gift.HasRebornCard);
    give(ItemData::Plantpot_1, gift.IsLockPlant1);
    give(ItemData::Plantpot_2, gift.IsLockPlant2);
    give(ItemData::Plantpot_4, gift.IsLockPlant4);  // the third one isn't given away
    for (emPet pet : gift.PetUnLock) rewards.push_back(std::make_shared<PetRewardInfo>(pet));
    for (const auto& [hero, skill] : gift.HeroSkillUnLock) rewards.push_back(std::make_shared<HeroSkillRewardInfo>(hero, skill));
    for (const auto& [hero, level] : gift.HeroLevelUnLock) rewards.push_back(std::make_shared<HeroLevelRewardInfo>(hero, level));
    for (const auto& [key, hero] : gift.HeroSkinUnLock) {
        const std::vector<std::string> parts = Split(key, '_');
        // Stays -1 unless a number is read after the first underscore: "a_3" gives 3, while "a"
        // and "a_b" keep -1 and end in the log instead of the list.
        int skin = -1;
        if (parts.size() > 1) std::from_chars(parts[1].data(), parts[1].data() + parts[1].size(), skin);
        if (skin >= 0)
            rewards.push_back(std::make_shared<SkinRewardInfo>(hero, skin));
        else
            LogError("A gift holds the skin \"" + key + "\", which is none");
    }
    for (emHero hero : gift.HeroUnLock) rewards.push_back(std::make_shared<HeroRewarInfo>(hero));
    for (const std::string& weapon : gift.AwardWeaponList) rewards.push_back(std::make_shared<WeaponRewardInfo>(weapon));
    // These bring their own type and count and are copied as they are, without the test for a
    // count above zero.
    for (const PickableInfo& item : gift.Pickables) rewards.push_back(std::make_shared<PickableInfo>(item));
    return rewards;
}
