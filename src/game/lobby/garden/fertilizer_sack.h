#pragma once

#include "game/objects/item.h"

// The garden's sack hands out a helping for each fertiliser that the player holds. It is paid for when a plant gets it.
class ObjectFertilizer : public RGItem {
public:
    static constexpr const char* weapon_name = "weapon_fertilizer";
    static constexpr int handed_out = 100;  // the item_value by which a plant knows a helping from this sack

    Template fertilizerWeapon;
    std::vector<Ref<Object>> fertilizers;  // handed out during this visit

    int count();  // helpings left
    void WhenCreated() override { ShowLook(); }
    std::string GetItemName() override;

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    void ShowLook();  // child 0 is the full sack, child 1 the empty one
};
