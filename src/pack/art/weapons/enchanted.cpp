// Staffs and blades whose spell can be told from their shape.
#include "pack/art/weapons/blade_parts.h"
#include "pack/art/weapons/gun_parts.h"

namespace art {

static void crook(Bench& b) {
    // The first difference is a closed loop. Taking the box away as well opens its left wall on
    // rows -5 to -2 and makes a hook of it.
    b.part((oval(-3, -11, 13, 12, 2) - oval(0, -8, 7, 7, 2)) - box(-4, -5, 6, 4), wood, 1, 1);
    b.part(disc(-7, 0, 6) | disc(-4, 1, 5), feather, 1, 1).part(poly({{4, 1}, {7, 1}, {9, 7}, {2, 7}}), gold).put(5, 7, "g").go(10);
}
static void vane(Bench& b) {
    b.part(disc(1, .5, 6), gold).part(box(3, 0, 13, 1) | box(7, -6, 1, 13) | box(11, -3, 1, 7), steel, 0, 0);
    // The gust is drawn after go(16), so it begins where the long bar ends, at 3 + 13.
    b.part(disc(7.5, -6, 4) | disc(7.5, 7, 4), cyan, 1, 1).go(16).light(0, -4, "   oo/  oW/ oW/oWWWWo/   Wo/  Wo/ oo");
}
// It belongs to a snowman, who comes to fetch it.
static void twigs(Bench& b) {
    b.part(poly({{0, -2}, {13, -7}, {11, -2}, {15, .5}, {11, 3}, {13, 8}, {0, 3}}), gold, 1, 1).put(5, -1, "ggggg//gggggg/ /  gggg");
    b.part(disc(6, -5, 6) | disc(10, -6, 6), "noW", 1, 1).part(box(-1, -3, 3, 7) | poly({{-1, 3}, {2, 3}, {-1, 9}, {-4, 8}}), red, 1, 1);
    b.go(14).light(0, -4, " o/oWo/ o");
}

static void gale(Bench& b) {
    b.part(poly({{0, -2}, {10, -5}, {20, -4}, {27, 1}, {18, -.5}, {10, 0}, {0, 2}}), "noW", 1, 2).put(3, -1, "mmm/").put(8, -3, "nnnnnn");
    b.light(8, 3, "oooo  ooooo//    nnnnn").go(26);
}
static void bolt(Bench& b) {
    b.part(poly({{0, -2}, {9, -5}, {8, -1}, {18, -5}, {17, -1}, {28, -1}, {13, 5}, {14, 1}, {4, 5}, {5, 2}, {0, 3}}), "hiW", 1, 1).go(27);
}
static void glacier(Bench& b) {
    // The spikes shrink towards the tip: x / 5. puts their peaks at -7.6, -6.2 and -5. The dot
    // matters, since whole-number division would give -8, -7 and -5. They are drawn before the
    // blade so that it lies over their feet.
    for (int x : {2, 9, 15}) b.part(both_sides(poly({{x, -2}, {x + 6, -8 + x / 5.}, {x + 6, -2}})), blue, 1, 1);
    b.part(long_edge(28, 7), ice, 1, 3).put(1, 0, "WWWWWWWWWWWWWWWWWWWW").go(28);
}
static void fang(Bench& b) {
    const Shape wing = poly({{0, 0}, {-3, -9}, {3, -7}, {2, -5}, {5, -4}, {4, 0}});
    b.part(poly({{3, -3}, {15, -3}, {23, -2}, {29, 3}, {20, 2}, {3, 4}}), bone, 1, 2).put(5, 0, "abbbbbbbbbbbcc").put(24, 4, "b/b");
    // The wings go on after the tooth and the disc last, so that it sits over the place where they
    // meet.
    b.part(both_sides(wing), violet, 1, 1).part(disc(2, .5, 5), red, 1, 1).go(28);
}

// The shard is not put together from parts, so it goes in through add as a finished picture and
// has to call outline and centre itself.
SPRITES {
    weapon("shepherds_crook", epic, {rod(22, wood), crook});
    weapon("weather_vane", fine, {rod(16, iron), vane});
    weapon("frosty_broom", rare, {rod(17, wood), twigs});
    weapon("gale_sabre", fine, {hilt(blue), guard(steel, 7), gale});
    weapon("bolt_blade", rare, {hilt(violet), guard(steel, 9), bolt});
    weapon("glacier_sword", epic, {hilt(blue, 6, steel), guard(steel, 11), glacier});
    weapon("night_fang", legend, {hilt(red), fang});
    add("night_fang_shard", Art(9, 6).part(poly({{1, 1}, {8, 3}, {1, 5}}), bone, 1, 1).put(1, 2, "bb").outline().centre());
}

}  // namespace art
