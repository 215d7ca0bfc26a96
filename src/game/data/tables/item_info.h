// All blueprints, materials and seeds that players carry home, in the order in which the hero room lists them.
#pragma once

#include "game/foundation/lists/item_kinds.h"
#include "game/game.h"

struct ItemInfoRow {
    std::string name;          // of its template
    std::string targetObject;  // what a blueprint or a seed becomes
    int price = 0;
    bool isHidden = false;  // a blueprint that the weapon station keeps to itself until the player has it
};

struct ItemInfo {
    std::vector<ItemInfoRow> blueprints, materials, seeds;

    static const ItemInfo& info();  // read at its first use
    static void SetInfo(const ItemInfo& table);
    static void Save();  // for editors

    static bool IsBlueprint(const std::string& name);
    static bool IsBlueprintUnlocked(const std::string& name);  // researched
    static bool IsBlueprintGot(const std::string& name);       // or researched
    static emItemType GetPickableType(const std::string& name);
};

// A line of content/tables/items.csv: it makes the item's template, its place in the lists above, and its chance to be handed out.
struct ItemRow {
    std::string name;
    emItemType kind = emItemType::Material;
    std::string targetObject;
    int price = 0;
    bool isHidden = false;
    int pool = -1;  // 0 common to 2 rare: which eggs, wells and tasks hand it out; -1: none does
    int weight = 0;
    int minCount = 1, maxCount = 1;

    static std::vector<ItemRow> All();  // and a seed for each line of plants.csv
};
