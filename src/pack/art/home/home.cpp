/*
 * Paints the hall and its furniture and files each picture, or row of frames, by name. A builder
 * makes a canvas and paints from back to front, so the order of its calls decides what hides what.
 * A frame number or flag moves or swaps a few parts while the rest keeps its place. Some helpers
 * paint on a canvas handed to them instead: evening for the window panes, flames for fireplace and
 * forge, swirl for the gate, books for the shelf. Nothing is kept between calls, and SPRITES at
 * the end fixes the order of the frames.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <tuple>

#include "pack/art/home/leaves.h"

namespace art {

// The hall between runs: a warm place with the evening in its windows, and room for whatever the heroes bring home.

static const Ramp clay = "EgF", glazed = "78C", iron = "46B", plank = "EFi", ashlar = "567";

// --- The room ---

// Four units tall: paper above, panels below.
static Art wall(int w = 16) {
    Art a(w, 64);
    a.fill(box(0, 0, w, 64), '3').fill(box(0, 0, w, 2), '0').fill(box(0, 2, w, 3), '1').fill(box(0, 5, w, 2), '2');
    // Paper and panels repeat every 16 columns, so w should be a multiple of 16. The default gives
    // one tile; window_frame asks for four, to set its window in the same wall.
    for (int x = 0; x < w; x += 16) {
        a.put(x + 3, 12, " 4/444/ 4").put(x + 11, 20, " 4/444/ 4").put(x + 3, 28, " 4/444/ 4").put(x + 11, 36, " 4/444/ 4");
        a.fill(box(x, 42, 16, 16), '2').fill(box(x, 42, 16, 1), '6').fill(box(x, 43, 16, 1), '4').fill(box(x, 44, 16, 1), '1');
        a.fill(box(x + 2, 47, 12, 10), '1').fill(box(x + 3, 48, 11, 9), '3').fill(box(x + 4, 49, 9, 7), '2');
    }
    return a.fill(box(0, 58, w, 1), '5').fill(box(0, 59, w, 3), '3').fill(box(0, 62, w, 1), '2').fill(box(0, 63, w, 1), '0');
}

// All windows of the hall show one evening. x: how far to the left this one hangs.
static void evening(Art& a, Shape glass, int x) {
    const std::pair<int, char> sky[] = {{0, 's'}, {11, 't'}, {18, 'v'}, {23, 'w'}, {29, 'c'}, {35, 'f'}, {40, 'i'}};
    // Each band is filled from its row to below the canvas and the next covers its lower part, so
    // the rows in the table must ascend. Row 20 is painted s, then t, then v, and stays v.
    for (auto [y, c] : sky) a.fill(glass & box(0, y, 99, 99), c);
    // The scene is one wide panorama; this moves it left by x and keeps what falls on the glass.
    // The castle stands at columns 99 to 121: with x = 68 it appears at 31 to 53, inside the pane,
    // while with 0 or 136 it lies outside. New things are placed in panorama columns, not window
    // columns.
    auto paint = [&](Shape s, char c) { a.fill(glass & slide(s, -x, 0), c); };

    const std::array<int, 4> clouds[] = {{6, 15, 26, 'v'},   {14, 17, 40, 'w'},  {30, 26, 24, 'x'},  {72, 13, 30, 'v'},  {118, 19, 26, 'w'},
                                         {106, 21, 30, 'w'}, {142, 15, 34, 'v'}, {150, 17, 30, 'w'}, {164, 31, 20, 'f'}, {58, 33, 20, 'f'}};
    for (auto [left, top, wide, c] : clouds) paint(oval(left, top, wide, 2.6, 3), c);
    // The sun comes before the hills, which have to cover its foot.
    paint(oval(80, 24, 24, 24, 2), 'i');
    paint(oval(83, 27, 18, 18, 2), 'W');
    paint(oval(-10, 42, 70, 30, 2) | oval(50, 45, 60, 30, 2) | oval(130, 40, 80, 34, 2), 'w');
    // The castle, where every run goes.
    Shape walls = box(103, 32, 16, 14) | box(101, 35, 4, 10) | box(107, 24, 5, 12) | box(115, 30, 4, 14);
    Shape roofs =
        poly({{99, 35}, {103, 29}, {107, 35}}) | poly({{105, 24}, {109.5, 15}, {114, 24}}) | poly({{113, 30}, {117, 23}, {121, 30}});
    paint(oval(86, 42, 46, 30, 2) | walls | roofs, 's');
    paint(box(109, 27, 1, 2) | box(106, 36, 1, 2) | box(112, 36, 1, 2), 'i');
    paint(oval(-20, 47, 60, 20, 2) | oval(30, 48, 90, 20, 2) | oval(150, 46, 60, 20, 2), 's');
}
static Art window(Art a, int x) {
    // window_frame builds the same glass to paint the wood around it, and the two must stay equal
    // or pane and frame no longer meet. On an empty canvas only the pane appears, at the same
    // place.
    Shape glass = oval(8, 5, 48, 80, 2.3) & box(0, 0, 64, 52);
    evening(a, glass, x);
    return a.fill(glass & (box(23, 0, 1, 64) | box(40, 0, 1, 64) | box(0, 21, 64, 1) | box(0, 37, 64, 1)), '0');
}
static Art window_frame() {
    Art a = wall(64);
    Shape glass = oval(8, 5, 48, 80, 2.3) & box(0, 0, 64, 52), frame = grow(grow(grow(glass))) & box(0, 0, 64, 53);
    a.fill(frame, '5').fill(frame - slide(frame, 1, 1), '7').fill(grow(glass), '0');
    return a.fill(box(3, 52, 58, 1), '8').fill(box(3, 53, 58, 2), '6').fill(box(4, 55, 56, 1), '1');
}

static Art curtain() {
    Art a(18, 62);
    a.part(poly({{2, 4}, {16, 4}, {13, 22}, {7, 40}, {2, 40}}) | poly({{2, 38}, {7, 38}, {10, 60}, {2, 60}}), red, 1, 2);
    a.fill(box(5, 6, 1, 18) | box(9, 6, 1, 18) | box(5, 44, 1, 12), 'a');
    return a.part(box(1, 37, 8, 3), gold, 1, 1).part(box(1, 2, 16, 3), gold, 1, 1).outline();
}

// The sun on it has not set in living memory. Cloth on the floor is dark: the lamps do the rest.
static Art rug() {
    Art a(112, 72);
    auto round = [](double in) { return oval(in, in * .72, 112 - 2 * in, 72 - 1.44 * in, 2); };
    for (auto [in, c] : {std::pair{0., '1'}, {2., 'D'}, {4., '1'}, {13., 'E'}, {14.5, '2'}}) a.fill(round(in), c);
    // 28 steps of pi / 14 make one full circle, and the even number lets the two colours alternate
    // where the ring closes too. The radii 46.5 and 29 keep the dots in the band between the
    // insets 4 and 13.
    for (int k = 0; k < 28; ++k) {
        const double turn = k * std::numbers::pi / 14;
        a.put(int(56 + std::cos(turn) * 46.5), int(36 + std::sin(turn) * 29), k % 2 ? "E" : "D");
    }
    Shape sky = box(0, 0, 112, 41);
    for (int k = 0; k < 9; ++k) {
        // The rays stand at 10, 30 and so on up to 170 degrees; s is negative because rows grow
        // downwards, and .8 flattens the arc. For k = 4, c is 0 and s is -.8: the base runs from
        // (53.6, 25) to (58.4, 25) and the tip is at (56, 14.6).
        const double turn = std::numbers::pi * (k + .5) / 9, c = std::cos(turn), s = -std::sin(turn) * .8;
        a.fill(
            sky &
                poly({{56 + c * 20 - s * 3, 41 + s * 20 + c * 3}, {56 + c * 33, 41 + s * 33}, {56 + c * 20 + s * 3, 41 + s * 20 - c * 3}}),
            'D');
    }
    a.fill(oval(40, 27, 32, 30, 2) & sky, 'D').fill(oval(42, 29, 28, 26, 2) & sky, 'E');
    return a.fill(box(26, 42, 60, 1) | box(33, 45, 46, 1) | box(42, 48, 28, 1), 'D');
}

// Laid towards the gate, one piece behind the other; the last has a fringe.
static Art carpet(bool end) {
    Art a(48, 16);
    a.fill(box(0, 0, 48, 16), '1').fill(box(2, 0, 1, 16) | box(45, 0, 1, 16), 'E').fill(box(4, 0, 1, 16) | box(43, 0, 1, 16), 'D');
    a.fill(poly({{24, 1}, {30, 7.5}, {24, 14}, {18, 7.5}}), 'D').fill(poly({{24, 4}, {27, 7.5}, {24, 11}, {21, 7.5}}), '1');
    if (!end) return a;
    // The last piece is cleared from row 12 on, then gets a border in row 11 and two-row tassels
    // in every second column. The clearing must come first, or it would take the tassels away.
    a.fill(box(0, 12, 48, 4), '.').fill(box(0, 11, 48, 1), 'E');
    for (int x = 0; x < 48; x += 2) a.put(x, 12, "E/E");
    return a;
}

// --- Fire and magic ---

// Tongues on a base w wide. Frames lick in turn.
static void flames(Art& a, int x, int y, int w, int h, int frame) {
    auto tongues = [=](double part) {
        const double wide = w * part, left = x + (w - wide) / 2, high[] = {.62, .95, .7, 1., .55};
        Shape s = oval(left, y - wide * .5, wide, wide * .6, 2.2);
        for (int k = 0; k < 3; ++k) {
            // The heights are read in steps of two, shifted by the frame: frame 0 gives .62, .7
            // and .55, frame 1 gives .95, 1 and .62, and the remainder by 5 keeps the index inside
            // the array. Nothing is clipped here, so the caller must leave room. The tallest tip
            // in the fireplace is at 60 - 17 = row 43, just below the top of the mouth at 41.
            const double foot = left + wide * (k + .5) / 3, tip = y - h * part * high[(k * 2 + frame) % 5],
                         lean = (k + frame) % 2 ? 1.5 : -1;
            const double belly = y - (y - tip) * .4;
            s = s | poly({{foot - wide * .24, y},
                          {foot - wide * .2, belly},
                          {foot + lean, tip},
                          {foot + wide * .2, belly},
                          {foot + wide * .24, y}});
        }
        return s;
    };
    // The same fire is laid over itself at smaller sizes on one base line, so the largest must
    // come first.
    a.fill(tongues(1), 'e').fill(tongues(.78), 'f').fill(tongues(.58), 'i').fill(tongues(.36), 'W');
}

static Art fireplace(int frame) {
    Art a(58, 72);
    a.part(box(9, 0, 40, 36), "345", 1, 2);
    for (auto [x, y] : {std::pair{13, 7}, {40, 7}, {12, 21}, {41, 24}}) a.put(x, y, "5555/3333");
    // A clock that stands at sunset.
    a.part(oval(20, 6, 18, 18, 2), gold, 1, 2)
        .part(oval(22, 8, 14, 14, 2), bone, 1, 0)
        .put(28, 10, "00/00/00/00/0000")
        .put(24, 15, "g        g");
    a.part(box(5, 37, 48, 29), stone, 1, 2);
    for (auto [x, y] : {std::pair{7, 42}, {8, 50}, {7, 57}, {46, 42}, {47, 50}, {46, 57}}) a.put(x, y, "6666/4444");
    Shape mouth = oval(14, 41, 30, 50, 2.8) & box(0, 0, 58, 64);
    a.fill(grow(mouth), '4').fill(mouth, '0').fill(mouth & oval(13, 46, 32, 30, 2), 'a');
    a.part(box(18, 59, 22, 4), wood, 1, 1).put(18, 59, "D/F/F/D").put(39, 59, "D/F/F/D");
    flames(a, 20, 60, 18, 17, frame);
    a.part(box(2, 32, 54, 5), wood, 1, 2).part(box(2, 64, 54, 6), pale, 1, 2);
    return a.outline();
}

// Light that winds towards the middle, one arm every turn.
static void swirl(Art& a, Shape in, double x, double y, double rx, double ry, double turn) {
    auto arms = [=](double wide) {
        return Shape{[=](int px, int py) {
            const double dx = (px + .5 - x) / rx, dy = (py + .5 - y) / ry;
            // atan2 divided by pi runs from -1 to 1 and only the fraction of along counts, so the
            // jump of 2 on the left leaves no seam, and a full circle holds two arms. The
            // logarithm bends them more the nearer they come to the middle, where .12 keeps it
            // finite.
            const double along = std::atan2(dy, dx) / std::numbers::pi + 1.6 * std::log(std::hypot(dx, dy) + .12) + turn * 2;
            // Taking away the floor gives a value from 0 up to 1 for negative numbers too, which
            // fmod would not. The bands of .64, .4 and .16 begin at the same edge, so each
            // narrower one lies within the wider.
            return along - std::floor(along) < wide;
        }};
    };
    a.fill(in, 's').fill(in & arms(.64), 't').fill(in & arms(.4), 'n').fill(in & arms(.16), 'o');
    a.fill(in & oval(x - rx * .16, y - ry * .18, rx * .32, ry * .36, 2), 'W');
}

// The way down. Its runes wake one after the other.
static Art gate(int frame) {
    Art a(68, 74);
    // Both ovals are nearly twice as tall as the gate and cut near the ground, so only the round
    // top is used and the sides run down almost straight. The steps, painted last, cover the cut.
    Shape arch = oval(6, 1, 56, 122, 2.5) & box(0, 0, 68, 66), way = oval(16, 11, 36, 102, 2.5) & box(0, 0, 68, 64);
    a.part(arch, ashlar, 2, 3);
    for (int y : {18, 30, 42, 54}) a.fill(arch & box(0, y, 68, 1), '4');
    for (auto [x, lean] : {std::pair{20, 1}, {47, -1}})
        a.fill(arch & poly({{x, 0}, {x + 1, 0}, {x + 1 + lean * 5, 14}, {x + lean * 5, 14}}), '4');
    a.fill(grow(way), '0');
    swirl(a, way, 34, 38, 18, 28, frame / 4.);
    // The runes wake from the bottom up: k = 0 sits at row 46, k = 2 at row 22. Frame 3 matches no
    // k, so all are dim before the round starts again.
    for (int k = 0; k < 3; ++k)
        for (int x : {9, 55}) a.put(x, 46 - k * 12, k == frame ? " oo/oWWo/oWWo/ oo" : " nn/nnnn/nmmn/ nn");
    a.part(poly({{27, 1}, {41, 1}, {38, 12}, {30, 12}}), gold, 1, 1).put(31, 3, " WWW/iWWWi/iWWWi/hihih/ h h");
    return a.part(box(5, 63, 58, 5), stone, 1, 2).part(box(1, 67, 66, 6), stone, 1, 2).outline();
}

// --- Furniture ---

static void books(Art& a, int x, int foot, const std::vector<Ramp>& row) {
    for (int k = 0; Ramp r : row) {
        // The height is 7, 8 or 9. On foot 19 the first three books get 8, 7 and 9, on foot 32
        // they get 9, 8 and 7, so the shelves differ. A book takes three columns and nothing stops
        // a row that is too long: seven from column 5 end at 25, just before the vase.
        const int h = 7 + (k++ * 5 + foot) % 3;
        a.part(box(x, foot - h, 3, h), r, 1, 1, false).put(x + 1, foot - h + 2, std::string(1, r.hi));
        x += 3;
    }
}
static Art bookshelf() {
    Art a(38, 50);
    a.part(box(1, 5, 36, 44), wood, 1, 2).part(box(1, 1, 36, 5), plank, 0, 1);
    // Each compartment is 11 rows high, so the books in it need a foot of y + 11, which gives 19,
    // 32 and 45 below.
    for (int y : {8, 21, 34}) a.fill(box(4, y, 30, 11), 'D').fill(box(4, y, 30, 1), '1');
    books(a, 5, 19, {red, green, blue, violet, gold, ember, cyan});
    books(a, 4, 32, {pink, blue, cyan});
    books(a, 18, 32, {green, red, gold, violet, blue});
    books(a, 5, 45, {violet, violet, violet, ember, green});
    a.part(oval(27, 11, 5, 8, 2.2), cyan, 1, 1).part(oval(13, 25, 5, 5, 2), green, 1, 1).part(box(14, 30, 3, 2), gold, 0, 0);
    return a.part(box(22, 42, 10, 3), red, 1, 1).part(box(23, 39, 8, 3), gold, 1, 1).rim().outline();
}

static Art safe(bool open) {
    Art a(open ? 36 : 28, 30);
    a.part(box(1, 6, 26, 21), steel, 1, 2).part(box(1, 1, 26, 6), "BCW", 0, 1).part(box(3, 27, 5, 2) | box(20, 27, 5, 2), iron, 0, 1);
    if (open) {
        a.fill(box(4, 9, 20, 15), '0')
            .part(box(5, 19, 17, 5), gold, 1, 1)
            .part(box(8, 15, 9, 4), gold, 1, 1)
            .put(7, 17, "W")
            .put(14, 20, "W");
        return a.part(poly({{24, 9}, {34, 12}, {34, 28}, {24, 24}}), steel, 1, 1).put(30, 17, "h/h/h/h").rim().outline();
    }
    a.fill(box(4, 9, 20, 15), 'A').part(box(5, 10, 18, 13), steel, 1, 1, false).put(2, 12, "hh/gg").put(2, 19, "hh/gg");
    a.part(oval(9, 11, 11, 11, 2), gold, 1, 1).part(oval(12, 14, 5, 5, 2), steel, 1, 1, false);
    return a.rim().outline();
}

// The better it is looked after, the more leaves it has.
static Art potted(int leaves, double size) {
    Art a(38, 46);
    const std::array<double, 3> tips[] = {{19, 3, 8}, {9, 9, 8}, {28, 8, 8}, {3, 18, 7}, {35, 17, 7}, {6, 26, 6}, {33, 26, 6}};
    // Counting down draws the tall middle leaf, tips[0], last and in front. leaves may be at most
    // 7, the length of the table; smaller plants go without the outer, lower leaves at its end.
    for (int k = leaves; k--;) {
        auto [x, y, wide] = tips[k];
        // The tip is pulled towards the root at (19, 33) by size, the width only by its square
        // root, so a small plant keeps fairly broad leaves. With .55 the middle tip moves from row
        // 3 to 16.5 and its width from 8 to about 5.9. The pot, drawn next, hides the root.
        a.part(leaf(19, 33, 19 + (x - 19) * size, 33 + (y - 33) * size, wide * std::sqrt(size)), green, 1, 2);
    }
    a.part(poly({{11, 34}, {27, 34}, {24, 45}, {14, 45}}), clay, 1, 2).part(box(10, 31, 18, 4), clay, 1, 1);
    return a.put(13, 38, " i  i  i/i ii ii i").rim().outline();
}

static Art fish_bowl(bool swim) {
    Art a(26, 40);
    a.part(box(11, 26, 4, 10), wood, 1, 1).part(oval(6, 34, 14, 5, 2.4), wood, 1, 1).part(oval(2, 21, 22, 8, 2.4), plank, 0, 2);
    Shape glass = oval(4, 3, 18, 22, 2.3);
    a.fill(glass, 'B').fill(glass & box(0, 8, 26, 20), 'n').fill(glass & box(0, 8, 26, 1), 'o').fill(glass & oval(6, 18, 20, 9, 2), 'm');
    a.fill(glass & box(0, 22, 26, 3), 'F').put(16, 15, "k/k l/kkl/ kk/ k/ k");
    a.put(swim ? 9 : 15, swim ? 9 : 11, "W");
    return a.put(6, 9, "W/W/W/W").part(box(7, 2, 12, 2), glazed, 1, 0).outline();
}

static Art fridge(bool open) {
    Art a(open ? 40 : 26, 48);
    a.part(oval(1, 1, 24, 60, 5) & box(0, 0, 26, 46), glazed, 1, 3).part(box(3, 45, 4, 2) | box(19, 45, 4, 2), iron, 0, 0);
    a.fill(box(2, 16, 22, 1), '6');
    if (!open) {
        a.part(box(4, 10, 2, 5), gold, 1, 0).part(box(4, 19, 2, 9), gold, 1, 0);
        return a.put(11, 21, "bb bb/bcbbb/bbbbb/ bbb/  b").put(15, 29, "iiii/ihhi/iiii").put(12, 7, "oo/on").rim().outline();
    }
    a.fill(box(3, 18, 20, 26), 'i').fill(box(4, 19, 18, 24), 'W').fill(box(3, 27, 20, 1) | box(3, 36, 20, 1), 'f');
    // Food stands on a shelf when its top and height add up to the shelf's row: 21 + 6 and 22 + 5
    // give 27, 31 + 5 and 30 + 6 give 36.
    a.part(box(5, 21, 3, 6), green, 1, 1).part(box(9, 22, 3, 5), red, 1, 1).part(oval(14, 22, 7, 5), gold, 1, 1);
    a.part(oval(5, 31, 6, 5, 2), ember, 1, 1).part(box(13, 30, 3, 6), blue, 1, 1).part(box(17, 31, 4, 5), pink, 1, 1);
    a.part(box(5, 38, 15, 5), skin, 1, 1);
    return a.part(poly({{24, 17}, {38, 20}, {38, 48}, {24, 45}}), glazed, 1, 2).part(box(35, 27, 2, 8), gold, 1, 0).rim().outline();
}

static Art armchair() {
    Art a(34, 34);
    a.part(oval(5, 1, 24, 26, 3), red, 1, 2).part(box(8, 14, 18, 10), red, 1, 0).part(oval(7, 16, 20, 8, 2.6), "bcx", 1, 1);
    for (int x : {1, 25}) a.part(oval(x, 12, 8, 19, 3), red, 1, 2).part(box(x + 1, 29, 4, 4), wood, 0, 1);
    return a.part(box(8, 23, 18, 7), red, 0, 2).put(12, 7, "a    a    a").rim().outline();
}

static Art table() {
    Art a(38, 30);
    a.part(box(16, 14, 6, 12), wood, 1, 2).part(oval(9, 23, 20, 6, 2.4), wood, 1, 1);
    a.part(oval(1, 5, 36, 14, 2.4), wood, 0, 2).part(oval(1, 4, 36, 12, 2.4), plank, 1, 0);
    a.part(poly({{9, 3}, {18, 3}, {17, 10}, {10, 10}}), blue, 1, 1).put(18, 5, "q/q").put(11, 1, "8  8/ 8");
    return a.part(oval(21, 6, 11, 6, 2.2), "78W", 0, 1).part(oval(23, 3, 8, 6, 2.4), clay, 1, 1).put(26, 2, "bb/ab").rim().outline();
}

static Art pet_basket() {
    Art a(32, 20);
    a.part(oval(1, 3, 30, 16, 2.3), wood, 1, 2).part(oval(5, 4, 22, 9, 2.2), red, 1, 0).fill(oval(7, 6, 18, 7, 2), 'a');
    a.part(oval(8, 5, 16, 6, 2.2), pink, 1, 1);
    // The comparison counts as 1, so the inner marks sit a row lower than the two at the ends and
    // follow the curve of the basket.
    for (int x = 4; x < 28; x += 4) a.put(x, 13 + (x > 6 && x < 24), "FD/ FD/FD");
    return a.rim().outline();
}

static Art pet_bowl(bool full) {
    Art a(20, 13);
    a.part(poly({{3, 4}, {17, 4}, {19, 12}, {1, 12}}), blue, 1, 2)
        .part(oval(2, 2, 16, 5, 2.4), "pqr", 1, 0)
        .fill(oval(4, 3, 12, 3, 2.4), 'p');
    if (full) a.part(oval(4, 0, 12, 6, 2), clay, 1, 1).put(7, 1, "F  F/  F");
    return a.put(7, 8, "WW  WW/ WWWW/WW  WW").outline();
}

// --- Machines and other odd things ---

static Art weapon_station(int sink) {
    Art a(34, 48);
    a.part(box(3, 34, 28, 12), wood, 1, 2)
        .part(box(1, 30, 32, 5), wood, 1, 2)
        .part(box(1, 44, 32, 3), gold, 1, 1)
        .put(14, 37, "hiWih/ hih/  h");
    Shape above = box(0, 0, 34, 30), glass = oval(4, 1, 26, 60, 3) & above;
    a.fill(grow(glass) & above, 'B').fill(glass, 'm').fill(glass & oval(5, 4, 24, 30, 2), 'n').fill(glass & oval(9, 8, 16, 20, 2), 'o');
    const int y = 3 + sink;
    // Every piece of the weapon is placed from y, so sink moves it as a whole. The glints are put
    // on afterwards and stay in front of it, on the glass.
    a.part(poly({{15, 3 + y}, {17, y}, {19, 3 + y}, {19, 14 + y}, {15, 14 + y}}), steel, 1, 1).part(box(12, 14 + y, 10, 2), gold, 1, 1);
    a.part(box(16, 16 + y, 2, 4), red, 0, 1).part(box(15, 20 + y, 4, 2), gold, 1, 1);
    return a.put(7, 5, " W/W/W/W").put(26, 20, "W/W").part(box(3, 29, 28, 2), gold, 1, 1).rim().outline();
}

static Art forge(int frame) {
    Art a(58, 56);
    a.part(box(12, 1, 12, 20), stone, 1, 2).part(box(10, 1, 16, 4), ashlar, 1, 1);
    a.part(oval(1, 14, 36, 70, 2.8) & box(0, 0, 58, 55), stone, 1, 3);
    for (auto [x, y] : {std::pair{5, 26}, {27, 24}, {14, 19}, {4, 40}, {30, 42}}) a.put(x, y, "6666/4444");
    Shape mouth = oval(8, 29, 21, 30, 2.4) & box(0, 0, 58, 49);
    a.fill(grow(mouth), '3').fill(mouth, 'd').fill(mouth & oval(8, 36, 21, 24, 2), 'e').part(box(5, 48, 27, 4), iron, 1, 1);
    flames(a, 10, 47, 17, 14, frame);
    // The anvil, with whatever is just becoming a blade.
    a.part(box(42, 46, 11, 9), wood, 1, 2)
        .part(poly({{36, 36}, {56, 36}, {56, 40}, {51, 42}, {50, 46}, {44, 46}, {43, 42}, {39, 40}}), steel, 1, 2);
    return a.fill(box(41, 35, 15, 1), frame == 1 ? 'i' : 'e').fill(box(46, 35, 8, 1), frame == 1 ? 'W' : 'f').rim().outline();
}

static Art slot_machine(int frame, bool pulled) {
    Art a(40, 52);
    a.part(oval(1, 1, 32, 30, 4) | box(1, 14, 32, 36), red, 1, 3).part(box(0, 48, 34, 3), gold, 1, 1);
    a.part(oval(4, 3, 26, 11, 4), "gia", 0, 0).fill(oval(5, 4, 24, 9, 4), 'a').put(9, 6, " i   i   i/iWi iWi iWi/ i   i   i");
    // Every second bulb is lit, and the lower row has the opposite colours, so changing the frame
    // swaps them all. (k > 3) shifts the bulbs from the fifth on by one column.
    for (int k = 0; k < 7; ++k)
        a.put(6 + k * 3 + (k > 3), 4, k % 2 == frame ? "W" : "h").put(6 + k * 3 + (k > 3), 12, k % 2 == frame ? "h" : "W");
    a.part(box(4, 18, 26, 14), gold, 1, 1).fill(box(6, 20, 22, 10), '0');
    static const char* const reels[] = {" bb bb/bcbbbb/bbbbbb/ bbbb/  bb", "  oo/ oooo/noooom/ nnmm/  nm", " hhhh/hiihhg/hihhhg/ hhgg"};
    for (int k = 0; k < 3; ++k) {
        a.fill(box(7 + k * 7, 21, 6, 8), 'W');
        if (pulled)
            a.put(7 + k * 7, 21, frame ? "888888//bbbbbb/888888//oooooo/888888" : "//888888/hhhhhh/888888//888888/pppppp");
        else
            a.put(7 + k * 7, 22, reels[k]);
    }
    a.part(box(7, 36, 20, 8), dark, 0, 0).fill(box(7, 36, 20, 1), 'a').part(box(9, 41, 8, 3), gold, 1, 1).put(19, 42, "hi/gh");
    a.part(box(33, 28, 3, 6), steel, 1, 1);
    const int knob = pulled ? 31 : 13;
    // At rest the knob is at 13 and the rod covers rows 13 to 32. Pulled, the knob is at 31 and
    // min holds the rod's top at 28, which leaves a stub of two rows; the ball on rows 28 to 33
    // comes later and hides it.
    a.part(box(36, std::min(knob, 28), 2, std::abs(31 - knob) + 2), steel, 1, 0).ball(oval(34, knob - 3, 6, 6, 2), gold, 1, 1);
    return a.rim().outline();
}

static Art egg_machine(int shake) {
    Art a(34, 52);
    Shape globe = oval(2, 2, 30, 29, 2.3);
    a.fill(globe, 'r').fill(globe - slide(globe, 2, 2), 'C').fill(globe & oval(4, 4, 30, 28, 2.2), 'q');
    const std::tuple<int, int, Ramp> eggs[] = {{6, 14, gold}, {14, 12, pink}, {21, 14, green}, {4, 20, violet}, {11, 19, cyan},
                                               {18, 20, red}, {24, 20, bone}, {8, 24, ember},  {15, 25, gold},  {21, 25, pink}};
    // The comparison lifts an egg by one row when its number modulo 3 equals shake: 0, 3, 6 and 9
    // in the first frame, 1, 4 and 7 in the second. The table runs roughly from back to front, and
    // the cut with globe keeps the eggs inside the glass.
    for (int k = 0; auto& [x, y, r] : eggs) a.part(oval(x, y - (k++ % 3 == shake), 7, 7, 2) & globe, r, 1, 1);
    a.put(8, 6, "  WW/ W/W/W");
    a.part(poly({{4, 30}, {30, 30}, {32, 51}, {2, 51}}), violet, 1, 3)
        .part(box(2, 28, 30, 4), gold, 1, 1)
        .part(box(1, 48, 32, 3), gold, 1, 1);
    a.part(oval(6, 34, 10, 10, 2), steel, 1, 1).part(shake ? box(10, 35, 2, 8) : box(7, 38, 8, 2), gold, 1, 0);
    Shape flap = box(20, 37, 7, 7);
    return a.fill(grow(flap), '0').fill(flap, '1').part(flap & oval(20, 39, 7, 7, 2), shake ? gold : cyan, 1, 1).rim().outline();
}

static Art well(int frame) {
    Art a(44, 56);
    for (int x : {6, 34}) a.part(box(x, 14, 4, 28), wood, 1, 1);
    a.part(oval(2, 28, 40, 16, 2.3), ashlar, 1, 1).fill(oval(6, 30, 32, 11, 2.2), '0');
    Shape water = oval(7, 32, 30, 9, 2.2);
    a.fill(water, 'm')
        .fill(water & oval(11 - frame, 33, 22 + frame, 8, 2), 'n')
        .fill(water & oval(16, 34, 12, 5, 2), 'o')
        .put(20, 35, "WWW");
    // The near wall comes after the water, with the opening cut out of it, so it hides the front
    // edge of the well but not the water.
    a.part((oval(2, 30, 40, 24, 2.4) & box(0, 38, 44, 20)) - oval(4, 27, 36, 15, 2.2), stone, 0, 3);
    for (auto [x, y] : {std::pair{7, 44}, {18, 47}, {29, 44}, {13, 50}, {25, 50}}) a.put(x, y, "66666/44444");
    a.part(poly({{22, 1}, {43, 15}, {43, 19}, {1, 19}, {1, 15}}), violet, 1, 2);
    for (auto [x, y, w] : {std::array{14, 8, 17}, {7, 13, 31}}) a.fill(box(x, y, w, 1), 's');
    a.part(box(19, 19, 6, 2), wood, 1, 0).put(21, 21, "I/I/I/I/I");
    const std::pair<int, int> sparks[] = {{13, 25}, {27, 22}, {23, 28}};
    auto [x, y] = sparks[frame];
    // The next spark already shows, small and three rows up, where the following frame puts the
    // big one; the remainder leads from the last frame back to the first. Both are put on after
    // the outline and so stay without ink.
    auto [next_x, next_y] = sparks[(frame + 1) % 3];
    return a.rim().outline().put(x, y, " o/oWo/ o").put(next_x, next_y - 3, "n");
}

// Nobody remembers who carved it, or why it faces the door.
static Art statue(bool awake) {
    Art a(36, 58);
    a.part(box(3, 46, 30, 11), stone, 1, 2).part(box(1, 43, 34, 5), ashlar, 1, 2).put(12, 51, "3 33 3 333 3");
    Shape wings = poly({{18, 12}, {33, 20}, {34, 34}, {28, 44}, {8, 44}, {2, 34}, {3, 20}});
    a.part(wings, stone, 1, 3).put(6, 25, " 33/3  3/3  3/ 33").put(26, 25, " 33/3  3/3  3/ 33");
    a.part(oval(10, 16, 16, 30, 2.6) & box(0, 0, 36, 44), ashlar, 1, 2).part(oval(9, 2, 18, 19, 2.2), ashlar, 1, 3);
    a.fill(oval(12, 7, 12, 11, 2.2), '1').put(13, 1, "5       5/ 5     5").put(14, 11, awake ? "uWt  uWt/ u    u" : "33   33");
    a.part(oval(11, 29, 14, 6, 2.3), pale, 1, 1).fill(oval(13, 30, 10, 3, 2), '2');
    if (awake) a.put(15, 24, "  t/ tu/ uWu/tuWut/ uWu");
    return a.rim().outline();
}

// The frames are filed in the order of these values, so a new one needs its place in SPRITES too.
enum class Post { none, unread, read };
static Art mail_box(Post post) {
    Art a(26, 38);
    a.part(box(10, 20, 5, 17), wood, 1, 1).part(oval(7, 34, 11, 4, 2.4), stone, 1, 1);
    a.part(oval(2, 5, 20, 24, 3) & box(0, 0, 26, 22), blue, 1, 2).part(oval(2, 7, 10, 20, 2.6) & box(0, 0, 26, 22), "p14", 0, 0, false);
    a.fill(oval(3, 8, 8, 18, 2.6) & box(0, 0, 26, 21), '0');
    if (post == Post::read)  // opened letters, stacked and tied
        a.part(box(2, 18, 9, 3), bone, 1, 0)
            .part(box(3, 15, 8, 3), "7IW", 1, 0)
            .part(box(2, 12, 8, 3), bone, 1, 0)
            .fill(box(6, 12, 1, 9), 'b');
    if (post == Post::none) a.put(4, 10, "6 6 6/ 666/66 6/ 6/6");  // a cobweb
    // This case returns on its own because its flag stands up; the other two go on to the lowered
    // flag at the end.
    if (post == Post::unread) {
        a.part(box(1, 12, 10, 8), bone, 1, 1).put(2, 13, "G      G/ GG  GG/   bb/   bb");
        a.part(box(20, 3, 2, 10), gold, 1, 0).part(box(20, 2, 5, 5), red, 1, 1);
        return a.rim().outline();
    }
    return a.part(box(15, 14, 9, 2), gold, 1, 0).part(box(20, 13, 4, 4), red, 1, 1).rim().outline();
}

static Art television(int frame) {
    Art a(40, 46);
    a.part(poly({{9, 36}, {12, 36}, {9, 45}, {6, 45}}), wood, 1, 0).part(poly({{28, 36}, {31, 36}, {34, 45}, {31, 45}}), wood, 1, 0);
    a.put(14, 2, "B       B/ B     B/  B   B/   B B/    B");
    a.part(oval(1, 9, 38, 29, 6), wood, 1, 2).part(oval(4, 12, 26, 22, 4), "D12", 0, 0);
    Shape screen = oval(5, 13, 24, 20, 4);
    a.fill(screen, '2').fill(screen & poly({{8, 13}, {15, 13}, {8, 24}}), '4');
    // Frame 0 keeps the bare glass with its reflection. In the other two the first band starts at
    // row 0 and covers that reflection, the later ones go over it from the top down, and the dark
    // figure and the line across the screen change place between frames.
    if (frame) {
        // It only ever shows the sunset.
        for (auto [y, c] : {std::pair{0, 'p'}, {18, 'v'}, {23, 'w'}}) a.fill(screen & box(0, y, 40, 40), c);
        a.fill(screen & oval(12, 18, 10, 10, 2), 'i').fill(screen & box(0, 26, 40, 20), 's').put(7, 15, "W/W");
        a.put(frame == 1 ? 10 : 18, 25, "0 0/000/ 0").fill(screen & box(0, frame == 1 ? 15 : 21, 40, 1), 'r');
    }
    for (int y : {15, 21}) a.part(oval(32, y, 4, 4, 2), gold, 1, 0);
    return a.put(32, 28, "DDDD//DDDD//DDDD").rim().outline();
}

static Art museum_door(bool open) {
    Art a(60, 66);
    a.part(poly({{30, 1}, {58, 14}, {58, 19}, {2, 19}, {2, 14}}), pale, 1, 2).fill(poly({{30, 5}, {46, 14}, {14, 14}}), '6');
    a.put(27, 8, " ihh/iihhg/ hhg/  h/ hhg");
    a.part(box(4, 19, 52, 5), pale, 1, 1).fill(box(12, 24, 36, 38), '0');
    Shape way = box(13, 25, 34, 37);
    // The opening spans columns 13 to 46. Shut, two leaves of 17 meet at column 30; open, each is
    // 6 wide at its own side, which leaves 22 columns for the light and the figure.
    if (open) {
        a.fill(way, 's').fill(way & oval(15, 27, 30, 60, 2.4), 'g').fill(way & oval(20, 31, 20, 60, 2.4), 'h');
        a.part(oval(26, 38, 8, 12, 2.2), skin, 1, 1).part(box(27, 36, 6, 2), skin, 1, 0).part(box(24, 51, 12, 11), pale, 1, 1);
        a.part(box(13, 25, 6, 37), wood, 1, 2).part(box(41, 25, 6, 37), wood, 1, 2);
    } else {
        for (int x : {13, 30}) a.part(box(x, 25, 17, 37), wood, 1, 2).part(box(x + 3, 28, 11, 13) | box(x + 3, 44, 11, 14), wood, 0, 1);
        a.part(oval(25, 39, 4, 5, 2), gold, 1, 1).part(oval(31, 39, 4, 5, 2), gold, 1, 1);
    }
    for (int x : {5, 47}) {
        a.part(box(x, 24, 8, 38), pale, 1, 2).part(box(x - 1, 22, 10, 4), pale, 1, 1);
        a.fill(box(x + 3, 27, 1, 33), '6');
    }
    return a.part(box(1, 61, 58, 4), pale, 1, 1).outline();
}

// A hole in the floor, and steps into the dark.
static Art cellar(bool open) {
    Art a(52, 48);
    a.part(box(2, 9, 48, 38), stone, 1, 2);
    if (!open) {
        for (int x = 6; x < 46; x += 10) a.part(box(x, 13, 10, 30), wood, 1, 1);
        for (int y : {18, 35}) a.part(box(6, y, 40, 3), gold, 1, 1);
        return a.part(oval(22, 24, 9, 9, 2) - oval(24, 26, 5, 5, 2), steel, 1, 1).outline();
    }
    a.fill(box(6, 13, 40, 31), '0');
    // The steps go from the nearest, at row 38, upwards in strides of 6. The riser fills all 6
    // rows, the tread then covers the upper 4 and the edge the top one, so that order must stay.
    // The fourth step is at row 20; above it the hole stays bare from row 13 on.
    for (int y = 38; auto [edge, tread, riser] : {std::array{'i', 'F', 'E'}, {'F', 'E', 'D'}, {'E', 'D', '1'}, {'D', '2', '0'}}) {
        a.fill(box(10, y, 32, 6), riser).fill(box(10, y, 32, 4), tread).fill(box(10, y, 32, 1), edge);
        y -= 6;
    }
    a.part(box(4, 8, 44, 3), wood, 1, 1);
    for (int x : {2, 46}) {
        a.part(box(x, 12, 4, 27), wood, 1, 1);
        for (int y : {1, 32}) a.part(box(x - 1, y + 2, 6, 12), wood, 1, 1).part(box(x, y, 4, 4), gold, 1, 1);
    }
    return a.outline();
}

static Art vending_machine(int frame) {
    Art a(34, 54);
    a.part(box(1, 4, 32, 47), cyan, 1, 3).part(box(1, 1, 32, 5), "noW", 0, 1).part(box(4, 50, 5, 3) | box(25, 50, 5, 3), iron, 0, 0);
    a.fill(box(4, 9, 20, 29), '0').fill(box(5, 10, 18, 27), 'r').fill(box(5, 10, 18, 27) & poly({{5, 10}, {15, 10}, {5, 24}}), 'C');
    const Ramp rows[] = {red, gold, green, pink, blue, ember, violet, gold, cyan};
    // k % 3 is the column and k / 3 the shelf: item 5 stands at x = 7 + 12 = 19 and y = 12 + 9 =
    // 21. It is 6 high and ends at row 26, right above the shelf line at 27 that is painted next.
    for (int k = 0; k < 9; ++k) a.part(box(7 + k % 3 * 6, 12 + k / 3 * 9, 3, 6), rows[k], 1, 1).put(8 + k % 3 * 6, 11 + k / 3 * 9, "W");
    a.fill(box(5, 18, 18, 1) | box(5, 27, 18, 1) | box(5, 36, 18, 1), 'A');
    a.fill(box(26, 11, 4, 5), '0').put(27, 12, frame ? "ii/ii" : "ee/ee").part(box(26, 19, 4, 3), gold, 1, 1).fill(box(27, 25, 2, 4), '0');
    return a.fill(box(6, 41, 17, 6), '0').fill(box(6, 41, 17, 2), 'm').part(box(10, 44, 8, 3), pink, 1, 1).rim().outline();
}

static Art trash_can(bool open) {
    Art a(24, 32);
    a.part(poly({{3, 11}, {21, 11}, {19, 31}, {5, 31}}), steel, 1, 3);
    for (int x : {8, 12, 16}) a.fill(box(x, 15, 1, 14), 'A');
    if (open) {
        a.fill(oval(3, 8, 18, 6, 2.4), '0').part(oval(8, 5, 7, 6, 2), green, 1, 1).put(14, 4, " GG/GIIG/ GG");
        return a.part(poly({{2, 9}, {5, 1}, {9, 2}, {5, 11}}), steel, 1, 1).rim().outline();
    }
    return a.part(oval(2, 7, 20, 7, 2.4), steel, 1, 1).part(box(9, 4, 6, 4) - box(11, 6, 2, 2), steel, 1, 0).rim().outline();
}

static Art wanted_board() {
    Art a(50, 48);
    for (int x : {7, 38}) a.part(box(x, 8, 5, 39), wood, 1, 1);
    a.part(box(2, 9, 46, 29), wood, 1, 2).part(poly({{25, 1}, {49, 8}, {49, 12}, {1, 12}, {1, 8}}), red, 1, 2);
    // The moth, of course.
    a.part(box(6, 14, 19, 21), bone, 1, 1)
        .put(8, 16, "0 0 0 0 0 0 0 0")
        .put(8, 19, R"(
        ww   0 0   ww
        www   0   www
        wwww 000 wwww
         wwww0b0wwww
          wwv000vww
         vvv 0 0 vvv
         vv       vv)")
        .put(9, 28, "GGGG GG GGGG")
        .put(10, 31, "hhhhhhhhhh");
    a.part(box(28, 14, 11, 12), bone, 1, 1).put(30, 16, "GGGGGGG/GGGGG//GGGGGGG/GGG");
    a.part(box(33, 23, 13, 12), "GFI", 1, 1).put(35, 26, "EEEEEEEEE/EEEEE//EEEEEEEE/EEEEEE");
    return a.put(15, 13, "b").put(33, 13, "q").put(39, 22, "b").rim().outline();
}

static Art gramophone(int swell) {
    Art a(38, 52);
    a.part(box(6, 32, 26, 18), wood, 1, 2).part(box(4, 29, 30, 5), wood, 1, 1).part(box(5, 48, 5, 3) | box(28, 48, 5, 3), wood, 0, 0);
    a.fill(box(10, 37, 18, 9), 'D').put(11, 38, "F F F F F F F F// F F F F F F F F//F F F F F F F F// F F F F F F F F");
    a.part(oval(8, 25, 22, 7, 2.2), dark, 1, 0).put(swell ? 12 : 20, 27, "333").part(oval(16, 27, 6, 3, 2), red, 0, 0);
    a.part(box(26, 20, 3, 8), gold, 1, 1);
    a.part(poly({{29, 22}, {22, 20}, {6 - swell, 18 + swell}, {9, 2 - swell / 2.}, {24, 10}, {31, 18}}), gold, 1, 2);
    // The bell grows to the left and downwards. Its left edge moves by swell and its width gains
    // as much, so the right edge stays at the throat: 3 + 12 and 2 + 13 are both 15.
    a.part(oval(3 - swell, 1, 12 + swell, 19 + swell, 2.1), gold, 1, 1).fill(oval(6 - swell, 5, 6 + swell, 11 + swell, 2), 'g');
    return a.fill(oval(7, 7, 4, 7, 2), 'D').rim().outline();
}

// Straw and an old bucket. It has taken worse.
static Art dummy(int lean) {
    Art a(38, 46);
    // The higher a part, the further it moves: for lean 4 the post's top shifts by 2, the
    // shoulders by 4 and the head by 6, from 11 to 17, while the foot stays. Whole-number division
    // rounds towards zero, so -4 gives the same shifts to the left, and y lowers the upper body by
    // 2 either way.
    const int y = std::abs(lean) / 2, head = 11 + lean * 3 / 2;
    a.part(oval(11, 41, 16, 5, 2.4), wood, 1, 1).part(poly({{17, 44}, {17 + lean / 2, 26}, {21 + lean / 2, 26}, {21, 44}}), wood, 1, 1);
    a.part(box(3 + lean, 22 + y, 32, 4), wood, 1, 1)
        .part(oval(11 + lean, 18 + y, 16, 20, 2.6), "gFi", 1, 3)
        .put(12 + lean, 33 + y, "D D D D D D D");
    // k grows by 2 per letter, so the rings are 12, 8 and 4 wide around one middle. The
    // std::string matters: a loop over the bare literal would also visit its closing zero.
    for (int k = 0; char c : std::string("IbW")) a.fill(oval(13 + lean + k, 21 + y + k, 12 - 2 * k, 12 - 2 * k, 2), c), k += 2;
    a.part(oval(head, 5 + y, 16, 15, 2.4), "gFi", 1, 2).put(head + 5, 17 + y, "0000");
    a.put(head + 3, 12 + y, lean ? "0 0  0 0/ 0    0/0 0  0 0" : "00   00/00   00");
    return a.part(poly({{head + 1, 1 + y}, {head + 15, 1 + y}, {head + 18, 9 + y}, {head - 2, 9 + y}}), steel, 1, 2).rim().outline();
}

// home_window and home_sky use the offsets 0, 68 and 136 in the same order, so a frame of one
// shows the same piece of evening as that frame of the other. Change them together.
SPRITES {
    add("home_wall", wall());
    add("home_window", window(window_frame(), 0), window(window_frame(), 68), window(window_frame(), 136));
    add("home_sky", window(Art(64, 64), 0), window(Art(64, 64), 68), window(Art(64, 64), 136));  // drawn once more above the light
    add("home_curtain", curtain(), curtain().flip());
    add("home_rug", rug());
    add("home_carpet", carpet(false), carpet(true));
    add("home_fireplace", fireplace(0), fireplace(1), fireplace(2));
    add("home_gate", gate(0), gate(1), gate(2), gate(3));
    add("home_bookshelf", bookshelf());
    add("home_safe", safe(false), safe(true));
    add("home_plant", potted(3, .55), potted(5, .75), potted(7, 1));
    add("home_fish_bowl", fish_bowl(false), fish_bowl(true));
    add("home_fridge", fridge(false), fridge(true));
    add("home_armchair", armchair());
    add("home_table", table());
    add("home_pet_basket", pet_basket());
    add("home_pet_bowl", pet_bowl(false), pet_bowl(true));
    add("home_weapon_station", weapon_station(0), weapon_station(1));
    add("home_forge", forge(0), forge(1), forge(2));
    add("home_slot_machine", slot_machine(0, false), slot_machine(1, false), slot_machine(0, true), slot_machine(1, true));
    add("home_egg_machine", egg_machine(0), egg_machine(1));
    add("home_well", well(0), well(1), well(2));
    add("home_statue", statue(false), statue(true));
    add("home_mail_box", mail_box(Post::none), mail_box(Post::unread), mail_box(Post::read));
    add("home_television", television(0), television(1), television(2));
    add("home_museum_door", museum_door(false), museum_door(true));
    add("home_cellar", cellar(false), cellar(true));
    add("home_vending_machine", vending_machine(0), vending_machine(1));
    add("home_trash_can", trash_can(false), trash_can(true));
    add("home_wanted_board", wanted_board());
    add("home_gramophone", gramophone(0), gramophone(1));
    add("home_dummy", dummy(0), dummy(4), dummy(-4));
}

}  // namespace art
