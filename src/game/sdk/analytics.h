// Tells the maker how the game is played.
#pragma once

#include "game/game.h"

struct TAUtil {
    using Properties = OrderedMap<std::string, std::string>;
    static void Init() { UNBUILT("analytics"); }
    static Properties GetDicGameProcess() { return UNBUILT("analytics"), Properties(); }
    static void Track(const std::string&, const Properties& = {}) { UNBUILT("analytics"); }
};
