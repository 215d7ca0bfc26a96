// The way into a boss rush: an engineer in the dungeon builds it from the player's coins, and a herald at home asks for a ticket.
#pragma once

#include "game/lobby/lobby_object.h"
#include "game/objects/item.h"

class ObjectBossRushEngineer : public RGItem {
public:
    static constexpr int payments = 3;  // that he takes in all

    Sound audio_clip;    // of a payment
    int stateIndex = 0;  // presses since the hero came

    void TriggerEnter(Ref<Collider> other) override;
    bool CanUse() override { return true; }
    bool CanTrain() const;
    void TalkMaxLevel();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    Routine GetMoney(Ref<RGController> payer);
};

class ObjectBossRushManager : public ObjectRoleAdapter {
public:
    Ref<SpriteRenderer> tab_sr;

    ObjectBossRushManager() { label_term = "item/br_talk", label_height = 4; }
    void WhenStarted() override;
    void SetUsetTickFlag();  // a run is granted, and the door shows
    void UpdateTab();
    void GetBossRushTicket();

protected:
    void OnItemTrigger(Ref<RGController> controller) override;

private:
    void Answer(const Ref<RGController>& hero, const std::string& text);  // which ends the talk
};
