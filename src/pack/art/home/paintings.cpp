/*
 * Paints eight small scenes in code and hands them over as one sprite. A painter starts from
 * canvas, or from starry when it wants stars over the bands, then adds shapes from back to front,
 * since later paint covers earlier. SPRITES runs the painters in turn, passes each result through
 * framed and collects them all under one name.
 */
#include "pack/art/home/leaves.h"

namespace art {

// The gallery's eight pictures: what the heroes paint on their evenings off.

static Art canvas(const std::string& bands) {
    Art a(96, 56);
    for (int k = 0; char c : bands) {
        // Each band is filled down to the bottom edge and the next covers all but its strip, so
        // the last keeps the remainder: four bands start at rows 0, 11, 22 and 33, and the lowest
        // is 23 deep.
        const int y = k++ * 44 / int(bands.size());
        // The second fill puts every other pixel of the new colour into the row above, to soften
        // the seam.
        a.fill(box(0, y, 96, 56), c).fill(Shape{[y](int px, int py) { return py == y - 1 && px % 2 == 0; }}, c);
    }
    return a;
}
static Art starry(const std::string& bands) {
    Art a = canvas(bands);
    // The remainders scatter the stars, the same way on every run. Keeping x below 94 leaves room
    // for the three-wide star drawn at each seventh k: 93 + 2 = 95 is the last column.
    for (int k = 0; k < 22; ++k) a.put(k * 37 % 94, k * k * 3 % 30, k % 7 ? "8" : " 7/7W7/ 7");
    return a;
}

static Art castle_at_dusk() {
    Art a = canvas("stvwcfi");
    a.fill(oval(16, 22, 26, 26, 2), 'W').fill(oval(4, 14, 34, 3, 3) | oval(24, 19, 24, 2.5, 3), 'x').fill(oval(-20, 42, 80, 30, 2), 'v');
    a.fill(oval(36, 38, 80, 40, 2) | box(58, 26, 26, 16), '1');
    for (auto [x, y] : {std::pair{55, 22}, {67, 13}, {80, 20}})
        a.fill(box(x, y, 7, 24) | poly({{x - 2, y}, {x + 3.5, y - 10}, {x + 9, y}}), '1').put(x + 3, y + 3, "i/h");
    return a;
}
static Art moth_and_lamp() {
    Art a = canvas("0112");
    a.fill(oval(4, 2, 56, 56, 2), 'D')
        .fill(oval(13, 10, 38, 38, 2), 'g')
        .part(box(24, 18, 16, 24), "hiW", 3, 1)
        .part(poly({{32, 9}, {43, 19}, {21, 19}}) | box(22, 41, 20, 4) | box(30, 44, 4, 12), dark, 1, 1);
    // The wings mirror about x = 72. Ovals are placed by their left edge, hence 70 for the spots:
    // their centres fall on 61 and 83.
    for (int side : {-1, 1})
        a.part(leaf(72, 26, 72 + side * 19, 13, 15), pink, 1, 2)
            .part(leaf(72, 28, 72 + side * 13, 41, 10), violet, 1, 2)
            .fill(oval(70 + side * 11, 17, 4, 4, 2), 'W');
    return a.part(oval(69, 19, 6, 18, 2), bone, 1, 1).put(68, 14, "I      I/ I    I/  I  I/  I  I");
}
static Art lighthouse() {
    Art a = starry("01p");
    a.fill(poly({{70, 14}, {0, 2}, {0, 24}}), 'q').fill(poly({{70, 14}, {0, 8}, {0, 17}}), 'r').fill(box(0, 42, 96, 14), 'm');
    for (int k = 0; k < 12; ++k) a.fill(box(k * 23 % 88, 43 + k, 7, 1), 'n');
    const Shape tower = poly({{66, 18}, {76, 18}, {79, 44}, {63, 44}});
    a.part(tower, bone, 1, 3).part(tower & (box(0, 23, 96, 5) | box(0, 34, 96, 5)), red, 1, 3, false).fill(box(67, 11, 8, 7), 'W');
    return a.part(poly({{71, 4}, {78, 11}, {64, 11}}), red, 1, 1).part(oval(52, 42, 40, 22, 2), deep, 1, 2);
}
static Art still_life() {
    Art a = canvas("1DD");
    a.fill(oval(12, 0, 36, 36, 2), 'E')
        .part(box(-2, 42, 100, 16), wood, 1, 0)
        .part(oval(20, 39, 20, 6, 2), gold, 1, 1)
        .part(box(26, 20, 8, 21), bone, 1, 2)
        .ball(leaf(30, 20, 30, 7, 7), fire, 1, 1);
    a.part(oval(62, 20, 16, 25, 2.6) | box(67, 8, 6, 14), green, 1, 3).ball(oval(48, 33, 13, 13, 2), red, 1, 2);
    return a.part(poly({{74, 49}, {74, 41}, {92, 37}, {92, 49}}), gold, 1, 1).put(79, 43, "gg    g/gg");
}
static Art toadstools() {
    Art a = starry("01jj");
    a.fill(oval(-10, 44, 120, 30, 2), 'k');
    // Everything scales with the width w above a foot at row 48. For w = 40 the cap is cut level
    // at 24.8, while the stem starts at 20, hidden behind it. The widest comes last, to stand in
    // front.
    for (auto [x, w] : {std::pair{20, 30}, {78, 22}, {50, 40}})
        a.part(box(x - w / 8., 48 - w * .7, w / 4., w * .7), bone, 1, 2)
            .part(oval(x - w / 2., 48 - w * 1.05, w, w * .9, 2) & box(0, 0, 96, 48 - w * .58), w > 35 ? red : cyan, 1, 2)
            .put(x - w / 4, 52 - w, "WW/WW     WW/       WW");
    return a.put(48, 38, " DD/DiiD/DiiD/DDDD");
}
static Art cat_on_the_roof() {
    Art a = starry("0ps");
    a.fill(oval(26, 2, 44, 44, 2), 'I')
        .fill(oval(32, 12, 8, 7, 2) | oval(56, 9, 6, 6, 2), 'H')
        .part(poly({{-4, 58}, {14, 42}, {84, 42}, {100, 58}}), "1Da", 1, 0);
    const Shape cat =
        oval(40, 25, 15, 19, 2.2) | oval(41, 17, 12, 11, 2.3) | poly({{41, 21}, {41, 13}, {47, 18}}) | poly({{53, 21}, {53, 13}, {47, 18}});
    // Of the ring only the lower right is kept, as the tail.
    return a.fill(cat | ((oval(48, 28, 17, 15, 2) - oval(48, 28, 14, 12, 2)) & box(54, 31, 20, 20)), '0')
        .put(44, 21, "l    l/l    l")
        .part(box(72, 30, 9, 14), deep, 1, 1);
}
static Art great_wheel() {
    Art a = canvas("1svw");
    a.fill(oval(25, 3, 46, 46, 2) - oval(27, 5, 42, 42, 2), 'i')
        .fill(poly({{48, 24}, {60, 56}, {56, 56}, {48, 31}, {40, 56}, {36, 56}}), '0');
    for (int k = 0; k < 8; ++k) {
        // Steps of .785 are an eighth of a turn about the hub at (48, 26). The cabins hang at a
        // fixed offset from these points, so they stay upright all the way round.
        const double x = 48 + std::cos(k * .785) * 22, y = 26 + std::sin(k * .785) * 22;
        a.fill(leaf(48, 26, x, y, 1.6), 'h').part(oval(x - 4, y - 1, 8, 7, 3), k % 2 ? cyan : red, 1, 1);
    }
    for (int x : {10, 86})
        a.part(box(x - 9, 45, 18, 11), bone, 1, 1)
            .part(poly({{x, 33}, {x + 12, 46}, {x - 12, 46}}), red, 1, 2)
            .fill(box(x - 2, 49, 4, 7), 'h');
    return a;
}
static Art first_light() {
    Art a = canvas("qrCIi");
    a.fill(oval(36, 24, 26, 26, 2), 'W').part(poly({{-8, 50}, {18, 16}, {44, 50}}) | poly({{54, 50}, {80, 22}, {104, 50}}), "567", 2, 4);
    a.fill(poly({{18, 16}, {25, 25}, {19, 23}, {11, 26}}), 'C').part(oval(-10, 43, 116, 30, 2), green, 1, 0);
    return a.fill(oval(45, 32, 6, 6, 2) | poly({{45, 37}, {51, 37}, {52, 45}, {41, 45}}) | box(54, 30, 1, 14), '1')
        .put(53, 27, "hhh/hWh/hhh");
}

// The frame covers the outer two pixels of the picture and does not enlarge it.
static Art framed(Art a) { return a.part(box(0, 0, a.w, a.h) - box(2, 2, a.w - 4, a.h - 4), gold, 1, 1, false); }

// The order of this list is the order within the sprite, so a picture added at the end leaves the
// earlier ones in place.
SPRITES {
    std::vector<Art> all;
    for (Art (*paint)() : {castle_at_dusk, moth_and_lamp, lighthouse, still_life, toadstools, cat_on_the_roof, great_wheel, first_light})
        all.push_back(framed(paint()));
    add("painting", all);
}

}  // namespace art
