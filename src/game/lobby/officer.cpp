/*
 * Turns the task list and the run's battle factors into what the officer says, pays and sells.
 * Flush derives state from TaskDatas and BattleData, and the trigger methods branch on it: the
 * first use is refused by Triggerable and shows an offer in OnItemTriggerFail, the second carries
 * it out in OnItemTriggerSuccess, which flushes again. Rules change through SetFactors, which
 * keeps the factor changer, the run's factors and currentTask in step. Whoever alters the tasks
 * elsewhere has to call Flush, or he goes on acting on the old state.
 */
#include "game/lobby/officer.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/saves/task_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/paid_ahead.h"
#include "game/objects/focus.h"
#include "game/objects/item_pickable.h"
#include "game/objects/talk.h"
#include "game/run/game_util.h"
#include "game/workshop/gifts.h"

// Null when there are no tasks, so callers test it before use. Only the first entry of the list
// counts as the challenge.
static std::shared_ptr<TaskData> Challenge() {
    const std::vector<std::shared_ptr<TaskData>>& tasks = TaskDatas::data().tasks;
    return tasks.empty() ? nullptr : tasks[0];
}
static bool ChallengePaid() { return Challenge() && Challenge()->isRewarded; }

void ItemOfficer::WhenCreated() {
    trTab = Find("img/tab");
    label_height = 2.5f;
}
void ItemOfficer::WhenStarted() {
    RGItem::WhenStarted();
    // A run that waited meanwhile still has its rules, and they their reward.
    if (GameUtil::InMultiGame() || BattleData::data().factors.empty()) TaskDatas::data().currentTask = nullptr;
    TaskDatas::Save();
    Flush();
}

void ItemOfficer::TriggerEnter(Ref<Collider> other) {
    RGItem::TriggerEnter(other);
    if (Focus::HeroOf(other)) trTab->SetActive(false);
}
// The mark is hidden while a hero stands here. It returns only if state still tells of a reward,
// so it stays away once he has been paid.
void ItemOfficer::TriggerExit(Ref<Collider> other) {
    RGItem::TriggerExit(other);
    if (Focus::HeroOf(other) && RewardWaits()) trTab->SetActive(true);
}

// Tasks in the list come before list.completedTask, which is looked at only when none of them has
// a reward waiting.
std::shared_ptr<TaskData> ItemOfficer::GetRewadableTask() {
    const TaskDatas& list = TaskDatas::data();
    const auto waits = std::ranges::find_if(list.tasks, TaskDatas::RewardWaits);
    if (waits != list.tasks.end()) return *waits;
    return TaskDatas::RewardWaits(list.completedTask) ? list.completedTask : nullptr;
}

// A waiting reward outranks rules that are in force. Factors without a currentTask count as
// Challenged too, since swapped rules belong to no task. With neither, SetBattleFactor(false)
// clears and saves what is left.
void ItemOfficer::Flush() {
    if (GameUtil::InMultiGame()) return;
    completedTask = GetRewadableTask();
    if (completedTask)
        state = completedTask->type == emTask::Challenge ? emOfficerState::ChallengeCompleted : emOfficerState::EnemyCompleted;
    else if (TaskDatas::data().currentTask || !BattleData::data().factors.empty())
        state = emOfficerState::Challenged;
    else {
        state = emOfficerState::None;
        SetBattleFactor(false);
    }
    trTab->SetActive(RewardWaits());
    // The next use shows the offer again instead of confirming one that may have changed.
    triggerState = 0;
}

void ItemOfficer::AcceptTask() {
    Talk::Play(audio_clip);
    SetBattleFactor(true);
    Flush();
}
void ItemOfficer::CancelTask() {
    Talk::Play(audio_clip);
    SetBattleFactor(false);
    Flush();
}

// The old factors are switched off one by one before the list is emptied. The loop runs over a
// copy, so a callback that alters run.factors can't upset it. Without a challenge, true has the
// same result as false: no factors and no currentTask.
void ItemOfficer::SetBattleFactor(bool isSet) {
    BattleData& run = BattleData::data();
    for (const emBattleFactor factor : std::vector(run.factors)) battleFactorChanger.OnFactorChanged(factor, false);
    run.factors.clear();
    const std::shared_ptr<TaskData> challenge = isSet ? Challenge() : nullptr;
    SetFactors(challenge ? challenge->battleFactors : std::vector<emBattleFactor>(), challenge);
}

// Switches the new factors on but none off, so the caller must have cleared the old ones through
// SetBattleFactor. ResetFactorsEffect comes after the new list is stored, and so works on that
// one.
void ItemOfficer::SetFactors(std::vector<emBattleFactor> factors, std::shared_ptr<TaskData> task) {
    for (const emBattleFactor factor : factors) battleFactorChanger.OnFactorChanged(factor, true);
    BattleData::data().factors = std::move(factors);
    BattleData::data().ResetFactorsEffect();
    TaskDatas::data().currentTask = std::move(task);
    TaskDatas::Save();
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateBadassmode();
}

// Swap has already made sure that a change is left and taken the gems. The task is passed as null
// because the drawn rules aren't the day's challenge; Flush still finds Challenged through the
// factors.
void ItemOfficer::ChangeBattleFactor() {
    TaskDatas& list = TaskDatas::data();
    --list.changeCount;
    SetFactors(list.GetRandomTask(emTask::Challenge, false)->battleFactors, nullptr);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateGemText();
    if (const Ref<RGController> hero = Focus::OwnHero()) ShowTalk(hero->object(), Talk::Gems("-" + std::to_string(item_value)));
}

