/*
 * Builds whole levels through EnterLevel and checks what stands in them: that a seed repeats its
 * level, that rooms connect, that walls and doors hold, and that foes, furniture and rewards have
 * their places. The tests look at the object tree and probe the physics, and let frames of .02
 * pass where a door or a lamp needs time. Many places are reckoned from a room's position, with
 * its middle at (20, 20) from there. What a test changes in shared state, such as a list in a
 * loaded map or an event listener, it puts back at the end.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <set>
#include <sstream>

#include "game/bosses/boss_controller.h"
#include "game/bosses/boss_spoils.h"
#include "game/dungeon/aisle.h"
#include "game/dungeon/chests.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/foundation/util/sight.h"
#include "level.h"

namespace {

// Writes one line for each object, a parent before its children and these in their order, so a
// changed order shows as well as a changed place. A foe gets its own line, but its parts are left
// out.
void Tell(const Ref<Object>& object, std::ostream& out) {
    // The stream writes six significant digits, so smaller differences in place go unnoticed.
    out << object->name << ' ' << object->Position().x << ' ' << object->Position().y << '\n';
    if (object->Get<RGEController>()) return;  // it breathes
    for (int i = 0; i < object->ChildCount(); ++i) Tell(object->Child(i), out);
}

// Everything that stands in a level, by name and place.
std::string Told(int index, const char* branch, int seed) {
    OpenDungeon(true);  // rooms' own seeds come from its clock
    std::ostringstream out;
    Tell(EnterLevel(index, branch, seed)->object(), out);
    return out.str();
}

// Cells that a hero reaches who breaks the boxes on the way.
std::set<std::pair<int, int>> Reached(const RGRoomX& room) {
    std::set<std::pair<int, int>> seen;
    std::vector<std::pair<int, int>> todo;
    // Marks a cell as seen when it is queued, so none is queued twice. A blocked cell isn't noted
    // and is tested again from each neighbour.
    const auto visit = [&](int x, int y) {
        if (x < 0 || y < 0 || x >= room.room_width || y >= room.room_height || seen.count({x, y})) return;
        // Only layer_wall blocks here; things on other layers count as passable.
        if (Physics::OverlapBox(room.Position() + room.CellPosition(Vec2(x, y)), {.5f, .5f}, 0, MaskOf(layer_wall))) return;
        seen.insert({x, y});
        todo.push_back({x, y});
    };
    const int w = room.room_width, h = room.room_height;
    // Middles of the sides in the order that `entrance` uses: east, south, west, north. In a room
    // of 21 by 21 they are (20, 10), (10, 0), (0, 10) and (10, 20).
    const Vec2 sides[] = {Vec2(w - 1, h / 2), Vec2(w / 2, 0), Vec2(0, h / 2), Vec2(w / 2, h - 1)};
    // Starts from a single open side, the first whose cell is free. Starting from all of them
    // would hide a room that falls into two halves.
    for (int side = 0; side < 4 && todo.empty(); ++side)
        if (room.entrance[side]) visit(int(sides[side].x), int(sides[side].y));
    while (!todo.empty()) {
        const auto [x, y] = todo.back();
        todo.pop_back();
        for (const Vec2 step : steps4) visit(x + int(step.x), y + int(step.y));
    }
    return seen;
}

}  // namespace

TEST(Rooms, OneSeedMakesOneLevel) {
    const std::string told = Told(7, "B", 11);
    // Set only for the second process started below. It prints its hash and returns before popen,
    // or each process would start another.
    if (std::getenv("TELL_LEVEL")) {
        std::cout << "level " << std::hash<std::string>()(told) << std::endl;
        return;
    }
    // Without this, two levels that both failed to build could pass as equal.
    EXPECT_GT(told.size(), 10000u);
    EXPECT_NE(Told(7, "B", 12), told);
    // Compared inside EXPECT_TRUE, so that a failure doesn't print two texts of more than 10000
    // characters.
    EXPECT_TRUE(Told(7, "B", 11) == told);

    // On Linux this link names the running program. A new process can have other addresses and
    // starts with fresh static state, so it shows a dependence on these that a repeat in the same
    // process may miss.
    const std::string self = std::filesystem::read_symlink("/proc/self/exe");
    FILE* other = popen(("TELL_LEVEL=1 '" + self + "' --gtest_filter=Rooms.OneSeedMakesOneLevel 2>/dev/null").c_str(), "r");
    std::string answer;
    // Each read takes 255 characters at most; longer lines come in pieces and are joined here.
    for (char part[256]; std::fgets(part, sizeof part, other);) answer += part;
    pclose(other);
    // The line break at the end keeps a longer number that merely begins with the same digits from
    // matching.
    EXPECT_NE(answer.find("level " + std::to_string(std::hash<std::string>()(told)) + "\n"), answer.npos) << answer;
}

TEST(Rooms, EveryLevelOfEveryBranchCanBeWalkedThrough) {
    int widest_at_first = 0, widest_later = 0;  // an area begins with small rooms
    for (const char* branch : {"A", "B", "C"})
        for (int index = 1; index <= 16; ++index) {
            // Comparing with a std::string compares the characters; two bare pointers would be
            // compared by address.
            if (index > 10 && index < 16 && branch == std::string("C")) continue;  // the third area has two ways only
            const Ref<MapManagerLevel> map = EnterLevel(index, branch, index * 31);
            // EnterLevel gives up waiting after 400 frames, so a level may come back unfinished.
            // It has to stop here, as the loop below would simply skip the rooms that aren't
            // there.
            ASSERT_EQ(map->all_room.size(), map->map_list.size()) << branch << index;
            int ends = 0;
            std::set<std::string> special;
            for (const Ref<RGRoomX>& room : map->all_room) {
                SCOPED_TRACE(branch + std::to_string(index) + " " + room->Name());
                ends += room->room_type == 2;
                // Levels 1, 6, 11 and 16 leave a remainder of 1 and count as the first of an area.
                int& widest = index % 5 == 1 ? widest_at_first : widest_later;
                if (room->random_room) widest = std::max({widest, room->room_width, room->room_height});
                EXPECT_EQ(map->GetRoomByName(room->Name()), room);
                // One flood from one entrance serves all the cells of the room.
                const auto reached = Reached(*room);
                // Foes and rewards appear on these cells; in a quiet room furniture may stand on them.
                for (const Vec2 cell : room->e_maker ? room->floor_list : std::vector<Vec2>())
                    EXPECT_TRUE(reached.count({int(cell.x), int(cell.y)})) << cell.x << ' ' << cell.y;
                // Behind each open side stands the neighbour's open side.
                for (int side = 0; side < 4; ++side) {
                    if (!room->entrance[side]) continue;
                    const std::string next = "room" + std::to_string(room->room_x + int(steps4[side].x)) + "_" +
                                             std::to_string(room->room_y + int(steps4[side].y));
                    // Has to stop the test when there is no neighbour, as the next line reads from
                    // it.
                    ASSERT_TRUE(map->GetRoomByName(next));
                    // Two further on is the opposite side: east 0 faces west 2, and north 3 faces
                    // south 1, since (3 + 2) % 4 = 1.
                    EXPECT_EQ(map->GetRoomByName(next)->entrance[(side + 2) % 4], 1);
                }
            }
            EXPECT_EQ(ends, 1);
        }
    // Exact values, so the largest size must really turn up in these levels and not just stay
    // within a limit.
    EXPECT_EQ(widest_at_first, 21);
    EXPECT_EQ(widest_later, 25);
}

TEST(Rooms, WallsHoldAndDoorsShut) {
    const LayerMask solid = MaskOf(layer_wall, layer_edge, layer_door);
    for (int seed = 1; seed < 12; ++seed)
        for (const Ref<RGRoomX>& room : EnterLevel(seed, "A", seed)->all_room) {
            // The middle lies at this offset whatever the size of the room; smaller rooms leave a
            // margin around them.
            const Vec2 middle = room->Position() + Vec2(20, 20);
            const float across[] = {room->room_width / 2.f, room->room_height / 2.f};
            for (int side = 0; side < 4; ++side) {
                // Sides 0 and 2 go by the width, 1 and 3 by the height. A width of 21 puts the
                // wall at 10.5 + .5 = 11 from the middle.
                const float wall = across[side % 2] + .5f;
                // Swapping the coordinates of a step along one axis gives a direction along the
                // wall.
                const Vec2 out = steps4[side], along{out.y, out.x};
                for (int k = -7; k <= 7; ++k) {
                    // An open side has a gap of five cells, from -2 to 2; all else from -7 to 7
                    // must be solid.
                    const bool gap = room->entrance[side] && std::abs(k) <= 2;
                    EXPECT_EQ(bool(Physics::OverlapPoint(middle + out * wall + along * float(k), solid)), !gap)
                        << room->Name() << side << k;
                }
                const auto noticed = [&] { return bool(Physics::OverlapPoint(middle + out * wall, MaskOf(layer_notice))); };
                const auto bar = [&] {
                    // Listed in the order of `entrance` and steps4, so that `side` picks the
                    // matching door.
                    const Ref<RGDoor> doors[] = {room->door_e, room->door_s, room->door_w, room->door_n};
                    return doors[side]->Find("bar")->Active();
                };
                if (!room->entrance[side]) continue;
                // The outer two lines run just within the edges of the gap at 2.5, so anything
                // that juts into the passage is found, not only what blocks its middle.
                for (const float aside : {-2.4f, 0.f, 2.4f})
                    EXPECT_FALSE(Physics::Line(middle + out * (wall - 2) + along * aside, middle + out * 22 + along * aside, solid))
                        << room->Name();
                EXPECT_TRUE(noticed());  // what tells who leaves
                EXPECT_FALSE(bar());
                room->CloseDoor();
                // 20 frames of .02 give the door .4 seconds to move.
                for (int k = 0; k < 20; ++k) World::Frame(.02);
                EXPECT_TRUE(bar());
                // Opened again before the next side is looked at: layer_door counts as solid, so a
                // shut door would fill the gap expected there.
                room->OpenDoor();
                for (int k = 0; k < 20; ++k) World::Frame(.02);
                EXPECT_FALSE(bar());
            }
        }
}

TEST(Rooms, ALastBossWaitsInTheDarkAndItsHallTakesFireWithTheFight) {
    for (const char* branch : {"A", "B"}) {
        const Ref<MapManagerLevel> map = EnterLevel(15, branch, 3);
        // Dereferenced unchecked, so the level must have a room of type 2.
        const Ref<RGRoomX> hall = *std::ranges::find(map->all_room, 2, &RGRoomX::room_type);
        const auto burning = [&] {
            // The search begins at the parent of wall_group and so takes in lamps that stand
            // beside that group as well.
            const auto lamps = hall->Find("wall_group")->Parent()->GetAllInChildren<Lamp>();
            return std::ranges::count_if(lamps, [](const Ref<Lamp>& lamp) { return lamp->strength > 0 && lamp->Get<SpriteRenderer>(); });
        };
        World::Frame(.02);
        EXPECT_EQ(burning(), 0);
        // Sets the state directly in place of a hero who walks in.
        hall->process = RoomState::fight;
        // 2.4 seconds, in which at least a dozen lamps must have caught fire.
        for (int k = 0; k < 120; ++k) World::Frame(.02);
        EXPECT_GE(burning(), 12);
    }
}

// Two bosses leave some eighteen things that have a name.
TEST(Rooms, EachHallHasRoomForWhatTwoBossesLeave) {
    for (const auto& [branch, level] :
         std::vector<std::pair<const char*, int>>{{"A", 5}, {"B", 5}, {"C", 5}, {"A", 10}, {"B", 10}, {"C", 10}, {"A", 15}, {"B", 15}})
        for (int seed = 1; seed <= 3; ++seed) {
            const Ref<MapManagerLevel> map = EnterLevel(level, branch, seed);
            const Ref<RGRoomX> hall = *std::ranges::find(map->all_room, RoomKind::end, &RGRoomX::room_type);
            const Ref<RGEBossController> boss = hall->GetInChildren<RGEBossController>(true);
            ASSERT_TRUE(boss) << hall->Name();
            std::vector<Vec2> finds;
            for (int k = 0; k < 18; ++k) {
                // Nothing is put down between the calls, so PlaceOfFind itself has to keep its
                // answers apart, here by more than 2.
                const std::optional<Vec2> place = PlaceOfFind(boss);
                ASSERT_TRUE(place) << hall->Name();
                for (const Vec2 other : finds) EXPECT_GT(Distance(*place, other), 2) << hall->Name() << k;
                // The middle of the hall is kept free for the gate.
                EXPECT_GT(Distance(*place, hall->Position() + Vec2(20, 20)), 2) << "in the gate of " << hall->Name();
                finds.push_back(*place);
            }
        }
}

TEST(Rooms, RaysEndAtWhatOneSees) {
    int rays = 0;
    for (int seed = 1; seed <= 20; ++seed)
        for (const Ref<RGRoomX>& room : EnterLevel(1 + seed % 15, "A", seed)->all_room)
            for (const bool shut : {false, true}) {
                if (shut) room->CloseDoor();
                // The doors get their .4 seconds only when they were shut; for open ones the loop
                // ends at once.
                for (int k = 0; shut && k < 20; ++k) World::Frame(.02);
                for (int angle = 0; angle < 360; angle += 10) {
                    const Hit hit = Physics::Ray(room->Middle(), Direction(float(angle)), 50, stops_shots);
                    rays += bool(hit);
                    // A trigger has no solid surface, so a shot that ended at one would seem to
                    // stop in empty air.
                    ASSERT_FALSE(hit && hit.collider->trigger) << seed << ' ' << room->Name() << ' ' << hit.object()->Path();
                    const Hit hidden = Physics::Ray(room->Middle(), Direction(float(angle)), 50, hides_foes);
                    // The one exception: a trigger on layer_obstacle may hide foes, though it
                    // still mustn't stop the first ray.
                    const bool firework = hidden && hidden.object()->layer == layer_obstacle;  // shots light it
                    ASSERT_FALSE(hidden && hidden.collider->trigger && !firework) << hidden.object()->Path();
                }
            }
    // Makes sure that the checks above had hits to look at.
    EXPECT_GT(rays, 1000);
}

// On the host its guests come after the furniture, on the others' devices before it: only a place that is kept free is alike on all.
TEST(Rooms, NoFurnitureStandsWhereGuestsOfTheStartRoomWillBe) {
    for (int seed = 1; seed <= 40; ++seed) {
        const Ref<MapManagerLevel> map = EnterLevel(2, seed % 2 ? "A" : "C", seed);
        const auto start = std::ranges::find(map->all_room, 0, [](const Ref<RGRoomX>& room) { return room->room_type; });
        for (const Vec2 place : {Vec2{14, 27}, {16, 26}, {26, 26}})
            for (const Ref<Collider>& thing :
                 Physics::OverlapBoxList((*start)->Position() + place + Vec2{0, .5f}, {1.5f, 1.5f}, 0, MaskOf(layer_wall)))
                EXPECT_NE(thing->object()->Parent()->name, "floor_group") << thing->Name() << ", seed " << seed;
    }
}

TEST(Rooms, NoFurnitureStandsBehindAGargoylesWings) {
    int gargoyles = 0;
    for (const int seed : {2, 10, 11, 14})
        for (const Ref<RGRoomX>& room : EnterLevel(10, "B", seed)->all_room)
            for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>(true)) {
                if (!foe->Name().starts_with("e_malphite")) continue;
                ++gargoyles;
                // The area of the body's picture stands for the wings. It is taken half a unit
                // smaller in width and height below, so a picture that just touches its edge is
                // allowed.
                const Rect wings = foe->Find("img/body")->Get<SpriteRenderer>()->Bounds();
                // Only pictures on the "Character" sorting layer count, which leaves out those
                // drawn on other layers, even under the wings.
                for (const Ref<SpriteRenderer>& picture : room->floor_group->GetAllInChildren<SpriteRenderer>())
                    EXPECT_FALSE(picture->sorting_layer == "Character" &&
                                 picture->Bounds().Overlaps(Rect::Around(wings.Centre(), wings.Size() - Vec2{.5f, .5f})))
                        << picture->object()->Path() << ", seed " << seed;
            }
    // The seeds are picked by hand. Should the rooms change so that none of these levels has a
    // gargoyle, the test fails here rather than pass without checking anything.
    EXPECT_GT(gargoyles, 0);
}

TEST(Rooms, FullRoomsPutTheirRewardInTheMiddle) {
    const Ref<MapManagerLevel> map = EnterLevel(1, "A", 4);
    int heard = 0;
    const int listener = SimpleEventManager::AddEventListener<ClearRoomEvent>([&](const EventBase&) { ++heard; });
    for (const Ref<RGRoomX>& room : map->all_room) {
        // With no free cell left to choose, the reward has to fall back on the middle of the room.
        room->floor_list.clear();
        if (room->e_maker) room->e_maker->always_badass = true;
        room->ClearRoom();
        EXPECT_EQ(room->process, RoomState::passed);
        if (room->room_type != RoomKind::battle) continue;
        const Ref<RGChest> reward = room->GetInChildren<RGChest>();
        EXPECT_TRUE(reward && Distance(reward->Position(), room->Middle()) < 1) << room->Name();
    }
    // One event for each room cleared, also for those that have no fight and leave no chest.
    EXPECT_EQ(heard, int(map->all_room.size()));
    // The listener holds a reference to `heard`, so it must be gone before this function returns.
    SimpleEventManager::RemoveListener<ClearRoomEvent>(listener);
}

// One for each hero, and a rare one on top.
TEST(Rooms, ElitesLeaveTwoChestsToALoneHero) {
    for (const Ref<RGRoomX>& room : EnterLevel(1, "A", 4)->all_room) {
        if (room->room_type != RoomKind::battle) continue;
        room->e_maker->always_badass = true;
        room->ClearRoom();
        const std::vector<Ref<RGChest>> chests = room->object()->GetAllInChildren<RGChest>();
        ASSERT_EQ(chests.size(), 2u);
        // The ordinary chest comes first and the rare one second, so the order of creation matters
        // here.
        EXPECT_EQ(chests[1]->level, 2);
    }
}

TEST(Rooms, SpecialOnesDifferAndOneAtMostIsElite) {
    EnterLevel(3, "A", 0);  // what begins with the game has begun
    BattleData::data().factors = {emBattleFactor::FullHouse};
    // A reference into the loaded map from which levels are cloned: shortening the list changes
    // the levels made after it, hence the copy in `all`.
    auto& special = ResourcesUtil::Load("map_A3")->Get<MapManagerLevel>()->room_special_distributions;
    const std::vector<ObjectDistribution> all = special;
    std::set<std::size_t> counts;
    int elites = 0;
    for (int seed = 0; seed < 60; ++seed) {
        // With a single kind left, the second special room becomes one to fight in.
        if (seed == 30) special.resize(1);
        const Ref<MapManagerLevel> map = EnterLevel(3, "A", seed);
        ASSERT_EQ(map->all_room.size(), map->map_list.size());
        const std::vector<std::string>& names = map->special_rooms;
        // A name that came twice would make the set smaller than the list.
        EXPECT_EQ(std::set<std::string>(names.begin(), names.end()).size(), names.size());
        EXPECT_LE(names.size(), special.size());
        counts.insert(names.size());
        const auto elite = [](const Ref<RGRoomX>& room) { return room->e_maker && room->e_maker->always_badass; };
        const auto here = std::count_if(map->all_room.begin(), map->all_room.end(), elite);
        // The level's own record must agree with what is found in its rooms.
        EXPECT_EQ(here, map->has_badass);
        elites += int(here);
    }
    special = all;
    BattleData::data().factors.clear();
    // Levels with one special room and levels with two must both have occurred, or the checks on
    // their number would prove little.
    EXPECT_TRUE(counts.count(1) && counts.count(2));
    EXPECT_GT(elites, 0);
}
