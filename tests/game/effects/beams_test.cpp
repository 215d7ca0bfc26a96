/*
 * Checks beams that are held, rays that flash once, chains that leap from target to target,
 * drills, and the beams and dashes of foes. Fire or Clone sets one going, Run lets time pass, and
 * the posts, heroes and pets of the proving ground keep lists of the hits they took. Meter stands
 * in for the weapon and counts payments, which shows how many rounds of damage there were. Beams
 * and chains come from a pool, so several tests fire twice to see that nothing of the first use is
 * left. Anew clears the field between the cases of one test.
 */
#include "engine/physics/on_the_way.h"
#include "game/effects/beams/chain.h"
#include "game/effects/beams/laser.h"
#include "game/effects/beams/short_laser.h"
#include "game/effects/strikes/drill.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/weapons/weapon.h"
#include "proving_ground.h"

// Other effect tests use Post and StuffedPet without repeating these two lines; a second
// definition in the same program would clash with them.
CLASS(Post, RGEController) {}
CLASS(StuffedPet, RGPetController) {}

// Counts what it is asked to pay.
class Meter : public RGWeapon {
public:
    int paid = 0;
    // Runs in the middle of a payment, so a test can end the beam at the very moment it is being
    // paid for.
    std::function<void()> when_paid;

    // Creation and start do nothing, so that a Meter can be added to an empty object.
    void WhenCreated() override {}
    void WhenStarted() override {}
    void MakeConsume() override {
        // Counted before the callback, so a payment that ends its own beam is still seen.
        ++paid;
        if (when_paid) when_paid();
    }
};
CLASS(Meter, RGWeapon) {}

