// What a level has brought so far: found, met and counted. It is the player's when the level ends, or the run. Until then nothing of it is,
// for whoever leaves the level finds it there once more.
#pragma once

#include "game/data/tables/pickable_info.h"

struct LevelFinds {
    std::vector<PickableInfo> got_pickable;
    OrderedMap<std::string, int> object2Objtain;  // foes felled and weapons taken, by name
    OrderedMap<std::string, int> events;          // as StatisticData counts them

    int CountOf(const std::string& event) const;  // with all that were handed over before
    void HandOver();
};
