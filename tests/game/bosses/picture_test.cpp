/*
 * Loads one level, chosen by environment variables, puts the hero beside its boss, starts the room
 * and plays the fight frame by frame until a screenshot is saved. Level index, branch and map seed
 * are set before the scene loads, and three seconds run before the map, hero and boss are looked
 * up. The picture itself is not checked, so the assertions only guard these lookups.
 */
#include "../enemies/arena.h"
#include "engine/graphics/painter.h"
#include "game/bosses/boss_controller.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/foundation/run/game_process.h"
#include "game/foundation/startup/asset_bundle_loader.h"
#include "game/multiplayer/game_info.h"

namespace {

// The last level of a place, and its boss. Somebody has to look: BOSS_PICTURE=boss.png BOSS_LEVEL=5 BOSS_AT=8 bosses-tests
TEST_F(Arena, BossPicture) {
    const char* file = std::getenv("BOSS_PICTURE");
    if (!file) GTEST_SKIP() << "nobody wants to look";
    const char *when = std::getenv("BOSS_AT"), *level = std::getenv("BOSS_LEVEL"), *seed = std::getenv("BOSS_SEED");
    for (const char* bundle :
         {AssetBundleLoader::Common, AssetBundleLoader::LevelCommon, AssetBundleLoader::LevelObjects, AssetBundleLoader::Hall})
        Content::LoadNow(bundle);
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    Run(.1);
    run->ReSetInfo(true);
    run->this_index = level ? std::atoi(level) : 5;
    BattleData::data().levelIndex = run->this_index;
    BattleData::data().branchIndex = "A";
    RGGameInfo::Inst()->SetMapRandomSeed(seed ? std::atoi(seed) : 3);
    if (Content::HasBundle("scene_game")) Content::LoadNow("scene_game");
    Scene::Load("Scene_Game");
    Run(3);
    const Ref<MapManagerLevel> map = FindOfType<MapManagerLevel>();
    const Ref<RGController> hero = RGGameSceneManager::GetInstance()->controller;
    ASSERT_TRUE(map && hero);
    const Ref<RGEBossController> boss = FindOfType<RGEBossController>(true);
    ASSERT_TRUE(boss);
    hero->SetPosition(boss->Position() + Vec2{-5, -2});
    boss->GetInParents<RGRoomX>()->StartRoom();
    // Time is counted in frames of .02 seconds: the default 8 gives 400 frames, numbered 0 to 399.
    // The blow at frame 400 therefore needs a longer BOSS_AT, such as 10.
    for (int i = 0, frames = int((when ? std::atof(when) : 8) * 50); i < frames; ++i) {
        hero->role_attribute->hp = hero->role_attribute->max_hp;
        World::Frame(.02);
        if (i == 300) hero->BtnAtkClick(true);
        if (std::getenv("BOSS_DIES") && i == 400) boss->GetHurt(100000, hero->object());
    }
    Screen::Capture(file);
    World::Frame(.02);
}

}  // namespace
