// Mechs, the paladin's giant, and their guns. An open cabin's rim is some 21 pixels high: the driver looks out from the chest up.
#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

struct Paint {
    // Most paints leave legs out and get steel. Fields are given in order, so whoever sets better
    // has to name the legs too.
    Ramp hull, trim, legs = steel;
    bool better = false;  // it wears a pennant and a star
};

// All are drawn on one sheet, with the driver in its middle and the floor at 50.
Art sheet() { return Art(60, 52); }

// Draws one leg from hip to foot. Pair 1 is the far leg, in darker shades and half a run ahead;
// kettle and stove draw it before the hull and pair 0 after it. Knee is how far the knee stands
// before or behind the hip.
void leg(Art& a, const Gait& g, double hip, int pair, Ramp r, double thick = 4, double knee = -3) {
    if (pair) r = {r.lo, r.lo, r.mid};
    // Fallen legs lie along the floor, one to each side, and take no step.
    if (g.down) return void(a.part(limb({{hip, 47}, {hip + (pair ? 13 : -12), 48.5}}, thick), r, 1, 1));
    // At beat 0 pair 0 is 4 behind its hip and pair 1 is 4 ahead; at beat 1 pair 0 is lifted by 2
    // while pair 1 stands.
    const Joint f = g.foot(pair, 4);
    // Only the hip takes the bob, so the foot keeps to the floor. The knee goes half the foot's
    // way: for hip 26 at beat 0 the foot is at 22 and the knee at 21.
    a.part(limb({{hip, 39. + g.bob}, {hip + knee + f.x / 2, 44 + f.y}, {hip + f.x, 48 + f.y}}, thick), r, 1, 1);
    a.part(oval(hip + f.x - thick, 47 + f.y, 2 * thick + 2, 4, 3.5), r, 1, 1).put(int(hip + knee + f.x / 2) - 1, int(43 + f.y), "ih/hg");
}

// One every 4 pixels to the right, so three from 21 sit at 21, 25 and 29. The height is cut to a
// whole pixel.
void rivets(Art& a, int x, double y, int count, char colour) {
    for (int i = 0; i < count; ++i) a.put(x + 4 * i, int(y), std::string(1, colour));
}

// The last step for all that stand on the common sheet: pennant and star, or the look of a wreck,
// and then the outline. Mast is the column of the pole, y the same shift the hull was drawn with.
Art finish(Art a, const Gait& g, const Paint& p, int mast, double y) {
    if (p.better && !g.down) {
        // The pole is drawn only where the sheet is still empty, so it seems to stand behind the
        // hull although it comes last.
        a.fill(box(mast, 8 + y, 1, 24) - a.drawn(), 'B')
            .part(poly({{mast + 0., 8 + y}, {mast - 9., 11 + y + g.sway}, {mast + 0., 15 + y}}), gold, 1, 1);
        a.put(mast + 6, int(35 + y), " i/iWi/ i");
    }
    // A wreck keeps its shape: the hull drops to its lowest shade and '1', and the lamps in
    // ghostly go dark.
    if (g.down) a.put(27, 39, "  0/ 00/00 0/ 0  0/ 0").recolour(p.hull, {'1', p.hull.lo, p.hull.lo}).recolour(ghostly, dark);
    return a.fill(box(0, 51, 60, 1), '.').rim().outline();
}

// It began as the engineer's kettle.
Art kettle(Gait g, const Paint& p) {
    Art a = sheet();
    // Every part of the body adds y, so this one number makes it bob or sink onto its fallen legs.
    // The legs get g instead.
    const double y = g.down ? 8 : g.bob;
    leg(a, g, 35, 1, p.legs);
    a.part(limb({{19, 32 + y}, {13, 30 + y}, {12, 37 + y}, {19, 39 + y}}, 2.6), wood, 1, 1)
        .part(limb({{20, 31 + y}, {19, 21 + y}}, 3.4), p.legs, 1, 1)
        .part(box(16, 19 + y, 6, 2), p.trim, 1, 0);
    if (!g.down) a.put(15 - g.sway, int(14 + y) - g.sway, " 88/8887/ 77");
    // The hull's oval starts at 26 but is cut above 30, which opens the cabin. The rim laid over
    // the cut starts at 29, that is 21 above the floor at 50.
    a.part(limb({{40, 38 + y}, {45, 35 + y}, {47, 29 + y}}, 5, 3), p.hull, 1, 1)
        .ball(oval(17, 26 + y, 26, 17, 2.5) & box(0, 30 + y, 60, 20), p.hull, 1.4, 2);
    a.part(oval(18, 29 + y, 24, 3, 4), p.trim, 1, 1)
        .part(oval(34, 33 + y, 7, 7, 2), p.trim, 1, 1)
        .part(oval(35.5, 34.5 + y, 4, 4, 2), ghostly, 1, 0, false);
    rivets(a, 21, 33 + y, 3, p.hull.hi);
    leg(a, g, 26, 0, p.legs);
    return finish(a, g, p, 17, y);
}

