/*
 * Runs the play limits against a real server process: registering a name, reporting play time,
 * fetching the rules, and losing the server halfway. The game works in the background, so the
 * tests step it with Eventually until an answer shows, and don't count on a fixed delay. Wiping
 * the local settings and launching again shows what the server alone remembers about the device.
 */
#include "../real_server.h"
#include "game/account/login_api.h"
#include "game/account/real_name.h"
#include "game/cloud/mail_box.h"
#include "game/data/asset_bundle_loader.h"
#include "game/foundation/util/log_util.h"
#include "limits.h"

namespace {

class WithALimitingServer : public UnderLimits {
protected:
    // A member of the fixture, so each test has a server of its own.
    RealServer server{{"--limits"}};
    static constexpr const char *name = "王小明", *number = "110101199003071234";

    // Clears the flags of an earlier launch, or the wait would end at once on old answers. It
    // returns when the name has been checked and the server's time is in use.
    void LaunchUntilAsked() {
        AssetBundleLoader::realnameChecked = AssetBundleLoader::fetchNetSdkServerSuccess = ConfigManager::FetcheConfigSuccess = false;
        Launch("Title");
        ASSERT_TRUE(Eventually([] { return AssetBundleLoader::realnameChecked && NetTime::networkTime; }));
    }
    // The flags are static and outlive the fixture. They are cleared after the base has finished,
    // so that later tests don't start as if a server had answered.
    void TearDown() override {
        UnderLimits::TearDown();
        AssetBundleLoader::realnameChecked = AssetBundleLoader::fetchNetSdkServerSuccess = AssetBundleLoader::fetchGatewayServerSuccess =
            false;
    }

    // Answers the message that follows.
    static std::string Send(const std::string& id) {
        // A marker that stays up for 600 s. The answer is whatever replaces it, so a text equal to
        // the previous answer is still recognised as new.
        UICanvasRoot::Inst()->ShowMessage("sent", 600);
        // The space in front has to be trimmed, as a name with a space in it isn't well formed.
        OnTop("window_realname/panel/bar_name/input")->Get<InputField>()->Set(std::string(" ") + name);
        OnTop("window_realname/panel/bar_id/input")->Get<InputField>()->Set(id);
        OnTop("window_realname")->Get<UIWindowRealName>()->OnClick_Confirm();
        EXPECT_TRUE(Eventually([] { return !Says(OnTop("temp_message"), "sent") && !OnTop("ui_loading"); }));
        return Words(OnTop("temp_message"));
    }
};

TEST_F(WithALimitingServer, APlayerIsAskedRegistersIsRewardedAndMayChangeOnce) {
    LaunchUntilAsked();
    ASSERT_TRUE(OnTop("window_realname"));
    EXPECT_TRUE(ChannelConfig::NeedAntiAddition());
    const int gems = Gems();
    Count(3600);
    EXPECT_TRUE(RealNameUtil::GuestAddicted());
    EXPECT_TRUE(Send("110101199002311234").starts_with("Not registered")) << "February has no such day";
    EXPECT_EQ(Send(number), "Your real name is registered.");
    EXPECT_FALSE(OnTop("window_realname"));
    EXPECT_EQ(RealNameUtil::RemainTime(), RealNameUtil::unlimited);
    EXPECT_EQ(RealNameUtil::IncomeFactor(), 1);
    EXPECT_EQ(Gems(), gems + 2000);

    // With the award open again, only the rule about changes can hold the gems back.
    ItemData::data().alreadyGetRealNameAward = false;
    UICanvasRoot::Inst()->ShowRealnameWindow(true);
    EXPECT_EQ(Send("110101198003071234"), "Your real name is registered.");
    EXPECT_EQ(Gems(), gems + 2000) << "a change earns nothing";
    EXPECT_FALSE(ChannelConfig::CanChangeRealName());
    UICanvasRoot::Inst()->ShowRealnameWindow(true);
    EXPECT_EQ(Send(number), "Not registered: your real name can't be changed again.");

    // The server's log and the game's own saved lines are searched together, as neither may
    // contain the name or the number.
    std::string logs = server.Log();
    for (const LogUtil::LogData& line : LogUtil::Saved()) logs += line.logString;
    for (const char* secret : {name, number}) EXPECT_EQ(logs.find(secret), logs.npos);

    const int age = RealNameUtil::Age();
    SettingData::NewData(), SettingData::Save();
    LaunchUntilAsked();
    EXPECT_EQ(RealNameUtil::Age(), age) << "the server remembers the device";
    EXPECT_FALSE(OnTop("window_realname"));
}

TEST_F(WithALimitingServer, WipingTheSettingsBringsAGuestNoNewHour) {
    LaunchUntilAsked();
    Count(2000);
    // Shared with the callback, because an answer may still arrive after the wait is over.
    const auto reported = std::make_shared<int>(0);
    ASSERT_TRUE(Eventually([&] {
        // Asks once in 50 frames. The settings may only be wiped when the server has the 2000 s,
        // or there would be nothing to get back.
        if (Time::Frame() % 50 == 0) LoginApi::Inst()->GetPlayedTime(CloudSaveUtil::mac(), [=](int, int seconds) { *reported = seconds; });
        return *reported >= 2000;
    }));

    SettingData::NewData(), SettingData::Save();
    LaunchUntilAsked();
    EXPECT_TRUE(Eventually([] { return GameTimeCounter::thisDayTime >= 2000; }));
}

TEST_F(WithALimitingServer, AChannelThatKnowsItsPlayersAgesIsStillTheOneToAsk) {
    // This channel's players don't get the form, so the test waits for the fetched config alone.
    ConfigManager::FetcheConfigSuccess = false;
    Launch("Title", "pellmar");
    ASSERT_TRUE(Eventually([] { return ConfigManager::FetcheConfigSuccess; }));
    EXPECT_TRUE(Rules().checkRealnamAfterlogin && ChannelConfig::NeedAntiAddition() && ChannelConfig::NeedLimitPurchase());
    EXPECT_FALSE(OnTop("window_realname"));
    MailBoxManager::Instance().Update();
    EXPECT_FALSE(MailBoxManager::AlreadyGetEmails().empty());
}

TEST_F(WithALimitingServer, ADeadServerLeavesTheFormUsable) {
    LaunchUntilAsked();
    server.Kill();
    OnTop("window_realname/panel/bar_name/input")->Get<InputField>()->Set(name);
    OnTop("window_realname/panel/bar_id/input")->Get<InputField>()->Set(number);
    Tap(OnTop("window_realname/panel/btn_confirm"));
    EXPECT_TRUE(OnTop("ui_loading"));
    // Long enough for the request to give up and uncover the form, so that the guest button can be
    // reached.
    Application::Run(5.5);
    Tap(OnTop("window_realname/panel/btn_guest"));
    EXPECT_TRUE(OnTop("window_anti_addiction"));
}

}  // namespace
