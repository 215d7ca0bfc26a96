// What furnishes the smithy, the pottery and the storeroom.
#include <array>

#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

// Draws the furniture of the smithy, the pottery and the storeroom from a few shared helpers.
// bricks(), flames(), jug() and cog() paint into the canvas they are given and return it, so that
// calls can be chained or nested; the other functions open their own canvas and return it
// finished. What is called later lies in front, so fire goes in after its opening and before the
// pot that stands in it. SPRITES adds the results, with a beat of 0 and 1 for the pieces that
// move.
constexpr Ramp clay = "gFI", brick = "aEc";

Art& bricks(Art& a, const Shape& wall) {
    a.part(wall, brick, 1, 2);
    // A joint on each fourth row, and upright ones 8 apart that shift by 4 from course to course.
    // The pattern counts from the canvas and not from the wall, so walls drawn in separate calls
    // still line up.
    return a.fill(wall & Shape{[](int x, int y) { return y % 4 == 0 || (x + y / 4 * 4) % 8 == 0; }}, 'D');
}
Art& flames(Art& a, int x, int y, int count, int beat) {
    for (int k = 0; k < count; ++k) {
        // Heights run from 7 to 11. With beats 0 and 1 the first tongue goes from 7 to 9 and the
        // second from 10 to 7, so they flicker out of step.
        const double at = x + 5 * k, high = 7 + (k * 3 + beat * 2) % 5;
        a.fill(poly({{at - 1, y}, {at + 2 + (k + beat) % 2, y - high}, {at + 6, y}}), 'e')
            .fill(poly({{at + 1, y}, {at + 2.5, y - high * .6}, {at + 4, y}}), 'i');
    }
    return a;
}

Art forge(int beat) {
    Art a(60, 58);
    bricks(a, box(17, 2, 14, 14) | box(8, 24, 32, 20)).fill(box(12, 25, 24, 16), '0');
    a.part(poly({{16, 13}, {32, 13}, {44, 26}, {4, 26}}), slate, 1, 2)
        .part(box(3, 25, 42, 3), gold, 1, 1)
        .put(20, 16, "BB  BB/B    B/B    B/ BBBB");
    bricks(a, box(4, 42, 40, 15)).part(box(2, 39, 44, 5), stone, 1, 1).part(oval(10, 37, 28, 5, 2.6), "dei", 1, 1);
    // Four tongues span x 13 to 35 and reach up to row 28 at most. That keeps them within the dark
    // opening and just under the gold trim, which ends on row 27.
    flames(a, 14, 39, 4, beat).fill(oval(18, 48, 12, 16, 2) & box(0, 0, 60, 57), '0').put(21, 55, "e de e");
    // The bellows.
    a.part(box(52, 48, 3, 9), wood, 1, 1).part(poly({{45, 44}, {57, 36 + 3 * beat}, {57, 49}}), "aEF", 1, 2);
    return a.part(limb({{45, 43}, {58, 35. + 3 * beat}}, 2) | limb({{45, 46}, {58, 49}}, 2), straw, 1, 0).rim().outline();
}
Art trough() {
    Art a(32, 24);
    a.part(box(1, 11, 30, 12), wood, 1, 2).part(box(1, 7, 30, 8), straw, 1, 1).part(box(3, 9, 26, 4), cyan, 0, 1);
    a.fill(box(6, 15, 2, 8) | box(24, 15, 2, 8), 'A').part(limb({{16, 11}, {24, 2}}, 2) | limb({{19, 11}, {27, 4}}, 2), steel, 1, 0);
    return a.put(7, 2, " 8/8/ 8/  8/ 8").put(6, 10, "oo   o").rim().outline();
}
Art grindstone() {
    Art a(28, 29);
    a.part(oval(4, 1, 20, 20, 2), pale, 1, 3).fill(oval(8, 5, 12, 12, 2) - oval(9, 6, 10, 10, 2), '6');
    // The legs meet at (14, 11), the centre of the wheel, and the crank starts there too. The gold
    // hub goes last and covers the joint.
    a.part(limb({{4, 27}, {14, 11}, {24, 27}}, 3) | box(6, 22, 16, 2), wood, 1, 1)
        .part(limb({{14, 11}, {21, 14}, {26, 13}}, 2), steel, 1, 0);
    return a.ball(oval(12, 9, 5, 5, 2), gold, 1, 1).rim().outline();
}
Art tool_board() {
    Art a(44, 34);
    a.part(box(3, 20, 3, 13) | box(38, 20, 3, 13), umber, 1, 1).part(box(1, 1, 42, 24), wood, 1, 1).fill(box(3, 3, 38, 20), 'D');
    // x / 4 also shortens the handle: 12 for the first tool, 10 for the second.
    for (int x : {8, 17}) a.part(box(x, 7, 2, 14 - x / 4), straw, 1, 0).part(box(x - 3, 5, 8, 4), steel, 1, 1);
    a.part(limb({{25, 5}, {29, 21}}, 1.6) | limb({{29, 5}, {25, 21}}, 1.6), steel, 1, 0);
    // A disc less its middle and a slot at the top leaves an open-ended ring.
    for (int y : {5, 14}) a.part((oval(32, y, 8, 8, 2) - oval(34, y + 2, 4, 4, 2)) - box(35, y, 2, 3), gold, 1, 0);
    return a.rim().outline();
}

