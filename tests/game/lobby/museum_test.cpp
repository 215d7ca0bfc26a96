// The museum as a place: the ways in and out, its lobby, and the train.
#include "../pretend_players.h"
#include "game/lobby/museum/train.h"
#include "game/run/music_manager.h"
#include "in_the_museum.h"

namespace {

// Moves the hero with real key presses, so a test that arrives somewhere has also shown that the
// way is open. The train and the shade are looked up again on each call, since a visit may have
// brought them in only after the test began.
class Museum : public InTheMuseum {
protected:
    // By the keys, first sideways and then up or down, until it is there or something stops it.
    void WalkTo(Vec2 goal) {
        // The sideways pass is over before the other starts. From {-10.5, -6} to {-10.5, -44}
        // nothing is left sideways, so the first loop is skipped and the second holds "s" for 38
        // units. A goal round a corner therefore needs two calls.
        for (const bool sideways : {true, false}) {
            const auto left_over = [&] { return sideways ? goal.x - Feet().x : goal.y - Feet().y; };
            // Fixed before the loop, so left_over() * sign is the distance still to go: it shrinks
            // on the way and turns negative past the goal. Overshooting thus ends the pass instead
            // of turning the hero round.
            const float sign = left_over() > 0 ? 1 : -1;
            const char* key = sideways ? (sign > 0 ? "d" : "a") : (sign > 0 ? "w" : "s");
            // Twenty steps in a row that gain less than .01 mean that a wall has stopped him, and
            // one better step starts the count again. A goal that lies behind a wall is therefore
            // a way to say "as far as it goes".
            for (int stuck = 0; stuck < 20 && left_over() * sign > .15f;) {
                const float before = left_over() * sign;
                Input::PressKey(key, true);
                Application::Step();
                const float gone = before - left_over() * sign;
                stuck = gone < .01f ? stuck + 1 : 0;
                // A jump is measured in both directions, because stairs or a barricade may set him
                // down nearer to the goal or farther from it.
                if (std::abs(gone) > 3) break;  // something has carried it off
            }
            // Without the release the next pass would walk diagonally with both keys held. The
            // short run lets him come to rest before his position is read.
            Input::PressKey(key, false);
            Application::Run(.1);
        }
    }
    Vec2 Feet() const { return FeetOf(hero->object()); }
    float Pace() const { return hero->attribute()->speed_rate; }
    static Ref<CellerTrain> Train() { return FindOfType<CellerTrain>(); }
    static Colour Shade() { return FindObject("room_black_mask")->GetInChildren<SpriteRenderer>()->colour; }
    void Board() {
        // A failed ASSERT in a helper leaves just the helper, so the calling test still goes on
        // after it.
        UseAt(Train()->object(), 1.2f);
        ASSERT_TRUE(hero->mount);
    }
};

// The stairs give no extra speed and the door gives .75. A gate that took .75 from everybody would
// leave the first visitor slower than he came, which is why the pace is compared after both
// visits.
TEST_F(Museum, BothEntrancesShareOneAndTheGateTakesBackOnlyWhatTheDoorGave) {
    ComeHome();
    const float pace = Pace();
    // A tune chosen here and not the one that happens to play, so coming back to it shows that the
    // museum remembered what it had interrupted.
    const std::string tune = "tin_polka";
    RGMusicManager::Inst()->PlayBGM(tune);
    StandAt({-10.5f, -6});
    EXPECT_EQ(Audio::Music(), tune);
    WalkTo({-10.5f, -44});
    ASSERT_NEAR(Feet().y, -44, .5);
    EXPECT_EQ(Audio::Music(), "museum");
    EXPECT_GT(Shade().a, .05f);
    UseAt(Below("gate"), .6f);
    Application::Run(.6);
    EXPECT_GT(Feet().y, -9);
    EXPECT_FLOAT_EQ(Pace(), pace);
    EXPECT_EQ(Audio::Music(), tune);
    EXPECT_LT(Shade().a, .01f);

    GoDown();
    EXPECT_LT(Distance(Feet(), arrival), .3f);
    EXPECT_FLOAT_EQ(Pace(), pace + .75f);
    // The second visit has to use the museum that the first one left behind.
    EXPECT_EQ(FindAllOfType<CellerMuseum>().size(), 1u);
    UseAt(Below("gate"), .6f);
    EXPECT_FLOAT_EQ(Pace(), pace);
}

TEST_F(Museum, TwoPressesWhileItLoadsMakeOneVisitAndTheStairsLeadUpAgain) {
    ComeHome();
    const float pace = Pace();
    StandBefore("cellar/door");
    // No step runs between the two presses, so the second comes before the first can have finished
    // loading. If it counted, there would be two museums or a pace raised by 1.5.
    for (int press = 0; press < 2; ++press) hero->TriggerItem();
    Application::Run(.5);
    EXPECT_EQ(FindAllOfType<CellerMuseum>().size(), 1u);
    EXPECT_FLOAT_EQ(Pace(), pace + .75f);
    WalkTo({-10.2f, -6});
    EXPECT_NEAR(Feet().y, -6, .5);
}

// The switch is flipped while he is on one floor and flipped back on the other, so the tune has to
// follow the place and not what was last heard. Four flips in all leave the setting as it was
// found.
TEST_F(Museum, MusicThatIsOffUnderWayGoesOnWithTheTuneOfTheFloor) {
    ComeHome();
    const std::string upstairs = Audio::Music();
    const auto switch_music = [] { RGMusicManager::Inst()->SwitchBgmOpen(); };
    GoDown();
    EXPECT_EQ(Audio::Music(), "museum");
    switch_music();
    UseAt(Below("gate"), .6f);
    switch_music();
    EXPECT_EQ(Audio::Music(), upstairs);
    switch_music();
    GoDown();
    switch_music();
    EXPECT_EQ(Audio::Music(), "museum");
}

TEST_F(Museum, EverythingInItsLobbyIsReachedOnFootAndAnswers) {
    // The levels run 0, 1, 2, 0, 1, 2, so certificates 1, 2, 4 and 5 have something to show and 0
    // and 3 answer with a label alone.
    for (int stone = 0; stone < 6; ++stone) PlayerSaveData::SetInt("complete_game_level_" + std::to_string(stone), stone % 3);
    ComeHome();
    StatisticData::data().UpdatePassInfoStr("pass_bossrush_level", "2", false);
    // One record of a past run, so history_0 opens and the two frames after it don't.
    StatisticData::data().AddNewPassHistory({});
    GoDown();
    struct Stop {
        std::string path;
        float lane;  // the way there runs along this height
        bool opens;
    };
    std::vector<Stop> stops = {{"achievement_board", -51.5f, false},
                               {"showpiece", -51.5f, true},
                               {"weapon_records", -51.5f, true},
                               {"battle_records", -51.5f, true},
                               {"history_0", -44, true},
                               {"history_1", -44, false},
                               {"history_2", -44, false},
                               {"boss_rush", -44, true}};
    for (int stone = 0; stone < 6; ++stone) stops.push_back({"certificate_" + std::to_string(stone), -44, stone % 3 > 0});
    // The first eight weapons are reached from the lane at -59.3 and the other seven from the one
    // at -63.6.
    for (int i = 0; i < 15; ++i)
        stops.push_back({"first_weapons/" + Below("first_weapons")->Child(i)->name, i < 8 ? -59.3f : -63.6f, true});

    float lane = Feet().y;
    int way = 0;
    for (const Stop& stop : stops) {
        SCOPED_TRACE(stop.path);
        // Back to the lane of the last stop first. To change lanes he follows the old one to a
        // free column, x -10.2 above -55 and -19.4 below, and only then goes up or down. From
        // achievement_board to history_0 that is along -51.5 to -10.2, then up to -44.
        WalkTo({Feet().x, lane});
        if (lane != stop.lane) WalkTo({stop.lane > -55 ? -10.2f : -19.4f, lane = stop.lane});
        const Ref<Object> thing = Below(stop.path);
        WalkTo(thing->Position());
        ASSERT_EQ(hero->item_tf, thing);
        EXPECT_NE(Label(), "");
        Use();
        ASSERT_EQ(bool(OpenWindow()), stop.opens);
        if (!stop.opens) continue;
        ExpectTextsToFit(OpenWindow()->object());
        const Ref<Object> close = OpenWindow()->Find("bg/close");
        Application::Run(.6);
        // Windows are closed in turn by pad, by key and by a tap. One without a close button falls
        // through to the key when its turn for the tap comes.
        if (++way % 3 == 0 && close)
            Tap(close);
        else if (way % 3 == 1)
            Pad("Cancel");
        else
            Press("escape");
        ASSERT_FALSE(OpenWindow());
    }
    // The frame follows the level: the boss rush was passed at "2", and 4 % 3 gives certificate_4
    // a 1.
    EXPECT_EQ(Below("boss_rush")->Get<SpriteRenderer>()->sprite, Sprite::Named("museum_frame.2"));
    EXPECT_EQ(Below("certificate_4")->Get<SpriteRenderer>()->sprite, Sprite::Named("museum_frame.1"));
}

TEST_F(Museum, EachAisleEndsAtABarricadeThatLeadsBackToTheStairs) {
    ComeHome();
    GoDown();
    WaitForTheAisles();
    for (const Ref<CellerAisleCreator>& aisle : FindAllOfType<CellerAisleCreator>()) {
        SCOPED_TRACE(aisle->Name());
        // The two values turn one set of steps into a walk to the left or to the right: adding
        // sign always leads deeper into the aisle.
        const float sign = float(aisle->directSign), end = aisle->barrier->Position().x;
        StandAt(aisle->Position() - Vec2{3 * sign, 2.4f});
        // Nobody gets to -100. The wall is meant to stop him, 4 below the aisle's own height.
        WalkTo({aisle->Position().x + 9 * sign, -100});
        EXPECT_NEAR(Feet().y, aisle->Position().y - 4, .5);
        // Skips the length of the aisle and walks just the last 9 units. The goal lies 5 behind
        // the barricade, so nothing but the barricade can end the walk.
        StandAt({end - 9 * sign, Feet().y + 1});
        WalkTo({end + 5 * sign, Feet().y});
        EXPECT_NEAR(Feet().x, end - sign, .6);
        Use(2);
        EXPECT_LT(Distance(Feet(), {-10.5f, -39}), .5f);
        EXPECT_LT(Distance(Camera::Main()->Position(), Feet()), 6) << "the hero must be seen";
    }
}

TEST_F(Museum, TheTrainSoundsAsItGoesAndLeavesEverythingAsItWas) {
    ComeHome();
    GoDown();
    const auto sounding = [](const char* loop) { return Train()->Find(loop)->Active(); };
    const Ref<CameraFollow> camera = Camera::Main()->Get<CameraFollow>();
    const Ref<SpriteRenderer> body = Train()->Find("img/body")->Get<SpriteRenderer>();
    // Read before boarding, as the ride changes both and landing has to bring back these very
    // values.
    const float smooth = camera->smooth;
    const int order = body->order;
    Board();
    Application::Run(1.2);
    EXPECT_TRUE(sounding("wait_clip_obj") && !sounding("run_clip_obj"));
    EXPECT_NEAR(camera->smooth, smooth - .2f, 1e-5);
    EXPECT_EQ(body->order, order + 5);
    Input::PressKey("d", true);
    Application::Run(1.5);
    EXPECT_TRUE(!sounding("wait_clip_obj") && sounding("run_clip_obj"));
    EXPECT_GT(Feet().x, 25);  // well into the weapons' aisle
    Input::PressKey("d", false);
    Train()->Land();
    EXPECT_NEAR(camera->smooth, smooth, 1e-5);
    EXPECT_EQ(body->order, order);

    Board();
    // Landing at once has to call off the start that is still to come, or the waiting loop would
    // begin with nobody aboard.
    Train()->Land();  // before the whistle is over
    Application::Run(1.2);
    EXPECT_FALSE(sounding("wait_clip_obj") || sounding("run_clip_obj"));

    // This flips the setting, so the second call at the end is needed to leave it as it was.
    RGMusicManager::Inst()->SwitchEffectOpen();
    Board();
    Application::Run(1.2);
    EXPECT_FALSE(sounding("wait_clip_obj"));
    RGMusicManager::Inst()->SwitchEffectOpen();
}

TEST_F(Museum, NoWayOutTakesTheTrainAlong) {
    ComeHome();
    GoDown();
    // Rides to a way out by setting the hero's position while he is mounted. The short run lets
    // whatever stands there notice him.
    const auto ride_to = [&](Vec2 place) {
        Board();
        hero->SetPosition(place + Vec2{0, 1});
        Application::Run(.2);
    };
    const auto expect_it_at_its_platform = [&] {
        EXPECT_FALSE(hero->mount);
        EXPECT_LT(Distance(Train()->Position(), {0, -52.7f}), .01f);
    };
    for (const char* gate : {"gate", "lift"}) {
        SCOPED_TRACE(gate);
        ride_to(Below(gate)->Position() - Vec2{0, .6f});
        Use();
        EXPECT_GT(Feet().y, -9);
        expect_it_at_its_platform();
    }
    // The stairs need no press, so here he walks up them with the train under him.
    ride_to({-10.5f, -45});
    WalkTo({Feet().x, -36});
    expect_it_at_its_platform();

    ride_to(Below("way_out")->Position() - Vec2{0, .6f});
    // Coming near this way out already sends the train home, before anything is pressed. He uses
    // it on foot afterwards.
    expect_it_at_its_platform();
    UseAt(Below("way_out"), .6f);
    for (int i = 0; i < 1500 && Scene::Name() != "Scene_Game"; ++i) Application::Step();
    EXPECT_EQ(Scene::Name(), "Scene_Game");
    // A name left here would bring the train along into the run.
    EXPECT_EQ(BattleData::data().mountName, "");
}

TEST_F(Museum, InCompanyItsWayOutIsGoneAndTheTrainIsNotWrittenDown) {
    ComeHome();
    PretendPlayers(2);
    GoDown();
    EXPECT_FALSE(Below("way_out")->Active());
    Board();
    Train()->Land();
    EXPECT_EQ(BattleData::data().mountName, "");
    PretendPlayers(0);
}

}  // namespace
