/*
 * Finds out where the device is and sends two reports with it: one on a registration, one on the
 * delay of the file server. Both start only with a server and a network, and go through Locate,
 * which runs the location routine on an active owner or carries on without a place. A place that
 * was found stays in lastRemoteLog, from which the registration report takes its address without
 * asking again. The delay report locates anew, then times one call and sends the result from
 * within its answer.
 */
#include "game/account/remote_log.h"

#include <chrono>

#include "game/account/login_api.h"
#include "game/account/server_addresses.h"
#include "game/cloud/cloud_save_util.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"

struct LocationData360 {
    std::string greetheader, nickname, ip, loc_client;
    std::string location;  // the place, a tab, the provider
};
struct LocationDataSohu {
    std::string cip, cid, cname;  // the address, and the place's code and name
};

namespace {

// A service that this build doesn't name says nothing; one that fails leaves `answer` without a value.
Routine Ask(const char* setting, const char* path, std::optional<std::string>& answer) {
    // Two kinds of nothing: an empty text means that no service is named, and makes
    // GetLocationBy360 try the second one; no value means that the call failed, and ends the
    // search.
    answer = "";
    const std::string service = BuildSettings::Text(setting);
    if (service.empty()) co_return;
    const WebRequest ask{.url = service + path};
    const std::shared_ptr<WebCall> call = Send(ask);
    co_await std::shared_ptr<Wait>(call);
    answer = call->Answer().Good() ? std::optional(call->Answer().body) : std::nullopt;
}

// A routine needs an active object to run on. Without one, `without` is called at once, so the
// report still goes out, but with no place.
void Locate(Ref<Behaviour> owner, const RemoteLogManager::Located& callback, const std::function<void()>& without) {
    if (owner && owner->object()->Active())
        owner->StartRoutine(RemoteLogManager::GetLocationBy360(callback));
    else
        without();
}

}  // namespace

Routine RemoteLogManager::GetLocationBy360(Located callback) {
    co_await Seconds{.3f};
    std::optional<std::string> answer;
    co_await Ask("location_service_1", "/IPShare/info", answer);
    if (!answer) co_return;
    LogUtil::Log("GetLocationBy360:" + *answer);
    if (answer->empty())
        co_await GetLocationBySohu(callback);
    else if (const auto found = JsonUtil::ParseJsonWithUnicode<LocationData360>(*answer)) {
        // "Beijing<tab>Net" gives the place and the provider. Without a tab there is just one
        // part, and resize adds an empty provider, so that reading [1] stays within bounds.
        std::vector<std::string> place_and_provider = Split(found->location, '\t');
        place_and_provider.resize(2);
        lastRemoteLog = {place_and_provider[0], place_and_provider[1], found->ip};
        callback(true, *lastRemoteLog);
    }
}

Routine RemoteLogManager::GetLocationBySohu(Located callback) {
    std::optional<std::string> script;  // var place = {...};
    co_await Ask("location_service_2", "/cityjson?ie=utf-8", script);
    if (!script) co_return;
    LogUtil::Log("GetLocationBySohu:" + *script);
    // Here the callback does run, with false: the registration is then reported with an empty
    // address, the delay not at all.
    if (script->empty()) co_return callback(false, {});
    // Cuts the closing semicolon, then takes what follows the first "=": `var place = {...};`
    // becomes ` {...}`. If there is no "=", npos + 1 wraps to 0 and the whole text is parsed.
    script->pop_back();
    if (const auto found = JsonUtil::ParseJsonWithUnicode<LocationDataSohu>(script->substr(script->find('=') + 1))) {
        lastRemoteLog = {found->cname, "", found->cip};
        callback(true, *lastRemoteLog);
    }
}

void RemoteLogManager::SendRemoteLogLoginServerData(Ref<Behaviour> routineOwner, const std::string& channelUID) {
    if (!LoginApi::HasServer() || !IPManager::IsNetworkReachability()) return;
    // mac and uid are read now, not when the place is known, so the report names the account that
    // was in use at the call.
    const auto send = [=, mac = CloudSaveUtil::mac(), uid = CloudSaveUtil::uid()](const std::string& ip) {
        SendRegisteLog({mac, ip, uid, channelUID});
    };
    if (lastRemoteLog) return send(lastRemoteLog->ip);
    Locate(
        routineOwner, [send](bool, const RemoteLogData& place) { send(place.ip); }, [send] { send(""); });
}

void RemoteLogManager::SendRegisteLog(const RegisteLogData& registeLogData) {
    const std::string json = JsonUtil::ToJson(registeLogData);
    LogUtil::Log("send registe log to loginServer " + json);
    LoginApi::Inst()->SendLog(LoginApi::ServerType::login, json);
}

void RemoteLogManager::SendRemoteFileServerDelay(Ref<Behaviour> routineOwner) {
    if (!LoginApi::HasServer() || !IPManager::IsNetworkReachability()) return;
    const auto located = [](bool found, const RemoteLogData& place) {
        if (found) SendLog(place);
    };
    Locate(routineOwner, located, [] { SendLog({}); });
}

void RemoteLogManager::SendLog(RemoteLogData remoteLogData) {
    using Clock = std::chrono::steady_clock;
    // The clock starts here, just before the call below. A steady clock isn't moved when the
    // device's time is set. An answer after a quarter of a second gives 250.
    const auto answered = [remoteLogData, asked = Clock::now()](NetPack&) mutable {
        remoteLogData.delay = std::uint32_t(std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - asked).count());
        LogUtil::Log("delay from fileServer" + std::to_string(remoteLogData.delay));
        LoginApi::Inst()->CallRpc(
            RpcEnum::Rpc_log,
            LoginApi::Texts({JsonUtil::ToJson(remoteLogData), CloudSaveUtil::mac(), CloudSaveUtil::version(), CloudSaveUtil::pf_id()}), {});
    };
    // Only the time until the answer counts; the list in it isn't read.
    LoginApi::Inst()->CallRpc(RpcEnum::Rpc_file_update_list, LoginApi::Texts({"", "account/"}), answered);
}

RECORD(RemoteLogData) { FIELDS(location, isp, ip, delay); }
RECORD(RegisteLogData) { FIELDS(mac, ip, uid, channelUid); }
RECORD(LocationData360) { FIELDS(greetheader, nickname, ip, location, loc_client); }
RECORD(LocationDataSohu) { FIELDS(cip, cid, cname); }
