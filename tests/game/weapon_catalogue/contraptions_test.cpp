// Guns and staffs with a trick of their own, and drones.
#include "game/effects/beams/chain.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_process.h"
#include "game/weapon_catalogue/drones/drone.h"
#include "game/weapon_catalogue/drones/funnel.h"
#include "witness.h"

namespace {

using Made = Witness::Made;
using Ints = std::vector<int>;
using Names = std::vector<std::string>;

// Tries weapons that keep a state of their own, such as bursts, winding, modes, loaded rounds,
// drones and shields. Much of what they do comes later than the call, so a Run or the pause of a
// Press often stands between act and check, and its length is part of the expectation. Each
// empties the list of things made, so two checks in a row cover separate attacks. Talents and
// factors live in shared battle data, which TearDown clears so that they don't reach the next
// test.
class Contraptions : public Range {
protected:
    void SetUp() override {
        Range::SetUp();
        const Ref<RGGameProcess> process = RGGameProcess::Inst();
        Run(.02);
        // Set after the process has run for a moment, so that nothing it does on starting can
        // replace the 100.
        process->coin_value = 100;
    }
    void TearDown() override {
        BattleData::data().buffs.clear();
        BattleData::data().factors.clear();
        Range::TearDown();
    }
    static Ints Damages(Witness& seen) {
        Ints damages;
        for (const DamageInfo& hit : seen.Each(&Made::hit)) damages.push_back(hit.damage);
        return damages;
    }
};

// The table holds the things made at the call and those of a whole burst: 220 makes 1 of 3, 247
// makes 3 of 9. After the drop none may be added, and with its holder back the weapon must give a
// full burst, not the rest of the old one.
TEST_F(Contraptions, ABurstLeavesOutWhatIsDueAfterADropAndWorksAgain) {
    const struct {
        const char* number;
        std::size_t at_once, in_all;
        bool special = false;
    } cases[] = {{"220", 1, 3}, {"247", 3, 9}, {"200", 1, 3, true}, {"201", 1, 3}, {"214", 1, 3}};
    for (const auto& [number, at_once, in_all, special] : cases) {
        SCOPED_TRACE(number);
        const int listener = OnLog([](LogKind kind, std::string_view text) { EXPECT_EQ(kind, LogKind::info) << text; });
        Witness seen(number);
        // The std::string makes this a comparison of text; two bare char pointers would be
        // compared by address.
        if (number == std::string("201")) seen.Number<std::vector<float>>("probability") = {0, 0};
        const auto attack = [&] {
            if (special) seen.weapon->weaponSpecial()->WeaponSpecial(true);
            seen.Call("Attack");
        };
        attack();
        seen.weapon->DropWeapon(2);
        Run(.6);
        EXPECT_EQ(seen.Each(&Made::kind).size(), at_once);
        seen.weapon->SetController(seen.holder);
        attack();
        Run(.6);
        EXPECT_EQ(seen.made.size(), in_all);
        OffLog(listener);
    }
}

// Damage serves as a label for the record that was fired. The lute goes through its four in order
// and starts over. The dice draw in shares of 50, 40 and 10 percent, so 500 throws should give
// about 250, 200 and 50.
TEST_F(Contraptions, ShotsComeInTurnOrByLot) {
    Witness lute("209"), dice("210"), staff("211");
    for (int i = 0; i < 4; ++i) lute.weapon->bulletsInfo[i].damage = i;
    for (int i = 0; i < 6; ++i) lute.Call("Attack");
    EXPECT_EQ(Damages(lute), (Ints{0, 1, 2, 3, 0, 1}));

    for (int i = 0; i < 500; ++i) dice.Call("Attack");
    const Ints thrown = Damages(dice);
    for (const auto& [record, expected] : {std::pair{0, 250}, {1, 200}, {2, 50}})
        EXPECT_NEAR(std::ranges::count(thrown, dice.weapon->bulletsInfo[record].damage), expected, 30);
    EXPECT_EQ(dice.weapon->texts()[2], "10~30");

    staff.Number<int>("multiCount") = 1;
    for (int i = 0; i < 5; ++i) staff.Call("Attack");
    EXPECT_EQ(staff.Each(&Made::kind), (Names{"bullet_petal", "bullet_summer", "bullet_leaf", "bullet_winter", "bullet_petal"}));
}

// After 1 half of max_anim_speed has been added, so winding takes about 2. At 2.1 an attack makes
// a straight shot and then a fan of five, 14 apart from -28 to 28. Letting go takes the fan away
// at once.
TEST_F(Contraptions, AWindingGunGetsFasterAndThenFiresFans) {
    Witness seen("199");
    seen.Number<int>("bullet_1_deviation") = 0;
    seen.weapon->SetAttack(true, true);
    Run(1);
    EXPECT_NEAR(seen.weapon->anim->speed, seen.weapon->weapon_speed + seen.Number<float>("max_anim_speed") / 2, .1);
    for (const int angle : seen.Each(&Made::angle)) EXPECT_EQ(angle, 0);
    Run(1.1);
    seen.made.clear();
    seen.Call("Attack");
    EXPECT_EQ(seen.Each(&Made::angle), (Ints{0, -28, -14, 0, 14, 28}));
    seen.weapon->SetAttack(false, true);
    seen.Call("Attack");
    EXPECT_EQ(seen.made.size(), 1u);
}

TEST_F(Contraptions, AWindingGunThatIsQuickenedKeepsWhatItHasGained) {
    for (const char* number : {"199", "255"}) {
        Witness seen(number);
        seen.weapon->SetAttack(true, true);
        Run(3.5);
        const float wound = seen.weapon->anim->speed;
        EXPECT_GT(wound, seen.weapon->weapon_speed);
        // The factor 1.5 lasts for .5. It multiplies the wound speed, and when it ends the gun
        // must return to that speed, not to the plain weapon_speed.
        seen.weapon->SetWeaponSpeed(1.5f, .5f);
        Run(.1);
        EXPECT_FLOAT_EQ(seen.weapon->anim->speed, 1.5f * wound);
        Run(1);
        EXPECT_FLOAT_EQ(seen.weapon->anim->speed, wound);
    }
}

// Three volleys of three are told but one payment and one A, so the second Attack, called while
// the first is unfinished, adds nothing.
TEST_F(Contraptions, AVolleyShotgunPaysOnceAndKeepsItsIntervalWithOneVolley) {
    Witness seen("247");
    seen.Call("Attack");
    seen.Call("Attack");
    Run(.4);
    EXPECT_EQ(seen.Story(), "ooob$Aooobooob");
    seen.Number<int>("continuousCount") = 1;
    seen.weapon->OnTypicalChange();
    EXPECT_FLOAT_EQ(seen.Number<float>("delay"), .1f);
}

TEST_F(Contraptions, TheAbacusSwitchesAtADoublePress) {
    Witness seen("200");
    for (int i = 0; i < 200; ++i) seen.Call("Attack");
    const auto [least, most] = std::ranges::minmax(Damages(seen));
    EXPECT_EQ(least, 0);
    EXPECT_EQ(most, 8);
    // A pause of .22 is too long for the first two presses to count as a pair. The third comes .1
    // after the second and does switch; StopWeapon then brings back the first mode and its price
    // of 2.
    seen.Press(.04, .22);
    seen.Press(.04, .1);
    EXPECT_EQ(seen.weapon->consume, 2);
    seen.Press(.04, .3);
    EXPECT_EQ(seen.weapon->consume, seen.Number<int>("consume_mode2"));
    seen.weapon->StopWeapon();
    EXPECT_EQ(seen.weapon->consume, 2);
}

// A critic of 100 adds three shots, at -30, 0 and 30, to the first one, and neither attack costs
// energy.
TEST_F(Contraptions, TheDragonSpitsForFreeAndItsCopyBreathesAsItDoes) {
    Witness seen("217"), copy("217");
    for (const auto& [chance, angles] : {std::pair{0, Ints{0}}, {100, {0, -30, 0, 30}}}) {
        seen.weapon->bulletsInfo[0].critic = chance;
        seen.Call("Attack");
        EXPECT_EQ(seen.Each(&Made::angle), angles);
    }
    EXPECT_EQ(seen.energy(), 1000);
    // Just the first weapon is switched. The copy gets the mode through CopyFrom: its shot has a
    // reflectCount of 1 and costs 4.
    seen.weapon->weaponSpecial()->WeaponSpecial(true);
    copy.weapon->CopyFrom(seen.weapon);
    copy.Call("Attack");
    EXPECT_EQ(copy.made.at(0).flight.reflectCount, 1);
    EXPECT_EQ(copy.energy(), 996);
}

// The 5 and 15 are written after the gun is taken in hand but before time runs, so the changed
// values show that the gun works the talents in by itself during that Run.
TEST_F(Contraptions, TheBubbleGunMindsTalentsItself) {
    BattleData::data().buffs = {emBuff::MasterShotgun, emBuff::MasterAccurate};
    const Ref<RGWeapon> pipe = Hold("weapon_218");
    pipe->deviation = 5;
    FieldOf<int>(pipe, "angle") = 15;
    Run(.02);
    EXPECT_EQ(FieldOf<int>(pipe, "multiCount"), 4);
    EXPECT_EQ(pipe->consume, ResourcesUtil::Load("weapon_218")->Get<RGWeapon>()->consume + 1);
    EXPECT_EQ(FieldOf<int>(pipe, "angle"), 12);
    EXPECT_EQ(pipe->deviation, 0);
}

// Five rounds cost 1 each, the fifth being of another kind. After the pause three are loaded
// again, so the same press costs 3 and ends without the blast.
TEST_F(Contraptions, TheRevolverFiresWhatIsLoadedAndOnlyAFullCylinderEndsInABlast) {
    Witness seen("006");
    seen.Press(.02, .42);
    EXPECT_EQ(seen.Each(&Made::kind), (Names{"bullet_slug", "bullet_slug", "bullet_slug", "bullet_slug", "bullet_last_round"}));
    EXPECT_EQ(seen.energy(), 995);
    EXPECT_EQ(seen.weapon->consume, 0);
    Run(1);
    seen.Press(.02, .42);
    EXPECT_EQ(seen.Each(&Made::kind), Names(3, "bullet_slug"));
    EXPECT_EQ(seen.energy(), 992);
    EXPECT_EQ(seen.weapon->texts()[1], "1~5");
}

// Seven shots stay at 1. The curve is then crossed in two steps: half of 25 is 12.5, which reads
// as 13, then 25, where it stays until ResetAttackCount.
TEST_F(Contraptions, ALongBurstStraysAlongItsCurve) {
    Witness seen("223");
    const Ref<Component> habit = seen.weapon->object()->Get("GunCounterBuff01");
    FieldOf<std::vector<Vec2>>(habit, "curve") = {{0, 0}, {1, 25}};
    FieldOf<int>(habit, "deviation_effect_count") = 2;
    Ints spreads;
    for (int i = 0; i < 10; ++i) {
        seen.Call("Attack");
        spreads.push_back(seen.weapon->deviation);
    }
    EXPECT_EQ(spreads, (Ints{1, 1, 1, 1, 1, 1, 1, 13, 25, 25}));
    seen.weapon->ResetAttackCount();
    seen.Call("Attack");
    EXPECT_EQ(seen.weapon->deviation, 1);
}

TEST_F(Contraptions, AChainIsMadeOnceFollowsItsWeaponsSpeedAndEndsWithTheEnergy) {
    Witness seen("224");
    AddStake({4, 0});
    seen.SetEnergy(4);
    seen.weapon->AttackStart();
    seen.weapon->AttackStart();
    // An ASSERT, since the lines below use entry 0. The second AttackStart must not have made
    // another chain.
    ASSERT_EQ(seen.made.size(), 1u);
    seen.weapon->SetWeaponSpeed(2, 0);
    EXPECT_FLOAT_EQ(seen.made[0].object->Get<RGChain>()->rate(), seen.weapon->bullet_speed() / 2);
    Run(1.5);
    EXPECT_EQ(seen.energy(), 0);
    EXPECT_FALSE(seen.weapon->atk_b());
    EXPECT_EQ(seen.weapon->gun_point->ChildCount(), 0);
}

// The offsets run from -2 to 1 with the upper end of the range left out, so a target at 10 gives 8
// to 11 and no 12.
TEST_F(Contraptions, StarsFallOnWholeUnitsAroundTheTarget) {
    Witness seen("214");
    seen.Number<int>("range") = 2;
    seen.Number<int>("multiCount") = 1;
    seen.holder->target_obj = AddStake({10, 10})->object();
    for (int i = 0; i < 60; ++i) seen.Call("Attack");
    std::set<float> across;
    for (const BulletInfo& star : seen.Each(&Made::flight)) across.insert(star.createPosition.x);
    EXPECT_EQ(across, (std::set<float>{8, 9, 10, 11}));
}

// None of 20 is an archer without the talent, about half are with it. The Story before the last
// attack empties the record, so that the empty one afterwards speaks for that attack alone.
TEST_F(Contraptions, ASummonerCallsTheBetterKindWithTheTalentAndNobodyWhenAlone) {
    Witness seen("212");
    const auto archers = [&] {
        for (int i = 0; i < 20; ++i) seen.Call("Attack");
        return std::ranges::count(seen.Each(&Made::kind), "summon_archer");
    };
    EXPECT_EQ(archers(), 0);
    BattleData::data().buffs = {emBuff::MasterStaff};
    EXPECT_NEAR(archers(), 10, 6);
    BattleData::data().factors = {emBattleFactor::AllAlone};
    seen.Story();
    seen.Call("Attack");
    EXPECT_EQ(seen.Story(), "");
}

// The reach ends between 14.4 and 14.6, so moving the stake by .2 is what starts the fight. Attack
// does nothing for a weapon on the back; the drone attacks by itself, with the holder as its
// source.
TEST_F(Contraptions, ADroneFightsFromTheBackAsFarAsItsDockReaches) {
    Witness seen("197");
    const Ref<Gun017Child> drone = seen.weapon->GetInChildren<Gun017Child>();
    int attacks = 0;
    drone->onAttack.Add([&] { ++attacks; });
    const Ref<Stake> stake = AddStake({14.6f, 0});
    seen.weapon->SetWeaponBack(Object::Make("back", seen.holder->object()));
    seen.Call("Attack");
    Run(2);
    EXPECT_EQ(attacks, 0);
    EXPECT_EQ(seen.Story(), "");

    stake->SetPosition({14.4f, 0});
    Run(6);
    EXPECT_GE(attacks, 3);
    EXPECT_LE(attacks, 5);
    EXPECT_FALSE(stake->felt.hurts.empty());
    EXPECT_EQ(drone->GetSourceObject(), seen.holder->object());

    DestroyNow(stake->object());
    Run(3.5);
    EXPECT_LT(drone->Position().Length(), .25) << "home again";
    seen.weapon->DropWeapon(2);
    EXPECT_TRUE(drone->object()->IsChildOf(seen.weapon->object()));

    seen.weapon->SetWeaponBack(seen.holder->Find("back"));
    DestroyNow(seen.weapon->object());
    // Time for the drone to notice that its weapon is gone; a Ref to something destroyed then
    // reads as false.
    Run(.04);
    EXPECT_FALSE(drone) << "it doesn't outlive its weapon";
}

// Its hero's hand would have to get out of that wall.
TEST_F(Contraptions, ADronesRayBeginsAtTheDroneAlsoAlongAWall) {
    Witness seen("198");
    AddWall({0, 1.5f}, {30, 2});
    const Ref<Stake> stake = AddStake({4, 0});
    seen.weapon->SetWeaponBack(Object::Make("back", seen.holder->object()));
    Run(6);
    EXPECT_GT(stake->felt.hurts.size(), 6u);
}

// They come in a wide curve, over walls.
TEST_F(Contraptions, TheGourdsSwordsDoNotStrikeFromInsideTheRock) {
    Witness seen("208");
    for (const float side : {-1.f, 1.f}) AddWall({3, side * 2}, {20, 2});
    const Ref<Stake> stake = AddStake({6, 0});
    seen.Press(.02, 12);
    EXPECT_GT(stake->felt.hurts.size(), 45u);
}

TEST_F(Contraptions, TheGourdsSwordsComeHomeBeforeItIsReadyAgain) {
    Witness seen("208");
    // Counted in the whole scene, so that swords away from the gourd are included: two as a rule,
    // three with the talent, none soon after a drop.
    const auto swords = [] { return FindAllOfType<FunnelWeaponCurveContainer>().size(); };
    const Ref<Stake> stake = AddStake({6, 0});
    seen.Press(.02, 1);
    seen.weapon->StopWeapon();
    seen.Press(.02, 13);
    EXPECT_EQ(swords(), 2u);
    EXPECT_GT(stake->felt.hurts.size(), 10u);
    EXPECT_EQ(seen.Story().substr(0, 3), "$bA") << "it tells of its swords' attacks";
    Run(3);
    seen.Press(.02, 3.4);
    EXPECT_EQ(swords(), 0u);
    BattleData::data().buffs = {emBuff::MasterWeapon};
    seen.Press(.02, 1);
    EXPECT_EQ(swords(), 3u);
    seen.weapon->DropWeapon(2);
    Run(2);
    EXPECT_EQ(swords(), 0u);
}

// The aim is 180 - 30 = 150, and the lump lies 2 along it. The second Attack falls into the rest,
// so one price is paid, and the empty picture lasts until the rest is over.
TEST_F(Contraptions, AMakerSetsItsThingDownAheadAndRests) {
    Witness seen("202");
    seen.Number<bool>("createInGunPoint") = false;
    seen.Number<float>("createDistance") = 2;
    seen.holder->SetFacing(-1);
    seen.holder->fixed_angle = 30;
    const Ref<SpriteRenderer> picture = seen.weapon->Find("w")->Get<SpriteRenderer>();
    seen.Call("Attack");
    seen.Call("Attack");
    EXPECT_EQ(seen.energy(), 1000 - seen.weapon->consume);
    EXPECT_LT(Distance(FindObject("wax_lump")->Position(), Direction(150) * 2), .001);
    EXPECT_EQ(picture->sprite.Name(), "weapon_ladle_empty");
    Run(.9);
    EXPECT_EQ(picture->sprite.Name(), "weapon_ladle");

    // The lump is looked up by name, so the first has to go before the second can be found.
    DestroyNow(FindObject("wax_lump"));
    const Ref<Object> wall = Object::Make("wall");
    wall->layer = layer_wall;
    wall->SetPosition(Direction(150) * 1.5f);
    wall->Add<BoxCollider>()->size = {1, 1};
    Run(.1);
    seen.Call("Attack");
    EXPECT_LT(FindObject("wax_lump")->Position().Length(), 1) << "before a wall, not in it";
}

// The stakes stand on opposite sides of the holder. Comparing the whole list with a single value
// also proves that neither was hit twice.
TEST_F(Contraptions, AFlashHitsEverybodyOnceAndLightsTheLamp) {
    Witness seen("205");
    const Ref<Stake> stakes[] = {AddStake({-6, 3}), AddStake({9, 0})};
    const Ref<SpriteRenderer> lamp = seen.weapon->gun_point->Get<SpriteRenderer>();
    seen.Call("Attack");
    for (const Ref<Stake>& stake : stakes) EXPECT_EQ(stake->felt.hurts, Ints{seen.weapon->atk()});
    EXPECT_TRUE(lamp->Enabled());
    Run(.2);
    EXPECT_FALSE(lamp->Enabled());
}

TEST_F(Contraptions, AShieldStopsShotsAndLastsAsLongAsItIsPaidFor) {
    Witness seen("194");
    seen.weapon->OnSwitchWeapon(true, false);
    EXPECT_EQ(seen.Story(), "ob$A");
    const Template shot = ResourcesUtil::Load("foe_shot_fire");
    const Ref<Object> incoming =
        BulletFactory::CreateBullet(BulletInfo().SetUp(shot, {}, 10, {-4, 0}, 0, 0), DamageInfo().SetUp(shot, 1, 0, 0, 0));
    Run(.6);
    EXPECT_FALSE(incoming);
    // The shield is already up, so the press tells a payment but no new o: it prolongs the one
    // that is there. It still stands about 1.8 after it was raised and is gone at about 2.2.
    seen.Press(.02, 1.2);
    EXPECT_EQ(seen.Story(), "$A");
    EXPECT_TRUE(seen.holder->Find("shield_w"));
    Run(.4);
    EXPECT_FALSE(seen.holder->Find("shield_w"));
}

}  // namespace
