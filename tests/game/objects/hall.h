// An empty floor with the Knight, and whatever a test puts there.
#pragma once

#include <gtest/gtest.h>

#include "../bare_world.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"

// Sets up a small world for tests of objects: a scene manager, a run on level 1 and a hero at the
// origin, all made anew for each test. Tests add things with Put and move the hero with WalkTo;
// both let time pass, so that starts and contacts have happened when they return.
class Hall : public BareWorld {
protected:
    void SetUp() override {
        if (OpenGame()) Clone(ResourcesUtil::Load("singleton_group"))->name = "singleton_group";
        Scene::Load("Scene_Nowhere");
        World::Frame(.02);
        BattleData::SetData(std::make_shared<BattleData>());
        run().hp = run().energy = -1;
        run().InitWeapons("weapon_000");
        RGGameProcess::Inst()->this_index = run().levelIndex = 1;
        RGGameProcess::Inst()->finds.got_pickable.clear();
        // A fixed seed makes what is drawn at random the same on each run of a test.
        Random::Seed(7);
        scene = AddSceneManager();
        hero = Clone(ResourcesUtil::Load("c00"), Vec2{0, 0})->Get<RGController>();
        hero->object()->name = "p1";
        scene->controller = hero;
        World::Frame(.02);
    }

    static BattleData& run() { return BattleData::data(); }
    static Ref<Object> Put(const std::string& what, Vec2 at) {
        const Ref<Object> made = Clone(ResourcesUtil::Load(what), at);
        // Named exactly as it was asked for, because tests compare these names, for instance with
        // the hero's weapons.
        made->name = what;
        World::Frame(.02);
        return made;
    }
    void WalkTo(Vec2 place) {
        hero->SetPosition(place);
        Run(.06);
    }

    Ref<RGGameSceneManager> scene;
    Ref<RGController> hero;
};
