// The bar under every hero of a networked game. It shows a friend's health; where a hero has fallen, a friend who stands on it helps
// the hero up.
#pragma once

#include "game/objects/item_interface.h"

class UIEdgeTips;

class NetTeammateHp : public Behaviour, public ItemInterface {
public:
    float reborn_time = 5;   // seconds that it takes to help somebody up
    Template call_for_help;  // hangs above a fallen hero
    Template note;           // tells a fallen player what to wait for
    Sound clip_helping;

    bool local_player = false;  // its hero is this device's
    int max_hp = 0;
    bool reborning = false;      // somebody helps the hero up
    bool helping = false;        // this device's player does it
    float this_reborn_time = 0;  // for how long already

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
    void GetReloadResult(bool value);  // from the helper's device: the hero is up, or the helper has given up
    void StopReborn();
    void FlnishReload();  // the hero gets up, and the others hear of it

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
