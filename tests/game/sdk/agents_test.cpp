/*
 * Runs the store layer in several builds and checks it from both sides. Open starts a scene in a
 * named build, Bridge::Deliver hands in messages, and what the game asks of the bridge is gathered
 * as text in calls, which Calls counts. Balance and advert counters live on between steps, so the
 * tests measure differences or reset them first.
 */
#include "game/account/real_name.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/screens/run/revive_windows.h"
#include "game/screens/run/statement.h"
#include "game/sdk/adverts.h"
#include "game/sdk/agents/pellmar_agent.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases/catalogue.h"
#include "store.h"

namespace {

TEST_F(AtTheStore, MessagesGrantAndConfirmOrAreDropped) {
    struct Case {
        const char *message, *text;
        int gems;
        std::vector<std::string> to_bridge;
    };
    // A text is an order and a product parted by a semicolon. "a;8" grants 800 gems and confirms
    // a, while a field more or less gets it dropped. A restored "b;8" is confirmed without gems
    // and gets them only with a third field, which is shown as a toast.
    const Case cases[] = {{"onPayCheckSuccess", "a;8", 800, {"confirmOrder a "}},  // nobody has ordered since the start
                          {"onPayCheckSuccess", "a;8;more", 0, {}},
                          {"onPayCheckSuccess", "8", 0, {}},
                          {"onRestoreOrders", "b;8;hello", 800, {"confirmOrder b ", "toast hello"}},
                          {"onRestoreOrders", "b;8", 0, {"confirmOrder b "}},  // the store hasn't heard
                          {"onRestoreOrders", "c;999", 0, {}},
                          {"onRestoreOrders", "", 0, {}},
                          {"onLogout", "{}", 0, {}},
                          {"requestOrder", "8", 0, {}}};  // no message, though the agent has such a method
    for (const char* build : {"plain", "common", "bazaar", "overseas", "pellmar"}) {
        Open("HeroRoom", build);
        for (const Case& c : cases) {
            SCOPED_TRACE(std::string(build) + " " + c.message + " " + c.text);
            const int gems = Gems();
            // Opening the scene and earlier cases may leave calls behind. The list is compared
            // whole, so an extra call or another order of calls fails too.
            calls.clear();
            Bridge::Deliver(c.message, c.text);
            EXPECT_EQ(Gems() - gems, c.gems);
            EXPECT_EQ(calls, c.to_bridge);
        }
    }
}

TEST_F(AtTheStore, AStoresPricesReplaceTheCataloguesAndUnreadableOnesAreUnknown) {
    for (const auto& [build, after_nonsense] : {std::pair{"bazaar", "7.5"}, {"overseas", "-"}}) {
        Open("HeroRoom", build);
        Bridge::Deliver("onPayInfoSuccess", R"([{"productId": "11", "price": "7.5", "Currency": "EUR"}, {"productId": "999"}])");
        EXPECT_EQ(PurchaseConfig::Products().at("druid").price, "7.5");
        EXPECT_EQ(PurchaseConfig::Currency(), "EUR");
        // This text breaks off and can't be parsed. One build keeps the price it was told last,
        // the other falls to a dash.
        Bridge::Deliver("onPayInfoSuccess", "[{");
        EXPECT_EQ(PurchaseConfig::Products().at("druid").price, after_nonsense);
    }
}

TEST_F(AtTheStore, EveryFourthRestoreClears) {
    Open("HeroRoom");
    // Seven restores contain one fourth. The eighth would clear again, but onStartGame comes
    // before it and starts the count afresh, so the number stays at one.
    for (int restore = 0; restore < 7; ++restore) SdkManager::Instance()->restoreAllOrders("");
    EXPECT_EQ(Calls("restoreAllOrders clear"), 1);
    SdkManager::Instance()->onStartGame("");
    SdkManager::Instance()->restoreAllOrders("");
    EXPECT_EQ(Calls("restoreAllOrders clear"), 1);
}

TEST_F(AtTheStore, AdvertsBetweenScenesHaveTheirCaps) {
    // Each row gives the build, the pause and statement adverts that four tries of each bring, and
    // what show_ad_time then holds. In the first two builds that is 2 + 1 = 3; the others leave it
    // at zero.
    const std::tuple<const char*, int, int, int> caps[] = {
        {"common", 2, 1, 3}, {"pellmar", 2, 1, 3}, {"bazaar", 2, 4, 0}, {"overseas", 2, 4, 0}, {"wallets", 4, 4, 0}};
    for (const auto& [build, pauses, statements, counted] : caps) {
        Open("HeroRoom", build);
        PlayerSaveData::show_ad_time = 0;
        for (int i = 0; i < 4; ++i) AdsUtil::ShowInterstitialVideo(AdsUtil::pause_), AdsUtil::ShowInterstitialVideo(AdsUtil::Statement);
        EXPECT_EQ(Calls("showAd INTERSTITIAL pause"), pauses) << build;
        EXPECT_EQ(Calls("showAd INTERSTITIAL Statement"), statements) << build;
        EXPECT_EQ(PlayerSaveData::show_ad_time, counted) << build;
    }
}

TEST_F(AtTheStore, ARevivalByAdvertCostsOneVideoAtTheStatement) {
    Open("Scene_Game");
    Application::Run(1);
    const int gems = Gems();
    UICanvas::GetInstance()->ShowUIWinodReBorn();
    Application::Run(1.1);
    Tap(FindOfType<UIWindowReborn>()->Find("btn_yes"));
    EXPECT_FALSE(RGUIWindow::AnyOpen());
    EXPECT_FALSE(BattleData::data().isGameOver);
    EXPECT_EQ(Gems(), gems);
    EXPECT_EQ(Calls("showAd VIDEO"), 0);

    // The revival was given without gems or a video, and its video comes due here. The second
    // click finds it already settled.
    Scene::Load("Statements");
    for (int tap = 0; tap < 2; ++tap) {
        Application::Run(6);
        FindOfType<UIStatement>()->OnBtnClick();
        EXPECT_EQ(Calls("showAd VIDEO Reborn"), 1);
    }
}

TEST_F(AtTheStore, AVideoPaysOnceAtItsEndAndNothingWhenItIsLeft) {
    Open("HeroRoom");
    RGGameInfo::Inst()->PauseGame(FindObject("/Canvas"));
    std::string told;
    const auto offer = [&] {
        ASSERT_TRUE(AdsUtil::IsRewardVideoReady(AdsUtil::TvGold));
        AdsUtil::SetVideoCompleteListener([&] { told += "paid "; });
        AdsUtil::SetVideoFailListener([&] { told += "left "; });
        AdsUtil::ShowRewardVideo(AdsUtil::TvGold);
    };
    offer();
    Application::Run(2.5);
    Press("escape");
    // No listeners are set for this video. Neither of the earlier pair may be called again, so
    // told doesn't grow.
    AdsUtil::ShowRewardVideo(AdsUtil::Reborn);
    Application::Run(4);
    offer();
    Application::Run(4);
    // A second completion after the reward must not pay again. The time scale stays at zero
    // because the game was paused before the videos.
    Bridge::Deliver("onAdComplete", "VIDEO");
    EXPECT_EQ(told, "left paid ");
    EXPECT_EQ(Time::Scale(), 0);
}

TEST_F(AtTheStore, OneSdkForManyStoresLearnsItsOwn) {
    Open("HeroRoom", "pellmar");
    EXPECT_EQ(ChannelConfig::GetChannelName(), "VIVO");
    EXPECT_EQ(SdkConfigManager_RunTime::config().videoAdParams.size(), 1u);
    for (const char* unknown : {"14", "7", "many", ""}) PellmarAgent::SetChannel(unknown);
    EXPECT_EQ(ChannelConfig::GetChannelName(), "VIVO");
    PellmarAgent::SetChannel("13");
    EXPECT_EQ(ChannelConfig::GetChannelName(), "HuaWei");
    EXPECT_FALSE(AdsUtil::SupportVideos());
}

TEST_F(AtTheStore, ADeviceKeepsItsIdWhichNoSeedRepeats) {
    Open("Title");
    const std::string id = SdkManager::Instance()->getAndroidID();
    Open("Title");
    EXPECT_EQ(SdkManager::Instance()->getAndroidID(), id);
    // The app is stopped before its folder goes, so the next start finds no stored id and has to
    // make another.
    Application::Stop();
    std::filesystem::remove_all(folder);
    Open("Title");
    EXPECT_NE(SdkManager::Instance()->getAndroidID(), id);
}

TEST_F(AtTheStore, TheBridgesWindowsHaveRoomForTheirTexts) {
    Open("Title");
    for (const char* name : {"bridge_checkout", "bridge_history", "bridge_advert", "bridge_login", "bridge_age", "bridge_exit"}) {
        const Ref<BridgeWindow> window = BridgeWindow::Show(name);
        Application::Run(.4);
        ExpectTextsToFit(window->object());
        Press("escape");
        // The window may be gone or merely asleep by now; either counts as closed.
        EXPECT_FALSE(window && window->awake) << name;
    }
}

}  // namespace
