// Blasts of hammers, of energy and of the great bomb, ice that bursts out of the floor, and what they all leave there.
#include "pack/art/shots/shot_parts.h"

namespace art {

// Draws explosions, ice and floor stains pixel by pixel. A drawing function turns a moment t
// between 0 and 1, a beat or a height into one picture, and frames_of asks for such moments at
// even steps: a count of 7 gives 0, 1/6 and so on up to 1, and the count must be 2 or more, for it
// divides by count - 1. Shapes are joined, cut and crossed first and filled afterwards. Later
// fills cover earlier ones, so their order is part of the picture. The list at the end gives the
// frames their names.
template <class Draw> static std::vector<Art> frames_of(int count, Draw draw) {
    std::vector<Art> frames;
    for (int k = 0; k < count; ++k) frames.push_back(draw(k / (count - 1.)));
    return frames;
}
// Takes the middle and the full width and height, while oval wants the top left corner: around(22,
// 17, 22, 16) spans x from 11 to 33 and y from 9 to 25.
static Shape around(double x, double y, double w, double h) { return oval(x - w / 2, y - h / 2, w, h, 2); }
static const Shape every_other{[](int x, int y) { return (x + y) % 2 == 0; }};

// The heroes' fire burns blue: nobody need run from it.
static std::vector<Art> cold_fire(int size) {
    // The star is the flash; six billows follow, so there are seven frames. k counts along with
    // the strings, and the loop has no step of its own, hence the ++k after the comma in its body.
    std::vector<Art> frames = {star(size / 3, 6, cyan, .2)};
    for (int k = 1; const char* heat : {"noWWW", "qnoWW", "pqnoW", "ppqno", "4pqn", "4566"})
        frames.push_back(billow(size, burst(size, k / 6., .08), heat, k < 5)), ++k;
    return frames;
}

// A globe of light that swells, and bursts into a ring.
static Art energy(double t, Ramp r) {
    Art a(49, 49);
    const Way middle{0, 24};
    // The globe grows from 16 to 45 across and has no hole until t passes .3. The hole then grows
    // faster than the globe: at t = 1 it is 45 * .95 = 42.75 wide, which leaves a rim about one
    // pixel thick.
    const double size = 16 + 29 * std::sqrt(t), hole = t < .3 ? 0 : size * (.35 + .6 * t);
    Shape light = middle.disc(0, 0, size) - middle.disc(0, 0, hole);
    for (int k = 0; k < 8; ++k) {
        const Way to{k * circle / 8 + t, 24};
        // Eight wedges from the middle break the ring into arcs near the end. At t = 1 they are
        // 8.8 to either side at a distance of 30, which takes away almost three quarters of the
        // ring.
        if (t > .7) light = light - to.shape({{0, 0}, {30, -22 * (t - .6)}, {30, 22 * (t - .6)}});
        // These spokes run from .2 to .4 of the hole's width, and its edge lies at .5, so they
        // stay within the empty middle.
        if (t > .3 && t < .9) a.fill(to.line(hole * .2, 0, hole * .4, 0), r.hi);
    }
    shine(a, light, r);
    // What is left of the flash shrinks inside the hole: 8 wide at t = .5.
    if (t > .3 && t < .7) shine(a, middle.disc(0, 0, 20 * (.9 - t)), r);
    return a.outline(r.lo).centre();
}

// A wave runs over the floor from where the hammer fell, and throws up what `thrown` draws.
using Thrown = void (*)(Art& a, double x, double y, double t, Ramp r);
static Art hammer(double t, Ramp r, Thrown thrown) {
    Art a(72, 72);
    // The wave widens from 20 to 68 while its thickness falls from 16 to 3. The root makes it
    // start fast and slow down.
    const double wide = 20 + 48 * std::sqrt(t), thick = 13 * (1 - t) + 3;
    for (int k = 0; k < 7 && t < .8; ++k) {
        // The cracks are spread by k, not by t, for they must keep their directions from frame to
        // frame while they grow.
        const Way to{(k + .6 * chance(k)) * circle / 7, 36};
        // A crack starts at 7.8 long and has its full 26 once t is past about .23. Odd and even
        // ones bend to opposite sides.
        const double far = 26 * std::min(1., t * 3 + .3), bend = k % 2 ? 2.5 : -2.5;
        a.fill((to.line(2, 0, far / 2, bend) | to.line(far / 2, bend, far, 0)) & around(36, 36, 60, 44), t < .4 ? 'W' : r.mid);
    }
    // The hole's middle sits one pixel higher than the ring's, so the near side of the wave is two
    // pixels thicker than the far side.
    Shape ring = around(36, 36, wide, wide * .8) - around(36, 35, wide - thick, (wide - thick) * .8);
    // With seven frames this touches the last alone, as the one before it has t = .83. The ring
    // goes out by losing half of its pixels.
    if (t > .9) ring = ring & every_other;
    shine(a, ring, t < .7 ? r : Ramp{r.lo, r.lo, r.mid});
    if (t < .1) shine(a, poly({{36, 6}, {41, 30}, {56, 36}, {41, 40}, {36, 50}, {31, 40}, {16, 36}, {31, 30}}), r);
    // The first frame shows the blow itself, so nothing flies yet. Afterwards eight things stand
    // on an ellipse of .38 by .3 of the wave's width, a little inside its outer edge at .5 by .4.
    for (int k = 0; k < 8 && t > .1; ++k) {
        const double way = (k + .5 * chance(k + 3)) * circle / 8;
        thrown(a, 36 + std::cos(way) * wide * .38, 36 + std::sin(way) * wide * .3, t, r);
    }
    return a.outline(r.lo).centre();
}
// A throw that is highest, at 1, near t = .53. The factor .95 keeps it just short of landing: at t
// = 1 it still gives about .16.
static double hop(double t) { return std::sin(std::numbers::pi * std::min(1., t * .95)); }
// Takes a Ramp it doesn't need, because hammer calls whatever it throws through the one signature
// of Thrown.
static void rocks(Art& a, double x, double y, double t, Ramp) {
    a.part(around(x, y - 11 * hop(t), 7 - 4 * t, 6 - 3 * t), pale, 1, 1, false);
}
static void spikes(Art& a, double x, double y, double t, Ramp) {
    const double high = 16 * hop(t);
    // The whole spike is filled first and its left half over it, which gives it a lit side and a
    // dark one.
    a.fill(poly({{x - 3, y}, {x, y - high}, {x + 3, y}}), 'r').fill(poly({{x - 3, y}, {x, y - high}, {x, y}}), 'C');
}
static void sparks(Art& a, double x, double y, double t, Ramp) {
    if (t < .9) a.put(x - 2, y - 7 - 9 * t, "   WW/  WW/ WW/WWWWW/  WW/ WW/ W");
}

// The great bomb: a flash, a dome, and a toadstool of poisoned fire that slowly turns to smoke.
static Art nuclear(double t) {
    constexpr int size = 150, middle = size / 2, ground = 112;
    static const char* const heat[] = {"lWWWW", "klWWW", "kloWW", "jkloW", "jklW", "jjkl", "4jkl", "45jk", "4567", "456"};
    // Adding .5 rounds to the nearest string, so that a product like 6.9999 doesn't fall back to
    // the one before. t = 1 gives 9, the last index, so t must not go beyond 1.
    const std::string tones = heat[int(t * 9 + .5)];
    std::vector<Lump> lumps;
    // The cap climbs from y = 98 to y = 36. After t = .7 the lumps also shrink, down to .7 of
    // their size at the end.
    const double top = ground - 14 - 62 * std::sqrt(t), thin = t > .7 ? 1.7 - t : 1;
    // The skirt of dust: twenty lumps in a ring that runs outwards from 16 to 58, pressed flat by
    // .36 because it lies on the floor.
    for (int k = 0; k < 20; ++k) {
        const double way = k * circle / 20, far = 16 + 42 * std::sqrt(t);
        lumps.push_back({middle + std::cos(way) * far, ground + std::sin(way) * far * .36, (26 - 12 * t) * thin * (.8 + .3 * chance(k))});
    }
    // The stem is stacked from the ground up to the cap, nine pixels a step, so it gets longer as
    // the cap rises: two lumps at t = 0, eight at t = 1. The sine keeps it from being a straight
    // pole.
    for (double y = ground - 4; y > top; y -= 9) lumps.push_back({middle + 3 * std::sin(y), y, 22 * thin});
    Art a = billow(size, lumps, tones);
    lumps.clear();
    for (int k = 0; k < 11; ++k) {
        // A turn of 2.4 radians from lump to lump, with the root of k as distance, spreads the
        // lumps evenly over the cap without rows.
        const double way = k * 2.4, far = std::sqrt((k + .5) / 11) * (14 + 26 * std::sqrt(t));
        lumps.push_back({middle + std::cos(way) * far, top + std::sin(way) * far * .45, (30 + 10 * chance(k)) * thin});
    }
    // The cap is billowed on a canvas of its own and laid over the stem, so that it stands in
    // front rather than melting into one cloud with it. Pixels with '.' are empty and must not
    // wipe out the stem.
    const Art cap = billow(size, lumps, tones);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            if (cap.at(x, y) != '.') a.put(x, y, {cap.at(x, y)});
    // The pivot is where the bomb stood on the ground, not the middle of the canvas, for the cloud
    // rises from there.
    return a.mark("pivot", middle, ground);
}

static Art scorch() {
    Art a(44, 34);
    Shape soot = around(22, 17, 22, 16), rays = around(22, 17, 30, 22);
    for (int k = 0; k < 11; ++k) {
        // The sine is scaled by .75 since the mark lies on the floor. Each ray has its base across
        // its own direction, through (-s, c), and its tip at `far`.
        const double way = (k + .6 * chance(k)) * circle / 11, far = 14 + 7 * chance(k + 2), c = std::cos(way), s = std::sin(way) * .75;
        rays = rays | poly({{22 - s * 5, 17 + c * 4}, {22 + c * far, 17 + s * far}, {22 + s * 5, 17 - c * 4}});
        soot = soot | around(22 + c * 10, 17 + s * 10, 5, 4);
    }
    // From thin to dense: the rays keep half of their pixels, the soot is solid, and the burnt
    // middle goes on last.
    return a.fill(rays & every_other, '1').fill(soot, '1').fill(around(22, 17, 13, 9), '0').centre();
}

// Crystals, `grown` of their height out of the floor.
static Art& crystal(Art& a, double x, double foot, double wide, double high, double lean, Ramp r) {
    // The shoulder is at .72 of the height and is moved by the same share of the lean, so the
    // crystal tilts as a whole. With foot 32 and height 28 the shoulder is near y = 11.8 and the
    // top at 4.
    const double shoulder = foot - high * .72, top = foot - high, off = lean * .72;
    a.fill(poly({{x - wide, foot - 1},
                 {x - wide + off, shoulder},
                 {x + lean, top},
                 {x + wide + off, shoulder},
                 {x + wide, foot - 1},
                 {x, foot + 1}}),
           r.lo);
    // Three fills that all start at the left edge, each narrower than the one before: what stays
    // visible is a light left face, a middle one and a dark right one.
    a.fill(
        poly({{x - wide, foot - 1}, {x - wide + off, shoulder}, {x + lean, top}, {x + wide * .4 + off, shoulder}, {x + wide * .4, foot}}),
        r.mid);
    return a.fill(
        poly({{x - wide, foot - 1}, {x - wide + off, shoulder}, {x + lean, top}, {x - wide * .3 + off, shoulder}, {x - wide * .4, foot}}),
        r.hi);
}
static Art ice_wall(double grown) {
    Art a(30, 40);
    a.fill(around(15, 34, 28, 9), 'r').fill(around(14, 33, 22, 6), 'C');
    // Crystals whose foot is further down the canvas are drawn later, as they stand nearer. The
    // tallest is 30.8 high at a growth of 1.1 and ends at y = 1.2, so a bigger overshoot would
    // soon leave the canvas.
    crystal(a, 15, 32, 6, 28 * grown, 1, "qrC"), crystal(a, 8, 35, 4, 17 * grown, -3, "qrW"), crystal(a, 22, 36, 4, 20 * grown, 3, "qrC");
    crystal(a, 14, 37, 3, 9 * grown, 0, "rCW");
    return a.outline('p').mark("pivot", 15, 34);
}
static Art icicle(double grown, Ramp r) {
    Art a(20, 30);
    a.fill(around(10, 26, 14, 5), r.mid);
    crystal(a, 9, 26, 3, 22 * grown, 3, r), crystal(a, 5, 27, 2, 8 * grown, -2, r), crystal(a, 14, 27, 2, 10 * grown, 3, r);
    return a.outline(r.lo).mark("pivot", 10, 26);
}
// Growth shoots past its goal to 1.1 and settles at 1, which is the frame that stays.
template <class Draw> static std::vector<Art> rising(Draw draw) { return {draw(.3), draw(.75), draw(1.1), draw(1)}; }

// Where a cloud lies: a stain as wide as it reaches, on which bubbles come and go.
static Art stain(int beat, Ramp r) {
    Art a(98, 98);
    // Nine swells move the edge between 43 and 47. A beat shifts them by a quarter of a wave, so a
    // fifth beat would equal the first and the four frames loop without a jump.
    const Shape all{
        [=](int x, int y) { return std::hypot(x - 49, y - 49) < 45 + 2 * std::sin(std::atan2(y - 49, x - 49) * 9 + beat * circle / 4); }};
    a.fill(all & every_other, r.lo).fill(all - inner(inner(all)), r.mid);
    for (int k = 0; k < 14; ++k) {
        const double far = 38 * std::sqrt((k + .5) / 14), x = 49 + std::cos(k * 2.4) * far, y = 49 + std::sin(k * 2.4) * far;
        // Bubbles go through the widths 3, 5, 7 and 9, each starting at its own point of the
        // round. At 9 the inside is emptied, as if the bubble had burst: k = 1 does so at beat 2.
        const double size = 3 + (k + beat) % 4 * 2;
        a.fill(around(x, y, size, size), r.mid)
            .fill(around(x, y, size - 2, size - 2), size > 8 ? '.' : r.lo)
            .put(x - size / 4, y - size / 3, {r.hi});
    }
    return a.centre();
}

// The vampire's whirlpool. It is his, so it has the violet of night around its red.
static Art blood_hole(int beat) {
    Art a(82, 66);
    const auto arms = [=](double from, double to) {
        return Shape{[=](int x, int y) {
            const double dx = x - 40.5, dy = (y - 32.5) / .8, far = std::hypot(dx, dy);
            // Says how far a pixel is from the front of its arm, from 0 to 1. The angle counts
            // four arms, the distance winds them, and six beats make one round. fmod keeps the
            // sign of its argument, so 8 is added to keep the sum, which may start at -2, above
            // zero.
            const double along = std::fmod(std::atan2(dy, dx) * 4 / circle + far / 17 + beat / 6. + 8, 1);
            // The front of an arm reaches out to 39 and its tail to 30, which gives the rim its
            // teeth.
            return far < 39 - 9 * along && along >= from && along < to;
        }};
    };
    // Ever narrower slices from the same front lie on one another, so each arm fades from its
    // front backwards.
    a.fill(arms(0, 1), 's').fill(arms(0, .55), 'a').fill(arms(0, .2) & around(41, 33, 66, 52), 'v').fill(arms(0, .08), 'b');
    a.fill(around(41, 33, 30, 24), 'a').fill(around(41, 33, 25, 20), '1').fill(around(41, 34, 19, 14), '0');
    return a.outline('t').centre();
}

// A ring on the floor: something is about to fall there.
static Art landing_mark(Ramp r) {
    Art a(45, 37);
    const Shape ring = around(22.5, 18.5, 43, 35) - around(22.5, 18.5, 39, 31);
    // The two boxes cut gaps at top, bottom, left and right and leave four arcs; the small cross
    // marks the middle.
    return a.fill(ring - box(18, 0, 9, 37) - box(0, 15, 45, 7), r.mid).fill(box(22, 14, 1, 9) | box(17, 18, 11, 1), r.hi).centre();
}

// The ten frames of blast_nuclear match its ten heat strings one to one, so change both together.
// blood_hole is listed from beat 5 down to 0, which turns it the other way round than counting up
// would.
SPRITES {
    add("blast_cold_fire_large", cold_fire(64));
    add("blast_cold_fire_middle", cold_fire(42));
    both("blast_energy", cyan, pink, [](Ramp r) { return frames_of(7, [=](double t) { return energy(t, r); }); });
    for (auto [name, r, thrown] : {std::tuple<const char*, Ramp, Thrown>{"blast_hammer", cyan, rocks},
                                   {"blast_hammer_ice", "qrC", spikes},
                                   {"blast_hammer_lightning", "stu", sparks},
                                   {"foe_blast_hammer", ember, rocks}})
        add(name, frames_of(7, [r = r, thrown = thrown](double t) { return hammer(t, r, thrown); }));
    add("blast_nuclear", frames_of(10, nuclear));
    add("scorch_mark", scorch());
    add("ice_wall", rising(ice_wall));
    add("icicle", rising([](double grown) { return icicle(grown, "qrC"); }));
    add("foe_icicle", rising([](double grown) { return icicle(grown, "vxW"); }));
    add("bone_icicle", rising([](double grown) { return icicle(grown, "t8W"); }));
    for (auto [name, r] : {std::pair{"stain_plague", Ramp("klW")}, {"stain_violet", pink}})
        add(name, stain(0, r), stain(1, r), stain(2, r), stain(3, r));
    add("blood_hole", blood_hole(5), blood_hole(4), blood_hole(3), blood_hole(2), blood_hole(1), blood_hole(0));
    add("blood_drop", Art(9, 9).ball(oval(1, 1, 7, 7, 2), red).put(3, 2, "W").outline('t').centre());
    add("blood_bit", Art(3, 3).fill(oval(0, 0, 3, 3, 1), 'b').centre());
    both("landing_mark", cyan, red, landing_mark);
}

}  // namespace art
