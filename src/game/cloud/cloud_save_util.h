#pragma once

#include "game/sdk/channel_manager.h"

struct CloudSaveUtil {
    static std::string mac();  // names this device, for good
    static bool IsChangeChnnelSupported() { return false; }
};
