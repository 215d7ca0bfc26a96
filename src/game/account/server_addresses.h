// In which part of the world the player is, and which servers answer there.
#pragma once

#include "engine/net/udp.h"
#include "game/game.h"

struct NetRegion {
    enum class Region { None, ChinaSouth, ChinaNorth, MiddleEast };
    static void Init(Ref<Behaviour>, std::function<void()>) { UNBUILT("asking for the region"); }
    static Region GetRegion() { return UNBUILT("asking for the region"), Region::ChinaSouth; }
};

struct GatewayServerGetter {
    static void FetchGatewayAddress(std::function<void(std::string)> found, bool forceRequest);  // only channels that may renew it
    static std::string GatewayAddress() { return Preferences::GetText("GatewayServerAdress"); }
    static void SetGatewayAddress(const std::string& address) { Preferences::SetText("GatewayServerAdress", address); }
};

struct IPManager {
    enum Reach { unreachable, mobile_data, local_network };
    inline static std::optional<Reach> told;  // by a phone's platform layer; a computer has no mobile data

    static Reach Reachability() { return told.value_or(LocalAddresses().empty() ? unreachable : local_network); }
    static bool IsNetworkReachability() { return Reachability() != unreachable; }
};
