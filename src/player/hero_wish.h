// Whom the scripted player is to play: --hero NAME, --skill N, --skin N, --trained N.
#pragma once

#include <optional>

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/game.h"

struct HeroWish {
    emHero hero = emHero::Knight;
    int skill = 0, skin = 0, trained = 0;
    bool asked = false;  // any of them was given

    // Takes its options out of the words. None, after a line on the error stream, if one can't be understood.
    static std::optional<HeroWish> Take(std::vector<char*>& words);
    bool Grant() const;  // the progress owns all of it from now on, whatever it costs; false if there is no such skin
};
