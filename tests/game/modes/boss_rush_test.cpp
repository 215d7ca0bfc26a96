/*
 * Plays levels of the boss rush and checks which boss waits in the last room, what the camera
 * shows before the fight, how the tombstone ends the run and what the engineer sells. Tests write
 * the run's state first and then enter a level, since the level is built from that state. What
 * outlives a level is read from the run's record, the finds of the level and the statistics, which
 * are filled at different moments.
 */
#include "game/bosses/boss_controller.h"
#include "game/data/saves/statistic_data.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/game_modes.h"
#include "game/modes/boss_rush/boss_rush_map.h"
#include "game/modes/boss_rush/tickets.h"
#include "game/modes/boss_rush/tombstone.h"
#include "game/objects/item_pickable.h"
#include "game/screens/run/statement.h"
#include "game/screens/run/statement_owed.h"
#include "stage.h"

using BossRushRun = Stage;

TEST_F(BossRushRun, ALevelHoldsTheOneBossOfItsAreaThatIsLeft) {
    // Strikes out the bosses already beaten, so that one remains for this area and the draw has a
    // single possible result.
    for (const char* boss : {"_eclipse", "_nebula", "_astronomer", "_fuse", "_foreman"})
        run().killed_br_boss.push_back(std::string("room_boss") + boss + "_BR");
    run().buffCount = 0;
    Enter(emGameMode::BossRush, 10);
    const Ref<MapManager> map = MapManager::Instance();
    EXPECT_EQ(map->level, "Boss rush 3-2");
    EXPECT_EQ(RGGameProcess::Inst()->cur_bossrush_room, "room_boss12_BR");
    // The boss waits in room2_4. It has one way in, while the room before it has two.
    const Ref<RGRoomX> hall = map->GetRoomByName("room2_4"), before = map->GetRoomByName("room2_3");
    EXPECT_EQ(hall->Position(), Vec2(82, 164));
    EXPECT_EQ(hall->entrance, (std::array{0, 1, 0, 0}));
    EXPECT_EQ(before->entrance, (std::array{0, 1, 0, 1}));
    EXPECT_EQ(hall->e_maker->this_count, 2) << "twins count as two";

    // The chosen room must not outlive the run.
    RGGameProcess::Inst()->ReSetInfo(true);
    EXPECT_EQ(RGGameProcess::Inst()->cur_bossrush_room, "") << "who wasn't beaten comes again in the next rush";
}

TEST_F(BossRushRun, ABossIsSeenWholeWhileItsNameIsReadAndTheHeroAgainWhenTheFightBegins) {
    run().buffCount = 0;
    Enter(emGameMode::BossRush, 1);
    const Ref<RGRoomX> hall = MapManager::Instance()->GetRoomByName("room2_4");
    const Ref<RGEBossController> boss = FindOfType<RGEBossController>();
    const auto seen = [](Vec2 place) { return Camera::Main()->View().Contains(place); };
    // Sets him near the lower wall, 21 above it and 20 to the side of the middle, so a view that
    // shows the whole boss is not simply the one that follows the hero.
    hero->SetPosition(hall->Position() + Vec2(20, 21 - hall->room_height / 2));
    hall->StartRoom();
    // Long enough for the camera to reach the boss while it still sleeps. Its view must take in 4
    // units below it and 7 above.
    Run(1.2);
    ASSERT_FALSE(boss->awake);
    EXPECT_TRUE(seen(boss->Position() - Vec2{0, 4}) && seen(boss->Position() + Vec2{0, 7}));
    ASSERT_TRUE(Eventually([&] { return boss->awake; }, 5));
    // Time for the camera to travel back once the boss is awake.
    Run(.6);
    EXPECT_TRUE(seen(hero->Position() - Vec2{0, 2}));
}

