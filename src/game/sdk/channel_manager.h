// Through which shop this installation came, and what that changes.
#pragma once

#include "game/foundation/startup/build_settings.h"
#include "game/foundation/startup/channels.h"
#include "game/game.h"

struct ChannelManager {
    emChannel Channel = ValueOf<emChannel>(BuildSettings::Text("channel")).value_or(emChannel::None);

    static ChannelManager& Instance() {
        static ChannelManager instance;
        return instance;
    }
};

struct ChannelConfig {
    static std::string GetChannelName() { return NameOf(ChannelManager::Instance().Channel); }
    static bool IsBazaar() { return ChannelManager::Instance().Channel == emChannel::Bazaar; }
    static bool IsHuaWeiOutseas() { return ChannelManager::Instance().Channel == emChannel::HuaWeiOutseas; }
    static bool IsTapTap() { return TapTap(); }
    static bool IntlRelease() { return BuildSettings::Yes("IntlRelease"); }
    static bool Fn4399() { return BuildSettings::Yes("Fn4399"); }
    static bool Brightline() { return BuildSettings::Yes("Brightline"); }
    static bool TapTap() { return BuildSettings::Yes("TapTap"); }
    static bool GooglePlay() { return BuildSettings::Yes("GooglePlay"); }

    static void ConfirmChannelName() { Log("ConfirmChannelName"); }
    static bool NeedCheckRealName();
    static bool NeedAntiAddition();
};
