/*
 * Tests picks by weight, picks by chance, and the conditions that can restrict them. For the
 * weighted picks a second generator with the same seed runs alongside, which pins down the number
 * of draws as well as the results. The conditions read the shared run data and the pretended
 * number of players, so both are set before they are asked, and factors and players are put back
 * afterwards.
 */
#include <gtest/gtest.h>

#include "../pretend_players.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/conditions.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/random_object.h"

namespace {

// Makes a condition of type T, lets `set` fill in its fields and returns it as the base type, so
// that different kinds fit into one table.
template <class T, class Set> std::shared_ptr<ConditionBase> If(Set set) {
    auto condition = std::make_shared<T>();
    set(*condition);
    return condition;
}

}  // namespace

TEST(Picks, WeightsDecideAndEveryPickDrawsOnce) {
    World::Clear();
    const Ref<Object> a = Object::Make("a"), b = Object::Make("b");
    RGRandom random, shadow;
    random.SetRandomSeed(5), shadow.SetRandomSeed(5);
    // The third entry has no object, so the weights add up to 1 + 3 = 4 and its 5 is left out.
    const std::vector<ObjectDistribution> both{{a, 1, {}}, {b, 3, {}}, {{}, 5, std::vector<std::shared_ptr<ConditionBase>>()}};
    int bs = 0;
    for (int k = 0; k < 4000; ++k) {
        const ObjectDistribution* picked = ObjectDistributionUtil::GetRandomObject(both, &random);
        // Of the four numbers 0 goes to a and 1 to 3 go to b. The shadow must draw exactly once
        // per pick to stay in step.
        ASSERT_EQ(picked->gameObject, shadow.Range(0, 4) == 0 ? a : b);  // what lacks its template doesn't count
        bs += picked->gameObject == b;
    }
    // Three quarters of 4000. The spread of such a count is about 27, so 120 leaves ample room.
    EXPECT_NEAR(bs, 3000, 120);

    EXPECT_FALSE(ObjectDistributionUtil::GetRandomObject({}, &random));
    // An empty list returns before it draws.
    EXPECT_EQ(random.this_state, shadow.this_state);
    EXPECT_FALSE(ObjectDistributionUtil::GetRandomObject({{a, 0, {}}}, &random));
    // A list whose weights add up to 0 yields nothing either, but does use up one draw, which the
    // shadow has to make too.
    shadow.Range(0, 1);
    EXPECT_EQ(random.this_state, shadow.this_state);
}

TEST(Picks, ConditionsReadTheRun) {
    World::Clear();
    BattleData& run = BattleData::data();
    run.factors = {emBattleFactor::LongMap};
    run.levelIndex = 6;
    run.gameMode = emGameMode::Normal;
    // Clears earlier marks, so that "drunk" stands at exactly 2 for the limits below.
    run.ResetMarks();
    run.AddMark("drunk", 2);
    struct Case {
        std::shared_ptr<ConditionBase> condition;
        bool alone, together;
    };
    // Limits differ in kind: with two marks a maxCount of 3 passes and 2 doesn't, while a minIndex
    // of 6 accepts level index 6. IndexTotalCondition holds for two players whatever its limit,
    // even when inverted.
    const std::vector<Case> cases = {
        {If<ConditionBase>([](auto& c) { c.inverse = true; }), false, false},
        {If<ChallengeCondition>([](auto& c) { c.includeChallenges = {emBattleFactor::LongMap}, c.inverse = true; }), true, true},
        {If<ChallengeCondition>([](auto& c) { c.excludeChallenges = {emBattleFactor::LongMap}; }), false, false},
        {If<MarkCondition>([](auto& c) { c.mark = "drunk", c.maxCount = 3; }), true, true},
        {If<MarkCondition>([](auto& c) { c.mark = "drunk", c.maxCount = 2; }), false, false},
        {If<ModeCondition>([](auto& c) { c.gameMode = emGameMode::BossRush, c.inverse = true; }), true, true},
        {If<FestivalCondition>([](auto& c) { c.festival = emFestival::Easter; }), false, false},
        {If<MultiCondition>([](auto& c) { c.leastPlayer = 1; }), false, true},
        {If<SingleCondition>([](auto&) {}), true, false},
        {If<IndexCondition>([](auto& c) { c.minIndex = 6; }), true, true},
        {If<IndexTotalCondition>([](auto& c) { c.minIndexTotal = 1 << 30; }), false, true},
        {If<IndexTotalCondition>([](auto& c) { c.minIndexTotal = 0, c.inverse = true; }), false, true},
        {If<BlueprintCondition>([](auto& c) { c.inverse = true; }), false, true},
        {If<UnlockBossRushCondition>([](auto& c) { c.inverse = true; }), true, false},
    };
    // 0 players stands for the column `alone`, 2 for `together`.
    for (const int players : {0, 2}) {
        PretendPlayers(players);
        for (std::size_t k = 0; k < cases.size(); ++k)
            EXPECT_EQ(cases[k].condition->IsValid(), players ? cases[k].together : cases[k].alone) << k << ' ' << players;
    }
    PretendPlayers(0);
    run.factors.clear();
}

TEST(Picks, ChancesAreIndependent) {
    World::Clear();
    const Ref<Object> a = Object::Make("a");
    RGRandom random;
    random.SetRandomSeed(3);
    // Each entry has a chance of its own: 0 never comes, 1.5 always does, .5 half the time. Unlike
    // in a weighted pick, an entry without an object still counts.
    const std::vector<ObjectProbability> three{{a, 0, {}}, {{}, 1.5f, {}}, {a, .5f, {}}};
    int halves = 0;
    for (int k = 0; k < 1000; ++k) {
        const auto came = ObjectDistributionUtil::GetRandomObjects(three, random);
        ASSERT_EQ(came.front(), &three[1]);
        // The certain entry is always there, so the size is 1 or 2, and what exceeds 1 is the
        // entry with the even chance.
        halves += int(came.size()) - 1;
    }
    EXPECT_NEAR(halves, 500, 60);
}
