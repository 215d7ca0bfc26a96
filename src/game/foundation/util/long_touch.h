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
