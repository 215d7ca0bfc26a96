// Arena, race and soccer.
#include <numeric>

#include "game/companions/pet_controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/dungeon/room_variants.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/game_modes.h"
#include "game/modes/arena.h"
#include "game/modes/race/race_drills.h"
#include "game/modes/race/racer.h"
#include "game/modes/race/track.h"
#include "game/modes/soccer.h"
#include "game/objects/box.h"
#include "game/objects/coin.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/run/statement.h"
#include "game/screens/run/statement_owed.h"
#include "game/weapons/hand.h"
#include "in_a_run.h"

using Arena = InARun;

// Plays the arena, the race and the soccer match inside the running game. A test enters a mode,
// acts on live objects, lets simulated time pass with Application::Run and then reads what has
// become of them; a check made without that run would see timers and physics as they were before.
// Race and Match each add a set-up of their own: Race waits until the car stands still, Match
// keeps the hero from harm and remembers ball and middle. Where physics decides the result, the
// checks allow a margin.
TEST_F(Arena, IsNineFieldsInOneWallAndGetsAWaveEveryTenSeconds) {
    Enter(emGameMode::Endless);
    hero->can_hurt = false;
    const Ref<MapManagerEndless> map = FindOfType<MapManagerEndless>();
    EXPECT_EQ(map->Find("room1_3")->Get<RGRoomXZombie>()->wallDirection, 9);
    EXPECT_EQ(map->Find("room2_2")->Get<RGRoomXZombie>()->wallDirection, 0);
    EXPECT_EQ(map->Find("room3_1")->Position(), Vec2(63, 21));
    EXPECT_FALSE(Physics::OverlapCircle(hero->Position(), 2.5f, MaskOf(layer_wall, layer_obstacle))) << "the hero arrives in the open";
    // One ray every 7 degrees, from 0 to 357, makes 52 rays. Each has to meet a wall within 50
    // units, so a gap in the outer wall shows up as the angle that passes through it.
    for (int angle = 0; angle < 360; angle += 7)
        EXPECT_TRUE(Physics::Line(map->centerPoint, map->centerPoint + Direction(float(angle)) * 50, MaskOf(layer_wall))) << angle;

    // Adds up the parts of all the makers, so the count doesn't depend on which field's maker has
    // sent the wave.
    const auto waves = [&] {
        return std::accumulate(map->enemyMakers.begin(), map->enemyMakers.end(), 0,
                               [](int sum, const auto& maker) { return sum + maker->part; });
    };
    EXPECT_EQ(waves(), 1);
    // The two runs end at 9.5 and at 12 seconds, on either side of the tenth: one wave before it,
    // two after it.
    Application::Run(9.5);
    EXPECT_EQ(waves(), 1);
    Application::Run(2.5);
    EXPECT_EQ(waves(), 2) << "although the first still lives";
    // Everybody is killed at about 12 seconds and the last look comes at about 16, before a third
    // wave would be due at 20. So the emptiness below also proves that killing doesn't call the
    // next wave early.
    for (const Ref<RGEController>& foe : FindAllOfType<RGEController>()) {
        EXPECT_TRUE(foe->awake);
        foe->Dead({}, true);
    }
    Application::Run(4);
    EXPECT_TRUE(FindAllOfType<RGEController>().empty()) << "bodies vanish, and no death brings a wave";
}

// Arena, race and match go on until he leaves.
TEST_F(Arena, WhoLeavesAGameWithoutAnEndKeepsWhatHeHasFound) {
    for (const emGameMode mode : {emGameMode::Endless, emGameMode::RacingCar, emGameMode::Soccer}) {
        SCOPED_TRACE(NameOf(mode));
        Enter(mode, mode == emGameMode::RacingCar ? "map_race" : "");
        PlayerSaveData::has_save_date = true;  // the gate has saved it
        const auto iron = [] { return ItemData::data().GetMaterialCount("material_iron"); };
        const int before = iron();
        // The iron goes into the run's finds and not into the saved materials, so the rise by
        // three at the end has to come from the way home.
        RGGameProcess::Inst()->finds.got_pickable.push_back({emItemType::Material, "material_iron", 3});
        const Ref<UIWindowPause> pause = FindOfType<UIWindowPause>(true);
        pause->ShowWindow();
        Application::Run(.5);
        pause->BtnHomeClick();
        EXPECT_EQ(pause->btn_bar2->ActiveSelf(), mode == emGameMode::Endless) << "only there he has used up what he brought";
        // In the race and the match the home button leads out at once; in the arena it first opens
        // this bar, and without a yes the statement would not come.
        if (pause->btn_bar2->ActiveSelf()) pause->BtnYesClick();
        ASSERT_TRUE(ComesTo("Statements"));
        // The comma keeps both actions in the loop: a second passes, then comes a tap, and that
        // twice.
        for (int tap = 0; tap < 2; ++tap) Application::Run(1), FindOfType<UIStatement>()->OnBtnClick();
        ASSERT_TRUE(ComesTo("HeroRoom"));
        EXPECT_EQ(iron(), before + 3);
        // The flag was set by hand above, so finding it false here means that leaving has cleared
        // it.
        EXPECT_FALSE(PlayerSaveData::has_save_date || EndedRun::Last()) << "nothing waits at the title";
        Application::Stop();
    }
    // Each round ends with the application stopped, so the hero room is opened once more after the
    // last one.
    OpenHome();
}

