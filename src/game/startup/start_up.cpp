/*
 * Brings up the AssetBundleLoader in two strands. WhenCreated settles the configuration and asks
 * for network time, region and the gateway's address; Init loads the bundles and then lets
 * AfterInit ask for the SDK server's address. The answers come later in callbacks, which create
 * the servers in LoginApi, set the success flags and run the actions that wait for them. The real
 * name check hangs on ConfigManager::AfterConfigAndSdkServer, which the SDK server's answer fires
 * if the config is already there.
 */
#include <cstring>

#include "game/account/limits/play_time.h"
#include "game/account/limits/privacy.h"
#include "game/account/login_api.h"
#include "game/account/net_time.h"
#include "game/account/real_name.h"
#include "game/account/server_addresses.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/remote/config.h"
#include "game/data/remote/server_files.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/bugly_util.h"
#include "game/foundation/util/guarded.h"
#include "game/foundation/util/log_util.h"
#include "game/foundation/util/loom.h"
#include "game/modes/factors/static_custom_factor_manager.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/promotion.h"
#include "game/sdk/sdk_config.h"
#include "game/windows/canvas_root.h"

namespace {

std::string WithoutScheme(std::string address) {
    for (const char* scheme : {"https://", "http://"})
        if (address.starts_with(scheme)) address.erase(0, std::strlen(scheme));
    return address;
}

}  // namespace

// Nothing of one service may keep the others, or the game, from starting.
void AssetBundleLoader::WhenCreated() {
    // The log comes first, since later steps in this method already write to it.
    LogUtil::Init(PromotionConst::isDebugBuild);
    ChannelConfig::ConfirmChannelName();
    Content::Open();
    PrivacyPolicyUtil::HandleDefaultPrivacyConfig();
    RealNameUtil::HandleDefaultRealNameConfig();
    Guarded("UseLocalConfig", [] { ConfigManager::UseLocalConfig(); });
    RequestNetworkTime();
    RequestNetworkRegion();
    const bool after_login = RealNameUtil::config()->checkRealnamAfterlogin;
    if (ChannelConfig::NeedCheckRealName()) {
        if (after_login) {
            LogUtil::Log("Real names are checked after the channel's login");
            RealNameUtil::AddAfterChannelLoginCheckRealNameAndCountingTime();
        } else {
            LogUtil::Log("Real names are checked by the game's own accounts");
            // Added before any request for the SDK server goes out from Init, so the answer that
            // fires the event finds this handler in place.
            ConfigManager::AfterConfigAndSdkServer.Add(this, &AssetBundleLoader::HandleRealNameCheck);
        }
    }
    StartRoutine(FetchGatewayServerAddress(true));
    // Where real names are checked after the channel's login, time is not counted from here.
    if (!after_login) GameTimeCounter::StartCounting(this);
    InitUtils();
    Loom::Initialize();
    // The international release fetches its config without waiting for the gateway. Other channels
    // first come to DealWithFileServer in the gateway's answer.
    if (ChannelConfig::IntlRelease()) Guarded("DealWithFileServer", [this] { DealWithFileServer(); });
}

void AssetBundleLoader::WhenDestroyed() { StaticCustomFactorManager::Clear(); }

void AssetBundleLoader::InitUtils() { StaticCustomFactorManager::Init(); }
void AssetBundleLoader::RequestNetworkTime() { NetTime::UpdateNetTime(this); }

void AssetBundleLoader::RequestNetworkRegion() {
    // The answer may arrive when the loader is already gone, so the reference is tested before the
    // flag is set.
    NetRegion::Init(this, [self = Ref<AssetBundleLoader>(this)] {
        if (self) self->netRegionFetched = true;
    });
    StartRoutine(WaitForRegion());
}

Routine AssetBundleLoader::WaitForRegion() {
    // The first look is immediate and the last comes after 19 seconds. If the region has not
    // arrived by then, the routine ends without calling GetRegion.
    for (int look = 0; look < 20; ++look) {
        if (netRegionFetched) {
            NetRegion::GetRegion();
            co_return;
        }
        co_await Seconds{1};
    }
}

void AssetBundleLoader::RequestGatewayServerAddress(bool forceRequest) { StartRoutine(FetchGatewayServerAddress(forceRequest)); }

Routine AssetBundleLoader::FetchGatewayServerAddress(bool forceRequest) {
    co_await RealSeconds{.2f};
    const std::function<void(std::string)> take = [self = Ref<AssetBundleLoader>(this), forceRequest](std::string address) {
        if (!self) return;
        address = WithoutScheme(address);
        if (LogUtil::Detailed()) Log("FetchGatewayServerAddress:" + address);
        const auto place = HostAndPort(address);
        // An unusable address ends here, before anything is stored: the old address, the success
        // flag and the waiting action stay untouched.
        if (!place) return LogUtil::LogError("The gateway's address is no host and port");
        // Without forceRequest an address that is already stored is kept, yet the server below is
        // created from the fresh answer in either case.
        if (forceRequest || GatewayServerGetter::GatewayAddress().empty()) GatewayServerGetter::SetGatewayAddress(address);
        LoginApi::Inst()->CreateGatewayServer(place->host, place->port);
        fetchGatewayServerSuccess = true;
        // Runs after the server is created and the flag is set, so the action can rely on both.
        if (afterFetchGatewayServerAction) afterFetchGatewayServerAction();
        Guarded("DealWithFileServer", [&] { self->DealWithFileServer(); });
    };
    GatewayServerGetter::FetchGatewayAddress(take, forceRequest);
}

