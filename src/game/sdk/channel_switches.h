// Parts of screens that differ by channel, so that one set of screens serves all. Most are in channel_switches.cpp.
#pragma once

#include "game/game.h"

// Hides its object unless a condition about the build holds.
class ShowInChannelConfig : public Behaviour {
public:
    enum class emChannelConfig {
        IntelReleaseBranch,
        TapTapBranch,
        FN4399Branch,
        BrightlineBranch,
        TapTap,
        KtPlay,
        OPPO,
        HasBBS,
        UseTolvaAccount,
        Overseas,
        SdkBridge,
        NativeAndroid,
        CloudSave,
        GamePop,
        ChineseLanguage,
        iOS,
        ChineseSensitive,
        Mainland,
        Bazaar,
        HuaWeiOverseas,
    };
    emChannelConfig config{};
    bool inverse = false;

    void WhenCreated() override {
        if (!ConfigValid(config, inverse)) object()->SetActive(false);
    }
    void Refresh() { object()->SetActive(ConfigValid(config, inverse)); }  // after the language has changed
    static bool ConfigValid(emChannelConfig config, bool inverse);
};
