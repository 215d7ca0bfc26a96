// The research corner of the hero room: the forge with its rack, and the place where a mech is parked.
#pragma once

#include "game/data/saves/player_save_data.h"
#include "game/objects/item.h"

class WeaponItemBase;

// On a weapon that is the player's: forged, grown, bought, won or earned. What no run takes along hangs on the rack. What the house lends
// anew at each visit has none: the heroes' first weapons, and what lies in chest, fish bowl, bookshelf and garden.
class WeaponOfTheRack : public Behaviour {
public:
    bool stays = true;         // also on the floor. A prize is the player's only while he holds it, or the rack would be full of them
    bool lent = false;         // it is his only together with what his ticket has paid for
    Ref<WeaponItemBase> item;  // has fallen from it, or was drawn for it. Unless another weapon gets that, it hangs here, too
    bool Held() const;
    bool IsHis() const;
};

// New weapons appear in the rack's first slot and move on to make room for the next one.
class ItemForge : public RGItem {
public:
    Sound audio_clip;
    Ref<Object> trRight;   // the rack: a child for each slot, which holds at most one weapon, named after its template
    Ref<Object> trMiddle;  // where the label stands

    void WhenCreated() override;
    void CreateWeapon(const std::string& weaponName);
    void FreeFirstPlace();  // a full rack's oldest weapon is put away
    Ref<Object> GetEmptyPlace(int startIndex);
    static void GiveToPlayer(const Ref<Object>& thing, bool stays = true);             // for good, also if the hall ends before he takes it
    static void GiveWith(const Ref<WeaponItemBase>& item, const Ref<Object>& weapon);  // for which the item was drawn
    static void PassOn(const Ref<Object>& weapon, const Ref<Object>& becomes);         // that belongs to whomever the weapon belonged to

    // As it is kept. One that can't be made leaves an empty object of this name.
    static Ref<Object> PutWeapon(const Ref<Object>& slot, const std::string& kept);

    std::vector<std::string> put_away;  // weapons and mechs for which this visit has had no room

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

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

// The player's weapons and mechs in the inventory: one in the bay, and a list. Its first entries are the rack's places, the others wait for
// room. A weapon's name is followed by a blank and its attachment's.
struct KeptAtHome {
    static void LayOut();   // for a hall that opens, or gets other furniture
    static void Keep();     // without what the hero has with him, for a run takes that along; whoever asks saves the inventory
    static void KeepAll();  // with it: that is nobody's run yet. Writes only what has changed
};
