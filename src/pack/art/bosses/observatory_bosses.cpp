/*
 * Paints three bosses of the night sky, an owl with a telescope, an eclipse and a many-armed
 * nebula, along with the moons, planets, orbits and tentacles that go with them. The living ones
 * are functions of a stance, which moves their parts by mood, beat and bob and swaps colours in a
 * rage. They paint from back to front, so roots of wings and arms go down before the body that
 * hides them. The block at the end registers living bosses as functions and the rest as finished
 * pictures, apart from the tentacle, which also has a living function.
 */
#include "pack/art/bosses/boss_kit.h"

namespace art {

constexpr Ramp tawny = "gFI";

// One eye for the stars, and one for whoever comes in between.
static Art& lens(Art& a, int x, int y, int reach, char light) {
    // Each tube sits 3 to the right and 2 below the last and is one pixel smaller, so the
    // telescope seems to point out of the picture. Reach 1 gives two tubes, reach 3 gives four.
    for (int k = 0; k <= reach; ++k) a.part(oval(x + k * 3, y + k * 2, 15 - k, 15 - k, 2), k % 2 ? steel : gold, 1, 2);
    // The last tube is 15 - reach wide. Glass four pixels smaller and two further in leaves an
    // even border around it. The light is five smaller still, so reach has to stay below 6 for
    // there to be light at all.
    const int w = 11 - reach, ex = x + reach * 3 + 2, ey = y + reach * 2 + 2;
    return a.part(oval(ex, ey, w, w, 2), cyan, 0, 1).fill(oval(ex + 2, ey + 2, w - 5, w - 5, 2), light);
}
static Art astronomer(Stance s) {
    Art a(64, 56);
    const bool mad = raging(s);
    const Ramp feather = mad ? ember : tawny;
    // A lift below -3 picks the spread wings further down. In a rage, beats 0 and 1 give -6 and -4
    // and spread them, beat 2 gives -2 and folds them, and so they flap. Casting is asked first
    // and holds them spread at -14.
    const int y = 3 + s.bob, lift = s.mood == casting ? -14 : mad ? -6 + s.beat * 2 : s.beat % 2;
    const Points folded = {{16, 22}, {6, 28 + lift}, {3, 41 + lift}, {9, 40 + lift}, {12, 46 + lift}, {17, 41}, {21, 44}};
    const Points spread = {{16, 34},       {9, 24 + lift}, {3, 16 + lift}, {2, 25 + lift}, {5, 27 + lift},
                           {3, 33 + lift}, {7, 35 + lift}, {7, 42 + lift}, {16, 44}};
    both(paws(a, 20, 34, 47, s.feet), slide(poly(lift < -3 ? spread : folded), 0, y), feather, 1, 3);
    const Shape coat = oval(12, 11 + y, 40, 37, 2.5);
    a.part(coat, blue, 1, 4);
    a.fill(line({{18, 34 + y}, {24, 39 + y}, {31, 35 + y}, {38, 41 + y}, {45, 35 + y}}) | line({{31, 35 + y}, {32, 43 + y}}), 'r');
    // The stars sit on the corners of the line above, drawn one pixel up and left because a star
    // is three wide. Move a corner in one list and it must move in the other.
    for (auto [x, low] : {std::pair{18, 34}, {24, 39}, {31, 35}, {38, 41}, {45, 35}, {32, 43}}) a.put(x - 1, low - 1 + y, " i/iWi/ i");
    both(a, slide(mad ? poly({{18, 14}, {4, 8}, {10, 4}, {8, -1}, {28, 8}}) : poly({{15, 16}, {9, 0}, {27, 8}}), 0, y), feather, 1, 2);
    both(a, oval(12, 10 + y, 21, 19, 2.2), bone, 1, 2).part(oval(18, 14 + y, 11, 11, 2.1), gold, 1, 1);
    // Only the left eye gets a pupil or a wince, because the telescope is about to cover the right
    // one.
    if (s.mood == hurt)
        a.fill(line({{19, 16 + y}, {25, 19 + y}, {19, 22 + y}}, 2), '0');
    else {
        a.fill(oval(22, 17 + y, 5, 6, 2), mad ? 'b' : '0').put(23, 18 + y, "W");
        a.part(slide(poly({{13, 9}, {31, 17}, {31, 20}, {14, 14}}), 0, y), feather, 1, 1);
    }
    a.part(poly({{29, 20 + y}, {35, 20 + y}, {32, 29 + y}}), ember, 1, 1);
    lens(a, 33, 12 + y, s.mood == striking ? 3 : 1, s.mood == striking || mad ? 'W' : 'o');
    // At reach 3 the glass is 8 wide and starts at 44, 20 + y, so its middle is 48, 24 + y. The
    // centre of this flare falls right there, and would miss if the reach changed.
    if (s.mood == striking) a.put(43, 21 + y, "     x/     x/   xxWxx/xxxWWWxxx/   xxWxx/     x/     x");
    a.part(poly({{19, 6 + y}, {32, 1 + y}, {45, 6 + y}, {32, 11 + y}}), coal, 1, 1);
    return a.part(line({{33, 5 + y}, {46, 7 + y}, {47, 13 + y}}), gold, 0, 0).part(oval(45, 13 + y, 4, 5, 2), gold, 0, 1).rim().outline();
}
static Art astronomer_dead() {
    Art a(69, 29);
    a.part(poly({{4, 26}, {1, 15}, {14, 10}, {30, 15}, {28, 27}}), tawny, 1, 3).part(oval(8, 6, 38, 22, 2.4), blue, 1, 4);
    a.fill(line({{15, 14}, {24, 19}}), 'r').put(14, 13, " i/iWi/ i").put(23, 18, " i/iWi/ i");
    a.part(oval(33, 7, 22, 21, 2.2), bone, 1, 2)
        .put(38, 14, "0   0/ 0 0/  0/ 0 0/0   0")
        .part(poly({{49, 18}, {56, 21}, {49, 24}}), ember, 1, 1);
    return a.part(box(52, 22, 12, 6), gold, 1, 2)
        .part(oval(60, 20, 7, 8, 2.1), gold, 1, 1)
        .fill(oval(62, 22, 4, 4, 2), '1')
        .rim()
        .outline();
}

// The moon wore the sun's place out. Now and then, it slips.
static Art eclipse(Stance s) {
    Art a(64, 62);
    const bool bare = raging(s);
    const double x = 31.5, y = 30 + s.bob, turn = (s.beat + s.bob) * .08;
    const int far = bare ? 28 : s.mood == striking || s.mood == casting ? 26 : 23;
    // Twelve rays stand 30 degrees apart, the odd ones 3 shorter. The 6. has to stay a fraction:
    // whole division would stack the rays in two directions. Turn adds about 14 degrees for a step
    // of beat or bob.
    for (int k = 0; k < 12; ++k) a.part(ray(x, y, (k / 6. + turn) * pi, 15, far - k % 2 * 3, 4), k % 2 ? ember : gold, 0, 1, false);
    // Discs of 36, 34 and 30 start 17.5, 16.5 and 14.5 before the centre, half of one less than
    // their size. That keeps them all around the same middle, so a new size needs its own offset.
    a.part(oval(x - 17.5, y - 17.5, 36, 36, 2), gold, 1, 1).fill(oval(x - 16.5, y - 16.5, 34, 34, 2), 'i');
    if (bare)
        a.part(oval(x - 14.5, y - 14.5, 30, 30, 2), "fiW", 0, 3, false);
    else
        a.part(oval(x - 14.5, y - 14.5, 30, 30, 2), "123", 1, 3, false)
            .fill(oval(x - 10, y - 12, 6, 4, 2) | oval(x + 7, y + 8, 4, 3, 2), '1');
    const char dark = bare ? '0' : 'h';
    const int gape = s.mood == calm ? 10 : 13;
    const Shape grin = poly({{x - 9.5, y + 5}, {x + .5, y + 7}, {x + 10.5, y + 5}, {x + 6.5, y + gape}, {x - 5.5, y + gape}});
    embers(a, x, y, 1, s.mood, dark, bare ? 'b' : 'W').fill(grin, dark);
    // The strips run the full height of the canvas and are cut by the grin, so they fit whether
    // the mouth is 10 or 13 deep.
    for (double gap : {-6.5, -2.5, 2.5, 6.5}) a.fill(grin & box(x + gap, 0, 1, 62), bare ? 'i' : '2');
    return a.rim().outline();
}
static Art eclipse_dead() {
    Art a(66, 34);
    a.part(poly({{5, 32}, {1, 25}, {10, 27}}) | poly({{42, 14}, {50, 7}, {45, 20}}), ember, 0, 1);
    // The disc is much taller than the picture shows. Cutting it and the face at the same row, 33,
    // makes them look sunk into flat ground.
    a.part(oval(4, 7, 42, 46, 2) & box(0, 0, 66, 33), gold, 1, 1);
    a.part(oval(7, 10, 36, 40, 2) & box(0, 0, 66, 33), "123", 1, 3).fill(line({{24, 10}, {21, 17}, {27, 21}, {23, 28}, {26, 32}}), '0');
    a.put(12, 18, "h   h/ h h/  h/ h h/h   h").put(32, 18, "h   h/ h h/  h/ h h/h   h");
    for (auto [x, y] : {std::pair{45, 22}, {55, 23}}) a.ball(oval(x, y, 10, 10, 2), steel, 1.4, 1);
    return a.rim().outline();
}

// A piece of the night that came down the telescope, the wrong way.
static Art nebula(Stance s) {
    Art a(66, 72);
    const Ramp sky = raging(s) ? Ramp("avw") : Ramp("12t"), frill = raging(s) ? ember : pink;
    const int y = 2 + s.bob, curl = s.beat % 2 * 3, up = s.mood == casting ? 22 : s.mood == striking ? 9 : 0;
    // The upper arms take the whole of up at their tips, the middle pair a half or a third of it,
    // and the lower pair none. In a cast the top tips rise by 22 and the middle ones by 11.
    both(a, taper({{22, 42 + y}, {10, 50 + y - up / 2}, {4, 46 + y - up}, {7, 39 + y - up - curl}}, 8, 3), frill, 1, 2);
    both(a, taper({{25, 44 + y}, {18, 56 + y}, {11 + curl, 63 + y - up / 3}, {7 + curl, 59 + y - up / 2}}, 8, 2), sky, 1, 2);
    both(a, taper({{30, 44 + y}, {28 - curl / 2, 57 + y}, {25 + curl, 66 + y}}, 8, 2), frill, 1, 2);
    both(a, slide(poly({{30, 2}, {11, 13 + curl}, {20, 22}}), 0, y), frill, 1, 2);
    const Shape mantle = slide(poly({{33, 0}, {44, 12}, {49, 30}, {17, 30}, {22, 12}}) | oval(15, 22, 36, 26, 2.3), 0, y);
    a.part(mantle, sky, 1, 3).fill(mantle & slide(taper({{22, 24}, {30, 20}, {36, 13}, {41, 15}}, 7, 3), 0, y), raging(s) ? 'e' : 't');
    a.fill(slide(taper({{25, 23}, {31, 19}, {35, 14}}, 3, 1), 0, y), raging(s) ? 'i' : 'x');
    // Stars at odd and even places take turns to be large. The small one starts with an empty row
    // and a blank, so its dot lands in the middle of where the large one was.
    for (auto [x, low] : {std::pair{30, 6}, {39, 20}, {25, 13}}) a.put(x, low + y, (x + s.beat) % 2 ? " r/rWr/ r" : "/ W");
    a.put(20, 26 + y, "W            i         W").put(19, 54 + y, "W                          W");
    glare(a, 32.5, 32 + y, 19, "noW", sky, s);
    a.fill(oval(29, 41 + y, 8, attacking(s) ? 8 : 4, 2), '0').put(30, 41 + y, "hiiiih/ hiih/  hh");
    return a.rim().outline();
}
static Art nebula_dead() {
    Art a(74, 26);
    for (int k : {0, 1, 2}) a.part(taper({{44, 18}, {56, 12 + k * 5}, {70 - k * 2, 16 + k * 3}}, 7, 2), k % 2 ? Ramp("psq") : pink, 1, 1);
    a.part(poly({{4, 20}, {10, 7}, {18, 18}}), pink, 1, 1).part(poly({{1, 22}, {28, 9}, {28, 25}}) | oval(20, 7, 30, 18, 2.3), "psq", 1, 3);
    return dead_eye(a, 37, 13, 'o').put(16, 17, "W      r/    W").rim().outline();
}
static Art tentacle(Stance s) {
    Art a(22, 34);
    // The foot stays in its hole while the lean grows towards the tip: a strike moves the tip by
    // 6, the bend by 3 and the top sucker by 2.
    const int lean = s.mood == striking ? 6 : s.bob * 3 - 1;
    a.fill(oval(2, 27, 18, 6, 2), '0').part(taper({{11, 28}, {8, 19}, {12 + lean / 2, 10}, {10 + lean, 3}}, 10, 3), pink, 1, 2);
    for (auto [x, y] : {std::pair{12, 25}, {10, 19}, {12 + lean / 3, 13}}) a.put(x, y, "WI/IG");
    return a.put(7, 22, "W").put(9 + lean, 3, " i/iWi/ i").rim().outline();
}
static Art tentacle_dead() {
    // The hole has the same size and the same distance from the bottom edge as in the living
    // picture.
    return Art(22, 10).fill(oval(2, 3, 18, 6, 2), '0').part(taper({{9, 6}, {18, 4}}, 5, 2), pink, 1, 1).outline();
}
static Art moon(Ramp r, char eye) {
    Art a(16, 16);
    a.ball(oval(1, 1, 14, 14, 2), r, 1.4, 1.2).put(3, 9, std::string{r.lo, r.lo, '/', r.lo, r.lo});
    // It has to begin as a std::string, since adding a letter to a bare literal would move a
    // pointer instead of joining text.
    return a.put(7, 5, std::string("00/0000/0") + eye + eye + "00/0" + eye + eye + "00/ 000").outline().centre();
}
static Art orbit(char letter) {
    Art a(92, 92);
    // Forty dots, 9 degrees apart on a circle of 42, alternate between one and two pixels.
    for (int k = 0; k < 40; ++k)
        a.fill(box(45 + 42 * std::cos(k * pi / 20), 45 + 42 * std::sin(k * pi / 20), k % 2 + 1, k % 2 + 1), letter);
    return a.centre();
}
static Art planet(Ramp r) { return Art(9, 9).ball(oval(1, 1, 7, 7, 2), r, 1.5, 1).outline().centre(); }

SPRITES {
    using namespace boss_pose;
    add_boss("astronomer", astronomer, astronomer_dead(), {whirls, aims, charges, fans});
    add("astronomer_planet", planet(ember), planet(cyan), planet(gold), planet(pink));
    add_boss("eclipse", eclipse, eclipse_dead(), {swells, gathers, calls, aims, whirls});
    add("eclipse_moon", moon(steel, 'W'), moon(ember, 'i'), moon(pink, 'W'));
    add("eclipse_orbit", orbit('7'), orbit('f'));
    add_boss("nebula", nebula, nebula_dead(), {aims, hurls, beams, calls});
    add_minion("tentacle", tentacle, tentacle_dead());
}

}  // namespace art
