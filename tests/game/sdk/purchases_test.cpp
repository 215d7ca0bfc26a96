/*
 * Plays the shop through the running game and compares what is owned, and how many gems there are,
 * before and after. Owned reads the unlocks out of the live save as a set of labels, and GiftOf
 * turns a catalogue key into the same kind of label, so a purchase is checked by adding one label
 * to the earlier set. Orders go out over the bridge and are answered in its checkout window or by
 * Deliver. A second Open restarts the game on the same folder, which shows what was really saved.
 */
#include "game/sdk/purchases.h"

#include <csignal>
#include <nlohmann/json.hpp>

#include "game/data/saves/data_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/screens/home/hero_buttons.h"
#include "game/screens/title/title.h"
#include "game/sdk/purchases/catalogue.h"
#include "game/sdk/purchases/pay_channel_window.h"
#include "game/sdk/purchases/pay_processer.h"
#include "game/sdk/purchases/purchase_recorder.h"
#include "game/sdk/restore_role.h"
#include "store.h"
#include "testing.h"

namespace {

// Everything that can be bought, but gems.
std::set<std::string> Owned() {
    // Read anew at each call and never cached, so a set taken before a purchase stays a snapshot
    // to compare with. A new kind of product needs a line here and one in GiftOf, with the same
    // label on both sides.
    std::set<std::string> owned;
    const Ref<RGSaveManager> progress = RGSaveManager::Inst();
    for (int hero = 0; hero < 15; ++hero) {
        const std::string number = std::to_string(hero);
        if (progress->char_list[hero].unlock) owned.insert("hero " + number);
        if (progress->GetSkillUnlock(hero, 1)) owned.insert("skill " + LowerCase(NameOf(emHero(hero))));
        // Skin 0 is left out, and only the state 1 counts as owned; the state 0 is what the hero
        // choice offers for money.
        for (int skin = 1; skin < int(progress->char_list[hero].skin_list.size()); ++skin)
            if (progress->char_list[hero].skin_list[skin] == 1) owned.insert("skin " + number + "-" + std::to_string(skin));
    }
    if (PlayerSaveData::reborn_card != 0) owned.insert("card");
    if (DataUtil::GetPetUnlock(int(emPet::Panda))) owned.insert("panda");
    for (const char* pot : {"plant_pot4", "plant_pot5", "plant_pot7"})
        if (std::ranges::count(ItemData::data().itemUnlock, pot)) owned.insert(pot);
    return owned;
}

// Gives the label that Owned would show once the product is there: "skill_engineer" is split at
// the underscore and becomes "skill engineer". A key that unlocks nothing, such as a pack of gems,
// gives an empty string, which callers have to check before they insert it.
std::string GiftOf(const std::string& key) {
    // The pots don't run in step: plantpot_1 and plantpot_2 are plant_pot4 and plant_pot5, but
    // plantpot_3 is plant_pot7.
    const std::map<std::string, std::string> others = {{"reborn_card", "card"},
                                                       {"fishchip", "panda"},
                                                       {"plantpot_1", "plant_pot4"},
                                                       {"plantpot_2", "plant_pot5"},
                                                       {"plantpot_3", "plant_pot7"}};
    if (RestoreRole::key2Hero().contains(key)) return "hero " + std::to_string(RestoreRole::key2Hero().at(key));
    if (RestoreRole::key2Skin().contains(key)) return "skin " + RestoreRole::key2Skin().at(key);
    if (key.starts_with("skill_")) return "skill " + Split(key, '_')[1];
    return others.contains(key) ? others.at(key) : "";
}

TEST_F(AtTheStore, EveryProductIsGivenOnceCostsNoGemsAndLasts) {
    Open("HeroRoom");
    const int errors = ErrorsLogged();
    ASSERT_FALSE(PurchaseConfig::Rows().empty());
    for (const ProductRow& row : PurchaseConfig::Rows()) {
        SCOPED_TRACE(row.name);
        std::set<std::string> expected = Owned();
        const int gems = Gems();
        std::string told;
        // Appends instead of setting a flag, so "noyes" proves that the refused and the accepted
        // purchase were each answered once, in that order.
        const auto buy = [&] { SDKManager::Inst()->BuyRole(row.name, [&](bool got) { told += got ? "yes" : "no"; }); };
        buy();
        ASSERT_TRUE(Shown("bridge_checkout"));
        EXPECT_TRUE(Shown("bridge_checkout")->Find("slot/icon")->Get<Image>()->sprite);
        EXPECT_GT(PurchaseConfig::Title(row.name).size(), 3u);
        Application::Run(.1);
        // Leaving the checkout has to cost nothing and give nothing; the same product is then
        // bought again, which shows that a cancelled order doesn't block the next.
        Press("escape");
        EXPECT_EQ(Owned(), expected);
        EXPECT_EQ(Gems(), gems);

        buy();
        Accept();
        // The second half of what insert returns is false if the label was there already, so two
        // products with the same gift, or one that the new save already holds, fail here.
        if (!GiftOf(row.name).empty()) { EXPECT_TRUE(expected.insert(GiftOf(row.name)).second) << "it was there before"; }
        EXPECT_EQ(told, "noyes");
        EXPECT_EQ(Owned(), expected);
        // Apart from the two packs, a name that is a number is its own amount: "5000" brings 5000.
        // Any other name gives no number and falls back to 0, so a hero or a skin must leave the
        // gems alone.
        EXPECT_EQ(Gems() - gems, row.name == "pkg_0" ? 12000 : row.name == "pkg_1" ? 35000 : WholeNumber(row.name).value_or(0));
        // Closing one window may bring up another, hence the repeats; the limit of three keeps a
        // window that won't close from hanging the run.
        for (int layer = 0; layer < 3 && RGUIWindow::AnyOpen(); ++layer) CloseWindows();
    }
    const std::set<std::string> owned = Owned();
    const int gems = Gems();

    // Starts the game again on the same folder, so what is compared from here on has been through
    // the save files.
    Open("Title");
    EXPECT_EQ(Owned(), owned);
    // Restoring twice, from the title's list and then key by key, must change nothing: what is
    // owned stays, and gem packs are not paid out again.
    for (int twice = 0; twice < 2; ++twice) {
        Tap(FindObject("/Canvas/title_scene/button_restore"));
        ASSERT_TRUE(Shown("bridge_history"));
        EXPECT_EQ(Shown("bridge_history")->Find("list/view/content")->ChildCount(), int(PurchaseConfig::Rows().size()));
        CloseWindows();
        for (const ProductRow& row : PurchaseConfig::Rows()) RestoreRole::RestoreRoleByKey(row.name, false);
    }
    EXPECT_EQ(Owned(), owned);
    EXPECT_EQ(Gems(), gems);
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(AtTheStore, WhateverStoreItIsGivesBackWhatAnOlderSaveHasTakenAway) {
    for (const char* build : {"common", "pellmar", "plain", "bazaar", "overseas"}) {
        SCOPED_TRACE(build);
        // Empties the folder, or the druid bought in the last build would still be in the save.
        std::filesystem::remove_all(folder);
        Open("HeroRoom", build);
        SDKManager::Inst()->BuyRole("druid", [](bool) {});
        Accept();
        ASSERT_TRUE(Owned().contains("hero 11"));
        // Locks the hero in the save while the purchase itself stays on record. The check after
        // the restart makes sure the title doesn't unlock it unasked, so its return can only come
        // from the restore button.
        DataUtil::SetHeroUnlock(11, false);
        Open("Title", build);
        CloseWindows();
        ASSERT_FALSE(Owned().contains("hero 11"));
        FindOfType<UITitle>()->BtnRestoreClick();
        Application::Run(.5);
        EXPECT_TRUE(Owned().contains("hero 11"));
    }
}

// Heroes, skins and skills can all be earned, and gems can't be had for anything but playing.
TEST_F(AtTheStore, WhereThereIsNoStoreGemsBuyWhatItWouldSell) {
    // The last argument turns the testers' store off, which leaves the common build with none.
    Open("HeroRoom", "common", false);
    const int errors = ErrorsLogged();
    const Ref<RGSaveManager> progress = RGSaveManager::Inst();
    for (const ProductRow& row : PurchaseConfig::Rows()) {
        SCOPED_TRACE(row.name);
        if (row.title.empty()) { EXPECT_GT(row.gems, 0); }
        std::set<std::string> expected = Owned();
        bool got = false;
        const auto buy = [&](int purse) {
            // Adds the difference, so the purse holds exactly the wanted sum: with 300 gems and a
            // purse of 99 it adds -201.
            progress->AddGem(purse - progress->GetGem());
            SDKManager::Inst()->BuyRole(row.name, [&](bool paid) { got = paid; });
            for (int layer = 0; layer < 3 && RGUIWindow::AnyOpen(); ++layer) CloseWindows();
        };
        // One gem too few must buy nothing. For a row with a price of 0 the lower bound keeps the
        // purse from going to -1, and both tries are made with an empty one.
        buy(std::max(row.gems - 1, 0));
        EXPECT_FALSE(got);
        EXPECT_EQ(Owned(), expected);
        buy(row.gems);
        EXPECT_EQ(got, row.gems > 0);
        // Holds in both cases: a sale has used up the exact price, and a row without a gem price
        // was tried with a purse of 0.
        EXPECT_EQ(Gems(), 0);
        if (row.gems > 0) expected.insert(GiftOf(row.name));
        EXPECT_EQ(Owned(), expected);
    }
    EXPECT_EQ(SDKManager::Inst()->GetPriceDiscription("5000", false), "-");
    EXPECT_EQ(Calls("requestOrder"), 0);
    EXPECT_TRUE(ItemData::data().restoreKeys.empty()) << "a loaded save would bring them back, and their price";
    const std::set<std::string> owned = Owned();
    Open("Title", "common", false);
    EXPECT_EQ(Owned(), owned);
    EXPECT_EQ(ErrorsLogged(), errors);
}

// The files were written when the ordinary build still had the test checkout (commit 95e1d0a). Never write them anew.
TEST_F(AtTheStore, WhatTheTestCheckoutOnceGaveStays) {
    // Works on a copy, because the game saves into the folder it is given. Without a recursive
    // option, copy takes the files of that folder but not what lies in subfolders.
    std::filesystem::copy(SourceFile("tests/game/sdk/bought_at_the_test_checkout"), folder);
    for (const char* scene : {"Title", "HeroRoom"}) {
        Open(scene, "common", false);
        EXPECT_EQ(Owned(), (std::set<std::string>{"hero 0", "hero 5", "skill engineer", "skin 5-3"}));
        EXPECT_EQ(Gems(), 6547);
    }
}

TEST_F(AtTheStore, TheHeroChoiceAsksMoneyForExactlyTheHeroesSkinsAndSkillsOfTheCatalogue) {
    Open("HeroRoom");
    std::set<std::string> offered, sold;
    // The index is counted by hand beside the range and raised at the end of the body, so a
    // continue put in above would shift all later heroes.
    for (int hero = 0; const RGCharacterInfo& info : RGSaveManager::Inst()->char_list) {
        const std::string key = UIBtnMaskDown::TransValueToId(hero);
        if (!info.unlock && info.unlock_gem == 0) offered.insert(key);
        if (UIBtnMaskDown::SkillPrice(hero, 1) == 0) offered.insert(UIBtnMaskDown::SkillProduct(hero, 1));
        // Builds the product name from the hero's key and the index, as in "knight_skin_8".
        // Comparing whole sets finds both a skin that is offered but not sold and one that is sold
        // but never offered.
        for (std::size_t skin = 0; skin < info.skin_list.size(); ++skin)
            if (info.skin_list[skin] == 0) offered.insert(key + "_skin_" + std::to_string(skin));
        ++hero;
    }
    for (const ProductRow& row : PurchaseConfig::Rows())
        if (row.title.empty()) sold.insert(row.name);  // what brings its own name
    EXPECT_EQ(offered, sold);
}

TEST_F(AtTheStore, WhatWasAcceptedBeforeTheProgramDiedComesWithTheNextTitle) {
    // The dying program is this one, started anew: it must use the same folder.
    setenv("STORE_FOLDER", folder.c_str(), 0);
    // The 0 given to setenv keeps a value that is already there: the first process stores its own
    // path, and the child inherits it and takes it over here. This has to come before the game is
    // first opened.
    folder = std::getenv("STORE_FOLDER");
    // In this style the child runs the test again from its beginning up to the statement that
    // dies, instead of going on from a fork in the midst of the game's threads.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto buy_and_die = [&] {
        Open("HeroRoom");
        SDKManager::Inst()->BuyCoin("5000", {});
        Shown("bridge_checkout")->Answer(0);
        // SIGKILL can't be caught, so no destructor or exit handler gets to save anything. What
        // the next start finds must have been on disk by now.
        std::raise(SIGKILL);
    };
    EXPECT_EXIT(buy_and_die(), testing::KilledBySignal(SIGKILL), "");
    Open("HeroRoom");
    // Taken after HeroRoom has opened, so the 5000 gems must come with the title and not before.
    // The second start must not pay them again.
    const int before = Gems();
    for (int start = 0; start < 2; ++start) {
        Open("Title");
        EXPECT_EQ(Gems(), before + 5000);
    }
}

TEST_F(AtTheStore, AnOrderIsConfirmedOnlyAfterItsGrantAndTheBuyerHearsOnlyOfTheirOwn) {
    Open("HeroRoom");
    const int gems = Gems();
    std::string told;
    SDKManager::Inst()->BuyCoin("5000", [&](bool got) { told += got ? "yes" : "no"; });
    // An order that this buyer never placed, while the one for 5000 is still open: it is granted
    // (800 gems) and confirmed under the id before the semicolon, but the waiting callback stays
    // silent.
    Bridge::Deliver("onPayCheckSuccess", "late;8");
    Bridge::Deliver("onPayFail", "8");
    EXPECT_EQ(Gems(), gems + 800);
    EXPECT_EQ(Calls("confirmOrder late"), 1);
    EXPECT_EQ(told, "");

    // Nothing can be granted for 999, so the buyer hears "no" although the payment succeeded, and
    // no confirmation goes out. Both callbacks write to the same string, so "no" alone also shows
    // that the first is still waiting.
    PaySDK::Pay(PayInfo("none", "none", 999, "1"), "", [&](bool got) { told += got ? "yes" : "no"; });
    Bridge::Deliver("onPayCheckSuccess", "lost;999");
    EXPECT_EQ(told, "no");
    EXPECT_EQ(Calls("confirmOrder lost"), 0);
}

TEST_F(AtTheStore, EachBuildStartsBuysAndReachesALevel) {
    // Build, agent class, beginning of the order call, and price label. The space that ends an
    // order closes its last argument, so "0 " can't match a longer number. The last row matters:
    // the catalogue is looked at once more after the loop, as that build left it.
    const std::tuple<const char*, const char*, const char*, const char*> builds[] = {
        {"common", "CommonAgent", "requestOrder 11 德鲁伊 1 0 ", "￥ 10"},
        {"plain", "DefaultAgent", "requestOrder 11 druid 1000 0 ", "￥ 10"},
        {"bazaar", "BazaarAgent", "requestOrder 11 德鲁伊 1000 0 ", "10 IRR"},
        {"overseas", "BrightlineAgent", "requestOrder 11 德鲁伊 1000 0 ", "CNY 10"},
        {"wallets", "IAppPayAgent", "requestOrder 198215 德鲁伊 10 wx ", "￥ 10"},
        {"pellmar", "PellmarAgent", "requestOrder 11 德鲁伊 1000 0 ", "￥ 10"}};
    const int errors = ErrorsLogged();
    for (const auto& [build, agent, order, label] : builds) {
        SCOPED_TRACE(build);
        // Open would stop the last build's game only after its folder had been deleted.
        Application::Stop();
        std::filesystem::remove_all(folder);
        Open("Title", build);
        EXPECT_EQ(SdkManager::Instance()->Class().name, agent);
        EXPECT_EQ(bool(Shown("bridge_login")), SdkTagUtil::HasTag(emSdkTag::LoginInTitle));
        if (Shown("bridge_login")) {
            Press("return");
            EXPECT_TRUE(SdkManager::Instance()->hasLogin(""));
        }
        EXPECT_EQ(SDKManager::Inst()->GetPriceDiscription("druid", true), label);
        SDKManager::Inst()->BuyRole("druid", {});
        Application::Run(.3);
        // Not all builds ask for a way to pay; without that window the checkout is there already.
        if (const Ref<UIPayChannelWindow> ways = FindOfType<UIPayChannelWindow>()) Tap(ways->Find("bg/button_group/btnWechat"));
        Accept();
        EXPECT_EQ(Calls(order), 1);
        EXPECT_TRUE(Owned().contains("hero 11"));
        Open("Scene_Game", build);
        Application::Run(1.5);
        EXPECT_TRUE(FindObject("/p1"));
    }
    EXPECT_EQ(PurchaseConfig::Products().at("knight_skin_8").display, "黑暗大骑士") << "the last build's store takes no such word";
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(AtTheStore, APurchaseIsReportedWithTypedProperties) {
    Open("HeroRoom");
    for (int purchase = 0; purchase < 5; ++purchase) GenericPayProcesser::Inst()->ProcessPurchase("5", false);
    std::map<std::string, int> events;
    for (const std::string& line : Split(*Files::Read(folder + "/analytics.jsonl"), '\n')) {
        // Split leaves an empty piece after the last line break, which is no JSON.
        if (line.empty()) continue;
        const Data event = Data::parse(line);
        ++events[event["event"]];
        // The price went in as the text "5"; JSON doesn't hold a text equal to a number, so this
        // passes only if it was written as a number.
        if (event["event"] == "pay_success") { EXPECT_EQ(event["properties"]["price"], 5); }
        if (event["event"] == "app_on_active") { EXPECT_EQ(event["properties"]["first_active"], true); }
    }
    for (const auto& [name, times] :
         {std::pair{"app_on_active", 1}, {"Activate", 1}, {"pay_success", 5}, {"FirstPurchase", 2}, {"ThreeTimesPurchase", 4}})
        EXPECT_EQ(events[name], times) << name;
}

TEST_F(AtTheStore, TheRecordOfPurchasesIsEncipheredAndReadBack) {
    Open("Title");
    PurchaseRecorder::LoadRecords();
    PurchaseRecorder::RecordPurchase("pkg_0", "x");
    // Looks at the raw bytes: the product's name must not be readable in the file, yet must come
    // back after the next load.
    EXPECT_EQ(Files::Read(PurchaseRecorder::FilePath())->find("pkg_0"), std::string::npos);
    PurchaseRecorder::LoadRecords();
    EXPECT_TRUE(PurchaseRecorder::records().at(0).starts_with("pkg_0;20"));
    // Persian digits count like Latin ones, and the currency behind them is dropped.
    EXPECT_EQ(PriceParserUtil::ToCorrectPrice("۵۰۰۰۰ rial"), 50000);
}

}  // namespace
