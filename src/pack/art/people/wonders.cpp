// Furnaces, wells, eggs, machines and tickets.
#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

// A brick oven with a face, under a crucible that is full to the brim.
Art furnace(int beat) {
    // Draws the larger machines and curiosities, mostly in three frames, and the tickets. A frame
    // number goes into each moving picture and shifts a few positions, so the frames differ only
    // where it is used; for the eggs and the token machine it also selects a state. Layers go from
    // back to front, and moving light is cut to its opening so that it cannot spill over the
    // frame. SPRITES calls the functions with 0, 1 and 2 and builds the tickets from a table.
    Art a(52, 48);
    a.part(poly({{8, 18}, {44, 18}, {49, 47}, {3, 47}}), "aEF", 1, 3);
    for (int y = 23; y < 47; y += 5) {
        // The joint spans the canvas, and drawn() cuts it to the pixels painted so far. This has
        // to run while the oven wall is the only thing there.
        a.fill(box(0, y, 52, 1) & a.drawn(), 'D');
        // Courses are 5 rows apart, so y is odd and even in turn and the joints start at 8 or 4.
        // That staggers the bricks.
        for (int x = 4 + y % 2 * 4; x < 48; x += 8) a.fill(box(x, y, 1, 5) & a.drawn(), 'D');
    }
    // The oval would reach to row 58; the box stops it at 45, above the foot of the wall.
    const Shape mouth = oval(15, 29, 22, 30, 2.2) & box(0, 0, 52, 45);
    // The mouth grown twice goes down first and remains as a frame 2 pixels wide. The flames are
    // all cut with the mouth and can shift freely.
    a.part(grow(grow(mouth)), slate, 1, 1).fill(mouth, 'd').fill(mouth & oval(17, 33 - beat, 18, 22, 1.6), 'e');
    a.fill(mouth & oval(20 + beat, 36 + beat, 11, 16, 1.5), 'i')
        .fill(mouth & oval(24, 40, 5, 9, 2), 'W')
        .put(20, 29, "0     0    0/0     0    0/0     0    0");
    // The ring handles come before the crucible, whose body then covers their inner sides.
    a.part(oval(1, 8, 8, 9, 2) - oval(3, 10, 4, 5, 2), gold, 1, 1).part(oval(43, 8, 8, 9, 2) - oval(45, 10, 4, 5, 2), gold, 1, 1);
    // The oval starts above the canvas, and the box keeps only its lower part, from row 8.
    a.part(oval(7, -6, 38, 29, 2.6) & box(0, 8, 52, 20), "1pA", 1, 2).put(12, 16, "B      B      B      B     B");
    a.part(oval(5, 3, 42, 11, 2.2), slate, 1, 1)
        .fill(oval(8, 5, 36, 7, 2.2), 'e')
        .fill(oval(12 + beat, 6, 26, 5, 2), 'h')
        .fill(oval(18 + 3 * beat, 7, 11, 3, 2), 'W');
    return a.put(33, 11, "ee/ie/ie/ e/ e").put(14 + 8 * beat, 2, " ii/iWWi/ii h").rim().outline();
}

