// A caster that lays gas, and can't be hurt for a moment after it has stood in it.
#pragma once

#include "game/bosses/boss_controller.h"

class BossAI05 : public RGEBossController {
public:
    bool invisible = false;  // hits pass through it

    void TurnInvisible();  // called by violet gas
    void BackInvisible();
};
