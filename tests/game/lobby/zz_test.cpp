/*
 * Takes pictures of the hero's home for someone to look at and asserts nothing itself. It starts
 * with the bare room at level 0, then fills the save with decorations, plants, pots and seeds, and
 * comes home again for views of several places and windows. The pictures go to one fixed folder.
 */
#include "at_home.h"
#include "game/data/saves/data_util.h"
#include "game/data/tables/item_info.h"
struct Pic : AtHome {
    void Shot(const std::string& n) {
        Screen::Capture("/tmp/w/home-s/" + n + ".png");
        Application::Run(.05);
    }
    void At(const std::string& n, Vec2 p, float size = 8.5f) {
        StandAt(p);
        Camera::Main()->size = size;
        // Two seconds let the camera arrive and the surroundings settle before the picture.
        Application::Run(2);
        Shot(n);
    }
};
TEST_F(Pic, All) {
    PlayerSaveData::room_level = 0;
    Scene::Load("HeroRoom");
    Application::Run(1);
    Shot("h0");
    PlayerSaveData::room_level = 10;
    auto& it = ItemData::data();
    for (int i = 0; i < 9; ++i) it.UnlockRoomDecorateItem(emRoomDecorateItem(i == 6 ? 9 : i), 0, true);
    // The index runs 0, 2, 4, 6 and then 7, 9, 11, 13. Pot 6 isn't unlocked, as "x" takes its
    // place.
    for (int i = 0; i < 8; ++i)
        it.plants[i] = std::make_shared<PlantInfo>(PlantInfo{ItemInfo::info().seeds[i * 2 - (i > 3)].targetObject, 9, i == 2, false}),
        it.UnlockItem(i == 6 ? "x" : "plant_pot" + std::to_string(i));
    // Cleared after the loop has filled them, so pot 0 is unlocked but bare, ready for the seed
    // chosen below.
    it.plants[6] = nullptr;
    it.plants[0] = nullptr;
    for (auto& s : ItemInfo::info().seeds) it.AddSeed(s.name, 2);
    StatisticData::data().SetEventCount("room_decorate_fishbowl_level", 3, true);
    DataUtil::SetHeroUnlock(5, true);
    PlayerSaveData::last_play_time = 0;
    ComeHome(emHero::Engineer);
    StandBefore("static/broken_robot");
    Use();
    Camera::Main()->size = 10.5;
    // With no targets the camera stays where the next line puts it.
    Camera::Main()->Get<CameraFollow>()->targets.clear();
    Camera::Main()->SetPosition({0, -1});
    Application::Run(.3);
    Shot("h10");
    ComeHome(emHero::Engineer);
    At("garden", {11, -22.5}, 11);
    At("shop", {-31, -8}, 12);
    At("mach", {29, -3});
    At("gates", {14, 15}, 10);
    Camera::Main()->size = 7.5;
    int k = 0;
    for (auto p : {"static/garden/land_root/pot_0", "static/garden/land_root/pot_6", "roomdecorateslot_pet_food",
                   "static/garden/roomdecorateslot_magic_well", "static/gallery"}) {
        StandBefore(p);
        Use();
        Application::Run(.6);
        if (k == 0) Tap(OpenWindow()->Find("seeds_list/view/content/plant_gem_flower_seed"));
        Shot("w" + std::to_string(k++));
        // k has already been raised, so this is the gallery, the fifth place.
        if (k == 5) {
            Tap(OpenWindow()->Find("panel1/next"));
            Tap(OpenWindow()->Find("panel2/Assassin"));
            Shot("w5");
        }
        CloseWindows();
        Application::Run(.6);
    }
}
