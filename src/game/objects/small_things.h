// Small things in rooms: signs, rests, rings of things, and what only names or passes on something else.
#pragma once

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/objects/item.h"

// A sign that is read by walking up to it.
class ObjectTip : public Behaviour, public ItemInterface {
public:
    std::string tip_string;  // a term, or the text itself

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController>) override {}
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }
    std::string GetTips() const;
};

// Around it health and energy come back, outside the dungeon.
class RestoreArea : public Behaviour {
public:
    float radius = 10;
    float restore_invert = 2;  // seconds between two helpings
    int hp_val = 5, mp_val = 50;
    float _time = 0;

    void EveryFrame() override;
    bool CheckCanRestore() const;
    void Restore();
};

// Passes the press on to what it holds.
class ItemObjectProvider : public RGItem {
public:
    Template provideObject;
    Ref<Object> currentObject;

    void CreateObject() {}

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

// Makes some of a thing: one in its middle, more on a ring.
class ItemCreator : public RandomBehaviour {
public:
    Template proto;
    int minCount = 1, maxCount = 1;
    float multiPlayerFactor = 0;  // more for each player of a networked game
    int radius = 5;
    int angle_offset = 0;  // of the first one, degrees

    void WhenStarted() override { SetUpRGRandom(); }
    void OnSetRGRandomSeed(int seed) override;
};

// A table of retorts. It has a name, and nothing to give.
class ItemAlchemy : public RGItem {};

// Stands for a pet among awards.
class ItemPetAward : public Behaviour {
public:
    emPet pet{};
};
