/*
 * Holds one cached weapon table and hands out random weapon names by kind, level or drop level. No
 * separate drop table is kept: the WeaponDropInfo functions go through WeaponInfo::info() at each
 * call, so a Reload reaches them as well. The draws choose at random, ask WeaponUnlock and try
 * again, with a limit on the tries.
 */
#include "game/data/weapon_info.h"

#include "engine/content/checks.h"
#include "game/data/battle_data.h"
#include "game/data/item_info.h"
#include "game/foundation/game_util.h"
#include "game/weapons/weapon.h"

static constexpr int most_tries = 1000;  // of a draw, before the first that will do is taken

static std::optional<WeaponInfo>& Loaded() {
    static std::optional<WeaponInfo> table;
    return table;
}
// The next info() reads the table again; rows and references taken before must not be used any
// more.
void WeaponInfo::Reload() { Loaded().reset(); }

const WeaponInfo& WeaponInfo::info() {
    std::optional<WeaponInfo>& table = Loaded();
    if (table && !table->weapons.empty()) return *table;
    table.emplace();
    table->weapons = ReadTable<WeaponInfoRow>("weapons");
    for (int i = 0; WeaponInfoRow & row : table->weapons) {
        row.name = "weapon_" + row.name;
        table->name2Weapon[row.name] = i;
        table->level2Weapon[row.level].push_back(i);
        table->type2Weapon[row.type].push_back(i++);
    }
    return *table;
}

const WeaponInfoRow* WeaponInfo::Find(const std::string& name) const {
    const auto at = name2Weapon.find(name);
    return at == name2Weapon.end() ? nullptr : &weapons[at->second];
}

// A blueprint that nobody has researched locks its weapon. Playing together, what one has the others may find, too.
bool WeaponDropInfo::WeaponUnlock(const std::string& name) {
    // Comes first, so neither a blueprint nor company can open such a weapon.
    if (BattleData::data().CompareFactor(emBattleFactor::MelleOnly) && !RGWeapon::IsMelle(name)) return false;
    const std::string blueprint = "blueprint_" + name;
    return !ItemInfo::IsBlueprint(blueprint) || ItemInfo::IsBlueprintUnlocked(blueprint) || GameUtil::IsMultiGame();
}
bool WeaponInfo::WeaponUnlock(const std::string& name) {
    const WeaponInfoRow* row = info().Find(name);
    return (!row || row->forgeable) && WeaponDropInfo::WeaponUnlock(name);
}

std::string WeaponInfo::GetWeaponWithType(emWeaponType type, int rowLevel, RGRandom& rg_random,
                                          const std::set<std::string>& invalidWeapons) {
    static constexpr emWeaponType melle[] = {emWeaponType::Strange, emWeaponType::Spear, emWeaponType::Sword, emWeaponType::Axe};
    const WeaponInfo& table = info();
    if (BattleData::data().CompareFactor(emBattleFactor::MelleOnly) &&
        std::find(std::begin(melle), std::end(melle), type) == std::end(melle))
        type = emWeaponType::Strange;
    const auto kind = table.type2Weapon.find(type);
    if (kind == table.type2Weapon.end()) {
        LogError("No weapon is a " + NameOf(type));
        return {};
    }
    const std::vector<int>& rows = kind->second;
    for (int tries = 0; tries < most_tries; ++tries) {
        const WeaponInfoRow& row = table.weapons[rows[rg_random.Range(0, int(rows.size()))]];
        // After the first try invalidWeapons no longer counts, so a kind whose sole open weapon is
        // unwanted can still yield it.
        if (!WeaponUnlock(row.name) || (tries == 0 && invalidWeapons.count(row.name))) continue;
        // A level 5 row needs drop level 6 and a roll of 80 or more, about one in five.
        if (row.level == 5 && (WeaponDropInfo::GetWeaponLevel(row.name) != 6 || rg_random.Range(0, 100) < 80)) continue;
        // A row up to rowLevel returns at once half the time, else it meets the tests below. For
        // level 3 that makes 50% plus 60% of the rest, 80% in all, against 60% when rowLevel is
        // lower.
        if (row.level <= rowLevel && rg_random.Range(0, 100) < 50) return row.name;
        if (row.level == 4 && rg_random.Range(0, 100) < 60) continue;
        if (row.level == 3 && rg_random.Range(0, 100) < 40) continue;
        return row.name;
    }
    LogError("Hardly any " + NameOf(type) + " may be drawn");
    // The first row of the kind, locked or not, so that a known kind doesn't end in an empty name.
    return table.weapons[rows[0]].name;
}

