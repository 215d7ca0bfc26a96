// What grows in the garden's pots. content/tables/plants.csv has a row for each.
#pragma once

#include "game/data/saves/item_data.h"
#include "game/objects/item.h"

class ItemPlantPot;

// Its first child holds a picture for each stage of growth. A press harvests it when it is ripe; before that the tool in the hero's
// hand waters it, feeds it or digs it out.
class ItemPlant : public RGItem {
public:
    bool permanent = false;  // stays after a harvest, and begins again at restartState
    int restartState = 1;
    Sprite icon;
    Ref<ItemPlantPot> pot;

    static std::string NameOfSeed(const std::string& seed);  // the plant that comes of it

    int GetItemLevel() override;  // that of its seed
    std::string GetItemName() override;
    virtual std::shared_ptr<PlantInfo> info() const { return _info; }
    virtual void SetInfo(std::shared_ptr<PlantInfo> value);
    virtual void SetPot(Ref<ItemPlantPot> value);

    Ref<Object> trState() const { return object()->Child(0); }
    int maxState() const { return trState()->ChildCount() - 1; }
    int state() const { return _info ? _info->state : -1; }
    bool Ripe() const { return state() >= maxState(); }
    void SetState(int value);  // no further than its last stage
    void StageUp() { SetState(state() + 1); }
    void FlushSprite() { SetState(state()); }

    void Water();
    void Fertilize();
    void Shovel();

protected:
    bool Triggerable(Ref<RGController>) override { return Ripe(); }
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

    std::shared_ptr<PlantInfo> _info;  // the same record as in ItemData::plants

private:
    void Pour(const Ref<RGController>& hero);
    void Feed(const Ref<RGController>& hero);
    void Dig(const Ref<RGController>& hero);
};
