// Figures and signs that say something to whoever stands there and presses the button.
#pragma once

#include "game/game.h"
#include "game/objects/item_interface.h"

struct TalkInfo {
    std::string talk_content;  // a term
    float talk_time = 1;       // seconds
};

// A child of the one who speaks. Only the hero of this device gets an answer.
class TalkPoint : public Behaviour, public ItemInterface {
public:
    std::string npc_name = "npc";
    float height = 1.6f;  // of the name above the talk point

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> hero) override;
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }

protected:
    virtual void Speak() = 0;
    void Say(const std::string& term, float seconds);
};

// Says whatever comes to mind.
class TalkTrigger : public TalkPoint {
public:
    std::vector<std::string> talk_list;
    std::vector<int> talk_time;  // seconds, by line

protected:
    void Speak() override;
};

// Says its lines in order, and begins again after the last.
class SequenceTalkTrigger : public TalkPoint {
public:
    std::vector<TalkInfo> talk_list;
    int cur_talk_idx = -1;

    void ShowNexTalk();

protected:
    void Speak() override { ShowNexTalk(); }
};
