// Who plays, how old they are, and how long they may.
#pragma once

#include <climits>

#include "game/data/remote/config.h"

struct RealNameConfig : IConfig {
    bool openRealName = true, openRealNameChange = false, openAntiAdditionNight = false, openAntiAdditionTime = false,
         openAntiAdditionPurchase = false, checkRealnamAfterlogin = true;
    float halfHour = 1.5f, halfFactor = .5f, zeroHour = 1.5f, zeroHourVacation = 3, zeroFactor = 0;
    int nightLimitAge = 18;
    std::string privacyUrl, policyUrl;
    bool coinPickable = true, forceQuit = true, showDWin = false;
};

struct UIWindowGuideRealName {
    enum class ShowType { OHM, VIVO, Other, NotShow };
};

// Records by account; without one, that of the account in use.
struct RealNameUtil {
    inline static bool getRealName = false;  // the shop has told who it is
    inline static UIWindowGuideRealName::ShowType showType = UIWindowGuideRealName::ShowType::NotShow;

    static std::shared_ptr<RealNameConfig> config() { return ConfigManager::GetCurrectUseConfig<RealNameConfig>(); }
    static void HandleDefaultRealNameConfig() {
        UNBUILT("real-name rules");
        config()->openRealName = config()->checkRealnamAfterlogin = false;
    }
    static void AddAfterChannelLoginCheckRealNameAndCountingTime() { UNBUILT("real names"); }
    static bool NeedShowWarm() { return true; }
    static std::string AccountId() { return "local"; }
    static bool IsRegistered() { return false; }
    static bool TryGetBirthdayTicks(std::int64_t&, const std::string& = {}) { return UNBUILT("real names"), false; }
    static bool TryGetPersonName(const std::string&, std::string&) { return UNBUILT("real names"), false; }
    static float IncomeFactor() { return 1; }  // of what minors earn after hours
    static int Age() { return -1; }
    static void SetBirthdayTicks(std::int64_t, const std::string& = {}) { UNBUILT("real names"); }
    static void SetPersonName(const std::string&, const std::string& = {}) { UNBUILT("real names"); }
    static void SetPersonID(const std::string&, std::uint32_t) { UNBUILT("real names"); }
    static int RealNameChangeCount() { return 0; }
    static void SetRealNameChangeCount(int) { UNBUILT("real names"); }
    static int ThisDayTime() { return 0; }  // seconds
    static void SetThisDayTime(int) { UNBUILT("real names"); }
    static int LastResetAdditionDay() { return 0; }
    static void SetLastResetAdditionDay(int) { UNBUILT("real names"); }
    static bool TryReset() { return UNBUILT("real names"), false; }
    inline static bool NeedShowChannelCheckRealNameIfNotRegiste = true, NeedOpenCloudSaveAfterRequesetRealName = false;
    static void OnRealNameData(const std::string&, const std::string&, const std::string&, const std::string&, const std::string&) {
        UNBUILT("real names");
    }
    static bool IsPurchasePermitted() { return UNBUILT("the purchase limits of minors"), true; }
    static void OnPurchase(const std::string&) { UNBUILT("the purchase limits of minors"); }
    static void RequestChannelRealNameData() { UNBUILT("real names"); }
};

struct UIWindowAntiAddiction {
    static std::string GetPurchaseWarnText() { return UNBUILT("the purchase limits of minors"), ""; }
};

struct GameTimeCounter {
    inline static int lastTime = 0;  // seconds that the session before this one lasted
    static void StartCounting(Ref<Behaviour>) { UNBUILT("counting play time"); }
    static void LoadTime() { UNBUILT("counting play time"); }
};

struct UIWindowRealName {
    static void GiveRealNameAward() { UNBUILT("the real-name reward"); }
};

struct PrivacyPolicyUtil {
    static void HandleDefaultPrivacyConfig() { UNBUILT("the privacy rules"); }
    static bool NeedShowPrivacyPolicy() { return false; }
    static bool HasAgreePrivacyPolicy() { return false; }
};
