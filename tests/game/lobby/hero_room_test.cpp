/*
 * Loads the scene HeroRoom over save data prepared by hand, then checks what stands in the room,
 * when a new day begins and what is written back. The save data, clock and network time are
 * global: whatever a test wants the room to find is set before Enter, and the clock settings are
 * put back at the end. Each Enter loads the scene afresh, so objects of an earlier visit are not
 * to be used after it. The rack is judged by the names in ItemData, so a room that looks right but
 * was not saved still fails.
 */
#include "game/account/net_time.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/dungeon/map_manager.h"
#include "game/lobby/forge.h"
#include "game/lobby/lobby_exit.h"
#include "game/lobby/room_dressing.h"
#include "game/lobby/room_object_manager.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/home/hero_choice.h"
#include "game/screens/home/mail_window.h"
#include "game/workshop/forge_window.h"
#include "whole_game.h"

namespace {

// The real room, with whatever the player left in it.
class HeroRoom : public WholeGame {
protected:
    // A skip raised inside Open does not end SetUp by itself, so it is asked for here before the
    // application is run any further.
    void SetUp() override {
        Open("Title");
        if (!IsSkipped()) Application::Run(.1);
    }
    // The short run after loading lets the room set itself up from the save data. Anything changed
    // in that data later is seen by the next call, not by this room.
    static Ref<RoomObjectManager> Enter() {
        Scene::Load("HeroRoom");
        Application::Run(.1);
        return FindObject("/room")->Get<RoomObjectManager>();
    }
    // Choice 0 has to be confirmed twice, with a pause before each press, and the controller is
    // fetched after one more second.
    static Ref<RGController> TakeTheKnight() {
        const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
        Application::Run(.3);
        choice->GetChoice(0, false);
        for (int k = 0; k < 2; ++k) {  // him, and how he looks
            Application::Run(.5);
            choice->BtnConfirm();
        }
        Application::Run(1);
        return RGGameSceneManager::GetInstance()->controller;
    }
    // The position is a fixed spot before the rack, so it depends on how the room is laid out. The
    // run between moving and triggering gives the game time to notice which item is near.
    static void TakeFromTheRack(const Ref<RGController>& hero) {
        hero->SetPosition({-37.7f, 1.4f});
        Application::Run(.2);
        hero->TriggerItem();
        Application::Run(.2);
    }
    static Ref<Object> Furniture(const char* path) { return FindObject("/room")->Find(std::string("objects/") + path); }
    // Writes an empty place as "-" and ends every name with a space, so the order and the gaps can
    // be compared as one string. That is why the expected strings end with a space too.
    static std::string Kept() {
        std::string all;
        for (const auto& name : ItemData::data().forgeWeapons) all += name.value_or("-") + " ";
        return all;
    }
};

TEST_F(HeroRoom, FollowsTheRoomsLevel) {
    // Both lists hold the level at which something changes. A thing in the first is there from
    // that level on; one in the second is gone from it on, so the right fence with its 2 stands at
    // levels 0 and 1 and is open at 2.
    const std::pair<const char*, int> from[] = {{"cellar", 1},
                                                {"roomdecorateslot_safe", 4},
                                                {"roomdecorateslot_books", 5},
                                                {"task", 6},
                                                {"roomdecorateslot_pet_food", 7},
                                                {"roomdecorateslot_plant", 8},
                                                {"roomdecorateslot_trash_can", 8},
                                                {"hostess", 9},
                                                {"npc_hostess", 9}},
                                      until[] = {{"cellar_lock_obstacle", 1},
                                                 {"masks/fence_right", 2},
                                                 {"masks/fence_down", 2},
                                                 {"masks/fence_left", 3}};
    for (int level : {0, 1, 2, 3, 4, 7, 9}) {
        PlayerSaveData::room_level = level;
        Enter();
        for (const auto& [name, first] : from) EXPECT_EQ(Furniture(name)->Active(), level >= first) << name << " at " << level;
        for (const auto& [name, last] : until) EXPECT_EQ(Furniture(name)->Active(), level < last) << name << " at " << level;
        EXPECT_EQ(FindObject("/room_tilemap")->Find("floor_cellar")->Active(), level > 0);
    }
}

// One entry into the room: the saved state before it and what has to come out of it.
struct Visit {
    const char* what;
    bool network;
    int days_since;  // the last new day; -1000: none yet
    int seen;        // of a day change without network time
    bool new_day;
    int seen_after;
};
TEST_F(HeroRoom, CountsDaysThatWerePlayed) {
    // Without network time a date alone is not believed. A change with nothing played leaves -1
    // and no new day; play after it, here -4, makes the next visit a new day. A positive count is
    // play from before the change, so the new date counts at once. With -4 and yet another date,
    // the day begins and -1 is left for the change still waiting.
    const Visit visits[] = {
        {"the first one", false, -1000, 0, true, 0},
        {"the same day", true, 0, 0, false, 0},
        {"the next day", true, 1, 7, true, 0},
        {"a clock set back", true, -3, 0, false, 0},
        {"a clock set back, offline", false, -3, 0, false, 0},
        {"a new date, but nothing played since", false, 1, 0, false, -1},
        {"a run after that", false, 1, -4, true, -1},
        {"a run before that", false, 1, 5, true, 0},
        {"a run after that, on the same date", false, 0, -4, true, 0},
    };
    const int today = NetTime::Today();
    for (const Visit& visit : visits) {
        NetTime::networkTime = visit.network;
        // A negative days_since gives a last visit in the future, which is how a clock set back
        // looks: -3 stands for today + 3.
        PlayerSaveData::last_play_time = visit.days_since == -1000 ? 0 : today - visit.days_since;
        PlayerSaveData::last_day_index = visit.seen;
        // The 3 shows whether the daily refill took place: a new day makes it 30, any other visit
        // must leave it alone.
        PlayerSaveData::egg_machine_times = 3;
        EXPECT_EQ(Enter()->newDay, visit.new_day) << visit.what;
        EXPECT_EQ(int(PlayerSaveData::last_day_index), visit.seen_after) << visit.what;
        EXPECT_EQ(int(PlayerSaveData::egg_machine_times), visit.new_day ? 30 : 3) << visit.what;
    }
    NetTime::networkTime = false;
}

// The game is never ended: only the laptop is closed, and opened again on another day.
TEST_F(HeroRoom, DaysBeginWhileTheGameStaysOpen) {
    constexpr std::int64_t a_day = 86'400;  // seconds
    // The clock counts milliseconds, while the dates are reckoned in seconds here and multiplied
    // by 1000 again for FixClock.
    const std::int64_t begun = Time::Clock() / 1000;
    struct Return {
        const char* what;
        int date;  // by the clock, in days since the first
        bool has_played, new_day;
    };
    int asked = 0;  // a server
    // Counts how often the network time is reported, to prove that each return asks for it once
    // and that offline nobody does.
    const int listener = NetTime::GetNetTimeCallback().Add([&](bool) { ++asked; });
    for (const bool by_server : {false, true}) {
        NetTime::networkTime = by_server;
        // Both passes start without any earlier visit, or the second would begin with the last day
        // of the first.
        PlayerSaveData::last_play_time = PlayerSaveData::last_day_index = 0;
        int before = 0, returns = 0;
        // The last row is the one in which both ways differ: a server's date is enough for a new
        // day, a date by the local clock needs something played as well.
        for (const Return& next : {Return{"the first day", 0, false, true},
                                   {"a later hour", 0, true, false},
                                   {"the second day", 1, true, true},
                                   {"the third day", 2, true, true},
                                   {"the fourth day", 3, true, true},
                                   {"a clock that is a year ahead", 368, true, true},
                                   {"the right clock again", 3, true, false},
                                   {"the fifth day", 4, true, true},
                                   {"the next date, but nothing played since", 5, false, by_server}}) {
            // The sign has to be kept, since it tells whether a date change is waiting: -1 becomes
            // -5, while 0 or more becomes 5.
            if (next.has_played) PlayerSaveData::last_day_index = PlayerSaveData::last_day_index < 0 ? -5 : 5;  // as a statement leaves it
            // The server's time stays as it was, but the moment it was learnt is moved back by the
            // days passed since the row before. From 0 to 1 that is one day; from 368 back to 3 it
            // moves forward by 365.
            if (by_server)
                NetTime::known_at -= (next.date - std::exchange(before, next.date)) * a_day;
            else
                Time::FixClock((begun + next.date * a_day) * 1000);
            EXPECT_EQ(Enter()->newDay, next.new_day) << next.what << (by_server ? ", by a server's time" : "");
            EXPECT_EQ(asked, by_server ? ++returns : 0);
        }
    }
    // The listener refers to a local counter and must go before the test returns. The fixed clock
    // and the network time would otherwise reach into the tests that follow.
    NetTime::GetNetTimeCallback().Remove(listener);
    Time::FixClock(-1);
    NetTime::networkTime = false;
    NetTime::Time() = DateTime::Now();
}

TEST_F(HeroRoom, GrowsWhatWasWateredAndLosesNoPlant) {
    PlayerSaveData::last_play_time = NetTime::Today() - 1;
    NetTime::networkTime = true;
    auto plant = [](const char* name, int state, bool watered, bool fertilized) {
        return std::make_shared<PlantInfo>(PlantInfo{name, state, watered, fertilized});
    };
    // Water brings one stage and fertilizer with it another: 0 becomes 2 in the first pot, 1
    // becomes 2 in the second, and the dry flower stays at 1.
    ItemData::data().plants = {plant("plant_shallot", 0, true, true), plant("plant_of_a_later_version", 1, true, false),
                               plant("plant_gem_flower", 1, false, false), nullptr};
    // Places 4 to 9 become null, so the list is longer than the eight pots and has gaps in it.
    ItemData::data().plants.resize(11);
    ItemData::data().plants[10] = plant("plant_eator", 1, true, false);  // beyond the last pot

    const Ref<RoomObjectManager> room = Enter();
    ASSERT_EQ(room->plantPots.size(), 8u);
    EXPECT_TRUE(room->plantPots[0]->Find("plant_container/plant_shallot/stages/bud")->Active());
    // A plant with an unknown name is not shown in its pot. Its entry must still grow and outlast
    // the saving below, which therefore can't be built from the pots alone.
    EXPECT_FALSE(room->plantPots[1]->info());
    room->SavePlants();
    // This refers to the saved list itself. It is const, but the plants behind its pointers are
    // not, so the watering further down reaches the save data.
    const auto& kept = ItemData::data().plants;
    ASSERT_EQ(kept.size(), 11u);
    EXPECT_EQ(kept[0]->state, 2);
    ASSERT_TRUE(kept[1]);
    EXPECT_EQ(kept[1]->plantName, "plant_of_a_later_version");
    EXPECT_EQ(kept[1]->state, 2);
    EXPECT_EQ(kept[2]->state, 1);
    EXPECT_FALSE(kept[3]);
    EXPECT_EQ(kept[10]->state, 2);

    // The same day: watering waits for the next one.
    kept[2]->watered = true;
    Enter();
    EXPECT_EQ(ItemData::data().plants[2]->state, 1);
    NetTime::networkTime = false;
}

TEST_F(HeroRoom, KeepsEveryWeaponOfTheRack) {
    ItemData::data().forgeWeapons = {"weapon_026", "weapon_of_a_later_version", std::nullopt, "weapon_008"};
    ItemData::data().mechInRoom = "mech_of_a_later_version";
    Ref<RoomObjectManager> room = Enter();
    // The first place is made free for the next weapon.
    room->SaveForgeWeapons();
    // weapon_026 has moved from place 0 to the gap at place 2. The unknown name keeps its place
    // although no such weapon can hang there.
    EXPECT_EQ(Kept(), "- weapon_of_a_later_version weapon_026 weapon_008 ");
    EXPECT_EQ(ItemData::data().mechInRoom, "mech_of_a_later_version");
    room = Enter();
    EXPECT_TRUE(room->forgeContainer->Find("slot_3/weapon_008")->Get("RGWeapon"));
    // Now a known weapon is missing from its slot and has to be struck from the list, while the
    // unknown one, which has no object either, has to stay. Decorating again must not hang the
    // taken one up.
    DestroyNow(room->forgeContainer->Find("slot_2/weapon_026"));  // somebody took it along
    FindObject("/room")->Get<RoomDecorator>()->DoDecorate();
    room->SaveForgeWeapons();
    EXPECT_EQ(Kept(), "- weapon_of_a_later_version - weapon_008 ");

    // A full rack keeps what it holds. A look into the forge leaves all of it there, and the oldest makes room for a new one.
    ItemData::data().forgeWeapons = {"weapon_026", "weapon_027", "weapon_shovel", "weapon_008"};
    ItemData::data().mechInRoom = "";
    room = Enter();
    const Ref<ItemForge> forge = room->forgeContainer->Parent()->Get<ItemForge>();
    forge->ItemTrigger(TakeTheKnight());
    EXPECT_TRUE(FindOfType<UIForge>());
    room->SaveForgeWeapons();
    EXPECT_EQ(Kept(), "weapon_026 weapon_027 weapon_shovel weapon_008 ");
    EXPECT_TRUE(forge->put_away.empty());
    // With no gap left the new weapon goes in front and the list grows to five. weapon_008 loses
    // its place on the rack and is noted in put_away, but its name stays in the save data.
    forge->CreateWeapon("weapon_034");
    EXPECT_EQ(Kept(), "weapon_034 weapon_026 weapon_027 weapon_shovel weapon_008 ");
    EXPECT_EQ(forge->put_away, std::vector<std::string>{"weapon_008"});
}

TEST_F(HeroRoom, WhatLiesAboutHangsOnTheRackAgain) {
    Enter();
    const Ref<RGController> hero = TakeTheKnight();
    const std::string before = Kept();
    TakeFromTheRack(hero);
    LobbyExit::SaveRoom();
    // A taken weapon leaves "-" in place of its name, so the string gets shorter.
    EXPECT_LT(Kept().size(), before.size()) << "what he has in his hands goes along";
    hero->DropWeapon();
    LobbyExit::SaveRoom();
    for (const std::string weapon : {"weapon_034", "weapon_057", "weapon_062"}) EXPECT_NE(Kept().find(weapon), std::string::npos) << Kept();
}

// Forging saves the room in the middle of a visit, before any run has begun. Unlike at the exit,
// the weapon in the hero's hands must therefore still be in the save data.
TEST_F(HeroRoom, AnEndAfterForgingLosesNothingThatWasTakenDown) {
    const Ref<RoomObjectManager> room = Enter();
    TakeFromTheRack(TakeTheKnight());
    room->forgeContainer->Parent()->Get<ItemForge>()->CreateWeapon("weapon_026");
    for (const std::string weapon : {"weapon_026", "weapon_034", "weapon_057", "weapon_062"})
        EXPECT_NE(Kept().find(weapon), std::string::npos) << weapon << " of " << Kept();
}

TEST_F(HeroRoom, ItsPortalBeginsARun) {
    Enter();
    const Ref<RGController> hero = TakeTheKnight();
    ASSERT_TRUE(hero);
    const std::string before = Kept();
    TakeFromTheRack(hero);
    hero->SetPosition({1.4f, 0});  // at the edge of the carpet that leads there
    Input::PressKey("w", true);
    // Walks until the scene changes, for 600 steps at most, so a portal that doesn't work fails
    // the test instead of hanging it.
    for (int i = 0; i < 600 && Scene::Name() == "HeroRoom"; ++i) Application::Step();
    Input::PressKey("w", false);
    EXPECT_NE(Scene::Name(), "HeroRoom");
    EXPECT_EQ(RGGameProcess::Inst()->this_index, 1);
    EXPECT_EQ(BattleData::data().playerIndex, 0);
    const auto& rack = ItemData::data().forgeWeapons;
    EXPECT_EQ(before, "- weapon_057 weapon_062 weapon_034 ") << "the first place is for a new one";
    // Three weapons hung there and one is in his hands, which leaves two.
    EXPECT_EQ(std::count_if(rack.begin(), rack.end(), [](const auto& slot) { return bool(slot); }), 2) << Kept();
    for (int i = 0; i < 1200 && Scene::Name() != "Scene_Game"; ++i) Application::Step();
    EXPECT_EQ(Scene::Name(), "Scene_Game");
}

TEST_F(HeroRoom, ItsMailBoxOpensForWhoeverStandsThere) {
    Enter();
    const Ref<RGController> hero = TakeTheKnight();
    // Stepping away afterwards makes the next call a new approach to the box, and the window is
    // looked up only then.
    const auto use = [&] {
        hero->SetPosition(Furniture("static/mail_box")->Position() - Vec2{0, 1.1f});
        Application::Run(.3);
        hero->TriggerItem();
        Application::Run(.3);
        hero->SetPosition({0, 0});
        Application::Run(.3);
        return FindOfType<UIWindowMailBox>();
    };
    EXPECT_FALSE(use()) << "it is empty";
    MailBoxManager::Instance().AddEmail(BaseEmail::CreatBaseEmail("A letter", "Without a gift.", {}));
    const Ref<UIWindowMailBox> window = use();
    ASSERT_TRUE(window && window->awake);
    window->Hide();
    // Hiding must keep the window, and the second use has to show that one instead of making
    // another.
    EXPECT_EQ(use(), window) << "the same one again";
}

}  // namespace
