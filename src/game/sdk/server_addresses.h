// Where the order server of this installation is.
#pragma once

#include "game/game.h"

struct SdkServerGetter {
    static void FetchSdkAddress(std::function<void(std::string)>, bool) { UNBUILT("asking for the order server's address"); }
    static std::string SdkAddress() { return Preferences::GetText("SdkServerAdress"); }
    static void SetSdkAddress(const std::string& address) { Preferences::SetText("SdkServerAdress", address); }
    static std::string SdkIp() {
        std::string address = SdkAddress();
        if (const auto scheme = address.find("://"); scheme != address.npos) address.erase(0, scheme + 3);
        return address.substr(0, address.rfind(':'));
    }
    static int SdkPort() { return std::atoi(SdkAddress().substr(SdkAddress().rfind(':') + 1).c_str()); }
};

struct SdkConfigManager_RunTime {
    static void SyncServerAddress(const std::string&) { UNBUILT("the order endpoints"); }
};