void AssetBundleLoader::DealWithFileServer() {
    ConfigManager::FetchConfig(true);
    if (ChannelConfig::IntlRelease()) return;
    // An exception from asking for the log setting is reported and goes no further; the config
    // requested above is not affected.
    try {
        StartRoutine(LogUtil::GetIsShowLog(PromotionConst::FileServer(), CloudSaveUtil::mac()));
    } catch (const std::exception& error) {
        BuglyUtil::ReportException("InitDynamicLog", error.what());
        LogError(error.what());
    }
}

Routine AssetBundleLoader::Init() {
    const double began = Time::Real();
    // One bundle after another: each load is awaited before the next begins, and loadBundleSuccess
    // is set only after the last await has returned.
    for (const char* bundle : {Common, LevelCommon, Hall}) co_await LoadBundle(bundle);
    for (const std::string& scene : SceneBundles) co_await LoadSceneBundleAsync(scene);
    Log("Bundle Inited:" + std::to_string(Time::Real() - began) + "s");
    loadBundleSuccess = true;
    LogUtil::LogFormat("PrivacyPolicyUtil.NeedShowPrivacyPolicy:{0},PrivacyPolicyUtil.HasAgreePrivacyPolicy:{1}",
                       {BoolText(PrivacyPolicyUtil::NeedShowPrivacyPolicy()), BoolText(PrivacyPolicyUtil::HasAgreePrivacyPolicy())});
    // Nothing waits for the player's answer to this window; AfterInit follows at once.
    if (PrivacyPolicyUtil::NeedShowPrivacyPolicy()) UICanvasRoot::Inst()->ShowPrivacyPolicy();
    AfterInit();
}

// The form needs the places {0} to {2}: the kind of guide as a number, whether the bundles are
// loaded, and whether getRealName is set.
static void LogGuide(std::string_view form) {
    LogUtil::LogFormat(form, {std::to_string(int(RealNameUtil::showType)), BoolText(AssetBundleLoader::loadBundleSuccess),
                              BoolText(RealNameUtil::getRealName)});
}

void AssetBundleLoader::AfterInit() {
    RequestSdkServerAddress(true);
    if (!ChannelConfig::GooglePlay() && !ChannelConfig::TapTap() && !ChannelConfig::IntlRelease()) {
        LogUtil::Log("ShowGuideRealnameWindow");
        // This channel opens the window only if getRealName is already set, and through
        // ShowGuideRealName, which opens it once. The remaining channels go by NeedShowWarm.
        if (ChannelConfig::Brightline()) {
            LogUtil::Log("TryShowGuideRealnameWindow");
            LogGuide("AfterBundleInit {0} ,{1},{2}");
            if (RealNameUtil::getRealName) ShowGuideRealName();
        } else if (RealNameUtil::NeedShowWarm())
            UICanvasRoot::Inst()->ShowGuideRealnameWindow(RealNameGuide::Other);
    }
    LanguageUtil::InitRTL();
}

void AssetBundleLoader::RequestSdkServerAddress(bool forceRequest) {
    LogUtil::Log("-RequestSdkServerAddresss-");
    StartRoutine(FetchSdkServerAddress(forceRequest));
}

Routine AssetBundleLoader::FetchSdkServerAddress(bool forceRequest) {
    co_await RealSeconds{.2f};
    // The callback holds no reference to the loader. The flags and actions it touches are static,
    // so it also works if the loader is gone when the answer comes.
    const std::function<void(std::string)> take = [forceRequest](std::string address) {
        if (LogUtil::Detailed()) Log("FetchSdkServerAddress:" + address);
        if (forceRequest || SdkServerGetter::SdkAddress().empty()) SdkServerGetter::SetSdkAddress(address);
        // Host and port are read back from SdkServerGetter and not from the answer. Without
        // forceRequest a stored address therefore wins, unlike with the gateway. An empty host or
        // port 0 creates no server and leaves the flag as it was.
        if (const std::string host = SdkServerGetter::SdkIp(); !host.empty() && SdkServerGetter::SdkPort() != 0) {
            LoginApi::Inst()->CreateSdkServer(host, SdkServerGetter::SdkPort());
            fetchNetSdkServerSuccess = true;
            // If the config has not come yet, the event is not fired from here.
            if (ConfigManager::FetcheConfigSuccess) ConfigManager::AfterConfigAndSdkServer();
            if (afterFetchSdkServerAction) afterFetchSdkServerAction();
        }
        // Gets the address just as it was answered, even if no server could be made above.
        SdkConfigManager_RunTime::SyncServerAddress(address);
    };
    SdkServerGetter::FetchSdkAddress(take, forceRequest);
}

