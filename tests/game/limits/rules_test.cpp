/*
 * Checks the rules behind the play limits by calling them directly: what age, seconds played, date
 * and switches allow, and when the day's time and the month's spending are cleared, merged or
 * kept. Launch comes first in the tests because it reloads the settings and clears the config in
 * use; then the switches are set, and then Be fixes clock, age and seconds together. From there a
 * test moves the clock with SetNow or adds seconds with Count, and reads back what RealNameUtil
 * and GameTimeCounter made of it.
 */
#include "game/account/account_settings.h"
#include "game/account/real_name.h"
#include "game/data/saves/data_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/sdk/purchases/pay_processer.h"
#include "limits.h"

namespace {

// All rows share one launch, so each pass sets every switch, both thresholds, the seconds, the
// spending and the warning index again before it looks at the results.
TEST_F(UnderLimits, AgeTimeDateAndSwitchesDecideFactorWarningAndPurchases) {
    // Switches: t time, n night, p purchases, q a limit ends play. Without q the thresholds are 1 h and 2 h.
    struct Case {
        int age, played;
        const char *now, *switches;
        int spent;
        float factor;
        const char* warning;  // a part of it
        bool may_buy;
    };
    // The rows sit on both sides of each edge. A minor's time is up at 5400 s, but the warning
    // needs 5401; a guest is warned at 3600 already. Free days allow three hours: 10799 s still
    // earns, 10801 doesn't. Night runs from 22:00:00 up to 07:59:59, and doesn't touch a guest.
    // Spending stops at 400 for ages 16 and 17, at 200 from 8 to 15, and at once below 8.
    const Case cases[] = {
        {guest, 99999, wednesday, "q", 0, 1, nullptr, true},
        {guest, 3599, wednesday, "tnpq", 0, 1, nullptr, false},
        {guest, 3600, wednesday, "tnq", 0, 0, "as a guest is over", true},
        {guest, 9000, "2026-03-11 23:00:00", "nq", 0, 1, nullptr, true},
        {18, 99999, "2026-03-11 23:00:00", "tnpq", 9999, 1, nullptr, true},
        {17, 5399, wednesday, "tnpq", 399, 1, nullptr, true},
        {16, 5400, wednesday, "tnpq", 400, 0, nullptr, false},
        {16, 5401, wednesday, "tnpq", 200, 0, "1.5 hours today, which is all", true},
        {15, 10799, "2026-03-14 12:00:00", "tnpq", 200, 1, nullptr, false},  // a Saturday
        {8, 10801, "2026-03-15 12:00:00", "tnpq", 199, 0, "3 hours today", true},
        {7, 6000, "2020-02-01 12:00:00", "tnpq", 0, 0, "1.5 hours", false},  // a Saturday that is worked
        {12, 6000, "2020-01-24 12:00:00", "tnq", 900, 1, nullptr, true},     // a holiday on a Friday
        {12, 0, "2026-03-11 21:59:59", "tnq", 0, 1, nullptr, true},
        {12, 0, "2026-03-11 22:00:00", "tnq", 0, 0, "under 18. You can't play between", true},
        {12, 0, "2026-03-11 07:59:59", "n", 0, 0, "earn no rewards", true},
        {12, 99999, "2026-03-11 08:00:00", "nq", 0, 1, nullptr, true},
        {12, 0, "2026-03-11 23:00:00", "tq", 0, 1, nullptr, true},
        {12, 3599, wednesday, "t", 0, 1, nullptr, true},
        {12, 3600, wednesday, "t", 0, .5f, nullptr, true},
        {12, 3601, wednesday, "t", 0, .5f, "1 hours today, so you earn less", true},
        {12, 7201, wednesday, "t", 0, 0, "2 hours today, so there are no more", true},
    };
    Launch("Title");
    for (const Case& c : cases) {
        SCOPED_TRACE(std::to_string(c.age) + " years, " + std::to_string(c.played) + " s, " + c.now + ", " + c.switches);
        // A letter that is absent switches its rule off, so nothing carries over from the row
        // before.
        const auto on = [&](char letter) { return std::string_view(c.switches).find(letter) != std::string_view::npos; };
        Rules().openAntiAdditionTime = on('t'), Rules().openAntiAdditionNight = on('n'), Rules().openAntiAdditionPurchase = on('p');
        Rules().forceQuit = on('q');
        // With q both thresholds are 1.5 h, so the factor drops from 1 straight to 0. Without it
        // there is a step between: 3600 s gives .5 and 7201 s gives 0.
        Rules().halfHour = on('q') ? 1.5f : 1, Rules().zeroHour = on('q') ? 1.5f : 2;
        // Has to follow the switches, because Be ends by working out the income factor from them.
        Be(c.age, c.played, c.now);
        RealNameUtil::SetPurchaseThisMonth(c.spent);
        // Be leaves this index alone, and a warning given in an earlier row would keep this row's
        // from showing.
        UIWindowAntiAddiction::warnIndex = -1;

        EXPECT_EQ(RealNameUtil::IncomeFactor(), c.factor);
        EXPECT_EQ(RealNameUtil::IsPurchasePermitted(), c.may_buy);
        // This call also opens the window whose words are read next.
        EXPECT_EQ(UIWindowAntiAddiction::CheckTime(), c.warning != nullptr);
        const Ref<Object> words = OnTop("window_anti_addiction/panel/desc");
        EXPECT_TRUE(!c.warning || Says(words, c.warning)) << Words(words);
        Destroy(OnTop("window_anti_addiction"));
        Application::Step();
    }
}

// Birthdays belong to the account, the seconds played to the device. Account 77 starts
// unregistered but with the same 1000 s, and logging out brings back the age of 12 recorded
// without an account.
TEST_F(UnderLimits, TheNewAgeCountsFromTheBirthdayAndTheOlderRecordWins) {
    Launch("Title");
    EXPECT_EQ(RealNameUtil::Age(), -1);
    RealNameUtil::SetBirthdayTicks(Ticks({2008, 3, 11}));
    // The age changes at midnight of the birthday. A clock that stands before the birth gives 0,
    // not a negative age.
    for (const auto& [now, age] : {std::pair{"2026-03-10 23:59:59", 17}, {"2026-03-11 00:00:00", 18}, {"2001-01-01", 0}}) {
        SetNow(now);
        EXPECT_EQ(RealNameUtil::Age(), age) << now;
    }

    LimitEverything();
    Be(12, 1000);
    CloudSaveUtil::SetUid("77");
    EXPECT_FALSE(RealNameUtil::IsRegistered());
    EXPECT_EQ(RealNameUtil::ThisDayTime(), 1000) << "time is the device's";
    RealNameUtil::SetBirthdayTicks(Ticks({1990, 1, 1}));
    EXPECT_TRUE(RealNameUtil::IsAdult());
    CloudSaveUtil::SetUid("");
    EXPECT_EQ(RealNameUtil::Age(), 12);
}

TEST_F(UnderLimits, AnotherAccountBringsNoNewHoursAndAWrongClockTakesNone) {
    Launch("Title");
    LimitEverything();
    Be(12, 5000);
    for (const char* account : {"77", "78"}) {
        CloudSaveUtil::SetUid(account);
        RealNameUtil::SetBirthdayTicks(Ticks({2014, 1, 1}));
        Count(10);
        EXPECT_GE(RealNameUtil::ThisDayTime(), 5000) << account;
    }
    struct Date {
        const char* now;
        bool new_hours;
    };
    // The clock jumps a year ahead, comes back, and then moves on by one day. Coming back gives no
    // new hours, but 2026-03-12 does, although the last reset happened in 2027.
    for (const auto& [now, new_hours] : {Date{"2027-03-11 15:00:00", true}, {wednesday, false}, {"2026-03-12 15:00:00", true}}) {
        RealNameUtil::SetThisDayTime(5000);
        RealNameUtil::SetPurchaseThisMonth(150);
        SetNow(now);
        RealNameUtil::TryReset();
        EXPECT_EQ(RealNameUtil::ThisDayTime(), new_hours ? 0 : 5000) << now;
    }
    SetNow("2026-04-01 15:00:00");
    RealNameUtil::TryReset();
    EXPECT_EQ(RealNameUtil::PurchaseThisMonth(), 0) << "nor does it lock the purchases for a year";
}

// The first hours of a launch go by the device's clock, until a server has answered.
TEST_F(UnderLimits, AChildWhoTurnsTheClockHasNoNewHoursOnceAServerAnswers) {
    Launch("Title");
    LimitEverything();
    constexpr const char* later = "2026-04-12 15:00:00";
    for (const char* server : {wednesday, later}) {
        Be(12, 5000);
        RealNameUtil::TryReset();
        RealNameUtil::SetPurchaseThisMonth(150);
        SetNow(later);
        RealNameUtil::TryReset();
        EXPECT_EQ(RealNameUtil::ThisDayTime() + RealNameUtil::PurchaseThisMonth(), 0);
        RealNameUtil::SetThisDayTime(20);

        // When the server says it is still Wednesday, the hours and purchases dropped on the false
        // date return: 5000 + 20 = 5020 s, and 150 spent. When it confirms the later date, the 20
        // s and the 0 stand.
        SetNow(server);
        NetTime::networkTime = true;
        RealNameUtil::TryReset();
        EXPECT_EQ(RealNameUtil::ThisDayTime(), server == later ? 20 : 5020);
        EXPECT_EQ(RealNameUtil::PurchaseThisMonth(), server == later ? 0 : 150);
        // The next pass has to begin on the device's clock again.
        NetTime::networkTime = false;
    }
}

TEST_F(UnderLimits, AMonthsPurchasesAreForgottenOnlyInALaterMonth) {
    Launch("Title");
    LimitEverything();
    Be(12, 0, "2026-02-27 12:00:00");
    // The first days of a month lie in the one before by FromDuskwardDay.
    for (const auto& [now, kept] : {std::pair{"2026-03-01", false}, {"2026-03-02", true}, {"2026-03-31", true}, {"2027-03-15", false}}) {
        // Put in anew, since some passes clear it. The last date is March again but a year later,
        // so comparing the month's number alone would wrongly keep the 150.
        RealNameUtil::SetPurchaseThisMonth(150);
        RealNameUtil::SetThisDayTime(100);
        SetNow(now);
        EXPECT_TRUE(RealNameUtil::TryReset());
        // The first call has recorded the day, so a second on the same day finds nothing to do.
        EXPECT_FALSE(RealNameUtil::TryReset());
        EXPECT_EQ(RealNameUtil::ThisDayTime(), 0);
        EXPECT_EQ(RealNameUtil::PurchaseThisMonth(), kept ? 150 : 0) << now;
    }
    const ProductInfo product = GenericPayProcesser::Inst()->ProductInfos.at(0);
    ASSERT_GT(product.price, 0);
    RealNameUtil::OnPurchase(product.name);
    // The last pass left 0, so the total is just this price.
    EXPECT_EQ(RealNameUtil::PurchaseThisMonth(), product.price);
}

// Whoever restores what he owns gets it again, but has bought it only once.
TEST_F(UnderLimits, AnOrderCountsOnceInAMonthHoweverOftenItIsRestored) {
    Launch("Title");
    LimitEverything();
    Be(12);
    const int price = GenericPayProcesser::Inst()->GetProductInfoByName("druid").price;
    ASSERT_GT(price, 0);
    for (int times = 0; times < 3; ++times) {
        // Locked again each time, so that the unlocking below can only come from this delivery.
        DataUtil::SetHeroUnlock(int(emHero::Druid), false);
        Bridge::Deliver("onRestoreOrders", "one;11");
        EXPECT_TRUE(DataUtil::GetHeroUnlock(int(emHero::Druid)));
        EXPECT_EQ(RealNameUtil::PurchaseThisMonth(), price);
    }
    EXPECT_EQ(Calls("confirmOrder one"), 3) << "the store may not have heard";
}

// The 25th is 14 days after the first play and changes nothing; the 26th is the fifteenth. The
// reset happens inside Count, with no new launch, and the 10 s of that step aren't charged: 3600 s
// remain.
TEST_F(UnderLimits, AGuestsHourComesBackOnTheFifteenthDayAlsoWhileTheGameRuns) {
    Launch("Title");
    LimitEverything();
    Rules().forceQuit = false;
    Be(guest, 3590);
    Count(10);
    EXPECT_TRUE(RealNameUtil::GuestAddicted());
    SetNow("2026-03-25 12:00:00");
    Count(10);
    EXPECT_EQ(RealNameUtil::ThisDayTime(), 3600);
    SetNow("2026-03-26 12:00:00");
    Count(10);
    EXPECT_EQ(RealNameUtil::IncomeFactor(), 1);
    EXPECT_EQ(RealNameUtil::RemainTime(), 3600);
}

TEST_F(UnderLimits, TheClockRunsInAPauseStopsAtNightAndOutlastsTheLaunch) {
    Launch("Title");
    LimitEverything();
    Be(12, 100);
    Time::SetScale(0);
    Application::Run(10);
    EXPECT_EQ(RealNameUtil::ThisDayTime(), 110);

    Be(12, 5396);
    int next = 0;
    GameTimeCounter::Step(next);
    // 5400 - 5396 = 4, so the next step is asked for exactly when the time runs out.
    EXPECT_EQ(next, 4) << "the step after which time is over isn't missed";

    Be(12, 110, "2026-03-11 23:00:00");
    Count(20);
    Launch("Title");
    EXPECT_EQ(RealNameUtil::ThisDayTime(), 110);
    // The day's time stands still at night, but this tally goes on: 10 s in the pause and 20 s
    // here. Launch zeroes it in memory, so the 30 was read from what was saved.
    EXPECT_EQ(GameTimeCounter::lastTime, 30);
    EXPECT_EQ(GameTimeCounter::totalTime, 30);
}

TEST_F(UnderLimits, TheServersPlayTimeCountsOnlyIfItIsLongerAndNotOlder) {
    Launch("Title");
    LimitEverything();
    // Against 500 s on the device, 900 from today wins, 100 from today is too short, and 900 from
    // yesterday is too old.
    for (const auto& [days_ago, seconds, after] : {std::tuple{0, 900, 900}, {0, 100, 500}, {1, 900, 500}}) {
        Be(guest, 500);
        RealNameUtil::MergePlayedTime(RealNameUtil::LastResetAdditionDay() - days_ago, seconds);
        EXPECT_EQ(GameTimeCounter::thisDayTime, after);
    }
}

TEST_F(UnderLimits, AccountSettingsAreTheDefaultsUnlessAFileCanBeRead) {
    Launch("Title");
    const auto lock_count_with = [](const char* file) {
        if (file) Files::Write(EmailUrlConst::Path() + "/config.json", file);
        // The settings are kept once read, so without this the new file would go unnoticed.
        EmailUrl::Forget();
        return EmailUrl::emailUrl().checkLockCount;
    };
    EXPECT_EQ(lock_count_with(nullptr), 3);
    EXPECT_EQ(EmailUrl::emailUrl().emailUrlData.size(), 8u);
    EXPECT_EQ(lock_count_with("{ broken"), 3);
    EXPECT_EQ(lock_count_with(R"({"checkLockCount": 9, "ContactQQs": ["a", "b", "c"], "emailUrlData": {"mail": "1", "gmail": "2"}})"), 9);
    EXPECT_EQ(EmailUrl::emailUrl().MailPage("gmail"), "1");

    std::set<std::string> pairs;
    // Three contacts make six ordered pairs. With 400 fair draws it is practically impossible to
    // miss one.
    for (int draw = 0; draw < 400; ++draw) pairs.insert(EmailUrl::GetQQString());
    EXPECT_EQ(pairs, (std::set<std::string>{"a or b", "a or c", "b or a", "b or c", "c or a", "c or b"}));
    EmailUrl::Forget();
}

}  // namespace
