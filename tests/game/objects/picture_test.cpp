/*
 * Lays out a castle floor, puts the named objects on it, opens whichever of them are one of three
 * chest kinds, and captures the screen to the file that HALL_PICTURE names. Without that variable
 * the test skips itself. HALL_AT is how long the game runs between opening and capture, half a
 * second by default.
 */
#include "engine/graphics/painter.h"
#include "game/dungeon/chests.h"
#include "hall.h"

// Somebody has to look: HALL_PICTURE=hall.png HALL_SHOWS="chest01 health_pot" HALL_AT=.5 objects-tests --gtest_filter=*Picture
TEST_F(Hall, Picture) {
    const char* file = std::getenv("HALL_PICTURE");
    if (!file) GTEST_SKIP() << "nobody wants to look";
    const char *shows = std::getenv("HALL_SHOWS"), *when = std::getenv("HALL_AT");
    const Ref<Object> eye = Object::Make("camera");
    eye->tag = "MainCamera";
    eye->Add<Camera>()->size = 5;
    for (int x = -10; x < 10; ++x)
        for (int y = -6; y < 6; ++y) Clone(ResourcesUtil::Load("floor_castle_0"), {float(x), float(y)});
    std::istringstream names(shows ? shows : "chest01 chest02 chest03 chest_boss chest_material chest_room_reward");
    std::vector<Ref<Object>> things;
    // Rows of six, 3 apart: the sixth object (index 5) stands at x 7.5, y 2, the seventh (index 6)
    // at x -7.5, y -1.
    for (std::string name; names >> name;)
        things.push_back(Put(name, {float(things.size() % 6) * 3 - 7.5f, 2 - float(things.size() / 6) * 3}));
    hero->SetPosition({0, -3});
    Run(.1);
    for (const Ref<Object>& thing : things) {
        if (const Ref<Chest> chest = thing->Get<Chest>()) chest->OpenChest();
        if (const Ref<RGChestMaterial> chest = thing->Get<RGChestMaterial>()) chest->OpenChest();
        if (const Ref<RGChestRoomReward> chest = thing->Get<RGChestRoomReward>()) chest->OpenChest();
    }
    Run(when ? std::atof(when) : .5);
    Screen::Capture(file);
    World::Frame(.02);
}
