// Chests. What one holds is drawn when it opens, from a stream that all players share.
#pragma once

#include "game/objects/item.h"
#include "game/run/random_behaviour.h"

// What opens by a press of the hero who stands at it.
class Chest : public RandomBehaviour, public ItemInterface {
public:
    Sound audio_clip;
    int level = 0;       // its grade
    int finalLevel = 0;  // drop level of what it holds
    bool can_use = true;
    Ref<Object> item;  // where that rises
    Ref<Animator> anim;

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;
    bool CanUse() override { return std::exchange(can_use, false); }
    std::string GetItemName() override;
    virtual void OpenChest() = 0;
};

// Holds a weapon.
class RGChest : public Chest {
public:
    Event<void()> onOpen;
    void WhenStarted() override;
    void OpenChest() override;
};

// Holds one of a few things that are said in advance.
class RGChestAppoint : public Chest {
public:
    std::vector<Template> object_list;
    void WhenStarted() override { SetUpRGRandom(); }
    void ItemTrigger(Ref<RGController> controller) override;
    void OpenChest() override;
};

// Left by a boss, perhaps with its own weapon.
class RGChestBoss : public Chest {
public:
    std::vector<Template> object_list;
    void WhenStarted() override;
    void OpenChest() override;
    void SetBossWeapon(std::string name);

private:
    bool MeleeAllows() const;
};

class RGChestBigButton;

// Holds a weapon in each place of its board. It opens when heroes stand on all its buttons, or on as many as there are heroes.
class RGChestBig : public Chest {
public:
    int count = 0;
    std::vector<Ref<Object>> items;
    std::vector<Ref<RGChestBigButton>> buttons;
    std::vector<bool> buttonsPressed;

    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> controller) override;
    void BtnCheck(int btnindex, bool value);
    void OpenChest() override;

private:
    bool AllStandOnButtons() const;
    bool asked = false;  // the host, since they do
};
class RGChestBigButton : public Behaviour {
public:
    Sprite sprite_ide, sprite_click;
    Ref<SpriteRenderer> sprite_render;
    int button_index = 0;
    Ref<RGChestBig> the_chest;

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override { Press(other, true); }
    void TriggerExit(Ref<Collider> other) override { Press(other, false); }
    void TriggerStay(Ref<Collider> other) override;

private:
    void Press(const Ref<Collider>& other, bool down);
};

// Holds something to carry home.
class RGChestMaterial : public RGItem {
public:
    Sound audio_clip;
    Ref<Object> item;
    Ref<Animator> anim;

    void WhenCreated() override;
    void OpenChest();

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

// What a won fight leaves: it opens by itself when a hero touches it.
class RGChestRoomReward : public RandomBehaviour, public ItemInterface {
public:
    Sound audio_clip;
    Ref<Object> item;
    Ref<Animator> anim;
    int level = 0;
    int award_count = 2;  // energy orbs, and as many coins
    bool has_coin = true;
    bool can_open = false;

    void WhenCreated() override;
    void WhenStarted() override { SetUpRGRandom(); }
    void OnSetRGRandomSeed(int) override { can_open = true; }
    void TriggerEnter(Ref<Collider> other) override;
    void OpenChest();

    // A hero's copy takes a slightly different way, and may miss the chest: whoever opens it tells the others.
    void ItemTrigger(Ref<RGController>) override {}
    void SyncItemTrigger(Ref<RGController>, std::string) override { OpenChest(); }
    bool CanUse() override { return true; }
};
