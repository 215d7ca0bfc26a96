#pragma once

#include "game/objects/item.h"

// One of a row of chests that show their treasures. Whoever takes one has to fight the turrets in all the others.
// The row is the children of one parent, and that parent has no others.
class ItemChestBattery : public RGItem {
public:
    Sound activate_clip;
    int level = 0;                                   // of its weapon, on top of the place's
    bool isPickable = false;                         // its treasure is something to carry home ...
    OrderedMap<std::string, int> item_distribution;  // ... or one of these templates, by weight; else a weapon
    Ref<Object> item;                                // where the treasure lies
    Ref<Object> treasure;

    void WhenCreated() override;
    void OnSetRGRandomSeed(int seed) override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    bool CanUse() override;  // one use for the whole row, and none while friends fight elsewhere

    void OpenBattery();      // it wasn't chosen
    void CloseChest();       // it was
    void ActivateBattery();  // by the clip that opens it
    void DisactivateBattery() {}
    std::string GetTreasureName();
    int GetTreasureLevel();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    std::vector<Ref<ItemChestBattery>> Row() const;
    Template DrawTreasure();
    void Withdraw();  // nobody can turn to it any more
};
