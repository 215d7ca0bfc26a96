/*
 * Checks blasts and what belongs to them: hammers, fuses, ice, lightning balls, gas and delayed
 * hits. A test puts targets around the middle, sets off a blast with Fire or Place, and after some
 * time compares the hits, pushes and buffs that the targets kept. Blasts that need settings are
 * fired with false, filled in, and started by calling OnTaken. Most checks hang on time, so the
 * lengths given to Run are chosen just before and just after something should happen. One test
 * runs the content checks on assets it has spoilt, and mends them again.
 */
#include <nlohmann/json.hpp>

#include "engine/content/checks.h"
#include "game/bullets/split/bullet_split.h"
#include "game/effects/blasts/delay_explode.h"
#include "game/effects/blasts/explode.h"
#include "game/effects/blasts/hammer_blast.h"
#include "game/effects/blasts/ice_blasts.h"
#include "game/effects/blasts/lightning_ball.h"
#include "game/effects/buffs/buff.h"
#include "game/effects/strikes/delay_hit.h"
#include "game/effects/strikes/particle_trigger.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/weapons/weapon.h"
#include "proving_ground.h"

namespace {

class Blasts : public ProvingGround {
protected:
    // Asks for two copies at half damage. The getter has to be set before SplitBullet, which takes
    // its numbers from there.
    static void Split(const Ref<Object>& bullet) {
        DefaultWeaponBulletSpliter spliter;
        spliter.splitConfigGetter = [] { return BulletSplitConfig{.count = 2, .damageFactor = .5f}; };
        spliter.SplitBullet(bullet);
    }
};

TEST_F(Blasts, WhatEachKindCostsEnemyHeroPetAndBox) {
    struct Case {
        const char* blast;
        emBuff talent;
        int enemy, hero, pet, box;
    };
    // What a hero's own explode costs his side is halved, 12 to 6, and ShieldFire halves it again
    // to 3. A foe's hammer hits the hero in full and his pet for half, and ShieldIce halves both:
    // 6 and 3.
    const Case cases[] = {
        {"explode", emBuff::None, 12, 6, 6, 12},
        {"explode", emBuff::ShieldFire, 12, 3, 3, 12},
        {"explode_hero", emBuff::None, 12, 0, 0, 12},
        {"explode_energy", emBuff::None, 12, 0, 0, 12},
        {"foe_blast_energy", emBuff::ShieldFire, 0, 6, 6, 12},
        {"hammer_blast", emBuff::None, 12, 0, 0, 12},
        {"foe_hammer_blast", emBuff::None, 0, 12, 6, 12},
        {"foe_hammer_blast", emBuff::ShieldIce, 0, 6, 3, 12},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.blast);
        Anew({c.talent});
        const Ref<Post> enemy = AddPost({1, 0});
        const Ref<Dummy> hero = AddHero({-1, 0});
        const Ref<StuffedPet> pet = AddPet({0, 1});
        const Ref<RGBox> box = AddBox({0, -1});
        Fire(c.blast, {.damage = 12});
        Run(1.6);
        // Only the first hit is compared, as buffs may add more later; one who wasn't hit counts
        // as 0.
        EXPECT_EQ(First(enemy->hurts), c.enemy);
        EXPECT_EQ(enemy->hurt_by == shooter, c.enemy > 0);
        EXPECT_EQ(First(hero->hurts), c.hero);
        EXPECT_EQ(First(pet->hurts), c.pet);
        // A box starts with 1000, so what is missing is what the blast took.
        EXPECT_EQ(1000 - box->hp, c.box);
        EXPECT_FALSE(FindOfType<DamageCarrier>());
    }
}

TEST_F(Blasts, ACriticalHammerDoublesOrLeavesItsBuff) {
    const Ref<Post> post = AddPost({1, 0});
    Fire("hammer_blast", {.critic = 100});
    Run(1.1);
    Fire("hammer_blast_ice", {.critic = 100});
    Run(.1);
    EXPECT_EQ(post->hurts, (Hurts{8, 4}));
    // The push follows the damage: 8 pushes with 24 and 4 with 12. The ice hammer spends its
    // critical hit on the buff and so stays at 4.
    EXPECT_EQ(post->pushes, (std::vector<float>{24, 12}));
    EXPECT_TRUE(post->Find("buff_ice"));
}