TEST_F(Arena, PetsFightThereFromTheStartAndAtARiftOnceTheyAreHit) {
    for (const bool rift : {false, true}) {
        Enter(rift ? emGameMode::Normal : emGameMode::Endless, rift ? "map_survive" : "");
        hero->can_hurt = false;
        ASSERT_TRUE(Soon([] { return bool(FindObject("/pet")); }));
        const Ref<RGPetController> pet = FindObject("/pet")->Get<RGPetController>();
        // At the rift the pet is hit for a single point first; in the arena it has to find its
        // target without that.
        if (rift) pet->GetHurt(1);
        EXPECT_TRUE(Soon([&] { return pet->has_target(); })) << rift;
    }
}

TEST_F(Arena, AKeyThatHasTakenSomethingGoesOnWithAFoeInSight) {
    Enter(emGameMode::Endless);
    hero->can_hurt = false;
    // Waits for a target, because the key has two uses only when a foe is in sight and a weapon
    // lies at his feet.
    ASSERT_TRUE(Soon([&] { return bool(hero->target_obj); }));
    const Ref<Object> lying = Clone(ResourcesUtil::Load("weapon_009"), hero->Position());
    ASSERT_TRUE(Soon([&] { return hero->CompareItem(lying); }));
    // The key goes down once and isn't released: the same press has to take the weapon from the
    // floor and then go on as an attack with it.
    hero->BtnAtkClick(true);
    Application::Run(1);
    EXPECT_EQ(hero->hand->front_weapon->object(), lying);
    EXPECT_TRUE(hero->hand->front_weapon->atk_b());
}

TEST_F(Arena, TheRiftOfASurvivalLevelNeverStopsAndNeverFloodsIt) {
    Enter(emGameMode::Normal, "map_survive");
    hero->can_hurt = false;
    Application::Run(60);
    // Counts the foes under the parent of the gate, a minute after the start. The bounds allow 4
    // to 15 of them.
    const std::size_t foes = FindOfType<EnemyGate>()->object()->Parent()->GetAllInChildren<RGEController>().size();
    EXPECT_GT(foes, 3u);
    EXPECT_LT(foes, 16u);
    EXPECT_GT(MapManager::Instance()->all_room.size(), 3u);
}

// Puts a racer on the race map for each test and offers a launch with a known speed on free
// ground.
class Race : public InARun {
protected:
    Ref<RaceController> racer;
    Ref<RaceTrack> track;

    void SetUp() override {
        Enter(emGameMode::RacingCar, "map_race");
        racer = hero->Get<RaceController>(), track = FindOfType<RaceTrack>();
        Application::Run(1.5);  // the car's own drill has stopped
    }
    // Far from the track, where nothing is in its way.
    void Launch(float speed) const {
        // The order matters: a boost left from the launch before is ended first, then he is placed
        // and headed along x, and the speed comes last, so that it is what the next step begins
        // with.
        racer->SpeedUpEnd();
        racer->SetPosition({2000, 2000});
        racer->RoleMove({{1, 0}, 1});
        racer->rigibody->SetVelocity({speed, 0});
    }
    float Speed() const { return racer->rigibody->Velocity().Length(); }
};

