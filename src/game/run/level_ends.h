#pragma once

#include "game/game.h"

int LevelAfter(int level);  // in this run; the same one after the last

// Raised when the heroes leave a level, before it is written down what they carry.
inline Event<void()>& OnLevelEnds() {
    static Event<void()> event;
    return event;
}