TEST_F(Blasts, AHammerGrowsWithTheTalentAndOnceInAZone) {
    Anew({emBuff::MasterLaser});
    const Ref<ExplodeHammer> blast = Fire("hammer_blast")->Get<ExplodeHammer>();
    EXPECT_EQ(blast->object()->LocalScale(), (Vec2{1.5f, 1.5f}));
    // The second call must change nothing: damage goes from 4 to 9, not to 14.
    for (int i = 0; i < 2; ++i) blast->Enlarge(5, 2);
    EXPECT_EQ(blast->object()->LocalScale(), (Vec2{2.5f, 2.5f}));
    EXPECT_EQ(blast->damage, 9);

    Anew();
    Fire("bullet_zone", {.damage = 3, .speed = 0});
    Run(.3);
    // The hammer's own 4 and the zone's 3.
    EXPECT_EQ(Fire("hammer_blast")->Get<ExplodeHammer>()->damage, 7);
}

TEST_F(Blasts, AHammersLightningFindsTheNearestInSight) {
    for (const auto& [talent, damage] : {std::pair{emBuff::None, 4}, {emBuff::MasterLaser, 6}}) {
        Anew({talent});
        // The hidden post is the nearest of all at 4, but a wall stands between. Those at 4.2, 4.5
        // and 5 are struck, and the fourth, at about 5.7, is one too many.
        const Ref<Post> hidden = AddPost({-4, 0}), seen[] = {AddPost({4.2f, 0}), AddPost({0, 4.5f}), AddPost({0, -5})},
                        fourth = AddPost({4, 4});
        AddWall({-2, .5f});
        Fire("hammer_blast_lightning");
        Run(.2);
        for (const Ref<Post>& post : seen) EXPECT_EQ(post->hurts, Hurts{damage});
        EXPECT_TRUE(hidden->hurts.empty() && fourth->hurts.empty());
    }
}

TEST_F(Blasts, AHammersBombsGoOffTogether) {
    const Ref<Post> posts[] = {AddPost({10, 0}), AddPost({20, 0}), AddPost({30, 0})};
    const Ref<ExplodeHarmmerBoom> blast = Fire("hammer_blast_bombs", {}, false)->Get<ExplodeHarmmerBoom>();
    // Each bomb lands one unit beside a post, so the posts tell which bombs have gone off.
    blast->boom_positions = {{11, 0}, {21, 0}, {31, 0}};
    blast->boom_time = .9f;
    blast->time_interval = .3f;
    blast->OnTaken();
    Run(.86);
    for (const Ref<Post>& post : posts) EXPECT_TRUE(post->hurts.empty());
    // From .86 to 1.02 seconds: the interval of .3 may not hold back the later bombs' blasts.
    Run(.16);
    for (const Ref<Post>& post : posts) EXPECT_EQ(First(post->hurts), 4);
}

TEST_F(Blasts, SplitCopiesAppearInTurnSmallerAndWeaker) {
    for (const char* name : {"hammer_blast", "lightning_ball", "delay_bomb"}) {
        SCOPED_TRACE(name);
        Anew();
        const Ref<Object> original = Fire(name, {.damage = 10});
        // Only the ball needs its numbers from outside, and it must have them before it is split.
        if (const Ref<HarmmerLightningArc> ball = original->Get<HarmmerLightningArc>()) ball->Init(2, .5f, 2, 5);
        Split(original);
        // The copies aren't there at once; they appear within the next tenth of a second.
        EXPECT_EQ(FindAllOfType<DamageCarrier>().size(), 1u);
        Run(.1);
        const std::vector<Ref<DamageCarrier>> all = FindAllOfType<DamageCarrier>();
        EXPECT_EQ(all.size(), 3u);
        for (const Ref<DamageCarrier>& one : all) {
            // The original is weakened along with its copies: 10 * .5 for each of the three.
            EXPECT_EQ(one->damageInfo.damage, 5);
            EXPECT_EQ(one->object()->LocalScale().x, .75f);
            EXPECT_LE(one->Position().Length(), 1.5f);
            if (const Ref<DelayExplode> bomb = one->Get<DelayExplode>()) { EXPECT_TRUE(bomb->useCustomData); }
        }
        // Long enough for the slowest of the three kinds, copies included, to finish.
        Run(4.5);
        EXPECT_FALSE(FindOfType<DamageCarrier>());
    }
}

TEST_F(Blasts, ABallStrikesOnItsBeatUntilItIsGone) {
    const Ref<Post> posts[] = {AddPost({1, 0}), AddPost({2, 0}), AddPost({3, 0})};
    Fire("lightning_ball")->Get<HarmmerLightningArc>()->Init(2, .55f, 2, 5);  // no beat falls on its last moment
    Run(3);
    // Beats at 0, .55, 1.1 and 1.65 fit into two seconds and the next, at 2.2, doesn't, which
    // makes four hits.
    EXPECT_EQ(posts[0]->hurts, Hurts(4, 4));
    EXPECT_EQ(posts[1]->hurt_by, shooter);
    EXPECT_TRUE(posts[2]->hurts.empty());
}

