#pragma once

#include "game/sdk/channel_manager.h"

struct CloudSaveUtil {
    inline static std::string _uid;  // of the maker's account, after a login

    static std::string mac();  // names this device, for good
    static std::string uid();  // names the player; empty until one has logged in
    static std::string version();
    static bool IsChangeChnnelSupported() { return false; }
};
