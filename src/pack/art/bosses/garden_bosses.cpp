/*
 * Paints three bosses, their fallen bodies and the loose pieces that go with them from ovals,
 * polygons and lines, then registers the pictures by name. A living boss is a function of a
 * Stance: its mood picks the expression, while beat, bob and feet move coordinates by a few
 * pixels. Parts go on from back to front, so a later call covers an earlier one and the order of
 * statements is the depth of the picture. The functions share no state; the SPRITES block at the
 * end calls them and hands over the results.
 */
#include <tuple>

#include "pack/art/bosses/boss_kit.h"

namespace art {

// The pond dried up around the oldest fish of the garden. It had itself carried out in style.
static Art koi(Stance s) {
    Art a(62, 61);
    const bool mad = raging(s), high = s.mood == casting;
    // Casting lifts the fish by three pixels through y, while rim follows the bob alone, so the
    // fish rises out of a basin that stays where it is. Whatever belongs to the fish hangs on y,
    // whatever belongs to the basin on rim.
    const int y = 9 + s.bob - (high ? 3 : 0), rim = 35 + s.bob, wag = (s.beat + s.bob) % 2 * 2, wave = high ? 13 : s.beat % 2;
    const Shape brim = oval(3, rim, 56, 10, 2.2), water = oval(6, rim + 2, 50, 7, 2.2);
    paws(a, 13, 38, 52, s.feet).part(brim, pale, 1, 0).part(water, cyan, 0, 0);

    // As much of the fish as fits.
    a.part(line({{48, rim + 4}, {52, rim - 4}, {52, rim - 10}}, 4), bone, 1, 1);
    // The wag moves just the two outer tips of the tail. Its root at 51 and 57 stays on the stalk
    // painted before it.
    a.part(poly({{51, rim - 7}, {43 - wag, rim - 22}, {53, rim - 18}, {60 - wag, rim - 23}, {57, rim - 7}}), red, 1, 2);
    a.part(poly({{28, y + 3}, {30, y - 4}, {33, y - 5}, {34, y + 3}}), red, 1, 1);
    // The oval is 46 high and would come out under the basin: with no bob it runs from 9 to 55,
    // and the cut at rim + 6 ends it at 41.
    const Shape head = oval(13, y, 36, 46, 2.5) & box(0, 0, 62, rim + 6);
    const Shape spots = head & (oval(21, y - 5, 20, 14, 2) | oval(7, y + 15, 10, 14, 2) | oval(43, y + 20, 12, 12, 2));
    // Taking away the head moved two pixels to the left leaves the strip of the spots along its
    // right edge, which gets a second tone.
    a.part(head, bone, 1, 3).fill(spots, mad ? 'e' : 'b').fill(spots - slide(head, -2, 0), 'a');
    glare(a, 30.5, y + 10, 20, gold, "678", s);
    // Striking outranks rage. The halves are whole numbers, so a gape of 5 raises the mouth by 2
    // and deepens it by 5, which puts the lower lip 3 lower.
    const int gape = s.mood == striking ? 5 : mad ? 2 : 0;
    a.part(oval(20, y + 18 - gape / 2, 22, 8 + gape, 2.3), pink, 1, 2).fill(oval(23, y + 20 - gape / 2, 16, 4 + gape, 2.2), '0');
    if (gape > 2) a.fill(oval(26, y + 19, 10, 7, 2), 'w').fill(oval(28, y + 20, 6, 5, 2), 'W');

    // The basin in front of it, two fins over the edge, and a beard over everything.
    const Shape front = box(0, rim + 5, 62, 9);
    // The near side of the basin is painted again over the fish, from rim + 5 down. Subtracting
    // the same box moved down by one leaves a single row, the water's edge.
    a.fill(water & front, 'n')
        .fill((water & front) - slide(front, 0, 1), 'o')
        .part((brim & front) - oval(6, rim + 1, 50, 6, 2.2), "78C", 1, 1);
    a.part(poly({{6, rim + 8}, {56, rim + 8}, {49, rim + 17}, {13, rim + 17}}), pale, 0, 3).part(box(13, rim + 15, 36, 3), gold, 1, 1);
    both(a, slide(poly({{3, 8 - wave}, {8, -2 - wave}, {14, 0}, {14, 6}, {8, 10 - wave / 2}}), 0, rim), red, 1, 1);
    // Both lists start at the same point beside the mouth, so the beard stays attached when it
    // swings from hanging down to standing out sideways.
    const Points beard = {{20, 22}, {17, 25}, {18, 33}, {15, 38}}, bristling = {{20, 22}, {13, 23}, {10, 18}, {6, 18}};
    return both(a, slide(line(high || mad ? bristling : beard, 2), 0, y), gold, 0, 0).rim().outline();
}
static Art koi_dead() {
    Art a(64, 32);
    a.part(poly({{2, 20}, {16, 10}, {20, 28}, {5, 30}}), pale, 1, 3).part(poly({{30, 8}, {40, 3}, {43, 10}}), red, 1, 1);
    const Shape body = oval(15, 7, 44, 22, 2.4), spots = body & (oval(20, 3, 16, 12, 2) | oval(46, 18, 14, 13, 2));
    a.part(poly({{17, 18}, {7, 8}, {10, 18}, {6, 27}}), red, 1, 1).part(body, bone, 1, 3).fill(spots, 'b');
    a.part(oval(52, 14, 9, 9, 2.2), pink, 1, 1).fill(oval(55, 16, 4, 5, 2), '0').put(42, 12, "0   0/ 0 0/  0/ 0 0/0   0");
    a.part(line({{53, 23}, {48, 27}, {43, 26}}, 2), gold, 0, 0).part(poly({{28, 18}, {38, 19}, {33, 27}, {26, 25}}), red, 1, 1).rim();
    return a.outline();
}

// Blossoms, fewer towards the tip.
static Art& bunch(Art& a, double x, double y, int length, Ramp r) {
    // Runs from the tip up, so that upper blossoms overlap lower ones, and draws length + 1 of
    // them. A blossom loses 1.2 in width per step and moves right by .6, half of that, which keeps
    // the column centred on x + 4.25. From a length of 8 the width would be negative.
    for (int k = length; k >= 0; --k) a.part(oval(x + k * .6, y + k * 4.5, 8.5 - k * 1.2, 8 - k * .4, 2.2), r, 1, 2);
    return a;
}
// Somebody planted it on a grave. It has been looking for the rest of them.
static Art wisteria(Stance s) {
    Art a(62, 56);
    const bool mad = raging(s);
    // How far the curtain of blossoms opens in front of the face. Being nonzero also lights the
    // mouth further down, so the two cannot disagree.
    const int y = 1 + s.bob, part = mad || s.mood == striking ? 6 : s.mood == hurt ? 3 : 0;
    const Ramp back = mad ? red : violet, front = mad ? ember : pink;
    const Feet f = s.feet;
    // The offsets go crosswise: the outer left leg moves with the inner right one, and the other
    // two together. The first entry sets the type for the whole list, here pairs of whole numbers.
    for (auto [x, low] : {std::pair{12 + f.far_x, 54 + f.far_y}, {49 + f.near_x, 54 + f.near_y}, {24 + f.near_x, 54}, {37 + f.far_x, 54}})
        a.part(poly({{27, 40}, {35, 40}, {x + 4, low}, {x - 4, low}}), wood, 1, 1);
    if (s.mood == casting) both(a, line({{20, 42}, {8, 46}, {3, 38}, {5, 30}}, 3), wood, 1, 1);
    a.part(poly({{21, 18 + y}, {41, 18 + y}, {39, 43}, {42, 50}, {20, 50}, {23, 43}}), wood, 1, 3).put(26, 42 + y, "D    D /DD   D/ D  DD");

    // The bark grew around a face.
    a.fill(oval(21, 20 + y, 20, 20, 2.4), '0');
    embers(a, 30.5, 28 + y, .8, s.mood, mad ? 'e' : 'h', 'W');
    a.put(25, 33 + y, part ? " i  ii  i/iiiiiiiiiiii/iWWWWWWWWWWi/ iiiiiiiiii/  i  ii  i" : "i          i/ i i i i i i/  i i i i i");

    for (auto [x, length] : {std::pair{2, 4}, {8, 5}, {15, 5}, {39, 5}, {46, 5}, {52, 4}}) bunch(a, x, 12 + y, length, back);
    for (auto [x, high] : {std::pair{2, 5}, {38, 5}, {11, 1}, {29, 1}, {20, 3}}) a.part(oval(x, high + y, 22, 15, 2.3), back, 1, 3);
    // The innermost bunches move by twice part, the next ones by part. At 6 those at 16, 23, 30
    // and 37 land on 10, 11, 42 and 43, which clears the hollow between 21 and 41 even with the
    // extra pixel of sway.
    for (auto [x, length] :
         {std::pair{3, 2}, {9, 4}, {16 - part, 3}, {23 - part * 2, 1}, {30 + part * 2, 1}, {37 + part, 3}, {44, 4}, {50, 2}})
        bunch(a, x + (x / 3 + s.beat) % 2, 11 + y, length, front);
    return a.rim().outline();
}
static Art wisteria_dead() {
    Art a(66, 32);
    a.part(poly({{36, 13}, {58, 10}, {64, 3}, {64, 28}, {57, 23}, {36, 26}}), wood, 1, 3);
    // The step of 7 is odd, so x is odd and even in turn, and with it colour and length alternate.
    // The ovals after the loop cover the upper ends.
    for (int x = 1; x < 40; x += 7) bunch(a, x, 9, x % 2 + 2, x % 2 ? violet : pink);
    for (auto [x, y, w] : {std::tuple{1, 5, 17}, {30, 5, 17}, {9, 1, 18}, {21, 1, 18}}) a.part(oval(x, y, w, 13, 2.3), violet, 1, 2);
    return a.put(48, 16, crosses(2)).rim().outline();
}

// The gardeners left one pair of shears too many. It has opinions on everything that sticks out.
static Art pruner(Stance s) {
    Art a(60, 66);
    const Ramp shell = raging(s) ? ember : green, leaf = raging(s) ? red : Ramp("jjk");
    const int y = 2 + s.bob, spread = s.mood == casting ? 16 : s.mood == calm ? s.beat % 2 : 7, lift = s.beat % 2 * 2;
    // The two points at the body, 28 and 27 across, do not depend on spread, so the wing swings
    // about its root. When casting, the tip rises from 34 to 13.2.
    const Points wing = {{28, 30}, {15, 27 - spread}, {2, 34 - spread * 1.3}, {6, 47 - spread}, {14, 52 - spread * .6}, {27, 44}};
    both(a, slide(poly(wing), 0, y), leaf, 1, 2);
    // The veins use the same spread as the wing and have to be changed along with it, or they
    // leave it. The 60 in the mirror below is the width of the canvas.
    const Shape vein = slide(line({{25, 35}, {6, 37 - spread}}) | line({{18, 36 - spread * .4}, {12, 46 - spread * .8}}), 0, y);
    a.fill(vein | mirror(vein, 60), shell.hi);
    // The two pairs of legs take lift with opposite signs: on an odd beat the outer feet go from
    // 63 to 61 and the inner ones from 61 to 63.
    both(a, line({{24, 46 + y}, {13, 47 - lift}, {8, 63 - lift}}, 2), shell, 1, 0);
    both(a, line({{25, 52 + y}, {19, 56}, {19, 61 + lift}}, 2), shell, 1, 0);
    a.part(oval(21, 40 + y, 18, 21, 2), shell, 1, 3).fill(box(24, 53 + y, 12, 1) | box(26, 57 + y, 8, 1), shell.lo);
    a.part(poly({{22, 26 + y}, {38, 26 + y}, {35, 44 + y}, {25, 44 + y}}), shell, 1, 2);
    a.part(poly({{25, 33 + y}, {35, 33 + y}, {39, 50 + y}, {21, 50 + y}}), bone, 1, 2).part(box(26, 42 + y, 8, 5), wood, 1, 1);
    a.put(28, 38 + y, " w/wiw/ w/ k").fill(line({{25, 33 + y}, {24, 28 + y}}) | line({{34, 33 + y}, {35, 28 + y}}), 'I');

    a.part(poly({{13, 12 + y}, {47, 12 + y}, {41, 24 + y}, {30, 32 + y}, {19, 24 + y}}), shell, 1, 2);
    both(a, oval(9, 10 + y, 15, 14, 2.1), shell, 1, 1);
    glare(a, 29.5, 14 + y, 25, gold, shell, s);
    const int bite = s.mood == striking ? 2 : 0;
    // The mouth moves left by bite and widens by twice as much, so it stays centred on 30. The
    // jaws take the same bite and move apart with it.
    a.fill(oval(26 - bite, 23 + y, 8 + bite * 2, 4 + bite * 2, 2.2), '0');
    both(a, poly({{23 - bite, 23 + y}, {27 - bite, 24 + y}, {29 - bite, 31 + y}, {25 - bite, 29 + y}}), bone, 1, 1);
    a.part(oval(11, 6 + y, 38, 7, 2), gold, 1, 1).part(oval(21, y, 18, 16, 2.6) & box(0, 0, 60, 9 + y), gold, 1, 2);
    return a.part(box(21, 6 + y, 18, 2), red, 0, 0).put(15, 9 + y, "g  g                  g  g  g").rim().outline();
}
static Art pruner_dead() {
    Art a(68, 28);
    a.part(line({{18, 16}, {14, 5}, {20, 3}}, 2) | line({{27, 16}, {29, 4}, {34, 7}}, 2), green, 1, 0);
    a.part(poly({{1, 25}, {8, 14}, {30, 17}, {26, 26}}), "jjk", 1, 2).part(oval(10, 14, 26, 12, 2), green, 1, 2);
    a.part(box(22, 15, 12, 10), bone, 1, 2).part(poly({{34, 9}, {54, 13}, {47, 26}, {37, 24}}), green, 1, 2);
    // dead_eye hands back the picture it was given, so the calls nest and the inner one is painted
    // first.
    dead_eye(dead_eye(a, 37, 13), 46, 15).part(oval(49, 21, 18, 6, 2), gold, 1, 1).part(oval(54, 16, 9, 8, 2.4), gold, 1, 1);
    return a.rim().outline();
}
// Blade tips part evenly while the grip stays still: at 0 they stand at 12 and 10, at 5 at 17 and
// 5. The pivot does not depend on open, so the frames line up.
static Art shears(int open) {
    Art a(36, 22);
    a.part(line({{2, 10}, {7, 14}, {12, 10}}, 3), green, 1, 1).part(box(10, 8, 7, 6), red, 1, 1);
    a.part(poly({{15, 10}, {34, 12 + open}, {27, 16 + open * .7}, {16, 14}}), steel, 1, 1);
    a.part(poly({{15, 12}, {35, 10 - open}, {28, 5 - open * .7}, {16, 7}}), "BCW", 1, 1).part(oval(15, 8, 5, 5, 2), gold, 1, 1);
    return a.outline().mark("pivot", 3, 11);
}
static Art red_eyes() {
    Art a(40, 12);
    for (int x : {7, 32}) a.fill(oval(x - 4, 2, 9, 8, 2), 'b').fill(oval(x - 2, 4, 5, 4, 2), 'c').fill(box(x - 7, 5, 15, 1), 'W');
    return a.centre();
}

// The grave under the wisteria, and who it was dug for.
static Art headstone(bool split) {
    Art a(18, 17);
    a.part(oval(3, 1, 12, 24, 2.6) & box(0, 0, 18, 14), pale, 1, 2).part(box(1, 13, 16, 3), stone, 1, 1).put(6, 5, "555555//55 555");
    // The thin bright line is shorter than the wide one beneath it, so the crack keeps its darker
    // ends.
    if (split) a.fill(line({{10, 1}, {7, 6}, {10, 9}, {8, 13}}, 2), 'e').fill(line({{10, 2}, {7, 6}, {10, 9}}), 'i');
    return a.rim().outline();
}
static Art blossom_spirit() {
    Art a(20, 22);
    a.part(taper({{10, 12}, {8, 17}, {3, 19}}, 10, 2), bone, 1, 1).part(oval(3, 4, 14, 12, 2.3), bone, 1, 2);
    for (int x : {2, 7, 12}) a.part(oval(x, 1 + (x != 7), 6, 5, 2), pink, 1, 1);
    return a.put(8, 9, "00  00/0b  0b// 0000").rim().outline();
}
// A larger high brings the hand further out of the ground: 21 puts the longest fingertip at 3, 23
// puts it at 1. Above 24 it would leave the canvas. The mound goes on after the arm and hides its
// lower end.
static Art root_hand(int high) {
    Art a(20, 26);
    const int y = 24 - high;
    a.part(taper({{10, 25}, {9, y + 8}}, 7, 5), wood, 1, 2);
    for (auto [x, tip] : {std::pair{3, 3}, {8, 0}, {13, 1}, {17, 5}})
        a.part(taper({{9, y + 9}, {x, y + tip + 3}, {x, y + tip}}, 4, 2), wood, 1, 1);
    return a.part(oval(2, 21, 16, 6, 2) & box(0, 0, 20, 25), coal, 1, 1).part(oval(11, y + 9, 5, 5, 2), pink, 1, 1).outline();
}

// A living boss is passed as a function, to be drawn for different stances, a dead one as a
// finished picture. Where add gets several pictures their order counts: the whole headstone comes
// before the split one.
SPRITES {
    using namespace boss_pose;
    add_boss("koi", koi, koi_dead(), {leaps, aims, swells, stamps, gathers});
    add_boss("wisteria", wisteria, wisteria_dead(), {swells, whirls, stamps, gathers});
    add("wisteria_grave", headstone(false), headstone(true));
    add("wisteria_spirit", blossom_spirit());
    add("wisteria_root", root_hand(21), root_hand(23));
    add_boss("pruner", pruner, pruner_dead(), {fans, charges, gathers, stamps, leaps});
    add("pruner_shears", shears(0), shears(5));
    add("pruner_eyes", red_eyes());
}

}  // namespace art
