/*
 * Checks that movement looks even at frame rates that don't match the fixed step, and that drawing
 * never alters the simulation. Each watched object carries a renderer that records its world
 * matrix whenever it is painted, and the tests compare these records with the expected speeds or
 * with the object's own position. The expected speeds imply fifty steps a second: .3 units a step
 * is to look like 15 units a second. Painting happens because a capture is requested before each
 * application step.
 */
#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/core/behaviour.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderers.h"
#include "engine/physics/physics.h"

namespace engine {

namespace {

// Writes down where each picture shows it.
class Eyewitness : public Renderer {
public:
    std::vector<Matrix> seen;
    Rect Bounds() const override { return Rect::Around(Position(), {1, 1}); }

private:
    // The matrix is taken in the middle of painting, when it may lie between two steps, and not
    // after the frame, when the object is back at its simulated place.
    void Draw(Brush&) override { seen.push_back(object()->World()); }
};
CLASS(Eyewitness, Renderer) {}

class StepHook : public Behaviour {
public:
    // Must be set before the first step: calling an empty function throws.
    std::function<void()> act;
    void EveryStep() override { act(); }
};
CLASS(StepHook, Behaviour) {}

class Smoothness : public testing::Test {
protected:
    void SetUp() override {
        Options options;
        options.headless = options.silent = true;
        options.width = options.height = 64;
        Application::Start(options);
        LookFromAfar();
    }
    void TearDown() override { Application::Stop(); }
    // Seen from so far that nothing flies out of view and misses its painting. Kept apart from
    // SetUp because a test that clears the world needs a new camera.
    static void LookFromAfar() {
        const Ref<Camera> camera = Object::Make("camera")->Add<Camera>();
        camera->size = 1000;
        camera->dusk = false;
    }
    // An empty parent leaves the object at the top. Objects moved by a hook are made with no
    // velocity.
    static Ref<Object> Flying(Vec2 velocity, Ref<Object> parent = {}) {
        const Ref<Object> made = Object::Make("shot", parent);
        made->Add<Body>()->SetVelocity(velocity);
        made->Add<Eyewitness>();
        return made;
    }
    void Draw(int frames, int a_second) {
        for (int i = 0; i < frames; ++i) {
            Screen::Capture(file);
            Application::Step(1. / a_second);
        }
    }
    // The shortest and the longest way from one picture to the next.
    static Vec2 Strides(const Ref<Object>& thing) {
        const std::vector<Matrix>& seen = thing->Get<Eyewitness>()->seen;
        // With fewer than six pictures this stays as it is, and a check against a real speed then
        // fails.
        Vec2 range{1e9f, 0};
        // Skips the first four strides, while movement is still starting up.
        for (std::size_t i = 5; i < seen.size(); ++i) {
            const float stride = Distance({seen[i].x, seen[i].y}, {seen[i - 1].x, seen[i - 1].y});
            range = {std::min(range.x, stride), std::max(range.y, stride)};
        }
        return range;
    }
    const std::string file = "/dev/null";  // only that it is painted matters
};

TEST_F(Smoothness, WhatFliesWalksOrHangsOnItMovesEvenlyAtEveryFrameRate) {
    for (const int rate : {60, 144}) {
        const Ref<Object> shot = Flying({20, 0}), walker = Flying({3, 4}), hand = Object::Make("hand", walker), thrown = Flying({});
        hand->SetLocalPosition({1, 0});
        hand->Add<Eyewitness>();
        // Each step moves .3 units and turns 20 degrees: at fifty steps, 15 units and 1000 degrees
        // a second.
        thrown->Add<StepHook>()->act = [&] { thrown->Translate({.3f, 0}), thrown->SetAngle(thrown->Angle() + 20); };
        const Ref<Object> wheel = Flying({}), rim = Object::Make("rim", wheel);
        rim->SetLocalPosition({2, 0});
        rim->Add<Eyewitness>();
        wheel->Add<StepHook>()->act = [&] { wheel->SetAngle(wheel->Angle() + 4); };
        Draw(100, rate);
        const auto expect_even = [&](const Ref<Object>& thing, float speed) {
            const Vec2 strides = Strides(thing);
            // If the shortest and the longest stride both match, so does every one between. At 144
            // pictures a second the shot must move 20 / 144 = .139 each time; shown only at its
            // steps, it would move by 0 or by .4.
            EXPECT_NEAR(strides.x, speed / float(rate), 1e-3f) << thing->name << " at " << rate;
            EXPECT_NEAR(strides.y, speed / float(rate), 1e-3f) << thing->name << " at " << rate;
        };
        expect_even(shot, 20);
        expect_even(walker, 5);
        expect_even(hand, 5);
        expect_even(thrown, 15);
        // Radius times angle: 4 degrees a step are 200 a second, so a rim 2 units out runs about
        // 6.98 units a second.
        expect_even(rim, 2 * 200 * pi / 180);
        const std::vector<Matrix>& turns = thrown->Get<Eyewitness>()->seen;
        for (std::size_t i = 5; i < turns.size(); ++i) {
            // The first column of the matrix points along the object's own x axis. The object
            // turns round several times, so a plain difference of angles would jump by 360.
            const float turned = DeltaAngle(Vec2{turns[i - 1].a, turns[i - 1].b}.Angle(), Vec2{turns[i].a, turns[i].b}.Angle());
            EXPECT_NEAR(turned, 1000.f / float(rate), .05f);
        }
        // The hooks hold references to this round's local variables, so their objects must go
        // before the round ends.
        for (const Ref<Object>& each : {shot, walker, thrown, wheel}) DestroyNow(each);
    }
}

TEST_F(Smoothness, AnArrowThatSticksInAWalkerStaysWhereItIs) {
    const Ref<Object> walker = Flying({3, 0}), arrow = Flying({20, 0});
    arrow->SetPosition({-5, 0});
    Draw(20, 144);
    arrow->Get<Body>()->SetVelocity({});
    arrow->SetParent(walker);
    const Vec2 stuck = arrow->LocalPosition();
    Draw(300, 144);
    // Exactly equal: 300 paintings under a moving parent may not let the local position drift by
    // even a rounding error.
    EXPECT_EQ(arrow->LocalPosition(), stuck);
    // Both are from the same last picture. The next Draw adds to these lists and may move them, so
    // the references are used before it.
    const Matrix &on = walker->Get<Eyewitness>()->seen.back(), &in = arrow->Get<Eyewitness>()->seen.back();
    EXPECT_NEAR(in.x - on.x, stuck.x, 1e-4f);
    walker->Get<Body>()->SetVelocity({});
    Draw(10, 144);
    // Ten frames at 144 a second cover three steps, enough for the picture to catch up with a
    // walker that has stopped.
    EXPECT_EQ(arrow->Get<Eyewitness>()->seen.back().x, arrow->Position().x);
}

TEST_F(Smoothness, WhatIsPutSomewhereIsSeenThere) {
    const Ref<Object> shot = Flying({20, 0}), leaper = Flying({});
    leaper->SetPosition({30, 0});
    // Unlike Translate in the first test, SetPosition is a leap and mustn't be smoothed: anything
    // between -30 and 30 in the record would be a place it never was.
    leaper->Add<StepHook>()->act = [&] { leaper->SetPosition({leaper->Position().x > 0 ? -30.f : 30.f, 0}); };
    Draw(40, 144);
    for (const Matrix& at : leaper->Get<Eyewitness>()->seen) EXPECT_EQ(std::abs(at.x), 30);
    // Back from the pool: it comes out of the muzzle, not from where it ended.
    shot->SetActive(false);
    shot->SetPosition({1, 1});
    shot->SetActive(true);
    shot->Get<Eyewitness>()->seen.clear();
    // A thousandth of a second is much shorter than a step of .02, so the very first picture must
    // show the new place exactly.
    Draw(1, 1000);
    EXPECT_EQ(shot->Get<Eyewitness>()->seen.back().x, 1);
    EXPECT_EQ(shot->Get<Eyewitness>()->seen.back().y, 1);
}

// Plays the same scene with and without painting and compares every matrix after every frame, bit
// for bit. Spin, a moving child and an inactive grandchild are included, because each gets its
// place in the world through its parents.
TEST_F(Smoothness, PicturesLeaveNoTrace) {
    const auto play = [&](bool drawn) {
        // Each run starts from an empty world, so it doesn't matter which of the two is evaluated
        // first.
        World::Clear();
        LookFromAfar();
        const Ref<Object> carrier = Flying({3, 1}), carried = Flying({1, 0}, carrier), off = Object::Make("off", carried);
        carrier->SetAngle(33);
        carrier->Get<Body>()->SetSpin(50);
        carried->SetLocalPosition({.3f, .7f});
        off->SetActive(false);
        std::vector<float> places;
        for (int i = 0; i < 200; ++i) {
            if (drawn) Screen::Capture(file);
            Application::Step(1. / 128);
            for (const Ref<Object>& each : {carrier, carried, off}) {
                const Matrix& m = each->World();
                places.insert(places.end(), {m.a, m.b, m.c, m.d, m.x, m.y});
            }
        }
        return places;
    };
    EXPECT_EQ(play(true), play(false));
}

}  // namespace

}  // namespace engine
