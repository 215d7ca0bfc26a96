// What happens in the game, told to whoever wants to know.
//
//     SimpleEventManager::AddEventListener<RoomStartEvent>(this, &Trainer::OnRoomStart);  // void OnRoomStart(const EventBase& e)
//     RoomStartEvent started; ... SimpleEventManager::Raise(started);
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/game.h"

enum class emBattleFactor;

struct EventBase {
    virtual ~EventBase() = default;
    template <class T> const T& As() const { return dynamic_cast<const T&>(*this); }

protected:
    EventBase() = default;
    EventBase(const EventBase&) = default;
    EventBase& operator=(const EventBase&) = default;
};

struct RoomStartEvent : EventBase {
    Vec2 start_pos;  // of the one who came in
};
struct ClearRoomEvent : EventBase {
    std::string roomName;
};
struct EnterDungeonRoomEvent : EventBase {
    std::string roomName;
    emRoomDoorDir enter_dir{};
};
struct ExitDungeonRoomEvent : EventBase {
    std::string roomName;
    emRoomDoorDir exit_dir{};
};
struct EnemyDeadEvent : EventBase {
    std::string enemeyId;
};
struct BossDeadEvent : EventBase {
    std::string enemeyId;
};
struct ItemTriggerSuccessEvent : EventBase {
    std::string triggerItem;  // the class of what was used
    std::string objName;
};
struct OnTriggerEnterEvent : EventBase {
    std::string triggerItem;  // the class of what came into reach
    std::string objName;
};
struct CanFusionEvent : EventBase {
    std::string wp1, wp2;
};
struct FusionSuccessEvent : EventBase {
    std::string targetName;
};
struct MountEvent : EventBase {
    std::string mount_name;
};
struct TrainerTalkEvent : EventBase {
    int trainer_talk_type = 0;  // RGGameConst::TRAINER_BATTLE_TALK ...
    int talk_idx = 0;
};
struct StakeHurtEvent : EventBase {};
struct EmailInitEvent : EventBase {};
struct BeforeEnterTutorial : EventBase {};
struct EnterModeEvent : EventBase {
    emGameMode game_mode{};
};
struct BattleFactorAddEvent : EventBase {
    emBattleFactor battleFactor{};
};
struct BattleFactorRemoveEvent : EventBase {
    emBattleFactor battleFactor{};
};
struct RefreshDebugLogInfo : EventBase {};

// Listeners hear the exact kind of event that they asked for.
class SimpleEventManager {
public:
    using EventHandler = Event<void(const EventBase&)>;

    template <class T, class Owner, class Method> static void AddEventListener(Owner* owner, Method method) { Of<T>().Add(owner, method); }
    template <class T> static int AddEventListener(std::function<void(const EventBase&)> handler) {
        return Of<T>().Add(std::move(handler));
    }
    template <class T, class Owner, class Method> static void RemoveListener(Owner* owner, Method method) { Of<T>().Remove(owner, method); }
    template <class T> static void RemoveListener(int number) { Of<T>().Remove(number); }

    // The same by the event's name; one that names no event is logged and hears nothing.
    template <class Owner, class Method> static void AddEventListener(const std::string& event, Owner* owner, Method method) {
        if (EventHandler* handler = Find(event)) handler->Add(owner, method);
    }
    template <class Owner, class Method> static void RemoveListener(const std::string& event, Owner* owner, Method method) {
        if (EventHandler* handler = Find(event)) handler->Remove(owner, method);
    }

    static void Raise(const EventBase& e);

private:
    template <class T> static EventHandler& Of() {
        static_assert(std::is_base_of_v<EventBase, T> && !std::is_same_v<EventBase, T>);
        return Of(typeid(T));
    }
    static EventHandler& Of(std::type_index type);
    static EventHandler* Find(const std::string& event);
};

enum class EventName { OnStartNetGameScene, OnExitNetGameScene, Count };

// Called around the changes of scene in a networked game.
class EventManager {
public:
    static void Init();
    template <class Owner, class Method> static void AddEvent(EventName name, Owner* owner, Method method) {
        eventArray[int(name)].Add(owner, method);
    }
    template <class Owner, class Method> static void RemoveEvent(EventName name, Owner* owner, Method method) {
        eventArray[int(name)].Remove(owner, method);
    }
    static void Call(EventName name) { eventArray[int(name)](); }

private:
    static std::array<Event<void()>, int(EventName::Count)> eventArray;
};
