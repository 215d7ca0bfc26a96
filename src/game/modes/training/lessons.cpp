/*
 * Takes the pupil through a list of steps, one at a time. Hear receives the events named in one
 * table, compares each with the step at toturial_idx and, on a match, hands over to JumpToIdx,
 * which runs that step's triggers through a second table and moves on. The steps are plain texts,
 * so the two tables are what ties them to code. toturial_idx and all_complete hold the progress,
 * and JumpToIdx changes them together.
 */
#include "game/modes/training/lessons.h"

#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_process.h"
#include "game/screens/story/pointers.h"

namespace {

using Texts = AdvToturialTrainer::Texts;

template <class Used> bool SameItem(const EventBase& e, const Texts& wanted) {
    return e.As<Used>().triggerItem == wanted[0] && e.As<Used>().objName == wanted[1];
}
// The field to compare is a template argument, so each instance is a plain function whose pointer
// fits Awaited::matches.
template <class Told, std::string Told::*name> bool SameName(const EventBase& e, const Texts& wanted) {
    return e.As<Told>().*name == wanted[0];
}
template <class Passed, emRoomDoorDir Passed::*side> bool SameDoor(const EventBase& e, const Texts& wanted) {
    return e.As<Passed>().roomName == wanted[0] && NameOf(e.As<Passed>().*side) == wanted[1];
}
// The step names one weapon, and it may be either half of the pair.
bool EitherWeapon(const EventBase& e, const Texts& wanted) {
    return e.As<CanFusionEvent>().wp1 == wanted[0] || e.As<CanFusionEvent>().wp2 == wanted[0];
}

}  // namespace

// The number is how many texts the function beside it reads. Hear checks it before the call, so it
// must grow if a comparison reads further.
const std::map<std::string, AdvToturialTrainer::Awaited> AdvToturialTrainer::events = {
    {"ItemTriggerSuccessEvent", {2, SameItem<ItemTriggerSuccessEvent>}},
    {"OnTriggerEnterEvent", {2, SameItem<OnTriggerEnterEvent>}},
    {"CanFusionEvent", {1, EitherWeapon}},
    {"FusionSuccessEvent", {1, SameName<FusionSuccessEvent, &FusionSuccessEvent::targetName>}},
    {"BossDeadEvent", {1, SameName<BossDeadEvent, &BossDeadEvent::enemeyId>}},
    {"EnemyDeadEvent", {1, SameName<EnemyDeadEvent, &EnemyDeadEvent::enemeyId>}},
    {"MountEvent", {1, SameName<MountEvent, &MountEvent::mount_name>}},
    {"EnterDungeonRoomEvent", {2, SameDoor<EnterDungeonRoomEvent, &EnterDungeonRoomEvent::enter_dir>}},
    {"ExitDungeonRoomEvent", {2, SameDoor<ExitDungeonRoomEvent, &ExitDungeonRoomEvent::exit_dir>}},
};

// These lambdas capture nothing, which lets them turn into the plain pointers that Action::run
// holds.
const std::map<std::string, AdvToturialTrainer::Action> AdvToturialTrainer::actions = {
    {"OpenRoomDoor", {1, [](const Texts& given) { OpenRoomDoor(given[0]); }}},
    {"CloseRoomDoor", {1, [](const Texts& given) { CloseRoomDoor(given[0]); }}},
    {"TrainerTalk", {2, [](const Texts& given) { TrainerTalk(given[0], given[1]); }}},
    {"ShowForceTeach", {3, [](const Texts& given) { ShowForceTeach(given[0], given[1], given[2]); }}},
    {"EndAdvTourial", {0, [](const Texts&) { EndAdvTourial(); }}},
};

void AdvToturialTrainer::WhenCreated() {
    // An empty course counts as done at once; otherwise Hear would index a list without steps.
    all_complete = toturial_list.empty();
    for (const auto& [name, awaited] : events) SimpleEventManager::AddEventListener(name, this, &AdvToturialTrainer::Hear);
}

