/*
 * Plays the controls as a player would: fingers, keys and pad axes are set through Input,
 * Application::Step or Run lets the game see them, and the hero on the Stage records what reached
 * him. The stick tests look at his moves, direction and weight and at which finger the stick
 * holds. The button tests read Told, which gives what he has heard since it was last asked, so
 * each check starts afresh. Input is noticed only when a frame runs, so nearly each change is
 * followed by a step before anything is checked.
 */
#include <gtest/gtest.h>

#include "engine/interface/build.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/setting_data.h"
#include "game/hud/input_manager.h"
#include "stage.h"

// --- The stick ---

// A thumb on the left moves the hero, on screens of any shape and number of pixels.
TEST(Stick, FollowsTheThumbOnEveryScreen) {
    for (const auto& [width, height] : {std::pair{1280, 720}, {1600, 720}, {960, 720}, {2560, 1440}}) {
        Stage stage(width, height);
        // The radius is in canvas units, so it is multiplied by the canvas scale to compare it
        // with finger positions, which are in pixels.
        const float pixel = stage.canvas->Get<Canvas>()->Scale(), reach = stage.canvas->joy_stick->joyStickRadius * pixel;
        const Vec2 thumb{float(width) * .2f, float(height) * .4f};
        Input::PutFinger(1, thumb, true);
        Application::Step();
        EXPECT_EQ(stage.hero->moves, 0) << "nothing is said before the thumb moves";
        // The base of the stick comes to the thumb; the thumb needn't find it.
        EXPECT_NEAR(Distance(stage.canvas->joy_stick->bg_recttransform->Position(), thumb), 0, .01f);

        Input::PutFinger(1, thumb + Vec2{0, reach / 4}, true);
        Application::Step();
        // The weight isn't the plain share of the reach: a quarter of the way out already gives
        // half.
        EXPECT_NEAR(stage.hero->moved.weight, .5f, .01f) << width;
        EXPECT_GT(stage.hero->moved.dir.y, 0);
        // Three times the reach is cut down to a weight of 1.
        Input::PutFinger(1, thumb + Vec2{3 * reach, 0}, true);
        Application::Step();
        EXPECT_EQ(stage.hero->moved.weight, 1);
        EXPECT_GT(stage.hero->moved.dir.x, 0);
        EXPECT_NEAR(Distance(stage.canvas->joy_stick->Position(), thumb), reach, .1f) << "the knob stays on its rim";

        // The second finger comes down on the opposite side. One more move is told in this step,
        // and it is still that of the first finger.
        const int before = stage.hero->moves;
        Input::PutFinger(2, thumb - Vec2{reach, 0}, true);
        Application::Step();
        EXPECT_GT(stage.hero->moved.dir.x, 0) << "a second finger steers nothing";
        EXPECT_EQ(stage.hero->moves, before + 1);

        Input::PutFinger(1, thumb, false);
        Application::Step();
        // Letting go is told as a move without weight or direction, which is what stops the hero.
        EXPECT_EQ(stage.hero->moved.weight, 0);
        EXPECT_EQ(stage.hero->moved.dir, Vec2());
    }
}

