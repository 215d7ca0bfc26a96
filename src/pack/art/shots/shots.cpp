/*
 * Builds light out of three nested shapes, filled in the order r.mid, r.hi, 'W', so that a smaller
 * one covers the middle of the one before. SPRITES registers the results by name, a streak as
 * sixteen frames a sixteenth of a circle apart.
 */
#include <algorithm>
#include <cmath>
#include <numbers>

#include "pack/art/kit/parts.h"

namespace art {

// Light has a white heart, a bright ring and no ink. Cool shots are the hero's, warm ones the foes'.
Art orb(int size, Ramp r, double square) {
    Art a(size + 2, size + 2);
    for (int ring = 0; char c : {r.mid, r.hi, 'W'}) {
        // The size is taken before the increment and the corner after it: for size 9 the widths 9,
        // 7 and 5 start at 1, 2 and 3, so they share one middle.
        int d = size - 2 * ring++;
        a.fill(oval(ring, ring, d, d, square), c);
    }
    return a.outline(r.lo).centre();
}

Art star(int size, int points, Ramp r, double turn, double hole) {
    Art a(size * 2 + 3, size * 2 + 3);
    const double middle = size + 1.5;
    auto spikes = [&](double reach) {
        std::vector<std::pair<double, double>> corners;
        for (int k = 0; k < 2 * points; ++k) {
            double angle = k * std::numbers::pi / points + turn, far = k % 2 ? reach * .42 : reach;
            corners.push_back({middle + std::cos(angle) * far, middle + std::sin(angle) * far});
        }
        return poly(corners);
    };
    a.fill(spikes(size + 1), r.mid).fill(spikes(size * .78), r.hi).fill(spikes(size * .55), 'W');
    return a.fill(oval(middle - hole, middle - hole, hole * 2, hole * 2, 2), '.').centre();
}

std::vector<Art> streak(double length, double thick, Ramp r) {
    std::vector<Art> ways;
    const int size = 2 * int(length / 2 + thick / 2 + 1) + 1;
    for (int way = 0; way < 16; ++way) {
        const double angle = way * std::numbers::pi / 8, c = std::cos(angle), s = std::sin(angle);
        auto within = [=](double part) {
            return Shape{[=](int x, int y) {
                double along = (x - size / 2) * c + (y - size / 2) * s, across = (y - size / 2) * c - (x - size / 2) * s;
                // The taper runs from .4 at the tail to 1 at the head, so a streak 6 thick is 1.2
                // to either side behind and 3 in front.
                double spine = std::clamp(along, -length / 2, length / 2), taper = .7 + .6 * spine / length;
                return std::hypot(along - spine, across) < thick / 2 * taper * part;
            }};
        };
        ways.push_back(Art(size, size).fill(within(1), r.mid).fill(within(.75), r.hi).fill(within(.45), 'W').outline(r.lo).centre());
    }
    return ways;
}

// A turn of .78 is about an eighth of a circle, which puts four spikes between those of an
// unturned star. The hole of 5 leaves the last hit only its tips.
SPRITES {
    add("bolt", streak(9, 6, cyan));
    add("ember", orb(9, red));
    add("muzzle", star(7, 4, cyan), star(5, 4, cyan, .78));
    add("hit", star(4, 4, gold), star(7, 4, gold, .78), star(7, 4, gold, .4, 5));
}

}  // namespace art