TEST_F(Blasts, AHammerPaysOnceForItsBlowAndItsBall) {
    // One blow costs 2. If the ball were charged as well, 2 energy wouldn't be enough for it; with
    // 1 there is neither.
    for (const auto& [energy, balls] : {std::pair{2, 1u}, {1, 0u}}) {
        Anew();
        const Ref<RGController> knight = AddKnight();
        const Ref<RGWeapon> hammer = Clone(ResourcesUtil::Load<RGWeapon>("weapon_221"));
        knight->SetWeapon(hammer);
        Run(.5);
        hammer->consume = 2;
        knight->attribute()->SetEnergy(energy);
        hammer->object()->Send("Attack");
        EXPECT_EQ(FindAllOfType<HarmmerLightningArc>().size(), balls);
        if (balls) { EXPECT_EQ(knight->attribute()->energy(), 0); }
    }
}

TEST_F(Blasts, AFuseTellsItsListenersAndReleasesItsBlast) {
    const Ref<Post> post = AddPost({1, 0});
    const Ref<DelayExplode> bomb = Fire("delay_bomb", {.damage = 7}, false)->Get<DelayExplode>();
    int early = 0, late = 0;
    bomb->onExplodeStart.Add([&] { ++early; });
    // Being taken into use drops the listeners from before, so those who want to hear of the blast
    // must sign up after this call.
    bomb->OnTaken();
    bomb->onExplodeStart.Add([&] { ++late; });
    Run(.9);
    EXPECT_TRUE(post->hurts.empty());
    // The fuse burns down between .9 and 1.06 seconds.
    Run(.16);
    EXPECT_EQ(post->hurts.at(0), 7);
    EXPECT_EQ(post->hurt_by, shooter);
    EXPECT_EQ(std::pair(early, late), std::pair(0, 1));

    for (const auto& [talent, size] : {std::pair{emBuff::None, 1.8f}, {emBuff::MasterLaser, 2.6f}}) {
        Anew({talent});
        const Ref<Post> near = AddPost({1, 0});
        Place("delay_energy");
        Run(1.1);
        EXPECT_EQ(near->hurts, Hurts{10});
        EXPECT_FLOAT_EQ(FindOfType<ExplodeEnergy>()->object()->LocalScale().x, size);  // the blast doubles itself for the talent
    }
}

TEST_F(Blasts, ADelayedHitSparesWhoIsGoneAndASparkHitsOnce) {
    const Ref<Post> stays = AddPost({}), leaves = AddPost({9, 0});
    for (const Ref<Post>& post : {stays, leaves}) Place("delay_hit")->Get<DelayHit>()->UpdateAttribute(shooter, post, 5);
    // Gone before the delayed hit falls due, which must then cope with a target that no longer
    // exists.
    Destroy(leaves->object(), .5f);
    const Ref<Object> spark = Clone(ResourcesUtil::Load("spark_that_burns"));
    spark->Get<RGParticleTrigger>()->initCollider(2, 0, 0, 1, 0, {}, shooter);
    Run(1.1);
    // The spark burns at once and the delayed hit comes after it.
    EXPECT_EQ(stays->hurts, (Hurts{2, 5}));
    EXPECT_FALSE(spark->Active());
}

TEST_F(Blasts, ThePackerRefusesALongFuseAndAnUnknownNumber) {
    struct Names : ContentReport {
        // Gathers the names of the assets complained about and lets the reports of the other form
        // go by.
        std::set<std::string> wrong;
        void Wrong(const std::string& asset, const std::string&) override { wrong.insert(asset); }
        void Wrong(const std::string&, int, const std::string&) override {}
    } report;
    const Ref<Component> modifier = ResourcesUtil::Load("bullet_storm_seed")->Get("GeneralBuffModifier");
    // Writes into the loaded assets themselves and not into clones, as the checks look at those.
    const auto write = [&](float fuse, const char* field) {
        ResourcesUtil::Load<DelayExplode>("delay_bomb")->boom_time = fuse;
        modifier->Class().Read({{"fieldName", field}}, modifier->Class().from_component(modifier.Get()));
    };
    write(4, "most");
    for (const ContentCheck& check : ContentChecks())
        if (check.name == "fuses" || check.name == "talents' numbers") check.run(report);
    // Later tests load the same assets, so both get usable values back before anything is
    // compared.
    write(1, "max_count");
    // Exactly these two: a complaint about any other asset fails the test too.
    EXPECT_EQ(report.wrong, (std::set<std::string>{"bullet_storm_seed", "delay_bomb"}));
}

