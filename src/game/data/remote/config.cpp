/*
 * Fetches setting documents from the file server, collects them by class and applies them
 * together. A fetch is a chain of callbacks: the channel lists give the branch, then the channel's
 * folder and the branch's folder are mirrored and read, first for all versions and then for this
 * one. Documents wait in allLoadConfigs until ApplyAllConfig, which lets TryUseConfig replace,
 * merge or add. Fetches queue up and share branch and isUseBase, so only the first entry may run,
 * and End must close it before the next begins.
 */
#include "game/data/remote/config.h"

#include <nlohmann/json.hpp>

#include "game/data/asset_bundle_loader.h"
#include "game/data/remote/server_files.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/dict_serialize_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/promotion.h"

namespace {

using Document = std::shared_ptr<IConfig>;

// By class, in the order in which their first document came.
OrderedMap<std::type_index, std::vector<Document>> allLoadConfigs;
// What was in force before ClearConfigState. ApplyAllConfig puts back the classes for which the
// new round brought nothing.
std::unordered_map<std::type_index, Document> oldConfigs;
std::unordered_map<std::type_index, bool> configForceOrAdd;  // one has replaced the class's settings

std::type_index KindOf(const Document& document) {
    const IConfig& config = *document;
    // Through a reference to a polymorphic type, typeid gives the actual class, such as
    // EmailConfig, and not IConfig.
    return typeid(config);
}

// "NewDynamicConfig.EmailConfig" names the record EmailConfig; only settings can be made this way.
Document Read(const std::string& text) {
    Data data = JsonUtil::ParseData(text);
    if (!data.is_object() || !data.contains("configClassName")) throw std::runtime_error("it names no class");
    const std::string name = data["configClassName"].get<std::string>();
    // A name without a dot works too: rfind gives npos, npos + 1 wraps round to 0, and the whole
    // name is kept.
    data["$type"] = name.substr(name.rfind('.') + 1);
    return FromData<Document>(data);
}

void Tell(const char* form, const Document& document) {
    LogUtil::LogFormat(form, {document->MyLocalConfigPath, std::to_string(document->CompareValue), document->configClassName,
                              document->IsForceOrAdd ? "强制" : "补充", document->CanMerge ? "可" : "不可"});
}

void Apply(const char* form, const Document& document) {
    Tell(form, document);
    // A document that throws is logged and dropped here, so the others still get their turn.
    try {
        document->TryUseConfig();
    } catch (const std::exception& error) { LogUtil::LogError(document->configClassName + " can't be applied: " + error.what()); }
}

}  // namespace

void IConfig::AddConfig(const std::string& path, const std::string& MyLocalConfigPath) {
    if (!FileUtil::Exists(path)) return LogUtil::LogError("Path not exist：" + path);
    try {
        const std::string text = FileUtil::ReadFile(path);
        LogUtil::Log("path data: " + MyLocalConfigPath + ",data:" + std::to_string(text.size()));
        const Document document = Read(text);
        document->MyLocalConfigPath = MyLocalConfigPath;
        // Only collected here. The order of arrival matters later, when two documents of a class
        // have the same CompareValue.
        allLoadConfigs[KindOf(document)].push_back(document);
    } catch (const std::exception& error) { LogUtil::LogError(path + ": " + error.what()); }
}

void IConfig::ClearConfigState() {
    oldConfigs = std::move(ConfigManager::currectUseConfig);
    // A map that was moved from has no guaranteed content, so it is emptied explicitly.
    ConfigManager::currectUseConfig.clear();
    configForceOrAdd.clear();
    LogUtil::Log("ClearConfigState");
}

