// How whatever homes turns towards its target.
#pragma once

#include "game/foundation/util/sight.h"

// The degrees by which something at `from` that flies along `heading` turns in one step towards somebody who stands at `target`.
// What lies straight behind it is approached counter-clockwise.
inline float TurnTowards(Vec2 from, Vec2 heading, Vec2 target, float most) {
    float off = heading.Angle() - (target + eye_height - from).Angle();
    if (std::abs(off) > 180) off -= std::copysign(360.f, off);
    return std::abs(off) < most ? -off : off > 0 ? -most : most;
}
