/*
 * Draws seven graveyard foes, each with one function that turns a Pose into a finished Art and
 * keeps nothing between calls. add_creature, called at the end, runs each function for the frames
 * of the plain foe and of its elite, and passes the fallen one to lying. Parts are laid from back
 * to front, so the order of calls decides what covers what. Coordinates built on y move with the
 * bob; bare row numbers stay put.
 */
#include "pack/art/foes/creature.h"

namespace art {

using namespace creature;

// Whoever wore it has moved on. It hasn't.
static Art shroud(Pose p) {
    Art a(34, 39);
    const Ramp linen = p.coat(snow, pink);
    // Rows count downwards, so an arm of -8 lifts the two outer corners of the sleeve while those
    // at x 10 stay on the body. hem is -2, 0 or 2 and shifts three tips of the ragged edge; the
    // leftmost, at 2 + hem, gets no further than column 0.
    const int y = 6 + p.bob, arm = p.strikes() ? -8 : 0, hem = p.swing() * 2;
    both(a, poly({{10, y + 11}, {1, y + 15 + arm}, {3, y + 21 + arm}, {10, y + 19}}), linen, 1, 1);
    a.part(oval(8, y, 18, 20, 2.2) | poly({{8, y + 10},
                                           {26, y + 10},
                                           {26, y + 26},
                                           {22, y + 23},
                                           {18 + hem, y + 30},
                                           {14, y + 24},
                                           {8 + hem, y + 29},
                                           {2 + hem, y + 30},
                                           {7, y + 22}}),
           linen, 1, 2);
    a.fill(line({{13, y + 17}, {11, y + 24}}) | line({{20, y + 18}, {19, y + 24}}), linen.lo).fill(oval(11, y + 5, 13, 9, 2.4), '0');
    glare(a, 13, y + 8, 3, p);
    return finish(a, p, grave_lights, 17, y);
}

// It comes to every burial, in its best hat.
static Art crow(Pose p) {
    Art a(42, 40);
    const Ramp plume = p.coat(violet, red);
    const int y = 12 + p.bob;
    // The legs start at the fixed row 32. The body, drawn over them, still reaches that row at bob
    // -1, so it can rise and sink without a gap above the legs.
    for (auto [x, dy] : {std::pair{15 + p.feet.far_x, p.feet.far_y}, {20 + p.feet.near_x, p.feet.near_y}})
        a.part(box(x, 32, 1, 6 + dy) | box(x - 1, 37 + dy, 5, 2), gold, 0, 1);
    a.part(poly({{12, y + 12}, {1, y + 13}, {4, y + 16}, {1, y + 19}, {13, y + 19}}), plume, 1, 1)
        .part(oval(9, y + 7, 19, 15, 2.2), plume, 1, 2);
    a.part(p.strikes() ? poly({{20, y + 13}, {12, y - 5}, {9, y + 1}, {4, y - 1}, {6, y + 7}, {12, y + 16}})
                       : poly({{21, y + 10}, {10, y + 10}, {5, y + 18}, {18, y + 18}}),
           p.coat("1st", "1ab"), 1, 1);
    a.part(oval(18, y, 13, 12, 2.3), plume, 1, 2)
        .part(poly({{29, y + 3}, {36, y + 4}, {41, y + 8 - p.strikes() * 4}, {29, y + 8}}), gold, 1, 1);
    if (p.strikes()) a.part(poly({{29, y + 8}, {38, y + 12}, {29, y + 11}}), gold, 0, 1);
    a.part(box(20, y - 7, 9, 8) | box(17, y, 15, 2), "256", 1, 1).fill(box(20, y - 2, 9, 2), 'b');
    eye(a, 24, y + 3, p);
    return finish(a, p, grave_lights, 24, y - 7);
}

// Somebody in there is still hot with anger.
static Art urn(Pose p) {
    Art a(34, 42);
    const Ramp glaze = p.coat(cyan, ember);
    const int y = 16 + p.bob, lid = p.strikes() ? 6 : 2;
    both(a, ring(1, y, 11, 13, 2), gold, 1, 1).part(poly({{14, y + 17}, {20, y + 17}, {24, 41}, {10 + p.swing(), 41}}), glaze, 1, 1);
    a.ball(oval(6, y + 1, 22, 19, 2.1), glaze, 1, 1.6).part(box(11, y - 2, 12, 4), glaze, 1, 1).part(box(9, y - 3, 16, 2), gold, 1, 1);
    if (!p.fallen) a.fill(box(12, y - 3 - lid, 10, lid), 'e').fill(box(14, y - 3 - lid, 6, lid), 'i');
    // The box cuts the dome off flat above the gap. With y 16 and lid 6 the dome spans rows 2 to
    // 11, the cut keeps 2 to 6, and the fire fills 7 to 12. With lid 2 the same five rows sit at 6
    // to 10, over a gap of two.
    a.part((oval(9, y - 8 - lid, 16, 10, 2) & box(0, 0, 34, y - 3 - lid)) | box(16, y - 9 - lid, 2, 2), glaze, 1, 1);
    mouth(eyes(a, 12, y + 6, 3, p), 14, y + 12, 7, p).put(10, y + 16, " h h h h h h h");
    return finish(a, p, grave_lights, 17, y - 6 - lid);
}

// It reads the stones by its own light, and corrects them.
static Art glow_worm(Pose p) {
    Art a(46, 33);
    const Ramp skin = p.coat(pink, blue);
    // Odd beats raise the two middle segments by 3 rows, feet included. Segments are 10 wide but
    // stand 6 apart, so each overlaps the one before it and the body stays whole while it humps.
    const int y = 8 + p.bob, hump = p.beat % 2 * 3;
    a.ball(oval(1, p.strikes() ? 7 : 12, 14, 14, 2), p.strikes() ? "iWW" : "liW", 3, 1.4);
    for (auto [x, up] : {std::pair{9, 0}, {15, hump}, {21, hump}, {27, 1}})
        a.put(x + 3, 30 - up, "I  I/I  I").ball(oval(x, 20 - up, 10, 10, 2.1), skin, 1, 1.4);
    a.part(line({{33, y + 1}, {30, y - 4}}) | line({{39, y + 1}, {42, y - 4}}), skin, 0, 0).put(29, y - 6, "ll          ll/ll          ll");
    a.ball(oval(28, y, 16, 15, 2.2), skin, 1, 1.4);
    mouth(eyes(a, 32, y + 4, 2, p), 34, y + 10, 6, p);
    return finish(a, p, grave_lights, 36, y);
}

// With deepest sympathy.
static Art wreath(Pose p) {
    Art a(36, 41);
    const Ramp leaf = p.coat(green, violet);
    const int y = 20 + p.bob;
    both(a, poly({{17, y + 10}, {12, y + 19}, {9, y + 16}, {6, y + 17}, {13, y + 9}}), p.coat(red, gold), 1, 1)
        .fill(oval(9, y - 9, 18, 18, 2), '0');
    for (int k = 0; k < 12; ++k) {
        // Each beat turns the ring by a quarter of the 30 degrees between leaves: 0, 7.5, 15,
        // 22.5. A fourth step would put each leaf where its neighbour began, so the run can loop
        // without a jump.
        const double way = (k + p.beat * .25) * pi / 6, x = 18 + std::cos(way) * 11, up = y + std::sin(way) * 11;
        a.part(oval(x - 4, up - 4, 8, 8, 2) | ray(18, y, way + .2, 11, p.strikes() ? 18 : 16.5, 3), leaf, 1, 1);
    }
    for (auto [x, dy] : {std::pair{6, -6}, {24, -10}, {27, 2}, {7, 5}}) a.put(x, y + dy, " W/WiW/ W");
    glare(a, 13, y - 3, 4, p).part(oval(15, y + 9, 6, 5), p.coat(red, gold), 1, 1);
    return finish(a, p, grave_lights, 18, y - 14);
}

// It has wept for two hundred years, and has had enough.
static Art stone_angel(Pose p) {
    Art a(44, 48);
    const Ramp marble = p.coat("78C", gold);
    // Only the wings shift; the body has fixed rows. spread is subtracted, so a strike lifts the
    // wing's highest corner from row 5 to row 1, and a bob of 1 raises the wings, where it lowers
    // the other foes here.
    const int spread = p.strikes() ? 4 : p.bob;
    both(a,
         poly({{19, 20},
               {12, 8 - spread},
               {5, 5 - spread},
               {1, 13 - spread},
               {3, 25 - spread},
               {5, 22},
               {7, 32},
               {10, 28},
               {13, 35},
               {18, 30}}),
         p.coat(pale, "Egh"), 1, 2);
    both(a, line({{6, 12}, {7, 22}}) | line({{10, 14}, {11, 26}}), p.coat("556", "DEE"), 0, 0);
    a.part(poly({{18, 19}, {26, 19}, {30, 41}, {14, 41}}), marble, 1, 2)
        .fill(line({{20, 30}, {18, 40}}) | line({{24, 30}, {25, 40}}), marble.lo);
    a.part(box(11, 40, 22, 7), stone, 1, 2)
        .put(12, 40, "kkk k/ k")
        .part(oval(15, 7, 14, 14, 2.3), marble, 1, 2)
        .part(oval(19, 22, 6, 7, 1.8), marble, 1, 1);
    eyes(a, 17, 11, 2, p).put(18, 15, "b      b/b      b/       b").put(20, 17, p.strikes() ? "0000/0bb0/ 00" : " 00/0  0");
    return finish(a, p, grave_lights, 22, 7);
}

// Every part of it is poisonous, its temper most of all.
static Art yew_imp(Pose p) {
    Art a(36, 41);
    const Ramp needles = p.coat(green, ember);
    const int y = 5 + p.bob, arm = p.strikes() ? -10 : p.swing() * 2;
    boots(a, 11, 37, p.feet, wood, 7);
    // The trunk loses in height what y gains from the bob, so its lower end stays at row 37, the
    // row given to the boots. A strike lifts the right hand by 10 rows and lowers the left by 2
    // (-10 * .2).
    a.part(oval(9, y + 16, 16, 16 - p.bob, 2.6), "EFI", 1, 2).part(line({{10, y + 25}, {3, y + 27 - arm * .2}}, 2), wood, 0, 1);
    a.part(line({{24, y + 25}, {30, y + 24 + arm}}, 2) | line({{31, y + 24 + arm}, {34, y + 20 + arm}}) |
               line({{31, y + 25 + arm}, {34, y + 26 + arm}}),
           "EFI", 0, 1);
    for (int tier : {2, 1, 0}) {
        const int half = 7 + tier * 4, low = y + 8 + tier * 6;
        a.part(poly({{17, low - 12}, {17 + half, low}, {20, low - 1}, {17, low + 1}, {14, low - 1}, {17 - half, low}}), needles, 1, 2);
    }
    for (auto [x, dy] : {std::pair{14, 4}, {21, 10}, {8, 16}, {24, 16}}) a.put(x, y + dy, p.elite ? "Wi/ih" : "cb/ba");
    mouth(eyes(a, 13, y + 21, 2, p), 15, y + 27, 6, p);
    return finish(a, p, grave_lights, 17, y + 1);
}

// topples swaps width and height: the 34 by 39 shroud lies 39 wide, and lying thins its rows to 20
// at most (34 * 3 / 5). belly_up keeps the width.
SPRITES {
    add_creature("shroud", shroud, topples);
    add_creature("crow", crow, belly_up);
    add_creature("urn", urn, topples);
    add_creature("glow_worm", glow_worm, belly_up);
    add_creature("wreath", wreath, belly_up);
    add_creature("stone_angel", stone_angel, topples);
    add_creature("yew_imp", yew_imp, topples);
}

}  // namespace art
