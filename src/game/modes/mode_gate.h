// The gates of the hero room that lead to other ways to play.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/objects/state_item.h"

// Names its price in gems at the first press, and takes it at the last.
class ModeGate : public RGStateItem {
public:
    static constexpr int room_level_for_defence = 8;  // the hero room's level from which the defence is open
    static constexpr int defence_talents = 5;         // on top of those of any run

    emGameMode mode = emGameMode::Normal;
    Sound audio_clip;
    std::string bundleName;  // is read before entering; may be empty
    std::string patternMap;  // the first level's map, where the mode doesn't tell it; may be empty

    bool isUnlock() const;
    bool needPlot() const;
    void TriggerEnter(Ref<Collider> other) override;
    void EnterMode();
    void EnterPlot();
    void CreateModeData();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerState(int state) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

// The door beside the herald, which shows once he has granted a boss rush.
class BossrushDoorEnter : public Behaviour, public ItemInterface {
public:
    Sound audio_clip;
    bool can_use = true;

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return std::exchange(can_use, false); }
};
