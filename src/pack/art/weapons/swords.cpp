// Swords, and what passes for one.
#include "pack/art/weapons/blade_parts.h"

namespace art {

static void loaf(Bench& b) {
    b.part(oval(0, -4, 32, 8, 2.8), "gFI", 1, 2).hold(5, 0);
    for (int x : {10, 16, 22}) b.put(x, -3, "  II/ IIg/IIg/Ig");
    // Laid after the loaf, so that the wrapper covers its end, where hold(5, 0) puts the hand. A
    // double slash leaves a row empty: the dots fall on rows -4, -2, 0 and 2.
    b.part(box(1, -4, 7, 8), feather).put(2, -4, "b b b//b b b//b b b//b b b").go(32);
}
static void cleaver(Bench& b) {
    b.part(poly({{0, -4}, {17, -4}, {18, 6}, {9, 7}, {0, 6}}), steel, 1, 2).put(13, -2, "00/00").put(1, 5, "CCCCCCCCCCCCCCCCC");
    b.put(0, -4, "AAAAAAAAAAAAAAAAA").go(18);
}
static void reaping_hook(Bench& b) {
    // The smaller disc sits lower than the larger, which leaves a crescent thickest near the top;
    // the box then takes away the lower left, so that the hook is open.
    b.part((disc(8, -1, 18) - disc(7, 2, 14)) - box(-2, 2, 11, 12), iron, 1, 1).put(14, 3, " B/B").part(box(-1, -2, 3, 4), gold);
    b.put(-7, 2, "hi i/ hih/i hi/ i").go(16);
}
static void paw(Bench& b) {
    for (int y : {-5, -1, 3}) b.part(poly({{11, y}, {17, y - .5}, {23, y + 3}, {17, y + 2}, {11, y + 2}}), "BCW", 0, 1);
    b.part(box(0, -4, 4, 9), red).part(oval(3, -6, 11, 13, 2.4), "gfI", 1, 2).put(5, -5, "g g/g g").hold(4, 0);
    b.put(6, -1, " ww/wxww/wwww/ ww").put(11, -3, "x///x///x").put(1, -1, "i/h").go(22);
}
static void briar(Bench& b) {
    b.part(long_edge(24, 4), green);
    // The lower thorns stand two columns further on, at 5, 12 and 19 against 3, 10 and 17, so that
    // the two edges are staggered.
    for (int x : {3, 10, 17}) b.put(x, -5, "  I/ Il/lll").put(x + 2, 2, "jjj/ Ij/  I");
    b.ball(disc(0, 0, 9), red, 1, 1.5).put(-2, -2, " aa/a ca/a a/ a").go(24);
}
static void great_key(Bench& b) {
    // Minus binds tighter than |, so the brackets are needed: the holes have to be cut from the
    // three lobes once they are joined. Without them the cuts would touch only the last disc, and
    // the two outer rings would be filled in.
    b.part((disc(4, -3, 8) | disc(4, 4, 8) | disc(0, .5, 8)) - disc(4, -3, 3) - disc(4, 4, 3) - disc(-1, .5, 3), gold).hold(9, 0);
    b.part(box(6, -1, 25, 3), gold, 1, 1).part(box(12, -2, 2, 5), steel).part(box(22, 2, 8, 6) - box(24, 5, 2, 3) - box(28, 3, 2, 2), gold);
    b.part(disc(2, .5, 3), cyan, 0, 0).go(31);
}
static void slab(Bench& b) {
    b.part(poly({{0, -4}, {26, -6}, {28, -3}, {28, 4}, {26, 7}, {0, 5}}), "56B", 1, 2)
        .put(1, 4, "BBBBBBBBBBBB")
        .put(12, 5, "BBBBBBBBBBBBBB");
    b.put(22, -3, "00/00").put(22, 2, "00/00").put(18, 0, "00").put(2, 0, "555555555555").go(28);
}
static void icicle(Bench& b) {
    b.part(poly({{0, -2}, {-2, -8}, {4, -3}}) | poly({{0, 3}, {-2, 9}, {4, 4}}) | poly({{6, -2}, {13, -7}, {11, -1}}), blue);
    b.part(poly({{0, -3}, {7, -4}, {27, .5}, {7, 4}, {0, 4}}), ice, 1, 2)
        .put(3, -1, "WWWCCCCCCCCCCC")
        .put(9, 3, "rr/rq/ q")
        .put(15, 2, "r/q");
    // Coordinates after go count from the tip: -5 here is column 22 of the blade.
    b.go(27).light(-5, -5, " o/oWo/ o");
}
static void boulder(Bench& b) {
    b.part(poly({{-5, -4}, {-1, -8}, {7, -7}, {11, -1}, {9, 6}, {2, 8}, {-4, 5}}), pale, 1, 3).put(-1, -8, "kllllkk/lkk klkkj/ j   j");
    b.put(-3, 0, "555/   55/    5/    55").put(5, -1, "o/no").go(11);
}
static void well_edge(Bench& b) {
    b.part(poly({{0, -3}, {8, -5}, {14, -3}, {20, -5}, {29, .5}, {20, 6}, {14, 4}, {8, 6}, {0, 4}}), "1st", 1, 1);
    b.part(disc(2, .5, 11), steel).part(disc(2, .5, 7), dark, 0, 0).put(0, -2, " uu/u  t/t W/ tt").put(11, 0, "t tt uu uuuW").go(29);
}
static void sun_guard(Bench& b) {
    b.part(long_edge(29, 7), "hIW", 1, 2).put(7, 0, "iiiiiiiiiiiiiiiiii");
    b.part(both_sides(poly({{-2, 0}, {-4, -9}, {2, -4}, {7, -9}, {5, 0}})), gold).ball(disc(1.5, .5, 9), fire, 2, 1).go(29);
}
static void sail(Bench& b) {
    b.part(box(3, -7, 24, 7), bone, 1, 1).part(box(0, -1, 30, 3), wood).part(poly({{3, 2}, {29, 2}, {24, 6}, {3, 5}}), steel);
    // Lines at 3, 9, 15, 21 and 27 part the cloth into four panels; the last stands one column
    // past the cloth and closes it. The patches at 10 and 22 are 5 wide, so they just fill the gap
    // between two lines.
    for (int x = 3; x < 28; x += 6) b.put(x, -7, "E/E/E/E/E/E");
    b.put(3, -4, "EEEEEEEEEEEEEEEEEEEEEEEE").put(10, -6, "bbbbb/bbbbb").put(22, -3, "qqqqq/qqqqq").ball(disc(0, .5, 7), red).go(30);
}
// Blades of light: a heart, and two rings around it.
static std::string ray(int length, Ramp r) {
    // A length below 2 would ask std::string for a negative count, which it takes as a huge one
    // and throws.
    const auto row = [](int count, char c) { return std::string(count, c); };
    // For length 20 the outer rows are a blank and 18 letters and the inner rows 20 letters, so
    // that the ends look rounded. There are five rows: drawn from row -2, the white one lies on
    // row 0.
    const std::string outer = " " + row(length - 2, r.mid), inner = r.mid + row(length - 2, r.hi) + r.mid;
    return outer + "/" + inner + "/" + r.hi + row(length - 2, 'W') + r.hi + "/" + inner + "/" + outer;
}
static Part light_edge(Ramp r) {
    return [=](Bench& b) { b.light(0, -2, ray(20, r)).go(20); };
}
static Part two_lights(Ramp r) {
    return [=](Bench& b) {
        b.part(box(0, -1, 11, 3), steel).part(box(0, -2, 2, 5) | box(9, -2, 2, 5), gold).put(5, 0, "b").hold(5, 0);
        // The rear ray ends at column -1, just before the handle, and the front one starts at 11,
        // just after it. That one is 17 long, so go(28) is the first column past it.
        b.light(-15, -2, ray(15, r)).light(11, -2, ray(17, r)).go(28);
    };
}
static Part three_lights(Ramp r) {
    return [=](Bench& b) {
        b.part(box(0, -8, 3, 17) | box(2, -3, 3, 7), gold).light(3, -8, ray(13, r)).light(3, 4, ray(13, r)).light(5, -2, ray(21, r)).go(26);
    };
}

// What bosses leave.
static void shears(Bench& b) {
    b.part((disc(3, -4, 9) - disc(3, -4, 4)) | (disc(3, 5, 9) - disc(3, 5, 4)), green).hold(4, 0);
    // The steel blade is laid over the iron one, and the gold ball goes on last to cover where
    // they cross.
    b.part(poly({{6, -3}, {14, -1}, {31, 6}, {20, 6}, {12, 2}}), iron).part(poly({{6, 4}, {12, -2}, {21, -6}, {32, -6}, {14, 2}}), steel);
    b.ball(disc(13, .5, 5), gold).put(18, -5, "CCCCCCCCCCC").go(31);
}
static void minute_hand(Bench& b) {
    b.part(box(0, -1, 26, 3) | poly({{21, .5}, {25, -6}, {36, .5}, {25, 7}}), "s6u").part(disc(0, .5, 9) - disc(0, .5, 3), gold).hold(6, 0);
    b.part(disc(15, .5, 9), gold).part(disc(15, .5, 5), bone, 0, 0).put(15, -1, "0/00").put(25, -1, " i/iWi/ i").go(36);
}
static void poker(Bench& b) {
    b.part(box(0, -1, 17, 2), "256", 0, 1)
        .put(2, -1, "7 7 7/ 7 7")
        .part(box(15, -1, 12, 2) | rows(19, -7, " ###/  ###/   ##/   ##/  ##/ ##"), ember, 1, 0);
    b.go(27).light(-8, -1, "fiiiWWWWi/effiiiif").light(-2, -5, "i// f").light(-5, 3, "f  e");
}

// What fusion makes.
static void peacock(Bench& b) {
    const struct { double x, y; } eyes[] = {{11, -9}, {11, 10}, {17, -5}, {17, 6}, {21, .5}};
    for (auto [x, y] : eyes) {
        b.part(poly({{0, .5}, {x, y - 3}, {x + 1, y + 3}}) | disc(x, y, 8), green, 1, 1).part(disc(x + .5, y, 5), gold, 0, 0);
        // int cuts towards zero: y - 1 is -.5 for the middle eye and gives row 0, while the eye at
        // -9 gives row -10.
        b.put(int(x), int(y - 1), "qn/pq");
    }
    b.ball(disc(1, .5, 5), blue).go(24);
}
static void fire_and_ice(Bench& b) {
    const Shape all = poly({{0, -4}, {7, -5}, {13, -3}, {20, -5}, {29, .5}, {20, 6}, {13, 4}, {7, 6}, {0, 5}});
    // One outline, cut in two: fire keeps the rows up to -1, ice starts at 1, and row 0 is left
    // for the white line of 29 letters.
    b.part(all & box(0, -9, 30, 9), ember, 1, 0).part(all & box(0, 1, 30, 9), ice, 0, 1).put(0, 0, std::string(29, 'W')).go(29);
    b.light(-22, -10, " 88/8WW8/ 88").light(-12, -11, "  88/ 8WW8/8WW87/ 77");
}

// Pieces run in the order listed, each from where the go before it ended. Drawings that call hold
// themselves, such as paw or great_key, come without a hilt or shaft; the others have one in
// front.
SPRITES {
    weapon("baguette", plain, {loaf});
    weapon("cleaver", plain, {hilt(wood, 6, wood), cleaver});
    weapon("grain_sickle", worn, {shaft(9, 4), reaping_hook});
    weapon("cat_claws", fine, {paw});
    weapon("thorn_sword", fine, {hilt(wood, 6, green), briar});
    weapon("key_sword", fine, {great_key});
    weapon("headsman", plain, {hilt(dark, 8, iron), guard(iron, 9), slab});
    weapon("icicle_sword", rare, {hilt(blue, 5, ice), icicle});
    weapon("stone_sword", fine, {hilt(blue, 6), guard(gold, 11), body(14, steel, 5), boulder});
    weapon("well_blade", rare, {hilt(violet, 7, steel), well_edge});
    weapon("dawn_sword", epic, {hilt(bone, 7), sun_guard});
    weapon("mill_blade", fine, {shaft(9, 4), sail});
    weapon("twin_light", rare, {two_lights(green)});
    weapon("triple_light", rare, {hilt(steel, 6), three_lights(blue)});
    weapon("light_sword_tinted", rare, {hilt(steel, 6), ring(gold, 7), light_edge(violet)});
    weapon("twin_light_tinted", rare, {two_lights(violet)});
    weapon("triple_light_tinted", rare, {hilt(steel, 6), three_lights(violet)});
    weapon("shears", fine, {shears});
    weapon("minute_hand", epic, {minute_hand});
    weapon("poker", rare, {hilt(gold, 5), poker});
    weapon("peacock_fan", epic, {shaft(6, 3, gold), peacock});
    weapon("steam_sword", epic, {hilt(violet, 6, steel), guard(steel, 11), fire_and_ice});
}

}  // namespace art
