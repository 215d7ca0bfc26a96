/*
 * Draws the mine: its floor, walls, window, furniture and five foes, and enters them in the atlas.
 * Small functions each build a picture from shapes and return it by value, keeping nothing between
 * calls, and the SPRITES block at the end calls them and names the results. Painting runs from
 * back to front, so the order of calls decides what hides what. A foe is one function that turns a
 * Stance into a picture and another for its remains; add_foe calls them for the idle, run, attack,
 * hurt and dead frames, plain and elite.
 */
#include <tuple>

#include "pack/art/places/places.h"

namespace art {

// Where the embers come from. The rock is warm, and it gets warmer further down.
constexpr Ramp iron = "35A", boulder = "456";

static Art ground(const std::vector<Points>& cracks, const std::string& gravel = "") {
    Art a = Art(16, 16).fill(box(0, 0, 16, 16), 'D');
    for (auto& crack : cracks) a.fill(line(crack), '2');
    return a.put(3, 3, gravel);
}

static Art wall_top(const Shape& hump) { return Art(16, 16).fill(box(0, 0, 16, 16), '2').part(hump, "1DG", 1, 2, false); }

// The string for courses() needs one letter for each of the 32 rows. The three humps are laid
// again every 16 pixels, so a width of 32 gets two sets, at x 0 and x 16, and goes on evenly from
// the narrow tiles beside it.
static Art wall_face(int w = 16, const std::string& ore = "") {
    Art a(w, 32);
    courses(a, "01111111111111111111111111112DD0");
    for (int x = 0; x < w; x += 16)
        for (const Points& hump : {Points{{0, 4}, {6, 3}, {9, 9}, {5, 15}, {0, 14}},
                                   {{11, 8}, {16, 7}, {16, 20}, {9, 17}},
                                   {{2, 18}, {8, 19}, {10, 26}, {1, 27}}})
            a.part(slide(poly(hump), x, 0), "12D", 1, 1, false);
    return a.put(3, 5, ore);
}

// Where a gallery came out of the hill by mistake.
static const Shape mouth = poly({{7, 6}, {25, 6}, {28, 26}, {4, 26}});
// The picture comes in as a copy, because add_window calls this twice: on the framed wall, and on
// an empty canvas for the sky alone. Only the sky and the last dark lines are clipped to the
// mouth. The letters put between them are not, so they have to be placed to fit.
static Art view(Art a) {
    evening(a, mouth, 13);
    a.put(14, 8, "xxxxx")
        .put(10, 11, "xxx")
        .put(4, 22, "            vv   v/ vv      v vvvvvv vvv/vvvvv vvvvvvvvvvvvvvvv/vvvvvvvvvvvvvvvvvvvvvvvv");
    return a.fill(mouth & (line({{20, 26}, {20, 11}}) | line({{24, 26}, {20, 12}, {14, 16}, {14, 18}}) | line({{18, 15}, {22, 15}})), '0');
}
static Art window() {
    Art a = wall_face(32);
    // The hole is larger than the mouth, and view() later fills only the mouth itself, so a dark
    // edge stays between sky and rock.
    a.fill(grow(mouth), '0').part(poly({{4, 5}, {8, 5}, {5, 27}, {1, 27}}), wood, 1, 1);
    a.part(poly({{24, 5}, {28, 5}, {31, 27}, {27, 27}}), wood, 1, 1);
    return a.part(box(2, 2, 28, 5), wood, 1, 1).put(5, 4, "D                   D");
}

// A whole tree, to hold one piece of the roof.
static Art column() {
    Art a = pillar(38, "FEFEEEFEEEDEEDDD", boulder, "EFI");
    a.fill(ring(7, 3, 10, 6), 'E').put(10, 5, "EEEE").fill(line({{9, 12}, {9, 20}}) | line({{14, 15}, {14, 25}}), 'D');
    return a.part(box(3, 13, 18, 3), steel, 0, 1)
        .part(box(3, 22, 18, 3), steel, 0, 1)
        .put(6, 14, "A    A    A")
        .put(6, 23, "A    A    A")
        .outline();
}

static Art block() {
    Art a(28, 25);
    a.part(poly({{2, 10}, {7, 3}, {17, 1}, {25, 6}, {27, 16}, {24, 24}, {4, 24}, {1, 18}}), boulder, 1, 4);
    a.part(poly({{3, 10}, {8, 4}, {17, 2}, {24, 6}, {17, 11}, {7, 13}}), "567", 1, 1, false);
    for (const Points& ore : {Points{{9, 15}, {13, 13}, {15, 18}, {11, 21}}, {{18, 13}, {22, 11}, {22, 16}}, {{14, 5}, {18, 4}, {17, 8}}})
        a.part(poly(ore), gold, 1, 1);
    return a.outline();
}

static Art heap() {
    Art a(47, 24);
    a.part(box(32, 2, 2, 14), wood, 0, 1).part(rows(25, 2, "  #######/ ###########/###       ##/#          ##/#           #"), steel, 0, 1);
    for (auto [x, y, size] :
         {std::tuple{1, 14, 9}, {35, 13, 10}, {9, 8, 11}, {27, 9, 11}, {17, 5, 12}, {6, 14, 10}, {22, 12, 11}, {14, 13, 10}, {31, 15, 8}})
        a.part(oval(x, y, size, size - 1, 2.6), coal, 1, 2);
    for (auto [x, y] : {std::pair{11, 14}, {20, 10}, {25, 17}, {33, 18}, {17, 20}}) a.put(x, y, "ee/ih");
    return a.outline();
}

static Art ore_box() {
    Art a(22, 24);
    // The middle lump comes last to overlap the other two, and the remainder makes it taller: 3
    // and 12 leave 0 and peak at row 4, while 8 leaves 2 and peaks at row 2. All stand on row 9,
    // where the box begins.
    for (int x : {3, 12, 8}) a.part(poly({{x, 9}, {x + 2, 4 - x % 3}, {x + 6, 3}, {x + 8, 9}}), gold, 1, 1);
    a.part(box(1, 9, 20, 14), wood, 0, 2).fill(box(1, 13, 20, 1) | box(1, 18, 20, 1), 'D');
    for (int x : {1, 18}) a.part(box(x, 8, 3, 15), steel, 1, 1);
    return a.part(box(1, 8, 20, 2), steel, 0, 1)
        .part(poly({{11, 11}, {15, 19}, {7, 19}}), red, 1, 1)
        .put(10, 14, "ii/ii//ii")
        .rim()
        .outline();
}

// Coffee for the early shift, a hundred years old.
static Art pot() {
    Art a(20, 18);
    a.part(poly({{12, 8}, {17, 4}, {18, 6}, {13, 14}}), blue, 0, 1).part(oval(1, 6, 8, 9, 2) - oval(3, 8, 5, 5, 2), blue, 0, 1);
    a.part(poly({{6, 4}, {13, 4}, {15, 17}, {4, 17}}), blue, 1, 2).part(box(6, 3, 8, 2), steel, 0, 1).part(box(9, 1, 2, 2), gold, 0, 0);
    return a.put(6, 9, " r   r/   r/ r/   r").rim().outline();
}

static Art brazier(int flame) {
    Art a(20, 33);
    a.part(line({{5, 20}, {3, 30}}, 2) | line({{13, 20}, {15, 30}}, 2) | box(9, 21, 2, 8), grate, 0, 1);
    // One outline for each value of flame, which must therefore be 0 or 1. Both end at row 15, and
    // the bowl painted later starts at row 14 and hides that straight edge.
    const Points tongues[] = {{{3, 15}, {3, 8}, {6, 10}, {8, 2}, {13, 10}, {16, 6}, {16, 15}},
                              {{3, 15}, {5, 9}, {8, 11}, {12, 1}, {14, 9}, {17, 10}, {16, 15}}};
    a.part(poly(tongues[flame]), low_fire, 0, 1);
    a.fill(oval(5, 9 - flame, 10, 9, 2), 'e').fill(oval(7, 10, 6, 6, 2), 'f');
    a.part(poly({{1, 14}, {19, 14}, {15, 22}, {5, 22}}), grate, 1, 2).put(4, 16, "dd ee ee dd/ d  dd  d").fill(box(1, 14, 18, 1), 'A');
    return a.outline();
}

static Art rails(bool down) {
    Art a(16, 16);
    // Swaps the axes, so that one description serves both directions: at(1, 0, 5, 16) is a board
    // standing in columns 1 to 5 or, with down set, lying in rows 1 to 5. Boards start at 1 and 9,
    // eight apart, which keeps them evenly spaced from one 16 pixel tile to the next.
    auto at = [=](int x, int y, int w, int h) { return down ? box(y, x, h, w) : box(x, y, w, h); };
    for (int x : {1, 9}) a.fill(at(x, 0, 5, 16), '2').fill(at(x, 0, 5, 1), 'D');
    for (int y : {2, 11}) a.fill(at(0, y, 16, 1), 'A').fill(at(0, y + 1, 16, 1), '4').fill(at(0, y + 2, 16, 1), '1');
    return a;
}

// What runs below shows through. It needs no light: draw it above.
static Art seam(const std::vector<Points>& cracks) {
    Art a(52, 26);
    // All dark borders come before any glow. Done crack by crack, the border of a branch would cut
    // through the glow of the crack it springs from.
    for (auto& crack : cracks) a.fill(grow(line(crack, 2)), '1');
    for (auto& crack : cracks) a.fill(line(crack, 2), 'a').fill(line(crack), 'd');
    // Only the first crack gets hotter towards its middle, by dropping one point at each end, then
    // two. Of seven points, the second to the sixth are brightened, then the third to the fifth
    // once more. So the list must not be empty, and its first crack needs at least four points for
    // the iterator ranges to be valid; with fewer than six the innermost stretch draws nothing.
    const Points& main = cracks[0];
    a.fill(line({main.begin() + 1, main.end() - 1}, 2), 'd').fill(line({main.begin() + 1, main.end() - 1}), 'e');
    return a.fill(line({main.begin() + 2, main.end() - 2}, 2), 'e');
}

static Art seal() {
    Medallion m(96, {46, 44, 32}, '2');
    const Shape pick = line({{32, 45}, {58, 21}}, 3) | line({{48, 15}, {57, 19}, {64, 26}, {66, 33}}, 3);
    return m.art.fill(m.around(12, {{32, -4}, {39, -3}, {39, 3}, {32, 4}}), '2').fill(pick | mirror(pick, 96), '2');
}

// Horns of living ember make an elite of the mine.
static Art& horns(Art& a, int x, int y, int gap) {
    // The second horn is reflected about column x and then moved by gap, so gap is the distance
    // between the two: the canary passes 11 and 16 and gets horns at 11 and 27.
    const Shape horn = poly({{x, y + 7}, {x - 2, y}, {x + 4, y + 5}});
    return a.part(horn | slide(mirror(horn, 2 * x + 1), gap, 0), molten, 0, 1);
}

// It runs late, and it runs over whoever stands on the rails.
static Art& wheel(Art& a, int x, int y, int beat) {
    a.part(oval(x, y, 9, 9, 2), gold, 1, 1).fill(oval(x + 2, y + 2, 5, 5, 2), 'D');
    return a.put(x + 2, y + 2, beat % 2 ? "  i/  i/iiiii/  i/  i" : "i   i/ i i/  i/ i i/i   i");
}
static Art cart(Stance s) {
    Art a(42, 37);
    // Only the body follows bob. The wheels stay at row 26, so the cart jolts on them while they
    // keep to the rails.
    const int y = 12 + s.bob, rush = s.mood == striking ? 3 : 0;
    a.part(poly({{11, y}, {12, y - 7}, {16, y - 3}, {20, y - 10 + s.beat % 2 * 2}, {24, y - 3}, {29, y - 6 - s.beat % 2 * 2}, {31, y}}),
           heat, 0, 1);
    for (auto [x, high] : {std::pair{7, 3}, {14, 5}, {22, 4}, {28, 3}}) a.part(oval(x, y - high, 9, 8, 2.4), coal, 1, 2);
    a.part(poly({{5 - rush, y + 1}, {37, y + 1}, {34 + rush, y + 16}, {9, y + 16}}), s.elite ? violet : steel, 1, 3);
    a.part(box(4 - rush, y, 34 + rush, 3), gold, 1, 1);
    // The jaw opens upwards. The lower teeth stay at y + 13 and the upper ones move with rush from
    // y + 10 to y + 7, so the gap between them grows from one row to four.
    a.fill(poly({{13, y + 10 - rush}, {33, y + 10 - rush}, {32, y + 15}, {14, y + 15}}), 'a');
    a.put(13, y + 10 - rush, "WW WW WW WW WW WW/ I  I  I  I  I  I").put(14, y + 13, "  I  I  I  I  I/ WW WW WW WW WW");
    // A mood without a face of its own falls through to the calm one. wince() needs a width of at
    // least 8, as it builds a string of w - 8 spaces.
    if (s.mood == hurt)
        a.put(14, y + 4, wince(16));
    else if (rush)
        a.put(14, y + 3, "000          000/  000      000/   00      00");
    else
        a.put(14, y + 3, "00            00/0000        0000/iib000    000bii/ iii        iii");
    wheel(wheel(a, 9, 26, s.beat), 25, 26, s.beat);
    if (rush) a.put(2, 31, " i  i/i ee/  i e  i");
    if (s.elite) horns(a, 9, y - 7, 23);
    return a.rim().outline();
}
static Art cart_dead(bool elite) {
    Art a(43, 27);
    for (auto [x, y] : {std::pair{1, 18}, {30, 17}, {34, 18}}) a.part(oval(x, y, 8, 7, 2.4), coal, 1, 2).put(x + 3, y + 2, "e");
    a.part(poly({{7, 6}, {30, 3}, {34, 22}, {9, 24}}), elite ? violet : steel, 1, 3)
        .part(poly({{28, 2}, {32, 2}, {37, 22}, {33, 23}}), gold, 1, 1);
    return wheel(wheel(a, 4, 2, 0), 3, 14, 1).put(16, 9, crosses(3)).put(16, 16, "000000000000/W W W W W W").rim().outline();
}

// Sent ahead to look for bad air. It found some, and kept it.
static Art canary(Stance s) {
    Art a(38, 31);
    const Ramp feather = s.elite ? red : gold;
    // Wings are up at flap 0, nearly level at 1 and 3, and down at 2. A positive bob counts as
    // down, which is how the second idle frame differs from the first although both have beat 0.
    const int flap = s.bob > 0 ? 2 : s.beat, y = 9 + flap % 2, up = flap == 0 ? -8 : flap == 2 ? 9 : 1;
    // The two points at column 13 stay fixed to the body, and only the outer ones swing. The
    // reflection is taken over the canvas width, so the body has to stay centred in its 38
    // columns: it spans 10 to 27.
    both(a, poly({{13, y + 5}, {5, y + 3 + up}, {3, y + 7 + up}, {6, y + 11 + up * .6}, {13, y + 13}}), feather);
    a.part(poly({{16, y + 14}, {22, y + 14}, {23, y + 20}, {19, y + 18}, {15, y + 20}}), feather, 0, 1);
    a.part(oval(10, y, 18, 17, 2.2), feather, 0, 2).part(oval(14, y + 9, 10, 7, 2), "hiW", 0, 0, false);
    a.part(oval(10, y - 5, 18, 10, 2.4) & box(0, 0, 38, y + 2), steel, 1, 1).part(box(9, y + 1, 20, 2), steel, 1, 0);
    a.part(oval(16, y - 5, 6, 6, 2), "hiW", 0, 1);
    a.put(12, y + 4, s.mood == hurt ? wince(14) : "000        000/00000    00000/ 0b0      0b0");
    a.part(poly({{15, y + 7}, {23, y + 7}, {19, y + 13}}), ember, 1, 1);
    if (s.mood == striking) a.fill(poly({{16, y + 9}, {22, y + 9}, {19, y + 13}}), '0').put(18, y + 9, "WW");
    if (s.elite) horns(a, 11, y - 7, 16);
    return a.rim().outline();
}
static Art canary_dead(bool elite) {
    Art a(33, 21);
    const Ramp feather = elite ? red : gold;
    a.part(box(11, 2, 2, 6) | box(17, 2, 2, 6), ember, 0, 0).part(poly({{10, 9}, {2, 13}, {4, 18}, {11, 17}}), feather, 1, 2);
    a.part(oval(7, 6, 17, 14, 2.3), feather, 1, 2);
    return a.part(oval(23, 12, 9, 8, 2.4), steel, 1, 1).put(16, 10, "0 0/ 0/0 0").put(12, 13, "ee/eee/ee").rim().outline();
}

// All the breath that the mine has left.
static Art bellows(Stance s) {
    Art a(36, 42);
    const Ramp hide = s.elite ? red : green;
    // The distance from fold to fold. Hurt must be asked before bob, as the hurt frame comes with
    // a bob of 1 and would otherwise look like plain breathing.
    const int full = s.mood == striking ? 3 : s.mood == hurt ? 4 : s.beat % 2 || s.bob > 0 ? 6 : 7;
    // Pressed flatter, it gets wider, and its foot stays put. At full 7 the top is at row 14 and
    // the folds are 26 wide; at 3 the top is at 26 and they are 34 wide. The lowest fold ends at
    // 38 either way: 35 - 3 * full + 2 * full + full + 3.
    const int wide = 7 - full, top = 35 - full * 3, y = top + full / 2 + 1;
    boots(a, 11, 37, s.feet, wood, 7);
    // From the bottom up, since each fold is three rows taller than its distance to the next, and
    // the upper one lies over the lower.
    for (int i : {2, 1, 0}) a.part(oval(5 - wide, top + i * full, 26 + wide * 2, full + 3, 2.6), hide, 1, 1);
    a.part(box(16, top - 8, 4, 6), wood, 0, 1).part(oval(10, top - 11, 16, 5, 2.6), wood, 1, 1);
    for (int plate : {top - 3, 34}) a.part(box(6, plate, 24, 4), gold, 1, 1);
    a.put(9, y, s.mood == hurt ? wince(18) : "000            000/00000      00000/  iW0      0Wi");
    a.part(oval(13, y + 3, 10, 9, 2.2), steel, 1, 1).fill(oval(15, y + 5, 6, 5, 2), s.mood == striking ? 'i' : '0');
    if (s.mood == striking) a.fill(oval(16, y + 6, 4, 3, 2), 'W').put(8, y + 11, "i   e          e   i/  e    i  i    e");
    if (s.elite) horns(a, 8, top - 9, 19);
    return a.rim().outline();
}
static Art bellows_dead(bool elite) {
    Art a(37, 18);
    a.part(oval(2, 8, 32, 8, 2.6), elite ? red : green, 1, 1).part(box(5, 13, 26, 4), gold, 1, 1);
    a.part(poly({{6, 8}, {27, 3}, {29, 7}, {7, 11}}), gold, 1, 1);
    return a.part(oval(29, 9, 7, 7, 2), steel, 1, 1).put(12, 10, "0 0   0 0/ 0     0/0 0   0 0").rim().outline();
}

// It never saw the sun, but it has heard enough about it.
static Art mole(Stance s) {
    Art a(46, 37);
    const int y = 9 + s.bob, x = s.mood == striking ? 13 : 15, gun = y + 15;
    boots(a, 9, 32, s.feet, skin, 7);
    a.part(oval(4, y + 3, 23, 21, 2.3), s.elite ? green : blue, 1, 3).part(oval(18, y + 7, 10, 8, 2.2), skin, 1, 1);
    a.part(oval(25, y + 7, 5, 5, 2), pink, 1, 1);
    a.part(oval(6, y - 4, 19, 14, 2.3) & box(0, 0, 46, y + 4), gold, 1, 1).part(box(4, y + 3, 24, 2), gold, 1, 1);
    a.part(oval(19, y - 3, 7, 7, 2), molten, 1, 1);
    a.put(13, y + 6, s.mood == hurt ? "0 0/ 0/0 0" : "000/ 0000/  iW0");
    a.part(box(x, gun, 18, 7), steel, 1, 2).part(box(x + 3, gun - 1, 3, 9) | box(x + 12, gun - 1, 3, 9), gold, 1, 1);
    a.part(poly({{x + 17, gun - 1}, {x + 24, gun - 3}, {x + 24, gun + 10}, {x + 17, gun + 8}}), gold, 1, 2);
    a.fill(oval(x + 21, gun - 1, 4, 9, 2), s.mood == striking ? 'W' : 'd');
    a.part(oval(x - 2, gun + 2, 7, 6, 2.2), skin, 1, 1).put(x - 1, gun + 6, "I I I");
    if (s.mood == striking) a.put(x + 25, gun - 1, "i  i/ ii/WWWi/WWWWi/WWWWi/WWWi/ ii/i  i");
    if (s.elite) horns(a, 7, y - 7, 14);
    // The body takes columns 4 to 26, while gun and flash need a canvas of 46. The pivot is
    // therefore set under the body and not at the middle, 23.
    return a.rim().outline().mark("pivot", 16, 37);
}
static Art mole_dead(bool elite) {
    Art a(41, 21);
    a.part(oval(3, 5, 25, 15, 2.3), elite ? green : blue, 1, 3)
        .part(oval(21, 10, 10, 8, 2.2), skin, 1, 1)
        .part(oval(28, 11, 5, 5, 2), pink, 1, 1);
    a.part(oval(30, 3, 9, 8, 2.2), gold, 1, 1).part(oval(33, 4, 4, 5, 2), grate, 0, 0).put(16, 9, "0 0/ 0/0 0").put(6, 18, "I I I").rim();
    return a.outline();
}

// A lump of coal that never got its turn in the fire. It has waited long enough.
static Art clinker(Stance s) {
    Art a(36, 35);
    const Ramp fire = s.elite ? cyan : ember;
    // Beats 0 to 3 hop by 0, 2, 4 and 2, and the run's bob of -1 on odd beats adds to that, so y
    // goes 11, 8, 7, 8.
    const int hop = s.beat ? s.beat == 2 ? 4 : 2 : 0, fat = s.mood == striking ? 2 : 0, y = 11 - hop + s.bob - fat;
    if (!hop) boots(a, 11, 30, s.feet, coal, 6);
    const Shape lump = slide(poly({{12, 3}, {18, 0}, {25, 4}, {29, 12}, {26, 20}, {10, 20}, {7, 11}}), 0, y),
                body = fat ? grow(grow(lump)) : lump;
    a.part(body, fire, 1, 2).fill(body & oval(11 - fat, y + 7, 14 + fat * 2, 12, 2), fat ? 'W' : fire.hi);
    // The crust is cut to a slightly grown body, so it may stand out a little but cannot hang
    // free. The plates leave gaps through which the fire painted before them shows.
    for (const Points& crust : {Points{{11, 2}, {18, -2}, {19, 5}, {14, 8}, {7, 7}},
                                {{20, -2}, {27, 3}, {30, 8}, {21, 6}},
                                {{2, 10}, {8, 10}, {10, 15}, {8, 19}, {2, 19}},
                                {{27, 12}, {35, 9}, {34, 19}, {27, 18}},
                                {{13, 18}, {19, 17}, {22, 24}, {12, 24}}})
        a.part(slide(poly(crust), 0, y) & grow(body), coal, 1, 1);
    a.put(11, y + 8, s.mood == hurt ? wince(14) : "00          00/0000      0000/00W00    00W00/ 000      000");
    a.put(13, y + 14, fat ? "0000000000/0a0a00a0a0/ 00000000" : "0  0  0  0/0000000000/ 0  0  0");
    if (s.elite) horns(a, 11, y - 5, 13);
    return a.rim().outline();
}
static Art clinker_dead(bool elite) {
    Art a(32, 15);
    for (auto [x, y, w] : {std::tuple{1, 7, 9}, {22, 8, 8}, {6, 3, 11}, {15, 5, 10}}) a.part(oval(x, y, w, w * .8, 2.8), coal, 1, 2);
    a.put(6, 10, elite ? "mn        nm/ m" : "de        ed/ d")
        .put(9, 5, elite ? "n n  n n/ n    n/n n  n n" : "e e  e e/ e    e/e e  e e");
    return a.rim().outline();
}

// In each seam the branches start on a point of the first crack, such as {17, 9}, so that the glow
// joins up. That first crack has seven points, enough for seam() to drop two at each end and still
// have a stretch left.
SPRITES {
    add("mine_floor", ground({}), ground({{{2, 5}, {6, 6}, {8, 10}, {13, 12}}}), ground({}, "  2/ 2G2/  2////       2"),
        ground({{{9, 2}, {7, 6}, {10, 9}}}, "///////2"), ground({{{3, 12}, {7, 10}, {9, 5}, {14, 3}}}),
        ground({}, "//     2/    2G2/     22"));
    add("mine_wall_top", wall_top(poly({{2, 1}, {12, 0}, {16, 6}, {13, 15}, {4, 14}, {0, 8}})),
        wall_top(poly({{0, 2}, {8, 1}, {9, 8}, {4, 13}, {0, 10}}) | poly({{10, 6}, {15, 5}, {14, 13}, {8, 14}})),
        wall_top(poly({{4, 3}, {14, 4}, {12, 11}, {3, 12}})));
    add("mine_wall_face", wall_face(), wall_face(16, "ee/ hi"), wall_face(16, "////////////e/he"));
    add_window("mine", window(), view);
    add("mine_column", column());
    add("mine_block", block());
    add("mine_obstacle", heap());
    add("mine_crate", ore_box());
    add("mine_pot", pot());
    add("mine_lamp", brazier(0), brazier(1));
    add("mine_rails", rails(false), rails(true));
    add("mine_seam",
        seam({{{3, 8}, {11, 11}, {17, 9}, {25, 15}, {32, 13}, {40, 18}, {48, 17}},
              {{17, 9}, {22, 4}, {29, 3}},
              {{25, 15}, {20, 20}, {13, 21}}}),
        seam({{{4, 18}, {10, 13}, {18, 14}, {24, 9}, {33, 11}, {39, 6}, {47, 7}},
              {{18, 14}, {23, 20}, {31, 21}},
              {{33, 11}, {38, 15}, {44, 14}}}));
    add("mine_floor_seal", seal());

    add_foe("cart", cart, cart_dead);
    add_foe("canary", canary, canary_dead);
    add_foe("bellows", bellows, bellows_dead);
    add_foe("mole", mole, mole_dead);
    add_foe("clinker", clinker, clinker_dead);
}

}  // namespace art
