// The whole game, in the first level of any mode or in a tutorial, with its hero awake.
#pragma once

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_modes.h"
#include "game/lobby/whole_game.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/start_game.h"

// Brings the whole game into a level and keeps hold of its hero. Enter starts from a fresh hero
// room, writes mode and map into the battle data and then calls Go, which loads the scene and
// waits for the hero; the data has to be written before the load that reads it.
class InARun : public WholeGame {
protected:
    Ref<RGController> hero;

    static bool ComesTo(const std::string& scene) {
        // The name alone isn't enough, since a load may still be going on.
        return Soon([&] { return Scene::Name() == scene && !Scene::Loading(); });
    }
    void OpenHome() {
        StatisticData::ResetData();  // or it is what the test before has left
        Open("HeroRoom");
        Application::Run(.5);
    }
    void Enter(emGameMode mode, const std::string& map = {}) {
        OpenHome();
        BattleData::data().gameMode = mode;
        BattleData::data().patternMap = map;
        Go("Scene_Game", 1);
    }
    void Go(const std::string& scene, int counter) {
        RGGameProcess::Inst()->this_index = counter;
        AssetBundleLoader::Inst()->LoadScene(scene);
        MeetHero(scene);
    }
    void MeetHero(const std::string& scene) {
        ASSERT_TRUE(ComesTo(scene));
        // The controller may come later than the scene. If either wait fails, the assertion leaves
        // just this method, and hero keeps its former value.
        ASSERT_TRUE(Soon([] { return bool(RGGameSceneManager::GetInstance()->controller); }));
        hero = RGGameSceneManager::GetInstance()->controller;
        Application::Run(.1);
    }
};
