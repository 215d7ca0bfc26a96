/*
 * Draws three bosses, two small creatures, their remains and the loose head, arms, tools and dials
 * that go with them. Living figures read bob, beat and mood into a few offsets and paint from back
 * to front; the loose pieces take no Stance, so mood cannot change them. Those with a pivot mark
 * it where they are held or hang. The sexton's body has no head of its own, and SPRITES builds his
 * portrait from body, head, spade and lamp.
 */
#include "pack/art/bosses/boss_kit.h"

namespace art {

// He digs them to measure, and has been looking you up and down.
static Art sexton(Stance s) {
    Art a(58, 46);
    const Ramp shell = raging(s) ? red : blue;
    // open parts the shell: at 9 each half moves out by 4, the integer half, and ends 9 rows
    // higher, which uncovers the wings painted just before it. At 0 no wings are drawn.
    const int y = 2 + s.bob, open = s.mood == casting ? 9 : s.mood == striking ? 4 : 0;
    boots(a, 20, 41, s.feet, wood, 13);
    both(a, line({{16, 26 + y}, {6, 29 + y + s.beat % 2}, {5, 37 + y}}, 2), coal, 1, 0);
    if (open) both(a, slide(poly({{20, 10}, {2, 20 - open}, {3, 30 - open}, {18, 26}}), 0, y), "78C", 1, 1);
    both(a, oval(8 - open / 2, 2 + y, 24, 36 - open, 2.2), shell, 1, 3);
    a.part(oval(17, 6 + y, 24, 32, 2.4), coal, 1, 2).part(poly({{24, 8 + y}, {34, 8 + y}, {32, 34 + y}, {26, 34 + y}}), bone, 1, 2);
    for (int low : {18, 23, 28}) a.fill(box(28, low + y, 2, 2), '0');
    a.part(box(17, 31 + y, 24, 3), wood, 1, 1).put(27, 31 + y, "iiii/i  h/hhhg").put(19, 34 + y, "h h/h h/i hh/hh");
    return a.put(11 - open / 2, 10 + y, " W/W/W").rim().outline();
}
static Art sexton_head() {
    Art a(50, 42);
    const Shape antler =
        taper({{18, 28}, {8, 21}, {5, 11}, {12, 3}}, 7, 2) | taper({{7, 18}, {15, 15}}, 4, 1.5) | taper({{6, 11}, {14, 9}}, 4, 1.5);
    both(a, antler, ember, 1, 1).part(oval(10, 23, 30, 17, 2.6), blue, 1, 2);
    // Without a Stance to read, the head keeps one face, drawn as calm.
    embers(a, 24.5, 33, .9, calm, '0', 'l').put(19, 36, "W0W0W0W0W0W0/ 0000000000");
    a.part(box(19, 10, 12, 14), coal, 1, 2).fill(box(19, 19, 12, 2), 't').part(oval(14, 22, 22, 4, 2.4), coal, 1, 0);
    return a.rim().outline().mark("pivot", 25, 32);
}
static Art sexton_dead() {
    Art a(72, 32);
    for (int x : {14, 24, 34}) a.part(line({{x, 16}, {x - 3, 7}, {x + 2, 3}}, 2), coal, 1, 0);
    a.part(oval(3, 12, 42, 19, 2.3), blue, 1, 3).part(oval(10, 11, 28, 8, 2.2), bone, 1, 1);
    a.part(taper({{54, 19}, {61, 10}, {69, 12}}, 5, 2) | taper({{54, 27}, {63, 29}, {69, 23}}, 5, 2), ember, 1, 1)
        .part(oval(41, 15, 17, 16, 2.5), blue, 1, 2);
    return dead_eye(a, 47, 20).rim().outline();
}
// hot changes colours only. Shape and pivot are the same, so either spade can replace the other
// without a jump.
static Art spade(bool hot) {
    Art a(38, 14);
    a.part(box(3, 6, 22, 2) | box(1, 3, 2, 8), wood, 1, 0)
        .part(poly({{23, 1}, {32, 2}, {37, 7}, {32, 12}, {23, 13}}), hot ? fire : steel, 1, 2);
    return a.fill(box(23, 6, 6, 2), hot ? 'd' : 'A').part(oval(8, 4, 6, 6, 2), blue, 1, 1).outline().mark("pivot", 10, 7);
}
static Art grave_lamp() {
    Art a(26, 18);
    a.part(box(4, 8, 9, 2), coal, 1, 0)
        .part(box(12, 4, 11, 11), "klW", 2, 0)
        .part(poly({{10, 5}, {17.5, 0}, {25, 5}}) | box(11, 14, 13, 3), grate, 1, 1);
    return a.fill(box(17, 5, 1, 9), '1').part(oval(1, 6, 6, 6, 2), blue, 1, 1).outline().mark("pivot", 4, 9);
}

// What is left when a candle has lost somebody. She is looking for a light.
static Art widow(Stance s) {
    Art a(60, 72);
    const Ramp smoke = raging(s) ? Ramp("avw") : Ramp("567"), veil = raging(s) ? Ramp("01a") : Ramp("12s");
    const int y = 2 + s.bob, sway = s.beat % 2 * 3 - 1, arm = s.mood == casting ? -20 : s.mood == striking ? -6 : 0;
    // Cutting the foot at row 71 keeps the last row of the canvas free for the outline. The candle
    // and the lower end of the smoke leave out y, so she bobs and sways above a candle that stands
    // still.
    a.part(box(25, 64, 10, 7), bone, 1, 2).part(oval(21, 68, 18, 4, 2) & box(0, 0, 60, 71), gold, 1, 1).put(29, 61, "e/0/0");
    a.part(taper({{30, 38 + y}, {27 + sway, 49 + y}, {35, 55}, {30, 61}}, 26, 2), smoke, 1, 3);
    a.fill(line({{23, 44 + y}, {27 + sway, 52 + y}, {33, 55}}) | line({{35, 42 + y}, {32 + sway, 49 + y}}), smoke.lo);
    both(a, taper({{20, 32 + y}, {10, 40 + y + arm / 2}, {6, 42 + y + arm}}, 9, 5), smoke, 1, 2);
    // The fingers point up when arm is below -9 and down otherwise. Casting lifts the hand by 20
    // rows and raises them; striking, at -6, still lets them hang.
    for (int k : {-1, 0, 1}) both(a, taper({{6, 42 + y + arm}, {5 + k * 3, 42 + y + arm + (arm < -9 ? -8 : 8)}}, 3, 1.5), bone, 0, 0);
    const Points hem = {{15, 9}, {45, 9}, {50, 30}, {46, 38}, {41, 33}, {36, 39}, {30, 34}, {24, 39}, {19, 33}, {14, 38}, {10, 30}};
    const Shape lace = slide(poly(hem), 0, y);
    // Taking away a copy moved up by 2 leaves the lowest 2 pixels of the lace, so the trim follows
    // the zigzag of the hem.
    a.part(lace, veil, 1, 2).fill(lace - slide(lace, 0, -2), raging(s) ? 'c' : 'u').part(oval(19, 11 + y, 22, 21, 2.1), "78C", 1, 2);
    embers(a, 29.5, 21 + y, .8, s.mood, '0', raging(s) ? 'b' : 'o');
    a.fill(box(23, 22 + y, 1, 5) | box(36, 22 + y, 1, 4), '5').fill(oval(27, 25 + y, 6, attacking(s) ? 9 : 3, 2), attacking(s) ? '0' : 'b');
    a.part(oval(5, 7 + y, 50, 7, 2), veil, 1, 1)
        .part(oval(19, y, 22, 16, 2.6) & box(0, 0, 60, 10 + y), veil, 1, 2)
        .fill(box(19, 7 + y, 22, 2), 't');
    return a.part(taper({{38, 6 + y}, {46, 2 + y}, {53, 3 + y + sway}}, 5, 2), smoke, 1, 1)
        .part(oval(35, 4 + y, 6, 6, 2), red, 1, 1)
        .rim()
        .outline();
}
static Art widow_dead() {
    Art a(60, 28);
    a.part(poly({{4, 26}, {12, 18}, {40, 18}, {46, 26}}), "12s", 1, 1)
        .fill(box(5, 25, 40, 1), 'u')
        .part(oval(3, 16, 44, 7, 2), "12s", 1, 1);
    a.part(oval(15, 9, 20, 16, 2.6) & box(0, 0, 60, 19), "12s", 1, 2).fill(box(15, 16, 20, 2), 't').part(oval(29, 13, 6, 6, 2), red, 1, 1);
    return a.part(box(49, 20, 8, 7), bone, 1, 2).part(taper({{53, 18}, {51, 12}, {55, 7}, {52, 2}}, 2, 3), "567", 0, 0).outline();
}
static Art wisp(Stance s) {
    Art a(18, 24);
    const int y = 1 + s.bob;
    a.part(taper({{9, 14 + y}, {7 + s.beat % 2 * 4, 7 + y}, {10, 2 + y}}, 14, 2), "78C", 1, 2);
    return a.put(4, 12 + y, "000   000/ 0w0 0w0/  00 00").put(7, 17 + y, s.mood == striking ? "0000/0ww0" : " 00").outline();
}
static Art wisp_dead() { return Art(14, 10).part(oval(1, 4, 7, 5, 2) | oval(7, 1, 5, 4, 2), "567", 1, 1); }

// It struck thirteen once, and has not been the same since. The hole is where its face used to be.
static Art belfry(Stance s) {
    Art a(64, 96);
    const Ramp roof = raging(s) ? red : green, glow = raging(s) ? fire : Ramp("klW");
    // The bell's lip moves by swing, its crown by swing / 2 and the clapper the other way: at 5
    // the lip goes 5 right, the crown 2 right and the clapper 5 left. The idle swing of 1 or -1
    // halves to 0, so the crown holds still. Only the roof and what sits on it use y; the tower
    // does not bob.
    const int y = s.bob, swing = s.mood == striking ? 5 : s.mood == casting ? -5 : s.beat % 2 * 2 - 1;
    const Shape tower = poly({{13, 30}, {51, 30}, {54, 88}, {10, 88}});
    a.part(tower, pale, 1, 5);
    for (int row = 0; row < 9; ++row) {
        a.fill(tower & box(0, 36 + row * 6, 64, 1), '6');
        // Odd rows start half a brick later, at 19 instead of 14. These joints need no mask,
        // because x stays between 14 and 49 and the tower is 13 to 51 at its narrowest; the lines
        // across the full canvas do need one.
        for (int x = 14 + row % 2 * 5; x < 52; x += 10) a.fill(box(x, 37 + row * 6, 1, 5), '6');
    }
    both(a, poly({{12, 62}, {14, 94}, {3, 94}, {5, 76}}), stone, 1, 2).part(box(8, 87, 48, 8), stone, 1, 2);
    a.fill(oval(19, 33, 26, 44, 2.3) & box(0, 0, 64, 57), '0');
    const Points bell = {{29 + swing / 2, 36}, {35 + swing / 2, 36}, {38 + swing, 42}, {39 + swing, 49},
                         {42 + swing, 53},     {22 + swing, 53},     {25 + swing, 49}, {26 + swing, 42}};
    a.part(oval(30 - swing, 52, 5, 5, 2), grate, 1, 1).part(poly(bell), gold, 1, 3).part(box(15, 57, 34, 3), stone, 1, 1);
    embers(a, 31.5, 70, 1.25, s.mood, '0', glow.mid);
    maw(a, 32, 75, 24, attacking(s) ? 13 : 9, glow.lo);
    const Shape spire = poly({{32, 5 + y}, {42, 20 + y}, {58, 31 + y}, {6, 31 + y}, {22, 20 + y}});
    a.part(spire, roof, 1, 3).fill(spire & (box(0, 14 + y, 64, 1) | box(0, 28 + y, 64, 1)), roof.lo);
    a.part(oval(26, 17 + y, 12, 12, 2), stone, 1, 1).fill(oval(28, 19 + y, 8, 8, 2), '0').put(29, 1 + y, "  ii/iiihhh/  hh/  hg/  hg");
    for (auto [x, low] : {std::pair{7, 84}, {11, 78}, {49, 86}, {46, 37}}) a.part(oval(x, low, 7, 6, 2), green, 1, 1);
    return a.rim().outline();
}
static Art belfry_dead() {
    Art a(80, 44);
    a.part(poly({{14, 42}, {15, 14}, {22, 19}, {28, 8}, {36, 20}, {44, 15}, {52, 24}, {54, 42}}), pale, 1, 4)
        .part(box(8, 36, 52, 7), stone, 1, 2);
    a.part(poly({{1, 42}, {6, 22}, {22, 42}}), green, 1, 2).part(poly({{58, 30}, {66, 23}, {76, 22}, {78, 42}, {66, 40}}), gold, 1, 3);
    return dead_eye(dead_eye(a, 25, 25), 38, 26).fill(line({{66, 24}, {69, 31}, {67, 35}}), '0').rim().outline();
}
static Art belfry_arm() {
    Art a(14, 22);
    return a.part(box(3, 8, 8, 13), stone, 1, 2)
        .part(oval(1, 1, 12, 11, 2.8), pale, 1, 2)
        .fill(box(3, 15, 8, 1), '4')
        .outline()
        .mark("pivot", 7, 6);
}
// The links are 7 tall but only 4 apart, so they overlap like a chain. The pivot is at the top, as
// it is on the weight.
static Art belfry_forearm() {
    Art a(8, 16);
    for (int y : {1, 5, 9}) a.part(ring(1, y, 6, 7, 1.5), grate, 1, 0);
    return a.outline().mark("pivot", 4, 1);
}
static Art belfry_weight() {
    Art a(22, 22);
    a.part(poly({{8, 2}, {14, 2}, {17, 8}, {18, 16}, {21, 20}, {1, 20}, {4, 16}, {5, 8}}), gold, 1, 3).fill(box(4, 15, 14, 1), 'g');
    return a.rim().outline().mark("pivot", 11, 2);
}
// While nothing can hurt it: the dial of a great clock.
static Art belfry_ward() {
    Art a(108, 108);
    a.fill(ring(1, 1, 106, 106, 2) | ring(11, 11, 86, 86), 'W');
    // The marks run inwards from radius 50, 30 degrees apart. Every third one is twice as thick
    // and ends at 38 instead of 44, which takes it across the inner ring at radius 43.
    for (int k = 0; k < 12; ++k) a.fill(ray(54, 54, k * pi / 6, 50, k % 3 ? 44 : 38, k % 3 ? 1.5 : 3), 'W');
    return a.centre();
}
// hour: where its hands stand; below 0 it has stopped for good.
static Art clock_face(int hour) {
    Art a(30, 30);
    a.part(oval(1, 1, 28, 28, 2), gold, 1, 2).part(oval(4, 4, 22, 22, 2), hour < 0 ? pale : bone, 0, 2);
    // The dial's centre is 15, but each dot is a box placed by its corner, so half a pixel comes
    // off.
    for (int k = 0; k < 12; ++k) a.fill(box(14.5 + 9.4 * std::cos(k * pi / 6), 14.5 + 9.4 * std::sin(k * pi / 6), 1, 1), 'E');
    if (hour < 0) return dead_eye(dead_eye(a, 8, 10), 17, 10).fill(line({{15, 16}, {14, 24}}, 2), '0').outline().centre();
    embers(a, 14.5, 13, .7, calm, '0', 'b');
    // The middle of the hands stays at row 18 and their ends move: hour 0 gives row 16, hour 1 row
    // 19 and hour 2 row 22. Negative hours have already returned. An hour of 4 would put the ends
    // at row 28, below the inner dial, which stops at 26.
    const double tilt = hour * 3 - 3;
    return a.fill(line({{7, 19 + tilt}, {14, 18}, {21, 19 + tilt}}, 2), '0').put(14, 17, "ii/hh").outline().centre();
}
static Art gargoyle(Stance s) {
    Art a(30, 32);
    // Striking lifts the head, horns and wing tips by one pixel, while body and plinth stay. Bob
    // moves nothing here and only chooses between two mouths.
    const int y = s.mood == striking ? 0 : 1;
    both(a, poly({{12, 14}, {2, 3 + y}, {1, 18}, {5, 16}, {8, 21}}), stone, 1, 1)
        .part(box(6, 25, 18, 6), stone, 1, 2)
        .part(oval(8, 13, 14, 14, 2.4), pale, 1, 2);
    both(a, poly({{9, 9 + y}, {8, 1 + y}, {13, 6 + y}}), bone, 1, 0).part(oval(8, 5 + y, 14, 13, 2.6), pale, 1, 2);
    return a.put(10, 9 + y, "00      00/0l00  00l0")
        .put(12, 13 + y, s.bob ? "W0000W/0kllk0/ 0000" : "W0000W/00kk00/ 0000")
        .put(8, 24, "8 8 8    8 8 8")
        .rim()
        .outline();
}
static Art gargoyle_dead() {
    Art a(30, 16);
    return dead_eye(a.part(box(4, 9, 18, 6), stone, 1, 2)
                        .part(oval(16, 5, 12, 10, 2.6), pale, 1, 2)
                        .part(poly({{2, 10}, {8, 2}, {13, 10}}), stone, 1, 1),
                    19, 7)
        .outline();
}

// For the portrait, sexton({}) draws the body in a default stance. The lamp is flipped and given a
// negative x, so that it lies on the other side from the spade.
SPRITES {
    using namespace boss_pose;
    add_boss("sexton", sexton, sexton_dead(), {gathers, whirls, aims, stamps, beams});
    add("sexton_portrait",
        portrait(84, 76, {{sexton({}), 0, 0}, {sexton_head(), 0, 42}, {spade(false), 13, 19}, {grave_lamp().flip(), -16, 18}}));
    add("sexton_head", sexton_head());
    add("sexton_spade", spade(false));
    add("sexton_spade_hot", spade(true));
    add("sexton_lamp", grave_lamp());
    add_boss("widow", widow, widow_dead(), {swells, fans, whirls, beams, gathers, calls});
    add_minion("smoke_wisp", wisp, wisp_dead());
    add_boss("belfry", belfry, belfry_dead(), {calls, guards, stamps});
    add("belfry_arm", belfry_arm());
    add("belfry_forearm", belfry_forearm());
    add("belfry_weight", belfry_weight());
    add("belfry_ward", belfry_ward());
    add("belfry_face", clock_face(0), clock_face(1), clock_face(2));
    add("belfry_face_dead", clock_face(-1));
    add_minion("gargoyle", gargoyle, gargoyle_dead());
}

}  // namespace art
