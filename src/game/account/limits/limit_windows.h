// What a minor or a guest sees of the limits: the time that is left, and the warning when it is over.
#pragma once

#include "game/account/limits/notice_window.h"

// Says which limit has been reached. Where limits end play, closing it ends the game.
class UIWindowAntiAddiction : public NoticeWindow {
public:
    static constexpr const char* window_name = "window_anti_addiction";
    inline static Ref<UIWindowAntiAddiction> window;  // the open one
    inline static int warnIndex = -1;                 // the highest PlayLimits::Warning that has been shown
    Ref<Text> descText;

    static void ShowWindow(const Ref<Object>& parent, const std::string& warnText);
    static bool CheckTime();                        // opens the warning that is due, if one is
    static std::string GetTimeWarnText(int index);  // -1: of the last warning
    static std::string GetPurchaseWarnText();

    void CloseBtnClick() override { OnClick_Close(); }
    void OnClick_Register();
    void OnClick_Close();
};

// The HUD's line with today's time. Five minutes before the end it stops the game, once, to say so.
class UICountDownRealName : public Behaviour {
public:
    bool ShowWarnning = false;  // it has said so
    Ref<Text> txTimer;

    void WhenEnabled() override;
    void RefreshText();

private:
    Routine Refreshing();
    void Warn(int minutes);
};
