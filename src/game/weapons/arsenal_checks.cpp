/*
 * Looks through the weapon table for rows that are missing, pictures that are missing or shared,
 * and recipes that can't be carried out. CheckArsenal first works out which weapons can be got at
 * all, from the whole table, and then checks row by row against that set. Its checks report what
 * they find and go on. The check is registered when the program's static objects are set up.
 */
#include "game/weapons/arsenal_checks.h"

#include <algorithm>

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/fusion.h"

namespace {

constexpr const char* table = "table/weapons";
constexpr int numbered = 300;  // the cloud save counts them by their numbers

// Beside the numbers, code asks for these by name.
constexpr const char* named[] = {"000x", "000xx", "070x", "135x", "shovel", "shower", "fertilizer"};

Template WeaponOf(const WeaponInfoRow& row) { return Content::FindTemplate("weapon_" + row.name); }

void CheckNames(const std::vector<WeaponInfoRow>& rows, ContentReport& report) {
    const auto need = [&](const std::string& name) {
        if (std::ranges::find(rows, name, &WeaponInfoRow::name) == rows.end()) report.Wrong(table, "The row " + name + " is missing.");
    };
    // Adding 1000 and cutting the first digit pads with zeros: 7 gives 1007 and then "007". The
    // range runs from "000" to "299".
    for (int number = 0; number < numbered; ++number) need(std::to_string(1000 + number).substr(1));
    for (const char* name : named) need(name);
}

// The map goes from a picture's name to the first row that has it, and is shared by all rows of
// one run. Since emplace keeps the old entry, a third user is also reported against the first.
void CheckRow(const WeaponInfoRow& row, int at, std::map<std::string, std::string>& pictures, ContentReport& report) {
    const Template weapon = WeaponOf(row);
    if (!weapon) return;  // told where it failed
    const Ref<Object> first = weapon->Child(0);
    const Ref<SpriteRenderer> picture = PartOf<SpriteRenderer>(first);
    if (!picture || !picture->sprite)
        report.Wrong(table, at, row.name + " has no picture.");
    else if (const auto [owner, own] = pictures.emplace(picture->sprite.Name(), row.name); !own)
        report.Wrong(table, at, row.name + " has the picture of " + owner->second + '.');
}

// From chests and bosses, as a hero's first weapon or a better variant, and by fusing those.
std::set<std::string> Obtainable(const std::vector<WeaponInfoRow>& rows) {
    // Holds the names of templates, with their "weapon_", because recipes refer to templates and
    // not to rows.
    std::set<std::string> found;
    std::vector<Ref<WeaponFusion>> recipes;
    for (const WeaponInfoRow& row : rows) {
        const Template weapon = WeaponOf(row);
        if (!weapon) continue;
        const bool given = std::ranges::count(row.tags, emWeaponTag::InitWeapon) > 0 || row.name.ends_with('x');
        if (row.dropLevel > 0 || given || weapon->Get("BossWeapon")) found.insert(weapon->name);
        for (const Ref<WeaponFusion>& recipe : weapon->GetAll<WeaponFusion>()) recipes.push_back(recipe);
    }
    // An unset ingredient counts as not at hand, so a recipe with one adds nothing here.
    const auto at_hand = [&](const Template& part) { return part && found.contains(part->name); };
    // Repeats until a pass adds nothing, since one recipe may need the result of a later one. If A
    // is given and the recipes are C from B, then B from A, the first pass finds B, the second C,
    // and the third ends the loop. It must end, because the set only grows and the recipes are
    // finite.
    for (bool more = true; std::exchange(more, false);)
        for (const Ref<WeaponFusion>& recipe : recipes)
            if (recipe->targetWeapon && std::ranges::all_of(recipe->Ingredients(), at_hand))
                more |= found.insert(recipe->targetWeapon->name).second;
    return found;
}

void CheckRecipes(const WeaponInfoRow& row, int at, const std::set<std::string>& obtainable, ContentReport& report) {
    const Template weapon = WeaponOf(row);
    if (!weapon) return;
    // Ingredients lists the optional parts of a recipe too, so these must be obtainable as well.
    for (const Ref<WeaponFusion>& recipe : weapon->GetAll<WeaponFusion>())
        for (const Template& part : recipe->Ingredients())
            if (part && !obtainable.contains(part->name))
                report.Wrong(table, at, "The recipe of " + row.name + " takes " + part->name + ", which nobody can get.");
    if (std::ranges::count(row.tags, emWeaponTag::FusionOnly) > 0 && !obtainable.contains(weapon->name))
        report.Wrong(table, at, "No recipe makes " + row.name + '.');
}

const bool checked = AddContentCheck("arsenal", [](ContentReport& report) {
    // An empty table is left alone here; CheckNames would report all 307 names as missing.
    if (const std::vector<WeaponInfoRow> rows = ReadTable<WeaponInfoRow>("weapons"); !rows.empty()) CheckArsenal(rows, report);
});

}  // namespace

void CheckArsenal(const std::vector<WeaponInfoRow>& rows, ContentReport& report) {
    CheckNames(rows, report);
    // Needs all rows before the loop, as a recipe may take a weapon from further down.
    const std::set<std::string> obtainable = Obtainable(rows);
    std::map<std::string, std::string> pictures;
    for (int at = 0; at < int(rows.size()); ++at) {
        CheckRow(rows[at], at, pictures, report);
        CheckRecipes(rows[at], at, obtainable, report);
    }
}