std::string WeaponInfo::GetWeaponWithLevel(int level, RandomSource rg_random, int tryCount) {
    const auto rows = info().level2Weapon.find(level);
    if (rows == info().level2Weapon.end()) return {};
    for (;; --tryCount) {
        const std::string& name = info().weapons[RandomUtil::GetRandomObject(rows->second, rg_random)].name;
        // Stands after the draw, so even a count of 0 makes one draw before the empty name is
        // returned.
        if (tryCount <= 0) return {};
        if (WeaponUnlock(name)) return name;
    }
}

// Walks the whole table at each call; in a draw that means once per try, since luck can change the
// level.
std::vector<std::string> WeaponDropInfo::OfLevel(int level) {
    std::vector<std::string> names;
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons)
        if (row.dropLevel == level) names.push_back(row.name);
    return names;
}

int WeaponDropInfo::GetWeaponLevel(const std::string& name) {
    const WeaponInfoRow* row = WeaponInfo::info().Find(name);
    // -1 covers both an unknown name and a weapon with drop level 0.
    return row && row->dropLevel > 0 ? row->dropLevel : -1;
}

std::string WeaponDropInfo::GetWeaponWithDropLevel(int level, RandomSource rg_random, const std::set<std::string>& invalidWeapons) {
    const BattleData& run = BattleData::data();
    const bool good = run.CompareFactor(emBattleFactor::GoodLuck), bad = run.CompareFactor(emBattleFactor::BadLuck);
    for (int tries = 0; tries < most_tries; ++tries) {
        // Shared by both kinds of luck, so together they cancel out from level 2 to 4. Level 1 has
        // only the way up: with both, r = 10 gives 2.
        const int r = rg_random.Range(0, 100);
        int from = level;
        if (level == 5 && good && r <= 4) from = 6;
        if (level < 5 && good && r < 50) ++from;
        if (level >= 2 && bad && r < 50) --from;
        const std::vector<std::string> names = OfLevel(from);
        // A level without weapons ends the draw at once and leaves the choice to the search below.
        if (names.empty()) break;
        const std::string name = RandomUtil::GetRandomObject(names, rg_random);
        if (WeaponUnlock(name) && (tries > 0 || !invalidWeapons.count(name))) return name;
    }
    LogError("No weapon may drop at level " + std::to_string(level));
    // Any drop level above 0 will do here, and the first open row in table order wins. An empty
    // name means that no weapon that drops is open.
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons)
        if (row.dropLevel > 0 && WeaponUnlock(row.name)) return row.name;
    return {};
}

RECORD(WeaponInfoRow) { FIELDS(name, title, indroduce, indroduceAuthor, level, dropLevel, isMelle, forgeable, type, tags); }

// Whatever a chest asks for, somebody who fights with blades only must find one too.
static const bool checked = AddContentCheck("weapons", [](ContentReport& report) {
    std::array<bool, 7> has{};
    const std::vector<WeaponInfoRow> rows = ReadTable<WeaponInfoRow>("weapons");
    for (const WeaponInfoRow& row : rows)
        if (row.isMelle && row.dropLevel >= 0 && row.dropLevel < 7) has[row.dropLevel] = true;
    // An empty table reports nothing, instead of six missing levels.
    for (int level = 1; level < 7 && !rows.empty(); ++level)
        if (!has[level]) report.Wrong("table/weapons", "No melee weapon drops at level " + std::to_string(level) + '.');
});
