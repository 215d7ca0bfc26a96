#pragma once

#include "game/windows/window.h"

class UIWindowMultiplayer;

// The castle across the water, and the ways into it.
class UITitle : public Behaviour {
public:
    inline static bool realNameHandled = false;  // the first title of a launch looks whether a limit has been reached
    Ref<Animator> anim, button_quit_anim;
    bool awake = true;                    // nothing has been started yet
    std::vector<std::string> level_info;  // what the next level is called, by the saved level + 1
    std::vector<std::string> bossrush_level_info;
    Ref<Image> icon_bgm, icon_effect;

    enum Window { none, language = 1, controls = 2, multiplayer = 3, cloudsave = 4, settings = 5, broadcast = 6 };
    bool Shows(int window) const;  // all but the settings are "show_window"

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;

    void OnBtnClick();  // a tap on the picture
    void BtnNewGameClick();
    void BtnContinueClick();
    void BtnMultiplayerClick();
    void BtnQuitClick();
    void ShowSettingBar();
    void OnlyHideSettingBar();
    void HideSettingBar();
    void BtnBgmClick();
    void BtnEffectClick();
    void SwitchLanguage(const std::string& name);
    void BtnWindowClick(int value);
    void LeaveWindow();  // one step back
    void OnClick_CloudSave();
    void ShowCloudSave();  // only the page, if it isn't open
    void RefreshBroadcastInfoWindow();
    void RefreshButtonBar();  // the run that can go on, if there is one
    void ShowTempMessage(const std::string& value, float e_time, bool isLocalized);
    void ShowUiLoading(float duration);
    void TestPay();
    void BtnRestoreClick();  // of purchases
    void OnClick_BBS();

    // Out of the game.
    void BtnFaceBookClick();
    void BtnTwitterClick();
    void BtnTapTapClick();
    void BtnBrightLineClick();
    void BtnGooglePlayClick();
    void BtnPurchaseRecordClick() {}
    static bool ShowHistoryOrderList(bool isShow);  // hiding answers whether it was shown

private:
    void BrightLineInit();
    void SetOverseasRestoreBtn();
    void MeetTheChannel();
    void HandleRealName();
    bool syncQQ = false;  // the bridge has been told where players find help
    void ShowCloudSaveWindow();
    bool awaits_login = false;                                         // the store's, to open that page
    void GiveUpRun(const char* leads_to, std::function<void()> then);  // then at once where none waits, or has earned anything
    void NewGame();
    void NextScene();
    void TellWhyHere();
    void ContinueTogether();  // its host opens the room again, the others look for it
    void ShowMultiplayer(bool goes_on);
    Ref<UIWindowMultiplayer> MultiplayerWindow() const;
    Routine LoadScene(std::string name);
    std::string Caption() const;  // of the run that can go on
};

// One of the title's own windows: the title tells which of them is open.
class TitleWindow : public RGUIWindow {
public:
    int number = UITitle::none;

    TitleWindow() { pauses = curtain = sounds = false; }
    void EveryFrame() override;
    void WhenDisabled() override { CloseQuietly(); }
    void CloseBtnClick() override { GetInParents<UITitle>(true)->LeaveWindow(); }
    void Confirm() override {
        if (number == UITitle::settings) CloseBtnClick();
    }
};

// News from the makers, once for each version of it.
class UIWindowNetBroadcast : public RGUIWindow {
public:
    inline static bool Shown = false;  // looked for, since the game began
    Ref<Text> title, content;

    UIWindowNetBroadcast() { pauses = curtain = sounds = false; }
    void CloseBtnClick() override { CloseWindow(); }
    static void TryShowWindow();
    void CloseWindow();

private:
    int version = 0;
};
