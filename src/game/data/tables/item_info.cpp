/*
 * Sorts the lines of the item table, and a seed for each plant, into blueprints, materials and
 * seeds, and answers what kind an item name is. The lists are made at the first call of info() and
 * shared from then on. Whether a blueprint is owned or researched comes from the player's ItemData
 * instead.
 */
#include "game/data/tables/item_info.h"

#include "game/data/saves/item_data.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/lists/item_kinds.h"

RECORD(ItemInfoRow) { FIELDS(name, targetObject, price, isHidden); }
RECORD(ItemInfo) { FIELDS(blueprints, materials, seeds); }
RECORD(ItemRow) { FIELDS(name, kind, targetObject, price, isHidden, pool, weight, minCount, maxCount); }

std::vector<ItemRow> ItemRow::All() {
    std::vector<ItemRow> rows = ReadTable<ItemRow>("items");
    for (ItemRow seed : ReadTable<ItemRow>("plants")) {
        seed.kind = emItemType::Seed;
        // Must come before the suffix is added: plant "x" gives a seed named "x_seed" that becomes
        // "x".
        seed.targetObject = seed.name;
        seed.name += "_seed";
        rows.push_back(seed);
    }
    return rows;
}

static std::optional<ItemInfo>& Table() {
    static std::optional<ItemInfo> table;
    return table;
}

const ItemInfo& ItemInfo::info() {
    std::optional<ItemInfo>& table = Table();
    if (!table) {
        table.emplace();
        for (const ItemRow& row : ItemRow::All()) {
            // Kinds without a list of their own fall to the materials; token tickets do so as
            // well, but are then kept out below.
            auto& list = row.kind == emItemType::BluePrint ? table->blueprints
                         : row.kind == emItemType::Seed    ? table->seeds
                                                           : table->materials;
            if (row.kind != emItemType::TokenTicket) list.push_back({row.name, row.targetObject, row.price, row.isHidden});
        }
    }
    return *table;
}
void ItemInfo::SetInfo(const ItemInfo& table) { Table() = table; }
void ItemInfo::Save() { JsonUtil::SaveJson(info(), Files::Folder() + "/Resources/ItemInfo.json"); }

static bool Lists(const std::vector<ItemInfoRow>& rows, const std::string& name) {
    return std::any_of(rows.begin(), rows.end(), [&](const ItemInfoRow& row) { return row.name == name; });
}

bool ItemInfo::IsBlueprint(const std::string& name) { return Lists(info().blueprints, name); }
// Names that are no blueprint are refused before the player's data is asked.
bool ItemInfo::IsBlueprintUnlocked(const std::string& name) {
    return IsBlueprint(name) && ItemData::data().GetBluePrintStatus(name) == emBluePrintStatus::Researched;
}
bool ItemInfo::IsBlueprintGot(const std::string& name) {
    return IsBlueprint(name) && ItemData::data().GetBluePrintStatus(name) != emBluePrintStatus::None;
}
emItemType ItemInfo::GetPickableType(const std::string& name) {
    if (IsBlueprint(name)) return emItemType::BluePrint;
    if (Lists(info().seeds, name)) return emItemType::Seed;
    if (Lists(info().materials, name)) return emItemType::Material;
    // Tickets are in none of the three lists, so the start of the name has to tell them.
    return name.starts_with("token") ? emItemType::TokenTicket : emItemType::None;
}
