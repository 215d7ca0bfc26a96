/*
 * Reads the two enciphered records of the chosen build, keeps each in memory from its first use
 * and passes their values on through Bridge. UseBuild has to come before the reads that should see
 * its build: it drops both records and what ChannelManager, CloudSaveUtil and PurchaseConfig keep,
 * and the next config() or projConfig() reads anew. Packing and reading share one key, so that
 * LoadConfig can read what SaveConfig returns. The order server's address is handled apart from
 * the records: it is fetched through LoginApi and split into host and port.
 */
#include "game/sdk/sdk_config.h"

#include "game/account/login_api.h"
#include "game/cloud/cloud_save_util.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/agents/pellmar_sdk.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases/catalogue.h"

namespace {

std::string chosen_build;
// Null until it is first needed, and null again after UseBuild. A reference from config() must not
// be kept beyond that, or beyond another LoadConfig, since the record is owned here.
std::shared_ptr<SdkConfig> sdk;
std::shared_ptr<ProjectConfig> project;

// The name from UseBuild goes first; until there is one, the channel in the build settings counts.
std::string Build() { return chosen_build.empty() ? BuildSettings::Text("channel") : chosen_build; }
// The files' key is itself kept enciphered and is worked out at each call. The packer's two Save
// methods use it as well, so files that were packed with another key can't be read any more.
std::string FileKey() { return CryptUtil::DecryptXor(BuildSettings::Key("sdk_config_key"), BuildSettings::Key("save_iv_key")); }

// Raises its error before the caller assigns anything, so a failed read leaves the record that was
// held before, or null, and the next use tries again.
template <class Record> std::shared_ptr<Record> Read(const std::string& file) {
    const std::optional<std::string> text = Files::Read(file);
    if (!text) throw std::runtime_error(file + " can't be read");
    return JsonUtil::ParseJson<Record>(CryptUtil::DecryptDES(*text, FileKey()));
}

void SyncConfigDic(const char* method, const SdkConfig::Params& params) {
    for (const auto& [key, value] : params) Bridge::Call(method, {key, value});
}

}  // namespace

// Keys that differ only in the spaces around them become one, and the later value wins.
SdkConfig::Params SdkConfig::TrimDic(const Params& params) {
    Params trimmed;
    for (const auto& [key, value] : params) trimmed[Trimmed(key)] = Trimmed(value);
    return trimmed;
}

// The lists are kept by hand: a new text or Params field that isn't put in one of them keeps its
// spaces.
void SdkConfig::Trim() {
    for (std::string* text : {&channelName, &channelId, &packageName, &statisticsId, &agentName, &requestOrderUrl, &queryOrderUrl,
                              &confirmOrderUrl, &dataUrl, &secretKey, &serviceInfo, &icon})
        *text = Trimmed(*text);
    for (Params* params : {&appParams, &bannerAdParams, &splashAdParams, &videoAdParams, &interstitialAdParams}) *params = TrimDic(*params);
}

// A whole number is turned into the channel directly; other text is looked up among the enum's
// names, and the error comes when that finds nothing.
emChannel SdkConfig::Channel() const {
    const std::optional<int> number = WholeNumber(channelName);
    const std::optional<emChannel> channel = number ? emChannel(*number) : ValueOf<emChannel>(channelName);
    if (!channel) throw std::runtime_error("There is no channel \"" + channelName + '"');
    return *channel;
}

// Trims first, because Channel() reads channelName and the record is stored as it is then.
// try_emplace never overwrites, so on a second record for a channel the first one stays and the
// error tells of the clash.
void AllSdkConfigs::Add(SdkConfig config) {
    config.Trim();
    if (!dicChannel2Config.try_emplace(config.Channel(), config).second)
        throw std::runtime_error("Another build is for the channel \"" + config.channelName + "\" already");
}

void SdkConfigManager_RunTime::UseBuild(const std::string& name) {
    chosen_build = name;
    sdk = nullptr, project = nullptr;
    ChannelManager::Forget();
    CloudSaveUtil::Forget();
    PurchaseConfig::Forget();
}
bool SdkConfigManager_RunTime::HasBuild(const std::string& name) { return Files::Exists(FilePath(name)); }