TEST(Stick, ModesDifferInWhereAFingerTakesHold) {
    Stage stage;
    const Ref<RGJoyStick> stick = stage.canvas->joy_stick;
    // Each try lets the finger go again and runs a frame, so the next one starts with a free
    // stick.
    const auto touch = [&](Vec2 at) {
        Input::PutFinger(1, at, true);
        Application::Step();
        const bool held = stick->centerBallMoving;
        Input::PutFinger(1, at, false);
        Application::Step();
        return held;
    };
    EXPECT_TRUE(touch({425, 300}));
    EXPECT_FALSE(touch({426, 300})) << "the left third ends there";
    // This moves the button into the part of the screen where the stick would otherwise take hold.
    stage.canvas->Find("control/btn_skill")->Get<Place>()->SetAt({-900, 140});
    const Vec2 skill = stage.canvas->Find("control/btn_skill")->Get<Place>()->ScreenArea().Centre();
    EXPECT_FALSE(touch(skill)) << "a button that the player has put there";

    EXPECT_EQ(stage.canvas->SwitchControlMode(), 1);
    const Vec2 home = SettingData::data().movePosition;
    EXPECT_FALSE(touch(skill));
    // A fixed stick takes fingers up to three radii from its middle, with the rim included; one
    // pixel further is too far.
    EXPECT_TRUE(touch(home + Vec2{3 * stick->joyStickRadius, 0}));
    EXPECT_EQ(stick->bg_recttransform->Position(), home) << "the fixed one never moves";
    EXPECT_FALSE(touch(home + Vec2{3 * stick->joyStickRadius + 1, 0}));

    EXPECT_EQ(stage.canvas->SwitchControlMode(), 2);
    Input::PutFinger(1, {200, 300}, true);
    Application::Step();
    // The finger goes further than the stick reaches, so the base follows and stays 1.01 radii
    // behind it.
    Input::PutFinger(1, {400, 300}, true);
    Application::Step();
    EXPECT_NEAR(stick->bg_recttransform->Position().x, 400 - 1.01f * stick->joyStickRadius, .01f) << "it is drawn along";
    Input::PutFinger(1, {400, 300}, false);
    Application::Step();

    // The modes go round 0, 1, 2 and back to 0. A mode outside of these is left as it is, and it
    // is stored as well.
    EXPECT_EQ(stage.canvas->SwitchControlMode(), 0);
    stage.canvas->control_mode = 5;
    EXPECT_EQ(stage.canvas->SwitchControlMode(), 5);
    EXPECT_EQ(int(PlayerSaveData::control_mode), 5);
    stage.canvas->UnUseJoyController();
    stage.hero->moves = 0;
    Input::PutFinger(1, {200, 300}, true);
    Application::Step();
    // The finger has to move here: one that rests says nothing even with a working stick, and the
    // check would prove nothing.
    Input::PutFinger(1, {260, 300}, true);
    Application::Step();
    EXPECT_EQ(stage.hero->moves, 0);
}

TEST(Stick, AThumbThatCameEarlySteersFromWhereItIs) {
    Stage stage;
    const Ref<RGJoyStick> stick = stage.canvas->joy_stick;
    stick->SwitchControl(0);
    // Each pair first puts the stick out of use and then brings it back, once through the pause
    // window and once directly.
    const std::pair<std::function<void()>, std::function<void()>> cases[] = {
        {[&] { stage.canvas->ShowWindowPause(); }, [&] { stage.canvas->HideWindowPause(); }},
        {[&] { stick->UnUseController(); }, [&] { stick->SetupControl(); }},
    };
    for (const auto& [before, after] : cases) {
        const Vec2 thumb{60, 60};
        before();
        Application::Run(.5);
        Input::PutFinger(1, thumb, true);
        Application::Run(.1);
        // A second finger that comes and goes in the meantime must not be the one that the stick
        // picks up later.
        for (const bool down : {true, false}) Input::PutFinger(2, {300, 60}, down), Application::Step();
        EXPECT_FALSE(stick->centerBallMoving);
        after();
        Application::Run(.5);
        stick->SwitchControl(0);  // in company it hears of its mode last
        // The thumb hasn't moved since it came down, and still the base has gone to it. From there
        // the first movement steers at once.
        EXPECT_EQ(stick->bg_recttransform->Position(), thumb);
        stage.hero->moves = 0;
        Input::PutFinger(1, thumb + Vec2{40, 0}, true);
        Application::Step();
        EXPECT_EQ(stage.hero->moves, 1);
        Input::PutFinger(1, thumb, false);
        Application::Step();
    }
}

