/*
 * Reads content bundles while the game runs and switches scenes once what they need is there.
 * LoadScene counts each request and starts LoadSceneAsync, which has ReadSceneBundle fetch the
 * needed bundles and then the scene's own, all through LoadBundle. The sets of names being read
 * are shared by the routines, so a second request for the same name waits for the first. The title
 * and the hero room skip the routine and are entered at once.
 */
#include "game/data/asset_bundle_loader.h"

#include "game/foundation/language/text_util.h"

const std::vector<std::string> AssetBundleLoader::HallBundles = {"scene_plot", "celler", "draw"};
const std::vector<std::string> AssetBundleLoader::SceneBundles = {"loading", "scene_game", "statements"};

// These two are there from the start.
static bool AlwaysThere(const std::string& scene) { return scene == "title" || scene == "heroroom"; }

bool AssetBundleLoader::BundleLoaded(const std::string& name) const { return IsBundleLoaded(LowerCase(name)); }

Routine AssetBundleLoader::LoadBundle(std::string name, std::function<void()> completed) {
    name = LowerCase(name);
    // Without a screen the clock runs as fast as it can: it must not depend on the disk, or no run could be repeated.
    if (Application::Given().headless) Content::LoadNow(name);
    // Whoever asked may leave before the file is read; others wait for it too.
    if (!Content::Loaded(name)) co_await StartRoutine(LoadingBundle(name));
    // Checked again after the wait, as the read may have failed. What the bundle needs counts as
    // loaded with it.
    if (Content::Loaded(name)) {
        loaded.insert(name);
        for (const std::string& needed : Content::Needs(name)) loaded.insert(needed);
    }
    if (completed) completed();
}

Routine AssetBundleLoader::LoadingBundle(std::string name) {
    // When the insertion fails, another routine is reading this bundle already, so this one waits
    // until that one erases the name.
    if (!loadingBundles.insert(name).second) {
        const auto reading = [this, name] { return loadingBundles.count(name) > 0; };
        co_await While(reading);
        co_return;
    }
    const std::shared_ptr<BundleLoad> load = Content::Load(name);
    if (load) co_await load;
    loadingBundles.erase(name);
}

Routine AssetBundleLoader::ReadSceneBundle(std::string bundle) {
    if (loadingScene.count(bundle)) {
        // The name is erased after a failed read as well, so the wait ends either way.
        const auto reading = [this, bundle] { return loadingScene.count(bundle) > 0; };
        co_await While(reading);
        co_return;
    }
    loadingScene.insert(bundle);
    for (const std::string& needed : Content::Needs(bundle)) co_await LoadBundle(needed);
    co_await LoadBundle(bundle);
    loadingScene.erase(bundle);
    if (Content::Loaded(bundle)) loadedSceneBundle.insert(bundle);
}

Routine AssetBundleLoader::LoadSceneAsync(std::string name) {
    const std::string bundle = LowerCase(name);
    Log("LoadSceneAsync: " + name);
    const int wish = scene_wishes;
    co_await ReadSceneBundle(bundle);
    // A LoadScene during the read has raised the counter, so this older request ends without
    // entering its scene.
    if (wish != scene_wishes) co_return;
    if (loadedSceneBundle.count(bundle)) {
        Scene::Load(name);
        co_await NextFrame{};
    } else
        LogError("The scene " + name + " can't be loaded: its bundle is missing");
    Log("LoadSceneAsync Finish: " + name);
}

RoutineHandle AssetBundleLoader::LoadScene(const std::string& name) {
    Log("LoadScene: " + name);
    // Raised for the title and the hero room too, or a scene still being read would replace them
    // when it is ready.
    ++scene_wishes;
    const std::string bundle = LowerCase(name);
    if (!AlwaysThere(bundle)) return StartRoutine(LoadSceneAsync(name));
    if (Content::HasBundle(bundle) && !Content::Loaded(bundle)) Content::LoadNow(bundle);
    // The lowered name is mapped back to the scene's own spelling: "TITLE" becomes "title", then
    // "Title".
    Scene::Load(bundle == "title" ? "Title" : "HeroRoom");
    return {};
}

Routine AssetBundleLoader::LoadSceneBundleAsync(std::string name, std::function<void()> completed) {
    co_await ReadSceneBundle(LowerCase(name));
    if (completed) completed();
}

RoutineHandle AssetBundleLoader::LoadSceneBundle(const std::string& name, std::function<void()> completed) {
    if (!AlwaysThere(LowerCase(name))) return StartRoutine(LoadSceneBundleAsync(name, std::move(completed)));
    if (completed) completed();
    return {};
}

void AssetBundleLoader::UnLoadBundle(const std::string& name) {
    if (Content::Loaded(name)) Content::Unload(name);
    loaded.erase(name);
    loadedSceneBundle.erase(name);
}

void AssetBundleLoader::EnterBattle() {
    const std::string here = LowerCase(Scene::Name());
    // If the current scene is itself a hall scene, such as "celler", its bundle stays.
    for (const std::string& bundle : HallBundles)
        if (bundle != here) UnLoadBundle(bundle);
}

void AssetBundleLoader::UnloadRooms() {
    // A copy, because UnLoadBundle erases from the loaded set during the loop.
    const std::set<std::string> before = loaded;
    for (const std::string& bundle : before)
        if (bundle.starts_with("room/")) UnLoadBundle(bundle);
}

Routine AssetBundleLoader::Wait() { co_await EndOfFrame{}; }

CLASS(AssetBundleLoader, Behaviour) {}
