/*
 * Moves a run from level to level, fails it, saves and loads it and teaches it talents, and
 * compares what the saves hold afterwards. Each test starts with an empty save folder and a
 * cleared world, puts values straight into the run and the shared save data, calls one step and
 * reads them back. Scene changes and pool resets are seen through the log alone. As that data
 * outlives a table row, rows set again what they depend on.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_process.h"
#include "game/screens/run/loading.h"
#include "scratch.h"

namespace {

class Runs : public testing::Test {
protected:
    void SetUp() override {
        folder = NewFolder("runs");
        // The old folder must be noted before the new one is set, and the preferences are reloaded
        // after that so that they come from the new one.
        before = Files::Folder();
        Files::SetFolder(folder);
        Preferences::Reload();
        World::Clear();
        BattleData::Reset();
        // Both marks stay until a test clears them. "LoadScene: " has 11 characters, so what
        // follows is the scene's name. The listener holds this fixture, so TearDown has to take it
        // off before the fixture goes.
        listener = OnLog([this](LogKind, std::string_view text) {
            if (text.starts_with("LoadScene: ")) went = text.substr(11);
            pool_reset |= text == "Prefab Pool Reset";
        });
        run = RGGameProcess::Inst();
    }
    void TearDown() override {
        OffLog(listener);
        World::Clear();
        // Back to the old folder and its preferences before the test's own folder is deleted.
        Files::SetFolder(before);
        Preferences::Reload();
        std::filesystem::remove_all(folder);
    }
    std::string folder, before, went;
    bool pool_reset = false;
    int listener = 0;
    Ref<RGGameProcess> run;
};

// Every way on, in one table.
TEST_F(Runs, GoOn) {
    using enum emGameMode;
    // A row holds the mode, the level before and after NextScene and the traces it must leave. An
    // empty scene means that none was loaded within the call.
    struct Way {
        emGameMode mode;
        int from, to;
        const char* scene;
        bool pool_reset;  // else it is only tidied up
        bool begins;      // play time and kills count from here
    };
    // A run that has reached its end keeps its number and goes to the statements: 16 in Normal, 13
    // in BossRush. Defence stays at level 1 as well but plays it again.
    const Way ways[] = {
        {Normal, 0, 1, "Loading", false, true},       // out of the hero room
        {Normal, 1, 2, "Loading", true, false},       // the first level of an area leaves the most behind
        {Normal, 5, 6, "Loading", false, false},      //
        {Normal, 6, 7, "Loading", true, false},       //
        {Normal, 15, 16, "Loading", false, false},    // the last area has one level
        {Normal, 16, 16, "Statements", true, false},  //
        {Normal, -1, 0, "Loading", false, false},     // the first tutorial leads to the hero room
        {BossRush, 0, 1, "Loading", false, true},     //
        {BossRush, 12, 13, "Loading", false, false},  //
        {BossRush, 13, 13, "Statements", false, false},
        {Defence, 0, 1, "", false, true},  // reads its bundle first
        {Defence, 1, 1, "", true, false},  // the same level again
        {Sandbox, 0, 1, "", false, true},
    };
    for (const Way& way : ways) {
        SCOPED_TRACE(NameOf(way.mode) + " " + std::to_string(way.from));
        BattleData::data().gameMode = way.mode;
        BattleData::data().SetCostBossrushTicket(false);
        run->this_index = way.from;
        run->cur_bossrush_room = "room";
        // Recognisable values: they must come through untouched, or be zero where the run begins.
        PlayerSaveData::kill_count = 7;
        PlayerSaveData::game_time = 9;
        // Makes the target one level further than ever before, by both records. From 5 to 6 they
        // say 5, so the difficulty of 2 has to rise to at least 3.
        PlayerSaveData::last_index = way.to - 1;
        PlayerSaveData::SetInt("hardened_by", way.to - 1);
        PlayerSaveData::difficulty = 2;
        // Otherwise the scene of the row before would still stand here when a row expects none.
        went.clear();
        pool_reset = false;
        run->NextScene();
        EXPECT_EQ(run->this_index, way.to);
        EXPECT_EQ(went, way.scene);
        EXPECT_EQ(pool_reset, way.pool_reset);
        EXPECT_EQ(run->cur_bossrush_room, "");
        EXPECT_EQ(PlayerSaveData::kill_count, way.begins ? 0 : 7);
        EXPECT_EQ(PlayerSaveData::game_time, way.begins ? 0 : 9);
        EXPECT_GE(PlayerSaveData::difficulty, way.to == 16 && way.from == 16 ? 2 : 3) << "whoever comes further meets more";
    }
}

TEST_F(Runs, FailingLessFarMakesFoesMilder) {
    struct Case {
        int level, last, difficulty, fails, difficulty_then, fails_then;
    };
    // Getting further than last time adds a difficulty and clears the fails, as in the first row
    // (2 to 3), but at 5 both stay. Equally far counts one fail. Less far with a fail already
    // counted takes one away (2 to 1), though never below 0, and at 0 with no fails nothing
    // changes.
    for (const Case& c :
         {Case{5, 3, 2, 1, 3, 0}, {5, 3, 5, 1, 5, 1}, {3, 3, 2, 0, 2, 1}, {2, 3, 2, 1, 1, 1}, {2, 3, 0, 1, 0, 1}, {2, 3, 0, 0, 0, 0}}) {
        run->this_index = c.level;
        PlayerSaveData::last_index = c.last;
        PlayerSaveData::difficulty = c.difficulty;
        PlayerSaveData::fail_time = c.fails;
        run->GameFail();
        EXPECT_EQ(PlayerSaveData::difficulty, c.difficulty_then);
        EXPECT_EQ(PlayerSaveData::fail_time, c.fails_then);
        // The last level is overwritten even when it was better: 3 becomes 2 after a failure at 2.
        EXPECT_EQ(PlayerSaveData::last_index, c.level);
        EXPECT_EQ(went, "Statements");
    }
}

TEST_F(Runs, PlayTimeCountsEachLevelOnce) {
    // Three levels of 20 seconds should give 20, 40 and 60. If each save added the whole time
    // since the start, the last would be 20 + 40 + 60 = 120.
    const double began = run->start_time = float(Time::Now());
    PlayerSaveData::game_time = 0;
    for (int level = 1; level <= 3; ++level) {
        for (int second = 0; second < 20; ++second) World::Frame(1);
        run->SetUpPlayerInfo();
        EXPECT_NEAR(float(PlayerSaveData::game_time), Time::Now() - began, .1);
    }
}

TEST_F(Runs, ALevelsEndIsKept) {
    run->this_index = 3;
    run->coin_value = 42;
    run->kill_count = 5;
    run->SetUpPlayerInfo();
    // Wipes the run and the battle data, so that what is read after loading can't be left over in
    // memory.
    run->ReSetInfo(false);
    BattleData::ResetData();
    EXPECT_EQ(run->coin_value, 0);
    PlayerSaveData::coin_value = 42;
    run->LoadSavedGame();
    EXPECT_EQ(run->this_index, 3);
    EXPECT_EQ(run->coin_value, 42);
    EXPECT_EQ(run->kill_count, 5);
    // A negative price succeeds but adds nothing: with 47 coins the 43 below would be affordable.
    // The refused 43 takes nothing either, so 40 from 42 leaves 2.
    EXPECT_TRUE(run->ConsumeCoin(-5));
    EXPECT_FALSE(run->ConsumeCoin(43));
    EXPECT_TRUE(run->ConsumeCoin(40));
    EXPECT_EQ(run->coin_value, 2);
}

TEST_F(Runs, ATryThatLedNowhereLeavesNothingBehind) {
    PlayerSaveData::last_index = 2;
    PlayerSaveData::difficulty = 1;
    run->this_index = 3;
    // The point to which each later load returns, taken at level 3 before any finds.
    run->SetUpPlayerInfo();
    // One try at the next level: it moves on, which may harden the foes, and then gathers finds
    // that aren't saved yet.
    const auto level = [&] {
        run->NextScene();
        run->StatisticObtainObject("enemy_moth");
        ++run->finds.events["FeedPetDog"];
        run->PickUp({emItemType::Material, "material_iron", 2});
    };
    level();
    // Loads first, then plays again, so that the last of the four tries is still open when it is
    // saved. Its finds count once: 1, 1 and 2, where keeping all the tries would give 4, 4 and 8.
    for (int again = 0; again < 3; ++again) run->LoadSavedGame(), level();
    EXPECT_EQ(PlayerSaveData::difficulty, 2) << "the level has made foes harder once";
    run->SetUpPlayerInfo();
    EXPECT_EQ(StatisticData::data().GetObtainTime("enemy_moth"), 1);
    EXPECT_EQ(StatisticData::data().GetEventCount("FeedPetDog"), 1);
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_iron"), 2);
}

// Before a level the talent is only noted and hp stays at 7. Learnt at level 2 it adds 4 at once.
// Both count as held.
TEST_F(Runs, ATalentActsAtOnceAndOnlyInALevel) {
    BattleData& mine = BattleData::data();
    mine.hp = 7;
    run->LearnBuff(int(emBuff::MaxHp));
    EXPECT_EQ(mine.hp, 7);
    run->this_index = 2;
    run->LearnBuff(int(emBuff::MaxHp));
    EXPECT_EQ(mine.hp, 11);
    EXPECT_EQ(run->GetBuffCount(), 2);
}

TEST_F(Runs, ATalentCountsOnceForEachPlayer) {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    const auto join = [&](int id, std::shared_ptr<BattleData> data) {
        const Ref<NetPlayerController> player = Object::Make("player")->Add<NetPlayerController>();
        player->battleData = std::move(data);
        players->id2Controllers[id] = player;
    };
    const auto friends = std::make_shared<BattleData>();
    BattleData::data().energy = friends->energy = 10;
    // Player 1 shares the local data, which can thus be reached in two ways. The talent's 100 must
    // still be added once: 10 becomes 110, not 210. The friend has data of his own and gets the
    // same.
    join(1, BattleData::localData());
    join(2, friends);
    run->this_index = 2;
    run->LearnBuff(int(emBuff::MaxEnergy));
    EXPECT_EQ(BattleData::data().energy, 110);
    EXPECT_EQ(friends->energy, 110);
}

TEST_F(Runs, TalentsAreOfferedInTheirTime) {
    struct Case {
        int level, held, may_hold;
        bool offered;
    };
    // Held talents must be fewer than may be held, and each further one waits for a later level:
    // with up to five places the second comes at 4, not at 3. With six places it comes at 3
    // already.
    for (const Case& c : {Case{1, 0, 5, false},
                          {2, 0, 5, true},
                          {2, 0, 0, false},
                          {3, 1, 4, false},
                          {4, 1, 2, true},
                          {5, 2, 4, false},
                          {6, 2, 3, true},
                          {3, 1, 6, true},
                          {4, 2, 6, true},
                          {8, 3, 4, false},
                          {9, 3, 4, true},
                          {10, 4, 5, false},
                          {9, 4, 6, true},
                          {11, 4, 5, true},
                          {11, 5, 5, false}}) {
        run->this_index = c.level;
        // Fills the list with one and the same talent, since the number held is what the rows
        // vary.
        BattleData::data().buffs.assign(c.held, emBuff::MaxHp);
        BattleData::data().buffCount = c.may_hold;
        EXPECT_EQ(UILoading::AddBuff(), c.offered) << "level " << c.level << ", " << c.held << " of " << c.may_hold;
    }
    for (const emGameMode mode : {emGameMode::Sandbox, emGameMode::Defence}) {
        BattleData::data().gameMode = mode;
        // A late level, no talents held and five places free, so that it is the mode that refuses
        // the offer.
        run->this_index = 12;
        BattleData::data().buffs.clear();
        BattleData::data().buffCount = 5;
        EXPECT_FALSE(UILoading::AddBuff());
    }
}

}  // namespace
