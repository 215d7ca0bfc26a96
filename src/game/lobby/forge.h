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
    bool RearrangeWeapons();  // frees the first slot; false if the rack is full
    Ref<Object> GetEmptyPlace(int startIndex);
    void TidyUp();   // hangs up what lies on the floor. What a full rack has no place for is put away ...
    void TakeOut();  // ... until there is one
    // What is in use belongs to nobody's run yet: if the game ends in this house, all of it is here again.
    void KeepAll();                                                          // writes only what has changed
    static void GiveToPlayer(const Ref<Object>& weapon, bool stays = true);  // for good

    static void KeepWeapons(const Ref<Object>& rack);  // as they hang there, in the inventory, which is saved by whoever asks

    // A weapon that can't be made leaves an empty object of its name, which is kept like the weapon.
    static Ref<Object> PutWeapon(const Ref<Object>& slot, const std::string& weaponName);

protected:
    Vec2 LabelPlace() override;
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    int put_away = 0;  // weapons, in the inventory's list behind those that hang here
    std::vector<std::optional<std::string>>& Stored() const;
};

// Where a mech is built, and waits for the next run.
class ItemMechRoom : public RGItem {
public:
    Ref<Object> container;

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;  // only an empty bay answers, and only heroes on foot
    void CreateMech(const std::string& mechName);     // raises an error if there is none of that name
    void TidyUp();                                    // brings home what stands about in the house
    void TakeOut();                                   // another that waits, if the bay is empty
    void KeepAll();                                   // as the forge does
    static Ref<ItemMechRoom> GetInstance();
    static std::string GetMechName();                     // of the one that stands there, or nothing
    static constexpr StoredText others{"waiting_mechs"};  // for which there was no room; each name ends with a blank

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    std::string put_away;  // the same, without those that stand about
};
