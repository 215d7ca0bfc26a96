// Players at the title's cloud-save page, by taps, with the real server.
#include <nlohmann/json.hpp>

#include "device.h"
#include "engine/net/http.h"
#include "game/account/account_settings.h"
#include "game/account/credentials.h"
#include "game/account/login_api.h"
#include "game/account/real_name.h"
#include "game/cloud/mail_box.h"
#include "game/cloud/mail_fetch.h"
#include "game/cloud/save_counts.h"
#include "game/data/asset_bundle_loader.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/lobby/forge.h"
#include "game/lobby/paid_ahead.h"
#include "game/lobby/unopened.h"
#include "game/sdk/bridge/bridge_window.h"
#include "game/sdk/restore_role.h"
#include "game/sdk/sdk_manager.h"
#include "game/windows/canvas_root.h"
#include "played.h"

namespace {

// Adds to OnDevices a server shared by the visits of one test: what one device uploads is there
// for the next, and a device visited again finds what it had stored.
class Journeys : public OnDevices {
protected:
    // With all that the server tells a launch.
    void Visit(const std::string& device, const std::function<void()>& play, const std::string& build = "common") {
        // Play starts once the settings have arrived, plus one step in which the game can act on
        // them. A failed ASSERT leaves this lambda, so play() is then skipped.
        const auto informed = [&] {
            ASSERT_TRUE(Eventually([] { return ConfigManager::FetcheConfigSuccess; }));
            Application::Step();
            play();
        };
        Launch(device, informed, build);
    }
    // Plays the reader of a letter: takes the link sent to the address and answers it at the
    // server directly, not through the game. An old_address is given only for a change of address.
    void AnswerLetter(const std::string& address, const std::string& password, const std::string& old_address = {}) {
        const std::string link = server->TakeLink(address);
        ASSERT_NE(link, "");
        ASSERT_EQ(server->Fulfil(link, password, old_address), 200);
        // The game loses and regains focus, as when a player goes off to read his mail. The link
        // is answered before that, so the answer is there on his return.
        World::Focus(false);
        World::Focus(true);
        Settle();
    }
    // Counts instead of searching, so that a mail delivered twice fails the tests that expect
    // exactly 1.
    static int WelcomeMails() { return int(std::ranges::count(MailBoxManager::AlreadyGetEmails(), 1001, &BaseEmail::uid)); }

    static bool IsAskedForName() { return bool(UICanvasRoot::Inst()->Find("window_realname")); }
    // The device's.
    static void GiveRealName(const std::string& number) {
        ASSERT_TRUE(Eventually([] { return IsAskedForName(); }));
        bool known = false;
        const auto told = [&](Err result, std::int64_t birthday, int, std::uint32_t hash, std::string name) {
            ASSERT_EQ(result, Err::Success);
            RealNameUtil::SetBirthdayTicks(birthday), RealNameUtil::SetPersonName(name), RealNameUtil::SetPersonID("local", hash);
            known = true;
        };
        LoginApi::Inst()->SetRealNameInfo(number, "Adalind Lampe", CloudSaveUtil::mac(), told);
        ASSERT_TRUE(Eventually([&] { return known; }));
        UICanvasRoot::Inst()->HideRealnameWindow();
        ItemData::data().alreadyGetRealNameAward = true;
    }
    static bool AccountIsRegistered() {
        std::int64_t birthday = 0;
        return RealNameUtil::TryGetBirthdayTicks(birthday, CloudSaveUtil::uid());
    }

