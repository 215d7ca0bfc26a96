/*
 * Moves the on-screen controls about in the title's layout window and then looks in the game scene
 * whether they lie where they were put. The way there is drag or set, save, change the scene, and
 * read the control's area on the screen. The settings and the stick's mode are shared by the whole
 * process, so cases set them before the layout is opened, and TearDown puts the settings back. Two
 * smaller tests look after the title's links and a slider for consoles.
 */
#include "game/screens/title/control_layout.h"

#include "../sdk/store.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/content/build_settings.h"
#include "game/hud/joystick.h"
#include "game/screens/title/title.h"
#include "game/windows/console.h"
#include "game/windows/dialog.h"

class ControlLayout : public AtTheStore {
protected:
    static Ref<Object> Title(const char* path) { return FindOfType<UITitle>()->Find(path); }
    void OpenLayout() { Tap(Title("window_setting/buttons/button_controls")); }
    static Vec2 DragAttack(Vec2 to) {
        const Ref<Place> handle = Title("window_keyboard/control/btn_atk")->Get<Place>();
        // Touching and moving get a frame or more each; in one step there would be no drag. The
        // finger is then lifted at the target.
        for (const Vec2 at : {handle->ScreenArea().Centre(), to}) Input::PutFinger(1, at, true), Application::Run(.05);
        Input::PutFinger(1, to, false);
        Application::Run(.05);
        // Where the control really ended up, which may differ from where the finger went.
        return handle->ScreenArea().Centre();
    }
    Vec2 AttackAfterARestart() {
        Open("Title");
        // Reads the file again, so that only what was saved reaches the game scene.
        SettingData::Load();
        Open("Scene_Game");
        Application::Run(2);
        return FindObject("/Canvas/control/btn_atk")->Get<Place>()->ScreenArea().Centre();
    }
    void TearDown() override {
        // Done before the base class ends the game, so the next test starts from the shipped
        // layout.
        SettingData::SetData({});
        AtTheStore::TearDown();
    }
};

TEST_F(ControlLayout, ASavedControlIsWhereItWasPutAndOtherMovesAreGone) {
    Open("Title");
    OpenLayout();
    const Vec2 put = DragAttack({800, 300});
    EXPECT_GT(put.y, 250);
    Tap(Title("window_keyboard/bar/btn_save"));
    EXPECT_FALSE(Title("window_keyboard")->Active());

    OpenLayout();
    DragAttack({600, 200});
    // Escape with an unsaved move brings up a question; its cancel button closes the layout
    // without saving, and the first place has to hold.
    Press("escape");
    Tap(FindOfType<UIWindowDialog>()->Find("btn_cancel"));
    EXPECT_FALSE(Title("window_keyboard")->Active());
    EXPECT_LT(Distance(AttackAfterARestart(), put), 1);
}

TEST_F(ControlLayout, KeysPickAControlUpAndPushIt) {
    Open("Title");
    OpenLayout();
    const Ref<Object> stick = Title("window_keyboard/control/joystick");
    Press("down");
    stick->Get<Selectable>()->Select();
    // The first return picks the stick up, the arrows push it and the second return lets go. None
    // of the keys may lead out of the title.
    for (const char* key : {"return", "right", "right", "return", "e", "q"}) Press(key);
    EXPECT_NEAR(stick->Get<Place>()->at.x, 300, 1);
    EXPECT_EQ(Scene::Name(), "Title");
}

// Moving the stick turns a mode that can't work at the new place into one that stays there: the
// stick that comes to the thumb does so after any move, even to {300, 200}. The one that follows
// keeps its mode at {340, 220} and loses it at {1000, 200}.
TEST_F(ControlLayout, AStickCanBeHeldWhereverItWasPut) {
    constexpr int to_the_thumb = 0, stays = 1, follows = 2;
    const Vec2 shipped = SettingData().movePosition, wide{1600, 720};
    const struct {
        int before;
        Vec2 put;
        int then;
        Vec2 screen = {1280, 720};
    } cases[] = {{to_the_thumb, {1000, 200}, stays},       {stays, shipped, stays},
                 {to_the_thumb, shipped, to_the_thumb},    {to_the_thumb, {300, 200}, stays},
                 {follows, {340, 220}, follows},           {follows, {1000, 200}, stays},
                 {to_the_thumb, {1340, 200}, stays, wide}, {follows, {500, 220}, follows, wide}};
    for (const auto& [before, put, then, screen] : cases) {
        SCOPED_TRACE(std::to_string(before) + " at " + std::to_string(put.x));
        // The screen's size is fixed at the start, so each case stops the engine and starts it
        // again.
        const auto open = [&](const char* scene) { Application::Stop(), Start(scene, screen); };
        open("Title");
        SettingData::SetData({});
        PlayerSaveData::control_mode = before;
        OpenLayout();
        Title("window_keyboard/control/joystick")->Get<Place>()->SetAt(put);
        Tap(Title("window_keyboard/bar/btn_save"));
        EXPECT_EQ(int(PlayerSaveData::control_mode), then);
        open("Scene_Game");
        Application::Run(2);
        const Ref<RGJoyStick> stick = FindOfType<RGJoyStick>();
        const Vec2 middle = stick->bg_recttransform->ScreenArea().Centre();
        EXPECT_NEAR(middle.x, put.x, 1);
        // First on the middle, then 60 to the right: the push has to move the hero although the
        // stick lies elsewhere.
        for (const float pushed : {0.f, 60.f}) Input::PutFinger(1, middle + Vec2{pushed, 0}, true), Application::Run(.05);
        EXPECT_GT(stick->move_value, .5f);
        Input::PutFinger(1, middle, false);
        Application::Run(.05);
    }
}

