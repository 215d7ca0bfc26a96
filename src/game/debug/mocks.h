// What stands in a test scene in place of the game's services, so that no level is built and no HUD is needed.
#pragma once

#include "game/dungeon/map_manager_level.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_scene_manager.h"

// Hangs short-lived things below the scene's "temp_parent", and makes no hero.
class MockGameScene : public RGGameSceneManager {
public:
    void WhenStarted() override;
};

class MockMapManager : public MapManagerLevel {
public:
    int mapChestLevel = 0;

    static Ref<MockMapManager> OfScene();  // raises an error if the scene has another map manager
    int chestLevel() override { return mapChestLevel; }
    void WhenStarted() override {}
};

// A HUD that nobody sees: sellers and weapons write into it as into the true one.
class MockUICanvas : public UICanvas {
public:
    static void Put();
    void WhenStarted() override {}
    void WhenPaused(bool) override {}
};

using EventNpcMockGameSceneManager = MockGameScene;
using EventNpcMockMapManager = MockMapManager;
using EventNpcMockUICanvas = MockUICanvas;
using WeaponDropMockMapManager = MockMapManager;
using WeaponDropMockUICanvas = MockUICanvas;

// A Knight who stands still and belongs to this device.
Ref<RGController> MakeMockPlayer(const Ref<Object>& parent);

// Reads those bundles one after the other, and brings what lives as long as the application.
Routine PrepareTestScene(std::vector<std::string> bundles);
