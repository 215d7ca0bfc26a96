/*
 * Draws the title picture, the windows and controls of the interface and the capital letters, and
 * registers them as sprites. The title rests on drift(), a noise that repeats exactly: dusk() and
 * lake() pick a tone for each pixel with it, and painted() gathers the tones into a picture. The
 * controls are mostly layers of plate() and pane(), and nine() marks the part that may stretch.
 * The table of letters serves both the sprite sheet and capital(), which other drawings use for
 * words. No drawing function keeps state, so equal arguments give equal pictures.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <numbers>

#include "pack/art/kit/capitals.h"
#include "pack/art/kit/parts.h"

namespace art {

// --- The title: the castle across the water, and a sun that has been setting for as long as anyone remembers ---

// Long flat drifts between 0 and 1, each so wide and high.
static double drift(double x, double y, double wide = 1, double high = 1) {
    // A number from 0 up to but not including 1 for each grid point, mixed from its two
    // coordinates. The arithmetic is unsigned on purpose: it wraps on overflow, and negative
    // coordinates work too.
    auto at = [](int i, int j) {
        std::uint32_t n = i * 374761393u + j * 668265263u;
        n = (n ^ n >> 13) * 1274126177u;
        return (n ^ n >> 16) / 4294967296.;
    };
    // Only x is eased from one grid point to the next; y just picks a row, which is what makes the
    // drifts flat. With wide = 34, x = 17 gives u = .5 and s = .5, halfway between two points.
    // With wide = 1 a whole x gives u = 0, so drift(k, 3) is simply a fixed random number for k.
    const double i = std::floor(x / wide), j = std::floor(y / high), u = x / wide - i, s = u * u * (3 - 2 * u);
    return at(i, j) * (1 - s) + at(i + 1, j) * s;
}

// Asks tone for every pixel, row by row, and draws the result in one go. A '/' ends a row, so tone
// must not return one; '.' leaves the pixel empty.
static Art painted(int w, int h, const std::function<char(int x, int y)>& tone) {
    std::string rows;
    for (int y = 0; y < h; ++y) {
        for (int x = 0; x < w; ++x) rows += tone(x, y);
        rows += '/';
    }
    return Art(w, h).put(0, 0, rows);
}

// The row where the water begins, and the width of one piece of sky. The three pieces cover 0 to
// 569 columns from the sun.
static constexpr int horizon = 180, half_sky = 190;

// x: how far from the sun. later: how much deeper the dusk is there.
static char dusk(double x, double y, double later) {
    const std::string glow = "Wiiiffcccwwwvvvssss2222211111";
    // Counts steps along glow: one for every 8.6 rows, and 2.2 times as many columns, so the rings
    // are wide ovals. The drift shifts it by up to one step either way and frays them. Straight
    // above the sun, 86 rows up with later = 1, that is 10 + 1 = 11, a 'w' before the drift.
    const double far = std::hypot(x / 2.2, y - horizon) / 8.6 + later + (drift(x + 300, y + 300, 34, 2) - .5) * 2;
    // The clamp holds the far sky at the last tone: at x = 569 the distance alone gives 30, while
    // the last index is 28.
    return glow[std::clamp(int(far), 0, int(glow.size()) - 1)];
}
static char lake(double x, double down, double flow = 0) {
    // down * 7 shifts each row's drift so that the ripples don't line up in columns. path is half
    // the width of the sun's way; it narrows slowly, and its edge swings further the nearer the
    // water is.
    const double ripple = drift(x + down * 7 + flow, down, 16), path = 20 - down * .1 + down / 7 * std::sin(down * .35);
    // The bar for a lit pixel rises from .3 at the horizon to .65 at 70 rows down, so the way
    // breaks into ever fewer glints.
    if (x < path && ripple > .3 + down / 200) return down < 12 ? 'W' : down < 34 ? 'i' : 'f';
    // Elsewhere the water mirrors the sky: 10 rows down looks 17 rows up, three to six steps
    // darker.
    return dusk(x * (1.1 + down / 70), horizon - down * 1.7, 3 + ripple * 3);
}
// The right half, in three pieces; the left one is its mirror. The sun stands between them.
static Art sky(int piece) {
    Art a = painted(half_sky, 256, [=](int px, int y) {
        // x runs on from piece to piece: the first column of piece 1 is 190, right after the last
        // of piece 0, so no seam shows.
        const int x = px + piece * half_sky;
        // Asked before the disc, whose centre lies only 4 rows above the horizon: the water cuts
        // off its lower part.
        if (y >= horizon) return lake(x, y - horizon);
        return std::hypot(x, y - horizon + 4) < 25 ? 'W' : dusk(x, y, 1);
    });
    for (int k = 0; k < 26; ++k) {
        const int x = drift(k, 3) * half_sky, y = drift(k, 9) * 70;
        // Stars appear only where the sky is already dark, so candidates that fall into the glow
        // are dropped.
        if (std::string("12s").find(a.at(x, y)) != std::string::npos) a.put(x, y, k % 5 ? "u" : "W");
    }
    return a.mark("pivot", 0, 0);
}

// The sun's way across the lake, which never lies still.
static Art glints(int moment) {
    // Eight moments of an eighth turn each make a full swing, so moment 7 leads back to 0 without
    // a jump.
    const double flow = 9 * std::sin(moment * std::numbers::pi / 4);
    // Odd and even rows slide opposite ways. Measuring from 41.5, between the two middle columns
    // of 84, keeps both halves alike.
    return painted(84, 72, [=](int px, int y) { return y < 2 ? '.' : lake(std::abs(px - 41.5), y, y % 2 ? flow : -flow); })
        .mark("pivot", 42, 0);
}

// Blades that lean in the wind, each in its own time.
static Art grass(int moment) {
    Art a(34, 20);
    for (int k = 0; k < 13; ++k) {
        // Six moments make a full turn, and k * .5 sets each blade a little behind its neighbour.
        // The lean runs from -.4 to 3.6, so even the last blade, rooted at 29.6, stays within 34
        // columns.
        const double high = 7 + 11 * drift(k, 4), lean = 1.6 + 2 * std::sin(moment * std::numbers::pi / 3 + k * .5);
        for (int up = 0; up < high; ++up) {
            // Squared below, the share leaves the foot where it is and bends mostly the tip:
            // halfway up, a blade has only a quarter of the lean.
            const double share = up / high;
            a.put(int(2 + k * 2.3 + lean * share * share), 19 - up, share > .75 ? "s" : "1");
        }
    }
    return a;
}

// A flat foot that the sun still reaches, and layers that darken upwards.
static Art cloud(int w, int layers, int seed) {
    Art a(w, layers * 3 + 4);
    // Counts down, so the narrow top is painted first and each wider layer below covers its
    // underside. The tones are picked by k, which allows eight layers at most.
    for (int k = layers; k--;) {
        // Each layer is narrower than the one below: of 5 layers in 150 columns, the top one is 54
        // wide. The drift places it between .15 and .85 of the room left over, so it never leaves
        // the picture.
        const double wide = w * (1 - .8 * k / layers), x = (w - wide) * (.5 + .7 * (drift(k, seed) - .5)), y = a.h - 6 - k * 3;
        a.fill(oval(x, y, wide, 6, 3) | oval(x + wide * .2, y - 1, wide * .4, 6, 2.6), "wvvsssss"[k]);
    }
    return a.fill(oval(w * .2, a.h - 4, w * .5, 3, 3), 'c').centre();
}

// They go on for ever: the right edge fits the left one. Grass stands as high as rough says.
static Art hills(int w, int h, double high, double swell, Ramp r, double rough) {
    Art a(w, h);
    for (int x = 0; x < w; ++x) {
        // Whole waves only, 2, 5 and 9 to the width: that is what makes the two edges meet. A
        // broken number here would leave a step at the seam.
        const double turn = 2 * std::numbers::pi * x / w,
                     wave = std::sin(turn * 2 + 1) + .6 * std::sin(turn * 5 + 4) + .3 * std::sin(turn * 9);
        // Blades stand on odd columns only, which leaves gaps between them. Squaring the value
        // below makes most of them short and a few tall.
        const double blade = x % 2 ? drift(x / 2, 7) : 0;
        const int top = h - int(high + swell * wave + rough * blade * blade);
        a.fill(box(x, top, 1, h), r.mid).fill(box(x, top, 1, blade > .5 ? 2 : 1), r.hi);
        // The shade starts at least 8 rows under the top, and otherwise at a level line. With h =
        // 30 and high = 11, a top at row 19 gives max(27, 23) = 27.
        a.fill(box(x, std::max(top + 8, h - int(high * .7)), 1, h), r.lo);
    }
    return a.mark("pivot", 0, h);
}

// x is the left edge and foot the bottom; h counts the wall alone, with the roof on top of it and
// 2.5 wider on each side.
static void tower(Art& a, double x, double foot, double w, double h, double roof) {
    a.part(box(x, foot - h, w, h), "12v", 1, 3).part(box(x - 1, foot - h, w + 2, 3), "12w", 1, 1);
    a.part(poly({{x - 2.5, foot - h}, {x + w / 2, foot - h - roof}, {x + w + 2.5, foot - h}}), "1sw", 1, 3);
    // The lights are 13 rows apart, from 7 below the top, left and right of the middle in turn. h
    // / 16 keeps the last above the foot: a wall of 40 gets three, at 7, 20 and 33.
    for (int k = 0; k < h / 16; ++k) a.put(int(x + w / 2 - 1 + (k % 2 ? 1 : -1)), int(foot - h + 7 + k * 13), k % 2 ? "f/f" : "i/i/f");
}
// The way up turns seven times, with a lamp at every turn.
static void road(Art& a) {
    const std::pair<int, int> turns[] = {{96, 101}, {82, 107}, {106, 112}, {72, 118}, {100, 125}, {56, 132}, {86, 139}, {30, 149}};
    for (int k = 0; k < 7; ++k) {
        auto [x1, y1] = turns[k];
        auto [x2, y2] = turns[k + 1];
        // The road widens from 1 to 2.8 as it comes nearer, and the lamps grow from the fourth on.
        const double wide = 1 + k * .3;
        a.fill(poly({{x1, y1}, {x2, y2}, {x2, y2 + wide}, {x1, y1 + wide}}), 'v').put(x2, y2 - 4, k < 3 ? "i/e" : "ii/ee");
    }
}
// Built from back to front: rock, rear towers, wall, front towers, gate, road. The wall must
// follow the first three towers, because it hides their feet. The reflection comes last, below row
// 150, where the rock ends.
static Art castle() {
    Art a(210, 170);
    a.part(poly({{96, 150}, {120, 96}, {152, 100}, {164, 122}, {182, 130}, {206, 150}}), "12v", 1, 3);
    a.part(poly({{50, 150}, {62, 118}, {74, 104}, {100, 96}, {140, 99}, {146, 118}, {160, 134}, {168, 150}}), "12v", 1, 4);
    a.part(poly({{4, 150}, {18, 140}, {26, 124}, {42, 116}, {52, 102}, {84, 98}, {92, 120}, {104, 132}, {112, 150}}), "12v", 1, 4);
    tower(a, 106, 92, 12, 62, 28);
    tower(a, 74, 96, 11, 40, 18);
    tower(a, 130, 96, 11, 44, 20);
    a.part(box(52, 78, 100, 24), "12v", 1, 4);
    for (int x = 52; x < 152; x += 6) a.part(box(x, 75, 3, 4), "12w", 1, 0);
    tower(a, 86, 98, 20, 44, 26);
    tower(a, 54, 104, 10, 34, 16);
    tower(a, 144, 106, 11, 32, 16);
    tower(a, 120, 100, 9, 30, 14);
    // Cuts the three nested ovals at row 101, which turns them into arches with a flat foot, where
    // the road begins.
    Shape gate = box(0, 0, 210, 101);
    a.fill(gate & oval(91, 84, 10, 36, 2.4), '1').fill(gate & oval(92, 85, 8, 34, 2.4), 'f').fill(gate & oval(94, 88, 4, 30, 2.4), 'W');
    road(a);
    // The lake gives it back, torn into strips.
    Shape strips{[](int x, int y) {
        // The middle wanders by up to 12 columns from row to row. With every row down the
        // reflection loses 3.4 columns on each side and more of its pixels, so it thins out
        // towards the bottom edge.
        const double down = y - 150, middle = 99 + drift(0, y) * 12;
        return down > 0 && std::abs(x - middle) < 100 - down * 3.4 && drift(x + y * 11, y, 14) > .12 + down * .025;
    }};
    return a.fill(strips, '2').mark("pivot", 105, 150);
}

// Whoever goes next. The lamp burns at the mark.
static void cape(Art& a, double lift, double wave) {
    // The lower edge rises with lift, and the blown corner twice as far: a lift of 3 brings them
    // from 58 and 54 to 55 and 48. The shoulders stay fixed, and the gold collar is laid over them
    // last.
    const double hem = 58 - lift, tip = 54 - lift * 2;
    a.part(poly({{18, 30}, {34, 31}, {35, 44}, {29, hem}, {16, hem + 4}, {6, tip + 4 + wave}, {1, tip - 4 - wave}, {8, hem - 16}}), red, 1,
           3);
    a.fill(poly({{22, 38}, {23, 38}, {12, hem + 1}, {10, hem}}) | poly({{29, 38}, {30, 38}, {23, hem + 1}, {21, hem + 1}}), 'a');
    a.part(poly({{16, 30}, {37, 30}, {39, 34}, {35, 37}, {15, 36}}), gold, 1, 2);
}
static void helmet(Art& a, double lift, double wave) {
    a.part(oval(14, 9, 25, 21, 2.7), steel, 2, 4).part(box(17, 22, 22, 2), gold, 1, 0).fill(box(34, 24, 5, 2), '0');
    // The crest falls back from the brow.
    a.part(poly({{33, 12},
                 {32, 6},
                 {26, 2},
                 {17, 2},
                 {9, 6},
                 {4, 13},
                 {3 - wave, 22 - lift},
                 {6 - wave, 29 - lift},
                 {10, 24 - lift},
                 {12, 17},
                 {18, 12},
                 {26, 11}}),
           gold, 2, 3);
    // The gleam keeps to points that the wind doesn't move, so it needs neither lift nor wave.
    a.fill(poly({{28, 6}, {20, 6}, {12, 10}, {8, 17}, {9, 17}, {13, 11}, {20, 7}}), 'g');
}
static Art wanderer(int wind) {
    // Painted from back to front: staff, boots, body, arm, cape, helmet. The gilding needs that
    // finished figure, for it takes drawn pixels whose right neighbour is empty. It is limited to
    // columns 28 to 43, which leaves the staff at 45 as it is.
    Art a(66, 68);
    // Four winds, 0 to 3, each with its own pair; both run in a circle, so that 3 leads back to 0.
    const double lift = std::array{0., 2., 3., 1.}[wind], wave = std::array{0., 1.5, 0., -1.5}[wind];
    a.part(box(45, 10, 2, 57), wood, 1, 0).part(rows(45, 5, " ######/########/##    ##/##     #"), wood, 1, 0);
    a.part(box(21, 58, 6, 9), wood, 1, 2).part(box(30, 58, 6, 9), wood, 1, 2);
    a.part(oval(18, 32, 20, 28, 2.8), cyan, 0, 4).part(box(18, 49, 20, 3), gold, 1, 1);
    a.part(poly({{36, 36}, {44, 32}, {48, 35}, {46, 39}, {38, 43}}), cyan, 0, 1).part(oval(42, 31, 7, 7, 2.2), steel, 1, 1);
    cape(a, lift, wave);
    helmet(a, lift, wave);
    // The lamp gilds whatever faces it.
    a.fill((a.drawn() - slide(a.drawn(), -1, 0)) & box(28, 14, 16, 54), 'f');
    // The lamp comes after the gilding and covers the staff. Its panes span 48 to 57 and 16 to 25,
    // so the mark at 53, 21 is their middle.
    a.part(box(51, 9, 4, 2), gold, 1, 0).part(poly({{53, 10}, {59, 16}, {47, 16}}), gold, 1, 1).part(box(47, 26, 12, 3), gold, 1, 1);
    a.fill(box(48, 16, 10, 10), 'i').fill(box(50, 17, 6, 9), 'W').fill(box(48, 16, 1, 10) | box(57, 16, 1, 10), 'g');
    return a.outline().mark("lamp", 53, 21);
}

// The ground under the lamp.
static Art lamplight() {
    return painted(120, 26,
                   [](int x, int y) {
                       // far is 0 at the middle and 1 at the rim of a flat oval, frayed by the
                       // drift. Odd columns have blades, as in hills().
                       const double blade = x % 2 ? drift(x / 2, 5) : 0,
                                    far = std::hypot((x - 60) / 58., (y - 9) / 15.) + (drift(x, y, 7) - .5) * .22;
                       // The light ends at row 8, but a blade catches it higher, up to row 2. The
                       // test for 1 has to come first, since there are only ten tones to choose
                       // from.
                       return far >= 1 || y < 8 - 6 * blade * blade ? '.' : "ffggEEDD22"[int(far * 10)];
                   })
        .mark("pivot", 60, 9);
}

static Art moth(bool up) {
    // Both poses keep the pivot at the same spot, so the wings beat and the moth doesn't hop.
    return Art(9, 7).put(0, 0, up ? "xx   xx/xWx xWx/ xxIxx/  vIv" : "//  vIv/xxxIxxx/xW I Wx").mark("pivot", 4, 3);
}

// --- The name: stone, and the evening that shines through it ---

static Shape shrink(Shape s) {
    // Keeps a pixel only if its four neighbours and those to the upper left and lower right belong
    // to the shape too, which takes one pixel off all round.
    return s & slide(s, 1, 0) & slide(s, -1, 0) & slide(s, 0, 1) & slide(s, 0, -1) & slide(s, 1, 1) & slide(s, -1, -1);
}

// w is the width of the face, which is moved in by 3 to leave room for edge and outline. Layers go
// on from the outside in: the block, its face, a dark rim one step in, and the light three steps
// in.
static Art letter(int w, Shape face) {
    Art a(w + 6, 48);
    face = slide(face, 3, 3);
    Shape edge = grow(face), block = edge, light = shrink(shrink(face));
    // Four copies of the edge, each one row lower, give the stone its depth.
    for (int deep = 1; deep < 5; ++deep) block = block | slide(edge, 0, deep);
    a.part(block, "345", 0, 2).part(edge, pale, 1, 2, false).fill(shrink(face), '1');
    // Each colour fills from its row to the bottom and the next one covers the rest, so the order
    // must run downwards: 't' keeps rows 0 to 9, 'w' 10 to 17, and 'W' everything from 36.
    for (auto [y, c] : {std::pair{0, 't'}, {10, 'w'}, {18, 'c'}, {25, 'f'}, {31, 'i'}, {36, 'W'}}) a.fill(light & box(0, y, 99, 99), c);
    return a.outline();
}
// Each letter is drawn from 0, 0 and 37 high; holes are taken out with a minus.
static std::vector<Art> duskward() {
    Shape d =
        poly({{0, 0}, {19, 0}, {30, 10}, {30, 27}, {19, 37}, {0, 37}}) - poly({{11, 10}, {16, 10}, {19, 14}, {19, 23}, {16, 27}, {11, 27}});
    Shape u = poly({{0, 0}, {11, 0}, {11, 24}, {14, 27}, {17, 27}, {20, 24}, {20, 0}, {31, 0}, {31, 28}, {22, 37}, {9, 37}, {0, 28}});
    Shape s = poly({{29, 0},
                    {29, 10},
                    {13, 10},
                    {11, 12},
                    {13, 14},
                    {22, 14},
                    {30, 21},
                    {30, 29},
                    {21, 37},
                    {1, 37},
                    {1, 27},
                    {17, 27},
                    {19, 25},
                    {17, 23},
                    {8, 23},
                    {0, 16},
                    {0, 8},
                    {9, 0}});
    Shape k = box(0, 0, 11, 37) | poly({{11, 14}, {19, 0}, {32, 0}, {21, 18}, {32, 37}, {19, 37}, {11, 23}});
    Shape w =
        poly({{0, 0}, {11, 0}, {14, 20}, {17, 6}, {25, 6}, {28, 20}, {31, 0}, {42, 0}, {35, 37}, {25, 37}, {21, 23}, {17, 37}, {7, 37}});
    Shape a = poly({{11, 0}, {23, 0}, {34, 37}, {23, 37}, {21, 31}, {13, 31}, {11, 37}, {0, 37}}) - poly({{17, 9}, {20, 22}, {14, 22}});
    Shape r = poly({{0, 0}, {20, 0}, {30, 8}, {30, 17}, {23, 23}, {31, 37}, {19, 37}, {13, 25}, {11, 25}, {11, 37}, {0, 37}}) -
              poly({{11, 10}, {17, 10}, {19, 12}, {17, 15}, {11, 15}});
    // In reading order. Each number must be the largest x of its outline, or the letter is cut off
    // or stands in too wide a picture.
    return {letter(30, d), letter(31, u), letter(30, s), letter(32, k), letter(42, w), letter(34, a), letter(31, r), letter(30, d)};
}

// --- Windows and what stands in them: quiet, so that what they show matters ---

// Nine parts: the middle, from one mark to the other, is what stretches.
static Art nine(Art a, int left, int top, int right, int bottom) {
    // The second mark is the first column and row after the middle: 32 wide with an edge of 9
    // gives 9 and 23, so 14 columns stretch.
    return a.mark("pivot", 0, 0).mark("stretch", left, top).mark("stretch_end", a.w - right, a.h - bottom);
}
static Art nine(Art a, int edge) { return nine(a, edge, edge, edge, edge); }

static Shape plate(double x, double y, double w, double h, int cut = 2) {
    Shape s = box(x, y + cut, w, h - 2 * cut);
    // Each step is one wider on both sides and one row further in. With cut = 3 the first row is 3
    // short on either side, the next 2, then 1, and from the fourth row on the width is full.
    for (int k = 0; k < cut; ++k) s = s | box(x + cut - k, y + k, w - 2 * (cut - k), h - 2 * k);
    return s;
}

// Fill, and an edge with light on top and shade below.
static Art& pane(Art& a, Shape s, char fill, char light, char shade) {
    // Shade goes everywhere first. Light then takes the pixels with nothing to their upper left,
    // and the fill those with the shape on both their upper left and lower right. What shade keeps
    // is the lower and right edge.
    return a.fill(s, shade).fill(s - slide(s, 1, 1), light).fill(s & slide(s, 1, 1) & slide(s, -1, -1), fill);
}

static Art window() {
    Art a(32, 32);
    a.fill(plate(0, 0, 32, 32, 3), '0');
    pane(a, plate(1, 1, 30, 30, 3), '4', '6', '2');
    a.fill(plate(3, 3, 26, 26, 2), '0').fill(plate(4, 4, 24, 24, 2), '1').fill(box(6, 4, 20, 1), '2');
    for (int x : {4, 26})
        for (int y : {4, 26}) a.put(x, y, "4");
    // An edge of 9 takes in the studs at 4 and 26 as well as the cut corners, so none of them is
    // ever stretched.
    return nine(a, 9);
}
static Art panel() {
    Art a(16, 16);
    // The second plate is one row shorter, which leaves a line of '2' along the bottom.
    a.fill(plate(0, 0, 16, 16), '2').fill(plate(0, 0, 16, 15), '0').fill(plate(1, 1, 14, 13), '1');
    return nine(a, 4);
}
// The ribbon is drawn first and the plate over it, so only its notched ends show. The margin of 10
// on each side holds those ends and the plate's corners, and the middle alone grows with the
// words.
static Art heading() {
    Art a(40, 21);
    a.part(poly({{1, 5}, {39, 5}, {35, 12}, {39, 20}, {1, 20}, {5, 12}}), "123", 1, 1);
    a.part(plate(6, 1, 28, 17, 2), "345", 1, 2).fill(box(8, 15, 24, 1), 'h');
    return nine(a.outline(), 10, 4, 10, 5);
}

// The frames of each button are registered in this order.
enum Press { resting, pressed, disabled };
static Art button(Ramp r, Press p) {
    Art a(24, 24);
    // Replaces the colour altogether, so a disabled button looks the same whatever its kind.
    if (p == disabled) r = "123";
    const int sink = p == pressed ? 2 : 0;
    // The lower plate always ends at row 22. At rest the face covers rows 1 to 19 and leaves a lip
    // of 3; pressed, it covers 3 to 21 and leaves 1. So the button sinks without its foot moving,
    // and the upper mark sinks with it.
    a.fill(plate(0, sink, 24, 24 - sink, 3), '0').fill(plate(1, 1 + sink, 22, 22 - sink), r.lo);
    pane(a, plate(1, 1 + sink, 22, 19), r.mid, p == pressed ? r.mid : r.hi, p == pressed ? r.lo : r.mid);
    return nine(a, 6, 6 + sink, 6, 8);
}

static Art tab(bool chosen) {
    Art a(24, 20);
    // 30 high in a picture of 20: the foot is cut off, so the tab has no lower edge and opens onto
    // what lies below. The chosen one stands 3 rows taller.
    Shape shape = plate(0, chosen ? 0 : 3, 24, 30);
    a.fill(shape, '0');
    pane(a, plate(1, chosen ? 1 : 4, 22, 30), chosen ? '4' : '2', chosen ? '7' : '4', chosen ? '3' : '1');
    return nine(a, 5, 7, 5, 2);
}

static Art track() {
    Art a(16, 8);
    return nine(a.fill(plate(0, 0, 16, 8), '0').fill(plate(1, 1, 14, 6, 1), '1').fill(box(2, 6, 12, 1), '3'), 3);
}
static Art filling(Ramp r) {
    Art a(6, 6);
    // The margins match the bands, 1 row above and 2 below, so these keep their thickness when the
    // bar is stretched.
    return nine(a.fill(box(0, 0, 6, 6), r.mid).fill(box(0, 0, 6, 1), r.hi).fill(box(0, 4, 6, 2), r.lo), 1, 1, 1, 2);
}
static Art knob(Ramp r) {
    Art a(14, 15);
    return a.part(plate(1, 1, 12, 13), r, 1, 2).fill(box(5, 5, 1, 4) | box(8, 5, 1, 4), r.lo).outline().centre();
}

static Art toggle(bool on) {
    Art a(30, 16);
    a.fill(plate(0, 1, 30, 14, 4), '0').fill(plate(1, 2, 28, 12, 4), on ? 'm' : '1').fill(plate(2, 4, 26, 9, 3), on ? 'n' : '2');
    // The knob is 13 wide: at 1 or at 16 it leaves one column of the 30 free on its side.
    return a.part(plate(on ? 16 : 1, 1, 13, 13, 3), on ? "8WW" : pale, 1, 2).outline().centre();
}

static Art field(bool writing) {
    Art a(20, 20);
    // The inside starts 2 rows below the frame but only 1 column beside it, and that dark line on
    // top makes the field look sunken.
    a.fill(plate(0, 0, 20, 20), writing ? 'n' : '4').fill(plate(1, 1, 18, 18), '0').fill(plate(2, 3, 16, 15), '1');
    return nine(a, 5);
}

static Art tooltip() {
    Art a(16, 16);
    a.fill(plate(0, 0, 16, 16), '6').fill(plate(1, 1, 14, 14), '0');
    return nine(a, 4);
}

static Art card(char edge, char light, char fill) {
    Art a(32, 32);
    a.fill(plate(0, 0, 32, 32, 3), '0');
    // edge serves as both fill and shade, so only the upper left side stands out, in light. The
    // two inner plates then cover all but the frame.
    pane(a, plate(1, 1, 30, 30, 3), edge, light, edge).fill(plate(3, 3, 26, 26, 2), '0').fill(plate(4, 4, 24, 24, 1), fill);
    return nine(a, 8);
}
// What lies in it tells its rarity by the colour of the foot.
static Art slot(Ramp r) {
    Art a(24, 24);
    // '3' covers the plate down to row 18 only, so the rarity's colour is left at the foot.
    a.fill(plate(0, 0, 24, 24), '0').fill(plate(1, 1, 22, 22), r.mid).fill(plate(1, 1, 22, 18), '3');
    return nine(a.fill(plate(2, 2, 20, 19, 1), '1').fill(box(3, 20, 18, 1), r.lo), 4);
}

static Art boss_bar() {
    Art a(60, 18);
    a.part(plate(6, 3, 48, 12), "345", 1, 1).fill(plate(9, 5, 42, 8, 1), '0').fill(box(10, 6, 40, 6), '1');
    // The studs cover both ends of the bar. A margin of 15 holds each of them whole, so the
    // stretching leaves their shape alone.
    for (int x : {1, 47})
        a.part(poly({{x + 6, 1}, {x + 12, 9}, {x + 6, 17}, {x, 9}}), gold, 1, 2).part(oval(x + 3, 6, 6, 6, 2), red, 1, 1, false);
    return nine(a.outline(), 15, 6, 15, 6);
}

// Round things lie over the fight: the game draws them half clear.
static Art round(int size, char fill, char edge, char light) {
    Shape inner = oval(3, 3, size - 6, size - 6, 2);
    Art a(size, size);
    a.fill(oval(0, 0, size, size, 2), '0').fill(oval(1, 1, size - 2, size - 2, 2), edge);
    // What is left of the disc minus itself moved 2 down is a crescent along its upper rim.
    return a.fill(inner, fill).fill(inner - slide(inner, 0, 2), light).centre();
}
static Art stick_base() {
    Art a = round(68, '1', '5', '0').fill(oval(16, 16, 36, 36, 2), '2').fill(oval(17, 17, 34, 34, 2), '1');
    return a.put(32, 7, " 77/7777").put(32, 59, "7777/ 77").put(7, 32, " 7/77/77/ 7").put(59, 32, "7/77/77/7");
}

// For headings and keys; all other text comes from the game's font.
static const std::string signs = "ABCDEFGHIJKLMNOPQRSTUVWXYZ.,!?':-%";
// One drawing for each character of signs, in the same order; a new one must go to the same place
// in both. A '/' starts a row, so leading ones push a sign down: the full stop fills rows 5 and 6
// of 0 to 6, and the comma hangs one lower.
static const char* const shapes[] = {" ###/## ##/## ##/#####/## ##/## ##/## ##",
                                     "####/## ##/## ##/####/## ##/## ##/####",
                                     " ####/##/##/##/##/##/ ####",
                                     "####/## ##/## ##/## ##/## ##/## ##/####",
                                     "#####/##/##/####/##/##/#####",
                                     "#####/##/##/####/##/##/##",
                                     " ####/##/##/## ##/## ##/## ##/ ####",
                                     "## ##/## ##/## ##/#####/## ##/## ##/## ##",
                                     "##/##/##/##/##/##/##",
                                     "   ##/   ##/   ##/   ##/   ##/## ##/ ###",
                                     "## ##/## ##/####/###/####/## ##/## ##",
                                     "##/##/##/##/##/##/#####",
                                     "##   ##/### ###/#######/## # ##/## # ##/##   ##/##   ##",
                                     "##  ##/### ##/######/## ###/##  ##/##  ##/##  ##",
                                     " ###/## ##/## ##/## ##/## ##/## ##/ ###",
                                     "####/## ##/## ##/####/##/##/##",
                                     " ###/## ##/## ##/## ##/## ##/## #/ ## #",
                                     "####/## ##/## ##/####/####/## ##/## ##",
                                     " ####/##/##/ ###/   ##/   ##/####",
                                     "######/  ##/  ##/  ##/  ##/  ##/  ##",
                                     "## ##/## ##/## ##/## ##/## ##/## ##/ ###",
                                     "## ##/## ##/## ##/## ##/## ##/ ###/  #",
                                     "##   ##/##   ##/## # ##/## # ##/#######/### ###/##   ##",
                                     "## ##/## ##/ ###/  #/ ###/## ##/## ##",
                                     "##  ##/##  ##/ ####/  ##/  ##/  ##/  ##",
                                     "#####/   ##/  ##/ ##/##/##/#####",
                                     "/////##/##",
                                     "/////##/ #/#",
                                     "##/##/##/##/##//##",
                                     " ###/## ##/   ##/  ##/  ##//  ##",
                                     "##/ #/#",
                                     "//##/##//##/##",
                                     "///####",
                                     "## ##/## ##/   #/  #/ #/## ##/## ##"};
// The place in signs picks the drawing, so letter must be one of them. Small letters and the space
// are not; whoever sets words handles the space on their own.
std::string capital(char letter) { return shapes[signs.find(letter)]; }

static Art glyph(const std::string& shape) {
    int width = 0, row = 0;
    // row starts again at each '/', and width keeps the longest. Both grow by the outline's 2
    // afterwards; 10 rows are for the comma, which needs 8.
    for (char c : shape) row = c == '/' ? 0 : row + 1, width = std::max(width, row);
    return Art(width + 2, 10).fill(rows(1, 1, shape), 'W').outline().mark("pivot", 0, 0);
}

// The order within a call carries meaning. Glints and grass have as many frames as their swing has
// steps, 8 and 6, and adding or dropping one would make the loop jump. Buttons follow Press, and
// tabs, toggles and fields go from false to true.
SPRITES {
    add("title_sky", sky(0), sky(1), sky(2));
    add("title_cloud", cloud(150, 5, 1), cloud(104, 4, 2), cloud(64, 3, 4));
    add("title_hills", hills(256, 30, 11, 4, "wwc", 0), hills(256, 66, 54, 3, "01s", 7));
    add("title_castle", castle());
    add("title_lamplight", lamplight());
    add("title_wanderer", wanderer(0), wanderer(1), wanderer(2), wanderer(3));
    add("title_glints", glints(0), glints(1), glints(2), glints(3), glints(4), glints(5), glints(6), glints(7));
    add("title_grass", grass(0), grass(1), grass(2), grass(3), grass(4), grass(5));
    add("title_moth", moth(true), moth(false));
    add("title_letters", duskward());

    std::vector<Art> letters;  // A to Z, then . , ! ? ' : - %
    for (const char* shape : shapes) letters.push_back(glyph(shape));
    add("letters", letters);

    add("ui_window", window());
    add("ui_panel", panel());
    add("ui_heading", heading());
    for (auto& [name, r] : {std::pair<std::string, Ramp>{"ui_button", "346"}, {"ui_button_gold", gold}, {"ui_button_red", red}})
        add(name, button(r, resting), button(r, pressed), button(r, disabled));
    add("ui_tab", tab(false), tab(true));
    add("ui_track", track());  // under sliders, bars and scrolling lists
    add("ui_fill", filling(red), filling(blue), filling(cyan), filling(gold), filling(green), filling(pale));
    add("ui_knob", knob(pale), knob(gold));
    add("ui_toggle", toggle(false), toggle(true));
    add("ui_field", field(false), field(true));
    add("ui_tooltip", tooltip());
    add("ui_card", card('4', '6', '2'), card('h', 'i', '3'), card('2', '3', '1'));                          // resting, chosen, locked
    add("ui_slot", slot("123"), slot(pale), slot(green), slot(blue), slot(violet), slot(gold), slot(red));  // empty, then by rarity
    add("ui_boss_bar", boss_bar());
    add("ui_round", round(30, '1', '6', '2'), round(30, '5', '8', '6'), round(30, '1', '3', '1'));
    add("ui_round_big", round(52, '1', 'o', '2'), round(52, 'm', 'W', 'n'), round(52, '1', '3', '1'));
    add("ui_stick", stick_base(), round(30, '6', '8', '7'));
}

}  // namespace art
