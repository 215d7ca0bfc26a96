// The game without a window, with its real content: how most tests of its rooms begin.
#pragma once

#include "game/data/saves/battle_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/game.h"
#include "game/run/game_scene_manager.h"

// Once for all tests of a program, unless one wants it anew. True when it has just begun.
inline bool OpenGame(bool anew = false) {
    if (!anew && Application::Given().shipped == Application::PackedFolder()) return false;
    Options options;
    options.headless = true;
    options.seed = 7;
    Application::Start(options);
    Content::LoadNow("common");
    return true;
}

// Nothing but a new run.
inline void OpenEmptyWorld() {
    OpenGame();
    World::Clear();
    Time::SetScale(1);
    BattleData::SetData(std::make_shared<BattleData>());
}

inline void RunWorld(double seconds, int frames_a_second = 50) {
    for (int i = 0, frames = int(seconds * frames_a_second + .5); i < frames; ++i) World::Frame(1. / frames_a_second);
}

// One that brings neither heroes nor a level.
inline Ref<RGGameSceneManager> AddSceneManager() {
    const Ref<RGGameSceneManager> scene = Object::Make("scene")->Add<RGGameSceneManager>();
    scene->SetEnabled(false);
    scene->temp_objects_parent = Object::Make("temp_objects_parent");
    return scene;
}

inline void AddHud() {
    for (const char* name : {"Canvas_world", "Canvas"}) Clone(ResourcesUtil::Load(name))->name = name;
}

inline Ref<Object> AddWall(Vec2 middle, Vec2 size = {1, 3}, int layer = layer_wall) {
    const Ref<Object> wall = Object::Make("wall");
    wall->tag = "Wall";
    wall->layer = layer;
    wall->SetPosition(middle);
    wall->Add<BoxCollider>()->SetSize(size);
    return wall;
}
