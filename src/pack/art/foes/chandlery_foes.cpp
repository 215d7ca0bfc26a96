/*
 * Draws seven foes of wax, wick and metal for any Pose and registers them as creatures. In each
 * function y follows the bob and a lean, low or flap value carries the strike or the step, while
 * feet and bases mostly keep fixed rows so that the foe stays on the ground. Parts go from back to
 * front, then the face, then finish, which gets three_flames and the place for them. A part added
 * later must take the same offsets as its neighbours, or it comes loose when the foe moves.
 */
#include "pack/art/foes/creature.h"

namespace art {

using namespace creature;

// Dipped once too seldom, and thin-skinned ever since.
static Art taper(Pose p) {
    Art a(26, 48);
    const Ramp stick = p.coat(green, violet);
    const int y = 10 + p.bob, lean = p.strikes() ? 3 : p.swing();
    boots(a, 8, 44, p.feet, gold, 6);
    // Only the top corners of the candle lean, while its foot stays in the holder; wax, face and
    // flame share the lean to stay on top of it.
    a.part(ring(1, 33, 8, 8, 2), gold, 1, 1).part(poly({{8 + lean, y}, {19 + lean, y}, {17, 40}, {10, 40}}), stick, 1, 2);
    a.part(rows(8 + lean, y - 1, " #########/###########/###########/## ### ####/##  #    ##/          #"), wax, 1, 1);
    a.fill(line({{11, 33}, {16, 29}}) | line({{11, 38}, {16, 34}}), stick.lo).part(oval(4, 39, 20, 5, 2.2), gold, 1, 1);
    mouth(eyes(a, 9 + lean, y + 6, 1, p), 11 + lean, y + 12, 6, p);
    if (!p.fallen) flame(a, 14 + lean, y - 1, p.beat + p.bob);
    return finish(a, p, three_flames, 14 + lean, y + 2);
}

// A ball of wick that has learnt to spin more.
static Art wick_spider(Pose p) {
    Art a(42, 34);
    const Ramp twine = p.coat(wax, cyan);
    const int y = 10 + p.bob;
    for (int leg = 0; leg < 3; ++leg) {
        // While it moves, every other leg is two rows up, and the beat swaps them. A beat of 0
        // without an upward bob counts as standing and lifts none. In a strike the first pair
        // rises by 12 more, from row 31 to 19 when it was not already lifted.
        const int lift = (leg + p.beat) % 2 * (p.beat || p.bob < 0 ? 2 : 0) + (p.strikes() && !leg ? 12 : 0);
        both(a, line({{15, y + 11 + leg}, {5 + leg * 3, y + 4 + leg * 4}, {1 + leg * 5, 31 - lift}}, 2), p.coat(violet, pink), 0, 1);
    }
    const Shape ball = oval(11, y, 20, 19, 2.1);
    // The threads are large rings, mostly outside the ball, of which only the arcs crossing it are
    // kept.
    a.ball(ball, twine, 1, 1.6).fill(ball & (ring(4, y + 2, 30, 26) | ring(14, y - 12, 26, 20) | line({{13, y + 3}, {24, y}})), twine.lo);
    a.fill(oval(14, y + 8, 15, 8, 2.6), '0');
    glare(a, 17, y + 10, 3, p).put(17, y + 16, "WW     WW/ W     W/ W     W").put(21, y - 2, "0/0");
    if (!p.fallen && !p.elite) flame(a, 21, y - 2, p.beat + p.bob);
    return finish(a, p, three_flames, 21, y - 1);
}

// It has one idea, and can't wait to have it.
static Art match(Pose p) {
    Art a(28, 42);
    const Ramp head = p.coat(red, blue);
    // It leans into its run; the same test as for the spider's legs tells moving from standing.
    const int y = 6 + p.bob, lean = p.beat || p.bob < 0 ? 3 : 0;
    // The feet's own offsets are set three columns apart to each side of the hip, so that the legs
    // never start from one line. The last two points of each line make a short foot pointing
    // forward.
    for (auto [dx, dy] : {std::pair{p.feet.far_x + 3, p.feet.far_y}, {p.feet.near_x - 3, p.feet.near_y}})
        a.part(line({{12, 32}, {12 + dx, 39 + dy}, {14 + dx, 39 + dy}}, 2), wax, 0, 1);
    a.part(line({{12, y + 18}, {6, y + 17 + p.swing() * 2}, {3, y + 11}}, 2) | line({{14, y + 18}, {21, y + 19}, {23, y + 15}}, 2), wax, 0,
           1);
    a.part(poly({{11 + lean, y + 12}, {16 + lean, y + 12}, {16, 34}, {11, 34}}), wax, 1, 1);
    a.ball(oval(6 + lean, y, 15, 16, 2.2), head, 1, 1.6);
    mouth(eyes(a, 9 + lean, y + 5, 2, p), 11 + lean, y + 11, 6, p);
    return finish(a, p, three_flames, 13 + lean, y);
}

// It serves everybody, whether they are hungry or not.
static Art ladle(Pose p) {
    Art a(38, 42);
    const Ramp metal = p.coat(tin, pink);
    const int y = 22 + p.bob;
    boots(a, 16, 38, p.feet, soot, 7);
    a.part(line({{12, y + 3}, {8, y - 14}, {6, y - 18}, {2, y - 17}, {1, y - 13}}, 3), metal, 1, 1);
    // The bowl is the lower half of a tall oval, cut at row y + 1. The flat oval after it has its
    // middle on that same row and so covers the cut with a rim.
    a.ball(oval(10, y - 13, 26, 29, 2.1) & box(0, y + 1, 38, 20), metal, 0, 1.2).part(oval(10, y - 3, 26, 8, 2), metal, 1, 0);
    a.part(oval(12, y - 2, 22, 6, 2) | rows(30, y + 2, "####/ ###/  ##/  ##/   #"), "hiW", 1, 1, false);
    if (p.strikes()) a.part(oval(22, y - 9, 7, 9, 2) | oval(31, y - 10, 4, 4, 2) | oval(16, y - 7, 3, 3, 2), "hiW", 1, 1);
    mouth(eyes(a, 17, y + 6, 3, p), 20, y + 12, 6, p);
    return finish(a, p, three_flames, 22, y - 2);
}

// Whatever it runs over is sealed for good.
static Art wax_beetle(Pose p) {
    Art a(44, 30);
    const Ramp shell = p.coat(cyan, gold);
    const int y = 7 + p.bob, low = p.strikes() ? 3 : 0;
    for (int leg = 0; leg < 3; ++leg)
        a.part(line({{9 + leg * 8, 22}, {6 + leg * 9 + (leg % 2 ? p.feet.far_x : p.feet.near_x), 27}}, 2), violet, 0, 1);
    // In a strike the tip of the brush falls twice as far as its root, 6 rows against 3, and moves
    // three columns forward, so it is swept down and not just lowered.
    a.part(poly({{33, y + 11 + low}, {39, y + 6 + low}, {37 + low, y - 3 + low * 2}, {43, y + 5 + low}, {40, y + 14 + low}}), wax, 1, 1);
    a.part(oval(26, y + 7 + low, 13, 11, 2.3), violet, 1, 2);
    // The dome is cut after row y + 16, and the band laid over its last two rows gives it a firm
    // lower edge.
    a.ball(oval(2, y, 28, 28, 2.2) & box(0, 0, 44, y + 17), shell, 1, 1.2).part(box(2, y + 15, 28, 2), shell, 0, 1);
    a.part(oval(10, y + 3, 12, 10, 2) | box(12, y + 12, 2, 4), red, 1, 1).fill(ring(13, y + 5, 6, 6), 'a');
    eye(a, 32, y + 9 + low, p);
    return finish(a, p, three_flames, 16, y);
}

// Four barrels, and a candle loaded in each.
static Art mould(Pose p) {
    Art a(34, 39);
    const Ramp metal = p.coat(blue, ember);
    const int y = 12 + p.bob;
    for (int k = 0; k < 4; ++k) {
        // Candles stand alternately 2 and 5 rows out at a bob of 0, and the other way round at 1,
        // so they seem to pump. A strike pushes all four out to 7.
        const int x = 4 + k * 7, up = p.strikes() ? 7 : 2 + (k + p.bob) % 2 * 3;
        // The extra row of height carries each candle down behind the plate, which is drawn later
        // and hides its end.
        a.part(box(x + 1, y - up, 3, up + 1), wax, 1, 1).put(x + 1, y - up - 3, p.fallen ? "" : " i/iW/ e");
        a.part(poly({{x, y + 10}, {x + 5, y + 10}, {x + 4, 35}, {x + 1, 35}}), metal, 1, 1);
    }
    a.part(poly({{1, y}, {33, y}, {31, y + 13}, {3, y + 13}}), metal, 1, 2)
        .part(box(1, y, 32, 2), tin, 1, 0)
        .part(box(2, 34, 30, 4), tin, 1, 1);
    mouth(eyes(a, 11, y + 3, 4, p), 12, y + 9, 10, p);
    return finish(a, p, three_flames, 17, y + 1);
}

// It looks after the others, and that is why it has to go first.
static Art nurse_bee(Pose p) {
    Art a(36, 34);
    const Ramp fur = p.coat(gold, pink);
    // A lowered wing moves 4 columns out and starts 4 rows lower, but is also 4 rows shorter. Its
    // lower edge therefore stays at the bee's back and only the tip beats.
    const int y = 14 + p.bob, flap = (p.beat + p.bob) % 2 ? 4 : 0;
    a.part(oval(6 - flap, y - 11 + flap, 9, 13 - flap, 1.9), "rCW", 1, 1)
        .part(oval(12 - flap, y - 12 + flap, 8, 14 - flap, 1.9), "rCW", 1, 1);
    const Shape belly = oval(4, y, 20, 15, 2.2);
    a.part(poly({{6, y + 7}, {1, y + 13}, {8, y + 12}}), tin, 1, 1)
        .ball(belly, fur, 1, 1.4)
        .fill(belly & (box(8, 0, 3, 40) | box(14, 0, 3, 40)), '1');
    a.put(13, y + 15, "5  5/5  5").part(oval(18, y - 2, 15, 14, 2.3), fur, 1, 2);
    a.part(poly({{20, y}, {19, y - 7}, {32, y - 7}, {31, y}}), snow, 1, 1).put(24, y - 6, " kk/kkkk/kkkk/ kk");
    mouth(eyes(a, 22, y + 2, 1, p), 24, y + 8, 5, p);
    // The flames go just above the cap, whose top is at y - 7.
    return finish(a, p, three_flames, 26, y - 8);
}

SPRITES {
    add_creature("taper", taper, topples);
    add_creature("wick_spider", wick_spider, belly_up);
    add_creature("match", match, topples);
    add_creature("ladle", ladle, topples);
    add_creature("wax_beetle", wax_beetle, belly_up);
    add_creature("mould", mould, topples);
    add_creature("nurse_bee", nurse_bee, belly_up);
}

}  // namespace art
