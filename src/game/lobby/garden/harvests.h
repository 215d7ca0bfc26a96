// The six kinds of plants, by what their harvest gives.
#pragma once

#include "game/foundation/lists/talents_and_factors.h"
#include "game/lobby/garden/plant.h"

class ItemPickable;
class RGPetController;

// A talent for the next run.
class PlantBuff : public ItemPlant {
public:
    Sound audio_clip;
    emBuff buff = emBuff::None;  // none: one more talent to choose
    bool IsRandomBuff = false;

    emBuff GetValidBuffIndex();  // one that the run can still learn

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
};

// Nothing but its looks.
class PlantFurniture : public ItemPlant {};

// A drink or a book at the hero's feet, with a talent for the next run.
class PlantGrowItem : public ItemPlant {
public:
    Template targetItem;
    bool randomItem = false;  // it isn't the same every time

    static void LayOut(Vec2 place);  // for a hall that opens: what nobody had used when the last one closed

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
};

// Something that the player keeps: materials, seeds or a blueprint.
class PlantMaterial : public ItemPlant {
public:
    Template material;
    Ref<ItemPickable> item;  // of the material
    int count = 1;
    bool randomMaterial = false;
    std::vector<Template> RandomMaterials;

    void WhenCreated() override;
    virtual void ShowGetUI();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
};

// A companion for the next run. It waits below the last stage, named after its template.
class PlantPet : public ItemPlant {
public:
    Sound audio_clip;
    Sprite petSprite;
    std::string petName;

    void WhenCreated() override;

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    Ref<RGPetController> pet;
};

// A weapon, straight into the hand. Those that give only one shoot up when they are cared for.
class PlantWeapon : public ItemPlant {
public:
    Template weapon;
    int angle = 90;  // of its icon in the museum

    std::string GetItemName() override;
    void SetInfo(std::shared_ptr<PlantInfo> value) override;

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};
