/*
 * Draws the six basic weapons, each on its own small canvas. A drawing function paints from back
 * to front, then passes the canvas to held, which outlines it and marks the pivot and the muzzle.
 * Marks are canvas pixels with rows counted downwards, so they have to move with the drawing. cell
 * is not static, since the gilded pistol uses it as well.
 */
#include "pack/art/kit/parts.h"

namespace art {

// Weapons point right. Whoever holds one has a short arm: the grip sits far back, so that the body stays in view.
static Art held(Art a, int grip_x, int grip_y, int muzzle_x, int muzzle_y) {
    return a.outline().mark("pivot", grip_x, grip_y).mark("muzzle", muzzle_x, muzzle_y);
}

// Each burns a cyan light of its own.
Art& cell(Art& a, int x, int y, int w, int h) { return a.part(oval(x, y, w, h, 2.6), cyan, 0, 1).put(x + 1, y + 1, "Wo"); }

static Art pistol() {
    Art a(16, 11);
    a.part(poly({{2, 4}, {7, 4}, {6, 10}, {2, 10}}), wood, 1, 1).part(box(1, 2, 12, 4), steel).part(box(12, 1, 3, 6), gold, 1, 1);
    // The pivot at (4, 8) lies in the wooden grip; column 15 is the last of 16.
    return held(cell(a, 4, 1, 6, 4), 4, 8, 15, 4);
}

static Art rifle() {
    Art a(24, 11);
    a.part(poly({{1, 3}, {6, 3}, {6, 7}, {1, 7}}), wood, 1, 1).part(poly({{3, 5}, {7, 5}, {6, 10}, {3, 10}}), wood, 1, 1);
    a.part(box(5, 3, 10, 3), steel, 1, 1).part(box(14, 3, 7, 3), steel, 1, 1);
    // The ring at 13 covers the joint of the two barrel pieces at 14.
    a.part(box(13, 2, 2, 5), gold, 0, 1).part(box(20, 2, 3, 5), gold, 1, 1);
    return held(cell(a, 6, 1, 7, 4), 4, 8, 23, 4);
}

static Art shotgun() {
    Art a(23, 12);
    a.part(poly({{1, 3}, {7, 3}, {7, 7}, {1, 8}}), wood, 1, 1).part(poly({{3, 6}, {7, 6}, {6, 11}, {3, 11}}), wood, 1, 1);
    a.part(poly({{6, 3}, {16, 3}, {21, 1}, {21, 9}, {16, 7}, {6, 7}}), steel, 1, 1);
    a.part(box(20, 1, 2, 9), gold, 1, 1).part(box(10, 6, 6, 3), red, 1, 1);
    return held(cell(a, 7, 1, 6, 4), 4, 9, 22, 5);
}

static Art sword() {
    Art a(28, 11);
    a.part(poly({{8, 2}, {22, 2}, {27, 5.5}, {22, 9}, {8, 9}}), steel, 0, 3).put(9, 2, "CCCCCCCCCCCCC").put(9, 5, "oooooooooooon");
    a.part(box(3, 4, 5, 3), red, 0, 1).part(oval(1, 3, 4, 5, 2), gold, 1, 1);
    a.part(rows(6, 1, "##/ ##/ ###/ ###/ ###/ ###/ ###/ ##/##"), gold, 1, 1);
    return held(a, 5, 5, 26, 5);
}

static Art staff() {
    Art a(30, 13);
    a.part(box(1, 6, 19, 2), wood, 0, 1).part(box(6, 5, 2, 4), gold, 0, 1).part(box(16, 5, 2, 4), gold, 0, 1);
    // The inner oval makes a ring of the outer one, and the box then cuts it open on the right, in
    // front of the stone.
    a.part(oval(18, 1, 11, 11, 2) - oval(20, 3, 8, 7, 2) - box(26, 4, 4, 5), gold, 1, 1);
    return held(a.part(oval(21, 4, 6, 5, 2), cyan, 0, 1).put(22, 5, "Woo/oo"), 10, 7, 28, 6);
}

static Art bow() {
    Art a(18, 23);
    a.part(rows(3, 1, R"(
        ####
         #####
           ####
            ####
             ###
             ####
              ###
              ###
              ###
              ###
              ###
              ###
              ###
              ###
              ###
             ####
             ###
            ####
           ####
         #####
        ####)"),
           wood, 1, 1);
    // String, grip and both marks share row 11 as their middle: the string fills rows 2 to 20 and
    // the grip 9 to 13. Move them together.
    a.fill(box(3, 2, 1, 19), '8').part(box(9, 9, 4, 5), gold, 1, 1);
    return held(a.put(3, 11, "oooooooooooo").put(13, 10, "n/Wo/n").put(1, 10, "nn/ nn/nn"), 11, 11, 16, 11);
}

SPRITES {
    add("pistol", pistol());
    add("rifle", rifle());
    add("shotgun", shotgun());
    add("sword", sword());
    add("staff", staff());
    add("bow", bow());
}

}  // namespace art
