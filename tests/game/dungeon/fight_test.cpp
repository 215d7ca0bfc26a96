/*
 * Plays through dungeon levels built from a fixed map seed and checks how rooms shut, open and
 * lead on. Most tests place the hero relative to a door, move him by walking, dashing, riding or
 * setting his position, step the game, and then measure how far inside the door he or his company
 * ended up. AtEachDoor repeats such a step for each doorway of the fitting rooms, resetting the
 * room before each entry. Distances are taken along the inward direction, so a positive value
 * means inside and a negative one outside.
 */
#include <gtest/gtest.h>

#include <set>

#include "game/characters/controller.h"
#include "game/characters/heroes/skills.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/dungeon/aisle.h"
#include "game/dungeon/transfer_gate.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/util/sight.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/run/revive_windows.h"
#include "level.h"

namespace {

// The first level of a run, with the Knight in its first room.
class Fight : public testing::Test {
protected:
    void SetUp() override { EnterLevel(1); }
    // Can be called again within a test to move to another level; map and hero are then replaced,
    // so references taken from them earlier are stale. The level is written to both the process
    // and the battle data, and only after the reset. The fixed seed gives the same rooms on each
    // run, which the tests rely on when they ask for a minimum number of doors.
    void EnterLevel(int level) {
        OpenDungeon(true);
        Content::LoadNow("scene_game");
        BattleData::Reset();
        RGGameProcess::Inst()->this_index = BattleData::data().levelIndex = level;
        BattleData::data().branchIndex = "A";
        RGGameInfo::Inst()->SetMapRandomSeed(12);
        Scene::Load("Scene_Game");
        Application::Run(4);
        map = MapManagerLevel::GetInstance();
        hero = RGGameSceneManager::GetInstance()->controller;
        ASSERT_TRUE(map && hero);
    }
    void TearDown() override { World::Clear(); }

    // Has him enter each battle room, or a boss's, by each of its doors, which are open again.
    void AtEachDoor(const std::function<void(const Ref<RGRoomX>& room, Vec2 door, Vec2 in)>& enter, int kind = RoomKind::battle) {
        // Foes can't cut the round short by killing him while he goes from door to door.
        hero->can_hurt = false;
        std::set<int> sides;
        for (const Ref<RGRoomX>& room : map->all_room) {
            // The order east, south, west, north must be that of entrance and steps4, since one
            // index is used for all three.
            const Ref<RGDoor> doors[] = {room->door_e, room->door_s, room->door_w, room->door_n};
            for (int side = 0; side < 4 && room->room_type == kind; ++side) {
                if (!room->entrance[side]) continue;
                SCOPED_TRACE(room->Name() + " " + std::to_string(side));
                sides.insert(side);
                // He leaves before the room is reset; standing inside, he could set it off again
                // before the test has placed him.
                hero->SetPosition(map->centerPoint);
                room->process = RoomState::not_entered;
                room->OpenDoor();
                Read();
                Application::Run(.5);
                // steps4 points out of the room, so its negative is the way in.
                enter(room, doors[side]->Position(), -steps4[side]);
            }
        }
        // Guards against a map in which the loop found few doors or none and so proved nothing.
        EXPECT_GE(sides.size(), kind == RoomKind::battle ? 3u : 1u);
    }

    // The card of a boss.
    static void Read() {
        // Time runs slower than normal, or not at all, while the card is up. Counting frames
        // instead of game seconds ends the wait even if the scale stays at zero.
        for (int k = 0; k < 600 && Time::Scale() < 1; ++k) Application::Step();
    }

    // Just inside the first door that the room has.
    void EnterRoom(const Ref<RGRoomX>& room) {
        const Ref<RGDoor> doors[] = {room->door_e, room->door_s, room->door_w, room->door_n};
        for (int side = 0; side < 4; ++side) {
            if (!room->entrance[side]) continue;
            // Subtracting the outward step puts him 2.2 units inside the doorway.
            hero->SetPosition(doors[side]->Position() - steps4[side] * 2.2f);
            break;
        }
        Application::Run(.3);
    }
    // Gives the first room of that type, or an empty reference if the level has none.
    Ref<RGRoomX> RoomOf(int type) {
        for (const Ref<RGRoomX>& room : map->all_room)
            if (room->room_type == type) return room;
        return {};
    }
    Ref<MapManagerLevel> map;
    Ref<RGController> hero;
};

}  // namespace