// Runs one row after another with the same racer, so each row has to leave him without a pressed
// key.
TEST_F(Race, TheRacersSpeed) {
    struct Case {
        const char* what;
        float from;
        bool dashes, skill;
        double seconds;
        float speed, within;
    };
    // The numbers follow from a loss of five a second. From 12 one second leaves 7; from 3 he
    // stands after .6 seconds. The skill lifts 12 to 22 and .4 seconds take 2 of that, which
    // leaves 20. Coasting alone would bring 30 down to 25, so reaching 14 needs the limit as well.
    for (const Case& c : {Case{"stays at rest", 0, false, false, 1, 0, 0},
                          {"gains one in each step of a dash, after a tenth of a second", 0, true, false, .32, 10, 2},
                          {"loses five a second", 12, false, false, 1, 7, .3f},
                          {"rolls to a stop", 3, false, false, 1, 0, 0},
                          {"is eased down to its limit", 30, false, false, 1, 14, 2},
                          {"gains ten by its skill", 12, false, true, .4, 20, .3f}}) {
        Launch(c.from);
        // Passing false is a release, so the rows without a dash also start with the key up.
        racer->BtnAtkClick(c.dashes);
        if (c.skill) racer->BtnSkillDown();
        Application::Run(c.seconds);
        EXPECT_NEAR(Speed(), c.speed, c.within) << c.what;
        racer->BtnAtkClick(false);
        // Lets the dash run out before the next row launches him.
        Application::Run(.7);
    }
}

TEST_F(Race, TheDriverKeepsASkinThatTheCarsOwnHeroLacks) {
    BattleData::data().playerIndex = 2, BattleData::data().skinIndex = 9;
    // Loads the level again, because the hero whom SetUp brought in was made before the two
    // indices were changed. Both of them show in the name of the look.
    Go("Scene_Game", 1);
    EXPECT_EQ(hero->anim->look, "char_2_skin_9");
}

TEST_F(Race, TheTurboHasToRecharge) {
    Launch(5);
    // Six taps within .6 seconds. If each gave its ten, he would be far beyond 16; one boost makes
    // 5 + 10 = 15 at the most.
    for (int tap = 0; tap < 6; ++tap) {
        racer->BtnSkillDown();
        racer->BtnSkillUp();
        Application::Run(.1);
    }
    EXPECT_LT(Speed(), 16);
    Application::Run(4);
    // After four seconds he starts from 5 again, so a speed above 14 needs a fresh boost of ten.
    Launch(5);
    racer->BtnSkillDown();
    EXPECT_GT(Speed(), 14);
}

TEST_F(Race, BoostsKeepTheHigherLimitAndEndWithTheLaterOne) {
    Launch(5);
    racer->BtnSkillDown();
    Application::Run(1);
    // Starts one second after the first boost and lasts two, so it is over at three seconds. The
    // checks come at 2.9 and 3.1, on either side of that.
    racer->SpeedUp(.4f, 2);
    Application::Run(1.9);
    EXPECT_EQ(racer->speedLimit(), 25);
    Application::Run(.2);
    EXPECT_EQ(racer->speedLimit(), 15);
}

TEST_F(Race, ItTurnsToTheStickAndPaysForTheDrill) {
    Launch(10);
    // He is moving along x and the stick points to 150 degrees, so the turn is nearly a half
    // circle; two seconds have to suffice for it.
    racer->RoleMove({Direction(150), 1});
    racer->BtnAtkClick(true);
    Application::Run(2);
    EXPECT_NEAR(racer->rigibody->Velocity().Angle(), 150, 3);
    EXPECT_LT(racer->role_attribute->energy(), 185);
    // Restoring the difference sets the energy to exactly 2, whatever it was: from 150 it would
    // add -148.
    racer->role_attribute->RestoreEnergy(2 - racer->role_attribute->energy(), false, false);
    Application::Run(.5);
    EXPECT_FALSE(racer->isDashing) << "without energy";
    Application::Run(5);
    EXPECT_GT(Speed(), 5) << "nobody stands on the track for good, also with the key still down";
    racer->role_attribute->SetEnergy(50);
    Application::Run(1);
    racer->role_attribute->SetEnergy(1);
    // The bill comes while one point is left, and fifty points follow before any time passes. The
    // key has been down since the start of the test, so the dash has to resume without a new
    // press.
    racer->hand->front_weapon->MakeConsume();
    racer->role_attribute->SetEnergy(50);
    Application::Run(1);
    EXPECT_TRUE(racer->isDashing) << "a rival's orbs came with the last bill";
}

