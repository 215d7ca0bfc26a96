// Changes on their way into the next frame, from devices and scripts alike.
#pragma once

#include <string>

#include "engine/core/math.h"

namespace engine {

struct InputChange {
    enum Kind { key, pad, tilt, touch, text, wheel } kind;
    std::string name{};  // of the key, button or axis; the text
    bool down = false;
    float value = 0;
    int finger = 0;
    Vec2 position{};
    bool cancelled = false;
};

void QueueInput(InputChange change);
void SetTyping(bool typing);
void ShowTypingAt(const Rect& screen);  // lists of signs to choose from open there
const std::string& Composed();          // what is being put together from several keys, and isn't typed yet
float WheelTurn();                      // notches of the mouse's wheel in this frame, away from the player

}  // namespace engine