TEST(Stick, AFingerOnAButtonNeverSteers) {
    Stage stage;
    const Ref<RGJoyStick> stick = stage.canvas->joy_stick;
    stick->SwitchControl(0);
    const auto hold = [&](const char* button, bool down = true) {
        Input::PutFinger(1, stage.canvas->Find(button)->Get<Place>()->ScreenArea().Centre(), down);
        Application::Step();
    };
    // The attack button goes to the left side, where the stick in mode 0 takes hold of fingers.
    // Pressed under the pause window, it must still not pass for a thumb when the window closes.
    stage.canvas->Find("control/btn_atk")->Get<Place>()->SetAt({-1180, 500});
    stage.canvas->ShowWindowPause();
    Application::Run(.5);
    hold("control/btn_atk");
    stage.canvas->HideWindowPause();
    Application::Run(.5);
    EXPECT_FALSE(stick->centerBallMoving) << "the pause had hidden it";
    hold("control/btn_atk", false);

    // The fixed stick is put so near to the pause button that a finger there would be within its
    // reach.
    SettingData::data().movePosition = {1150, 560};
    stick->SwitchControl(1);
    hold("btn_pause");
    EXPECT_FALSE(stick->centerBallMoving) << "beside a fixed stick";
}

// Whoever has swapped the two sides holds both when a level begins; the hero comes a second later.
TEST(Stick, KnowsItsPlaceBeforeTheHeroComes) {
    Stage stage;
    Destroy(stage.canvas->object());
    Application::Step();
    const Vec2 attack{260, 140}, thumb{1020, 140};
    // Mode and place are set before the canvas is made, so that it comes up with them.
    PlayerSaveData::control_mode = 1;
    SettingData::data().movePosition = thumb;
    // Two fingers lie at the stick and one at attack, which is on the left, where a stick in mode
    // 0 would look. Finger 3 is lifted before the canvas has its first frame, so the stick must
    // settle on 1: neither the one that has left nor the one at attack.
    Input::PutFinger(3, thumb, true);
    Input::PutFinger(1, thumb, true);
    Input::PutFinger(2, attack, true);
    Application::Step();
    Input::PutFinger(3, thumb, false);  // seen in the level's first frame
    const Ref<UICanvas> canvas = Clone(ResourcesUtil::Load("Canvas"))->Get<UICanvas>();
    Application::Run(1);
    canvas->SetUpJoyController();
    Application::Step();
    EXPECT_EQ(canvas->joy_stick->lastFingerID, 1);
}

TEST(Stick, SnapsToEightWays) {
    // The ways count from the left, through down, right and up. The border between two of them is
    // at 22.5 degrees: .4 is about 21.8 and still right, .5 about 26.6 and already slanted. The
    // two rows just above and below the left check that nothing jumps where the angle changes its
    // sign.
    const std::tuple<float, float, int> ways[] = {{1, .4f, 4}, {1, .5f, 5}, {-1, .1f, 0}, {-1, -.1f, 0}, {0, -1, 2},
                                                  {0, 1, 6},   {1, -1, 3},  {-1, -1, 1},  {-1, 1, 7}};
    for (const auto& [x, y, way] : ways) EXPECT_EQ(RGJoyStick::ClampVec8Way(x, y), RGJoyStick::MoveTable[way]) << x << ' ' << y;
}

// --- Buttons, keys, pads ---

