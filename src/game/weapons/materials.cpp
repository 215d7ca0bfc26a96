/*
 * Works out bills of materials for weapons from a table keyed by weapon kind. GetMaterials asks a
 * provider on the weapon first and falls back on the default bill of its kind. BaseCount turns
 * kind, level and value into a number for each material, and the bills are put together with Add,
 * which merges names that come up twice.
 */
#include "game/weapons/materials.h"
#include "game/foundation/lists/weapon_kinds.h"

#include <cmath>

#include "engine/content/checks.h"

struct WeaponMaterialRow {
    emWeaponType type = emWeaponType::Default;
    float factor = 1, extraFactor = 1;
    std::vector<std::string> materials;
};
RECORD(WeaponMaterialRow) { FIELDS(type, factor, extraFactor, materials); }

const DefaultWeaponMaterial& DefaultWeaponMaterial::data() {
    // Read on the first call and kept for all later ones. A second row for the same type would
    // replace the first.
    static const DefaultWeaponMaterial table = [] {
        DefaultWeaponMaterial made;
        for (const WeaponMaterialRow& row : ReadTable<WeaponMaterialRow>("weapon_materials")) {
            made.meterialFactor[row.type] = row.factor;
            made.extraMeterialFactor[row.type] = row.extraFactor;
            made.defaultMaterial[row.type] = row.materials;
        }
        return made;
    }();
    return table;
}

// Keeps the order in which names first came: one listed twice with 6 each time ends as a single
// entry of 12.
static void Add(Materials& to, const std::string& material, int count) {
    for (auto& [name, known] : to)
        if (name == material) {
            known += count;
            return;
        }
    to.emplace_back(material, count);
}

// Factor 1, level 2 and value 47 give 1 * 6 + 5 = 11, which two materials share as 5.5, rounded up
// to 6 of each. The list must not be empty, since its size is the divisor, and the level must have
// an entry in baseMaterialNumber.
int DefaultWeaponMaterial::BaseCount(const RGWeapon& weapon, const std::vector<std::string>& materials) const {
    const float worth = std::nearbyint(float(weapon.item_value) / 10);
    const float amount = meterialFactor.at(weapon.weapon_type) * float(baseMaterialNumber.at(weapon.item_level)) + worth;
    return int(std::ceil(amount / float(materials.size())));
}

Materials RGWeapon::GetMaterials() {
    const Ref<IMaterialProvider> own = Get<IMaterialProvider>();
    return own ? own->GetMaterials() : GetDefaultMaterials();
}

Materials RGWeapon::GetDefaultMaterials() {
    const DefaultWeaponMaterial& table = DefaultWeaponMaterial::data();
    const auto kind = table.defaultMaterial.find(weapon_type);
    // Checked before BaseCount, which has no answer for a level past the table or for an empty
    // list. A row fills all three maps together, so a kind found here has its factor too.
    if (item_level >= int(table.baseMaterialNumber.size()) || kind == table.defaultMaterial.end() || kind->second.empty()) return {};
    Materials bill;
    for (const std::string& material : kind->second) Add(bill, material, table.BaseCount(*this, kind->second));
    return bill;
}

// Some of its kind's materials, or others, and something rare.
class WeaponMaterial : public Behaviour, public IMaterialProvider {
public:
    float materialFactor = 1;
    std::vector<std::string> materials;  // none: those of its kind
    std::vector<std::string> extraMaterials;

    Materials GetMaterials() override {
        const DefaultWeaponMaterial& table = DefaultWeaponMaterial::data();
        const Ref<RGWeapon> weapon = Get<RGWeapon>();
        const emWeaponType kind = weapon->weapon_type;
        // Filled in on the first call and kept, so later calls work with this copy of the kind's
        // list.
        if (materials.empty()) materials = table.defaultMaterial.at(kind);
        Materials bill;
        // The fraction is cut off, but one is always asked for: factor 0.5 on a count of 5 gives
        // 2, factor 0.1 gives 1.
        const int count = std::max(1, int(materialFactor * float(table.BaseCount(*weapon, materials))));
        for (const std::string& material : materials) Add(bill, material, count);
        if (extraMaterials.empty()) return bill;
        // At level 5 with factor 1, three rare materials share 4, which rounds up to 2 of each.
        const float rare = table.extraMeterialFactor.at(kind) * float(table.extraMaterialNumber.at(weapon->item_level));
        const int each = std::max(1, int(std::ceil(rare / float(extraMaterials.size()))));
        for (const std::string& material : extraMaterials) Add(bill, material, each);
        return bill;
    }
};

// A bill of its own, or on top of its kind's.
class CustomWeaponMaterial : public Behaviour, public IMaterialProvider {
public:
    bool isAddtional = false;
    OrderedMap<std::string, int> materials;

    Materials GetMaterials() override {
        // With isAddtional, a material that is also in the kind's bill has both counts summed by
        // Add.
        Materials bill = isAddtional ? Get<RGWeapon>()->GetDefaultMaterials() : Materials();
        for (const auto& [material, count] : materials) Add(bill, material, count);
        return bill;
    }
};

// Marks a weapon that a smith could make anew; none does so yet.
class WeaponReforge : public Behaviour {
public:
    void ReforgeWeapon() {}
};

CLASS(WeaponReforge, Behaviour) { METHODS(ReforgeWeapon); }
CLASS(WeaponMaterial, Behaviour) { FIELDS(materialFactor, materials, extraMaterials); }
CLASS(CustomWeaponMaterial, Behaviour) { FIELDS(isAddtional, materials); }
