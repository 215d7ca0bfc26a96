// Blades, spears, hammers and drills, and the order in which weapons tell of an attack.
#include "game/effects/blasts/hammer_blast.h"
#include "game/effects/strikes/drill.h"
#include "witness.h"

namespace {

using Made = Witness::Made;
using Ints = std::vector<int>;
// Drives hand weapons and thrown blades through a Witness and compares what it recorded with fixed
// expectations. Call runs a named method directly, while Press and SetAttack let the weapon reach
// its attacks by itself, so the two can give different records. Story returns the marks told since
// it was last read, and made keeps the things created until Each or clear empties it. Entries of
// made must therefore be looked at before Each takes the list.
class Blades : public Range {};

// Items and skills hang on these events, and some of them on what has been paid by then.
TEST_F(Blades, EachClassTellsOfItsAttackInItsOwnOrder) {
    // A $ stands where the energy is paid. In the last column an empty string means that no mark
    // at all is expected without energy, while nullptr leaves that pass out. For 153 four o shrink
    // to one: the strike remains and the three shots of its fan are gone.
    const struct {
        const char *weapon, *call, *story, *without_energy;
    } cases[] = {
        {"153", "Attack", "oooo$bA", "obA"},    {"153", "Attack2", "ooo$", ""},       {"161", "Attack", "o$bA", "obA"},
        {"172", "Attack", "oooo$bA", "obA"},    {"174", "Attack", "ooo$bA", "obA"},   {"204", "Attack2", "oo$bA", "obA"},
        {"150", "AxeAttack", "obA", "obA"},     {"173", "AttackSpear", "obA", "obA"}, {"193", "Attack", "obA", "obA"},
        {"221", "Attack", "obo$A", "obA"},      {"222", "Attack", "oob$A", "oobA"},   {"154", "Attack", "$A", nullptr},
        {"159", "Attack", "obA", "obA"},        {"166", "Attack", "obA$", "obA"},     {"207", "Attack2", "obA", "obA"},
        {"185", "Attack", "ob$A", "obA"},       {"197", "Attack", "ob$A", "obA"},     {"209", "Attack", "o$A", "oA"},
        {"211", "Attack", "ooob$A", "ooobA"},   {"212", "Attack", "ob$A", "obA"},     {"218", "Attack", "oob$A", "oobA"},
        {"219", "Attack", "oooob$A", "oooobA"}, {"199", "Attack", "ob$A", "obA"},     {"200", "Attack", "ob$A", "obA"},
        {"205", "Attack", "ob$A", "obA"},       {"202", "Attack", "$A", ""},
    };
    for (const auto& [number, call, story, without_energy] : cases) {
        SCOPED_TRACE(std::string(number) + " " + call);
        Witness seen(number);
        seen.Call(call);
        EXPECT_EQ(seen.Story(), story);
        if (!without_energy) continue;
        seen.SetEnergy(0);
        seen.Call(call);
        EXPECT_EQ(seen.Story(), without_energy);
    }
}

// Facing -1 turns an aim of 30 into 180 - 30 = 150, and the fan spreads by 12 around it: 138, 150,
// 162. The strike, first in made, is mirrored by its x scale instead and has the angle -30.
TEST_F(Blades, AFanSwordMirrorsItsStrikeAndTurnsItsFan) {
    Witness seen("153");
    seen.Number<int>("angle") = 12;
    seen.holder->SetFacing(-1);
    seen.holder->fixed_angle = 30;
    seen.Call("Attack");
    EXPECT_EQ(seen.made[0].scale, (Vec2{-1, 1}));
    EXPECT_EQ(seen.Each(&Made::angle), (Ints{-30, 138, 150, 162}));
}

TEST_F(Blades, TheCrackersAreHiddenOnABackOnly) {
    Witness seen("190");
    const Ref<Object> crackers = seen.weapon->Find("w/firecracker");
    seen.weapon->StopWeapon();
    EXPECT_FALSE(crackers->ActiveSelf());
    seen.weapon->DropWeapon(2);
    seen.weapon->StopWeapon();
    EXPECT_TRUE(crackers->ActiveSelf());
}

// The third attack of a round is the beam. Without a target it falls 3 units ahead, here at x =
// -3. Nothing empties made in between, so the beam of the second round is entry 5.
TEST_F(Blades, TheHolyStrokeFallsOnTheTargetOrAhead) {
    Witness seen("161");
    seen.holder->SetFacing(-1);
    for (int i = 0; i < 3; ++i) {
        seen.Call("Attack");
        seen.weapon->StopWeapon();  // the combo goes on all the same
    }
    EXPECT_EQ(seen.made[1].scale, (Vec2{-1, -1}));
    EXPECT_EQ(seen.made[2].kind, "strike_sunbeam");
    EXPECT_EQ(seen.made[2].place, (Vec2{-3, 0}));
    seen.holder->target_obj = AddStake({5, 4})->object();
    for (int i = 0; i < 3; ++i) seen.Call("Attack");
    EXPECT_EQ(seen.made[5].place, (Vec2{5, 4}));
}

// The push goes along the facing times the sign of the force, with the size of the force as its
// speed, up to 30. So -10 with facing 1 pushes backwards at 10, and 50 is cut to 30.
TEST_F(Blades, AThrustTakesItsHolderAlong) {
    const struct {
        int facing, force;
        float way, speed;
    } cases[] = {{1, 10, 1, 10}, {-1, 10, -1, 10}, {1, -10, -1, 10}, {-1, 50, -1, 30}};
    for (const auto& [number, call] : {std::pair{"172", "Attack"}, {"174", "Attack"}, {"173", "AttackSpear"}})
        for (const auto& [facing, force, way, speed] : cases) {
            Witness seen(number);
            seen.holder->SetFacing(facing);
            seen.Number<int>("force") = force;
            seen.Call(call);
            EXPECT_NEAR(seen.holder->force_direction.x, way, .001) << number;
            EXPECT_EQ(seen.holder->inertial_vel, speed) << number;
        }
}

TEST_F(Blades, CombosComeRoundByThemselves) {
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"150", {"strike_small", "strike_small", "strike_sweep", "strike_small"}},
        {"173", {"strike_thrust", "strike_sweep", "strike_thrust", "strike_sweep"}},
        {"164", {"strike_thrust", "strike_sweep", "strike_sweep", "strike_sweep"}},
        {"161", {"strike_large", "strike_large", "strike_sunbeam", "strike_large"}},
    };
    for (const auto& [number, strikes] : cases) {
        Witness seen(number);
        // Measured in the weapon's own pace, so that fast and slow weapons alike get through four
        // strikes and not a fifth.
        seen.Press(3.5 / seen.weapon->weapon_speed);
        EXPECT_EQ(seen.Each(&Made::kind), strikes) << number;
    }
}