// Saving a moved stick forces mode 1, and standard has to undo that. In the last row three taps
// lead from 1 round to 1 again, but now it is the player's own choice and stays, although 0 came
// before.
TEST_F(ControlLayout, StandardGivesBackTheStickThatWasChosen) {
    for (const auto& [before, taps, then] : {std::array{0, 0, 0}, {1, 0, 1}, {2, 0, 2}, {0, 3, 1}}) {
        Open("Title");
        PlayerSaveData::control_mode = before;
        // Moved twice, since the second save finds mode 1 already there and mustn't take it for
        // the player's choice.
        for (const Vec2 put : {Vec2{1000, 200}, Vec2{900, 300}}) {
            OpenLayout();
            Title("window_keyboard/control/joystick")->Get<Place>()->SetAt(put);
            Tap(Title("window_keyboard/bar/btn_save"));
            EXPECT_EQ(int(PlayerSaveData::control_mode), 1);
        }
        Tap(Title("window_setting/buttons/button_settings"));
        for (int tap = 0; tap < taps; ++tap) Tap(Title("setting_bar/btn_control"));
        Press("escape");
        OpenLayout();
        for (const char* button : {"window_keyboard/bar/btn_default", "window_keyboard/bar/btn_save"}) Tap(Title(button));
        EXPECT_EQ(int(PlayerSaveData::control_mode), then) << before << " and " << taps << " taps in the settings";
    }
}

TEST_F(ControlLayout, LinksNeedTheirChannelAndAnAddressAndOverseasRestoringMovesToTheBar) {
    for (const std::string build : {"common", "bazaar"}) {
        Open("Title", build);
        // Only this one address is given, so the other two buttons stay hidden in both builds. The
        // title is loaded again to read it.
        BuildSettings::Set("social_page_1", "https://example.org/duskward");
        Scene::Load("Title");
        Application::Run(.3);
        CloseWindows();
        const bool overseas = build == "bazaar";
        EXPECT_EQ(Title("button_facebook")->Active(), overseas);
        EXPECT_FALSE(Title("button_twitter")->Active() || Title("button_store")->Active());
        EXPECT_EQ(Title("button_restore")->Active(), !overseas);
        // Counts from here, so that calls made while the title opened don't matter.
        calls.clear();
        Title("window_setting/buttons/Google_Sign_in")->Get<Button>()->Click();
        EXPECT_EQ(Calls("syncServiceInfo"), overseas);
        BuildSettings::Set("social_page_1", "");
    }
}

TEST_F(ControlLayout, AConsolesSliderMovesItsValueOnlyWhileItIsActive) {
    Open("Title");
    const Ref<SwitchSlider> slider = Object::Make("slider")->Add<SwitchSlider>();
    slider->Move({1, 0});
    EXPECT_EQ(slider->value, 0);
    slider->SetActiveTrue();
    // Two pushes to the right add .1 each, and the one upwards adds nothing. Before it is active
    // the same push leaves 0.
    for (const Vec2 way : {Vec2{1, 0}, Vec2{0, 1}, Vec2{1, 0}}) EXPECT_FALSE(slider->Move(way));
    EXPECT_FLOAT_EQ(slider->value, .2f);
    // The upper bound is excluded: one below 0 comes round to 2, not 3.
    EXPECT_EQ(SwitchCommon::ClampLoop(-1, 0, 3), 2);
    EXPECT_EQ(SwitchCommon::GetObjectPath(Title("button_bar")), "Canvas/title_scene/button_bar");
}
