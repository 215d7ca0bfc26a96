// A step that can't be done, or does nothing, would leave a pupil shut in: the packer asks.
#include "engine/content/checks.h"
#include "game/dungeon/room.h"
#include "game/modes/training/lessons.h"
#include "game/screens/story/pointers.h"

static bool HasRoom(const Template& map, const std::string& name) { return map->Find(name) && map->Find(name)->Get<RGRoomX>(); }

// Searches the whole tree below the given object, at any depth; the object itself isn't compared.
static bool Holds(const Template& tree, const std::string& name) {
    for (int i = 0; i < tree->ChildCount(); ++i)
        if (tree->Child(i)->name == name || Holds(tree->Child(i), name)) return true;
    return false;
}

static std::string Quoted(const std::string& what, const std::string& name) { return "names the unknown " + what + " \"" + name + "\"."; }

// Returns what is wrong with the event a step waits for, or an empty text if nothing is.
static std::string WrongWithEvent(const Template& map, const ToturialInfo& step) {
    const auto awaited = AdvToturialTrainer::events.find(step.eventType);
    if (awaited == AdvToturialTrainer::events.end()) return Quoted("event", step.eventType);
    const std::vector<std::string>& texts = step.param_list;
    // Has to come before the lines below, which read the texts by position.
    if (texts.size() != awaited->second.texts)
        return "wants " + std::to_string(awaited->second.texts) + " texts for " + step.eventType + ".";
    if (step.eventType.ends_with("RoomEvent")) {
        if (!HasRoom(map, texts[0])) return Quoted("room", texts[0]);
        // The second text is the end of a door's name: "room_2" and "up" would look for
        // "room_2/aisle_up".
        return map->Find(texts[0] + "/aisle_" + texts[1]) ? "" : Quoted("door", texts[1]);
    }
    // With two texts the first is a class and the last a thing; with one it is just the thing,
    // which may be a template or stand somewhere in the map.
    if (texts.size() == 2 && !ClassInfo::Find(texts[0])) return Quoted("class", texts[0]);
    return Content::HasTemplate(texts.back()) || Holds(map, texts.back()) ? "" : Quoted("thing", texts.back());
}

static std::string WrongWithAction(const Template& map, const TriggerInfo& trigger) {
    const std::string& method = trigger.trigger_method;
    const std::vector<std::string>& texts = trigger.param_list;
    const auto action = AdvToturialTrainer::actions.find(method);
    if (action == AdvToturialTrainer::actions.end()) return Quoted("action", method);
    if (texts.size() != action->second.texts) return "wants " + std::to_string(action->second.texts) + " texts for " + method + ".";
    if (method.ends_with("RoomDoor") && !HasRoom(map, texts[0])) return Quoted("room", texts[0]);
    // The other actions have nothing more to look up.
    if (method != "ShowForceTeach") return {};
    // The first text names a template and the second a path inside it, so the template is checked
    // before it is searched.
    if (!Content::HasTemplate(texts[0]) || !Content::FindTemplate(texts[0])->Find(texts[1]))
        return Quoted("target", texts[0] + "/" + texts[1]);
    // The third text may stay empty; otherwise it has to name a known method.
    return texts[2].empty() || UITeachingCommon::GetMethodByName(texts[2]) ? "" : Quoted("tap", texts[2]);
}

// Reports one mistake per step, the event's before those of the actions, so a step with several
// shows the next one once the first is mended.
static std::string WrongWithStep(const Template& map, const ToturialInfo& step) {
    std::string wrong = WrongWithEvent(map, step);
    for (const TriggerInfo& trigger : step.trigger_list)
        if (wrong.empty()) wrong = WrongWithAction(map, trigger);
    return wrong;
}

// The variable exists so that the check is registered as the program starts.
static const bool checked = AddContentCheck("training", [](ContentReport& report) {
    const std::string name = "map_Scene_toturial_advance";
    // A build without this map isn't a mistake, so the check ends without a report.
    if (!Content::HasBundle("toturial_advance") || !Content::LoadNow("toturial_advance") || !Content::HasTemplate(name)) return;
    const Template map = Content::FindTemplate(name);
    // Steps are counted from 1 in the order of the list, and the count appears in the report.
    for (int number = 1; const ToturialInfo& step : map->Get<AdvToturialTrainer>()->toturial_list) {
        if (const std::string wrong = WrongWithStep(map, step); !wrong.empty())
            report.Wrong(name, "Step " + std::to_string(number) + " " + wrong);
        ++number;
    }
});
