/*
 * Starts the real game with its packed content, moves it forward in steps and checks which scene
 * follows which. A test calls Begin with a scene and a seed, then alternates Application::Step or
 * Run with Until, which waits for a scene by name. In between it acts on the game's singletons and
 * scene objects directly and reads the outcome from them. TearDown stops the game after each test.
 */
#include <gtest/gtest.h>

#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/save_manager.h"
#include "game/multiplayer/game_info.h"
#include "game/run/game_process.h"
#include "game/screens/run/loading.h"
#include "game/start_game.h"
#include "game/startup/splash.h"

namespace {

// The game itself, with its real content.
class Game : public testing::Test {
protected:
    // With no scene given, the game takes its own way in, which the first test finds to be
    // Scene_Splash. Any other name begins right there, without the scenes before it.
    void Begin(const std::string& scene = {}, long long seed = 7) {
        StartGame(scene, {}, seed);
        ASSERT_TRUE(Content::HasBundle("common")) << "the content isn't packed";
    }
    void TearDown() override { Application::Stop(); }
    // Returns how long the wait took by the real clock. A scene that does not come within the
    // limit is a non-fatal failure, so the test goes on and later checks report too.
    static double Until(const std::string& scene, double most = 20) {
        const double began = Time::Real();
        Soon([&] { return Scene::Name() == scene; }, most);
        EXPECT_EQ(Scene::Name(), scene);
        return Time::Real() - began;
    }
};

TEST_F(Game, GoesFromTheSplashToTheFirstLevel) {
    Begin();
    // A skip raised inside a helper leaves only that helper, so each test has to return by itself.
    if (IsSkipped()) return;
    Application::Step();
    EXPECT_EQ(Scene::Name(), "Scene_Splash");
    EXPECT_FALSE(FindObject("/singleton_group"));
    // Whatever is slow, the last picture stays until everything is there.
    const Ref<UISplash> splash = FindOfType<UISplash>();
    Application::Run(1);
    EXPECT_TRUE(splash->readyToNextScene);
    splash->readyToNextScene = false;
    Application::Run(6);
    EXPECT_EQ(Scene::Name(), "Scene_Splash");
    splash->readyToNextScene = true;
    Until("Title");
    EXPECT_TRUE(AssetBundleLoader::loadBundleSuccess);
    for (const char* bundle : {"common", "level-common", "hall", "loading", "scene_game", "statements"})
        EXPECT_TRUE(Content::Loaded(bundle)) << bundle;
    EXPECT_TRUE(FindObject("/singleton_group/save_manager"));
    EXPECT_EQ(FindAllOfType<RGSaveManager>().size(), 1u);

    Application::Step();
    RGGameProcess::Inst()->ReSetInfo(true);  // as whoever begins a run does
    RGGameProcess::Inst()->NextScene();
    Until("Loading");
    Application::Step();
    EXPECT_FALSE(FindObject("/Canvas_Loading/Tip")->Get<Text>()->text.empty());
    // A lower bound: the loading scene has to stay at least this long, however fast the level is
    // ready.
    EXPECT_GE(Until("Scene_Game"), 1.4);
    EXPECT_EQ(RGGameProcess::Inst()->this_index, 1);
    EXPECT_NE(RGGameInfo::Inst()->map_random_seed, 0);
    Application::Run(1.5);
    EXPECT_TRUE(FindObject("/map_manager"));
    EXPECT_TRUE(FindObject("/p1"));
}

TEST_F(Game, OffersATalentOnTheWayToTheSecondLevel) {
    Begin("Scene_Game");
    if (IsSkipped()) return;
    Application::Run(2);
    RGGameProcess::Inst()->SetUpPlayerInfo();
    RGGameProcess::Inst()->NextScene();
    Until("Loading");
    Application::Run(3);
    EXPECT_EQ(Scene::Name(), "Loading") << "it waits for the choice";
    const Ref<Object> middle = FindObject("/Canvas_Loading/buff_bar/grid/buff3");
    ASSERT_TRUE(middle);
    middle->Get<Button>()->Click();  // looks
    Application::Run(.5);
    middle->Get<Button>()->Click();  // takes
    Until("Scene_Game");
    EXPECT_EQ(BattleData::data().buffs.size(), 1u);
    EXPECT_EQ(RGGameProcess::Inst()->this_index, 2);
}

TEST_F(Game, EndsAndBeginsAgain) {
    Begin("Scene_Game");
    if (IsSkipped()) return;
    Application::Run(2);
    RGGameProcess::Inst()->GameFail();
    Until("Statements");
    // At most 20 taps of half a second, so about ten seconds. The scene is checked before each
    // tap, so that none is made once the statements are left.
    for (int taps = 0; taps < 20 && Scene::Name() == "Statements"; ++taps) {  // through all that it has to tell
        Application::Run(.5);
        Input::PressKey("return", true);
        // One step between press and release lets the game see the key held down.
        Application::Step();
        Input::PressKey("return", false);
    }
    Until("HeroRoom");
    EXPECT_EQ(RGGameProcess::Inst()->this_index, 0);
}

TEST_F(Game, LeadsBackToTheHeroRoomFromALevelZero) {
    Begin("Loading");
    if (IsSkipped()) return;
    RGGameProcess::Inst()->this_index = 0;
    // Coins are given first, so that the zero below shows a reset and not merely an untouched
    // value.
    RGGameProcess::Inst()->coin_value = 5;
    Application::Step();
    Application::Step();
    EXPECT_EQ(FindOfType<UILoading>()->target_scene_name, "HeroRoom");
    EXPECT_EQ(RGGameProcess::Inst()->coin_value, 0);
}

TEST_F(Game, RepeatsARunWithItsSeed) {
    std::vector<std::string> runs;
    // The first start makes a new player, whom the others remember.
    for (const long long seed : {1, 7, 7, 8}) {
        Begin("Loading", seed);
        if (IsSkipped()) return;
        Until("Scene_Game");
        // Joins the branch and both seeds into one string, so that a single comparison covers all
        // three.
        runs.push_back(BattleData::data().branchIndex + std::to_string(RGGameInfo::Inst()->map_random_seed) + " " +
                       std::to_string(RGGameInfo::Inst()->sample_random_seed));
        Application::Stop();
    }
    EXPECT_EQ(runs[1], runs[2]);
    EXPECT_NE(runs[1], runs[3]);
}

}  // namespace