TEST_F(Blasts, AnIceWallHurtsWhileItRisesThenStopsOnlyTheOtherSide) {
    // The wall's owner stands far off, so that neither the wall nor the pearl touches him.
    shooter = AddHero({0, 20})->object();
    const Ref<Post> post = AddPost({.5f, 0});
    const Ref<ExplodeIceBox> block = Place("ice_wall")->Get<ExplodeIceBox>(), next = Place("ice_wall", {1, 0})->Get<ExplodeIceBox>();
    Run(.3);
    // One hit from each of the two blocks, yet the buff below is there only once.
    EXPECT_EQ(post->hurts, (Hurts{6, 6}));
    EXPECT_EQ(post->object()->ChildCount(), 1);  // one buff
    EXPECT_EQ(next->hp, 6);
    EXPECT_TRUE(InSight({-2, 0}, {3, 0}, hides_foes));  // who raised it goes on aiming

    // Comes when the wall has finished rising, and must not be hurt by it.
    const Ref<Post> late = AddPost({0, .5f});
    const Ref<Object> foes = Fire("foe_pearl", {.from = {-2, .4f}, .camp = 0});
    EXPECT_FALSE(block->Hit(1, shooter, 1));
    Run(.3);
    // The hero's hit was refused, so the pearl's 4 is all that has gone from the 6.
    EXPECT_EQ(block->hp, 2);
    EXPECT_FALSE(foes && foes->Active());
    EXPECT_TRUE(late->hurts.empty());
    Fire("explode_energy");
    Run(.1);
    EXPECT_EQ(block->hp, 2) << "a hero's blast spares it";
    Run(1.4);
    EXPECT_FALSE(block || next);
}

TEST_F(Blasts, AnIcicleStaysButANecromancersShatters) {
    const Ref<Post> post = AddPost({});
    const Ref<Object> plain = Place("icicle"), bony = Fire("icicle_nec", {.critic = 100});
    // The shattering icicle is told whose it is before time runs.
    bony->Get<OffensiveInterface>()->SetSourceObject(shooter);
    Run(.1);
    // The plain one does 3, and the other a doubled 4.
    EXPECT_EQ(post->hurts, (Hurts{3, 8}));
    EXPECT_TRUE(plain && !bony);
    Run(2);
    EXPECT_FALSE(plain);
}

TEST_F(Blasts, TheGreatBombLeavesGasThatHarmsEverybody) {
    Place("explode_nuclear");
    // Hero and post come a second after the bomb, so what hurts them is what it left behind.
    Run(1);
    const std::vector<Ref<ExplodeDamageCarrier>> all = FindAllOfType<ExplodeDamageCarrier>();
    // front and back below need a list that isn't empty.
    ASSERT_EQ(all.size(), 22u);
    // The list holds blasts and gas, and one of its ends is gas: if the last is an Explode, the
    // first is taken.
    const Vec2 cloud = all.back()->Get<Explode>() ? all.front()->Position() : all.back()->Position();
    const Ref<Dummy> hero = AddHero(cloud);
    const Ref<Post> post = AddPost(cloud);
    Run(1);
    EXPECT_FALSE(hero->hurts.empty() || post->hurts.empty());
}

TEST_F(Blasts, GasHandsOutItsBuffUntilItEnds) {
    const Ref<Object> cloud = Place("gas_plague");
    Run(3.2);
    const Ref<Post> in_time = AddPost({2, 0}), outside = AddPost({4, 0});
    Run(.9);
    // This one comes at 4.1 seconds, when the cloud can still be seen but hands out nothing more.
    // The cloud itself goes between 6.1 and 6.6.
    const Ref<Post> too_late = AddPost({0, 2});
    Run(2);
    EXPECT_EQ(in_time->hurt_by, shooter);
    EXPECT_TRUE(outside->hurts.empty() && too_late->hurts.empty());
    EXPECT_TRUE(cloud->Active());
    Run(.5);
    EXPECT_FALSE(cloud->Active());

    for (const bool shielded : {false, true}) {
        Anew({shielded ? emBuff::ShieldGas : emBuff::None});
        const Ref<Dummy> hero = AddHero({1, 0});
        Place("gas_violet");
        Run(1.2);
        // More than a second in the gas leaves one buff and not one for each beat.
        EXPECT_EQ(hero->object()->GetAllInChildren<RGBuff>().size(), shielded ? 0u : 1u);
    }
}

}  // namespace