std::string SdkConfigManager_RunTime::FilePath(const std::string& build) { return Files::Shipped("channels/" + build + "/ulvo.bytes"); }
std::string SdkConfigManager_RunTime::ProjectFilePath(const std::string& build) {
    return Files::Shipped("channels/" + build + "/project_config.bytes");
}

SdkConfig& SdkConfigManager_RunTime::config() {
    if (!sdk) LoadConfig();
    return *sdk;
}
ProjectConfig& SdkConfigManager_RunTime::projConfig() {
    if (!project) LoadProjectConfig();
    return *project;
}
void SdkConfigManager_RunTime::LoadConfig() {
    sdk = Read<SdkConfig>(FilePath(Build()));
    // Only a debug run on the channel None goes on to change the tag. The bits are added to those
    // that the file gave: a tag of 8 (CloudSave) becomes 8 + 1 + 32 = 41. The change is in memory
    // alone.
    if (!Application::Given().debug || sdk->Channel() != emChannel::None) return;
    // The test store shows adverts.
    sdk->tag = emSdkTag(int(sdk->tag) | int(emSdkTag::VideoAd) | int(emSdkTag::NeedLoadVideoAdAgain));
}
void SdkConfigManager_RunTime::LoadProjectConfig() { project = Read<ProjectConfig>(ProjectFilePath(Build())); }

// The record comes by value, so trimming it leaves the caller's own as it was.
std::string SdkConfigManager_RunTime::SaveConfig(SdkConfig config) {
    config.Trim();
    return CryptUtil::EncryptDES(JsonUtil::ToJson(config), FileKey());
}
std::string SdkConfigManager_RunTime::SaveProjectConfig(const ProjectConfig& config) {
    return CryptUtil::EncryptDES(JsonUtil::ToJson(config), FileKey());
}

// The try spans the whole body, the read in config() included: an error is logged and doesn't
// reach the caller. What the bridge was told before the error stays told.
void SdkConfigManager_RunTime::SyncConfig() try {
    const SdkConfig& c = config();
    Bridge::Call("syncConfig", {c.channelName, c.channelId, c.packageName, c.statisticsId});
    SyncConfigDic("syncConfigPair", c.appParams);
    SyncConfigDic("syncBannerAdParams", c.bannerAdParams);
    SyncConfigDic("syncSplashAdParams", c.splashAdParams);
    SyncConfigDic("syncVideoAdParams", c.videoAdParams);
    SyncConfigDic("syncInterstitialAdParams", c.interstitialAdParams);
    Bridge::Call("syncUrl", {c.requestOrderUrl, c.queryOrderUrl, c.confirmOrderUrl, c.dataUrl, c.secretKey});
    Bridge::Call("syncServiceInfo", {c.serviceInfo});
} catch (const std::exception& error) { LogError(std::string("Sync SdkConfig Error!") + error.what()); }

void SdkConfigManager_RunTime::SyncProjectConfig() try {
    for (const std::string& id : projConfig().unrepeatProductIds) Bridge::Call("SyncUnrepeatProduct", {id});
    Bridge::Call("SyncGameId", {projConfig().gameId});
} catch (const std::exception& error) { LogError(std::string("Sync ProjectConfig Error!") + error.what()); }

// Tells the bridge other order addresses, while the record keeps its own. A later SyncConfig
// therefore sends the record's addresses again, so this has to come after it to last.
void SdkConfigManager_RunTime::SyncServerAddress(const std::string& address) {
    Bridge::Call("syncUrl", {address + "/pre_buy_request", address + "/query_order", address + "/confirm_order", address + "/other_data",
                             config().secretKey});
}

