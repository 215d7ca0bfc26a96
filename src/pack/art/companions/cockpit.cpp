// The cockpit of a mech. All of it is white, and takes the mech's tint. A gauge has four frames: outline, light, empty, full.
#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

// The outline is what grow adds outside the glass, so the glass must leave a margin on the canvas:
// 19 wide on a canvas of 21, for example. Marks are cut to the glass, but light is not.
void add_gauge(const std::string& name, int w, int h, const Shape& glass, const Shape& marks, const Shape& light) {
    // All four pictures share one size and centre, so they lie exactly on top of one another.
    const auto picture = [=](const Shape& s) { return Art(w, h).fill(s, 'W').centre(); };
    add("gauge_" + name, picture(grow(glass) - glass), picture(light), picture(glass), picture(marks & glass));
}

// One corner is drawn and then mirrored across and down, row 0 onto row 63. Between the stretch
// marks run just the thin edge lines, so pulling them longer bends no corner. The dial's seven
// ticks go from 2.5 to 6.94 radians, which leaves the gap at the bottom, because y grows
// downwards.
SPRITES {
    // Stretched between its corners.
    const Shape corner =
        limb({{2.5, 22}, {2.5, 9}, {9, 2.5}, {22, 2.5}}, 2) | poly({{0, 0}, {6, 0}, {0, 6}}) | box(24, 1, 8, 1) | box(1, 24, 1, 8);
    const Shape half = corner | mirror(corner, 64);
    const Shape frame{[=](int x, int y) { return half.has(x, y) || half.has(x, 63 - y); }};
    add("cockpit_frame", Art(64, 64).fill(frame, 'W').mark("stretch", 26, 26).mark("stretch_end", 38, 38));

    const Shape round = oval(1, 1, 19, 19, 2);
    Shape ticks = oval(9, 9, 3, 3, 2) | limb({{10.5, 10.5}, {15, 5}}, 1.3);
    for (int i = 0; i < 7; ++i)
        ticks = ticks | box(10 + std::round(7.4 * std::cos(2.5 + i * .74)), 10 + std::round(7.4 * std::sin(2.5 + i * .74)), 1, 1);
    add_gauge("dial", 21, 21, round, round - oval(4, 4, 13, 13, 2), ticks);
    add_gauge("radar", 21, 21, round, poly({{10.5, 10.5}, {21, 0}, {21, 11}}),
              (oval(5, 5, 11, 11, 2) - oval(6, 6, 9, 9, 2)) | box(10, 1, 1, 19) | box(1, 10, 19, 1) | box(14, 5, 2, 2));
    add_gauge("cells", 34, 9, box(1, 1, 32, 7), {[](int x, int y) { return x % 4 != 1 && y > 1 && y < 7; }},
              {[](int x, int y) { return x > 1 && x < 21 && x % 4 != 1 && y > 1 && y < 7; }});
    add_gauge("pulse", 34, 13, oval(1, 1, 32, 11, 6), box(0, 7, 34, 6),
              limb({{2, 7}, {9, 7}, {12, 3}, {16, 10}, {19, 5}, {21, 7}, {32, 7}}, 1.1));
    add_gauge("tube", 9, 30, oval(1, 1, 7, 28, 4), box(0, 10, 9, 20),
              {[](int x, int y) { return y > 3 && y < 27 && y % 3 == 0 && x > 1 && x < (y % 2 ? 4 : 6); }});
    add_gauge("flame", 15, 19, oval(1, 1, 13, 17, 4), box(0, 0, 15, 19),
              rows(4, 4, "   #/   ##/  ###/ ####/ ##### /### ###/##   ##/##   ##/ ## ##/  ###"));
}

}  // namespace
}  // namespace art::companion
