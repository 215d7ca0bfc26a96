// Whether anybody may join the heroes in this run. Whoever sells, grows or frees a companion asks here before he takes something for it.
#pragma once

#include "game/game.h"

struct Joining {
    static constexpr int blessing = 2;  // of the statue whose gift is a companion

    static bool Allowed();
    static bool Refused(const Ref<Object>& hero);  // he is told that nobody comes
};
