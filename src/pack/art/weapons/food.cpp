/*
 * Draws food as weapons lying on their side, held at the left and pointing right, and registers
 * each as weapon_ plus its name. The drawing functions return a bare Art; food() then adds rim,
 * outline and two marks, the pivot where the hand goes and the muzzle at the right edge on the
 * same row. The grip is written by hand in the list at the end, in the picture's own pixels, so it
 * must follow any change to a handle.
 */
#include "pack/art/kit/parts.h"

namespace art {

// Weapons that can be eaten, and what a pan of coals makes of three of them.
static void food(const std::string& name, Art a, int grip_x, int grip_y) {
    // The width is read before the chain runs, so the muzzle is the last column as drawn, whatever
    // rim and outline do to the picture. For loaf, 29 wide with its grip at (4, 5), it is (28, 5).
    const int w = a.w;
    add("weapon_" + name, a.rim().outline().mark("pivot", grip_x, grip_y).mark("muzzle", w - 1, grip_y));
}

static Art loaf() {
    Art a(29, 10);
    a.ball(oval(1, 1, 27, 8, 3), "EFI", 1.4, 2);
    for (int x : {7, 12, 17, 22}) a.put(x, 2, "  IE/ IE/IE");
    return a;
}
static Art toasted_loaf() {
    Art a(30, 16);
    a.part(oval(3, 8, 26, 7, 3), "DEF", 1, 2)
        .part(poly({{5, 8}, {28, 7}, {27, 11}, {23, 13}, {21, 10}, {14, 12}, {11, 10}, {6, 11}}), gold, 1, 1);
    a.put(8, 7, "kl bc  lk  bc kl").ball(oval(2, 2, 26, 6, 3), "DEF", 1.2, 1.5).part(box(1, 8, 4, 3), bone, 0, 1);
    for (int x : {8, 14, 20}) a.put(x, 3, " 0/0");
    return a;
}
static Art sugar_cane() {
    Art a(27, 15);
    // Taking the box away opens the left side of the hook on rows 5 to 8; without it the cane
    // would end in a closed ring.
    const Shape cane = box(1, 9, 19, 4) | ((oval(15, 1, 11, 12, 2) - oval(18.5, 4.5, 4, 4.5, 2)) - box(14, 5, 6, 4));
    a.part(cane, "8WW", 0, 1);
    // Slanted stripes, three wide and six apart, each cut to the cane. They lean eight columns to
    // the right on their way up, so the first has to start outside the picture, at -4, to colour
    // the butt of the cane.
    for (int x = -4; x < 34; x += 6) a.part(cane & poly({{x, 14}, {x + 3, 14}, {x + 11, 0}, {x + 8, 0}}), red, 0, 1, false);
    return a;
}
static Art herring() {
    Art a(30, 13);
    a.part(poly({{1, 2}, {7, 5}, {7, 8}, {1, 11}, {3, 6.5}}) | poly({{12, 4}, {16, 1}, {20, 4}}), cyan, 1, 1);
    a.ball(oval(5, 3, 24, 8, 2), "ABC", 1.2, 2).fill(box(9, 8, 14, 1), 'C').put(24, 5, "W0/00").put(21, 5, "A/ A/A").put(27, 8, "00");
    return a.put(11, 5, "A  A  A/ A  A");
}
static Art grilled_herring() {
    Art a(32, 15);
    // The skewer is drawn whole and first; the fish over columns 10 to 27 hides its middle and
    // leaves both ends showing.
    a.part(box(1, 7, 30, 2), wood, 0, 1).part(poly({{7, 3}, {12, 7}, {12, 9}, {7, 13}}), ember, 1, 1);
    a.ball(oval(10, 2, 18, 12, 2), "EFi", 1.4, 2).put(23, 5, "0 0/ 0/0 0");
    for (int x : {13, 16, 19}) a.put(x, 5, " D/ D/D/D/D");
    return a.put(15, 1, "lk  il");
}
static Art roast_leg() {
    Art a(26, 16);
    a.part(box(3, 7, 10, 3) | oval(1, 5, 4, 4, 2) | oval(1, 8, 4, 4, 2), bone, 1, 1);
    a.ball(oval(12, 1, 13, 14, 2.2) | poly({{8, 7}, {15, 3}, {15, 13}, {8, 10}}), "DEF", 1.8, 2.4);
    return a.put(16, 3, "II/I").put(18, 8, "D  D/  D/D");
}
static Art lollipop() {
    Art a(28, 17);
    a.part(box(1, 8, 14, 2), bone, 0, 1).ball(oval(12, 1, 15, 15, 2), pink, 1.4, 1.8);
    a.put(14, 3, "   WWWW/ WW    WW/W   oo   W/W  o  o  W/W  o Wo  W/W   o    W/ W   ooo W/  W/   WWWW");
    return a.part(poly({{8, 5}, {11, 9}, {8, 13}}) | poly({{13, 6}, {10, 9}, {13, 12}}), cyan, 0, 1);
}
static Art hard_cheese() {
    Art a(25, 16);
    a.part(box(1, 9, 8, 2), wood, 0, 1)
        .part(poly({{6, 8}, {23, 6}, {23, 15}, {6, 13}}), gold, 0, 2)
        .part(poly({{6, 8}, {19, 1}, {24, 6}}), "hiW", 1, 0, false);
    return a.put(10, 10, "gg/gh").put(17, 9, " gg/ghh/ gh").put(14, 12, "g").put(16, 4, "hh").fill(box(23, 6, 1, 9), 'b');
}
static Art doubtful_toadstool() {
    Art a(24, 19);
    // The cap is the right part of an oval, cut flat at column 14. The stem is drawn first and
    // runs on to column 16, so it passes under the cap and no gap appears.
    a.part(oval(1, 7, 16, 5, 3), bone, 1, 1)
        .part(box(9, 6, 2, 7), pale, 0, 1)
        .ball(oval(7, 1, 16, 17, 2) & box(14, 0, 10, 19), violet, 1.4, 2);
    return a.put(15, 3, "ll/l").put(19, 7, "ll/ll").put(15, 9, "l").put(16, 13, "ll/ l");
}
static Art painted_egg() {
    Art a(25, 17);
    a.part(box(1, 9, 12, 2) | (oval(11, 7, 13, 8, 2) & box(0, 10, 25, 7)), steel, 1, 1).ball(oval(13, 1, 10, 12, 2), "8IW", 1.4, 1.8);
    return a.put(14, 4, " w  w  w/w ww ww").put(14, 8, "nn nn nn/  n  n").put(17, 2, "ih");
}
static Art corn_cob() {
    Art a(26, 13);
    a.part(oval(6, 3, 19, 7, 2.8), gold, 1, 1);
    // Kernels go on every second column from 11 to 23. The husk comes afterwards and lies over the
    // left end of the cob.
    for (int x = 11; x < 24; x += 2) a.put(x, 4, "W/g/i/g");
    return a.part(poly({{3, 5}, {8, 1}, {15, 1}, {8, 6}, {16, 12}, {7, 11}, {3, 8}}) | box(1, 5, 4, 3), green, 1, 1);
}
static Art popping_cob() {
    Art a(29, 17);
    a.part(box(1, 8, 7, 2), wood, 0, 1).part(oval(6, 5, 17, 8, 2.8), "Egh", 1, 1).put(9, 7, "D  D  D/ D  D/D  D  D");
    for (auto [x, y] : {std::pair{13, 1}, {19, 2}, {23, 6}, {19, 10}, {12, 11}}) a.ball(oval(x, y, 5, 5, 2.2), "FIW", 1, 1);
    return a;
}
static Art lantern_pepper() {
    Art a(25, 14);
    a.part(poly({{1, 9}, {3, 5}, {7, 5}, {7, 7}, {4, 7}, {3, 10}}), green, 1, 1);
    a.ball(poly({{6, 3}, {12, 2}, {18, 5}, {22, 4}, {24, 1}, {24, 6}, {20, 10}, {13, 12}, {6, 10}}), red, 1.4, 2)
        .part(oval(5, 2, 4, 9, 2), green, 1, 1);
    return a.put(11, 4, "WW").put(12, 7, "fi/ef");
}

SPRITES {
    food("loaf", loaf(), 4, 5);
    food("toasted_loaf", toasted_loaf(), 3, 9);
    food("sugar_cane", sugar_cane(), 4, 11);
    food("smoked_herring", herring(), 5, 6);
    food("grilled_herring", grilled_herring(), 3, 8);
    food("roast_leg", roast_leg(), 5, 8);
    food("great_lollipop", lollipop(), 3, 9);
    food("hard_cheese", hard_cheese(), 3, 10);
    food("doubtful_toadstool", doubtful_toadstool(), 4, 9);
    food("painted_egg", painted_egg(), 3, 10);
    food("corn_cob", corn_cob(), 4, 6);
    food("popping_cob", popping_cob(), 3, 9);
    food("lantern_pepper", lantern_pepper(), 4, 7);
}

}  // namespace art
