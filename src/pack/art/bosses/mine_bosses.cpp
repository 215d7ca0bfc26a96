/*
 * Paints the foreman, the fuse and the pair of flue and damper, together with their dead bodies
 * and the things they carry, and registers the pictures by name. Most living bosses come whole
 * from one function of a Stance. The fuse is split into coil, cord, head and mound, which are
 * registered apart and put together just once, for its portrait. Flue and damper have living
 * functions of their own but share those for the dead body and the pipe, told apart by colour and
 * girth. Painting order is depth throughout.
 */
#include "pack/art/bosses/boss_kit.h"

namespace art {

// The whistle went a hundred years ago. He has not heard it yet.
static Art foreman(Stance s) {
    Art a(66, 56);
    // This one flag chooses between spread wings and the folded coat, and also sets the height of
    // the mouth further down.
    const bool open = s.mood == striking || s.mood == casting || s.mood == angry;
    const Ramp fur = violet;
    // A negative up lifts the wings, as rows count downwards. Casting holds them high at -11,
    // anger flaps them with the beat, and striking gets the 4.
    const int y = 2 + s.bob, up = s.mood == casting ? -11 : s.mood == angry ? s.beat * 3 - 2 : 4;
    boots(a, 24, 51, s.feet, wood, 13);
    if (open) {
        // The outer points of the wing take up in full, those nearer the body half or a quarter,
        // and the root nothing, so the wing bends as it swings. The divisors are fractional to
        // keep halves of pixels: -11 gives -5.5 and -2.75.
        const double half = up / 2., quarter = up / 4.;
        const Shape wing = poly({{26, 25},
                                 {13, 18 + up},
                                 {2, 15 + up},
                                 {4, 28 + up},
                                 {2, 39 + half},
                                 {9, 35 + half},
                                 {13, 43 + quarter},
                                 {19, 39},
                                 {24, 47},
                                 {30, 42}});
        // The bones repeat points of the wing with at most a pixel's difference, including their
        // share of up. A change to the wing has to be made here too.
        const Shape bones = line({{25, 26}, {13, 19 + up}, {2, 15 + up}}, 2) | line({{12, 42 + quarter}, {13, 20 + up}, {23, 45}});
        both(a, slide(wing, 0, y), raging(s) ? ember : red, 1, 3);
        both(a, slide(bones, 0, y), fur, 0, 0);
        a.part(oval(22, 22 + y, 22, 28, 2.4), fur, 1, 3).part(poly({{26, 26 + y}, {40, 26 + y}, {38, 46 + y}, {28, 46 + y}}), bone, 1, 2);
        for (int low : {33, 38, 43}) a.fill(box(32, low + y, 2, 2), 'h');
    } else {
        // The closed wings are body and scalloped hem joined into one shape before painting, so no
        // edge runs between them.
        const Shape hem =
            poly({{14, 27}, {52, 27}, {55, 45}, {50, 51}, {45, 46}, {40, 51}, {33, 46}, {26, 51}, {21, 46}, {16, 51}, {11, 45}});
        a.part(oval(13, 20 + y, 40, 29, 2.4) | slide(hem, 0, y), fur, 1, 4);
        a.fill(line({{25, 31 + y}, {22, 47 + y}}) | line({{43, 31 + y}, {46, 47 + y}}), 's');
        a.fill(line({{35, 29 + y}, {32, 38 + y}, {33, 48 + y}}), '0');
        for (int low : {32, 37, 42}) a.part(oval(28, low + y, 4, 4, 2), gold, 1, 1);
        a.fill(line({{37, 38 + y}, {40, 41 + y}, {43, 39 + y}}), 'i').part(oval(42, 38 + y, 6, 6, 2), gold, 1, 1);
    }
    a.part(oval(16, 22 + y, 34, 10, 2.4), bone, 1, 3).put(19, 28 + y, "G  G   G  G   G  G   G  G");
    // The 66 is the width of the canvas, which puts the mirrored inner ear onto the mirrored ear.
    // The head follows and covers the roots of both.
    const Shape ear = poly({{17, 17 + y}, {10, y}, {28, 10 + y}}), inside = poly({{18, 13 + y}, {14, 5 + y}, {24, 11 + y}});
    both(a, ear, fur, 1, 2).fill(inside | mirror(inside, 66), 'w').part(oval(16, 8 + y, 34, 20, 2.4), fur, 1, 3);
    glare(a, 32.5, 14 + y, 18, gold, fur, s);
    a.part(oval(27, 18 + y, 12, 8, 2.2), pink, 1, 1).put(30, 21 + y, "0   0").fill(oval(25, 24 + y, 16, open ? 6 : 2, 2.4), '0');
    a.put(27, 24 + y, "WW      WW/ I      I");
    // The dome of the helmet is cut flat at 9 + y. The brim, from 7 + y to 11 + y, is painted
    // later and covers the cut.
    a.part(oval(23, y, 20, 15, 2.4) & box(0, 0, 66, 9 + y), coal, 1, 2).part(box(23, 6 + y, 20, 2), red, 0, 0);
    return a.part(oval(18, 7 + y, 30, 4, 2.4), coal, 1, 1).rim().outline();
}
static Art foreman_dead() {
    Art a(70, 31);
    a.part(poly({{2, 13}, {20, 9}, {44, 11}, {44, 29}, {36, 25}, {28, 29}, {20, 25}, {11, 29}, {8, 22}}), violet, 1, 3);
    a.part(oval(33, 11, 12, 18, 2.3), bone, 1, 2);
    a.part(poly({{44, 12}, {45, 2}, {54, 10}}), violet, 1, 1).part(oval(38, 9, 24, 20, 2.4), violet, 1, 3).put(45, 15, crosses(3));
    a.part(oval(46, 20, 10, 7, 2.2), pink, 1, 1).put(49, 23, "0 0");
    return a.part(oval(58, 18, 10, 11, 2.4), coal, 1, 2).part(box(57, 27, 12, 2), coal, 1, 0).rim().outline();
}

static Art safety_lamp() {
    Art a(32, 18);
    a.part(box(3, 8, 17, 2), wood, 1, 0).part(box(19, 4, 9, 10), fire, 2, 0).part(box(18, 1, 11, 4) | box(18, 13, 11, 4), gold, 1, 1);
    return a.fill(box(23, 5, 1, 8), 'g').part(oval(3, 5, 7, 7, 2), violet, 1, 1).outline().mark("pivot", 5, 9);
}

// Lit in the year the mine closed. It is in no hurry. This is its coil; cord and head rise from it.
static Art fuse_coil(Stance s) {
    Art a(50, 24);
    const Ramp cord = raging(s) ? red : Ramp("EFI");
    for (int k = 0; k < 3; ++k) {
        // Three turns from the bottom up, 46, 37 and 28 wide, centred on 25. The middle one shifts
        // with the beat and the top one with the bob, so the coil moves while its base stays down.
        // An attack widens each turn by 2, one pixel on either side.
        const double wide = 46 - k * 9 + (attacking(s) ? 2 : 0), x = 25 - wide / 2 + (k == 1 ? s.beat % 2 : 0),
                     y = 11 - k * 4.5 + (k == 2) * s.bob;
        const Shape turn = oval(x, y, wide, 12, 2.4);
        a.part(turn, cord, 1, 2);
        // Slanting strokes six pixels apart, cut to the turn. An odd beat starts them two pixels
        // further on, which makes the cord seem to crawl.
        for (double at = x + 3 + s.beat % 2 * 2; at < x + wide; at += 6) a.fill(turn & line({{at + 3, y + 4}, {at, y + 10}}), cord.lo);
    }
    return a.fill(oval(19, 4, 12, 5, 2), '0').rim().outline();
}
static Art fuse_coil_dead() {
    Art a(70, 24);
    a.part(taper({{3, 19}, {12, 11}, {24, 19}, {36, 12}, {48, 17}}, 5, 9), stone, 1, 2)
        .put(10, 10, "e             /             /                        e");
    return dead_eye(a.ball(oval(46, 3, 21, 20, 2), coal, 1, 1), 55, 10, '7').rim().outline();
}
// Whole number division makes the knot thinner in steps: k / 3 is 0 up to 2 and 1 from 3 to 5, so
// the width goes from 14 to 12 while the centre stays at 8. From 4 on it burns. Hence 0, 3 and 4
// are the three looks that get registered.
static Art fuse_cord(int k) {
    Art a(16, 14);
    const Shape knot = oval(1 + k / 3, 1, 14 - k / 3 * 2, 12, 2.4);
    a.part(knot, k < 4 ? Ramp("EFI") : ember, 1, 2).fill(knot & (line({{2, 9}, {12, 2}}) | line({{5, 12}, {14, 6}})), k < 4 ? 'E' : 'i');
    return a.outline().centre();
}
static Art fuse_head(int beat) {
    Art a(44, 42);
    // Eleven sparks, long and short in turn. A beat of 1 turns them by half a gap, about 16
    // degrees, so the second frame puts sparks where the first has spaces. They come before the
    // ball, which hides their inner ends.
    for (int k = 0; k < 11; ++k) a.fill(ray(20, 22, (k + beat * .5) * 2 * pi / 11, 10, (k % 2 ? 16 : 20), 3), k % 2 ? 'e' : 'i');
    a.ball(oval(7, 10, 27, 24, 2.2) | oval(20, 17, 19, 14, 2.6), coal, 1, 1).fill(line({{11, 18}, {14, 22}, {12, 27}}), 'e');
    // The head knows only a beat and no stance, so the mood is fixed as calm. The maw alone moves
    // the face, opening from 7 to 9.
    embers(a, 24.5, 21, .85, calm, 'e', 'W');
    return maw(a, 27, 25, 20, 7 + beat * 2, 'e').outline().centre();
}
static Art fuse_mound(int beat) {
    Art a(40, 26);
    for (int k = 0; k < 7; ++k) a.fill(ray(20, 10, (k + beat * .5) * 2 * pi / 7, 1, k % 2 ? 6 : 9, 2), k % 2 ? 'e' : 'i');
    a.fill(oval(17, 7, 6, 6, 2), 'W').part(oval(2, 13, 36, 22, 2) & box(0, 0, 40, 25), wood, 1, 2);
    // The remainder makes the stones tremble out of step: from beat 0 to beat 1 their rows go from
    // 19, 19, 17, 18 to 17, 17, 18, 19.
    for (int x : {5, 14, 24, 31}) a.part(oval(x, 17 + (x + beat) % 3, 6, 5, 2), stone, 1, 1);
    return a.fill(line({{20, 14}, {18, 18}, {21, 22}}), 'e').outline();
}

// Flue draws the fire up: long, lean and always too hot.
static Art flue(Stance s) {
    Art a(54, 62);
    const Ramp hide = raging(s) ? pink : red;
    // Only the upper body takes reach. The feet, the tail and the hip at 27 stay, so flue leans
    // into a strike and draws back to cast.
    const int y = 2 + s.bob, reach = s.mood == striking ? 3 : s.mood == casting ? -3 : 0, gape = attacking(s) ? 4 : 0;
    a.part(taper({{24, 50}, {12, 56}, {5, 49}, {7, 39}}, 12, 3), hide, 1, 2);
    a.part(box(4, 33, 6, 8) | poly({{1, 33}, {7, 28}, {13, 33}}), grate, 1, 1);
    // Flames down the back, painted before the body so that it covers their roots. The first sits
    // at the neck and leans along with reach. Adding k to the beat keeps them from flickering in
    // step.
    for (int k = 0; k < 4; ++k) blaze(a, 24 - k * 2 + (k ? 0 : reach), 17 + k * 8 + y, 7, attacking(s) ? 14 : 11, s.beat + k);
    // The leg starts at a fixed 50 and its length takes the same offset as the foot, so the two
    // never come apart.
    for (auto [x, low] : {std::pair{19 + s.feet.far_x, s.feet.far_y}, {30 + s.feet.near_x, s.feet.near_y}})
        a.part(box(x + 2, 50, 5, 8 + low) | oval(x, 56 + low, 12, 5, 2.4), hide, 1, 1).put(x + 6, 59 + low, "i i i");
    a.part(taper({{27, 46 + y}, {28, 32 + y}, {32 + reach, 18 + y}}, 19, 10), hide, 1, 3)
        .part(taper({{32, 48 + y}, {32, 34 + y}, {34 + reach, 25 + y}}, 9, 4), coal, 0, 1);
    // Only the lower jaw drops with gape. The upper one follows and overlaps it, and the dark line
    // between them thickens from 1 to 3.
    a.put(21, 36 + y, "ii/ih//   i/ ii/ ih").part(taper({{34 + reach, 20 + y}, {46 + reach, 21 + y + gape}}, 7, 4), hide, 0, 1);
    a.part(taper({{32 + reach, 14 + y}, {45 + reach, 16 + y}}, 16, 8), hide, 1, 2)
        .fill(line({{34 + reach, 20 + y}, {48 + reach, 19 + y}}, 1 + gape / 2), '0');
    side_eye(a, 32 + reach, 9 + y, "klW", hide, s);
    return a.put(39 + reach, 20 + y, "W  W  W").rim().outline();
}
// Damper shuts it in: broad, slow, and black with soot.
static Art damper(Stance s) {
    Art a(64, 46);
    const Ramp hide = raging(s) ? violet : Ramp("2Aq"), gill = raging(s) ? fire : pink;
    const int y = 2 + s.bob, puff = s.mood == casting ? 3 : 0, wag = s.beat % 2 * 2;
    a.part(taper({{20, 34}, {8, 35}, {4, 26 + wag}}, 15, 5), hide, 1, 2);
    for (auto [x, low] : {std::pair{14 + s.feet.far_x, s.feet.far_y}, {40 + s.feet.near_x, s.feet.near_y}})
        a.part(oval(x, 37 + low, 14, 8, 2.4), hide, 1, 1).put(x + 5, 43 + low, "i  i  i");
    // The body rises by puff and grows by as much, so it swells upwards and its underside stays at
    // 40 + y. It also hides the foot of the chimney.
    a.part(box(17, 4 + y, 6, 12) | box(15, 2 + y, 10, 3), grate, 1, 1).part(oval(11, 12 + y - puff, 42, 28 + puff, 2.5), hide, 1, 3);
    a.part(oval(16, 24 + y, 16, 12, 3), grate, 1, 1).put(19, 27 + y, "i0i0i0i0i/f0f0f0f0f/e0e0e0e0e/e0e0e0e0e/d0d0d0d0d");
    // Three gills on either side, fanned out by k. They start inside the head, which is painted
    // next and covers their roots.
    for (int k : {-1, 0, 1})
        a.part(taper({{36, 17 + y}, {27 - puff, 12 + y + k * 6}}, 4, 3) | taper({{54, 15 + y}, {60, 9 + y + k * 5}}, 4, 3), gill, 1, 1);
    a.part(oval(30, 9 + y, 31, 24, 2.6), hide, 1, 2);
    glare(a, 46.5, 15 + y, 14, gold, hide, s);
    return maw(a, 47, 25 + y, 20, s.mood == striking ? 8 : 4, 'e').put(38, 11 + y, "hh     h").rim().outline();
}
// Serves both newts. The middle of the body lies half a girth above 27, at 20.5 for a girth of 13
// and at 17 for 20, so thin and fat alike rest on the same floor. Legs and pale belly are measured
// from girth too and sit on top, as the animal lies on its back.
static Art newt_dead(Ramp hide, int girth) {
    Art a(64, 28);
    a.part(line({{24, 18}, {22, 17 - girth / 2}}, 4) | line({{36, 18}, {38, 17 - girth / 2}}, 4), hide, 1, 1);
    a.part(taper({{3, 24}, {14, 24}, {28, 27 - girth / 2.}}, 3, girth) | taper({{28, 27 - girth / 2.}, {55, 21}}, girth, 12), hide, 1, 2);
    return dead_eye(a.part(oval(21, 26 - girth, 20, 5, 2), bone, 0, 1), 50, 18).rim().outline();
}
// The same pipe for both; only the colour of the hand differs. The pivot lies within the hand, so
// a change to one needs the other checked.
static Art stovepipe(Ramp hand) {
    Art a(28, 12);
    a.part(box(5, 3, 17, 6), grate, 1, 2).part(box(21, 1, 5, 10) | box(12, 2, 2, 8), gold, 1, 1).fill(box(25, 3, 2, 6), 'e');
    return a.part(oval(2, 4, 7, 7, 2), hand, 1, 1).outline().mark("pivot", 4, 6);
}

// The fuse gets an empty list of poses. Its portrait stacks the separate pieces, with knots seven
// pixels apart although each is twelve high, so they overlap into one cord. Flue and damper are
// given the same four poses.
SPRITES {
    using namespace boss_pose;
    add_boss("foreman", foreman, foreman_dead(), {fans, beams, calls, aims});
    add("foreman_lamp", safety_lamp());
    add_boss("fuse", fuse_coil, fuse_coil_dead(), {});
    add("fuse_portrait", portrait(52, 74,
                                  {{fuse_coil({}), 0, 0},
                                   {fuse_cord(0), 0, 19},
                                   {fuse_cord(0), -3, 26},
                                   {fuse_cord(3), -4, 33},
                                   {fuse_cord(4), -1, 40},
                                   {fuse_head(0), 3, 52}}));
    add("fuse_cord", fuse_cord(0), fuse_cord(3), fuse_cord(4));
    add("fuse_head", fuse_head(0), fuse_head(1));
    add("fuse_mound", fuse_mound(0), fuse_mound(1));
    add_boss("flue", flue, newt_dead(red, 13), {fans, beams, swells, charges});
    add_boss("damper", damper, newt_dead("2Aq", 20), {fans, beams, swells, charges});
    add("flue_pipe", stovepipe(red));
    add("damper_pipe", stovepipe("2Aq"));
}

}  // namespace art
