// The training's course: each step waits for something that the hero does, and then opens doors, lets the trainer talk, or points.
#pragma once

#include "game/game.h"

struct EventBase;

struct TriggerInfo {
    std::string trigger_method;
    std::vector<std::string> param_list;
};

struct ToturialInfo {
    std::string eventType;                // the event's class
    std::vector<std::string> param_list;  // whom or what it must be about
    std::vector<TriggerInfo> trigger_list;
};

class AdvToturialTrainer : public Behaviour {
public:
    using Texts = std::vector<std::string>;
    struct Awaited {
        std::size_t texts;
        bool (*matches)(const EventBase& e, const Texts& wanted);
    };
    struct Action {
        std::size_t texts;
        void (*run)(const Texts& given);
    };
    static const std::map<std::string, Awaited> events;
    static const std::map<std::string, Action> actions;

    std::vector<ToturialInfo> toturial_list;
    int toturial_idx = 0;
    bool all_complete = false;

    void WhenCreated() override;
    void JumpToIdx(int idx);  // as if that step had just been done

    static void OpenRoomDoor(const std::string& room_name);
    static void CloseRoomDoor(const std::string& room_name);
    static void TrainerTalk(const std::string& talk_type, const std::string& talk_idx);
    static void ShowForceTeach(const std::string& canvas, const std::string& path, const std::string& call_method);
    static void EndAdvTourial();

private:
    void Hear(const EventBase& e);
};
