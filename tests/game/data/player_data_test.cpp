/*
 * Checks the player's lasting values and the run in progress: defaults, text forms, saving, broken
 * runs, talents, play in company and purchases. PlayerSaveData's members and Preferences reach the
 * same stored entries, so a test can set a value through one and read it through the other.
 * BattleData::data() gives the current run and, on the first use after ResetData, reads
 * battle.data or begins a new run. Tests that prepare the file therefore write it first, then
 * reset, then ask.
 */
#include <gtest/gtest.h>

#include <climits>
#include <cstdlib>
#include <filesystem>

#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/random/rg_random.h"
#include "game/modes/defence_mode_data.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_process.h"
#include "scratch.h"

namespace {

class PlayerData : public testing::Test {
protected:
    void SetUp() override {
        BuildSettings::Load(SourceFile("content/settings.json"));
        folder = NewFolder("player");
        // The folder has to be set before the preferences are emptied and the run is reset, so
        // that both work in this test's own place.
        Files::SetFolder(folder + "/");
        Preferences::RemoveAll();
        World::Clear();
        BattleData::ResetData();
    }
    void TearDown() override {
        World::Clear();
        std::filesystem::remove_all(folder);
    }
    std::string Run() { return FileUtil::InternalPersistentPath() + "/battle.data"; }
    std::string folder;
};

TEST_F(PlayerData, AFreshDevice) {
    // Nothing is stored yet, so these are the members' own defaults, several of which aren't zero.
    EXPECT_EQ(PlayerSaveData::difficulty, 5);
    EXPECT_EQ(PlayerSaveData::slot_rate_level, 1);
    EXPECT_EQ(PlayerSaveData::egg_machine_times, 30);
    EXPECT_EQ(PlayerSaveData::unlock_ring_index, -1);
    EXPECT_TRUE(PlayerSaveData::open_bgm && PlayerSaveData::open_effect);
    EXPECT_FALSE(PlayerSaveData::has_reborn || PlayerSaveData::has_item_data);
    EXPECT_EQ(PlayerSaveData::gems, 0);
    EXPECT_EQ(PlayerSaveData::host_room_name(), "Duskward");
}

TEST_F(PlayerData, ValuesHaveTheirForms) {
    PlayerSaveData::open_bgm = false;
    EXPECT_EQ(Preferences::GetText("open_bgm"), "False");
    // Flags are stored as words and read without regard to case. A number, such as the 2 below,
    // doesn't count as true.
    Preferences::SetText("has_reborn", "TRUE");
    EXPECT_TRUE(PlayerSaveData::has_reborn);
    PlayerSaveData::SetInt("has_item_data", 2);
    EXPECT_FALSE(PlayerSaveData::has_item_data);
    // The first step comes at 50 runs. A step for every 50 would make 20 at 1000 runs, but the
    // steps end at 10.
    for (const auto& [runs, steps] : std::map<int, int>{{49, 0}, {50, 1}, {1000, 10}}) {
        PlayerSaveData::total_indexes = runs;
        EXPECT_EQ(PlayerSaveData::index_difficalty(), steps);
    }
    PlayerSaveData::SetHasOppoReward(true);
    EXPECT_FALSE(PlayerSaveData::has_oppo_reward());  // another shop's

    const int statue = PlayerSaveData::statue_random_seed();
    EXPECT_NE(statue, 0);
    // The statue seed is drawn once and then stays. The general seed below moves on with each
    // call, to a number drawn from a generator started with the one before.
    EXPECT_EQ(PlayerSaveData::statue_random_seed(), statue);
    const int seed = PlayerSaveData::general_random_seed(), next = PlayerSaveData::general_random_seed();
    RGRandom chain;
    chain.SetRandomSeed(seed);
    EXPECT_EQ(next, chain.Range(INT_MIN, INT_MAX));
}

TEST_F(PlayerData, ANewRunIsThereOnFirstUse) {
    int loaded = 0, reset = 0;
    // Both listeners hold references to local counters, so they have to be removed before the test
    // ends; the returned numbers serve for that.
    const int a = BattleData::OnBattleDataLoad().Add([&](BattleData&) { ++loaded; });
    const int b = BattleData::OnBattleDataReset().Add([&] { ++reset; });
    const BattleData& run = BattleData::data();
    EXPECT_EQ(run.levelIndex, 0);
    EXPECT_EQ(run.branchIndex, "A");
    EXPECT_EQ(run.hp, -1);
    EXPECT_EQ(run.energy, -1);
    EXPECT_EQ(run.weapons, (std::vector<WeaponInBattle>{{"weapon_000", {}, 0}}));
    EXPECT_EQ(run.buffCount, 5);
    EXPECT_TRUE(run.isNewGame);
    // A new run is saved as soon as it begins. That is why the second start below finds a file and
    // reports a load instead of a reset.
    EXPECT_TRUE(Files::Exists(Run()));
    EXPECT_EQ(reset, 1);
    EXPECT_EQ(loaded, 0);
    BattleData::ResetData();
    BattleData::data();
    EXPECT_EQ(loaded, 1);
    BattleData::OnBattleDataLoad().Remove(a);
    BattleData::OnBattleDataReset().Remove(b);
}

TEST_F(PlayerData, ARunIsReadAsItWasWritten) {
    BattleData& run = BattleData::data();
    run.SetBadass(true);
    run.factors = {emBattleFactor::Cruel};
    run.buffs = {emBuff::MaxHp};
    run.marks["fish"] = 2;
    run.ChangeAttribute(emRoleAttribute(1), 20);
    run.mercenary.weapon = {"weapon_012", {"item_a", ""}, 3};
    run.defenceMode = std::make_shared<DefenceModeData>();
    run.defenceMode->batteriesInfo = {{"battery_1", "", 0, {1.5f, 2}, 40}};
    // This flag is not part of the file, so after the reload it is false again.
    run.isGameOver = true;
    BattleData::Save();
    const std::string text = FileUtil::ReadFile(Run());
    // Enumerators are written by name, so their numbers may change without spoiling saved runs.
    EXPECT_NE(text.find(R"("gameProperties":"Badass")"), text.npos) << text;
    EXPECT_NE(text.find(R"("playerJson":null)"), text.npos) << text;
    EXPECT_EQ(text.find("isGameOver"), text.npos);
    BattleData::ResetData();
    // Writing the reloaded run must give the same text, which covers every stored field at once.
    EXPECT_EQ(JsonUtil::ToJson(BattleData::data()), text);
    EXPECT_FALSE(BattleData::data().isGameOver);
    EXPECT_EQ(BattleData::data().GetAdditionAttribute(emRoleAttribute(1)), 20);
}

TEST_F(PlayerData, ABrokenRunIsKeptAndANewOneBegins) {
    // An empty file and a cut one can't be parsed. The last two are valid JSON but no object, and
    // count as broken too.
    for (const char* broken : {"", "{\"levelIndex\":", "null", "[]"}) {
        ASSERT_TRUE(Files::Write(Run(), broken));
        BattleData::ResetData();
        EXPECT_EQ(BattleData::data().levelIndex, 0) << broken;
        EXPECT_EQ(BattleData::data().branchIndex, "A") << broken;
    }
    const auto kept = [](const std::string& name) { return name.starts_with("battle.data.broken"); };
    // Four broken runs leave four files: a later one must not replace an earlier one.
    EXPECT_EQ(std::ranges::count_if(Files::List(FileUtil::InternalPersistentPath()), kept), 4);
}

// It would be an empty room. A talent that isn't known yet is only a talent less.
TEST_F(PlayerData, ARunWithoutAHeroOrALevelIsBrokenToo) {
    // Each text comes with the expected level, where 0 means that a new run has begun. Hero 14
    // exists and 15 doesn't; level 17 is too high, as is 14 in BossRush.
    const std::pair<const char*, int> runs[] = {
        {R"({"levelIndex":4,"playerIndex":14})", 4},       {R"({"levelIndex":4,"buffs":["MaxHp","Levitation"]})", 4},
        {R"({"levelIndex":4,"playerIndex":15})", 0},       {R"({"levelIndex":17})", 0},
        {R"({"levelIndex":14,"gameMode":"BossRush"})", 0}, {R"({"levelIndex":4,"gameMode":"Regatta"})", 0}};
    for (const auto& [text, level] : runs) {
        // Removes the run saved by the last round first, so that it can't stand in for the broken
        // one.
        Files::Remove(Run());
        Files::Write(Run(), text);
        BattleData::ResetData();
        EXPECT_EQ(BattleData::data().levelIndex, level) << text;
        // Compares pointers, not text, which works because both come from the same row. Only that
        // row keeps a talent, MaxHp without the unknown one.
        EXPECT_EQ(BattleData::data().buffs.size(), text == runs[1].first ? 1u : 0u);
    }
}

TEST_F(PlayerData, TalentsStatuesAndThingsPickedUp) {
    BattleData& run = BattleData::data();
    int changes = 0;
    run.OnBuffChanged.Add([&] { ++changes; });
    run.LearnBuff(emBuff::MasterLaser, true);
    run.LearnBuff(emBuff::MasterLaser, true);
    // A talent already known is not learned again, by whichever way it comes, so the listener has
    // been called once.
    run.LearnBuffCharctor(emBuff::MasterLaser, true);
    EXPECT_EQ(changes, 1);
    run.LearnBuffAddition(emBuff::ShieldGas, true);
    // Forgets the learned laser but not the added shield. With the addition and the forgetting,
    // the count goes from 1 to 3.
    run.ForgetBuff();
    EXPECT_FALSE(run.HasBuff(emBuff::MasterLaser));
    EXPECT_TRUE(run.HasBuff(emBuff::ShieldGas));
    EXPECT_EQ(changes, 3);
    // A friend's book had taught it.
    run.LearnBuff(emBuff::ShieldGas, true);
    run.ForgetBuff();
    EXPECT_TRUE(run.HasBuff(emBuff::ShieldGas));
    EXPECT_EQ(changes, 3);

    run.SetStatus(3);
    run.SetStatus(4);
    EXPECT_EQ(run.statueIndex, 4);
    run.factors = {emBattleFactor::MultiStatue, emBattleFactor::Cruel, emBattleFactor::DoubleCritic};
    // Without the MultiStatue factor the second statue replaced the first; with it, another one is
    // kept beside the 4.
    run.SetStatus(5);
    EXPECT_EQ(run.statueIndex, 4);
    EXPECT_EQ(run.additionStatues, std::vector<int>{5});
    run.ResetFactorsEffect();
    EXPECT_EQ(run.criticRate, 1.5f);

    run.AddPickables({{emItemType::Seed, "a_seed", 2}, {emItemType::Material, "wood", 1}, {emItemType::Seed, "a_seed", 3}});
    // The two lots of seeds become one of 2 + 3 = 5, listed after the wood; the comparison depends
    // on that order.
    EXPECT_EQ(run.gotPickables, (std::vector<PickableInfo>{{emItemType::Material, "wood", 1}, {emItemType::Seed, "a_seed", 5}}));

    run.levelIndex = 15;
    EXPECT_FALSE(run.IsPassGame());
    run.levelIndex = 16;
    EXPECT_TRUE(run.IsPassGame());
    run.gameMode = emGameMode::BossRush;
    run.levelIndex = 12;
    EXPECT_FALSE(run.IsPassGame());
}

TEST_F(PlayerData, InCompanyTheLocalPlayersCopyCounts) {
    BattleData::data().levelIndex = 7;
    const Ref<NetPlayerController> me = Object::Make("me")->Add<NetPlayerController>(),
                                   other = Object::Make("other")->Add<NetPlayerController>();
    for (const auto& player : {me, other}) player->battleData = std::make_shared<BattleData>();
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    players->localController = me;
    players->id2Controllers[1] = me;
    players->id2Controllers[2] = other;
    // The list is made from the map, so both players must be entered before.
    players->GenControllerList();
    // With a local controller, data() gives that player's copy, while localData() still reaches
    // the run begun alone, with its level 7.
    EXPECT_EQ(&BattleData::data(), me->battleData.get());
    EXPECT_EQ(BattleData::localData()->levelIndex, 7);

    // A talent that counts at once does so once for each player.
    RGGameProcess::Inst()->this_index = 3;
    RGGameProcess::Inst()->LearnBuff(int(emBuff::MaxHp));
    EXPECT_EQ(me->battleData->hp, 4);
    EXPECT_EQ(other->battleData->hp, 4);
}

TEST_F(PlayerData, GemsAddUpAndHandEditedOnesDont) {
    const Ref<RGSaveManager> keeper = Object::Make("save_manager")->Add<RGSaveManager>();
    // The gems now, the gems before the last change, and that change; the first should be the sum
    // of the other two.
    const auto gems = [] { return std::array<int, 3>{PlayerSaveData::gems, PlayerSaveData::last_gems, PlayerSaveData::var_gems}; };
    PlayerSaveData::gems = 100;
    keeper->Load();
    keeper->AddGem(50);
    EXPECT_EQ(gems(), (std::array<int, 3>{150, 100, 50}));
    EXPECT_FALSE(keeper->ConsumeGem(200));
    PlayerSaveData::gems = 9999;
    // The 9999 doesn't match 100 + 50, so the purchase counts from 150: 140 remain, and the change
    // is -10.
    EXPECT_TRUE(keeper->ConsumeGem(10));
    EXPECT_EQ(gems(), (std::array<int, 3>{140, 150, -10}));
}

TEST_F(PlayerData, HeroesSkinsAndPetsAreBought) {
    const Ref<RGSaveManager> keeper = Object::Make("save_manager")->Add<RGSaveManager>();
    keeper->char_list = {{"Knight", true, 0, 0, 2, {1, 2, -4, 500}}, {"Ranger", false, 0, 2000, 2, {1}}};
    keeper->pet_list = {{true, 0, {}, {}}, {false, -1, {}, {}}};
    keeper->Init();
    EXPECT_EQ(Preferences::GetText("c0_unlock"), "True");
    EXPECT_EQ(Preferences::GetInt("c0_skin3"), 500);
    EXPECT_EQ(PlayerSaveData::first_play, 1);
    // Even without a stored entry the first hero must come back unlocked.
    Preferences::Remove("c0_unlock");
    keeper->Load();
    EXPECT_TRUE(keeper->char_list[0].unlock) << "somebody must be able to play";
    Preferences::SetInt("c0_skin1", 5);
    Preferences::SetInt("c0_skin2", 5);
    // A stored price replaces the 2 of skin 1, but not the -4 of skin 2.
    keeper->Load();
    EXPECT_EQ(keeper->char_list[0].skin_list, (std::vector<int>{1, 5, -4, 500}));

    EXPECT_FALSE(keeper->HeroUnLock(1));
    // Pays for exactly two things: 2000 for the second hero and 500 for skin 3, which leaves 0.
    // The calls between them cost nothing.
    keeper->AddGem(2500);
    EXPECT_TRUE(keeper->HeroUnLock(1));
    EXPECT_TRUE(keeper->UnlockAllHero());
    EXPECT_TRUE(keeper->HeroSkinUnlock(0, 2));  // a skin without a price
    EXPECT_TRUE(keeper->HeroSkinUnlock(0, 3));
    EXPECT_EQ(keeper->GetGem(), 0);
    EXPECT_TRUE(keeper->PetUnLock(1));  // a price below zero pays nothing out
    EXPECT_EQ(keeper->GetGem(), 0);
    EXPECT_FALSE(keeper->HeroLevelUp(0));
    EXPECT_EQ(Preferences::GetText("p1_unlock"), "True");
}

}  // namespace
