/*
 * Turns a connection's end into a reason for leaving, and that reason into a line for the player.
 * WhyItEnded picks the reason, Words looks up its text in the game's language.
 */
#include "game/multiplayer/why_here.h"

#include "game/foundation/language/script_localization.h"

std::string Words(WhyHere why) {
    // Yields only the key; the text is looked up once, at the end.
    const auto term = [&] {
        switch (why) {
            case WhyHere::meant_to: return "";
            case WhyHere::host_left: return "why/host_left";
            case WhyHere::line_broke: return "net/disconnect";
            case WhyHere::nobody_there: return "why/nobody_there";
            case WhyHere::other_version: return "I_mul_tip4";
            case WhyHere::no_place: return "why/no_place";
            case WhyHere::level_loads: return "why/level_loads";
            case WhyHere::another_run: return "I_mul_tip5";
            case WhyHere::run_begun: return "why/run_begun";
            case WhyHere::joins_next_level: return "multi/next_level";
        }
        return "";
    };
    return why == WhyHere::meant_to ? "" : ScriptLocalization::Get(term());
}

WhyHere WhyItEnded(engine::NetworkError error, bool had_player) {
    using engine::NetworkError;
    // A connection that ended without an error means that the host has gone.
    if (error == NetworkError::Ok) return WhyHere::host_left;
    if (error == NetworkError::Full) return WhyHere::no_place;
    if (error == NetworkError::Busy) return WhyHere::level_loads;
    if (error == NetworkError::VersionMismatch) return WhyHere::other_version;
    // Every other error is told apart by whether there had been a player.
    return had_player ? WhyHere::line_broke : WhyHere::nobody_there;
}
