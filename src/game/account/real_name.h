// Who plays, how old they are, and how long they may: docs/play_limits.md.
#pragma once

#include "game/account/limits/play_limits.h"
#include "game/data/remote/config.h"

class SettingData;

// The switches of the rules. Every limit is off until a document from the file server turns it on.
struct RealNameConfig : IConfig {
    bool openRealName = true;
    bool openRealNameChange = false;  // a registration may be changed once
    bool openAntiAdditionNight = false, openAntiAdditionTime = false, openAntiAdditionPurchase = false;
    bool checkRealnamAfterlogin = true;       // the channel knows the player's age, not the maker's server
    float halfHour = 1.5f, halfFactor = .5f;  // after so many hours a minor earns so much ...
    float zeroHour = 1.5f;                    // ... and after so many `zeroFactor`
    float zeroHourVacation = 3, zeroFactor = 0;
    int nightLimitAge = 18;
    std::string privacyUrl, policyUrl;  // the maker's privacy notice, and the page about the limits
    bool coinPickable = true;           // false: coins and energy shrink with the factor, too
    bool forceQuit = true;              // a limit ends play, instead of lowering what is earned
    bool showDWin = false;              // the testers' panel

    RealNameConfig();
    std::string ToString() const;
};

// Which guide to the real-name check a player is shown.
enum class RealNameGuide { OHM, VIVO, Other, NotShow };

// What is known of whoever plays, and what PlayLimits says about them now. "Now" is NetTime::Time, which doesn't move by itself. Guests
// are those who haven't said who they are.
class RealNameUtil {
public:
    static constexpr const char* UnKnownName = "***";
    static constexpr std::int64_t AdultTicks = 31507200;  // the birthday of whoever a channel calls an adult
    static constexpr int adult_age = PlayLimits::adult_age, unlimited = PlayLimits::unlimited;

    static std::shared_ptr<RealNameConfig> config() { return ConfigManager::GetCurrectUseConfig<RealNameConfig>(); }
    static void HandleDefaultRealNameConfig();

    // What the settings keep for each account. Birthdays are seconds since 1970; the identity number is kept only as the server's hash.
    static std::string AccountId();
    static bool TryGetBirthdayTicks(std::int64_t& ticks, const std::string& account = AccountId());
    static void SetBirthdayTicks(std::int64_t ticks, const std::string& account = AccountId());
    static bool TryGetPersonName(const std::string& account, std::string& name);
    static bool TryGetPersonName(std::string& name) { return TryGetPersonName(AccountId(), name); }
    static void SetPersonName(const std::string& name, const std::string& account = AccountId());
    static bool GetPersonID(const std::string& account, std::uint32_t& hash);
    static bool GetPersonID(std::uint32_t& hash) { return GetPersonID(AccountId(), hash); }
    static void SetPersonID(const std::string& account, std::uint32_t hash);
    static int RealNameChangeCount();
    static void SetRealNameChangeCount(int count);
    static bool RealNameChanged() { return RealNameChangeCount() != 0; }
    static int ThisDayTime();  // seconds
    static void SetThisDayTime(int seconds);
    static int LastResetAdditionDay();
    static void SetLastResetAdditionDay(int day);
    static int PurchaseThisMonth();
    static void SetPurchaseThisMonth(int total);

    // Age.
    static bool IsRegistered();
    static bool TryGetEarlyBirthTicks(std::int64_t& ticks);  // of the device's and the account's owner, the older one
    static int GetAge(std::int64_t ticks);
    static int Age();  // -1 if nobody knows
    static bool IsAdult() { return Age() >= adult_age; }

    static PlayLimits Limits();

    // Time, in seconds.
    static bool IsVacation();
    static bool IsVacationSpecial(const DateTime& time);
    static bool IsWorkdaySpecial(const DateTime& time);
    static int HalfIncomeTime();
    static int ZeroIncomeTime();
    static bool NightLimited();
    static int RemainTime();
    static bool IsIncomeChanged(int oldSecond, int newSecond);
    static bool TryReset();                             // true when a minor's new day has begun
    static void MergePlayedTime(int day, int seconds);  // what the server remembers of this device

    // The share of all rewards that the player gets, as it was worked out last.
    static float IncomeFactor() { return income_factor; }
    static void CheckIncomeFactor();
    static bool GuestAddicted() { return !IsRegistered() && IncomeFactor() == 0; }
    static bool NeedForceQuit() { return config()->forceQuit && !IsAdult() && IncomeFactor() == 0; }
    static void RefreshAndCheck();  // somebody else may be playing now: warnings are due anew

    static bool IsPurchasePermitted();
    static void OnPurchase(const std::string& itemKey);
    static void MergePurchases(const SettingData& others);  // of each account the later month's total counts, or the higher one

    // Where a channel knows the player's age (limits/channel_real_name.cpp).
    inline static std::int64_t Young = 1483200000;  // the birthday of whoever it calls a minor
    inline static bool getRealName = false;         // it has answered
    inline static RealNameGuide showType = RealNameGuide::OHM;
    inline static std::string DescribeText;                              // of the reminder to log in
    inline static bool NeedShowChannelCheckRealNameIfNotRegiste = true;  // "not verified" opens its verification
    inline static bool NeedOpenCloudSaveAfterRequesetRealName = false;

    static bool NeedShowWarm() { return true; }
    static void AddAfterChannelLoginCheckRealNameAndCountingTime();
    static void RequesetRealNameData_CountTime();
    static void RequestChannelRealNameData();
    static void ShowChannelCheckRealName();
    static void OnRealNameData(const std::string& status, const std::string& realName, const std::string& idCard,
                               const std::string& cardType, const std::string& leftTime);
    static void DoHandleRealNameData(const std::string& status, const std::string& realName, const std::string& idCard,
                                     const std::string& cardType, const std::string& leftTime);
    static bool IsChannelLogined();  // whether play may begin; if not, it says why
    static Routine ShowMsgAndTryLogin();

private:
    inline static float income_factor = 1;
};
