#include "pack/art/places/places.h"

namespace art {

// What the free-standing walls of each place are built of. A block is one cell of top and twelve pixels of front, which the block below
// it hides. It stops shots, so it has to stand out from its floor: lighter, and with an edge of ink.

static Art cube(Ramp lid, Ramp side) {
    Art a(16, 28);
    a.fill(box(0, 0, 16, 28), '0').part(box(0, 16, 15, 11), side, 0, 2, false);
    return a.part(box(0, 1, 15, 15), lid, 1, 1, false).fill(box(0, 15, 15, 1), lid.hi);
}

static Art ashlar() {
    Art a = cube("567", "345");
    a.fill(box(3, 4, 9, 9) - box(4, 5, 8, 8), '5').fill(box(4, 5, 9, 9) - box(4, 5, 8, 8), '7');
    return a.fill(box(0, 21, 15, 1) | box(5, 16, 1, 5) | box(10, 22, 1, 4), '2').put(6, 17, "555").put(1, 22, "5555");
}

static Art hedge() {
    Art a(16, 28);
    a.fill(oval(-1, 10, 18, 19, 4), '1').part(oval(-1, 10, 17, 17, 4), "1jk", 0, 3, false);
    a.fill(oval(-1, -1, 18, 19, 4), 'j').part(oval(-1, 0, 17, 17, 4), green, 1, 2, false);
    for (auto [x, y] : {std::pair{3, 3}, {9, 5}, {2, 9}, {7, 11}}) a.put(x, y, " ll/l  j/ jj");
    for (auto [x, y] : {std::pair{2, 19}, {9, 18}, {6, 22}}) a.put(x, y, " kk/k  1");
    return a.put(11, 9, " x/xWx/ w");
}

static Art ice() {
    Art a = cube("qrC", "pqr");
    a.fill(line({{3, 9}, {8, 4}}) | line({{5, 11}, {11, 5}}), 'C');
    return a.put(1, 16, "CrCCr  rCCrCr/Cr Cr   Cr r/r  C    r/   r").fill(line({{7, 24}, {11, 20}}), 'r');
}

// Cakes of wax, with the chandler's stamp.
static Art wax() {
    Art a = cube("EFI", "DEF");
    a.fill(ring(4, 4, 8, 8), 'E').put(7, 6, " E/EE/EE");
    return a.put(0, 16, "FFFFFFFFFFFFFFF/FIF  FIF   FIF/ F   FIF    F/     FIF/      F");
}

static Art tomb() {
    Art a = cube("567", "345");
    a.fill(box(7, 4, 2, 9) | box(4, 6, 8, 2), '4').put(9, 8, "777/7/7/7/7").put(1, 12, "k/kk/jkk");
    return a.fill(oval(4, 18, 7, 14, 2) & box(0, 0, 16, 25), '1').put(0, 23, "j/kj         j/kkj       jkj");
}

// What the seals used to sit on.
static Art pedestal() {
    Art a = cube("svw", "678");
    for (int x : {0, 6, 12}) a.fill(box(x, 16, 3, 9), 'v').fill(box(x, 25, 3, 2), 's');
    return a.fill(box(0, 15, 15, 2), 'h').put(4, 4, "   i/   i/iiiWiii/ iiiih/  iih/ ih ih/ h   h");
}

static Art marble() {
    Art a = cube("67B", "456");
    a.put(5, 5, "  h/ hih/hiWih/ hih/  h").fill(box(0, 17, 15, 1), 'h');
    for (int x : {2, 6, 10}) a.fill(box(x, 19, 1, 6), '3').fill(box(x + 1, 19, 1, 6), '6');
    return a;
}

// Round, or it would be taken for a plate of spikes.
static Art ore() {
    Art a(16, 28);
    a.fill(oval(-1, 10, 18, 19, 4), '0').part(oval(-1, 10, 17, 17, 4), "1DE", 0, 3, false);
    a.fill(oval(-1, -1, 18, 19, 3.4), '1').part(oval(0, 0, 15, 16, 3.2), wood, 1, 3, false);
    a.put(3, 4, "  DD/DD  D/     D").put(7, 7, "  ei/ eiW/dee/ d").put(2, 10, "D/ DD");
    return a.put(1, 18, "11    11/  11    1/   1ei  11/   dee//  1    1");
}

SPRITES {
    add("wall_block", ashlar());
    add("garden_wall_block", hedge());
    add("ice_house_wall_block", ice());
    add("chandlery_wall_block", wax());
    add("churchyard_wall_block", tomb());
    add("fair_wall_block", pedestal());
    add("observatory_wall_block", marble());
    add("mine_wall_block", ore());
}

}  // namespace art
