#include <cmath>

#include "pack/art/kit/parts.h"

// What tells players beforehand that a foe comes, or is about to strike. Warm, like everything that harms them.
namespace art {

// A ring on the floor, seen from above at an angle, with gaps that turn.
static Art ring(double size, double turn, Ramp r, int gaps, double thick = 3) {
    const int wide = 40, high = 24;
    Art a(wide, high);
    const double x = wide / 2 - size / 2, y = high / 2 - size * .3;
    const Shape line = oval(x, y, size, size * .6, 2) - oval(x + thick, y + thick * .7, size - thick * 2, size * .6 - thick * 1.4, 2);
    const Shape parts{[=](int px, int py) {
        if (!gaps) return true;
        const double angle = std::atan2((py - high / 2.) / .6, px - wide / 2.) + turn;
        return std::sin(angle * gaps) > -.45;
    }};
    return a.fill(line & parts, r.mid).fill(line & parts & slide(line & parts, 0, 1), r.hi).centre();
}
static Art sign() {
    Art a(9, 14);
    a.fill(poly({{1.5, 1}, {7.5, 1}, {6, 8.5}, {3, 8.5}}) | box(3, 10, 3, 3), 'i').fill(box(3, 2, 2, 5) | box(3, 10, 2, 2), 'W');
    return a.outline('d');
}

SPRITES {
    add("foe_target", ring(36, 0, red, 4), ring(32, .25, red, 4), ring(28, .5, ember, 4), ring(24, .75, ember, 4), ring(20, 1, gold, 4),
        ring(15, 1.2, gold, 4), ring(10, 1.4, fire, 0));
    add("foe_lock", ring(22, .4, gold, 4, 2));
    add("foe_warning", sign());
    Art aim(64, 3);
    for (int x = 0; x < 64; x += 8) aim.fill(box(x, 1, 5, 1), x < 32 ? 'b' : 'c');
    add("foe_aim", aim.mark("pivot", 0, 1));
}

}  // namespace art
