// What the hero room's furniture does when progress changes.
#pragma once

#include "game/game.h"

struct AchievementExhibition {
    static void UpdateAchieveExhById(int) {}  // redraws its stand if the museum shows it
};
