/*
 * Keeps each account's birthday, name, played seconds and purchases in SettingData, and answers
 * from them what the player may do now. Limits gathers these values anew for each question and
 * leaves the rules to PlayLimits; only the income factor is stored, so CheckIncomeFactor has to
 * run after a change. TryReset clears hours and purchases when a new period begins. What was
 * cleared by the device's clock alone is remembered, and is added back if network time shows that
 * the period hadn't ended.
 */
#include "game/account/real_name.h"

#include "game/account/limits/limit_windows.h"
#include "game/account/limits/play_time.h"
#include "game/account/net_time.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/analytics.h"
#include "game/sdk/purchases/pay_processer.h"
#include "game/sdk/sdk_config.h"

CLASS(RealNameConfig, IConfig) {
    FIELDS(openRealName, openRealNameChange, openAntiAdditionNight, openAntiAdditionTime, openAntiAdditionPurchase, checkRealnamAfterlogin,
           halfHour, halfFactor, zeroHour, zeroHourVacation, zeroFactor, nightLimitAge, privacyUrl, policyUrl, coinPickable, forceQuit,
           showDWin);
}

RealNameConfig::RealNameConfig() : IConfig("RealNameConfig") {
    const std::string site = BuildSettings::Text("privacy_site");
    // Without a site privacyUrl keeps its default, while policyUrl is taken even when it is empty.
    if (!site.empty()) privacyUrl = site + "/privacy-notice/";
    policyUrl = BuildSettings::Text("policy_page");
}

std::string RealNameConfig::ToString() const {
    return Format(
        "openRealName:{0}, openAntiAdditionNight:{1}, openAntiAdditionTime:{2}, checkRealnamAfterlogin:{3}",
        {BoolText(openRealName), BoolText(openAntiAdditionNight), BoolText(openAntiAdditionTime), BoolText(checkRealnamAfterlogin)});
}

void RealNameUtil::HandleDefaultRealNameConfig() {
    RealNameConfig& rules = *config();
    const bool pellmar = SdkConfigManager_RunTime::config().agentName == "Pellmar";
    rules.openRealNameChange = rules.openAntiAdditionNight = rules.openAntiAdditionTime = rules.openAntiAdditionPurchase = false;
    // For this agent registration is open even on the channels that otherwise go without it. It
    // also checks after login, which makes TimeAccount count hours by account and no longer by
    // device.
    rules.openRealName = pellmar || !(ChannelConfig::IsBazaar() || ChannelConfig::IsHuaWeiOutseas());
    rules.checkRealnamAfterlogin = pellmar;
    LogUtil::Log(rules.ToString());
}

// --- What is kept ---

std::string RealNameUtil::AccountId() {
    const std::string uid = CloudSaveUtil::uid();
    // With checkRealnamAfterlogin the uid is returned even while it is empty, so what is stored
    // then doesn't land under LOCAL.
    return config()->checkRealnamAfterlogin || !uid.empty() ? uid : RGGameConst::LOCAL;
}

// Unless a channel says who plays, time is the device's: another account brings no new hours.
static std::string TimeAccount() { return RealNameUtil::config()->checkRealnamAfterlogin ? RealNameUtil::AccountId() : RGGameConst::LOCAL; }

template <class T> static void KeepIfChanged(OrderedMap<std::string, T>& values, const std::string& account, const T& value) {
    // A missing entry is stored even if the value equals the default, because its presence counts:
    // a birthday entry is what makes somebody registered. An unchanged value costs no write to the
    // disk.
    if (values.contains(account) && values.at(account) == value) return;
    values[account] = value;
    SettingData::Save();
}

