// IPManager: whether the device is online, and the list of spare login servers.
#include <algorithm>

#include "engine/net/ping.h"
#include "engine/net/udp.h"
#include "game/account/account_settings.h"
#include "game/account/login_api.h"
#include "game/account/server_addresses.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/util/log_util.h"

namespace {

constexpr std::int64_t ticks_a_millisecond = 10'000, ticks_a_day = 86'400'000 * ticks_a_millisecond;
constexpr float ping_seconds = 1;
constexpr int unanswered = 10'000;  // milliseconds: a server that answers no ping comes last

std::int64_t Now() { return Time::Clock() * ticks_a_millisecond; }
std::string Secret() { return BuildSettings::Text("save_item_password"); }
void Refuse(const IPManager::Found& callback) { callback(false, "", 0); }

// Of the list; empty if this build names no service for it.
std::string RemoteUrl() {
    const std::string service = BuildSettings::Text("spare_list_service");
    return service.empty() ? "" : service + "/api/get_login_list?name=Duskward";
}

// A loopback host can be reached without any network address, so Reachability then gives
// local_network even on a device that has none.
bool ServerIsHere() {
    for (const char* setting : {"login_host_south", "login_host_north", "login_host_middle_east", "login_host_local"})
        if (const std::string host = BuildSettings::Text(setting); host.starts_with("127.") || host == "localhost") return true;
    return false;
}

// Empty if the list can't be read, has none for this region, or one without a port.
std::vector<ServerAddress> ServersOfThisRegion(const std::string& list) {
    const auto regions = JsonUtil::ParseJsonWithUnicode<std::map<std::string, std::vector<std::string>>>(list);
    if (!regions) return {};
    std::vector<ServerAddress> servers;
    // Indexing adds an empty list for a region that is absent, so the loop then does nothing and
    // the result is empty.
    for (const std::string& text : (*regions)[NameOf(NetRegion::GetRegion())]) {
        const std::optional<ServerAddress> server = HostAndPort(text);
        if (!server) return {};
        servers.push_back(*server);
    }
    return servers;
}

Routine Measure(IPState& server) {
    // The worker and the routine own the result together, so a late answer still has somewhere to
    // go if the routine is gone. It is written on the main thread, which spares a lock, and the
    // host is copied so that the worker never touches `server`.
    const auto milliseconds = std::make_shared<std::optional<int>>();
    RunAside([milliseconds, host = server.ip] {
        const int measured = Ping(host, ping_seconds).value_or(unanswered);
        RunOnMain([=] { *milliseconds = measured; });
    });
    while (!*milliseconds) co_await NextFrame{};
    server.lastPingResult = **milliseconds;
}

}  // namespace

IPManager::Reach IPManager::Reachability() {
    if (told) return *told;
    return ServerIsHere() || !LocalAddresses().empty() ? local_network : unreachable;
}

bool IPManager::getNetStatus() {
    const std::string host = BuildSettings::Text("ping_host");
    if (host.empty()) return false;
    if (Ping(host, ping_seconds)) return true;
    LogUtil::LogError("Ping Net ERROR: no answer from " + host);
    return false;
}

IPManager& IPManager::instance() {
    static IPManager manager;
    return manager;
}

std::vector<IPState>& IPManager::iPStates() {
    if (!_iPStates) Load();
    return *_iPStates;
}

void IPManager::Load() {
    const auto stored =
        Files::Exists(saveResultPath()) ? JsonUtil::LoadJsonWithCrypt<std::vector<IPState>>(saveResultPath(), Secret()) : nullptr;
    // This has to come before Save, which reads the list through iPStates: were it still unset
    // there, iPStates would call Load again without end.
    _iPStates = stored ? *stored : std::vector<IPState>();
    if (!stored) Save();
}

void IPManager::Save() {
    JsonUtil::TrySaving("the spare login servers", [this] { JsonUtil::SaveJsonWithCrypt(iPStates(), saveResultPath(), Secret()); });
}

