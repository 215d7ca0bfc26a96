/*
 * Draws the guns that throw light, heat or cold, most of them as a head set on shared pieces such
 * as a stock, a body or a ring. Those pieces run first and leave the origin at their end, so a
 * head draws from column 0 and finishes with go to mark its own end. Many points come in pairs
 * whose rows add up to 1, such as -7 and 8, because the axis of a gun runs through .5, the middle
 * of row 0.
 */
#include "pack/art/weapons/gun_parts.h"

namespace art {

static void blowtorch(Bench& b) {
    b.part(oval(2, 0, 11, 11, 3.5), red)
        .put(4, 4, "WWWWWWW/WbWbWbW")
        .part(box(6, -3, 3, 4) | box(2, -3, 12, 3), gold)
        .part(disc(1, -2, 4), iron);
    // This light is placed before go, so 19 is still a column of the torch itself, the first one
    // past the steel nozzle.
    b.part(box(13, -4, 6, 5), steel).put(14, -2, "0 0").hold(3, 4).light(19, -3, "qq/WWrq/qq").go(20);
}
static void glacier(Bench& b) {
    b.part(poly({{0, 4}, {2, -6}, {5, -3}, {9, -12}, {13, -4}, {15, -7}, {21, 0}, {16, 4}}), ice, 2, 2);
    b.put(7, -11, "  W/ WW/ WWW/WW WW").part(box(1, 2, 16, 3), blue).put(4, -1, "W  o   W").go(21);
}
static void lightning_jar(Bench& b) {
    b.part(oval(0, -7, 15, 14, 4), "pqr", 1, 1).put(2, -5, "      Wi/     Wi/ i  Wi/  iWWWWWi/     Wi  i/    Wi/   Wi/   i/ /");
    b.part(box(14, -5, 3, 10), gold).part(box(17, -1, 4, 2), steel, 0, 0).ball(disc(22, 0, 5), steel).go(24);
}
static void noon_lens(Bench& b) {
    // The rays all start at the centre, and the discs drawn over them leave only the tips in view.
    // One element has to name std::pair, since the type of the whole list is deduced from it.
    for (auto [x, y] : {std::pair{9, -12}, {9, 13}, {1, -9}, {17, -9}, {1, 10}, {17, 10}}) b.part(stick(9, .5, x, y, 3), ember);
    b.part(disc(9, .5, 17), gold).ball(disc(9, .5, 12), "iWW").put(6, -1, "g    g/ / g  g/  gg").go(18);
}
static void hand_mirror(Bench& b) {
    b.part(oval(0, -8, 13, 17, 2), pink)
        .part(oval(2, -6, 9, 13, 2), "rCW", 0, 1)
        .put(4, -3, "   r/  r/ r  r/r  r/  r")
        .put(5, -10, " i/ihi")
        .go(13);
}
static void three_prongs(Bench& b) {
    b.part(both_sides(stick(0, 0, 7, -6, 2)) | box(0, -1, 10, 3), steel);
    // Adding .5 puts the balls evenly about the axis: -6 and 6 become -5.5 and 6.5, which add up
    // to 1.
    for (auto [x, y] : {std::pair{9, -6}, {12, 0}, {9, 6}}) b.ball(disc(x, y + .5, 5), green);
    b.go(14);
}
static void glow_worm(Bench& b) {
    b.part(box(0, 1, 15, 2) | stick(11, 2, 16, 6, 1.5), wood);
    for (auto [x, y] : {std::pair{3, -3}, {6, -4}, {10, -3}}) b.part(disc(x, y + 1, 5), violet);
    b.ball(oval(11, -4, 7, 6, 2), "klW").put(1, -3, "W").put(0, -7, "8 8/ 8").go(18);
}
static void hourglass(Bench& b) {
    b.part(poly({{2, -7}, {10, -.5}, {18, -7}, {18, 8}, {10, 1.5}, {2, 8}}), "7rC")
        .part(poly({{2, 0}, {10, 0}, {2, 7}}) | poly({{18, 2}, {13, 3}, {18, 7}}), gold, 1, 0);
    // The glass lies on its side, so these uprights are its two ends. The thread of sand is put
    // last and runs from the waist at column 10 to 16, right up to the far end at 17.
    b.part(box(0, -9, 3, 19) | box(17, -9, 3, 19), violet)
        .part(box(3, -9, 14, 1) | box(3, 9, 14, 1), gold, 0, 0)
        .put(10, 0, "iiiiiii")
        .go(20);
}
static void saucer(Bench& b) {
    b.ball(oval(6, -9, 11, 12, 2), "noW")
        .put(9, -6, " lll/l0l0l/ lll")
        .part(oval(0, -3, 23, 7, 1.8), steel)
        .put(3, 0, "w   i   l   i   w")
        .go(23);
}
static void kaleidoscope(Bench& b) {
    const Shape tube = poly({{0, -2}, {15, -5}, {15, 6}, {0, 3}});
    const Ramp bands[] = {pink, gold, green, blue};
    // The slanted bands are 5 wide but only 4 apart, so each overlaps the one before by a column
    // and no gap shows. Band 0 meets row 7 from -2 to 3, band 1 from 2 to 7.
    for (int k = 0; k < 4; ++k) b.part(tube & poly({{k * 4 - 2, 7}, {k * 4 + 1, -7}, {k * 4 + 6, -7}, {k * 4 + 3, 7}}), bands[k], 1, 1);
    b.part(oval(13, -8, 9, 17, 2), steel).put(15, -5, "  w/ iWl/ qWw/wWWWq/lWWWi/iWWWl/qWWWw/ wWq/ lWi/  w").go(22);
}
static void pocket_torch(Bench& b) {
    b.part(box(0, -2, 12, 5), green)
        .put(2, -2, "j j/j j/j j/j j")
        .put(7, -3, "bbb")
        .part(poly({{12, -2}, {17, -5}, {19, -5}, {19, 6}, {17, 6}, {12, 3}}), steel);
    b.put(18, -4, "i/W/W/W/W/W/W/W/i").hold(4, 1).go(19);
}
static void magnet(Bench& b) {
    // The box cut away runs to column 18, one past the end of the shoe, so the mouth is open. The
    // steel tips are cut from the finished shoe and so keep the same gap.
    const Shape shoe = (oval(0, -8, 16, 17, 2.2) | box(8, -8, 10, 17)) - oval(5, -3, 8, 7, 2) - box(9, -3, 10, 7);
    b.part(shoe, red).part(shoe & box(14, -9, 5, 19), steel).light(14, -2, " o/  W o/ WWWW/o W/   o").go(18);
}
static void aurora(Bench& b) {
    // The feet of the rays are 3.5 columns apart and their tips 4, so they fan out; odd ones reach
    // 3 rows higher.
    for (int k = 0; k < 5; ++k) b.part(stick(-16 + k * 3.5, -2, -19 + k * 4, k % 2 ? -13 : -10, 3), k % 2 ? Ramp("klo") : Ramp("noW"));
    b.part(poly({{0, -5}, {7, .5}, {0, 6}}), "noW").go(7);
}

// aim_line is made without a Bench: a plain filled square whose pivot is on the left edge, halfway
// down.
SPRITES {
    weapon("blowtorch", fine, {blowtorch});
    weapon("glacier", fine, {stock(steel), glacier});
    weapon("lightning_jar", epic, {stock(wood), ring(gold, 8), lightning_jar});
    weapon("noon_lens", epic, {stock(gold), body(6, bone), noon_lens});
    weapon("hand_mirror", fine, {rod(12, gold), hand_mirror});
    weapon("three_prongs", fine, {stock(green), body(9, iron, 5), glass(5, green), three_prongs});
    weapon("glow_worm", plain, {grip(wood), glow_worm});
    weapon("hourglass", epic, {stock(violet), body(3, gold), hourglass});
    weapon("flying_saucer", epic, {grip(green), saucer});
    weapon("kaleidoscope", rare, {stock(gold), kaleidoscope});
    weapon("pocket_torch", plain, {pocket_torch});
    weapon("magnet", rare, {stock(iron), body(4, iron), coils(2, gold), magnet});
    weapon("aurora", legend, {stock(gold), ring(gold, 7), sky(16, 5, 5), aurora});
    add("aim_line", Art(16, 16).fill(box(0, 0, 16, 16), 'o').mark("pivot", 0, 8));
}

}  // namespace art
