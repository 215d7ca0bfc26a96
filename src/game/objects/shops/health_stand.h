#pragma once

#include "game/objects/item.h"

// A stand that takes no coins: its ware costs some of the hero's health, for the rest of the run.
class ItemSellPlaceAttrbute : public RGItem {
public:
    Sound audio_clip;
    Ref<Object> item;  // where the ware lies
    Ref<Object> sell_obj;
    bool isWeapon = false;
    int level = 1;  // of its weapon, on top of the place's; from 5 on the best there are
    int finalLevel = 0;
    OrderedMap<std::string, int> object_distribution;  // templates by weight, where it sells no weapon

    void OnSetRGRandomSeed(int) override { CreateCommedity(); }
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    int GetItemValue() override;  // in health
    int GetItemLevel() override;  // of its ware
    std::string GetItemName() override;
    void CreateCommedity();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
};