// x is the middle, foot the lower edge and high the full height. The belly takes the lower three
// quarters; the neck is half the height and so runs a quarter of it down into the belly, leaving
// no gap.
Art& jug(Art& a, double x, double foot, double wide, double high, Ramp glaze) {
    const Shape belly = oval(x - wide / 2, foot - high * .75, wide, high * .75, 2.2);
    a.part(belly | box(x - wide / 5, foot - high, wide * .4, high / 2) | box(x - wide * .3, foot - high, wide * .6, 2), glaze, 1, 2);
    // The stripe is cut to the belly. For the jug on the wheel, 19 - 17 * .45 is 11.35, which
    // gives row 11.
    return a.fill(belly & box(0, int(foot - high * .45), a.w, 1), 'W');
}
Art kiln(int beat) {
    Art a(48, 54);
    // The oval is much taller than the canvas; cut at row 53 it leaves a dome and keeps the last
    // row free for the outline.
    bricks(a, box(19, 6, 10, 12) | (oval(2, 14, 44, 70, 2.1) & box(0, 0, 48, 53))).part(box(17, 4, 14, 4), stone, 1, 1);
    const Shape floor = box(0, 0, 48, 53);
    a.part(oval(10, 27, 28, 50, 2.2) & floor, pale, 1, 1).fill(oval(13, 30, 22, 46, 2.2) & floor, 'a');
    flames(a, 14, 52, 4, beat);
    return jug(a, 24, 49, 10, 14, "fiW").part(box(13, 49, 22, 2), soot, 1, 0).rim().outline();
}
Art potters_wheel(int beat) {
    Art a(30, 34);
    a.part(oval(2, 25, 26, 8, 2), stone, 1, 2).part(box(13, 19, 4, 10), wood, 1, 1).part(oval(3, 15, 24, 7, 2), wood, 1, 1);
    // The jug stays still. The marks on the two discs slide in opposite directions, and that alone
    // suggests turning.
    return jug(a, 15, 19, 14, 17, clay).put(6 + 5 * beat, 19, "FF").put(19 - 6 * beat, 30, "77").rim().outline();
}
Art pot_shelf() {
    Art a(46, 40);
    a.part(box(1, 1, 44, 38), wood, 1, 1);
    const Ramp glazes[] = {cyan, clay, pink, blue, gold, green, clay, red};
    for (int k = 0; k < 8; ++k) {
        const int foot = 18 + 18 * (k / 4);
        // The back of a row is painted with its first jug only. Done later, it would wipe out the
        // jugs already standing there.
        if (k % 4 == 0) a.fill(box(4, foot - 14, 38, 14), '1');
        // k * 3 % 5 adds 0 to 4, so heights stay between 9 and 13, under the 14 rows of the niche.
        jug(a, 9 + 9.4 * (k % 4), foot, 8, 9 + k * 3 % 5, glazes[k]);
    }
    return a.rim().outline();
}
Art tall_jugs(Ramp tall, Ramp squat) {
    Art a(30, 28);
    // The inner call runs first, so the squat jug stands in front of the tall one.
    return jug(jug(a, 10, 26, 17, 25, tall), 22, 27, 13, 14, squat).rim().outline();
}