bool RealNameUtil::TryGetBirthdayTicks(std::int64_t& ticks, const std::string& account) {
    return SettingData::data().GetBirthday(account, ticks);
}
void RealNameUtil::SetBirthdayTicks(std::int64_t ticks, const std::string& account) {
    KeepIfChanged(SettingData::data().account2Birthday, account, ticks);
}
bool RealNameUtil::TryGetPersonName(const std::string& account, std::string& name) {
    return SettingData::data().GetPersonName(account, name);
}
void RealNameUtil::SetPersonName(const std::string& name, const std::string& account) {
    KeepIfChanged(SettingData::data().account2Name, account, name);
}
bool RealNameUtil::GetPersonID(const std::string& account, std::uint32_t& hash) { return SettingData::data().GetPersonID(account, hash); }
void RealNameUtil::SetPersonID(const std::string& account, std::uint32_t hash) {
    KeepIfChanged(SettingData::data().account2PersonId, account, hash);
}
int RealNameUtil::RealNameChangeCount() { return SettingData::data().GetRealNameChangeCount(AccountId()); }
void RealNameUtil::SetRealNameChangeCount(int count) {
    // The count is kept in one byte, so it must stay below 256.
    if (count != RealNameChangeCount()) KeepIfChanged(SettingData::data().account2ChangeCount, AccountId(), std::uint8_t(count));
}
int RealNameUtil::ThisDayTime() { return SettingData::data().GetThisDayTime(TimeAccount()); }
void RealNameUtil::SetThisDayTime(int seconds) {
    SettingData::data().SetThisDayTime(TimeAccount(), seconds);
    SettingData::Save();
}
int RealNameUtil::LastResetAdditionDay() { return SettingData::data().GetResetAddtionTimeDay(TimeAccount()); }
void RealNameUtil::SetLastResetAdditionDay(int day) {
    SettingData::data().SetResetAddtionTimeDay(TimeAccount(), day);
    SettingData::Save();
}
int RealNameUtil::PurchaseThisMonth() { return SettingData::data().GetPurchaseTotal(AccountId()); }
void RealNameUtil::SetPurchaseThisMonth(int total) {
    SettingData::data().SetPurchaseTotal(AccountId(), total);
    SettingData::Save();
}

// --- Age ---

bool RealNameUtil::IsRegistered() {
    std::int64_t ticks = 0;
    return TryGetBirthdayTicks(ticks);
}

bool RealNameUtil::TryGetEarlyBirthTicks(std::int64_t& ticks) {
    const std::string uid = CloudSaveUtil::uid();
    std::int64_t of_device = 0, of_account = 0;
    const bool device = TryGetBirthdayTicks(of_device, RGGameConst::LOCAL), account = !uid.empty() && TryGetBirthdayTicks(of_account, uid);
    // The earlier birthday wins, so the older of the two people decides: 2012 on the device and
    // 1990 on the account give 1990. With only one known, that one is taken; with none, ticks is 0
    // and the result false.
    ticks = device && account ? std::min(of_device, of_account) : device ? of_device : account ? of_account : 0;
    return device || account;
}

int RealNameUtil::GetAge(std::int64_t ticks) {
    const DateTime birth = DateTime::FromUnix(ticks), now = NetTime::Time();
    // Month and day are compared as a pair, and a birthday still to come takes one year off. Born
    // on 15 June 2010, somebody is 13 on 14 June 2024 and 14 a day later. A birth date ahead of
    // the clock gives 0, not a negative age.
    const bool birthday_to_come = std::pair(now.month, now.day) < std::pair(birth.month, birth.day);
    return std::max(0, now.year - birth.year - birthday_to_come);
}

int RealNameUtil::Age() {
    std::int64_t ticks = 0;
    // This may know an age from the device while the account itself isn't registered.
    // PlayLimits::Free asks for both, so such a player still counts as a guest.
    return TryGetEarlyBirthTicks(ticks) ? GetAge(ticks) : -1;
}

// --- Limits ---

PlayLimits RealNameUtil::Limits() {
    return {.limited = ChannelConfig::NeedAntiAddition(),
            .registered = IsRegistered(),
            .age = Age(),
            .played = ThisDayTime(),
            .now = NetTime::Time(),
            .rules = config()};
}

bool RealNameUtil::IsVacationSpecial(const DateTime& time) { return IsHoliday(time); }
bool RealNameUtil::IsWorkdaySpecial(const DateTime& time) { return IsWorkedWeekend(time); }
bool RealNameUtil::IsVacation() { return Limits().IsRestDay(); }
int RealNameUtil::HalfIncomeTime() { return Limits().HalfTime(); }
int RealNameUtil::ZeroIncomeTime() { return Limits().FullTime(); }
bool RealNameUtil::NightLimited() { return Limits().IsNight(); }
bool RealNameUtil::IsIncomeChanged(int oldSecond, int newSecond) { return Limits().FactorChanges(oldSecond, newSecond); }
void RealNameUtil::CheckIncomeFactor() { income_factor = Limits().Factor(); }

