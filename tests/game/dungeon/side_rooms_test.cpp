// The lists of side rooms, rooms with traps, and levels that are laid out by hand.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "game/dungeon/room_variants.h"
#include "game/dungeon/stone.h"
#include "game/dungeon/transfer_gate.h"
#include "game/dungeon/traps/launchers.h"
#include "level.h"

namespace {

using Cell = std::pair<int, int>;

// Cells that a hero reaches from `from`. Boxes can be broken.
std::set<Cell> Reach(Vec2 from, const std::function<bool(Vec2)>& passable) {
    // Steps by whole units and names each cell by its truncated coordinates. A cell may be queued
    // several times, and the insert drops the repeats. The flood ends only if `passable` refuses
    // everything beyond some border.
    std::set<Cell> seen;
    for (std::vector<Vec2> todo{from}; !todo.empty();) {
        const Vec2 at = todo.back();
        todo.pop_back();
        if (!passable(at) || !seen.insert({int(at.x), int(at.y)}).second) continue;
        for (const Vec2 step : steps4) todo.push_back(at + step);
    }
    return seen;
}
// Edges count as walls here, so the brink of a floor stops the flood too.
bool NoWall(Vec2 at) { return !Physics::OverlapBox(at, {.5f, .5f}, 0, MaskOf(layer_wall, layer_edge)); }

TEST(SideRooms, EveryOneTurnsUpAndAShopInEveryThirdLevel) {
    const Ref<MapManagerLevel> map = EnterLevel(1, "A", 1);
    constexpr int levels = 2000;
    RGRandom stream;
    stream.SetRandomSeed(1);
    std::map<std::string, int> met;
    for (int i = 0; i < levels; ++i) {
        // Runs through levels 1 to 15 over and over. Both the process and the run data are set,
        // with levelIndex one lower, before anything is drawn.
        const int level = RGGameProcess::Inst()->this_index = 1 + i % 15;
        BattleData::data().levelIndex = level - 1;
        for (const auto* list : {&map->room_chest_distributions, &map->room_special_distributions}) {
            // The pick is used unchecked, so each list must offer something in every level. A rift
            // may come in levels such as 2 and 3, whose next are 3 and 4, but not in 4, which
            // leads to 5.
            const std::string& name = ObjectDistributionUtil::GetRandomObject(*list, &stream)->gameObject->name;
            ++met[name];
            // What lies behind a rift takes the next level's place, which must not be a boss's.
            ASSERT_TRUE(!name.starts_with("room_rift") || level % 5 == 2 || level % 5 == 3) << name << " in level " << level;
        }
    }
    for (const auto* list : {&map->room_chest_distributions, &map->room_special_distributions})
        for (const ObjectDistribution& entry : *list) {
            const std::string& name = entry.gameObject->name;
            std::cout << name << ' ' << met[name] << ", ";
            // Works both ways: room_company must stay below 10, all others must reach it.
            EXPECT_EQ(met[name] >= 10, name != "room_company") << name;
            EXPECT_EQ(entry.gameObject->Get<RGRoomX>()->room_type, 3) << name << " wouldn't be marked on the map";
        }
    std::cout << std::endl;
    // A name that was never met counts as 0, since looking it up in the map adds it with that
    // value.
    const int shops = met["room_shop"] + met["room_pawnshop"] + met["room_leech"] + met["room_conjurer"] + met["room_vending"];
    // Between .30 and .42 shops per level.
    EXPECT_NEAR(float(shops) / levels, .36f, .06f);
}

TEST(SideRooms, EveryRoomHasASafeWayFromDoorToDoor) {
    const Ref<MapManagerLevel> map = EnterLevel(7, "A", 1);
    std::vector<std::string> names;
    for (const auto* list : {&map->room_chest_distributions, &map->room_special_distributions})
        for (const ObjectDistribution& entry : *list) names.push_back(entry.gameObject->name);
    // room_count is one past the last number, so a count of 6 would give r1_1 to r1_5.
    for (int number = 1; number < map->room_count; ++number) {
        names.push_back("r1_" + std::to_string(number));
        // The numbered rooms have to be loaded before they are asked for by name below.
        Content::LoadNow("room/" + names.back());
    }
    int trapped = 0;
    for (const std::string& name : names) {
        // Far away from the level entered above, whose walls would otherwise disturb the probes.
        const Ref<RGRoomX> room = Clone(ResourcesUtil::Load(name), Vec2{1000, 1000})->Get<RGRoomX>();
        // Opens all four sides before the first frame, so that the room is built with them.
        room->entrance = {1, 1, 1, 1};
        World::Frame(.02), World::Frame(.02);

        std::set<Cell> unsafe;
        // Rounds to the nearest cell, where Reach truncates, because traps may stand between whole
        // coordinates. With the .4 added below, a trap at height 3.2 counts as 3.6 and so marks
        // row 4.
        const auto mark = [&](Vec2 at) { unsafe.insert({int(std::lround(at.x)), int(std::lround(at.y))}); };
        if (const Ref<Object> traps = room->Find("traps")) {
            ++trapped;
            for (int i = 0; i < traps->ChildCount(); ++i)
                if (const Ref<Object> trap = traps->Child(i); trap->name != "fast_floor") mark(trap->Position() + Vec2{0, .4f});
            // Marks the whole line of fire, from the bow to the first wall, as unsafe at all
            // times. A way that needs good timing therefore doesn't count.
            for (const Ref<ArrowRest>& bow : traps->GetAllInChildren<ArrowRest>())
                for (Vec2 at = bow->fire_point->Position(); NoWall(at); at += bow->object()->Right()) mark(at);
        }
        // Whole division: a width of 21 gives 10, the distance from the middle to the outermost
        // cell.
        const Vec2 middle = room->Middle(), half(room->room_width / 2, room->room_height / 2);
        const std::set<Cell> reached = Reach(middle - Vec2{half.x, 0}, [&](Vec2 at) {
            // Without this bound the flood would leave through the open sides and never end.
            const bool inside = std::abs(at.x - middle.x) <= half.x && std::abs(at.y - middle.y) <= half.y;
            return inside && NoWall(at) && !unsafe.count({int(at.x), int(at.y)});
        });
        // The flood began at the western side, so all four are joined if the other three are
        // reached.
        for (const Vec2 side : steps4)
            EXPECT_TRUE(reached.count({int(middle.x + side.x * half.x), int(middle.y + side.y * half.y)})) << name;
        DestroyNow(room->object());
    }
    // Guards against a "traps" group that is no longer found, which would leave nothing to avoid.
    EXPECT_GE(trapped, 12);
}

TEST(PatternMaps, EachCanBeWalkedThroughAndHasAWayOut) {
    for (const std::string kind : {"map_vault_", "map_dark_hall_", "map_arena_"})
        for (int area = 1; area <= 3; ++area) {
            SCOPED_TRACE(kind + std::to_string(area));
            // Taken before the level is entered, so that errors from building it count, but not
            // earlier ones.
            const int errors = ErrorsLogged();
            const Ref<MapManagerLevel> map = EnterLevel(3, "A", 5, kind + std::to_string(area));
            ASSERT_TRUE(map->Get<MapManagerPattern>());
            // Entering the level has used the pattern up, so the next one is an ordinary level
            // again.
            EXPECT_EQ(BattleData::data().patternMap, "");
            bool leaks = false;
            const std::set<Cell> reached = Reach(map->centerPoint, [&](Vec2 at) {
                const bool outside = at.x < 0 || at.y < 0 || at.x >= 205 || at.y >= 205;
                // Notes the leak but still refuses the cell, so the flood ends even if a wall has
                // a hole.
                leaks |= outside;
                return !outside && NoWall(at);
            });
            EXPECT_FALSE(leaks);
            for (const Ref<RGRoomX>& room : map->all_room) {
                EXPECT_TRUE(room->FillsItsCell()) << room->Name();
                // The second cell from the western side at middle height: for a width of 21 that
                // is 20 - 10 + 1 = 11 from the room's position.
                EXPECT_TRUE(reached.count({int(room->Position().x) + 20 - room->room_width / 2 + 1, int(room->Position().y) + 20}))
                    << room->Name();
            }
            // An arena is cleared first, as its gate is looked for right afterwards. `reached`
            // dates from before that.
            if (const Ref<RGRoomXEndless> arena = map->GetInChildren<RGRoomXEndless>()) arena->ClearRoom();
            const Ref<RGTransferGate> gate = map->GetInChildren<RGTransferGate>();
            ASSERT_TRUE(gate);
            EXPECT_TRUE(reached.count({int(gate->Position().x), int(gate->Position().y)}));
            // Covers the building as well as the clearing of an arena.
            EXPECT_EQ(ErrorsLogged(), errors);
        }
}

TEST(PatternMaps, AFieldOfAnOpenGroundHasWallsOnItsChosenSidesAndPaintsNothingElse) {
    EnterLevel(7, "A", 1);
    const Ref<Object> made = Object::Make("field");
    // Away from the level, so that only the field's own walls are probed.
    made->SetPosition({1000, 1000});
    for (const char* group : {"wall_group", "floor_group"}) Object::Make(group, made);
    const Ref<RGRoomXZombie> field = made->Add<RGRoomXZombie>();
    field->random_room = false;
    // Set before the frame below, in which the field builds itself.
    field->wallDirection = RGRoomXZombie::top | RGRoomXZombie::bottom;
    World::Frame(.02);
    const auto free = [&](int x, int y) { return NoWall(made->Position() + Vec2(x, y)); };
    // The chosen walls stand in rows 13 and 28. The cells just below each must be free, as must
    // columns 12 and 28, whose sides weren't chosen.
    EXPECT_FALSE(free(20, 13));
    EXPECT_FALSE(free(20, 28));
    EXPECT_TRUE(free(20, 12) && free(20, 27) && free(12, 20) && free(28, 20));
    const Ref<TileMap> walls = made->Find("wall")->Get<TileMap>();
    // The painted tiles must agree with the colliders: present in both walls, absent at an open
    // side and further out at row 5.
    EXPECT_TRUE(walls->At(20, 13) && walls->At(20, 28));
    EXPECT_FALSE(walls->At(12, 20) || walls->At(20, 5));
}

}  // namespace
