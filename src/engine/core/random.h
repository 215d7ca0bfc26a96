// The process-wide generator. Peers rebuild the same world from the same seeds, so every bit of it is portable.
#pragma once

#include <array>
#include <cstdint>

#include "engine/core/math.h"

namespace engine {

struct Random {
    using State = std::array<std::uint32_t, 4>;

    static void Seed(std::int32_t seed);
    static State GetState();
    static void SetState(const State& state);

    static int Range(int low, int high);        // without high; given the wrong way round, from (high, low] of the two
    static float Range(float low, float high);  // with both ends
    static float Value();                       // 0 to 1, with both ends
    static Vec2 InsideUnitCircle();
    static std::uint32_t Next();  // 32 raw bits
};

}  // namespace engine
