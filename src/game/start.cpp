/*
 * Takes the game's own options from the command line, hands the rest to the engine and sets what
 * runs when the engine starts. The build must be chosen before Begin, because creating the agent
 * there reads that build's record. A start at the splash loads little, as the splash brings the
 * rest while it plays; a start at another scene brings everything at once.
 */
#include "game/start.h"

#include "engine/app/command_line.h"
#include "engine/content/translated.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/run/game_process.h"
#include "game/foundation/startup/asset_bundle_loader.h"
#include "game/foundation/startup/splash.h"
#include "game/screens/run/loading.h"
#include "game/sdk/promotion.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"

namespace {

// What the splash does while its pictures play, for whoever skips them.
void BringEverything() {
    for (const char* bundle : {AssetBundleLoader::Common, AssetBundleLoader::LevelCommon, AssetBundleLoader::Hall})
        Content::LoadNow(bundle);
    for (const std::string& scene : AssetBundleLoader::SceneBundles) Content::LoadNow(scene);
    const Ref<AssetBundleLoader> loader = AssetBundleLoader::Inst();
    // Init runs as a routine of the loader, and nothing here waits for its end, unlike in the
    // splash.
    loader->StartRoutine(loader->Init());
    BringSingletons();
}

// A level that is asked for by name is the first one of a new run.
void BeginRun() {
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    // The reset comes first, and the values for the first level are set on top of it.
    run->ReSetInfo(true);
    run->this_index = 1;
    UILoading::DrawSeeds();
    BattleData::data().branchIndex = "A";
    Content::LoadNow(AssetBundleLoader::LevelObjects);
}

// The reader for translated terms and the common bundle come before the agent and before any
// scene's bundle.
void Begin(const std::string& scene) {
    Translated::SetReader([](const std::string& term) { return ScriptLocalization::Get(term); });
    Content::LoadNow(AssetBundleLoader::Common);
    SdkManager::CreateAgent();
    if (scene == "Scene_Splash") return void(Content::LoadNow("scene_splash"));
    BringEverything();
    if (scene == "Scene_Game" || scene == "Loading") BeginRun();
    // Bundles are named in lower case: "Scene_Game" looks for "scene_game". A scene without a
    // bundle of its own is passed over.
    std::string bundle = scene;
    for (char& c : bundle) c = char(std::tolower(c));
    if (Content::HasBundle(bundle)) Content::LoadNow(bundle);
}

// The engine knows nothing of channels. False if there is no such build.
bool TakeChannelOption(std::vector<char*>& words) {
    // The search leaves out the last word, since a name has to follow: a closing "--channel" stays
    // among the words for the later readers. From "duskward --channel plain" only "duskward"
    // remains. At least one word, the program's name, must be there.
    const auto option = std::find(words.begin(), words.end() - 1, std::string_view("--channel"));
    if (option == words.end() - 1) return true;
    // Copied before the erase, after which the iterator no longer leads to the name.
    const std::string build = option[1];
    words.erase(option, option + 2);
    // HasBuild looks in the shipped folder, so that has to be set first.
    Files::SetShippedFolder(Application::PackedFolder());
    if (!SdkConfigManager_RunTime::HasBuild(build)) return LogError("There is no build \"" + build + "\" in content/channels"), false;
    SdkConfigManager_RunTime::UseBuild(build);
    return true;
}

}  // namespace

void PrepareGame(Options& options) {
    options.title = "Duskward";
    PromotionConst::isDebugBuild = options.debug;
    if (options.scene.empty()) options.scene = "Scene_Splash";
    // The scene is captured by value, because start may run after the caller's options have
    // changed.
    options.start = [scene = options.scene] { Begin(scene); };
}

int RunGame(int argc, char** argv) {
    Options options;
    std::vector<char*> words(argv, argv + argc);
    // Both takers remove their words before ReadCommandLine sees the rest. A bad option ends the
    // program with 2; the autoplayer's hooks may be null and are then skipped.
    if (!TakeChannelOption(words)) return 2;
    if (autoplayer_options && !autoplayer_options(words)) return 2;
    if (const auto ended = ReadCommandLine(int(words.size()), words.data(), "duskward", options)) return *ended;
    PrepareGame(options);
    if (options.autoplay && autoplayer) autoplayer(options);
    return Application::Run(options);
}
