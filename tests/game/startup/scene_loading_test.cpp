/*
 * Drives the scene loader against a small folder of made-up bundles, frame by frame, with no files
 * of the real game but its settings. SetUp writes the bundles and their manifest, opens the
 * content and listens for loaded scenes; the tests then ask the loader for scenes and bundles, let
 * frames pass and compare the scenes heard and the bundles held. World, content and loader are
 * shared by the whole process, so TearDown has to undo what a test has loaded.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/content/bundle.h"
#include "game/data/asset_bundle_loader.h"
#include "game/foundation/content/build_settings.h"
#include "scratch.h"

namespace {

// Does nothing itself; it is there to own a routine that ends with its object.
class Asker : public Behaviour {};
CLASS(Asker, Behaviour) {}

// A small shipped folder: two scenes that need the same bundle, one whose file is damaged, and some rooms.
class SceneLoading : public testing::Test {
protected:
    void SetUp() override {
        // The settings are read once in a process, so not from the made-up folder.
        BuildSettings::Load(SourceFile("content/settings.json"));
        folder = NewFolder("shipped");
        before = Files::Shipped("");
        Files::SetShippedFolder(folder + "/");
        Data manifest{{"bundles", Data::array()}};
        // Writes a bundle with a single document and enters it in the manifest, so the manifest
        // may be saved only after the last call.
        const auto bundle = [&](const std::string& name, const std::string& document, std::vector<std::string> needs = {}) {
            manifest["bundles"].push_back({{"name", name}, {"needs", needs}, {"holds", Data::array({document})}});
            Files::Write(folder + "/" + name + ".bundle",
                         BundleFile::Write({{AssetKind::document, document, Encode(Data{{"name", document}})}}, {}, {}));
        };
        bundle("sl_common", "sl_common");
        bundle("sl_cave", "scene/Sl_Cave", {"sl_common"});
        bundle("sl_lake", "scene/Sl_Lake", {"sl_common"});
        bundle("sl_broken", "scene/Sl_Broken");
        bundle("room/a", "room_a");
        bundle("roomx", "roomx");
        bundle("celler", "scene/Celler");
        // Overwrites a bundle that is already listed: the manifest promises it, but it can't be
        // read.
        Files::Write(folder + "/sl_broken.bundle", "no bundle");
        Files::Write(folder + "/manifest.json", manifest.dump());
        World::Clear();
        ASSERT_TRUE(Content::Open());
        loader = AssetBundleLoader::Inst();
        loaded = Scene::OnLoaded().Add([this](std::string name) { scenes.push_back(name); });
        // Leaves whatever scene an earlier test ended in; the list is then emptied, so tests see
        // just their own switches.
        Scene::Load("nowhere");
        Frames();
        scenes.clear();
    }
    void TearDown() override {
        // The listener holds this fixture, so it goes before anything else can load a scene.
        Scene::OnLoaded().Remove(loaded);
        World::Clear();
        // A bundle left loaded would be found by the next test. The broken one is missing here
        // because the test that mends it unloads it.
        for (const char* bundle : {"sl_common", "sl_cave", "sl_lake", "room/a", "roomx", "celler"}) Content::Unload(bundle);
        Files::SetShippedFolder(before);
        std::filesystem::remove_all(folder);
    }
    static void Frames(int count = 60) {
        // Sixty frames of .02 are 1.2 seconds of game time.
        for (int i = 0; i < count; ++i) World::Frame(.02);
    }
    std::string folder, before;
    Ref<AssetBundleLoader> loader;
    std::vector<std::string> scenes;
    int loaded = 0;
};

TEST_F(SceneLoading, SwitchesOnceHoweverManyAsk) {
    int ready = 0;
    loader->LoadSceneBundle("Sl_Cave", [&] { EXPECT_TRUE(Content::Loaded("sl_cave")) << ready++; });
    loader->LoadSceneBundle("Sl_Cave", [&] { EXPECT_TRUE(Content::Loaded("sl_cave")) << ready++; });
    // Three requests on top of two for the bundle must end in a single switch, and the shared
    // bundle must come along because the manifest says the cave needs it.
    for (int i = 0; i < 3; ++i) loader->LoadScene("Sl_Cave");
    Frames();
    EXPECT_EQ(scenes, std::vector<std::string>{"Sl_Cave"});
    EXPECT_TRUE(Content::Loaded("sl_common"));

    loader->LoadScene("Sl_Lake");
    Frames();
    // Merging requests must not swallow a later return to a scene that was visited before.
    loader->LoadScene("Sl_Cave");
    Frames();
    EXPECT_EQ(scenes, (std::vector<std::string>{"Sl_Cave", "Sl_Lake", "Sl_Cave"}));
}

TEST_F(SceneLoading, StaysWhereItIsWithoutTheBundleAndTriesAgain) {
    int ended = 0;
    // Whoever waits is told once even if the file can't be read, or would wait forever. Neither
    // that scene nor one that no bundle holds may cause a switch.
    loader->LoadSceneBundle("Sl_Broken", [&] { ++ended; });
    loader->LoadScene("Sl_Broken");
    loader->LoadScene("Sl_Missing");
    Frames();
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(scenes.empty());
    // Mends the file without touching the manifest or opening the content again, so a failure must
    // not be remembered.
    Files::Write(folder + "/sl_broken.bundle",
                 BundleFile::Write({{AssetKind::document, "scene/Sl_Broken", Encode(Data{{"name", "mended"}})}}, {}, {}));
    loader->LoadScene("Sl_Broken");
    Frames();
    EXPECT_EQ(scenes, std::vector<std::string>{"Sl_Broken"});
    Content::Unload("sl_broken");
}

TEST_F(SceneLoading, ReadsOnWhenWhoeverAskedIsGone) {
    const Ref<Object> room = Object::Make("room");
    room->Add<Asker>()->StartRoutine(loader->LoadBundle("celler"));
    // The first asker goes before a single frame has passed. Its unfinished request must not leave
    // the bundle half read, with the second asker waiting for an end that never comes.
    DestroyNow(room);
    int ready = 0;
    loader->StartRoutine(loader->LoadBundle("celler", [&] { ++ready; }));
    Frames();
    EXPECT_EQ(ready, 1);
}

TEST_F(SceneLoading, TwoScenesNeedNoBundle) {
    int ready = 0;
    loader->LoadSceneBundle("Title", [&] { ++ready; });
    // No frame has passed, so the callback ran inside the call. The scene is also found in
    // capitals and reported by its proper name.
    EXPECT_EQ(ready, 1);
    EXPECT_FALSE(loader->LoadScene("TITLE"));
    Frames(1);
    EXPECT_EQ(scenes, std::vector<std::string>{"Title"});
}

TEST_F(SceneLoading, BundlesAreReadOnceAndLeftBehind) {
    int ready = 0;
    // Both ask before the reading is done, and both must be told. The bundle is listed as
    // "celler", so case doesn't count.
    for (int i = 0; i < 2; ++i) loader->StartRoutine(loader->LoadBundle("Celler", [&] { ++ready; }));
    for (const char* room : {"room/a", "roomx"}) loader->StartRoutine(loader->LoadBundle(room));
    Frames();
    EXPECT_EQ(ready, 2);
    loader->StartRoutine(loader->LoadBundle("celler", [&] { ++ready; }));
    EXPECT_EQ(ready, 3);  // at once
    // The two names differ only after "room": what goes is the folder "room/", not everything that
    // begins with those letters.
    loader->UnloadRooms();
    EXPECT_FALSE(Content::Loaded("room/a"));
    EXPECT_TRUE(Content::Loaded("roomx"));
    EXPECT_TRUE(loader->BundleLoaded("CELLER"));
    // Entering battle drops the bundle that UnloadRooms has left alone.
    loader->EnterBattle();
    EXPECT_FALSE(Content::Loaded("celler"));
}

}  // namespace