bool IPManager::CheckIsMoreThanInterval(std::int64_t lastPingTime) {
    const int days = EmailUrl::emailUrl().pingInterval;
    // The division drops the part of a day: with 15, an age of 15 days and 23 hours is 15 and
    // still fresh, and the list is stale from 16 full days. A setting below 1 counts as 15.
    return (Now() - lastPingTime) / ticks_a_day > (days >= 1 ? days : 15);
}

void IPManager::MarkUsed(const std::string& ip_port) {
    // `ip_port` is host, underscore and port, as in host_7000. The |= keeps marks set earlier, and
    // a server that isn't listed changes nothing.
    for (IPState& server : iPStates()) server.IsUsed |= server.ip + "_" + std::to_string(server.port) == ip_port;
    Save();
}

void IPManager::AnswerFastest(const Found& callback) {
    std::optional<IPState> fastest;
    // Strictly less, so of equal results the earliest in the list wins.
    for (const IPState& server : iPStates())
        if (!server.IsUsed && (!fastest || server.lastPingResult < fastest->lastPingResult)) fastest = server;
    LogUtil::Log(fastest ? "The best spare login server is " + fastest->ip : "No spare login server is left");
    if (!fastest) return Refuse(callback);
    callback(true, fastest->ip, std::uint16_t(fastest->port));
}

void IPManager::CallBestLoginIP(Ref<Behaviour> executor, Found callback, const std::string& old_ip_port) {
    // `searching` expires when the routine lets go of its `busy` flag, so until then a second
    // search is refused.
    if (!LoginApi::HasServer() || !searching.expired() || !IsNetworkReachability()) return Refuse(callback);
    MarkUsed(old_ip_port);
    // The first unused entry stands for the age of the whole list, since one search makes all
    // entries. If none is unused, age doesn't matter and a new list is wanted.
    const auto first = std::ranges::find(iPStates(), false, &IPState::IsUsed);
    if (first != iPStates().end()) {
        if (!CheckIsMoreThanInterval(first->lastPingTime)) return AnswerFastest(callback);
        LogUtil::Log("The list of spare login servers is stale");
        iPStates().clear();
        Save();
    }
    // GetBestLoginIp sets this as it starts. While it is set, an empty, stale or used-up list is
    // refused, not asked for again.
    if (HasRequestSpareLoginIP) return Refuse(callback);
    executor->StartRoutine(GetBestLoginIp(std::move(callback), old_ip_port));
}

// The parameters are taken by value because the routine is suspended and outlives the call that
// started it.
Routine IPManager::GetBestLoginIp(Found callback, std::string old_ip_port) {
    HasRequestSpareLoginIP = true;
    iPStates().clear();
    auto busy = std::make_shared<bool>();  // goes with the routine, also if its owner does
    searching = busy;

    std::string list;
    if (const WebRequest ask{.url = RemoteUrl()}; !ask.url.empty()) {
        const std::shared_ptr<WebCall> call = Send(ask);
        co_await std::shared_ptr<Wait>(call);
        if (call->Answer().Good()) list = call->Answer().body;
    }
    std::erase_if(list, [](char c) { return c == ' ' || c == '\r' || c == '\n'; });
    if (!list.empty()) {
        Preferences::SetText("SpareIPs", list);
        const std::vector<ServerAddress> listed = ServersOfThisRegion(list);
        // Drawn once for the whole list, so that its results can be compared: either each server
        // is pinged, one after another, or each gets a random figure, which makes the choice among
        // them random.
        const bool pings = Random::Range(0, 100) < EmailUrl::emailUrl().PingRate;
        for (const ServerAddress& address : listed) {
            IPState server{address.host, address.port, Now(), pings ? 0 : Random::Range(1, 80)};
            if (pings) co_await Measure(server);
            iPStates().push_back(server);
        }
        // The old server may be in the new list, where it starts as unused; marking it keeps
        // AnswerFastest from giving it back. This also saves the list.
        MarkUsed(old_ip_port);
    }
    // Let go before the callback runs, so that a callback which calls CallBestLoginIP at once
    // isn't refused because of this search.
    busy.reset();
    AnswerFastest(callback);
}

RECORD(IPState) { FIELDS(ip, port, lastPingTime, lastPingResult, IsUsed); }
