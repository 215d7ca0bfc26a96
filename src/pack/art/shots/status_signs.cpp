#include "pack/art/shots/shot_parts.h"

namespace art {

// What works on somebody, told by its shape from afar: fire points upward, poison is round, a stun is wide, and frost is a block.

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

// Three stars that go round above the head. Those at the back are smaller.
static Art dazed(int beat) {
    Art a(30, 14);
    for (int back = 1; back >= 0; --back)
        for (int k = 0; k < 3; ++k) {
            const double turn = circle * (k / 3. + beat / 12.), x = 15 + 10.5 * std::cos(turn), y = 7 + 3 * std::sin(turn);
            if ((y < 7) != bool(back)) continue;
            const Art one = star(back ? 5 : 9, 4, gold);
            a.fill(slide(one.drawn(), int(x - one.w / 2.), int(y - one.h / 2.)), back ? 'h' : 'i');
            if (!back) a.put(int(x) - 1, int(y) - 1, " W/WWW/ W");
        }
    return a.outline().centre();
}

SPRITES {
    add("status_fire", flames(0), flames(1), flames(2), flames(3));
    add("status_poison", bubbles(0), bubbles(1));
    add("status_dazed", dazed(0), dazed(1), dazed(2), dazed(3));
}

}  // namespace art
