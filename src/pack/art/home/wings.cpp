/*
 * Draws the surfaces of the wings from plain boxes, ovals and small pictures, then registers them
 * by name. Floors pass through floor_tile for a pivot in the middle, and several walls end in
 * skirted, which paints over their lowest six rows and so has to come last. What must repeat
 * sideways either overshoots the edge or has a period that divides the width. Scattered things get
 * their places from remainders instead of chance, so each build gives the same picture.
 */
#include "pack/art/kit/parts.h"

namespace art {

// Floors, walls and fences of the wings. Each floor and wall fits itself.

static Art floor_tile(Art a) { return a.mark("pivot", a.w / 2, a.h / 2); }

// The workshop's: large, worn and a little sooty.
static Art flags() {
    // Four courses of stones, 31 by 15 in cells of 32 by 16, which leaves a joint of one.
    Art a(64, 64);
    a.fill(box(0, 0, 64, 64), '1');
    for (int row = 0; row < 4; ++row)
        for (int k = -1; k < 2; ++k) {
            // Odd courses shift by 16, the lower two by 6 more. Starting at k = -1 fills the left
            // edge: in row 1 the stones begin at -16, 16 and 48. The first and the last lie 64
            // apart and get the same colour, so they join into one stone when the tile repeats.
            const int x = k * 32 + row % 2 * 16 + row / 2 * 6, y = row * 16;
            a.fill(box(x, y, 31, 15), (row + k + 2) % 2 ? '2' : '3').fill(box(x, y, 31, 1), '4');
        }
    return floor_tile(a.put(9, 22, "11/  1/   11").put(44, 54, "1 1/ 1").put(38, 6, "44"));
}

static Art chequers() {
    Art a(32, 32);
    a.fill(box(0, 0, 32, 32), '2').fill(box(0, 0, 16, 16) | box(16, 16, 16, 16), '3');
    for (int k : {0, 16}) a.fill(box(k, k, 16, 1) | box(k, k, 1, 16), '4');
    // The little crosses sit in the middle of the two squares that kept '2', around 24, 8 and 8,
    // 24.
    return floor_tile(a.put(23, 7, " s/sss/ s").put(7, 23, " p/ppp/ p"));
}

static Art marble() {
    Art a(48, 48);
    // Each fill leaves only the border of the one before. The last oval starts one column in but
    // two rows down and ends on the same bottom row, so the '4' line is thickest at the top.
    a.fill(box(0, 0, 48, 48), '3').fill(oval(0, 0, 48, 48, 1), '2').fill(oval(2, 2, 44, 44, 1), '4').fill(oval(3, 4, 42, 42, 1), '3');
    return floor_tile(a.fill(oval(19, 19, 10, 10, 1), '2').fill(oval(22, 22, 4, 4, 1), '5'));
}

static Art lawn() {
    Art a(96, 96);
    a.fill(box(0, 0, 96, 96), 'j');
    // Remainders of 91 and 92 in a tile of 96 leave room for the widest tuft, four cells, so no
    // tuft is cut at a seam. For k = 5 that is 185 % 91 = 3 and 175 % 92 = 83.
    for (int k = 0; k < 34; ++k) a.put(k * 37 % 91, k * k * 7 % 92, k % 3 ? "2 2/ 2" : " 2 2/2 22");
    for (int k = 0; k < 7; ++k) a.put((k * 41 + 9) % 90, (k * 59 + 20) % 90, k % 3 ? "k k/ k" : " 7/7i7/ 7");
    return floor_tile(a);
}

// From the flagstones of the door into the grass, where it loses itself.
static Art garden_path() {
    Art a(76, 102);
    const struct {
        int x, y, w;
    } slabs[] = {{6, 0, 31},   {38, 0, 31},  {3, 16, 17},  {21, 16, 31}, {53, 16, 20}, {8, 32, 29},  {38, 32, 28}, {14, 49, 18},
                 {33, 48, 27}, {61, 51, 11}, {22, 65, 22}, {47, 66, 15}, {5, 60, 9},   {31, 83, 16}, {52, 86, 9}};
    for (int k = 0; const auto& [x, y, w] : slabs) {
        // Slabs get flatter with distance from the door: 15 rows, then 13 from row 48, then 9 from
        // row 80.
        const int high = y < 48 ? 15 : y < 80 ? 13 : 9;
        // The slabs of the first row start nine rows above the picture and are cut off at its
        // edge, so they meet the door with a straight side. They still end at row 15, as -9 + 24
        // does.
        const Shape slab = y ? oval(x, y, w, high, 5) : oval(x, -9, w, 24, 6) & box(0, 0, 76, 102);
        // A slab minus itself moved down by one leaves its topmost cells, which become the lit
        // edge.
        a.fill(grow(slab), '1').fill(slab, k % 2 ? '2' : '3').fill(slab - slide(slab, 0, 1), '4');
        ++k;
    }
    for (const auto& [x, y] : {std::pair{1, 12}, {71, 13}, {3, 40}, {67, 38}, {30, 61}, {12, 77}, {63, 72}, {44, 79}, {25, 92}})
        a.put(x, y, "k  k/ kk/ k");
    // At the top middle, not in the centre as for floor_tile: the path is placed by its end at the
    // door.
    return a.mark("pivot", 38, 0);
}

static Art stairs() {
    Art a(48, 16);
    for (int y : {0, 8}) a.fill(box(0, y, 48, 8), '1').fill(box(2, y + 2, 44, 6), '3').fill(box(2, y + 7, 44, 1), '5');
    // A second loop, since the carpet has to lie over both finished steps. It leaves 14 columns
    // free on each side.
    for (int y : {0, 8}) a.fill(box(14, y, 20, 8), 'D').fill(box(14, y, 20, 2), '1').fill(box(14, y + 7, 20, 1), 'E');
    return floor_tile(a);
}

// The width should be a multiple of 16. Then, in the shifted courses, the brick that begins at -8
// and the one at w - 8 make up one whole brick across the seam: at 96 wide, columns 88 to 95 and 0
// to 6.
static Art brickwork(int w, int h, Ramp r) {
    Art a(w, h);
    a.fill(box(0, 0, w, h), '1');
    // y / 6 is 0, 1, 2, 3 for the courses at 3, 9, 15, 21, so every other course starts at -8.
    for (int y = 3; y < h; y += 6)
        for (int x = y / 6 % 2 * -8; x < w; x += 16)
            a.fill(box(x, y, 15, 5), (x + y * 3 + 32) % 5 ? r.mid : r.lo).fill(box(x, y, 15, 1), r.hi);
    return a.fill(box(0, 0, w, 2), '0');
}
static Art skirted(Art a) {
    return a.fill(box(0, a.h - 6, a.w, 1), '5').fill(box(0, a.h - 5, a.w, 4), '3').fill(box(0, a.h - 1, a.w, 1), '0');
}

// A beam, a steam pipe and what hangs from hooks.
static Art workshop_wall() {
    Art a = brickwork(96, 64, "1DG");
    // Recoloured before anything else is added, so that only the bricks change. Beam and pipe
    // stick out by two cells on both sides, which keeps their shaded ends outside the picture.
    a.recolour("1DG", "1D3").part(box(-2, 5, 100, 5), wood, 1, 1).part(box(-2, 14, 100, 3), "DEg", 1, 1);
    for (int x : {10, 58}) a.part(box(x, 13, 4, 5), gold, 1, 1);
    a.part(oval(30, 11, 9, 9, 2), gold, 1, 1).fill(oval(32, 13, 5, 5, 2), 'I').put(34, 14, " b/b");
    return skirted(a.part(box(80, 9, 6, 50), wood, 1, 2));
}

// Awnings and a string of bulbs.
static Art arcade_wall() {
    Art a(64, 64);
    a.fill(box(0, 0, 64, 64), '1');
    for (int x = 0; x < 64; x += 16) a.fill(box(x, 0, 8, 64), 's');
    // Both arms of the choice must have one type, hence the written-out Ramp. Eight awnings make
    // an even number, so the colours still alternate across the seam.
    for (int x = 0; x < 64; x += 8) a.part(box(x, 0, 8, 8) | oval(x, 3, 8, 10, 2), x % 16 ? Ramp("678") : red, 0, 1);
    // A sagging wire in whole numbers: 256 / 44 = 5 puts it at row 17 for x = 0, and it hangs
    // lowest, at 22, for x = 16.
    for (int x = 0; x < 64; ++x) a.put(x, 22 - (x % 32 - 16) * (x % 32 - 16) / 44, "0");
    // The same curve a row lower, taken near each bulb's middle: for k = 0 it gives 23 - 144 / 44
    // = 20.
    for (int k = 0; k < 8; ++k) a.fill(oval(k * 8 + 2, 23 - (k % 4 * 8 - 12) * (k % 4 * 8 - 12) / 44, 3, 4, 2), "iowf"[k % 4]);
    return skirted(a.fill(box(0, 0, 64, 2), '0').fill(box(0, 44, 64, 14), '2').fill(box(0, 44, 64, 1), 'g'));
}

// Glass with the evening behind it, above a hedge.
static Art garden_wall() {
    Art a(64, 48);
    // Each band reaches past the bottom and the next paints over it, so the rows have to ascend.
    for (auto [y, c] : {std::pair{0, 's'}, {10, 't'}, {16, 'v'}, {21, 'w'}, {26, 'c'}, {30, 'f'}}) a.fill(box(0, y, 64, 48), c);
    // The panes run on to row 64 in a picture 48 high, so just their arched tops and straight
    // sides show. The bars come next, and the frame then covers what sticks out of the glass.
    const Shape panes = oval(2, 4, 28, 60, 2.4) | oval(34, 4, 28, 60, 2.4);
    a.fill(box(15, 0, 1, 48) | box(47, 0, 1, 48) | box(0, 19, 64, 1), '1')
        .fill(box(0, 0, 64, 48) - panes, '4')
        .fill(grow(panes) - panes, '1');
    // The bushes at -8 and 56 are one bush seen at both edges: 64 apart, both at height 29. Those
    // at 8 and 40 sit two rows lower.
    for (int x = -8; x < 72; x += 16) a.part(oval(x - 2, 29 + (x + 8) % 32 / 8, 20, 26, 2.2), "1jk", 1, 2);
    return a.put(12, 36, " x/xWx/ x").put(41, 39, " x/xWx/ x").put(27, 41, "k k/ k").fill(box(0, 0, 64, 2) | box(0, 47, 64, 1), '0');
}

// The night sky between pillars.
static Art gates_wall() {
    Art a(80, 64);
    a.fill(box(0, 0, 80, 64), '1').fill(box(0, 10, 80, 48), 'p').fill(box(0, 10, 80, 14), '1');
    // Before the pillar, which hides the stars behind it. Every fifth one, from k = 0, is large.
    for (int k = 0; k < 14; ++k) a.put(k * 29 % 78, 12 + k * k * 5 % 38, k % 5 ? "7" : " 7/7W7/ 7");
    a.part(box(20, 6, 8, 54), stone, 1, 2).part(box(18, 9, 12, 4) | box(18, 52, 12, 6), stone, 1, 1);
    return skirted(a.part(box(-2, 2, 84, 7), stone, 1, 2).fill(box(0, 5, 80, 1), 'g').fill(box(0, 0, 80, 2), '0'));
}

static void padlock(Art& a, int x, int y) {
    a.part(oval(x + 1, y, 7, 9, 2) - oval(x + 3, y + 2, 3, 6, 2), steel, 1, 1)
        .part(box(x, y + 5, 9, 7), gold, 1, 1)
        .put(x + 4, y + 7, "0/0/0");
}
// Four units wide.
static Art fence(Ramp r) {
    // Eight pales of six cells with gaps of two fill columns 2 to 63, leaving two free on each
    // side for the rim and outline.
    Art a(66, 28);
    for (int y : {10, 20}) a.part(box(2, y, 62, 3), r, 1, 1);
    for (int x = 2; x < 64; x += 8) a.part(poly({{x, 6}, {x + 3, 1}, {x + 6, 6}, {x + 6, 27}, {x, 27}}), r, 1, 1);
    padlock(a, 29, 9);
    return a.rim().outline();
}
// Three units deep, seen along its length.
static Art side_fence(Ramp r) {
    Art a(20, 72);
    for (int y = 1; y < 50; y += 9) {
        const Shape post = poly({{4, y + 6}, {10, y}, {16, y + 6}, {16, y + 25}, {4, y + 25}});
        // The dark edge goes only where something is drawn already, so it parts a post from the
        // one behind. The loop therefore has to run from the far post to the near one; the outer
        // contour is left to outline().
        a.fill(grow(post) & a.drawn(), '0').part(post, r, 1, 3);
    }
    padlock(a, 6, 30);
    return a.rim().outline();
}

// Where add gets two pictures they are frames of one sprite: for the fences wood comes first, then
// steel.
SPRITES {
    add("home_flags", flags());
    add("home_chequers", chequers());
    add("home_marble", marble());
    add("home_lawn", lawn());
    add("home_stairs", stairs());
    add("home_garden_path", garden_path());
    add("home_low_wall", skirted(brickwork(32, 32, deep)));
    add("home_workshop_wall", workshop_wall());
    add("home_arcade_wall", arcade_wall());
    add("home_garden_wall", garden_wall());
    add("home_gates_wall", gates_wall());
    add("home_fence", fence(wood), fence(steel));
    add("home_side_fence", side_fence(wood), side_fence(steel));
}

}  // namespace art
