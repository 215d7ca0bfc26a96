/*
 * Starts a game scene from the packed content, sets a magic stone before the hero and follows it
 * to the Statements scene. SetUp makes the folder, the game and the stone anew for each test;
 * TearDown stops the game before its folder is removed. The tests press once and then only let
 * time pass, so the stone must change the scene by itself.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "game/characters/controller.h"
#include "game/data/battle_data.h"
#include "game/data/player_save_data.h"
#include "game/data/save_manager.h"
#include "game/foundation/game_process.h"
#include "game/foundation/game_scene_manager.h"
#include "game/foundation/resources_util.h"
#include "game/objects/magic_stone.h"
#include "game/start.h"

namespace {

class Stone : public testing::Test {
protected:
    // The process id keeps test programs that run side by side out of each other's files.
    std::string folder = (std::filesystem::temp_directory_path() / ("magic-stone-" + std::to_string(getpid()))).string();
    Ref<RGController> hero;
    Ref<ObjectMagicStone> stone;

    void SetUp() override {
        std::filesystem::remove_all(folder);
        Options options;
        options.headless = true;
        options.shipped = PACKED;
        options.files = folder;
        options.scene = "Scene_Game";
        options.seed = 7;
        PrepareGame(options);
        BattleData::ResetData();
        Application::Start(options);
        // Leaves SetUp with hero and stone still null; the test body is then not run, but TearDown
        // is.
        if (!Content::HasBundle("common")) GTEST_SKIP() << "the content isn't packed";
        Application::Run(2.5);
        hero = RGGameSceneManager::GetInstance()->controller;
        ASSERT_TRUE(hero);
        RGGameProcess::Inst()->this_index = 16;
        stone = Clone(ResourcesUtil::Load("magic_stone"), hero->Position() + Vec2{0, 1.8f})->Get<ObjectMagicStone>();
        Application::Run(.2);
    }
    void TearDown() override {
        Application::Stop();
        std::filesystem::remove_all(folder);
    }
};

TEST_F(Stone, LightsLineByLineAndEndsTheRun) {
    ASSERT_TRUE(hero->CompareItem(stone->object()));
    EXPECT_FALSE(stone->magic_stone->Active());
    hero->TriggerItem();
    EXPECT_TRUE(stone->magic_stone->Active());
    Application::Run(.6);
    // The lines follow one another: at .6 seconds the first plays and the second doesn't, and by
    // 1.3 the fourth does.
    EXPECT_TRUE(stone->light1->GetBool("play"));
    EXPECT_FALSE(stone->light2->GetBool("play"));
    Application::Run(.7);
    EXPECT_TRUE(stone->light4->GetBool("play"));
    if (const char* file = std::getenv("MAGIC_STONE_PICTURE")) {
        Application::Run(1);
        Screen::Capture(file);
        Application::Step();
        Application::Step();
    }
    // Whoever quits now has won all the same.
    EXPECT_TRUE(PlayerSaveData::has_save_date);
    EXPECT_TRUE(BattleData::data().IsPassGame());
    // At most 1200 frames, so a stone that gets stuck fails the check below and doesn't hang.
    for (int k = 0; k < 1200 && Scene::Name() != "Statements"; ++k) Application::Step();
    EXPECT_EQ(Scene::Name(), "Statements");
}

TEST_F(Stone, LeadsHomeWhateverGoesWrong) {
    hero->TriggerItem();
    Application::Run(1);
    DestroyNow(RGSaveManager::Inst()->object());  // nothing can be saved any more
    for (int k = 0; k < 1200 && Scene::Name() != "Statements"; ++k) Application::Step();
    EXPECT_EQ(Scene::Name(), "Statements");
}

}  // namespace