int RealNameUtil::RemainTime() {
    const int left = Limits().TimeLeft();
    // ThisDayTime grows only when a step ends, so the seconds since then are taken off here: 100
    // left and a passTime of 12.7 give 88. Unlimited is passed on untouched, or it would no longer
    // compare equal to itself.
    return left == unlimited ? left : std::max(0, left - int(GameTimeCounter::passTime));
}

void RealNameUtil::RefreshAndCheck() {
    if (!ChannelConfig::NeedCheckRealName() || !ChannelConfig::NeedAntiAddition()) return;
    // The last warning is forgotten first, so that CheckTime judges from no_warning and not from
    // what was shown before.
    UIWindowAntiAddiction::warnIndex = PlayLimits::no_warning;
    UIWindowAntiAddiction::CheckTime();
    CheckIncomeFactor();
}

// --- New days ---

// The year and month that a day index was made in. FromDuskwardDay is a day early for each leap year since 2000.
static std::pair<int, int> MonthOf(int day_index) {
    // The index takes every year as 365 days, and 730000 is 2000 times 365. Index 8800 gives
    // 738799 days: year 2024 with 39 left over, which is 9 February. Index 0 falls on 31 December
    // 1999.
    const int days = day_index + 730000 - 1;
    const DateTime date = DateTime{days / 365, 1, 1}.AddDays(days % 365);
    return {date.year, date.month};
}

// What a new day or month has cleared that only the device's clock tells of. A child may have turned it, so it comes back if the first
// server that answers knows of no new one.
struct Cleared {
    // Whose amount it is; ToProve drops it if another account is in use by then.
    std::string account;
    int began = 0;  // the day from which it was counted
    int amount = 0;
};
// These live in memory only, one of each kind, and a later clearing without network time replaces
// the earlier one.
static std::optional<Cleared> cleared_hours, cleared_purchases;

static std::optional<Cleared> ToProve(std::optional<Cleared>& cleared, const std::string& account) {
    std::optional<Cleared> taken;
    // Before network time is known nothing is taken and the entry waits. The swap empties it, so
    // each clearing is judged once.
    if (NetTime::networkTime) std::swap(taken, cleared);
    return taken && taken->account == account ? taken : std::nullopt;
}

// Hours are the device's, purchases each account's own: they don't begin anew together.
static void ForgetLastMonth() {
    if (!ChannelConfig::NeedLimitPurchase()) return;
    SettingData& settings = SettingData::data();
    const std::string account = RealNameUtil::AccountId();
    const auto later_than = [](int& last) {
        // Called only because it may correct last, which it takes by reference; MonthOf needs the
        // corrected day. The pairs compare the year first, so January 2025 is later than December
        // 2024.
        NetTime::DaysSince(last);
        const DateTime& now = NetTime::Time();
        return std::pair(now.year, now.month) > MonthOf(last);
    };
    // This must come before the usual check, which then starts from the restored day. What was
    // bought since the clearing is kept: 300 cleared and 50 spent after it make 350. If the month
    // really is a new one, the old amount stays forgotten.
    if (auto was = ToProve(cleared_purchases, account); was && !later_than(was->began)) {
        settings.SetResetPurchaseDay(account, was->began);
        RealNameUtil::SetPurchaseThisMonth(RealNameUtil::PurchaseThisMonth() + was->amount);
    }
    int last = settings.GetResetPurchaseDay(account);
    // Copied before later_than can change last, so that a later proof starts from the day as it
    // was stored.
    const int counted_from = last;
    const bool later = later_than(last);
    settings.SetResetPurchaseDay(account, later ? NetTime::Today() : last);
    if (!later) return;
    // The amount has to be noted before the next line sets it to 0.
    if (!NetTime::networkTime) cleared_purchases = {account, counted_from, RealNameUtil::PurchaseThisMonth()};
    RealNameUtil::SetPurchaseThisMonth(0);
}

