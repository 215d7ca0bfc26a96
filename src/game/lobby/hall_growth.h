// The hall grows by a step with each run that has come far enough for it.
#pragma once

#include <string>

struct HallGrowth {
    // What the player has to do until the hall has this level, as he reads it: how often it still grows, and how far the next run must
    // lead.
    static std::string Until(int room_level);
};
