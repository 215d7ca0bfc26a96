// What hurts whoever stands in it: spikes, lava, clouds, beams, lit bombs and marks on the floor; and kegs, when a shot meets them.
#pragma once

#include "game/game.h"

class ObjectSting;

class Hazards {
public:
    void Survey(const Ref<Object>& room);  // its floor, once
    void LookAround(Vec2 here);            // for what comes and goes
    void WatchSpikes();                    // once a frame: it knows their beat by having seen it
    bool OnTrap(Vec2 feet) const;
    bool OnSpikes(Vec2 feet, float seconds) const;  // that are up, or will be within that time
    float At(Vec2 feet) const;                      // 0 is safe, 1 as bad as a hit

private:
    struct Cloud {
        Vec2 at;
        float radius;
    };
    struct Spikes {
        Ref<ObjectSting> plate;
        double fell = 0;
    };
    std::vector<Spikes> spikes;
    std::vector<Vec2> traps;
    std::vector<Ref<Object>> kegs;
    std::vector<Cloud> clouds;
    std::vector<Ref<Behaviour>> fuses;  // of blasts to come
    std::vector<Ref<Collider>> beams;
    double looked = -1;
};
