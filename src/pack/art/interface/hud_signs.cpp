/*
 * Draws signs for the buttons, the map, a weapon's numbers and the camera's finder. Each function
 * builds one picture from back to front and returns it centred; the list at the end gives it the
 * name under which it is added. Unlike the rest, the map's cell goes without outline(), as it
 * paints its own border.
 */
#include "pack/art/kit/parts.h"

namespace art {

// White: the game tints it.
static Art bolt() {
    return Art(19, 22).fill(poly({{10, 1}, {3, 12}, {8, 12}, {5, 21}, {16, 8}, {10.5, 8}, {14, 1}}), 'W').outline().centre();
}
static Art room() {
    Art a(12, 9);
    // Each fill lies within the one before. What stays of the white is one line along the top and
    // both sides; row 7 is shaded over.
    return a.fill(box(0, 0, 12, 9), '0').fill(box(1, 1, 10, 7), 'W').fill(box(1, 7, 10, 1), '8').fill(box(2, 2, 8, 5), '8').centre();
}

// What the attack button does: strike, or take what lies there.
static Art strike() {
    Art a(26, 26);
    a.part(poly({{20, 1}, {25, 1}, {25, 6}, {11, 20}, {6, 15}}), steel, 1, 1).put(14, 10, "    W/   W/  W/ W");
    a.part(poly({{3, 12}, {5, 10}, {16, 21}, {14, 23}}), gold, 1, 1);
    // Grip over guard over blade, so that each hides the end of the piece before it.
    return a.part(poly({{7, 16}, {10, 19}, {5, 24}, {2, 21}}), red, 1, 1).outline().centre();
}
static Art hand() {
    Art a(25, 27);
    for (auto [x, y] : {std::pair{5, 5}, {10, 2}, {15, 3}, {20, 7}}) a.part(oval(x, y, 4, 17, 3.5), skin, 1, 1);
    // The palm is drawn over the lower ends of the fingers, which would otherwise show as four
    // separate bars.
    return a.part(oval(4, 13, 20, 13, 2.8) | poly({{6, 23}, {0, 15}, {3, 12}, {9, 17}}), skin, 1, 2, false).outline().centre();
}
static Art fuse() {
    Art a(18, 18);
    a.part(oval(1, 1, 10, 10, 2), ember, 1, 1).part(oval(7, 7, 10, 10, 2), violet, 1, 1);
    // The overlap is taken from the same two ovals as above, so all three have to be changed
    // together. It spans 7 to 10 both ways.
    return a.fill(oval(1, 1, 10, 10, 2) & oval(7, 7, 10, 10, 2), 'W').outline().centre();
}

// What a weapon's numbers mean.
static Art spread() {
    Art a(16, 16);
    // The two rays mirror each other about row 8. Joined into one shape first, they are shaded as
    // one.
    a.part(poly({{2, 8}, {13, 1}, {15, 4}, {4, 9}}) | poly({{2, 8}, {13, 15}, {15, 12}, {4, 7}}), pale, 1, 0);
    return a.part(box(5, 7, 10, 2), cyan, 0, 0).outline().centre();
}
static Art sword() {
    Art a(16, 16);
    a.part(poly({{12, 1}, {15, 1}, {15, 4}, {7, 12}, {4, 9}}), steel, 1, 1).part(poly({{2, 8}, {4, 6}, {10, 12}, {8, 14}}), gold, 1, 0);
    return a.part(poly({{4, 10}, {6, 12}, {3, 15}, {1, 13}}), red, 0, 0).outline().centre();
}

// The hard way through the night.
static Art skull() {
    Art a(16, 16);
    a.part(oval(1, 1, 14, 11, 2.4) | box(4, 9, 8, 6), bone, 1, 1).fill(box(4, 5, 3, 4) | box(9, 5, 3, 4), '0').put(5, 5, "b   b");
    return a.put(7, 10, "00").put(5, 13, "0 0 0").outline().centre();
}

// What the special button does with a weapon in hand: eat it, throw it.
static Art bite() {
    Art a(17, 17);
    // The two ovals taken from the right side are the bites.
    a.part(oval(1, 4, 14, 12, 2.3) - oval(10, 2, 7, 7, 2) - oval(11, 7, 6, 5, 2), red, 1, 2);
    return a.part(poly({{6, 5}, {7, 1}, {11, 0}, {9, 4}}), green, 1, 1).put(9, 8, " I/II/II").outline().centre();
}
static Art throws() {
    Art a(18, 17);
    // A hollow oval, of which the box keeps just the upper left as an arc. The arrowhead then
    // covers the cut end at column 12.
    a.part((oval(0, 3, 16, 26, 2) - oval(3, 6, 10, 24, 2)) & box(0, 0, 12, 13), cyan, 1, 1);
    return a.part(poly({{9, 1}, {17, 7}, {9, 13}}), cyan, 1, 1, false).outline().centre();
}

// Of a camera's finder.
static Art finder_corner(bool right, bool low) {
    // Two bars, both from 1 to 14, which meet in the chosen corner: 12 is the far side, 1 the near
    // one.
    Art a(16, 16);
    return a.fill(box(1, low ? 12 : 1, 14, 3) | box(right ? 12 : 1, 1, 3, 14), 'W').outline().centre();
}

// The frame of finder_corner is right + 2 * low, so the lower left corner is frame 2.
SPRITES {
    add("hud_skill", bolt());
    add("map_cell", room());
    add("hud_strike", strike());
    add("hud_hand", hand());
    add("hud_fuse", fuse());
    add("hud_sword", sword());
    add("hud_spread", spread());
    add("hud_skull", skull());
    add("hud_bite", bite());
    add("hud_throw", throws());
    add("finder_corner", finder_corner(false, false), finder_corner(true, false), finder_corner(false, true), finder_corner(true, true));
}

}  // namespace art