namespace {

class Beams : public ProvingGround {
protected:
    // Where a beam and its reflections end, in their order.
    template <class Beam> static std::vector<Vec2> Ends() {
        std::vector<Ref<Beam>> beams = FindAllOfType<Beam>();
        // The search promises no order. Each reflection has fewer reflections left than the one
        // before, so sorting downwards gives 2, 1, 0: the beam itself, then its first bounce, then
        // its second.
        std::ranges::sort(beams, std::greater(), [](const Ref<Beam>& beam) { return beam->bulletInfo.reflectCount; });
        std::vector<Vec2> ends;
        for (const Ref<Beam>& beam : beams) ends.push_back(beam->end->Position());
        return ends;
    }
    // Gives a chain that is already at work. The weapon must have an object, which the chain
    // starts from, and the caller ends the chain.
    Ref<RGChain> HoldChain(int links, int reflections, const Ref<Meter>& weapon, int damage = 4, Vec2 hand = {}) const {
        // The false at the end of Fire holds back OnTaken, since the weapon and the number of
        // links have to be set before the chain begins.
        const Ref<RGChain> chain =
            Fire("chain", {.from = hand, .damage = damage, .reflections = reflections, .speed = .2f}, false)->Get<RGChain>();
        chain->bulletInfo.sourceWeapon = weapon;
        chain->SetCount(links);
        chain->last_object = weapon->object();
        chain->OnTaken();
        return chain;
    }
};

TEST_F(Beams, ReflectionsFollowTiledWallsAndStayInTheRoom) {
    struct Case {
        const char* what;
        Vec2 from;
        float angle;
        std::vector<Vec2> ends;
    };
    // The walls stand 4 from the middle. From (0, -1.5) at 45 degrees the beam meets the right
    // wall at (4, 2.5), turns left and meets the top at (2.5, 4), then runs down to (-4, -2.5). In
    // a corner both directions turn at once and it goes back the way it came.
    const Case cases[] = {
        {"square onto a tile", {0, .5f}, 0, {{4, .5f}, {-4, .5f}, {4, .5f}}},
        {"square onto a seam", {0, 0}, 0, {{4, 0}, {-4, 0}, {4, 0}}},
        {"aslant onto tiles", {0, -1.5f}, 45, {{4, 2.5f}, {2.5f, 4}, {-4, -2.5f}}},
        {"aslant onto seams", {0, -2}, 45, {{4, 2}, {2, 4}, {-4, -2}}},
        {"into a corner", {0, 0}, 45, {{4, 4}, {-4, -4}, {4, 4}}},
    };
    for (const Case& c : cases)
        for (const bool held : {true, false}) {
            SCOPED_TRACE(std::string(c.what) + (held ? ", held" : ", short"));
            Anew();
            AddRoom(4);
            Fire(held ? "beam" : "ray", {.from = c.from, .angle = c.angle, .reflections = 2});
            Run(held ? 1.2 : .1);
            const std::vector<Vec2> ends = held ? Ends<RGLaser>() : Ends<RGShortLaser>();
            // The loop below reads three ends, so a missing one must stop the test here.
            ASSERT_EQ(ends.size(), 3u);
            for (int i = 0; i < 3; ++i) EXPECT_LT(Distance(ends[i], c.ends[i]), .05f) << i << ": " << ends[i].x << ", " << ends[i].y;
        }
}

TEST_F(Beams, OneIsSeenToEndAtTheWallHoweverItsHolderWalks) {
    AddRoom(4);
    const Ref<Object> holder = Object::Make("holder"), beam = Fire("beam", {.from = {-2, 0}});
    holder->Add<Body>()->SetVelocity({2, 1});
    // The beam moves with its holder from here on, so its length has to change to keep the end on
    // the wall.
    beam->SetParent(holder);
    Run(.5);
    for (int frame = 0; frame < 30; ++frame) {
        // Thirty short frames after the first half second carry the holder about 1.4 to the right
        // in all, and still the end may not leave x = 4.
        World::Frame(1. / 144);
        const OnTheWay shown;
        EXPECT_NEAR(beam->Find("end")->Position().x, 4, .01f);
    }
}

TEST_F(Beams, NoAngleLetsARayOutOfTheRoom) {
    AddRoom(4);
    // Steps of 7.5 are exact in a float, so the loop makes 48 rays, and six reflections give each
    // of them seven ends. They are read without a Run: a ray finds its whole way as it is fired.
    for (float angle = 0; angle < 360; angle += 7.5f) Fire("ray", {.from = {1, 1}, .angle = angle, .reflections = 6});
    const std::vector<Vec2> ends = Ends<RGShortLaser>();
    EXPECT_EQ(ends.size(), 48u * 7);
    for (const Vec2 end : ends) EXPECT_LT(std::max(std::abs(end.x), std::abs(end.y)), 4.05f);
}

TEST_F(Beams, AHeldBeamChargesHalvesAtWallsAndIsPaidOnceARound) {
    AddRoom(4);
    // From (0, -2) at 45 degrees the first stretch passes the box at (1, -1) and the post at (2,
    // 0). After walls at (4, 2) and (2, 4) the third stretch passes (-1, 1), where the second post
    // stands.
    const Ref<Post> first = AddPost({2, 0}), second = AddPost({-1, 1});
    const Ref<RGBox> box = AddBox({1, -1});
    const Ref<Meter> weapon = Object::Make("weapon")->Add<Meter>();
    const Ref<RGLaser> beam = Fire("beam", {.from = {0, -2}, .angle = 45, .damage = 9, .reflections = 2})->Get<RGLaser>();
    beam->weapon = weapon;
    Run(3.1);
    EXPECT_EQ(first->hurts.front(), 9);  // a fifth of the charge
    // Full charge adds half: 13.5, cut to 13.
    EXPECT_EQ(first->hurts.back(), 13);
    EXPECT_EQ(second->hurts.back(), 4);  // 9, 5, 3, and half as much again
    EXPECT_EQ(second->hurt_by, shooter);
    // One payment for each round, however many the beam hits in it.
    EXPECT_EQ(weapon->paid, int(first->hurts.size()));
    // The box takes the bare 9 each round, with no charge added.
    EXPECT_EQ(box->hp, 1000 - 9 * weapon->paid);

    beam->EndLaser();
    Run(.5);
    // Counted only after half a second, which leaves the beam time to fade out.
    const std::size_t hits = first->hurts.size();
    Run(1);
    EXPECT_EQ(first->hurts.size(), hits);
    EXPECT_TRUE(FindAllOfType<RGLaser>().empty());
}

TEST_F(Beams, TheTalentWidensABeam) {
    for (const bool learnt : {false, true}) {
        Anew({learnt ? emBuff::MasterLaser : emBuff::None});
        // A post 1.7 off the axis is missed by a plain beam and touched by the wider one.
        const Ref<Post> aside = AddPost({5, 1.7f});
        Fire("beam");
        Run(.5);
        EXPECT_EQ(aside->hurts.empty(), !learnt);
    }
}

TEST_F(Beams, AFoesBeamHurtsHeroesWithoutChargeAndSparesPets) {
    const Ref<Dummy> hero = AddHero({3, -.5f});
    const Ref<StuffedPet> pet = AddPet({5, 0});
    const Ref<Post> foe = AddPost({7, 0});
    Fire("foe_beam", {.camp = 0});
    Run(2.5);
    // After 2.5 seconds a hero's beam would have charged; this one still does its first 4.
    EXPECT_EQ(hero->hurts.back(), 4);
    EXPECT_TRUE(pet->hurts.empty() && foe->hurts.empty());
}

TEST_F(Beams, WhatEndsWhileItIsPaidForStaysEnded) {
    const Ref<Post> post = AddPost({3, 0});
    const Ref<Meter> weapon = Object::Make("weapon")->Add<Meter>();
    const Ref<RGLaser> beam = Fire("beam")->Get<RGLaser>();
    beam->weapon = weapon;
    weapon->when_paid = [&] { beam->DestoryLaser(); };
    Run(1.5);
    EXPECT_EQ(weapon->paid, 1);

    // Set before the chain exists, so it has to look the chain up when it is called.
    weapon->when_paid = [] { FindOfType<RGChain>()->DestoryLaser(true); };
    HoldChain(1, 0, weapon);
    Run(1.5);
    EXPECT_EQ(weapon->paid, 2);
    // One hit from the beam and one from the chain, and none after either has ended.
    EXPECT_EQ(post->hurts.size(), 2u);
}

TEST_F(Beams, AReflectionFromThePoolStopsAtItsFirstWall) {
    AddRoom(4);
    // Leaves two rays in the pool, one of which was a reflection. The loop then takes two out, so
    // the former reflection is among them.
    Fire("ray", {.reflections = 1});
    Run(1.2);
    for (int i = 0; i < 2; ++i) {
        // Starts within the wall, so the ray must have no length. If it still remembered being a
        // reflection, or the wall it last met, it could pass through.
        const Ref<RGShortLaser> again = Fire("ray", {.from = {4.2f, .5f}, .angle = 0})->Get<RGShortLaser>();
        EXPECT_FALSE(again->isReflect || again->lastHitCollider);
        EXPECT_EQ(again->bullet->LocalScale().x, 0);
    }
}

TEST_F(Beams, ARayHitsEachInItsWayOnce) {
    // The ray reaches past 20 but not as far as 32.
    const Ref<Post> near = AddPost({3, 0}), far = AddPost({20, 0}), beyond = AddPost({32, 0});
    Fire("ray_ice", {.critic = 100});
    Run(1.2);
    EXPECT_EQ(near->hurts, Hurts{4});  // an element's critical hit is its buff
    EXPECT_TRUE(near->Find("buff_ice"));
    EXPECT_EQ(far->hurts, Hurts{4});
    EXPECT_TRUE(beyond->hurts.empty());
    Fire("ray", {.critic = 100});
    Run(.2);
    EXPECT_EQ(near->hurts.back(), 8);
}

TEST_F(Beams, AChainFillsItsLinksRoundByRoundAndNotThroughWalls) {
    std::vector<Ref<Post>> posts;
    // The posts stand in a slanting row, each about 1.4 from the next.
    for (int i = 0; i < 5; ++i) posts.push_back(AddPost({2.f + float(i), float(i)}));
    const Ref<Post> hidden = AddPost({-4, 0});
    AddWall({-1, .3f});
    const Ref<Meter> weapon = Object::Make("weapon")->Add<Meter>();
    const Ref<RGChain> chain = HoldChain(5, 0, weapon, 4, {-.3f, .6f});  // held above the block
    Run(.5);
    // The first round reaches three posts, the second four and the third all five. So the first
    // three are hit 3 times, the fourth twice and the last once.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(int(posts[i]->hurts.size()), i < 3 ? 3 : 5 - i) << i;
    EXPECT_TRUE(hidden->hurts.empty());
    EXPECT_EQ(weapon->paid, 3);

    DestroyNow(posts[0]->object());
    Run(.3);
    // The link to the destroyed post must be dropped and not kept as an empty entry.
    EXPECT_EQ(chain->hitList.size(), 4u);
}

TEST_F(Beams, AChainBranchesWeakerAndTheSameFromThePool) {
    const Ref<Post> posts[] = {AddPost({3, 0}), AddPost({6, 0}), AddPost({9, 0}), AddPost({12, 0})};
    const Ref<Meter> weapon = Object::Make("weapon")->Add<Meter>();
    // The second round repeats the first with a chain from the pool, the third sees that no
    // branches are left over from before, and the last that damage doesn't fall below 1.
    for (const auto& [damage, reflections] : {std::pair{4, 2}, {4, 2}, {4, 0}, {1, 2}}) {
        for (const Ref<Post>& post : posts) post->hurts.clear();
        const Ref<RGChain> chain = HoldChain(1, reflections, weapon, damage);
        Run(.5);
        chain->DestoryLaser(true);
        Run(.5);
        for (int i = 0; i < 4; ++i) {
            EXPECT_EQ(posts[i]->hurts.empty(), i > reflections) << i;
            // With damage 4 the posts take 4, 3 and 2. How many hits there are is left open; each
            // must have the right strength.
            EXPECT_EQ(posts[i]->hurts, Hurts(posts[i]->hurts.size(), std::max(1, damage - i))) << i;
        }
    }
}

TEST_F(Beams, ADrillGrindsAsFastAsTheFactorsSay) {
    using enum emBattleFactor;
    for (const auto& [factors, rounds] : {std::pair{std::vector<emBattleFactor>{}, 5}, {{FastShooter}, 9}, {{SlowShooter}, 3}}) {
        Anew({}, factors);
        const Ref<Post> ahead = AddPost({1.5f, 0}), behind = AddPost({-1.2f, 0});
        const Ref<Dummy> hero = AddHero({1, 0});
        const Ref<Meter> weapon = Object::Make("weapon")->Add<Meter>();
        const Ref<RGDrill> drill = Clone(ResourcesUtil::Load("drill"))->Get<RGDrill>();
        drill->UpdateAttribute(shooter, 4, 0, 3, -1, weapon);
        Run(1.08);
        // In the same 1.08 seconds there are five rounds, nine with the fast factor and three with
        // the slow one, each paid for once.
        EXPECT_EQ(ahead->hurts, Hurts(rounds, 4));
        EXPECT_EQ(ahead->pushes.at(0), 12);
        EXPECT_EQ(weapon->paid, rounds);
        EXPECT_TRUE(behind->hurts.empty() && hero->hurts.empty());
        drill->EndDrill();
        Run(.6);
        EXPECT_FALSE(drill);
    }
}

TEST_F(Beams, AFoesDashHurtsUnlessItIsStunnedOrTheHeroIsShielded) {
    for (const auto& [dizzy, talent, hurts] :
         {std::tuple{false, emBuff::None, Hurts{2}}, {true, emBuff::None, {}}, {false, emBuff::ShieldSting, {}}}) {
        Anew({talent});
        const Ref<Post> foe = AddPost({}), fellow = AddPost({0, .5f});
        const Ref<Dummy> hero = AddHero({.5f, 0});
        foe->dizzy = dizzy;
        // Made as the foe's child, so that the dash can ask whether its owner is stunned, and then
        // switched on by hand.
        Clone(ResourcesUtil::Load("foe_dash"), foe->object())->SetActive(true);
        Run(.2);
        EXPECT_EQ(hero->hurts, hurts);
        EXPECT_TRUE(fellow->hurts.empty());
    }
}

TEST_F(Beams, TheTenthHitFromCloseByIsAnsweredWithSweeps) {
    const Ref<Post> boss = AddPost({3, -1});
    Clone(ResourcesUtil::Load("foe_counter_beams"), boss->object());
    const Ref<Dummy> hero = AddHero({});
    // The shots must come from the hero for the boss to answer them.
    shooter = hero->object();
    for (int hit = 1; hit <= 10; ++hit) {
        // Looked at before each shot: after nine hits there may still be no beam.
        EXPECT_TRUE(FindAllOfType<RGLaser>().empty()) << hit;
        Fire("bullet_bolt");
        Run(.3);
    }
    Run(.6);
    EXPECT_EQ(FindAllOfType<RGLaser>().size(), 2u);
    Run(2.5);
    EXPECT_FALSE(hero->hurts.empty());
    EXPECT_TRUE(FindAllOfType<RGLaser>(true).empty());
}

TEST_F(Beams, ATriggerBeamHitsOneInEachWindow) {
    const Ref<Post> one = AddPost({1, 0}), other = AddPost({3, 0});
    Clone(ResourcesUtil::Load("beam_trigger"))->Send("ShowCollider");
    Run(.9);
    // Which of the two is hit in a window isn't fixed, so their hits are counted together, and 3
    // to 5 will do.
    EXPECT_NEAR(int(one->hurts.size() + other->hurts.size()), 4, 1);
}

}  // namespace
