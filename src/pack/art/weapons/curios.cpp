// Things from attics, fairs and sickrooms that turned out to be weapons, with their second pictures and loose parts.
#include <array>
#include <cmath>
#include <numbers>

#include "pack/art/weapons/blade_parts.h"

namespace art {

static void lion_head(Bench& b) {
    b.part(disc(2, 0, 13), gold, 1, 2).part(oval(0, -4, 11, 9, 2.6), red).put(4, -3, "WW/W0").put(6, 2, "WWWW").put(9, -1, "i").go(9);
}
static void cracker_string(Bench& b) {
    b.put(0, 0, "IIIIIIIIIIIIIII").hold(0, 0);
    // Each box touches row 0, where the string runs. The middle one hangs down over rows 0 to 4,
    // its neighbours stand up over rows -4 to 0, and the hhh band goes on the row farthest from
    // the string.
    for (int x : {3, 7, 11}) b.part(box(x, x == 7 ? 0 : -4, 3, 5), red, 1, 0).put(x, x == 7 ? 4 : -4, "hhh");
    b.light(14, -1, " i/iWi/ i");
}
static void cudgel(Bench& b) {
    b.part(box(0, -1, 36, 3), red).hold(12, 0);
    for (int x : {-2, 30}) b.part(box(x, -2, 8, 5), gold).put(x + 2, -2, "g  g/ g  g/g  g/ g  g");
    b.go(38);
}
// The crown in eagles.cpp has the same signature and lives in the same namespace. Both are static,
// which keeps them apart; without it on either, the linker would find one name defined twice.
static void crown(Bench& b) {
    b.part(poly({{-7, 4}, {-9, -6}, {-4, -2}, {.5, -8}, {5, -2}, {10, -6}, {8, 4}}), "s6u", 1, 2).part(box(-7, 2, 15, 3), steel);
    b.put(-4, 3, "n   W   n").light(-9, -8, "o").light(9, -8, "o").light(-1, -11, " o/oWo/ o").hold(0, 19);
}
static void ankh_wick(Bench& b) {
    b.part(box(0, -1, 17, 3) | box(12, -7, 3, 15), gold).part(both_sides(box(11, -8, 5, 2)), gold).hold(4, 0);
    b.part(oval(15, -5, 13, 11, 2) - oval(18, -3, 8, 7, 2), gold)
        .ball(disc(13.5, .5, 5), red)
        .light(19, -2, " ff/fiif/iWWWif/fiif/ ff")
        .go(28);
}
static void spyglass(Bench& b) {
    // Each tube starts in the last column of the one before, so no gap shows. Heights grow 3, 5,
    // 7, 9 while the top row moves up by one, which keeps them centred on row 0. The glass at
    // column 26 makes the total 27.
    b.part(box(0, -1, 7, 3), gold).part(box(6, -2, 8, 5), gold).part(box(13, -3, 11, 7), "DEF").part(box(23, -4, 3, 9), gold);
    b.put(13, -3, "i/h/h/h/h/h/g").put(26, -3, "o/W/o/n/n/n/m").hold(8, 1).go(27);
}
static void moth_box(Bench& b) {
    b.part(box(0, -6, 14, 11), wood, 1, 2).part(box(2, -4, 10, 7), deep, 0, 0).part(poly({{-1, -6}, {7, -11}, {15, -6}}), red);
    b.put(3, -3, "ux   xu/uuxIxuu/ ttItt/ t   t").part(box(14, -1, 5, 3), gold).go(19);
}
static void lantern_cradle(Bench& b) {
    b.part(box(0, 1, 17, 2) | box(0, -3, 2, 5) | box(15, -3, 2, 5), iron).ball(oval(2, -9, 13, 11, 2.4), "mno", 2, 1);
    b.put(5, -8, "m/m/m/m/m/m/m/m").put(11, -8, "m/m/m/m/m/m/m/m").part(box(5, -11, 7, 2), gold).part(box(17, -1, 4, 3), steel).go(21);
}
// The flag is captured by value because the lambda runs after this call has returned, when a
// reference to it would dangle.
static Part music_box(bool open) {
    return [=](Bench& b) {
        b.part(box(0, -3, 15, 8), blue, 1, 2).put(2, 0, "h i h i h i").put(-3, -5, "II/ h/ h/ hh");
        // The box begins at row -3, and either lid ends on row -4 just above it. Open, the lid is
        // a board over rows -13 to -4; closed, it is the upper four rows of an oval, the rest
        // being cut off by the mask.
        if (open)
            b.part(box(0, -13, 2, 10), blue).put(5, -12, "  I/ III/I x I/  x/xxxxx/wwwww/  I/  I/ hhh");
        else
            b.part(oval(0, -7, 15, 8, 2.6) & box(0, -8, 15, 5), blue).put(6, -5, "iii/ h");
        b.part(poly({{15, -1}, {19, -1}, {24, -6}, {24, 7}, {19, 2}, {15, 2}}), gold).go(24);
    };
}
static void abacus(Bench& b) {
    b.part(box(0, -8, 20, 13) - box(2, -6, 16, 9), wood);
    b.put(2, -6, "ccbcc     cc/bbabb7777777bb7/  /on     onon/nm77777nmnm77777//ihihih      ih/hghghg777777hg77")
        .part(box(20, -1, 4, 3), gold)
        .go(24);
}
static void piggy(Bench& b) {
    b.part(box(3, 4, 3, 3) | box(10, 4, 3, 3), pink).ball(oval(0, -6, 17, 12, 2.3), "wxI", 1, 1).part(box(16, -2, 4, 5), pink);
    b.put(11, -8, " w/wx/xx").put(13, -3, "0").put(19, -1, "v//v").put(4, -5, "vvvvv").part(disc(6.5, -8, 5), gold).go(20);
}
static Part ladle(bool full) {
    return [=](Bench& b) {
        b.part(oval(0, -7, 14, 13, 2.2) & box(0, -1, 14, 8), iron, 1, 2).put(0, -1, "BBBBBBBBBBBBBBB");
        // The bowl is an oval cut off above row -1. The filling is another oval, kept only on rows
        // -4 to -2, so it heaps up over the rim.
        if (full) b.part(oval(1, -4, 12, 7, 2) & box(0, -4, 14, 3), bone, 1, 0).put(9, -1, "II/II/ I/ I").put(3, -1, "I/I");
        b.go(14);
    };
}
static Part jar(bool lit) {
    return [=](Bench& b) {
        b.part(oval(0, -6, 15, 13, 4), lit ? Ramp("jmn") : Ramp("568"), 1, 1)
            .part(box(14, -4, 4, 9), wood)
            .put(13, -4, "I/I/I/I/I/I/I/I/I")
            .hold(2, 2);
        if (lit) b.put(3, -4, "     l/ l  lWl/lWl  l/ l/      i/  l  iWi/      i");
        b.put(2, -5, "WW").go(18);
    };
}
static void ledger(Bench& b) {
    b.part(box(2, -7, 14, 16), bone).part(box(0, -8, 14, 16), "012", 1, 1).part(box(0, -8, 3, 16), red).hold(2, 3);
    b.put(6, -5, "  o/ oWo/  o/ 888/ 888/ 888/88888").put(11, -8, "hhh/  h/  h").put(11, 5, "  h/  h/hhh").put(6, 8, "bb/b").go(16);
}
static void pen(Bench& b) { b.part(poly({{0, 2}, {3, -5}, {9, -10}, {8, -3}}), feather).put(0, 1, " h/h/0").hold(0, 3); }
static Part fist(Ramp r, bool hot) {
    return [=](Bench& b) {
        b.part(box(0, -3, 5, 7), gold)
            .put(1, -2, "g g//g g//g g")
            .ball(oval(4, -6, 13, 12, 2.8), r, 1, 1.5)
            .part(oval(6, 2, 7, 5, 2), r)
            .hold(2, 0);
        // The string is built from the ramp's own lo colour because the fist is drawn in two
        // ramps, and a literal would suit only one. Two slashes in a row leave the row between
        // them empty.
        b.put(13, -3, {r.lo, r.lo, r.lo, '/', '/', r.lo, r.lo, r.lo}).go(17);
        if (hot) b.light(-9, -9, "o   o/ o  W  o///////         oW");
    };
}
static void dice_cup(Bench& b) {
    b.part(poly({{0, -4}, {12, -6}, {12, 7}, {0, 5}}), "DEF", 1, 2).part(box(10, -6, 2, 13), green).put(3, -3, "I//I//I//I").hold(3, 1);
    b.part(box(13, -6, 6, 6), "8WW").put(14, -5, "0//   0").part(box(15, 1, 6, 6), red).put(16, 2, "W  W///W  W").go(20);
}
static Part sundial(bool lit) {
    return [=](Bench& b) {
        b.part(disc(8, 0, 17), lit ? gold : stone, 1, 2)
            .part(disc(8, 0, 12), lit ? bone : pale, 0, 1)
            .put(7, -5, "g")
            .put(7, 4, "g")
            .put(3, 0, "g");
        b.part(poly({{6, 1}, {19, -8}, {12, 1}}), lit ? cyan : iron).go(17);
    };
}

// For those who don't go alone.
static void tin_phone(Bench& b) {
    b.part(box(0, -5, 12, 11), steel, 1, 2).part(box(3, -5, 6, 11), red).put(4, -2, "W W/WWW/ W").hold(3, 3).go(12);
    // Drawn after go(12), so its columns count from the end of the can and not from its start.
    b.put(0, -4, "    oo/   o  o/   o  o/    oo/oooo  oo");
}
static Part pennant(Ramp r) {
    return [=](Bench& b) {
        b.part(poly({{-14, 1}, {-1, 1}, {-1, 14}, {-7.5, 10}, {-14, 14}}), r, 1, 2)
            .put(-10, 3, "  i/ iWi/ iWi/  h/ hhh")
            .ball(disc(1, 0, 5), gold)
            .go(3);
    };
}
static Part tureen(bool hot) {
    return [=](Bench& b) {
        b.part(oval(0, -8, 19, 15, 2.3) & box(0, -2, 19, 9), feather, 1, 2)
            .part(box(5, 6, 9, 2), feather)
            .put(-2, -1, "77/7/77")
            .put(19, -1, "77/ 7/77");
        // Seventeen columns from column 1 fill the 19-wide bowl up to one column from each side,
        // on the row just above the rim. A change of bowl width needs the same change in this
        // count.
        b.put(3, 1, "q q q q q q q/ q q q q q q").put(1, -3, std::string(17, hot ? 'f' : '5')).hold(0, 1).go(19);
        if (hot) b.put(-15, -4, "k  bb   k").light(-14, -10, " 8    8/8    8/ 8    8/8    8");
    };
}
static Part cloche(Ramp r) {
    return [=](Bench& b) {
        b.ball(oval(-12, -8, 28, 17, 2.4) & box(0, -9, 17, 19), r, 1, 1).part(box(-1, -9, 3, 19), gold).ball(disc(17, .5, 4), gold);
        b.put(4, -5, "WWWW/     W").put(4, -1, " I I/IIIII/ I I").go(19);
    };
}

// Drones.
static Art moth_drone(int beat) {
    Art a(19, 19);
    const Shape wing = poly({{10, 9}, {9, 1. + beat * 3}, {3, 1. + beat * 3}, {2, 6. + beat}, {6, 9}});
    // The second wing is the first read upside down: the picture is 19 high, so row y takes what
    // the wing has at 18 - y. The dots keep to the same sum, 4 and 14 at beat 0, 6 and 12 at beat
    // 1. A new height means a new 18.
    a.part(wing | Shape{[=](int x, int y) { return wing.has(x, 18 - y); }}, "tux").put(5, 4 + beat * 2, "o").put(5, 14 - beat * 2, "o");
    a.part(oval(4, 7, 11, 5, 2), bone).put(13, 8, "n//n").put(15, 6, " I/I////I/ I");
    return a.outline().centre();
}
static Art lantern_drone(int beat) {
    Art a(19, 17);
    a.ball(oval(2, 3, 13, 11, 2.4), beat ? Ramp("noW") : cyan, 2, 1).put(5, 4, "m/m/m/m/m/m/m/m/m").put(11, 4, "m/m/m/m/m/m/m/m/m");
    a.part(box(5, 1, 7, 2) | box(5, 14, 7, 2), gold).part(box(14, 7, 3, 3), gold);
    return a.outline().centre();
}
static Art dome(int beat) {
    Art a(44, 44);
    // The ring is what is left between diameters 42 and 39, so 1.5 pixels wide. For the gleam, the
    // disc taken away is larger and sits two pixels further right and down, which leaves a
    // crescent at the upper left.
    a.fill(disc(22, 22, 42) - disc(22, 22, 39), beat ? 'o' : 'n').fill((disc(22, 22, 35) - disc(24, 24, 37)) & box(0, 0, 20, 20), 'W');
    return a.centre();
}
// An open umbrella, seen from above.
static Art canopy() {
    Art a(48, 48);
    Shape cloth = disc(24, 24, 46);
    // Eight bites along the hem. The half added to k puts them at 22.5 degrees, 67.5 and so on,
    // midway between the ribs. Their centres lie 29 from the middle and their radius is 9, so they
    // reach in to 20, three pixels into cloth of radius 23.
    for (int k = 0; k < 8; ++k)
        cloth = cloth - disc(24 + 29 * std::cos((k + .5) * std::numbers::pi / 4), 24 + 29 * std::sin((k + .5) * std::numbers::pi / 4), 18);
    const Shape ribs{[](int x, int y) { return x == 24 || y == 24 || x == y || x + y == 47; }};
    // The order matters: n covers everything beyond radius 17.5, then o paints over it beyond 19
    // and leaves n as a thin inner edge. Further in, only the ribs are painted, so the middle
    // stays open.
    a.fill(cloth - disc(24, 24, 35), 'n').fill(cloth - disc(24, 24, 38), 'o').fill((cloth & ribs) - disc(24, 24, 26), 'W');
    return a.centre();
}
static Art sunbeam(int beat) {
    Art a(48, 96);
    // beat has to be 0 to 3, for the array's [] does not check. The beam swells from 8 to 26 and
    // then thins to 6, while the ring grows steadily from 20 to 44, which at the last beat spans
    // columns 2 to 46 of the 48.
    const double wide = std::array{8, 26, 16, 6}[beat], ring = 20 + beat * 8;
    a.fill(oval(24 - ring / 2, 86 - ring / 5, ring, ring * .4, 2) - oval(26 - ring / 2, 87 - ring / 5, ring - 4, ring * .4 - 2, 2), 'o');
    // Widest first, since each narrower layer is painted over the one before. At beat 1 the half
    // widths are 13, 9.75 and 5.85.
    for (auto [share, c] : {std::pair{1., 'n'}, {.75, 'o'}, {.45, 'W'}}) {
        const double half = wide * share / 2;
        a.fill(poly({{24, 0}, {24 + half, 40}, {24 + half, 86}, {24 - half, 86}, {24 - half, 40}}) | oval(24 - half, 83, half * 2, 6, 2),
               c);
    }
    return a.mark("pivot", 24, 86);
}
static Art wax_lump() {
    Art a(20, 25);
    a.part(oval(1, 18, 18, 6, 2.4) | oval(2, 7, 16, 16, 4), bone, 1, 3).part(oval(3, 6, 14, 5, 2), "IWW", 0, 1);
    a.put(5, 11, "W     W/W     W/W/W").put(13, 11, "H/H/H/H/H/H").put(10, 3, " D/D/D/D/D");
    return a.rim().outline();
}

// A drawing that stands alone in its list calls hold itself, while those behind a shaft or stock
// do not; a new one should follow suit. Weapons with two pictures list the same first part for
// both, so only the head differs. Watch the flags: the plain name passes false for music_box and
// prize_fist, but true for ladle, firefly_jar, sundial and tureen.
SPRITES {
    weapon("lion_stick", fine, {shaft(20, 5, red), lion_head});
    weapon("cracker_string", plain, {cracker_string});
    weapon("cudgel", epic, {cudgel});
    weapon("crown", rare, {crown});
    weapon("everwick", epic, {ankh_wick});
    weapon("spyglass", plain, {spyglass});
    weapon("moth_box", fine, {stock(wood), moth_box});
    weapon("lantern_cradle", rare, {stock(gold), lantern_cradle});
    weapon("music_box", fine, {stock(gold), music_box(false)});
    weapon("music_box_open", fine, {stock(gold), music_box(true)});
    weapon("abacus", fine, {stock(wood), abacus});
    weapon("piggy_bank", epic, {stock(gold), piggy});
    weapon("ladle", plain, {shaft(14, 4), ladle(true)});
    weapon("ladle_empty", plain, {shaft(14, 4), ladle(false)});
    weapon("firefly_jar", rare, {jar(true)});
    weapon("firefly_jar_empty", plain, {jar(false)});
    weapon("ledger", legend, {ledger});
    weapon("ledger_pen", plain, {pen});
    weapon("prize_fist", fine, {fist(red, false)});
    weapon("prize_fist_hot", rare, {fist("noW", true)});
    weapon("dice_cup", plain, {dice_cup});
    weapon("sundial", fine, {shaft(8, 3), sundial(true)});
    weapon("sundial_dark", plain, {shaft(8, 3), sundial(false)});
    weapon("tin_phone", fine, {tin_phone});
    weapon("pennant", fine, {shaft(28, 7), pennant(blue)});
    weapon("pennant_faded", plain, {shaft(28, 7), pennant(stone)});
    weapon("tureen", fine, {tureen(true)});
    weapon("tureen_empty", plain, {tureen(false)});
    weapon("cloche", rare, {shaft(6, 2), cloche(cyan)});
    weapon("cloche_dull", plain, {shaft(6, 2), cloche(stone)});
    weapon("gourd_sword", rare, {hilt(cyan, 3, steel), guard(gold, 5), blade(14, 3), turns_around(-10)});
    add("drone_moth", moth_drone(0), moth_drone(1));
    add("drone_lantern", lantern_drone(0), lantern_drone(1));
    add("effect_dome", dome(0), dome(1));
    add("strike_sunbeam", sunbeam(0), sunbeam(1), sunbeam(2), sunbeam(3));
    add("wax_lump", wax_lump());
    add("effect_canopy", canopy());
}

}  // namespace art
