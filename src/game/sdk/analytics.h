// Tells the maker how the game is played. On a computer the events only go to a file beside the saved games.
#pragma once

#include <variant>

#include "game/foundation/util/bugly_util.h"
#include "game/game.h"

// The main client: events with properties, and what is known of the player.
struct TAUtil {
    using Value = std::variant<bool, int, double, std::string>;
    using Properties = OrderedMap<std::string, Value>;

    static void Init();
    static void TrackActive();
    static void Track(const std::string& name, const Properties& properties = {});
    static void Track(const std::string& name, const std::string& parameterName, Value value) { Track(name, {{parameterName, value}}); }
    static void UserSet(const Properties& properties);
    static void UserSetOnce(const Properties& properties);
    static void UserAdd(const std::string& property, int number);
    static Properties GetDicGameProcess();  // how far the player has come: the base of several events
    static Properties GetDynamicSuperProperties();
    static Properties GetInitUserProperties();
    static void InitUserProperties();
};

// The second client: events with one parameter at most.
struct FirebaseUtil {
    inline static bool inited = false;

    static void InitializeFirebase();
    static void LogActivate() { LogEvent("Activate", "Game", "Duskward"); }
    static void LogEvent(const std::string& name);
    static void LogEvent(const std::string& name, const std::string& parameterName, TAUtil::Value value);
};

// The web tracker; GAConfiger tells it whose it is.
struct WebTracker {
    inline static std::string bundleIdentifier, androidTrackingCode;

    static void LogEvent(const std::string& category, const std::string& action, const std::string& label, int value);
};

// The channel's board for players; only one has such a thing.
struct KTUtil {
    static void Init() {}
    static void Show();
    static void SetKtPlayMessageEnable(bool) {}
    static bool TryHide() { return false; }
};
