// Small things that scenes and templates hang on their objects.
#pragma once

#include "game/game.h"

// Held for a moment, a button does something else: true when that begins, false when the finger goes.
class LongTouch : public Behaviour {
public:
    static constexpr float held = .25f;  // real seconds
    std::function<void(bool)> onLongTouch;

    void WhenCreated() override;
    void OnPointerDown();
    void OnPointerUp();

private:
    Routine Touching();
    bool longTouched = false;
    RoutineHandle touching;
};

// Components that want to hear of a state of the animator beside them. The relay stands on the same object.
class IStateEnterListener {
public:
    virtual ~IStateEnterListener() = default;
    virtual std::string EnterStateName() = 0;
    virtual void OnStateEnter() = 0;
};
class IStateExitListener {
public:
    virtual ~IStateExitListener() = default;
    virtual std::string ExitStateName() = 0;
    virtual void OnStateExit() = 0;
};

struct RGCompiledSetting {
    static constexpr bool show_QRcode = false;  // on shared pictures
};
