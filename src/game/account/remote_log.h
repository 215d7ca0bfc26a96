// Small reports to the account servers: from where an account was registered, and how far away the file server is. They never carry a
// password, a token, a name or an identity number.
#pragma once

#include "game/game.h"

struct RemoteLogData {
    std::string location, isp, ip;
    std::uint32_t delay = 0;  // milliseconds
};

struct RegisteLogData {
    std::string mac, ip, uid, channelUid;
};

struct RemoteLogManager {
    using Located = std::function<void(bool found, const RemoteLogData&)>;
    inline static std::optional<RemoteLogData> lastRemoteLog;  // where this launch has found the device to be

    static void SendRemoteLogLoginServerData(Ref<Behaviour> routineOwner, const std::string& channelUID);  // after a registration
    static void SendRegisteLog(const RegisteLogData& registeLogData);
    static void SendRemoteFileServerDelay(Ref<Behaviour> routineOwner);
    static void SendLog(RemoteLogData remoteLogData);

    // Two location services, the second for when the first says nothing. One that fails, or talks nonsense, calls nobody back.
    static Routine GetLocationBy360(Located callback);
    static Routine GetLocationBySohu(Located callback);
};
