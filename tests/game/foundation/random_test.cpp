/*
 * Checks that seeded streams repeat themselves and that weighted picks follow their weights, from
 * lists, maps and a drum that keeps its stream. Where a single pick matters, SeedFor searches for
 * a seed whose first draw is the number wanted, so that each possible draw can be held against the
 * thing it must give. Where shares or numbers of copies matter, a fixed seed is drawn from many
 * times and the counts are compared.
 */
#include <gtest/gtest.h>

#include <climits>

#include "game/foundation/random/lottery_machine.h"

namespace {

RGRandom Seeded(int seed) {
    RGRandom random;
    random.SetRandomSeed(seed);
    return random;
}

// A seed whose first draw from [0, total) is the wanted one.
int SeedFor(int total, int wanted) {
    // The search has no upper end, so wanted must lie in [0, total); a number outside it would
    // never be found.
    for (int seed = 0;; ++seed)
        if (Seeded(seed).Range(0, total) == wanted) return seed;
}

TEST(SeededStream, DrawsTheSameWhateverElseIsDrawn) {
    RGRandom a = Seeded(7), b = Seeded(7), other = Seeded(8);
    for (int i = 0; i < 50; ++i) {
        const int drawn = a.Range(0, 1000);
        other.Range(0.f, 1.f);
        Random::Range(0, 10);
        EXPECT_EQ(drawn, b.Range(0, 1000));
        EXPECT_EQ(a.RandomInCircle(3), b.RandomInCircle(3));
    }
}

TEST(SeededStream, SeedingLeavesTheSharedGeneratorAloneAndDrawingMovesIt) {
    Random::Seed(1);
    const Random::State before = Random::GetState();
    RGRandom stream = Seeded(5);
    EXPECT_EQ(before, Random::GetState());
    // A draw goes through the shared generator and leaves it in the stream's new state.
    stream.Range(0, 10);
    EXPECT_EQ(stream.this_state, Random::GetState());
}

TEST(RandomPicks, FollowTheirWeights) {
    const OrderedMap<std::string, int> weights = {{"a", 1}, {"b", 3}};
    for (int drawn = 0; drawn < 4; ++drawn) {
        // The weights add up to 4, so draw 0 falls to "a" and draws 1 to 3 to "b".
        RGRandom random = Seeded(SeedFor(4, drawn));
        EXPECT_EQ(RandomUtil::GetRandomObject(weights, random), drawn == 0 ? "a" : "b");
    }
    RGRandom random = Seeded(1);
    EXPECT_EQ(RandomUtil::GetRandomObject(OrderedMap<std::string, int>{{"a", 0}, {"b", 0}}, random), "");
    EXPECT_EQ(RandomUtil::GetRandomWeightIndex({0, 0, 0}, random), 0);
    for (int drawn = 0; drawn < 7; ++drawn) {
        RGRandom seeded = Seeded(SeedFor(7, drawn));
        // The comparison stands for the index: draws 0 and 1 lie within the first weight, 2 to 6
        // within the second.
        EXPECT_EQ(RandomUtil::GetRandomWeightIndex({2, 5}, seeded), drawn >= 2);
    }
    // More weights than things: the last thing stands for the rest.
    EXPECT_EQ(RandomUtil::GetRandomWeightObject(std::vector<std::string>{"x", "y"}, {0, 0, 1}, random), "y");
    EXPECT_EQ(RandomUtil::GetRandomObject(std::vector<Vec2>{}, random), Vec2());
}

TEST(RandomPicks, ProbabilitiesLeaveTheRestToNothing) {
    int a = 0, b = 0, nothing = 0;
    RGRandom random = Seeded(3);
    for (int i = 0; i < 10000; ++i) {
        const std::string picked = RandomUtil::GetRandomObject(OrderedMap<std::string, float>{{"a", .2f}, {"b", .5f}}, random);
        ++(picked == "a" ? a : picked == "b" ? b : nothing);
    }
    // The allowances are about five standard deviations, such as 5 * 40 for the 2000.
    EXPECT_NEAR(a, 2000, 200);
    EXPECT_NEAR(b, 5000, 250);
    EXPECT_NEAR(nothing, 3000, 220);
}

TEST(RandomPicks, SeveralCopies) {
    std::array<int, 5> times{};
    RGRandom random = Seeded(3);
    for (int i = 0; i < 1000; ++i) ++times.at(RandomUtil::GetRandomObjects(OrderedMap<int, float>{{1, 2.5f}}, random).size());
    EXPECT_EQ(times[0], 0);
    EXPECT_GT(times[1], 100);
    EXPECT_GT(times[2], 100);
    EXPECT_EQ(times[3] + times[4], 0);
    EXPECT_EQ(RandomUtil::GetRandomObjects(OrderedMap<int, float>{{1, 1.f}, {2, 0.f}}, random), std::vector<int>{1});
}

TEST(Lottery, DrawsByWeightAndKeepsItsStream) {
    LotteryMachine<std::string> drum;
    drum.AddItem("a", 1);
    EXPECT_EQ(drum.GetResult(), "");  // without a stream
    drum.AddItem("b", 0);
    drum.AddItem("c", 2);
    for (int drawn = 0; drawn < 3; ++drawn) {
        RGRandom random = Seeded(SeedFor(3, drawn));
        EXPECT_EQ(drum.GetResult(random), drawn == 0 ? "a" : "c");
    }
    // The drum points at the caller's stream and doesn't copy it. Those of the loop are gone by
    // now, so it gets one that lives to the end of the test.
    RGRandom random = Seeded(1);
    drum.GetResult(random);
    drum.Clear();
    EXPECT_EQ(drum.Random, &random);
    EXPECT_EQ(drum.GetResult(), "");
}

}  // namespace
