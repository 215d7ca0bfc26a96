#include "pack/art/kit/kit.h"

namespace art {

// Runs over the floor from where a boss has hit it.
static Art floor_wave() {
    constexpr int w = 220, h = 120;
    Art a(w, h);
    const auto ring = [&](double from, double to) {
        return oval(w / 2. * (1 - to), h / 2. * (1 - to), w * to, h * to, 2) -
               oval(w / 2. * (1 - from), h / 2. * (1 - from), w * from, h * from, 2);
    };
    return a.fill(ring(.72, 1), 'g').fill(ring(.8, .98), 'h').fill(ring(.88, .95), 'W').centre();
}

SPRITES { add("floor_wave", floor_wave()); }

}  // namespace art
