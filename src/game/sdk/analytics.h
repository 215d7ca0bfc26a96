// Tells the maker how the game is played.
#pragma once

#include "game/game.h"

struct TAUtil {
    using Properties = OrderedMap<std::string, std::string>;
    static void Init() { UNBUILT("analytics"); }
    static Properties GetDicGameProcess() { return UNBUILT("analytics"), Properties(); }
    static void Track(const std::string&, const Properties& = {}) { UNBUILT("analytics"); }
    static void UserSet(const Properties&) { UNBUILT("analytics"); }
};

struct AnalyticsLogUtil {
    static void LogEvent(const std::string& /*name*/) { UNBUILT("analytics"); }
    static void LogEvent(const std::string& /*name*/, const std::string& /*parameter*/, const std::string& /*value*/) {
        UNBUILT("analytics");
    }
    static void LogEvent(const std::string& /*name*/, const std::string& /*parameter*/, int /*value*/) { UNBUILT("analytics"); }
};
