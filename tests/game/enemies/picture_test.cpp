/*
 * Sets out one of each foe on a floor, in rows of seven, adds a hero and some target marks, lets
 * time run and saves a screenshot for a person to judge. Environment variables give the file, the
 * seconds, the start of the names and a buff for all; without a file the test is skipped.
 */
#include "arena.h"
#include "engine/graphics/painter.h"
#include "game/effects/buff.h"
#include "game/enemies/enemy_maker.h"

CLASS(Dummy, RGController) {}

namespace {

// Everybody at once. Somebody has to look: ENEMIES_PICTURE=foes.png ENEMIES_AT=3 enemies-tests --gtest_filter=*Picture
TEST_F(Arena, Picture) {
    const char* file = std::getenv("ENEMIES_PICTURE");
    if (!file) GTEST_SKIP() << "nobody wants to look";
    const char *when = std::getenv("ENEMIES_AT"), *only = std::getenv("ENEMIES_ONLY");
    const Ref<Object> eye = Object::Make("camera");
    eye->tag = "MainCamera";
    eye->Add<Camera>()->size = 8;
    for (int x = -15; x < 15; ++x)
        for (int y = -9; y < 9; ++y) Clone(ResourcesUtil::Load("floor_castle_0"), {float(x), float(y)});
    int count = 0;
    for (const std::string& name : Content::Templates()) {
        const Template kind = ResourcesUtil::Load(name);
        if (!name.starts_with(only ? only : "enemy_") || !kind || !kind->Get<RGEController>()) continue;
        // The ninth, with count 8, stands in the second column and row, at -8 and -2.5.
        AddEnemy(name, {float(count % 7) * 4 - 12, float(count / 7) * 4 - 6.5f}, count);
        ++count;
    }
    AddHero({0, -1})->object()->Add<SpriteRenderer>()->sprite = Sprite::Named("char_0_idle");
    Run(when ? std::atof(when) : 1);
    // Each begins .2 seconds after the last, so the picture shows them at six different ages.
    for (int i = 0; i < 6; ++i) {  // marks of those who come next
        Clone(ResourcesUtil::Load("target"), {float(i) * 3 - 8, 4})->Get<TargetEffect>()->SetTarget(ResourcesUtil::Load("enemy_snuffer"));
        Run(.2);
    }
    if (const char* buff = std::getenv("ENEMIES_BUFF"))
        for (const Ref<RGEController>& enemy : FindAllOfType<RGEController>())
            AttachBuff(ResourcesUtil::Load(buff), enemy->object(), true, {});
    Run(.1);
    Screen::Capture(file);
    World::Frame(.02);
}

}  // namespace