// The special is pressed at 0, .1 and .3 while the attack is held. The press at .1 is ignored, so
// the mode is still 1 before the third. That one brings the price to 3 with the pace down by .1,
// and a fourth undoes it all.
TEST_F(Blades, TheCudgelGrowsTwiceAndGivesBackWhatItTookOfThePace) {
    Witness seen("192");
    const auto change = [&](double rest) {
        seen.weapon->weaponSpecial()->WeaponSpecial(true);
        Run(rest);
    };
    const auto mode = [&] { return seen.weapon->anim->GetInteger("mode"); };
    seen.weapon->SetAttack(true, true);
    change(.1);
    change(.2);
    EXPECT_EQ(mode(), 1) << "the second press came too soon";
    change(.3);
    EXPECT_EQ(seen.weapon->consume, 3);
    EXPECT_NEAR(seen.holder->attribute()->speed_rate, -.1, .001);

    seen.Number<int>("multiCount") = 3;
    seen.Story();
    seen.made.clear();
    // AxeAttack makes one strike at 0 and pays nothing. Attack makes multiCount strikes, 15 apart
    // around the aim, and pays once after the last.
    seen.Call("AxeAttack");
    seen.Call("Attack");
    EXPECT_EQ(seen.Story(), "obAobAobAobA$");
    EXPECT_EQ(seen.Each(&Made::angle), (Ints{0, -15, 0, 15}));
    EXPECT_EQ(seen.weapon->texts(), (std::array<std::string, 4>{"12~32", "0~3", "20", "0"}));

    change(.3);
    seen.weapon->SetAttack(false, true);
    EXPECT_EQ(mode(), 0);
    EXPECT_NEAR(seen.holder->attribute()->speed_rate, 0, .001);
}

