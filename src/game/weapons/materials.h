// What it takes to forge a weapon, and what is left when one is melted: materials and how many of each.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

using Materials = std::vector<std::pair<std::string, int>>;  // each once

// On a weapon that takes something else than its kind does.
class IMaterialProvider {
public:
    virtual ~IMaterialProvider() = default;
    virtual Materials GetMaterials() = 0;
};

// By the kind of weapon, and by its level.
struct DefaultWeaponMaterial {
    OrderedMap<emWeaponType, float> meterialFactor, extraMeterialFactor;
    OrderedMap<emWeaponType, std::vector<std::string>> defaultMaterial;
    std::vector<int> baseMaterialNumber{2, 3, 6, 10, 15, 20}, extraMaterialNumber{0, 0, 0, 2, 3, 4};

    static const DefaultWeaponMaterial& data();
    // Of each material in such a list, for that weapon.
    int BaseCount(const RGWeapon& weapon, const std::vector<std::string>& materials) const;
};
