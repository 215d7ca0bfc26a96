// Chests that are items: a great one with a board of places, and the parcel that the post brings.
#pragma once

#include "game/objects/item.h"

class ItemChestBig : public RGItem {
public:
    Sound audioClip;
    int level = 1;  // its grade
    int count = 2;
    std::vector<Template> boss_objs;   // a beaten boss's weapon, which it may hold, and what it holds for sure
    std::vector<Template> given_objs;  // these come before all else; without either it holds weapons
    int finalLevel = 0;
    std::vector<Ref<Object>> items;  // the places of its board
    Ref<Animator> anim;

    void WhenCreated() override;

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    Template DrawWeapon();
    Template DrawBossPrize(std::size_t place);
    void Fill();
};

// Holds a weapon that is as good as the day's luck.
class ItemDailyPackage : public RGItem {
public:
    Sound audioClip;
    Sprite openSprite;
    int level = 0;  // of the weapon

    void OnSetRGRandomSeed(int seed) override;

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};