TEST_F(Fight, DoorsCloseUntilTheLastFoeHasFallen) {
    hero->can_hurt = false;
    const Ref<RGRoomX> room = RoomOf(1);
    ASSERT_TRUE(room->isBattleRoom());
    EXPECT_EQ(room->process, RoomState::not_entered);
    EnterRoom(room);
    EXPECT_TRUE(room->FightIsOn());
    EXPECT_FALSE(room->door_open);
    EXPECT_EQ(map->the_room, room);
    EXPECT_EQ(RGGameSceneManager::GetInstance()->game_state, RGGameSceneManager::fight);

    int fallen = 0;
    // Foes that appear after a round of kills are caught by the next one, half a second later; the
    // limit of 60 rounds keeps a room that never clears from hanging the test.
    for (int k = 0; k < 60 && room->FightIsOn(); ++k) {
        for (const Ref<RGEController>& foe : room->object()->GetAllInChildren<RGEController>())
            if (!foe->dead) foe->Dead(hero->object(), false), ++fallen;
        Application::Run(.5);
    }
    EXPECT_GT(fallen, 2);
    EXPECT_EQ(room->process, RoomState::passed);
    EXPECT_TRUE(room->door_open);
    EXPECT_EQ(RGGameSceneManager::GetInstance()->game_state, RGGameSceneManager::idle);
}

TEST_F(Fight, TheWayFromRoomToRoomIsFree) {
    hero->can_hurt = false;
    const Ref<RGRoomX> start = map->all_room.front();
    for (int side = 0; side < 4; ++side) {
        if (!start->entrance[side]) continue;
        // Rooms are named after their place in the grid, so the neighbour's name comes from this
        // room's cell plus one step.
        const Ref<RGRoomX> next = map->GetRoomByName("room" + std::to_string(start->room_x + int(steps4[side].x)) + "_" +
                                                     std::to_string(start->room_y + int(steps4[side].y)));
        hero->SetPosition(map->centerPoint);
        for (int k = 0; k < 600 && next->process == RoomState::not_entered; ++k) {
            hero->RoleMove({steps4[side], 1});
            Application::Step();
        }
        EXPECT_TRUE(next->FightIsOn());
        Application::Run(.5);
        const Vec2 off = hero->Position() - next->Middle();
        EXPECT_LT(std::abs(off.x), next->room_width / 2.f);  // shut in, not out
        EXPECT_LT(std::abs(off.y), next->room_height / 2.f);
        // One neighbour is enough; the remaining entrances aren't walked.
        return;
    }
}

TEST_F(Fight, ADashThroughAnOpenDoorGetsIn) {
    hero->can_hurt = false;
    int entered = 0;
    for (const Ref<RGRoomX>& room : map->all_room) {
        const Ref<RGDoor> doors[] = {room->door_e, room->door_s, room->door_w, room->door_n};
        for (int side = 0; side < 4 && room->room_type == 1; ++side) {
            if (!room->entrance[side]) continue;
            hero->SetPosition(map->centerPoint);
            room->process = RoomState::not_entered;
            room->OpenDoor();
            Application::Run(.5);
            const Vec2 in = -steps4[side];
            hero->SetPosition(doors[side]->Position() - in * 1.5f);
            // He starts 1.5 units outside, so a free way of more than 2.5 out of the 4 asked for
            // carries him over a unit past the door. A shorter result would mean that something in
            // the open doorway stops the dash.
            const float length = DashLength(*hero, in, 4, .5f);
            EXPECT_GT(length, 2.5f) << room->Name() << ' ' << side;
            Dash(*hero, in * length, .2f);
            Application::Run(.5);
            EXPECT_TRUE(room->FightIsOn()) << room->Name() << ' ' << side;
            ++entered;
        }
    }
    EXPECT_GE(entered, 3);
}

// Three cells from each doorway's middle stands a lamp.
TEST_F(Fight, WhoeverWalksIntoTheLampAtADoorwaySlidesThrough) {
    // The collider sits off his position. Subtracting this offset below puts the collider itself
    // on the chosen spot, which is what meets the lamp.
    const Vec2 feet = hero->Find("collider")->Get<Collider>()->offset;
    int walked = 0;
    AtEachDoor([&](const Ref<RGRoomX>& room, Vec2 door, Vec2 in) {
        // A room already passed starts no fight, so its doors stay open while he walks out.
        room->process = RoomState::passed;
        for (const float across : {-2.8f, -2.5f, 0.f, 2.5f, 2.8f}) {
            // Swapping the parts of an axis direction turns it along the wall: {1, 0} becomes {0,
            // 1}, and {0, -1} becomes {-1, 0}. Multiplied by across, it shifts him sideways from
            // the middle of the door.
            const Vec2 from = door + in * 2.2f + Vec2{in.y, in.x} * across;
            if (Physics::OverlapBox(from, {.9f, .9f}, 0, PhysicsUtil::AllObstacleMask)) continue;  // something else stands there
            hero->SetPosition(from - feet);
            for (int k = 0; k < 150 && Dot(hero->Position() - door, in) > -1; ++k) hero->RoleMove({-in, 1}), Application::Step();
            EXPECT_LT(Dot(hero->Position() - door, in), -.5f) << across;
            ++walked;
        }
    });
    // Spots taken by something else are skipped, so enough of them must have been walked for the
    // result to mean anything.
    EXPECT_GT(walked, 15);
}

