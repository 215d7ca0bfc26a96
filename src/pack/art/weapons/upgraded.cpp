/*
 * Draws weapons on small canvases of fixed size, in pixels counted from the top left, and stores
 * them under names. A drawing function paints from back to front, as later parts cover earlier
 * ones, and returns a picture still without outline or marks. held then adds both and stores it
 * with the prefix weapon_. The wheel revolvers are stored twice, once to be held and once to be
 * thrown.
 */
#include "pack/art/kit/parts.h"

namespace art {

// What gold leaf and a smith's kit make of poor weapons, and the two revolvers that are thrown.
static void held(const std::string& name, Art a, int grip_x, int grip_y, int muzzle_y) {
    const int w = a.w;
    // The muzzle is in the last column: 19 for a pistol 20 wide.
    add("weapon_" + name, a.outline().mark("pivot", grip_x, grip_y).mark("muzzle", w - 1, muzzle_y));
}
// Hands back the caller's own canvas, so that more parts can be chained to it; the drawing
// functions return by value and so copy it out.
static Art& grip(Art& a, int x, int y, Ramp r) { return a.part(poly({{x + 1, y}, {x + 6, y}, {x + 4, y + 7}, {x, y + 6}}), r, 1, 1); }

static Art gilded_pistol() {
    Art a(20, 13);
    grip(a, 1, 5, bone).part(box(2, 3, 15, 4), gold, 1, 1).part(poly({{15, 3}, {19, 1}, {19, 9}, {15, 7}}), gold, 1, 1).put(2, 1, "hi/ h");
    return cell(a, 6, 2, 6, 4).put(7, 7, "h  h/ hh").put(13, 4, "g");
}
static Art double_flintlock() {
    Art a(26, 14);
    grip(a, 1, 6, red).part(box(4, 3, 20, 3), steel, 1, 1).part(box(4, 6, 18, 3), steel, 1, 1).part(box(3, 3, 7, 6), gold, 1, 1);
    return a.part(box(22, 2, 3, 4), gold, 1, 1)
        .part(box(20, 6, 3, 4), gold, 1, 1)
        .part(box(14, 3, 2, 6), gold, 0, 1)
        .put(3, 1, "Ch Ch/ h  h")
        .put(5, 5, "Wo");
}
static Art heirloom_rifle() {
    Art a(31, 14);
    a.part(poly({{1, 5}, {9, 6}, {9, 10}, {1, 12}}), red, 1, 1).part(box(16, 6, 13, 3), steel, 1, 1).part(box(8, 5, 10, 5), gold, 1, 1);
    a.part(box(10, 1, 9, 3), steel, 1, 1)
        .put(18, 1, "o/o/n")
        .put(13, 4, "hh")
        .part(box(27, 5, 3, 5), gold, 1, 1)
        .part(box(21, 5, 2, 5), gold, 0, 1);
    return a.put(2, 7, "ih/h").put(10, 7, "gWog").put(22, 10, "b/bc/b");
}
static Art coach_gun() {
    Art a(24, 15);
    grip(a, 1, 7, wood);
    // y == 4 counts as 1, so the middle barrel is one column longer and its gold ring sits one
    // further on, at 20 to 22 against 19 to 21.
    for (int y : {1, 4, 7}) a.part(box(8, y + 1, 12 + (y == 4), 3), steel, 1, 1).part(box(19 + (y == 4), y + 1, 3, 3), gold, 1, 1);
    return a.part(oval(3, 2, 8, 10, 3), gold, 1, 1).put(5, 5, "bc/ab");
}
static Art stag_bow() {
    Art a(17, 27);
    // One oval less another leaves a crescent, 3 wide at its belly in columns 10 to 12. The box
    // keeps the columns from 3 on, where the string is.
    a.fill(box(3, 3, 1, 21), 'o').part((oval(-8, 2, 21, 23, 2) - oval(-9, 4, 19, 19, 2)) & box(3, 0, 14, 27), gold, 1, 1);
    a.part(rows(8, 1, "#  #/## #/ ###  #/  #####") | rows(8, 22, "  #####/ ###  #/## #/#  #"), bone, 0, 1);
    return a.part(box(9, 11, 5, 5), red, 1, 1).put(11, 12, "W");
}
static Art mended_sword() {
    Art a(30, 13);
    a.part(poly({{8, 3}, {24, 3}, {29, 6.5}, {24, 10}, {8, 10}}), steel, 1, 2).put(14, 3, "  i/ i/ ih   i/  hiii/ i    h/i/ h");
    return a.part(box(3, 5, 5, 3), wood, 0, 1)
        .part(oval(1, 4, 4, 5, 2), gold, 1, 1)
        .part(rows(6, 1, "###/##/##/###/###/###/###/###/##/##/###"), gold, 1, 1);
}
static Art leaf_sword() {
    Art a(27, 12);
    a.part(poly({{7, 4}, {12, 4}, {19, 1}, {26, 6}, {19, 11}, {12, 8}, {7, 8}}), steel, 1, 2)
        .put(9, 5, "nnoooooooooW")
        .put(17, 3, "n/  n")
        .put(17, 7, "  n/n");
    return a.part(box(1, 5, 6, 2), green, 0, 1).part(oval(5, 2, 4, 8, 2), gold, 1, 1);
}
static Art winged_spear() {
    Art a(37, 13);
    a.part(box(1, 5, 25, 2), red, 0, 1)
        .part(poly({{19, 1}, {25, 4}, {25, 8}, {19, 11}, {22, 6}}), gold, 1, 1)
        .part(box(1, 4, 2, 4), gold, 0, 1);
    return a.part(poly({{24, 6}, {28, 2}, {36, 6}, {28, 10}}), steel, 1, 2).put(27, 5, "Wooo").put(15, 7, "qr/q/ q");
}
static Art felling_axe() {
    Art a(28, 21);
    a.part(box(1, 9, 25, 3), wood, 1, 1).part(box(4, 9, 5, 3), red, 0, 1).part(poly({{18, 9}, {23, 9}, {20.5, 1}}), steel, 1, 1);
    a.part(poly({{18, 11}, {23, 11}, {27, 18}, {21, 20}, {11, 18}, {17, 15}}), steel, 1, 2).put(13, 18, "CCCCCCCCCCCCC");
    // The collar goes on last, to cover where both blades meet the shaft.
    return a.part(box(17, 8, 7, 5), gold, 1, 1).put(19, 9, "Wo/on");
}

// A revolver with a wheel for a drum, so that it is seen to be meant for spinning.
static Art wheel_revolver(bool grand) {
    Art a(grand ? 25 : 21, 16);
    // Measured from the width, so that both sizes share the code: at 21 wide the barrel fills
    // columns 9 to 18 and the ring 17 to 19, and column 20 stays free.
    grip(a, 1, 8, grand ? pink : wood)
        .part(box(9, 6, a.w - 11, 3), grand ? gold : steel, 1, 1)
        .part(box(a.w - 4, 5, 3, 5), grand ? red : gold, 1, 1);
    a.part(oval(4, 3, 10, 10, 2), grand ? gold : steel, 1, 1).put(6, 5, "  oo/o    o/  00/  00/o    o/  oo");
    if (!grand) return a.put(2, 4, "C/BB");
    const Shape roof = poly({{2, 5}, {9, .5}, {16, 5}});
    // Cutting the stripes with the roof keeps the white inside its slopes.
    return a.part(roof, red, 1, 1).fill(roof & (box(5, 0, 2, 6) | box(10, 0, 2, 6)), 'W');
}

SPRITES {
    held("gilded_pistol", gilded_pistol(), 4, 9, 5);
    held("double_flintlock", double_flintlock(), 4, 10, 5);
    held("heirloom_rifle", heirloom_rifle(), 7, 10, 7);
    held("coach_gun", coach_gun(), 4, 11, 6);
    held("stag_bow", stag_bow(), 5, 13, 13);
    held("mended_sword", mended_sword(), 5, 6, 6);
    held("leaf_sword", leaf_sword(), 3, 6, 6);
    held("winged_spear", winged_spear(), 9, 6, 6);
    held("felling_axe", felling_axe(), 5, 10, 10);
    for (const bool grand : {false, true}) {
        const std::string name = grand ? "carousel_revolver" : "wheel_revolver";
        held(name, wheel_revolver(grand), 4, 12, 7);
        // The pivot is the middle of the drum, oval(4, 3, 10, 10), while the held picture has it
        // down in the grip.
        add("thrown_" + name, wheel_revolver(grand).outline().mark("pivot", 9, 8));
    }
}

}  // namespace art
