/*
 * Turns product keys into what they unlock in the save. RestoreRoleByKey is the centre: it tries a
 * key as hero, skin, skill, package, reborn card and plant pot, in that order. With `record` set
 * it also notes the key in ItemData, and ReplayPurchases later runs through those notes with
 * `record` off. RestoreProduct starts from a store's id and RestoreComodityByKey from a key, and
 * both deal with gems as well. NameOfGift and PictureOfGift use the same lookups to describe a
 * key.
 */
#include "game/sdk/restore_role.h"

#include "game/account/real_name.h"
#include "game/characters/controller.h"
#include "game/characters/hero_template.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/log_util.h"
#include "game/screens/home/hero_widgets.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases/catalogue.h"
#include "game/workshop/gifts.h"

namespace {

struct OfHero {
    int hero, index;
};

std::optional<OfHero> SkinOf(const std::string& key) {
    if (!RestoreRole::key2Skin().contains(key)) return {};
    // The value is "hero-skin": "engineer_skin_2" is held as "5-2" and gives hero 5, index 2.
    const std::vector<std::string> numbers = Split(RestoreRole::key2Skin().at(key), '-');
    return OfHero{std::stoi(numbers[0]), std::stoi(numbers[1])};
}

// "skill_elves_1"
std::optional<OfHero> SkillOf(const std::string& key) {
    std::vector<std::string> words = Split(key, '_');
    // The middle word must not be empty, since its first letter is changed next.
    if (words.size() != 3 || words[0] != "skill" || words[1].empty()) return {};
    // The names in emHero begin with a capital, so "elves" has to become "Elves" to be found.
    words[1][0] = char(std::toupper(words[1][0]));
    const std::optional<emHero> hero = ValueOf<emHero>(words[1]);
    const std::optional<int> skill = WholeNumber(words[2]);
    return hero && skill ? OfHero{int(*hero), *skill} : std::optional<OfHero>();
}

Ref<RGController> HeroTemplate(int hero) { return ResourcesUtil::Load(HeroTemplateName(hero))->Get<RGController>(); }

void GiveHero(int hero) {
    RGSaveManager::Inst()->HeroUnLock(hero);
    // The save is changed in any case. In the hero room the figure that already stands there is
    // unlocked too, if it has an RGCharGray.
    if (!DataUtil::IsHeroRoom()) return;
    if (const Ref<Object> figure = FindObject("/characters/" + HeroTemplateName(hero)); figure && figure->Get<RGCharGray>())
        figure->Get<RGCharGray>()->UnLockChar();
}

}  // namespace

const OrderedMap<std::string, int>& RestoreRole::key2Hero() {
    static const OrderedMap<std::string, int> heroes = {{"engineer", 5}, {"vampire", 6}, {"paladin", 7},     {"werewolf", 9},
                                                        {"druid", 11},   {"viking", 13}, {"necromancer", 14}};
    return heroes;
}

const OrderedMap<std::string, std::string>& RestoreRole::key2Skin() {
    static OrderedMap<std::string, std::string> skins;
    // Filled from the catalogue at the first call and then kept. If the catalogue gave no skins,
    // the next call tries again.
    if (!skins.empty()) return skins;
    // "ranger" and "rogue" are two names for hero 1, so keys with either lead to the same skins.
    const std::map<std::string, int> heroes = {{"knight", 0},    {"ranger", 1},   {"rogue", 1},   {"wizard", 2},  {"assassin", 3},
                                               {"alchemist", 4}, {"engineer", 5}, {"vampire", 6}, {"paladin", 7}, {"elf", 8},
                                               {"werewolf", 9},  {"pastor", 10},  {"druid", 11},  {"robot", 12},  {"viking", 13}};
    const auto add = [&](const std::string& key) {
        // Only keys of three words with "skin" in the middle count: "vampire_skin_3" becomes
        // "6-3". A skin whose hero isn't in the map above raises an error, so a new hero has to be
        // added there.
        if (const auto words = Split(key, '_'); words.size() == 3 && words[1] == "skin")
            skins[key] = std::to_string(heroes.at(words[0])) + "-" + words[2];
    };
    for (const ProductRow& row : PurchaseConfig::Rows()) {
        if (row.name == "rogue_skin_4") add("ranger_skin_4");  // its older key, which saved games may hold
        add(row.name);
    }
    return skins;
}

bool RestoreRole::IsGemKey(const std::string& key) { return WholeNumber(key).has_value(); }

bool RestoreRole::RestoreProduct(const std::string& productId, bool counts) {
    const std::string key = PurchaseConfig::KeyOf(productId);
    if (key.empty()) return false;
    // Gems are handled below, by the count in the catalogue; all else goes by its key. `counts`
    // says whether RealNameUtil hears of the purchase.
    if (!IsGemKey(key)) return RestoreComodityByKey(key, counts);
    RGSaveManager::Inst()->AddGem(PurchaseConfig::Products()[key].count);
    if (counts) RealNameUtil::OnPurchase(key);
    return true;
}

void RestoreRole::GiveFishChip() {
    DataUtil::SetPetUnlock(int(emPet::Panda), true);
    PlayerSaveData::fish_chips_count = PlayerSaveData::fish_chips_count + 1;
}