TEST_F(Race, WhoTapsWithoutEnergyGetsOnAsWell) {
    // One hold is shorter than the tenth of a second that a dash needs to begin, the other is
    // longer. Twenty taps take 5 or 8 seconds in all, and in that time he has to get from x 2000
    // beyond 2010.
    for (const double held : {.05, .2}) {
        Launch(0);
        racer->role_attribute->SetEnergy(0);
        for (int tap = 0; tap < 20; ++tap) {
            racer->BtnAtkClick(true);
            Application::Run(held);
            racer->BtnAtkClick(false);
            Application::Run(.2);
        }
        EXPECT_GT(racer->Position().x, 2010) << held;
    }
}

TEST_F(Race, TheCarGoesWithItsDriverAndLeavesHisFrictionAsItWas) {
    const float friction = racer->friction;
    // If the friction were 1 from the start, the check for 1 below would prove nothing.
    ASSERT_LT(friction, 1);
    racer->car->StartEngine();
    Application::Run(.4);
    EXPECT_EQ(racer->friction, 1);
    // Kills the driver while the engine still holds the friction at 1. No time runs before the
    // next checks, so the car has to go and the friction has to return within this very call.
    racer->HurtHp(99, {});
    EXPECT_FALSE(racer->car->object()->Active());
    EXPECT_NEAR(racer->friction, friction, 1e-5);
    racer->DoReborn(false);
    Application::Run(.4);
    EXPECT_TRUE(racer->car->the_bullet);
    // By now the engine that started again at the rebirth has stopped, and it must give back the
    // first value and not the 1 that it had set.
    Application::Run(1.5);
    EXPECT_NEAR(racer->friction, friction, 1e-5);
}

TEST_F(Race, TheTrackIsFencedAllRoundAndHoldsWhatARacerMeets) {
    // Every .7 units the middle of the road has to be free for 3.8 units around, and a wall has to
    // stand within 6 units on both sides. So the edge of the road lies between 3.8 and 6 from its
    // middle.
    for (float at = 0; at < track->Length(); at += .7f) {
        EXPECT_FALSE(Physics::OverlapCircle(track->At(at), 3.8f, MaskOf(layer_wall))) << at;
        for (const float aside : {-6.f, 6.f}) EXPECT_TRUE(Physics::Line(track->At(at), track->At(at, aside), MaskOf(layer_wall))) << at;
    }
    racer->SetPosition(track->Find("track_pad(Clone)")->Position());
    Application::Run(.1);
    EXPECT_GT(racer->speedLimit(), 15);
    // Read after the pad and just before the spikes, so that the loss of two belongs to the spikes
    // alone.
    const int armour = racer->role_attribute->armor;
    racer->SetPosition(track->Find("track_spikes(Clone)")->Position());
    Application::Run(.1);
    EXPECT_EQ(racer->role_attribute->armor, armour - 2);

    const Ref<RGBox> crate = track->GetInChildren<RGBox>();
    // Without anybody who did it the crate stays; with the racer as the cause it goes. The step
    // after each call gives a destruction time to take effect, and only then does the reference
    // tell whether the crate is there.
    crate->BoxDestroy({});
    Application::Step();
    ASSERT_TRUE(crate);
    crate->BoxDestroy(racer->object());
    Application::Step();
    EXPECT_FALSE(crate);
}

TEST_F(Race, ARivalFollowsTheRoadAndHurtsWithoutAPush) {
    const Ref<RGEController> rival = track->GetInChildren<RGEController>();
    const float from = track->DistanceOf(rival->Position());
    Application::Run(2);
    // More than ten units in two seconds, measured along the road and not through the air, so
    // driving to and fro on the spot doesn't count.
    EXPECT_GT(track->DistanceOf(rival->Position()), from + 10);
    const int armour = racer->role_attribute->armor;
    racer->SetPosition(rival->Position());
    // Long enough for one touch and too short for a second, since the armour has to be down by
    // exactly 2.
    Application::Run(.06);
    EXPECT_EQ(racer->role_attribute->armor, armour - 2);
    EXPECT_LE(racer->inertial_vel, 1);
}

TEST_F(Race, AnotherTryIsARaceAgain) {
    RGGameProcess::Inst()->TryAgain();
    ASSERT_TRUE(ComesTo("Loading"));
    // Asked while the loading scene is up, before the new level exists: the choice of the race map
    // has to survive the new try.
    EXPECT_EQ(MapManager::GetMapManagerName(1), "map_race");
}

using Soccer = InARun;

