// What sets one way to play apart from another. Whoever needs to know asks here, and names no mode.
#pragma once

#include "game/foundation/lists/game_modes.h"

struct ModeTraits {
    int last_level = 0;       // where no boss waits any more, only the stone; 0: there is one place, without an end
    bool saves = true;        // on its way, so that leaving is a break. Whoever leaves a mode that doesn't has ended it
    bool restless = false;    // foes come without end, and nobody tells when a fight begins
    bool contest = false;     // a race or a match: whoever keeps the attack key down goes on, also without a foe
    bool uses_things = true;  // he fights with what he brings from home, which is used up. Else it waits there for him

    bool HasLevels() const { return last_level > 0; }

    static constexpr ModeTraits Of(emGameMode mode) {
        switch (mode) {
            case emGameMode::Normal: return {.last_level = 16};
            case emGameMode::BossRush: return {.last_level = 13};
            case emGameMode::Defence: return {};
            case emGameMode::Endless: return {.saves = false, .restless = true};
            case emGameMode::RacingCar:
            case emGameMode::Soccer: return {.saves = false, .contest = true, .uses_things = false};
            case emGameMode::Sandbox: return {.uses_things = false};
            case emGameMode::ModeMax: break;
        }
        return {};
    }
};
