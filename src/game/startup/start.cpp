/*
 * Turns the command line into Options and hands them to the application, together with a start
 * callback that sets up translation, content and the SDK before the first scene. Each special
 * option is taken out of the word list, so ReadCommandLine gets what is left. The splash needs
 * little at this point because it brings the rest itself; a start at another scene goes through
 * BringEverything first.
 */
#include "game/startup/start.h"

#include "engine/app/command_line.h"
#include "engine/app/window.h"
#include "engine/content/translated.h"
#include "engine/text/typeset.h"
#include "game/cloud/config_documents.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/remote/config.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/run/game_process.h"
#include "game/sandbox/sharing/share_data_util.h"
#include "game/screens/run/loading.h"
#include "game/sdk/promotion.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"
#include "game/startup/options.h"
#include "game/startup/splash.h"

namespace {

// What the splash does while its pictures play, for whoever skips them.
void BringEverything() {
    // Init loads these same bundles, but as a routine that can pause between them. Loading them
    // here first means that the scene asked for does not depend on how far that routine has come.
    for (const char* bundle : {AssetBundleLoader::Common, AssetBundleLoader::LevelCommon, AssetBundleLoader::Hall})
        Content::LoadNow(bundle);
    for (const std::string& scene : AssetBundleLoader::SceneBundles) Content::LoadNow(scene);
    const Ref<AssetBundleLoader> loader = AssetBundleLoader::Inst();
    // Cleared before Init is started, because Init asks whether the privacy policy has to be shown
    // once its bundles are in.
    PrivatePrivacyConfig::config()->needShow = false;  // the consent belongs to the splash
    loader->StartRoutine(loader->Init());
    BringSingletons();
}

// A level that is asked for by name is the first one of a new run.
void BeginRun() {
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    run->ReSetInfo(true);
    // Set after ReSetInfo, so that the reset cannot overwrite it.
    run->this_index = 1;
    UILoading::DrawSeeds();
    BattleData::data().branchIndex = "A";
    Content::LoadNow(AssetBundleLoader::LevelObjects);
}

void Begin(const std::string& scene) {
    Translated::SetReader([](const std::string& term) { return ScriptLocalization::Get(term); });
    Content::LoadNow(AssetBundleLoader::Common);
    SetLetters("0字", {});  // the first letter makes the sheet for all, the first rare one opens the font: now, and not in a fight
    Window::SetIcon("title_wanderer");
    SdkManager::CreateAgent();
    ShareDataUtil::InitShareDataUtil();
    if (scene == "Scene_Splash") return void(Content::LoadNow("scene_splash"));
    BringEverything();
    if (scene == "Scene_Game" || scene == "Loading") BeginRun();
    // "Scene_Game" gives the bundle name "scene_game". A scene without a bundle of its own name is
    // passed over and is no error.
    const std::string bundle = LowerCase(scene);
    if (Content::HasBundle(bundle)) Content::LoadNow(bundle);
}

// False if there is no such build.
bool TakeChannelOption(std::vector<char*>& words) {
    const std::optional<std::string> build = TakeValue(words, "--channel");
    if (!build) return true;
    Files::SetShippedFolder(Application::PackedFolder());
    if (!SdkConfigManager_RunTime::HasBuild(*build)) return LogError("There is no build \"" + *build + "\" in content/channels"), false;
    SdkConfigManager_RunTime::UseBuild(*build);
    return true;
}

bool TakeServerOption(std::vector<char*>& words) {
    const std::optional<std::string> file = TakeValue(words, "--server");
    if (!file || BuildSettings::LayOver(*file)) return true;
    LogError(*file + " is no server's client.json; ./serve makes one");
    return false;
}

}  // namespace

void PrepareGame(Options& options) {
    options.title = "Duskward";
    // AssetBundleLoader gives this flag to LogUtil::Init when it is created, so it must be set
    // before the start callback runs.
    PromotionConst::isDebugBuild = options.debug;
    if (options.scene.empty()) options.scene = "Scene_Splash";
    // The callback keeps its own copy of the name. A later change to options.scene, for instance
    // by the autoplayer, does not alter what Begin gets.
    options.start = [scene = options.scene] { Begin(scene); };
}

int RunGame(int argc, char** argv) {
    Options options;
    std::vector<char*> words(argv, argv + argc);
    if (argc == 2 && words[1] == std::string_view("--version")) {
        std::printf("Duskward %s\n", CurrentBundleVersion::currentBundleVersion().version.c_str());
        return 0;
    }
    if (const auto ended = AnswerAtOnce(argc, argv, "duskward", game_help)) return *ended;
    const bool autoplay = TakeSwitch(words, "--autoplay");
    if (!TakeChannelOption(words) || !TakeServerOption(words)) return 2;
    if (autoplayer_options && !autoplayer_options(words)) return 2;
    // The count comes from words and not from argc, since the options taken above have shortened
    // the list.
    if (const auto ended = ReadCommandLine(int(words.size()), words.data(), "duskward", options)) return *ended;
    PrepareGame(options);
    if (autoplay && autoplayer) autoplayer(options);
    return Application::Run(options);
}
