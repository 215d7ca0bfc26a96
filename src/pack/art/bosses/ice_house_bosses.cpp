/*
 * Paints the porter, the beacon and the sorbet, two smaller creatures and the things that go with
 * them, and registers the pictures by name. The living ones are functions of a Stance, whose mood,
 * beat, bob and feet are turned into pixel offsets at the top of a function and then used by its
 * parts. What stands on the ground mostly leaves out the bob, so bodies move above feet that stay
 * down. Order is depth: later parts hide the roots and cut edges of earlier ones. Two helpers, for
 * icicles and for scoops of ice, build shapes from repeated pieces.
 */
#include "pack/art/bosses/boss_kit.h"

namespace art {

// Constants at namespace level are private to their source file, so these two names do not clash
// with the same names in another one.
constexpr Ramp snow = "BCW", frost = "qrC";

// Hangs an icicle every five pixels, four wide, for as long as its left edge lies within w; the
// last may stick out by up to three. Lengths run 4, 6, 8, 5, 7 and then repeat, which looks uneven
// but is the same on every frame. A width of 36 gives eight of them.
static Art& icicles(Art& a, int x, int y, int w) {
    for (int k = 0; k * 5 < w; ++k) a.part(poly({{x + k * 5, y}, {x + k * 5 + 4, y}, {x + k * 5 + 2, y + 4 + k * 7 % 5}}), frost, 1, 1);
    return a;
}

// He has carried the same block up from the cellar since the last summer. Nobody signs for it.
static Art porter(Stance s) {
    Art a(62, 62);
    const Ramp hide = raging(s) ? red : wood;
    const int y = 3 + s.bob - (s.mood == casting ? 2 : 0), gape = s.mood == striking ? 6 : s.mood == calm ? 0 : 3;
    // The block of ice goes on first, so the body painted later covers its lower corner and it
    // sits behind the back.
    a.part(poly({{5, 4 + y}, {26, y}, {29, 24 + y}, {7, 28 + y}}), frost, 1, 3)
        .fill(line({{9, 8 + y}, {15, 7 + y}}) | line({{9, 10 + y}, {10, 15 + y}}), 'W');
    // The feet take their own offsets and not y, so they stay on the floor while the body bobs.
    for (auto [x, low] : {std::pair{9 + s.feet.near_x, s.feet.near_y}, {37 + s.feet.far_x, s.feet.far_y}})
        a.part(oval(x, 54 + low, 17, 7, 2.2), hide, 1, 1).put(x + 4, 58 + low, "0  0  0/0  0  0");
    a.part(oval(6, 19 + y, 50, 36, 2.5), hide, 1, 4);
    // The coat is the oval of the body, cut off above 33 + y and opened by a wedge in front. Its
    // numbers have to stay those of the body above, or the coat no longer fits.
    const Shape coat = oval(6, 19 + y, 50, 36, 2.5) & box(0, 33 + y, 62, 30);
    a.part(coat - poly({{22, 30 + y}, {40, 30 + y}, {36, 60}, {26, 60}}), blue, 1, 3);
    for (int low : {39, 45}) a.put(18, low + y, "ih/hg").put(42, low + y, "ih/hg");
    a.part(oval(15, 6 + y, 32, 26, 2.4), hide, 1, 3);
    glare(a, 30.5, 13 + y, 16, bone, hide, s);
    // With a gape of 0 the mouth ends at 30 + y, mostly behind the muzzle painted after it. At 6
    // it is 13 high and shows well below.
    a.fill(oval(24, 26 + y, 14, 4 + gape * 1.5, 2.2), '0');
    // The tusks are rooted at 23 and swing outwards with the gape: at 6 the tip goes from 24 to
    // 18, and the other side mirrors it.
    both(a, taper({{23, 28 + y}, {22 - gape / 2, 38 + y}, {24 - gape, 47 + y}}, 6, 2), snow, 1, 1);
    both(a, oval(15, 20 + y, 17, 11, 2.2), skin, 1, 2).part(oval(27, 18 + y, 8, 5, 2.2), dark, 1, 0);
    a.put(18, 24 + y, "G  G  G/  G  G").put(36, 24 + y, "G  G  G/ G  G");
    a.part(box(22, y, 18, 8), blue, 1, 2).part(box(22, 5 + y, 18, 2), gold, 0, 0).part(oval(19, 7 + y, 24, 4, 2.4), coal, 1, 0);
    return a.put(29, 1 + y, "iiii/ihhi/ hh").rim().outline();
}
static Art porter_dead() {
    Art a(72, 34);
    a.part(oval(1, 26, 26, 7, 2), frost, 1, 0)
        .part(box(5, 17, 12, 12), frost, 1, 2)
        .part(poly({{20, 24}, {14, 12}, {24, 15}, {28, 24}}), wood, 1, 1);
    a.part(oval(19, 10, 38, 23, 2.4), blue, 1, 3).part(oval(44, 12, 24, 21, 2.3), wood, 1, 2).part(oval(52, 15, 16, 10, 2), skin, 1, 1);
    a.part(taper({{57, 17}, {56, 3}}, 5, 2) | taper({{64, 17}, {66, 4}}, 5, 2), snow, 1, 1);
    return dead_eye(a, 48, 24).put(30, 15, "ih    ih/hg    hg").rim().outline();
}
// One hand for two pictures. With tongs the arm is 9 long and not 14, and covers the place where
// the tongs meet. Both share one pivot, so either can take the other's place.
static Art flipper(bool tongs) {
    Art a(26, 18);
    if (tongs) a.part(line({{10, 8}, {17, 2}, {23, 6}}, 2) | line({{10, 8}, {17, 14}, {23, 10}}, 2), steel, 1, 0);
    a.part(oval(1, 4, 9, 10, 2.4), blue, 1, 1).part(oval(6, 4, tongs ? 9 : 14, 10, 2.2), wood, 1, 1).fill(box(7, 5, 2, 8), 'h');
    return a.outline().mark("pivot", 4, 9);
}

// The harbour froze, and the ships stopped coming. It went to look for them.
static Art beacon(Stance s) {
    Art a(50, 76);
    const Ramp light = raging(s) ? Ramp("bcW") : Ramp("hiW");
    // Only the lamp house and its roof use raise; the tower and the eye stay where they are.
    const int y = 3 + s.bob, raise = s.mood == casting ? 3 : 0;
    for (auto [x, low] : {std::pair{6 + s.feet.near_x, s.feet.near_y}, {28 + s.feet.far_x, s.feet.far_y}})
        a.part(poly({{x, 74 + low}, {x + 2, 66 + low}, {x + 13, 65 + low}, {x + 16, 74 + low}}), stone, 1, 2);
    const Shape tower = poly({{14, 28 + y}, {36, 28 + y}, {42, 65 + y}, {8, 65 + y}});
    a.part(tower, snow, 1, 4);
    // A stripe climbs seven pixels from left to right and is drawn wider than the tower. Cutting
    // it with the tower shape gives it the sloping sides.
    for (int band : {35, 52})
        a.part(tower & poly({{0, band + y + 4}, {50, band + y - 3}, {50, band + y + 5}, {0, band + y + 12}}), red, 0, 4, false);
    const int gape = attacking(s) ? 13 : raging(s) ? 9 : 6;
    maw(a, 25, 44 + y, 20, gape, light.lo);
    a.part((oval(4, 59 + y, 20, 9, 2) | oval(22, 61 + y, 24, 7, 2)), snow, 1, 2);

    // The top goes up by raise and the height grows by as much, so the floor stays on the tower.
    // Without a bob and with a raise of 3 the top moves from 14 to 11, and the bottom remains at
    // 31.
    a.part(box(12, 11 + y - raise, 26, 17 + raise), light, 2, 0)
        .fill(box(12, 11 + y - raise, 2, 17 + raise) | box(36, 11 + y - raise, 2, 17 + raise), '1');
    // Hurt shuts the eye into two strokes that meet in a point. Otherwise it is built up from the
    // outside in, and the lid goes on last, because it has to cut into the top of the eye to make
    // the frown.
    if (s.mood == hurt)
        a.fill(line({{19, 15 + y}, {30, 19 + y}, {19, 23 + y}}, 2), '0');
    else
        a.fill(oval(18, 13 + y, 14, 13, 2), light.lo)
            .fill(oval(20, 15 + y, 10, 9, 2), '0')
            .fill(oval(23, 17 + y, 4, 6, 2), attacking(s) ? 'W' : light.mid)
            .fill(poly({{14, 11 + y}, {36, 11 + y}, {36, 13 + y}, {25, 17 + y}, {14, 13 + y}}), '1');
    a.part(poly({{8, 12 + y - raise}, {25, 1 + y - raise}, {42, 12 + y - raise}}), red, 1, 2);
    a.part(poly({{13, 8 + y - raise}, {25, y - raise}, {35, 7 + y - raise}, {28, 6 + y - raise}, {22, 8 + y - raise}}), snow, 1, 1);
    // The gallery is painted after the icicles and covers their top row, so they seem to grow from
    // under it.
    icicles(a, 7, 30 + y, 36).part(box(5, 27 + y, 40, 4), coal, 1, 1);
    for (int x : {5, 9, 39, 43}) a.fill(box(x, 22 + y, 2, 5), '5');
    return a.fill(box(5, 22 + y, 6, 1) | box(39, 22 + y, 6, 1), '7').rim().outline();
}
static Art beacon_dead() {
    Art a(74, 32);
    // The shape is kept because the stripes are cut with it. They stand upright here, as the tower
    // is lying on its side.
    const Shape tower = poly({{5, 4}, {44, 10}, {44, 28}, {5, 30}});
    a.part(tower, snow, 1, 3)
        .part(tower & (box(12, 0, 8, 32) | box(30, 0, 8, 32)), red, 0, 3, false)
        .fill(line({{25, 7}, {22, 16}, {27, 21}, {24, 29}}), '0');
    a.part(box(46, 11, 13, 18), deep, 1, 1).part(box(43, 6, 4, 25), coal, 1, 1).part(poly({{59, 8}, {72, 21}, {59, 31}}), red, 1, 2);
    return dead_eye(a, 50, 17, '7').part(oval(1, 24, 22, 7, 2), snow, 1, 1).rim().outline();
}
static Art beacon_lens() {
    Art a(30, 16);
    a.part(poly({{13, 5}, {24, 2}, {24, 14}, {13, 11}}), gold, 1, 2)
        .part(oval(21, 1, 7, 14, 2), gold, 1, 1)
        .fill(oval(23, 3, 4, 10, 2), 'W');
    return a.outline().mark("pivot", 1, 8);
}

// A dome with a ragged lower edge. The oval is a quarter taller than h and cut off at y + h - 2,
// which leaves a flat underside, and small ovals along it reach down to y + h + 1. They are w / 4
// + 1 wide but w / 5 apart, so they overlap without gaps. For x 10 and w 40 they start at 9, 17,
// 25, 33 and 41. The cutting box ends at 99, so a scoop has to stay left of that.
static Shape scoop_of(double x, double y, double w, double h) {
    Shape ice = oval(x, y, w, h * 1.25, 2.1) & box(0, 0, 99, y + h - 2);
    for (double at = x - 1; at < x + w - 3; at += w / 5) ice = ice | oval(at, y + h - 6, w / 4 + 1, 7, 2);
    return ice;
}
// Ordered for a wedding that was called off. It has had time to turn bitter.
static Art sorbet(Stance s) {
    Art a(60, 68);
    const Ramp berry = raging(s) ? red : pink, lime = raging(s) ? ember : green;
    // Striking pushes the whole pile down by 3. Casting throws up the rear scoops, which subtract
    // toss; the front one with the face does not and stays put.
    const int y = 3 + s.bob + (s.mood == striking ? 3 : 0), toss = s.mood == casting ? 3 : 0, sway = s.beat % 2;
    a.part(oval(17 + s.feet.near_x, 61, 26, 6, 2.2), frost, 1, 1).part(box(27, 54, 6, 9), frost, 1, 1);
    a.part(poly({{40, 22 + y}, {50, 4 + y}, {58, 11 + y}}), "EFI", 1, 1).put(47, 10 + y, " E E/E E E/ E E/E E");
    a.part(scoop_of(18 + sway, 6 + y - toss, 23, 16), bone, 1, 3).ball(oval(26 + sway, 1 + y - toss, 8, 8, 2), red, 1.4, 1);
    a.part(scoop_of(3, 20 + y - toss, 22, 19), lime, 1, 3).part(scoop_of(35, 21 + y - toss, 22, 18), gold, 1, 3);
    a.part(scoop_of(10, 18 + y, 40, 27), berry, 2, 4);
    glare(a, 29.5, 26 + y, 17, snow, berry, s);
    maw(a, 30, 36 + y, attacking(s) ? 18 : 14, attacking(s) ? 8 : 4);
    a.put(19, 21 + y, "W     i     o/   o     W      i");
    // The bowl is the lower part of an oval and takes no y, so it stands still while the ice bobs
    // in it. It has to follow the scoops to hide their undersides.
    a.part(oval(4, 34, 52, 24, 2.3) & box(0, 47, 60, 20), frost, 1, 3).part(box(3, 46, 54, 3), snow, 1, 1);
    for (int x : {14, 23, 34, 44}) a.fill(box(x, 50, 1, 4), 'C');
    // The drips start at 45, one pixel above the rim, and come after it so that they run over the
    // edge. Two of them grow by a pixel on odd beats.
    for (auto [x, length] : {std::pair{8, 4}, {18, 7 + sway}, {39, 5}, {48, 3 + sway}})
        a.part(taper({{x, 45}, {x, 46 + length}}, 4, 4), berry, 1, 1);
    return a.rim().outline();
}
static Art sorbet_dead() {
    Art a(72, 30);
    a.part(oval(16, 19, 54, 10, 2.2), pink, 1, 2).part(oval(48, 17, 18, 7, 2), green, 1, 1).part(oval(24, 14, 26, 12, 2), pink, 1, 2);
    a.part(oval(1, 2, 34, 27, 2.3) & box(9, 0, 12, 30), frost, 1, 2)
        .part(box(19, 1, 3, 28), snow, 1, 1)
        .part(box(2, 13, 8, 4) | box(1, 8, 3, 14), frost, 1, 1);
    return dead_eye(dead_eye(a, 29, 18), 39, 18).ball(oval(58, 21, 7, 7, 2), red, 1.4, 1).rim().outline();
}
static Art spoon() {
    Art a(34, 12);
    a.part(box(10, 5, 14, 2), steel, 1, 0).part(oval(21, 1, 12, 10, 2), steel, 1, 2).part(oval(8, 3, 6, 6, 2), pink, 1, 1);
    return a.outline().mark("pivot", 1, 6);
}

static Art scoop(Stance s) {
    Art a(20, 18);
    // What the bob adds to the top is taken from the height below, so the scoop squashes and does
    // not hop: with a bob of 1 it starts at 3 and is 13 high, and y plus height remains 16.
    const int y = 2 + s.bob;
    a.part(scoop_of(2, y, 16, 14 - s.bob), pink, 1, 2).put(6, y + 1, "W  i/      o");
    return a.put(5, y + 5, s.mood == hurt ? "00     00" : "00     00/ 0W   W0")
        .put(8, y + 9, s.mood == striking ? "0000/0aa0" : "0000")
        .rim()
        .outline();
}
static Art scoop_dead() { return Art(22, 8).part(oval(1, 2, 20, 5, 2), pink, 1, 1).put(6, 3, "0 0   0 0").outline(); }

static Art snow_lantern(Stance s) {
    Art a(22, 26);
    const int y = 1 + s.bob;
    // Snowballs from the ground up, so that upper ones overlap lower ones. The bottom row, from 17
    // on, leaves out y and stays on the ground while the rest bobs.
    for (auto [x, low] : {std::pair{1, 17}, {13, 17}, {7, 18}, {2, 10}, {12, 10}, {4, 5}, {10, 5}, {7, 1}})
        a.ball(oval(x, low + (low < 17 ? y : 0), 8, 7, 2), snow, 1, 1);
    a.fill(oval(6, 10 + y, 10, 10, 2.4), '1');
    // The flame gets larger sizes when striking, and the eyes go on after it, or it would cover
    // them.
    return blaze(a, 11, 19 + y, s.mood == striking ? 9 : 7, s.mood == striking ? 12 : 9, s.beat + s.bob).put(9, 15 + y, "0  0").outline();
}
static Art snow_lantern_dead() {
    Art a(26, 11);
    for (auto [x, y] : {std::pair{1, 3}, {16, 3}, {6, 1}, {11, 3}}) a.ball(oval(x, y, 8, 7, 2), snow, 1, 1);
    return a.outline();
}

// The porter's two hands come from the same function under two names. Minions are registered
// without a list of poses.
SPRITES {
    using namespace boss_pose;
    add_boss("porter", porter, porter_dead(), {leaps, aims, fans, calls, whirls});
    add("porter_flipper", flipper(false));
    add("porter_tongs", flipper(true));
    add_boss("beacon", beacon, beacon_dead(), {beams, fans, swells, aims});
    add("beacon_lens", beacon_lens());
    add_boss("sorbet", sorbet, sorbet_dead(), {whirls, stamps, swells});
    add("sorbet_spoon", spoon());
    add_minion("scoop", scoop, scoop_dead());
    add_minion("snow_lantern", snow_lantern, snow_lantern_dead());
}

}  // namespace art
