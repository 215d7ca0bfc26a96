/*
 * Drives the title screen as a player would, by taps, keys and pad, and checks what is visible and
 * whether play has begun. Open starts the Title scene and keeps the UITitle it finds; Started
 * reads that reference afterwards. Saves, language and news lie outside the screen, so tests set
 * them by hand and, where the title looks at them while loading, load the scene again and look the
 * title up anew.
 */
#include "game/screens/title/title.h"

#include "game/data/remote/config.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/multiplayer/multiplayer_window.h"
#include "game/multiplayer/network_manager.h"
#include "game/run/game_process.h"
#include "game/windows/dialog.h"
#include "game/windows/setting_bar.h"
#include "game/windows/window.h"
#include "screen.h"

class AtTheTitle : public AtTheScreen {
protected:
    // The assertion ends only this method, not the test that called it, because a fatal check in
    // gtest merely returns.
    void Open(Vec2 shape = {1280, 720}) {
        Start("Title", shape);
        title = FindOfType<UITitle>();
        ASSERT_TRUE(title);
    }
    // Leaving shows in two ways: the title is gone with its scene, or it is still there but no
    // longer awake. Before Open this is true as well, since title is empty.
    bool Started() const { return !title || !title->awake; }
    Ref<UITitle> title;
};

TEST_F(AtTheTitle, BeginsByTouchByKeysAndByPad) {
    Open();
    EXPECT_FALSE(title->Find("button_bar/btn_continue")->Active()) << "no run waits";
    Tap(title->Find("button_bar/btn_new_game"));
    EXPECT_TRUE(Started());
    TearDown();
    Open();
    Press("return");
    EXPECT_TRUE(Started());
    TearDown();
    Open();
    PlayerSaveData::has_tutorial = 0;
    Pad("Submit");
    EXPECT_TRUE(Started());
    Application::Run(2);
    EXPECT_EQ(Scene::Name(), "Scene_Plot") << "a first game begins with the story";
}

TEST_F(AtTheTitle, AFreshRunAsksBeforeItReplacesOne) {
    Open();
    BattleData::data().isNewGame = false;
    BattleData::data().levelIndex = 3;
    BattleData::Save();
    PlayerSaveData::has_save_date = true;
    // The title opened above came up before there was a save, so the scene has to load again to
    // offer it, and the old reference is replaced too.
    Scene::Load("Title");
    Application::Run(.6);
    title = FindOfType<UITitle>();
    EXPECT_EQ(title->Find("button_bar/btn_continue/btn_info/level_info")->Get<Text>()->text, "1-4");
    const auto golden = [](const Ref<Object>& button) {
        return button->Find("face")->Get<Image>()->sprite == Sprite::Named("ui_button_gold");
    };
    EXPECT_TRUE(golden(title->Find("button_bar/btn_continue")) && !golden(title->Find("button_bar/btn_new_game")));
    Tap(title->Find("button_bar/btn_new_game"));
    const Ref<UIWindowDialog> question = title->GetInChildren<UIWindowDialog>();
    ASSERT_TRUE(question);
    EXPECT_TRUE(golden(question->Find("btn_cancel")) && !golden(question->Find("btn_confirm")));
    // After these two keys the title is still awake and the save flag still set, so it was cancel
    // that was pressed.
    Press("left");
    Press("return");  // gold is where keys begin
    EXPECT_FALSE(question);
    EXPECT_TRUE(title->awake);
    EXPECT_TRUE(PlayerSaveData::has_save_date);
    Press("e");
    EXPECT_TRUE(Started());
    EXPECT_TRUE(PlayerSaveData::has_save_date) << "whoever closes the game now goes on from here again";
    EXPECT_EQ(RGGameProcess::Inst()->this_index, 4);
}

// Nothing calls BattleData::Save here, so the flag promises a run that has no file. Loading the
// title must lower the flag, hide the button and leave a message.
TEST_F(AtTheTitle, ARunWhoseFileIsGoneIsNotOffered) {
    Open();
    PlayerSaveData::has_save_date = true;
    Scene::Load("Title");
    Application::Run(.6);
    title = FindOfType<UITitle>();
    EXPECT_FALSE(PlayerSaveData::has_save_date);
    EXPECT_FALSE(title->Find("button_bar/btn_continue")->Active());
    EXPECT_TRUE(FindObject("/Canvas/temp_message")) << "and the player is told";
    title->BtnContinueClick();
    EXPECT_TRUE(title->awake);
}

