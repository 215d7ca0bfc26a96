// Rooms that the player has set up: their walls, their foes, and their window.
#include "building_site.h"
#include "game/data/saves/item_data.h"
#include "game/dungeon/chests.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/transfer_gate.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/game_modes.h"
#include "game/objects/item_pickable.h"
#include "game/sandbox/editor/room_settings.h"

namespace {

using enum emDirection;
constexpr emDirection all_sides = Up | Down | Left | Right;
// Rooms whose walls are checked must be built here, because ExpectWalls measures its cells from
// this point.
constexpr Vec2 middle{102, 102};

class Rooms : public BuildingSite {
protected:
    // Gives a list of its own, so a caller can kill foes while going through it. Foes that came
    // later are seen only by asking again.
    static std::vector<Ref<RGEController>> Living(const Ref<SBRoomX>& room) {
        std::vector<Ref<RGEController>> foes = room->object()->GetAllInChildren<RGEController>();
        std::erase_if(foes, [](const Ref<RGEController>& foe) { return foe->dead; });
        return foes;
    }

    // Every cell around it and in it: a wall stands where one is painted, and nowhere else.
    static void ExpectWalls(const Ref<SBRoomX>& room, const SBRoomInfo& info) {
        // Whole-number division cuts towards zero, so an even size has its spare cell on the right
        // or at the top: 15 gives cells -7 to 7, 16 gives -7 to 8. The walls stand one cell
        // outside these.
        const int width = int(info.size.x), height = int(info.size.y), left = (1 - width) / 2, low = (1 - height) / 2;
        const Ref<TileMap> walls = room->Find("wall")->Get<TileMap>(), floor = room->Find("floor")->Get<TileMap>();
        // The largest room here, 100 by 100, has its walls at -50 and 51, so this range also
        // covers bare cells beyond them. Walls left over from a larger room would be found too.
        for (int x = -56; x <= 56; ++x)
            for (int y = -56; y <= 56; ++y) {
                const bool west = x == left - 1, east = x == left + width, south = y == low - 1, north = y == low + height;
                const bool within = x >= left - 1 && x <= left + width && y >= low - 1 && y <= low + height;
                // An opening is five cells wide, -2 to 2, whatever the size of the room. In a room
                // of 5 by 5 it takes up the whole side, but the corners at -3 and 3 remain wall.
                const auto door = [&](bool on_side, emDirection side, int along) {
                    return on_side && Share(info.doorDir, side) && std::abs(along) <= 2;
                };
                const bool wall = within && (west || east || south || north) &&
                                  !(door(west, Left, y) || door(east, Right, y) || door(south, Down, x) || door(north, Up, x));
                const bool blocked = bool(Physics::OverlapPoint(middle + Vec2(x, y + .5f), MaskOf(layer_wall, layer_edge)));
                ASSERT_EQ(blocked, wall) << x << ", " << y;
                // The floor runs on through the openings, since these lie in the ring of walls but
                // are not wall themselves. The row above the north wall is let off below for its
                // wall tiles only; its floor and what blocks the way there are still checked.
                ASSERT_EQ(bool(floor->At(x, y)), within && !wall) << x << ", " << y;
                // A wall is seen from the front, and is taller than its cell.
                if (y != low + height + 1) { ASSERT_EQ(bool(walls->At(x, y)), wall) << x << ", " << y; }
            }
    }
};

}  // namespace

