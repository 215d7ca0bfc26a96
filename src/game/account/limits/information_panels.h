// Two lists of facts about whoever plays: one on the title, one behind the HUD's clock.
#pragma once

#include "game/account/limits/notice_window.h"

// The title's panel: this device, this account, this build, and where to find help.
class UIWindowBroadcast : public Behaviour {
public:
    Ref<InputField> ipDevice, ipUID;
    Ref<Text> txRealName, txPlayedTime, txVersion, txChannel, txService, txServicePhone;
    Ref<Image> imRealNameIcon;
    Ref<Object> trPrivacy;

    void WhenStarted() override { Refresh(); }
    void Refresh();
    void OnClick_Close();
    void OnClick_RealNameChange();
    void OnClick_Privacy_Agreement();

    static std::string GetRealNameText();
    static std::string GetPlayedTime();
    static std::string GetChannelName();
    static std::string GetServiceInfo();
    static std::string GetServicePhone() { return {}; }
    static std::string GetPrivacyAgreementURL();
};

// The HUD's panel: how long the player has played, what they earn, and by which rule.
class WindowAntiAddtionInfo : public NoticeWindow {
public:
    Ref<Text> txRealName, txPlayedTime, txIncomeFactor, txStatus;
    Ref<Image> imRealNameIcon;
    float deltaTime = 0;  // of game time, since the last refresh

    static void ShowWindow(const Ref<Object>& parent);

    void WhenCreated() override;
    void EveryFrame() override;
    void Refresh();
    void CloseBtnClick() override { OnClick_Close(); }
    void OnClick_Close() { Dismiss(); }
    void OnClick_RealNameChange();

    static std::string GetRealNameText() { return UIWindowBroadcast::GetRealNameText(); }
    static std::string GetPlayedTime();
    static std::string GetStatusText();
    static Colour GetColor();
};
