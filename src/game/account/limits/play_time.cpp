#include "game/account/limits/play_time.h"

#include <random>

#include "game/account/limits/limit_windows.h"
#include "game/account/login_api.h"
#include "game/account/net_time.h"
#include "game/account/real_name.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/util/guarded.h"
#include "game/foundation/util/log_util.h"

static constexpr int first_interval = 10, report_interval = 300;

// From dice of its own: a clock in real time must not change what a seeded run draws.
static int DrawInterval() {
    static std::minstd_rand dice(static_cast<unsigned>(Time::Clock()));
    return std::uniform_int_distribution(5, 29)(dice);
}

void GameTimeCounter::StartCounting(Ref<Behaviour> executor) {
    TryResetAdditionTime();
    executor->StartRoutine(CountingTime());
    executor->StartRoutine(CountingPassTime());
}

void GameTimeCounter::TryResetAdditionTime() {
    if (ChannelConfig::NeedAntiAddition()) RealNameUtil::TryReset();
}

// Storing waits for the disk, and the game would stutter: in a level the totals wait for its end. No limit depends on them.
static bool totals_wait = false;
void GameTimeCounter::LoadTime() {
    if (!totals_wait) totalTime = PlayerSaveData::total_game_time;
    thisDayTime = RealNameUtil::ThisDayTime();
    if (lastTime != 0 || thisTime != 0) return;  // it was taken before this launch had counted anything
    lastTime = PlayerSaveData::last_game_time;
    PlayerSaveData::last_game_time = 0;
}

static std::string played_at;  // nobody plays on the title
static void StoreTotals() {
    totals_wait = Scene::Name() == RGGameConst::SCENE_GAME;
    if (totals_wait) return;
    PlayerSaveData::total_game_time = GameTimeCounter::totalTime;
    PlayerSaveData::last_game_time = GameTimeCounter::thisTime;
    if (!played_at.empty()) PlayerSaveData::last_played = std::exchange(played_at, "");
}

bool GameTimeCounter::SaveTime() {
    StoreTotals();
    LogUtil::LogFormat("Played today: {0} s, at {1}", {std::to_string(thisDayTime), DateTime::Now().ToText("%T")});
    if (!ChannelConfig::NeedCheckRealName() || !ChannelConfig::NeedAntiAddition()) return false;
    RealNameUtil::SetThisDayTime(thisDayTime);
    RealNameUtil::CheckIncomeFactor();
    return UIWindowAntiAddiction::CheckTime();
}

void GameTimeCounter::ReportTime() {
    if (ChannelConfig::NeedAntiAddition() && !RealNameUtil::IsRegistered())
        LoginApi::Inst()->SetPlayedTime(CloudSaveUtil::mac(), NetTime::Today(), thisDayTime);
}

void GameTimeCounter::Step(int& interval) {
    const int before = thisDayTime;
    if (ChannelConfig::NeedAntiAddition()) {
        // TryReset doesn't tell of a guest's new hour, and the old count would be written over it.
        const int last_reset = RealNameUtil::LastResetAdditionDay();
        if (RealNameUtil::TryReset() || RealNameUtil::LastResetAdditionDay() != last_reset) LoadTime();
        if (!RealNameUtil::NightLimited() && !RealNameUtil::GuestAddicted()) thisDayTime += interval;
    }
    totalTime += interval;
    thisTime += interval;
    if (DataUtil::IsHeroRoom() || Scene::Name() == RGGameConst::SCENE_GAME) played_at = DateTime::Now().ToText("%F %H:%M");
    const bool guest = !RealNameUtil::IsRegistered();
    if (guest) lastReportTime += interval;
    passTime = 0;

    interval = DrawInterval();
    if (const int left = RealNameUtil::RemainTime(); left >= 1) interval = std::min(interval, left);

    const bool warned = SaveTime();
    const bool is_news = RealNameUtil::IncomeFactor() > 0 || RealNameUtil::IsIncomeChanged(before, thisDayTime);
    if (!guest || !is_news || !(warned || lastReportTime > report_interval)) return;
    ReportTime();
    lastReportTime = 0;
}

// An error must not stop the clock: that would lift every limit.
Routine GameTimeCounter::CountingTime() {
    Guarded("Counting play time", LoadTime);
    passTime = 0;
    for (int interval = first_interval;;) {
        co_await RealSeconds{float(interval)};
        Guarded("Counting play time", [&] { Step(interval); });
    }
}

Routine GameTimeCounter::CountingPassTime() {
    for (;;) {
        co_await RealSeconds{.1f};
        passTime += .1f;
        if (totals_wait) StoreTotals();
    }
}
