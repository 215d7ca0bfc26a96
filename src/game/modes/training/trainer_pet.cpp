/*
 * Turns a pet into a talking guide who is driven by timers. A TrainerTalkEvent picks a group of
 * lines or a single remark; ToturialTalk says one line of the group and books itself for the next,
 * with cur_talk_group and cur_talk_idx keeping the place. The inherited pet behaviour goes on
 * beside this, with a remark in place of an attack. A separate timer, begun in WhenStarted, looks
 * after energy and coins.
 */
#include "game/modes/training/trainer_pet.h"

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/coin.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"

void AdvtoturialTrainerPet::WhenCreated() {
    RGPetController::WhenCreated();
    SimpleEventManager::AddEventListener<TrainerTalkEvent>(this, &AdvtoturialTrainerPet::OnCue);
    SimpleEventManager::AddEventListener<RoomStartEvent>(this, &AdvtoturialTrainerPet::OnRoomStart);
}

void AdvtoturialTrainerPet::WhenStarted() {
    RGPetController::WhenStarted();
    ProcessToturialTalk(0);
    CreateEnergyPot();
}

void AdvtoturialTrainerPet::OnCue(const EventBase& e) {
    const TrainerTalkEvent& cue = e.As<TrainerTalkEvent>();
    // Pending lines are dropped first, or the old group would talk on between the new words. A
    // battle or other remark therefore also ends the group that was running.
    CancelCalls("ToturialTalk");
    CancelCalls("QuickToNext");
    if (cue.trainer_talk_type == RGGameConst::TRAINER_BATTLE_TALK) ProcessBattleTalk();
    if (cue.trainer_talk_type == RGGameConst::TRAINER_TOTURIAL_TALK) ProcessToturialTalk(cue.talk_idx);
    if (cue.trainer_talk_type == RGGameConst::TRAINER_OTHER_TALK) ProcessOtherTalk(cue.talk_idx);
}
void AdvtoturialTrainerPet::OnRoomStart(const EventBase& e) { SetPosition(e.As<RoomStartEvent>().start_pos); }

// The key doubles as the fallback, which is why a line may hold its words directly.
std::string AdvtoturialTrainerPet::GetLocTalk(const std::string& key) { return ScriptLocalization::Get(key, key); }

float AdvtoturialTrainerPet::Say(const TrainerTalkInfo& line) {
    const float seconds = line.dur_time > 0 ? line.dur_time : default_talk_time;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextTalk(object(), GetLocTalk(line.talk), 2.5f, seconds);
    // The duration is returned even without a canvas, so the chain of lines keeps its pace.
    return seconds;
}

const TrainerTalkGroup* AdvtoturialTrainerPet::GetTalkGroupByIdx(int idx) const {
    // The pointer leads into the list itself and holds only as long as that list isn't changed.
    return idx >= 0 && idx < int(trainer_talk_group_list.size()) ? &trainer_talk_group_list[std::size_t(idx)] : nullptr;
}

// An index outside the list leaves no group and books nothing, so he stays silent.
void AdvtoturialTrainerPet::ProcessToturialTalk(int talk_id) {
    cur_talk_idx = 0;
    cur_talk_group = GetTalkGroupByIdx(talk_id);
    if (cur_talk_group) CallLater("ToturialTalk", .1f);
}

void AdvtoturialTrainerPet::ToturialTalk() {
    // An empty group must stop here: if it looped, index 0 would be read from an empty list.
    if (!cur_talk_group || cur_talk_group->talk_list.empty()) return;
    if (cur_talk_idx >= int(cur_talk_group->talk_list.size())) {
        if (!cur_talk_group->loop) return;
        cur_talk_idx = 0;
        // Range leaves out its upper end, so this is true for 0 to 4 of 0 to 9, half of the time.
        if (Random::Range(0, 10) < 5) {
            QuickToNext();
            // With the usual 3.5 seconds, the second urging comes (3.5 + 1) * 2 = 9 seconds after
            // the first.
            return CallLater("QuickToNext", (default_talk_time + 1) * 2);
        }
    }
    // One second of silence follows each line: one with dur_time 0 lasts 3.5 seconds, and the next
    // comes after 4.5.
    CallLater("ToturialTalk", Say(cur_talk_group->talk_list[std::size_t(cur_talk_idx++)]) + 1);
}

void AdvtoturialTrainerPet::ProcessBattleTalk() {
    if (!battle_talk_list.empty()) Say(RandomUtil::GetRandomObject(battle_talk_list));
}
void AdvtoturialTrainerPet::ProcessOtherTalk(int talk_id) {
    if (talk_id >= 0 && talk_id < int(other_talk_list.size())) Say(other_talk_list[std::size_t(talk_id)]);
}

void AdvtoturialTrainerPet::RunReflection() {
    // Without a target_obj the distance is 0, which leads to Rest below and never to its Position.
    const float away = target_obj ? Distance(target_obj->Position(), Position()) : 0;
    if (!has_target()) {
        if (away > 2)
            GoTowards(target_obj->Position());
        else
            Rest();
    } else if (const int mood = Random::Range(0, 10); away > 1) {
        // From further than 1 away he closes in eight times out of ten. Nearer, six draws out of
        // ten, 0 to 5, lead to AtkProcess, if can_atk allows it.
        if (mood < 8)
            CloseIn();
        else
            Rest();
    } else if (mood <= 5 && can_atk)
        AtkProcess();
    CallLater("EndCycle", scout_rate);
}

void AdvtoturialTrainerPet::CreateEnergyPot() {
    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    const auto drop = [&](const Template& kind) { return Clone(kind, Position(), {}, scene->temp_objects_parent); };
    // A missing controller counts as low energy, and testing for it first keeps the right side
    // from using it.
    if (!scene->controller || scene->controller->role_attribute->energy() < 20) drop(PrefabManager::GetPrefab(PrefabName::energy));
    if (RGGameProcess::Inst()->coin_value < 1) drop(PrefabManager::GetCoin(0))->Get<RGCoin>()->value = 1;
    // It books itself again, so the check repeats every two seconds.
    CallLater("CreateEnergyPot", 2);
}

RECORD(TrainerTalkInfo) { FIELDS(talk, dur_time); }
RECORD(TrainerTalkGroup) { FIELDS(talk_list, loop); }
CLASS(AdvtoturialTrainerPet, RGPetController) {
    FIELDS(trainer_talk_group_list, battle_talk_list, other_talk_list, default_talk_time);
    // CallLater and CancelCalls know these methods by name, so the names here and in those calls
    // must agree.
    METHODS(ToturialTalk, QuickToNext, CreateEnergyPot);
}
