// Weapons whose class and animator wait for each other must not be left waiting.
#include "game/bullets/split/bullet_split.h"
#include "game/characters/heroes/knight.h"
#include "game/hud/labels.h"
#include "game/weapon_catalogue/tools/gun_box.h"
#include "trial.h"

namespace {

// One of each such kind.
constexpr const char* waiting[] = {"006", "030", "057", "062", "150", "154", "157", "159", "162", "171", "173", "178", "180",
                                   "188", "192", "199", "200", "207", "215", "216", "219", "224", "242", "243", "247", "253"};

// Tells whether one full press still does damage. The hold lasts at least .6 s, or .3 s beyond the
// charge time if that is longer, and a further second lets slow bullets arrive. Only damage added
// since the call counts, so earlier hits cannot make it true.
bool Hurts(Trial& trial, const Ref<RGWeapon>& weapon) {
    const int before = trial.Dealt();
    trial.Press(std::max(.6, weapon->ChargeTime() + .3), 1);
    return trial.Dealt() > before;
}

TEST(Interruptions, AWeaponWorksAgainWhateverCutItsAttackShort) {
    using Cut = void (*)(Trial&, const Ref<RGWeapon>&);
    // None of the lambdas captures anything, which is what lets them turn into plain function
    // pointers. What they need comes in through the trial and the weapon.
    const std::pair<const char*, Cut> cuts[] = {
        {"a switch there and back",
         [](Trial& t, auto&) {
             // Both clicks fall in the same moment, with no time run between them, so the weapon
             // is put away and drawn again before a frame can pass.
             t.hero->BtnSwitchWeaponClick();
             t.hero->BtnSwitchWeaponClick();
         }},
        {"a drop",
         [](Trial& t, auto& weapon) {
             t.hero->DropWeapon();
             t.Run(.3);
             t.hero->PickUpItem(weapon->object(), false);
         }},
        {"being hidden",
         [](Trial& t, auto&) {
             t.hero->hand->HideWeapon();
             t.Run(.3);
             t.hero->hand->ShowWeapon();
         }},
        {"death",
         [](Trial& t, auto&) {
             t.hero->Dead({});
             t.Run(.1);
             t.hero->DoReborn(false);
         }},
        {"impatience",
         [](Trial& t, auto&) {
             // Holds of 0, .02 and .04 s meet pauses of 0 and .04 s. The two cycles have lengths 3
             // and 2, so six presses go through every pairing, and nine repeat some of them.
             for (int i = 0; i < 9; ++i) t.Press(i % 3 * .02, i % 2 * .04);
         }},
    };
    // One trial serves all rounds, so whatever a round leaves behind would be carried into the
    // next.
    Trial trial;
    for (const char* number : waiting)
        for (const auto& [what, cut] : cuts)
            // While it is held, and just after it was let go.
            for (const bool released : {false, true}) {
                const Ref<RGWeapon> weapon = trial.Arm(std::string("weapon_") + number);
                trial.hero->BtnAtkClick(true);
                // Waits .1 s beyond the charge time, so that a charging weapon is cut off with its
                // charge complete.
                trial.Run(std::max(.2, weapon->ChargeTime() + .1));
                if (released) trial.hero->BtnAtkClick(false);
                cut(trial, weapon);
                // Needed for the rounds that were cut while held. Without it the key would still
                // be down when Hurts presses again.
                trial.hero->BtnAtkClick(false);
                trial.Run(1.2);
                EXPECT_TRUE(Hurts(trial, weapon)) << number << " after " << what << (released ? ", released" : ", held");
            }
}

TEST(Interruptions, AKeyThatIsHeldThroughARevivalGoesOn) {
    Trial trial;
    for (const char* name : {"weapon_000", "weapon_036"}) {
        trial.Arm(name);
        // The key goes down once and is not released through death and revival, so later damage
        // has to come from that same press.
        trial.hero->BtnAtkClick(true);
        trial.Run(1);
        trial.hero->Dead({});
        trial.Run(.5);
        trial.hero->DoReborn(false);
        trial.Run(1.5);
        // Read 1.5 s after the revival, so bullets from before the death do not pass for new
        // attacks. The damage has to grow within the following second.
        const int before = trial.Dealt();
        trial.Run(1);
        EXPECT_GT(trial.Dealt(), before) << name;
    }
}

// From fallen foes it comes in drops: one pays for a shot, and the next is there before the key is pressed again.
TEST(Interruptions, AKeyThatIsHeldWhileEnergyComesBackGoesOn) {
    Trial trial;
    for (const char* name : {"weapon_055", "weapon_079", "weapon_103", "weapon_213"})
        for (const double between : {.06, .12, .2, .28}) {
            const Ref<RGWeapon> weapon = trial.Arm(name);
            trial.hero->role_attribute->SetEnergy(0);
            trial.hero->BtnAtkClick(true);
            trial.Run(.6);
            for (int drop = 0; drop < 4; ++drop) {
                trial.hero->role_attribute->RestoreEnergy(8, false, false);
                trial.Run(between);
            }
            trial.Run(12);
            // Four drops bring 32 energy, and 12 s are time enough to spend it. If as much as one
            // price were left over, the held key would have stopped firing.
            EXPECT_LT(trial.hero->role_attribute->energy(), weapon->consume) << name << " " << between;
        }
}

TEST(Interruptions, AKeyThatIsPressedWithoutEnergyBeginsWhenItIsBack) {
    Trial trial;
    for (const char* name : {"weapon_157", "weapon_163", "weapon_207"}) {
        const Ref<RGWeapon> weapon = trial.Arm(name);
        trial.hero->role_attribute->SetEnergy(0);
        trial.hero->BtnAtkClick(true);
        trial.Run(1);
        // Energy returns while the key is still down from the press made at zero, and no new press
        // follows before the check.
        trial.hero->role_attribute->SetEnergy(Trial::plenty);
        trial.Run(1);
        EXPECT_TRUE(weapon->atk_b()) << name;
    }
}

TEST(Interruptions, AKeyThatStaysDownAfterASecondTapFires) {
    Trial trial;
    trial.Arm("weapon_200");
    trial.Press(.04, .06);
    trial.hero->BtnAtkClick(true);
    // What the second tap itself costs falls into this pause and stays out of the comparison, so
    // only firing that goes on can raise the sum.
    trial.Run(.2);
    const int spent = trial.Spent();
    trial.Run(2);
    EXPECT_GT(trial.Spent(), spent);
}

TEST(Interruptions, TheSecondHandGoesOnWhenItsEnergyIsBack) {
    Trial trial;
    const Ref<C01Controller> knight = trial.hero->Get<C01Controller>();
    for (int more = 0; more < 8; ++more) {
        const Ref<RGWeapon> weapon = trial.Arm("weapon_055");
        // Two shots are covered, with 0 to 7 left over. As a drop is worth 8, these remainders
        // shift where the energy stands against the price when drops arrive.
        trial.hero->role_attribute->SetEnergy(2 * weapon->consume + more);
        trial.hero->role_attribute->SetReady(true);
        trial.hero->BtnAtkClick(true);
        trial.hero->BtnSkillClick(true);
        trial.Run(.3);
        for (int drop = 0; drop < 12; ++drop) {
            trial.hero->role_attribute->RestoreEnergy(8, false, false);
            trial.Run(.2);
        }
        // An assertion and not an expectation, because the next lines go through this weapon and
        // the test must stop if it is not there.
        ASSERT_TRUE(knight->hand2->front_weapon);
        int shots = 0;
        knight->hand2->front_weapon->afterAttack.Add([&] { ++shots; });
        // From here energy is no obstacle. Shots are counted from just before this, so one in the
        // next 1.6 s is enough to show that the second hand has resumed.
        trial.hero->role_attribute->SetEnergy(Trial::plenty);
        trial.Run(1.6);
        EXPECT_GT(shots, 0) << more;
        // Key up and weapon switched, so that the next remainder starts without an attack still
        // running.
        trial.hero->BtnAtkClick(false);
        trial.hero->BtnSwitchWeaponClick();
        trial.Run(.5);
    }
}

TEST(Interruptions, TheSecondHandFiresAgainWhenItsWeaponIsReady) {
    Trial trial;
    for (const char* name : {"weapon_006", "weapon_100"}) {
        trial.Arm(name);
        trial.hero->BtnAtkClick(true);
        trial.Run(1);
        trial.hero->role_attribute->SetReady(true);
        trial.hero->BtnSkillClick(true);
        int shots = 0;
        trial.hero->Get<C01Controller>()->hand2->front_weapon->afterAttack.Add([&] { ++shots; });
        // A first stretch in which the second hand may fire its opening shot. The test is whether
        // the count still rises in the 2 s afterwards.
        trial.Run(2.4);
        const int before = shots;
        trial.Run(2);
        EXPECT_GT(shots, before) << name;
        trial.hero->BtnAtkClick(false);
        trial.hero->BtnSwitchWeaponClick();
        trial.Run(.5);
    }
}

// Two presses close to each other change its way of firing.
TEST(Interruptions, TheSecondHandIsPressedOnceWhenEnergyIsBack) {
    Trial trial;
    const Ref<C01Controller> knight = trial.hero->Get<C01Controller>();
    for (int phase = 0; phase < 15; ++phase) {
        trial.Arm("weapon_200");
        // This wait and the one before the refill run in cycles of 7 and 5, so no two of the 15
        // phases share the same pair. Phase 8, for instance, waits .02 s here and 1.06 s there.
        trial.Run(.02 * (phase % 7));
        knight->role_attribute->SetReady(true);
        knight->BtnSkillClick(true);
        trial.Run(.3);
        knight->role_attribute->SetEnergy(0);
        knight->BtnAtkClick(true);
        trial.Run(1 + .02 * (phase % 5));
        knight->role_attribute->SetEnergy(Trial::plenty);
        trial.Run(1.5);
        // A second press soon after the first would have moved the way of firing on from 0.
        EXPECT_EQ(knight->hand2->front_weapon->weaponSpecial()->WayNow(), 0) << phase;
        knight->BtnAtkClick(false);
        // The skill is ended by hand, so the next phase can begin it anew.
        knight->RoleSkillEnd();
        trial.Run(.1);
    }
}

TEST(Interruptions, AKeyThatStaysDownFiresAgainWhenTheWeaponIsReady) {
    Trial trial;
    for (const char* name : {"weapon_006", "weapon_100", "weapon_264"}) {
        trial.Arm(name);
        trial.hero->BtnAtkClick(true);
        trial.Run(1);
        const int once = trial.Spent();
        trial.Run(6);
        // The first second sets the measure. If it cost 10, the total after six more must be at
        // least 30, which a weapon that fires once and then waits for a new press would not reach.
        EXPECT_GE(trial.Spent(), 3 * once) << name;
        trial.hero->BtnAtkClick(false);
        // An attack already begun may still finish and be paid for in these 4 s. Only the 4 s
        // after them must cost nothing.
        trial.Run(4);
        const int all = trial.Spent();
        trial.Run(4);
        EXPECT_EQ(trial.Spent(), all) << name << " after the release";
    }
}

TEST(Interruptions, APressAtAnEmptyFanThrowsNothingUnpaid) {
    // Declared before the trial, so it is destroyed after it and outlives the weapons whose
    // callbacks refer to it.
    int throws = 0;
    Trial trial;
    for (const char* name : {"weapon_120", "weapon_189", "weapon_271"}) {
        const Ref<RGWeapon> fan = trial.Arm(name);
        fan->afterAttack.Add([&] { ++throws; });
        // Enough for one throw with 1 to spare, so the long second press meets energy that is low
        // but not zero.
        trial.hero->role_attribute->SetEnergy(fan->consume + 1);
        trial.Press(.1, .2);
        trial.Press(4, 0);
        // Reads the count and sets it back to zero for the next fan.
        EXPECT_EQ(std::exchange(throws, 0), 1) << name;
    }
}

TEST(Interruptions, AFanThatIsDrawnWhileTheKeyIsDownIsPaidOnce) {
    Trial trial;
    for (const char* name : {"weapon_120", "weapon_186", "weapon_189"}) {
        const int price = trial.Arm(name)->consume;
        trial.hero->BtnSwitchWeaponClick();
        trial.hero->BtnAtkClick(true);
        trial.Run(.5);
        // Read while the other weapon is in hand and the key has been down for half a second, so
        // what that weapon used until then is left out of the fan's bill.
        const int before = trial.Spent();
        trial.hero->BtnSwitchWeaponClick();
        trial.Run(.1);
        trial.hero->BtnAtkClick(false);
        trial.Run(.5);
        EXPECT_EQ(trial.Spent() - before, price) << name;
    }
}

TEST(Interruptions, ATapThatIsTooShortForABeamSaysSo) {
    // Looks through the texts now on screen for the "..." label.
    const auto sighs = [] {
        return std::ranges::any_of(FindAllOfType<UITextInfo>(), [](const auto& label) { return label->the_text->text == "..."; });
    };
    Trial trial;
    trial.Arm("weapon_080");
    trial.Press(.2, .06);
    // Compared as a pair, so a failure shows the damage and the label together.
    EXPECT_EQ(std::pair(trial.Dealt(), sighs()), std::pair(0, true));
    // Lets the first label go away. Otherwise the check at the end would find it and blame the
    // longer press.
    trial.Run(3);
    trial.Press(.6, .06);
    EXPECT_GT(trial.Dealt(), 0);
    EXPECT_FALSE(sighs());
}

// While the second hand works, the first one is pressed along with it.
TEST(Interruptions, OneMorePressSlowsNoGunThatSpins) {
    int shots = 0;
    Trial trial;
    for (const char* name : {"weapon_044", "weapon_255"}) {
        trial.Arm(name)->afterAttack.Add([&] { ++shots; });
        trial.hero->BtnAtkClick(true);
        trial.Run(3);
        // Shots fired during the 3 s of spinning up are thrown away, so the next second measures
        // full speed.
        shots = 0;
        trial.Run(1);
        const int spinning = std::exchange(shots, 0);
        // A second press without a release in between, sent to the hand directly.
        trial.hero->hand->SetAttack(true);
        trial.Run(1);
        // One shot fewer is allowed, as a shot may fall just outside the measured second: after 10
        // shots, 9 will do.
        EXPECT_GE(shots, spinning - 1) << name;
        trial.hero->BtnAtkClick(false);
    }
}

TEST(Interruptions, AKeyThatIsStillDownUncorksARestedGourd) {
    Trial trial;
    trial.Arm("weapon_208");
    trial.hero->BtnAtkClick(true);
    trial.Run(1);
    const int once = trial.Spent();
    trial.Run(20);
    // Exactly one more use in 20 s of holding: less would mean that the gourd stayed corked, more
    // that it did not rest.
    EXPECT_EQ(trial.Spent(), 2 * once);
}

TEST(Interruptions, AKeyThatHasTakenSomethingUsesNothingUp) {
    Trial trial;
    for (const char* name : {"weapon_070", "weapon_101", "weapon_135", "weapon_tower_bunker"}) {
        trial.Arm("weapon_000");
        const Ref<Object> lying = Clone(ResourcesUtil::Load(name), trial.hero->Position());
        // The clone gets the very name that HoldingWeapon is asked for below.
        lying->name = name;
        trial.Run(.2);
        // One long press both picks the thing up and stays down for 4 s. It may take the weapon,
        // but must not go on to place it.
        trial.Press(4, 1);
        EXPECT_TRUE(trial.hero->HoldingWeapon(name)) << name;
        EXPECT_TRUE(FindAllOfType<BoxPlaced>().empty()) << name;
    }
}

TEST(Interruptions, WhereATurretWillStandIsSeenAgainAfterASwitch) {
    Trial trial;
    const Ref<Object> picture = trial.Arm("weapon_tower_bunker")->Get<GunBox>()->boxPreview;
    // The first switch puts the turret away and the picture must be hidden. The second brings it
    // back, and the same picture must be visible again.
    for (const bool seen : {false, true}) {
        trial.hero->BtnSwitchWeaponClick();
        trial.Run(.1);
        EXPECT_EQ(picture->Active(), seen);
    }
}

// Whoever fights presses again at once, while the last attack still comes to its end.
TEST(Interruptions, APressThatCameTooSoonCountsALittleLater) {
    Trial trial;
    for (const char* name : {"weapon_init_assassin", "weapon_157", "weapon_159", "weapon_163", "weapon_171", "weapon_176", "weapon_241"}) {
        const Ref<RGWeapon> weapon = trial.Arm(name);
        const bool drill = bool(weapon->object()->Get("GunDrill"));
        // For a weapon with a GunDrill the foe is set farther off, at 2.1 instead of 1.7.
        trial.MoveFoe(drill ? 2.1f : 1.7f);
        // A pause of only .05 s, so the next press comes while this attack is still ending.
        trial.Press(weapon->ChargeTime() + .3, .05);
        trial.hero->BtnAtkClick(true);
        trial.Run(1);
        // Damage from the first attack falls before this reading. What is added later must come
        // from the key that was pressed too soon.
        const int before = trial.Dealt();
        trial.Run(weapon->ChargeTime() + .5);
        trial.hero->BtnAtkClick(false);
        trial.Run(.6);
        EXPECT_GT(trial.Dealt(), before) << name;
    }
}

TEST(Interruptions, EnergyThatComesInDropsKeepsNoClockworkFromStriking) {
    Trial trial;
    trial.Arm("weapon_init_assassin")->SetWeaponItems({"wi_clockwork_hand"}, false);
    trial.hero->role_attribute->SetEnergy(0);
    // No key is pressed in this test: the item has to strike by itself, on 20 energy that comes
    // one at a time over 4 s.
    for (int drop = 0; drop < 20; ++drop) {
        trial.hero->role_attribute->RestoreEnergy(1, false, false);
        trial.Run(.2);
    }
    EXPECT_GT(trial.Dealt(), 0);
}

TEST(Interruptions, EnergyThatComesWithTheLastBillKeepsADrillTurning) {
    Trial trial;
    for (const char* name : {"weapon_171", "weapon_176"}) {
        const Ref<RGWeapon> weapon = trial.Arm(name);
        trial.hero->BtnAtkClick(true);
        trial.Run(.5);
        // Exactly one price is left, so the bill takes the last of it. The refill follows with no
        // time run between, and the attack must carry on.
        trial.hero->role_attribute->SetEnergy(weapon->consume);
        weapon->MakeConsume();
        trial.hero->role_attribute->SetEnergy(Trial::plenty);
        trial.Run(1);
        EXPECT_TRUE(weapon->atk_b()) << name;
        trial.hero->BtnAtkClick(false);
    }
}

TEST(Interruptions, AWeaponWorksWhileItsBulletsAreSplitAndAfterwards) {
    Trial trial;
    for (const char* number : waiting) {
        // Turns any log entry above plain information into a failure, both while the bullets are
        // split and afterwards.
        const int listener = OnLog([&](LogKind kind, std::string_view text) { EXPECT_EQ(kind, LogKind::info) << number << ": " << text; });
        const Ref<RGWeapon> weapon = trial.Arm(std::string("weapon_") + number);
        BulletSpliter spliter;
        // One bullet becomes two at half damage, and the weapon must still hurt the foe.
        spliter.StartSplitBullet(weapon, [] { return BulletSplitConfig{.count = 2, .angle = 10, .damageFactor = .5f}; });
        EXPECT_TRUE(Hurts(trial, weapon)) << number;
        spliter.EndSplitBullet();
        EXPECT_TRUE(Hurts(trial, weapon)) << number;
        // The listener refers to this round's number, so it has to be removed before the round
        // ends.
        OffLog(listener);
    }
}

}  // namespace
