// One bullet becomes a fan.
#include "gallery.h"
#include "game/bullets/areas/bursts.h"
#include "game/bullets/bomb.h"
#include "game/bullets/flight/guard_ring.h"
#include "game/bullets/simple_bullets.h"
#include "game/bullets/split/bullet_split.h"
#include "game/effects/beams/laser.h"

namespace {

constexpr BulletSplitConfig in_three{.count = 2, .angle = 15, .scaleFactor = .8f, .damageFactor = .5f};

class Split : public Gallery {
protected:
    // The original first.
    static std::vector<Ref<Object>> InThree(const Ref<Object>& bullet) {
        // Splits a bullet directly, without a weapon. SplitBullet answers the new copies alone, so
        // the original is put in front and index 0 means the original throughout.
        DefaultWeaponBulletSpliter spliter;
        spliter.splitConfigGetter = [] { return in_three; };
        std::vector<Ref<Object>> fan = spliter.SplitBullet(bullet);
        fan.insert(fan.begin(), bullet);
        return fan;
    }
    static void Attack(const Ref<RGWeapon>& weapon, double held = .1) {
        weapon->SetAttack(true, true);
        Run(held);
        weapon->SetAttack(false, true);
    }
    // The first weapon whose template carries the named component, or an empty reference if there
    // is none.
    static Ref<RGWeapon> HoldOneWith(const char* name) {
        for (const std::string& weapon : Content::Templates())
            if (weapon.starts_with("weapon_") && Content::FindTemplate(weapon)->Get(name)) return Hold(weapon);
        return {};
    }
};

TEST_F(Split, EachKindFansOutWeakensAndAppearsInItsOwnWay) {
    struct Case {
        const char* shot;
        std::vector<int> angles;
        Vec2 scale;
        std::vector<float> delays;  // seconds
        float facing = 1;
    };
    // Angles, scales and delays are listed with the original first. It doesn't stay in the middle:
    // fired at 90 with a step of 15 it turns to 75, and the copies take 90 and 105. A strike
    // spreads by twice the step, 60 to 120. The ray and the beam get thinner but not shorter, and
    // the falling fireballs keep their angle and come one after another.
    const Case cases[] = {
        {"bullet_bolt", {75, 90, 105}, {.8f, .8f}, {0, 0, 0}}, {"bullet_growing", {75, 90, 105}, {1, 1}, {0, 0, 0}},
        {"strike", {60, 90, 120}, {1, 1}, {.15f, .1f, .05f}},  {"strike", {60, 90, 120}, {-1, 1}, {0, .05f, .1f}, -1},
        {"strike_thrust", {75, 90, 105}, {1, 1}, {0, 0, 0}},   {"ray", {75, 90, 105}, {1, .8f}, {0, 0, 0}},
        {"beam", {75, 90, 105}, {1, .8f}, {0, 0, 0}},          {"fireball_falls", {90, 90, 90}, {.75f, .75f}, {0, .04f, .06f}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.shot);
        Clear();
        const Ref<Object> original = Fire(c.shot, {.damage = 5, .angle = 90});
        // Has to happen before the split, since a mirrored strike appears in the opposite order:
        // the original comes first instead of last.
        original->SetLocalScale({c.facing, 1});
        const std::vector<Ref<Object>> fan = InThree(original);
        // -1 marks a shot that hasn't been seen active yet.
        std::vector<float> appeared(3, -1);
        for (int i = 0; i < 3; ++i) {
            EXPECT_NEAR(fan[i]->Angle(), c.angles[i], .01);
            EXPECT_NEAR(Distance(fan[i]->LocalScale(), c.scale), 0, .001);
            // 5 * .5 is 2.5, and the fraction is cut off. The original is weakened like its
            // copies.
            EXPECT_EQ(fan[i]->Get<DamageCarrier>()->damageInfo.damage, 2);
            if (const Ref<RGBullet> shot = fan[i]->Get<RGBullet>()) { EXPECT_NEAR(shot->rigid2d->Velocity().Angle(), c.angles[i], .01); }
            if (const Ref<RGLaser> beam = fan[i]->Get<RGLaser>()) { EXPECT_EQ(beam->isSplitted, i > 0); }
        }
        // The state is looked at before each step, so a shot active at once counts as 0. Steps of
        // .01 explain the tolerance of about two frames below.
        for (int frame = 0; frame < 20; ++frame, World::Frame(.01))
            for (int i = 0; i < 3; ++i)
                if (appeared[i] < 0 && fan[i]->Active()) appeared[i] = float(frame) * .01f;
        for (int i = 0; i < 3; ++i) EXPECT_NEAR(appeared[i], c.delays[i], .021);
    }
}

TEST_F(Split, CopiesOfBombsAndFlashesAreWeakenedTwice) {
    const Ref<Dummy> dummy = AddDummy({});
    Fireproof(dummy);
    const Ref<Object> bomb = Clone(ResourcesUtil::Load("floor_bomb"));
    bomb->Get<BulletBoom>()->UpdateInfo(BulletInfo().SetSourceObject(shooter), DamageInfo().SetDamage(10).SetCamp(1));
    InThree(bomb);
    Run(1.7);
    // The original deals 10 * .5 = 5. The copies are halved once more, 2.5, and cut to 2. The
    // exchange also empties the list.
    EXPECT_EQ(std::exchange(dummy->felt.hurts, {}), (Hurts{5, 2, 2}));

    Clear();
    const Ref<Dummy> sitter = AddDummy({5, 0});
    InThree(Fire("bullet_flash", {.damage = 10}))[0]->Get<BulletFullScreen>()->OnAttack();
    Run(.3);
    ASSERT_EQ(sitter->felt.hurts, (Hurts{5, 2, 2}));
    // From the first flash to the third it takes .2 seconds.
    EXPECT_NEAR(sitter->wounds[2].time - sitter->wounds[0].time, .2, .03);
}

TEST_F(Split, LeavesNothingOnAShotThatComesFromThePoolAgain) {
    const Ref<Bullet03> shot = InThree(Fire("bullet_growing"))[0]->Get<Bullet03>();
    EXPECT_FLOAT_EQ(shot->max_size, 1.4f * .8f);
    // Long enough for the shot to end and go back to the pool; the ASSERT makes sure that the next
    // one fired is the same object.
    Run(3);
    ASSERT_TRUE(Fire("bullet_growing") == shot->object());
    EXPECT_FLOAT_EQ(shot->max_size, 1.4f);
    EXPECT_FLOAT_EQ(shot->max_time, 1.2f);
    EXPECT_EQ(shot->damage, 4);
}

TEST_F(Split, LastsFromItsStartToItsEndAndCantBeBegunOrEndedTwice) {
    const Ref<RGWeapon> gun = Hold("weapon_000");
    BulletSpliter spliter;
    // Ending what was never begun throws, and so does a second start while the first still runs.
    EXPECT_THROW(spliter.EndSplitBullet(), std::logic_error);
    spliter.StartSplitBullet(gun, [] { return in_three; });
    EXPECT_THROW(spliter.StartSplitBullet(gun, {}), std::logic_error);
    Attack(gun);
    EXPECT_EQ(FindAllOfType<RGBullet>().size(), 3u);
    spliter.EndSplitBullet();
    Run(.5);
    Attack(gun);
    // The three from the first attack are still in flight, and the gun adds one.
    EXPECT_EQ(FindAllOfType<RGBullet>().size(), 4u);
    // No weapon is not an error: the split begins, but in a state of its own that says there is
    // nothing to split.
    spliter.StartSplitBullet({}, {});
    EXPECT_EQ(spliter.state, BulletSpliter::State::NoWeaponSpliter);
}

TEST_F(Split, ABowsArrowSplitsWhenItIsLetGo) {
    const Ref<RGWeapon> bow = Hold("weapon_023");
    BulletSpliter spliter;
    spliter.StartSplitBullet(bow, [] { return in_three; });
    bow->SetAttack(true, true);
    Run(.5);
    // While the bow is drawn there is a single arrow; the split waits for the release.
    EXPECT_EQ(FindAllOfType<RGBullet>().size(), 1u);
    bow->SetAttack(false, true);
    Run(.1);
    const std::vector<Ref<RGBullet>> arrows = FindAllOfType<RGBullet>();
    ASSERT_EQ(arrows.size(), 3u);
    for (const Ref<RGBullet>& arrow : arrows) EXPECT_GT(arrow->Position().x, 1.5f);
}

TEST_F(Split, AStaffsRingHasMoreBallsUntilTheSplitEnds) {
    const Ref<RGWeapon> staff = HoldOneWith("StaffFollowBulletSpliter");
    ASSERT_TRUE(staff);
    BulletSpliter spliter;
    // For a ring the count of 3 means two more balls, not three.
    spliter.StartSplitBullet(staff, [] { return BulletSplitConfig{.count = 3, .damageFactor = .5f}; });
    Attack(staff, .6);
    const Ref<BulletFollow> ring = FindOfType<BulletFollow>();
    const int own = staff->bullet()->ChildCount();
    EXPECT_EQ(ring->object()->ChildCount(), own + 2);
    EXPECT_LT(ring->b()->Get<RGBulletTrigger>()->damage, staff->atk());
    spliter.EndSplitBullet();
    // The ring already out is changed back at once, without a new attack: the extra balls go, and
    // the damage is the staff's own again.
    EXPECT_EQ(ring->object()->ChildCount(), own);
    EXPECT_EQ(ring->b()->Get<RGBulletTrigger>()->damage, staff->atk());
}

}  // namespace
