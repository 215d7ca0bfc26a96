/*
 * Builds a symmetrical leaf outline as a polygon around the line between two points.
 */
#pragma once

#include <cmath>

#include "pack/art/kit/parts.h"

namespace art {

// From its stalk to its tip.
inline Shape leaf(double x, double y, double tip_x, double tip_y, double wide) {
    // The sides lie along the unit normal, so both ends must differ: far divides.
    const double dx = tip_x - x, dy = tip_y - y, far = std::hypot(dx, dy), nx = -dy / far * wide / 2, ny = dx / far * wide / 2;
    auto at = [=](double along, double out) { return std::pair{x + dx * along + nx * out, y + dy * along + ny * out}; };
    return poly({at(0, .2), at(.3, .9), at(.6, 1), at(.85, .6), at(1, 0), at(.85, -.6), at(.6, -1), at(.3, -.9), at(0, -.2)});
}

}  // namespace art
