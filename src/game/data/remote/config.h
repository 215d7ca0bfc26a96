// Settings that the maker can change while the game is out: documents that name their own class.
#pragma once

#include "game/game.h"

struct IConfig : std::enable_shared_from_this<IConfig> {
    explicit IConfig(std::string className = {}) : configClassName(std::move(className)) {}
    virtual ~IConfig() = default;
    std::uint32_t CompareValue = 0;  // of several documents of a class the highest one is applied first
    std::string configClassName;
    bool IsForceOrAdd = false;      // it replaces the class's settings, or adds to them
    bool CanMerge = false;          // it also joins one that has replaced them already
    std::string MyLocalConfigPath;  // the server's folder it came from

    virtual void ForceConfig() {}
    virtual void AddConfig() {}
    virtual void MergeConfig() {}
    virtual bool TryUseConfig();               // answers whether it counts
    void SaveConfig(const std::string& path);  // as the server's folders hold it

    static void AddConfig(const std::string& path,
                          const std::string& MyLocalConfigPath);  // reads one; it counts from the next ApplyAllConfig on
    static void ClearConfigState();
    static void ApplyAllConfig();
};

// Finds out which of the file server's folders are meant for this installation, mirrors them, and applies what lies in them.
struct ConfigManager {
    // The document of a class that is in force; its own defaults until one arrives.
    template <class T> static std::shared_ptr<T> GetCurrectUseConfig() {
        std::shared_ptr<IConfig>& config = currectUseConfig[typeid(T)];
        if (!config) config = std::make_shared<T>();
        return std::static_pointer_cast<T>(config);
    }
    inline static std::unordered_map<std::type_index, std::shared_ptr<IConfig>> currectUseConfig;

    inline static std::string branch;
    inline static bool isUseBase = true;  // the pass goes through what holds for all versions
    inline static bool isOnlyFetchEmail = false;
    inline static bool FetcheConfigSuccess = false;
    inline static Event<void()> AfterConfig, AfterConfigAndSdkServer;  // the second once there is an order server, too

    static void UseLocalConfig();                       // what the last launch has kept
    static void FetchConfig(bool useBase = isUseBase);  // one after the other
    static void AfterFetchChannels();                   // the same, when the branch is known already

    static std::string Root();  // of the pass that runs, on the server and below LocalFileRoot
    static std::string LocalFileRoot();
    static std::string ChannelFolder();  // both without a "/" at their end
    static std::string BranchFolder();

private:
    struct Fetch {
        bool useBase, knowsBranch;
    };
    static void Begin();
    static void End();
    static void Mirror(const std::string& folder, void (*next)());
    static void FetchMaster();
    static void OnFetchChannels();
    static void FetchChannelFolder();
    static void SolveMyConfigs();
    static void SolveBranchConfigs();
    static void SolveAllConfigs();
    static void DealChannel(const std::string& file);
    static void AddConfigs(const std::string& folder);
    inline static std::vector<Fetch> fetches;  // the first one runs
};

// Which version of the game this is. Whoever adds a name that is saved, such as a hero, raises it: older games leave newer saves alone.
struct CurrentBundleVersion {
    std::string version = "2.2.1";
    int bundleVersionCode = 20250;
    static const CurrentBundleVersion& currentBundleVersion();
};

// What the title announces.
struct DynamicConfig {
    int broadcastVersion = 0;
    bool hasBroadcast = false;
    std::string broadcastTitle, broadcastMsg, broadcastUrl;
    bool hasImage = false, showHireRoom = false;

    static const DynamicConfig& config();
    static void SetConfig(const DynamicConfig& record);
    static void RequestConfigFromNet();
    static std::string ServerPath();
    static int BroadcastVersion() { return Preferences::GetInt("BroadcastVersion"); }  // the last one that the player has closed
    static void SetBroadcastVersion(int version) { Preferences::SetInt("BroadcastVersion", version); }
};
