/*
 * Draws what may be won or found: chests, a parcel, flasks, a cage, a statue, a floor plate and
 * bursts of light. Chests and caskets are built from a Lid state and bursts from a size, and two
 * helpers, add_chest and add_burst, file whole sets of frames under names made from one stem. The
 * other drawings are filed singly by the SPRITES block. Light, lids and bands overlap on purpose,
 * so the order of painting inside a chest carries the picture.
 */
#include <array>
#include <cmath>
#include <numbers>

#include "pack/art/kit/parts.h"

namespace art {

// What a hero is glad to see.

enum Lid { shut, ajar, wide };
static Art chest(Lid lid, Ramp body, Ramp band) {
    Art a(24, 24);
    if (lid == wide) {
        a.part(oval(2, 2, 20, 12, 3), body, 1, 0).part(oval(4, 4, 16, 10, 3), "DDE", 0, 0);
        a.part(oval(4, 8, 16, 8, 2.2), "hiW", 2, 1).put(7, 7, "  W    i/ i  ii  W/ W");
    } else {
        const int up = lid == ajar ? 3 : 0;
        // The cut moves up with the lid, so eight rows of it are kept in either state: 5 to 12
        // when shut, 2 to 9 when ajar. That opens rows 10 to 12 for the light.
        a.part(oval(2, 5 - up, 20, 16, 3) & box(0, 0, 24, 13 - up), body, 1, 0);
        if (up) a.fill(box(3, 10, 18, 3), 'i').fill(box(5, 11, 14, 1), 'W');
    }
    a.part(box(2, 13, 20, 9), body, 0, 2);
    // The bands are cut to what is drawn so far, so they follow the lid's curve. When the lid is
    // wide they start at row 13, or they would run across the open inside.
    for (int x : {3, 18}) a.part(box(x, lid == wide ? 13 : 2, 3, 20) & a.drawn(), band, 1, 1, false);
    // The bands have just crossed the gap, so the light is laid over them again. Two rows are
    // enough, as the band along the front covers row 12.
    if (lid == ajar) a.fill(box(3, 10, 18, 2), 'i').fill(box(5, 11, 14, 1), 'W');
    return a.part(box(2, 12, 20, 2), band, 0, 1).part(box(10, 11, 5, 6), band, 1, 1).put(12, 13, "W/o").rim().outline();
}
// Files three sets: closed, opening and open. The opening ends on the same picture that open
// holds, so nothing jumps when one follows the other.
static void add_chest(const std::string& name, Ramp body, Ramp band) {
    add(name + "_closed", chest(shut, body, band));
    add(name + "_opens", chest(ajar, body, band), chest(wide, body, band));
    add(name + "_open", chest(wide, body, band));
}

// The reward of a won fight fits under an arm.
static Art casket(Lid lid) {
    Art a(18, 18);
    // Ajar lifts the lid by two rows, and the cut at 10 - up keeps six rows of it: 4 to 9 shut, 2
    // to 7 ajar. For wide, up stays 0, because that branch draws its own lid and no light comes
    // out.
    const int up = lid == ajar ? 2 : 0;
    if (lid == wide)  // it leans back, and one sees that nothing is left
        a.part(oval(1, 0, 16, 16, 3), pale, 1, 0).fill(oval(3, 2, 12, 12, 3), '1').fill(box(4, 6, 10, 3), '0');
    else
        a.part(oval(1, 4 - up, 16, 12, 3) & box(0, 0, 18, 10 - up), pale, 1, 1);
    if (up) a.fill(box(2, 10 - up, 14, up), 'i').fill(box(4, 11 - up, 10, up - 1), 'W');
    a.part(box(1, 10, 16, 7), pale, 0, 2).part(box(1, 9, 16, 2), cyan, 0, 1).part(box(7, 8, 4, 5), gold, 1, 1);
    return a.put(8, 10, "W").rim().outline();
}

// The great chest is a tray under two lids, which slide apart.
static Art great_chest() {
    Art a(54, 26);
    a.part(box(2, 12, 50, 12), violet, 0, 2).part(box(1, 1, 52, 13), gold, 1, 1).fill(box(4, 3, 46, 9), 'a').fill(box(6, 5, 42, 7), 'b');
    for (const int x : {2, 15, 36, 49}) a.part(box(x, 14, 3, 11), gold, 1, 1, false);
    return a.part(oval(22, 13, 10, 10, 1.4), gold, 1, 1).put(26, 16, "Wo/on/nm").rim().outline();
}
static Art great_lid(bool left) {
    Art a(28, 20);
    // The right lid is the left one turned over. The shape is mirrored before part shades it, not
    // the finished picture.
    const auto side = [&](const Shape& s) { return left ? s : mirror(s, 28); };
    // The oval is far larger than the lid and only its upper left part is kept. So the outer
    // corner is round while the inner edge, at column 27, is straight and can meet the other lid.
    a.part(side(oval(1, 1, 60, 34, 4) & box(0, 0, 27, 18)), violet, 1, 2);
    a.part(side(box(14, 0, 3, 18) | box(0, 15, 27, 3) | box(25, 0, 2, 18)) & a.drawn(), gold, 1, 1, false);
    // The clasp is centred on column 27, where the box cuts it, so each lid carries one half.
    return a.part(side(oval(20, 4, 14, 10, 1.2) & box(0, 0, 27, 20)), gold, 1, 1).part(side(oval(6, 8, 5, 5, 1)), cyan, 1, 1).outline();
}

static Art parcel(bool open) {
    Art a(24, 21);
    // Body and label are shared by both states; the closed parcel returns early, and what follows
    // the branch is the open one.
    a.part(box(3, 10, 18, 10), "GFI", 0, 2).fill(box(11, 10, 2, 10), 'b').put(15, 13, "WWWW/WqqW/WWWW");
    if (!open)
        return a.part(box(3, 5, 18, 6), "FII", 1, 0)
            .fill(box(11, 5, 2, 6) | box(3, 7, 18, 1), 'b')
            .put(7, 2, "bbb    bbb/b cb  bc b/ bbbccbbb")
            .rim()
            .outline();
    const Shape flap = poly({{1, 3}, {4, 5}, {5, 11}, {2, 9}});
    return a.fill(box(4, 5, 16, 6), 'E')
        .put(6, 7, " i  ii   i/iWiiWWiiiWi/hihhiihhihh")
        .part(flap | mirror(flap, 24), "FII", 1, 0)
        .rim()
        .outline();
}

static Art flask(Ramp drink, const std::string& sign) {
    Art a(14, 18);
    // Neck, belly and cork overlap by a row, so no gap shows between them. The sign comes later,
    // as it has to lie on the drink.
    a.part(box(5, 3, 4, 4), "78W", 1, 1).ball(oval(1, 6, 12, 11, 2.2), drink, 1.6, 1.6).part(box(4, 1, 6, 3), wood, 1, 0);
    return a.put(4, 8, sign).put(3, 8, "W/W").outline();
}

static Art cage(bool broken) {
    Art a(38, 44);
    const Ramp iron = "45B";
    a.part(oval(3, 33, 32, 10, 2.4), iron, 1, 2).fill(oval(6, 34, 26, 6, 2.2), '1');
    if (broken) {
        // Each bar has a foot, a row for its tip and a lean. The first stands on columns 5 to 7
        // and ends at 3 to 5, with one corner at row 22 and the other at 23, which makes the break
        // slanting.
        for (auto [x, tip, lean] : {std::array{5, 22, -2}, {11, 28, 1}, {25, 26, 2}, {31, 19, 3}})
            a.part(poly({{x, 38}, {x + 2, 38}, {x + 2 + lean, tip}, {x + lean, tip + 1}}), iron, 0, 1);
        return a.part(poly({{12, 39}, {27, 36}, {27, 38}, {13, 41}}), iron, 0, 1).rim().outline();
    }
    // The two inner bars are three rows longer, because they stand nearer the front of the round
    // floor.
    for (int x : {5, 13, 23, 31}) a.part(box(x, 13, 2, x == 5 || x == 31 ? 24 : 27), iron, 0, 1);
    // The box takes away the lower part of the oval and leaves a dome. The bars start at row 13,
    // two rows inside it, and the dome is painted over their ends.
    a.part(oval(3, 5, 32, 18, 2.4) - box(0, 15, 38, 20), iron, 1, 2).part(box(3, 20, 32, 2), iron, 0, 1);
    a.part(oval(16, 1, 6, 6, 2) - oval(18, 3, 2, 2, 2), gold, 1, 1).part(box(16, 18, 6, 6), gold, 1, 1);
    return a.put(18, 20, "00/00").rim().outline();
}

// A lamplighter of old, in stone; only the lantern is awake.
static Art lamplighter() {
    Art a(26, 42);
    a.part(box(2, 34, 22, 7), stone, 0, 2).part(box(4, 30, 18, 5), stone, 1, 1);
    a.part(poly({{13, 9}, {18, 14}, {20, 31}, {5, 31}, {8, 14}}), stone, 1, 2).fill(box(12, 19, 1, 11) | box(16, 21, 1, 9), '4');
    a.part(oval(8, 3, 11, 11, 2.2) | poly({{10, 5}, {14, 0}, {17, 6}}), stone, 1, 1).fill(oval(11, 7, 7, 5, 2.2), '2');
    a.part(poly({{15, 17}, {22, 15}, {22, 18}, {15, 21}}), stone, 1, 1);
    return a.part(box(20, 17, 5, 2), steel, 0, 0).fill(box(20, 19, 5, 6), 'h').fill(box(21, 20, 3, 4), 'i').put(22, 21, "W/W").outline();
}

static Art plate(int down) {
    Art a(18, 12);
    // Pressed down, the top sinks but the foot stays at row 10: 2 + 8 or 4 + 6.
    return a.part(box(1, 2 + down, 16, 8 - down), stone, down ? 0 : 1, 1)
        .fill(box(4, 4 + down, 10, 3), down ? 'n' : '4')
        .put(8, 5 + down, "oo")
        .outline()
        .centre();
}

// Light that breaks out: rays that grow, then let go of their middle.
static Art rays(double from, double to, double thick, Ramp r) {
    Art a(64, 64);
    for (int i = 0; i < 10; ++i) {
        // Ten rays stand 36 degrees apart, beginning at 18. Every other one is shorter, at .72 of
        // the reach.
        const double turn = (i + .5) * std::numbers::pi / 5, reach = to * (i % 2 ? .72 : 1);
        const double x = std::cos(turn), y = std::sin(turn);
        // A ray whose tip lies within its base would point inwards, so it is left out. In the last
        // frame of size 24 the short rays reach 17.28 and start at 22, so five remain; at size 31
        // they reach 22.32 and just survive.
        if (reach <= from) continue;
        // The base corners lie thick to either side, at right angles to the ray, and the third
        // point is the tip. All is measured from 32, the middle of the canvas, so a size much
        // above 31 would run off it.
        a.fill(poly({{32 + x * from - y * thick, 32 + y * from + x * thick},
                     {32 + x * reach, 32 + y * reach},
                     {32 + x * from + y * thick, 32 + y * from - x * thick}}),
               i % 2 ? r.mid : r.hi);
    }
    if (from < 5) a.fill(oval(26, 26, 12, 12, 2), 'W');
    return a.centre();
}
static void add_burst(const std::string& name, double size, Ramp r) {
    // The reach grows over three frames and then holds, while the inner end moves on from 2 to 22
    // and the rays thin out.
    add(name, rays(2, size * .55, 2.6, r), rays(3, size * .85, 2.6, r), rays(9, size, 2, r), rays(16, size, 1.4, r), rays(22, size, .9, r));
}

static Art claws(int moment) {
    Art a(18, 18);
    for (int i = 0; i < 3; ++i) {
        // The stroke first runs from row 1 to 9, then to 16, and at last only 9 to 16 is left, as
        // if it faded from the top.
        const double x = 4 + i * 4, end = moment == 0 ? 9 : 16, from = moment == 2 ? 9 : 1;
        // A thin lozenge that leans left by .3 pixels a row. The factor .15 on from + end is that
        // same lean, taken at the middle row.
        a.fill(poly({{x + 3 - from * .3, from},
                     {x + 4.6 - (from + end) * .15, (from + end) / 2},
                     {x + 3 - end * .3, end},
                     {x + 2.2 - (from + end) * .15, (from + end) / 2}}),
               i == 1 ? 'W' : 'o');
    }
    return a.centre();
}

// The small chest follows the names that add_chest makes, but by hand, since casket takes no
// colours.
SPRITES {
    add_chest("chest", wood, gold);
    add_chest("chest_fine", blue, steel);
    add_chest("chest_rare", violet, gold);
    add_chest("chest_boss", red, gold);
    add_chest("chest_store", green, steel);
    add_chest("chest_lacquer", "125", pink);
    add_chest("chest_crown", "8WW", gold);
    add_chest("chest_physic", bone, red);
    add("great_chest", great_chest());
    add("great_chest_lid", great_lid(true), great_lid(false));
    add("parcel", parcel(false), parcel(true));
    add("chest_small_closed", casket(shut));
    add("chest_small_opens", casket(ajar), casket(wide));
    add("chest_small_open", casket(wide));

    add("potion_health", flask(red, " x x/ xxx/  x"));
    add("potion_energy", flask(cyan, "  o/ oo/  W/  o"));
    add("potion_both", flask(violet, "  u/ uuu/  u"));
    add("potion_armour", flask("ABC", " C C/ CCC/  C"));

    add("cage", cage(false));
    add("cage_broken", cage(true));
    add("floor_plate", plate(0), plate(2));
    add("statue_lamplighter", lamplighter());

    add_burst("effect_rays", 24, gold);
    add_burst("effect_great_rays", 31, "uiW");
    add("glint", Art(5, 5).put(0, 0, "  i/  i/iiWii/  i/  i").centre(), Art(5, 5).put(1, 1, " i/iWi/ i").centre());
    add("effect_claws", claws(0), claws(1), claws(2));
}

}  // namespace art
