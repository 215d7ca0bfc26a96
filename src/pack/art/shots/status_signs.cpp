#include "pack/art/shots/shot_parts.h"

namespace art {

// What works on somebody, told by its shape from afar: fire points upward, poison is round, a stun is a spiral, and frost is a block.

static Art flames(int beat) {
    Art a(17, 20);
    const double lean = beat == 1 ? 1.5 : beat == 3 ? -1.5 : 0, tall = beat % 2;
    const auto tongue = [](double x, double foot, double wide, double tip_x, double tip_y) {
        return oval(x - wide / 2, foot - wide, wide, wide, 2) |
               poly({{x - wide / 2, foot - wide / 2}, {tip_x, tip_y}, {x + wide / 2, foot - wide / 2}});
    };
    const Shape outer =
        tongue(8.5, 19, 13, 8.5 + lean, 1 + tall) | tongue(4.5, 17, 6, 2.5 + lean, 6 - tall) | tongue(12.5, 17, 6, 14.5 + lean, 5 + tall);
    a.fill(outer, 'e').fill(tongue(8.5, 18, 9, 8.5 + lean, 6 + tall), 'h').fill(tongue(8.5, 18, 5, 8.5, 11), 'W');
    return a.outline().centre();
}

static Art bubbles(int beat) {
    Art a(18, 18);
    const auto bubble = [&](double x, double y, double size) {
        a.fill(oval(x, y, size, size, 2), 'l').fill(oval(x + 1, y + 1, size - 2, size - 2, 2), 'k');
        a.put(int(x + size / 4), int(y + size / 4), size > 6 ? "WW/W" : "W");
    };
    const int up = beat % 2;
    bubble(1, 8, 9);
    bubble(10, 6. - up, 7);
    bubble(5, 1. + up, 5);
    return a.outline().centre();
}

// All goes round and round in its head. Stars or a ring would pass for an elite's crown.
static Art dazed(int beat) {
    Art a(30, 19);
    const double turn = circle * beat / 4;
    for (double way = .6; way < 1.75 * circle; way += .05) {
        const double far = .5 + way * .78, x = 15 + far * std::cos(way + turn), y = 9.5 + far * std::sin(way + turn);
        a.fill(box(std::round(x - 1), std::round(y - 1), 2, 2), way > circle ? 'i' : 'W');
    }
    for (const int side : {-1, 1}) a.put(15 + side * 12 - 1, 9 + side * (beat % 2 ? 3 : -3) - 1, " i/iWi/ i");
    return a.outline().centre();
}

SPRITES {
    add("status_fire", flames(0), flames(1), flames(2), flames(3));
    add("status_poison", bubbles(0), bubbles(1));
    add("status_dazed", dazed(0), dazed(1), dazed(2), dazed(3));
}

}  // namespace art
