/*
 * Loads the weapon table and draws random weapons from it by kind, level or drop level.
 * WeaponInfo::info() reads and indexes the rows; WeaponDropInfo::info() is derived from them, so
 * the two caches are thrown away together. The draws pick a row at random, test it with
 * WeaponUnlock and try again, up to a limit. A content check looks for gaps that would leave some
 * player without a weapon.
 */
#include "game/data/tables/weapon_info.h"

#include "engine/content/checks.h"
#include "game/data/saves/battle_data.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/xml_tables.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/run/game_util.h"
#include "game/weapons/weapon.h"

static constexpr int most_tries = 1000;  // of a draw, before the first that will do is taken

static std::optional<WeaponInfo>& Loaded() {
    static std::optional<WeaponInfo> table;
    return table;
}
static std::optional<WeaponDropInfo>& LoadedDrops() {
    static std::optional<WeaponDropInfo> table;
    return table;
}
// Both go, since the drop table is copied from the weapon table. References and row pointers taken
// from info() earlier are dead afterwards.
void WeaponInfo::Reload() {
    Loaded().reset();
    LoadedDrops().reset();
}

static bool IsMelleType(emWeaponType type) {
    const auto& melle = WeaponInfo::melleWeaponTypes;
    return std::find(std::begin(melle), std::end(melle), type) != std::end(melle);
}

const WeaponInfo& WeaponInfo::info() {
    std::optional<WeaponInfo>& table = Loaded();
    if (table && !table->weapons.empty()) return *table;
    LoadedDrops().reset();
    table.emplace();
    table->weapons = ReadTable<WeaponInfoRow>("weapons");
    for (int i = 0; WeaponInfoRow & row : table->weapons) {
        // Comes before the indexing, as Find and the drop table know weapons by the prefixed name:
        // "bow" in the table becomes "weapon_bow".
        row.name = "weapon_" + row.name;
        table->name2Weapon[row.name] = i;
        table->level2Weapon[row.level].push_back(i);
        table->type2Weapon[row.type].push_back(i++);
    }
    // An introduction replaces the row's own text; its id must be the prefixed name, and one
    // without a row is skipped.
    for (const auto& [name, words] : WeaponIntroduceXmlReader::AllIntroductions())
        if (const auto at = table->name2Weapon.find(name); at != table->name2Weapon.end()) table->weapons[at->second].indroduce = words;
    return *table;
}

const WeaponInfoRow* WeaponInfo::Find(const std::string& name) const {
    const auto at = name2Weapon.find(name);
    return at == name2Weapon.end() ? nullptr : &weapons[at->second];
}

// A blueprint that nobody has researched locks its weapon. Playing together, what one has the others may find, too.
bool WeaponDropInfo::WeaponUnlock(const std::string& name) {
    if (BattleData::data().CompareFactor(emBattleFactor::MelleOnly) && !RGWeapon::IsMelle(name)) return false;
    const std::string blueprint = "blueprint_" + name;
    return !ItemInfo::IsBlueprint(blueprint) || ItemInfo::IsBlueprintUnlocked(blueprint) || GameUtil::IsMultiGame();
}
// Stricter than the drop rule: a weapon that isn't forgeable is refused here, though it may still
// drop.
bool WeaponInfo::WeaponUnlock(const std::string& name) {
    const WeaponInfoRow* row = info().Find(name);
    return (!row || row->forgeable) && WeaponDropInfo::WeaponUnlock(name);
}

std::string WeaponInfo::GetWeaponWithType(emWeaponType type, int rowLevel, RGRandom& rg_random,
                                          const std::set<std::string>& invalidWeapons) {
    const WeaponInfo& table = info();
    if (BattleData::data().CompareFactor(emBattleFactor::MelleOnly) && !IsMelleType(type)) type = emWeaponType::Strange;
    const auto kind = table.type2Weapon.find(type);
    if (kind == table.type2Weapon.end()) {
        LogError("No weapon is a " + NameOf(type));
        return {};
    }
    const std::vector<int>& rows = kind->second;
    for (int tries = 0; tries < most_tries; ++tries) {
        const WeaponInfoRow& row = table.weapons[rows[rg_random.Range(0, int(rows.size()))]];
        // The unwanted names are turned down on the first try only; a later try may return one.
        if (!WeaponUnlock(row.name) || (tries == 0 && invalidWeapons.count(row.name))) continue;
        if (row.level == 5 && (WeaponDropInfo::GetWeaponLevel(row.name) != 6 || rg_random.Range(0, 100) < 80)) continue;
        // Rows up to rowLevel get an extra chance before the tests for rare ones. A level 4 row
        // passes at 70% for rowLevel 4, half here and 40% of the other half below, but at 40% for
        // rowLevel 3.
        if (row.level <= rowLevel && rg_random.Range(0, 100) < 50) return row.name;
        if (row.level == 4 && rg_random.Range(0, 100) < 60) continue;
        if (row.level == 3 && rg_random.Range(0, 100) < 40) continue;
        return row.name;
    }
    LogError("Hardly any " + NameOf(type) + " may be drawn");
    // Ignores levels and chances and takes the kind's first open row, or else its first row though
    // locked. The list can't be empty, as a kind enters the index with its first row.
    for (int row : rows)
        if (WeaponUnlock(table.weapons[row].name)) return table.weapons[row].name;
    return table.weapons[rows[0]].name;
}

