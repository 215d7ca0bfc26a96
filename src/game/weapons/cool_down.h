// The time since something was used, in game time.
#pragma once

#include <optional>

#include "game/game.h"

class CoolDown {
public:
    void Begin() { began = Time::Now(); }
    void Clear() { began.reset(); }
    explicit operator bool() const { return began.has_value(); }  // it has begun

    // Both are false until it has begun.
    bool Within(float seconds) const { return began && Time::Now() - *began < seconds; }
    bool Past(float seconds) const { return began && Time::Now() - *began > seconds; }

private:
    std::optional<double> began;
};
