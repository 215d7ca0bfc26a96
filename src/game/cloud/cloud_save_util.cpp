/*
 * Answers who the player is and on which device and channel, and signs that identity for requests.
 * On channels with the maker's accounts the user id is the one stored at login; elsewhere it comes
 * from the SDK's agent, and a map of registrations decides whether the channel's name goes before
 * it. That map is read from the preferences on first use and written back at each change. A
 * shipped table, also read once, tells how save ids are shown for each channel.
 */
#include "game/cloud/cloud_save_util.h"

#include "game/account/login_api.h"
#include "game/data/remote/config.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/sdk_manager.h"
#include "protocol/digests.h"

namespace {

using Registrations = OrderedMap<std::string, bool>;
using SaveIdForms = OrderedMap<std::string, std::string>;

std::string _pf_id, _mac;  // kept from their first use
std::optional<Registrations> channelUidRegDic;
std::shared_ptr<SaveIdForms> defineCloudSaveID;

}  // namespace

std::string CloudSaveUtil::uid() {
    if (ChannelConfig::UseTolvaAccount()) return _uid;
    const Ref<AgentBase> agent = SdkManager::Instance().agent;
    if (!agent || agent->uid.empty()) return "";
    Registrations& known = ChannelUidRegDic();
    // An id that isn't in the map, or is marked true, is used as it is; one marked false gets the
    // prefix. On channel "shop", user 42 is "42" or "shop_42", and GetSaveId then makes "shop_42"
    // or "shop_shop_42" of it.
    return !known.contains(agent->uid) || known[agent->uid] ? agent->uid : pf_id() + "_" + agent->uid;
}

void CloudSaveUtil::SetUid(const std::string& value) {
    if (ChannelConfig::UseTolvaAccount()) _uid = value;
}

// An empty name isn't kept, so the channel is asked again at the next call.
std::string CloudSaveUtil::pf_id() {
    if (_pf_id.empty()) _pf_id = ChannelConfig::GetChannelName();
    return _pf_id;
}

std::string CloudSaveUtil::mac() {
    if (_mac.empty())
        _mac = SdkManager::Instance()->getAndroidID() + (ChannelConfig::UseTolvaAccount() ? "" : ChannelConfig::GetChannelName());
    return _mac;
}

std::string CloudSaveUtil::version() { return CurrentBundleVersion::currentBundleVersion().version; }
std::string CloudSaveUtil::sign() { return GetSign(protocol::SignedText(uid(), pf_id())); }
std::string CloudSaveUtil::GetSign(const std::string& rowString) { return protocol::Sign(rowString, BuildSettings::Text("sign_salt")); }

bool CloudSaveUtil::HasLogin() {
    return (ChannelConfig::UseTolvaAccount() || SdkManager::Instance()->hasLogin("")) && LoginApi::Inst()->IsLogin;
}

void CloudSaveUtil::Reset() {
    SetUid("");
    account = email = password = "";
    isValidEmail = false;
}

// Clears _uid directly, because SetUid does nothing on channels with their own accounts. The
// registrations in the preferences stay and are read again on the next use.
void CloudSaveUtil::Forget() {
    account = email = password = needVerityEmail = _uid = _pf_id = _mac = "";
    isValidEmail = false;
    tolva_uid = 0;
    channelUidRegDic.reset();
}

void CloudSaveUtil::SetAndroidUid(const std::string& targetUID) { SdkManager::Instance()->setAndroidUid(targetUID, ""); }

Registrations& CloudSaveUtil::ChannelUidRegDic() {
    if (!channelUidRegDic) LoadChannelUidRegDic();
    return *channelUidRegDic;
}

// Missing or unreadable text ends in ClearCache, which also stores an empty map in its place.
void CloudSaveUtil::LoadChannelUidRegDic() {
    const std::string json = IsAddChannelUidData();
    try {
        if (const auto stored = json.empty() ? nullptr : JsonUtil::ParseJson<Registrations>(json)) {
            channelUidRegDic = *stored;
            return;
        }
    } catch (const std::exception&) { LogUtil::Log("ChannelUidData can't be read: " + json); }
    ClearCache();
}

void CloudSaveUtil::SaveChannelUidRegDic() { SetIsAddChannelUidData(JsonUtil::ToJson(ChannelUidRegDic())); }

void CloudSaveUtil::AddChannelUidData(const std::string& uid, bool isReg) {
    ChannelUidRegDic()[uid] = isReg;
    SaveChannelUidRegDic();
}

void CloudSaveUtil::ClearCache() {
    // The empty map must exist before saving: SaveChannelUidRegDic goes through ChannelUidRegDic,
    // which would otherwise load again and could come back here without end.
    channelUidRegDic.emplace();
    SaveChannelUidRegDic();
}

const SaveIdForms& CloudSaveUtil::DefineCloudSaveID() {
    if (!defineCloudSaveID) defineCloudSaveID = JsonUtil::LoadJson<SaveIdForms>(Files::Shipped("DefineCloudSaveID.json"));
    if (!defineCloudSaveID) throw std::runtime_error("DefineCloudSaveID.json is empty");
    return *defineCloudSaveID;
}

std::string CloudSaveUtil::GetDefineCloudSaveChannelId(const std::string& channelName) {
    for (const auto& [name, form] : DefineCloudSaveID())
        if (name == channelName) return form;
    LogError("Found not definded channel" + channelName);
    return "";
}

bool CloudSaveUtil::TryGetDefineCloudSaveChannelId(const std::string& saveLocalID, std::string& channelName,
                                                   std::string& defineCloudSaveId) {
    channelName = defineCloudSaveId = "";
    if (saveLocalID.empty()) return false;
    for (const auto& [name, form] : DefineCloudSaveID()) {
        const std::size_t at = saveLocalID.find(name);
        // The name must be followed by an underscore: "shop" fits "shop_42" but not "shopper_42".
        // When the name ends the id, compare meets an empty rest and simply reports a difference.
        if (at == std::string::npos || saveLocalID.compare(at + name.size(), 1, "_") != 0) continue;
        channelName = name;
        defineCloudSaveId = form;
        return true;
    }
    return false;
}
