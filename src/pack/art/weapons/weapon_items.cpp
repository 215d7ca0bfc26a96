/*
 * Draws the small pictures of things fixed to a weapon, and an anvil in three stages of heat. Each
 * function paints one canvas from back to front and finishes with outline, which so takes in the
 * glints put on before it. The list at the end centres the small ones and stores them with the
 * prefix wi_, while the anvil's three pictures go under one name as frames.
 */
#include "pack/art/kit/parts.h"

namespace art {

// What can be fixed to a weapon: small enough for its button, each with a shape of its own.

static Art whetstone() {
    Art a(14, 12);
    return a.part(poly({{1, 8}, {9, 1}, {13, 4}, {5, 11}}), stone, 1, 2).fill(box(6, 4, 4, 1), '8').put(10, 1, "W").rim().outline();
}
static Art lens() {
    Art a(14, 14);
    a.part(poly({{8, 8}, {10, 7}, {13, 11}, {11, 13}}), wood, 1, 1).part(oval(1, 1, 10, 10, 2), gold, 1, 1);
    // The glass, 6 across inside a gold oval of 10, leaves a rim 2 wide.
    return a.fill(oval(3, 3, 6, 6, 2), 'n').put(4, 4, "Wo/o").outline();
}
static Art powder() {
    Art a(13, 14);
    a.ball(oval(1, 5, 11, 9, 2.3), wood, 1.4, 2).part(box(5, 2, 4, 4), wood, 1, 1).part(box(4, 4, 6, 2), red, 0, 1);
    return a.put(5, 8, "0 0/ 0 /0 0").put(9, 0, " i/i").outline();
}
static Art lucky_moth() {
    Art a(15, 13);
    // The wings mirror each other about column 7, and the body covers the seam.
    a.part(poly({{7, 6}, {1, 1}, {0, 7}, {4, 11}}) | poly({{7, 6}, {13, 1}, {14, 7}, {10, 11}}), gold, 1, 1)
        .part(box(6, 3, 3, 8), wood, 0, 1);
    return a.put(2, 4, "W").put(12, 4, "W").put(5, 0, "i   i/ i i").outline();
}
static Art spring() {
    Art a(11, 14);
    // A turn's lowest corner is at y + 3, where the next turn starts; the last one ends at 13 on a
    // canvas 14 high.
    for (int y : {1, 4, 7, 10}) a.part(poly({{1, y + 1}, {9, y}, {10, y + 2}, {2, y + 3}}), steel, 1, 1);
    return a.outline();
}
static Art awl() {
    Art a(14, 14);
    return a.part(poly({{7, 6}, {8, 7}, {1, 13}}), steel, 0, 0).ball(oval(6, 1, 7, 7, 2.2), wood, 1.2, 1.4).put(6, 6, "gi").outline();
}
static Art glowing_ember() {
    Art a(12, 14);
    a.part(oval(1, 7, 10, 6, 2.3), dark, 1, 1).part(poly({{6, 0}, {10, 8}, {6, 11}, {2, 8}}), fire, 1, 2);
    return a.put(5, 6, "WW/WW").outline();
}
static Art frost() {
    Art a(13, 13);
    // The arms cross at (6, 6), which the cyan middle laid on later covers: it fills 4 to 8 both
    // ways.
    a.fill(box(6, 0, 1, 13) | box(0, 6, 13, 1), 'o')
        .fill(poly({{2, 3}, {3, 2}, {11, 10}, {10, 11}}) | poly({{10, 2}, {11, 3}, {3, 11}, {2, 10}}), 'n');
    return a.part(oval(4, 4, 5, 5, 1.6), cyan, 1, 1).put(5, 5, "WW/W").outline();
}
static Art spare_light() {
    Art a(12, 14);
    a.part(box(4, 1, 4, 2), gold, 0, 1).part(oval(1, 3, 10, 9, 2.6), cyan, 1, 2).part(box(2, 11, 8, 2), gold, 0, 1);
    return a.put(4, 5, "WW /Woo/ o").outline();
}
static Art fireflies() {
    Art a(12, 14);
    a.part(oval(1, 3, 10, 11, 2.8), "347", 1, 1).part(box(2, 1, 8, 3), wood, 1, 1);
    return a.put(3, 6, "i   i/W/    W/  i  / iW").outline();
}
static Art star_map() {
    Art a(15, 12);
    a.part(box(2, 1, 11, 10), "pqr", 1, 1).part(oval(0, 0, 4, 12, 2.6) | oval(11, 0, 4, 12, 2.6), bone, 1, 1);
    return a.put(5, 3, "W   i/  W/i   /   W/W").outline();
}
static Art clockwork_hand() {
    Art a(14, 15);
    // Fingers are 7 long, and the middle one starts a row higher; the palm from row 7 covers where
    // they end.
    for (int x : {2, 5, 8}) a.part(box(x, x == 5 ? 1 : 2, 2, 7), gold, 0, 1);
    a.part(poly({{10, 8}, {13, 5}, {14, 7}, {11, 11}}), gold, 0, 1).part(box(2, 7, 9, 5), gold, 1, 1).part(box(3, 12, 7, 3), steel, 1, 1);
    return a.put(5, 8, "0o0/oWo/0o0").outline();
}
static Art lamp_oil() {
    Art a(13, 13);
    a.ball(oval(1, 4, 9, 9, 2.4), steel, 1.4, 1.6)
        .part(poly({{9, 7}, {12, 2}, {13, 3}, {10, 10}}), steel, 0, 1)
        .part(box(4, 2, 3, 3), gold, 1, 1);
    return a.put(4, 7, " i/iW/i").outline();
}

// Glows where the hammer falls.
static Art anvil(int heat) {
    Art a(24, 20);
    a.part(box(6, 12, 12, 7), wood, 1, 2)
        .part(poly({{1, 6}, {7, 6}, {7, 4}, {22, 4}, {20, 8}, {15, 9}, {16, 12}, {8, 12}, {9, 9}}), steel, 1, 2);
    // A hotter stage keeps what the one before had: 0 is cold, 1 has a glowing bar on the face, 2
    // adds sparks.
    if (heat > 0) a.part(box(9, 2, 9, 2), ember, 0, 0);
    if (heat > 1) a.put(6, 0, "i   W   W   i/  W  i i  W").put(4, 3, "W                W");
    return a.rim().outline();
}

// The list is const, but auto [name, art] copies the entry, so centre can change the copy. The
// prefix has to be a std::string, as two plain char pointers cannot be added.
SPRITES {
    const std::pair<const char*, Art> all[] = {{"whetstone", whetstone()},   {"lens", lens()},         {"powder", powder()},
                                               {"lucky_moth", lucky_moth()}, {"spring", spring()},     {"awl", awl()},
                                               {"ember", glowing_ember()},   {"frost", frost()},       {"spare_light", spare_light()},
                                               {"fireflies", fireflies()},   {"star_map", star_map()}, {"clockwork_hand", clockwork_hand()},
                                               {"lamp_oil", lamp_oil()}};
    for (auto [name, art] : all) add(std::string("wi_") + name, art.centre());
    add("smith_anvil", anvil(0), anvil(1), anvil(2));
}

}  // namespace art
