// What players carry home: it lies in the dungeon until somebody takes it, and is called what it counts as.
#pragma once

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/item.h"

// Child 0 shows the thing, child 1 what it becomes.
class ItemPickable : public RGItem {
public:
    emItemType itemType = emItemType::Material;
    int count = 1;
    int item_level = 0;    // its rarity
    bool counted = false;  // it is among the player's things already, and whoever takes it is only told

    static bool inGameScene();
    void WhenCreated() override;
    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;  // everybody takes one's own: nobody else is told
    int GetItemValue() override { return RGItem::GetItemValue() * count; }
    int GetItemLevel() override { return item_level; }
    std::string GetItemName() override;  // with their count, where it is a heap
    virtual std::string NameOfOne();
    virtual void ShowGetUI(Ref<RGController> hero);
    virtual bool Droppable() { return true; }

    void GetForce(float direction_x, float direction_y, float forceValue);  // slides away, as far as the next wall
    void StartWave();                                                       // bobs up and down from now on

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
    void ShowGain(const Ref<RGController>& hero, bool as_blueprint);
    Ref<SpriteRenderer> Picture(int child) const;

private:
    Routine Wave();
};

class ItemSeed : public ItemPickable {
public:
    std::string NameOfOne() override;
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

    std::string NameOfOne() override;
    const std::string& targetName();
    OrderedMap<Template, int> researchMaterial() const;
    void SetBlueprintRandomWeapon(int level);
    void SetBlueprintIcon(Sprite sprite, std::string targetName);
};

// So many of them make a blueprint.
class ItemFragment : public ItemPickable {
public:
    int maxCount = 8;
    Template blueprint;
    bool Droppable() override;
};
class ItemSkinFragment : public ItemFragment {
public:
    std::string bossName;  // a term
    bool is_boss_fragment = true;
    std::string NameOfOne() override;
};
class ItemSkillFragment : public ItemFragment {
public:
    emHero hero{};
    int skillIndex = 0;
    std::string NameOfOne() override;
    void ShowGetUI(Ref<RGController> hero) override;
};

class RandomPickable : public ItemPickable {
public:
    OrderedMap<std::string, int> itemDistribution;
};

struct BluePrintInfo {
    int gem = 0;
    OrderedMap<std::string, int> materials;
};
