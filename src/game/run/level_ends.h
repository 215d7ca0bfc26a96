// Raised when the heroes leave a level, before it is written down what they carry.
#pragma once

#include "game/game.h"

inline Event<void()>& OnLevelEnds() {
    static Event<void()> event;
    return event;
}