void IConfig::ApplyAllConfig() {
    // Taken out before anything is applied, so the collection is empty for the next round and no
    // document is applied twice.
    const auto loaded = std::move(allLoadConfigs);
    allLoadConfigs = {};
    std::vector<std::vector<Document>> rest;
    for (const auto& [kind, documents] : loaded) {
        // Of equals the one that came first.
        const auto top = std::max_element(documents.begin(), documents.end(),
                                          [](const Document& a, const Document& b) { return a->CompareValue < b->CompareValue; });
        Apply("尝试使用优先级更高的配置：路径{0}，优先级为{1}，配置名为{2},{3}配置,{4}合并", *top);
        rest.push_back(documents);
        // The iterator belongs to the original list, so its index is used on the copy. With values
        // 3, 7, 7 the first 7, at index 1, is applied and removed, and 3 and 7 remain for the
        // second pass.
        rest.back().erase(rest.back().begin() + (top - documents.begin()));
    }
    for (const std::vector<Document>& documents : rest)
        for (const Document& document : documents) {
            // The lower documents come after the top ones of all classes. Those that add or can
            // merge are tried; one that could only replace is just logged.
            if (!document->IsForceOrAdd)
                Apply("尝试使用优先级较低的补充配置：路径{0}，优先级为{1}，配置名为{2},{3}配置,{4}合并", document);
            else if (document->CanMerge)
                Apply("尝试使用优先级较低的合并或强制配置：路径{0}，优先级为{1}，配置名为{2},{3}配置,{4}合并", document);
            else
                Tell("不能使用优先级较低的强制配置：路径{0}，优先级为{1}，配置名为{2},{3}配置,{4}合并", document);
        }
    // The emplace succeeds only for a class that has no entry yet, so new settings are not
    // overwritten by old ones. Without a ClearConfigState before, oldConfigs is empty and nothing
    // is put back.
    for (const auto& [kind, document] : oldConfigs)
        if (ConfigManager::currectUseConfig.emplace(kind, document).second && document)
            LogUtil::Log("补回原来的配置 " + document->configClassName);
    oldConfigs.clear();
}

// Answers false only for a replacing document that can't merge and comes after another has
// replaced the class's settings. A document that merely adds is not stored in currectUseConfig.
bool IConfig::TryUseConfig() {
    const std::type_index kind = typeid(*this);
    const auto say = [&](const char* form) { LogUtil::LogFormat(form, {MyLocalConfigPath, configClassName}); };
    if (!IsForceOrAdd) {
        AddConfig();
        say("补充生效:路径为{0}的{1}配置");
    } else if (!configForceOrAdd[kind]) {
        ForceConfig();
        // Set after ForceConfig has returned: if that throws, the class doesn't count as replaced
        // and a later document can still do it.
        configForceOrAdd[kind] = true;
        // This needs the document to be owned by a shared_ptr, as those from Read are; otherwise
        // shared_from_this throws.
        ConfigManager::currectUseConfig[kind] = shared_from_this();
        say("强制生效:路径为{0}的{1}配置");
    } else if (CanMerge) {
        MergeConfig();
        say("合并生效:路径为{0}的{1}配置");
    } else {
        LogUtil::LogFormat("当前配置{0}无法merge", {configClassName});
        return false;
    }
    return true;
}

std::string ConfigManager::LocalFileRoot() { return FileUtil::InternalPersistentPath() + "/"; }
// The base pass has a fixed folder. The other uses the version saved by the last fetch, so a
// launch can find what that fetch stored, and falls back to the game's own version.
std::string ConfigManager::Root() {
    const std::string version = Preferences::GetText("LastConfigVersion");
    return "VersionConfigs/" + (isUseBase         ? "BaseConfig"
                                : version.empty() ? CurrentBundleVersion::currentBundleVersion().version
                                                  : version);
}
std::string ConfigManager::ChannelFolder() { return Root() + "/" + branch + "/" + ChannelConfig::GetChannelName(); }
// With branch "abc" in the base pass this gives "VersionConfigs/BaseConfig/abc/abc_Branch".
std::string ConfigManager::BranchFolder() { return Root() + "/" + branch + "/" + branch + "_Branch"; }