TEST_F(Soccer, AKeyThatGoesDownBehindThePauseCountsInAMatchAndInARace) {
    for (const emGameMode mode : {emGameMode::Soccer, emGameMode::RacingCar}) {
        Enter(mode, mode == emGameMode::RacingCar ? "map_race" : "");
        const Ref<UIWindowPause> pause = FindOfType<UIWindowPause>(true);
        pause->ShowWindow();
        Application::Run(.5);
        // The key goes down while the pause is open and stays down, so no fresh press reaches the
        // hero after he goes on; the weapon has to notice the held key by itself.
        Input::PressKey("j", true);
        Application::Run(.1);
        pause->BtnContinueClick();
        Application::Run(1);
        EXPECT_TRUE(hero->hand->front_weapon->atk_b()) << NameOf(mode);
        // Released inside the loop, or the key would still be down when the next mode begins.
        Input::PressKey("j", false);
        Application::Run(.1);
        EXPECT_FALSE(hero->hand->front_weapon->atk_b()) << NameOf(mode);
    }
}

TEST_F(Race, WordsOnTheFloorSinkIntoTheDarkWithWhoeverFalls) {
    const Ref<TextRenderer> words = track->Find("how")->Get<TextRenderer>();
    hero->Dead({});
    Application::Run(1);
    const Ref<SpriteRenderer> night = hero->Find("hero_falls(Clone)/night")->Get<SpriteRenderer>();
    EXPECT_GT(night->colour.a, .5f);
    // The words have to lie on a lower layer than the dark, or they would shine through it.
    EXPECT_LT(SortingLayer(words->sorting_layer), SortingLayer(night->sorting_layer));
}

TEST_F(Soccer, TheBallTakesNoHarmAndBouncesOffTheBoards) {
    Enter(emGameMode::Soccer);
    hero->SetPosition({90, 95});
    const Ref<EnemySoccer> ball = FindOfType<EnemySoccer>();
    ball->GetHurt(1000, hero->object());
    // A thousand points of damage must not take a single one from the ball, nor count as its
    // death.
    EXPECT_EQ(ball->role_attribute->hp, ball->role_attribute->max_hp);
    EXPECT_FALSE(ball->dead);
    ball->GetForce({0, 3}, 20);
    // The ball was pushed upwards, so a speed below -5 means that it has turned round. Its place
    // is read right afterwards and tells that it turned at the upper board and not somewhere on
    // the way.
    EXPECT_TRUE(Soon([&] { return ball->rigibody->Velocity().y < -5; }, 2));
    EXPECT_NEAR(ball->Position().y, 113, 1);
}

// Sets up a match in which weapons are tried on the ball. The hero can't be hurt, so that a long
// series isn't cut short by his death.
class Match : public InARun {
protected:
    Ref<EnemySoccer> ball;
    Vec2 middle;

    void SetUp() override {
        Enter(emGameMode::Soccer);
        hero->can_hurt = false;
        ball = FindOfType<EnemySoccer>();
        middle = MapManager::Instance()->centerPoint;
    }
    // Leaves the hero with just the named weapon and with full energy, so that a weapon that costs
    // energy can fire.
    void Hold(const std::string& name) {
        for (const Ref<RGWeapon>& old : hero->hand->GetAllWeapons()) hero->hand->RemoveWeapon(old);
        const Ref<Object> weapon = Clone(ResourcesUtil::Load(name), hero->Position());
        // Clones carry "(Clone)" behind their name elsewhere in these tests; here the plain name
        // is put back before he picks it up.
        weapon->name = name;
        hero->PickUpItem(weapon, false);
        hero->role_attribute->SetEnergy(hero->role_attribute->max_energy);
    }
    // Works on the distance from the middle without its sign, so one quarter stands for all four.
    // The sum cuts off the corners: 19.9 and 11.9 lie inside the box, but make 31.8 and fail. At
    // 22.4 and 3.3 the ball is beyond the side line, yet inside a goal, and passes.
    bool OnThePitch() const {
        const Vec2 off = ball->Position() - middle;
        const float x = std::abs(off.x), y = std::abs(off.y);
        const bool in_a_goal = x < 23.2f && y < 4.1f;
        return in_a_goal || (x < 20.1f && y < 12.1f && x + y < 30.6f);
    }
    // With the ball before boards, in corners and in goals, and the hero anywhere beside it.
    void TryOnTheBall(const std::string& weapon) {
        constexpr Vec2 lies[] = {{0, 10.9f}, {-18, 10.5f}, {22.4f, 0}, {-19.4f, 7}, {19.4f, 4.5f}, {17.7f, -11}, {22.4f, 3.3f}, {}};
        // Three rounds over eight places, the last of which is the middle. The hero's side changes
        // by 77 degrees a turn, so the first place sees him at 0, 256 and 152 degrees.
        for (int turn = 0; turn < 3 * int(std::size(lies)); ++turn) {
            SCOPED_TRACE(weapon + ", turn " + std::to_string(turn));
            ball->SetPosition(middle + lies[turn % int(std::size(lies))]);
            ball->rigibody->SetVelocity({});
            // Starts from nine tenths of the ball's way out, which keeps him on the inner side of
            // the boards. With the ball at 0, 10.9 and turn 0 he stands at .9, 9.81.
            hero->SetPosition(middle + (ball->Position() - middle) * .9f + Direction(float(turn) * 77) * .9f);
            Hold(weapon);
            Application::Run(.3);
            for (const bool held : {true, false, true, false}) {
                hero->BtnAtkClick(held);
                Application::Run(held ? .4 : .2);
                // A weapon may take the ball by killing it, hiding it or carrying it as a child,
                // and each of these fails here. An assertion leaves this function alone, so the
                // caller goes on with its next weapon.
                ASSERT_TRUE(ball && !ball->dead && ball->object()->Active() && !ball->object()->Parent());
                ASSERT_TRUE(OnThePitch());
            }
        }
        hero->SetPosition(middle + Vec2{0, 9});
        // He stands aside with the key up for a second before the ball is pushed again; a ball
        // that still can't move after that has been stopped for good.
        Application::Run(1);
        ball->SetPosition(middle);
        ball->rigibody->SetVelocity({});
        ball->GetForce({0, -1}, 8);
        Application::Run(.1);
        EXPECT_GT(ball->rigibody->Velocity().Length(), 3) << weapon << " has frozen it";
    }
};

