#pragma once

#include "game/game.h"

// Whoever presses a key again within a quarter of a second has read nothing in between: such a press agrees to nothing.
class Mashing {
public:
    bool Press() { return Time::Real() < std::exchange(last, Time::Real()) + pause; }

private:
    static constexpr double pause = .25;  // seconds
    double last = -pause;
};
