// Blades, fists, guns and bows that are charged, each by rules of its own.
#include "game/bullets/areas/bursts.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/weapon_catalogue/charged/hold_sword.h"
#include "game/weapon_catalogue/charged/reload_clip.h"
#include "witness.h"

namespace {

using Made = Witness::Made;
using Names = std::vector<std::string>;

// Talents are written into BattleData::data(), which the tests reach without going through the
// fixture. The buffs are emptied before the base class tears down, so a talent set in one test
// cannot change the next.
class HeavyBlades : public Range {
protected:
    void TearDown() override {
        BattleData::data().buffs.clear();
        Range::TearDown();
    }
    // The bar is looked for under the holder, not under the weapon.
    static bool HasBar(Witness& seen) { return bool(seen.holder->GetInChildren<ReloadClip>()); }
};

TEST_F(HeavyBlades, AHoldSwordSwingsAfterAFullChargeOnlyAndShowsItsBarEveryTime) {
    Witness seen("154");
    const Ref<Stake> stake = AddStake({1.5f, 0});
    // Stake and witness are shared by the three rounds, so hits is a running total: .76 s adds
    // nothing, and .84 s adds one hit twice. Energy follows it from 1000 to 999 and 998.
    for (const auto& [held, hits] : {std::pair{.76, 0u}, {.84, 1u}, {.84, 2u}}) {
        seen.weapon->SetAttack(true, true);
        Run(.14);
        EXPECT_FALSE(HasBar(seen));
        // The first .14 s have already run, so the whole hold comes to exactly held seconds.
        Run(held - .14);
        EXPECT_TRUE(HasBar(seen));
        seen.weapon->SetAttack(false, true);
        Run(.6);
        EXPECT_FALSE(HasBar(seen));
        EXPECT_EQ(stake->felt.hurts.size(), hits);
        EXPECT_EQ(seen.energy(), 1000 - int(hits));
    }
}

TEST_F(HeavyBlades, AChargeThatLandsExactlyOnItsEndIsFull) {
    Witness seen("154");
    seen.Number<float>("max_time") = 1;
    seen.weapon->SetAutoAttack(1, 5, "test");
    // A sixteenth has an exact binary form, so sixteen frames add up to exactly 1, the max_time
    // set above. A step such as .1 would gather rounding errors and miss the limit itself.
    for (int i = 0; i < 16; ++i) World::Frame(.0625);
    Run(.1);
    EXPECT_EQ(seen.energy(), 999) << "it has let go by itself";
}

TEST_F(HeavyBlades, AnAxeBuysWhirlsWithItsCharge) {
    const struct {
        bool talent;
        double held;
        Names strikes;
    } cases[] = {{false, .76, {"strike"}},
                 {false, .84, {"strike_sweep"}},
                 {true, .36, {"strike"}},
                 {true, .5, {"strike_sweep"}},
                 {true, .84, {"strike_sweep", "strike_sweep"}}};
    for (const auto& [talent, held, strikes] : cases) {
        // The talent is not taken away again inside the loop, so the cases without it have to
        // stand first in the table.
        if (talent) BattleData::data().buffs = {emBuff::MasterContinuous};
        Witness seen("030");
        // The strikes are expected even with no energy at all.
        seen.SetEnergy(0);
        seen.Press(held, 1.2);
        EXPECT_EQ(seen.Each(&Made::kind), strikes) << held;
        EXPECT_TRUE(seen.weapon->activate && seen.weapon->need_lock);
    }
}

TEST_F(HeavyBlades, LittleAxesFlyFromTheWhirlsThatArePaidAndASwitchEndsThem) {
    BattleData::data().buffs = {emBuff::MasterContinuous};
    Witness seen("062");
    // The eight "o" expected below are the six axes and two whirls together.
    seen.SetEnergy(seen.weapon->consume + 1);
    seen.Press(.9, 1.2);
    EXPECT_EQ(seen.Story(), "$oooooooobA") << "six axes and two whirls";
    seen.Press(.9, .06);
    // The switch comes .06 s after the release, while the attack is under way. One "o" is all that
    // may appear, though 1.2 s pass afterwards.
    seen.weapon->StopWeapon();
    Run(1.2);
    EXPECT_EQ(seen.Story(), "o");
    EXPECT_TRUE(seen.weapon->activate && seen.weapon->need_lock);
}

TEST_F(HeavyBlades, TheDarkSwordPaysForItsVorticesAndSwingsOnce) {
    Witness seen("159");
    seen.Number<float>("maxPolyTime") = 1;
    seen.weapon->SetAttack(true, true);
    Run(2.5);
    EXPECT_EQ(seen.energy(), 1000 - 3 * seen.weapon->consume);
    // Called only for its effect: what the long hold made is read away here, so that the story at
    // the end tells of the swing alone.
    seen.Story();
    seen.weapon->SetAttack(false, true);
    // The release is reported three times in all, here and once more a second later, and still
    // only one swing may follow.
    seen.weapon->AttackKeyUp(true);
    Run(1);
    seen.weapon->SetAttack(false, true);
    Run(1);
    EXPECT_EQ(seen.Story(), "obA");
}

TEST_F(HeavyBlades, AWaveSwordGrowsWithItsChargeAndKeepsIt) {
    Witness seen("157");
    seen.Number<float>("max_time") = 2;
    seen.weapon->bulletsInfo[0].damage = 10;
    seen.weapon->bulletsInfo[1].damage = 20;
    seen.Press(1.26, .6);
    EXPECT_EQ(seen.Story(), "obA");
    // Halfway between the 10 and the 20 set above, so a partial charge gives a damage between the
    // two.
    EXPECT_EQ(seen.made.back().hit.damage, 15);

    seen.weapon->SetAttack(true, true);
    // Longer than max_time, so the charge is full when the weapon is put away. The tap of .04 s
    // that follows is far too short to charge, so its larger story can only come from the charge
    // that was kept.
    Run(2.3);
    seen.weapon->StopWeapon();
    Run(.1);
    EXPECT_FALSE(HasBar(seen));
    seen.Press(.04, .6);
    EXPECT_EQ(seen.Story(), "oo$bA");

    seen.SetEnergy(0);
    seen.Press(3, .6);
    EXPECT_EQ(seen.Story(), "obA");
    // Without energy even 3 s of holding leave the damage at that of the first bullet.
    EXPECT_EQ(seen.made.back().hit.damage, 10);
}

TEST_F(HeavyBlades, ASwellingShotIsAsLargeAndHardAsItsCharge) {
    // With the numbers set in the loop, damage is 3 + 20 * charge: .6 gives 15 and 1 gives 23.
    // Size is 2 * charge, and a full charge adds a_size_max, 2 + 1.5 = 3.5. Kick is 16 * charge,
    // 12 at .75, but still nothing at .6.
    const struct {
        float charge;
        const char* kind;
        float size;
        int damage;
        float kick;
    } cases[] = {{.5f, "bullet_hoop", 1, 13, 0},
                 {.6f, "bullet_hoop", 1.2f, 15, 0},
                 {.75f, "bullet_hoop", 1.5f, 18, 12},
                 {1, "bullet_wave", 3.5f, 23, 16}};
    for (const auto& [charge, kind, size, damage, kick] : cases) {
        Witness seen("216");
        seen.Number<float>("max_time") = 1;
        seen.Number<float>("a_size_max") = 1.5f;
        seen.Number<int>("force") = 16;
        seen.weapon->bulletsInfo[0].damage = 3;
        seen.weapon->bulletsInfo[1].damage = 20;
        seen.weapon->bulletsInfo[1].size = 2;
        seen.weapon->SetAttack(true, true);
        // The charge is written directly, between press and release, so the expected values do not
        // depend on how frames add up.
        seen.weapon->Get<ChargeWeapon>()->a_time = charge;
        seen.weapon->SetAttack(false, true);
        EXPECT_EQ(seen.Story(), "obA$");
        EXPECT_EQ(seen.made.at(0).kind, kind);
        EXPECT_FLOAT_EQ(seen.made[0].flight.size, size);
        EXPECT_EQ(seen.made[0].hit.damage, damage);
        EXPECT_EQ(seen.holder->inertial_vel, kick);
        // The push may not point forwards. Zero is allowed too, since the weaker charges have no
        // kick.
        EXPECT_LE(seen.holder->force_direction.x, 0);
    }
}

TEST_F(HeavyBlades, AFanBowLoosesTheArrowsThatItHasNocked) {
    for (const int later : {1, 5}) {
        Witness seen("253");
        seen.Number<int>("angle") = 20;
        int loosed = 0;
        seen.weapon->Get<IDelayReleaseWeapon>()->onDelayedBulletRelease.Add([&](Ref<Object>) { ++loosed; });
        seen.weapon->SetAttack(true, true);
        // Changed after the press and before the release: with 1 or 5 set here, the three arrows
        // already nocked must still be the ones that fly.
        seen.Number<int>("multiCount") = later;
        Run(.3);
        EXPECT_LT(seen.made.at(2).object->Position().x, 1) << "on the string";
        seen.weapon->SetAttack(false, true);
        Run(.2);
        EXPECT_EQ(loosed, 3);
        EXPECT_GT(seen.made[2].object->Position().x, 3);
        EXPECT_EQ(seen.Story(), "ooobA$");
        EXPECT_EQ(seen.Each(&Made::angle), (std::vector<int>{-20, 0, 20}));
    }
}

TEST_F(HeavyBlades, AHurledAxeSwingsAtATapAndFliesAfterACharge) {
    Witness seen("162");
    // A copy, taken before any throw, to compare the thrown axe with.
    const BulletInfoInspector largest = seen.weapon->bulletsInfo[2];
    seen.Press(.1, 1);
    EXPECT_EQ(seen.Story(), "obA$obA$");

    seen.holder->SetFacing(-1);
    seen.Press(1.1, .1);
    EXPECT_EQ(seen.Story(), "ob$A");
    const Ref<RGBullet> thrown = seen.made.back().object->Get<RGBullet>();
    EXPECT_EQ(thrown->damageInfo.damage, largest.damage);
    EXPECT_EQ(thrown->damageInfo.throughCount, largest.throughCount);
    // The holder faces left by now, hence the minus sign.
    EXPECT_NEAR(thrown->rigid2d->Velocity().x, -largest.speed, .01);
    Run(.5);

    // Put away, it throws what it holds, and a mere tap comes to nothing.
    for (const auto& [held, story] : {std::pair{.5, "ob$A"}, {.1, ""}}) {
        seen.weapon->SetAttack(true, true);
        Run(held);
        seen.weapon->StopWeapon();
        Run(1);
        EXPECT_EQ(seen.Story(), story);
        EXPECT_TRUE(seen.weapon->Find("w")->Get<SpriteRenderer>()->Enabled());
        EXPECT_FALSE(HasBar(seen));
    }
}

TEST_F(HeavyBlades, ADashThatMeetsAWallAndAnEnemyAtOnceEndsOnce) {
    Witness seen("207");
    seen.Press(1.2, .1);
    // Friction tells whether the dash is running: 1 while it lasts, .8 once it has ended.
    EXPECT_NEAR(seen.holder->friction, 1, .001);
    EXPECT_EQ(seen.Story(), "$");
    const Ref<Stake> stake = AddStake(seen.weapon->gun_point->Position());
    // Wall and stake share one spot, so both are met within the same moment. A single "A" below
    // shows that the dash ended once.
    AddWall(stake->Position());
    Run(.02);
    EXPECT_EQ(stake->felt.hurts.size(), 1u);
    EXPECT_NEAR(seen.holder->friction, .8, .001);
    EXPECT_EQ(seen.Story(), "A");
    Run(.3);
    EXPECT_EQ(stake->felt.hurts.size(), 2u) << "and its blast";
}

TEST_F(HeavyBlades, ADashThatCannotMoveEndsAfterHalfASecond) {
    Witness seen("207");
    // .44 s after the release the dash still runs, and at .56 s it must be over, which brackets
    // the half second.
    seen.Press(1.2, .44);
    EXPECT_NEAR(seen.holder->friction, 1, .001);
    Run(.12);
    EXPECT_NEAR(seen.holder->friction, .8, .001);
}

TEST_F(HeavyBlades, AChannelFinishesOnlyWhenItWasHeldLongEnough) {
    Witness seen("215");
    // The count begins anew with each call, so the numbers below are not totals.
    const auto shots = [&] { return seen.Each(&Made::kind).size(); };
    seen.Press(1.9);
    EXPECT_EQ(shots(), 0u);
    seen.Press(2.1);
    EXPECT_EQ(shots(), 1u);
    EXPECT_EQ(seen.weapon->texts()[0], std::to_string(seen.weapon->atk()) + "~" + std::to_string(3 * seen.weapon->atk()));

    seen.weapon->SetAttack(true, true);
    Run(2.1);
    // 2.1 s would have been enough for a shot on release, but putting the weapon away must not
    // count as one.
    seen.weapon->StopWeapon();
    EXPECT_EQ(shots(), 0u) << "put away";

    seen.weapon->SetAutoAttack(1, 9, "test");
    // Room for two channels of about two seconds each, without a release from the test.
    Run(4.2);
    EXPECT_EQ(shots(), 2u);
    seen.SetEnergy(1);
    Run(.5);
    EXPECT_EQ(shots(), 1u) << "when the energy runs out";
    EXPECT_FALSE(HasBar(seen));
    // The holder must not stay slowed after a channel that ended by itself.
    EXPECT_NEAR(seen.holder->attribute()->speed_rate, 0, .001);
}

}  // namespace
