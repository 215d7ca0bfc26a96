#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/windows/window.h"

class ItemForge;
class RGWeapon;

// The forge: makes a weapon of materials, once the player has researched it or found it often enough. A tab for each kind.
class UIForge : public RGUIWindow {
public:
    int forgableCount = 8;                  // so often found, a weapon needs no blueprint
    std::vector<Ref<Object>> toolbarItems;  // the tabs
    std::vector<Ref<Object>> items;         // what SetupNavigation links
    int currentToolbarIndex = 0;
    Ref<ItemForge> forge;
    Ref<RGWeapon> selectedWeapon;

    void WhenCreated() override;
    void ShowWindow(Ref<ItemForge> opener);
    void ShowWindow();
    void HideWindow();
    void FlushType(const std::string& typesStr);  // "Gun,Rifle"
    void OnClickButton(Ref<RGWeapon> weapon);
    void OnClick_DetailConfirm();
    void OnClick_DetailCancel();
    void MoveToolbar(int move);
    void SetupNavigation();
    static int GetWeaponTypeOrder(emWeaponType type);  // its tab; -1 if it has none

private:
    void CheckTap();
    void FlushTypes(const std::vector<emWeaponType>& types);
    void AddWeapon(const Ref<RGWeapon>& weapon);
    void MarkChosen();
    bool FoundOften(const std::string& weapon) const;

    Ref<Object> trDetial, trItemList, trMaterialList, txEmpty;
    Ref<Object> item;  // the pattern of a row
    Ref<ScrollView> scrollRect;
};
