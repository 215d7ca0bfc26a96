// What the packer asks of research, forging and mechs: whatever they name exists, and whatever they need can be had.
#include <set>

#include "engine/content/checks.h"
#include "game/data/saves/item_data.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/skin_fragment_infos.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/dropper.h"
#include "game/objects/item_pickable.h"
#include "game/objects/shops/gem_shop.h"
#include "game/weapons/weapon.h"
#include "game/workshop/blueprint_name.h"
#include "game/workshop/forge_window.h"
#include "game/workshop/mech_dialog.h"

namespace {

// What eggs, wells, chests and tasks hand out, what foes leave behind, and what the gem shop adds to that.
std::set<std::string> Obtainable() {
    // The gem counts as obtainable from the start, whatever the tables say.
    std::set<std::string> names{ItemData::GemName};
    for (const ItemRow& row : ItemRow::All())
        if (row.pool >= 0 && row.weight > 0) names.insert(row.name);
    // Goes through every template, since any of them may carry a dropper; a drop with no chance is
    // left out.
    for (const std::string& name : Content::Templates())
        if (const Ref<RGDropper> dropper = Content::FindTemplate(name)->Get<RGDropper>())
            for (const auto& [item, chance] : dropper->_drops)
                if (chance > 0) names.insert(item);
    if (Content::HasTemplate("gem_shop"))
        for (const Ref<ItemSellPlaceGem>& stand : Content::FindTemplate("gem_shop")->GetAllInChildren<ItemSellPlaceGem>(true))
            for (const ObjectDistribution& extra : stand->additionObjects)
                if (extra.gameObject && extra.weight > 0) names.insert(extra.gameObject->name);
    return names;
}

// Gathers the obtainable names once, when it is made, so the scan of all templates isn't repeated
// for each item. The report is a reference, which lets the const methods still write to it.
struct Supply {
    ContentReport& report;
    const std::set<std::string> obtainable = Obtainable();

    void Needs(const std::string& who, const std::string& item) const {
        if (!obtainable.contains(item))
            report.Wrong(who, who + " needs " + item + ", which is in no pool and which nobody drops or sells.");
    }
};

// Furniture passes unchecked. For the rest, the name must split into a known kind, and both the
// blueprint and its target need templates before the materials are looked at.
void CheckBlueprint(const std::string& name, int row, const Supply& supply) {
    const BlueprintName parts(name);
    if (parts.kind == BlueprintName::furniture) return;
    if (parts.kind == BlueprintName::unknown)
        return supply.report.Wrong("table/items", row, name + " is the blueprint of no weapon, mech, skill, skin or furniture.");
    const Ref<ItemBluePrint> blueprint = Content::HasTemplate(name) ? Content::FindTemplate(name)->Get<ItemBluePrint>() : nullptr;
    if (!blueprint || !Content::HasTemplate(parts.target))
        return supply.report.Wrong("table/items", row, name + " wants an ItemBluePrint, and the template " + parts.target + '.');
    // With noBlueprint set, the blueprint itself need not be obtainable, but its research
    // materials still must be.
    if (!blueprint->noBlueprint) supply.Needs(name, name);
    for (const auto& [material, count] : blueprint->_researchMaterial) supply.Needs(name, material);
}

void CheckWorkshop(ContentReport& report) {
    // Content without the forge window skips all of these checks, those of blueprints, mechs and
    // skins included.
    if (!Content::HasTemplate("window_forge")) return;
    const Supply supply{report};
    int row = 0;
    for (const ItemRow& item : ItemRow::All()) {
        if (item.kind == emItemType::BluePrint) CheckBlueprint(item.name, row, supply);
        // Counts every item, not just blueprints, so that the number reported is the item's
        // position in the table, from 0.
        ++row;
    }
    for (const WeaponInfoRow& weapon : WeaponInfo::info().weapons) {
        // Weapons without a template are passed over here, before the template is fetched for its
        // bill.
        if (!weapon.forgeable || !Content::HasTemplate(weapon.name)) continue;
        const auto bill = Content::FindTemplate(weapon.name)->Get<RGWeapon>()->GetMaterials();
        // A negative order means that the forge has no tab for this type, so the weapon couldn't
        // be listed there.
        if (bill.empty() || UIForge::GetWeaponTypeOrder(weapon.type) < 0)
            report.Wrong(weapon.name, weapon.name + " is forgeable, but has no materials or no tab in the forge.");
        for (const auto& [material, count] : bill) supply.Needs(weapon.name, material);
    }
    for (const MechInfos::MechInfo& mech : MechInfos::info().mechInfos)
        for (const auto& [material, count] : CostOf(mech)) supply.Needs(mech.name, material->name);
    // What a skin lacks is reported under the table's name, as the relation's materials come from
    // there.
    for (const auto& [hero, skins] : SkinFragmentInfos::info().skin_material_dic)
        for (const SkinMaterialRelation& skin : skins)
            for (const SkinMaterialInfo& need : skin.material_list) supply.Needs("table/skin_materials", need.material);
}

// Initialising this constant is what hands CheckWorkshop over; nothing else here calls it.
const bool checked = AddContentCheck("workshop", CheckWorkshop);

}  // namespace
