// What players carry home: it lies in the dungeon until somebody takes it, and is called what it counts as.
#pragma once

#include "game/foundation/item_kinds.h"
#include "game/objects/item.h"

class ItemPickable : public RGItem {
public:
    emItemType itemType = emItemType::Material;
    int count = 1;
    int item_level = 0;  // its rarity
    std::string _name;   // shown last

    int GetItemValue() override { return RGItem::GetItemValue() * count; }
    int GetItemLevel() override { return item_level; }
    std::string GetItemName() override;
};

// Researched at the weapon station, it unlocks its target.
class ItemBluePrint : public ItemPickable {
public:
    std::string _targetName;
    OrderedMap<std::string, int> _researchMaterial;  // by name
    bool noBlueprint = false;                        // can be researched without being found
    bool isHidden = false;                           // the station keeps it to itself until it is found
    int bluePrintLevel = 0;
    int weaponDropLevel = -1;

    const std::string& targetName();
    OrderedMap<Template, int> researchMaterial() const;
};