void ConfigManager::AddConfigs(const std::string& folder) {
    int count = 0;
    for (const std::string& file : Files::List(LocalFileRoot() + folder)) {
        if (!file.ends_with(".json") || (isOnlyFetchEmail && !file.ends_with("EmailConfig.json"))) continue;
        IConfig::AddConfig(LocalFileRoot() + folder + "/" + file, folder);
        ++count;
    }
    if (LogUtil::Detailed()) LogUtil::Log("SolveMyConfigs" + std::to_string(count));
}

void ConfigManager::UseLocalConfig() {
    const std::string last = Preferences::GetText("LastConfigBranch");
    if (!PlainName(last)) return LogUtil::Log("no local branch");
    LogUtil::Log("start use local branch" + last);
    branch = last;
    // The same order as in a fetch: base before version, channel before branch. Among equal
    // CompareValues the earlier one is applied first.
    for (const bool base : {true, false}) {
        isUseBase = base;
        AddConfigs(ChannelFolder());
        AddConfigs(BranchFolder());
    }
    // The loop leaves this false. FetchConfig takes its default from it, so a call without an
    // argument starts with the base pass.
    isUseBase = true;
    IConfig::ApplyAllConfig();
    LogUtil::Log("end use local branch" + branch);
}

// --- Fetching: one whole fetch after the other, each a chain of steps on the main thread ---

void ConfigManager::FetchConfig(bool useBase) {
    fetches.push_back({useBase, false});
    // The running fetch stays at the front until End, so a size above 1 means that this one has to
    // wait.
    if (fetches.size() == 1) Begin();
}
void ConfigManager::AfterFetchChannels() {
    fetches.push_back({isUseBase, true});
    if (fetches.size() == 1) Begin();
}
void ConfigManager::Begin() {
    isUseBase = fetches.front().useBase;
    if (fetches.front().knowsBranch)
        FetchChannelFolder();
    else
        FetchMaster();
}
void ConfigManager::End() {
    fetches.erase(fetches.begin());
    if (!fetches.empty()) Begin();
}

// Each step of a fetch goes through here: the folder is refreshed to the same path below
// LocalFileRoot, then the next step runs, or End if that can't be done.
void ConfigManager::Mirror(const std::string& folder, void (*next)()) {
    SvrFileASync& files = SvrFileASync::NewConfig();
    files.IsDeleteLocalFiles = true;
    files.Refresh(
        folder + "/", LocalFileRoot(),
        [next] {
            // A step that throws must still reach End. Otherwise its entry would stay at the front
            // and no later fetch would start.
            try {
                next();
            } catch (const std::exception& error) {
                LogUtil::LogError(std::string("The settings can't be fetched: ") + error.what());
                End();
            }
        },
        End);
}

void ConfigManager::FetchMaster() {
    // Saved before Root is asked, so the version pass goes to this game's folder and not to that
    // of an older launch.
    Preferences::SetText("LastConfigVersion", CurrentBundleVersion::currentBundleVersion().version);
    Mirror(Root() + "/Master", OnFetchChannels);
}

// Sets branch to the first one in the list that contains this channel. If the file is absent or
// can't be read, or no entry matches, branch stays as it was.
void ConfigManager::DealChannel(const std::string& file) {
    using Branches = OrderedMap<std::string, std::vector<std::string>>;
    const std::string path = LocalFileRoot() + Root() + "/Master/" + file;
    if (!FileUtil::Exists(path)) return;
    const auto branches = JsonUtil::LoadJsonWithCrypt<Branches>(path, BuildSettings::Key("channel_list_password"));
    if (!branches) return;
    for (const auto& [name, channels] : *branches)
        if (std::find(channels.begin(), channels.end(), ChannelConfig::GetChannelName()) != channels.end()) {
            if (PlainName(name))
                branch = name;
            else
                LogUtil::LogWarning("The list of channels names a branch that is no folder");
            // Also reached when the name was refused. Then branch is still empty, and
            // OnFetchChannels turns to the spare list.
            return;
        }
}

void ConfigManager::OnFetchChannels() {
    // Emptied first, or the branch of an earlier pass would survive lists that no longer name this
    // channel.
    branch.clear();
    DealChannel("Channels.json");
    if (branch.empty()) DealChannel("SpareChannels.json");
    FetchChannelFolder();
}

