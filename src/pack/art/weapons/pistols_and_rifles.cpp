/*
 * Builds pistols and rifles from painters that draw on a shared Bench, one list of parts for each
 * weapon. A part draws from the current origin and, if it calls go, moves that origin on, so
 * barrels and rings attach wherever the painter before them stopped. Painters without go decorate
 * what is already laid, mostly at negative x, and must follow the part they sit on. The little
 * mouse stands apart: it is drawn on its own Art canvas and added as plain sprites.
 */
#include "pack/art/weapons/gun_parts.h"

namespace art {

static void whistle(Bench& b) {
    b.part(disc(5, 0, 10) | box(5, -5, 13, 4), steel).put(9, -5, "00/0").put(4, -1, "nn/no");
    b.part(disc(-1, -5, 5) - disc(-1, -5, 2), red).part(box(16, -6, 2, 6), gold).go(18);
}
static void matchbox(Bench& b) {
    b.part(box(0, -5, 12, 8), gold)
        .put(2, -4, "qqqqqqqq/qqq qqqq/qqWiWqqq/qqqqqqqq")
        .put(0, 1, "EDEDEDEDEDED")
        .part(box(12, -4, 3, 6), bone);
    b.part(box(14, -2, 6, 2), "EFI", 0, 1).ball(oval(19, -3, 4, 4, 2), red).light(20, -8, "  e/ efe/efife/fiWif/ iWi").go(23);
}
// The butt is 6 wide but go is only 2, so the body that follows overlaps it and no seam shows.
static void pearl_butt(Bench& b) { b.part(oval(0, 0, 6, 7, 2), "8CW").put(2, 3, "x").hold(3, 3).go(2); }
static void pepper_mill(Bench& b) {
    b.part(oval(0, -4, 6, 9, 2.2) | box(5, -2, 3, 5) | poly({{7, -3}, {14, -5}, {14, 6}, {7, 4}}), wood);
    // An empty row between the dots spaces the holes: seven rows from -3 put them at -3, -1, 1 and
    // 3.
    b.part(box(13, -5, 3, 11), steel).put(14, -3, "0/ /0/ /0/ /0").part(box(2, -8, 1, 4) | box(-2, -9, 5, 2), gold, 0, 0).go(16);
}
static void cork(Bench& b) {
    b.put(-8, 2, "8/8/ 8/  88/    8888/        88")
        .put(2, 3, "8/8/8")
        .part(poly({{0, -2}, {5, -3}, {5, 4}, {0, 3}}), "EFI")
        .put(2, -1, "E/ / E")
        .go(5);
}
// Counted back from the end of the 11-long body before it, so the stripes begin 2 and 6 columns
// into that body. With no go, the cork still starts at the body's front.
static void stripes(Bench& b) {
    for (int x : {-9, -5}) b.put(x, -2, "WW/WW/WW/II");
}
// Only the eyes and the sleeping mark depend on awake. Both versions reach the same go(13), so the
// barrel and ring that follow stay put when one sprite replaces the other.
static Part owl(bool awake) {
    return [=](Bench& b) {
        b.part(oval(0, -7, 13, 12, 2.6) | poly({{0, -11}, {5, -6}, {0, -4}}) | poly({{13, -11}, {8, -6}, {13, -4}}), wood);
        b.part(disc(4, -3, 6) | disc(9, -3, 6), bone, 0, 0).put(6, -1, "h/g").put(3, 2, "F F F F");
        if (awake)
            b.put(2, -5, " ii   ii/i00i i00i/i00i i00i/ ii   ii");
        else
            b.put(2, -3, "0  0 0  0/ 00   00").light(13, -13, "888/  8/ 8/888");
        b.go(13);
    };
}
static void rose(Bench& b) {
    b.part(stick(-8, -1, -10, -5, 1), green, 0, 0).part(disc(-10, -7, 5), red).put(-11, -8, "a/ a").put(-8, -5, "lk");
}
static void four_barrels(Bench& b) {
    // The || binds tighter than ?:, so the outer rows -7 and 4 get length 9 and the inner two 13.
    for (int y : {-7, -4, 1, 4}) b.part(box(0, y, y == -7 || y == 4 ? 9 : 13, 3), steel);
    b.part(oval(-4, -5, 8, 11, 2.2), gold).part(disc(0, .5, 4), cyan, 0, 0).part(box(6, -8, 2, 16), red, 1, 0).go(13);
}

static void egg_whisk(Bench& b) {
    b.part(box(0, -1, 13, 2), steel)
        .part(disc(5, -1, 12), red)
        .put(3, -3, "a   a/  i/ iWi/  i/a   a")
        .part(stick(5, -1, 1, -10, 1.5), steel)
        .part(oval(-2, -13, 5, 4, 2), wood);
    // Subtracting a smaller oval leaves just the wire of each loop. They start at rows -7 and 0,
    // each 7 tall, so they touch without overlapping, and the line at y + 3 is the middle row of
    // each.
    for (int y : {-7, 0}) b.part(oval(12, y, 14, 7, 2) - oval(13, y + 1, 11, 5, 2), steel, 0, 0).put(12, y + 3, "CCCCCCCCCCCCC");
    b.go(26);
}
static void sewing_machine(Bench& b) {
    b.part(box(0, -7, 5, 11) | oval(0, -8, 19, 5, 3) | box(15, -6, 4, 6), cyan).part(box(-1, 3, 21, 3), wood).put(4, -6, "hh h hh h h");
    b.part(disc(-1, -4, 7) - disc(-1, -4, 2), steel).part(box(8, -12, 3, 4), pink).put(11, -11, "xxx/   xx/     x");
    b.part(box(18, -1, 7, 1), steel, 0, 0).go(25);
}
static void serpents(Bench& b) {
    // One snake is the other flipped about row 0 by the sign of side. They cross near x 7.5, and
    // violet, painted second, passes on top. The eye sits one row below the top of the head on
    // both sides: heads start at -6 and 1, eyes are at -5 and 2.
    for (auto [side, r] : {std::pair{1, green}, {-1, violet}}) {
        const double s = side;
        b.part(stick(0, s * 2, 5, s * 3.5, 3) | stick(4, s * 3.5, 11, s * -3.5, 3) | stick(10, s * -3.5, 17, s * -3.5, 3), r);
        b.part(oval(15, s * -3.5 - 2.5, 7, 5, 2), r).put(18, side > 0 ? -5 : 2, "i0").put(22, side > 0 ? -4 : 3, "bb");
    }
    b.go(22);
}
static void railway_signal(Bench& b) {
    b.part(oval(0, -4, 19, 8, 4), "56B").part(stick(3, -4, 12, -10, 3), red).put(8, -9, "W/WW/ W");
    for (auto [x, r] : {std::pair{4, red}, {10, gold}, {16, green}}) b.ball(disc(x - .5, 0, 5), r);
    b.go(19);
}
static void dice(Bench& b) {
    b.part(oval(0, -5, 10, 10, 5), "8CW").put(2, -3, "0    0/ /  bb/  bb/ /0    0");
    b.part(poly({{7, -12}, {12, -10}, {10, -5}, {5, -7}}), red).put(7, -10, "W/ /  W").go(10);
}
static void xylophone(Bench& b) {
    b.part(box(0, -1, 20, 3), wood);
    const Ramp bars[] = {red, gold, green, cyan, violet};
    // Each bar starts one row lower and is two shorter, so all stay centred on row 0: the first
    // covers -7 to 7, the last -3 to 3. The pin at 2 + k * 4 is the middle column of its bar.
    for (int k = 0; k < 5; ++k) b.part(box(1 + k * 4, k - 7, 3, 15 - 2 * k), bars[k]).put(2 + k * 4, 0, "W");
    b.go(21);
}
static void watch_lantern(Bench& b) {
    b.put(-5, 1, "A/A")
        .part(box(-7, 3, 5, 6), gold)
        .put(-6, 4, "iWi/WWW/iWi")
        .part(stick(-12, 1, -16, 7, 1) | stick(-12, 1, -10, 7, 1), iron, 0, 0);
}
static void mouse(Bench& b) {
    b.part(rows(-6, -7, " ##/#  #/#/#/ #/  ##/    ###"), pink, 0, 0)
        .part(oval(0, -5, 14, 10, 2) | poly({{10, -4}, {20, .5}, {10, 4}}), pale);
    b.part(disc(9, -6, 7), pale).part(disc(9, -6, 4), pink, 0, 0).put(14, -2, "0").put(19, -1, "ww/ww").light(16, 2, "8/ 8").go(21);
}
static void rake(Bench& b) {
    for (int y : {-7, -1, 5}) b.part(box(2, y, 14, 3), steel).put(5, y + 1, "nonononoW");
    // The rivets fall on rows -6, 0 and 6, the middle rows of the three prongs, which start at -7,
    // -1 and 5. Move a prong and the blank rows in this string must change too.
    b.part(box(0, -8, 4, 17), blue).put(1, -6, "ii/ / / / / /ii/ / / / / /ii").go(16);
}
static void boiler(Bench& b) {
    b.part(box(7, -10, 3, 5) | box(6, -11, 5, 2), gold).ball(oval(0, -6, 14, 12, 2.6), "gef").part(disc(5, 0, 6), "8CW", 0, 0);
    b.put(5, -2, " b/b").light(10, -15, " 88/8888/ 8").go(14);
}
static void peacock(Bench& b) {
    // Each feather puts its eye on the disc at its tip. The body is painted after the loop and
    // hides where the stems join.
    for (auto [x, y] : {std::pair{-4, -5}, {-2, -10}, {3, -12}, {8, -10}}) {
        b.part(stick(4, -1, x, y, 3) | disc(x, y, 6), green).put(x - 1, y - 1, "iq/qp");
    }
    b.part(oval(0, -3, 11, 7, 2) | stick(9, 0, 16, -1, 3) | disc(17, -1, 5), blue).put(17, -2, "W").put(15, -6, "o o/ n");
    b.part(poly({{19, -2}, {23, 0}, {19, 1}}), gold).go(23);
}

// Hop lifts the drawing by that many rows, but the body also grows by hop, so its lower edge stays
// at 5 - hop + 7 + hop = 12 and the mouse stretches up from the ground. The ear starts at row 2 -
// hop, so a hop of 3 would run off the top of the canvas.
static Art little_mouse(int hop, bool squeaks) {
    Art a(16, 13);
    a.put(0, 5 - hop, "x/x/ x/  xx").part(oval(3, 5 - hop, 8, 7 + hop, 2) | poly({{8, 5 - hop}, {15, 8 - hop}, {8, 11 - hop}}), pale);
    a.part(oval(5, 2 - hop, 5, 5, 2), pale).put(6, 3 - hop, "xx/xw").put(11, 7 - hop, "0").put(14, 7 - hop, "w");
    if (squeaks) a.put(11, 9 - hop, "000");
    return a.outline();
}

// The hopping mouse comes first in mouse_fires and the sitting one second, so it finishes on the
// same picture as mouse_sits.
SPRITES {
    weapon("trainers_pistol", fine, {grip(red), whistle});
    weapon("matchbox", rare, {grip(wood), matchbox});
    weapon("derringer", worn, {pearl_butt, body(4, gold, 5), pipes({5, 5}, iron), sight});
    weapon("pepperbox", plain, {hook, body(3, gold), pepper_mill});
    weapon("popgun", worn, {grip(blue), body(11, red), stripes, cork});
    weapon("night_owl", rare, {grip(gold), owl(false), barrel(6, gold), ring(steel)});
    weapon("night_owl_awake", rare, {grip(gold), owl(true), barrel(6, gold), ring(steel)});
    weapon("duelling_pistol", rare, {hook, body(7, bone), hammer, barrel(15, steel, 2), rose, ring(gold, 4, 1)});
    weapon("fourfold_pistol", epic, {grip(red), body(9, red, 5), four_barrels});

    weapon("egg_whisk", rare, {stock(wood), egg_whisk});
    weapon("sewing_machine", fine, {grip(wood), body(3, wood), sewing_machine});
    weapon("twin_serpents", rare, {stock(gold), body(4, gold, 6), serpents});
    weapon("carbine", plain, {wire, body(11, green, 5), clip(6, iron), scope(5, iron), barrel(6, iron), ring(iron, 5, 3)});
    weapon("railway_signal", fine, {stock(iron), railway_signal, barrel(5, iron)});
    weapon("dice_gun", fine, {stock(green), body(3, gold), dice, barrel(7, gold), ring(green)});
    weapon("xylophone", rare, {stock(wood), xylophone});
    weapon("night_watch", epic, {stock(blue), body(13, blue), scope(11, gold), barrel(15, steel, 2), watch_lantern, ring(gold, 5, 3)});
    weapon("mouse_gun", rare, {grip(gold), mouse});
    weapon("rail_rake", epic, {stock(blue), body(7, steel, 5), glass(5), rake});
    weapon("boiler_gun", fine, {stock(wood), boiler, barrel(7, gold), ring(steel)});
    weapon("peacock_gun", epic, {stock(gold), peacock});
    add("mouse_sits", little_mouse(0, false));
    add("mouse_fires", little_mouse(1, true), little_mouse(0, false));
}

}  // namespace art
