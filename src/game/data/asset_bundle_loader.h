// Brings content in and out while the game runs, and leads from scene to scene. Its creation begins the game's start-up.
#pragma once

#include <set>

#include "game/foundation/util/singleton.h"
#include "protocol/err.h"

class AssetBundleLoader : public Singleton<AssetBundleLoader> {
public:
    static constexpr const char *Common = "common", *LevelCommon = "level-common", *LevelObjects = "level-objects", *Hall = "hall",
                                *Tutorial = "tutorial", *Sandbox = "sandbox", *Defence = "defence";
    static const std::vector<std::string> HallBundles;   // left behind when a battle begins
    static const std::vector<std::string> SceneBundles;  // read at the start

    // Names in any letter case. `completed` is called also when nothing could be read.
    Routine LoadBundle(std::string name, std::function<void()> completed = {});
    // The scene that was asked for last comes; one that is still being read when another is asked for doesn't.
    RoutineHandle LoadScene(const std::string& name);  // no handle for the scenes that are always there
    RoutineHandle LoadSceneBundle(const std::string& name, std::function<void()> completed = {});  // without going there
    Routine LoadSceneBundleAsync(std::string name, std::function<void()> completed = {});
    void UnLoadBundle(const std::string& name);
    void EnterBattle();
    void ExitBattle() {}
    void UnloadRooms();
    bool BundleLoaded(const std::string& name) const;
    bool IsBundleLoaded(const std::string& name) const { return Content::Loaded(name); }  // only in its own letter case
    const std::set<std::string>& loadedBundles() const { return loaded; }
    Routine Wait();
    static void UnloadCache() {}  // nothing to forget: content looks every name up where it lies now

    // The start-up (start_up.cpp). Creation sets everything going that may take its time; the splash waits for Init.
    using Answered = std::function<void(Err)>;
    inline static bool loadBundleSuccess = false, fetchGatewayServerSuccess = false, fetchNetSdkServerSuccess = false;
    inline static bool realnameChecked = false;  // the account server has been asked who plays
    inline static std::function<void()> afterFetchGatewayServerAction, afterFetchSdkServerAction;

    void WhenCreated() override;
    void WhenDestroyed() override;
    Routine Init();
    void AfterInit();
    void RequestNetworkTime();
    void RequestNetworkRegion();
    void RequestGatewayServerAddress(bool forceRequest);
    void RequestSdkServerAddress(bool forceRequest);
    void DealWithFileServer();
    void InitUtils();
    void HandleRealNameCheck();
    void RuquestRealName(const std::string& accountId, Answered callback = {});
    void RequesetMacRealName(Answered callback, bool ForeWriteValue);
    void ShowGuideRealName();
    Routine DownloadPromoteVideos();

private:
    Routine FetchGatewayServerAddress(bool forceRequest);
    Routine FetchSdkServerAddress(bool forceRequest);
    Routine WaitForRegion();
    bool isShowGuideRealName = false, netRegionFetched = false;

    Routine LoadingBundle(std::string name);
    Routine ReadSceneBundle(std::string bundle);
    Routine LoadSceneAsync(std::string name);

    std::set<std::string> loaded;
    std::set<std::string> loadingBundles, loadingScene;  // being read
    std::set<std::string> loadedSceneBundle;             // read whole, with all they need
    int scene_wishes = 0;
};
