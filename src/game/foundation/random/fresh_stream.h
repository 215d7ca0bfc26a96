#pragma once

#include <climits>

#include "game/foundation/random/rg_random.h"

// A stream that nobody else has: seeded by the clock and the process's own generator.
inline RGRandom FreshStream() {
    RGRandom random;
    random.SetRandomSeed(int(std::uint32_t(Application::ClockSeed()) + std::uint32_t(Random::Range(INT_MIN, INT_MAX))));
    return random;
}
