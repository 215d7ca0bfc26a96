/*
 * Draws four shopkeepers, each by a function that takes y and returns one frame; the SPRITES block
 * calls it with 0 and 1 and files both frames under one idle name. What breathes adds y to its
 * rows, while feet and hems keep theirs, so a figure settles without leaving the ground. Parts are
 * painted from back to front, so moving a call changes what covers what.
 */
#include "pack/art/kit/parts.h"

namespace art {

// Those who keep shop in the dungeon. y sinks by one when they breathe.

// A plump moth in a fez, with coins for spots.
static Art grocer(int y) {
    Art a(36, 34);
    // Only the upper wing takes y; the lower stays at row 19, so the pair folds a little with each
    // breath. The 36 given to mirror is the canvas width and must change with it.
    const Shape wing = oval(1, 10 + y, 15, 13, 2.2) | oval(4, 19, 11, 10, 2.2);
    a.part(wing | mirror(wing, 36), "GFI", 1, 2).put(4, 14 + y, " hh/hiWh/hiih/ hh").put(28, 14 + y, " hh/hiWh/hiih/ hh");
    boots(a, 12, 30, {0, 0, 0, 0}, wood, 8);
    // What y adds to the top it takes off the height, so the lower edge holds: 18 + 13 and 19 + 12
    // both give 31.
    a.ball(oval(11, 18 + y, 14, 13 - y, 2.6), green, 1, 2).part(box(14, 22 + y, 8, 8 - y), bone, 1, 1).put(16, 25 + y, "GGGG/G  G");
    a.part(oval(9, 16 + y, 18, 6, 2), "8WW", 1, 1).ball(oval(11, 7 + y, 14, 12, 2.5), "GHI", 1, 1);
    a.put(13, 12 + y, "W00   W00/000   000/000   000/x  000  x")
        .part(poly({{15, 3 + y}, {21, 3 + y}, {22, 9 + y}, {14, 9 + y}}), red, 1, 1);
    a.put(20, 3 + y, "ii/  i/  h");
    return a.put(6, 1 + y, "II/IIII/ IIIF/  IIFF/     FF/      F").put(24, 1 + y, "    II/  IIII/ FIII/FFII/F/F").rim().outline();
}

// An owl with a monocle, who has seen better things than yours.
static Art pawnbroker(int y) {
    Art a(28, 34);
    a.put(8, 31, "hhh      hhh/h h      h h")
        .ball(oval(3, 13 + y, 22, 19 - y, 2.5), blue, 1, 2)
        .part(oval(9, 17 + y, 10, 13 - y, 2.3), bone, 1, 1);
    a.put(11, 23 + y, "G  G/ GG//  G  G").part(oval(1, 17 + y, 6, 12, 2) | oval(21, 17 + y, 6, 12, 2), "DEF", 1, 1);
    const Shape tuft = poly({{3, 1. + y}, {11, 6. + y}, {4, 10. + y}});
    a.part(oval(3, 4 + y, 22, 15, 2.6) | tuft | mirror(tuft, 28), wood, 1, 2).fill(oval(5, 8 + y, 9, 9, 2) | oval(14, 8 + y, 9, 9, 2), 'I');
    // An oval of 9 less one of 7, set one pixel in, leaves a ring one pixel wide, round the right
    // eye only.
    a.fill(oval(14, 8 + y, 9, 9, 2) - oval(15, 9 + y, 7, 7, 2), 'h').put(7, 11 + y, "EEEEE/ 000/ 000").put(17, 11 + y, "W00/000/000");
    return a.put(13, 14 + y, "ih/hg/ g").put(23, 14 + y, "h/ h/ h/h").put(11, 19 + y, "bb  bb/bbaabb/bb  bb").rim().outline();
}

// A gnat in a doctor's gown. Its beak is its instrument.
static Art leech(int y) {
    Art a(34, 40);
    a.part(oval(1, 12 + y, 12, 6, 2) | oval(2, 18 + y * 2, 10, 5, 2), "7BC", 1, 1);
    a.part(poly({{12, 16. + y}, {20, 16. + y}, {25, 39}, {7, 39}}), "125", 1, 2)
        .part(poly({{15, 20. + y}, {17, 20. + y}, {19, 39}, {13, 39}}), red, 1, 1);
    a.part(oval(9, 16 + y, 14, 5, 2), "8WW", 1, 1).ball(oval(10, 7 + y, 12, 11, 2.3), pale, 1, 1);
    a.part(poly({{19, 12. + y}, {33, 19. + y}, {18, 16. + y}}), bone, 1, 1)
        .put(31, 20 + y * 2, "b/b")
        .ball(oval(14, 10 + y, 5, 5, 2), red, 1, 1);
    a.part(box(11, 1 + y, 10, 7) | box(7, 7 + y, 18, 2), "125", 1, 1).fill(box(11, 5 + y, 10, 2), 'b');
    return a.part(box(22, 26 + y, 5, 7), "56B", 1, 0).fill(box(23, 29 + y, 3, 3), 'b').rim().outline();
}

// A hare who got out of the hat and took over the act.
static Art conjurer(int y) {
    Art a(32, 42);
    a.part(poly({{9, 24. + y}, {21, 24. + y}, {27, 39}, {3, 39}}), red, 1, 2);
    boots(a, 10, 38, {0, 0, 0, 0}, pale, 7);
    a.part(oval(9, 26 + y, 13, 12 - y, 2.8), violet, 1, 2).put(13, 28 + y, "iihii/ WWW/ W0W/  W");
    // One ear sinks twice as far as the other, and its inner marks follow by the same y * 2. Both
    // come before the hat, which covers their lower ends.
    a.part(oval(8, 1 + y, 5, 14, 2) | oval(17, 3 + y * 2, 5, 12, 2), "8WW", 1, 1).put(10, 4 + y, "x/x/x/x/x").put(19, 6 + y * 2, "x/x/x");
    a.ball(oval(8, 16 + y, 15, 12, 2.5), "8WW", 1, 1).put(12, 21 + y, "W0   W0/00   00/x  w  x/  0 0");
    a.part(box(9, 10 + y, 13, 7) | box(5, 16 + y, 21, 2), "125", 1, 1).fill(box(9, 14 + y, 13, 2), 'h');
    // The spark is put on after outline, so it gets none.
    return a.put(22, 22 + y, "      W/     W/    5/   5/  5/W5/WW").rim().outline().put(28, 17 + y, y ? " i/iWi/ i" : "/ i");
}

SPRITES {
    add("grocer_idle", grocer(0), grocer(1));
    add("pawnbroker_idle", pawnbroker(0), pawnbroker(1));
    add("leech_idle", leech(0), leech(1));
    add("conjurer_idle", conjurer(0), conjurer(1));
}

}  // namespace art
