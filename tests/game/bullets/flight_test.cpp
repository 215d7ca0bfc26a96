// Bullets that steer, arc, circle, reflect, or give birth to others.
#include "gallery.h"
#include "game/bullets/chain_link.h"
#include "game/bullets/flight/bat.h"
#include "game/bullets/flight/delayed_bullets.h"
#include "game/bullets/flight/guard_ring.h"
#include "game/bullets/flight/mage_bolt.h"
#include "game/bullets/flight/missile.h"
#include "game/bullets/flight/parabola.h"
#include "game/bullets/flight/steering.h"
#include "game/bullets/flight/task_bullet.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/effects/blasts/explode.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/weapons/bullet_creators.h"
#include "game/weapons/weapon_item_kinds.h"

namespace {

// Adds to the gallery what only these flights need. Each test starts in the empty world that the
// gallery's set-up leaves, and most loops over cases clear it again, because shots, walls and
// blasts are searched for by name or type and an old one would be counted.
class Flight : public Gallery {
protected:
    // Builds a square ring of unit blocks whose centres lie half away from the middle, so the
    // inner faces are at half - .5: a room of 4 is open up to 3.5. Each corner is covered by two
    // of the four sides and gets two blocks in the same place.
    static void AddRoom(int half, int layer = layer_wall) {
        for (int i = -half; i <= half; ++i)
            for (const Vec2 at : {Vec2(i, half), Vec2(i, -half), Vec2(half, i), Vec2(-half, i)}) AddWall(at, {1, 1}, layer);
    }
    static Vec2 VelocityOf(const Ref<Object>& shot) { return shot->Get<Body>()->Velocity(); }
};

TEST_F(Flight, ATurnIsLimitedAndGoesLeftWhenTheTargetIsStraightBehind) {
    // The eye height is taken off each target beforehand, so that the directions below are exactly
    // the ones that are turned to. The look is to the right, and 15 degrees is the most it may
    // turn.
    const auto turn = [](Vec2 target) { return TurnTowards({}, {1, 0}, target - eye_height, 15); };
    EXPECT_FLOAT_EQ(turn({0, 5}), 15);
    EXPECT_FLOAT_EQ(turn({0, -5}), -15);
    // A target 10 degrees off is within the limit and is reached in full, where 90 degrees was cut
    // to 15.
    EXPECT_NEAR(turn(Direction(10) * 5), 10, .01);
    EXPECT_FLOAT_EQ(turn({-5, 0}), 15);
}

TEST_F(Flight, TheNearestInSightComeFirst) {
    const Ref<Dummy> far = AddDummy({0, 7}), near = AddDummy({-5, 0});
    // At a distance of 4 this one is nearer than both others, but the wall at x = 2 hides it, so
    // it must be missing from the list and not merely come last.
    AddDummy({4, 0});
    AddWall({2, 0});
    EXPECT_EQ(NearestInSight({}, {}, 3), (std::vector{near->object(), far->object()}));
}

TEST_F(Flight, TasksTurnAndSpeedABulletUp) {
    struct Case {
        const char* what;
        std::shared_ptr<BulletTask> task;
        float angle, speed;  // after two seconds
    };
    using enum BulletRunType;
    const auto after_waiting = std::make_shared<BulletTask>();
    // The children run one after the other: 1.5 seconds of waiting leave .5 of the one-second turn
    // when the two seconds are over, so the angle is 10 + 90 / 2 = 55.
    after_waiting->child_task = {std::make_shared<WaitTask>(WaitTaskParam{1.5f}),
                                 std::make_shared<ChangeDirTask>(ChangeDirParam{Relative, 90, 1})};
    // All start at 10 degrees with a speed of 10. Relative adds to the angle, 10 + 90 = 100, while
    // Absolute names the final one. For a speed, Relative spreads 6 over the whole time, but
    // Absolute adds its .1 in every step: fifty steps in a second make 10 + 5 = 15. A duration of
    // 0 must still give the full turn.
    const Case cases[] = {
        {"a turn by", std::make_shared<ChangeDirTask>(ChangeDirParam{Relative, 90, 1.5f}), 100, 10},
        {"a turn to", std::make_shared<ChangeDirTask>(ChangeDirParam{Absolute, 30, 1}), 30, 10},
        {"a turn in no time", std::make_shared<ChangeDirTask>(ChangeDirParam{Relative, 90, 0}), 100, 10},
        {"faster by", std::make_shared<ChangeSpeedTask>(ChangeSpeedParam{Relative, 6, 1}), 10, 16},
        {"faster in every step", std::make_shared<ChangeSpeedTask>(ChangeSpeedParam{Absolute, .1f, 1}), 10, 15},
        {"half a turn after waiting", after_waiting, 55, 10},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<RGTaskBullet> shot = Fire("foe_task_shot", {.angle = 10})->Get<RGTaskBullet>();
        shot->AddTask(c.task);
        shot->SetupTasks();
        Run(2);
        EXPECT_NEAR(shot->rigid2d->Velocity().Angle(), c.angle, 2);
        EXPECT_NEAR(shot->rigid2d->Velocity().Length(), c.speed, .15);
    }
}

TEST_F(Flight, ChildrenLeaveAtTheirAngles) {
    struct Case {
        const char *parent, *child;
        // Seconds from firing to the count, chosen just after the children have left, while they
        // still head where they were sent.
        double moment;
        std::vector<int> headings;
    };
    // The parent flies at 30 degrees. The first kind fans out around that in steps of 22, from 30
    // - 44 to 30 + 44. The second spreads three evenly, 120 apart, and the third six, 60 apart.
    const Case cases[] = {
        {"foe_dividing", "foe_spark", .76, {-14, 8, 30, 52, 74}},
        {"foe_homing_spawner", "foe_spark", .1, {-60, 60, 180}},
        {"foe_seed", "foe_spark", 2.1, {-120, -60, 0, 60, 120, 180}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.parent);
        // All three parents give birth to the same kind, so sparks of the case before would be
        // counted among the headings.
        Clear();
        Fire(c.parent, {.angle = 30});
        Run(c.moment);
        EXPECT_EQ(Headings(c.child), c.headings);
    }
}

TEST_F(Flight, TalentsChangeWhatShotsMakeOfThemselves) {
    struct Case {
        emBuff talent;
        // Run twice for each case, without and with the talent, so a measure has to build
        // everything it needs itself and may keep nothing from one call to the next.
        std::function<float()> measure;
        float without, with;
    };
    const auto link_width = [] {
        const Ref<BulletChain> link = Clone(ResourcesUtil::Load("chain_link_power"))->Get<BulletChain>();
        link->SetTarget(Vec2{0, 4});
        EXPECT_NEAR(Distance(link->tail->Position(), {0, 4}), 0, .01);
        return link->body->LocalScale().y;
    };
    // No time passes between firing and reading, so the arcs have to hurt within the call that
    // fires them. If they don't, at() throws and the test fails instead of reading beyond the
    // list.
    const auto arc_damage = [&] {
        const Ref<Dummy> dummy = AddDummy({0, 2});
        Fire("bullet_arcs");
        return float(dummy->felt.hurts.at(0));
    };
    const auto children = [&] {
        Fire("foe_dividing");
        Run(.8);
        return float(Flying("foe_spark").size());
    };
    // The saw runs to and fro between two walls until it is no longer active, and each change of
    // the sign of its horizontal speed counts as one bounce. It is looked at every .02 seconds,
    // often enough not to miss two turns in a row. The first flight is to the right, so that is
    // where the count starts.
    const auto bounces = [&] {
        AddWall({2, 0}), AddWall({-2, 0});
        const Ref<Object> saw = Fire("bullet_saw");
        int turns = 0;
        for (bool right = true; saw->Active(); Run(.02))
            if (right != (VelocityOf(saw).x > 0)) right = !right, ++turns;
        return float(turns);
    };
    for (const Case& c : {Case{emBuff::MasterLaser, link_width, 1, 2}, Case{emBuff::MasterLaser, arc_damage, 4, 6},
                          Case{emBuff::MasterShotgun, children, 5, 7}, Case{emBuff::MasterReflection, bounces, 3, 4}}) {
        SCOPED_TRACE(NameOf(c.talent));
        Clear();
        EXPECT_EQ(c.measure(), c.without);
        // Clearing replaces the talents and also seeds chance anew, so both measurements differ in
        // nothing but the talent.
        Clear({c.talent});
        EXPECT_EQ(c.measure(), c.with);
    }
}

TEST_F(Flight, ADividingBulletThatWasStoppedNeverBursts) {
    const Ref<Object> shot = Fire("foe_dividing");
    // Left alone it would have divided after about three quarters of a second. It is stopped well
    // before that and then watched until 1.2 seconds, so a burst that was merely late would show
    // as well.
    Run(.2);
    shot->Get<RGBullet>()->StopBullet();
    Run(1);
    EXPECT_TRUE(Flying("foe_spark").empty());
}

TEST_F(Flight, AnItemChangesOneBulletOfAFanAndItsEffectorDoesntComeBack) {
    const Ref<RGWeapon> gun = Hold("weapon_277");
    const Ref<WIBulletModify> item = Clone(ResourcesUtil::Load("wi_tuning_fork"))->Get<WIBulletModify>();
    item->owner = gun;
    // A bullet that the item has changed carries an extra child below its b(), which a plain
    // chevron doesn't have.
    const auto changed = [] {
        return std::ranges::count_if(Flying("bullet_chevrons"), [](const Ref<RGBullet>& shot) { return shot->b()->ChildCount() > 0; });
    };
    item->MakeBulletEffect(Fire("bullet_fan"));
    Run(.1);
    EXPECT_EQ(Flying("bullet_chevrons").size(), 4u);
    EXPECT_EQ(changed(), 1);
    Run(2);
    // This fan isn't handed to the item. A child found on one of its bullets could only be left
    // over from the first fan.
    Fire("bullet_fan");
    Run(.1);
    EXPECT_EQ(changed(), 0);
}

TEST_F(Flight, AGlancingShotStaysInItsRoomAtAnyAngleAndLeavesNoPathBehind) {
    AddRoom(4, layer_edge);
    for (int angle = 0; angle < 360; angle += 15) {
        const Ref<Object> shot = Fire("bullet_glancing", {.angle = float(angle), .speed = 30});
        int frames = 0;
        // The limit of 3.6 is the inner face at 3.5 and a little tolerance. The cap of 200 frames
        // turns a shot that doesn't end into a failure instead of an endless loop.
        for (; shot->Active() && frames < 200; ++frames) {
            ASSERT_LE(std::max(std::abs(shot->Position().x), std::abs(shot->Position().y)), 3.6f) << angle;
            Run(.02);
        }
        // More than 20 frames are over .4 seconds, in which 30 units a second make 12 units. No
        // straight way from the middle of this room is that long, so the shot must have glanced
        // off at least once.
        EXPECT_GT(frames, 20) << angle;
        EXPECT_LT(frames, 80) << angle;
    }
    const Ref<Object> cut_short = Fire("bullet_glancing");
    Run(.1);
    // Stored in the middle of its flight, it has had no chance to finish its path. The next shot
    // must be the very same object, or the check of its position would prove nothing: after .2
    // seconds at 10 units a second it has to be 2 units up, not somewhere on the old way.
    PrefabPool::Inst()->Store(cut_short);
    ASSERT_TRUE(Fire("bullet_glancing", {.angle = 90}) == cut_short);
    Run(.2);
    EXPECT_NEAR(Distance(cut_short->Position(), {0, 2}), 0, .25);
}

TEST_F(Flight, AThrowComesDownNearItsTarget) {
    // Fired without being taken, so that it learns its target before it sets off.
    const Ref<Object> bottle = Fire("bullet_bottle_fire", {.taken = false});
    bottle->Get<BulletParabola>()->SetTargetPosition({6, 0});
    Run(.7);
    // The bottle is destroyed when it lands, not stored, so the reference itself turns false. What
    // it leaves behind tells where it came down.
    EXPECT_FALSE(bottle);
    EXPECT_NEAR(Distance(FindObject("fire_patch(Clone)")->Position(), {6, 0}), 0, .5);
}

TEST_F(Flight, AShotBeginsBeforeTheWallInItsWayAndClearOfTheOneBehind) {
    struct Case {
        const char* what;
        Vec2 muzzle, foe;
        Vec2 wall;  // a block's lower edge
        bool splinter, hits;
    };
    // Muzzles with x > 0 shoot to the right, the one at x = 0 shoots up. A lower edge of .7 puts
    // the wall between .7 and 1.7: the muzzle at 1.6 is inside and must be brought out, and the
    // one at 2.3 is beyond it and must not reach the foe there. The block at x = 1.2 ends at 1.6,
    // so a muzzle at 2.2 has likewise passed it.
    for (const Case& c :
         {Case{"in the open", {.8f, .6f}, {4, 0}, {0, 5}, false, true}, Case{"below a wall", {.8f, .6f}, {4, 0}, {0, .7f}, false, true},
          Case{"below a wall, from a saddle", {.8f, 1.6f}, {4, 0}, {0, .7f}, false, true},
          Case{"a splinter stays in the wall", {.8f, 1}, {4, 0}, {0, .7f}, true, false},
          Case{"under a block that is drawn over its way", {.3f, 1}, {4, .4f}, {1.2f, .79f}, false, true},
          Case{"past a block", {2.2f, .6f}, {4, 0}, {1.2f, -.5f}, false, false},
          Case{"through the wall above", {0, 2.3f}, {0, 4}, {0, .7f}, false, false}}) {
        SCOPED_TRACE(c.what);
        Clear();
        // The hand hangs below the picture, which hangs below the shooter. It stands on his side
        // of the wall even where the muzzle doesn't.
        const Ref<Object> hand = Object::Make("h1", Object::Make("img", shooter));
        hand->SetPosition({.3f, c.muzzle.x > 0 ? std::min(c.muzzle.y, 1.6f) : .3f});
        // Walls are placed by their middle, hence half a unit above the lower edge. Those at x = 0
        // are 20 wide and cover the whole way, the others are single blocks from .8 to 1.6.
        AddWall(c.wall + Vec2{0, .5f}, {c.wall.x > 0 ? .8f : 20.f, 1});
        const Ref<Dummy> foe = AddDummy(c.foe);
        const Template kind = ResourcesUtil::Load("bullet_bolt");
        const BulletInfo record = BulletInfo().SetUp(kind, shooter, 12, c.muzzle, c.muzzle.x > 0 ? 0 : 90, 1);
        // A splinter takes its record as it is and so begins inside the wall. All others are first
        // moved by LeaveMuzzle.
        BulletFactory::TakeBullet(c.splinter ? record : LeaveMuzzle(record, c.muzzle), DamageInfo().SetUp(kind, 3, never, 0, 1));
        Run(.6);
        EXPECT_EQ(foe->wounds.empty(), !c.hits);
    }
}

// A blast or a cloud whose middle lay in the wall would reach far beyond it.
TEST_F(Flight, WhatAWallStopsGoesOffOnItsShootersSide) {
    AddWall({.86f, 0}, {1, 20});  // he leans on it
    Object::Make("h1", Object::Make("img", shooter))->SetPosition({.3f, .3f});
    // The wall reaches from .36 to 1.36, so the three muzzles lie before it, inside it and beyond
    // it.
    for (const char* name : {"bullet_rocket", "bullet_missile", "bullet_cluster", "bullet_bottle_fire"})
        for (const float muzzle : {.3f, .5f, 1.6f}) {
            SCOPED_TRACE(std::string(name) + " from " + std::to_string(muzzle));
            const Template kind = ResourcesUtil::Load(name);
            const BulletInfo record = BulletInfo().SetUp(kind, shooter, 12, {}, 0, 1);
            BulletFactory::TakeBullet(LeaveMuzzle(record, {muzzle, .6f}), DamageInfo().SetUp(kind, 3, never, 0, 1));
            Ref<ExplodeDamageCarrier> blast;
            // Steps singly and stops at the first blast, so that its place is read as soon as it
            // exists. Twenty steps without one fail the assertion below.
            for (int i = 0; i < 20 && !blast; ++i) Run(Time::step), blast = FindOfType<ExplodeDamageCarrier>();
            ASSERT_TRUE(blast);
            EXPECT_LT(blast->Position().x, .36f);
            // The world isn't cleared between rounds. A blast left here would be found in the next
            // one and taken for that of the new shot.
            for (const Ref<ExplodeDamageCarrier>& each : FindAllOfType<ExplodeDamageCarrier>()) DestroyNow(each->object());
        }
}

// Large ones reach into the wall beside the shooter as they set off.
TEST_F(Flight, OnlyAWallInItsWayEndsAShot) {
    const std::pair<const char*, float> shots[] = {
        {"bullet_bolt", 1}, {"bullet_arrow", 1}, {"bullet_sails", 1}, {"bullet_wave", 2.4f}, {"bullet_note", 1}};
    // As far off as a hero who leans on them.
    const std::tuple<const char*, Vec2, Vec2> walls[] = {
        {"left", {-.86f, 0}, {1, 20}}, {"right", {.86f, 0}, {1, 20}}, {"below", {0, -.53f}, {20, 1}}, {"above", {0, 1.29f}, {20, 1}}};
    for (const auto& [name, size] : shots)
        for (const auto& [side, at, extent] : walls)
            for (int angle = 0; angle < 360; angle += 45) {
                SCOPED_TRACE(std::string(name) + " at " + std::to_string(angle) + " degrees, the wall is " + side);
                Clear();
                // He holds the weapon on the side to which he aims, and the muzzle is half a unit
                // further along the way. With a wall close by, it can thus lie in the wall though
                // the shot leads away from it.
                const Vec2 way = Direction(float(angle)), hand{way.x < 0 ? -.3f : .3f, .4f};
                Object::Make("h1", Object::Make("img", shooter))->SetPosition(hand);
                AddWall(at, extent);
                const Ref<Dummy> foe = AddDummy(way * 3);
                const Template kind = ResourcesUtil::Load(name);
                const BulletInfo record = BulletInfo().SetUp(kind, shooter, 12, {}, float(angle), 1).SetBulletSize(size);
                BulletFactory::TakeBullet(LeaveMuzzle(record, hand + way * .5f), DamageInfo().SetUp(kind, 3, never, 0, 1));
                Run(.5);
                // The wall may stop a shot only if the way leads into it. Towards the right wall,
                // 45 degrees give .71 and the foe is spared; 90 degrees run along it and give 0,
                // so the foe is hit. The margin of .1 keeps rounding from deciding the parallel
                // ways.
                EXPECT_EQ(foe->wounds.empty(), Dot(way, at.Normalized()) > .1f);
            }
}

// In the step in which it waits for whom it touches as well, a fast one would fly through a wall of a unit.
TEST_F(Flight, AFastShotThroughWhoLeansOnAWallEndsThere) {
    // Shifting the start by .1 moves the places at which the steps end, so that some shot of each
    // speed comes to touch the foe and the wall at an awkward moment.
    for (const float speed : {20.f, 36.f, 44.f})
        for (float from = .6f; from < 1.6f; from += .1f) {
            Clear();
            AddWall({2.54f + .5f, 0}, {1, 20});
            const Ref<Dummy> foe = AddDummy({2.2f, .5f});
            // It may pass nine, so the foe doesn't end it and the wall has to.
            Fire("bullet_pulse", {.through = 9, .speed = speed, .from = {from, .5f}});
            for (int i = 0; i < 10; ++i) {
                Run(Time::step);
                // The far face of the wall is at 2.54 + 1 = 3.54. Looking after every step catches
                // a shot that got through even if it is gone by the end.
                for (const Ref<RGBullet>& shot : Flying("bullet_pulse")) EXPECT_LT(shot->Position().x, 3.54f) << speed << " from " << from;
            }
            EXPECT_FALSE(foe->wounds.empty()) << speed << " from " << from;
        }
}

// It comes down from a saddle, and hears of the wall before it hears of whom it has met.
TEST_F(Flight, AShotHitsWhoStandsBeforeTheWallThatItSinksInto) {
    AddWall({0, -.53f}, {20, 1});
    const Ref<Dummy> foe = AddDummy({4, .5f});
    // At 15 degrees downwards a shot sinks .55, from .52 to the upper face of the wall at -.03,
    // within about 2.05 units. The first therefore meets it near x = 3.45 and the last near 3.9,
    // all just before the middle of the foe at 4. Each of the ten has to count.
    for (int step = 0; step < 10; ++step) Fire("bullet_needle", {.angle = -15, .speed = 24, .from = {1.4f + .05f * float(step), .52f}});
    Run(.5);
    EXPECT_EQ(foe->wounds.size(), 10u);
}

TEST_F(Flight, AWallHoldsUpAWispAndDoesNotEndIt) {
    AddWall({-1.5f, 0}, {1, 20});
    const Ref<Dummy> foe = AddDummy({0, 4});
    const Ref<Object> wisp = Fire("bullet_will_o_wisp", {.angle = 120, .speed = 6});
    for (int tenth = 0; tenth < 40; ++tenth) {
        Run(.1);
        // The face of the wall is at x = -1. The wisp is sent up and to the left against it, and
        // its middle must not get past.
        ASSERT_GT(wisp->Position().x, -1);
    }
    // So many wounds need a wisp that lives on after touching the wall and after each hit.
    EXPECT_GT(foe->wounds.size(), 5u);
}

// What a shot has grazed on its way costs it nothing, whatever its shooter sees by now.
TEST_F(Flight, AShotThatHasGrazedAWallStillHurtsWhomItMeets) {
    for (const char* name : {"bullet_bolt", "bullet_pulse", "bullet_needle", "bullet_chime"}) {
        SCOPED_TRACE(name);
        Clear();
        // Its right face is at x = -.1, so a shot that goes up along x = 0 brushes it over most of
        // the way.
        AddWall({-.6f, 3}, {1, 8});
        const Ref<Dummy> ahead = AddDummy({0, 6});
        Fire(name, {.angle = 90});
        Run(.3);
        // It comes up between the shooter's new place and the target while the shot is about
        // halfway there. Whoever asked now whether he sees the target would get no for an answer.
        AddWall({4, 3}, {1, 8});
        shooter->SetPosition({8, 0});  // he has gone behind a wall
        Run(.7);
        EXPECT_FALSE(ahead->wounds.empty());

        // Its next flight knows nothing of that, also when only its root is told.
        AddWall({12, 0}, {1, 30});
        shooter->SetPosition({20, 0});
        const Ref<Dummy> later = AddDummy({20, 6});
        // Only the bullet itself is told that it is taken, not the whole object through the
        // factory, and it has to forget its last flight all the same.
        Fire(name, {.angle = 90, .from = {20, 0}, .taken = false})->Get<RGBullet>()->OnTaken();
        Run(.1);
        AddWall({24, 3}, {1, 8});
        shooter->SetPosition({28, 0});
        Run(.9);
        EXPECT_FALSE(later->wounds.empty());

        Clear({emBuff::MasterReflection});
        AddWall({0, 5}, {20, 1});
        AddWall({3, 0}, {1, 6});
        const Ref<Dummy> behind_a_wall = AddDummy({6, 0});
        // The shot rises to about (3, 4.4), under the upper wall, and comes down mirrored to (6,
        // 0), over the wall between. That is some 10.7 units, a little over a second at a speed of
        // 10.
        Fire(name, {.angle = Vec2{3, 4.4f}.Angle()});
        Run(1.5);
        EXPECT_FALSE(behind_a_wall->wounds.empty()) << "it has bounced";
    }
}

// Its place on the floor decides what it meets, not the wall that is drawn behind it.
TEST_F(Flight, AThrowReachesEquallyFarAlongAllWallsAndOverACrateButNeverOut) {
    struct Case {
        const char* what;
        Vec2 from;
        float angle;
        Vec2 lands;
    };
    // The goal is 5.8 away, and the landing is expected some 5.5 from the start, from -3 to 2.5,
    // whether the way is free, leads along a wall or over something. A goal outside, such as 4 +
    // 5.8 = 9.8, has to end at about 7.2, before the inner face at 7.5.
    const Case cases[] = {
        {"along the upper wall", {-3, 7.1f}, 0, {2.5f, 7.1f}},
        {"along the lower wall", {-3, -7.1f}, 0, {2.5f, -7.1f}},
        {"along the left wall", {-7.1f, -3}, 90, {-7.1f, 2.5f}},
        {"along the right wall", {7.1f, -3}, 90, {7.1f, 2.5f}},
        {"along the right wall, and a little towards it", {7.4f, -3}, 80, {7.45f, 2.4f}},
        {"along the upper wall, and a little towards it", {-3, 7.4f}, 10, {2.4f, 7.45f}},
        {"over a block", {-3, 0}, 0, {2.5f, 0}},
        {"over heads", {-3, 3}, 0, {2.5f, 3}},
        {"at the right wall", {4, 0}, 0, {7.2f, 0}},
        {"at the upper wall", {0, 4}, 90, {0, 7.2f}},
        {"at the lower wall", {0, -4}, -90, {0, -7.2f}},
    };
    for (const char* bottle : {"bullet_bottle_fire", "bullet_lobbed"})
        for (const Case& c : cases) {
            SCOPED_TRACE(std::string(bottle) + " " + c.what);
            Clear();
            AddRoom(8, layer_edge);
            AddWall({-.5f, 0}, {1, 1});
            AddDummy({-.5f, 3});
            const Ref<BulletParabola> thrown = Fire(bottle, {.angle = c.angle, .from = c.from, .taken = false})->Get<BulletParabola>();
            shooter->SetPosition(c.from);
            // The goal must be known before the throw is taken, which is why it was fired untaken
            // and is taken by hand just below.
            thrown->SetTargetPosition(c.from + Direction(c.angle) * 5.8f);
            BulletFactory::OnBulletTaken(thrown->object());
            // Ends as soon as the thrown thing is gone, so that what it left is looked up while it
            // is still there.
            for (int frame = 0; frame < 40 && thrown; ++frame) Run(.02);
            const Ref<Object> left = FindObject(std::string(bottle) == "bullet_lobbed" ? "explode_hero(Clone)" : "fire_patch(Clone)");
            ASSERT_TRUE(left);
            EXPECT_NEAR(Distance(left->Position(), c.lands), 0, .35);
        }
}

TEST_F(Flight, AMissileDriftsOutAndThenGathersSpeed) {
    const Ref<Object> missile = Fire("bullet_missile", {.taken = false});
    // The speeds are set before the missile is taken, so they hold from its first step.
    missile->Get<BulletMissle>()->SetMissleSpeed(6, .5f);
    BulletFactory::OnBulletTaken(missile);
    Run(.24);
    EXPECT_NEAR(Distance(VelocityOf(missile), {3.5f, 3}), 0, .6);
    Run(.4);
    // After .64 seconds the sideways part is gone entirely, and it flies at exactly the speed of
    // 10 it was fired with.
    EXPECT_EQ(VelocityOf(missile), Vec2(10, 0));
}

TEST_F(Flight, ADartStopsAndThenGoesForWhomItSaw) {
    AddHero({5, 5.5f});
    const Ref<Object> dart = Fire("foe_darting");
    Run(.6);
    EXPECT_EQ(VelocityOf(dart), Vec2());
    while (VelocityOf(dart) == Vec2()) Run(.02);
    // Straight up means that it came to rest below the hero, near x = 5, and chose its new way
    // from there and not from where it was fired.
    EXPECT_NEAR(VelocityOf(dart).Angle(), 90, 3);
}

TEST_F(Flight, ABatBitesOnceAndIsGoneWithoutAVampire) {
    const Ref<Dummy> dummy = AddDummy({4, 3});
    // The bat is cloned, not fired, so no record fills these in.
    const Ref<BulletBat> bat = Clone(ResourcesUtil::Load("bullet_bat"))->Get<BulletBat>();
    bat->move_angle = -180;
    bat->source_object = shooter;
    Run(.02);
    // The speed is about 6, and the way is almost at right angles to that towards the dummy: -3.59
    // * 4 + 4.81 * 3 is nearly 0. It sets out in a curve, not straight at its prey.
    EXPECT_NEAR(Distance(bat->rigid2d->Velocity(), {-3.59f, 4.81f}), 0, .02);
    Run(4);
    EXPECT_EQ(dummy->felt.hurts, Hurts{2});
    EXPECT_FALSE(bat);
}

TEST_F(Flight, ARingGainsAndLosesBallsFadesAndCanBeMadeToLast) {
    const Ref<Dummy> dummy = AddDummy({2, 0}), below_a_ball = AddDummy({0, 2});
    const Ref<BulletFollow> ring = Fire("bullet_guard_ring")->Get<BulletFollow>();
    ring->target_obj = shooter;
    Run(.1);
    EXPECT_TRUE(below_a_ball->wounds.empty()) << "nothing is seen yet";
    ring->AddChild(3);
    // The balls are spread anew at once, without a step in between. The places fit a start at 90
    // degrees: 90 + 360 / 6 = 150 with six balls, and 90 + 360 / 3 = 210 with three.
    EXPECT_NEAR(Distance(ring->object()->Child(1)->LocalPosition(), Direction(150) * 2), 0, .01);
    ring->RemoveChild();
    EXPECT_NEAR(Distance(ring->object()->Child(1)->LocalPosition(), Direction(210) * 2), 0, .01);
    Run(1.7);
    // By now 1.8 seconds have passed, and the ring is half faded.
    EXPECT_NEAR(ring->sprites[0]->colour.a, .5, .01);
    EXPECT_GE(dummy->wounds.size(), 2u);
    EXPECT_FALSE(below_a_ball->wounds.empty());
    // The new time counts from this call: the ring is still there 2.1 seconds later and gone by
    // 2.3.
    ring->ReSetDestoryTime();
    Run(2.1);
    EXPECT_TRUE(ring);
    Run(.2);
    EXPECT_FALSE(ring);
}

TEST_F(Flight, AMagesBoltNeitherFliesNorHomesWhileItGlides) {
    AddDummy({0, -6});
    const Ref<BulletInitMage> bolt = Fire("bullet_mage")->Get<BulletInitMage>();
    bolt->InitAnime({1, 1}, shooter, .3f);
    // Just short of the .3 seconds of the glide. The bolt has all but arrived, though its body has
    // no speed: it is moved by its position.
    Run(.28);
    EXPECT_EQ(bolt->rigid2d->Velocity(), Vec2());
    EXPECT_NEAR(Distance(bolt->Position(), {1, 1}), 0, .05);
    Run(.2);
    // It was fired to the right, so a fast way down can only come from homing on the dummy below.
    EXPECT_LT(bolt->rigid2d->Velocity().y, -5);
}

TEST_F(Flight, AGlideReportsItsSpawnPointAlsoWithoutAWayToGo) {
    // A way of length 0 is the edge case: the glide must end and report even so, and just once.
    for (const float way : {0.f, 3.f}) {
        const Ref<RGBMoveToSpawn> egg = Clone(ResourcesUtil::Load("foe_gliding_egg"))->Get<RGBMoveToSpawn>();
        std::vector<Vec2> told;
        egg->SetTargetPos({way, 0});
        egg->SetSpawnPos({9, 9});
        egg->SetEndMoveCB([&](Vec2 at) { told.push_back(at); });
        Run(1);
        // What is told is the spawn point, not the place where the glide ended.
        EXPECT_EQ(told, std::vector{Vec2(9, 9)});
        EXPECT_FALSE(egg);
    }
}

TEST_F(Flight, ARingCreatorStepsInWholeDegrees) {
    // 360 / 7 is cut to 51, so the shots go to 0, 51, 102, 153, 204, 255 and 306, the last three
    // of which read as -156, -105 and -54. The remainder stays as a wider gap before 0. A count of
    // 0 must make no shot, tell nobody and not divide by it.
    for (const auto& [count, headings] : {std::pair<int, std::vector<int>>{7, {-156, -105, -54, 0, 51, 102, 153}}, {0, {}}}) {
        Clear();
        const Ref<RGWeapon> gun = Hold("weapon_000");
        // Without this, chance would scatter the headings.
        gun->deviation = 0;
        int told = 0;
        gun->onBulletCreate.Add([&](Ref<Object>) { ++told; });
        const Ref<Component> creator = gun->object()->Add("CircularBulletCreator");
        // The creator is known here only by its name, so its count is written through the class's
        // field table. The cast holds as long as that field is an int.
        void* self = creator->Class().from_component(creator.Get());
        *static_cast<int*>(creator->Class().FindField("bulletCount", self)->at(self)) = count;
        gun->Get<IWeaponBulletCreator>()->CreateBullet();
        EXPECT_EQ(Headings("bullet_bolt"), headings);
        EXPECT_EQ(told, count);
    }
}

}  // namespace
