#include "pack/art/kit/parts.h"

namespace art {

// What came to the hall later: its floor, boards and signs.

// The whole floor, in a piece that fits itself: each board ends somewhere else.
static Art planks() {
    Art a(128, 128);
    for (int row = 0; row < 16; ++row) {
        const int y = row * 8, first = row * 43 % 61;
        a.fill(box(0, y, 128, 8), '3').fill(box(0, y, 128, 1), '4').fill(box(0, y + 7, 128, 1), '2');
        for (int x : {first, first + 64}) a.fill(box(x, y, 1, 8), '2').fill(box(x + 1, y + 1, 1, 6), '4');
        if (row % 3 == 1) a.put((first + 29) % 120, y + 3, row % 2 ? "22/  2" : " 2/2");
    }
    return a.mark("pivot", 64, 64);
}

// The house around it.
static Art bricks() {
    Art a(64, 32);
    a.fill(box(0, 0, 64, 32), '2');
    for (int row = 0; row < 4; ++row)
        for (int k = -1; k < 3; ++k) {
            const int x = k * 32 + row % 2 * 16, y = row * 8;
            a.fill(box(x, y, 31, 7), (row + k) % 3 ? '4' : '3').fill(box(x, y, 31, 1), '5').fill(box(x + 30, y, 1, 7), '3');
        }
    return a.mark("pivot", 32, 16);
}

// Whoever fights for coins leaves a card here.
static Art hire_board() {
    Art a(38, 44);
    for (int x : {5, 29}) a.part(box(x, 6, 4, 37), wood, 1, 1);
    a.part(box(2, 8, 34, 25), wood, 1, 2).part(poly({{19, 1}, {37, 7}, {37, 11}, {1, 11}, {1, 7}}), blue, 1, 2);
    a.part(box(6, 13, 13, 17), bone, 1, 1).part(box(21, 14, 11, 13), bone, 1, 1);
    a.put(8, 15, "     A7/    A7 /   A7  /g A7   / gA    /A gg   /   g   ").put(8, 26, "GGGGGGG");
    a.part(oval(23, 16, 7, 7, 2), gold, 1, 1).put(23, 24, "GGGGG");
    return a.put(11, 12, "b").put(26, 13, "q").rim().outline();
}

// Hangs beside the gate and says who may go.
static Art way(const char* sign) {
    Art a(24, 26);
    a.fill(box(6, 0, 1, 6) | box(17, 0, 1, 6), 'h').part(box(2, 6, 20, 16), wood, 1, 2).part(box(4, 8, 16, 12), dark, 0, 0);
    return a.put(7, 9, sign).rim().outline();
}

// Four can sit here. Nobody remembers who is winning.
static Art game_table() {
    Art a(42, 28);
    for (int x : {6, 32}) a.part(box(x, 12, 4, 14), wood, 1, 1);
    a.part(poly({{4, 3}, {38, 3}, {41, 18}, {1, 18}}), wood, 1, 2).fill(poly({{7, 5}, {35, 5}, {37, 15}, {5, 15}}), 'j');
    a.put(11, 6, "WIWIWIWIWIWIWIWIWIW/IIIIIIIIIIIIIIIIIII").put(9, 13, "WIWIWIWIWIWIWIWIWIWIWIW/IIIIIIIIIIIIIIIIIIIIIII");
    return a.put(17, 10, "WW  WW W/Ib  Iq I").rim().outline();
}

// Where a mech may be parked.
static Art bay() {
    Art a(76, 44);
    a.fill(oval(0, 0, 76, 44, 2.8), '1').fill(oval(2, 2, 72, 40, 2.8), 'E');
    for (int x = -40; x < 80; x += 12) a.fill(oval(2, 2, 72, 40, 2.8) & poly({{x + 40, 0}, {x + 46, 0}, {x + 6, 44}, {x, 44}}), '1');
    a.fill(oval(7, 6, 62, 32, 2.8), '1').fill(oval(9, 7, 58, 30, 2.8), '2').fill(oval(9, 7, 58, 30, 2.8) & box(0, 0, 76, 9), '3');
    return a.put(32, 17, "D  DD  DD  D/ D  DD  DD /  D  DD  DD/ D  DD  DD /D  DD  DD  D");
}

static Art arrow() {
    Art a(20, 22);
    return a.part(poly({{7, 1}, {13, 1}, {13, 10}, {19, 10}, {10, 20}, {1, 10}, {7, 10}}), gold, 1, 2).outline().centre();
}

// Where the house ends and the room begins.
static Art edge() { return Art(2, 2).fill(box(0, 0, 2, 2), '6').mark("pivot", 1, 1); }
static Art shade() { return Art(16, 16).fill(box(0, 0, 16, 16), '0').mark("pivot", 8, 8); }

SPRITES {
    add("home_stone", bricks());
    add("home_planks", planks());
    add("home_hire_board", hire_board());
    add("home_way", way("W      W/ W    W/  W  W/   WW/  W  W/ hh hh/hh    hh"), way("  oo  ff/  oo  ff//oooo ffff/oooo ffff/ oo   ff"));
    add("home_mahjong", game_table());
    add("home_bay", bay());
    add("home_arrow", arrow());
    add("home_shade", shade());
    add("home_edge", edge());
}

}  // namespace art
