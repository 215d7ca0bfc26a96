// Every row of the weapon table, in a real hero's hand.
#include "../companions/camp.h"
#include "engine/app/longest_frame.h"
#include "game/effects/beams/laser.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/charged/reload_clip.h"
#include "game/weapons/weapon_items.h"
#include "trial.h"
#include "witness.h"

namespace {

constexpr int shares = 6;  // the rows are split among so many tests

// The parameter is a remainder that picks a share of the table. For each row Arm puts the weapon
// into the hero's hand and notes how he moves, the test presses keys, and ExpectNothingLeft
// compares him with those notes. Whatever is logged above info level on the way fails the test
// under the name of the weapon being tried.
class EveryWeapon : public testing::TestWithParam<int> {
protected:
    void SetUp() override {
        listener = OnLog([this](LogKind kind, std::string_view text) {
            if (kind != LogKind::info) ADD_FAILURE() << trying << " logged: " << text;
        });
    }
    // The listener holds a pointer to this fixture and has to go before it does.
    void TearDown() override { OffLog(listener); }

    std::vector<WeaponInfoRow> Rows() const {
        std::vector<WeaponInfoRow> rows;
        // With six shares, test 2 takes rows 2, 8, 14 and so on, so each row belongs to exactly
        // one test.
        for (int i = 0; const WeaponInfoRow& row : WeaponInfo::info().weapons)
            if (i++ % shares == GetParam()) rows.push_back(row);
        return rows;
    }
    Ref<RGWeapon> Arm(const std::string& name, int side) {
        // Set before the weapon is made, so that a complaint during its making is put down to it
        // and not to the row before.
        trying = name;
        const Ref<RGWeapon> weapon = trial.Arm(name, side);
        // Measured with the weapon already in hand: what it changes merely by being held belongs
        // to the starting point and doesn't count as left behind.
        pace = trial.hero->role_attribute->speed_rate;
        friction = trial.hero->friction;
        told = 0;
        weapon->afterAttack.Add([this] { ++told; });
        return weapon;
    }

    // A little longer than the charge, and at least .6: a weapon without a charge is held for .6,
    // one that needs 1 second for 1.3. Tests ask for this before they press, because the weapon
    // may be gone afterwards.
    static double FullCharge(RGWeapon& weapon) { return std::max(.6, weapon.ChargeTime() + .3); }
    // Some take their time, or have a distance of their own: summons, mortars, what circles its holder.
    void AttackUntilItHurts(double held) {
        trial.Press(held, .7);
        // Each further try moves the foe and holds the key 1.5 seconds longer. It stops at the
        // first damage, and a weapon that never hurts simply comes to the end, so the caller has
        // to check Dealt().
        for (const float distance : {2.1f, 6.f, 4.f}) {
            if (trial.Dealt() > 0) return;
            trial.MoveFoe(distance);
            trial.Press(held + 1.5, 1.5);
        }
    }

    void ExpectNothingLeft(const Ref<RGWeapon>& weapon, const char* after) {
        SCOPED_TRACE(trying + " after " + after);
        EXPECT_NEAR(trial.hero->role_attribute->speed_rate, pace, .001);
        EXPECT_NEAR(trial.hero->friction, friction, .001);
        EXPECT_FALSE(trial.hero->GetInChildren<ReloadClip>()) << "a bar";
        EXPECT_FALSE(trial.hero->GetInChildren<RGLaser>()) << "a beam";
        // A weapon may be used up by its own attack. The hero is checked in that case too, the
        // weapon only while it exists.
        if (!weapon) return;
        EXPECT_FALSE(weapon->atk_b());
        EXPECT_FALSE(weapon->GetInChildren<RGLaser>()) << "a beam";
        // One-off sounds may still ring out; only a loop that goes on playing counts.
        for (const Ref<SoundSource>& source : weapon->object()->GetAllInChildren<SoundSource>())
            EXPECT_FALSE(source->loops && source->Playing()) << "a hum";
    }