Art log_pile() {
    Art a(38, 28);
    for (int row = 0; row < 3; ++row)
        for (int k = 0; k < 4 - row; ++k) {
            // Rows hold 4, 3 and 2 logs. The shift is multiplied before it is halved: 0, 4 and 9,
            // so two rows up equals one whole log.
            const int x = 1 + 9 * k + row * 9 / 2, y = 17 - 8 * row;
            a.part(oval(x, y, 10, 10, 2), umber, 1, 1).part(oval(x + 1, y + 1, 8, 8, 2), straw, 1, 1).put(x + 3, y + 3, " EE/E  E/ EE");
        }
    return a.rim().outline();
}
Art& cog(Art& a, double x, double y, Ramp r) {
    const Shape teeth = box(x - 1, y - 5, 2, 10) | box(x - 5, y - 1, 10, 2) | oval(x - 4, y - 4, 8, 8, 4);
    return a.part(teeth, r, 1, 1).fill(box(x - 1, y - 1, 2, 2), '0');
}
Art store_rack() {
    Art a(52, 46);
    a.part(box(1, 1, 50, 44), slate, 1, 1);
    for (int y : {4, 18, 32}) a.fill(box(4, y, 44, 11), '1');
    for (int k = 0; k < 4; ++k) {
        cog(a, 10 + 11 * k, 10, k % 2 ? steel : gold);
        const double x = 9 + 11 * k;
        // The temporary array needs one colour for each k; more columns mean more colours. Every
        // second flask starts 2 pixels lower.
        a.part(poly({{x, 19 + k % 2 * 2}, {x + 4, 24}, {x + 2, 29}, {x - 2, 29}, {x - 4, 24}}), std::array{red, green, cyan, violet}[k], 1,
               2);
        a.part(box(x - 4, 35, 10, 8), wood, 1, 1).put(int(x) - 1, 38, "IIII/IGGI");
    }
    return a.rim().outline();
}
Art scales() {
    Art a(34, 34);
    a.part(box(16, 4, 2, 26) | oval(9, 28, 16, 5, 2.4) | limb({{6, 8}, {28, 4}}, 2), gold, 1, 1).ball(oval(14, 1, 6, 6, 2), gold, 1, 1);
    // The two points repeat the ends of the beam above. Pans hang 13 below them, at y 21 and 17,
    // so the beam's tilt carries over. The box keeps the lower half of each oval.
    for (auto [x, y] : {std::pair{6., 8.}, {28., 4.}})
        a.fill(limb({{x - 4, y + 13}, {x, y}, {x + 4, y + 13}}, 1), 'B')
            .part(oval(x - 5, y + 9, 11, 8, 2) & box(0, y + 13, 34, 5), gold, 1, 1);
    // The weight ends at y 21 and the gem starts at 14 with three rows, so each rests on its own
    // pan.
    return a.part(box(3, 17, 6, 4), steel, 1, 1).put(26, 14, " o/onn/nnm").rim().outline();
}

// The second frames of the forge, kiln and wheel are movement; those of pottery_jugs are the same
// two jugs in other glazes.
SPRITES {
    add("smithy_forge", forge(0), forge(1));
    add("smithy_trough", trough());
    add("smithy_grindstone", grindstone());
    add("smithy_tools", tool_board());
    add("pottery_kiln", kiln(0), kiln(1));
    add("pottery_wheel", potters_wheel(0), potters_wheel(1));
    add("pottery_shelf", pot_shelf());
    add("pottery_jugs", tall_jugs(blue, clay), tall_jugs(clay, cyan));
    add("store_logs", log_pile());
    add("store_rack", store_rack());
    add("store_scales", scales());
}

}  // namespace
}  // namespace art::companion
