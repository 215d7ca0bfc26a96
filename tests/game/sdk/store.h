// The whole game in one of its builds, with a folder that outlasts restarts, and an ear on the bridge.
#pragma once

#include "../screens/screen.h"
#include "game/account/real_name.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/bridge/bridge_window.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"
#include "game/startup/start.h"
#include "scratch.h"

// Each Open is a restart on the same save; a test that wants a new one has to empty the folder
// itself.
class AtTheStore : public AtTheScreen {
protected:
    std::string folder = OwnPath("store");
    inline static std::vector<std::string> calls;  // "confirmOrder test-1 "

    // The ordinary build has a store only for testers.
    void Open(const std::string& scene, const std::string& build = "common") { Open(scene, build, build == "common"); }
    void Open(const std::string& scene, const std::string& build, bool testers) {
        // A static is set up once in a process, so the ear is added once however often a game is
        // opened; a second one would double the counts. It touches only the static list, so it may
        // outlive the fixture that added it.
        static const bool listening = (Bridge::OnCall().Add([](std::string call, Bridge::Arguments arguments) {
            for (const std::string& argument : arguments) call += " " + argument;
            calls.push_back(call);
        }),
                                       true);
        ASSERT_TRUE(listening);
        // The order counts: the old game ends before its folder and statics change, and build,
        // folder and preferences are in place before PrepareGame.
        Application::Stop();
        SdkCallback::onPaySuccess = SdkCallback::onRestoreSuccess = nullptr;
        RealNameUtil::getRealName = false;  // or an earlier store's guide lies over this one
        Files::SetFolder(folder);
        Preferences::Reload();
        // These live as long as the process, and left alone would hide what the files really hold.
        BattleData::ResetData(), ItemData::ResetData(), StatisticData::ResetData();
        SdkConfigManager_RunTime::UseBuild(build);
        calls.clear();
        Options options;
        options.headless = true;
        options.scene = scene;
        options.files = folder;
        options.seed = 7;
        options.debug = testers;
        PrepareGame(options);
        Application::Start(options);
        Application::Run(.6);
    }
    void TearDown() override {
        AtTheScreen::TearDown();
        SdkConfigManager_RunTime::UseBuild("");
    }

    // Counts from the last Open and by beginning only: "confirmOrder late" would count
    // "confirmOrder later", too.
    static int Calls(const std::string& beginning) {
        return int(std::count_if(calls.begin(), calls.end(), [&](const std::string& call) { return call.starts_with(beginning); }));
    }
    static Ref<BridgeWindow> Shown(const std::string& name) {
        for (const Ref<BridgeWindow>& window : FindAllOfType<BridgeWindow>())
            if (window->awake && window->Name() == name) return window;
        return {};
    }
    // Closes those that are awake now; one that opens in answer needs another call.
    static void CloseWindows() {
        for (const Ref<RGUIWindow>& window : FindAllOfType<RGUIWindow>())
            if (window->awake) window->CloseBtnClick();
        Application::Run(.6);
    }
    void Accept() {
        Application::Run(.3);
        // Ends only Accept when it fails; the calling test goes on.
        ASSERT_TRUE(Shown("bridge_checkout"));
        Tap(Shown("bridge_checkout")->Find("give"));
    }
    static int Gems() { return RGSaveManager::Inst()->GetGem(); }
};
