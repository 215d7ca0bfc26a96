/*
 * Checks how a level is planned, apart from the building of its rooms: a subclass notes the type
 * of each room that is asked for and creates nothing. Make seeds the generator and runs CreateMap,
 * then Reached walks the resulting room_relation grid, so that what connects can be compared with
 * what was placed. The last test checks how mode, index, branch and pattern choose the name of a
 * map. World and run data are shared, so the tests that make a plan clear the world first.
 */
#include <gtest/gtest.h>

#include <set>

#include "game/data/saves/battle_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/foundation/lists/game_modes.h"
#include "game/run/game_process.h"

namespace {

// Plans a level and builds nothing.
class Plan : public MapManagerLevel {
public:
    // Kept in the order of the calls, so position k is the k-th room that CreateMap asked for.
    std::vector<int> types;
    // The co_return makes this a coroutine that ends without waiting for anything.
    Routine CreateRoom(int, int, int room_type) override {
        types.push_back(room_type);
        co_return;
    }
    // Left empty so that a plan comes only from the CreateMap call in Make, after length and seed
    // are set.
    void WhenStarted() override {}
};
CLASS(Plan, MapManagerLevel) {}

Ref<Plan> Make(int map_long, int seed) {
    const Ref<Plan> plan = Object::Make("plan")->Add<Plan>();
    plan->map_long = map_long;
    // Has to come before CreateMap, or the seed would have no part in the plan.
    plan->rg_random.SetRandomSeed(seed);
    plan->CreateMap();
    return plan;
}

// What can be reached from the start through passages.
std::set<std::pair<int, int>> Reached(const MapManagerLevel& map) {
    std::set<std::pair<int, int>> seen{{2, 2}};
    std::vector<std::pair<int, int>> todo{{2, 2}};
    while (!todo.empty()) {
        const auto [x, y] = todo.back();
        todo.pop_back();
        for (const Vec2 step : steps4) {
            const int to_x = x + int(step.x), to_y = y + int(step.y);
            if (to_x < 0 || to_y < 0 || to_x > 4 || to_y > 4 || !map.room_relation[to_x][to_y]) continue;
            // Neighbours are joined when their numbers differ by one at most: 3 and 4 share a
            // passage, 3 and 5 side by side don't. The insert fails for a cell already seen, so
            // each is queued once.
            if (std::abs(map.room_relation[to_x][to_y] - map.room_relation[x][y]) <= 1 && seen.insert({to_x, to_y}).second)
                todo.push_back({to_x, to_y});
        }
    }
    return seen;
}

}  // namespace

TEST(Layout, EveryLevelHangsTogetherAndHasItsEnd) {
    World::Clear();
    BattleData::data().factors.clear();
    std::set<std::size_t> sizes;
    for (int seed = 0; seed < 10000; ++seed) {
        // Longer chains than the game has, up to some that meet dead ends all the time.
        const int map_long = 1 + seed % 16;
        const Ref<Plan> plan = Make(map_long, seed);
        std::set<std::pair<int, int>> cells;
        for (const Vec2 cell : plan->map_list) cells.insert({int(cell.x), int(cell.y)});
        // The set drops duplicates, so equal sizes mean that no two rooms share a cell.
        ASSERT_EQ(cells.size(), plan->map_list.size()) << seed;
        ASSERT_EQ(Reached(*plan), cells) << seed;
        // The chain alone has map_long + 1 rooms, its start included; up to four more may hang on
        // it.
        ASSERT_GE(int(cells.size()), map_long + 1) << seed;
        ASSERT_LE(int(cells.size()), map_long + 5) << seed;
        // For a map_long of 3 the types must run 0, 1, 1, 2, 3, and 4 for whatever follows.
        for (int k = 0; k < int(plan->types.size()); ++k)
            ASSERT_EQ(plan->types[k], k == 0 ? 0 : k < map_long ? 1 : k == map_long ? 2 : k == map_long + 1 ? 3 : 4) << seed;
        for (int k = 1; k <= map_long; ++k) ASSERT_EQ(Distance(plan->map_list[k], plan->map_list[k - 1]), 1) << seed;
        EXPECT_FALSE(plan->IsInMapList(2, 2));
        // Ranges from 1 to 5 by the bounds above; at least four of these values must turn up over
        // all seeds.
        sizes.insert(cells.size() - map_long);
        DestroyNow(plan->object());
    }
    EXPECT_GE(sizes.size(), 4u);
}

TEST(Layout, OneRoomAloneIsTheEnd) {
    World::Clear();
    const Ref<Plan> plan = Make(0, 1);
    EXPECT_EQ(plan->map_list.size(), 1u);
    // With no chain the first room is also the last, and the end's type wins over the start's 0.
    EXPECT_EQ(plan->types, std::vector{2});
}

TEST(Layout, NumberedRoomsComeOnceAndRunOut) {
    World::Clear();
    const Ref<Plan> plan = Make(3, 1);
    // The count is an exclusive limit: 6 gives the numbers 1 to 5, and the sixth draw gets 0.
    plan->room_count = 6;
    std::set<int> rooms;
    for (int k = 0; k < 5; ++k) rooms.insert(plan->GetRandomRoomIndex());
    EXPECT_EQ(rooms, (std::set{1, 2, 3, 4, 5}));
    EXPECT_EQ(plan->GetRandomRoomIndex(), 0);
}

TEST(Layout, EachLevelHasItsMap) {
    BattleData& run = BattleData::data();
    struct Case {
        emGameMode mode;
        int index;
        const char* map;
    };
    run.branchIndex = "B";
    // The branch is B for all of these, yet index 0 still gives map_A0, while 7 follows the
    // branch. In a boss rush the index isn't the number in the name: 4 gives map_B1_BR.
    for (const Case& c : std::initializer_list<Case>{{emGameMode::Normal, 0, "map_A0"},
                                                     {emGameMode::Normal, 7, "map_B7"},
                                                     {emGameMode::Normal, 16, "map_G1"},
                                                     {emGameMode::Normal, -1, "map_Scene_toturial"},
                                                     {emGameMode::Normal, -4, "map_A0"},
                                                     {emGameMode::BossRush, 4, "map_B1_BR"},
                                                     {emGameMode::BossRush, 12, "map_B3_BR"},
                                                     {emGameMode::BossRush, 13, "map_End_BR"},
                                                     {emGameMode::Defence, 3, "map_zombie"},
                                                     {emGameMode::Sandbox, 3, "map_sandbox"},
                                                     {emGameMode::RacingCar, 3, "map_A0"}}) {
        run.gameMode = c.mode;
        EXPECT_EQ(MapManager::GetMapManagerName(c.index), c.map);
    }
    run.gameMode = emGameMode::Normal;
    run.patternMap = "map_meadow";
    // A pattern serves for one call. The same index asked again gives the ordinary name.
    EXPECT_EQ(MapManager::GetMapManagerName(3), "map_meadow");
    EXPECT_EQ(MapManager::GetMapManagerName(3), "map_B3");
}
