// A level in three numbers, which peers compare: how it was laid out, who came to fight, and what was found.
#pragma once

#include "game/game.h"

class RGEController;

// UNBUILT("shops' goods in the layout; bosses outside enemy_group among the waves; coins, orbs and materials among the drops")
class Digest {
public:
    void Watch();  // before every frame; prints its line when a level has been left

private:
    struct Foe {
        Ref<RGEController> foe;
        std::string arrival;
        int seed;
    };
    void WatchLevel();
    template <class Kind> void WatchDrops();

    int level = 0;
    std::map<std::string, std::string> layout;  // by the room's name
    std::map<std::uint64_t, Foe> foes;          // these two by the thing's id
    std::map<std::uint64_t, std::string> drops;
};
