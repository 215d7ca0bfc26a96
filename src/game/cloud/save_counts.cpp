/*
 * Reduces a save's tables to key lists and totals. The functions read the records they are given,
 * together with the weapon and enemy tables, and change neither. Unlocks::Of yields text keys that
 * two saves can be compared by, while the others yield one number or a yes or no. The summary, the
 * loss question and the progress scope are built on them.
 */
#include "game/cloud/save_counts.h"

#include <algorithm>

#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/lists/item_kinds.h"

// Only what is unlocked gets a key. Hero 7 with skin 2 owned adds "7-2" to the skins, and a skin
// in any state but owned_skin adds nothing.
Unlocks Unlocks::Of(const UlvoGameData& game) {
    const auto number = [](auto value) { return std::to_string(int(value)); };
    Unlocks owned;
    for (const auto& [hero, unlocked] : game.heroUnlock)
        if (unlocked) owned.heroes.push_back(number(hero));
    for (const auto& [hero, skins] : game.skinLock)
        for (const auto& [skin, state] : skins)
            if (state == owned_skin) owned.skins.push_back(number(hero) + "-" + number(skin));
    for (const auto& [hero, skills] : game.heroSkillUnlock)
        for (const auto& [skill, unlocked] : skills)
            if (unlocked) owned.skills.push_back(number(hero) + "-" + number(skill));
    for (const auto& [pet, unlocked] : game.petUnlock)
        if (unlocked) owned.pets.push_back(number(pet));
    return owned;
}

int RunsWon(const StatisticData& statistics) {
    // The first count is widened so that the sum is made in 64 bits, and only the result is
    // narrowed.
    return int(std::int64_t(statistics.GetEventCount("pass_badass")) + statistics.GetEventCount("pass"));
}

int BlueprintsOwned(const ItemData& items) {
    // The statuses are ordered: Got and whatever stands above it count as owned.
    return int(std::ranges::count_if(items.blueprints, [](const auto& blueprint) { return blueprint.second >= emBluePrintStatus::Got; }));
}

int WeaponsFound(const StatisticData& statistics) {
    // These seven have no number in their names, so their count is taken off GetWeaponCount() to
    // find how many numbered ones there are.
    static constexpr const char* others[] = {"ring_0", "ring_1", "ring_2", "ring_3", "weapon_shower", "weapon_shovel", "weapon_fertilizer"};
    static constexpr const char* heroes[] = {"alchemist", "assassin", "druid", "elves",   "engineer", "mage",     "paladin",
                                             "priest",    "ranger",   "robot", "vampire", "viking",   "werewolf", "necromancer"};
    int found = 0;
    // Adds 1 for a name found at least once: fifty finds of one weapon still count as one.
    const auto count = [&](const std::string& name) { found += statistics.GetObtainTime(name) != 0; };
    // Numbers are padded to three digits: 7 gives "weapon_007", 42 "weapon_042" and 123
    // "weapon_123". With a weapon count of 107 the loop ends at "weapon_099".
    for (int i = 0, numbered = DataUtil::GetWeaponCount() - int(std::size(others)); i < numbered; ++i)
        count((i < 10 ? "weapon_00" : i < 100 ? "weapon_0" : "weapon_") + std::to_string(i));
    for (const char* name : others) count(name);
    for (const char* hero : heroes) count(std::string("weapon_init_") + hero);
    return found;
}

bool IsForgeable(const StatisticData& statistics, const std::string& weapon) {
    constexpr int enough = 3;  // as the forge's window has it
    return statistics.GetObtainTime(weapon) >= enough;
}

int WeaponsFoundOften(const StatisticData& statistics) {
    constexpr int often = 8;
    const auto found = [&](const auto& weapon) { return statistics.GetObtainTime(weapon.first) >= often; };
    // Walks the weapon table and not the statistics, so a name that the table lacks is never
    // counted.
    return int(std::ranges::count_if(WeaponInfo::info().name2Weapon, found));
}

static std::int64_t Kills(const StatisticData& statistics, bool bosses) {
    std::int64_t sum = 0;
    for (const auto& [place, foes] : EnemyInfos::info().scene2Enemy)
        for (const EnemyInfo& foe : foes)
            if (foe.Counts() && foe.IsBoss() == bosses) sum += statistics.GetObtainTime(foe.enemyId);
    return sum;
}
std::int64_t EnemiesKilled(const StatisticData& statistics) { return Kills(statistics, false); }
std::int64_t BossesKilled(const StatisticData& statistics) { return Kills(statistics, true); }
