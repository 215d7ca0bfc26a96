// Clouds, lights, bursts, bombs and lightning.
#include "gallery.h"
#include "game/bullets/areas/bursts.h"
#include "game/bullets/areas/healing_circle.h"
#include "game/bullets/bomb.h"
#include "game/bullets/hits.h"
#include "game/bullets/lightning/chain_lightning.h"
#include "game/companions/mount_controller.h"
#include "game/effects/blasts/clouds.h"
#include "game/foundation/lists/talents_and_factors.h"

namespace {

class Areas : public Gallery {
protected:
    // Takes the area from the pool instead of cloning it, so a second call can get an object that
    // has already lived once. The credit is what lets a test compare the source of a wound with
    // the shooter.
    Ref<Object> Arm(const std::string& name) {
        const Ref<Object> area = PrefabPool::Inst()->Take(ResourcesUtil::Load(name), Vec2{});
        Hits::Credit(area, shooter);
        return area;
    }
};

TEST_F(Areas, BeatOnTheirSidesAndHeedTheShieldTalents) {
    struct Case {
        const char* area;
        std::vector<emBuff> talents;
        Hurts enemy, hero;
    };
    // Round brackets matter here: Hurts(5, 1) is five hurts of 1, while braces would make a list
    // of the two numbers 5 and 1.
    const auto beats = [](int count, int damage) { return Hurts(std::size_t(count), damage); };
    // The first rows show how a talent works: plain gas_both hurts both sides twelve times for 1,
    // ShieldGas raises the enemy's hurts to 2 and spares the hero, and ShieldFire changes nothing
    // because it belongs to another element.
    const Case cases[] = {
        {"gas_both", {}, beats(12, 1), beats(12, 1)},
        {"gas_both", {emBuff::ShieldGas}, beats(12, 2), {}},
        {"gas_both", {emBuff::ShieldFire}, beats(12, 1), beats(12, 1)},
        {"gas", {}, beats(10, 1), {}},
        {"foe_gas", {}, {}, beats(5, 1)},
        {"fire_patch", {emBuff::ShieldFire}, beats(10, 2), {}},
        {"foe_fire_patch", {}, {}, beats(10, 1)},
        {"fire_gas", {emBuff::ShieldGas}, {3, 2, 3, 2, 3, 2, 3, 2, 3, 2}, {}},
        {"foe_fire_gas", {emBuff::ShieldFire}, {}, beats(5, 1)},
        {"frost", {emBuff::ShieldIce}, beats(8, 2), {}},
        {"foe_frost", {emBuff::ShieldIce}, {}, {}},
        {"foe_curse_gas", {emBuff::ShieldGas}, {}, {}},
        {"holy_light", {}, beats(4, 1), {}},
        {"healing_circle", {}, {20}, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.area);
        Clear(c.talents);
        const Ref<Dummy> enemy = AddDummy({1, 0}), outside = AddDummy({5, 0});
        const Ref<Visitor> hero = AddHero({-1, 0});
        // The second life has to match the first, which shows that nothing is left over from an
        // earlier use. Exchanging the hurts for an empty list keeps the two lives apart.
        for (int life = 0; life < 2; ++life) {
            const Ref<Object> area = Arm(c.area);
            Run(9);
            // Either end is accepted: the area is destroyed, which empties the reference, or it is
            // switched off for later use.
            EXPECT_FALSE(area && area->Active());
            EXPECT_EQ(std::exchange(enemy->felt.hurts, {}), c.enemy);
            EXPECT_EQ(std::exchange(hero->felt.hurts, {}), c.hero);
        }
        EXPECT_TRUE(outside->wounds.empty());
        for (const Wound& wound : enemy->wounds) EXPECT_TRUE(wound.source == shooter);
    }
}

TEST_F(Areas, AMountThatGasCantHarmSparesItsRiderOnlyTheGas) {
    const Ref<Visitor> rider = AddHero({1, 0});
    const Ref<Object> beast = Object::Make("mvaken");
    beast->SetActive(false);
    rider->mount = beast->Add<RGMountController>();
    for (const char* area : {"foe_gas", "foe_curse_gas", "foe_fire_gas"}) Arm(area);
    Run(6);
    // Five hurts of 1 are what foe_fire_gas deals by itself. If foe_gas got through as well, its
    // own hurts would lengthen the list.
    EXPECT_EQ(rider->felt.hurts, Hurts(5, 1));
}

TEST_F(Areas, GasSlowsEightEnemiesAtMostAndTakesItsDamageFromRecords) {
    std::vector<Ref<Dummy>> crowd;
    // Steps of 40 degrees spread nine enemies evenly over a circle of radius 2, from 0 to 320
    // degrees, so all are equally far from the gas.
    for (int i = 0; i < 9; ++i) crowd.push_back(AddDummy(Direction(40.f * float(i)) * 2));
    // The damage of 4 is handed over in the record and replaces the 1 that the same gas deals in
    // the table above.
    PrefabPool::Inst()->Take(ResourcesUtil::Load("gas"), Vec2{})->Get<BulletGas>()->UpdateInfo({}, DamageInfo().SetDamage(4));
    Run(.1);
    EXPECT_EQ(std::ranges::count_if(crowd, [](const Ref<Dummy>& dummy) { return dummy->felt.hurts == Hurts{4}; }), 8);
    // Which enemy is left out isn't fixed, so the slowdown is tied to the wounds: eight have -.8
    // and the ninth keeps 0.
    for (const Ref<Dummy>& dummy : crowd) EXPECT_FLOAT_EQ(dummy->attribute()->speed_rate, dummy->wounds.empty() ? 0 : -.8f);
}

TEST_F(Areas, FrostFreezesEnemiesOnEveryFourthBeat) {
    Arm("frost");
    Run(.2);
    // Joins after the frost has begun, so its beats don't line up with the enemy's arrival. There
    // is no ice 1.6 seconds later, but there is after a further .4.
    const Ref<Dummy> latecomer = AddDummy({1, 0});
    Run(1.6);
    EXPECT_FALSE(latecomer->Find("buff_ice"));
    Run(.4);
    EXPECT_TRUE(latecomer->Find("buff_ice"));
}

TEST_F(Areas, AHealingCircleHealsThreeTimesAndArmoursOnce) {
    const Ref<Visitor> hero = AddHero({3, 0});
    // Leaves room above the starting health of 5, so that three heals of 2 add their full 6 and
    // reach 11.
    hero->attribute()->max_hp = 20;
    const Ref<BulletGreenLight> circle = Clone(ResourcesUtil::Load("healing_circle"))->Get<BulletGreenLight>();
    circle->hpValue = 2;
    circle->strengthen = true;
    circle->armor_buff = Object::Make("armour");
    circle->SetSourceObject(shooter);
    Run(3);
    EXPECT_EQ(hero->attribute()->hp, 5 + 6);
    EXPECT_TRUE(hero->Find("armour"));
    // Find is content with a single match, so the children are counted to catch a second armour of
    // the same name.
    std::vector<Ref<Object>> armours;
    for (int i = 0; i < hero->object()->ChildCount(); ++i)
        if (hero->object()->Child(i)->name == "armour") armours.push_back(hero->object()->Child(i));
    EXPECT_EQ(armours.size(), 1u);
}

TEST_F(Areas, APullIsStrongerFurtherOutAndAPushIsNot) {
    const Ref<Dummy> near = AddDummy({3, 0}), far = AddDummy({0, 6});
    const Ref<Visitor> hero = AddHero({10, 0});
    Fire("bullet_pull");
    // The same template serves as a push once is_poly is off. It is started after the pull, so
    // each list of pushes holds the pull first and the push second.
    const Ref<Object> push = Clone(ResourcesUtil::Load("bullet_pull"));
    push->Get<BulletPolymerization>()->is_poly = false;
    push->Get<BulletPolymerization>()->UpdateInfo({}, {});
    Clone(ResourcesUtil::Load("foe_pull"));
    Run(.02);
    // The pull gives 7.5 at distance 3 and 15 at distance 6, while the push gives 15 at both.
    EXPECT_EQ(near->felt.pushes, (std::vector{7.5f, 15.f}));
    EXPECT_EQ(far->felt.pushes, (std::vector{15.f, 15.f}));
    EXPECT_FLOAT_EQ(hero->inertial_vel, 10);
    // The hero stands at x = 10, so a negative direction means being drawn towards the origin.
    EXPECT_LT(hero->force_direction.x, 0);
}

TEST_F(Areas, ABlackHoleThatWasArmedTwicePullsOnceABeatAndThenBursts) {
    const Ref<Dummy> dummy = AddDummy({0, 1.5f});
    // Fire has already armed the hole, and FlushInfo does it again. If that started a second round
    // of beats, there would be more than five hurts of 4 before the burst of 5.
    Fire("bullet_black_hole", {.damage = 9, .speed = 0})->Get<RGBullet>()->FlushInfo();
    Run(3);
    EXPECT_EQ(dummy->felt.hurts, (Hurts{4, 4, 4, 4, 4, 5}));
}

TEST_F(Areas, ABombThatIsShotGoesOffAtOnceAndOnlyOnce) {
    const Ref<Dummy> dummy = AddDummy({3, 1.8f});
    // The bomb lies close to the bolt's path along the x axis, while the dummy stands 2.2 units
    // above the bomb, away from that path, and is reached by the blast.
    const Ref<BulletBoom> bomb = Clone(ResourcesUtil::Load("floor_bomb"), {3, -.4f})->Get<BulletBoom>();
    bomb->UpdateInfo(BulletInfo().SetSourceObject(shooter), DamageInfo().SetDamage(11).SetCamp(1));
    Fire("bullet_bolt");
    Run(.4);
    EXPECT_FALSE(bomb);
    Run(2);
    ASSERT_FALSE(dummy->wounds.empty());
    EXPECT_EQ(dummy->wounds[0].damage, 11);
    // Counted only after two more seconds, so that a second explosion from the bomb's own timer
    // would show up as another 11.
    EXPECT_EQ(std::ranges::count(dummy->felt.hurts, 11), 1);
}

TEST_F(Areas, LightningJumpsByItsRule) {
    struct Case {
        const char* kind;
        bool intensive;
        std::vector<emBuff> talents;
        std::vector<Hurts> hurts;  // of enemies who stand four units apart
    };
    // One list per enemy, from the nearest on. A lone enemy is struck twice, for 3 and then 6; of
    // six enemies five are struck, and MasterReflection adds the sixth. In the intensive rows the
    // damage grows by 2 from one struck enemy to the next, as in 5, 7, 9.
    const Case cases[] = {
        {"chain_lightning", false, {}, {{3, 6}}},
        {"chain_lightning_jumps", false, {}, {{3}}},
        {"chain_lightning", false, {}, {{3, 3, 3}, {3, 3}}},
        {"chain_lightning", false, {}, {{3}, {3}, {3}, {3}, {3}, {}}},
        {"chain_lightning", false, {emBuff::MasterReflection}, {{3}, {3}, {3}, {3}, {3}, {3}}},
        {"chain_lightning", true, {emBuff::MasterLaser}, {{5}, {7}, {9}}},
        {"shuttle_lightning", false, {}, {{6}}},
        {"shuttle_lightning", true, {emBuff::MasterLaser}, {{}, {7}, {9}, {11}, {13}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.kind) + " among " + std::to_string(c.hurts.size()));
        Clear(c.talents);
        std::vector<Ref<Dummy>> row;
        for (std::size_t i = 0; i < c.hurts.size(); ++i) row.push_back(AddDummy({4.f * float(i), 0}));
        const Ref<Object> lightning = Clone(ResourcesUtil::Load(c.kind));
        // The two kinds carry different components with their own start methods, so the component
        // found decides which one is called. Both begin at the first enemy with damage 3.
        if (const Ref<BulletThunder> thunder = lightning->Get<BulletThunder>())
            thunder->StartThunder(c.intensive, row[0]->object(), 3);
        else
            lightning->Get<ShuttleBullet>()->StartFlyBulelt(c.intensive, row[0]->object(), 3);
        Run(1.5);
        for (std::size_t i = 0; i < row.size(); ++i) EXPECT_EQ(row[i]->felt.hurts, c.hurts[i]) << i;
        // The hurts are compared before this wait, which only gives the lightning time to remove
        // itself.
        Run(4);
        EXPECT_FALSE(lightning);
    }
}

TEST_F(Areas, NewLightningBulletsStrikeOnceThoughTheyAreTakenAndStarted) {
    const Ref<Dummy> dummy = AddDummy({0, 3});
    Fire("bullet_arcs", {.speed = 0});
    Fire("bullet_thunder_call", {.damage = 7});
    Run(.1);
    // One entry for each bullet: 4 from the shot without a given damage, 7 from the other. A
    // strike both on being taken and on being started would double them.
    EXPECT_EQ(dummy->felt.hurts, (Hurts{4, 7}));
}

TEST_F(Areas, ThunderIsNotCalledOnWhoIsBehindAWall) {
    const Ref<Dummy> hidden = AddDummy({6, 0});
    AddWall({3, 0});
    Fire("bullet_thunder_call");
    Run(.5);
    EXPECT_TRUE(hidden->wounds.empty());
    // A call that finds nobody must still end, so no bullet may be left over after half a second.
    EXPECT_TRUE(Flying("bullet_thunder_call").empty());
}

}  // namespace