    Trial trial;
    std::string trying;
    float pace = 0, friction = 0;
    int told = 0;  // attacks, to what is fitted to the weapon
    int listener = 0;
};

// Tells which weapons aren't expected to deal damage, so that the tests skip them or ask less. A
// weapon without any bullet record counts as harmless too, since all_of is true for an empty list.
bool Harmless(const WeaponInfoRow& row, RGWeapon& weapon) {
    const bool eaten = std::ranges::count(row.tags, emWeaponTag::Food) > 0 || weapon.object()->Get("GunPot");
    return eaten || weapon.object()->Get("TeamWeapon") ||
           std::ranges::all_of(weapon.bulletsInfo, [](const BulletInfoInspector& record) { return record.damage <= 0; });
}

// A drill's point is farther away than a blade's, and drags its holder along.
float ArmsLength(RGWeapon& weapon) { return !weapon.is_melee ? 1.4f : weapon.object()->Get("GunDrill") ? 2.1f : 1.7f; }

TEST_P(EveryWeapon, HurtsAndPaysOnBothSides) {
    for (const WeaponInfoRow& row : Rows())
        for (const int side : {1, -1}) {
            const Ref<RGWeapon> weapon = Arm(row.name, side);
            SCOPED_TRACE(row.name + (side > 0 ? " to the right" : " to the left"));
            const bool harmless = Harmless(row, *weapon);
            // Price, fittings and charge are read before the first press, because afterwards the
            // weapon may have changed its price or be gone.
            const int shown = weapon->consume;
            const bool takes_items = !WeaponItem::info().GetSupportItem(weapon).empty();
            const double held = FullCharge(*weapon);
            trial.Press(.06, .6);
            // A weapon that vanished at the tap is put with those that charge, which excuses it
            // from the check below and keeps the null from being used.
            const bool charges = !weapon || weapon->IsHold() || weapon->ChargeTime() > 0;
            if (takes_items && !charges) { EXPECT_GT(told, 0) << "a tap is enough"; }
            if (harmless) {
                trial.Press(held, .7);
                if (takes_items && weapon) { EXPECT_GT(told, 0); }
                continue;
            }
            AttackUntilItHurts(held);
            EXPECT_GT(trial.Dealt(), 0);
            // A blade that is thrown at what is far is swung for free at what is near.
            if (shown > 0 && trial.Spent() == 0) {
                trial.MoveFoe(6);
                trial.Run(.4);
                trial.Press(held, .7);
            }
            // Several presses may have been paid for by now, so the price of one is the least that
            // must be gone.
            if (shown > 0) { EXPECT_GE(trial.Spent(), shown); }
            // The price is looked at again because a weapon that was free at first may have begun
            // to cost something.
            if (shown == 0 && weapon && weapon->consume == 0) { EXPECT_EQ(trial.Spent(), 0); }
            if (takes_items && weapon) { EXPECT_GT(told, 0); }
            ExpectNothingLeft(weapon, "a release");
        }
}

// Whatever the smith may sell for it.
TEST_P(EveryWeapon, HitsHarderWithAnythingThatAddsDamage) {
    // Looks at the item's own template, not at a fitted copy. An item without a WIProperty changes
    // no numbers and is passed over.
    const auto adds_damage = [](const WeaponItemInfo& item) {
        const Ref<Component> fitted = ResourcesUtil::Load(item.name)->Get("WIProperty");
        return fitted && std::ranges::count(FieldOf<std::vector<emWeaponProperty>>(fitted, "propertyTypes"), emWeaponProperty::Atk) > 0;
    };
    // Arms the weapon afresh and attacks with so much added damage. Critical hits are off, and
    // both the weapon's own dice and the common ones start from the same seed, so that the added
    // damage is the one thing in which two calls differ.
    const auto dealt = [&](const std::string& name, int more) {
        const Ref<RGWeapon> weapon = Arm(name, 1);
        weapon->ChangeAtk(float(more), emChangeValueType::Add);
        weapon->ChangeCritical(0, emChangeValueType::Set);
        weapon->rg_random.SetRandomSeed(5);
        Random::Seed(5);
        AttackUntilItHurts(FullCharge(*weapon));
        return trial.Dealt();
    };
    const std::string draws_lots = "weapon_200";  // until it is woken
    for (const WeaponInfoRow& row : Rows())
        if (row.name != draws_lots && std::ranges::any_of(WeaponItem::info().GetSupportItem(Arm(row.name, 1)), adds_damage)) {
            // The order in which the two calls run isn't fixed, which does no harm because each
            // arms and seeds for itself.
            EXPECT_GT(dealt(row.name, 20), dealt(row.name, 0)) << row.name;
        }
}

// Fights happen along walls. There a muzzle, and what it shoots, is drawn inside the wall behind it.
TEST_P(EveryWeapon, HurtsAlsoBelowAWall) {
    trial.LeanAgainstTheWall();
    for (const WeaponInfoRow& row : Rows()) {
        const Ref<RGWeapon> weapon = Arm(row.name, 1);
        if (Harmless(row, *weapon)) continue;
        AttackUntilItHurts(FullCharge(*weapon));
        EXPECT_GT(trial.Dealt(), 0) << row.name;
    }
}

// Near him a shot touches both at once, and hears first of the wall, which is older.
TEST_P(EveryWeapon, HurtsWhoLeansOnAWall) {
    constexpr float near = 2.2f, half_a_body = .34f;
    // The foe's back is at 2.2 + .34 = 2.54 and the wall's middle half a unit further, at 3.04.
    // The wall has to be added before the first shot, as its age decides who hears of the touch
    // first.
    AddWall(trial.hero->Position() + Vec2{near + half_a_body + .5f, 0});
    for (const WeaponInfoRow& row : Rows()) {
        const Ref<RGWeapon> weapon = Arm(row.name, 1);
        if (Harmless(row, *weapon)) continue;
        const double held = FullCharge(*weapon);
        // Blades get their foe nearer, at 1.7, where he no longer leans on the wall.
        trial.MoveFoe(weapon->is_melee ? 1.7f : near);
        trial.Run(.2);
        trial.Press(.06, .7);
        trial.Press(held + .6, 1);
        EXPECT_GT(trial.Dealt(), 0) << row.name;
    }
}

// Held beside its holder, one that points down would shoot past whoever stands there.
TEST(HeldGuns, HitWhoStandsStraightBelow) {
    Trial trial;
    for (const char* gun : {"weapon_000", "weapon_006", "weapon_017", "weapon_059", "weapon_199"}) {
        const auto dealt = [&](Vec2 way) {
            trial.Arm(gun);
            trial.foe->SetPosition(trial.hero->Position() + way * 4);
            trial.Run(.2);
            trial.Press(3, .6);
            return float(trial.Dealt());
        };
        // The same gun at the same distance of 4, once downwards and once sideways. A fifth less
        // is allowed for chance and spread.
        EXPECT_GT(dealt({0, -1}), .8f * dealt({1, 0})) << gun;
    }
}

TEST_P(EveryWeapon, LeavesNothingBehindWhateverEndsItsAttack) {
    using Ending = std::function<void(Trial&, const Ref<RGWeapon>&)>;
    // Each ending gets the weapon as it is at that moment, which may be null, so those that use it
    // ask first.
    const std::pair<const char*, Ending> endings[] = {
        {"a switch", [](Trial& t, auto&) { t.hero->BtnSwitchWeaponClick(); }},
        {"a drop", [](Trial& t, auto&) { t.hero->DropWeapon(); }},
        {"death and revival",
         [](Trial& t, auto&) {
             t.hero->Dead({});
             t.Run(.1);
             t.hero->DoReborn(false);
         }},
        {"its energy ran out",
         [](Trial& t, auto& weapon) {
             // Exactly one more payment is left. The attack can use it up during the .4 seconds,
             // and the short press after that meets an empty store.
             t.hero->role_attribute->SetEnergy(weapon ? weapon->consume : 0);
             t.Run(.4);
             t.Press(.1, 0);
         }},
        {"the special button",
         [](Trial& t, auto&) {
             t.hero->SpecialClick(true);
             t.Run(.1);
             t.hero->SpecialClick(false);
         }},
        {"an auto-attack",
         [](Trial& t, auto& weapon) {
             // The key is let go first, so that whatever goes on in the next second comes from the
             // auto-attack and not from the key.
             t.hero->BtnAtkClick(false);
             if (weapon) weapon->SetAutoAttack(2, .9f, "trial");
             t.Run(1);
         }},
    };
    for (int turn = 0; const WeaponInfoRow& row : Rows())
        for (const auto& [what, end] : endings) {
            // Of five turns two are to the left. As there are six endings to a row, the turns
            // shift against them, and an ending doesn't keep to one side: the first one falls on
            // turns 0, 6, 12, which is left, left, right.
            const Ref<RGWeapon> weapon = Arm(row.name, turn++ % 5 < 2 ? -1 : 1);
            if (weapon->HasTag(emWeaponTag::Food)) continue;  // what is eaten is meant to last
            trial.hero->BtnAtkClick(true);
            // Early in a burst, or well into a charge.
            trial.Run(weapon->IsHold() ? .5 : .06);
            end(trial, weapon);
            // Some endings leave the key down. It has to be up before the check, or a weapon still
            // in hand would rightly go on attacking.
            trial.hero->BtnAtkClick(false);
            trial.Run(.6);
            ExpectNothingLeft(weapon, what);
        }
}

// A foe stands at arm's length, and the key stays down. What strikes when it is let go may wait for that.
TEST_P(EveryWeapon, GoesOnAsLongAsTheKeyIsHeld) {
    using Hindrance = std::function<void(Trial&)>;
    // The first entry is the press that all the others build on. The later ones disturb an attack
    // that is already going on, so their order may change only behind it.
    const std::pair<const char*, Hindrance> hindrances[] = {
        {"a press", [](Trial& t) { t.hero->BtnAtkClick(true); }},
        {"a stun", [](Trial& t) { t.hero->Dizzy(.3f); }},
        {"a switch there and back",
         [](Trial& t) {
             t.hero->BtnSwitchWeaponClick();
             t.Run(.4);
             t.hero->BtnSwitchWeaponClick();
         }},
        {"a moment without energy",
         [](Trial& t) {
             t.hero->role_attribute->SetEnergy(0);
             t.Run(1);
             t.hero->role_attribute->SetEnergy(Trial::plenty);
         }},
    };
    for (const WeaponInfoRow& row : Rows()) {
        const Ref<RGWeapon> weapon = Arm(row.name, 1);
        if (Harmless(row, *weapon)) continue;
        trial.MoveFoe(ArmsLength(*weapon));
        trial.Run(.2);
        for (const auto& [what, hinder] : hindrances) {
            hinder(trial);
            trial.Run(.4);
            // Damage is counted from .4 seconds after the hindrance, which outlasts the stun of
            // .3. What was already in the air when it came has had that time to land.
            const int before = trial.Dealt();
            trial.Run(2);
            // A charged blade strikes on release, so it is let go once within the measured time.
            // The key goes down again at once, because the next hindrance expects it held.
            if (weapon && weapon->is_melee && weapon->ChargeTime() > 0) {
                trial.hero->BtnAtkClick(false);
                trial.Run(.7);
                trial.hero->BtnAtkClick(true);
            }
            EXPECT_GT(trial.Dealt(), before) << row.name << " after " << what;
        }
        trial.hero->BtnAtkClick(false);
        trial.Run(.6);
        ExpectNothingLeft(weapon, "a long press");
    }
}

TEST(EmptyHands, GoOnAsLongAsTheKeyIsHeld) {
    Trial trial;
    trial.Arm("weapon_000");
    for (const Ref<RGWeapon>& weapon : trial.hero->hand->GetAllWeapons()) trial.hero->hand->RemoveWeapon(weapon);
    trial.MoveFoe(1.4f);
    trial.hero->BtnAtkClick(true);
    // The key went down once before this loop and isn't touched again. So the second round shows
    // that fists go on after a stun without a new press.
    for (const bool stunned : {false, true}) {
        if (stunned) trial.hero->Dizzy(.3f);
        trial.Run(.5);
        for (int i = 0; i < 3; ++i) {
            const int before = trial.Dealt();
            trial.Run(1.5);
            EXPECT_GT(trial.Dealt(), before) << (stunned ? "after a stun" : "after a press");
        }
    }
}

// What is swung at whoever is near and thrown at all others.
TEST(ThrownBlades, HitAtAnyDistance) {
    Trial trial;
    // Steps of .3 from 1 to 4.9 pass over the distance at which a swing turns into a throw, where
    // a gap between the two would show. A tap has to do for both.
    for (const char* blade : {"weapon_180", "weapon_187", "weapon_188", "weapon_init_ranger", "weapon_init_rangerx"})
        for (float distance = 1; distance < 5; distance += .3f) {
            trial.Arm(blade);
            trial.MoveFoe(distance);
            trial.Run(.3);
            trial.Press(.06, .9);
            EXPECT_GT(trial.Dealt(), 0) << blade << " at " << distance;
        }
}

TEST_P(EveryWeapon, AttacksByItselfWithAHandOfClockwork) {
    for (const WeaponInfoRow& row : Rows()) {
        const Ref<RGWeapon> weapon = Arm(row.name, 1);
        weapon->SetWeaponItems({"wi_clockwork_hand"}, false);
        // A weapon that doesn't take the hand is left without an item and has nothing to show
        // here.
        if (!weapon->weapon_item || Harmless(row, *weapon)) continue;
        trial.MoveFoe(weapon->is_melee ? ArmsLength(*weapon) : 4);
        // No key has been touched so far. Three spells of three seconds tell steady attacks from a
        // single one at the start.
        for (int i = 0; i < 3; ++i) {
            const int before = trial.Dealt();
            trial.Run(3);
            EXPECT_GT(trial.Dealt(), before) << row.name << ", from second " << 3 * i;
        }
        // Counts from the moment of the call, so the disturbance and its pause have to be over
        // before it.
        const auto goes_on_after = [&](const char* what) {
            const int before = trial.Dealt();
            trial.Run(3);
            EXPECT_GT(trial.Dealt(), before) << row.name << ", after " << what;
        };
        trial.Press(.1, 1);
        goes_on_after("a tap");
        trial.hero->role_attribute->SetEnergy(0);
        trial.Run(1);
        trial.hero->role_attribute->RestoreHealthAndEnergy(1, 200, false);
        goes_on_after("a sip when its energy had run out");
        // Far more than he has, so this is a death and not a wound. The clockwork must start again
        // with the revived hero without a press.
        trial.hero->HurtHp(999, {});
        trial.Run(1);
        trial.hero->Reborn();
        trial.Run(1);
        goes_on_after("a fall");
    }
}

// Ten levels from the weapon master double what a weapon does. Burning, poison and what talents add don't grow.
TEST_P(EveryWeapon, DealsMoreWithLevelsBoughtInTheDefence) {
    // A named local, so that it lives through all rows and not just through this statement.
    const Meanwhile defence(BattleData::data().gameMode, emGameMode::Defence);
    for (const WeaponInfoRow& row : Rows()) {
        std::map<int, int> dealt;
        for (const int level : {0, 10}) {
            Random::Seed(1);
            const Ref<RGWeapon> weapon = Arm(row.name, 1);
            // Nothing is noted for a harmless weapon. Both entries then read as 0, and the
            // comparison below holds.
            if (Harmless(row, *weapon)) break;
            weapon->additionLevel = level;
            const double held = FullCharge(*weapon);
            for (const float distance : {weapon->is_melee ? 1.7f : 4.f, 2.1f, 6.f}) {
                if (!trial.foe) break;  // it is a sheep now
                trial.MoveFoe(distance);
                trial.Press(.06, .3);
                trial.Press(held, 1);
            }
            trial.Run(1);
            dealt[level] = trial.Dealt();
        }
        // Half as much again is asked instead of double, which leaves room for the part that
        // doesn't grow: 40 without levels asks for at least 60 with ten.
        if (trial.foe) { EXPECT_GE(dealt[10], dealt[0] * 3 / 2) << row.name; }
    }
}

TEST_P(EveryWeapon, DealsMoreWithTheTalentOfItsKind) {
    const std::map<emWeaponType, emBuff> talents{{emWeaponType::ShotGun, emBuff::MasterShotgun},
                                                 {emWeaponType::Staff, emBuff::MasterStaff}};
    for (const WeaponInfoRow& row : Rows()) {
        const auto talent = talents.find(row.type);
        // Kinds without an entry in the map are passed over.
        if (talent == talents.end()) continue;
        std::map<bool, int> dealt;
        for (const bool learnt : {false, true}) {
            // Set before the weapon is armed, so that the talent is there from its first moment in
            // the hand.
            BattleData::data().DebugSetBuff(talent->second, learnt);
            Random::Seed(5);
            const Ref<RGWeapon> weapon = Arm(row.name, 1);
            weapon->rg_random.SetRandomSeed(5);
            weapon->ChangeCritical(0, emChangeValueType::Set);
            for (const float distance : {2.4f, 5.f}) {  // rings circle their holder, and some ice bursts out of the floor farther away
                if (!trial.foe) break;                  // it is a sheep now
                trial.MoveFoe(distance);
                for (int i = 0; i < 3; ++i) trial.Press(.5, 1);
            }
            trial.Run(2);
            dealt[learnt] = trial.Dealt();
        }
        // The second pass leaves the talent learnt. The buffs are shared by the whole program, so
        // it is taken back before another row or test sees it.
        BattleData::data().DebugSetBuff(talent->second, false);
        if (trial.foe) { EXPECT_GT(dealt[true], dealt[false]) << row.name; }
    }
}

TEST_P(EveryWeapon, ThatIsThrownIsSoldNoHolsterThatDoesNothing) {
    for (const WeaponInfoRow& row : Rows()) {
        if (row.type != emWeaponType::Throw) continue;
        std::map<bool, int> attacks;
        bool sold = false;
        for (const bool with : {false, true}) {
            const Ref<RGWeapon> weapon = Arm(row.name, 1);
            if (with) weapon->SetWeaponItems({"wi_holster"}, false);
            // What counts is the answer of the last pass, the one that tried to fit the holster.
            // If the weapon refused it, nothing is asked below.
            sold = !weapon->GetWeaponItems().empty();
            trial.hero->SwitchWeapon();
            trial.Run(1);
            // Added while the weapon is put away, so that only attacks made on drawing it are
            // counted. No key is pressed at all.
            weapon->afterAttack.Add([&attacks, with] { ++attacks[with]; });
            trial.hero->SwitchWeapon();
            trial.Run(1);
        }
        if (sold) { EXPECT_GT(attacks[true], attacks[false]) << row.name; }
    }
}

TEST_P(EveryWeapon, HurtsNobodyButTheFoeWhoStandsSixUnitsAway) {
    for (const WeaponInfoRow& row : Rows()) {
        const Ref<RGWeapon> weapon = Arm(row.name, 1);
        trial.MoveFoe(6);
        const double held = FullCharge(*weapon);
        // Filled up and remembered, and compared beside his health, so that a blow which costs
        // nothing but armour shows as well.
        const int armor = trial.hero->role_attribute->armor = trial.hero->role_attribute->max_armor;
        trial.Press(.06, .3);
        trial.Press(held, 2.5);
        EXPECT_EQ(trial.hero->role_attribute->hp, 99) << row.name;
        EXPECT_EQ(trial.hero->role_attribute->armor, armor) << row.name;
    }
}

// Damage in some seconds of pressing, in its best distance.
int DealtIn(Trial& trial, const std::string& name, double frame) {
    trial.frame = frame;
    int most = 0;
    // 0 leaves the foe where arming has put him. Each distance starts with a fresh weapon and the
    // same seed, and the best of the three counts, so that a weapon isn't judged by a place that
    // doesn't suit it.
    for (const float distance : {0.f, 2.1f, 6.f}) {
        Random::Seed(1);
        const Ref<RGWeapon> weapon = trial.Arm(name, 1);
        if (distance > 0) trial.MoveFoe(distance);
        const double held = std::max(1.6, weapon->ChargeTime() + .3);
        for (int presses = 0; presses < 5; ++presses) trial.Press(held, .32);
        trial.Run(.6);
        most = std::max(most, trial.Dealt());
    }
    // The caller may go on with the same trial and must not inherit the odd frame length.
    trial.frame = Time::step;
    return most;
}

// Rays that are there for a tenth of a second.
TEST(SlowDevice, ShortRaysDealWhatTheyDealElsewhere) {
    Trial trial;
    for (const char* ray : {"weapon_090", "weapon_094", "weapon_293"})
        EXPECT_GT(DealtIn(trial, ray, longest_frame), DealtIn(trial, ray, 1. / 60) * 2 / 3) << ray;
}

// Prints those that deal far less on a slow device. Lances always do: they drag their hero past the foe, and he is put back only after the
// frame. WEAPON=weapon_01 takes only those whose names begin so.
TEST_P(EveryWeapon, DISABLED_DealsAsMuchOnASlowDevice) {
    // Googletest passes over a name that begins with DISABLED_ unless it is told to run those too.
    // Without the variable all rows of the share are taken.
    const char* wanted = std::getenv("WEAPON");
    for (const WeaponInfoRow& row : Rows()) {
        if (wanted && !row.name.starts_with(wanted)) continue;
        if (Harmless(row, *Arm(row.name, 1))) continue;
        const int usual = DealtIn(trial, row.name, 1. / 60);
        for (const double frame : {1. / 15, longest_frame})
            if (const int slow = DealtIn(trial, row.name, frame); slow < usual * 7 / 10)
                std::printf("%s deals %d instead of %d at %.0f frames a second\n", row.name.c_str(), slow, usual, 1 / frame);
    }
}

// Range leaves out its end, so the parameters are 0 to 5, just the remainders that Rows compares
// with. Both sides use the one constant, and no row falls between the tests when it changes.
INSTANTIATE_TEST_SUITE_P(Shares, EveryWeapon, testing::Range(0, shares));

}  // namespace
