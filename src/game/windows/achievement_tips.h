#pragma once

#include "game/windows/window.h"

// Tells that an achievement has been reached. Several take their turns; nothing stops for them.
class UIWindowAchievementTips : public RGUIWindow {
public:
    inline static int count = 0;  // that wait or are shown
    static constexpr float Interval = 3.5f, Duration = 5;

    Ref<Text> title;
    Ref<Image> icon;
    int id = 0;

    static void ShowWindow(int achievement_id);
    void WhenCreated() override;
    void WhenDestroyed() override;
    void ShowWait();
    void ShowTips();
    void DoDestory() { Destroy(object()); }
};
