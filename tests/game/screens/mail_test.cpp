/*
 * Plays the mail box from a letter's arrival to its deletion, without a display. Letters come in
 * through AddEmail, by the server's offer or from a file on the disk; GetAward hands out their
 * gifts, and the window shows them and marks them read. The tests look at the manager's own list
 * and at the purse, the items and the statistics. Letters, gems and records add up within a test,
 * so the order of its steps matters.
 */
#include "engine/interface/build.h"
#include "game/account/net_time.h"
#include "game/cloud/mail_fetch.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/file_util.h"
#include "game/lobby/item_mail_box.h"
#include "game/screens/home/mail_window.h"
#include "game/workshop/gain_windows.h"
#include "screen.h"

namespace {

class MailBox : public AtTheScreen {
protected:
    void SetUp() override {
        Start();
        StatisticData::ResetData();
        Clone(Content::FindTemplate("singleton_group"));
        RGSaveManager::Inst()->Init();
        canvas = MakeCanvas("Canvas");
        Application::Step();
    }
    static MailBoxManager& Box() { return MailBoxManager::Instance(); }
    // The live list, not a copy: what a test pushes or changes here is what the manager works
    // with. Hence Mails(All()) below, which keeps an argument apart from the list that the call
    // may change.
    static Mails& All() { return MailBoxManager::AlreadyGetEmails(); }
    Ref<Object> canvas;
};

TEST_F(MailBox, GiftsAreTakenOnceAndLastUntilThen) {
    const int gems = RGSaveManager::Inst()->GetGem();
    Box().AddEmail(BaseEmail::CreatBaseEmail(
        "A", "a", {{"material_gem", 20}, {"plant_shallot_seed", 2}, {"pet_Dog", 1}, {"pet_Dragon", 1}, {"nothing", 1}}));
    All().push_back(nullptr);  // as a damaged file may have it
    StatisticData::Save();
    // Drops what is in memory, so the list below is read back from the saved file. The null entry
    // is gone there, and 1 letter is left.
    StatisticData::ResetData();
    ASSERT_EQ(All().size(), 1u);
    const Mail mail = All()[0];
    EXPECT_EQ(mail->award->find("gem"), std::string::npos) << "nobody writes gifts for himself";
    // The second round must add nothing: 20 gems and not 40, 2 seeds and not 4.
    for (int times = 0; times < 2; ++times) Box().GetAward(mail);
    EXPECT_EQ(RGSaveManager::Inst()->GetGem(), gems + 20);
    EXPECT_EQ(ItemData::data().GetSeedCount("plant_shallot_seed"), 2);
    EXPECT_TRUE(RGSaveManager::Inst()->pet_list[1].unlock);

    const auto broken = std::make_shared<BaseEmail>();
    broken->award = "no gift";
    // A gift that can't be read at all counts as taken, unlike a readable but unknown one, which
    // the next test keeps waiting.
    Box().GetAward(broken);
    EXPECT_TRUE(broken->isAwarded);
}

// Each award can be read and promises 200 gems, but its second entry names something this game
// doesn't know. Nothing of it may be handed out, not even the gems: once marked as taken, the
// letter would never give the rest.
TEST_F(MailBox, AGiftThatOnlyALaterVersionKnowsWaitsForIt) {
    const int gems = RGSaveManager::Inst()->GetGem();
    for (const char* part :
         {R"("HeroUnLock":["Lamplighter"])", R"("HeroUnLock":[99])", R"("PetUnLock":["Moth"])", R"("packageType":"Birthday")",
          R"("HeroSkinUnLock":{"skin_99":"Knight"})", R"("HeroSkillUnLock":{"Knight":9})", R"("AwardWeaponList":["weapon_of_tomorrow"])"}) {
        const auto mail = std::make_shared<BaseEmail>();
        mail->emailType = EmailType::AchievementAward, mail->uid = 5;
        mail->award = CryptUtil::EncryptDES(std::string(R"({"RewardGem":200,)") + part + "}", BuildSettings::Text("mail_award_key"));
        Box().AddEmail(mail);
        Box().GetAward(mail);
        EXPECT_FALSE(mail->isAwarded) << part;
    }
    Box().AddEmail(BaseEmail::CreatBaseEmail("A", "a", {{"material_gem", 20}}));
    Box().GetAward(Mails(All()));
    EXPECT_EQ(RGSaveManager::Inst()->GetGem(), gems + 20);
    EXPECT_EQ(std::ranges::count(All(), true, &BaseEmail::isAwarded), 1);
    EXPECT_FALSE(StatisticData::data().GetAchievementRecordById(5).got_award);

    UIWindowMailBox::ShowWindow();
    Application::Run(.4);
    const Ref<UIWindowMailBox> window = FindOfType<UIWindowMailBox>();
    // The one payable gift is taken and the others can't be had yet, so whichever letter is open
    // has no button to offer.
    EXPECT_FALSE(window->Find("GetReward")->ActiveSelf());
    ExpectTextsToFit(window->object());
}

// Three letters bring 3 x 100 gems, and wood comes twice, 2 + 2. Equal gifts are added up before
// they are shown, so six entries become 3 texts in 1 window.
TEST_F(MailBox, TheGiftsOfAllLettersComeInOneWindow) {
    const int gems = RGSaveManager::Inst()->GetGem();
    for (const char* more : {"material_wood", "material_iron", "material_wood"})
        Box().AddEmail(BaseEmail::CreatBaseEmail("A", "a", {{"material_gem", 100}, {more, 2}}));
    Box().GetAward(Mails(All()));
    EXPECT_EQ(RGSaveManager::Inst()->GetGem(), gems + 300);
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 4);
    const std::vector<Ref<UIWinodwShowObjects>> windows = FindAllOfType<UIWinodwShowObjects>();
    ASSERT_EQ(windows.size(), 1u);
    EXPECT_EQ(windows[0]->item_icon_root_tf->GetAllInChildren<Text>().size(), 3u) << "gems, wood and iron, each seen once";
}

