// A warrior that a staff or a statue calls up. It fights with its weapon until its time is over.
#pragma once

#include "game/companions/armed_companion.h"

class NpcSummon01 : public ArmedCompanion {
public:
    int life_time = 20;  // seconds; 0 or less: until it falls

    void WhenStarted() override;
    void EveryStep() override;
    void Scout() override;
    void FixedRotation() override;
    void OnGameStateChange(int game_state) override;
    void Dead() override;
};
