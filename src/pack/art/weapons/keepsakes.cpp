// Staffs and odd things, and what the bosses leave behind.
#include "pack/art/weapons/gun_parts.h"

namespace art {

// The foot starts at x -8, behind the origin, so it lies along the end of the rod laid before it.
// The shell goes over the foot, and the spiral last, because later strokes cover earlier ones.
static void snail(Bench& b) {
    b.part(box(-8, -3, 17, 3) | oval(6, -7, 5, 7, 2), green).put(7, -10, "l  l/k  k/ k k").put(9, -5, "0");
    b.ball(disc(0, -7, 11), "EFI").put(-3, -10, " DDDD/D    D/D DD D/D D  D/D  DD/ D").go(10);
}
// Two discs on one centre, (8, 0), leave a thin ring once subtracted. Each planet is centred about
// 8 away from that point, which sets it on the ring: (13, -6) is 5 across and 6 up, about 7.8.
static void orrery(Bench& b) {
    b.part(disc(8, 0, 17) - disc(8, 0, 14), gold, 0, 0).part(box(0, -1, 8, 1), gold, 0, 0).ball(disc(8, 0, 7), fire);
    b.ball(disc(13, -6, 5), cyan).ball(disc(4, 7, 5), pink).ball(disc(15, 4, 3.5), green).go(9);
}
static void two_masks(Bench& b) {
    b.part(oval(4, -10, 11, 12, 2.4), violet).put(8, -7, "00 00").put(9, -3, " 0/0 0");
    b.part(oval(-1, -4, 11, 12, 2.4), "8CW").put(2, -1, "00 00/ / /0   0/ 000").go(12);
}
// Four sails share the corner (4, 0), each a quarter turn on from the last. Measured from that
// hub, (x, y) becomes (-y, x): red's (6, -5) gives gold's (5, 6), then cyan's (-6, 5). Reshape one
// and the others need the same turn.
static void pinwheel(Bench& b) {
    b.part(poly({{4, 0}, {4, -10}, {10, -5}}), red)
        .part(poly({{4, 0}, {14, 0}, {9, 6}}), gold)
        .part(poly({{4, 0}, {4, 10}, {-2, 5}}), cyan);
    b.part(poly({{4, 0}, {-6, 0}, {-1, -6}}), green).put(3, -1, "WW/WW").go(5);
}
static void closed_sign(Bench& b) {
    b.part(box(5, 0, 2, 9), wood)
        .part(box(-2, -9, 17, 10), "EFI")
        .put(0, -7, "bbb bbb bbb/  b   b   b/ b   b   b/b   b   b/bbb bbb bbb")
        .hold(6, 6)
        .go(15);
}
static void jet_pack(Bench& b) {
    // Tanks 6 wide start at 0 and 7, so column 6 stays open between them. The red cap is the
    // tank's own oval cut by a box, which keeps the curve of the top.
    for (int x : {0, 7})
        b.part(oval(x, -8, 6, 14, 2.6), steel)
            .part(oval(x, -8, 6, 14, 2.6) & box(x, -9, 6, 4), red)
            .part(box(x + 1, 5, 4, 2), iron)
            .light(x + 1, 8, "iWWi/ ii/ f");
    b.part(box(0, -1, 13, 2), wood).put(6, -1, "i/h").hold(4, 0).go(13);
}
// Returns the painter rather than painting; full is captured by value because the lambda runs
// after this call has ended. Both variants end in the same hold and go, so filling the flask never
// shifts it. The drink is a smaller disc cut flat at row -1, leaving a rim of glass.
static Part flask(bool full) {
    return [=](Bench& b) {
        b.ball(disc(6, 1, 12), "7rC").part(box(4, -9, 4, 5), "7rC").hold(3, 2);
        if (full) b.part(disc(6, 1, 10) & box(0, -1, 12, 9), pink, 1, 1).put(4, 1, "W/   x").part(box(3, -11, 6, 3), wood);
        b.go(10);
    };
}
static void bargain_stone(Bench& b) {
    b.part(poly({{0, -2}, {4, -9}, {11, -7}, {14, 0}, {10, 7}, {2, 6}}), pale, 1, 2)
        .put(3, -3, "  wwww/ wx00xw/wxW00Wxw/ wx00xw/  wwww")
        .hold(3, 2)
        .go(12);
}
static void trump(Bench& b) {
    b.part(poly({{-2, -6}, {6, -9}, {9, 4}, {2, 7}}), blue)
        .part(box(3, -8, 11, 15), "IWW")
        .put(5, -4, "h  h  h/hh h hh/hhhhhhh/hbhqhbh/ggggggg")
        .put(4, -7, "b")
        .put(12, 5, "b")
        .hold(4, 4)
        .go(14);
}
static void shard_hilt(Bench& b) {
    b.part(box(0, -1, 5, 3), violet)
        .part(box(5, -4, 2, 9), gold)
        .part(poly({{7, -2}, {13, -2}, {10, 1}, {12, 3}, {7, 3}}), ice)
        .hold(3, 0)
        .go(12);
}
static void shard_middle(Bench& b) {
    b.part(poly({{3, -3}, {11, -3}, {9, 0}, {12, 2}, {2, 2}, {0, 0}}), ice).put(3, -1, "WWWW").hold(2, 0).go(12);
}
static void shard_point(Bench& b) { b.part(poly({{1, -2}, {8, -2}, {13, .5}, {8, 3}, {3, 3}, {0, 1}, {3, 0}}), ice).hold(2, 0).go(12); }
// shard_hilt ends with go(12), so the loose pieces are measured from there, not from the hilt's
// start: a corner at x 2 lands at 14. Changing that go moves them too.
static void three_shards(Bench& b) {
    shard_hilt(b);
    b.part(poly({{2, -6}, {9, -8}, {9, -3}, {3, -2}}), ice).part(poly({{6, 1}, {12, 1}, {16, 5}, {7, 6}}), ice).go(14);
}
static void weathercock(Bench& b) {
    b.part(box(0, -1, 6, 3), green)
        .part(box(6, -5, 2, 11), gold)
        .hold(3, 0)
        .part(poly({{8, -2}, {24, -2}, {24, -5}, {32, .5}, {24, 6}, {24, 3}, {8, 3}}), "noW");
    // Eight rows from -10 end at row -3, so the bird's leg stands right on the blade, whose upper
    // edge is at -2.
    b.part(rows(10, -10, "##     ##/###   ####/ ###  ###/ ########/  ######/   ####/    #/    #"), gold).put(17, -11, "bb").go(32);
}

static void koi(Bench& b) {
    b.part(poly({{-7, -7}, {1, -1}, {1, 2}, {-6, 6}, {-3, 0}}), ember)
        .part(poly({{5, -4}, {7, -9}, {13, -4}}), ember)
        .part(oval(-1, -5, 21, 10, 2), "8CW");
    b.put(3, -4, " eee    bb/eeee   bbb/ ee")
        .put(14, -2, "0")
        .part(oval(18, -2, 4, 5, 2), ember)
        .put(20, -1, "0/0")
        .light(23, -6, " o/o o/ o")
        .go(22);
}
static void wax_pot(Bench& b) {
    b.part(poly({{2, 4}, {9, 9}, {13, 6}, {8, 4}}), red).part(oval(0, -6, 16, 13, 3), rust).part(box(14, -7, 3, 15), iron);
    b.part(oval(15, -5, 5, 10, 2) | box(17, 2, 2, 7), "fIW").put(3, -1, "e f e/efife/fiWif").go(19);
}
static void toolbox(Bench& b) {
    // The tools are painted before the box so that its front hides their lower ends: the wooden
    // handle runs down to row -4, the box's top row.
    b.part(stick(4, -3, 2, -10, 2) | rows(0, -13, "#  #/####/####"), steel).part(box(11, -9, 2, 6), wood).part(box(8, -12, 8, 3), iron);
    b.part(box(0, -4, 16, 9), red).put(0, -1, "aaaaaaiiaaaaaaaa/      hh").go(16);
}
static void swallowed_lamp(Bench& b) {
    // The wedge reaches x 19, past the oval's edge at 16, so the mouth is cut open right through
    // the front. The lamp comes afterwards and fills the gap.
    b.part(oval(0, -8, 17, 16, 2.4) - poly({{7, .5}, {19, -6}, {19, 7}}), violet, 1, 2).ball(disc(6, -8, 6), violet).put(5, -9, "ii/i0");
    b.part(box(11, -3, 6, 7), gold).put(12, -2, "iWWi/WWWW/WWWW/WWWW/iWWi").go(18);
}
static void cocoon(Bench& b) {
    b.part(poly({{6, -3}, {6, -11}, {13, -12}, {12, -3}}), pink).put(8, -9, "ii").part(oval(-1, -5, 17, 10, 2), "8IW");
    for (int x : {2, 6, 10}) b.put(x, -4, "7/7/ 7/ 7/ 7/  7/  7");
    b.light(16, -5, "  x/ x/x").go(15);
}
static void censer(Bench& b) {
    b.part(disc(8, .5, 13) | poly({{12, -3}, {19, -1}, {19, 2}, {12, 4}}), violet)
        .part(box(7, -6, 2, 13), steel)
        .put(3, -1, "u u/ /u u")
        .put(10, -1, "u u/ /u u");
    b.light(8, -14, "   777/  7887/ 787/  77/   7/  7").go(19);
}
static void lantern_string(Bench& b) {
    b.part(stick(0, 0, 12, -2, 2), wood);
    // Only the first entry spells out std::pair; the list takes its type from it and the others
    // convert. Each lantern is 7 wide and centred on x by the -3, and a step of 8 leaves one free
    // column between neighbours.
    for (auto [x, r] : {std::pair{-6, red}, {2, gold}, {10, pink}})
        b.put(x, 0, "8/8").ball(oval(x - 3, 2, 7, 8, 2.4), r).put(x, 4, "W/W/i").put(x, 10, "h/h");
    b.go(11);
}
static void squid(Bench& b) {
    // Each arm starts near the middle, spreads to y and then bends out to 1.4 y: for -6 it goes
    // from -2.4 to -6 to -8.4. The body is painted next and covers the roots.
    for (int y : {-6, -2, 2, 6}) b.part(stick(4, y * .4, -4, y, 2) | stick(-4, y, -7, y * 1.4, 1.5), pink);
    b.part(oval(2, -5, 13, 10, 2.2) | poly({{11, -7}, {20, 0}, {11, 7}}), "pst")
        .put(4, -2, "WW/W0")
        .put(9, -3, "W/   i/ /W    W/  i")
        .go(17);
}
// There is no go here, and every x is negative: the legs and glints are painted back over the
// tubes already laid, so this has to come last in the telescope's list.
static void tripod(Bench& b) {
    b.part(stick(-12, 2, -16, 9, 1.5) | stick(-12, 2, -8, 9, 1.5), wood).put(-9, -2, "i  W/  i").put(-1, -3, "o/W/o/o/n/n/m");
}
static void flue(Bench& b) {
    b.part(box(0, -4, 17, 9), "aEe")
        .put(0, -2, "DDDDDDDDDDDDDDDDD/   D     D    D/   D     D    D/DDDDDDDDDDDDDDDDD/      D     D")
        .part(box(16, -6, 4, 13), iron);
    b.part(rows(1, -9, "         ###/#    #######/ #########/  ###  ##/  #    #"), gold)
        .put(11, -8, "0")
        .light(20, -2, "e/fe/ife/fe/e")
        .go(21);
}
static Part mitt(Ramp r) {
    return [=](Bench& b) {
        b.part(oval(2, -3, 8, 7, 2.6) | oval(3, -6, 3, 5, 2), r).part(box(0, -3, 3, 7), gold).put(6, -1, "W").hold(2, 0).go(10);
    };
}
// The far mitt repeats mitt's shapes moved by (6, -5), so a change to one has to be copied to the
// other. It is painted first to stay behind, and the near mitt supplies hold and go for both.
static void both_mitts(Bench& b) {
    b.part(oval(8, -8, 9, 8, 2.6) | oval(9, -11, 3, 5, 2), green).part(box(6, -8, 3, 7), gold);
    mitt(ember)(b);
}
static void wooden_horse(Bench& b) {
    b.part(poly({{-2, 3}, {-3, -6}, {2, -12}, {7, -9}, {3, 3}}), pink)
        .part(poly({{0, 4}, {2, -7}, {7, -10}, {16, -2}, {15, 2}, {8, -1}, {8, 4}}), "8CW");
    b.part(poly({{5, -9}, {6, -13}, {9, -8}}), "8CW").put(8, -6, "0").put(12, -4, " b/b/b/b").part(box(-1, 3, 10, 2), gold).go(16);
}

// Each list is painted from left to right, and every go carries the origin on for the next entry.
// Sprites that open without a rod, grip, stock or wire call hold in their own painter, so adding
// or dropping a handle means looking at that call too.
SPRITES {
    weapon("snail_staff", worn, {rod(22), snail});
    weapon("orrery", rare, {rod(15, blue), orrery});
    weapon("two_masks", epic, {rod(17, gold), two_masks});
    weapon("pinwheel", plain, {rod(19, bone), pinwheel});
    weapon("closed_sign", worn, {closed_sign});
    weapon("jet_pack", plain, {jet_pack});
    weapon("hip_flask", plain, {flask(true)});
    weapon("hip_flask_empty", plain, {flask(false)});
    weapon("bargain_stone", rare, {bargain_stone});
    weapon("trump", rare, {trump});
    weapon("three_shards", rare, {three_shards});
    weapon("shard_hilt", rare, {shard_hilt});
    weapon("shard_middle", rare, {shard_middle});
    weapon("shard_point", rare, {shard_point});
    weapon("weathercock", epic, {weathercock});

    weapon("koi_spout", rare, {grip(blue), koi});
    weapon("wax_pot", rare, {stock(iron), wax_pot});
    weapon("toolbox", rare, {wire, toolbox, barrel(5), ring(iron)});
    weapon("swallowed_lamp", rare, {stock(wood), swallowed_lamp});
    weapon("cocoon_staff", epic, {rod(16, violet), cocoon});
    weapon("censer", rare, {grip(violet), body(4, steel, 2), censer});
    weapon("lantern_string", rare, {rod(20), lantern_string});
    weapon("squid_staff", epic, {rod(19, steel), squid});
    weapon("telescope", epic, {grip(wood), body(5, gold, 3), body(7, blue, 5), ring(gold, 7), body(11, blue, 7), ring(gold, 9), tripod});
    weapon("flue", rare, {stock(iron), flue});
    weapon("damper_mitts", rare, {both_mitts});
    weapon("fire_mitt", rare, {mitt(ember)});
    weapon("gas_mitt", rare, {mitt(green)});
    weapon("wooden_horse", rare, {rod(13, red), wooden_horse});
}

}  // namespace art
