// The poses in which bosses announce their attacks. Each kind of attack has one, which all bosses share, so that players learn to read
// them.
#pragma once

#include "pack/art/places/places.h"

namespace art::boss_pose {

// A stance of the boss's own drawing, bent as a whole. All lengths are pixels of a body that is 60 high.
struct Pose {
    const char* name;
    Mood mood;
    double lean = 0;    // of its top, towards its target
    double taller = 0;  // or lower
    double belly = 0;   // how much wider it is half way up, or thinner
    double crown = 0;   // the same at its top
    double twist = 0;   // its lower half goes one way, its upper half the other
    int hop = 0;        // off the floor
    Feet feet = {0, 0, 0, 0};
};

inline constexpr Feet braced = {-3, 0, 3, 0}, on_one_foot = {0, 0, 2, -4}, tucked = {2, -2, -2, -2};

inline constexpr Pose aims = {.name = "aims", .mood = striking, .lean = -6, .feet = braced},
                      fans = {.name = "fans", .mood = striking, .lean = 6, .crown = 9},
                      beams = {.name = "beams", .mood = striking, .taller = 4, .belly = -7, .feet = braced},
                      swells = {.name = "swells", .mood = casting, .belly = 14},
                      whirls = {.name = "whirls", .mood = casting, .twist = 5, .feet = on_one_foot},
                      gathers = {.name = "gathers", .mood = casting, .taller = -7, .crown = -9},
                      calls = {.name = "calls", .mood = casting, .taller = 9, .belly = -4, .crown = 5},
                      hurls = {.name = "hurls", .mood = casting, .lean = -12, .taller = 3, .feet = on_one_foot},
                      stamps = {.name = "stamps", .mood = striking, .taller = 3, .crown = -5, .hop = 7, .feet = tucked},
                      leaps = {.name = "leaps", .mood = casting, .lean = 5, .taller = -12, .belly = 8, .feet = braced},
                      charges = {.name = "charges", .mood = striking, .lean = 14, .taller = -7, .feet = braced},
                      guards = {.name = "guards", .mood = casting, .taller = -9, .belly = 5, .feet = tucked};

Art Posed(Art (*body)(Stance), const Pose& pose, bool raging);

}  // namespace art::boss_pose
