// The research corner of the hero room: the forge with its rack, and the place where a mech is parked.
#pragma once

#include "game/data/saves/player_save_data.h"
#include "game/objects/item.h"

// On a weapon that was forged, grown or earned. What no run takes along hangs on the rack; what the house gives anew at each visit doesn't.
class WeaponOfTheRack : public Behaviour {
public:
    bool stays = true;  // also on the floor. What an egg brought is the player's only while he holds it, or the rack would be full of it
    bool Held() const;
};

// New weapons appear in the rack's first slot and move on to make room for the next one.
class ItemForge : public RGItem {
public:
    Sound audio_clip;
    Ref<Object> trRight;   // the rack: a child for each slot, which holds at most one weapon, named after its template
    Ref<Object> trMiddle;  // where the label stands

    void WhenCreated() override;
    void CreateWeapon(const std::string& weaponName);
    void MakeRoom();  // in the first slot: a full rack's oldest weapon is put away
    Ref<Object> GetEmptyPlace(int startIndex);
    static void GiveToPlayer(const Ref<Object>& weapon, bool stays = true);  // for good; other things are counted where they are taken

    // By its template's name and, behind a blank, that of its attachment. A weapon that can't be made leaves an empty object of this name.
    static Ref<Object> PutWeapon(const Ref<Object>& slot, const std::string& kept);

protected:
    std::string LabelText() override;
    Vec2 LabelPlace() override;
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

// Where a mech is built, and waits for the next run.
class ItemMechRoom : public RGItem {
public:
    Ref<Object> container;

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;  // only an empty bay answers, and only heroes on foot
    void CreateMech(const std::string& mechName);     // raises an error if there is none of that name
    static Ref<ItemMechRoom> GetInstance();
    static std::string GetMechName();  // of the one that stands there, or nothing

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

// The player's weapons and mechs in the inventory. What the rack and the bay have no room for lies behind the rack's weapons in the same
// list.
struct KeptAtHome {
    static void TakeOut();  // for a hall that opens
    static void TidyUp();   // hangs up and parks what lies and stands about
    static void Keep();     // as they hang and stand there; whoever asks saves the inventory
    static void KeepAll();  // with what is in use: that belongs to nobody's run yet. Writes only what has changed
};