TEST(Controls, EachButtonReachesTheHero) {
    Stage stage;
    const auto button = [](const char* name, bool down) { return [=] { Input::PressPad(name, down); }; };
    const auto trigger = [](float value) { return [=] { Input::TiltPad("3rdAxis", value); }; };
    const auto finger = [&](const char* control, bool down) {
        // The returned function runs later, so it keeps its own copy of the name and refers only
        // to the stage, which is still there.
        return [=, &stage] { Input::PutFinger(3, stage.canvas->Find(control)->Get<Place>()->ScreenArea().Centre(), down); };
    };
    // The rows run in order and build on each other, since what one presses stays down until
    // another lets it go. While two things hold attack, a second press is told again, but the end
    // comes only with the last release. Both triggers share one axis, the right one above zero and
    // the left one below.
    const std::tuple<const char*, std::function<void()>, const char*> rows[] = {
        {"A", button("BtnA", true), "attack"},
        {"A up", button("BtnA", false), "attack ends"},
        {"R2", button("BtnR2", true), "attack"},
        {"R2 up", button("BtnR2", false), "attack ends"},
        {"R2 stays down", button("BtnR2", true), "attack"},
        {"A beside it", button("BtnA", true), "attack"},
        {"A up", button("BtnA", false), ""},
        {"R2 up, too", button("BtnR2", false), "attack ends"},
        {"right trigger", trigger(.5f), "attack"},
        {"right trigger stays", trigger(.6f), ""},
        {"right trigger back", trigger(.05f), "attack ends"},
        {"left trigger", trigger(-.5f), "skill"},
        {"left trigger back", trigger(0), "skill ends"},
        {"left trigger again", trigger(-.5f), "skill"},
        {"left trigger back again", trigger(0), "skill ends"},
        {"B", button("BtnB", true), "switch"},
        {"B up", button("BtnB", false), ""},
        {"X", button("BtnX", true), "skill"},
        {"X up", button("BtnX", false), "skill ends"},
        {"Y", button("BtnY", true), "special"},
        {"Y up", button("BtnY", false), "special ends"},
        {"L2", button("BtnL2", true), "skill, special"},
        {"L2 up", button("BtnL2", false), "skill ends, special ends"},
        {"attack", finger("control/btn_atk", true), "attack"},
        {"A beside it", button("BtnA", true), "attack"},
        {"A up", button("BtnA", false), ""},
        {"attack let go", finger("control/btn_atk", false), "attack ends"},
        {"skill", finger("control/btn_skill", true), "skill"},
        {"skill let go", finger("control/btn_skill", false), "skill ends"},
        {"weapon", finger("control/btn_weapon", true), "switch"},
        {"weapon let go", finger("control/btn_weapon", false), ""},
    };
    for (const auto& [what, act, told] : rows) {
        act();
        Application::Step();
        EXPECT_EQ(stage.hero->Told(), told) << what;
    }
    // With the controller out of use, the same finger that attacked above tells the hero nothing.
    stage.canvas->UnUseJoyController();
    Application::Run(.5);
    finger("control/btn_atk", true)();
    Application::Step();
    EXPECT_EQ(stage.hero->Told(), "");
}

TEST(Controls, WhoeverHoldsAttackAsAWindowClosesIsHeard) {
    Stage stage;
    const std::function<void(bool)> ways[] = {
        [](bool down) { Input::PressPad("BtnA", down); },
        [](bool down) { Input::TiltPad("3rdAxis", down ? 1.f : 0.f); },
        [&](bool down) { Input::PutFinger(3, stage.canvas->Find("control/btn_atk")->Get<Place>()->ScreenArea().Centre(), down); },
    };
    for (const auto& hold : ways) {
        // Each way starts from a key that is up, whatever the one before has left behind.
        stage.hero->attack_key = AttackKey::Up;
        stage.canvas->ShowWindowPause();
        Application::Run(.5);
        for (const bool down : {true, false}) hold(down), Application::Step();
        EXPECT_EQ(stage.hero->Told(), "") << "a tap in the window";
        // This press begins in the window and lasts until after it has closed. The key then
        // becomes Spent without an attack being told, yet letting go is still told as its end.
        hold(true);
        Application::Run(.5);
        EXPECT_EQ(stage.hero->attack_key, AttackKey::Up);
        stage.canvas->HideWindowPause();
        Application::Run(.5);
        EXPECT_EQ(stage.hero->attack_key, AttackKey::Spent);
        EXPECT_EQ(stage.hero->Told(), "") << "it isn't a press at what he stands at";
        hold(false);
        Application::Step();
        EXPECT_EQ(stage.hero->Told(), "attack ends");
    }
}

// Their areas are squares, which overlap where the round buttons lie close.
TEST(Controls, ASkillThatLiesBesideAttackIsNoAttack) {
    Stage stage;
    const Ref<Place> skill = stage.canvas->Find("control/btn_skill")->Get<Place>();
    skill->SetAt({-89.6f, 212});
    // The finger is 19 pixels to the left of the middle and 19 below it, about 27 away. Only one
    // of the two buttons may answer, or one touch would do two things.
    Input::PutFinger(3, skill->ScreenArea().Centre() - Vec2{19, 19}, true);
    Application::Run(.1);
    EXPECT_EQ(stage.hero->Told(), "skill");
    EXPECT_FALSE(stage.canvas->joy_control->GetInChildren<RGJoyBtn>()->Held());
}

