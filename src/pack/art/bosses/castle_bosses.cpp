/*
 * Draws three bosses, four small creatures, their remains and a few loose pieces as pixel art,
 * from ovals, polygons and small character maps. A living figure is a function of a Stance: bob,
 * beat, mood and feet become a few local offsets, and the shapes are then painted from back to
 * front, so the order of the calls decides what hides what. Outlines come after the painting, once
 * the silhouette is finished. The SPRITES block hands living figures over as functions and remains
 * as finished pictures.
 */
#include "pack/art/bosses/boss_kit.h"

namespace art {

// Neighbouring flames use opposite drawings, because the choice hangs on the parity of flicker +
// k: with flicker 2 the outer two take the second string and the middle one the first. The
// lampeater passes its gape, so the flames change only when the mouth does.
static void crown(Art& a, int x, int y, int flicker) {
    a.part(rows(x, y, "############/############/ ##########"), gold, 1, 1);
    for (int k = 0; k < 3; ++k) a.put(x + k * 5, y - 5 - (k == 1), (flicker + k) % 2 ? " e/ii/Wi/II/IG/IG" : "ei/iW/WW/II/IG/IG");
}

// A toad that swallowed the lamps; they still burn inside.
static Art lampeater(Stance s) {
    // Squash lowers the top of the body and widens it, yet the bottom edge stays put, because y +
    // 30 - squash comes to 45 - hop. Casting gives 3 and a body 46 wide from x = 1; at 4 it
    // already fills the canvas from side to side.
    const int hop = s.bob < 0 ? 3 : 0, squash = s.mood == casting ? 3 : std::max(s.bob, 0);
    const int gape = s.mood == striking ? 4 : s.mood == calm ? squash : 2 + s.beat % 2;
    Art a(48, 48);
    int y = 15 + squash - hop, foot = 43 - hop;
    for (int x : {2, 35}) a.part(oval(x, foot - 10, 11, 11, 2.4), green);
    a.ball(oval(4 - squash, y, 40 + squash * 2, 30 - squash, 2.5), green, 0, 1);
    for (int x : {7, 28}) {
        bool left = x == 7;
        Shape bulge = oval(x, y - 9, 13, 14), eye = oval(x + 2, y - 7, 9, 10, 2.2);
        a.part(bulge, green);
        if (s.mood == hurt) {
            a.put(x + 2, y - 5, left ? "000/  000/    000/  000/000" : "      000/    000/  000/    000/      000");
        } else {
            // The lid hangs lower towards the middle of the face, to 1 above y on the inner side
            // and 6 above on the outer, which makes the scowl.
            Shape lid = bulge & poly({{x, y - 9}, {x + 13, y - 9}, {x + 13, y - (left ? 1 : 6)}, {x, y - (left ? 6 : 1)}});
            a.part(eye, gold, 2, 1).fill(eye & box(x + (left ? 5 : 4), y - 7, 2, 11), '0');
            a.part(lid, green, 0, 0).fill((slide(lid, 0, 1) & eye) - lid, '0');
        }
        a.put(x + 2, y - 8, " llll/ll");
    }
    a.put(9, y + 5, " llll/lll/ll/l").put(37, y + 5, "ll/l");

    Shape mouth = oval(8, y + 7 - gape, 32, 15 + gape * 2, 2.6);
    a.flat(mouth, "a00").fill((slide(mouth, 0, 1) & box(12, 0, 24, 48)) - mouth, 'l');
    // The std::string matters: a loop over the bare literal would also visit its terminating zero.
    // The five ovals share the centre line x = 24 and nearly the same bottom edge while they
    // shrink, so the colours nest like a fire, and the mask keeps them inside the mouth.
    for (int k = 0; char c : std::string("dehiW")) {
        a.fill(mouth & oval(10 + k * 3, y + 10 + k * 1.6 - gape, 28 - k * 6, 12 + gape * 2 - k * 1.8, 2.2), c);
        ++k;
    }
    for (int x : {11, 17}) a.put(x, y + 7 - gape, " GIIIW/  IIW/  IIG/   I");
    for (int x : {26, 32}) a.put(x, y + 7 - gape, "GIIIW/ IIW/ IIG/  I");
    for (int x : {14, 21, 28}) a.put(x, y + 19 + gape, "  W/ IIW/ IIG/IIIGG");
    for (int x : {7, 31}) a.part(oval(x, foot - 3, 10, 6, 2.4), green, 0, 1).put(x + 2, foot - 2, "ll").put(x + 1, foot + 2, "I  I  I");
    crown(a, 18, y - 4, gape);
    if (raging(s)) a.recolour(green, red);
    return a.rim().outline();
}

// The lamps are out.
static Art lampeater_dead() {
    Art a(58, 32);
    for (int x : {1, 38}) a.part(oval(x, 22, 14, 9, 2.4), green);
    a.ball(oval(4, 10, 46, 21, 2.5), green, 0, 1);
    for (int x : {10, 31}) a.part(oval(x, 3, 13, 13), green).put(x + 3, 7, "0   0/ 0 0/  0/ 0 0/0   0").put(x + 2, 4, " llll/ll");
    a.put(9, 14, " lll/ll/l").fill(box(13, 21, 29, 2) | box(11, 20, 2, 2) | box(42, 20, 2, 2), '0');
    for (int x : {16, 23, 33}) a.put(x, 22, "IIW/ IG");
    a.put(27, 22, "abbba/abcba/ bbb");
    a.part(rows(45, 23, "  ##  ##  ##/ ##########/############/############/ ##########"), gold, 1, 1);
    return a.rim().outline();
}

// It warmed nine kings. Since the last one, it comes to fetch its own firewood.
static Art hearth(Stance s) {
    Art a(64, 68);
    const Ramp flame = raging(s) ? Ramp("twW") : fire, brick = raging(s) ? ember : red;
    const int y = 3 + s.bob, open = s.mood == striking ? 4 : 0;
    for (auto [x, low] : {std::pair{8 + s.feet.near_x, s.feet.near_y}, {42 + s.feet.far_x, s.feet.far_y}})
        a.part(oval(x, 59 + low, 14, 8, 2.6), grate, 1, 1).put(x + 3, 64 + low, "1  1  1/1  1  1");
    if (s.mood == casting || raging(s)) blaze(a, 32, 12 + y, 13, 14, s.beat, flame);
    const Shape flue = poly({{23, 9 + y}, {41, 9 + y}, {42, 14 + y}, {54, 29 + y}, {10, 29 + y}, {22, 14 + y}});
    a.part(flue, brick, 1, 3);
    // Odd rows start their joints 4 pixels in, half of the spacing of 8, so the bricks are
    // staggered. The boxes run over the whole canvas and need the flue as a mask.
    for (int row = 0; row < 5; ++row) {
        a.fill(flue & box(0, 12 + y + row * 4, 64, 1), brick.lo);
        for (int x = row % 2 * 4; x < 64; x += 8) a.fill(flue & box(x, 13 + y + row * 4, 1, 3), brick.lo);
    }
    a.part(box(21, 6 + y, 22, 4), pale, 1, 1);
    embers(a, 31.5, 25 + y, 1.1, s.mood, '0', flame.mid);
    a.part(box(6, 32 + y, 52, 26), pale, 1, 3);
    for (int low : {39, 46, 52}) a.fill(box(6, low + y, 52, 1), '6');
    // The oval is 44 tall but is cut at 58 + y, near its middle, which turns it into an arch with
    // a flat floor. Striking sets open to 4: the arch then starts 4 further left and 2 higher, and
    // is 44 wide instead of 36.
    const Shape mouth = oval(14 - open, 35 + y - open / 2, 36 + open * 2, 44, 2.4) & box(0, 0, 64, 58 + y);
    a.fill(mouth, '0');
    // 32 stands last in the list so that the big middle fire is painted over the two at the sides.
    for (int x : {22, 42, 32}) blaze(a, x, 56 + y, x == 32 ? 15 + open : 10, x == 32 ? 19 + open : 14, s.beat + x / 10, flame);
    for (int x = 19; x < 44; x += 7) a.part(poly({{x, 34 + y}, {x + 6, 34 + y}, {x + 3, 42 + y}}), bone, 1, 1);
    for (int x = 16; x < 48; x += 6) a.part(poly({{x, 57 + y}, {x + 1.5, 50 + y}, {x + 3, 57 + y}}), coal, 0, 0, false);
    a.part(box(2, 28 + y, 60, 5), wood, 1, 2).part(box(4, 56 + y, 56, 3), stone, 1, 1);
    blaze(a.part(box(5, 21 + y, 3, 7), bone, 1, 1), 6.5, 21 + y, 4, 6, s.beat, flame);
    return a.part(oval(52, 20 + y, 8, 8, 2.4), blue, 1, 1).put(54, 23 + y, "W W/ W").rim().outline();
}
static Art hearth_dead() {
    Art a(72, 36);
    a.part(box(8, 14, 44, 21), pale, 1, 3)
        .fill(oval(16, 19, 28, 30, 2.4) & box(0, 0, 72, 35), '1')
        .part(oval(19, 29, 22, 8, 2) & box(0, 0, 72, 35), stone, 1, 1);
    a.part(poly({{3, 13}, {54, 6}, {55, 11}, {4, 18}}), wood, 1, 1).put(27, 30, "e    d");
    for (auto [x, y] : {std::pair{50, 29}, {60, 30}, {55, 24}, {1, 30}, {20, 5}, {30, 3}}) a.part(box(x, y, 9, 5), red, 1, 1);
    return dead_eye(dead_eye(a, 22, 22, '6'), 33, 22, '6').rim().outline();
}
static Art poker() {
    Art a(44, 12);
    a.part(box(14, 5, 26, 2), grate, 1, 0)
        .part(line({{34, 5}, {37, 2}}, 2), ember, 1, 0)
        .part(poly({{35, 4}, {43, 6}, {35, 8}}), fire, 0, 0);
    return a.part(ring(11, 2, 8, 8, 2), gold, 1, 0).outline().mark("pivot", 1, 6);
}

// Every moth of the castle writes home to her about the lamps.
static Art moth_mother(Stance s) {
    Art a(80, 62);
    const Ramp wing = raging(s) ? red : violet, hem = raging(s) ? ember : pink;
    // Rows count downwards, so casting's -3 lifts the wing tips and striking's 9 drives them down.
    // Points nearer the body take half of flap or none, which makes the wing turn about its root;
    // the round markings take .7 of it to ride along.
    const int y = 3 + s.bob, flap = s.mood == casting ? -3 : s.mood == striking ? 9 : s.beat % 2 * 5;
    both(a, slide(poly({{36, 32}, {14, 33 + flap / 2}, {9, 45}, {15, 50}, {14, 56}, {22, 51}, {35, 44}}), 0, y), hem, 1, 3);
    const Points fore = {{36, 24}, {22, 8 + flap}, {3, 3 + flap}, {2, 16 + flap}, {7, 29 + flap / 2}, {16, 36}, {35, 36}};
    // Taking away a copy moved 3 to the right leaves a strip along the left edge of the wing. It
    // is filled without both(), so the other side needs mirror() with the canvas width, 80.
    const Shape upper = slide(poly(fore), 0, y), edge = upper - slide(upper, 3, 0);
    both(a, upper, wing, 1, 3).fill(edge | mirror(edge, 80), hem.hi);
    both(a, oval(10, 13 + y + flap * .7, 14, 14, 2), gold, 1, 1);
    both(a, oval(13, 16 + y + flap * .7, 8, 8, 2), dark, 0, 0);
    both(a, oval(15, 18 + y + flap * .7, 3, 3, 2), "WWW", 0, 0);
    both(a, oval(17, 40 + y, 6, 6, 2), gold, 1, 1);
    const Shape belly = oval(29, 30 + y, 22, 27, 2);
    a.part(belly, "EFI", 1, 3);
    for (int low : {40, 45, 50}) a.fill(belly & box(0, low + y, 80, 2), 'E');
    for (auto [x, low] : {std::pair{26, 23}, {43, 23}, {30, 27}, {39, 27}, {34, 29}}) a.part(oval(x, low + y, 12, 10, 2), bone, 1, 2);
    const Shape feeler = slide(taper({{36, 12}, {32, 5}, {25, 1}}, 2, 5), 0, y);
    both(a, feeler, gold, 1, 1).part(oval(28, 9 + y, 24, 19, 2.3), bone, 1, 2);
    glare(a, 39.5, 15 + y, 12, raging(s) ? fire : Ramp("svw"), bone, s);
    a.fill(oval(37, 24 + y, 6, attacking(s) ? 5 : 2, 2), '0').put(36, 6 + y, "i  ii  i/hi hh ih/hhhbbhhg/gggggggg");
    return a.rim().outline();
}
static Art moth_mother_dead() {
    Art a(78, 26);
    both(a, poly({{38, 14}, {20, 7}, {2, 15}, {6, 24}, {36, 24}}), violet, 1, 2);
    both(a, oval(12, 13, 11, 7, 2), gold, 1, 1);
    both(a, taper({{34, 9}, {27, 4}, {22, 6}}, 2, 4), gold, 1, 1).part(oval(27, 7, 24, 18, 2.3), bone, 1, 2);
    return dead_eye(dead_eye(a, 31, 13), 41, 13).rim().outline();
}
// The canvas leaves a margin for the outline: size 9 gives 11 by 13. Dividing by 4. keeps the
// spots out of integer division, so they are 2.25 wide there and not 2.
static Art egg(int size, Ramp r, char spot) {
    Art a(size + 2, size * 5 / 4 + 2);
    a.ball(oval(1, 1, size, size * 1.25, 2), r, 1.2, 1.2);
    for (auto [u, v] : {std::pair{.55, .3}, {.25, .7}, {.65, .85}}) a.fill(oval(1 + u * size, 1 + v * size, size / 4., size / 4., 2), spot);
    return a.outline().centre();
}

// Her brood: a grub, a woolly bear, a cocoon that walks, and a moth that came out too early.
static Art grub(Stance s) {
    Art a(24, 16);
    // Segments alternate between two heights, and the beat swaps them. The + 2 keeps the left side
    // of % from going negative for a bob down to -2: in C++ -1 % 2 is -1, which would push a
    // segment down instead of up.
    for (int k = 0; k < 3; ++k) a.part(oval(1 + k * 4, 7 - (k + s.beat + s.bob + 2) % 2 * 2, 8, 8, 2), green, 1, 1);
    return a.part(oval(13, 3 + s.bob, 10, 11, 2.2), bone, 1, 1).put(17, 6 + s.bob, "00 0/0W 0// 000/ W W").outline();
}
static Art woolly_bear(Stance s) {
    Art a(24, 20);
    // Nine bristles fan out from pi to 2 pi, which points upwards because rows count downwards.
    // Their length alternates with the beat, and striking stretches them all to 11.
    for (int k = 0; k < 9; ++k)
        a.part(ray(11, 12 + s.bob, pi + k * pi / 8, 4, s.mood == striking ? 11 : 10 - (k + s.beat) % 2, 2), ember, 0, 0, false);
    return a.part(oval(3, 7 + s.bob, 17, 11 - s.bob, 2.3), wood, 1, 2).put(12, 11 + s.bob, "ii ii/i0 i0").outline();
}
static Art cocoon(Stance s) {
    Art a(16, 24);
    a.fill(box(4 + s.feet.near_x / 2, 19, 2, 4) | box(10 + s.feet.far_x / 2, 19, 2, 4), 'E')
        .part(oval(2, 2 + s.bob, 12, 19, 2), "FIW", 1, 2);
    for (int y : {5, 14, 17}) a.fill(line({{4, y + 1 + s.bob}, {11, y - 1 + s.bob}}), '6');
    return a.put(4, 8 + s.bob, s.mood == striking ? "00000000/0WW00WW0/0ww00ww0/ 000000" : "00000000/0ww00ww0/ 000000").outline();
}
static Art mothling(Stance s) {
    Art a(24, 18);
    both(a, poly({{11, 8}, {2, 2 + (s.beat + s.bob + 2) % 2 * 5}, {3, 13}, {11, 13}}), pink, 1, 1).part(oval(8, 4, 8, 12, 2), bone, 1, 1);
    return a.put(9, 1, "i    i/ h  h/ h  h").put(9, 7, s.mood == striking ? "bb  bb///  00" : "00  00/00  00").outline();
}
// One shape serves as the remains of all four minions; only the ramp differs.
static Art husk(Ramp r) { return Art(18, 9).part(oval(1, 2, 16, 6, 2), r, 1, 1).put(9, 3, "0 0/ 0/0 0").outline(); }

SPRITES {
    using namespace boss_pose;
    add_boss("lampeater", lampeater, lampeater_dead(), {aims, swells, gathers, fans});
    add_boss("hearth", hearth, hearth_dead(), {hurls, aims, gathers, swells});
    add("hearth_poker", poker());
    add_boss("moth_mother", moth_mother, moth_mother_dead(), {hurls, fans});
    add("moth_egg", egg(9, bone, 'k'), egg(9, bone, 'e'), egg(9, pink, 'W'), egg(9, gold, 'b'));
    add("moth_egg_large", egg(16, ember, 'i'));
    add_minion("grub", grub, husk(green));
    add_minion("woolly_bear", woolly_bear, husk(wood));
    add_minion("cocoon", cocoon, husk(pale));
    add_minion("mothling", mothling, husk(pink));
}

}  // namespace art
