/*
 * Draws the shotguns by running lists of painters over one Bench, each working from the origin the
 * previous go left behind. Painters that lay down a new stretch end in go; broken_open, valves and
 * star_spill have none and add detail to parts already laid. Their place in the list matters as
 * much as their coordinates, since a changed length earlier on moves what they land on.
 */
#include "pack/art/weapons/gun_parts.h"

namespace art {

static void hand_cannon(Bench& b) {
    b.part(disc(5, .5, 11) | poly({{5, -5}, {17, -3}, {17, 4}, {5, 6}}), "5AB")
        .part(box(15, -5, 3, 11), iron)
        .part(box(8, -5, 2, 11), rust, 1, 0);
    b.put(1, -9, "I/ I/  I/  I").light(-1, -12, "i f/ W/f i").go(18);
}
// Measured back from the front of the two 15-long pipes: -17 falls just behind them and -1 on
// their last column, where the two dark bores go.
static void broken_open(Bench& b) { b.part(box(-17, -5, 3, 2), gold).part(box(-13, 3, 9, 3), wood).put(-1, -2, "0/ / /0"); }
static void salt_shaker(Bench& b) {
    b.part(poly({{0, -6}, {11, -4}, {11, 5}, {0, 7}}), "7rC").part(poly({{1, 0}, {10, -1}, {10, 4}, {1, 6}}), "8WW", 0, 0);
    // The box cuts the oval off at x 11, giving the cap a straight back edge against the glass and
    // a rounded front.
    b.part(oval(9, -5, 8, 11, 2.2) & box(11, -9, 9, 19), steel).put(14, -2, "0/ /0/ /0").light(18, -3, "W/  W/ /W/ / W").go(17);
}
static void siphon(Bench& b) {
    b.part(oval(3, -1, 10, 13, 3), cyan).put(5, 2, "W/W  o/   /  o").put(4, 7, "n n n n/ n n n n");
    b.part(box(6, -4, 4, 4) | box(6, -2, 12, 2) | stick(7, -4, 0, -7, 2), steel).hold(5, 3).light(19, -4, " o/  o/o/  o").go(18);
}
static void valves(Bench& b) {
    // The inner oval is inset by 2 on all sides, which leaves a tube of even width. The valves are
    // painted over it afterwards.
    b.part(oval(-13, 0, 13, 7, 3) - oval(-11, 2, 9, 3, 3), gold);
    for (int x : {-11, -8, -5}) b.part(box(x, -4, 2, 9), "hiW", 1, 0).put(x, -6, "WW/ g");
}
// hold(7, 4) lies beyond this 2-wide piece on purpose of the layout: it falls 5 columns into the
// barrel that follows.
static void mouthpiece(Bench& b) { b.part(box(0, -2, 2, 4), steel).hold(7, 4).go(2); }
static void hedgehog(Bench& b) {
    for (auto [x, y] : {std::pair{-3, -3}, {-1, -9}, {4, -12}, {9, -11}, {13, -8}})
        b.part(poly({{x, y}, {9 - (y + 1) * .3, -1 + (x - 6) * .3}, {5 + (y + 1) * .3, -1 - (x - 6) * .3}}), "DEI");
    b.part(oval(0, -6, 14, 11, 2), wood)
        .put(3, -4, "I  I/  D  I/I  D")
        .part(poly({{10, -4}, {19, 1}, {10, 5}}), skin)
        .put(13, -1, "0")
        .put(18, 0, "00")
        .go(19);
}
static void gumballs(Bench& b) {
    b.ball(disc(6, -8, 12), "7rC").put(2, -11, "  ww ii/  ww ii/ll  qq/ll  qq ww/  ii ll/  ii ll");
    b.part(box(4, -15, 4, 2), red).part(poly({{2, -3}, {10, -3}, {12, 4}, {0, 4}}), red).put(5, -1, "CC/BB").go(12);
}
static void bagpipes(Bench& b) {
    for (auto [x, y] : {std::pair{-2, -11}, {4, -14}, {10, -11}}) b.part(stick(6, -2, x, y, 2), wood).part(disc(x, y, 3.5), bone);
    b.part(oval(0, -5, 15, 11, 2), green)
        .put(1, -2, "bbbbbbbbbbbbb/ / / /bbbbbbbbbbbbb")
        .put(4, -4, "i   i/i   i/ /i   i/i   i/i   i/ /i   i")
        .go(14);
}
static void chandelier(Bench& b) {
    b.part(both_sides(rows(0, -9, "     ####/   ###/  ##/ ##/ #/##/#/#/#/###########")), gold, 0, 0);
    // Candles stand at rows -9, 0 and 9 to match the mirrored arms. Each is 5 long from x + 2, so
    // its flame begins at x + 7, right at the end.
    for (auto [x, y] : {std::pair{8, -9}, {11, 0}, {8, 9}}) {
        b.part(box(x, y - 2, 2, 5), gold).part(box(x + 2, y - 1, 5, 3), bone).light(x + 7, y - 1, "ffe/WWife/ffe");
    }
    b.light(4, -5, "o/W").light(4, 4, "W/o").go(19);
}
static void brass_band(Bench& b) {
    b.part(oval(0, -5, 11, 11, 3), red).part(box(0, -5, 11, 2) | box(0, 4, 11, 2), bone).put(1, -3, "i   i   i/ i i i i/ i i i i/  i   i");
    // The horns reach x 18, yet go(11) stops at the drum's front edge, so the barrel and bell in
    // the list start from the drum and not from the horns.
    b.part(stick(5, -5, 10, -9, 3) | poly({{9, -10}, {17, -15}, {18, -6}, {10, -8}}), gold)
        .part(stick(9, 5, 13, 7, 2) | poly({{12, 6}, {18, 4}, {17, 11}, {12, 8}}), steel)
        .go(11);
}
static void nutcracker(Bench& b) {
    b.part(box(1, -13, 9, 7), blue)
        .put(1, -8, "hhhhhhhhh")
        .put(5, -15, "bb/bb")
        .part(box(0, -6, 11, 5), skin)
        .put(7, -5, "0")
        .put(10, -4, "HH");
    b.part(box(0, -1, 4, 7), feather)
        .part(box(3, 3, 9, 4), red)
        .put(4, -1, "W W W W/0000000/0000000/W W W W")
        .ball(disc(13, 1, 5), wood)
        .go(15);
}
static void painters_palette(Bench& b) {
    // Both discs are cut from the board before it is painted, one as a bite out of the edge and
    // one as a hole, so whatever lies behind shows through.
    b.part(oval(0, -8, 21, 15, 2.2) - disc(15, 7, 7) - disc(5, 2, 3), "EFI");
    for (auto [x, y, r] : {std::tuple{5, -3, red}, {10, -5, green}, {16, -3, violet}, {11, 1, blue}}) b.ball(disc(x, y, 4.5), r);
    b.hold(3, 3).go(21);
}
static void penguin(Bench& b) {
    b.part(oval(0, -6, 18, 11, 2.2) | poly({{-4, -3}, {2, -1}, {2, 2}}), blue)
        .part(oval(3, 0, 14, 5, 2), feather, 0, 1)
        .part(stick(10, -2, 3, -9, 3), "pqr");
    b.part(box(11, -6, 2, 11), red).put(14, -3, "WW/W0").part(poly({{17, -2}, {23, 0}, {17, 2}}), gold).go(23);
}
static void star_spill(Bench& b) { b.light(1, -7, "  W/ /i   W/ / iWi/  i/ /     i/W/ /   i/  iWi/   i/W"); }

// The trumpet depends on its order: valves counts back along the 14-long barrel, so it has to come
// after that and before the bell moves the origin again.
SPRITES {
    weapon("hand_cannon", plain, {stock(wood), hand_cannon});
    weapon("double_barrel", fine, {stock(wood), body(5, gold, 6), pipes({15, 15}, steel), broken_open});
    weapon("salt_shaker", worn, {grip(wood), salt_shaker});
    weapon("soda_siphon", plain, {siphon});
    weapon("trumpet", plain, {mouthpiece, barrel(14, gold, 2), valves, bell(8, 2, 10, gold)});
    weapon("hedgehog", fine, {grip(green), hedgehog});
    weapon("gumball_gun", fine, {stock(pink), gumballs, bell(6, 3, 6, steel)});
    weapon("bagpipes", rare, {grip(wood), bagpipes, barrel(5, wood, 2), bell(4, 2, 6, bone)});
    weapon("chandelier", epic, {stock(gold), body(5, violet), chandelier});
    weapon("brass_band", epic, {stock(red), brass_band, barrel(5, gold), bell(8, 3, 8, gold)});
    weapon("nutcracker", fine, {stock(red), nutcracker});
    weapon("palette", rare, {painters_palette});
    weapon("penguin", rare, {grip(gold), penguin});
    weapon("milky_way", legend, {stock(gold), ring(gold, 7), sky(18, 4, 16), star_spill});
}

}  // namespace art
