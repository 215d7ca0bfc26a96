// The trainer as he stands at home. He leads to the training; when that is done and a run is won, he goes to watch at the stake.
#pragma once

#include "game/objects/state_item.h"

struct EventBase;

class AdvanceToturialManager : public RGStateItem {
public:
    bool entered = false;
    std::string bundle_name = "toturial_advance";  // may be empty
    Vec2 pass_pos;                                 // beside the stake
    std::vector<std::string> talk_around_stake_list;
    bool need_change_pos = false;
    bool finished_adv_toturial = false;
    float last_talk_time = 0;  // real time after which he may remark on a hit again; 0 before the first

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void AddFinishEmail(const EventBase&);
    void StakeHurt(const EventBase&);
    void TalkAroundStake();
    void LoadScene() { StartRoutine(EnterToturial()); }
    Routine EnterToturial();

protected:
    void OnItemTriggerState(int state) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    void Say(const std::string& term);
};
