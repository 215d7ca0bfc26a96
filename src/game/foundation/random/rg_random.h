// Random draws that every player of a run makes alike.
#pragma once

#include <numeric>
#include <vector>

#include "game/game.h"

// A seeded stream: whoever seeds it alike draws alike. Each generating object owns one.
class RGRandom {
public:
    enum RANDOM_STATE { C_NOT_READY, C_READY, S_SEND_SEED, GET_SEED };

    RGRandom() = default;
    RGRandom(RGRandom&&) = default;  // a copy would draw everything twice
    RGRandom& operator=(RGRandom&&) = default;

    void SetRandomSeed(int seed);
    bool Seeded() const { return seed_state == GET_SEED; }

    // Unseeded, a stream begins with the run's sample seed.
    int Range(int min, int max);        // without max
    float Range(float min, float max);  // with both ends
    Vec2 RandomInCircle(float radius);

    RANDOM_STATE seed_state = C_NOT_READY;
    int seed = 0;
    Random::State this_state{};

private:
    void Begin();
};

// Where a pick takes its draw from: a stream, or without one the process's own generator, which players don't share.
class RandomSource {
public:
    RandomSource() = default;
    RandomSource(std::nullptr_t) {}
    RandomSource(RGRandom& stream) : stream(&stream) {}
    RandomSource(RGRandom* stream) : stream(stream) {}
    int Range(int min, int max) const { return stream ? stream->Range(min, max) : Random::Range(min, max); }

private:
    RGRandom* stream = nullptr;
};

// Picks from lists and weighted maps. Nothing to pick from gives an empty value.
struct RandomUtil {
    template <class T> static T GetRandomObject(const std::vector<T>& list, RandomSource random = {}) {
        return list.empty() ? T() : list[random.Range(0, int(list.size()))];
    }
    template <class T, class... H> static T GetRandomObject(const OrderedMap<T, int, H...>& weights, RGRandom& random) {
        int total = 0, sum = 0;
        for (const auto& [key, weight] : weights) total += weight;
        const int r = random.Range(0, total);
        for (const auto& [key, weight] : weights)
            if (r < (sum += weight)) return key;
        return T();
    }
    // The values are probabilities as they stand; what they leave of 1 gives nothing.
    template <class T, class... H> static T GetRandomObject(const OrderedMap<T, float, H...>& chances, RGRandom& random) {
        const float r = random.Range(0.f, 1.f);
        float sum = 0;
        for (const auto& [key, chance] : chances)
            if (r < (sum += chance)) return key;
        return T();
    }
    // Below 1 a value is the chance of one copy; from 1 on it bounds the number of copies, at least one.
    template <class T, class... H> static std::vector<T> GetRandomObjects(const OrderedMap<T, float, H...>& values, RGRandom& random) {
        std::vector<T> picked;
        for (const auto& [key, value] : values) {
            if (value < 1) {
                if (random.Range(0.f, 1.f) < value) picked.push_back(key);
            } else
                for (int copies = 0; copies < std::nearbyint(random.Range(1.f, value)); ++copies) picked.push_back(key);
        }
        return picked;
    }

    static int GetRandomWeightIndex(const std::vector<int>& weights, RandomSource random = {});
    template <class T>
    static T GetRandomWeightObject(const std::vector<T>& list, const std::vector<int>& weights, RandomSource random = {}) {
        if (list.empty()) return T();
        return list[ValidValue(GetRandomWeightIndex(weights, random), int(list.size()))];
    }
    template <class T> static T GetRandomWeightObject(const OrderedMap<int, T>& by_weight, RandomSource random = {}) {
        std::vector<int> weights;
        std::vector<T> list;
        for (const auto& [weight, value] : by_weight) weights.push_back(weight), list.push_back(value);
        return GetRandomWeightObject(list, weights, random);
    }
    static int ValidValue(int index, int count) { return std::min(std::max(index, 0), count - 1); }
};
