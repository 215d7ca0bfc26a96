#pragma once

#include "game/game.h"

// Beside a button that sells one thing after another: a level, and then the next. Who taps twice wants the first, and has yet to read what
// the second costs.
class NextOffer {
public:
    void Sold() { sold = Time::Real(); }
    bool Unread() const { return Time::Real() < sold + time_to_read; }

private:
    static constexpr double time_to_read = .5;  // seconds
    double sold = -time_to_read;
};