TEST_F(MailBox, TheServersMailsComeOnceAndInTime) {
    // Offers a new letter object on every call, so a repeat can be known only by its uid. The time
    // goes out in ticks, ten million to a second, counted from 1970; 0 days sends a plain 0
    // instead of the present time.
    const auto offer = [&](int uid, double days) {
        const auto mail = std::make_shared<BaseEmail>();
        mail->uid = uid;
        const std::int64_t now = NetTime::Time().Seconds() - DateTime::FromUnix(0).Seconds();
        Box().TryAddRemoteEmail({{mail, days == 0 ? 0 : (now + std::int64_t(days * 86400)) * 10'000'000}});
        Box().Update();
        return All().size();
    };
    EXPECT_EQ(offer(7, 0), 1u);
    EXPECT_EQ(offer(7, 0), 1u);
    // Dated a day ahead of the network's clock, the letter is held back and the count stays 1. The
    // same uid dated yesterday is let in and makes it 2.
    EXPECT_EQ(offer(8, 1), 1u);
    EXPECT_EQ(offer(8, -1), 2u);
    Box().RemoveEmail(Mails(All()));
    EXPECT_EQ(offer(7, 0), 0u) << "deleted ones don't come back";
}

// The digest in the file is the MD5 of the letters' text, in which sender is null and details is
// "". If reading the letters and writing them again turned one into the other, the text would hash
// differently and the right digest would be refused.
TEST_F(MailBox, TheServersDigestTellsAMissingTextFromAnEmptyOne) {
    const std::string mails = R"([{"Key":{"emailType":"System","title":"A","sender":null,"details":"","award":null,"isAwarded":false,)"
                              R"("isRead":false,"gengerateTime":0,"originGenerateTime":0,"remainTime":0,"uid":5},"Value":0}])";
    const auto fetched = [&](const std::string& digest) {
        FileUtil::WriteFile(ConfigEmailsConst::LocalFolder() + "/ConfigEmail.json",
                            R"({"baseEmails":)" + mails + R"(,"TargetValue":")" + digest + "\"}");
        Box().needSolveConfigEmail = true;
        Box().Update();
        return All().size();
    };
    // The wrong digest goes first, while the box is still empty; after the right one a letter
    // would be there anyway.
    EXPECT_EQ(fetched(CryptUtil::GetMD5("others")), 0u);
    EXPECT_EQ(fetched(CryptUtil::GetMD5(mails)), 1u);
}

TEST_F(MailBox, ALongLetterAndManyGiftsScroll) {
    OrderedMap<std::string, int> gifts;
    for (const char* colour : {"red", "blue", "green", "purple", "black", "orange"}) gifts[std::string("material_magic_") + colour] = 2;
    gifts["material_wood"] = 1;
    std::string letter;
    for (int line = 0; line < 30; ++line) letter += "And another thing.\n";
    Box().AddEmail(BaseEmail::CreatBaseEmail("Long", letter, gifts));
    UIWindowMailBox::ShowWindow();
    Application::Run(.4);
    const Ref<Object> details = FindOfType<UIWindowMailBox>()->Find("EmailDetails");
    const auto area = [](const Ref<Object>& part) { return part->Get<Place>()->ScreenArea(); };
    EXPECT_GE(area(details->Find("Details")).y, area(details->Find("Reward")).Max().y);
    for (const Ref<ScrollView>& view : details->GetAllInChildren<ScrollView>()) {
        const Ref<Object> list = view->content->object(), last = list->Child(list->ChildCount() - 1);
        const auto end_seen = [&] { return area(view->object()).Contains({area(last).Max().x - 2, area(last).y + 2}); };
        // Hidden at first, which proves that the content is longer than its view and that the
        // scrolling below does something.
        EXPECT_FALSE(end_seen()) << view->Name();
        // The far end in both directions, right and bottom, so it serves the text and the gifts
        // alike.
        view->SetPosition({1, 0});
        Application::Run(.2);
        EXPECT_TRUE(end_seen()) << view->Name();
    }
}