// A funnel, two cogs and a chute.
Art mill(int turn) {
    Art a(48, 52);
    a.part(box(7, 44, 5, 7) | box(36, 44, 5, 7), slate, 1, 1).part(oval(5, 19, 38, 28, 4), cyan, 1, 3).fill(oval(10, 23, 28, 15, 4), '1');
    const auto cog = [&](double x, double y, double size, int phase, Ramp r) {
        // The sine is positive six times in a turn, which gives six teeth. A phase step of 2.1 is
        // about a third of a full period, so after three frames the wheel looks as it did at first
        // and the loop closes. Adding .5 measures from the middle of the pixel.
        const Shape teeth{[=](int px, int py) { return std::sin(6 * std::atan2(py + .5 - y, px + .5 - x) + phase * 2.1) > 0; }};
        // A disc 2 pixels smaller fills the gaps between the teeth, so they stand out by 2.
        a.part(oval(x - size + 2, y - size + 2, 2 * size - 4, 2 * size - 4, 2) | (oval(x - size, y - size, 2 * size, 2 * size, 2) & teeth),
               r, 1, 1);
        a.fill(box(x - 1, y - 1, 2, 2), '0');
    };
    cog(18, 30, 7, turn, gold);
    // The negative phase makes this wheel turn against the other, as meshing wheels do.
    cog(30, 31, 6, -turn, steel);
    a.part(poly({{16, 40}, {32, 40}, {35, 51}, {13, 51}}), steel, 1, 1).fill(poly({{19, 41}, {29, 41}, {31, 49}, {17, 49}}), '2');
    a.part(poly({{5, 7}, {43, 7}, {31, 21}, {17, 21}}), gold, 1, 3)
        .part(oval(3, 2, 42, 9, 2.2), gold, 1, 1)
        .fill(oval(7, 4, 34, 5, 2.2), 'D');
    a.put(21, 12, "  g/  g/g g g/ ggg/  g")
        .part(limb({{42, 30}, {45, 30}, {45, 24. + 5 * turn}}, 2), steel, 0, 0)
        .ball(oval(43, 21 + 5 * turn, 4, 5, 2), red);
    return a.rim().outline();
}

// A wide basin under an arch of iron, with coins on its floor.
Art wishing_well(int beat) {
    Art a(56, 58);
    // One tall oval less another gives the arch. It is cut at row 38, behind the basin, which is
    // drawn later and hides its ends.
    const Shape arch = (oval(6, 6, 44, 60, 2.2) - oval(9, 9, 38, 60, 2.2)) & box(0, 0, 56, 38);
    a.part(arch, "jjk", 1, 1).part(oval(22, 1, 12, 12, 2) - oval(26, 0, 10, 10, 2), gold, 1, 1);
    for (auto [x, y] : {std::pair{5, 27}, {8, 16}, {15, 8}, {44, 18}, {47, 29}}) a.put(x, y, " lk/kxwk/ wvk/ k");
    a.part(oval(2, 38, 52, 19, 2.6) | box(2, 39, 52, 9), stone, 1, 3);
    for (auto [x, y] : {std::pair{5, 47}, {15, 50}, {26, 52}, {36, 50}, {45, 47}}) a.put(x, y, "666666/444443");
    const Shape water = oval(7, 32, 42, 12, 2.2);
    a.part(oval(1, 29, 54, 19, 2.3), pale, 1, 1).fill(grow(water), '3').fill(water, 'm').fill(water & oval(9, 35, 38, 11, 2), 'n');
    // The ripple grows by 8 across and 2 down a beat while its corner moves back by 4 and 1, so
    // the centre stays at (28, 39). The inner oval is set in by 1, leaving a thin ring.
    a.fill(oval(21 - 4 * beat, 37 - beat, 14 + 8 * beat, 4 + 2 * beat, 2) - oval(22 - 4 * beat, 38 - beat, 12 + 8 * beat, 2 + 2 * beat, 2),
           'o');
    // Each coin glints in one frame of three: those at 27, 33 and 39 on beat 0, 20 and 44 on beat
    // 1, 13 on beat 2.
    for (auto [x, y] : {std::pair{13, 38}, {20, 41}, {33, 41}, {39, 37}, {27, 38}, {44, 44}}) a.put(x, y, (x + beat) % 3 ? "ih" : "Wi");
    return a.rim().outline();
}
// The canvas has the size of wishing_well()'s, so the sparks keep their place over the well.
Art well_lights(int beat) {
    Art a(56, 58);
    for (auto [x, y] : {std::pair{14, 24}, {22, 17}, {33, 22}, {40, 27}, {27, 28}})
        a.put(x, y - (x + beat) % 3, (x + beat) % 2 ? " i/iWi/ i" : "/ W");
    return a;
}

