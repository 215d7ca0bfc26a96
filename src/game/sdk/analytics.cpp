/*
 * Sends what players do to the device's side as single lines of JSON. TAUtil, FirebaseUtil and
 * WebTracker put in different things, but all go through Report, which makes one "track" call on
 * Bridge for each event. Common properties such as the device and the account are added to events
 * from TAUtil::Track alone. UmengManager goes past Report: it tells the device's side by direct
 * calls when the program starts, pauses, resumes and quits.
 */
#include "game/sdk/analytics.h"

#include <nlohmann/json.hpp>

#include "game/account/net_time.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/util/singleton.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/sdk_config.h"

namespace {

// Whatever goes wrong here, the game goes on.
void Report(const char* client, const std::string& event, const TAUtil::Properties& properties, bool with_common = false) try {
    Data line = {{"client", client}, {"event", event}, {"properties", Data::object()}};
    // The event's own properties come second, so one that shares a name with a common property
    // replaces its value.
    for (const TAUtil::Properties& some : {with_common ? TAUtil::GetDynamicSuperProperties() : TAUtil::Properties(), properties})
        for (const auto& property : some)
            std::visit([&](const auto& value) { line["properties"][property.first] = value; }, property.second);
    // With replace, bytes that aren't valid UTF-8 become replacement characters; by default dump
    // would throw, and the event would be lost.
    Bridge::Call("track", {line.dump(-1, ' ', false, Data::error_handler_t::replace)});
} catch (const std::exception& error) { Log("The event " + event + " is lost: " + error.what()); }

std::string UtcNow() {
    // Clock counts milliseconds and time_t seconds, hence the division. The text takes 19
    // characters and a closing null, which fit into the buffer's 24.
    const std::time_t now = Time::Clock() / 1000;
    std::tm parts;
    char text[24];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", gmtime_r(&now, &parts));
    return text;
}

}  // namespace

void TAUtil::Init() try {
    // Report catches its own exceptions, so what is caught here comes from outside it, such as
    // from gathering the values. If InitUserProperties throws, TrackActive isn't reached.
    InitUserProperties();
    TrackActive();
} catch (const std::exception& error) {
    Log(error.what());
    BuglyUtil::ReportException("TA Init", error.what());
}

void TAUtil::TrackActive() {
    // The number must be read before it is set: the event says true while the stored number is 0,
    // and the next line makes later calls say false.
    Track("app_on_active", "first_active", PlayerSaveData::GetInt("first_active") == 0);
    PlayerSaveData::SetInt("first_active", 1);
}

void TAUtil::Track(const std::string& name, const Properties& properties) { Report("events", name, properties, true); }
void TAUtil::UserSet(const Properties& properties) { Report("user", "set", properties); }
void TAUtil::UserSetOnce(const Properties& properties) { Report("user", "set_once", properties); }
void TAUtil::UserAdd(const std::string& property, int number) { Report("user", "add", {{property, number}}); }

TAUtil::Properties TAUtil::GetDynamicSuperProperties() {
    return {{"utc_time", UtcNow()},
            {"channel_name", ChannelConfig::GetChannelName()},
            {"account_id", std::string(PlayerSaveData::last_account_id)},
            {"device_id", CloudSaveUtil::mac()}};
}

TAUtil::Properties TAUtil::GetDicGameProcess() {
    return {{"game_time_total", int(PlayerSaveData::total_game_time)},
            {"game_total", StatisticData::data().GetEventCount("game_total")},
            {"gem_count", int(PlayerSaveData::gems)}};
}

TAUtil::Properties TAUtil::GetInitUserProperties() {
    int levels = 0;
    // Adds up the levels of heroes 0 to 14; with each at level 2 the total would be 30.
    for (int hero = 0; hero < 15; ++hero) levels += DataUtil::GetHeroLevel(hero);
    return {{"channel", ChannelConfig::GetChannelName()},
            {"account_id", std::string(PlayerSaveData::last_account_id)},
            {"device_id", CloudSaveUtil::mac()},
            {"last_login_time", UtcNow()},
            {"room_level", int(PlayerSaveData::room_level)},
            {"hero_level_total", levels},
            {"gem_count", int(PlayerSaveData::gems)},
            {"game_time_total", int(PlayerSaveData::total_game_time)},
            {"version_name", CloudSaveUtil::version()}};
}

void TAUtil::InitUserProperties() {
    // The event's name tells the receiver how to treat the value: create_time goes out at each
    // start but as set_once, total_login as an amount to add, and the rest as plain values to set.
    UserSetOnce({{"create_time", NetTime::Time().ToText("%Y-%m-%d %H:%M:%S")}});
    UserAdd("total_login", 1);
    UserSet(GetInitUserProperties());
}

void FirebaseUtil::InitializeFirebase() {
    Log("Enabling data collection.");
    // The settings go out before the Activate event, and inited turns true after both.
    Report("second", "configure", {{"sign_up_method", "local"}, {"minimum_session_seconds", 1}, {"session_timeout_seconds", 60}});
    LogActivate();
    inited = true;
}
void FirebaseUtil::LogEvent(const std::string& name) { Report("second", name, {}); }
void FirebaseUtil::LogEvent(const std::string& name, const std::string& parameterName, TAUtil::Value value) {
    Report("second", name, {{parameterName, value}});
}

void WebTracker::LogEvent(const std::string& category, const std::string& action, const std::string& label, int value) {
    Report("tracker", category, {{"action", action}, {"label", label}, {"value", value}});
}

void KTUtil::Show() {
    if (ChannelConfig::IsOPPO()) Bridge::Call("showBBS");
}

// Starts the analytics SDK on the device's side, and tells it of the program's life.
class UmengManager : public Singleton<UmengManager> {
public:
    void WhenCreated() override { StartWithAppKeyAndChannelId(BuildSettings::Text("analytics_app_key"), ChannelConfig::GetChannelName()); }
    void WhenStarted() override { object()->name = "UmengManager"; }
    void WhenPaused(bool paused) override { Bridge::Call(paused ? "onPause" : "onResume"); }
    void WhenQuit() override {
        Bridge::Call("onKillProcess");
        Bridge::Call("onApplicationQuit");
    }
    static void StartWithAppKeyAndChannelId(const std::string& appKey, const std::string& channel) {
        Bridge::Call("initAnalytics", {appKey, channel});
    }
};

class GAConfiger : public Behaviour {
public:
    void WhenCreated() override {
        const SdkConfig& build = SdkConfigManager_RunTime::config();
        // The assignment inside the text also stores the value in WebTracker. A build without a
        // trackingId leaves androidTrackingCode as it was.
        Log("SdkBridge: Set GA bundleIdentifier to " + (WebTracker::bundleIdentifier = build.packageName));
        if (build.appParams.contains("trackingId"))
            Log("SdkBridge: Set GA androidTrackingCode to " + (WebTracker::androidTrackingCode = build.appParams.at("trackingId")));
    }
};

CLASS(UmengManager, Behaviour) {}
CLASS(GAConfiger, Behaviour) {}
