// The windows in which a player says who they are, or chooses not to.
#pragma once

#include "game/account/limits/notice_window.h"
#include "game/account/real_name.h"
#include "protocol/err.h"

// The form for a name and an identity number. Neither is ever logged, and the number isn't kept.
class UIWindowRealName : public NoticeWindow {
public:
    static constexpr const char* window_name = "window_realname";
    Ref<Text> txDesc;
    Ref<InputField> inputName, inputId;
    bool isChange = false;  // of a registration that there is

    static Ref<UIWindowRealName> ShowWindow(const Ref<Object>& parent, bool isChange);
    static bool IsWellFormed(const std::string& name, const std::string& id);
    static void GiveRealNameAward();  // once for each save

    void WhenCreated() override;
    void Refresh(bool isChange);
    void CloseBtnClick() override { OnClick_Close(); }
    void OnClick_Close();
    void OnClick_Policy();
    void OnClick_Confirm();
    void SendRealNameMessage(const std::string& name, const std::string& id);
    void OnReceiveRealNameMessage();

private:
    static void ShowMessage(const std::string& msg, float duration = 5);
    static void OnRealNameChanged();
    static void Send(Ref<UIWindowRealName> form, const std::string& name, const std::string& id);
    void Refused(Err result);
    Routine HideUILoading();
    RoutineHandle hiding;
};

// Points to the channel's verification, or to the page about the limits.
class UIWindowGuideRealName : public NoticeWindow {
public:
    using ShowType = RealNameGuide;
    static constexpr const char* m_name = "window_guide_real_name";

    static Ref<UIWindowGuideRealName> ShowWindow(const Ref<Object>& parent, ShowType showType);
    static std::string Show(ShowType showType);  // its template; empty for none

    void CloseBtnClick() override { OnClick_Close(); }
    void OnClick_Close() { Dismiss(); }
    void OpenUrl();
    void GoConfirm();
};

// Tells whoever hasn't registered what a guest may do. Going on as one takes a moment of reading, once in a launch.
class UIWindowGuestConfirm : public NoticeWindow {
public:
    inline static int countDown = 6;  // seconds

    static Ref<UIWindowGuestConfirm> ShowWindow(const Ref<Object>& parent);

    void WhenCreated() override;
    void CloseBtnClick() override { OnClick_Close(); }
    void OnClick_Register();
    void OnClick_Close();
};
