/*
 * Fires shots at posts, walls and enemies, and checks what the effects hung on those shots do.
 * Give builds an effect by class name from a piece of JSON and adds it before the shot starts, so
 * a test fires, gives, and only then lets time run. Results are read mostly from the hurts of
 * posts, which stand where an effect should reach or just where it shouldn't. Shots are used again
 * after they end, so some tests fire twice to see that nothing is left over from the flight
 * before.
 */
#include <nlohmann/json.hpp>

#include "game/bullets/bullet.h"
#include "game/effects/beams/short_laser.h"
#include "game/effects/blasts/explode.h"
#include "game/effects/triggers/continuous_damage.h"
#include "game/effects/triggers/create_trigger.h"
#include "game/effects/triggers/rebound.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "proving_ground.h"

namespace {

class HitEffects : public ProvingGround {
protected:
    // Adds an effect to the trigger of a shot that hasn't started yet.
    static Ref<Component> Give(const Ref<Object>& shot, const char* effect, const char* fields) {
        // Fields name a template as "$name"; the first character is dropped and the rest is
        // loaded.
        struct Templates : Resolver {
            Ref<Object> ResolveObject(const std::string& name) override { return ResourcesUtil::Load(name.substr(1)); }
        } templates;
        const Ref<Component> added = shot->Find("b")->Add(effect);
        // The text is read into the component through its own class description, so field names
        // must match those the class declares.
        added->Class().Read(Data::parse(fields), added->Class().from_component(added.Get()), &templates);
        return added;
    }
    // How often a shot turns before it ends.
    static int Bounces(const Ref<Object>& shot) {
        int bounces = 0;
        // Each round is one step of .02 seconds. The shot may be destroyed or merely put to sleep,
        // so both are tested before it is touched.
        for (Vec2 way = shot->Right(); shot && shot->Active(); Run(.02)) {
            // A bounce may change the direction but not the speed.
            EXPECT_NEAR(shot->Get<Body>()->Velocity().Length(), 10, 1.5f);
            // The exchange hands back the old direction while storing the new one. A difference of
            // .1 between unit vectors is a turn of nearly 6 degrees, so small wobbles don't count.
            if (Distance(std::exchange(way, shot->Right()), shot->Right()) > .1f) ++bounces;
        }
        return bounces;
    }
};

TEST_F(HitEffects, APlainShotBouncesOnceForAsLongAsTheTalentIsKnown) {
    AddRoom(4);
    // Known, lost and known again: a shot that is used anew must follow the talent as it stands
    // now, not as it was in an earlier flight.
    for (const bool learnt : {false, true, true, false, true})
        for (const Shot& shot : {Shot{.from = {0, .5f}}, Shot{.from = {0, 0}}, Shot{.from = {0, -2}, .angle = 45}, Shot{.angle = 200}}) {
            BattleData::data().buffs = {learnt ? emBuff::MasterReflection : emBuff::None};
            EXPECT_EQ(Bounces(Fire("bullet_pearl", shot)), learnt ? 1 : 0) << shot.angle << " from " << shot.from.y;
        }
    // The loop ends with the talent learnt, so it is the other camp alone that keeps this shot
    // from bouncing.
    EXPECT_EQ(Bounces(Fire("bullet_pearl", {.camp = 0})), 0);
}

TEST_F(HitEffects, ABouncingShotPassesFriendsAndEndsInAnEnemy) {
    Anew({emBuff::MasterReflection});
    AddRoom(4);
    const Ref<RGController> knight = AddKnight({2, 0});
    const Ref<Post> behind = AddPost({-2, .3f});
    // Flies through the knight, turns at the wall and comes back past him to the post on the far
    // side.
    const Ref<Object> shot = Fire("bullet_bolt", {.from = {0, .3f}});
    Run(1.1);
    EXPECT_EQ(behind->hurts, Hurts{4});
    EXPECT_EQ(knight->Position(), (Vec2{2, 0}));
    EXPECT_FALSE(shot->Active());
}

TEST_F(HitEffects, WhatEndedAShotDoesNotEndItsNextFlight) {
    for (const auto& [effect, fields] : {std::pair{"CreateEffectTrigger", R"({"creation": "$splinter_burst", "destroyAfterCreate": true})"},
                                         {"ExplodeEffectTrigger", R"({"creation": "$spark_hit", "probability": 0})"}}) {
        SCOPED_TRACE(effect);
        Anew();
        AddPost({2, 0});
        const Ref<Post> second = AddPost({9, 0});
        // Enough piercing to go on to the second post, so only the effect can stop it at the
        // first.
        const Ref<Object> shot = Fire("bullet_bolt", {.critic = 100, .through = 5});
        Give(shot, effect, fields);
        Run(1.5);
        EXPECT_TRUE(second->hurts.empty());
        // The very same object comes back, now without the critical chance, and must reach the
        // second post as a fresh shot would.
        EXPECT_EQ(Fire("bullet_bolt", {.through = 5}), shot);
        Run(1.5);
        EXPECT_EQ(second->hurts, Hurts{4});
    }
}

TEST_F(HitEffects, SplintersBelongToTheShooterAndStayAwayWhenHeIsAlone) {
    for (const bool alone : {false, true}) {
        // Huge serves as a factor that has nothing to do with splinters.
        Anew({}, {alone ? emBattleFactor::AllAlone : emBattleFactor::Huge});
        shooter = AddHero({0, 20})->object();
        AddPost({2, 0});
        // Off the line of the bolt, so only a splinter gets here. The case without splinters
        // proves it, as nobody has hurt this post then.
        const Ref<Post> beyond = AddPost({4.5f, .5f});
        Give(Fire("bullet_bolt"), "CreateEffectTrigger", R"({"creation": "$splinter_burst", "probability": 100})");
        Run(.6);
        EXPECT_EQ(beyond->hurt_by, alone ? Ref<Object>() : shooter);
    }
}

TEST_F(HitEffects, LightningJumpsToTheNearestInSight) {
    for (const bool learnt : {false, true}) {
        Anew({learnt ? emBuff::MasterReflection : emBuff::None});
        // From the post that is hit, hidden is 3 away but behind the wall, next is 4 away in the
        // open, and last is 9 away.
        const Ref<Post> hit = AddPost({2, 0}), hidden = AddPost({2, -3}), next = AddPost({2, 4}), last = AddPost({2, 9});
        AddWall({2, -1.5f});
        // The talent named in boostBuff lets the lightning reach the last post as well.
        Give(Fire("bullet_ball", {.through = 0}), "LightningEffector", R"({"thunder": "$thunder", "boostBuff": "MasterReflection"})");
        Run(.5);
        EXPECT_EQ(hit->hurts, Hurts{4});
        EXPECT_EQ(next->hurts, Hurts{4});
        EXPECT_EQ(last->hurts.empty(), !learnt);
        EXPECT_TRUE(hidden->hurts.empty());
    }
}

TEST_F(HitEffects, AStarOfRaysPointsAtFixedAngles) {
    // The shot flies at 90 degrees, yet three rays point to 0, 120 and 240. If they turned with
    // the shot they would be at 90, 210 and 330.
    for (const auto& [count, angles] : {std::pair{0, std::set<int>{}}, {3, {0, 120, 240}}, {4, {45, 135, 225, 315}}}) {
        Anew();
        AddPost({0, 2});
        const std::string fields = R"({"laserBullet": {"bulletProto": "$ray_thin"}, "multiCount": )" + std::to_string(count) + "}";
        Give(Fire("bullet_bolt", {.angle = 90, .through = 1}), "LaserEffector", fields.c_str());
        Run(.6);
        std::set<int> found;
        for (const Ref<RGShortLaser>& ray : FindAllOfType<RGShortLaser>()) found.insert(int(std::lround(ray->object()->Angle())));
        EXPECT_EQ(found, angles);
    }
}

TEST_F(HitEffects, EachEnemyNearTheWayGetsOneStar) {
    // Both stand beside the way, at 2 and at 4; the first is within reach and must be hurt just
    // once while the shot passes.
    const Ref<Post> near = AddPost({5, 2}), far = AddPost({5, 4});
    Give(Fire("bullet_bolt"), "StarEffectTrigger", R"({"fallStar": "$bullet_star"})");
    Run(1.5);
    EXPECT_EQ(near->hurts, Hurts{4});
    EXPECT_TRUE(far->hurts.empty());
}

TEST_F(HitEffects, AStarFallsFromAboveWhereverTheArrowFlies) {
    for (const float way : {0.f, 90.f, 180.f}) {
        Anew();
        AddPost(Direction(way) * 3);
        Give(Fire("bullet_bolt", {.angle = way}), "StarEffectTrigger", R"({"fallStar": "$falling_star"})");
        // Short enough to catch the star while it is still in the air.
        Run(.3);
        const Ref<Object> star = FindObject("falling_star(Clone)");
        ASSERT_TRUE(star);
        // The picture hangs above the place where the star will land, and straight above it, even
        // when the arrow itself is turned.
        EXPECT_GT(star->Find("img")->Position().y, star->Position().y + 1) << way;
        EXPECT_NEAR(star->Find("img")->Position().x, star->Position().x, .01);
    }
}

TEST_F(HitEffects, AShotDropsSomethingOnItsWay) {
    // Drops fall at the start and then after each half second of flight, about 5.2 apart. The post
    // at 2.6 lies midway between two of them, and all stand off the line so the bolt itself misses
    // them.
    const Ref<Post> posts[] = {AddPost({0, 1.5f}), AddPost({5.2f, 1.5f}), AddPost({10.4f, 1.5f})}, between = AddPost({2.6f, 1.5f});
    Give(Fire("bullet_bolt"), "DelayCreateEffector", R"({"target": "$explode_energy", "delayTime": 0.5})");
    Run(1.2);
    for (const Ref<Post>& post : posts) EXPECT_EQ(post->hurts, Hurts{4});
    EXPECT_TRUE(between->hurts.empty());
}

TEST_F(HitEffects, ABloodHoleGrowsSwallowsAndFeedsItsHero) {
    for (const auto& [talent, hurts] : {std::pair{emBuff::None, Hurts{2, 4, 4}}, {emBuff::MasterHold, Hurts{2, 4, 4, 4, 4}}}) {
        Anew({talent});
        shooter = AddHero({-8, 0})->object();
        const Ref<Post> post = AddPost({2, 0});
        // The enemy shot has no speed, so it stays put for the hole to swallow.
        const Ref<Object> hole = Clone(ResourcesUtil::Load("blood_hole")), shot = Fire("foe_pearl", {.camp = 0, .speed = 0});
        hole->Get<OffensiveInterface>()->SetSourceObject(shooter);
        hole->GetInChildren<BloodHoleTrigger>()->DestroySelf(1.2f);
        Run(.1);
        EXPECT_FALSE(shot->Active());
        EXPECT_TRUE(FindObject("blood_drop") || FindObject("blood_drop(Clone)"));
        // With the longer hold the hero vanishes while the hole's work is still going on, and the
        // drops must clear themselves away without him.
        if (talent == emBuff::MasterHold) Destroy(shooter, 1.1f);
        Run(5);
        EXPECT_EQ(post->hurts, hurts);
        EXPECT_FALSE(hole || FindObject("blood_drop") || FindObject("blood_drop(Clone)"));
    }
}

TEST_F(HitEffects, AStrikeHealsOnceHoweverManyItHits) {
    const Ref<RGController> knight = AddKnight();
    shooter = knight->object();
    knight->role_attribute->hp = 1;
    // One strike reaches both posts, yet the health goes up by 1 for each strike and not for each
    // post.
    AddPost({1, 1}), AddPost({1, -1});
    for (const int health : {2, 3}) {
        Fire("strike_drinks");
        Run(2.1);
        EXPECT_EQ(knight->role_attribute->hp, health);
    }
}

TEST_F(HitEffects, AFoeBecomesASheepOnceAndTheSheepPaysNothing) {
    const Ref<RGEController> foe = AddEnemy("enemy_snuffer", {2, -.5f}, 3, false);
    Run(.04);
    Fire("bullet_wool", {.damage = 1});
    Run(.3);
    EXPECT_TRUE(foe->dead);
    Run(1.1);
    // The foe must be gone before the search below, or it might be found in place of the sheep.
    ASSERT_FALSE(foe);
    const Ref<RGEController> sheep = FindOfType<RGEController>();
    ASSERT_TRUE(sheep);
    EXPECT_TRUE(sheep->awake && sheep->temp_enemy && !sheep->can_award);
    // Enough health to outlast the bullet's plain damage, so a dead sheep would mean that it had
    // been changed again. The lower health at the end shows the shot did hit.
    sheep->role_attribute->hp = 50;
    Fire("bullet_wool", {.from = sheep->Position() + Vec2{0, .5f}, .damage = 1});
    Run(.3);
    EXPECT_FALSE(sheep->dead);
    EXPECT_LT(sheep->role_attribute->hp, 50);
}

TEST_F(HitEffects, OnlyTheTameSheepIsHarmless) {
    for (const char* name : {"e_sheep_temp", "e_mummy01_sheep_temp", "ex_mummy01_sheep_temp"}) {
        Anew();
        const Ref<Dummy> hero = AddHero({});
        AddEnemy(name, {.3f, 0});
        Run(6);
        // Made a string so that the text is compared and not the two pointers.
        EXPECT_EQ(hero->hurts.empty(), name == std::string("e_sheep_temp")) << name;
    }
}

TEST_F(HitEffects, ATalentTunesANumberAndGivesItBack) {
    BattleData& run = BattleData::data();
    const Ref<ContinuousDamageTrigger> spores = Fire("bullet_spores")->GetInChildren<ContinuousDamageTrigger>();
    const int plain = spores->damage;
    run.LearnBuff(emBuff::ShieldGas, false);
    // A talent that has nothing to do with the spores; the number must move by 1 for ShieldGas
    // alone.
    run.LearnBuff(emBuff::MaxHp, false);
    EXPECT_EQ(spores->damage, plain + 1);
    // A copy of an already tuned trigger must not be tuned a second time, which would give plain +
    // 2.
    EXPECT_EQ(Clone(spores->object())->Get<ContinuousDamageTrigger>()->damage, plain + 1);
    run.DebugSetBuff(emBuff::ShieldGas, false);
    EXPECT_EQ(spores->damage, plain);
}

TEST_F(HitEffects, AnUpgradedBulletNamesItsBetter) {
    const Ref<Object> shot = Fire("bullet_upgradable");
    EXPECT_EQ(shot->Get<DamageCarrier>()->GetBullet(), shot);
    shot->Get<BulletUpgradeEffector>()->isUpgrade = true;
    // Once upgraded, the carrier names the loaded template of the better bullet instead of the
    // shot in flight.
    EXPECT_EQ(shot->Get<DamageCarrier>()->GetBullet(), ResourcesUtil::Load("bullet_ball"));
}

}  // namespace
