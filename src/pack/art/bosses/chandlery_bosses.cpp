/*
 * Draws four bosses, their remains and some loose limbs and tools. Each living figure turns its
 * Stance into a few offsets, y for the body and others such as raise, hide or rear for a pose,
 * then paints from back to front. Feet leave out y, so a body bobs over feet that hold their
 * place. claw() serves both the crucible and the hermit, while paw() finishes the tinker's tools,
 * outline and pivot included. SPRITES then registers the results by name.
 */
#include "pack/art/bosses/boss_kit.h"

namespace art {

static Art& claw(Art& a, double x, double y, double size, int open, Ramp r) {
    auto at = [=](double u, double v) { return std::pair{x + u * size, y + v * size}; };
    a.part(poly({at(.55, .5), at(.95 + open * .1, -.15), at(1.15 + open * .05, .3), at(.95, .8)}), r, 1, 2);
    const Points thumb = {at(.1, .75), at(-.1, .3), at(.1, -.15), at(.5, -.3), at(.35, .05),
                          at(.6, .35), at(1, .5),   at(.85, .95), at(.4, 1.05)};
    return a.part(poly(thumb), r, 1, 3);
}
// It moved into a crucible that nobody had emptied. Once it is angry, it is done.
static Art crucible(Stance s) {
    Art a(66, 57);
    const bool mad = raging(s), boil = mad || s.mood == casting;
    const Ramp limb = mad ? red : blue, pot = grate;
    const int y = 4 + s.bob, raise = s.mood == striking ? 11 : 0;
    for (int k : {0, 1, 2}) {
        // Legs 0 and 2 lift by 2 pixels while leg 1 is down, or the other way round on the next
        // beat.
        const int reach = (k + s.beat) % 2 * 2;
        both(a, line({{24 - k * 3, 38 + y}, {14 - k * 4, 37 + k * 4 - reach}, {12 - k * 3 + k * 4, 52 - reach}}, 3), limb, 1, 1);
    }
    // The pot, and what is in it.
    const Shape flames = poly({{20, 14}, {16, 4 + s.beat}, {24, 8}, {29, -2}, {34, 6}, {39, 2 - s.beat}, {40, 8}, {48, 5}, {46, 14}});
    // Painted before the pot, so that its rim hides the straight base of the flames. The highest
    // tip is at row -2 of the shape; the 4 in y brings it to row 2 at rest, which leaves room for
    // a bob of -2.
    if (boil) a.part(slide(flames, 0, y), heat, 1, 1);
    a.part(poly({{18, 14 + y}, {48, 14 + y}, {46, 34 + y}, {20, 34 + y}}), pot, 1, 5).part(oval(15, 7 + y, 36, 13, 2.3), pot, 1, 1);
    a.part(oval(18, 9 + y, 30, 9, 2.2), molten, 2, 1);
    for (auto [x, length] : {std::pair{20, 6}, {27, 3}, {38, 4}, {43, 9}})
        a.part(box(x, 15 + y, 4, length) | oval(x, 12 + y + length, 4, 5, 2), molten, 1, 1);

    // These marks are spelled from the limb's own colour letters, so they follow the change from
    // blue to red. The slash starts a new row and the space after it indents the last mark.
    a.part(oval(13, 30 + y, 40, 18, 2.5), limb, 1, 3).put(18, 33 + y, std::string{limb.hi, ' ', limb.hi, '/', ' ', limb.hi});
    a.put(44, 37 + y, std::string{limb.lo, ' ', limb.lo, '/', ' ', limb.lo});
    both(a, box(24, 26 + y, 3, 7), limb, 0, 0);
    glare(a, 32.5, 22 + y, 17, gold, limb, s);
    // boil counts as 1 here: the top goes up by one and the height grows by two, so the mouth
    // opens a pixel both ways.
    a.fill(oval(23, 37 + y - boil, 20, 7 + boil * 2, 2.4), '0')
        .put(25, 37 + y, " WW  WW  WW  WW/ I   I   I   I")
        .put(26, 41 + y, "W   W   W   W");
    claw(a, 2, 28 + y - raise, 11, s.mood == striking, limb);
    return claw(a, 48.5, 26 + y - raise, 13.5, s.mood == striking, limb).rim().outline();
}
static Art crucible_dead() {
    Art a(68, 36);
    a.part(oval(2, 24, 40, 10, 2.4), molten, 2, 1).part(poly({{22, 7}, {48, 4}, {50, 30}, {24, 31}}), grate, 1, 5);
    a.part(oval(14, 6, 16, 25, 2.2), grate, 1, 1).part(oval(17, 9, 10, 19, 2.2), "deh", 1, 1);
    a.part(oval(40, 16, 26, 18, 2.4), red, 1, 3).put(47, 22, crosses(3)).put(49, 28, "000000/W W W");
    return claw(a, 49, 5, 12, 1, red).rim().outline();
}

// It outgrew every shell, and found a lamp. The lamp was lit.
static Art hermit(Stance s) {
    Art a(62, 68);
    const Ramp limb = raging(s) ? pink : ember, glass = raging(s) ? Ramp("vwx") : Ramp("mno");
    // Casting pulls the animal in. hide lowers the glass and its gold band by 7 and draws the legs
    // 7 inwards, but the body oval stays, so the band slides down over the face. Whatever is fixed
    // to the lamp has to add hide as well.
    const int y = 2 + s.bob, hide = s.mood == casting ? 7 : 0;
    for (int k : {0, 1, 2}) {
        const int reach = (k + s.beat) % 2 * 2;
        both(a, line({{24 - k * 2, 52 + y}, {13 - k * 4 + hide, 48 + k * 3 - reach}, {14 - k * 5 + hide, 64 - reach}}, 3), limb, 1, 1);
    }
    const Shape chimney = oval(12, 16 + y + hide, 38, 30, 2.1) | box(23, 2 + y + hide, 16, 18);
    // Only pixels that stay inside the chimney under all three shifts are filled, which leaves a
    // glass wall about 3 wide at the sides and 4 at the top. The blaze has to come after this, or
    // the dark fill would cover it.
    a.part(chimney, glass, 1, 2).fill(chimney & slide(chimney, 3, 2) & slide(chimney, -3, -2) & slide(chimney, 0, 4), '2');
    a.part(oval(21, y + hide, 20, 5, 2.4), glass, 1, 1);
    blaze(a, 31, 42 + y + hide, attacking(s) ? 18 : 14, attacking(s) || raging(s) ? 34 : 24, s.beat);
    a.fill(line({{18, 24 + y + hide}, {16, 30 + y + hide}}, 2) | box(25, 7 + y + hide, 1, 8), 'W');
    a.part(oval(15, 46 + y, 32, 15, 2.5), limb, 1, 3).part(box(14, 41 + y + hide, 34, 6), gold, 1, 2);
    for (int x = 16; x < 47; x += 5) a.fill(box(x, 43 + y + hide, 2, 2), 'g');
    // The band covers the face now, so this branch draws embers below it and returns before the
    // mouth, the glare and the claw. It needs its own rim and outline for that reason.
    if (hide) return embers(a, 30.5, 59 + y, .6, s.mood, '0', 'W').rim().outline();
    maw(a, 31, 53 + y, 14, s.mood == striking ? 7 : 4);
    glare(a, 30.5, 43 + y, 18, bone, limb, s);
    return claw(a, 3, 47 + y - (s.mood == striking) * 9, 8, s.mood == striking, limb).rim().outline();
}
static Art hermit_dead() {
    Art a(68, 30);
    // Subtracting the zigzag polygon bites a jagged break out of the top of the glass.
    a.part((oval(12, 4, 28, 25, 2.1) | box(1, 11, 14, 12)) - poly({{20, 0}, {24, 12}, {28, 7}, {32, 13}, {36, 0}}), cyan, 1, 2)
        .part(box(37, 6, 5, 22), gold, 1, 1);
    for (int x : {46, 53, 60}) a.part(line({{x, 18}, {x - 2, 9}, {x + 2, 6}}, 2), ember, 1, 0);
    return dead_eye(dead_eye(a.part(oval(41, 15, 25, 14, 2.4), ember, 1, 2), 46, 20), 55, 20).put(17, 14, "W/W/ W").rim().outline();
}
static Art hermit_claw() {
    Art a(20, 20);
    return claw(a, 3, 5, 12, 1, ember).rim().outline().mark("pivot", 5, 16);
}

// Five arms to light a hall, and three feet that nobody knew it had.
static Art candelabrum(Stance s) {
    Art a(68, 76);
    const Ramp flame = raging(s) ? Ramp("vwW") : fire;
    const int y = 2 + s.bob, rear = s.mood == casting ? 4 : s.mood == striking ? -3 : 0, high = attacking(s) || raging(s) ? 13 : 9;
    for (auto [x, low] : {std::pair{14 + s.feet.near_x, s.feet.near_y}, {54 + s.feet.far_x, s.feet.far_y}})
        a.part(taper({{34, 58 + y}, {(x + 34) / 2, 59 + y}, {x, 69 + low}}, 7, 4), gold, 1, 1)
            .part(oval(x - 5, 68 + low, 11, 7, 2.4), gold, 1, 1)
            .put(x - 3, 73 + low, "g  g  g");
    both(a, taper({{32, 50 + y}, {18, 52 + y}, {8, 47 + y - rear}, {7, 39 + y - rear}}, 5, 3), gold, 1, 1);
    both(a, taper({{32, 40 + y}, {22, 38 + y}, {19, 30 + y - rear}}, 4, 3), gold, 1, 1);
    // Each side cup sits one row above the end of its arm (39 - rear outside, 30 - rear inside),
    // so arms and cups have to be moved together. The right-hand x values are the canvas width,
    // 68, minus the left ones. The middle candle leaves out rear and keeps its height when the
    // arms rise or drop.
    for (auto [x, cup] : {std::pair{7, 38 - rear}, {61, 38 - rear}, {19, 29 - rear}, {49, 29 - rear}, {34, 25}}) {
        a.part(box(x - 3, cup - 11 + y, 6, 11), bone, 1, 2).part(oval(x - 6, cup - 1 + y, 12, 4, 2.2), gold, 1, 1);
        // x % 7 makes the wax runs uneven: 5 long at x = 7 and 49, 10 at 19 and 61, 11 at 34.
        // Adding x to the beat hands each flame a value of its own.
        blaze(a.part(box(x - 4, cup - 9 + y, 2, 5 + x % 7), bone, 1, 0), x, cup - 11 + y, high * .62, high, s.beat + x, flame);
    }
    a.part(box(31, 27 + y, 6, 32), gold, 1, 2)
        .part(oval(25, 55 + y, 18, 6, 2.2), gold, 1, 1)
        .ball(oval(20, 31 + y, 28, 25, 2.2), gold, 1, 1.5);
    embers(a, 33.5, 43 + y, .95, s.mood, '0', raging(s) ? 'w' : 'W');
    maw(a, 34, 47 + y, 14, attacking(s) ? 7 : 4, flame.lo);
    return a.part(taper({{27, 32 + y}, {25, 35 + y}}, 4, 3) | taper({{38, 31 + y}, {39, 34 + y}}, 5, 3), bone, 1, 1).rim().outline();
}
static Art candelabrum_dead() {
    Art a(72, 34);
    a.part(oval(38, 26, 32, 7, 2), bone, 1, 1)
        .part(taper({{16, 22}, {8, 14}, {4, 17}}, 5, 4) | taper({{16, 24}, {4, 30}}, 5, 4), gold, 1, 1);
    a.part(taper({{30, 16}, {35, 6}, {46, 5}}, 4, 3) | taper({{14, 23}, {50, 21}}, 5, 4), gold, 1, 1);
    for (auto [x, y] : {std::pair{46, 2}, {50, 18}})
        a.part(box(x + 2, y + 1, 10, 5), bone, 1, 1).part(oval(x, y - 1, 4, 9, 2), gold, 1, 1).put(x + 12, y + 2, " 6/0 6");
    return dead_eye(dead_eye(a.ball(oval(18, 12, 23, 21, 2.2), gold, 1, 1.5), 22, 19), 31, 19).rim().outline();
}
static Art middle_foot() {
    Art a(15, 18);
    return a.part(taper({{7.5, 2}, {7.5, 12}}, 6, 5), gold, 1, 2).part(oval(1, 10, 13, 7, 2.4), gold, 1, 1).put(4, 15, "g  g  g").outline();
}

// Nothing is broken until he has had a look at it.
static Art tinker(Stance s) {
    Art a(62, 58);
    const Ramp fur = raging(s) ? red : pale;
    const int y = 2 + s.bob + (s.mood == striking ? 2 : 0), rear = s.mood == casting ? 3 : 0, wag = s.beat % 2 * 3;
    a.part(taper({{18, 49}, {8, 50}, {3, 42 - wag}, {7, 33 - wag}}, 5, 2), pink, 1, 1);
    a.part(box(7, 14 + y, 18, 26), wood, 1, 3)
        .part(oval(6, 8 + y, 20, 8, 2.6), green, 1, 1)
        .fill(box(7, 22 + y, 18, 2) | box(11, 8 + y, 2, 8), 'D');
    a.part(oval(2, 24 + y, 9, 10, 2), ember, 1, 1).fill(box(6, 20 + y, 1, 5), 'f');
    for (auto [x, low] : {std::pair{18 + s.feet.far_x, s.feet.far_y}, {32 + s.feet.near_x, s.feet.near_y}})
        a.part(oval(x, 52 + low, 13, 5, 2.4), pink, 1, 1).put(x + 7, 55 + low, "v v v");
    // The body starts at 23 + y and is 30 - bob tall, so bob cancels out and the bottom stays at
    // row 55, over the feet, while the back rises and falls. The striking lean of 2 is not
    // cancelled and shifts both edges.
    a.part(oval(15, 23 + y, 30, 30 - s.bob, 2.3), fur, 1, 3).part(poly({{27, 32 + y}, {42, 32 + y}, {44, 50}, {24, 51}}), wood, 1, 2);
    a.part(box(16, 40 + y, 29, 3), coal, 1, 0).put(19, 42 + y, "B    C   hh/B   CBC  hg/BB   B   h/BB   B   hh");
    const int top = y - rear + 2;
    for (int x : {33, 20}) a.part(oval(x, top, 14, 15, 2), fur, 1, 1).part(oval(x + 3, top + 3, 8, 9, 2), pink, 0, 1);
    const int gape = attacking(s) ? 4 : 0;
    a.part(poly({{32, 26 + top}, {53, 25 + top + gape}, {48, 29 + top + gape}, {34, 31 + top}}), fur, 0, 1);
    a.part(oval(23, 10 + top, 24, 20, 2.2) | poly({{40, 12 + top}, {58, 20 + top}, {57, 24 + top}, {38, 27 + top}}), fur, 1, 2);
    a.fill(line({{40, 26 + top}, {54, 24 + top}}, 1 + gape / 3), '0')
        .put(50, 25 + top, "WW0W/II0I/II0I")
        .ball(oval(55, 18 + top, 6, 6, 2), pink, 1.5, 1);
    a.fill(box(24, 15 + top, 12, 3), 'D').part(oval(33, 11 + top, 13, 13, 2), gold, 1, 1);
    side_eye(a, 35, 14 + top, raging(s) ? fire : cyan, gold, s);
    return a.rim().outline();
}
static Art tinker_dead() {
    Art a(72, 28);
    a.part(taper({{20, 22}, {10, 25}, {2, 20}}, 4, 2), pink, 1, 1)
        .part(line({{25, 12}, {23, 4}}, 3) | line({{35, 12}, {37, 5}}, 3), pink, 1, 1);
    a.part(oval(16, 10, 30, 17, 2.3), pale, 1, 3).part(box(23, 10, 15, 7), wood, 1, 1).part(oval(38, 16, 11, 11, 2), pink, 1, 1);
    a.part(oval(42, 10, 17, 15, 2.2) | poly({{54, 11}, {67, 12}, {56, 22}}), pale, 1, 2)
        .ball(oval(64, 9, 5, 5, 2), pink, 1.5, 1)
        .put(59, 8, "W W/I I/I I");
    return dead_eye(a, 49, 15).part(ring(61, 20, 8, 7, 2), gold, 1, 0).rim().outline();
}
// The last step for a held tool: it paints the paw over the handle, outlines the whole and marks
// the pivot on the paw. Draw the tool first, because anything added later would miss the outline.
// x is fixed, so every tool needs its handle near x = 4; y is the row of the grip.
static Art& paw(Art& a, int y) { return a.part(oval(2, y - 2, 6, 6, 2), pink, 1, 1).outline().mark("pivot", 4, y); }
static Art rivet_gun() {
    Art a(30, 15);
    for (int y : {2, 6, 10}) a.part(box(13, y, 15, 3), steel, 1, 1).fill(box(27, y, 2, 3), 'e');
    return paw(a.part(box(4, 1, 11, 13), gold, 1, 2).part(box(21, 1, 2, 13), coal, 0, 0), 7);
}
static Art oil_can() {
    Art a(26, 18);
    // The spout comes first so that the can covers its lower end.
    a.part(line({{14, 11}, {23, 3}}, 2), gold, 1, 0)
        .part(poly({{8, 5}, {15, 5}, {18, 16}, {5, 16}}), red, 1, 2)
        .part(box(9, 2, 5, 3), gold, 1, 1);
    return paw(a, 10);
}
static Art blowlamp() {
    Art a(32, 16);
    a.part(oval(4, 5, 13, 10, 2.6), ember, 1, 2)
        .part(box(8, 3, 15, 4) | poly({{20, 4}, {29, 1}, {29, 11}, {20, 7}}), steel, 1, 1)
        .fill(box(28, 3, 2, 6), 'i');
    return paw(a, 7);
}
static Art scrap_sack() {
    Art a(22, 22);
    a.part(ring(8, 1, 8, 8, 2), gold, 1, 0)
        .part(box(15, 3, 3, 7), steel, 1, 0)
        .part(oval(5, 7, 16, 14, 2.4), "EFI", 1, 2)
        .put(10, 13, "E E/ E/E E");
    return paw(a, 9);
}

// The loose claw and the four tools carry a pivot mark; the candelabrum's loose foot does not.
SPRITES {
    using namespace boss_pose;
    add_boss("crucible", crucible, crucible_dead(), {charges, leaps, guards, stamps, aims});
    add_boss("hermit", hermit, hermit_dead(), {charges, leaps, guards, stamps, aims});
    add("hermit_claw", hermit_claw());
    add_boss("candelabrum", candelabrum, candelabrum_dead(), {leaps, gathers, charges, stamps, aims, whirls});
    add("candelabrum_foot", middle_foot());
    add_boss("tinker", tinker, tinker_dead(), {fans, hurls, aims, calls});
    add("tinker_rivet_gun", rivet_gun());
    add("tinker_oil_can", oil_can());
    add("tinker_blowlamp", blowlamp());
    add("tinker_sack", scrap_sack());
}

}  // namespace art