    // Empty until a test calls emplace(), because the tests start the server with different
    // options and the last one does without.
    std::optional<RealServer> server;
};

// The phone uploads, the tablet downloads, and the tablet is then launched again, so that the
// comparison reads what was stored and not what was still in memory.
TEST_F(Journeys, ProgressGoesFromOneDeviceToAnother) {
    server.emplace();
    const std::string uploaded = root + "/uploaded.json";
    Visit("phone", [&] {
        PlayAWhile();
        OpenPage();
        Join();
        EXPECT_FALSE(Seen(Part("btn_load_root")));
        Upload();
        EXPECT_TRUE(Seen(Part("btn_load_root")));
        Files::Write(uploaded, Page()->agent->loadedGameData->ToJson());
        ExpectTextsToFit(Page()->object());
    });
    Visit("tablet", [&] {
        // Unlocked without PlayAWhile(), so first_in_room is not set along with it and no upload
        // is offered. The hero is still something to lose, which is why the download asks about
        // "heroes (1)".
        DataUtil::SetHeroUnlock(int(emHero::Ranger), true);
        OpenPage();
        LogIn();
        EXPECT_FALSE(Seen(Part("btn_save_root"))) << "nobody has played here yet";
        const auto gems = [](const char* panel) {
            return Part(panel)->Find("viewport/content/game_data_panel/gem/text")->Get<Text>()->text;
        };
        EXPECT_NE(gems("local_panel"), gems("cloud_panel"));
        Touch("btn_load_root");
        EXPECT_NE(Question().find("heroes (1)"), std::string::npos) << Question();
        Answer(true);
        EXPECT_EQ(gems("local_panel"), gems("cloud_panel"));
    });
    Visit("tablet", [&] {
        // Data::diff lists the edits that would turn one record into the other, so "[]" means that
        // they are equal. Both sides pass through here, as only the erased clocks may differ.
        const auto progress = [](const std::string& json) {  // without the clock of play time, which has run on
            Data record = JsonUtil::ParseData(json);
            for (const char* clock : {"account2ThisDayTime", "account2ResetAdditionDay"}) record["settingData"].erase(clock);
            return record;
        };
        EXPECT_EQ(Data::diff(progress(*Files::Read(uploaded)), progress(CloudSaveGameData::CreateFromPlayerPref()->ToJson())).dump(), "[]");
        EXPECT_EQ(WelcomeMails(), 1);
        OpenPage();
        EXPECT_TRUE(Seen(Part("btn_load_root"))) << "the login is remembered: " << Message();
        EXPECT_EQ(Preferences::GetText("default_password").find(secret), std::string::npos);
    });
}

// One phone, two accounts: the progress belongs to the first, the login to the second. Uploading
// is refused, and the load button offers a new game. The old game is set aside in a folder, from
// which the end of the test brings it back.
TEST_F(Journeys, AnotherAccountsProgressIsNeverUploadedButMayGiveWayToANewGame) {
    server.emplace();
    Visit("phone", [&] {
        PlayAWhile();
        OpenPage();
        Join();
        Upload();
        // Added after the upload, to give the new game more to take away. The one parcel and the
        // two forged weapons come back as {"1"} and {"2"} in the question below.
        PlayerSaveData::has_save_date = true;
        PaidAhead::Note();
        Unopened::Add("postmans_parcel");
        for (const char* mech : {"m_mech_0", "m_mech_1"}) ItemData::data().forgeWeapons.emplace_back(mech);
        LogOut();
        EXPECT_EQ(RememberedLogin::Password(), "");
        OpenPage();
        Join("bob@example.org");  // which frees the device from the first
        Touch("btn_save_root");
        EXPECT_EQ(Message(), Say("cloudsave/not_this_account")) << "at once, and not after a question";
        EXPECT_EQ(Part("btn_load_root/label")->Get<Text>()->text, Say("cloudsave/new_game"));
        Touch("btn_load_root");
        // The comma after each loss makes sure that the term is complete and that more follows it.
        // The order of the losses is left open.
        for (const std::string& loss : {Say("cloudsave/lost_run"), Say("cloudsave/lost_paid"),
                                        Format(Say("cloudsave/lost_unopened"), {"1"}), Format(Say("cloudsave/lost_kept"), {"2"}),
                                        Format(Say("cloudsave/lost_gems"), {std::to_string(RGSaveManager::Inst()->GetGem())})})
            EXPECT_NE(Question().find(loss + ", "), std::string::npos) << loss << " in " << Question();
        Answer(false);
        EXPECT_TRUE(DataUtil::GetHeroUnlock(int(emHero::Mage)));
        Touch("btn_load_root");
        Answer(true);
    });
    Visit("phone", [&] {
        const Unlocks owned = Unlocks::Of(*UlvoGameData::CreateFromPlayerPref());
        EXPECT_EQ(owned.heroes, std::vector<std::string>{"0"});
        EXPECT_EQ(owned.pets, std::vector<std::string>{"0"});
        EXPECT_EQ(RGSaveManager::Inst()->GetGem(), 0);
        EXPECT_FALSE(PlayerSaveData::has_save_date || PaidAhead::Waits());
        EXPECT_EQ(Preferences::GetText("cloudSaveId"), "");
    });

    const std::string folder = root + "/phone/", kept = folder + "replaced/" + Files::List(folder + "replaced", true).at(0);
    using Options = std::filesystem::copy_options;
    // Copying a directory puts its contents, not the directory itself, into the target. Without
    // overwrite_existing the copy would throw at the first file that the new game has under the
    // same name.
    std::filesystem::copy(kept, folder, Options::overwrite_existing | Options::recursive);
    Visit("phone", [] {
        EXPECT_TRUE(DataUtil::GetHeroUnlock(int(emHero::Mage)));
        EXPECT_GT(RGSaveManager::Inst()->GetGem(), 0);
        EXPECT_TRUE(PaidAhead::Waits());
    });
}

// Both devices stay alive and take turns, each keeping what it last read. An errand brings back
// only a string, so the devices report in text and most checks stand out here.
TEST_F(Journeys, AnUploadReplacesOnlyWhatItsOwnerHasRead) {
    server.emplace();
    const auto phone = Keep("phone"), tablet = Keep("tablet");
    phone->Do([](const std::string&) {
        PlayAWhile();
        OpenPage();
        Join();
        Upload();
        Press("escape");
        return std::string();
    });
    // Runs twice on the tablet: first it plays and logs in, then it only adds gems. Both devices
    // begin with the 4321 gems of PlayAWhile(), so the tablet uploads 54321 and later 104321,
    // which is 50000 and then 100000 more than the phone has.
    const LivingDevice::Errand play_on = [](const std::string&) {
        if (PlayerSaveData::first_in_room == 0) PlayAWhile();
        RGSaveManager::Inst()->AddGem(50000);
        OpenPage();
        if (Seen(Part("window_account"))) LogIn();
        Upload();
        Press("escape");
        return std::string();
    };
    tablet->Do(play_on);
    // Brings back three parts joined by "|": the question before the answer, the question after
    // it, and the message. Text in the second part shows that a yes was followed by another
    // question.
    const LivingDevice::Errand upload = [](const std::string& answer) {
        if (!Page()->Seen()) OpenPage();
        Touch("btn_save_root");
        const std::string question = Question();
        if (answer == "yes")
            Answer(true);
        else
            Press("escape");
        return question + "|" + Question() + "|" + Message();
    };
    const auto names = [](const std::string& text, const char* part) { return text.find(part) != text.npos; };
    // The phone declines, but it has now read the tablet's first save. The tablet then uploads
    // again, so the phone's later yes answers a question that is out of date.
    const std::string read = phone->Do(upload, "no");
    EXPECT_TRUE(names(read, "gems (50000)")) << read;
    tablet->Do(play_on);
    const std::string refused = phone->Do(upload, "yes");
    // The leading "|" ties "Upload" to the start of the second question: the phone asks anew, with
    // the loss as it is now.
    EXPECT_TRUE(names(refused, "|Upload") && names(refused, "another save by now. ") && names(refused, "gems (100000)")) << refused;
    phone->Do([](const std::string&) { return Press("escape"), std::string(); });
    const std::string held = tablet->Do([](const std::string&) {
        OpenPage();
        return std::to_string(Page()->agent->loadedGameData->gameData->gems - RGSaveManager::Inst()->GetGem());
    });
    EXPECT_EQ(held, "0") << "it has kept what the tablet has sent";
}

// The session is dropped twice. With the page closed, opening it logs in again by the remembered
// login. With the page open, the upload fails as offline, and the player has to log in by the
// button before he can upload.
TEST_F(Journeys, ALoginThatTheServerHasForgottenIsMadeAnew) {
    server.emplace();
    Visit("laptop", [] {
        PlayAWhile();
        OpenPage();
        Join();
        Upload();
        Press("escape");
        Application::Run(.3);
        HttpClient::ForgetCookies();  // as after a day
        TakeTime();
        OpenPage();
        EXPECT_TRUE(Eventually([] { return bool(Page()->agent->loadedGameData); })) << Message();
        HttpClient::ForgetCookies();
        Touch("btn_save_root");
        Answer(true);
        EXPECT_EQ(Message(), FailureText("cloudsave_save_fail", Err::Offline));
        TakeTime();
        Touch("window_account/loginContent/btn_login");
        Upload();
    });
}

TEST_F(Journeys, AServerThatHasLostItsAccountsTakesTheirProgressAgain) {
    server.emplace();
    Visit("phone", [&] {
        PlayAWhile();
        OpenPage();
        Join();
        Upload();
    });
    server->Kill();
    std::this_thread::sleep_for(std::chrono::seconds(1));  // accounts get their numbers from the clock
    // The server must be down before its files go. SQLite keeps recent writes in the -wal file,
    // with an index in -shm, so both go too: an old log does not belong to a new database.
    for (const char* file : {"/server.db", "/server.db-wal", "/server.db-shm"}) std::filesystem::remove(server->Folder() + file);
    server->Start();
    Visit("phone", [&] {
        // Read before the upload, which stores the new account's id over it. The address is the
        // same, so the progress is still its owner's although the number has changed.
        const std::string before = Preferences::GetText("cloudSaveId");
        OpenPage();
        Answer(false);
        Join();
        Upload();
        EXPECT_NE(Preferences::GetText("cloudSaveId"), before);
    });
}

// Three letters are answered in turn: for a new account, for a forgotten password and for a new
// address. In the middle case a login before the answer shows that the new password does not count
// yet.
TEST_F(Journeys, LettersConfirmAnAddressResetAPasswordAndChangeTheAddress) {
    server.emplace(std::vector<std::string>{"--confirm-mail"});
    // In a form a plus sign means a space unless it is escaped, so a password with one shows
    // whether it reaches the server whole.
    const std::string second = "second/Pa55+word", moved = "ada@lantern.org";
    Visit("phone", [&] {
        OpenPage();
        Register("ada@EXAMPLE.org");
        Touch("window_email_verify/window_go_confirm/btn_go");
        AnswerLetter(ada, secret);
        Application::Run(5.5);
        Touch("window_email_verify/window_user_notice/btn_agree");

        const std::string reset = "window_email_verify/win_forget_password/",
                          speaks_of_the_letter = "window_account/loginContent/tips/tips_1";
        Touch("window_account/loginContent/password/btn_forget");
        Touch(reset + "close");
        EXPECT_FALSE(Part(speaks_of_the_letter)->ActiveSelf());
        Touch("window_account/loginContent/password/btn_forget");
        // 32 characters are one too many, so the first round is refused and leaves the window open
        // for the second, which sends the letter. The tip about a letter is expected only after
        // that.
        for (const std::string& password : {std::string(32, 'x'), second}) {
            Type(reset + "password", password);
            Type(reset + "confirm_password", password);
            Touch(reset + "btn_send");
            EXPECT_EQ(Message(), Say(password == second ? "accout/email_sent" : "account/pass_long"));
        }
        EXPECT_TRUE(Part(speaks_of_the_letter)->ActiveSelf());
        LogIn(ada, second);
        EXPECT_EQ(Message(), Say("accout/password_err")) << "not before the letter";
        AnswerLetter(ada, second);
        LogIn(ada, second);
        ASSERT_FALSE(Part("window_account")->ActiveSelf()) << Message();

        const std::string change = "window_email_verify/content_email_change/";
        Touch("btn_detail");
        Touch("window_detail/content/text_panel/account/btn_explain");
        Type(change + "text_panel/email_new", moved);
        Type(change + "text_panel/confirm_email_new", moved);
        Touch(change + "btn_confirm");
        Answer(true);
        AnswerLetter(moved, second, ada);
        Answer(false);
        Application::Run(.3);
        OpenPage();
        EXPECT_EQ(Part("window_account/loginContent/account/input")->Get<InputField>()->text, moved);
        LogIn(moved, second);
        EXPECT_FALSE(Part("window_account")->ActiveSelf()) << Message();
    });
}

// Without --confirm-mail a sign-up needs no letter. Freeing the device works once and takes the
// remembered login with it; the second time on the same day is refused, and the login stays.
TEST_F(Journeys, ASignUpLogsInAndTheDeviceIsFreedOnceADay) {
    server.emplace();
    Visit("phone", [&] {
        const std::string login = "window_account/loginContent/";
        OpenPage();
        Type(login + "account", ada);
        Type(login + "password", std::string(32, 'x'));
        Touch(login + "btn_signup");
        EXPECT_EQ(Message(), Say("account/pass_long"));
        Type(login + "password", secret);
        Touch(login + "btn_signup");
        Touch(login + "win_signup/btn_confirm");
        ASSERT_FALSE(Part("window_account")->ActiveSelf()) << Message();
        EXPECT_TRUE(Seen(Part("nothing_to_save")));

        const auto free_device = [] {
            Touch("btn_detail");
            Touch("window_detail/content/btn_unbind");
            Answer(true);
        };
        free_device();
        EXPECT_EQ(Message(), Say("accout/unbind_device_success"));
        EXPECT_EQ(RememberedLogin::Password(), "");
        // Success stands here for "no answer yet". The wait ends on a different result, so a real
        // Success would run into the time limit and fail.
        Err after_logout = Err::Success;
        LoginApi::Inst()->CheckSaveMac([&](Err result) { after_logout = result; });
        ASSERT_TRUE(Eventually([&] { return after_logout != Err::Success; }));
        EXPECT_EQ(after_logout, Err::Offline) << "the session has gone with the login";

        Application::Run(.3);
        OpenPage();
        LogIn();
        free_device();
        EXPECT_EQ(Message(), Format(Say("account/unbind_too_often"), {"1"}));
        EXPECT_TRUE(CloudSaveUtil::HasLogin());
    });
}

TEST_F(Journeys, MailsAloneAreFetchedInBothWays) {
    server.emplace();
    Visit("phone", [&] {
        ASSERT_TRUE(Eventually([] { return WelcomeMails() == 1; }));
        // Both lists are emptied first, which brings the count to 0, so that the 1 waited for has
        // to come from a new fetch.
        const auto comes_again = [](const std::function<void()>& fetch) {
            MailBoxManager::AlreadyGetEmails().clear();
            MailBoxManager::AlreadyGetRemoteEmails().clear();
            fetch();
            return Eventually([] { return WelcomeMails() == 1; });
        };
        EXPECT_TRUE(comes_again(MailBoxUtil::FetchEmail));
        EXPECT_FALSE(ChannelConfig::NeedCheckRealName()) << "the other settings stay as the launch has fetched them";

        const std::string files = server->Folder() + "/files/";
        const Data document = JsonUtil::ParseData(*Files::Read(files + "VersionConfigs/BaseConfig/Home/Home_Branch/EmailConfig.json"));
        Files::Write(files + ConfigEmailsConst::ServerFolder() + "/ConfigEmail.json", document["configEmails"].dump());
        EXPECT_TRUE(comes_again([] { MailBoxUtil::FetchEmailTest(true); }));
    });
}

TEST_F(Journeys, PurchasesOfBothSavesAreKeptAndCostNoGems) {
    server.emplace();
    const auto merge = [] { EmailUrl::emailUrl().IsDownloadMergeCharegePoint = EmailUrl::emailUrl().IsUploadMergeCharegePoint = true; };
    Visit("phone", [&] {
        merge();
        PlayAWhile();
        const int gems = RGSaveManager::Inst()->GetGem();
        PlayerSaveData::fish_chips_count = 1;
        ItemData::data().AddRestoreInfos("reborn_card");
        OpenPage();
        Join();
        Touch("btn_save_root");
        EXPECT_NE(Question().find(Say("cloudsave/reborn_card")), std::string::npos) << Question();
        Press("escape");
        EXPECT_FALSE(Seen(Part("btn_load_root"))) << "that was no yes";
        Upload();
        EXPECT_TRUE(DataUtil::GetPetUnlock(int(emPet::Panda)));
        EXPECT_EQ(RGSaveManager::Inst()->GetGem(), gems);
    });
    Visit("tablet", [&] {
        merge();
        const auto& [key, hero] = *RestoreRole::key2Hero().begin();
        RestoreRole::RestoreRoleByKey(key, true);
        OpenPage();
        LogIn();
        // Read before the download, since the tablet must end up with exactly the cloud's gems:
        // the purchase it adds from its own save costs nothing.
        const int gems = Page()->agent->loadedGameData->gameData->gems;
        Touch("btn_load_root");
        EXPECT_EQ(Question(), Format(Say("cloudsave/really_load"), {""})) << "nothing is lost";
        Answer(true);
        EXPECT_EQ(ItemData::data().restoreKeys, (std::vector<std::string>{"reborn_card", key}));
        EXPECT_TRUE(DataUtil::GetHeroUnlock(hero));
        EXPECT_EQ(RGSaveManager::Inst()->GetGem(), gems);
    });
}

// The store names the player, and one yes is enough to make and use an account for that name. Here
// setUid() plays the store.
TEST_F(Journeys, AStoresUserIsRegisteredAndLoggedInWithoutTyping) {
    server.emplace(std::vector<std::string>{"--channel-accounts"});
    const auto play = [&] {
        PlayAWhile();
        for (const Ref<BridgeWindow>& login : FindAllOfType<BridgeWindow>()) DestroyNow(login->object());
        SdkManager::Instance()->setUid("tester");
        OpenPage();
        EXPECT_EQ(Question(), Say("cloudsave/bound_to_store")) << Message();
        Answer(true);
        EXPECT_FALSE(Part("window_account")->ActiveSelf());
        Upload();
        // The platform id stands twice: for a pf_id() of "x" the id is "x_x_tester".
        EXPECT_EQ(Preferences::GetText("cloudSaveId"), CloudSaveUtil::pf_id() + "_" + CloudSaveUtil::pf_id() + "_tester");
        // The store has its own ideas of who plays.
        Touch("btn_save_root");
        // Set between the question and its answer, so the owner has to be checked again at the
        // yes, not just when the button is pressed.
        SdkManager::Instance()->setUid("sister");
        Answer(true);
        EXPECT_EQ(Message(), Say("cloudsave/not_this_account"));
        SdkManager::Instance()->setUid("");
        Touch("btn_save_root");
        EXPECT_EQ(Message(), Say("cloudsave/log_in_first"));
    };
    Visit("phone", play, "overseas");

    // The same phone under another name: it is still bound to the first user, so the page asks to
    // free it before fetching.
    const auto another_user = [&] {
        for (const Ref<BridgeWindow>& login : FindAllOfType<BridgeWindow>()) DestroyNow(login->object());
        SdkManager::Instance()->setUid("sister");
        OpenPage();
        EXPECT_EQ(Question(), Say("accout/unbind_device"));
        Answer(true);
        EXPECT_TRUE(Page()->agent->hasFetchData) << Message();
        while (Question() == Say("cloudsave/bound_to_store") && !HasFailure()) Answer(true);
        Touch("btn_detail");
        EXPECT_TRUE(Seen(Part("window_detail/content_channel")));
    };
    Visit("phone", another_user, "overseas");
}

TEST_F(Journeys, WhereRealNamesAreAskedTheDevicesGoesToTheAccount) {
    server.emplace(std::vector<std::string>{"--limits"});
    Visit("phone", [&] {
        GiveRealName("110101199003151234");
        PlayAWhile();
        Application::Run(1);
        OpenPage();
        Join();
        EXPECT_TRUE(Eventually([] { return AccountIsRegistered(); }));
        EXPECT_FALSE(IsAskedForName());
    });
}

// The phone uploads a day's count of 360, while the tablet has 4740 on the same day. The download
// must not win back the difference, so at least 4740 has to be left.
TEST_F(Journeys, AChildOnASecondDeviceIsKnownThereAndHasNoNewHours) {
    server.emplace(std::vector<std::string>{"--limits"});
    const std::string rules = server->Folder() + "/files/VersionConfigs/BaseConfig/Home/Home_Branch/RealNameLimitsConfig.json";
    Data by_day = JsonUtil::ParseData(*Files::Read(rules));
    by_day["openAntiAdditionNight"] = false;  // whenever the test runs
    Files::Write(rules, by_day.dump());
    Visit("phone", [&] {
        GiveRealName("110101201403071234");
        PlayAWhile();
        Application::Run(1);
        OpenPage();
        Join();
        ASSERT_TRUE(Eventually([] { return AccountIsRegistered(); }));
        Application::Run(4);  // until the message has gone
        RealNameUtil::SetThisDayTime(6 * 60);
        Upload();
    });
    Visit("tablet", [&] {
        ASSERT_TRUE(Eventually([] { return IsAskedForName(); }));
        UICanvasRoot::Inst()->HideRealnameWindow();
        RealNameUtil::SetThisDayTime(79 * 60), RealNameUtil::SetLastResetAdditionDay(NetTime::Today());
        // The page is opened step by step here, because the window for the name is hidden once
        // more before the notice is agreed to.
        Touch(Title()->Find("window_setting/buttons/button_cloud_save"));
        Application::Run(5.5);
        UICanvasRoot::Inst()->HideRealnameWindow();
        Touch("window_account/loginContent/window_user_notice/btn_agree");
        LogIn();
        ASSERT_TRUE(Eventually([] { return RealNameUtil::IsRegistered(); }));
        ASSERT_TRUE(Eventually([] { return Seen(Part("btn_load_root")); }));
        Touch("btn_load_root");
        Answer(true);
        EXPECT_GE(RealNameUtil::ThisDayTime(), 79 * 60);
    });
    Visit("tablet", [&] {
        // A window that is absent before the check has run would prove nothing, so this waits for
        // the check and gives the game one more step.
        ASSERT_TRUE(Eventually([] { return AssetBundleLoader::realnameChecked; }));
        Application::Step();
        EXPECT_FALSE(IsAskedForName());
    });
}

// The server dies while the page is open. Whatever waits for it must come to an end: the cover
// lifts, the flags for registering and logging in are cleared, and the page can be closed.
TEST_F(Journeys, ADeadServerBlocksNoWindow) {
    server.emplace();
    Visit("phone", [&] {
        PlayAWhile();
        OpenPage();
        Join();
        server->Kill();
        Page()->SaveGame();
        FindOfType<UIWindowDialog>()->OnClickConfirm();
        EXPECT_TRUE(Covered());
        // The cover must lift by itself within this time. An upload without an answer may or may
        // not have arrived, so the message says as much and no owner is stored.
        Application::Run(15.5);
        EXPECT_FALSE(Covered());
        EXPECT_EQ(Message(), "No answer came; your save may have arrived.");
        EXPECT_EQ(Preferences::GetText("cloudSaveId"), "");
        LogOut();
        OpenPage();
        Register("bob@example.org");
        EXPECT_EQ(Message(), FailureText("accout/reg_fal", Say("account/no_connection")));
        EXPECT_FALSE(LoginApi::isRegistering) << "the next registration must go out";
        Touch("window_account/loginButton");
        LogIn();
        EXPECT_FALSE(LoginApi::IsLogining);
        LoginApi::IsLogining = true;
        Page()->agent->HandleOriginException();
        Settle();
        EXPECT_FALSE(LoginApi::IsLogining) << "no spare server was found";
        Application::Run(.3);
        Press("escape");
        EXPECT_FALSE(Page()->Seen());
        EXPECT_TRUE(Title()->anim->GetBool("show_btn_bar")) << "one key closes one thing";
    });
}

TEST_F(Journeys, KeysFindTheirWayOverThePageAndNothingBehindIt) {
    server.emplace();
    Visit("phone", [&] {
        // The button behind the page is selected first. The second return has to reach the notice
        // and not this button again, so the page must have taken the selection over.
        Title()->Find("window_setting/buttons/button_cloud_save")->Get<Button>()->Select();
        Press("return");
        Application::Run(5.5);
        Press("return");
        EXPECT_TRUE(CloudSaveUtil::UserNoticeAgreed());
        for (int presses = 0; presses < 6; ++presses) {
            Press("down");
            EXPECT_TRUE(Selectable::Current() && Selectable::Current()->object()->IsChildOf(Part("window_account")));
        }
        Press("h");
        EXPECT_TRUE(Title()->awake && Page()->Seen());
    });
}

// Launch and not Visit, since Visit waits for settings that a server sends. A gateway left in the
// preferences must not pass for a save server.
TEST_F(Journeys, WithoutAServerTheButtonSaysSo) {
    Launch("phone", [&] {
        Preferences::SetText("LastGatewaySvrIP_Port", "127.0.0.1_7030");
        Touch(Title()->Find("window_setting/buttons/button_cloud_save"));
        EXPECT_EQ(Message(), "No server is set: your progress is kept on this device");
        Application::Run(.3);
        EXPECT_FALSE(Page()->Seen());
        EXPECT_TRUE(LoginApi::Inst()->IsSaveServerNull());
    });
}

}  // namespace
