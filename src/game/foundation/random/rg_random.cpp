/*
 * Lets many seeded streams share the process's one generator. A stream keeps only a saved state:
 * Begin loads it, the draw moves it on, and the new state is saved again, so draws from one stream
 * don't shift the results of another. Each draw must go through all three steps, or the stream
 * would repeat itself.
 */
#include "game/foundation/random/rg_random.h"

#include "game/foundation/random/unseeded.h"

void RGRandom::SetRandomSeed(int value) {
    seed = value;
    const Random::State before = Random::GetState();
    Random::Seed(value);
    this_state = Random::GetState();
    Random::SetState(before);
    seed_state = GET_SEED;
}

void RGRandom::Begin() {
    // Happens once at most, as SetRandomSeed marks the stream as seeded.
    if (!Seeded()) SetRandomSeed(seed_of_the_unseeded());
    Random::SetState(this_state);
}

// The process's generator goes on from a stream's state after each draw; only seeding leaves it alone.
int RGRandom::Range(int min, int max) {
    Begin();
    const int drawn = Random::Range(min, max);
    this_state = Random::GetState();
    return drawn;
}

float RGRandom::Range(float min, float max) {
    Begin();
    const float drawn = Random::Range(min, max);
    this_state = Random::GetState();
    return drawn;
}

Vec2 RGRandom::RandomInCircle(float radius) {
    Begin();
    const Vec2 drawn = Random::InsideUnitCircle();
    this_state = Random::GetState();
    return drawn * radius;
}

int RandomUtil::GetRandomWeightIndex(const std::vector<int>& weights, RandomSource random) {
    // With weights 6 and 14, a draw of 6 leaves 0 after the first and -14 after the second, so
    // index 1 is picked. If all weights are 0, the result is index 0.
    int r = weights.empty() ? 0 : random.Range(0, std::accumulate(weights.begin(), weights.end(), 0));
    for (std::size_t i = 0; i < weights.size(); ++i)
        if ((r -= weights[i]) < 0) return int(i);
    return 0;
}
