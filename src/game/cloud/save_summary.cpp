/*
 * Sums up a save as seven numbers and four lists of unlocked things, and does arithmetic with such
 * summaries. CreateExtraData fills both from a record. The operators treat the two differently:
 * WithCounts adds or subtracts the numbers, while the lists are handled as sets of keys. The
 * descriptions are made from the lists alone, by way of ListCounts, which the loss question also
 * uses for its own counts.
 */
#include "game/cloud/save_summary.h"

#include <algorithm>

#include "game/cloud/save_record.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/data/tables/hero_skill_info.h"
#include "game/foundation/language/script_localization.h"
#include "game/screens/home/hero_buttons.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/restore_role.h"

// The lists aren't among the fields, so a summary that was read back has its numbers but describes
// itself as empty.
RECORD(CloudSaveExtraData) { FIELDS(GameSession, Gem, ItemTotal, HeroTotal, SkinTotal, SkillTotal, PetTotal); }

namespace {

using Names = std::vector<std::string>;
// Pointers to the four members let the operators below go through all lists in one loop. A new
// list in Unlocks must be added here, or they will pass it over.
constexpr Names Unlocks::*lists[] = {&Unlocks::heroes, &Unlocks::skins, &Unlocks::skills, &Unlocks::pets};

// `names` comes by value, so erasing from it leaves the caller's list as it was.
Names Without(Names names, const Names& others) {
    std::erase_if(names, [&](const std::string& name) { return std::ranges::count(others, name) > 0; });
    return names;
}

std::string Describe(const Unlocks& unlocks) {
    return ListCounts({{"cloudsave/heroes", unlocks.heroes.size()},
                       {"cloudsave/skills", unlocks.skills.size()},
                       {"cloudsave/skins", unlocks.skins.size()},
                       {"cloudsave/pets", unlocks.pets.size()}});
}

}  // namespace

std::string ListCounts(std::initializer_list<std::pair<const char*, std::size_t>> counts) {
    std::string text;
    for (const auto& [term, count] : counts) {
        // A count of 0 is skipped before the comma is added, so the counts 0, 2, 0, 1 give two
        // terms with one comma between them.
        if (count == 0) continue;
        if (!text.empty()) text += ScriptLocalization::Get("cloudsave/comma");
        text += Format(ScriptLocalization::Get(term), {std::to_string(count)});
    }
    return text;
}

int CloudSaveExtraData::GetPassTimes() { return RunsWon(StatisticData::data()); }

CloudSaveExtraData CloudSaveExtraData::CreateExtraData(const CloudSaveGameData& record) {
    CloudSaveExtraData summary;
    // This comes from the device's live statistics and not from the record, so it cancels out in
    // the difference of two summaries made together. WhatGoes therefore compares the wins itself.
    summary.GameSession = GetPassTimes();
    if (record.gameData) summary.Gem = record.gameData->gems;
    // What could be read up to here is still returned: the gems if there is progress, and 0 for
    // the rest.
    if (!record.gameData || !record.itemData) return LogError("A save without its progress or its items can't be summed up"), summary;

    // Seeds count by kind but materials by amount: 3 kinds of seeds, 4 blueprints and materials of
    // 10 and 5 make 3 + 4 + 15 = 22.
    std::int64_t items = std::ssize(record.itemData->seeds) + BlueprintsOwned(*record.itemData);
    for (const auto& [name, count] : record.itemData->materials) items += count;
    summary.ItemTotal = int(items);
    const Unlocks& owned = summary.unlocks = Unlocks::Of(*record.gameData);
    summary.HeroTotal = int(owned.heroes.size()), summary.SkinTotal = int(owned.skins.size());
    summary.SkillTotal = int(owned.skills.size()), summary.PetTotal = int(owned.pets.size());
    return summary;
}

CloudSaveExtraData CloudSaveExtraData::WithCounts(const CloudSaveExtraData& other, int sign) const {
    using Self = CloudSaveExtraData;
    Self result = *this;
    // Each product and sum is made in 64 bits and then narrowed. With a sign of -1, gems of 30 and
    // 100 give -70: the numbers may become negative.
    for (int Self::*count :
         {&Self::GameSession, &Self::Gem, &Self::ItemTotal, &Self::HeroTotal, &Self::SkinTotal, &Self::SkillTotal, &Self::PetTotal})
        result.*count = int(this->*count + std::int64_t(sign) * other.*count);
    return result;
}

// The lists tell more than the numbers. Heroes 0 and 1 less heroes 0 and 2 give a HeroTotal of 0,
// yet hero 1 remains in the list.
CloudSaveExtraData CloudSaveExtraData::operator-(const CloudSaveExtraData& other) const {
    CloudSaveExtraData rest = WithCounts(other, -1);
    for (const auto list : lists) rest.unlocks.*list = Without(unlocks.*list, other.unlocks.*list);
    std::erase_if(rest.unlocks.skins, [](const std::string& skin) { return skin.ends_with("-0"); });  // it comes with its hero
    return rest;
}

CloudSaveExtraData CloudSaveExtraData::operator+(const CloudSaveExtraData& other) const {
    CloudSaveExtraData both = WithCounts(other, 1);
    // Only keys that this summary lacks are appended, so what both have stands once in the list.
    for (const auto list : lists) std::ranges::copy(Without(other.unlocks.*list, unlocks.*list), std::back_inserter(both.unlocks.*list));
    return both;
}

bool CloudSaveExtraData::GetHasPositiveValue() const {
    return std::ranges::any_of(lists, [&](const auto list) { return !(unlocks.*list).empty(); });
}

std::string CloudSaveExtraData::ToString() const { return Describe(unlocks); }

// Works on a copy of the lists and strikes out what counts as bought. With a store that is
// everything on sale; without one, only what has its key in the device's restoreKeys.
std::string CloudSaveExtraData::GetExceptRMBPayDescribe() const {
    Unlocks earned = unlocks;
    // Without a store these are earned, too, but for those that were bought when there was one.
    const auto bought = [](const std::string& key) {
        return ChannelConfig::HasStore() || std::ranges::count(ItemData::data().restoreKeys, key) > 0;
    };
    for (const auto& [key, hero] : RestoreRole::key2Hero())
        if (bought(key)) std::erase(earned.heroes, std::to_string(hero));
    for (const auto& [key, skin] : RestoreRole::key2Skin())
        if (bought(key)) std::erase(earned.skins, skin);
    for (const std::string& skill : HeroSkillInfo::RMB_Skill()) {
        const std::size_t dash = skill.find('-');
        // A skill is written as "7-2". The first stoi stops at the dash and gives hero 7, the
        // second starts behind it and gives skill 2; the product key is made from the two.
        if (bought(UIBtnMaskDown::SkillProduct(std::stoi(skill), std::stoi(skill.substr(dash + 1))))) std::erase(earned.skills, skill);
    }
    return Describe(earned);
}