// A stove with shoulders.
Art stove(Gait g, const Paint& p) {
    Art a = sheet();
    const double y = g.down ? 8 : g.bob;
    leg(a, g, 37, 1, p.legs, 6, 1);
    // Whole division staggers the two pipes: 15 / 3 sets one at 16 and 20 / 3 sets the other at
    // 17, each with its cap a row higher.
    for (int x : {15, 20}) a.part(box(x, 11 + x / 3 + y, 4, 16), p.legs, 1, 1).part(box(x - 1, 10 + x / 3 + y, 6, 2), p.trim, 1, 0);
    if (!g.down) a.put(15, int(11 + y) + g.sway, " f/fif/eie");
    a.ball(oval(40, 26 + y, 10, 10, 2.6), p.hull, 1, 1)
        .part(poly({{15, 29 + y}, {45, 29 + y}, {42, 43 + y}, {18, 43 + y}}), p.hull, 1, 2)
        .part(box(14, 28 + y, 32, 3), p.trim, 1, 1);
    // Any sway but 0 shows the second picture of the fire, so in a run, where sway goes 0, 1, 0,
    // -1, it flickers on each beat.
    a.part(box(28, 33 + y, 13, 8), dark, 0, 0)
        .put(29, int(34 + y),
             g.down   ? ""
             : g.sway ? "f e f e f e/i f i f i f/i i W i i i/W i W W W i/W W W W W W"
                      : "e f e f e f/f i f i f i/i i i W i i/i W W W i W/W W W W W W");
    // Near leg and near shoulder come after the hull, as the far ones came before it.
    leg(a, g, 24, 0, p.legs, 6, 1);
    a.ball(oval(10, 26 + y, 13, 11, 2.6), p.hull, 1.2, 1.5).part(box(10, 34 + y, 13, 2), p.trim, 1, 0);
    return finish(a, g, p, 13, y);
}

// Low, wide, and never in a hurry to go forwards.
Art crab(Gait g, const Paint& p) {
    Art a = sheet();
    const double y = g.down ? 7 : g.bob;
    // The inner legs 1 and 2 come first, dark and with low knees; the outer 0 and 3 go over them
    // with knees 6 higher.
    for (int i : {1, 2, 0, 3}) {
        // The spread mirrors about the middle of the sheet, 30: leg 0 has its hip at 21 and its
        // foot at 6.3, leg 3 at 39 and 53.7.
        const double hip = 21 + i * 6, out = (i - 1.5) * 7;
        // Legs 0 and 2 step together, and 1 and 3 half a run later.
        const Joint f = g.foot(i % 2, 2.5);
        a.part(limb({{hip, 40 + y}, {hip + out, (i % 3 ? 43 : 37) + y + f.y}, {hip + out * 1.4 + f.x, 50 + f.y}}, 4.2, 2),
               i % 3 ? slate : p.legs, 1, 1);
    }
    a.ball(oval(11, 27 + y, 38, 16, 2.2) & box(0, 30 + y, 60, 20), p.hull, 1.4, 2)
        .part(oval(19, 29 + y, 22, 3, 4), p.trim, 1, 1)
        .fill(box(14, 39 + y, 32, 1), p.trim.mid);
    // Only the front eye, at 46, moves with sway; the other keeps still.
    for (int x : {41, 46})
        a.part(box(x, 26 + y, 2, 7), p.legs, 0, 1).part(oval(x - 1, 23 + y + (x == 46) * g.sway, 4, 5, 2), ghostly, 1, 1);
    rivets(a, 17, 36 + y, 7, p.hull.hi);
    return finish(a, g, p, 16, y);
}

