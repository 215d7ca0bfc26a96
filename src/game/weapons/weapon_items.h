// All weapon items there are, and which weapons they fit.
#pragma once

#include "game/weapons/weapon.h"
#include "game/weapons/weapon_item_base.h"

struct WeaponItemInfo {
    std::string name;  // of its template
    int item_level = 0;
    std::vector<SupportWeapon> supportWeapons;  // none: it fits all
    bool byWeapon = false;                      // it fits only weapons that name it
    std::string processName;
};

struct WeaponItem {
    std::vector<WeaponItemInfo> weaponItemInfos;

    static const WeaponItem& info();
    static emWeaponItemSuit IsSupport(const WeaponItemInfo& info, const Ref<RGWeapon>& weapon);
    std::vector<WeaponItemInfo> GetSupportItem(const Ref<RGWeapon>& weapon) const;
};

// On a weapon that has items of its own.
class WeaponItemConfig : public Behaviour {
public:
    std::vector<Template> supportItems;
    std::vector<Template> refusedItems;     // would fit by its type, but do it harm, or nothing
    bool itemDecidedByWeaponConfig = true;  // it takes no others
};
