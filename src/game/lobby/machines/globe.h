#pragma once

#include "game/lobby/lobby_object.h"

// One line of what the players' board reports as earned. It comes from outside, and is believed only within reason.
struct CommunityReward {
    std::string name;    // "kt_reward_gems", "kt_reward_gold" or "kt_reward_weapon"
    std::string typeId;  // the weapon
    double amount = 0;
};

// Opens the channel's board for players, where there is one.
class ObjectGlobe : public LobbyObject {
public:
    bool open_kt_play = true;
    Sprite gems_icon, gold_icon;
    Ref<Object> item_tf;  // where a weapon is laid

    ObjectGlobe() : LobbyObject("Object_Globe", 3) {}
    void WhenStarted() override;
    void ItemTrigger(Ref<RGController>) override;
    void GetCommunityReward(const std::vector<CommunityReward>& reward);

private:
    void GiveMoney(const CommunityReward& entry, bool gems);
    void GiveWeapon(const std::string& name);
};
