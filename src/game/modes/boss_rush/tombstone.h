// The end of a boss rush: a tombstone whose clock runs until somebody stops it.
#pragma once

#include "game/game.h"
#include "game/objects/item_interface.h"

class NpcTimer : public Behaviour, public ItemInterface {
public:
    std::string audio_clip;  // the tune of the ending
    Sound flash_clip;
    bool can_use = true, stopped = false;
    Ref<TextRenderer> time_text, time_text2;  // the time's shadow, and the time
    float tmp_last_time = 0;                  // of the run, as shown last

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;
    bool CanUse() override { return std::exchange(can_use, false); }

    void UpdateTime(float game_time);
    void PlayFlash();
    void StateMents();

private:
    void CloseRun(const Ref<RGController>& by);
};
