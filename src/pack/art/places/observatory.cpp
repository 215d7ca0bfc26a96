/*
 * Draws the observatory: floor, walls, a round window, furniture, a turning orrery and five foes.
 * Pictures are built back to front from shapes and letters, and the SPRITES block names them for
 * the atlas. The foes read only their Stance: mood picks the face and the pose of a strike, bob
 * and beat move the parts, and elite changes the ramps and adds a halo. Each halo is placed
 * relative to the body and goes on before rim() and outline(), so that these take it in as well.
 */
#include <tuple>

#include "pack/art/places/places.h"

namespace art {

// Whoever built it measured the night until it stopped moving.
constexpr Ramp marble = "56B", white = "78C";

// Eight-sided slabs, with a darker stone where four of them meet.
static Art ground(const std::string& vein = "", char inlay = '4') {
    Art a = paving({{0, 0, 16, 16}}, "45A");
    // The corner stones are diamonds around -1 and 15, which are the same spot on a floor that
    // repeats every 16 pixels. One tile shows columns 12 to 15 of a diamond and the next one its
    // columns 0 to 2, and together they make a stone seven pixels wide.
    for (int x : {-1, 15})
        for (int y : {-1, 15}) a.fill(Shape{[=](int px, int py) { return std::abs(px - x) + std::abs(py - y) <= 3; }}, inlay);
    return a.put(3, 3, vein);
}

static Art wall_face(int w = 16, const std::string& detail = "") {
    Art a(w, 32);
    courses(a, "01g3333333333333333333333333B650");
    for (int x = 0; x < w; x += 16) a.part(box(x + 2, 5, 12, 19), "234", 1, 1, false).put(x + 7, 6, "55/44");
    return a.put(4, 8, detail);
}

static const Shape rose = oval(3, 2, 26, 26, 2);
// Sky first, then clouds and hills, and the dark bars last, as they stand in front of all of it.
// The bars are clipped to the rose to keep them off the frame; the letters are not, so their
// places have to fit the round glass.
static Art view(Art a) {
    evening(a, rose, 16);
    a.put(8, 5, "   W     8/ 8      W/      8").put(11, 11, "xxxx").put(18, 14, "xxx");
    a.put(7, 23, "v v  v v  v  vv v v/vvvvvvvvvvvvvvvvvvv/ vvvvvvvvvvvvvvvv");
    return a.fill(rose & (line({{16, 2}, {16, 28}}) | line({{3, 15}, {29, 15}}) | ring(10, 9, 13, 13)), '0');
}
static Art window() {
    Art a = wall_face(32);
    // The same circle grown three times in gold and once in black: what remains between the two is
    // the gold hoop, and view() leaves the black edge standing around the sky.
    return a.part(grow(grow(grow(rose))), gold, 1, 1).fill(grow(rose), '0');
}

static Art column() {
    return pillar(38, "8B67B6676556B554", marble, white)
        .part(box(3, 24, 18, 2), old_brass, 0, 1)
        .part(box(3, 9, 18, 2), old_brass, 0, 1)
        .outline();
}

// A table of the hours, for as long as those were worth a table.
static Art block() {
    Art a(26, 27);
    slab(a, 1, 1, 24, 25, 13, marble, white).fill(ring(4, 2, 18, 11), 'E').fill(line({{12, 10}, {12, 7}, {17, 4}}), 'g');
    a.put(8, 5, "A").put(17, 8, "A").put(12, 3, "A");
    return a.part(box(2, 23, 22, 3), white, 0, 1).put(11, 16, "  i/ ihi/ihWhi/ ihi/  i").outline();
}

static Art balustrade() {
    Art a(46, 22);
    // Five posts, from x 4 to x 36. Each is 6 wide, so the last ends at column 41 and leaves four
    // columns free on the right, as on the left. Base and rail follow and cover their ends.
    for (int x = 4; x < 40; x += 8) a.part(oval(x, 7, 6, 11, 2.2), marble, 1, 2);
    a.part(box(1, 17, 44, 4), marble, 1, 1).part(box(1, 1, 44, 7), white, 1, 1).fill(box(1, 6, 44, 2), '6');
    return a.outline();
}

static Art charts() {
    Art a(22, 27);
    // The rolls are painted whole and the crate over them from row 13 down, so y alone decides how
    // far one sticks out: at 3, 1 and 5 they show 10, 12 and 8 rows.
    for (auto [x, y, ribbon] : {std::tuple{4, 3, red}, {13, 1, blue}, {9, 5, old_brass}})
        a.part(box(x, y, 5, 14), "7IW", 0, 1).put(x + 1, y, "707").part(box(x, y + 3, 5, 2), ribbon, 0, 1);
    a.part(box(1, 13, 20, 13), wood, 0, 2).fill(box(1, 13, 20, 1), 'F').fill(box(1, 19, 20, 1), 'D');
    for (int x : {1, 18}) a.part(box(x, 13, 3, 3) | box(x, 23, 3, 3), old_brass, 0, 1);
    return a.put(9, 16, " i/iWi/ i").rim().outline();
}

static Art vase() {
    Art a(14, 21);
    a.ball(oval(1, 7, 12, 13, 2.2), steel, 1, 1.4).part(box(5, 2, 4, 7), steel, 0, 1).part(box(3, 1, 8, 2), steel, 1, 0);
    return a.put(1, 10, "qqqqqqqqqqqq//  q  q  q//qqqqqqqqqqqq").rim().outline();
}

// They caught one, to have something to compare with.
static Art lamp(int glow) {
    Art a(20, 34);
    a.part(box(9, 16, 2, 14), old_brass, 0, 1).part(oval(5, 28, 10, 5, 2.2), old_brass, 1, 1).part(oval(7, 21, 6, 4, 2), old_brass, 1, 1);
    a.part(ring(2, 1, 16, 17, 2), old_brass, 1, 1);
    // Half the width of the star. Its middle at 10, 9.5 is that of the brass ring too, whose
    // inside reaches 7 columns to either side, so a radius of 5 or 6 stays clear of it.
    const double r = 5 + glow;
    a.fill(poly({{10, 9.5 - r}, {11.5, 8}, {10 + r, 9.5}, {11.5, 11}, {10, 9.5 + r}, {8.5, 11}, {10 - r, 9.5}, {8.5, 8}}), 'r');
    a.fill(oval(7, 6.5, 6, 6, 2), 'C');
    return a.outline();
}

static Art orrery(int turn) {
    Art a(46, 47);
    a.part(box(21, 25, 4, 17), old_brass, 0, 2)
        .part(oval(13, 39, 20, 7, 2.2), old_brass, 1, 2)
        .part(oval(18, 33, 10, 5, 2), old_brass, 1, 1);
    a.part(ring(2, 13, 42, 17, 2), old_brass, 1, 1)
        .part(ring(9, 3, 28, 36, 2), old_brass, 1, 1)
        .ball(oval(16, 14, 14, 14, 2), low_fire, 1.4, 1);
    for (int k = 0; Ramp r : {Ramp("2mn"), Ramp("2vw"), Ramp("2jk")}) {
        // The planets stand 120 degrees apart, and each turn moves them by 30. Turns 0 to 3 are
        // enough, since a fourth would bring them back to the same three places. For k 0 and turn
        // 0 the angle is 0, which puts the first planet at 37, 18. The path is 18 wide and 7 high
        // each way, as it is seen at a slant.
        const double way = (k++ * 4 + turn) * pi / 6;
        a.ball(oval(19 + 18 * std::cos(way), 18 + 7 * std::sin(way), 7, 7, 2), r, 1.4, 1);
    }
    return a.outline();
}

// The sky of the last night, as long as anybody may need it.
static Art seal() {
    Medallion m(136, {66, 64, 46, 24}, 'A');
    // A reference into the medallion, so everything below is drawn on its canvas. Returning it by
    // value copies the picture out before m is gone.
    Art& a = m.art.fill(m.around(24, {{58, -.6}, {64, -.6}, {64, .6}, {58, .6}}), 'A');
    // These points are plain canvas positions and are not flattened the way around() does it.
    // Naming {94, 32} twice closes a triangle. Lines go before stars within a figure, and a point
    // shared by two figures, such as {40, 30}, gets its star again after the second line.
    for (const Points& figure : {Points{{30, 40}, {40, 30}, {52, 34}, {60, 24}},
                                 {{40, 30}, {38, 20}},
                                 {{84, 22}, {94, 32}, {106, 34}, {98, 44}, {94, 32}},
                                 {{48, 62}, {60, 70}, {74, 64}, {86, 72}, {98, 62}},
                                 {{60, 70}, {58, 80}}}) {
        a.fill(line(figure), 'A');
        for (auto [x, y] : figure) a.put(x - 1, y - 1, " B/BCB/ B");
    }
    return a;
}

// Elites of the observatory have been given a few stars to keep.
static Art& halo(Art& a, int x, int y, int w) {
    // The top two rows are repainted as the far side of the hoop. An odd w puts the middle star
    // right in the centre: for x 9 and w 15 the hoop spans 9 to 23, and the star starts at 15, so
    // its middle is at 16.
    const Shape hoop = ring(x, y, w, 6);
    a.fill(hoop, 'h').fill(hoop & box(0, y, a.w, 2), 'g');
    for (auto [at, low] : {std::pair{x - 1, 1}, {x + w / 2 - 1, 4}, {x + w - 2, 1}}) a.put(at, y + low, " i/iWi/ i");
    return a;
}

// Comes by every hundred years. This time it stayed.
static Art comet(Stance s) {
    Art a(46, 35);
    const Ramp ice = s.elite ? cyan : pink;
    const int y = 12 + s.bob, wave = s.beat % 2 * 2, rush = s.mood == striking ? 4 : 0;
    // A strike moves two tips to the left or right: the upper one goes from 9 to 5 and gets
    // longer, the lower one from 5 to 9 and gets shorter.
    const Points tail = {{33, 1},  {17, wave - 1}, {9 - rush, wave * 2 - 3}, {13, 4}, {4, wave + 6}, {12, 10}, {5 + rush, 17 - wave},
                         {18, 15}, {33, 18}};
    // The outer tail leaves out the brightest letter of the ice, so that the inner tail, in the
    // full ramp, stands out against it. The head comes last and hides where both begin.
    a.part(slide(poly(tail), 0, y), {'s', ice.lo, ice.mid}, 1, 1);
    a.part(poly({{33, y + 3}, {19, y + 4 + wave / 2}, {14 - rush, y + 7 + wave}, {20, y + 12}, {33, y + 16}}), ice, 1, 0, false);
    a.part(poly({{23, y + 4}, {29, y - 1}, {37, y}, {44, y + 6}, {44, y + 14}, {38, y + 19}, {30, y + 20}, {23, y + 15}}), violet, 1, 4);
    a.put(28, y + 2, "uu/u").put(40, y + 14, "s/ss").put(24, y + 13, "s");
    a.put(26, y + 5, s.mood == hurt ? wince(16) : "iii        iii/iWWii    iiWWi/ iWWWi  iWWWi/  iiii  iiii");
    a.put(28, y + 12, rush ? " iiiiiiiiii/iWWWWWWWWWWi/ iWWWWWWWWi/  iiiiiiii" : "i  i  i  i  i/iiiiiiiiiiii/ i  i  i  i");
    if (s.elite) halo(a, 25, y - 8, 17);
    return a.rim().outline().mark("pivot", 32, 35);
}
static Art comet_dead(bool elite) {
    Art a(34, 20);
    const Ramp ice = elite ? cyan : pink;
    a.part(poly({{2, 13}, {6, 10}, {10, 16}, {5, 18}}), ice, 1, 1).part(poly({{27, 14}, {31, 12}, {32, 17}, {28, 18}}), ice, 1, 1);
    a.part(poly({{8, 6}, {14, 2}, {22, 2}, {27, 8}, {26, 15}, {21, 19}, {12, 19}, {7, 13}}), violet, 1, 3).put(12, 8, crosses(3));
    return a.put(19, 2, "0/ 0/0/ 0").rim().outline();
}

// Woken in the middle of a very long night.
static Art crescent(Stance s) {
    Art a(36, 43);
    const Ramp light = s.elite ? pink : "hiW", cap = s.elite ? violet : blue;
    // In the run, odd beats come with a bob of -1, and the two cancel out: y is 14 in all four
    // frames and only the back of the cap moves. The second idle frame has a bob of 1 and beat 0,
    // so there the whole figure sinks.
    const int y = 14 + s.bob + s.beat % 2;
    a.part((oval(4, y - 1, 25, 27, 2) - oval(15, y + 1, 20, 18, 2)) | poly({{16, y + 9}, {22, y + 12}, {16, y + 14}}), light, 1, 2);
    a.part(poly({{8, y + 4}, {21, y - 1}, {18, y - 6}, {10, y - 7}, {3, y - 2 + s.beat % 2}, {2, y + 8}, {5, y + 9}}), cap, 1, 2);
    a.part(line({{8, y + 4}, {21, y - 1}}, 3), white, 1, 1).part(oval(1, y + 7, 6, 6, 2), gold, 1, 1);
    a.put(10, y + 8, s.mood == hurt ? "0 0/ 00/0 0" : "000/00000/ 0W0/ 000")
        .put(12, y + 17, s.mood == striking ? " 00/0xx0/0xx0/ 00" : "   00/000");
    if (s.mood == striking) a.put(20, y + 15, "  x/ xWx/xWWWx/ xWx/  x");
    if (s.elite) halo(a, 7, y - 13, 13);
    return a.rim().outline();
}
static Art crescent_dead(bool elite) {
    Art a(36, 18);
    // The same two ovals as in a standing moon, but shifted up and cut off above row 4, which
    // leaves only the lower bow, lying on its back.
    a.part((oval(4, -8, 27, 24, 2) - oval(6, -12, 22, 20, 2)) & box(0, 4, 36, 13), elite ? pink : "hiW", 1, 2);
    a.part(poly({{25, 3}, {33, 4}, {34, 12}, {29, 9}}), elite ? violet : blue, 1, 1).part(oval(29, 11, 5, 5, 2), gold, 1, 1);
    return a.put(13, 11, crosses(2)).rim().outline();
}

// The world as it was believed to be. It does not take corrections.
static Art globe(Stance s) {
    Art a(34, 47);
    const Ramp sea = s.elite ? red : cyan, land = s.elite ? gold : green;
    const int y = 14 + s.bob, gape = s.mood == striking ? 3 : 0;
    boots(a, 10, 42, s.feet, gold, 7);
    a.part(box(15, 33, 4, 6), gold, 0, 1).part(oval(8, 36, 18, 6, 2.3), gold, 1, 2);
    const Shape ball = oval(6, y, 22, 22, 2), north = ball & box(0, y, 34, 12), south = ball & box(0, y + 12, 34, 12);
    const Shape lands =
        slide(poly({{5, 1}, {15, -1}, {18, 2}, {16, 5}, {12, 5}, {10, 9}, {4, 11}}) | poly({{22, 3}, {29, 5}, {29, 11}, {25, 9}}) |
                  poly({{9, 14}, {15, 14}, {13, 20}, {10, 18}}) | poly({{20, 13}, {29, 13}, {26, 18}, {21, 17}}),
              0, y);
    if (gape) a.fill(oval(7, y + 4, 20, 14, 2), 'a').fill(oval(10, y + 6, 14, 11, 2), 'e').fill(oval(12, y + 8, 10, 7, 2), 'i');
    // On a strike the northern half goes up by three rows and the southern one down by two, which
    // opens rows y + 9 to y + 13 onto the fire painted before. The land is cut by the same half
    // and moved by the same shift, so it stays on its part of the ball.
    for (auto [half, shift] : {std::pair{south, gape - 1}, {north, -gape}})
        a.part(slide(half, 0, shift), sea, shift < 0, 2).part(slide(half & lands, 0, shift), land, 1, 0, false);
    if (gape)
        a.put(8, y + 8, " W W    W W W W/ W W W W W W W").put(8, y + 13, " W W W W W W W/  W W W W W W");
    else
        a.fill(box(7, y + 12, 20, 1), '0').put(9, y + 12, " WW  WW  WW  WW");
    a.put(10, y + 6 - gape, s.mood == hurt ? wince(14) : "00          00/0000      0000/0iW0      0iW0/ 00        00");
    // The box takes the hoop away from in front of the face. On a strike it starts three rows
    // higher and is three rows taller, so its lower edge stays where it was while the upper one
    // makes room for the raised half.
    a.part(ring(3, y - 3, 28, 28, 2) - box(5, y + 4 - gape, 24, 15 + gape), gold, 1, 1).part(oval(14, y - 5, 6, 5, 2), gold, 1, 1);
    if (s.elite) halo(a, 9, y - 12, 15);
    return a.rim().outline();
}
static Art globe_dead(bool elite) {
    Art a(42, 20);
    const Ramp sea = elite ? red : cyan, land = elite ? gold : green;
    a.part(ring(1, 3, 17, 16, 2), gold, 1, 1)
        .part(oval(3, 1, 22, 22, 2) & box(0, 8, 42, 11), sea, 0, 2)
        .part(oval(4, 6, 20, 6, 2.2), "a00", 1, 0);
    a.part(poly({{7, 14}, {14, 13}, {12, 18}, {9, 17}}), land, 1, 0, false).part(oval(22, 4, 18, 20, 2) & box(0, 0, 42, 19), sea, 1, 2);
    a.part(poly({{25, 7}, {32, 5}, {31, 10}, {25, 12}}) | poly({{34, 13}, {39, 12}, {38, 18}}), land, 1, 0, false);
    return a.put(26, 11, crosses(2)).rim().outline();
}

// Looks at one thing at a time. Today it is you.
static Art spyglass(Stance s) {
    Art a(48, 43);
    const Ramp tube = s.elite ? violet : gold;
    const int y = 13 + s.bob, x = 2 - (s.mood == striking ? 2 : 0);
    // All three legs meet at 19, y + 11, so they stretch when the body bobs and the feet stay
    // down. The third has no step of its own: it slides half as far as the near foot, the other
    // way, and is not lifted.
    for (auto [foot, dx, dy] : {std::tuple{8, s.feet.far_x, s.feet.far_y}, {29, s.feet.near_x, s.feet.near_y}, {19, -s.feet.near_x / 2, 0}})
        a.part(line({{19, y + 11}, {foot + dx, 38 + dy}}, 3) | box(foot + dx - 1, 38 + dy, 5, 3), wood, 1, 1);
    a.part(oval(15, y + 9, 10, 8, 2), steel, 1, 1).part(box(x + 3, y + 3, 10, 7), tube, 1, 2).part(box(x + 11, y + 1, 13, 11), tube, 1, 3);
    a.part(poly({{x + 23, y}, {x + 34, y - 3}, {x + 34, y + 16}, {x + 23, y + 13}}), tube, 1, 4);
    a.part(box(x + 1, y + 2, 3, 9) | box(x + 22, y - 1, 3, 15), steel, 1, 1);
    const Shape eye = oval(x + 33, y - 1, 9, 16, 2.2);
    a.part(oval(x + 31, y - 4, 12, 21, 2.2), steel, 1, 1);
    if (s.mood == striking)
        a.fill(eye, 'x').fill(oval(x + 36, y + 4, 6, 8, 2), 'W');
    else if (s.mood == hurt)
        a.fill(eye, tube.lo).put(x + 34, y + 4, "00/  000/00");
    else {
        // The lid is larger than the eye and cut to it. It goes on after iris, pupil and glint
        // because it has to cover their upper part.
        const Shape lid = poly({{x + 30, y - 5}, {x + 46, y - 5}, {x + 46, y + 6}, {x + 30, y + 1}});
        a.fill(eye, 'C').fill(oval(x + 36, y + 4, 6, 8, 2), 'b').fill(oval(x + 38, y + 6, 3, 4, 2), '0').put(x + 37, y + 5, "W");
        a.fill(eye & lid, tube.lo).fill(line({{x + 33, y + 1}, {x + 41, y + 5}}), '0');
    }
    if (s.elite) halo(a, x + 27, y - 11, 15);
    return a.rim().outline().mark("pivot", 20, 43);
}
static Art spyglass_dead(bool elite) {
    Art a(46, 20);
    const Ramp tube = elite ? violet : gold;
    a.part(line({{3, 4}, {16, 16}}, 3) | line({{12, 3}, {7, 16}}, 3), wood, 1, 1).part(box(14, 9, 12, 8), tube, 1, 2);
    a.part(poly({{24, 8}, {35, 5}, {35, 18}, {24, 18}}), tube, 1, 3);
    return a.part(oval(32, 3, 11, 15, 2.2), steel, 1, 1).fill(oval(34, 5, 8, 11, 2.2), '1').put(36, 7, "8  8/ 88/ 8/8 88").rim().outline();
}

// It knows exactly when. That is the whole trouble.
static Art ticker(Stance s) {
    Art a(34, 43);
    const Ramp tin = s.elite ? blue : red;
    const int y = 16 + s.bob, shake = s.mood == striking;
    boots(a, 10, 38, s.feet, gold, 7);
    a.part(line({{8, y + 18}, {6, 37}}, 3) | line({{24, y + 18}, {26, 37}}, 3), gold, 0, 0);
    // On a strike only the right bell jumps, by one row: the comparison is 0 for the bell at 5 and
    // 1 for the one at 18.
    for (int x : {5, 18}) a.part(oval(x, y - 5 - shake * (x > 10), 11, 8, 2), gold, 1, 1);
    a.part(box(16, y - 6, 2, 6), steel, 0, 1).part(oval(14 + (shake ? -2 : s.beat % 2 * 2 - 1), y - 7, 5, 4, 2), steel, 1, 1);
    a.part(oval(5, y, 24, 23, 2), tin, 1, 2).part(oval(8, y + 3, 18, 17, 2), shake ? "cxW" : "8CW", 0, 1, false);
    for (auto [x, low] : {std::pair{16, 4}, {16, 18}, {9, 11}, {24, 11}}) a.put(x, y + low, "7");
    // Ten past ten is a scowl.
    a.put(10, y + 7, s.mood == hurt ? wince(14) : "00          00/ 000      000/  000    000/  0b0    0b0/   0      0");
    a.put(13, y + 15, shake ? " 000000/0aaaaaa0/ 000000" : "00000000/ 0 00 0");
    if (shake)
        a.put(2, y - 8, "i  i                      i  i/ i                          i").put(3, y - 3, "i                          i");
    if (s.elite) halo(a, 9, y - 14, 15);
    return a.rim().outline();
}
static Art ticker_dead(bool elite) {
    Art a(37, 21);
    a.part(oval(26, 12, 9, 8, 2), gold, 1, 1)
        .part(oval(1, 4, 10, 8, 2), gold, 1, 1)
        .part(oval(5, 3, 24, 17, 2.2), elite ? blue : red, 1, 2);
    a.part(oval(8, 5, 18, 12, 2.2), "8CW", 0, 1, false);
    return a.put(12, 8, crosses(4))
        .put(14, 14, "000000")
        .part(line({{20, 5}, {22, 2}, {25, 4}, {27, 1}, {29, 3}}), steel, 0, 0)
        .rim()
        .outline();
}

// The plates of each wall top must fill the 16 by 16 tile between them, as paving() paints nothing
// else: 9 and 7 columns, or 9 and 7 rows. Slashes at the start of a detail move it down a row
// each, so eight of them put a crack that starts at row 8 on row 16.
SPRITES {
    add("observatory_floor", ground(), ground(" A/  AA/    A/     A"), ground("/      4/     4/   44/  4"), ground("///    A/   A"),
        ground("  4/ 4/4"), ground("", '5'));
    add("observatory_wall_top", paving({{0, 0, 16, 16}}, marble), paving({{0, 0, 9, 16}, {9, 0, 7, 16}}, marble),
        paving({{0, 0, 16, 9}, {0, 9, 16, 7}}, marble));
    add("observatory_wall_face", wall_face(), wall_face(16, "  A/ A/  A"), wall_face(16, "////////   3/  3/  33"));
    add_window("observatory", window(), view);
    add("observatory_column", column());
    add("observatory_block", block());
    add("observatory_obstacle", balustrade());
    add("observatory_crate", charts());
    add("observatory_pot", vase());
    add("observatory_lamp", lamp(0), lamp(1));
    add("observatory_orrery", orrery(0), orrery(1), orrery(2), orrery(3));
    add("observatory_floor_seal", seal());
    add_foe("comet", comet, comet_dead);
    add_foe("crescent", crescent, crescent_dead);
    add_foe("globe", globe, globe_dead);
    add_foe("spyglass", spyglass, spyglass_dead);
    add_foe("ticker", ticker, ticker_dead);
}

}  // namespace art