// The aim is 180 - 30 = 150, and three bombs stand 120 apart from there: 150, 270 and 390, which
// Normalize360 brings to 30. The blast itself isn't turned, so the aim shows in its bombs alone.
TEST_F(Blades, TheBombsOfAHammerLieInARingThatBeginsAtTheAim) {
    Witness seen("222");
    seen.holder->SetFacing(-1);
    seen.holder->fixed_angle = 30;
    seen.Call("Attack");
    const Made blast = seen.made.back();  // its first bomb is told of before it
    EXPECT_EQ(blast.angle, 0);
    Ints ways;
    for (const Vec2 place : blast.object->Get<ExplodeHarmmerBoom>()->boom_positions)
        ways.push_back(int(std::lround(Normalize360((place - blast.place).Angle()))));
    EXPECT_EQ(ways, (Ints{150, 270, 30}));
}

// A direct call of Attack on 193 tells obA without a payment. Pressed, the weapon plays its clip,
// and the $ comes after the A.
TEST_F(Blades, ThePlainHammerPaysByItsClip) {
    Witness seen("193");
    seen.Press(.1, .6);
    EXPECT_EQ(seen.Story(), "obA$");
}

// Friction reads 1 while the drill runs. After the release it falls by .1 twice, to .9 by .16 and
// to .8 by .28.
TEST_F(Blades, ADrillLendsFrictionAndTakesItBackInTwoSteps) {
    Witness seen("171");
    seen.weapon->SetAttack(true, true);
    Run(.3);
    EXPECT_EQ(seen.holder->friction, 1);
    seen.Call("Attack");  // begins the dash anew
    Run(.3);
    EXPECT_GT(seen.holder->inertial_vel, 5);
    seen.weapon->SetAttack(false, true);
    Run(.16);
    EXPECT_NEAR(seen.holder->friction, .9, .001);
    Run(.12);
    EXPECT_NEAR(seen.holder->friction, .8, .001);
    EXPECT_TRUE(seen.weapon->activate);
    seen.weapon->StartUseWeapon();
    Run(.02);
    EXPECT_TRUE(seen.weapon->gun_point->Find("direct"));
    EXPECT_FALSE(seen.weapon->GetInChildren<RGDrill>());
}

// The attack is still held when the 3 units of energy run out, so the weapon has to end it by
// itself: it clears atk_b and no drill is left.
TEST_F(Blades, SawAndDrillStopWhenTheEnergyIsGone) {
    for (const char* number : {"057", "171"}) {
        Witness seen(number);
        const Ref<Stake> stake = AddStake({2.2f, 0});
        seen.SetEnergy(3);
        seen.weapon->SetAttack(true, true);
        Run(2);
        EXPECT_LE(seen.energy(), 0) << number;
        EXPECT_GE(stake->felt.hurts.size(), 3u) << number;
        EXPECT_FALSE(seen.weapon->atk_b()) << number;
        EXPECT_FALSE(seen.weapon->GetInChildren<RGDrill>()) << number;
        DestroyNow(stake->object());
    }
}

