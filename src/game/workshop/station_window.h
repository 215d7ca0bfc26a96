/*
 * Holds the state of a window in which weapons, mechs, hero skills and skins share one list and
 * one selection. The two research handlers take no arguments, so the choice has to reach them
 * through the selected fields. Skins have a detail panel, a material list and a button of their
 * own beside the common ones.
 */
#pragma once

#include "game/data/tables/skin_fragment_infos.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/windows/window.h"

class ItemBluePrint;
class RGController;
class RGMountController;
class RGWeapon;

// The weapon station: lists all that can be researched, shows what the chosen row costs, and researches it.
class UIWeaponStation : public RGUIWindow {
public:
    Sound audio_clip;                     // of a research
    std::vector<Sprite> mechInfoSprites;  // health, defence, speed
    std::vector<Ref<Object>> items;       // what SetupNavigation links

    Template selectedObject;  // the weapon, mech or hero; none for a skin
    Ref<ItemBluePrint> selectedBlueprint;
    // Held by value, so the optional is what lets it be absent; test it before reading.
    std::optional<SkinMaterialRelation> selectedSkinMat;
    int selectedSkill = 0;

    void WhenCreated() override;
    void ShowWindow();
    void HideWindow();
    void SetupNavigation();
    void OnClick_Research();
    void OnClick_Research_Skin();
    // Reads the label itself, so txGunName must be set first, and gives a reference rather than a
    // copy.
    const std::string& nameText() const { return txGunName->text; }

private:
    void Flush();
    void CreateWeaponItem(Ref<RGWeapon> weapon, const std::string& blueprintName);
    void CreateMountItem(Ref<RGMountController> mount, const std::string& blueprintName);
    void CreateSkillItem(Ref<RGController> controller, int skillIndex, const std::string& blueprintName);
    void CreateSkinBlueprint(const std::string& blueprintName);
    void CreateSkinItem(emHero hero, const SkinMaterialRelation& skin_material);
    // A declaration is enough for the reference in AddItem, which keeps the fields out of this
    // header.
    struct Row;
    void AddItem(const Row& row, std::function<void()> showDetail);

    // The type of the first argument picks the overload; a skill needs its index as well.
    void FlushDetails(Ref<RGWeapon> weapon, Ref<ItemBluePrint> blueprint);
    void FlushDetails(Ref<RGMountController> mount, Ref<ItemBluePrint> blueprint);
    void FlushDetails(Ref<RGController> controller, int skillIndex, Ref<ItemBluePrint> blueprint);
    void FlushSkinDetail(emHero hero, int skinIndex, Ref<ItemBluePrint> blueprint);
    // One letter apart from the method above: that one takes a skin index and a blueprint, this
    // one a material relation.
    void FlushSkinDetails(emHero hero, const SkinMaterialRelation& skin_material);
    void ShowWeaponDetail();
    void ShowSkillDetail();
    void ShowBlueprint(Ref<ItemBluePrint> blueprint, Sprite picture, const std::string& title, bool researched);
    void FlushMaterials(Ref<ItemBluePrint> blueprint);
    void FlushSkinMaterial(const SkinMaterialRelation& skin_material);

    void HandOut() const;
    void Finish(Sprite picture, const std::string& name);
    static void StatisticResearch(const std::string& blueprintName);

    Ref<Object> trDetail, trSkinDetail, trItemList, trMaterialList, trSkinMaterialList, trNumbers;
    Ref<Object> item;  // the pattern of a row
    Ref<Object> imGun, imSkin, btnResearch, btnResearchSkin;
    Ref<Text> txGunName, txSkillDesc, txSkinName;
};
