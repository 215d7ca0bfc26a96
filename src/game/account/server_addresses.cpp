/*
 * Settles the region whose servers the device uses, splits addresses into host and port, and hands
 * out the gateway's address. NetRegion::region is shared by all the steps, with None for
 * undecided. Init takes it from the build's channel or the preferences and otherwise asks a
 * location service; GetRegion never waits for that answer, but settles on a default and stores it
 * if nothing is stored. A late answer therefore counts only while the region is still None.
 */
#include "game/account/server_addresses.h"

#include <algorithm>

#include "game/account/login_api.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/channel_manager.h"

namespace {

using Region = NetRegion::emServerRegion;

constexpr const char* region_key = "server_region";
constexpr std::string_view NorthRegionIds[] = {"100000", "300000", "050000", "010000", "030000", "710000", "730000",
                                               "830000", "750000", "150000", "110000", "130000", "810000", "250000"};

}  // namespace

// What the location service says of this device's address.
struct RegionData {
    std::string ip, country, area, region, city, county, isp;
    std::string country_id, area_id, region_id, city_id, county_id, isp_id;
};
struct RegionResponse {
    int code = -1;  // 0 is success
    RegionData data;
};

std::optional<ServerAddress> HostAndPort(const std::string& address, char between) {
    // The last separator splits, so a host may contain it too: "my_host_7001" with '_' gives
    // "my_host" and 7001. No separator, or one in front, gives none.
    const std::size_t split = address.rfind(between);
    if (split == address.npos || split == 0) return {};
    const int port = WholeNumber(address.substr(split + 1)).value_or(0);
    // A port that isn't a number has become 0 and is refused here. The upper limit must be checked
    // before the cast to 16 bits, which would turn 65537 into 1.
    if (port <= 0 || port > 65535) return {};
    return ServerAddress{address.substr(0, split), std::uint16_t(port)};
}

void NetRegion::Init(Ref<Behaviour> executor, std::function<void()> onRegionFetched) {
    region = ChannelConfig::IsBazaar() ? Region::MiddleEast : Stored();
    // The callback is for a region that was just looked up. If it is already known, nobody is
    // called.
    if (region == Region::None) UpdateNetRegion(executor, std::move(onRegionFetched));
}

void NetRegion::FixOldRegionName() {
    const std::string name = Preferences::GetText(region_key);
    // Stored() reads the text back by enumerator name, so "South" must become "ChinaSouth" first
    // or it would count as None.
    if (name == "South" || name == "North") Preferences::SetText(region_key, "China" + name);
}

Region NetRegion::Stored() {
    FixOldRegionName();
    return ValueOf<Region>(Preferences::GetText(region_key)).value_or(Region::None);
}

void NetRegion::Store(Region value) { Preferences::SetText(region_key, NameOf(value)); }

void NetRegion::UpdateNetRegion(Ref<Behaviour> executor, std::function<void()> onRegionFetched) {
    const std::string service = BuildSettings::Text("region_service");
    if (service.empty()) return;
    const WebRequest ask{.url = service + "/service/getIpInfo.php?ip=myip&tdsourcetag=s_pcqq_aiomsg&qq-pf-to=pcqq.c2c", .timeout = 3};
    Send(ask, [=](const WebAnswer& answer) {
        LogUtil::Log(answer.body + answer.error);
        const auto response = JsonUtil::ParseJsonWithUnicode<RegionResponse>(answer.body);
        // GetRegion may have settled the region while the request was under way; changing it now
        // would mix the servers of two regions.
        if (!response || response->code != 0 || region != Region::None) return;
        // An id that isn't in the list, an empty one included, means ChinaSouth.
        region = std::ranges::count(NorthRegionIds, response->data.region_id) ? Region::ChinaNorth : Region::ChinaSouth;
        if (executor && onRegionFetched) onRegionFetched();
        LogUtil::LogFormat("RegionId: {0}, RegionName: {1}, Server: {2}",
                           {response->data.region_id, response->data.region, NameOf(region)});
    });
}

Region NetRegion::GetRegion() {
    // The start-up asks a server for the time before it comes to Init.
    if (region == Region::None) region = Stored();
    if (region == Region::None) region = Region::ChinaSouth;
    // Overrides the stored value and the default, and comes before Store so that a first launch
    // keeps MiddleEast.
    if (ChannelConfig::IsBazaar()) region = Region::MiddleEast;
    if (!Preferences::Has(region_key)) Store(region);
    return region;
}

bool GatewayServerGetter::CanRenewGatewayServer() {
    return ChannelConfig::Fn4399() || ChannelConfig::TapTap() || ChannelConfig::Brightline();
}

void GatewayServerGetter::FetchGatewayAddress(std::function<void(std::string)> onFetch, bool forceRequest) {
    if (!CanRenewGatewayServer() || !LoginApi::HasServer()) return;
    // A kept address is handed over before this method returns; a fetched one comes through
    // LoginApi. forceRequest skips the kept one.
    if (!forceRequest && !GatewayAddress().empty()) return onFetch(GatewayAddress());
    LoginApi::Inst()->FetchServerAddress(std::move(onFetch), LoginApi::ServerType::gateway);
}

using emServerRegion = NetRegion::emServerRegion;
// These names are what Store writes to the preferences. If one is renamed, regions stored under
// the old name read as None, unless FixOldRegionName translates them.
ENUM(emServerRegion) { VALUES(None, ChinaSouth, ChinaNorth, MiddleEast); }
RECORD(RegionData) { FIELDS(ip, country, area, region, city, county, isp, country_id, area_id, region_id, city_id, county_id, isp_id); }
RECORD(RegionResponse) { FIELDS(code, data); }
