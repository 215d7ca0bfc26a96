// The whole game with its play limits switched on, and a calendar that the test sets.
#pragma once

#include "../sdk/store.h"
#include "game/account/limits/limit_windows.h"
#include "game/account/limits/play_time.h"
#include "game/account/limits/real_name_windows.h"
#include "game/account/net_time.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/saves/setting_data.h"
#include "game/screens/title/title.h"
#include "game/windows/canvas_root.h"

class UnderLimits : public AtTheStore {
protected:
    static constexpr int guest = -1;  // in place of an age
    static constexpr const char* wednesday = "2026-03-11 15:00:00";

    // As a new launch would find it. Testers have a store in the ordinary build, and read more in some texts.
    void Launch(const std::string& scene, const std::string& build = "common", bool testers = true) {
        Application::Stop();
        ConfigManager::currectUseConfig.clear();
        Files::SetFolder(folder);
        SettingData::Load();
        CloudSaveUtil::Forget();
        GameTimeCounter::lastTime = GameTimeCounter::thisTime = 0;
        GameTimeCounter::lastReportTime = 280;
        UIWindowAntiAddiction::warnIndex = -1;
        UIWindowGuestConfirm::countDown = 6;
        UITitle::realNameHandled = NetTime::networkTime = false;
        RealNameUtil::NeedShowChannelCheckRealNameIfNotRegiste = true;
        Open(scene, build, testers && build == "common");
        UiUtil::SwitchLanguage("English");
        RealNameUtil::CheckIncomeFactor();
    }
    static RealNameConfig& Rules() { return *RealNameUtil::config(); }
    static void LimitEverything() {
        Rules().openAntiAdditionTime = Rules().openAntiAdditionNight = Rules().openAntiAdditionPurchase = true;
    }

    static void SetNow(const std::string& time) { NetTime::Time() = DateTime::Parse(time).value(); }
    static std::int64_t Ticks(const DateTime& day) { return day.Seconds() - DateTime::FromUnix(0).Seconds(); }
    // Somebody of this age, who has played so long today.
    static void Be(int age, int played = 0, const std::string& now = wednesday) {
        SetNow(now);
        SettingData::data().account2Birthday.clear();
        if (age != guest) RealNameUtil::SetBirthdayTicks(Ticks({NetTime::Time().year - age, 1, 1}));
        RealNameUtil::SetLastResetAdditionDay(NetTime::Today());
        RealNameUtil::SetThisDayTime(played);
        GameTimeCounter::LoadTime();
        GameTimeCounter::passTime = 0;
        RealNameUtil::CheckIncomeFactor();
    }
    static void Count(int seconds) { GameTimeCounter::Step(seconds); }

    static Ref<Object> OnTop(const std::string& path) { return UICanvasRoot::Inst()->Find(path); }
    static std::string Words(const Ref<Object>& object) { return object ? object->GetInChildren<Text>(true)->text : "(nothing)"; }
    static bool Says(const Ref<Object>& object, const std::string& part) { return Words(object).find(part) != std::string::npos; }
};