// Brass and stretched silk: it hangs in the air.
Art dragonfly(Gait g, const Paint& p) {
    Art a = sheet();
    // Beat is how far the wing tips are lowered: 14 when fallen, 0 or 4 in idle, and 0 and 8 by
    // turns in flight. The lower wing takes .7 of it.
    const double y = g.down ? 9 : g.bob, beat = g.down ? 14 : g.beat < 0 ? 4. * g.sway : g.beat % 2 * 8.;
    a.part(limb({{22, 30 + y}, {13, 12 + y + beat}}, 2, 7), g.down ? pale : "rCW", 1, 1)
        .part(limb({{21, 31 + y}, {6, 21 + y + beat * .7}}, 2, 7), g.down ? pale : "noW", 1, 1);
    const Shape tail = limb({{22, 36 + y}, {10, 37 + y}, {3, 33 + y}}, 7, 3);
    // Bands on every fifth column, cut to the tail's shape.
    a.part(tail, p.hull, 1, 1).fill(tail & Shape{[](int x, int) { return x % 5 == 2; }}, p.trim.mid);
    // Two jets stand in for legs and go out with the fall. In flight their tips trail 3 behind.
    if (!g.down)
        for (int x : {22, 33})
            a.part(poly({{x + 0., 43 + y}, {x + 5., 43 + y}, {x + 2.5 - (g.beat >= 0) * 3, 50. - g.sway}}), ghostly, 1, 1)
                .part(box(x, 40 + y, 5, 3), p.legs, 1, 1);
    a.ball(oval(18, 27 + y, 25, 15, 2.3) & box(0, 30 + y, 60, 20), p.hull, 1.2, 2).part(oval(19, 29 + y, 22, 3, 4), p.trim, 1, 1);
    a.ball(oval(39, 29 + y, 12, 11, 2.2), p.trim, 1, 1).ball(oval(43, 29 + y, 8, 8, 2), ghostly, 1, 1);
    return finish(a, g, p, 19, y);
}

// Shut all round: whoever is inside stays dry.
Art diving_bell(Gait g, const Paint& p) {
    Art a = sheet();
    const double y = g.down ? 6 : g.bob;
    leg(a, g, 36, 1, p.legs, 5, 0), leg(a, g, 24, 0, p.legs, 5, 0);
    a.part(oval(9, 22 + y, 9, 19, 3), red, 1, 2)
        .part(limb({{13, 22 + y}, {14, 16 + y}, {21, 16 + y}}, 2), p.legs, 1, 0)
        .part(oval(26, 5 + y, 9, 9, 2) - oval(28.5, 7.5 + y, 4, 4, 2), p.legs, 1, 1);
    // The oval reaches down to 55 and is cut at 42, which leaves the sides of the bell steep; the
    // trim band hides the cut edge.
    a.ball((oval(15, 11 + y, 30, 44, 2.3) & box(0, 0, 60, 42 + y)), p.hull, 1.6, 2.4).part(box(13, 40 + y, 34, 5), p.trim, 1, 1);
    a.part(oval(26, 18 + y, 17, 16, 2), p.trim, 1, 1).part(oval(28, 20 + y, 13, 12, 2), g.down ? dark : cyan, 0, 2, false);
    // A sway of 1 leaves only the lower row of the eyes, which makes a blink; 0 and -1 keep them
    // open.
    if (!g.down) a.put(30, int(22 + y), " WW/WW/W").put(33, int(26 + y), g.sway > 0 ? "/00  00" : "W0  W0/00  00");
    rivets(a, 16, 42 + y, 8, p.trim.hi);
    return finish(a, g, p, 12, y);
}

// A lighthouse that was tired of its rock.
Art lighthouse(Gait g, const Paint& p) {
    Art a = sheet();
    // The run's bob of -1 is held at 0, so that the house does not lift off its track, which is
    // drawn at a fixed height. Fallen, the tower is shorter: its top drops to 24 while its foot
    // stays at 40.
    const double y = g.down ? 4 : std::max(0, g.bob), top = g.down ? 24 : 12 + y;
    const Shape tower = poly({{12, top}, {20, top}, {22, 40}, {10, 40}});
    // Bands of 5 rows counted from the top, so they bob with it: with top at 12, rows 12 to 16
    // stay white and 17 to 21 are painted.
    a.part(tower, white, 1, 2).part(tower & Shape{[=](int, int row) { return int(row - top) / 5 % 2 == 1; }}, p.hull, 1, 2, false);
    if (!g.down)
        a.part(box(12, top - 6, 8, 6), g.sway ? "iWW" : "hiW", 1, 1)
            .part(poly({{16, top - 11}, {23, top - 6}, {9, top - 6}}), p.hull, 1, 1)
            .part(box(10, top, 12, 2), p.trim, 1, 0);
    a.part(poly({{20, 30 + y}, {42, 30 + y}, {50, 37 + y}, {49, 43}, {9, 43}, {9, 38}, {20, 37}}), p.hull, 1, 2)
        .part(box(20, 29 + y, 22, 2), p.trim, 1, 0)
        .part(oval(44, 35 + y, 5, 5, 2), ghostly, 1, 1);
    const Shape track = oval(7, 41, 45, 10, 4);
    a.part(track, soot, 1, 1)
        .fill((track - oval(8, 42, 43, 8, 4)) & Shape{[=](int x, int) { return (x + 4 - std::max(0, g.beat)) % 4 < 2; }}, 'A');
    // The glint jumps a pixel on every beat, which makes the wheels seem to turn.
    for (int x = 10; x < 48; x += 8) a.part(oval(x, 43, 6, 6, 2), p.legs, 1, 1, false).put(x + 2 + (g.beat + 1) % 2, 45, "h");
    return finish(a, g, p, 24, y);
}