Art dispenser(int beat) {
    Art a(22, 42);
    a.part(box(3, 20, 16, 21), white, 1, 2)
        .fill(box(6, 25, 10, 10), '5')
        .put(7, 25, "qq    bb/ B    B")
        .put(9, 30, "WWWW/WCCB/WCCB/ CB")
        .fill(box(6, 38, 10, 1), '6');
    a.part(oval(3, 1, 16, 17, 3.2) | box(8, 17, 6, 3), ice, 1, 1)
        .fill(oval(4, 2, 14, 15, 3.2) & box(0, 6, 22, 12), 'n')
        .fill(box(4, 6, 14, 1), 'o');
    // The bubble climbs through y 13, 10 and 7. The water line is row 6, so another step of 3
    // would carry it out of the water.
    return a.put(6, 8, "W/W//W").put(11, 13 - 3 * beat, "oo/oo").rim().outline();
}

// 0 whole, 1 cracked, 2 the lower shell.
Art egg(int stage, Ramp shell, Ramp band, bool capsule) {
    Art a(20, 23);
    const Shape whole = capsule ? oval(2, 6, 16, 16, 2) : oval(2, 7, 16, 15, 2.1) | oval(4, 1, 12, 18, 1.9);
    // For an egg the edge follows x in steps of four: rows 14, 13, 12, 13, which makes a zigzag. A
    // capsule has a straight seam at 13.
    const Shape lower{[=](int x, int y) { return y > 13 + (capsule ? 0 : std::abs(x % 4 - 2) - 1); }};
    // The lower part less itself moved down by 3 is a zigzag band 3 rows high. A capsule has its
    // whole lower half coloured.
    a.ball(whole, shell, 1.2, 1.5).part(whole & (capsule ? lower : lower - slide(lower, 0, 3)), band, 0, 1, false);
    if (!capsule) a.put(7, 6, "nn   h/nn//    ww/    ww").put(6, 19, "h    n");
    // The same trick with a shift of 1 gives a crack exactly along that edge.
    if (stage == 1) a.fill(whole & (lower - slide(lower, 0, 1)), 'W').put(9, 7, "0/ 0/ 0/0/0 0/ 0");
    // The upper shell is wiped out and the hollow painted in. This must precede outline(), which
    // then follows the broken edge.
    if (stage == 2) a.fill(whole - lower, '.').fill(oval(4, 12, 12, 3, 2), '7');
    return a.outline();
}

Art nest() {
    Art a(128, 100);
    const Shape ring = oval(2, 2, 124, 96, 2) - oval(14, 11, 100, 76, 2);
    a.fill(oval(8, 6, 112, 88, 2), 'D').fill(oval(20, 18, 88, 66, 2), 'E').part(ring, wood, 1, 2);
    for (int twig = 0; twig < 150; ++twig) {
        // The angle of 2.399 is close to the golden angle, so twigs spread evenly without forming
        // spokes. Two in three lie in the rim, at .84 to .96 of the way out; the rest fill the
        // hollow at .2 to .68. The slant adds 1.3 to 1.84, about a quarter turn, so twigs lie
        // along the rim.
        const double at = twig * 2.399, far = twig % 3 ? .84 + twig % 5 * .03 : .2 + twig % 7 * .08, slant = at + 1.3 + twig % 4 * .18;
        const double x = 64 + 60 * far * std::cos(at), y = 50 + 46 * far * std::sin(at), dx = 6 * std::cos(slant), dy = 4 * std::sin(slant);
        a.fill(limb({{x - dx, y - dy}, {x + dx, y + dy}}, 1.1), "FDhFg"[twig % 5]);
    }
    return a.centre();
}

