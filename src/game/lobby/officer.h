// The officer of the hero room: he sets the day's challenge, and pays for challenges and bounties that are done.
#pragma once

#include "game/effects/factors/battle_factor_changer.h"
#include "game/objects/item.h"

enum class emBattleFactor;

class TaskData;

// His item_value is what another challenge costs, in gems. He serves those who play alone.
class ItemOfficer : public RGItem {
public:
    enum class emOfficerState { None, Challenged, EnemyCompleted, ChallengeCompleted };

    Sound audio_clip;
    Ref<Object> trTab;  // the mark over his head: a reward waits
    emOfficerState state = emOfficerState::None;
    bool rewarded = false;  // he has paid during this visit
    BattleFactorChanger battleFactorChanger;
    std::vector<std::string> talks;           // terms of his greetings
    std::shared_ptr<TaskData> completedTask;  // whose reward waits

    void WhenCreated() override;
    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;

    // For the board of tasks.
    void AcceptTask();
    void CancelTask();
    void Flush();  // the tasks have changed

    void SetBattleFactor(bool isSet);  // the day's challenge rules the run, or nothing does
    void ChangeBattleFactor();         // another one that is drawn now
    void GetReward();
    static std::shared_ptr<TaskData> GetRewadableTask();
    void SayHi();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    bool RewardWaits() const { return state == emOfficerState::EnemyCompleted || state == emOfficerState::ChallengeCompleted; }
    void SetFactors(std::vector<emBattleFactor> factors, std::shared_ptr<TaskData> task);
    void Swap();
    void PayChallenge();
    std::string SwapOffer();
};