// The paladin, as large as he feels.
Art giant(Gait g, const Paint& p) {
    // On a smaller sheet than the mechs, so it does not go through finish but adds rim and outline
    // itself.
    Art a(40, 40);
    const int y = g.bob;
    a.part(poly({{12, 18. + y}, {20, 18. + y}, {16, 35}, {4. - g.sway, 34}}), blue, 1, 2);
    for (int pair : {1, 0}) a.part(oval(13 + 8 * pair + g.foot(pair).x, 32 + g.foot(pair).y, 7, 7, 4), pair ? Ramp("ggh") : p.trim, 1, 1);
    a.ball(oval(11, 19 + y, 18, 15, 3), p.hull, 1, 2).fill(box(12, 30 + y, 16, 1), 'g').put(19, 23 + y, "  h/ hih/hiWih/ hih/  h");
    // Five plumes in a fan, with tips at 8, 14, 20, 26 and 32. The outermost hang 2 * 2 * 1.6 =
    // 6.4 lower than the middle one. The helmet comes next and covers their roots.
    for (int i = -2; i <= 2; ++i) a.part(limb({{20, 13. + y}, {20. + 6 * i, 2. + y + i * i * 1.6}}, 6, 1), p.trim, 1, 1, false);
    a.ball(oval(12, 6 + y, 17, 15, 2.8), p.hull, 1, 1.5)
        .part(box(12, 12 + y, 17, 2) | box(21, 6 + y, 2, 7), p.trim, 1, 0)
        .fill(box(17, 15 + y, 11, 3), '0')
        .put(19, 16 + y, "iWi  iWi");
    return a.ball(oval(6, 18 + y, 10, 9, 2.3), p.trim, 1, 1).rim().outline();
}

// At half its size, for its blueprint.
Art icon(const Art& mech) {
    // Takes every second pixel of every second row, so 60 by 52 becomes 30 by 26 with the pivot at
    // 15, 17. Pixels lettered '0' are left out, and the small picture gets an outline of its own.
    Art a(mech.w / 2, mech.h / 2);
    for (int y = 0; y < a.h; ++y)
        for (int x = 0; x < a.w; ++x)
            if (const char c = mech.at(2 * x, 2 * y); c != '0') a.put(x, y, std::string(1, c));
    return a.outline().mark("pivot", a.w / 2, a.h * 2 / 3);
}

template <class Draw> void add_mech(const std::string& name, Draw draw, Paint paint) {
    add_gaits(name, [=](Gait g) { return draw(g, paint); });
}
// Its blueprint shows it in small.
template <class Draw> void add_researched_mech(const std::string& name, Draw draw, Paint paint) {
    // The icon is the first idle frame, halved, in the same paint.
    add(name + "_icon", icon(draw(Gait{}, paint)));
    add_mech(name, draw, paint);
}