// Returns true only for a registered minor's new day. A guest's new hour is cleared as well but
// gives false, so a caller who needs to know of it compares LastResetAdditionDay before and after,
// as GameTimeCounter::Step does.
bool RealNameUtil::TryReset() {
    const bool registered = IsRegistered(), minor = registered && !IsAdult() && ChannelConfig::NeedAntiAddition();
    LogUtil::LogFormat("TryReset registered:{0} adult:{1} now:{2}",
                       {BoolText(registered), BoolText(IsAdult()), NetTime::Time().ToText("%F %T")});
    if (minor) ForgetLastMonth();
    const auto due_since = [&](int& last) {
        const int days = NetTime::DaysSince(last);
        // A registered minor begins anew after 1 day, a registered adult never, and a guest after
        // 15 days: on day 14 the used hour still counts.
        return registered ? minor && days >= 1 : days >= PlayLimits::guest_days;
    };
    // As with purchases, hours cleared too early come back on top of those played since: 3000 and
    // 200 make 3200 seconds.
    if (auto was = ToProve(cleared_hours, TimeAccount()); was && !due_since(was->began)) {
        SetLastResetAdditionDay(was->began);
        SetThisDayTime(ThisDayTime() + was->amount);
    }
    int last = LastResetAdditionDay();
    const bool due = due_since(last);
    if (due && !NetTime::networkTime) cleared_hours = {TimeAccount(), LastResetAdditionDay(), ThisDayTime()};
    if (due) SetThisDayTime(0);
    // DaysSince may have corrected last without a new period; then the corrected day is stored. If
    // nothing changed, nothing is written.
    if (due || last != LastResetAdditionDay()) SetLastResetAdditionDay(due ? NetTime::Today() : last);
    return due && registered;
}

void RealNameUtil::MergePlayedTime(int day, int seconds) {
    LogUtil::Log("get net playtime " + std::to_string(seconds) + ",reportday:" + std::to_string(day));
    // The server's time counts only if it is longer and its day isn't older than the one here.
    // With 600 s here on day 8800, 900 s from day 8799 are ignored, but from day 8800 they replace
    // the 600.
    if (ThisDayTime() < seconds && LastResetAdditionDay() <= day) {
        SetThisDayTime(seconds);
        SetLastResetAdditionDay(day);
    }
    // The day just taken over may itself be past, so the reset follows the merge. LoadTime comes
    // last: the counter would otherwise write its old seconds over the merged ones at its next
    // step.
    TryReset();
    GameTimeCounter::LoadTime();
}

// --- Purchases ---

bool RealNameUtil::IsPurchasePermitted() {
    const bool permitted = !ChannelConfig::NeedLimitPurchase() || Limits().MayBuy(PurchaseThisMonth());
    if (!permitted) FirebaseUtil::LogEvent("PerchaseNotPermitted", "Age", std::to_string(Age()));
    FirebaseUtil::LogEvent("PerchasePermitted", "Permitted", BoolText(permitted));
    return permitted;
}

void RealNameUtil::OnPurchase(const std::string& itemKey) {
    if (!ChannelConfig::NeedLimitPurchase() || IsAdult()) return;
    // A new month has to begin before the price is added, or the next reset would clear this
    // purchase together with last month's.
    ForgetLastMonth();
    SetPurchaseThisMonth(PurchaseThisMonth() + GenericPayProcesser::Inst()->GetProductInfoByName(itemKey).price);
}

void RealNameUtil::MergePurchases(const SettingData& others) {
    SettingData& settings = SettingData::data();
    const auto spent = [](const SettingData& by, const std::string& account) {
        return std::pair(MonthOf(by.GetResetPurchaseDay(account)), by.GetPurchaseTotal(account));
    };
    for (const auto& [account, total] : others.account2PurchaseTotal) {
        // The month is compared first, then the total. 20 spent in June replace 500 from May, and
        // within one month the larger total wins. They aren't added up, since both sides may hold
        // the same purchases. Nothing is saved here.
        if (spent(others, account) <= spent(settings, account)) continue;
        settings.SetResetPurchaseDay(account, others.GetResetPurchaseDay(account));
        settings.SetPurchaseTotal(account, total);
    }
}
