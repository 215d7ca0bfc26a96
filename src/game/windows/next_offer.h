#pragma once

#include "game/game.h"

// For a button that sells one thing after another: a level, and then the next. Who taps twice wants the first, and has yet to read what
// the second costs.
class NextOffer {
public:
    static void Sold() { sold = Time::Real(); }
    static bool Unread() { return Time::Real() >= sold && Time::Real() < sold + time_to_read; }

private:
    static constexpr double time_to_read = .5;  // seconds
    static inline double sold = -time_to_read;
};
