// The bar under every hero of a networked game. It shows a friend's health; where a hero has fallen, a friend who stands on it brings
// the hero back.
#pragma once

#include "game/objects/item_interface.h"

class UIEdgeTips;

class NetTeammateHp : public Behaviour, public ItemInterface {
public:
    float reborn_time = 5;   // seconds
    Template call_for_help;  // hangs above a fallen hero
    Template note;           // tells a fallen player what to wait for
    Sound clip_reviving;

    bool local_player = false;  // its hero is this device's
    int max_hp = 0;
    bool reborning = false;
    bool helping = false;  // this device's player does it
    float this_reborn_time = 0;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void WhenDestroyed() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerStay(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;

    void StartNetTeammateHp();
    void UpdateHpBar(int value);
    void ShowBar() { Show(true); }
    void HideBar() { Show(false); }

    void ItemTrigger(Ref<RGController> helper) override;
    void SyncItemTrigger(Ref<RGController> helper, std::string ext_info) override;
    bool CanUse() override { return true; }
    std::string GetItemName() override;
    void GetReloadResult(bool value);
    void StopReborn();
    void FlnishReload();

private:
    void Show(bool shown);
    void Fill(float share);
    void GiveUp();
    void CallForHelp();
    void ShowInHud();

    Ref<RGController> hero;
    Ref<Object> bar_hp;
    Ref<SpriteRenderer> sprite_bar, sprite_hp;
    Ref<Animator> anim;
    Ref<Collider> zone;
    int hud_place = -1;
};
