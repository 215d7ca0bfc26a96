/*
 * Brings each event to the listeners of its exact class. Listeners can be added by C++ type or by
 * the event's name, and both ways lead to the same table in Of, so either kind hears what Raise
 * sends. EventManager is separate from this and keeps one plain list for each EventName.
 */
#include "game/foundation/util/events.h"

#include <unordered_map>

SimpleEventManager::EventHandler& SimpleEventManager::Of(std::type_index type) {
    // Growing doesn't move the entries of an unordered_map, so the references and pointers handed
    // out stay valid.
    static std::unordered_map<std::type_index, EventHandler> delegates;
    return delegates[type];
}

SimpleEventManager::EventHandler* SimpleEventManager::Find(const std::string& event) {
    const ClassInfo* type = ClassInfo::Find(event);
    // EventBase itself is refused as well: its constructor is protected, and listeners to it
    // wouldn't hear the derived events.
    if (type && type->Is(ClassOf<EventBase>()) && type != &ClassOf<EventBase>()) return &Of(type->type);
    LogError("t 不是 eventbase的子类");
    return nullptr;
}

// typeid gives the class of the object itself, not EventBase. A copy of the handler is what runs
// while listeners change the one in the table.
void SimpleEventManager::Raise(const EventBase& e) { EventHandler(Of(typeid(e)))(e); }

std::array<Event<void()>, int(EventName::Count)> EventManager::eventArray;
void EventManager::Init() { eventArray = {}; }

CLASS(EventBase, void) {}
CLASS(RoomStartEvent, EventBase) { FIELDS(start_pos); }
CLASS(ClearRoomEvent, EventBase) { FIELDS(roomName); }
CLASS(EnterDungeonRoomEvent, EventBase) { FIELDS(roomName, enter_dir); }
CLASS(ExitDungeonRoomEvent, EventBase) { FIELDS(roomName, exit_dir); }
CLASS(EnemyDeadEvent, EventBase) { FIELDS(enemeyId); }
CLASS(BossDeadEvent, EventBase) { FIELDS(enemeyId); }
CLASS(ItemTriggerSuccessEvent, EventBase) { FIELDS(triggerItem, objName); }
CLASS(OnTriggerEnterEvent, EventBase) { FIELDS(triggerItem, objName); }
CLASS(CanFusionEvent, EventBase) { FIELDS(wp1, wp2); }
CLASS(FusionSuccessEvent, EventBase) { FIELDS(targetName); }
CLASS(MountEvent, EventBase) { FIELDS(mount_name); }
CLASS(TrainerTalkEvent, EventBase) { FIELDS(trainer_talk_type, talk_idx); }
CLASS(StakeHurtEvent, EventBase) {}
CLASS(EmailInitEvent, EventBase) {}
CLASS(BeforeEnterTutorial, EventBase) {}
CLASS(EnterModeEvent, EventBase) { FIELDS(game_mode); }
CLASS(BattleFactorAddEvent, EventBase) { FIELDS(battleFactor); }
CLASS(BattleFactorRemoveEvent, EventBase) { FIELDS(battleFactor); }
CLASS(RefreshDebugLogInfo, EventBase) {}
