// The garden of the hero room: numbered pots, and what grows in them.
#pragma once

#include "game/data/saves/item_data.h"
#include "game/objects/item.h"

class ItemPlantPot;

// Its first child holds a picture for each stage of growth.
class ItemPlant : public RGItem {
public:
    Sprite icon;
    bool permanent = false;  // stays after a harvest, and begins again at restartState
    int restartState = 1;
    Ref<ItemPlantPot> pot;

    virtual std::shared_ptr<PlantInfo> info() const { return record; }
    virtual void SetInfo(std::shared_ptr<PlantInfo> value);
    Ref<Object> trState() const { return object()->Child(0); }
    int maxState() const { return trState()->ChildCount() - 1; }
    int state() const { return record ? record->state : -1; }
    void SetState(int value);  // no further than its last stage

protected:
    bool Triggerable(Ref<RGController>) override { return state() == maxState(); }
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

    std::shared_ptr<PlantInfo> record;
};

class ItemPlantPot : public RGItem {
public:
    int potIndex = 0;
    int unlockPrice = 0;  // gems

    std::shared_ptr<PlantInfo> info() const;  // of the plant that it shows; none without one
    // Shows this plant, and remembers it for good. One that can't be made leaves what is remembered as it is.
    void SetInfo(std::shared_ptr<PlantInfo> value);
    bool Locked() const;
    void UnLock();
    static void UnlockPlantPot(int index);  // in the loaded room

    void WhenCreated() override;

private:
    void ShowLock();
    Ref<ItemPlant> plant;
};
