// What the hero room's furniture does when progress changes.
#pragma once

#include "game/game.h"
#include "game/lobby/plant_pot.h"

struct AchievementExhibition {
    static void UpdateAchieveExhById(int) {}  // redraws its stand if the museum shows it
};
struct ItemWeaponStation {
    inline static bool NeedFlashStation = false;  // it looks for new blueprints
};
