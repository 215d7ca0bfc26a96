// Where the luck of a run's things comes from.
#include <gtest/gtest.h>

#include <climits>

#include "game/multiplayer/game_info.h"
#include "game/run/random_behaviour.h"

namespace {

class Crate : public RandomBehaviour {
public:
    std::vector<int> filled;
    void OnSetRGRandomSeed(int seed) override { filled.push_back(seed); }
};
CLASS(Crate, RandomBehaviour) {}

TEST(SeededStream, BeginsWithTheRunsSampleSeedIfNobodySeededIt) {
    World::Clear();
    RGGameInfo::Inst()->SetSampleRandomSeed(4711);
    RGRandom stream, same;
    same.SetRandomSeed(4711);
    // The draw comes before the look at the seed, so the test also holds for a stream that fetches
    // its seed when the first number is wanted. The full int range makes a chance match very
    // unlikely.
    EXPECT_EQ(stream.Range(INT_MIN, INT_MAX), same.Range(INT_MIN, INT_MAX));
    EXPECT_EQ(stream.seed, 4711);
}

TEST(SeededObject, TheFirstSeedFillsItOnce) {
    World::Clear();
    const Ref<Crate> crate = Object::Make("crate")->Add<Crate>();
    crate->SetRGRandomSeed(5);
    // The second seed has to be ignored: filled stays {5}, not {5, 6}.
    crate->SetRGRandomSeed(6);
    EXPECT_EQ(crate->filled, std::vector<int>{5});

    const Ref<Crate> one = Object::Make("one")->Add<Crate>(), two = Object::Make("two")->Add<Crate>();
    one->SetUpRGRandom();
    // Neither crate is handed a seed, and one shared by both would make the lists equal.
    two->SetUpRGRandom();
    ASSERT_EQ(one->filled.size() + two->filled.size(), 2u);
    EXPECT_NE(one->filled, two->filled);
}

}  // namespace