void AssetBundleLoader::ShowGuideRealName() {
    if (isShowGuideRealName) return;
    isShowGuideRealName = true;
    LogGuide("ShowGuideRealName {0} ,{1},{2}");
    UICanvasRoot::Inst()->ShowGuideRealnameWindow(RealNameUtil::showType);
}

void AssetBundleLoader::HandleRealNameCheck() {
    if (realnameChecked || !ChannelConfig::NeedCheckRealName()) return;
    std::int64_t birthday = 0;
    const bool known = RealNameUtil::TryGetBirthdayTicks(birthday);
    LogUtil::Log(std::string("This account's age is ") + (known ? "known: " + std::to_string(RealNameUtil::Age()) : "unknown"));
    // An unknown age or one of up to 17 is asked for at the server; a known 18 or more needs no
    // request. Age() counts only when the birthday is known, hence the order of the two tests.
    if (!known || RealNameUtil::Age() <= 17) RuquestRealName(CloudSaveUtil::mac());
}

// Asks the login server for the account's real name and stores a successful answer. The callback
// runs only when that server answers: both early returns leave it uncalled.
void AssetBundleLoader::RuquestRealName(const std::string& accountId, Answered callback) {
    if (!ChannelConfig::NeedCheckRealName()) return;
    if (RealNameUtil::config()->checkRealnamAfterlogin) return RealNameUtil::RequestChannelRealNameData();
    LoginApi::Inst()->GetRealNameInfo(
        accountId, [accountId, callback](Err result, std::int64_t birthday, int changes, std::uint32_t identity, std::string name) {
            LogUtil::Log("RuquestRealName " + accountId + " " + NameOf(result));
            // Set for every result, failures included, so HandleRealNameCheck does not ask again
            // once an answer has come.
            realnameChecked = true;
            if (result == Err::Not_found) {
                // The device may have learnt it from an account.
                if (!RealNameUtil::IsRegistered()) UICanvasRoot::Inst()->ShowRealnameWindow(false);
                if (ChannelConfig::NeedAntiAddition()) LoginApi::Inst()->GetPlayedTime(CloudSaveUtil::mac(), RealNameUtil::MergePlayedTime);
            } else if (result == Err::Success) {
                RealNameUtil::SetBirthdayTicks(birthday);
                RealNameUtil::SetPersonName(name);
                RealNameUtil::SetPersonID(RealNameUtil::AccountId(), identity);
                RealNameUtil::SetRealNameChangeCount(changes);
            }
            if (callback) callback(result);
        });
}

// Asks by the device's id and keeps the answer under "local", apart from the record that
// RuquestRealName fills. It leaves realnameChecked alone, so it does not count as the account's
// check.
void AssetBundleLoader::RequesetMacRealName(Answered callback, bool ForeWriteValue) {
    if (!ChannelConfig::NeedCheckRealName() || RealNameUtil::config()->checkRealnamAfterlogin) return;
    const std::string device = CloudSaveUtil::mac();
    LoginApi::Inst()->GetRealNameInfo(
        device, [=](Err result, std::int64_t birthday, int changes, std::uint32_t identity, std::string name) {
            LogUtil::Log("RequesetMacRealName " + device + " " + NameOf(result));
            if (result == Err::Success) {
                // Whoever is younger than the server says keeps the stricter record.
                std::int64_t known = 0;
                // Without a local birthday the second half is false, and then only ForeWriteValue
                // gets the answer written.
                const bool write = ForeWriteValue || (RealNameUtil::TryGetBirthdayTicks(known, "local") && birthday < known);
                LogUtil::LogFormat("RequesetMacRealName writeValue:{0}", {BoolText(write)});
                if (write) {
                    RealNameUtil::SetBirthdayTicks(birthday, "local");
                    RealNameUtil::SetPersonName(name, "local");
                    RealNameUtil::SetPersonID("local", identity);
                    SettingData::data().SetRealNameChangeCount("local", std::uint8_t(changes));
                    SettingData::Save();
                }
            }
            if (callback) callback(result);
        });
}

Routine AssetBundleLoader::DownloadPromoteVideos() {
    // Up to 120 looks, half a second apart, make about 60 seconds of real time. The loop ends on
    // success as well as on timeout, so IsDone is tested once more before the list is used.
    for (int look = 0; look < 120 && !SvrFileASync::Promotion().IsDone; ++look) co_await RealSeconds{.5f};
    if (!SvrFileASync::Promotion().IsDone) co_return;
    for (const PromotionInfo& info : PromotionInfo::infos()) VideoDownloader::DownVideos(info.gameId, info.adUrl, this);
}