// An error at any step ends in a log line and false, but what was given before it stays given.
bool RestoreRole::RestoreComodityByKey(const std::string& key, bool counts) try {
    if (IsGemKey(key))
        RGSaveManager::Inst()->AddGem(std::stoi(key));
    else if (IsFish(key)) {
        GiveFishChip();
        // The new chip is already counted, so the second one, which raises the count from 1 to 2,
        // unlocks the skin.
        if (PlayerSaveData::fish_chips_count >= 2) DataUtil::SetSkinUnlock(int(emHero::Knight), 7, true);
    } else {
        RestoreRoleByKey(key, true);
        // In the international release these goods return before OnPurchase; gems and fish chips
        // still reach it if `counts` is set.
        if (ChannelConfig::IntlRelease()) return true;
    }
    if (counts) RealNameUtil::OnPurchase(key);
    return true;
} catch (const std::exception& error) { return LogError(key + " can't be restored: " + error.what()), false; }

void RestoreRole::RestoreRoleByKey(const std::string& key, bool record) {
    static const std::map<std::string, std::string> pots = {
        {"plantpot_1", "plant_pot4"}, {"plantpot_2", "plant_pot5"}, {"plantpot_3", "plant_pot7"}};
    LogUtil::Log("RestoreRoleByKey" + key + "," + BoolText(record));
    // The key is noted before anything is given, so it is in the list even if a later step raises
    // an error.
    if (record) ItemData::data().AddRestoreInfos(key);
    // The first match ends the search. A key that fits nothing unlocks nothing and raises no
    // error.
    if (key2Hero().contains(key))
        GiveHero(key2Hero().at(key));
    else if (const auto skin = SkinOf(key))
        RGSaveManager::Inst()->HeroSkinUnlock(skin->hero, skin->index);
    else if (const auto skill = SkillOf(key))
        RGSaveManager::Inst()->SetSkillUnlock(skill->hero, skill->index, true);
    else if (const auto package = key.starts_with("pkg_") ? WholeNumber(key.substr(4)) : std::nullopt) {
        // A replay finds the gems already among those of the save.
        if (record || StatisticData::data().GetEventCount(key) == 0) ResotrePackage(*package);
    } else if (key == "reborn_card")
        PlayerSaveData::reborn_card = 1;
    else if (pots.contains(key))
        ItemData::data().UnlockItem(pots.at(key));
}

void RestoreRole::ResotrePackage(int packageIndex) {
    const auto material = [](const char* name, int count) { return PickableInfo(emItemType::Material, name, count); };
    // An index other than 0 or 1 gives nothing, yet is still counted at the end.
    if (packageIndex == 0)
        Gifts::Give({material(ItemData::GemName, 12000),
                     material(ItemData::TryTicketName, 3),
                     material(ItemData::FertilizeName, 3),
                     {emItemType::Seed, "plant_defend_flower_seed", 1}});
    if (packageIndex == 1) {
        std::vector<PickableInfo> stones;
        // The names are taken from index 1 to 6, two stones of each, which makes twelve.
        for (int stone = 1; stone <= 6; ++stone) stones.push_back(material(ItemData::MagicNames[stone], 2));
        Gifts::Give(stones);
        Gifts::Give({material(ItemData::GemName, 35000),
                     material(ItemData::WoodName, 8),
                     material(ItemData::IronName, 8),
                     material(ItemData::BatteryName, 8),
                     material(ItemData::GearName, 8),
                     material(ItemData::CellName, 8),
                     {emItemType::Seed, "plant_fantastic_flower_seed", 5}});
    }
    // This count is what RestoreRoleByKey looks at: once it isn't 0, a call without `record` won't
    // give the package again. It follows the gifts, so a package whose giving raised an error
    // isn't counted.
    StatisticData::data().AddEventCount("pkg_" + std::to_string(packageIndex), 1, true);
}

void RestoreRole::ReplayPurchases(int fish_chips) {
    static constexpr int fish_skin = 7;  // the Knight's, for the second fish chip
    // The loop runs over a copy, so it doesn't depend on the list staying unchanged while things
    // are unlocked. False keeps the keys from being noted a second time.
    for (const std::string& key : std::vector<std::string>(ItemData::data().restoreKeys)) RestoreRoleByKey(key, false);
    // Only what the chips unlocked is brought back: one gives the Panda, two give the skin as
    // well. The number of chips in the save isn't touched.
    if (fish_chips > 0) DataUtil::SetPetUnlock(int(emPet::Panda), true);
    if (fish_chips > 1) DataUtil::SetSkinUnlock(int(emHero::Knight), fish_skin, true);
}

std::string RestoreRole::NameOfGift(const std::string& key) {
    // Skin 0 stands for the hero, so its name serves as the hero's: "engineer_skin_2" is named by
    // skin 0 of hero 5, a colon, and skin 2.
    const auto name = [](int hero, int skin) { return DataUtil::GetSkinName(hero, skin, false); };
    if (key2Hero().contains(key)) return name(key2Hero().at(key), 0);
    if (const auto skin = SkinOf(key)) return name(skin->hero, 0) + ": " + name(skin->hero, skin->index);
    if (const auto skill = SkillOf(key)) return name(skill->hero, 0) + ": " + HeroTemplate(skill->hero)->GetSkillName(skill->index);
    return {};
}

Sprite RestoreRole::PictureOfGift(const std::string& key) {
    if (key2Hero().contains(key)) return RGSaveManager::Inst()->GetHeroUISprite(key2Hero().at(key), 0);
    if (const auto skin = SkinOf(key)) return RGSaveManager::Inst()->GetHeroUISprite(skin->hero, skin->index);
    // An index that the hero's template doesn't have raises an error. AdjustProductInfo comes
    // through here for each skill whose row has no icon.
    if (const auto skill = SkillOf(key)) return HeroTemplate(skill->hero)->skills.at(skill->index).icon;
    // Gems, fish chips, packages and pots have no portrait. Unless their row brings an icon,
    // ProcessPurchase shows no gain window for them.
    return {};
}