TEST_F(BossRushRun, TheTombstoneShowsTheTimeAndEndsTheRunOnce) {
    run().buffCount = 0;
    // 3700 seconds are 1 hour, 1 minute and 40 seconds. The check leaves out the last digit,
    // because entering the level takes some seconds itself.
    PlayerSaveData::game_time = 3700;
    RGGameProcess::Inst()->start_time = float(Time::Now());  // or what earlier tests have played would count
    Enter(emGameMode::BossRush, 13);
    EXPECT_EQ(MapManager::Instance()->level, "Boss rush 3-5");
    EXPECT_EQ(FindObject("/Canvas/map_info_root/map_info/Text")->Get<Text>()->text, "Boss rush 3-5");
    const Ref<NpcTimer> tombstone = FindOfType<NpcTimer>();
    EXPECT_TRUE(tombstone->time_text->text.starts_with("01:01:4")) << tombstone->time_text->text;
    // 3725.9 loses its fraction and becomes 1 hour, 2 minutes and 5 seconds. At 360000 the hours
    // need a third digit and must not start again from 0.
    for (const auto& [seconds, shown] : {std::pair{3725.9f, "01:02:05"}, {360000, "100:00:00"}}) {
        tombstone->UpdateTime(seconds);
        EXPECT_EQ(tombstone->time_text2->text, shown);
    }

    coins() = 77;
    // From here on the saved run is gone and the ended one is kept in its place, before the
    // statement has been reached.
    tombstone->ItemTrigger(hero);
    EXPECT_FALSE(PlayerSaveData::has_save_date);
    ASSERT_TRUE(EndedRun::Last()) << "whoever quits now must still get the statement";
    EXPECT_EQ(EndedRun::Last()->coins, 77);
    const std::string time = tombstone->time_text->text;
    // The scene holds for 1.4 seconds and changes within the next .3. The time shown has to stand
    // still meanwhile, as the statement repeats it.
    Run(1.4);
    EXPECT_EQ(Scene::Name(), "Scene_Game");
    EXPECT_EQ(tombstone->time_text->text, time);
    EXPECT_TRUE(Eventually([] { return Scene::Name() == "Statements"; }, .3));
    Run(.1);
    EXPECT_EQ(FindOfType<UIStatement>()->Find("info/detial/tombstone/time_text1")->Get<Text>()->text, time);
}

TEST_F(BossRushRun, TheEngineerSellsThreeTicketsAndNoFourth) {
    const auto things = [] {  // that lie about or have been picked up
        int count = int(FindAllOfType<ItemPickable>().size());
        for (const PickableInfo& taken : RGGameProcess::Inst()->finds.got_pickable) count += taken.count;
        return count;
    };
    const int others = things();
    const auto paid = [] { return StatisticData::data().GetEventCount("evt_bossrush"); };
    LevelFinds& finds = RGGameProcess::Inst()->finds;
    const Ref<Object> engineer = Put("rush_engineer", {0, 4});
    const struct {
        int coins, presses;
        const char* answer;
        // The last two numbers are the coins left and the payments so far. A ticket costs 25 and
        // takes two presses, the first of which merely asks. 24 coins are too few, and after the
        // third sale 99 coins stay untouched.
        int coins_left, payments;
    } cases[] = {{99, 1, "item/br_help", 99, 0},  {24, 2, "I_no_money", 24, 0},     {25, 2, "item/br_thanks", 0, 1},
                 {30, 2, "item/br_thanks", 5, 2}, {30, 2, "item/br_thanks2", 5, 3}, {99, 1, "item/br_thanks2", 99, 3}};
    for (const auto& each : cases) {
        coins() = each.coins;
        Use(engineer, each.presses);
        EXPECT_TRUE(Eventually([&] { return Says(each.answer); }, 1)) << each.answer;
        // He steps away so that the next case begins a new talk, and the old answer has time to
        // go.
        hero->SetPosition(middle - Vec2{5, 5});
        Run(1.5);
        EXPECT_EQ(coins(), each.coins_left);
        EXPECT_EQ(finds.CountOf("evt_bossrush"), each.payments);
    }
    EXPECT_EQ(things() - others, 3);

    // Who takes a break in this level has his coins back and no ticket: he may pay again. At its end both last.
    EXPECT_EQ(paid(), 0);
    // A real copy, because finds refers to the live object that going back to the save empties.
    const LevelFinds taken = finds;
    RGGameProcess::Inst()->LoadSavedGame();
    EXPECT_TRUE(engineer->Get<ObjectBossRushEngineer>()->CanTrain());
    // Puts the three payments back as if the level had gone on. SetUpPlayerInfo then ends the
    // level and moves them into the statistics.
    finds = taken;
    RGGameProcess::Inst()->SetUpPlayerInfo();
    EXPECT_EQ(paid(), 3);
    EXPECT_FALSE(engineer->Get<ObjectBossRushEngineer>()->CanTrain());
}
