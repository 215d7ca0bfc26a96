// What is thrown: as it lies in the hand, and as it flies.
#include "pack/art/weapons/blade_parts.h"

namespace art {

static void paper_plane(Bench& b) {
    b.part(poly({{3, 1}, {20, 0}, {5, 7}}), pale, 0, 1)
        .part(poly({{0, -6}, {21, 0}, {3, 2}}), "8CW", 0, 1)
        .put(4, -3, "rrr/  rrrr")
        .hold(4, 2)
        .go(21);
}
static void kukri(Bench& b) {
    b.part(poly({{0, -2}, {7, -4}, {14, -2}, {20, 6}, {12, 4}, {6, 1}, {0, 2}}), steel, 1, 2).put(9, 2, "CC/  CCC/     CCCC").go(20);
}
static void chakram(Bench& b) {
    // The teeth come first and the ring is laid over their roots. The two literals join into one,
    // so the space that ends the first is the first column of a row that the second goes on with.
    b.part(
        rows(
            -1, -10,
            "       ###/        ###///////                    #/#                   #/##                 ##/#                   #/#/////// "
            "         ###/           ###"),
        steel, 0, 0);
    // hold(2, 0) puts the hand on the left rim and not in the hole, which starts at column 5.
    b.part(disc(9.5, 0, 18) - disc(9.5, 0, 9), steel, 1, 2).part(disc(9.5, 0, 13) - disc(9.5, 0, 9), gold).hold(2, 0).go(19);
}
static void barbs(Bench& b) {
    b.part(poly({{0, -1}, {4, -1}, {1, -6}, {14, 0}, {1, 6}, {4, 1}, {0, 1}}), steel);
    // Columns below 0 lie back over the shaft that ran before, so this piece has to follow one.
    b.part(oval(-25, 0, 11, 8, 2) - oval(-23, 2, 7, 4, 2), "GHI", 1, 1).put(-21, -2, "I I/H H/H H").go(14);
}
static void club(Bench& b) {
    // Kept under a name so that the red and blue bands can be cut from it: their boxes are taller
    // than the club, and its outline alone bounds them above and below.
    const Shape all = poly({{0, -1}, {8, -1}, {14, -4}, {19, -3}, {22, -1}, {22, 2}, {19, 4}, {14, 5}, {8, 2}, {0, 2}});
    b.part(all, feather, 1, 2)
        .part(all & box(12, -6, 3, 12), red)
        .part(all & box(17, -6, 2, 12), blue)
        .ball(disc(0, .5, 5), red)
        .hold(4, 0)
        .go(22);
}
static void cornet(Bench& b) {
    b.part(poly({{0, .5}, {11, -4}, {11, 5}}), "gFi")
        .put(5, -2, "   g/ g  g/g  g/ g  g/   g")
        .ball(disc(14, .5, 10), pink)
        .ball(disc(19, .5, 8), "noW");
    b.ball(disc(24, .5, 3.5), red).hold(4, 0).go(25);
}
static void dynamite(Bench& b) {
    // Sticks 4 high stand 3 rows apart, so the next covers the last row of the one before; the
    // middle one is moved by a column for an uneven end.
    for (int y : {-5, -2, 1}) b.part(box(y == -2 ? 1 : 0, y, 15, 4), red);
    // The bands span rows -5 to 4, the three sticks together. The light comes after go(20), so its
    // -1 is column 19, over the end of the fuse at column 20.
    b.part(box(4, -5, 2, 10) | box(10, -5, 2, 10), dark, 0, 0)
        .put(16, -4, "    I/   I/I  I/ II")
        .hold(3, 0)
        .go(20)
        .light(-1, -8, "f i/ iWi/iWWWf/ fi");
}
static void card(Bench& b) { b.part(box(0, -4, 12, 9), "8WW").put(3, -2, " qq/qqqq/ qqqqq/qqqq/ qq").hold(6, 0).go(12); }
static void shuttle(Bench& b) {
    b.part(poly({{0, -5}, {8, -2}, {8, 3}, {0, 6}}), "rCW", 0, 1).put(1, -2, "rrrr////rrrr").ball(disc(9, .5, 6), cyan).hold(6, 0);
}
static Part coin(Ramp r, int size) {
    // Centred on (0, 0), where it is also held. The string is built letter by letter, as its shade
    // comes from the ramp that was passed in.
    return [=](Bench& b) { b.part(disc(0, 0, size), r).put(-1, -1, {'W', r.lo, '/', r.lo, r.lo}).hold(0, 0); };
}
static void die(Bench& b) { b.part(oval(-4, -4, 9, 9, 5), "rCW").put(-2, -2, "p   p//  p//p   p").hold(0, 0); }
static void eye_feather(Bench& b) {
    b.part(poly({{-9, .5}, {0, -3}, {0, 4}}) | disc(1, .5, 8), "nol").put(0, -1, "qqq/qWq/qqq").hold(0, 0);
}
static void petal(Bench& b) { b.part(poly({{-5, .5}, {0, -3}, {5, -2}, {3, .5}, {5, 3}, {0, 4}}), "tuW").hold(0, 0); }
static void leaf(Bench& b) { b.part(oval(-5, -3, 11, 7, 1.5), "klW").put(-6, 0, "kkkkkkkk").hold(0, 0); }
static void cracker(Bench& b) { b.part(box(-3, -2, 8, 4), "tuW").put(0, -2, "o/o/n/n").light(-6, -2, " o/oWo/ o").hold(0, 0); }

// The flying entries run the same pieces with turns_around last, so a change to a drawing shows
// both in the hand and in the air. From card_flying on there is no turns_around: those drawings
// set their hold near their own middle.
SPRITES {
    weapon("paper_plane", plain, {paper_plane});
    weapon("kukri", plain, {hilt(wood, 5, bone), kukri});
    weapon("chakram", fine, {chakram});
    weapon("harpoon", fine, {shaft(27, 12), barbs});
    weapon("juggling_club", fine, {club});
    weapon("cornet", fine, {cornet});
    weapon("dynamite", rare, {dynamite});

    weapon("paper_plane_flying", plain, {paper_plane, turns_around(-10)});
    weapon("kukri_flying", plain, {hilt(wood, 5, bone), kukri, turns_around(-14)});
    weapon("chakram_flying", fine, {chakram, turns_around(-9)});
    weapon("harpoon_flying", fine, {shaft(27, 12), barbs, turns_around(-12)});
    weapon("juggling_club_flying", fine, {club, turns_around(-10)});
    weapon("cornet_flying", fine, {cornet, turns_around(-10)});
    weapon("dynamite_flying", rare, {dynamite, turns_around(-12)});
    weapon("card_flying", plain, {card});
    weapon("shuttle_flying", plain, {shuttle});
    weapon("penny_flying", plain, {coin("mno", 6)});
    weapon("shilling_flying", plain, {coin("BCW", 8)});
    weapon("sovereign_flying", plain, {coin("liW", 12)});
    weapon("die_flying", plain, {die});
    weapon("feather_flying", plain, {eye_feather});
    weapon("petal_flying", plain, {petal});
    weapon("leaf_flying", plain, {leaf});
    weapon("cracker_flying", plain, {cracker});
}

}  // namespace art