TEST_F(Fight, NobodySlipsInAlongTheWall) {
    AtEachDoor([&](const Ref<RGRoomX>& room, Vec2 door, Vec2 in) {
        hero->SetPosition(door + in + Vec2{in.y, in.x} * 2.f);
        Application::Run(.5);
        EXPECT_TRUE(room->FightIsOn());
        EXPECT_GT(Dot(hero->Position() - door, in), .5f) << "shut in, not out";
    });
}

// Whatever he was about to do somewhere else.
TEST_F(Fight, WhoeverIsBroughtToAFriendIsShutInWithHim) {
    // Each deed gets the outward direction and is begun just before the room starts, so that its
    // movement is still under way when he is brought in.
    const std::pair<const char*, std::function<void(Vec2 out)>> deeds[] = {
        {"stands", [](Vec2) {}},
        {"walks",
         [&](Vec2 out) {
             hero->RoleMove({out, 1});
         }},
        {"dashes", [&](Vec2 out) { Dash(*hero, out * 6, .2f), Application::Run(.05); }},
        {"is pushed", [&](Vec2 out) { hero->GetForce(out, 40); }},
        {"gets off and walks",
         [&](Vec2 out) {
             Clone(ResourcesUtil::Load("mmoth"), hero->Position())->Get<RGMountController>()->Mount(hero);
             hero->RoleMove({out, 1});
         }},
    };
    for (const auto& [name, begins] : deeds) {
        SCOPED_TRACE(name);
        for (const float across : {-2.16f, 0.f, 2.16f})
            AtEachDoor([&](const Ref<RGRoomX>& room, Vec2 door, Vec2 in) {
                // With across at 0 he stays at the map's centre, where AtEachDoor put him, and so
                // is brought from afar.
                if (across != 0) hero->SetPosition(door - in * 2);  // right before it
                begins(-in);
                // Starts the fight from a point in the doorway, without his having walked in
                // himself.
                room->StartRoom(door.x + in.y * across, door.y + in.x * across);
                if (hero->mount) hero->mount->Land();
                Application::Step(.08);  // the posts rise in the next frame, however long this one is
                Read();
                Application::Run(.5);
                // Ends the walk, so that it doesn't carry over to the next door.
                hero->RoleMove({});
                if (room->FightIsOn()) { EXPECT_GT(Dot(FeetOf(hero->object()) - door, in), .4f) << across; }
            });
    }
}

// Along both doorposts and in the middle, and back out at once.
TEST_F(Fight, WhoeverComesInIsShutInNotOut) {
    std::vector<std::string> mounts;
    // Searches all templates for mounts, so a new one is covered without being listed here.
    for (const std::string& name : Content::Templates())
        if (const Template kind = ResourcesUtil::Load(name); kind && kind->Get<RGMountController>()) mounts.push_back(name);
    const auto come_in = [&](int kind) {
        for (const float across : {-2.16f, 0.f, 2.16f}) {
            const auto turn_round = [&](const Ref<RGRoomX>& room, Vec2 door, Vec2 in) {
                // In the saddle his position is above his feet. Adding the difference back keeps
                // the feet on the intended path whichever mount he rides.
                const Vec2 seat = hero->Position() - FeetOf(hero->object());
                // Moves in by .04 a frame from 2.5 outside and stops in the frame in which the
                // room notices him, which is the worst moment to turn round.
                for (float way = -2.5f; way < 4 && room->process == RoomState::not_entered; way += .04f) {
                    hero->SetPosition(door + Vec2{in.y, in.x} * across + in * way + seat);
                    Application::Step();
                }
                ASSERT_NE(room->process, RoomState::not_entered);
                Read();
                // Forty frames of pushing outwards must not get him past the closing door.
                for (int k = 0; k < 40; ++k) hero->RoleMove({-in, 1}), Application::Step();
                if (room->FightIsOn()) { EXPECT_GT(Dot(FeetOf(hero->object()) - door, in), .4f) << across; }
            };
            AtEachDoor(turn_round, kind);
        }
    };
    const auto mount = [&](const std::string& name) {
        if (const Ref<RGMountController> last = hero->mount) {
            // The old mount is left and destroyed at once, so that he is on foot when he mounts
            // the next. canTakeoff is set first so that it can't hold him back.
            last->canTakeoff = true;
            last->Land();
            DestroyNow(last->object());
        }
        Clone(ResourcesUtil::Load(name), map->centerPoint)->Get<RGMountController>()->Mount(hero);
        ASSERT_TRUE(hero->mount);
    };
    come_in(RoomKind::battle);
    for (const std::string& name : mounts) {
        SCOPED_TRACE(name);
        mount(name);
        come_in(RoomKind::battle);
    }
    // The new level brings a new hero without a mount, so he has to be given one again.
    EnterLevel(5);
    mount("mmoth");
    come_in(RoomKind::end);
}

