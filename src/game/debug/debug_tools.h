// The way to the log on a player's device: a secret gesture, then a code.
#pragma once

#include "game/game.h"

// Waits for six quick taps in the upper left corner and five at the middle of the upper edge, and opens the code pad.
class PasswordTrigger : public Behaviour {
public:
    static constexpr float rect_width = 120;  // pixels
    static constexpr int phase1_click_need_time = 5, phase2_click_need_time = 5;

    Template unlocker;
    int click_times = 0;
    double last_click_time = 0;  // real seconds
    bool phase1 = false, phase2 = false;
    bool remoteLogUnlocked = false;

    void WhenStarted() override;
    void EveryFrame() override;
    void Unlock();
    void OpenConsole();  // without asking for a code
    void Faile();

private:
    void FollowRemoteSwitch();
    bool InExpectedZone(Vec2 tap) const;
    void Count(Vec2 tap);
};

// The code pad. The short code opens the log console for this launch, the long one for all later ones too.
class DebugPasswordUnlocker : public Behaviour {
public:
    inline static Ref<DebugPasswordUnlocker> inst;

    std::string target_pwd, alawy_show_pwd;
    Template consolelog_obj;
    std::function<void()> unlock_callback;
    std::string input_pwd;

    void WhenCreated() override { inst = this; }
    void InputNumber(int digit);
    void ClearInput();
    void CloseUnlocker();
    void CheckPwd();
    void UnlockSuccess();
};
