// Through which shop this installation came, and what that changes.
#pragma once

#include "game/foundation/content/build_settings.h"
#include "game/foundation/content/channels.h"
#include "game/game.h"

struct ChannelManager {
    emChannel Channel = emChannel::None;

    static ChannelManager& Instance();  // raises an error while the build names no channel
    static void Forget();               // for another build
};

struct ChannelConfig {
    static std::string GetChannelName() { return NameOf(ChannelManager::Instance().Channel); }
    static bool Is(emChannel channel) { return ChannelManager::Instance().Channel == channel; }
    static bool IsBazaar() { return Is(emChannel::Bazaar); }
    static bool IsHuaWeiOutseas() { return Is(emChannel::HuaWeiOutseas); }
    static bool IsOPPO() { return Is(emChannel::OPPO); }
    static bool IsGamePop() { return Is(emChannel::GamePop); }
    static bool IsTapTap() { return GetChannelName() == "TapTap"; }  // no channel is called so; TapTap() is the branch
    static bool HasBBS() { return IsOPPO(); }
    static bool HasKTPlay() { return false; }
    static bool HasCloudSave() { return IntlRelease() || IsTapTap() || Brightline(); }
    static bool UseTolvaAccount();
    static bool HasStore();                         // else what it would sell is earned
    static bool IsChineseLanguage(bool includeTW);  // of the device

    // The branch that is built.
    static bool IntlRelease() { return BuildSettings::Yes("IntlRelease"); }
    static bool Fn4399() { return BuildSettings::Yes("Fn4399"); }
    static bool Brightline() { return BuildSettings::Yes("Brightline"); }
    static bool TapTap() { return BuildSettings::Yes("TapTap"); }
    static bool GooglePlay() { return BuildSettings::Yes("GooglePlay"); }

    static void ConfirmChannelName();  // one SDK serves many stores, and tells only now which it is
    static bool RealNameDebug() { return false; }
    static bool NeedCheckRealName();
    static bool NeedAntiAddition();
    static bool NeedLimitPurchase();
    static bool CanChangeRealName();
};
