/*
 * Checks places, turns and flips of objects in trees, and the trigonometry underneath. An object
 * keeps a local scale, rotation and position; what it shows to the world follows from these and
 * its parents. The tests change one level and read the result at another, by way of the angle, the
 * position or the whole matrix. Results are compared exactly where quarter turns and small whole
 * numbers allow it, else within a tolerance.
 */
#include "actors.h"
#include "engine/core/random.h"

namespace engine {

namespace {

using PlacementTest = CoreTest;

void ExpectNear(const Matrix& a, const Matrix& b, float by = 1e-3f) {
    EXPECT_NEAR(a.a, b.a, by);
    EXPECT_NEAR(a.b, b.b, by);
    EXPECT_NEAR(a.c, b.c, by);
    EXPECT_NEAR(a.d, b.d, by);
    EXPECT_NEAR(a.x, b.x, by);
    EXPECT_NEAR(a.y, b.y, by);
}

TEST_F(PlacementTest, AngleUnderFlippedParents) {
    const Ref<Object> body = Object::Make("body"), hand = Object::Make("hand", body), gun = Object::Make("gun", hand);
    struct Case {
        Rotation body, hand, gun;
        float angle;
        bool flip;
    };
    // From the top down, each level adds the angle above it to its own, or takes it away if it is
    // flipped itself. The world's flip is set when an odd number of levels is flipped.
    for (const Case& c : {
             Case{{0, false}, {30, false}, {10, false}, 40, false},
             Case{{0, true}, {30, false}, {10, false}, 40, true},
             Case{{20, true}, {30, false}, {10, false}, 60, true},
             Case{{20, false}, {30, true}, {10, false}, 20, true},  // 30 - 20 + 10
             Case{{20, true}, {30, true}, {10, false}, 20, false},
             Case{{20, true}, {30, true}, {10, true}, 0, true},  // 10 - (30 - 20)
             Case{{350, false}, {30, false}, {-40, false}, 340, false},
         }) {
        body->SetLocalRotation(c.body);
        hand->SetLocalRotation(c.hand);
        gun->SetLocalRotation(c.gun);
        EXPECT_NEAR(gun->Angle(), c.angle, 1e-4);
        EXPECT_EQ(gun->WorldRotation().flip, c.flip);
        // A flip mirrors x and leaves y alone.
        EXPECT_NEAR(gun->Right().x, (c.flip ? -1 : 1) * Cos(c.angle), 1e-5);
        EXPECT_NEAR(gun->Right().y, Sin(c.angle), 1e-5);
        const Matrix& m = gun->World();
        EXPECT_NEAR(m.a, gun->Right().x, 1e-5);
        EXPECT_NEAR(m.b, gun->Right().y, 1e-5);
    }
    body->SetLocalRotation({20, true});
    hand->SetLocalRotation({0, false});
    // SetAngle also leaves the gun unflipped in the world. Under a body turned by 20 and flipped,
    // that takes a flip of its own and 70, as 70 - 20 = 50.
    gun->SetAngle(50);
    EXPECT_EQ(gun->LocalRotation(), Rotation(70, true));
    EXPECT_NEAR(gun->Angle(), 50, 1e-4);
    EXPECT_FALSE(gun->WorldRotation().flip);
    gun->SetLocalFlip(false);
    EXPECT_EQ(gun->LocalAngle(), 70);
}

TEST_F(PlacementTest, ReparentingKeepsTheWorldOrTheLocalPlace) {
    Random::Seed(5);
    const auto scatter = [](const Ref<Object>& o) {
        const auto size = [] { return Random::Range(.5f, 2.f) * (Random::Range(0, 2) ? 1 : -1); };
        const float even = size();  // turned and uneven scales together can't be undone
        o->SetLocalScale({even, even * (Random::Range(0, 2) ? 1 : -1)});
        o->SetLocalRotation({Random::Range(0.f, 360.f), Random::Range(0, 2) == 1});
        o->SetLocalPosition({Random::Range(-9.f, 9.f), Random::Range(-9.f, 9.f)});
    };
    for (int i = 0; i < 200; ++i) {
        const Ref<Object> a = Object::Make("a"), b = Object::Make("b", Object::Make("above b"));
        const Ref<Object> o = Object::Make("o", a), tip = Object::Make("tip", o);
        for (const auto& each : {a, b, b->Parent(), o}) scatter(each);
        tip->SetLocalPosition({1, 2});
        const Matrix before = o->World();
        const Vec2 tip_before = tip->Position();
        // Compared by itself, since a flip and a negative scale can give the same matrix.
        const bool flip = o->WorldRotation().flip;
        o->SetParent(b);
        ExpectNear(o->World(), before);
        EXPECT_NEAR(Distance(tip->Position(), tip_before), 0, 1e-3);
        EXPECT_EQ(o->WorldRotation().flip, flip);
        const Vec2 local = o->LocalPosition();
        o->SetParent(nullptr, false);
        EXPECT_EQ(o->Position(), local);
    }
}

TEST_F(PlacementTest, WhoeverMovesTakesAlongWhatIsBelow) {
    const Ref<Object> a = Object::Make("a"), b = Object::Make("b", a), c = Object::Make("c", b);
    c->SetLocalPosition({1, 0});
    a->SetPosition({1, 0});
    EXPECT_EQ(c->Position(), (Vec2{2, 0}));
    a->SetLocalScale(2);
    EXPECT_EQ(c->Position(), (Vec2{3, 0}));
    b->SetAngle(90);
    // (1, 0) turned by 90 degrees is (0, 1), doubled by a's scale (0, 2), and a stands at (1, 0).
    EXPECT_EQ(c->Position(), (Vec2{1, 2}));
    b->SetParent(nullptr, false);
    EXPECT_EQ(c->Position(), (Vec2{0, 1}));
    b->SetPosition({3, 3});
    EXPECT_EQ(c->Position(), (Vec2{3, 4}));
}

TEST(MathTest, TurnsAreExactAtQuartersAndCloseElsewhere) {
    for (int q = -8; q <= 8; ++q) {
        // Rounding takes off the remainder that std::sin leaves at multiples of pi.
        EXPECT_EQ(Sin(q * 90.f), std::round(std::sin(q * M_PI / 2)));
        EXPECT_EQ(Cos(q * 90.f), std::round(std::cos(q * M_PI / 2)));
    }
    for (float a = -720; a < 720; a += .37f) {
        EXPECT_NEAR(Sin(a), std::sin(a * M_PI / 180), 1e-7);
        EXPECT_NEAR(Cos(a), std::cos(a * M_PI / 180), 1e-7);
        EXPECT_NEAR(DeltaAngle(0, Atan2(Sin(a), Cos(a))), DeltaAngle(0, a), 1e-4);
    }
    EXPECT_EQ(Atan2(0, -1), 180);
    EXPECT_EQ(Atan2(-1, 0), -90);
    // Adding 360 to so small a number rounds to 360 itself in a float, which is outside the range
    // and has to become 0.
    EXPECT_EQ(Normalize360(-1e-9f), 0);
}

}  // namespace

}  // namespace engine
