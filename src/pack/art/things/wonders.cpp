/*
 * Draws books, alchemy, chalk circles, two uncanny gates and heaps of gold. Each function returns
 * one frame or one variant, and the SPRITES block files them by name. Where the others are built
 * from fixed shapes, the gates and the circle are reckoned with sines, distances and remainders,
 * and the frame number feeds into those sums. Colours that differ between versions of one drawing
 * come in as arguments.
 */
#include <cmath>
#include <numbers>

#include "pack/art/kit/parts.h"

namespace art {

// What lies off the way: books and retorts, gates that shouldn't be there, hoards.

static Art open_book(Ramp cover) {
    Art a(22, 11);
    // Only the left page is given. It ends at column 11, half of the canvas, so its mirror image
    // meets it at the spine.
    const Shape page = poly({{2, 2}, {7, 1}, {11, 3}, {11, 8}, {7, 6}, {2, 7}});
    a.part(poly({{1, 4}, {21, 4}, {21, 9}, {13, 9}, {11, 10}, {9, 9}, {1, 9}}), cover, 0, 1).part(page | mirror(page, 22), bone, 1, 1);
    return a.put(4, 3, "GGGG      GGGG//GGG G    G GGG").put(10, 3, "G/G/G/G/G/hh/h").outline();
}

static Art lectern() {
    Art a(26, 19);
    a.part(oval(5, 14, 16, 4, 2.6), wood, 1, 1).part(box(10, 6, 6, 10), wood, 1, 2).part(box(9, 10, 8, 2), gold, 1, 0);
    return a.part(poly({{3, 1}, {23, 1}, {25, 7}, {1, 7}}), wood, 1, 1).fill(box(1, 6, 24, 1), 'h').rim().outline();
}

static Art retorts(int bubble) {
    Art a(48, 40);
    a.part(box(4, 28, 4, 11) | box(40, 28, 4, 11), wood, 1, 1).part(box(3, 27, 42, 5), wood, 0, 1).part(box(1, 22, 46, 6), "EFI", 1, 1);
    a.part(poly({{12, 4}, {15, 2}, {33, 10}, {32, 12}, {15, 5}, {14, 10}, {11, 10}}), "7BC", 1, 0)
        .ball(oval(6, 8, 13, 12, 2), green, 1.6, 1.6);
    a.put(8, 19, "A       A/A  ei   A/A eiWe  A/A  ee   A").put(10 + bubble * 3, 14 - bubble * 2, "W/  l");
    a.part(poly({{30, 13}, {34, 13}, {34, 17}, {38, 24}, {26, 24}, {30, 17}}), pink, 1, 1).put(31, 13, "BC/BC/BC");
    a.part(box(40, 14, 4, 10), cyan, 1, 1).put(40, 12, "FFFF/BCCB").part(oval(19, 20, 7, 5, 2.4), pale, 1, 1).put(24, 17, " F/F/F");
    // The vapour is added after outline so that it stays soft; it climbs three rows from frame to
    // frame.
    return a.rim().outline().put(31 + bubble, 7 - bubble * 3, "x/ w");
}

static Shape ring(double x, double y, double w, double h, double thick) {
    // The inner oval is set in by thick on each side, hence twice thick off the width and height.
    // Thick must stay below half of either.
    return oval(x, y, w, h, 2) - oval(x + thick, y + thick, w - 2 * thick, h - 2 * thick, 2);
}

// Chalk on the floor: two rings, and signs between them.
static Art chalk_ring(char chalk, char signs) {
    Art a(96, 96);
    a.fill(ring(1, 1, 94, 94, 1.4) | ring(12, 12, 72, 72, 1.2), chalk);
    const char* const letters[] = {"#.#/.#./#.#", "###/#../###", ".#./###/.#.", "#../###/..#"};
    for (int k = 0; k < 16; ++k) {
        const double turn = k * std::numbers::pi / 8;
        // The signs sit 41.5 from the middle, between the inner ring at 36 and the outer at about
        // 46. They are three pixels wide, so starting from 47 puts their centres about 48, the
        // middle of the canvas.
        a.fill(rows(int(47 + 41.5 * std::cos(turn)), int(47 + 41.5 * std::sin(turn)), letters[k % 4]), signs);
    }
    for (int k = 0; k < 6; ++k) {
        // Each line joins a point to the one 120 degrees on. Six of them, starting 60 degrees
        // apart, make two triangles and so a six-pointed star.
        const double from = k * std::numbers::pi / 3, to = from + 2 * std::numbers::pi / 3;
        // A line is about 61 pixels long and gets some hundred dots, so no gaps show. Its far end
        // need not be hit exactly, since another line starts there.
        for (double t = 0; t < 1; t += .01)
            a.fill(box(int(48 + 35 * std::lerp(std::cos(from), std::cos(to), t)), int(48 + 35 * std::lerp(std::sin(from), std::sin(to), t)),
                       1, 1),
                   chalk);
    }
    return a.centre();
}

// A tear in the air, and the stones that it has torn out of the floor.
static Art rift(int frame, Ramp edge) {
    Art a(48, 60);
    // Frames 0 and 1 lean the tips one way, 2 and 3 the other, and the odd frames bulge at the
    // sides, so all four outlines differ.
    const double w = frame % 2, s = frame < 2 ? 1 : -1;
    // Gives the outline drawn in by so many pixels. The sides are only 9 apart at row 15, so an
    // inset of 4.5 or more would make them cross.
    const auto tear = [&](double in) {
        return poly({{25 + s, 2 + in * 2.5},
                     {29 - in, 15},
                     {35 + w - in, 19},
                     {32 - in, 28},
                     {38 + w - in, 36},
                     {29 - in, 44},
                     {23 - s, 58 - in * 2.5},
                     {19 + in, 45},
                     {12 - w + in, 40},
                     {16 + in, 30},
                     {10 - w + in, 22},
                     {20 + in, 15}});
    };
    // From the edge inwards: each smaller tear covers the middle of the last and leaves a border
    // of it.
    a.fill(tear(0), edge.lo).fill(tear(1.2), edge.mid).fill(tear(2.6), 'W').fill(tear(3.8), '0');
    for (int k = 0; k < 5; ++k) a.put(20 + (k * 3 + frame) % 8, 20 + k * 5, std::string(1, k % 2 ? edge.hi : 'W'));
    const int places[][2] = {{3, 12}, {39, 9}, {2, 44}, {40, 46}, {8, 31}};
    // The whole-number division gives 0, 0, 1, 1 over four frames, so a stone sinks one row for
    // half the time. Adding k sets the stones out of step. The comma raises k after it has been
    // used.
    for (int k = 0; auto [x, y] : places) a.part(oval(x, y + (frame + k) % 4 / 2, 6 - k % 2, 5, 1.6), stone, 1, 1), ++k;
    return a.outline();
}

// An arch that somebody has wrung out like a cloth.
static Art twisted_gate(int frame) {
    Art a(48, 58);
    // Answers for a pixel by asking the old shape up to three columns to the side, by a sine of
    // the row. At row 11 it asks 3 to the right, so that row appears 3 to the left. Columns 5 to
    // 43 therefore need the spare room on a canvas of 48.
    const auto bent = [](Shape s) { return Shape{[s](int x, int y) { return s.has(x + int(std::lround(3 * std::sin(y / 7.))), y); }}; };
    const Shape outer = (oval(5, 1, 38, 60, 2.6) & box(0, 0, 48, 40)) | box(5, 30, 38, 27),
                inner = oval(12, 8, 24, 50, 2.6) | box(12, 32, 24, 25);
    // Rings two pixels wide, eight apart, close in on (24, 36). Each frame moves them by 2, so
    // after four the pattern repeats. Only the opening is bent; the rings stay round.
    a.fill(bent(inner), '1')
        .fill(bent(inner) & Shape{[frame](int x, int y) { return int(std::hypot(x - 24, y - 36) + frame * 2) % 8 < 2; }}, 'j');
    // Inner is taken from outer before bending, so both edges of the stone sway together. The
    // joints climb one row for every three columns.
    a.part(bent(outer - inner), "47B", 1, 2).fill(bent(outer - inner) & Shape{[](int x, int y) { return (y + x / 3) % 8 == 0; }}, '3');
    // In the last frame flat strokes replace the round marks, like a blink.
    return a.put(19, 33, frame == 3 ? "/ooo    ooo" : " oo     oo/oWo    oWo/ o      o").rim().outline();
}

// Gold that was melted into the floor long ago.
static Art hoard(int kind) {
    Art a(44, 28);
    a.ball(oval(1, 14, 42, 13, 2) | oval(8 + kind * 4, 6, 22, 18, 1.5), gold, 2, 2);
    for (int k = 0; k < 16; ++k) {
        // The remainders scatter the coins, yet in the same places every time. For k = 3, 39 % 33
        // gives column 11 and 21 % 13 gives row 19. Since 13 and 33 share no factor, no two coins
        // start in the same column.
        const int x = 5 + k * 13 % 33, y = 11 + k * 7 % 13;
        // A coin is two by two. Testing its first pixel and one just past its lower right keeps it
        // from hanging over the edge of the heap.
        if (a.at(x, y) != '.' && a.at(x + 2, y + 1) != '.') a.put(x, y, k % 3 ? "ii/gg" : "Wi/gg");
    }
    // The two gems change sides with kind: one starts at 7, 19 and 31, the other at 30, 21 and 12.
    a.part(oval(7 + kind * 12, 17, 5, 5, 1), kind == 1 ? green : red, 1, 1).part(oval(30 - kind * 9, 20, 5, 5, 1), cyan, 1, 1);
    if (kind == 0) a.put(14, 1, "i   i   i/ii iii ii/hhhhbhhhh/hhhhhhhhh/ggggggggg");
    if (kind == 1) a.put(21, 0, " E/ E/hhh/ C/ C/ B/ B");
    if (kind == 2) a.put(24, 1, "CCCCCB/BCCCBA/ BCBA/  BA/  BA/ BBAA");
    return a.rim().outline();
}

SPRITES {
    add("book_open", open_book(violet));
    add("book_blank", open_book(cyan));
    add("lectern", lectern());
    add("retorts", retorts(0), retorts(1));
    add("chalk_ring", chalk_ring('6', '7'));
    add("chalk_ring_red", chalk_ring('a', 'b'));
    add("rift", rift(0, cyan), rift(1, cyan), rift(2, cyan), rift(3, cyan));
    add("twisted_gate", twisted_gate(0), twisted_gate(1), twisted_gate(2), twisted_gate(3));
    add("hoard", hoard(0), hoard(1), hoard(2));
    add("darkness", Art(16, 16).fill(box(0, 0, 16, 16), 'W').centre());
}

}  // namespace art
