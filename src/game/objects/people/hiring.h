// Hiring a mercenary, and having him trained.
#pragma once

#include "game/objects/item.h"
#include "game/objects/trade/paid_talk.h"

class NpcMercenaryController;

// The child of a mercenary who waits for work. It is gone once he is hired.
class TalkMercenary : public PaidTalk {
public:
    std::string talk_string, talk_not_money;  // terms: his name, and what he thinks of an empty purse

    TalkMercenary() { item_value = 10, label_height = 2; }
    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> controller) override;
    void NoMoney();
    static void Join(const Ref<Object>& talk, const Ref<RGController>& master);  // whoever carries that talk

protected:
    std::string Label() override;
    std::string Offer() override;
    void Deliver(const Ref<RGController>& buyer) override { Join(object(), buyer); }
};

// Raises the run's mercenary by a level, for twice as many coins each time.
class ObjectMercenaryTraining : public RGItem {
public:
    static const int MAX_LEVEL;
    Sound audio_clip;
    int stateIndex = 0;  // presses since the hero came

    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    bool CanUse() override;
    static bool CanTrain();
    static Ref<NpcMercenaryController> GetCurrentMercenary();
    void TalkNoTarget();
    void TalkMaxLevel();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    enum Step { offered = 1, too_poor, no_pupil };  // of stateIndex
    Routine Train();
};
