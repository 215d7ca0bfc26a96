/*
 * Loads the table of weapon items once and tells which of its rows fit a given weapon.
 * GetSupportItem puts each row to IsSupport, which asks the weapon's state first, then its
 * refusals, then its own list, and last the row's general rules. The order matters, since the
 * first test that decides returns.
 */
#include "game/weapons/weapon_items.h"

const WeaponItem& WeaponItem::info() {
    static const WeaponItem table{ReadTable<WeaponItemInfo>("weapon_items")};
    return table;
}

emWeaponItemSuit WeaponItem::IsSupport(const WeaponItemInfo& info, const Ref<RGWeapon>& weapon) {
    constexpr emWeaponItemSuit fit = emWeaponItemSuit::fit, not_fit = emWeaponItemSuit::notFit;
    if (!weapon || weapon->IsInvisibleWeapon() || weapon->item_level > 4) return not_fit;
    if (const Ref<WeaponItemConfig> own = weapon->Get<WeaponItemConfig>())
        for (const Template& refused : own->refusedItems)
            if (refused && refused->name == info.name) return not_fit;
    // A name in the weapon's own list beats byWeapon and the kinds below, but not a refusal, which
    // has already returned.
    const bool named = weapon->supported_items && weapon->supported_items->count(info.name);
    if (named) return fit;
    if (info.byWeapon || (weapon->supported_items && weapon->itemDecidedByWeaponConfig)) return not_fit;
    if (info.supportWeapons.empty()) return fit;
    // One matching entry is enough. Without class names it takes the whole weapon_type.
    for (const SupportWeapon& kind : info.supportWeapons) {
        const std::vector<std::string>& classes = kind.supportWeaponScripts;
        if (kind.weaponType != weapon->weapon_type) continue;
        if (classes.empty() || std::find(classes.begin(), classes.end(), weapon->Class().name) != classes.end()) return fit;
    }
    return not_fit;
}

std::vector<WeaponItemInfo> WeaponItem::GetSupportItem(const Ref<RGWeapon>& weapon) const {
    std::vector<WeaponItemInfo> fitting;
    for (const WeaponItemInfo& item : weaponItemInfos)
        if (IsSupport(item, weapon) == emWeaponItemSuit::fit) fitting.push_back(item);
    return fitting;
}

RECORD(WeaponItemInfo) { FIELDS(name, item_level, supportWeapons, byWeapon, processName); }
CLASS(WeaponItemConfig, Behaviour) { FIELDS(supportItems, refusedItems, itemDecidedByWeaponConfig); }
