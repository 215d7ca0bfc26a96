/*
 * Draws what the end of a run shows and adds it by name. lamp(), gem() and seal() take what varies
 * as arguments, so the variants under one name share their size and layout. Within a function the
 * order of calls is the order of painting: later parts cover earlier ones, and the outline follows
 * when the parts are done.
 */
#include <cmath>
#include <numbers>

#include "pack/art/kit/parts.h"

namespace art {

// The end of a run: the lamps along the way, the stone at its end, and the paper that hangs in the hall afterwards.

static Art lamp(bool lit) {
    Art a(15, 25);
    a.part(box(6, 13, 3, 10), steel, 0, 1).part(box(4, 22, 7, 2), steel, 1, 0);
    a.part(poly({{7.5, 0}, {12, 4}, {3, 4}}), steel, 1, 1).fill(box(3, 4, 9, 9), '1').fill(box(4, 4, 7, 8), lit ? 'h' : '3');
    if (lit) a.put(5, 5, " iii/iiWii/iWWWi/iWWWi/ iWi/ iii");
    a.fill(box(3, 4, 1, 9) | box(11, 4, 1, 9), 'A').part(box(2, 12, 11, 2), steel, 1, 0);
    return a.outline().centre();
}

static Art gem(Ramp r) {
    Art a(22, 26);
    a.part(poly({{11, 1}, {20, 8}, {17, 20}, {11, 25}, {5, 20}, {2, 8}}), r, 2, 4);
    a.fill(poly({{11, 2}, {15, 9}, {11, 22}, {7, 9}}), r.hi).put(8, 5, "  W/ WW/WW /W");
    return a.outline().centre();
}

static Art plinth() {
    Art a(40, 22);
    a.part(box(2, 14, 36, 7), stone, 1, 2).part(box(7, 6, 26, 9), stone, 1, 2).part(oval(4, 1, 32, 8, 2.6), pale, 1, 1);
    return a.fill(oval(12, 3, 16, 4, 2.2), '4').put(17, 10, "o oo o").outline().centre();
}

static Art slab() {
    Art a(60, 44);
    // The oval would reach down to row 46; cutting it at 40 keeps the rounded top and gives
    // straight ends, which the foot at rows 37 to 42 then covers.
    a.part(oval(4, 1, 52, 46, 3) & box(0, 0, 60, 40), stone, 2, 3).part(box(1, 37, 58, 6), stone, 1, 2);
    a.put(25, 5, "  h    h/ hih  hih/hiih  hiih/ hh    hh");
    return a.fill(box(10, 13, 40, 11) | box(10, 26, 40, 9), '3').outline().centre();
}

// Tinted by whoever shows it.
static Art ray() {
    Art a(19, 19);
    a.fill(poly({{9.5, 0}, {11.5, 7.5}, {19, 9.5}, {11.5, 11.5}, {9.5, 19}, {7.5, 11.5}, {0, 9.5}, {7.5, 7.5}}), 'W');
    return a.centre();
}

// Turns behind whatever has been gained.
static Art rays() {
    Art a(96, 96);
    for (int k = 0; k < 10; ++k) {
        const double turn = k * std::numbers::pi / 5, wide = .13;
        // A point at a given angle and distance from the middle of the sheet. Ten rays stand 36
        // degrees apart and are about 15 wide, and a reach of 47 from 48 stops just short of the
        // edge.
        const auto at = [&](double angle, double far) { return std::pair{48 + std::cos(angle) * far, 48 + std::sin(angle) * far}; };
        a.fill(poly({{48, 48}, at(turn - wide, 47), at(turn + wide, 47)}), 'W');
    }
    return a.centre();
}

// --- The certificate ---

// Sealed plainly, or in gold with the marks of a hard way.
static Art seal(Ramp r, bool pointed, bool hard) {
    Art a(52, 58);
    a.part(poly({{14, 34}, {24, 38}, {19, 57}, {13, 51}, {6, 53}}), red, 1, 1)
        .part(poly({{28, 38}, {38, 34}, {46, 53}, {39, 51}, {33, 57}}), red, 1, 1);
    // The star is a square and a diamond around the same middle, 26, 23, which makes eight points.
    // Either ring hides the upper ends of the ribbons, so it has to be painted after them.
    const Shape ring = pointed ? box(9, 6, 34, 34) | poly({{26, 0}, {49, 23}, {26, 46}, {3, 23}}) : oval(4, 2, 44, 42, 2.2);
    a.part(ring, r, 2, 3).part(oval(11, 8, 30, 30, 2.1), dark, 0, 2);
    if (hard) a.part(poly({{26, 1}, {29, 6}, {26, 11}, {23, 6}}), red, 1, 1);
    return a.rim().outline().centre();
}

// Both seals list stone, steel, gold in the same order; keep them in step.
SPRITES {
    add("way_lamp", lamp(false), lamp(true));
    add("way_stone", gem(green), gem(blue), gem(violet), gem(red), gem("013"), gem(ember), gem(gold));
    add("way_plinth", plinth());
    add("way_slab", slab());
    add("way_ray", ray());
    add("gain_rays", rays());
    add("seal_round", seal(stone, false, false), seal(steel, false, false), seal(gold, false, true));
    add("seal_star", seal(stone, true, false), seal(steel, true, false), seal(gold, true, true));
}

}  // namespace art