TEST_F(AtTheTitle, SettingsAndLanguageAtEveryShape) {
    for (const Vec2 shape : {Vec2(1280, 720), Vec2(1600, 720), Vec2(960, 720)}) {
        Open(shape);
        for (const char* language : {"Chinese", "English"}) {
            title->SwitchLanguage(language);
            EXPECT_EQ(LanguageUtil::CurrentLanguage(), language);
            EXPECT_EQ(title->Find("button_bar/btn_new_game/face/label")->Get<Text>()->text, language[0] == 'C' ? "开始游戏" : "NEW RUN");
            Tap(title->Find("window_setting/buttons/button_settings"));
            const Ref<UISettingBar> bar = title->GetInChildren<UISettingBar>();
            EXPECT_TRUE(bar->awake);
            for (const Ref<Selectable>& control : title->object()->GetAllInChildren<Selectable>()) {
                const Rect area = control->Get<Place>()->ScreenArea();
                // Hidden controls may lie anywhere, so only visible ones are measured. One unit of
                // slack is allowed at each edge: at 1280 wide, a right edge of 1281 still passes.
                if (!Seen(control->object())) continue;
                EXPECT_TRUE(area.x >= -1 && area.y >= -1 && area.Max().x <= shape.x + 1 && area.Max().y <= shape.y + 1)
                    << control->object()->Path() << " at " << shape.x;
            }
            Press("escape");
            EXPECT_FALSE(bar->awake);
        }
        Tap(title->Find("window_setting/buttons/button_settings"));
        ExpectTextsToFit(title->object());
        title->SwitchLanguage("Korean");
        EXPECT_EQ(LanguageUtil::CurrentLanguage(), "English") << "there are no texts in it";
        TearDown();
    }
    Open();
    // SwitchLanguage refuses Korean, so it is set directly here to reach the fallback. English is
    // put back afterwards because the language doesn't belong to the title.
    LanguageUtil::SetCurrentLanguage("Korean");
    EXPECT_NE(ScriptLocalization::Get("title/new_run"), "") << "English stands in for what isn't translated yet";
    LanguageUtil::SetCurrentLanguage("English");
}

TEST_F(AtTheTitle, KeysBeginInWhatTheyHaveOpenedAndComeBack) {
    Open();
    // Selecting by name instead of walking there with arrows keeps the test independent of the
    // button order. The button is returned so that it can be compared with the selection once its
    // window has closed.
    const auto choose = [&](const char* name) {
        const Ref<Selectable> button = title->Find(std::string("window_setting/buttons/") + name)->Get<Selectable>();
        button->Select();
        Press("return");
        return button;
    };
    const Ref<Selectable> gear = choose("button_settings");
    ASSERT_TRUE(Selectable::Current());
    EXPECT_TRUE(Selectable::Current()->GetInParents<UISettingBar>()) << Selectable::Current()->object()->Path();
    Press("escape");
    EXPECT_EQ(Selectable::Current(), gear);
    for (const char* language : {"English", "Chinese"}) {
        title->SwitchLanguage(language);
        const Ref<Selectable> globe = choose("button_language");
        // The window must open with the current language selected for a bare return to change
        // nothing. Trying it in both languages catches a selection that begins at the same entry
        // regardless.
        Press("return");
        EXPECT_EQ(LanguageUtil::CurrentLanguage(), language) << "it was only looked at";
        EXPECT_EQ(Selectable::Current(), globe);
    }
}

TEST_F(AtTheTitle, ItsWindowsHearTheKeysAlone) {
    Open();
    for (const int window : {UITitle::language, UITitle::controls, UITitle::cloudsave, UITitle::broadcast}) {
        SCOPED_TRACE(window);
        title->BtnWindowClick(window);
        Application::Run(.4);
        EXPECT_TRUE(RGUIWindow::AnyOpen());
        // Elsewhere these keys act on the title: h brings back the button bar and e continues a
        // run. With a window open they must not, so show_window keeps its number.
        for (const char* key : {"h", "q", "e"}) Press(key);
        EXPECT_FALSE(Started());
        EXPECT_EQ(title->anim->GetInteger("show_window"), window);
        Press("escape");
        EXPECT_FALSE(RGUIWindow::AnyOpen());
        EXPECT_TRUE(Seen(title->Find("button_bar"))) << "one press does one thing";
    }
}