// A brass cabinet with a slot above and a shutter below. 0 and 1 blink, 2 is open.
Art token_machine(int frame) {
    Art a(38, 52);
    a.part(box(3, 14, 32, 35), violet, 1, 3)
        .part(box(1, 47, 36, 4), gold, 1, 1)
        .part(oval(2, 1, 34, 26, 2.2) & box(0, 0, 38, 16), gold, 1, 2);
    a.fill(oval(7, 5, 24, 18, 2.2) & box(0, 0, 38, 14), 's')
        .part(box(12, 7, 14, 6) - box(12, 9, 1, 2) - box(25, 9, 1, 2), pink, 1, 0)
        .put(17, 8, " W/WWW/ W");
    // Lamps alternate and swap with the frame, so frame 2 lights the same ones as frame 0. The i /
    // 4 pulls the last three in by one; the seventh then ends on column 34, the edge of the
    // cabinet.
    for (int i = 0; i < 7; ++i) a.put(4 + 5 * i - i / 4, 16, (i + frame) % 2 ? "WW/ii" : "gg/gg");
    a.part(box(9, 21, 20, 7), steel, 1, 1).fill(box(11, 24, 16, 2), '0').put(5, 22, "o/n").put(31, 22, "c/b");
    a.part(box(7, 31, 24, 16), gold, 1, 1).fill(box(9, 33, 20, 14), frame == 2 ? '1' : 'B');
    // A closed shutter has slats from row 34 to 46. When it is open the limit of 35 leaves just
    // the first, as if rolled up.
    for (int y = 34; y < (frame == 2 ? 35 : 47); y += 3) a.fill(box(9, y, 20, 1), 'A');
    return a.rim().outline();
}

// One with a target leaves its middle to the target's picture.
Art ticket(Ramp r, const char* sign, bool with_target) {
    Art a(20, 14);
    // The two ovals stick out past the card's sides and bite a notch from each.
    a.part(box(1, 1, 18, 12) - oval(-1, 5, 4, 4, 2) - oval(17, 5, 4, 4, 2), r, 1, 1).fill(box(5, 3, 10, 8), with_target ? 'I' : r.lo);
    return a.put(7, 4, with_target ? "" : sign).outline().centre();
}

Art egg_sign() {
    Art a(22, 30);
    a.part(box(9, 16, 4, 13), wood, 1, 1).part(box(1, 1, 20, 17), wood, 1, 1).fill(box(3, 3, 16, 13), 'I');
    return a.ball(oval(4, 5, 8, 9, 2), pink).put(13, 5, " qq/q  q/   q/  q/ q// q").rim().outline();
}

// Frames follow the name in order. The eggs pass their three stages, and the final flag picks the
// capsule form. Each row of the table gives a name ending, a colour and a sign, and becomes one
// ticket with two frames, the sign first and the blank middle second. A new kind needs only a new
// row.
SPRITES {
    add("casting_furnace", furnace(0), furnace(1), furnace(2));
    add("grinding_mill", mill(0), mill(1), mill(2));
    add("wishing_well", wishing_well(0), wishing_well(1), wishing_well(2));
    add("wishing_lights", well_lights(0), well_lights(1), well_lights(2));
    add("water_dispenser", dispenser(0), dispenser(1), dispenser(2));
    add("nest_egg", egg(0, bone, violet, false), egg(1, bone, violet, false), egg(2, bone, violet, false));
    add("capsule_egg", egg(0, gold, violet, true), egg(1, gold, violet, true), egg(2, gold, violet, true));
    add("great_nest", nest());
    add("token_machine", token_machine(0), token_machine(1), token_machine(2));
    add("egg_sign", egg_sign());

    const std::tuple<const char*, Ramp, const char*> kinds[] = {{"none", pale, " WWWW/W    W/   WW/  W//  W"},
                                                                {"weapon", red, "    WW/   WWW/W WWW/ WWW/ WW/W  W"},
                                                                {"material", gold, " W  W/WWWWWW/ W  W/ W  W/WWWWWW/ W  W"},
                                                                {"seed", green, "WW  WW/WWWWWW/ WWW/  W/  W/ WWW"},
                                                                {"blueprint", blue, "WWWWWW/W  W W/W  WWW/WW   W/W    W/WWWWWW"},
                                                                {"equipment", violet, "  WW/  WW/WWWWWW/ WWWW/ WWWW/W    W"},
                                                                {"skin", pink, "WW  WW/WWWWWW/WWWWWW/ WWWW/ WWWW/ WWWW"}};
    for (const auto& [kind, ramp, sign] : kinds) add(std::string("ticket_") + kind, ticket(ramp, sign, false), ticket(ramp, sign, true));
}

}  // namespace
}  // namespace art::companion