void AdvToturialTrainer::Hear(const EventBase& e) {
    if (all_complete || !RGGameProcess::Inst()->InAdvToturial()) return;
    const ToturialInfo& step = toturial_list[std::size_t(toturial_idx)];
    if (ClassInfo::Find(typeid(e))->name != step.eventType) return;
    const Awaited& awaited = events.at(step.eventType);
    // With too few texts a step can't be matched, rather than being read past its end. Surplus
    // texts are ignored here, while a trigger needs the exact number.
    if (step.param_list.size() < awaited.texts || !awaited.matches(e, step.param_list)) return;
    // The texts have matched, so the first is the room just left. Its door shuts before the step's
    // triggers run, which leaves them the last word on it.
    if (typeid(e) == typeid(ExitDungeonRoomEvent)) CloseRoomDoor(step.param_list[0]);
    JumpToIdx(toturial_idx);
}

// With five steps, JumpToIdx(4) runs the last one's triggers, sets toturial_idx to 5 and ends the
// course; 5 or -1 changes nothing. A jump to 1 after the end makes the index 2 and all_complete
// false, so Hear goes on from there.
void AdvToturialTrainer::JumpToIdx(int idx) {
    if (idx < 0 || idx >= int(toturial_list.size())) return;
    // A trigger with an unknown name or a wrong number of texts is passed over silently, and the
    // step still counts as done.
    for (const TriggerInfo& trigger : toturial_list[std::size_t(idx)].trigger_list)
        if (const auto action = actions.find(trigger.trigger_method);
            action != actions.end() && trigger.param_list.size() == action->second.texts)
            action->second.run(trigger.param_list);
    toturial_idx = idx + 1;
    all_complete = toturial_idx == int(toturial_list.size());
}

void AdvToturialTrainer::OpenRoomDoor(const std::string& room_name) {
    if (const Ref<RGRoomX> room = MapManager::Instance()->GetRoomByName(room_name)) room->OpenDoor();
}
void AdvToturialTrainer::CloseRoomDoor(const std::string& room_name) {
    if (const Ref<RGRoomX> room = MapManager::Instance()->GetRoomByName(room_name)) room->CloseDoor();
}

void AdvToturialTrainer::TrainerTalk(const std::string& talk_type, const std::string& talk_idx) {
    TrainerTalkEvent cue;
    // atoi makes 0 of a text that doesn't begin with a number.
    cue.trainer_talk_type = std::atoi(talk_type.c_str());
    cue.talk_idx = std::atoi(talk_idx.c_str());
    SimpleEventManager::Raise(cue);
}

void AdvToturialTrainer::ShowForceTeach(const std::string& canvas, const std::string& path, const std::string& call_method) {
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    const Ref<Object> pointer = Clone(ResourcesUtil::Load("ui_teaching_common"), screen->object());
    screen->PutBelowWindows(pointer);
    pointer->Get<UITeachingCommon>()->targetInfo = {{canvas, path}, call_method};
    pointer->Get<UITeachingCommon>()->Open();
}

void AdvToturialTrainer::EndAdvTourial() {
    StatisticData& statistics = StatisticData::data();
    // A second run through the course stops here, so the record and the achievement check happen
    // once.
    if (statistics.IsEventRecord(RGGameConst::ADV_TOTURIAL)) return;
    statistics.RecordEvent(RGGameConst::ADV_TOTURIAL, false);
    AchieveInfos::info().CheckUnlock(emAchievementType::None, 0, "AdvToturial");
    StatisticData::Save();
}

RECORD(TriggerInfo) { FIELDS(trigger_method, param_list); }
RECORD(ToturialInfo) { FIELDS(eventType, param_list, trigger_list); }
CLASS(AdvToturialTrainer, Behaviour) { FIELDS(toturial_list); }
