// The numbers of fans, charges and bursts, and the order of events, class by class.
#include <nlohmann/json.hpp>

#include "../weapons/range.h"
#include "game/effects/beams/laser.h"
#include "game/weapon_catalogue/beams/beam_gun.h"
#include "game/weapon_catalogue/charged/bow.h"
#include "game/weapon_catalogue/drones/funnel.h"
#include "game/weapon_catalogue/guns/burst_weapon.h"
#include "game/weapon_catalogue/odd/mount_token.h"

namespace {

// A test gets its weapon from Steady, sets it off with Press or a sent "Attack", and then looks at
// the shots that are about. Shots, Angles and Damages search the whole world, which works because
// Steady empties it first, so that nothing from an earlier weapon is counted.
class Guns : public Range {
protected:
    // A weapon without spread, with these fields, that has started.
    static Ref<RGWeapon> Steady(const std::string& number, const Data& fields = Data::object()) {
        // This ends the weapon of an earlier call too, so whatever a test wants to know of that
        // one it must read before.
        World::Clear();
        const Ref<RGWeapon> weapon = Hold("weapon_" + number);
        weapon->deviation = 0;
        // The fields are found by name and read from JSON as a template's would be. It happens
        // before the weapon's first frame, so that what it works out on starting already rests on
        // these values. The names must be ones that its class has.
        for (const auto& [name, value] : fields.items()) {
            void* self = weapon->Class().from_component(&*weapon);
            const Field* field = weapon->Class().FindField(name, self);
            field->type->read(value, field->at(self), nullptr);
        }
        Run(.02);
        return weapon;
    }
    // Without a rest the shots can be looked at in the very moment of the release, before they
    // have moved or hit.
    static void Press(const Ref<RGWeapon>& weapon, double held, double rest = 0) {
        weapon->SetAttack(true, true);
        Run(held);
        weapon->SetAttack(false, true);
        Run(rest);
    }
    // Whatever has been fired and is still about.
    static std::vector<Ref<DamageCarrier>> Shots() {
        std::vector<Ref<DamageCarrier>> shots = FindAllOfType<DamageCarrier>();
        // Carriers without a source weapon weren't fired by one and would spoil the counts.
        std::erase_if(shots, [](const Ref<DamageCarrier>& shot) { return !shot->bulletInfo.sourceWeapon; });
        return shots;
    }
    static std::vector<float> Angles() {
        std::vector<float> angles;
        // Turned into signed angles, so that 345 degrees reads as -15, and rounded to tenths to
        // allow plain comparison. They are sorted because the order of firing doesn't matter to a
        // fan.
        for (const Ref<DamageCarrier>& shot : Shots()) angles.push_back(std::round(DeltaAngle(0, shot->object()->Angle()) * 10) / 10);
        std::ranges::sort(angles);
        return angles;
    }
    static std::vector<int> Damages() {
        std::vector<int> damages;
        // Left in the order in which they are found, since some tests tell the first shot from the
        // last by it.
        for (const Ref<DamageCarrier>& shot : Shots()) damages.push_back(shot->damageInfo.damage);
        return damages;
    }
    // Counts from the 1000 that a hand starts with, so it means nothing in a test that sets the
    // energy itself.
    static int Spent(const Ref<RGWeapon>& weapon) { return 1000 - Energy(weapon); }
};

TEST_F(Guns, EachClassTellsItsEventsInItsOrder) {
    // b: a bullet, B: after the bullets, $: the payment, A: after the attack.
    const struct {
        const char* number;
        Data fields;
        const char* told;
        double held = 0;  // without it, a clip's call
    } cases[] = {
        {"029", {{"consume", 1}}, "bB$A"},      // spear
        {"116", {{"multiCount", 2}}, "bbB$A"},  // staff
        {"119", {}, "$A"},                      // staff of one spell
        {"117", {}, "bB$A"},                    // follower staff
        {"088", {}, "bB$A"},                    // ray
        {"092", {{"multiCount", 2}}, "bbB$A"},  // fan of rays
        {"094", {{"multiCount", 2}}, "$AbbB"},  // that winds up
        {"051", {}, "b$AbbB"},                  // burst
        {"041", {}, "bbA$AbbA"},                // burst of two barrels
        {"056", {}, "b$AbbB"},                  // mouse
        {"060", {}, "bB$A"},                    // with a last shot
        {"061", {}, "bB$A"},                    // with a last fan
        {"044", {}, "bB$A"},                    // spin-up
        {"054", {}, "bB$Abbbb"},                // all records in a row
        {"072", {{"multiCount", 2}}, "bbB$A"},  // mixed fan
        {"033", {}, "bbB$A"},                   // parallel
        {"099", {}, "bbB$A"},                   // missiles
        {"121", {}, "bB$A"},                    // seeker
        {"132", {}, "bB$A"},                    // stream
        {"050", {}, "bbB$A"},                   // two waves
        {"095", {}, "$A"},                      // saucer
        {"133", {{"multiCount", 2}}, "bb$BA"},  // gloves
        {"100", {}, "bbbbbbbbB$A"},             // cool-down
        {"120", {}, "$bAbbB"},                  // thrown shards
        {"213", {}, "bBAbbb$"},                 // wind sword
        {"105", {}, "bB$A", .3},                // bow
        {"106", {}, "bB$A", .3},                // magic bow
        {"112", {}, "bB$A", .3},                // charged row
        {"135x", {}, "$bBA", 1},                // one punch
    };
    for (const auto& c : cases) {
        const Ref<RGWeapon> weapon = Steady(c.number, c.fields);
        std::string told;
        int energy = Energy(weapon);
        const auto tell = [&](const char* event) {
            // Payment has no event of its own. It is noticed at the next event, when the energy
            // differs from what it was at the one before, and is written ahead of that event's
            // letter: "bB$A" was paid between the bullets and the end of the attack.
            if (std::exchange(energy, Energy(weapon)) != Energy(weapon)) told += '$';
            told += event;
        };
        weapon->onBulletCreate.Add([&](Ref<Object>) { tell("b"); });
        weapon->afterBulletCreate.Add([&] { tell("B"); });
        weapon->afterAttack.Add([&] { tell("A"); });
        if (c.held > 0)
            Press(weapon, c.held);
        else
            weapon->object()->Send("Attack");
        // Long enough for the later shots of a burst to come out.
        Run(.9);
        // An empty event brings out a payment made after the last real one, as the wind sword's
        // is.
        tell("");
        EXPECT_EQ(told, c.told) << c.number;
        // The callbacks refer to variables of this turn of the loop, so the weapon has to go
        // before they do.
        World::Clear();
    }
}

TEST_F(Guns, WhatIsFittedToASaucerReachesAllItsKindsOfShot) {
    const Ref<RGWeapon> saucer = Steady("095");
    saucer->ChangeAtk(5, emChangeValueType::Add);
    for (int shot = 0; shot < 3; ++shot) saucer->object()->Send("Attack");
    std::vector<int> damages = Damages();
    std::ranges::sort(damages);
    // Five was added to each kind, so the bare shots deal 8, 8 and 10. They are sorted because it
    // doesn't matter here which kind comes when.
    EXPECT_EQ(damages, (std::vector{13, 13, 15}));
}

// Rays and mixed shots lie evenly about the middle: four at 10 degrees start at -1.5 * 10 = -15.
// The staff counts from half its number, rounded down, so two at 20 give -20 and 0, and its step
// is held to a full circle shared out, 360 / 3 = 120 instead of 150. A magic bow with six has them
// 30 apart around the middle and one more straight ahead.
TEST_F(Guns, FansOpenAsTheirNumbersSay) {
    const struct {
        const char* what;
        const char* number;
        Data fields;
        double held;  // 0: a clip's call
        std::vector<float> angles;
    } cases[] = {
        {"an even staff leans", "116", {{"multiCount", 2}, {"angle", 20}}, 0, {-20, 0}},
        {"a staff never goes around", "116", {{"multiCount", 3}, {"angle", 150}}, 0, {-120, 0, 120}},
        {"rays", "092", {{"multiCount", 4}, {"angle", 10}}, 0, {-15, -5, 5, 15}},
        {"mixed shots", "072", {{"multiCount", 4}, {"angle", 15}}, 0, {-22.5, -7.5, 7.5, 22.5}},
        {"parallel lines", "059", {}, 0, {0, 0, 0}},
        {"a magic bow, tapped", "106", {{"max_time", 2}}, .1, {0}},
        {"in its second third", "106", {{"max_time", 2}}, 1, {0}},
        {"in its last third", "106", {{"max_time", 2}}, 1.8, {-15, 0, 15}},
        {"fully drawn", "106", {{"max_time", 2}}, 2.1, {-30, 0, 30}},
        {"with six", "106", {{"max_time", 1}, {"multiCount", 6}}, 1.1, {-75, -45, -15, 0, 15, 45, 75}},
        {"half a charge", "115", {{"angle", 15}}, .5, {0}},
        {"a full charge", "115", {{"angle", 15}}, 1.1, {-15, 0, 15}},
    };
    for (const auto& c : cases) {
        const Ref<RGWeapon> weapon = Steady(c.number, c.fields);
        if (c.held > 0)
            Press(weapon, c.held);
        else
            weapon->object()->Send("Attack");
        EXPECT_EQ(Angles(), c.angles) << c.what;
    }
}

// The first record counts in full and the second by the share of the charge, with fractions cut
// off: at .25, damage is 4 + 1.5 = 5 and speed 16 + 1.25 = 17. The last two cases show that 115
// goes through bodies only beyond .6, not at it.
TEST_F(Guns, AChargeAddsItsShareOfTheSecondRecord) {
    const struct {
        const char* number;
        float charge;
        int damage, speed, through;
    } cases[] = {{"023", .25f, 5, 17, 0}, {"023", .5f, 7, 18, 0}, {"023", 1, 10, 21, 0}, {"115", .6f, 7, 19, 0}, {"115", .61f, 7, 19, 999}};
    for (const auto& c : cases) {
        const Ref<ChargeWeapon> weapon = Steady(c.number, {{"max_time", 1}})->Get<ChargeWeapon>();
        weapon->bulletsInfo[0].damage = 4, weapon->bulletsInfo[0].speed = 16;
        weapon->bulletsInfo[1].damage = 6, weapon->bulletsInfo[1].speed = 5;
        weapon->SetAttack(true, true);
        // Set by hand between press and release, because counting frames wouldn't meet a limit
        // such as .6 exactly. With a max_time of 1 the seconds are the share.
        weapon->a_time = c.charge;
        weapon->SetAttack(false, true);
        const Ref<DamageCarrier> shot = Shots().at(0);
        EXPECT_EQ(shot->damageInfo.damage, c.damage) << c.number << ' ' << c.charge;
        EXPECT_EQ(shot->bulletInfo.speed, c.speed) << c.number << ' ' << c.charge;
        EXPECT_EQ(shot->damageInfo.throughCount, c.through) << c.number << ' ' << c.charge;
        // The text runs from no charge to a full one, 4 to 4 + 6.
        EXPECT_EQ(weapon->texts()[0], "4~10");
    }
}

TEST_F(Guns, SomeFireAndPayOnlyWithAFullCharge) {
    for (const char* number : {"113", "114", "135x"}) {
        const Ref<RGWeapon> weapon = Steady(number);
        // Just short of the charge: neither a shot nor a payment, even after waiting a little for
        // a late one.
        Press(weapon, weapon->ChargeTime() - .1, .2);
        EXPECT_TRUE(Shots().empty()) << number;
        EXPECT_EQ(Spent(weapon), 0) << number;
        Press(weapon, weapon->ChargeTime() + .1);
        weapon->SetAttack(false, true);  // a second release finds no attack
        Run(.06);
        EXPECT_FALSE(Shots().empty()) << number;
        // One price for two releases, so the second one didn't pay again.
        EXPECT_EQ(Spent(weapon), weapon->consume) << number;
    }
}

TEST_F(Guns, APressInThePauseAfterAShotDrawsTheBowWhenThatIsOver) {
    const Ref<RGWeapon> bow = Steady("023");
    Press(bow, .2);
    // This comes while the bow still rests from the first arrow. The press is remembered, not
    // lost, and the bow is drawn without another one within .14 seconds.
    bow->SetAttack(true, true);
    EXPECT_FALSE(bow->atk_b());
    Run(.14);
    EXPECT_TRUE(bow->atk_b());
    bow->OnReborn();
    Run(.02);
    EXPECT_EQ(bow->gun_point->ChildCount(), 0) << "a revival takes the arrow off the string";
}

TEST_F(Guns, UnderAnAutoAttackAFullChargeLetsGoByItself) {
    // The gauntlet's charge lands exactly on its end.
    for (const char* number : {"023", "106", "112", "135x"}) {
        const Ref<RGWeapon> weapon = Steady(number, {{"max_time", .5}, {"consume", 1}});
        weapon->SetAutoAttack(1, 10, "test");
        // A sixteenth of a second has an exact binary value, so eight frames make exactly .5 and
        // the charge meets its end without rounding. Sixteen make one second, with time for one
        // shot at a price of 1.
        for (int i = 0; i < 16; ++i) World::Frame(.0625);
        EXPECT_EQ(Spent(weapon), 1) << number;
    }
}

// A burst lasts .2 seconds, shared among the gaps between its shots: four have three gaps of .2 /
// 3, two have one of .2. A single shot has no gap to divide by, and the delay is expected to stay
// as the four left it, so the order of the cases matters.
TEST_F(Guns, ABurstKeepsItsLength) {
    const Ref<BurstWeapon> gun = Steady("017")->Get<BurstWeapon>();
    for (const auto& [count, delay] : {std::pair{4, .2f / 3}, {1, .2f / 3}, {2, .2f}}) {
        gun->continuousCount = count;
        gun->OnTypicalChange();
        EXPECT_FLOAT_EQ(gun->delay, delay) << count;
    }
}

TEST_F(Guns, WhatIsStillDueAfterADropIsLeftOut) {
    for (const char* number : {"051", "041", "056", "054", "090", "094", "112"}) {
        const Ref<RGWeapon> weapon = Steady(number);
        // Kept because the weapon is handed back to the same holder after the drop.
        const Ref<RGBaseController> holder = weapon->controller;
        weapon->SetAttack(true, true);
        // Long enough to draw what is held, and for the others a moment in which a wind-up or a
        // burst has begun and more is due.
        Run(weapon->IsHold() ? 1 : .04);
        weapon->DropWeapon(2);
        int late = 0;
        // Counts from the drop onwards; what came out before it is allowed.
        weapon->onBulletCreate.Add([&](Ref<Object>) { ++late; });
        Run(1);
        EXPECT_EQ(late, 0) << number;
        // Picking up takes both steps, the controller and the place in his hand. The same counter
        // then has to rise, which shows that the drop cancelled what was due and didn't break the
        // weapon.
        weapon->SetController(holder);
        weapon->SetWeaponFront(holder->Find("h1"), 7);
        Press(weapon, .4);
        EXPECT_GT(late, 0) << number << " works when it is picked up again";
        // Ends the weapon while the counter its callback refers to still exists.
        World::Clear();
    }
}

TEST_F(Guns, ARayThatIsLetGoWhileItWindsUpCostsNothingButAFanDoes) {
    for (const auto& [number, fires] : {std::pair{"090", false}, {"094", true}}) {
        const Ref<RGWeapon> weapon = Steady(number, {{"has_delay", true}, {"max_delay", .18}});
        // Let go after .06 of a wind-up of .18, with enough rest to see whether something comes
        // after all. The fan has paid on the press and fires regardless.
        Press(weapon, .06, .2);
        EXPECT_EQ(!Shots().empty(), fires);
        EXPECT_EQ(Spent(weapon) > 0, fires);
    }
}

TEST_F(Guns, TheLastShotComesOnlyAfterLongFiring) {
    // The limit is 2 seconds, tried from just below and just above. The cases with little energy
    // are held well past it and must still give their last shot.
    const struct {
        const char* number;
        double held;
        int energy, last_shots;
    } cases[] = {{"060", 1.9, 99, 0}, {"060", 2.1, 99, 1}, {"060", 2.6, 14, 1},
                 {"061", 1.9, 99, 0}, {"061", 2.1, 99, 9}, {"061", 2.6, 15, 9}};
    for (const auto& c : cases) {
        const Ref<RGWeapon> weapon = Steady(c.number, {{"shoot_end_time", 2}});
        Energy(weapon) = c.energy;
        Press(weapon, c.held);
        // The last shot is known by the damage of the second record, and the fan of 061 counts as
        // nine.
        EXPECT_EQ(std::ranges::count(Damages(), weapon->bulletInfo2().damage), c.last_shots) << c.number << ' ' << c.held;
    }
}

TEST_F(Guns, WhatIsPutAwayForgetsWhatItHasSavedUp) {
    for (const char* number : {"114", "308", "061", "134"}) {
        const Ref<RGWeapon> weapon = Steady(number);
        weapon->SetAttack(true, true);
        Run(weapon->ChargeTime() + .2);
        weapon->StopWeapon();
        // Noted only now, as some have already fired and paid while the key was down. What is
        // checked is that nothing is added.
        const int spent = Spent(weapon);
        int late = 0;
        weapon->onBulletCreate.Add([&](Ref<Object>) { ++late; });
        const std::size_t shots = Shots().size();
        weapon->StartUseWeapon();
        weapon->SetAttack(false, true);
        // Fewer is all right, since shots may end in the meantime, but the release after the pause
        // must not add one.
        EXPECT_LE(Shots().size(), shots) << number;
        Run(.6);
        EXPECT_EQ(late, 0) << number;
        EXPECT_EQ(Spent(weapon), spent) << number;
    }
}

TEST_F(Guns, ASpinUpGunGrowsFasterAndDearerUntilItIsLetGo) {
    const Ref<RGWeapon> gun = Steady("048", {{"shoot_max_time", 1}, {"max_anim_speed", 5}, {"weapon_speed", 5}, {"max_consume", 2}});
    gun->SetAttack(true, true);
    Run(1.1);
    // After its full second the speed is 5 + 5, and the damage has gone from 2 to 5 on the way.
    EXPECT_NEAR(gun->anim->speed, 10, .11);
    EXPECT_EQ(Damages().front(), 2);
    EXPECT_EQ(Damages().back(), 5);
    Energy(gun) = 5;
    Run(.5);
    // From 5 one payment of 3 is made. The 2 that remain end the attack, and with it the holder's
    // change of pace.
    EXPECT_EQ(Energy(gun), 2) << "too little for another";
    EXPECT_FALSE(gun->atk_b());
    EXPECT_FLOAT_EQ(gun->controller->attribute()->speed_rate, 0);
}

TEST_F(Guns, RecordsTakeTurnsOrAreDrawnByWeight) {
    const Ref<RGWeapon> in_turn = Steady("052");
    for (int i = 0; i < 4; ++i) in_turn->object()->Send("Attack");
    EXPECT_EQ(Damages(), (std::vector{4, 4, 8, 4}));

    const Ref<RGWeapon> dice = Steady("053", {{"random_weight", {0, 5, 5, 0}}});
    // No frame passes between the calls, so all three hundred shots are still there to be counted.
    for (int i = 0; i < 300; ++i) dice->object()->Send("Attack");
    const std::vector<int> damages = Damages();
    const auto of_record = [&](int i) { return int(std::ranges::count(damages, dice->bulletsInfo[i].damage)); };
    // The weights add up to 10 and the draw runs from 0 to 9. A 0 falls to the first record, 30 of
    // 300, 1 to 5 fall to the second, 150, and the rest to the third. The last weighs nothing and
    // isn't drawn.
    EXPECT_NEAR(of_record(0), 30, 18) << "a drawn 0 takes the first, whatever its weight";
    EXPECT_NEAR(of_record(1), 150, 30);
    EXPECT_EQ(of_record(3), 0);
}

TEST_F(Guns, TheOwlCostsOnlyWhenItIsAwake) {
    const Ref<RGWeapon> owl = Steady("039");
    Press(owl, .04, .3);
    EXPECT_EQ(Spent(owl), 0);
    // Down and up again is one push of the special button, which wakes it.
    owl->weaponSpecial()->WeaponSpecial(true);
    owl->weaponSpecial()->WeaponSpecial(false);
    Press(owl, .08, .3);
    EXPECT_EQ(Spent(owl), 4);
    EXPECT_EQ(Damages().back(), 12);
    const Ref<RGWeapon> copy = Hold("weapon_039");
    copy->CopyFrom(owl);
    // The copy was made asleep, so its price shows that being awake is copied as well.
    EXPECT_EQ(copy->consume, 4);
}

TEST_F(Guns, ACoolDownRunsFromThePress) {
    const Ref<RGWeapon> clock = Steady("100", {{"coldDown", 1}});
    // The presses begin at 0, .2, .4 and .6 seconds, and only the first is answered. The next
    // comes at 1.1: late enough if the rest of 1 second runs from the press that fired, too early
    // if the refused ones had begun it anew.
    for (int i = 0; i < 4; ++i) Press(clock, .1, .1);
    EXPECT_EQ(Spent(clock), clock->consume);
    Run(.3);
    Press(clock, .1);
    EXPECT_EQ(Spent(clock), 2 * clock->consume);
}

TEST_F(Guns, ABeamFollowsItsGunsTalentsAndStoresUpAFan) {
    const Ref<Gun003> gun = Steady("086")->Get<Gun003>();
    gun->SetAttack(true, true);
    Run(.5);
    ++gun->reflectCount;
    // The beam is already burning, so the change has to be passed on to it and not just kept for
    // the next one.
    gun->OnTypicalChange();
    EXPECT_EQ(gun->GetInChildren<RGLaser>()->bulletInfo.reflectCount, 1);
    gun->SetAttack(false, true);
    Run(.1);
    EXPECT_TRUE(Shots().empty()) << "too short for the fan";
    Press(gun, 1.2, .04);
    EXPECT_EQ(Angles(), (std::vector<float>{-30, -15, 0, 15, 30}));
}

TEST_F(Guns, AFollowerIsCalledOnceAndThenOnlyLastsLonger) {
    const Ref<RGWeapon> staff = Steady("117");
    for (int i = 0; i < 2; ++i) staff->object()->Send("Attack");
    EXPECT_EQ(Shots().size(), 1u);
    // Still there after 11 seconds and gone after 13, and the second call has made no second
    // follower.
    Run(11);
    EXPECT_EQ(Shots().size(), 1u);
    Run(2);
    EXPECT_TRUE(Shots().empty());
}

TEST_F(Guns, ASpearLetsGoWhenTheEnergyIsUsedUp) {
    const Ref<RGWeapon> spear = Steady("029", {{"consume", 2}});
    spear->controller->SetFacing(-1);
    // Enough for one thrust. When it is paid, the weapon lets go of the press by itself, and the
    // push on its holder points the way he faces.
    Energy(spear) = 2;
    spear->SetAttack(true, true);
    Run(.1);
    EXPECT_EQ(Energy(spear), 0);
    EXPECT_FALSE(spear->attackPressed);
    EXPECT_LT(spear->controller->force_direction.x, 0);
}

TEST_F(Guns, AMountsTokenPassesThePressOn) {
    const Ref<RGWeapon> gun = Steady("009");
    const Ref<GunMount> token = Clone(ResourcesUtil::Load("weapon_mount"))->Get<GunMount>();
    // Without a linked weapon a press goes nowhere, and the gun that happens to be about isn't
    // touched.
    token->SetAttack(true, true);
    EXPECT_FALSE(gun->atk_b());
    token->SetLinkWeapon(gun);
    token->SetAttack(true, true);
    EXPECT_TRUE(gun->atk_b());
    EXPECT_EQ(token->Name(), "weapon_009");
    token->StopWeapon();
    EXPECT_FALSE(gun->atk_b());
}

TEST_F(Guns, ADroneFightsAgainAfterAStopWithoutATargetAndComesHome) {
    const Ref<Object> dock = Object::Make("dock");
    const Ref<Funnel> drone = Clone(ResourcesUtil::Load("funnel"), dock)->Get<Funnel>();
    const Ref<Stake> gone = AddStake({6, 0});
    drone->StartRunning(false);
    // Taken away after the start, so that the drone sets out for a target and loses it on the way.
    DestroyNow(gone->object());
    // It finds itself where it wanted to be, and nobody is there.
    drone->parent_point->SetPosition(drone->Position());
    Run(.1);
    const Ref<Stake> next = AddStake({8, 0});
    AddStake({15, 0});
    Run(5);
    // Of the two new stakes it takes the nearer one, and hits it without being started again.
    EXPECT_EQ(drone->target, next->object());
    EXPECT_FALSE(next->felt.hurts.empty());

    bool arrived = false;
    drone->BackHome(dock, [&] { arrived = true; });
    Run(2);
    EXPECT_TRUE(arrived);
    // Coming home ends the drone: the callback has been called and the reference is empty.
    EXPECT_FALSE(drone);
}

TEST(ChargeKey, AnswersOnlyALongPress) {
    int answers = 0;
    ChargeKeyProcessor key(.5f, [&] { ++answers; });
    for (const double held : {.4, .6}) {
        key.OnKeyDown();
        // Frames of .02 make 20 for .4 seconds and 30 for .6, on either side of the limit of .5,
        // so one answer is due.
        for (int i = 0; i < int(held * 50); ++i) World::Frame(.02);
        key.OnKeyUp();
    }
    EXPECT_EQ(answers, 1);
    // While no key is down there is no progress to show, and that is told by a NaN rather than a
    // 0.
    EXPECT_TRUE(std::isnan(key.CurrentProgress()));
}

}  // namespace
