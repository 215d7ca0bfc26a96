// The trainer as he walks beside his pupil. He talks where others would bite, and sees to it that energy and coins never run out.
#pragma once

#include "game/companions/pet_controller.h"

struct EventBase;

struct TrainerTalkInfo {
    std::string talk;    // a term, or the words themselves
    float dur_time = 0;  // seconds; 0: as usual
};
struct TrainerTalkGroup {
    std::vector<TrainerTalkInfo> talk_list;
    bool loop = false;
};

class AdvtoturialTrainerPet : public RGPetController {
public:
    std::vector<TrainerTalkGroup> trainer_talk_group_list;
    std::vector<TrainerTalkInfo> battle_talk_list, other_talk_list;  // of the others, 1 and 2 urge on
    int cur_talk_idx = 0;
    const TrainerTalkGroup* cur_talk_group = nullptr;
    float default_talk_time = 3.5f;

    void WhenCreated() override;
    void WhenStarted() override;
    void AtkProcess() override { ProcessBattleTalk(); }
    void RunReflection() override;

    void ProcessToturialTalk(int talk_id);
    void ToturialTalk();
    void QuickToNext() { ProcessOtherTalk(Random::Range(1, 3)); }
    void ProcessBattleTalk();
    void ProcessOtherTalk(int talk_id);
    const TrainerTalkGroup* GetTalkGroupByIdx(int idx) const;  // none if there is none
    static std::string GetLocTalk(const std::string& key);
    void CreateEnergyPot();

private:
    void OnCue(const EventBase& e);
    void OnRoomStart(const EventBase& e);
    float Say(const TrainerTalkInfo& line);  // answers for how long
};