// Two letters are read, then the first expires and the second moves to the head, where the window
// opens again. The three later ones stay unread: 5 letters become 4, and 1 of them is read.
TEST_F(MailBox, OnlyWhatIsSeenIsRead) {
    const auto write = [](int letters) {
        while (letters-- > 0) Box().AddEmail(BaseEmail::CreatBaseEmail("A", "a", {}));
    };
    const auto open = [] {
        UIWindowMailBox::ShowWindow();
        Application::Run(.4);
        return FindOfType<UIWindowMailBox>();
    };
    write(2);
    const Ref<UIWindowMailBox> window = open();
    window->Find("Emails/view/content")->Child(1)->Get<Button>()->Submit();
    window->Hide();
    write(3);
    All()[0]->remainTime = 1;
    open();
    EXPECT_EQ(All().size(), 4u) << "one has expired";
    EXPECT_EQ(std::ranges::count(All(), true, &BaseEmail::isRead), 1);
}

TEST_F(MailBox, AnAchievementIsPaidByMail) {
    const Ref<Object> thing = Clone(Content::FindTemplate("objects_common")->Find("static/mail_box"));
    Application::Step();
    const Ref<Object> mark = thing->Find("tab");
    EXPECT_FALSE(mark->ActiveSelf());
    AchieveInfos& feats = AchieveInfos::info();
    // The feat's own letter arrives first and so is All()[0], the one the window opens with and
    // whose gems are collected below.
    ASSERT_TRUE(feats.CheckUnlock(emAchievementType::PassCount, 1));
    Box().AddEmail(BaseEmail::CreatBaseEmail("A letter", "Without a gift.", {}));
    Box().AddEmail(BaseEmail::CreatBaseEmail("More", "Wood and a blueprint.", {{"material_wood", 3}, {"blueprint_weapon_016", 1}}));
    // In ticks of ten million to a second an hour is 36,000,000,000, so this letter has 30 hours
    // left. The one below has a single tick and is gone once the window is open.
    All()[2]->remainTime = 30 * 36'000'000'000;
    const auto old = std::make_shared<BaseEmail>();
    old->remainTime = 1;
    All().push_back(old);
    EXPECT_TRUE(mark->ActiveSelf());

    UIWindowMailBox::ShowWindow();
    Application::Run(.4);
    const Ref<UIWindowMailBox> window = FindOfType<UIWindowMailBox>();
    ASSERT_TRUE(window && window->awake);
    EXPECT_EQ(All().size(), 3u) << "one had expired";
    ASSERT_EQ(window->currectShowEmail, All()[0]);
    EXPECT_TRUE(All()[0]->isRead);
    ExpectTextsToFit(window->object());
    Application::Step();

    const Ref<Object> gift = window->Find("EmailDetails/Reward/Scroll View/RewardDetails")->Child(0);
    for (const bool held : {true, false}) {
        Input::PutFinger(1, gift->Find("Image")->Get<Place>()->ScreenArea().Centre(), held);
        Application::Run(.4);
        EXPECT_EQ(gift->Find("DecribeText")->Active(), held);
    }

    const int gems = RGSaveManager::Inst()->GetGem();
    Tap(window->Find("GetReward"));
    EXPECT_EQ(RGSaveManager::Inst()->GetGem(), gems + AchieveInfos::info().GetAchievementInfoById(1)->awards.at(0).num);
    EXPECT_TRUE(StatisticData::data().GetAchievementRecordById(1).got_award);
    Press("return");
    Application::Run(.6);
    EXPECT_FALSE(window->Find("GetReward")->Active());
    Press("down");
    ASSERT_TRUE(Selectable::Current());
    EXPECT_EQ(Selectable::Current()->Name(), "EmialItem(Clone)") << "keys go on at the open letter";

    // What holds a gift isn't deleted without a question.
    Tap(window->Find("Delete"));
    // Its gift has been taken, so the letter goes at the first tap: 3 become 2. The next one still
    // holds wood and a blueprint, and there the same button only asks.
    EXPECT_EQ(All().size(), 2u);
    window->Find("Emails/view/content")->Child(1)->Get<Button>()->Submit();
    Application::Run(.1);
    EXPECT_EQ(window->currectShowEmail, All()[1]);
    Tap(window->Find("Delete"));
    EXPECT_EQ(All().size(), 2u);
    Press("escape");
    Application::Run(.6);
    Box().RemoveEmail(Mails(All()));
    EXPECT_FALSE(window->awake) << "nothing is left";
    EXPECT_FALSE(mark->ActiveSelf());
}

}  // namespace