TEST(Controls, KeysComeBeforeThePad) {
    Stage stage;
    // The pad pulls to the left while the keys say up and right. The keys win, and the slanted
    // direction still has length 1.
    Input::PressKey("w", true), Input::PressKey("d", true), Input::TiltPad("Horizontal", -1);
    Application::Step();
    EXPECT_NEAR(stage.hero->moved.dir.Length(), 1, 1e-5f);
    EXPECT_GT(stage.hero->moved.dir.x, 0);
    EXPECT_EQ(stage.hero->moved.weight, 1);
    Input::PressKey("d", false), Input::PressKey("s", true);  // they cancel each other
    // Since the keys add up to nothing, the pad is heard. Its direction keeps the length of the
    // tilt, a third, while the weight is already about a half.
    Input::TiltPad("Horizontal", -1 / 3.f);
    Application::Step();
    EXPECT_NEAR(stage.hero->moved.dir.x, -1 / 3.f, .01f);
    EXPECT_NEAR(stage.hero->moved.weight, .5f, .02f);
    Input::PressKey("w", false), Input::PressKey("s", false), Input::TiltPad("Horizontal", 0);
    stage.hero->moves = 0;
    // Many frames pass with nothing held, but the stop is told just once.
    Application::Run(.2);
    EXPECT_EQ(stage.hero->moves, 1) << "one word to stop";
    EXPECT_EQ(stage.hero->moved.weight, 0);
}

TEST(Controls, LieWhereThePlayerPutThem) {
    Stage stage;
    // A fresh SettingData holds the defaults, so this compares the button with the place it has
    // before anyone moves it.
    EXPECT_EQ(stage.canvas->Find("control/btn_atk")->Get<Place>()->at, SettingData().attackPosition);
    const Ref<Object> handle = Add(stage.canvas->object(), "panel", "handle", "centre 100x60");
    const Ref<DragButton> drag = handle->Add<DragButton>();
    Application::Step();
    Input::PutFinger(1, handle->Position(), true);
    Application::Step();
    Input::PutFinger(1, {300, 200}, true);
    Application::Step();
    Input::PutFinger(1, {300, 200}, false);
    Application::Step();
    EXPECT_NEAR(Distance(handle->Position(), {300, 200}), 0, .01f);
    // The whole handle is kept on the screen: half its width is 50, and 720 - 30 = 690 is the
    // highest its middle can go.
    drag->DragTo({-500, 9000});
    EXPECT_EQ(handle->Position(), Vec2(50, 690));
    // A handle wider than the screen can't fit. Its right edge stays at the screen's right edge,
    // which puts the middle at 1280 - 1500 = -220.
    handle->Get<Place>()->SetSize({3000, 60});
    drag->WhenStarted();
    drag->DragTo({0, 100});
    EXPECT_EQ(handle->Position(), Vec2(1280 - 1500, 100));
}

TEST(Buttons, GetFaintForWhoeverPlaysWithKeys) {
    Stage stage;
    const auto shown = [&](const char* control) { return stage.canvas->Find(control)->Get<CanvasGroup>()->alpha; };
    Application::Run(.1);
    EXPECT_EQ(shown("control/btn_atk"), 1);
    Input::PressKey("d", true);
    Application::Run(.1);
    for (const char* large : {"control/btn_atk", "control/joystick"}) EXPECT_LT(shown(large), .5f);
    // The skill button fades less than the others.
    EXPECT_LT(shown("control/btn_skill"), 1);
    EXPECT_GT(shown("control/btn_skill"), .5f) << "it tells when the skill is ready";
    // This touch is on none of the controls that are checked; a finger on the screen is enough to
    // bring them all back.
    Input::PutFinger(1, {900, 400}, true);
    Application::Run(.1);
    for (const char* control : {"control/btn_atk", "control/joystick", "control/btn_skill"}) EXPECT_EQ(shown(control), 1);
    Input::PutFinger(1, {900, 400}, false);
    // The key d is still down from above. The touch outweighs it even a second after the finger
    // has gone.
    Application::Run(1);
    EXPECT_EQ(shown("control/btn_atk"), 1) << "some walk with keys and strike with the mouse";
}
