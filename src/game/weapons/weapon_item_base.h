// An attachment that changes what its weapon does. A weapon carries one at most.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/objects/item.h"
#include "game/weapons/weapon_property.h"

class RGWeapon;

// Which weapons an item fits.
struct SupportWeapon {
    int id = 0;
    emWeaponType weaponType = emWeaponType::Default;
    std::vector<std::string> supportWeaponScripts;  // classes; none: all of the type
};

enum class emWeaponItemSuit { fit, notFit, already };

class WeaponItemBase : public RGItem {
public:
    std::vector<SupportWeapon> supportWeaponList;
    bool byWeapon = false;  // fits only weapons that name it
    std::string processName;
    Ref<RGWeapon> owner;  // none while it lies in a room
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Collider> col;
    int item_level = 0;
    int show_level = -1;  // shown instead of item_level
    Sprite weapon_item_sprite;

    void WhenCreated() override;
    virtual void MakeEffect(bool) {}  // isSetup: at the level's start, not just picked up
    virtual void RemoveEffect() {}
    virtual void ShowItemInfo();
    virtual void OnReborn() {}
    virtual bool shouldShowNameAfterEquiped() { return false; }
    virtual std::string KeptWith(const std::string& weapon) const { return weapon + " " + Name(); }  // the two at home, between two visits

    bool CanUse() override { return true; }
    std::string GetItemName() override;
    int GetItemLevel() override { return show_level != -1 ? show_level : item_level; }
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;

    bool IsSupport(Ref<RGWeapon> weapon, emWeaponItemSuit& suit_state);
    void SetWeapon(Ref<RGWeapon> weapon, bool isSetup);
    void Drop(Vec2 position);  // zero: somewhere free

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    Routine Falling(Vec2 target);
};