void ConfigManager::FetchChannelFolder() {
    if (!PlainName(branch)) {
        LogUtil::Log("found no branch" + ChannelConfig::GetChannelName());
        // Stops before SolveAllConfigs, so the settings in force stay as they are.
        return End();
    }
    // UseLocalConfig reads this at a later launch to find the folders without the server.
    Preferences::SetText("LastConfigBranch", branch);
    Mirror(ChannelFolder(), SolveMyConfigs);
}

void ConfigManager::SolveMyConfigs() {
    AddConfigs(ChannelFolder());
    Mirror(BranchFolder(), SolveBranchConfigs);
}

void ConfigManager::SolveBranchConfigs() {
    AddConfigs(BranchFolder());
    LogUtil::LogFormat("SolveBranchConfigs {0}", {isUseBase ? "True" : "False"});
    if (isUseBase) {  // then what holds for this version
        isUseBase = false;
        // The version has a channel list of its own, so the branch is looked up anew, even if the
        // fetch began with a known one.
        return FetchMaster();
    }
    SolveAllConfigs();
}

void ConfigManager::SolveAllConfigs() {
    // Must come before ApplyAllConfig: it clears the marks of replaced classes, without which new
    // replacing documents would be merged or refused.
    IConfig::ClearConfigState();
    IConfig::ApplyAllConfig();
    FetcheConfigSuccess = true;
    AfterConfig();
    if (AssetBundleLoader::fetchNetSdkServerSuccess) AfterConfigAndSdkServer();
    // Comes last, because it may begin the next fetch at once, which changes isUseBase.
    End();
}

// --- Small records ---

const CurrentBundleVersion& CurrentBundleVersion::currentBundleVersion() {
    // Read once, at the first call. If the file is absent or unreadable, the defaults in the
    // header hold.
    static const CurrentBundleVersion version = [] {
        try {
            if (const auto text = Files::Read(Files::Shipped("bundleVersionData.txt")))
                if (const auto read = JsonUtil::ParseJson<CurrentBundleVersion>(*text)) return *read;
        } catch (const std::exception& error) { LogUtil::LogError(error.what()); }
        return CurrentBundleVersion();
    }();
    return version;
}

static std::optional<DynamicConfig> broadcast;

const DynamicConfig& DynamicConfig::config() {
    if (!broadcast) {
        // Filled with defaults before the file is tried, so a failure leaves a usable record and
        // the file isn't read at each call. Later changes come through SetConfig.
        broadcast.emplace();
        const std::string path = ConfigManager::LocalFileRoot() + ServerPath() + "/dynamic_config.json";
        try {
            if (FileUtil::Exists(path))
                if (const auto read = FileUtil::ReadObject<DynamicConfig>(path)) broadcast = *read;
        } catch (const std::exception& error) { LogUtil::LogError(error.what()); }
    }
    return *broadcast;
}
void DynamicConfig::SetConfig(const DynamicConfig& record) { broadcast = record; }
std::string DynamicConfig::ServerPath() { return "dynamic_config/Brightline/" + ChannelConfig::GetChannelName(); }
void DynamicConfig::RequestConfigFromNet() { SvrFileASync::Config().Refresh(ServerPath() + "/", ConfigManager::LocalFileRoot()); }

void IConfig::SaveConfig(const std::string& path) {
    Data data = ToData(shared_from_this());
    // Read builds "$type" anew from configClassName, so that field must be filled for the saved
    // document to be readable again.
    data.erase("$type");
    FileUtil::WriteFile(path, data.dump());
}

RECORD(IConfig) { FIELDS(CompareValue, configClassName, IsForceOrAdd, CanMerge, MyLocalConfigPath); }
RECORD(CurrentBundleVersion) { FIELDS(version, bundleVersionCode); }
RECORD(DynamicConfig) { FIELDS(broadcastVersion, hasBroadcast, broadcastTitle, broadcastMsg, broadcastUrl, hasImage, showHireRoom); }