TEST_F(Fight, WhoeverWalksWithTheHeroIsShutInWithHim) {
    const Ref<RGPetController> pet = FindObject("/pet")->Get<RGPetController>();
    std::vector<Ref<RGPetController>> company{pet};
    for (const char* kind : {"summon_wolf_0", "summon_wolf_1", "npc_0", "captive_fox"}) {
        company.push_back(Clone(ResourcesUtil::Load(kind), map->centerPoint)->Get<RGPetController>());
        company.back()->SetMaster(hero->object());
        if (const Ref<NpcMercenaryController> hired = company.back()->Get<NpcMercenaryController>()) hired->GetMercenary();
    }
    // The first round is on foot; the mount given at the end of it serves both later rounds.
    for (const float speed : {4.f, 4.f, 14.f}) {  // units a second: on foot, in the saddle, at a run
        SCOPED_TRACE(speed);
        AtEachDoor([&](const Ref<RGRoomX>& room, Vec2 door, Vec2 in) {
            const float seat = hero->mount ? 1.f : 0.f;
            // The five of them queue outside the door, from 2.5 to 6.5 units away, so the last is
            // still far off when the room shuts.
            for (std::size_t i = 0; i < company.size(); ++i) company[i]->SetPosition(door - in * (2.5f + float(i)));
            // Speed times the length of a frame gives the distance for one step, so he covers the
            // given units a second.
            for (float way = -2.5f; way < 5 && room->process == RoomState::not_entered; way += speed * float(Time::step)) {
                hero->SetPosition(door + in * way + Vec2{0, seat});
                Application::Step();
            }
            ASSERT_TRUE(room->FightIsOn());
            for (double seconds = 0; seconds < 2 && room->FightIsOn(); seconds += .1) {
                Application::Run(.1);
                // Checked every tenth of a second and not just at the end, so a companion who is
                // left outside even briefly fails. Once the fight is over the doors are open and
                // nobody has to be inside.
                for (const Ref<RGPetController>& each : company)
                    ASSERT_TRUE(!room->FightIsOn() || Dot(each->Position() - door, in) > 0) << each->Name() << " is outside";
            }
        });
        if (!hero->mount) Clone(ResourcesUtil::Load("mmoth"), map->centerPoint)->Get<RGMountController>()->Mount(hero);
    }
}

TEST_F(Fight, QuietRoomsStayOpenAndThePortalLeadsOn) {
    hero->can_hurt = false;
    const Ref<RGRoomX> end = RoomOf(2);
    EnterRoom(end);
    EXPECT_EQ(end->process, RoomState::passed);
    EXPECT_TRUE(end->door_open);
    EXPECT_EQ(RGGameSceneManager::GetInstance()->game_state, RGGameSceneManager::idle);

    const Ref<RGTransferGate> gate = end->GetInChildren<RGTransferGate>();
    ASSERT_TRUE(gate);
    hero->SetPosition(gate->Position());
    Application::Run(.2);
    EXPECT_TRUE(hero->CompareItem(gate->object()));
    hero->TriggerItem();
    EXPECT_FALSE(hero->in_item());
    EXPECT_EQ(BattleData::data().passLevelIndexList, std::vector{1});
    EXPECT_EQ(RGGameProcess::Inst()->this_index, 2);
}

TEST_F(Fight, TheFallenGetUpOnce) {
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    ASSERT_TRUE(screen);
    // A number unlike the 0 in last_index, so that it shows when the run is written down as lost.
    RGGameProcess::Inst()->this_index = 3;
    hero->Dead({});
    Application::Run(1.9);
    // Together with the check .3 seconds later, this puts the offer about two seconds after the
    // fall.
    EXPECT_FALSE(screen->GetInChildren<UIWindowReborn>());
    Application::Run(.3);
    const Ref<UIWindowReborn> offer = screen->GetInChildren<UIWindowReborn>();
    ASSERT_TRUE(offer);
    EXPECT_EQ(PlayerSaveData::last_index, 0) << "the run isn't lost yet";
    offer->BtnCardClick();
    EXPECT_FALSE(hero->dead);
    Application::Run(1);

    hero->Dead({});
    Application::Run(2.2);
    // The second fall is final: the level is recorded after the same delay that led to an offer
    // the first time.
    EXPECT_EQ(PlayerSaveData::last_index, 3);
}
