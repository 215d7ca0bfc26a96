// What the drawings of companions share.
#pragma once

#include <algorithm>
#include <cmath>

#include "pack/art/kit/parts.h"

namespace art::companion {

inline constexpr Ramp white = "78W", straw = "EFI", soot = "125", slate = "pAB", ice = "qrC", ghostly = "noW", umber = "DDE";

struct Joint {
    double x, y;
};
// A leg, a stalk or a horn through its joints, from one thickness to the other.
inline Shape limb(std::vector<Joint> joints, double thick, double tip = 0) {
    if (tip == 0) tip = thick;
    return {[=](int x, int y) {
        for (std::size_t i = 1; i < joints.size(); ++i) {
            const double dx = joints[i].x - joints[i - 1].x, dy = joints[i].y - joints[i - 1].y;
            const double px = x + .5 - joints[i - 1].x, py = y + .5 - joints[i - 1].y;
            const double along = std::clamp((px * dx + py * dy) / (dx * dx + dy * dy), 0., 1.);
            const double share = (double(i - 1) + along) / double(joints.size() - 1);
            if (std::hypot(px - along * dx, py - along * dy) * 2 <= thick + (tip - thick) * share) return true;
        }
        return false;
    }};
}

// The moment of a gait. `down`: it has fallen.
struct Gait {
    int bob = 0;
    int beat = -1;  // of the four of a run; -1 while it stands
    int sway = 0;
    bool strikes = false, down = false;

    // Where a foot is, from where it stands; the feet of the other pair are half a run ahead.
    Joint foot(int pair, double reach = 3) const {
        if (beat < 0) return {0, 0};
        const Joint way[] = {{-1, 0}, {0, -2}, {1, 0}, {0, 0}};
        const Joint at = way[(beat + 2 * pair) % 4];
        return {at.x * reach, at.y};
    }
};

template <class Draw> void add_gaits(const std::string& name, Draw draw) {
    add(name + "_idle", draw(Gait{}), draw(Gait{.bob = 1, .sway = 1}));
    add(name + "_run", draw(Gait{.beat = 0}), draw(Gait{.bob = -1, .beat = 1, .sway = 1}), draw(Gait{.beat = 2}),
        draw(Gait{.bob = -1, .beat = 3, .sway = -1}));
    add(name + "_dead", draw(Gait{.down = true}));
}

inline const char* eye(const Gait& g, const char* open = "W0/00") { return g.down ? "0 0/ 0/0 0" : open; }

}  // namespace art::companion
