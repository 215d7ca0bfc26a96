/*
 * Fires single shots and strikes at stakes, heroes, crates, walls and blades, lets the world run
 * just long enough for them to meet, and compares what was felt with what became of the shot.
 * Shots start through one helper that gives record and damage the same camp, and a second helper
 * asks whether they still fly, which covers stored and destroyed ones alike. Tests with several
 * cases empty the world before each, and talents are set after that. The last tests check pooling,
 * the records themselves, homing and the way some kinds move.
 */
#include "gallery.h"
#include "game/effects/strikes/sword.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/box.h"

namespace {

DESCRIBE_RANGE
CLASS(Dummy, Stake) {}

class Crate : public RGBox {
public:
    int hits = 0;
    bool tough = false;
    // Counts the hit in any case. By the table in Boxes, a crate that answers true ends the shot,
    // and a tough one, which answers false, lets it fly on.
    bool Hit(int, Ref<Object>, int) override { return ++hits, !tough; }
};
CLASS(Crate, RGBox) {}

// Does nothing by itself. A test sets its destroyState to make it want the shot kept or ended.
class Wish : public RGBulletEffectTrigger {};
CLASS(Wish, RGBulletEffectTrigger) {}

class HitsTest : public Range {
protected:
    static Ref<RGBullet> Shot(int camp, DamageInfo hit, Vec2 from = {}, float angle = 0) {
        BulletInfo info;
        const Template proto = ResourcesUtil::Load("bullet_bolt");
        info.SetUp(proto, Object::Make("archer"), 20, from, angle, camp);
        return BulletFactory::TakeBullet(info, hit.SetCamp(camp))->Get<RGBullet>();
    }
    // A shot that went back to the pool still exists but is inactive, so both have to be asked.
    static bool Flies(const Ref<RGBullet>& bullet) { return bullet && bullet->object()->Active(); }
};

constexpr int never = -1;  // even 0 percent is critical once in a hundred

// Who is hit, by whom, how hard: what it feels, and whether the shot flies on.
TEST_F(HitsTest, OneTableForAllHits) {
    struct Case {
        const char* what;
        const char* tag;
        int camp;
        DamageInfo hit;
        std::vector<emBuff> buffs;
        std::vector<int> hurts;
        std::vector<float> pushes;
        bool flies;
        // Compared only if the shot flies on and has hurt somebody; elsewhere the 0 means nothing.
        int through_left = 0;
    };
    const auto hit = [](int damage, int critic, int repel, int through = 0) {
        return DamageInfo().SetDamage(damage).SetCritic(critic).SetRepel(repel).SetThroughCount(through);
    };
    // A push is damage times repel, 5 * 3 = 15, and is cut at 30, as 20 * 5 would be 100. A
    // critical hit doubles the damage first, so 5 becomes 10 and pushes by 20. Heroes are spared
    // the doubling. Passing uses up one of the count, but with the talent a critical hit passes
    // even at 0 and leaves a count of 3 untouched.
    const Case cases[] = {
        {"an enemy", "Body_E", 1, hit(5, never, 3), {}, {5}, {15}, false},
        {"an enemy is pushed by 30 at most", "Body_E", 1, hit(20, never, 5), {}, {20}, {30}, false},
        {"a critical hit", "Body_E", 1, hit(5, 100, 2), {}, {10}, {20}, false},
        {"a critical hit is pushed by 30 at most, too", "Body_E", 1, hit(9, 100, 2), {}, {18}, {30}, false},
        {"nothing to feel, but felt", "Body_E", 1, hit(0, never, 3), {}, {0}, {0}, false},
        {"passing once", "Body_E", 1, hit(5, never, 1, 2), {}, {5}, {5}, true, 1},
        {"passing for the last time", "Body_E", 1, hit(5, never, 1, 1), {}, {5}, {5}, true, 0},
        {"a critical hit passes for nothing", "Body_E", 1, hit(5, 100, 1), {emBuff::MasterThough}, {10}, {10}, true, 0},
        {"and costs no passage", "Body_E", 1, hit(5, 100, 1, 3), {emBuff::MasterThough}, {10}, {10}, true, 3},
        {"one's own kind", "Body_E", 0, hit(5, never, 3), {}, {}, {}, true},
        {"a hero", "Body_P", 0, hit(5, never, 3), {}, {5}, {15}, false},
        {"a hero feels no critical hit", "Body_P", 0, hit(5, 100, 3), {}, {5}, {15}, false},
        {"a hero's friend", "Body_P", 1, hit(5, never, 3), {}, {}, {}, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        World::Clear();
        BattleData::data().buffs = c.buffs;
        const bool enemy = std::string(c.tag) == "Body_E";
        // Just one of the two is made and the other stays empty, so the comparisons below must
        // pick by the same flag.
        const Ref<Stake> stake = enemy ? Stand<Stake>({2, 0}, c.tag, layer_body_e) : Ref<Stake>();
        const Ref<Visitor> hero = enemy ? Ref<Visitor>() : Stand<Visitor>({2, 0}, c.tag, layer_body_p);
        const Ref<RGBullet> bullet = Shot(c.camp, c.hit);
        // At 20 units a second the shot covers 4 units, well past the target at 2.
        Run(.2);
        EXPECT_EQ(enemy ? stake->felt.hurts : hero->felt.hurts, c.hurts);
        // A hero keeps no list of pushes, only a speed, which is turned into a list of one, or an
        // empty one if he stands still.
        EXPECT_EQ(enemy ? stake->felt.pushes : hero->inertial_vel > 0 ? std::vector{hero->inertial_vel} : std::vector<float>(), c.pushes);
        ASSERT_EQ(Flies(bullet), c.flies);
        if (c.flies && !c.hurts.empty()) { EXPECT_EQ(bullet->b()->Get<RGBulletTrigger>()->through_count(), c.through_left); }
    }
}

TEST_F(HitsTest, AShotThatPassesTwoEndsOnTheThird) {
    const Ref<Stake> row[] = {AddStake({2, 0}), AddStake({4, 0}), AddStake({6, 0}), AddStake({8, 0})};
    Shot(1, DamageInfo().SetDamage(4).SetCritic(never).SetThroughCount(2));
    Run(1);
    std::vector<std::size_t> hits;
    for (const Ref<Stake>& stake : row) hits.push_back(stake->felt.hurts.size());
    // A count of 2 means two passages and a third hit that ends the shot, so the fourth stake
    // feels nothing.
    EXPECT_EQ(hits, (std::vector<std::size_t>{1, 1, 1, 0}));
}

// What effects on a shot want, against what the wall wants.
TEST_F(HitsTest, EffectsDecideWithTheWall) {
    // None leaves the decision to the wall, which ends the shot. ForceAlive overrules it.
    const std::pair<emDestroyState, bool> cases[] = {
        {emDestroyState::None, false}, {emDestroyState::ForceAlive, true}, {emDestroyState::ForceDestroy, false}};
    for (const auto& [wish, flies] : cases) {
        World::Clear();
        AddWall({2, 0});
        const Ref<RGBullet> bullet = Shot(1, DamageInfo().SetDamage(4));
        bullet->b()->Add<Wish>()->destroyState = wish;
        Run(.2);
        EXPECT_EQ(Flies(bullet), flies) << NameOf(wish);
    }
}

TEST_F(HitsTest, Boxes) {
    struct Case {
        emDamageType type;
        bool tough;
        int hits;
        bool flies;
    };
    for (const Case& c : {Case{emDamageType::Physics, false, 1, false}, Case{emDamageType::Physics, true, 1, true},
                          Case{emDamageType::IgnoreBox, false, 0, true}}) {
        World::Clear();
        const Ref<Crate> crate = Stand<Crate>({2, 0}, "Box", layer_obstacle);
        crate->tough = c.tough;
        DamageInfo hit;
        hit.damageType = c.type;
        const Ref<RGBullet> bullet = Shot(1, hit.SetDamage(3));
        Run(.2);
        EXPECT_EQ(crate->hits, c.hits);
        EXPECT_EQ(Flies(bullet), c.flies);
    }
}

// A blade in the way of a foe's shot ends it; who has learnt to, sends it back.
TEST_F(HitsTest, Parries) {
    enum { ended, turned, flew_on };
    struct Case {
        int shot_camp;
        std::vector<emBuff> buffs;
        std::vector<emBattleFactor> factors;
        int outcome;
    };
    // A foe's shot ends at the blade, or turns if the talent is there. The factor takes away both,
    // so that the shot flies on, and a shot of the blade's own camp isn't touched at all.
    for (const Case& c : {Case{0, {}, {}, ended}, Case{0, {emBuff::MasterSwordRebound}, {}, turned},
                          Case{0, {emBuff::MasterSwordRebound}, {emBattleFactor::MelleWeaken}, flew_on}, Case{1, {}, {}, flew_on}}) {
        World::Clear();
        BattleData::data().buffs = c.buffs;
        BattleData::data().factors = c.factors;
        const Ref<Object> knight = Object::Make("knight");
        BulletInfo info;
        info.SetUp(ResourcesUtil::Load("strike"), knight, 0, {2, 0}, 0, 1);
        const Ref<Object> strike = BulletFactory::TakeBullet(info, DamageInfo().SetDamage(3).SetCamp(1));
        ASSERT_TRUE(strike);
        // It comes from the right towards the strike at x = 2, so a positive horizontal speed
        // afterwards can only mean that it was sent back.
        const Ref<RGBullet> bullet = Shot(c.shot_camp, DamageInfo().SetDamage(4), {4.5f, 0}, 180);
        Run(.14);
        ASSERT_EQ(Flies(bullet), c.outcome != ended);
        if (c.outcome == ended) continue;
        EXPECT_EQ(bullet->Get<Body>()->Velocity().x > 0, c.outcome == turned);
        EXPECT_EQ(bullet->hitOn(), c.outcome == turned);
        if (c.outcome == turned) {
            // A shot that was sent back changes sides and owner, so that it can hurt foes and the
            // knight gets the credit.
            EXPECT_EQ(bullet->camp, 1);
            EXPECT_EQ(bullet->source_objcet, knight);
        }
    }
}

TEST_F(HitsTest, AStrikeHitsEachOnceAndPushesAway) {
    const Ref<Stake> stake = AddStake({1, 0});
    BulletInfo info;
    info.SetUp(ResourcesUtil::Load("strike"), Object::Make("knight"), 0, {}, 0, 1);
    const Ref<Object> strike = BulletFactory::TakeBullet(info, DamageInfo().SetDamage(10).SetRepel(5).SetCritic(never).SetCamp(1));
    Run(1);
    EXPECT_EQ(stake->felt.hurts, std::vector<int>{10});
    // 10 * 5 would be 50, and is cut to 30. The single entry also shows that lingering in the
    // strike doesn't hurt again.
    EXPECT_EQ(stake->felt.pushes, std::vector<float>{30});
    Run(1.2);
    EXPECT_FALSE(strike->Active()) << "It should have gone back to the pool";
}

TEST_F(HitsTest, TheSameShotComesAgain) {
    const Ref<RGBullet> first = Shot(1, DamageInfo().SetDamage(4));
    // Leaves a trace on purpose, to see that being taken again wipes it out.
    first->SetHitOn(true);
    PrefabPool::Inst()->Store(first->object());
    const Ref<RGBullet> again = Shot(0, DamageInfo().SetDamage(7));
    EXPECT_EQ(first, again);
    EXPECT_FALSE(again->hitOn());
    EXPECT_EQ(again->b()->Get<RGBulletTrigger>()->damage, 7);
    // The first shot was stored at once, so these five seconds of life are those of the second
    // taking.
    Run(4.9);
    EXPECT_TRUE(Flies(again));
    Run(.2);
    EXPECT_FALSE(Flies(again));
}

TEST_F(HitsTest, RecordsKeepWhatNobodyChanges) {
    BulletInfo info;
    info.SetReflectCount(3).SetBulletSize(4);
    info.SetReflectCount(3);
    info.SetBulletSize(4);
    // Setting up puts the size back to 1 but leaves the count of reflections as it was.
    info.SetUp({}, {}, 5, {1, 2}, 30, 1);
    EXPECT_EQ(info.size, 1);
    EXPECT_EQ(info.reflectCount, 3);
    EXPECT_EQ(info.directionAngle, 30);
    DamageInfo hit;
    hit.damageType = emDamageType::Fire;
    EXPECT_EQ(hit.SetBullet({}).damageType, emDamageType::Fire);
    // Passing without limit is kept as the greatest int, not as a flag of its own.
    EXPECT_EQ(hit.SetThrough(true).throughCount, 2147483647);
}

// Turns at most so many degrees at a time, and doesn't see through walls.
TEST_F(HitsTest, AMothFindsItsLight) {
    for (const bool behind_a_wall : {false, true}) {
        World::Clear();
        const Ref<Stake> stake = AddStake({5, 5});
        // Widened to 40, the wall lies between y = 2 and 3 and closes every way from the moth to
        // the stake.
        if (behind_a_wall) AddWall({5, 2.5f})->Get<BoxCollider>()->SetSize({40, 1});
        BulletInfo info;
        info.SetUp(ResourcesUtil::Load("bullet_moth"), Object::Make("mage"), 8, {}, 0, 1);
        BulletFactory::TakeBullet(info, DamageInfo().SetDamage(2).SetCritic(never).SetCamp(1));
        // 8 units a second make 12.8 units, enough for the 7.1 to the stake and the bend, as it
        // sets off to the right and not towards it.
        Run(1.6);
        EXPECT_EQ(stake->felt.hurts.size(), behind_a_wall ? 0u : 1u);
    }
}

// Where it is after a second, sent to the right at 4 units a second.
TEST_F(HitsTest, KindsOfFlight) {
    struct Case {
        const char* kind;
        float speed, least, most;
    };
    for (const Case& c : {Case{"bullet_bolt", 4, 3.9f, 4.1f}, Case{"bullet_bubble", 4, 1, 3}, Case{"bullet_note", 4, 3.8f, 4.2f}}) {
        World::Clear();
        BulletInfo info;
        info.SetUp(ResourcesUtil::Load(c.kind), {}, c.speed, {}, 0, 1);
        const Ref<Object> bullet = BulletFactory::TakeBullet(info, DamageInfo().SetCamp(1));
        float aside = 0;
        for (int i = 0; i < 50; ++i) {
            World::Frame(.02);
            // The greatest distance is kept over all fifty frames, because a shot that sways may
            // be back on its line at the end. The note strays by .7, the others not at all.
            aside = std::max(aside, std::abs(bullet->Position().y));
        }
        EXPECT_GT(bullet->Position().x, c.least) << c.kind;
        EXPECT_LT(bullet->Position().x, c.most) << c.kind;
        EXPECT_NEAR(aside, std::string(c.kind) == "bullet_note" ? .7f : 0, .02f) << c.kind;
    }
}

}  // namespace
