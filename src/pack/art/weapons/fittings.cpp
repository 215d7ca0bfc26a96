/*
 * Draws small pictures of things to fix to a weapon and registers each under a name that starts
 * with wi_. Each function paints one Art on its own little canvas and returns it without outline
 * or centring. The table at the end calls them, and a single loop does that finishing for the
 * whole set and adds the results. The functions share no state, so their order is free, but a new
 * one shows up only once it is in the table.
 */
#include "pack/art/kit/parts.h"

namespace art {

// More of what can be fixed to a weapon.
static Art gold_leaf() {
    Art a(15, 14);
    return a.part(box(1, 6, 11, 7), red, 1, 1).part(poly({{3, 9}, {4, 3}, {13, 1}, {12, 8}}), gold, 1, 1).put(6, 3, "    W/  Wi/ i/i");
}
static Art smith_kit() {
    Art a(15, 15);
    a.part(box(4, 3, 2, 6), wood, 0, 1).part(box(2, 1, 6, 3), steel, 1, 1).put(9, 2, "B B/B B/ B/B B/B B");
    return a.part(box(1, 7, 13, 7), wood, 1, 1).part(box(6, 8, 3, 3), gold, 0, 1);
}
static Art coals() {
    Art a(15, 14);
    // The bowl is an oval kept only from row 7 down. It goes over the feet of the flames, and the
    // glowing row 7 is put on last to join the two.
    a.part(poly({{3, 7}, {5, 1}, {7, 5}, {10, 2}, {12, 7}}), fire, 1, 1).part(oval(1, 3, 13, 9, 2) & box(0, 7, 15, 7), "15A", 1, 1);
    return a.put(3, 11, "A       A/A       A").put(3, 7, "de0ed0ede");
}
static Art hair_trigger() {
    Art a(14, 13);
    return a.part(oval(1, 1, 12, 11, 2.4) - oval(3, 3, 8, 7, 2.4), gold, 1, 1).part(box(1, 1, 12, 3), steel, 1, 1).put(6, 4, "C/C/CB/ CB");
}
static Art counterweight() {
    Art a(13, 14);
    // The oval is five by five from (4, 1), so (6, 3) is its exact middle and a single pixel makes
    // the eye.
    return a.part(oval(4, 1, 5, 5, 2) - box(6, 3, 1, 1), steel, 0, 1)
        .part(poly({{3, 5}, {10, 5}, {12, 13}, {1, 13}}), "15A", 1, 1)
        .put(5, 7, "iii/  i/ i/ i");
}
static Art dart() {
    Art a(15, 15);
    a.part(poly({{1, 14}, {8, 5}, {10, 7}}), steel, 1, 1).part(oval(5, 6, 4, 4, 2), gold, 1, 1);
    return a.part(poly({{8, 6}, {9, 1}, {11, 4}, {14, 5}, {9, 8}}), red, 1, 1);
}
static Art prism() {
    Art a(15, 13);
    return a.part(poly({{6, 1}, {11, 12}, {1, 12}}), "7BW", 1, 1).put(9, 4, "  bb/hhhh/llll/ qqqq/  tt");
}
static Art marsh_bottle() {
    Art a(13, 15);
    a.ball(poly({{5, 4}, {8, 4}, {12, 13}, {1, 13}}), green, 1, 1.5).part(box(4, 3, 5, 2), wood, 1, 1);
    return a.put(4, 9, "W  l/  l/    W").put(8, 1, "l l");
}
static Art lead_shot() {
    Art a(15, 14);
    // The top ball comes first. It covers rows 1 to 7, and the lower two start on row 6 and
    // overlap it, which makes it lie behind them.
    for (auto [x, y] : {std::pair{4, 1}, {1, 6}, {7, 6}}) a.ball(oval(x, y, 7, 7, 2), "15B", 1.2, 1.4);
    return a;
}
static Art hand_mirror() {
    Art a(12, 16);
    return a.part(box(5, 10, 2, 5) | oval(1, 1, 10, 10, 2), pink, 1, 1).fill(oval(3, 3, 6, 6, 2), 'r').put(4, 4, " W/W  C/  C");
}
static Art holster() {
    Art a(15, 15);
    a.part(box(1, 2, 13, 3), red, 1, 1).part(poly({{4, 2}, {11, 2}, {10, 9}, {7, 14}, {4, 13}}), wood, 1, 1);
    return a.put(6, 4, "ii/ih").put(5, 8, "I//I").put(9, 1, "CB");
}
static Art second_barrel() {
    Art a(16, 13);
    // The muzzles are five rows high around barrels of three: rows 1 to 5 and 6 to 10, touching
    // without a gap. The red clamp spans the same ten rows, so moving a barrel means resizing it.
    for (int y : {2, 7}) a.part(box(1, y, 11, 3), steel, 1, 1).part(box(11, y - 1, 4, 5), gold, 1, 1);
    return a.part(box(4, 1, 2, 10), red, 0, 1);
}
static Art belt() {
    Art a(16, 13);
    // x & 4 is 0 for 1 and 9, and 4 for 5 and 12, so the ovals stand alternately at row 1 and row
    // 3. The parentheses are needed, since & binds more loosely than + and /.
    for (int x : {1, 5, 9, 12}) a.part(oval(x, 1 + (x & 4) / 2, 3, 9, 3), gold, 1, 1);
    return a.part(poly({{1, 5}, {7, 7}, {15, 6}, {15, 9}, {7, 10}, {1, 8}}), green, 1, 1);
}
static Art swift_feather() {
    Art a(15, 15);
    return a.part(poly({{3, 11}, {4, 5}, {9, 2}, {14, 1}, {12, 7}, {8, 11}}), blue, 1, 1)
        .put(1, 4, "         W/        W/       W/      W/     W/    W/   W/  W/ W/W");
}
static Art nightshade() {
    Art a(14, 15);
    a.part(poly({{6, 6}, {2, 1}, {8, 2}, {13, 2}, {9, 7}}), green, 1, 1);
    for (auto [x, y] : {std::pair{1, 6}, {7, 5}, {4, 9}}) a.ball(oval(x, y, 6, 5, 2), violet, 1.2, 1.2);
    return a;
}
static Art storm_cloud() {
    Art a(16, 15);
    a.ball(oval(1, 4, 7, 5, 2) | oval(4, 1, 8, 7, 2) | oval(9, 4, 6, 5, 2), pale, 1.2, 1.6);
    return a.put(6, 7, "  Wi/ Wi/Wiii/  ih/ ih/ih");
}
static Art wick_scissors() {
    Art a(14, 15);
    a.part(poly({{2, 1}, {9, 9}, {7, 10}}) | poly({{12, 1}, {5, 9}, {7, 10}}), steel, 1, 0);
    // The parentheses round the two ovals are needed: minus binds tighter than |, so without them
    // both holes would be cut from the right handle alone and the left one would close up.
    return a.part((oval(1, 9, 5, 5, 2) | oval(8, 9, 5, 5, 2)) - box(3, 11, 1, 1) - box(10, 11, 1, 1), gold, 1, 1);
}
static Art crystal() {
    Art a(13, 16);
    return a.part(poly({{6.5, 1}, {11, 6}, {9, 12}, {4, 12}, {2, 6}}), pink, 1, 2).put(5, 4, "W/W/x/x").part(box(3, 12, 7, 3), gold, 1, 1);
}
static Art keg() {
    Art a(13, 16);
    a.part(oval(1, 4, 11, 11, 3.2), red, 1, 2).fill(box(1, 6, 11, 1) | box(1, 12, 11, 1), 'B');
    return a.put(5, 8, "W W/ W/W W").put(6, 1, "  iW/ I/I");
}
static Art tassel() {
    Art a(11, 16);
    a.part(poly({{4, 6}, {7, 6}, {10, 15}, {1, 15}}), red, 1, 1).put(3, 12, "a a a/a a a/a a a");
    return a.put(4, 1, "hih/h h/ h").ball(oval(3, 3, 5, 5, 2), green, 1, 1);
}
static Art sleigh_bell() {
    Art a(15, 16);
    a.part(poly({{2, 1}, {7.5, 4}, {13, 1}, {13, 6}, {7.5, 4.5}, {2, 6}}), violet, 1, 1).ball(oval(2, 4, 11, 11, 2), gold);
    return a.put(2, 9, "ggggggggggg").put(6, 11, "000/ 0/ 0");
}

// The names given here are the ones registered, not those of the functions: marsh_bottle becomes
// wi_marsh_air. The loop takes each pair by value because the table is const, so outline and
// centre work on a copy.
SPRITES {
    const std::pair<const char*, Art> all[] = {{"gold_leaf", gold_leaf()},
                                               {"smith_kit", smith_kit()},
                                               {"coals", coals()},
                                               {"hair_trigger", hair_trigger()},
                                               {"counterweight", counterweight()},
                                               {"dart", dart()},
                                               {"prism", prism()},
                                               {"marsh_air", marsh_bottle()},
                                               {"lead_shot", lead_shot()},
                                               {"mirror", hand_mirror()},
                                               {"holster", holster()},
                                               {"second_barrel", second_barrel()},
                                               {"belt", belt()},
                                               {"feather", swift_feather()},
                                               {"nightshade", nightshade()},
                                               {"storm_cloud", storm_cloud()},
                                               {"wick_scissors", wick_scissors()},
                                               {"crystal", crystal()},
                                               {"keg", keg()},
                                               {"tassel", tassel()},
                                               {"sleigh_bell", sleigh_bell()}};
    for (auto [name, art] : all) add(std::string("wi_") + name, art.outline().centre());
}

}  // namespace art