// A book that fells, a wand that makes sheep, and two that push hardest.
TEST_F(Match, NoWeaponTakesTheBall) {
    for (const char* weapon : {"weapon_108", "weapon_246", "weapon_206", "weapon_292"}) TryOnTheBall(weapon);
}

TEST_F(Match, AlsoWhatPushesNobodyPushesTheBall) {
    // Without the pet nobody but the hero can be the one who moves the ball.
    DestroyNow(FindObject("/pet"));
    for (const char* weapon : {"weapon_init_priest", "weapon_289", "weapon_080"}) {
        ball->SetPosition(middle);
        // He stands to the left of the ball, so a push by the weapon shows as speed along x.
        hero->SetPosition(middle - Vec2{2.5f, 0});
        Hold(weapon);
        Application::Run(.3);
        ball->rigibody->SetVelocity({});
        hero->BtnAtkClick(true);
        EXPECT_TRUE(Soon([&] { return ball->rigibody->Velocity().x > 5; }, 1)) << weapon;
        hero->BtnAtkClick(false);
        // The weapon may hold or drop the ball when the key comes up, so the speed is read once
        // more after the release.
        Application::Run(.3);
        EXPECT_GT(ball->rigibody->Velocity().x, 5) << weapon << " stops it again";
    }
}

// WEAPON=weapon_01 takes only those whose names begin so.
TEST_F(Match, DISABLED_NoneOfAllWeaponsTakesTheBall) {
    // Without the variable this is null and all the rows are tried. The prefix DISABLED_ keeps the
    // test out of a usual run; GoogleTest has to be told to run it.
    const char* wanted = std::getenv("WEAPON");
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons)
        if (!wanted || row.name.starts_with(wanted)) TryOnTheBall(row.name);
}

TEST_F(Soccer, EachGoalPaysTenCoinsOnceAndOnlyForTheBall) {
    Enter(emGameMode::Soccer);
    const Ref<EnemySoccer> ball = FindOfType<EnemySoccer>();
    // The hero himself stands in the left goal for a moment. If that paid, the first count below
    // would be too high.
    hero->SetPosition({80, 102});
    Application::Run(.2);
    hero->SetPosition({102, 92});
    // The coins are counted over the whole scene, so the numbers are sums: the first goal on the
    // left brings 10, the second one there nothing more, and the first on the right makes it 20.
    for (const auto& [side, coins] : {std::pair{-1.f, 10u}, {-1.f, 10u}, {1.f, 20u}}) {
        ball->SetPosition({102 + side * 17, 102});
        ball->rigibody->SetVelocity({side * 8, 0});
        Application::Run(1);
        EXPECT_EQ(FindAllOfType<RGCoin>().size(), coins);
    }
}
