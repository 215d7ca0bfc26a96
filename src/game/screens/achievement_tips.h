#pragma once

#include "game/game.h"

// Tells that an achievement has been reached, one after the other.
class UIWindowAchievementTips : public Behaviour {
public:
    inline static int count = 0;  // on the screen

    static void ShowWindow(int) { UNBUILT("achievement tips"); }
};
