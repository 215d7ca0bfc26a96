// What hurts whoever stands in it: spikes, lava, clouds, beams, lit bombs and marks on the floor; and kegs, when a shot meets them.
#pragma once

#include "game/game.h"

class Hazards {
public:
    void Survey(const Ref<Object>& room);  // its floor, once
    void LookAround(Vec2 here);            // for what comes and goes
    bool OnTrap(Vec2 feet) const;
    float At(Vec2 feet) const;  // 0 is safe, 1 as bad as a hit

private:
    struct Cloud {
        Vec2 at;
        float radius;
    };
    std::vector<Vec2> traps;
    std::vector<Ref<Object>> kegs;
    std::vector<Cloud> clouds;
    std::vector<Ref<Behaviour>> fuses;  // of blasts to come
    std::vector<Ref<Collider>> beams;
    double looked = -1;
};
