/*
 * Draws the observatory's foes and registers them. The sextant and the prism go through finish(),
 * while the two scholars share one function, close their own outline and are registered with a
 * false at the end. Shapes may run past the canvas: the sextant's ring does, and is then cut to
 * the arc that is wanted.
 */
#include "pack/art/foes/creature.h"

namespace art {

using namespace creature;

// It measures the angle to you from both sides, and then it is sure.
static Art sextant(Pose p) {
    Art a(40, 40);
    const Ramp brass = p.coat(gold, pink);
    const int y = 6 + p.bob, arm = p.strikes() ? 9 : p.swing() * 5;
    // The ring has its middle at 20, y + 6 and a radius of 26. The four-cornered mask keeps the
    // lower part, which becomes the scale that the arm sweeps over.
    a.part(ring(-6, y - 20, 52, 52, 4) & poly({{20, y + 4}, {-2, y + 30}, {20, y + 50}, {42, y + 30}}), brass, 1, 1);
    both(a, line({{18, y + 7}, {4, y + 23}}, 2), brass, 1, 1).put(10, y + 28, "0         0        0/     0        0");
    // The arm hangs from a fixed point and its foot moves by arm, with the red weight along: 9 to
    // the side in a strike, 5 for each step of swing.
    a.part(line({{19, y + 8}, {19 + arm, y + 29}}, 2), tin, 0, 1).part(oval(17 + arm, y + 27, 6, 5), red, 1, 1);
    a.part(box(25, y + 4, 11, 4) | box(35, y + 3, 3, 6), p.coat(cyan, violet), 1, 1).ball(oval(12, y, 16, 15, 2.1), brass, 1, 1.6);
    mouth(eyes(a, 15, y + 4, 2, p), 17, y + 10, 6, p);
    return finish(a, p, halo, 20, y);
}

// White goes in; what comes out depends on its mood.
static Art prism(Pose p) {
    Art a(42, 36);
    const Ramp glass = p.coat("noW", "cfW");
    const int y = 6 + p.bob, far = p.strikes() ? 41 : 37;
    // Each band starts where the one before ends: rows y + 5 to y + 8, then y + 8 to y + 11. k
    // picks the band's colour letter as well. The glass goes over their common point, and a fallen
    // prism throws no light.
    for (int k = 0; k < 4 && !p.fallen; ++k) a.fill(poly({{20, y + 13}, {far, y + 5 + k * 3}, {far, y + 8 + k * 3}}), "bhlt"[k]);
    a.part(poly({{17, y}, {2, y + 25}, {24, y + 28}}), glass, 1, 1)
        .part(poly({{17, y}, {24, y + 28}, {32, y + 22}}), p.coat(cyan, ember), 0, 1, false);
    mouth(eyes(a.fill(line({{15, y + 6}, {12, y + 11}}), 'W'), 10, y + 14, 2, p), 11, y + 21, 8, p);
    // The glass stands left of the middle to leave room for the light, so the pivot is set at 17
    // and not at 21, half the canvas.
    return finish(a, p, halo, 17, y).mark("pivot", 17, 36);
}

// The Astronomer's class. They stand in a row, and answer all at once.
static Art scholar(Pose p, bool prefect) {
    Art a(34, 38);
    const int y = 21 + p.bob;
    for (int k = 0; k < 5; ++k)
        a.part(ray(17, y, -pi / 2 + k * 2 * pi / 5, 2, p.strikes() ? 17 : 16, 7), prefect ? ember : gold, 1, 1, false);
    a.ball(oval(9, y - 8, 16, 16, 2), prefect ? ember : gold, 0, .5, false);
    mouth(eyes(a, 12, y - 4, 2, p), 14, y + 3, 6, p);
    if (prefect)
        a.part(box(12, y - 13, 10, 5), soot, 1, 1).part(oval(5, y - 18, 24, 8, 1.1), "256", 1, 1).put(26, y - 14, "i/i/i/ii/ii");
    else
        a.put(13, y + 6, "bb    bb/bbbccbbb/aa    aa");
    return a.rim().outline();
}

SPRITES {
    add_creature("sextant", sextant, topples);
    add_creature("prism", prism, topples);
    add_creature(
        "star_pupil", [](Pose p) { return scholar(p, false); }, topples, false);
    add_creature(
        "prefect", [](Pose p) { return scholar(p, true); }, topples, false);
}

}  // namespace art