TEST_F(Rooms, BattleRoomsOfEveryShapeAreBuiltEnteredAndCleared) {
    const struct {
        Vec2 size;
        emDirection doors;
        SBEnemeyRoomInfo foes;
        // Limits for what the maker has yet to spend together with what the standing foes have
        // cost. Where enemyPoint is given, as with 50, the sum must be exactly that; the other
        // rows allow a range.
        int least, most;                             // points
    } rooms[] = {{{15, 15}, Left | Up, {}, 12, 18},  // 16 to 23, and four fifths of that in a first level
                 {{16, 6}, all_sides, {.hpFactor = 250}, 6, 12},
                 {{5, 5}, Left, {.hpFactor = 1, .atkOffset = INT_MAX}, 6, 12},
                 {{30, 30}, Left, {.enemyDensity = 200}, 64, 75},
                 {{30, 30}, Left | Right, {.enemyPoint = 50, .enemyDensity = 200, .exEnemy = true}, 50, 50},
                 {{100, 100}, Left | Down, {.hpFactor = INT_MAX, .enemyDensity = 10}, 28, 29},
                 {{9, 12}, None, {.atkOffset = -2}, 6, 12}};
    for (const auto& row : rooms) {
        SCOPED_TRACE(std::to_string(row.size.x) + " by " + std::to_string(row.size.y));
        const SBRoomInfo info{emSBRoom::Enemy, emLevelScene::Castle, row.size, row.doors, row.foes};
        SandboxMapData map = MapOf({Room(102, 102, info)});
        // The largest room begins at 52, so from here the hero is outside in every row, and the
        // room must still be not_entered when that is checked.
        map.startPosition = {20, 20};
        Play(map);
        // An atkOffset of INT_MAX is cut to 1,000,000, so he needs health for very many hits. Two
        // thousand million still fits an int.
        hero->role_attribute->hp = hero->role_attribute->max_hp = 2'000'000'000;
        const Ref<SBRoomX> room = FindOfType<SBRoomX>();
        ExpectWalls(room, info);
        // Counted before anyone is killed, because a dead foe drops out of Living and its cost
        // would be missing from the sum.
        int points = room->e_maker->enemy_point();
        for (const Ref<RGEController>& foe : Living(room)) points += foe->consume;
        EXPECT_TRUE(points >= row.least && points <= row.most) << points;

        EXPECT_EQ(room->process, RoomState::not_entered);
        // There is no way into a room without doors, so he is put in its middle. In the others he
        // is set down to the right of the middle, measured by the room's own offset, and then
        // walks on to the right.
        StandAt(row.doors == None ? middle : middle + Vec2(room->room_x_offset - 3, -.6f));
        Walk({1, 0}, .5);
        ASSERT_TRUE(room->FightIsOn());
        // The limit ends the loop if a room is never cleared; the check for passed below then
        // fails instead of the test running on for ever.
        for (int wave = 0; room->FightIsOn() && wave < 200; ++wave) {
            for (const Ref<RGEController>& foe : Living(room)) {
                // Only foes that stand directly in the maker's group are held to the room's
                // settings. Temporary ones and those with another parent are not compared, but
                // they are killed with the rest.
                if (foe->temp_enemy || foe->object()->Parent() != room->e_maker->enemy_group) continue;
                std::vector<int> allowed;
                // A foe's health may be that of the stronger kind or of the plain one, but with
                // exEnemy set both entries are the stronger. The factor is a percentage: 20 health
                // at 250 gives 50, at 1 it gives 0.2 and is raised to 1. The sum is done in double
                // because INT_MAX times the health would overflow an int; the result ends at 1e9.
                for (const MapManagerLevel::EnemyInfo& kind : room->mapManagerLevel()->enemy_infos)
                    for (const Template& of : {kind.exEnemy, row.foes.exEnemy ? kind.exEnemy : kind.enemy})
                        allowed.push_back(int(std::clamp(of->Get<RoleAttribute>()->max_hp * double(row.foes.hpFactor) / 100, 1., 1e9)));
                EXPECT_GT(std::ranges::count(allowed, foe->role_attribute->max_hp), 0) << foe->role_attribute->max_hp;
                // The addition is cut at the top only: INT_MAX becomes 1,000,000, while -2 stays
                // -2.
                EXPECT_EQ(foe->atkAddition(), std::min(row.foes.atkOffset, 1'000'000));
            }
            // Asked for anew in each wave, so foes called up in the meantime die as well. The
            // pause after it gives the next wave time to appear.
            for (const Ref<RGEController>& foe : Living(room)) foe->Dead(hero->object(), true);
            Application::Run(1.4);
        }
        EXPECT_TRUE(room->process == RoomState::passed && room->door_open);
        EXPECT_TRUE(room->GetInChildren<Chest>() || room->GetInChildren<RGChestRoomReward>());
    }
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(Rooms, EveryLookAndLevelBringsFoesAndOtherKindsTheirThings) {
    std::vector<SandboxObjectData> rooms;
    const auto add = [&](SBRoomInfo info) {
        // Ten rooms to a row, 19 cells apart. A room of 15 is 17 wide with its walls, which leaves
        // two cells between neighbours. The last of the 44 is number 43 and stands at 72, 91.
        rooms.push_back(Room(15 + int(rooms.size()) % 10 * 19, 15 + int(rooms.size()) / 10 * 19, info));
    };
    for (const emSBRoom kind : {emSBRoom::None, emSBRoom::Chest, emSBRoom::Special, emSBRoom::Transfergate})
        add({.roomType = kind, .enemyRoomInfo = {}});
    for (const emLevelScene look : SBRoomInfo::looks)
        for (int level = 1; level <= 5; ++level) add({emSBRoom::Enemy, look, {15, 15}, Up, {.levelIndex = level}});
    for (const bool editing : {true, false}) {
        Build(MapOf(rooms), editing);
        const std::vector<Ref<SBRoomX>> built = FindAllOfType<SBRoomX>();
        ASSERT_EQ(built.size(), 44u);
        for (const Ref<SBRoomX>& room : built) {
            // In the editor each room counts as an empty one, so neither foes nor chest, goods or
            // gate may appear, whatever its type says.
            const emSBRoom kind = editing ? emSBRoom::None : room->roomInfo.roomType;
            EXPECT_EQ(!Living(room).empty(), kind == emSBRoom::Enemy) << room->roomInfo.LevelTemplate();
            EXPECT_EQ(bool(room->GetInChildren<Chest>()), kind == emSBRoom::Chest);
            EXPECT_EQ(bool(room->Find("objects/sb_room_goods")), kind == emSBRoom::Special);
            const Ref<RGTransferGate> portal = room->GetInChildren<RGTransferGate>();
            // A gate counts only if it stands at the room's centre. Without a gate the left side
            // is false, which is right for all other kinds.
            EXPECT_EQ(portal && Distance(portal->Position(), room->Position()) < 1, kind == emSBRoom::Transfergate);
        }
        // The last room added has the last look and level 5, so this needs FindAllOfType to keep
        // the order in which they were built.
        EXPECT_EQ(built.back()->roomInfo.LevelTemplate(), "map_B15");
    }
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(Rooms, ACrowdedMapKeepsFoesBackForLaterWaves) {
    const SBRoomInfo crowded{emSBRoom::Enemy, emLevelScene::Castle, {100, 100}, Left, {.enemyPoint = 100'000, .enemyDensity = 1000}};
    // All twelve lie on the same spot, which does no harm here, as foes are counted and nobody has
    // to walk in.
    SandboxMapData map = MapOf(std::vector(12, Room(102, 102, crowded)));
    map.startPosition = {20, 20};
    Play(map);
    int foes = 0;
    for (const Ref<SBRoomX>& room : FindAllOfType<SBRoomX>()) {
        EXPECT_GT(room->e_maker->this_count, 0);
        foes += room->e_maker->this_count;
    }
    // Each room must have at least one foe even when the others have used up the common limit, so
    // every one of the twelve may go one beyond it.
    EXPECT_LE(foes, SBEnemyMaker::most_waiting + 12);
}

TEST_F(Rooms, PlayingAMapEarnsNothing) {
    // Nothing moves the hero into the room, so the fight depends on where a map without a start
    // position of its own puts him.
    Play(MapOf({Room(102, 102, {emSBRoom::Enemy, emLevelScene::Volcano, {15, 15}, None, {.enemyPoint = 60}}), Thing("portal", 30, 30)}));
    const std::string items = JsonUtil::ToJson(ItemData::data());
    std::set<std::string> killed;
    const Ref<SBRoomX> room = FindOfType<SBRoomX>();
    hero->role_attribute->hp = hero->role_attribute->max_hp = 10'000;
    for (int wave = 0; room->process != RoomState::passed && wave < 200; ++wave) {
        // The id is noted before the blow. The hero is named as the one who strikes, so whatever a
        // kill pays would be paid to him.
        for (const Ref<RGEController>& foe : Living(room)) killed.insert(foe->enemy_id), foe->GetHurt(10'000, hero->object());
        Application::Run(1.4);
        EXPECT_FALSE(FindOfType<ItemPickable>());
    }
    StandAt({30, 30});
    hero->TriggerItem();
    ASSERT_TRUE(ComesTo("Statements"));
    // Time for the closing scene to hand out whatever it might, before the items are compared.
    Application::Run(8);
    EXPECT_EQ(JsonUtil::ToJson(ItemData::data()), items);
    // Makes sure that the loop below has something to check.
    EXPECT_GT(killed.size(), 1u);
    for (const std::string& foe : killed) EXPECT_EQ(StatisticData::data().GetObtainTime(foe), 0) << foe;
    EXPECT_TRUE(RGGameProcess::Inst()->finds.object2Objtain.empty());
}

TEST_F(Rooms, TheWindowKeepsToTheLimitsAndRebuildsTheRoom) {
    Edit(MapOf({Room(102, 102, {emSBRoom::Enemy, emLevelScene::Ice, {60, 41}, Up, {.hpFactor = 300}}), Room(20, 20, {})}));
    // This has to be the room of 60 by 41, the first in the list, as its hpFactor of 300 is
    // expected again at the end.
    const Ref<SBRoomX> room = FindOfType<SBRoomX>();
    const std::string panel = "setting_panel_room/panel/general_panel/";
    Take("weapon_magic_staff");
    Attack();
    Ref<UIWindowSettingSBRoom> window = FindOfType<UIWindowSettingSBRoom>();
    EXPECT_TRUE(window->trEnemyPanal->Active());
    for (const auto& [typed, shown] : {std::pair{"3", "5"}, {"250", "100"}, {"1.5", "5"}}) {
        Tap(window->ipWidth->object());
        window->ipWidth->Set(typed);
        // The limits of 5 and 100 are applied once the field has been left, so the test taps
        // elsewhere before it reads the text.
        Tap(panel + "heading");
        Selectable::Deselect();
        Application::Step();
        EXPECT_EQ(window->ipWidth->text, shown);
    }
    // The last number typed was brought to 5, so one press makes the width 6.
    Tap(panel + "content/item_size/value/width/more");
    window->ipHeight->Set("7");
    // This 5 must not reach the room: it ends as a chest room, and its hpFactor is expected to be
    // 300 still.
    window->ipHpPercentage->Set("5");
    window->dpRoomType->Set(int(emSBRoom::Chest));
    window->dpLevelScene->Set(3);
    Application::Run(.4);
    // One press closes one thing.
    for (const bool pad : {false, true}) {
        // The key is held for a moment and then let go, so a window that closes a frame later on
        // the same press would be noticed.
        const auto press = [&](bool down) { pad ? Input::PressPad("BtnB", down) : Input::PressKey("escape", down); };
        Tap(panel + "content/item_scene_type/value/dropdown");
        EXPECT_TRUE(Dropdown::opened);
        press(true);
        Application::Run(.05);
        press(false);
        EXPECT_FALSE(Dropdown::opened);
        ASSERT_TRUE(window && window->awake) << (pad ? "pad" : "keyboard");
    }
    // Each tap turns a side over. The room began with Up, so N takes that away, and E and S add
    // Right and Down.
    for (const char* door : {"tg_N", "tg_E", "tg_S"}) Tap(panel + "content/item_door_dir/value/" + door);
    Tap(panel + "btn_confirm");

    const SBRoomInfo wanted{emSBRoom::Chest, emLevelScene::Castle, {6, 7}, Right | Down, {.hpFactor = 300}};
    EXPECT_EQ(JsonUtil::ToJson(room->roomInfo), JsonUtil::ToJson(wanted));
    ExpectWalls(room, wanted);
    EXPECT_TRUE(EditedMap().hasChanged);
    const std::string label = UICanvas::GetInstance()->object_tap->Find("Text")->Get<Text>()->text;
    EXPECT_TRUE(label.ends_with(Words("room/chest"))) << label;  // what it is called now

    StandAt({20, 20});
    Attack();
    window = FindOfType<UIWindowSettingSBRoom>();
    const Ref<SBRoomX> at_the_edge = window->room;
    // At x 20 a width of 41 reaches from cell 0 to 40, which puts the left wall at -1, off the
    // map. The room is refused and the window stays open, so it has to be cancelled.
    window->ipWidth->Set("41");
    Tap(panel + "btn_confirm");
    EXPECT_EQ(Message(), Words("sb/setting/room_outrange"));
    Tap(panel + "btn_cancel");
    EXPECT_EQ(at_the_edge->room_width, 15);
}
