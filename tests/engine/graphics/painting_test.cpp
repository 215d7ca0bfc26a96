/*
 * Draws small scenes into a 128 by 128 picture without a window, reads the picture back from a
 * file and compares single pixels with the colours expected there. The fixture starts and stops
 * the application around each test; Put adds a coloured square, Look steps the application once
 * and loads the result, and At reads it by place in the world. At shows only what the latest Look
 * saw, so a change to the scene needs another Look. The two plain tests at namespace level check
 * sprite lookup and camera following without any picture, and the last test draws through SDL's
 * offscreen driver instead.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/app/application.h"
#include "engine/app/window.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/graphics_state.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/renderers.h"

namespace engine {

namespace {

// Writes four bytes a pixel: the shifts 16, 8 and 0 pick out red, green and blue, and -1 stands
// for a full alpha. So 0xff8000 becomes 255, 128, 0, 255. The default 16 by 16 pixels make a
// square one unit wide.
Sprite Plain(std::uint32_t rgb, int w = 16, int h = 16) {
    Texture::Pixels pixels;
    for (int i = 0; i < w * h; ++i)
        for (int shift : {16, 8, 0, -1}) pixels.push_back(shift < 0 ? 255 : std::uint8_t(rgb >> shift));
    SpriteInfo info;
    info.texture = MakeTexture(w, h, pixels.data());
    return Sprite::Make("plain", info);
}

// Eight units square at sixteen pixels each, seen from the middle: what the test puts at (x, y) lies at pixel (16 x, 16 y) from below.
class Painting : public testing::Test {
protected:
    void SetUp() override {
        Options options;
        options.headless = options.silent = true;
        options.width = options.height = 128;
        // Layers are named from the lowest to the highest, and the second argument is the one a
        // renderer gets unless told otherwise.
        SetSortingLayers({"Floor", "Default", "Effect"}, "Default");
        Application::Start(options);
        const Ref<Object> eye = Object::Make("camera");
        eye->SetPosition({4, 4});
        camera = eye->Add<Camera>();
        // The size is half the height seen: 4 gives 8 units over 128 pixels, sixteen a unit. With
        // the eye at (4, 4) the view runs from 0 to 8 both ways, which At relies on.
        camera->size = 4;
        // Dusk would tint the picture, and the tests compare exact colours.
        camera->dusk = false;
        camera->background = Colour::black;
    }
    void TearDown() override {
        Application::Stop();
        // Some tests never take a picture; removing a file that isn't there is no error.
        std::filesystem::remove(file);
    }

    // The square's lower left corner lies at (x, y), so it covers x to x + 1 and y to y + 1. The
    // renderer is handed back for the test to change before it looks.
    Ref<SpriteRenderer> Put(std::uint32_t rgb, float x, float y) {
        const Ref<Object> object = Object::Make("thing");
        object->SetPosition({x, y});
        const Ref<SpriteRenderer> r = object->Add<SpriteRenderer>();
        r->sprite = Plain(rgb);
        return r;
    }
    // The capture has to be asked for before the step that paints it. This returns void because
    // the ASSERT macros leave a function without a value.
    void Look() {
        Screen::Capture(file);
        Application::Step();
        const auto picture = LoadTexture(file);
        ASSERT_TRUE(picture);
        ASSERT_EQ(picture->width, 128);
        seen = picture->Read();
    }
    // Rows are stored from the top, so y is turned over: (1.5, 1.5) is column 24 of row 127 - 24 =
    // 103, byte (103 * 128 + 24) * 4 = 52832. Both coordinates must be at least 0 and below 8.
    // Alpha is left out of the result.
    std::uint32_t At(float x, float y) const {
        const std::size_t i = (std::size_t(127 - int(y * 16)) * 128 + std::size_t(x * 16)) * 4;
        return std::uint32_t(seen[i] << 16 | seen[i + 1] << 8 | seen[i + 2]);
    }

    Ref<Camera> camera;
    Texture::Pixels seen;
    // The process number keeps test processes running side by side from writing over each other's
    // picture.
    const std::string file = (std::filesystem::temp_directory_path() / ("painting" + std::to_string(getpid()) + ".png")).string();
};

TEST_F(Painting, WordsLieOverEverythingUnlessTheyAreOnTheFloor) {
    Put(0xff0000, 4, 4);
    const Ref<TextRenderer> words = Object::Make("words")->Add<TextRenderer>();
    words->object()->SetPosition({4, 4});
    words->text = "HHH", words->size = 2;
    const auto seen_red = [&] {
        Look();
        int red = 0;
        // Thirteen samples, a pixel apart, along one row through the lower part of the letters.
        // The square begins at 4, so only the last six, from about 4.04 on, can be red at all; a
        // letter in front makes that fewer.
        for (float x = 3.6f; x < 4.4f; x += 1 / 16.f) red += At(x, 4.1f) == 0xff0000;
        return red;
    };
    const int over = seen_red();
    words->SetSortingLayer("Floor");
    const int on_the_floor = seen_red();
    // Without any words the count is the full one. Words on the floor must reach the same count,
    // since the square hides them there.
    words->text.clear();
    EXPECT_EQ(on_the_floor, seen_red());
    EXPECT_LT(over, on_the_floor);
}

TEST_F(Painting, WhatStandsLowerLiesOnTopWithinItsOrderAndLayer) {
    Put(0xff0000, 1, 1);
    Put(0x00ff00, 1, 1.5f);  // behind the red one
    // Blue stands lower and would win if the orders were equal; yellow's higher order has to beat
    // that.
    Put(0x0000ff, 4, 1)->order = 0;
    Put(0xffff00, 4, 1.5f)->order = 1;
    Put(0xff00ff, 6, 1)->order = 9;
    // The layer counts before the order: cyan has no order set and stands higher, yet must cover
    // magenta with its order of 9.
    Put(0x00ffff, 6, 1.5f)->SetSortingLayer("Effect");
    // Put exactly over the red square, so that it would show if an inactive object were painted.
    const Ref<SpriteRenderer> hidden = Put(0xffffff, 1, 1);
    hidden->object()->SetActive(false);
    Look();
    // Red covers heights 1 to 2 and green 1.5 to 2.5. Both lie at 1.75, where red must win; at
    // 2.25 there is only green.
    EXPECT_EQ(At(1.5f, 1.75f), 0xff0000u);
    EXPECT_EQ(At(1.5f, 2.25f), 0x00ff00u);
    EXPECT_EQ(At(4.5f, 1.75f), 0xffff00u);
    EXPECT_EQ(At(6.5f, 1.75f), 0x00ffffu);
    EXPECT_EQ(At(3, 5), 0u);
    // Six squares are visible, each with a texture of its own, so they have to be gathered into
    // shared draw calls to stay within two.
    EXPECT_LE(Painter::DrawCalls(), 2);

    GraphicsState::Now()->slow = true;  // machines without a card take a shorter way to the same picture
    // A copy, because the next Look replaces what was seen.
    const Texture::Pixels sharp = seen;
    Look();
    EXPECT_EQ(seen, sharp);
}

// All five renderers start from the same named material. Switching a keyword on one of them must
// leave the others, and the named material itself, as they were.
TEST_F(Painting, MaterialsChangeOneAlone) {
    const Ref<SpriteRenderer> a = Put(0xff0000, 1, 1), b = Put(0xff0000, 3, 1), c = Put(0xff0000, 5, 1), d = Put(0x00ff00, 1, 4),
                              e = Put(0xff0000, 4, 4);
    for (const Ref<SpriteRenderer>& r : {a, b, c, d, e}) r->material = Material::Named("normal");
    a->material.Switch("HIT_ON", true);
    b->material.Switch("GRAY_ON", true);
    // Half of 255 over the black background gives 128, the 0x80 expected below.
    d->colour.a = .5f;
    e->material.Switch("OUTLINE_ON", true);
    Look();
    EXPECT_EQ(At(1.5f, 1.5f), 0xffffffu);
    // Dividing a grey by 0x10101 gives its single byte: 0x4c4c4c gives 0x4c, the same as its
    // lowest byte. Pure red would give 254 against 0. Black would pass too, so the next check
    // rules it out.
    EXPECT_EQ(At(3.5f, 1.5f) / 0x10101, At(3.5f, 1.5f) & 255);
    EXPECT_GT(At(3.5f, 1.5f), 0u);
    EXPECT_EQ(At(5.5f, 1.5f), 0xff0000u);
    EXPECT_EQ(At(1.5f, 4.5f), 0x008000u);
    EXPECT_EQ(At(3.97f, 4.5f), 0xffffffu);  // one pixel around it
    // The square begins at pixel 64. 3.97 falls on pixel 63, the outline, and 3.9 on pixel 62,
    // which must still be background.
    EXPECT_EQ(At(3.9f, 4.5f), 0u);
    EXPECT_FALSE(Material::Named("normal").IsOn("HIT_ON"));

    a->material.Switch("HIT_ON", false);
    Look();
    EXPECT_EQ(At(1.5f, 1.5f), 0xff0000u);
}

TEST_F(Painting, FlipsMasksAndTiles) {
    Texture::Pixels halves;
    // In each row of four, the first two pixels are red and the last two blue.
    for (int i = 0; i < 16; ++i)
        for (int value : {i % 4 < 2 ? 255 : 0, 0, i % 4 < 2 ? 0 : 255, 255}) halves.push_back(std::uint8_t(value));
    SpriteInfo info;
    info.texture = MakeTexture(4, 4, halves.data());
    // The pivot counts in pixels: the middle of the lower edge. At x = 1 the picture reaches from
    // .875 to 1.125, and mirroring keeps it in place while its halves change sides.
    info.pivot = {2, 0};
    const Sprite picture = Sprite::Make("halves", info);  // red and blue, a quarter of a unit wide

    const Ref<SpriteRenderer> plain = Put(0, 1, 1), flipped = Put(0, 2, 1), turned = Put(0, 3, 1);
    for (const Ref<SpriteRenderer>& r : {plain, flipped, turned}) r->sprite = picture;
    flipped->flip_x = true;
    // The object is mirrored here rather than the renderer; both ways must put blue on the left.
    turned->object()->SetLocalFlip(true);

    const Ref<SpriteRenderer> floor = Put(0x00ff00, 1, 3);
    floor->tiled = true;
    // Two and a half copies of a one unit sprite, from x = 1 to 3.5, so 3.4 is green and 3.6 is
    // background.
    floor->size = {2.5f, 1};

    const Ref<Object> hole = Object::Make("mask");
    hole->SetPosition({5, 5});
    hole->Add<SpriteMask>()->sprite = Plain(0xffffff);
    // The mask covers 5 to 6 both ways. Mask 1 shows a sprite only inside it and 2 only outside.
    // Both squares reach from 5.5 to 6.5 across and so stick out on the right.
    for (int mask : {1, 2}) {
        const Ref<SpriteRenderer> r = Put(mask == 1 ? 0xff0000 : 0x0000ff, 5.5f, mask == 1 ? 5 : 5.5f);
        r->mask = mask;
    }
    Look();
    EXPECT_EQ(At(.9f, 1.1f), 0xff0000u);
    EXPECT_EQ(At(1.1f, 1.1f), 0x0000ffu);
    EXPECT_EQ(At(1.9f, 1.1f), 0x0000ffu);
    EXPECT_EQ(At(2.9f, 1.1f), 0x0000ffu);
    EXPECT_EQ(At(3.4f, 3.5f), 0x00ff00u);
    EXPECT_EQ(At(3.6f, 3.5f), 0u);
    EXPECT_EQ(At(5.7f, 5.2f), 0xff0000u);  // inside the mask
    // Red is cut off here, and blue only begins at a height of 5.5.
    EXPECT_EQ(At(6.2f, 5.2f), 0u);
    EXPECT_EQ(At(5.7f, 5.7f), 0xff0000u);
    EXPECT_EQ(At(6.2f, 5.7f), 0x0000ffu);  // outside
}

TEST_F(Painting, LampsWarmStoneButNotTheLiving) {
    camera->dusk = true;
    // Twice the size shows 16 units, from -4 to 12, at eight pixels each. The cells from -8 to 15
    // fill that view with some to spare.
    camera->size = 8;  // the evening darkens the screen's edge
    const Ref<TileMap> floor = Object::Make("floor")->Add<TileMap>();
    const Sprite stone = Plain(0x404040);
    for (int x = -8; x < 16; ++x)
        for (int y = -8; y < 16; ++y) floor->Set(x, y, stone);
    floor->lit = 1;
    floor->sorting_layer = "Floor";
    Clone(floor->object());  // a clone has its cells, too
    // With the original gone, the floor in the picture can only come from the clone.
    DestroyNow(floor->object());
    // The same grey as the stone, but not lit. Scaled to two units it covers 4 to 6, so (5, 5)
    // lies on it and (3, 4.5) on the bare floor.
    Put(0x404040, 4, 4)->object()->SetLocalScale(Vec2{2, 2});
    Look();
    auto brightness = [&](float x, float y) {  // of a place in the world, now that the camera sees twice as much
        // At still reckons sixteen pixels a unit from 0. The place 3 is really at pixel (3 + 4) *
        // 8 = 56, which At finds at 3.5.
        const std::uint32_t c = At((x + 4) / 2, (y + 4) / 2);
        return int(c >> 16) + int(c >> 8 & 255) + int(c & 255);
    };
    const int dark = brightness(3, 4.5f), living = brightness(5, 5);
    const Ref<Lamp> lamp = Object::Make("lamp")->Add<Lamp>();
    lamp->object()->SetPosition({4, 4});
    lamp->colour = Colour::clear;
    Look();
    // More than half as bright again: a floor that summed to 60 must now be above 90.
    EXPECT_GT(brightness(3, 4.5f), dark * 3 / 2);
    EXPECT_EQ(brightness(5, 5), living);
}

TEST_F(Painting, CamerasDrawOnTexturesAndTheGlassLiesAbove) {
    // Far outside the main camera's view, so red can reach the picture only by way of the other
    // camera's texture.
    Put(0xff0000, 20, 20);
    const Ref<Camera> other = Object::Make("other")->Add<Camera>();
    other->object()->SetPosition({20.5f, 20.5f});
    // Half a unit up and down from (20.5, 20.5) is exactly the red square, so it fills the whole
    // target.
    other->size = .5f, other->dusk = false;
    other->target = MakeTarget(16, 16);
    SpriteInfo info;
    info.texture = other->target;
    Put(0, 1, 1)->sprite = Sprite::Make("screen", info);
    // Static, so that the lambda can read it without a capture and so that it outlives the test,
    // should the callback be called later.
    static bool draws = true;
    Painter::OnGlass([](Brush& brush) {
        if (!draws) return;
        // The glass is measured in pixels from below. The band is as wide as the screen, but the
        // clip keeps only columns 64 to 95: (5, 6.5) is pixel (80, 104) and green, while 3.9 falls
        // on column 62 and stays black.
        brush.PushClip({64, 0, 32, 128});
        brush.Paint(Rect{0, 100, 128, 10}, Colour::green);
        brush.PopClip();
    });
    Look();
    draws = false;
    EXPECT_EQ(At(1.5f, 1.5f), 0xff0000u);
    EXPECT_EQ(At(5, 6.5f), 0x00ff00u);
    EXPECT_EQ(At(3.9f, 6.5f), 0u);
    EXPECT_EQ(other->target->Read()[0], 255);
}

// Textures are made and particles live out their time without a single capture, and none of it may
// open a window.
TEST_F(Painting, NothingTouchesTheCardUnlessSomebodyLooks) {
    const Ref<Particles> sparks = Put(0xff0000, 1, 1)->object()->Add<Particles>();
    sparks->burst = 5, sparks->duration = .1f, sparks->life = .3f;
    sparks->Play();
    EXPECT_TRUE(sparks->Alive());
    Application::Run(1);
    EXPECT_FALSE(sparks->Alive());
    EXPECT_FALSE(Window::IsOpen());
}

}  // namespace

// Names that differ only in the number after the dot are frames of one picture: Frames gathers
// them, and Named with the bare name gives the first. An area of 32 by 16 pixels measures 2 by 1
// units.
TEST(Pictures, AreFoundByNameAndMissedOnce) {
    for (const char* name : {"tests_knight.0", "tests_knight.1", "tests_knight.2", "tests_gun"}) {
        SpriteInfo info;
        info.name = name;
        info.area = {0, 0, 32, 16};
        info.marks = {{"muzzle", {1, .5f}}};
        RegisterSprite(info);
    }
    EXPECT_EQ(Sprite::Frames("tests_knight").size(), 3u);
    EXPECT_EQ(Sprite::Frames("tests_gun").size(), 1u);
    EXPECT_EQ(Sprite::Named("tests_knight"), Sprite::Frames("tests_knight")[0]);
    EXPECT_EQ(Sprite::Named("tests_gun").Size(), (Vec2{2, 1}));
    EXPECT_EQ(Sprite::Named("tests_gun").Mark("muzzle"), (Vec2{1, .5f}));

    int said = 0;
    // Counts the lines that mention the missing name. Two lookups fail, but only one line may be
    // logged. The listener refers to a local variable and must be taken off before the test ends.
    const int listener = OnLog([&](LogKind, std::string_view text) { said += text.find("tests_nobody") != text.npos; });
    EXPECT_FALSE(Sprite::Named("tests_nobody"));
    EXPECT_TRUE(Sprite::Frames("tests_nobody").empty());
    EXPECT_EQ(said, 1);
    OffLog(listener);
}

TEST(CameraFollow, KeepsBetweenItsTargetsAndWithinBounds) {
    World::Clear();
    const Ref<Object> eye = Object::Make("camera"), hero = Object::Make("hero"), enemy = Object::Make("enemy");
    const Ref<Camera> camera = eye->Add<Camera>();
    const Ref<CameraFollow> follow = eye->Add<CameraFollow>();
    hero->SetPosition({10, 0});
    enemy->SetPosition({20, 0});
    follow->AddTarget(hero, 3);
    follow->AddTarget(enemy, 1);
    follow->Jump();
    // The weighted middle of the targets: (10 * 3 + 20 * 1) / 4 = 12.5.
    EXPECT_NEAR(eye->Position().x, 12.5f, .001f);

    const Vec2 screen = camera->WorldToScreen(hero->Position());
    EXPECT_NEAR(camera->ScreenToWorld(screen).x, 10, .001f);
    EXPECT_NEAR(camera->WorldToScreen(eye->Position()).y, float(Screen::Height()) / 2, .01f);

    // Left, bottom, width and height, so the right edge is at -100 + 100 = 0. The eye is held back
    // until the right side of its view touches that edge.
    follow->bounds = {-100, -100, 100, 200};
    follow->Jump();
    EXPECT_NEAR(eye->Position().x + camera->View().w / 2, 0, .001f);

    // Empty bounds mean no bounds; with the old ones the eye couldn't come back to 0.
    follow->bounds = {};
    DestroyNow(enemy);
    hero->SetPosition({0, 0});
    // Without Jump the eye needs time to arrive, here two seconds. A destroyed target must no
    // longer count: the enemy's old place would hold the eye at (0 * 3 + 20 * 1) / 4 = 5.
    for (int i = 0; i < 120; ++i) World::Frame(1. / 60);
    EXPECT_NEAR(eye->Position().x, 0, .01f);
    follow->Shake(1, .2f);
    World::Frame(1. / 60);
    EXPECT_GT(eye->Position().Length(), .05f);
    // Long enough for the shaking to die away, after which the eye must be back in place.
    for (int i = 0; i < 120; ++i) World::Frame(1. / 60);
    EXPECT_NEAR(eye->Position().Length(), 0, .01f);
    World::Clear();
}

// Once the rehearsal is over, drawing any of these kinds of things must make nothing new: the
// count of things made is noted first and compared after a varied scene.
TEST_F(Painting, EveryShaderIsReadyBeforeAFightNeedsIt) {
    Application::Stop();
    // The last argument keeps a driver that the environment already names.
    setenv("SDL_VIDEODRIVER", "offscreen", false);
    Options options;
    options.silent = true;
    options.width = options.height = 128;
    options.files = (std::filesystem::temp_directory_path() / ("rehearsal" + std::to_string(getpid()))).string();
    Application::Start(options);
    const Sprite picture = Plain(0xff0000);
    // The list is shared beyond this test, so the entry is taken off again at the end.
    Painter::Expected().push_back(picture->texture);
    const Ref<Camera> eye = Object::Make("camera")->Add<Camera>();
    eye->size = 4;
    // The graphics state may not exist at first, so it is tested before it is asked. A hundred
    // steps are the limit, so a rehearsal that never ends fails the test instead of hanging it.
    for (int frame = 0; frame < 100 && !(GraphicsState::Now() && GraphicsState::Now()->Rehearsed()); ++frame) Application::Step(.1);
    ASSERT_TRUE(GraphicsState::Now()->Rehearsed());
    const int made = GraphicsState::Now()->made;

    for (int mask : {0, 1, 2}) {
        const Ref<SpriteRenderer> thing = Object::Make("thing")->Add<SpriteRenderer>();
        thing->sprite = picture;
        thing->mask = mask;
        thing->shadow = thing->glow = thing->lit = 1;
    }
    Object::Make("mask")->Add<SpriteMask>()->sprite = picture;
    Object::Make("lamp")->Add<Lamp>();
    Object::Make("name")->Add<TextRenderer>()->text = "name";
    // Each of the three mask settings is drawn with dusk and without, six combinations in all.
    for (const bool dusk : {true, false}) {
        eye->dusk = dusk;
        Application::Step(.1);
        // Proves that the scene was really painted; otherwise an unchanged count would mean
        // nothing.
        EXPECT_GT(Painter::DrawCalls(), 3);
    }
    EXPECT_EQ(GraphicsState::Now()->made, made);
    Painter::Expected().pop_back();
    std::filesystem::remove_all(options.files);
}

}  // namespace engine