// Overwrites parts of the loaded record with what the store's SDK reports, then tells the bridge
// everything again. The changes last until the record is read anew.
void SdkConfigManager_RunTime::RefleshPellmarConfig(const std::string& channelName, const std::string& originChannelId, emSdkTag tag,
                                                    const std::string& packageName, const AdParams& adParams) {
    if (LogUtil::Detailed())
        Log(Format("RefleshPellmarConfig,{0},{1},{2},{3},{4}",
                   {channelName, originChannelId, std::to_string(int(tag)), packageName, std::to_string(adParams.size())}));
    SdkConfig& c = config();
    c.channelName = channelName, c.packageName = packageName, c.tag = tag, c.channelId = originChannelId;
    using PellmarSDK::PL_AdType;
    // Points into the loaded record, so that the loop below writes straight to its fields.
    const std::map<PL_AdType, SdkConfig::Params*> by_kind = {{PL_AdType::Splash, &c.splashAdParams},
                                                             {PL_AdType::Banner, &c.bannerAdParams},
                                                             {PL_AdType::Interstitial, &c.interstitialAdParams},
                                                             {PL_AdType::Video, &c.videoAdParams}};
    for (const auto& [number, params] : adParams) {
        // The keys have to be numbers as text: std::stoi raises an error for others, and
        // SyncConfig is then not reached.
        const auto kind = PL_AdType(std::stoi(number));
        if (kind == PL_AdType::Origin) LogError("Found unKnown ad type");
        // Origin has no entry in by_kind, so it is logged above and then skipped here like any
        // other kind without one.
        if (!by_kind.contains(kind)) {
            Log("targetAdParams is null");
            continue;
        }
        // Merges: a key that is there already gets the new value, and keys that aren't named in
        // adParams keep theirs.
        for (const auto& [key, value] : params) (*by_kind.at(kind))[key] = value;
    }
    SyncConfig();
}

// An empty onFetch is replaced by one that does nothing, so that it can be called without a check.
// With a stored address, a server and no forceRequest, onFetch runs before this returns.
void SdkServerGetter::FetchSdkAddress(std::function<void(std::string)> onFetch, bool forceRequest) {
    if (!onFetch) onFetch = [](const std::string&) {};
    if (!forceRequest && !SdkAddress().empty() && LoginApi::HasServer()) return onFetch(SdkAddress());
    LoginApi::Inst()->FetchServerAddress(std::move(onFetch), LoginApi::ServerType::sdk);
}

// The scheme has to go first, or its colon would be taken for the port's when there is no port.
// "host:80" gives "host"; without a colon rfind returns npos, and substr keeps the whole text.
std::string SdkServerGetter::SdkIp() {
    std::string address = SdkAddress();
    for (const std::string scheme : {"http://", "https://"})
        if (address.starts_with(scheme)) address.erase(0, scheme.size());
    address = address.substr(0, address.rfind(':'));
    Log("SdkIp:" + address);
    return address;
}

// Takes what follows the last colon, or the whole text if there is none. What isn't a whole number
// from 1 to 65535 counts as no port: "host:8080" gives 8080, "host:70000" gives 0.
int SdkServerGetter::SdkPort() {
    const int number = WholeNumber(SdkAddress().substr(SdkAddress().rfind(':') + 1)).value_or(0);
    const int port = number > 0 && number < 65536 ? number : 0;
    Log("SdkPort:" + std::to_string(port));
    return port;
}

// Each value is a bit of its own, so one tag holds several: 9 is VideoAd (1) with CloudSave (8).
ENUM(emSdkTag) {
    FLAG_VALUES(VideoAd, Interstitial, LoginInTitle, CloudSave, UseTolvaAccount, NeedLoadVideoAdAgain, UseTolvaSdkServer, ChoosePayChannel);
}
RECORD(SdkConfig) {
    FIELDS(channelName, channelId, appParams, bannerAdParams, splashAdParams, videoAdParams, interstitialAdParams, packageName);
    FIELDS(statisticsId, agentName, tag, requestOrderUrl, queryOrderUrl, confirmOrderUrl, dataUrl, secretKey, serviceInfo, icon);
    FIELDS(targetSdkVersion, gradleBuild);
}
RECORD(ProjectConfig) { FIELDS(gameId, icon, splash, unrepeatProductIds, cloudSaveUrl, cloudLoadUrl, secret); }
