/*
 * Draws each weapon template in a grid over a castle floor, with a pot to shoot at, and saves the
 * picture to the file named in the environment. Without that name the test is skipped.
 */
#include "engine/graphics/camera.h"
#include "engine/graphics/painter.h"
#include "range.h"

namespace {

// All weapons side by side, at work. Somebody has to look: WEAPONS_PICTURE=weapons.png weapons-tests
TEST_F(Range, Picture) {
    const char* file = std::getenv("WEAPONS_PICTURE");
    if (!file) GTEST_SKIP() << "nobody wants to look";
    const Ref<Object> eye = Object::Make("camera");
    eye->tag = "MainCamera";
    const Ref<Camera> camera = eye->Add<Camera>();
    camera->size = 11;
    eye->SetPosition({16, 9.5f});
    for (int x = -4; x < 38; ++x)
        for (int y = -3; y < 23; ++y) Clone(ResourcesUtil::Load("floor_castle_0"), {float(x), float(y)});
    std::vector<Ref<RGWeapon>> weapons;
    for (const std::string& name : Content::Templates()) {
        if (!name.starts_with("weapon_")) continue;
        const int i = int(weapons.size());
        // Four to a row: the sixth weapon, with i = 5, stands at 9, 2.6. Counting the weapons kept
        // so far leaves no gap for a template that gave none.
        const Vec2 at{float(i % 4) * 9, float(i / 4) * 2.6f};
        const Ref<RGWeapon> weapon = Hold(name, at);
        if (!weapon) continue;
        Clone(ResourcesUtil::Load("pot_castle"), at + Vec2{5, -.3f});
        weapon->deviation = 0;
        weapons.push_back(weapon);
    }
    Run(.1);
    for (const Ref<RGWeapon>& weapon : weapons) weapon->SetAttack(true, true);
    const char* when = std::getenv("WEAPONS_AT");
    Run(when ? std::atof(when) : .1);
    Screen::Capture(file);
    World::Frame(.02);
}

}  // namespace