TEST_F(AtTheTitle, AnAddressIsTypedOverTheOfferedOneAndConfirmedByEnter) {
    Open();
    BattleData::data().serverAddress = "192.0.2.7";
    title->BtnMultiplayerClick();
    Application::Run(.5);
    const Ref<UIWindowMultiplayer> window = title->GetInChildren<UIWindowMultiplayer>();
    Tap(window->Find("tab0/btn_join"));
    // The first case shows that typing replaces the offered address instead of adding to it, the
    // second that an empty entry falls back on the offered one.
    for (const auto& [typed, knocks_at] : {std::pair{"192.0.2.8", "192.0.2.8"}, {"", "192.0.2.7"}}) {
        Tap(window->Find("tab2/btn_address"));
        Input::Type(typed);
        Application::Run(.1);
        Press("return");
        EXPECT_TRUE(window->isConnecting);
        EXPECT_EQ(RGNetWorkManager::Inst()->networkAddress, knocks_at);
        window->StopConnect();
        BattleData::data().serverAddress = "192.0.2.7";
    }
}

TEST_F(AtTheTitle, CancelLeadsToQuitting) {
    Open();
    Press("escape");
    EXPECT_FALSE(Seen(title->Find("button_bar")));
    Press("escape");
    EXPECT_TRUE(Seen(title->Find("button_quit")));
    Press("escape");
    EXPECT_FALSE(Seen(title->Find("button_quit")));
    Press("h");
    EXPECT_TRUE(Seen(title->Find("button_bar")));
}

TEST_F(AtTheTitle, KeysAndPadsReachWhateverIsThere) {
    Open();
    const auto asked = [] { return RGUIWindow::AnyOpen(); };
    for (const bool keys : {true, false}) {
        const auto back = [&] { keys ? Press("escape") : Pad("Cancel"); };
        const auto submit = [&] { keys ? Press("return") : Pad("Submit"); };
        // Two cancels put away the button bar and bring up the quit button, so that submit lands
        // on it.
        back(), back(), submit();
        ASSERT_TRUE(asked()) << "whether to quit";
        Press("left"), Press("left"), submit();
        EXPECT_FALSE(asked());
        // This cancel hides the quit button, which leaves submit nothing to press and lets it
        // restore the bar.
        back(), submit();
        EXPECT_TRUE(Seen(title->Find("button_bar"))) << "with nothing else there it is a tap on the picture";
        EXPECT_FALSE(Started());
    }
    Press("return");
    EXPECT_TRUE(Started());
}

TEST_F(AtTheTitle, TellsNewsUntilTheyAreClosed) {
    Open();
    DynamicConfig news;
    news.hasBroadcast = true, news.broadcastVersion = 3, news.broadcastMsg = "The moon is out.";
    DynamicConfig::SetConfig(news);
    // Sets which version counts as read and lowers the Shown flag before loading, so that an
    // earlier call can't decide this one. With version 3 on offer, a known 3 gives no window and a
    // known 2 does.
    const auto shown = [](int known) {
        DynamicConfig::SetBroadcastVersion(known);
        UIWindowNetBroadcast::Shown = false;
        Scene::Load("Title");
        Application::Run(.6);
        return FindOfType<UIWindowNetBroadcast>();
    };
    EXPECT_FALSE(shown(3));
    Ref<UIWindowNetBroadcast> window = shown(2);
    ASSERT_TRUE(window);
    EXPECT_FALSE(window->title->object()->Active()) << "they have no heading";
    EXPECT_EQ(window->content->text, "The moon is out.");
    EXPECT_EQ(DynamicConfig::BroadcastVersion(), 2) << "they aren't read before they are closed";
    Press("return");
    EXPECT_FALSE(window);
    EXPECT_EQ(DynamicConfig::BroadcastVersion(), 3);
    window = shown(2);
    Press("escape");
    EXPECT_FALSE(window);
    EXPECT_TRUE(Seen(FindOfType<UITitle>()->Find("button_bar"))) << "the key was for the news";
    // The config outlives the scene, so it is emptied to keep the news out of later tests.
    DynamicConfig::SetConfig({});
}

TEST_F(AtTheTitle, KeysAndPadBringBackAButtonBarThatWasTappedAway) {
    Open();
    for (const bool by_pad : {false, true}) {
        Tap(title->Find("tap"));
        ASSERT_FALSE(Seen(title->Find("button_bar")));
        EXPECT_TRUE(Seen(title->Find("tap_hint")));
        by_pad ? Pad("Submit") : Press("return");
        EXPECT_TRUE(Seen(title->Find("button_bar")));
        EXPECT_FALSE(Seen(title->Find("tap_hint")) || Started());
    }
    Press("return");
    EXPECT_TRUE(Started());
}