// Pays the completedTask that Flush chose, and does nothing without one. Rewards whose template
// doesn't load are left out, and the others are still given. Setting isRewarded is what marks the
// task as paid.
void ItemOfficer::GetReward() {
    if (!completedTask) return;
    rewarded = true;
    std::vector<PickableInfo> pay;
    for (const auto& [name, count] : completedTask->rewards)
        if (const Ref<ItemPickable> kind = ResourcesUtil::Load<ItemPickable>(name)) pay.push_back({kind->itemType, name, count});
    Gifts::Give(pay);
    completedTask->isRewarded = true;

    TaskDatas& list = TaskDatas::data();
    if (completedTask->type == emTask::Enemy) {
        StatisticData::data().AddEventCount("complete_wanted", 1, true);
        // Checked after the count has gone up, so this bounty is included.
        AchieveInfos::info().CheckUnlock(emAchievementType::RewardTaskCount, StatisticData::data().GetEventCount("complete_wanted"));
    } else if (completedTask->type == emTask::Challenge && list.completedTask &&
               list.completedTask->battleFactors == completedTask->battleFactors)
        list.completedTask = nullptr;
    // A challenge may also be held as list.completedTask, where GetRewadableTask looks next. It is
    // recognised by equal factors, not by pointer, so a separate copy is dropped as well.
    TaskDatas::Save();
}

void ItemOfficer::SayHi() { Talk::Say(object(), RandomUtil::GetRandomObject(talks)); }

void ItemOfficer::ItemTrigger(Ref<RGController> controller) {
    if (GameUtil::IsMultiGame()) return Talk::Say(object(), "I_single_game", label_height);
    RGItem::ItemTrigger(controller);
}

// Counts the uses since the last Flush: the first finds 0 and is refused, which brings up the
// offer, and the second finds 1 and goes through.
bool ItemOfficer::Triggerable(Ref<RGController>) {
    Talk::Chime();
    return triggerState++ == 1;
}

std::string ItemOfficer::SwapOffer() {
    const std::string words = Talk::Words("officer/change_task"), price = Talk::Gems(std::to_string(GetItemValue()));
    const std::string left = Talk::Words("item/egg_machine_left"), count = std::to_string(TaskDatas::data().changeCount);
    return (LanguageUtil::PriceRTL ? price + " " + words : words + " " + price) + "<size=24>\n" + left + count + "</size>";
}

void ItemOfficer::OnItemTriggerFail(Ref<RGController> controller) {
    switch (state) {
        case emOfficerState::None:
            RGItem::OnItemTriggerSuccess(controller);
            return rewarded ? Talk::Say(object(), "officer/welldone") : SayHi();
        case emOfficerState::Challenged: return ChallengePaid() ? ShowTap(SwapOffer(), false) : ShowTap("officer/cancel", true);
        case emOfficerState::EnemyCompleted: {
            std::string hint = Talk::Words("officer/challenge_done");
            // Only the first "{}" is replaced by the enemy's name. A translation without it is
            // shown as it is.
            if (const std::size_t gap = hint.find("{}"); gap != hint.npos) hint.replace(gap, 2, Talk::Words(completedTask->enemyId));
            return ShowTap(hint, false);
        }
        case emOfficerState::ChallengeCompleted: return ShowTap("officer/wanted_done", true);
    }
}

// Acts on the state that the offer was made for. Flush comes last in every case, so a swap that
// failed for want of gems also starts again with the offer.
void ItemOfficer::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (state == emOfficerState::Challenged && ChallengePaid())
        Swap();
    else if (state == emOfficerState::Challenged) {
        Talk::Say(object(), "officer/success_cancel");
        SetBattleFactor(false);
        Talk::Play(audio_clip);
    } else if (state == emOfficerState::EnemyCompleted) {
        Talk::Say(object(), "officer/reward");
        GetReward();
    } else if (state == emOfficerState::ChallengeCompleted)
        PayChallenge();
    TaskDatas::Save();
    Flush();
}

// The remaining changes are checked before the gems, so nothing is spent when none is left. If the
// gems don't suffice, the shop opens and the present rules stay.
void ItemOfficer::Swap() {
    if (TaskDatas::data().changeCount <= 0) return SayHi();
    if (!RGSaveManager::Inst()->ConsumeGem(GetItemValue())) {
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowUIWindowShop();
        return;
    }
    Talk::Say(object(), "officer/challenge_changed");
    SetBattleFactor(false);
    ChangeBattleFactor();
    // Must follow ChangeBattleFactor: Note writes the run's record to disk as it stands, and the
    // new factors have to be in it.
    PaidAhead::Note();
    Talk::Play(audio_clip);
}

// Lifting the rules clears currentTask but not the completedTask member, which GetReward still
// needs. RefreshChallenge follows the payment, once the old challenge is marked as rewarded.
void ItemOfficer::PayChallenge() {
    SetBattleFactor(false);
    if (ChallengePaid()) return Talk::Say(object(), "officer/welldone");
    Talk::Say(object(), "officer/reward");
    GetReward();
    TaskDatas::data().RefreshChallenge();
}

CLASS(ItemOfficer, RGItem) {
    PATHS("img/tab");
    FIELDS(audio_clip, talks);
}