// The blades in the hand set the price: three take the energy from 1000 to 997, and when one is
// back the price is 1. The first leaves at once with the payment, the others in later frames.
TEST_F(Blades, AFanIsThrownOneAFrameAndCostsWhatIsThere) {
    Witness seen("228");
    // In tenths of a degree, so that 22.5 becomes the whole number 225. DeltaAngle makes 337.5
    // read as -22.5.
    const auto members = [&] {
        Ints angles;
        for (int i = 0; i < seen.weapon->gun_point->ChildCount(); ++i)
            if (const Ref<Object> one = seen.weapon->gun_point->Child(i); one->ActiveSelf())
                angles.push_back(int(std::lround(DeltaAngle(0, one->LocalAngle()) * 10)));
        return angles;
    };
    seen.Number<int>("max_angle") = 0;
    for (const auto& [count, angles] : {std::pair{4, Ints{-225, -75, 75, 225}}, {0, {0}}, {3, {-300, 0, 300}}}) {
        seen.Number<int>("multiCount") = count;
        seen.weapon->OnTypicalChange();
        EXPECT_EQ(members(), angles);
    }
    seen.Call("Attack");
    EXPECT_EQ(seen.Story(), "$oA");
    Run(.1);
    seen.Call("Attack");
    EXPECT_EQ(seen.Story(), "oob") << "with nothing in the hand nothing happens";
    EXPECT_EQ(seen.energy(), 997);
    Run(seen.Number<float>("prepare_time"));
    EXPECT_EQ(members().size(), 1u);
    EXPECT_EQ(seen.weapon->consume, 1);
}

TEST_F(Blades, QuickerHandsThrowMoreKnives) {
    const auto thrown = [](float quicker) {
        Witness seen("178");
        seen.weapon->weapon_speed += quicker;
        seen.weapon->ResetWeaponSpeed();
        seen.Press(6);
        return seen.made.size();
    };
    EXPECT_GT(thrown(.7f), thrown(0) * 11 / 10);
}

// The first three switches each fail on one condition alone: a hidden weapon, no target, then the
// flag for being picked up. The fourth throws, and as the drop follows before time runs on, a
// single o is told.
TEST_F(Blades, AFanIsThrownWhenItIsDrawnAtATargetButNotWhenPickedUpOrHidden) {
    Witness seen("178");
    seen.holder->SetHasTarget(true);
    seen.weapon->object()->SetActive(false);
    seen.weapon->OnSwitchWeapon(true, false);
    EXPECT_EQ(seen.Story(), "") << "it costs nothing either";
    seen.weapon->object()->SetActive(true);
    seen.holder->SetHasTarget(false);
    seen.weapon->OnSwitchWeapon(true, false);
    seen.holder->SetHasTarget(true);
    seen.weapon->OnSwitchWeapon(true, true);
    EXPECT_EQ(seen.Story(), "");
    seen.weapon->OnSwitchWeapon(true, false);
    seen.weapon->DropWeapon(2);
    Run(.1);
    EXPECT_EQ(seen.Story(), "$oAb") << "the rest stays in a fan that is dropped";
}

// 188 swings at 3.9 and throws from 4 on. Too little energy also means a swing, even at 8. A swing
// tells no $, and with change_mode on it shows a price of 0 as well.
TEST_F(Blades, AFlungBladeIsSwungAtWhatIsNearAndWithoutEnergy) {
    const struct {
        const char* number;
        float distance;
        int energy;
        const char *kind, *story;
    } cases[] = {{"188", 3.9f, 9, "strike_thrust", "obA"}, {"188", 4, 9, "bullet_harpoon", "ob$A"}, {"188", 8, 2, "strike_thrust", "obA"},
                 {"180", 1.7f, 9, "strike_small", "obA"},  {"180", 8, 9, "bullet_kukri", "ob$A"},   {"180", 8, 0, "strike_small", "obA"}};
    for (const auto& [number, distance, energy, kind, story] : cases) {
        Witness seen(number);
        seen.holder->target_obj = Object::Make("target");
        seen.holder->target_obj->SetPosition({0, distance});
        seen.SetEnergy(energy);
        // Taken before the first press, because a swing can set consume to 0.
        const int price = seen.weapon->consume;
        for (const bool shown : {false, true}) {
            seen.Number<bool>("change_mode") = shown;
            seen.Press(.1, 1);
            EXPECT_EQ(seen.weapon->consume, shown && std::string(story) == "obA" ? 0 : price) << number << " at " << distance;
            EXPECT_EQ(seen.Story(), story) << number << " at " << distance;
            EXPECT_EQ(seen.Each(&Made::kind), std::vector<std::string>{kind});
        }
    }
}

}  // namespace