// Guns turn about the joint that holds them.
Art jointed(Art a, int muzzle) {
    // Lays the joint over the gun's near end and sets pivot and muzzle on the same row. That row
    // is the middle one because the guns passed here have odd heights: 13 gives 6, and the joint
    // covers 3 to 9. Draw a new gun about that row.
    const int y = a.h / 2;
    return a.ball(oval(1, y - 3, 7, 7, 2), gold, 1, 1).put(4, y, "g").outline().mark("pivot", 4, y).mark("muzzle", muzzle, y);
}
Art gatling() {
    Art a(23, 9);
    a.part(box(11, 2, 11, 2) | box(11, 5, 11, 2), steel, 1, 0).part(box(18, 1, 2, 7), gold, 1, 1).part(box(6, 2, 6, 5), slate, 1, 1);
    return jointed(a.put(9, 3, "Wo/on"), 22);
}
Art blunderbuss() {
    Art a(24, 13);
    a.part(poly({{5, 4}, {15, 4}, {21, 1}, {21, 12}, {15, 9}, {5, 9}}), slate, 1, 1)
        .part(box(20, 1, 3, 11), gold, 1, 1)
        .part(box(10, 3, 2, 7), red, 1, 0);
    return jointed(a, 23);
}
Art poker() {
    Art a(36, 13);
    a.part(box(6, 5, 8, 3), slate, 1, 1)
        .part(poly({{13, 2}, {30, 2}, {35, 6}, {30, 11}, {13, 11}}), steel, 1, 2)
        .fill(box(15, 9, 16, 2) & a.drawn(), 'o');
    return jointed(a.part(box(11, 1, 3, 11), gold, 1, 1).put(17, 5, "0   0   0"), 12);
}
Art pincer() {
    Art a(25, 15);
    a.part(box(6, 6, 6, 3), steel, 1, 1)
        .ball(oval(9, 1, 15, 13, 2.1) - poly({{14, 7.5}, {25, 3}, {25, 12}}), red, 1, 1)
        .put(14, 6, "oo/oWo/oo");
    return jointed(a, 20);
}
Art rack() {
    Art a(20, 13);
    for (int y : {2, 7}) a.part(oval(12, y, 7, 4, 2), cyan, 1, 1);
    // The box goes over the tubes and leaves only their noses, from 14 on. It has no round joint,
    // so it sets its own marks, with the pivot in the box.
    return a.part(box(1, 1, 13, 11), slate, 1, 1).put(3, 3, "i0i0i0i0i/0i0i0i0i0").outline().mark("pivot", 6, 6).mark("muzzle", 18, 6);
}
Art sting() {
    Art a(26, 9);
    return jointed(a.part(poly({{5, 2}, {14, 2}, {25, 4.5}, {14, 7}, {5, 7}}), steel, 1, 1).put(9, 4, "ooooooooon"), 25);
}
Art cannon() {
    Art a(27, 13);
    a.part(oval(3, 1, 13, 11, 2.4) | box(10, 3, 14, 7), soot, 1, 1).part(box(22, 2, 4, 9) | box(14, 2, 2, 9), gold, 1, 1);
    return jointed(a, 26);
}
Art lens() {
    Art a(18, 15);
    a.part(poly({{4, 5}, {13, 1}, {13, 14}, {4, 10}}), gold, 1, 1).part(oval(11, 1, 6, 13, 2), ghostly, 1, 1);
    return jointed(a, 16);
}
Art red_button() {
    Art a(16, 13);
    a.ball(oval(3, 1, 10, 10, 2.2), red, 1, 1).part(box(1, 7, 14, 5), gold, 1, 1).put(2, 9, "00  00  00/ 00  00  00");
    // Pivot and muzzle are one point, so turning the button does not move its muzzle.
    return a.outline().mark("pivot", 8, 8).mark("muzzle", 8, 8);
}
// What a creature spits, as the weapon button shows it.
Art breath(Ramp r) {
    Art a(20, 13);
    a.part(poly({{1, 6}, {12, 2}, {12, 11}}) | oval(9, 1, 10, 11, 2), r, 1, 1).put(13, 4, "WW/WWW/ W");
    // The pivot is at the narrow end, from which the cloud widens.
    return a.outline().mark("pivot", 1, 6).mark("muzzle", 4, 6);
}

// A variant is the same drawing in another Paint. Only the mechs added through add_researched_mech
// get an icon as well.
SPRITES {
    add_mech("mech_0", kettle, {cyan, gold});
    add_mech("mech_0_s6", kettle, {"ghi", white, slate});
    add_mech("mech_0_s8", kettle, {"wxI", cyan, white});
    add_mech("mech_0_update", kettle, {blue, gold, steel, true});
    add_researched_mech("mech_1", stove, {"DEF", steel, slate});
    add_mech("mech_1_update", stove, {"aab", gold, steel, true});
    add_researched_mech("mech_2", crab, {"bec", bone});
    add_mech("mech_2_update", crab, {violet, gold, steel, true});
    add_researched_mech("mech_3", dragonfly, {green, gold});
    add_researched_mech("mech_4", diving_bell, {"gFi", steel, slate});
    add_researched_mech("mech_5", lighthouse, {red, gold});
    add_mech("giant", giant, {steel, gold});
    add("mech_seat", Art(14, 14).part(oval(1, 1, 12, 12, 3), "1aa", 1, 1).outline());

    add("mech_gatling", gatling());
    add("mech_blunderbuss", blunderbuss());
    add("mech_poker", poker());
    add("mech_pincer", pincer());
    add("mech_rack", rack());
    add("mech_sting", sting());
    add("mech_cannon", cannon());
    add("mech_lens", lens());
    add("mech_red_button", red_button());
    add("breath_fire", breath(ember));
    add("breath_frost", breath(ice));
}

}  // namespace
}  // namespace art::companion
