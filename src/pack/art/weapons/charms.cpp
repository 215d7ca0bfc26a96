// Staffs with something alive or ringing on top, household things that build up pressure, and what calls a mech.
#include "pack/art/weapons/gun_parts.h"

namespace art {

static void rain_cloud(Bench& b) {
    b.part(disc(3, -2, 8) | disc(8, -5, 10) | disc(13, -2, 8) | box(3, -2, 10, 4), iron, 1, 2)
        .put(6, -4, "0  0")
        .light(3, 4, "o   o   o/n   n   n/ /  o   o/  n   n")
        .go(12);
}
static void tuning_fork(Bench& b) {
    // The cut-out reaches column 19 while the steel ends at 18, so the prongs stay open at the
    // tip. Rows -2 to 2 are removed from -5 to 5, which leaves prongs three rows thick.
    b.part((oval(2, -5, 9, 11, 2.4) | box(7, -5, 12, 11)) - (oval(5, -2, 6, 5, 2) | box(8, -2, 12, 5)), steel)
        .ball(disc(1, .5, 5), gold)
        .light(21, -4, "o/ o/  o/  o/  W/  o/  o/ o/o")
        .go(19);
}
// The cap is an oval cut off after column 6, which gives it a straight edge towards the nut. The
// nut begins at column 4, so the cap must be drawn after it to overlap.
static void acorn(Bench& b) {
    b.part(poly({{1, -4}, {-5, -11}, {0, -12}, {4, -8}}), green)
        .ball(oval(4, -6, 13, 13, 2.2) | box(16, -1, 3, 3), gold)
        .part(oval(0, -8, 9, 17, 2.4) & box(0, -8, 7, 17), wood)
        .put(2, -4, "D D/ / D D/ /D D/ / D D/ /D D")
        .go(17);
}
static void skep(Bench& b) {
    // The oval is 22 rows high, but the box keeps only the first 12. The hive therefore widens all
    // the way down and ends in a flat base.
    b.part(box(0, -1, 10, 2), wood).part(oval(2, 1, 15, 22, 2.2) & box(2, 1, 15, 12), gold);
    b.put(5, 4, "ggggggggg").put(3, 7, "ggggggggggggg").put(8, 9, " 0/000/000/000");
    for (auto [x, y] : {std::pair{13, -6}, {19, 0}}) b.put(x, y, " WW/i0i0/i0i0");
    b.go(12);
}
static void jellyfish(Bench& b) {
    // A tentacle is two sticks that share the point (x + 2, 5), which makes the bend. The bell is
    // drawn afterwards and hides the upper ends.
    for (int x : {2, 6, 10}) b.part(stick(x, 0, x + 2, 5, 1.6) | stick(x + 2, 5, x, 10, 1.6), pink);
    b.ball(oval(-1, -10, 16, 18, 2.2) & box(-1, -10, 16, 11), cyan).put(4, -4, "0    0/  00").light(16, 1, "  i/ i/iii/ i/i").go(14);
}
static void tethered_comet(Bench& b) {
    b.ball(disc(1, .5, 5), gold).put(3, -3, "    88/  88/88");
    b.part(poly({{16, -11}, {-4, -12}, {5, -9}, {-1, -7}, {7, -5}, {14, -1}}), blue)
        .ball(disc(15, -6, 10), cyan)
        .put(14, -8, " W/WWW/ W")
        .go(17);
}

static void kettle(Bench& b) {
    // The handle is a whole ring of which only rows -12 to -6 are kept. The body starts on row -6
    // and covers the ends, so it has to follow.
    b.part((disc(7, -5, 13) - disc(7, -5, 9)) & box(0, -12, 15, 7), wood)
        .part(stick(12, 2, 19, -3, 3), rust)
        .ball(oval(0, -6, 15, 16, 2.4) & box(0, -6, 15, 12), rust)
        .part(box(5, -7, 5, 2), iron)
        .light(20, -9, " 88/8WW8/ 88/8")
        .hold(2, 1)
        .go(20);
}
static void concertina(Bench& b) {
    for (int x : {4, 8, 12})
        b.part(poly({{x + 0., -4}, {x + 2., -8}, {x + 4., -4}, {x + 4., 5}, {x + 2., 9}, {x + 0., 5}}), x == 8 ? bone : red);
    for (int x : {0, 16}) b.part(oval(x, -7, 5, 15, 3), wood).put(x + 2, -3, "W/ /W/ /W/ /W");
    b.hold(1, 1).go(21);
}
static void caged_cloud(Bench& b) {
    const Shape dome = oval(0, -10, 17, 30, 2.4) & box(0, -10, 17, 16);
    // The cloud comes first so that the cage passes in front of it. Taking an oval one column
    // smaller on either side from the dome leaves a wall one column thick, and the & with dome
    // ends the bars at that wall.
    b.ball(disc(5, 0, 7) | disc(9, -2, 9) | disc(12, 1, 6), ice);
    b.part(dome - oval(1, -9, 15, 30, 2.4), gold, 0, 0).part(dome & (box(5, -10, 1, 16) | box(11, -10, 1, 16)), gold, 0, 0);
    b.part(box(-1, 5, 19, 3), blue).ball(disc(8.5, -11, 4), gold).put(7, -2, "0 0").light(19, -4, " W/WoW/ W").hold(1, 3).go(18);
}
static Part mech_caller(Ramp paint, bool ready) {
    return [=](Bench& b) {
        b.part(box(9, -13, 2, 8), steel).ball(disc(10, -14, 4), ready ? red : iron).part(oval(0, -6, 14, 13, 4), paint);
        // The dark face begins with an empty row, so its eyes are one row high instead of two. The
        // hand and the end do not depend on ready, so the two pictures line up when one replaces
        // the other.
        b.part(box(2, -4, 10, 5), ready ? cyan : iron, 0, 0).put(4, -3, ready ? "00  00/00  00" : " /00  00").put(3, 3, "bb  W W/bb");
        if (ready) b.light(13, -17, "i/ i/ i/ i/i");
        b.hold(2, 3).go(14);
    };
}

SPRITES {
    weapon("rain_staff", worn, {rod(19), rain_cloud});
    weapon("tuning_fork", plain, {rod(13), tuning_fork});
    weapon("acorn_staff", fine, {rod(16), acorn});
    weapon("skep_staff", rare, {rod(18), skep});
    weapon("jellyfish_staff", rare, {rod(18, violet), jellyfish});
    weapon("comet_staff", epic, {rod(17, steel), tethered_comet});

    weapon("kettle", worn, {kettle});
    weapon("concertina", fine, {concertina});
    weapon("caged_cloud", rare, {caged_cloud});

    weapon("mech_caller", rare, {mech_caller(gold, true)});
    weapon("mech_caller_dark", rare, {mech_caller(gold, false)});
    weapon("mech_caller_teal", rare, {mech_caller(cyan, true)});
    weapon("mech_caller_teal_dark", rare, {mech_caller(cyan, false)});
}

}  // namespace art
