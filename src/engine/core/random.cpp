/*
 * Four words of shared state yield a stream of 32-bit draws from which all other results are made,
 * so equal states and an equal order of calls give equal results.
 */
#include "engine/core/random.h"

#include <utility>

namespace engine {

namespace {
Random::State words{1, 1812433254u, 3713160357u, 3109174145u};
}

void Random::Seed(std::int32_t seed) {
    words[0] = std::uint32_t(seed);
    // The + 1 keeps seed 0 usable: its words begin 0, 1, 1812433254.
    for (int i = 1; i < 4; ++i) words[i] = 1812433253u * words[i - 1] + 1;
}
Random::State Random::GetState() { return words; }
void Random::SetState(const State& state) {
    words = state;
    if (!(words[0] | words[1] | words[2] | words[3])) words[0] = 1;  // it would answer nothing but zeros for ever
}

std::uint32_t Random::Next() {
    std::uint32_t t = words[0] ^ (words[0] << 11);
    t ^= t >> 8;
    words = {words[1], words[2], words[3], words[3] ^ (words[3] >> 19) ^ t};
    return words[3];
}

int Random::Range(int low, int high) {
    if (low == high) return low;
    const std::uint32_t draw = Next();
    // For 3 and 7, a draw of 10 gives 3 + 10 % 4 = 5. The difference is taken in 64 bits because
    // it may not fit an int.
    if (low < high) return int(std::int64_t(low) + draw % std::uint32_t(std::int64_t(high) - low));
    return int(std::int64_t(low) - draw % std::uint32_t(std::int64_t(low) - high));
}
float Random::Value() { return float(Next() & 0x7fffff) / float(0x7fffff); }
float Random::Range(float low, float high) {
    const float t = Value();
    return t * low + (1 - t) * high;
}
Vec2 Random::InsideUnitCircle() {
    const float angle = Range(0.f, 360.f);
    // The square root spreads the points evenly over the area; without it they would crowd at the
    // centre.
    return Direction(angle) * std::sqrt(Value());
}

}  // namespace engine