std::string WeaponInfo::GetWeaponWithLevel(int level, RandomSource rg_random, int tryCount) {
    const auto rows = info().level2Weapon.find(level);
    if (rows == info().level2Weapon.end()) return {};
    for (;; --tryCount) {
        // Drawn before the count is tested, so a tryCount of 2 draws up to three names and tests
        // two. The caller must expect an empty name.
        const std::string& name = info().weapons[RandomUtil::GetRandomObject(rows->second, rg_random)].name;
        if (tryCount <= 0) return {};
        if (WeaponUnlock(name)) return name;
    }
}

const WeaponDropInfo& WeaponDropInfo::info() {
    std::optional<WeaponDropInfo>& table = LoadedDrops();
    if (!table) {
        const WeaponInfo& all = WeaponInfo::info();  // first: reading it throws this table away
        table.emplace();
        for (const WeaponInfoRow& row : all.weapons)
            if (row.dropLevel > 0) table->level2Weapon[row.dropLevel].push_back({row.title, row.name});
    }
    return *table;
}

int WeaponDropInfo::GetWeaponLevel(const std::string& name) {
    const WeaponInfoRow* row = WeaponInfo::info().Find(name);
    return row && row->dropLevel > 0 ? row->dropLevel : -1;
}

std::string WeaponDropInfo::GetWeaponWithDropLevel(int level, RandomSource rg_random, const std::set<std::string>& invalidWeapons) {
    level = std::clamp(level, 1, 6);  // no other levels are in the table
    const BattleData& run = BattleData::data();
    const bool good = run.CompareFactor(emBattleFactor::GoodLuck), bad = run.CompareFactor(emBattleFactor::BadLuck);
    for (int tries = 0; tries < most_tries; ++tries) {
        // One number serves good and bad luck. At level 3 with r = 20, good luck alone leads to 4,
        // bad luck alone to 2, and both cancel out. The conditions on level keep the result within
        // 1 to 6.
        const int r = rg_random.Range(0, 100);
        int from = level;
        if (level == 5 && good && r <= 4) from = 6;
        if (level < 5 && good && r < 50) ++from;
        if (level >= 2 && bad && r < 50) --from;
        const auto rows = info().level2Weapon.find(from);
        if (rows == info().level2Weapon.end()) break;
        const std::string& name = rows->second[rg_random.Range(0, int(rows->second.size()))].name;
        if (WeaponUnlock(name) && (tries > 0 || !invalidWeapons.count(name))) return name;
    }
    LogError("No weapon may drop at level " + std::to_string(level));
    // Takes the first open weapon of whichever level has one first; failing that a locked one, and
    // an empty name only if nothing drops.
    for (const auto& [drop_level, rows] : info().level2Weapon)
        for (const WeaponDropRow& row : rows)
            if (WeaponUnlock(row.name)) return row.name;
    return info().level2Weapon.empty() ? "" : info().level2Weapon.begin()->second[0].name;
}

void WeaponInfo::Save() { JsonUtil::SaveJson(info(), Files::Folder() + "/Resources/WeaponInfo.json", true); }
void WeaponDropInfo::Save() { JsonUtil::SaveJson(info(), Files::Folder() + "/Resources/WeaponDropInfo.json", true); }

RECORD(WeaponInfo) { FIELDS(weapons, name2Weapon, level2Weapon, type2Weapon); }
RECORD(WeaponDropRow) { FIELDS(title, name, weight); }
RECORD(WeaponDropInfo) { FIELDS(level2Weapon); }
RECORD(WeaponInfoRow) { FIELDS(name, title, indroduce, indroduceAuthor, level, dropLevel, isMelle, forgeable, type, tags); }

// Whatever a chest or a hand asks for, somebody without blueprints must find it; so must somebody who fights with blades only.
static const bool checked = AddContentCheck("weapons", [](ContentReport& report) {
    std::array<bool, 7> drops{};
    std::map<emWeaponType, bool> kinds;
    const std::vector<WeaponInfoRow> rows = ReadTable<WeaponInfoRow>("weapons");
    for (const WeaponInfoRow& row : rows) {
        // These rows are fresh from the table and lack the prefix, so the whole blueprint name is
        // put together here.
        const bool open = !ItemInfo::IsBlueprint("blueprint_weapon_" + row.name);
        if (open && row.isMelle && row.dropLevel >= 0 && row.dropLevel < 7) drops[row.dropLevel] = true;
        // Asks for a row that GetWeaponWithType can give to anyone: level 5 is left out because it
        // hangs on the drop level and a rare roll, and the blade kinds need a real melee weapon.
        kinds[row.type] |= open && row.forgeable && row.level < 5 && (row.isMelle || !IsMelleType(row.type));
    }
    if (rows.empty()) return;
    // Adds the kind even if no row has it, because blades-only draws are led to it.
    kinds[emWeaponType::Strange];
    for (int level = 1; level < 7; ++level)
        if (!drops[level])
            report.Wrong("table/weapons", "No melee weapon without a blueprint drops at level " + std::to_string(level) + '.');
    for (const auto& [kind, good] : kinds)
        if (!good) report.Wrong("table/weapons", "No " + NameOf(kind) + " can be drawn by everybody.");
});
