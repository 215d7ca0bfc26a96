/*
 * Paints launchers, bows and gauntlets as small functions that draw on a shared Bench, then
 * registers each under a name with the list of parts that make it up. Parts run in list order, and
 * the origin they measure from is moved on by go, so a part's place depends on those before it.
 * Painters without a go are overlays: they draw on what is already there. The bows go through
 * strung, which takes its own measurements besides the parts.
 */
#include "pack/art/weapons/gun_parts.h"

namespace art {

static void bottle_rocket(Bench& b) {
    b.part(oval(0, -4, 12, 9, 3) | box(10, -2, 6, 4), green).put(3, -2, "IIII/IbbI/IIII").hold(4, 3);
    b.part(box(15, -1, 4, 1), wood, 0, 0).part(box(18, -2, 5, 4), blue).part(poly({{23, -3}, {28, 0}, {23, 3}}), red).go(26);
}
static void hornet_nest(Bench& b) {
    // Dividing by 2. and not 2 keeps the half: a height of 9 starts at -4.5 and stays centred on
    // row 0. The lobes run from front to back, 4 apart and 6 wide, so each overlaps the one in
    // front by two columns.
    for (auto [x, high] : {std::pair{12, 9}, {8, 13}, {4, 15}, {0, 11}}) b.part(oval(x, -high / 2., 6, high, 2.4), "EFI");
    b.put(15, -1, "00/00").part(oval(13, -11, 6, 4, 2), gold).put(15, -11, "0/0/0/0").light(12, -14, "WW/ WW").go(18);
}
static void swallows(Bench& b) {
    b.part(box(0, -7, 3, 15), wood);
    for (int y : {-10, 1}) {
        b.part(rows(3, y, "    ##/     ###/##   ####/ ###########/  ############/ ##########/##"), blue).put(11, y + 3, " 0/ccbhh/WW");
    }
    b.go(16);
}
static void last_resort(Bench& b) {
    b.part(box(-7, -3, 16, 7), iron).part(box(-8, -4, 2, 9), gold).put(-4, -3, "i0i0/0i0i");
    b.part(poly({{7, -7}, {12, -3}, {12, 4}, {7, 8}}), red)
        .ball(oval(10, -6, 17, 13, 2.1), "hiW")
        .put(15, -3, "00 00/00 00/ /  0/ 000/ 000")
        .go(27);
}
static void chestnut(Bench& b) {
    // Spikes start at the centre and the husk then covers their roots. None of them points into
    // the wedge cut out below, where there is no husk to hide it.
    for (auto [x, y] : {std::pair{-1, -6}, {3, -10}, {9, -10}, {0, 7}, {5, 10}, {10, 9}}) b.part(stick(7, 0, x, y, 2), "klI", 0, 0);
    b.part(disc(7, 0, 14) - poly({{7, 0}, {16, -7}, {16, 7}}), green).ball(disc(12, 0, 8), wood).go(16);
}
static void siege_tower(Bench& b) {
    for (int y : {-8, -3, 2}) b.part(box(12, y, 6, 4), steel).part(poly({{18, y - .5}, {23, y + 2}, {18, y + 4.5}}), red);
    // Three battlements of 3 with two gaps of 2 make up the 13 columns of the wall. The wall
    // follows the loop so that it covers the back ends of the barrels.
    b.part(box(0, -9, 13, 17) | box(0, -12, 3, 3) | box(5, -12, 3, 3) | box(10, -12, 3, 3), pale)
        .put(5, -5, " i/iWi/iWi/iii")
        .put(1, 1, "666 666 666/ / 66 666 66")
        .go(22);
}

// Ends without go so that the band, whichever of the two follows, uses the same origin and meets
// the fork tips near (-4, -6) and (5, -6).
static void slingshot(Bench& b) {
    b.part(box(-1, 1, 3, 7) | stick(0, 2, -4, -6, 2.5) | stick(1, 2, 5, -6, 2.5), wood).put(-1, 4, "III/GGG").hold(0, 5);
}
static void slack_band(Bench& b) { b.put(-4, -5, "b       b/ b     b/  bb bb").put(-1, -3, "77/66"); }
static void taut_band(Bench& b) { b.light(-10, -5, "     bb      bb/  bbb    bbbb/bb  bbbbb/bbbb"); }
static void pennant(Bench& b) {
    b.part(poly({{-4, -13}, {5, -14}, {2, -11}, {5, -8}, {-2, -9}}), red).part(both_sides(box(-3, -7, 4, 2)), bone, 0, 0);
}
static void brambles(Bench& b) {
    b.part(both_sides(stick(1, -4, 6, -6, 1.5) | stick(-3, -8, 0, -12, 1.5)), "klI", 0, 0);
    for (auto [x, y] : {std::pair{3, -9}, {-8, 11}, {3, 9}}) b.ball(disc(x, y, 5), violet);
}
static void ballista(Bench& b) {
    b.part(box(-14, -2, 21, 5), wood).part(both_sides(box(-3, -6, 6, 4)), gold).part(disc(-12, 4, 6), iron).put(-13, 3, "hh/hh");
}
static void cobweb(Bench& b) {
    // The lower web is the upper one with its rows in reverse order, rows -9 to -3 answering 9 to
    // 3. Edit both strings together.
    b.put(-8, -9, "8/ 8/  8  8/   88/  8 8/888  8/      8").put(-8, 3, "      8/888  8/  8 8/   88/  8  8/ 8/8");
    b.part(both_sides(stick(2, 0, 7, -5, 1) | stick(2, 0, 3, -7, 1)), violet, 0, 0).ball(disc(2, .5, 7), pink);
}
static void fiddle(Bench& b) {
    b.part(box(-1, -12, 2, 10) | disc(-2, -12, 4), wood)
        .part(oval(-4, -4, 9, 7, 2) | oval(-5, 2, 11, 9, 2), "EFi")
        .put(-2, 3, "D   D/D   D/ / DDD")
        .hold(-3, 0);
}
static void rainbow(Bench& b) {
    const Ramp bands[] = {blue, green, gold, red};
    // The same limbs are painted four times, moved by -2, 0, 2 and 4, so the bands lie side by
    // side from blue to red.
    for (int k = 0; k < 4; ++k) b.part(slide(limbs({27, 10, 2}), k * 2 - 2, 0), bands[k], 0, 0);
    b.part(both_sides(oval(-13, -16, 8, 6, 2) | oval(-8, -17, 7, 6, 2)), feather).hold(-7, 0);
}

static void puffer(Bench& b) {
    for (auto [x, y] : {std::pair{1, -7}, {7, -10}, {13, -8}, {2, 8}, {8, 10}, {13, 8}}) b.part(stick(7, 0, x, y, 1.5), bone, 0, 0);
    // The pale belly is the body's own disc cut to row 3 and below, so it keeps to the outline.
    // Change the centre or size in both places.
    b.part(poly({{-4, -4}, {2, 0}, {-4, 4}}), ember).ball(disc(7.5, .5, 14), gold).part(disc(7.5, .5, 14) & box(0, 3, 20, 9), bone, 0, 1);
    b.put(9, -3, "WWW/W00/W00").part(oval(14, -1, 3, 4, 2), red).hold(0, 3).go(17);
}
static void battery_row(Bench& b) {
    for (int x : {1, 6, 11}) b.part(box(x, -8, 4, 7), cyan).put(x + 1, -10, "hh/gg").put(x + 1, -6, "W/o");
    b.part(box(0, -2, 16, 5), wood).put(3, -11, "fffffffff").go(16);
}
static void great_bell(Bench& b) {
    b.part(disc(1, .5, 6) - disc(1, .5, 2), iron)
        .part(oval(3, -6, 12, 13, 2.4) | poly({{9, -6}, {15, -7}, {18, -10}, {18, 11}, {15, 8}, {9, 7}}), "jkh", 1, 2);
    b.part(box(16, -10, 2, 21), gold).put(8, -5, "h/h/ /h/h/ /h/h/ /h/h").ball(disc(20, .5, 5), iron).go(22);
}
static void dandelion(Bench& b) {
    b.part(poly({{-10, 0}, {-9, -5}, {-7, -3}, {-5, -7}, {-4, 0}}), green);
    // Stalks run from the hub to seven tufts, and the gold centre goes on after the loop to cover
    // where they meet.
    for (auto [x, y] : {std::pair{6, -7}, {11, -5}, {13, 0}, {11, 5}, {6, 7}, {1, 5}, {1, -5}})
        b.part(stick(6, 0, x, y, 1), pale, 0, 0).part(disc(x, y, 4), "8WW");
    b.part(disc(6, 0, 4), gold).light(15, -9, "W W/ 8/8").go(6);
}
static void star_forge(Bench& b) {
    b.part(rows(0, -3, "####################/##################/ ##############/    #######/    #######/  ###########/ #############"),
           "pqr");
    b.part(stick(1, -11, 9, -8, 2), wood).part(box(8, -12, 5, 8), gold).light(14, -8, "  i/i W i/ WWW/i W").go(20);
}

// Everything scales with size, and go(size + 3) ends at the fist's front edge, since the oval
// starts at 3. Both arguments are captured by value because the lambda outlives the call.
static Part gauntlet(Ramp r, int size) {
    return [=](Bench& b) {
        b.part(box(0, -3, 4, 7), bone)
            .part(oval(3, -size / 2., size, size + 1, 3), r, 1, 2)
            .part(oval(5, 1, size * .6, 4, 3), r)
            .hold(3, 0)
            .go(size + 3);
        // Runs after go, so x -4 counts back from the front edge. Integer halving sets the rows:
        // size 13 gives -4, -1, 2 and 5, size 10 gives -3, 0 and 3.
        for (int y = 2 - size / 2; y < size / 2; y += 3) b.put(-4, y, std::string(3, r.lo));
    };
}
static void patches(Bench& b) { b.put(-8, -3, "FIF/FFF").put(-12, -1, "G/ /G"); }
// Placed for the gauntlet of size 13: its go(16) puts x -17 one column behind the wrist.
static void halo_of_rage(Bench& b) { b.light(-17, -11, "    i    i/i   i   i    i/ i          i").light(2, -4, " ii/ / / /iii/ / / / ii"); }

// Where a bow is built with bow, strung repeats its first two numbers, such as 31 and 7 for the
// longbow; change them together. The fiddle and the rainbow paint their own limbs and call hold
// themselves.
SPRITES {
    weapon("bottle_rocket", worn, {bottle_rocket});
    weapon("hornet_nest", rare, {stock(wood), body(3, wood), hornet_nest});
    weapon("swallow_rack", fine, {stock(wood), body(5, gold), swallows});
    weapon("last_resort", epic, {grip(iron), last_resort});
    weapon("chestnut_mortar", plain, {stock(wood), body(5, wood), chestnut});
    weapon("siege_tower", epic, {stock(wood), siege_tower});

    weapon("slingshot", worn, {slingshot, slack_band});
    weapon("slingshot_drawn", worn, {slingshot, taut_band});
    strung("longbow", fine, {31, 7}, {bow({31, 7, 2}, "EFI"), pennant}, red);
    strung("bramble_bow", fine, {21, 8}, {bow({21, 8}, green), brambles}, violet);
    strung("ballista", rare, {27, 8}, {bow({27, 8, 4}, iron), ballista});
    strung("cobweb_bow", legend, {27, 9}, {bow({27, 9, 2}, violet), cobweb}, pink);
    strung("fiddle_bow", plain, {23, 6}, {fiddle}, gold);
    strung("rainbow_bow", epic, {27, 11}, {rainbow});

    weapon("puffer", plain, {puffer});
    weapon("battery_gun", fine, {stock(wood), battery_row, coils(2, steel)});
    weapon("great_bell", rare, {stock(wood), great_bell});
    weapon("dandelion", fine, {rod(14, green), dandelion});
    weapon("star_forge", epic, {stock(gold), star_forge});
    weapon("last_word", epic, {gauntlet(red, 13), halo_of_rage});
    weapon("worn_gauntlet", worn, {gauntlet(rust, 10), patches});
}

}  // namespace art
