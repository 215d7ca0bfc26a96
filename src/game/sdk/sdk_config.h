// What makes a build one channel's: two records that ship enciphered. Authors write them in content/channels/.
#pragma once

#include "game/foundation/content/channels.h"
#include "game/game.h"

enum class emSdkTag {
    VideoAd = 1,
    Interstitial = 2,
    LoginInTitle = 4,
    CloudSave = 8,
    UseTolvaAccount = 16,
    NeedLoadVideoAdAgain = 32,
    UseTolvaSdkServer = 64,
    ChoosePayChannel = 128,
};

struct SdkConfig {
    using Params = OrderedMap<std::string, std::string>;

    std::string channelName, channelId;
    Params appParams, bannerAdParams, splashAdParams, videoAdParams, interstitialAdParams;
    std::string packageName, statisticsId;
    std::string agentName;  // "Common" makes a CommonAgent
    emSdkTag tag{};
    std::string requestOrderUrl, queryOrderUrl, confirmOrderUrl, dataUrl, secretKey;
    std::string serviceInfo;
    std::string icon;  // this and the next two are for whoever builds for a phone
    int targetSdkVersion = 0;
    bool gradleBuild = false;

    void Trim();
    static Params TrimDic(const Params& params);
    emChannel Channel() const;  // by its name or its number; raises an error if there is no such channel
};

// Every channel's record, as the packer gathers them.
struct AllSdkConfigs {
    std::map<emChannel, SdkConfig> dicChannel2Config;

    void Add(SdkConfig config);  // raises an error for a channel that is unknown, or has its record already
};

struct ProjectConfig {
    std::string gameId, icon, splash;
    std::vector<std::string> unrepeatProductIds;
    std::string cloudSaveUrl, cloudLoadUrl, secret;
};

struct SdkConfigManager_RunTime {
    using AdParams = OrderedMap<std::string, SdkConfig::Params>;  // by the number of the advert's kind

    static void UseBuild(const std::string& name);  // a folder of content/channels/; forgets all that followed from another
    static bool HasBuild(const std::string& name);
    static SdkConfig& config();  // read at the first use; raises an error while it can't be
    static ProjectConfig& projConfig();
    static void LoadConfig();
    static void LoadProjectConfig();
    static std::string FilePath(const std::string& build);
    static std::string ProjectFilePath(const std::string& build);
    static std::string SaveConfig(SdkConfig config);  // for the packer: what the file holds
    static std::string SaveProjectConfig(const ProjectConfig& config);

    // Tell the bridge.
    static void SyncConfig();
    static void SyncProjectConfig();
    static void SyncServerAddress(const std::string& address);
    static void RefleshPellmarConfig(const std::string& channelName, const std::string& originChannelId, emSdkTag tag,
                                     const std::string& packageName, const AdParams& adParams);
};

struct SdkTagUtil {
    static bool HasTag(emSdkTag tag) { return (int(tag) & int(SdkConfigManager_RunTime::config().tag)) != 0; }
};

// Where the maker's server for orders and real names is.
struct SdkServerGetter {
    static void FetchSdkAddress(std::function<void(std::string)> onFetch, bool forceRequest);
    static std::string SdkAddress() { return Preferences::GetText("SdkServerAdress"); }
    static void SetSdkAddress(const std::string& address) { Preferences::SetText("SdkServerAdress", address); }
    static std::string SdkIp();
    static int SdkPort();  // 0 if the address has none
    static bool UseTolvaSdkServer() { return SdkTagUtil::HasTag(emSdkTag::UseTolvaSdkServer); }
};
