/*
 * Paints small pixel pictures of furniture, plants, rocks and instruments, with a few spots of
 * light, and files them under names. Each function starts a blank Art and lays shapes on it from
 * back to front, so a later shape covers an earlier one and the order of calls is part of the
 * drawing. An outline, where there is one, comes last, once the silhouette is complete. The
 * functions share no state; SPRITES calls them and passes the results to add.
 */
#include "pack/art/places/places.h"

namespace art {

// What makes each place somebody's: it stands along the walls, or hangs there.

// The guard went home and left his armour on its stand.
static Art armour_stand() {
    Art a(20, 34);
    a.part(box(4, 29, 12, 4), wood, 1, 1).part(box(9, 24, 2, 6), wood, 0, 1);
    a.part(poly({{4, 13}, {16, 13}, {14, 25}, {6, 25}}), steel, 1, 2).part(oval(1, 12, 6, 7, 2.4), steel, 1, 1);
    a.part(oval(13, 12, 6, 7, 2.4), steel, 1, 1).fill(box(9, 15, 1, 9), 'A').fill(box(7, 20, 6, 1), 'g');
    a.part(oval(5, 3, 10, 10, 2.5), steel, 1, 2).fill(box(7, 7, 7, 2), '0').fill(box(10, 9, 1, 3), '0');
    return a.part(oval(8, 0, 5, 5, 2.2), red, 1, 1).rim().outline();
}

static Art books(int more) {
    Art a(20, 15 + 2 * more);
    // The pile is measured up from its foot, so the lower three books keep their distance from the
    // bottom whether the canvas has 15 rows or 17. The gold book starts at h - 15, which is row 2
    // on the taller canvas.
    const int h = a.h;
    a.part(box(2, h - 5, 15, 4), red, 1, 1).fill(box(15, h - 4, 2, 2), 'I');
    a.part(box(4, h - 9, 13, 4), blue, 1, 1).fill(box(4, h - 8, 2, 2), 'I');
    a.part(box(3, h - 12, 12, 3), green, 1, 1).fill(box(13, h - 11, 2, 1), 'I');
    if (more) a.part(box(6, h - 15, 9, 3), gold, 1, 1);
    return a.rim().outline();
}

// A rug before the fire that nobody lights any more.
static Art rug() {
    Art a(92, 60);
    a.fill(box(2, 1, 88, 58), '1').fill(box(4, 3, 84, 54), 's').fill(box(6, 5, 80, 50), 'a');
    a.fill(box(9, 8, 74, 44) - box(10, 9, 72, 42), 't');
    // The fringe stands in columns 0 to 1 and 90 to 91, just outside the cloth, which runs from 2
    // to 89. One thread comes every three rows, from 2 to 56.
    for (int y = 2; y < 58; y += 3) a.fill(box(0, y, 2, 1) | box(90, y, 2, 1), 'u');
    a.fill(oval(27, 14, 38, 32, 1.2) - oval(30, 17, 32, 26, 1.2), 't').fill(oval(39, 22, 14, 16, 1.3), 's');
    for (int x : {14, 74}) a.fill(oval(x, 13, 5, 6, 1.2) | oval(x, 41, 5, 6, 1.2), 't');
    return a;
}

static Art mushrooms(int sway) {
    Art a(20, 18);
    a.part(box(5, 10, 3, 7), bone, 0, 1).part(box(13, 12, 2, 5), bone, 0, 1);
    // Each box cuts its cap flat underneath. The big cap moves down a row with sway, but its cut
    // stays at row 10, where the stem begins, so no gap opens. Its spots add the same sway to stay
    // on it.
    a.part(oval(1, 3 + sway, 11, 9, 2.2) & box(0, 0, 20, 10), cyan, 1, 1).part(oval(10, 8, 8, 6, 2.2) & box(0, 0, 20, 13), cyan, 1, 1);
    return a.put(4, 5 + sway, "W  W").put(13, 9, "W").outline();
}
static Art fern(int sway) {
    Art a(22, 18);
    // These are the tips of the fronds. Only they move with sway; the roots stay at x 10 to 13 on
    // row 17, so the fern bends instead of sliding.
    for (auto [x, y] : {std::pair{2, 8}, {6, 3}, {12, 2}, {17, 6}, {20, 11}})
        a.part(poly({{10, 17}, {double(x + sway), double(y)}, {double(x + sway + 2), double(y + 1)}, {13, 17}}), green, 1, 1);
    return a.rim().outline();
}
static Art urn() {
    Art a(22, 34);
    a.part(box(5, 29, 12, 4), pale, 1, 1).part(oval(4, 16, 14, 14, 2.6), pale, 1, 2).part(box(3, 15, 16, 3), pale, 1, 1);
    a.ball(oval(2, 3, 18, 14, 2.2), green, 2, 3);
    return a.put(5, 6, "x    x/  x    w/    x/ w    x").rim().outline();
}
static Art basket() {
    Art a(16, 28);
    a.fill(box(7, 0, 1, 10), 'D').fill(box(8, 0, 1, 10), '0').part(poly({{2, 14}, {14, 14}, {11, 21}, {5, 21}}), wood, 1, 1);
    a.ball(oval(1, 8, 14, 8, 2.2), green, 1, 2).part(box(3, 16, 2, 8), green, 0, 1, false).part(box(11, 16, 2, 6), green, 0, 1, false);
    return a.put(3, 9, "x   w  x/  w   x/x    x").outline();
}

static Art crystals(bool tall) {
    Art a(22, 24);
    a.part(oval(2, 17, 18, 6, 2.2), stone, 1, 2);
    a.part(poly({{3, 20}, {2, 12}, {5, 8}, {8, 13}, {8, 20}}), low_fire, 1, 2)
        .part(poly({{14, 20}, {16, 9}, {19, 12}, {19, 20}}), low_fire, 1, 2);
    return a.part(poly({{7, 20}, {8, tall ? 4. : 8.}, {11, tall ? 1. : 5.}, {14, tall ? 6. : 10.}, {14, 20}}), ember, 1, 2).outline();
}
static Art rubble() {
    Art a(24, 15);
    a.part(oval(1, 6, 11, 8, 2.6), stone, 1, 2).part(oval(11, 8, 11, 6, 2.5), "345", 1, 2).part(oval(7, 1, 9, 8, 2.5), stone, 1, 2);
    return a.put(4, 9, "g").put(14, 10, "h").rim().outline();
}
static Art cart() {
    Art a(32, 28);
    a.ball(oval(5, 2, 10, 9, 2.4), stone, 1, 2)
        .ball(oval(13, 1, 13, 10, 2.4), low_fire, 1, 2)
        .ball(oval(10, 5, 9, 8, 2.4), old_brass, 1, 2);
    a.part(poly({{1, 10}, {31, 10}, {27, 23}, {5, 23}}), grate, 1, 2).part(box(1, 9, 30, 3), wood, 1, 1);
    a.fill(box(10, 13, 1, 9) | box(21, 13, 1, 9), 'A').part(oval(6, 20, 7, 7, 2), grate, 1, 1).part(oval(19, 20, 7, 7, 2), grate, 1, 1);
    return a.rim().outline();
}
static Art picks() {
    Art a(22, 26);
    // The two picks mirror each other: every x becomes 22 - x, so the haft corner at 3 answers the
    // one at 19. Move a point on one and its twin has to follow.
    a.part(poly({{3, 22}, {16, 4}, {18, 6}, {5, 24}}), wood, 1, 1).part(poly({{19, 22}, {6, 4}, {4, 6}, {17, 24}}), wood, 1, 1);
    a.part(poly({{1, 11}, {2, 5}, {9, 1}, {11, 3}, {5, 7}}), steel, 1, 1)
        .part(poly({{21, 11}, {20, 5}, {13, 1}, {11, 3}, {17, 7}}), steel, 1, 1);
    return a.outline();
}

static Art telescope() {
    Art a(30, 36);
    for (double foot : {6., 14., 22.}) a.part(poly({{13, 19}, {16, 19}, {foot + 2, 35}, {foot, 35}}), wood, 1, 1);
    a.part(poly({{3, 20}, {6, 25}, {27, 11}, {23, 4}}), "2pq", 2, 2).part(poly({{21, 5}, {25, 2}, {30, 10}, {26, 13}}), old_brass, 1, 1);
    a.part(poly({{1, 22}, {4, 19}, {7, 24}, {4, 26}}), old_brass, 1, 1);
    return a.part(oval(12, 15, 6, 6, 2), old_brass, 1, 1).rim().outline();
}
static Art globe() {
    Art a(22, 32);
    a.part(box(5, 28, 12, 3), wood, 1, 1).part(box(10, 21, 2, 8), old_brass, 0, 1);
    // The hole cut in the brass ring and the ball set into it are the same oval, which leaves a
    // band two pixels wide all round. Resize both together.
    a.part(oval(1, 2, 20, 20, 2) - oval(3, 4, 16, 16, 2), old_brass, 1, 1).ball(oval(3, 4, 16, 16, 2), "pAq", 2, 4);
    return a.put(7, 7, "mm    m/ mmm  W/  m  /        m/   W   mm/  mm").outline();
}
static Art star_banner() {
    Art a(18, 28);
    a.part(box(0, 1, 18, 3), gold, 1, 1).part(poly({{2, 4}, {16, 4}, {16, 26}, {9, 21}, {2, 26}}), blue, 1, 1);
    a.fill(oval(5, 8, 8, 8, 2) - oval(7, 7, 8, 8, 2), 'i').put(10, 10, " i/iWi/ i").put(5, 18, "i     i");
    return a.outline();
}

// What flies when a light goes out.
static Art spark(int size, char heart, char edge) {
    // The heart is one pixel smaller each way and starts in the same corner, so the edge colour
    // shows only in the last column and row. At size 4 that is 9 pixels of heart and 7 of edge.
    Art a(size, size);
    return a.fill(box(0, 0, size, size), edge).fill(box(0, 0, size - 1, size - 1), heart).centre();
}

// Lamplight on the floor around somebody who can't hold the lamp any more.
static Art last_light() {
    Art a(120, 72);
    a.fill(oval(0, 0, 120, 72, 2), 'D').fill(oval(14, 9, 92, 54, 2), 'E').fill(oval(32, 19, 56, 34, 2), 'g');
    return a.centre();
}

// The four ember pictures cool step by step: the edge colour of one is the heart of the next, i,
// then f, then e, while the size falls from 4 to 2.
SPRITES {
    add("last_light", last_light());
    add("ember_bit", spark(4, 'W', 'i'), spark(3, 'i', 'f'), spark(3, 'f', 'e'), spark(2, 'e', 'd'));
    add("armour_stand", armour_stand());
    add("books", books(0), books(1));
    add("castle_rug", rug());
    add("garden_mushrooms", mushrooms(0), mushrooms(1));
    add("garden_fern", fern(0), fern(1));
    add("garden_urn", urn());
    add("garden_basket", basket());
    add("mine_crystals", crystals(true), crystals(false));
    add("mine_rubble", rubble());
    add("mine_cart", cart());
    add("mine_picks", picks());
    add("observatory_telescope", telescope());
    add("observatory_globe", globe());
    add("observatory_banner", star_banner());
}

}  // namespace art
