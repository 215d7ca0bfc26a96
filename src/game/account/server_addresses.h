// In which part of the world the player is, and which servers answer there.
#pragma once

#include "game/game.h"

struct ServerAddress {
    std::string host;
    std::uint16_t port = 0;
};
std::optional<ServerAddress> HostAndPort(const std::string& address, char between = ':');  // none if it isn't both

// Every region has account servers of its own. A device's is settled once, at the first question.
struct NetRegion {
    enum class emServerRegion { None, ChinaSouth, ChinaNorth, MiddleEast };
    inline static emServerRegion region = emServerRegion::None;

    static void Init(Ref<Behaviour> executor, std::function<void()> onRegionFetched);  // called if a location service has told
    static emServerRegion GetRegion();
    static void Store(emServerRegion value);  // for the next launch

private:
    static void FixOldRegionName();
    static emServerRegion Stored();
    static void UpdateNetRegion(Ref<Behaviour> executor, std::function<void()> onRegionFetched);
};

struct GatewayServerGetter {
    static bool CanRenewGatewayServer();
    static void FetchGatewayAddress(std::function<void(std::string)> onFetch, bool forceRequest);  // only where it may be renewed
    static std::string GatewayAddress() { return Preferences::GetText("GatewayServerAdress"); }
    static void SetGatewayAddress(const std::string& address) { Preferences::SetText("GatewayServerAdress", address); }
};

// A spare login server.
struct IPState {
    std::string ip;
    int port = 0;
    std::int64_t lastPingTime = 0;    // when it was listed, in tenths of microseconds since 1970
    std::int64_t lastPingResult = 0;  // milliseconds
    bool IsUsed = false;              // it has failed already
};

// Whether the device is online, and which login server to try when the region's own fails.
class IPManager {
public:
    enum Reach { unreachable, mobile_data, local_network };
    using Found = std::function<void(bool success, const std::string& ip, std::uint16_t port)>;
    inline static std::optional<Reach> told;            // by a phone's platform layer; a computer has no mobile data
    inline static bool HasRequestSpareLoginIP = false;  // the list is asked for once a launch

    static Reach Reachability();  // a server on this computer counts as a local network
    static bool IsNetworkReachability() { return Reachability() != unreachable || getNetStatus(); }
    static bool getNetStatus();  // pings a public host, for a second at most

    static IPManager& instance();
    void CallBestLoginIP(Ref<Behaviour> executor, Found callback, const std::string& old_ip_port);  // the failing one, as HOST_PORT
    static bool CheckIsMoreThanInterval(std::int64_t lastPingTime);
    static std::string saveResultPath() { return Files::Folder() + "/remote_result.bytes"; }
    static std::string SpareLoginIP_Port() { return Preferences::GetText("SpareIPs"); }  // the last list, as it came
    std::vector<IPState>& iPStates();
    void Load();
    void Save();

private:
    Routine GetBestLoginIp(Found callback, std::string old_ip_port);
    void MarkUsed(const std::string& ip_port);
    void AnswerFastest(const Found& callback);

    std::optional<std::vector<IPState>> _iPStates;
    std::weak_ptr<bool> searching;  // alive while the list is fetched or measured
};
