// Guns, staffs and bows with a trick of their own.
#include "pack/art/weapons/blade_parts.h"

namespace art {

static void four_seasons(Bench& b) {
    // The rim lies between diameters 11 and 15, about 6.5 from the centre at (8, .5). The four
    // balls have their centres 6 or 6.5 away from it, so they sit on the rim.
    b.part(disc(8, .5, 15) - disc(8, .5, 11), wood).ball(disc(2, .5, 6), pink).ball(disc(8, -6, 7), green).ball(disc(8, 7, 7), ember);
    b.ball(disc(14, .5, 7), ice).light(7, -1, " i/iWi/ i").go(17);
}
static void puppet(Bench& b) {
    // The strings are put before the body and head, which then cover whatever they share with
    // them.
    b.part(box(-7, -5, 2, 9) | box(0, -3, 2, 5), wood).put(-8, 3, "8        8/8        8/8        8/8        8/ 8      8");
    b.part(box(-6, 8, 6, 5), blue)
        .put(-8, 8, "II      II")
        .put(-6, 13, "A    A/A    A")
        .ball(disc(-3, 5.5, 6), steel)
        .put(-4, 5, "000")
        .put(-3, 2, "b")
        .go(2);
}
static void falling_stars(Bench& b) {
    b.part(both_sides(poly({{0, 0}, {3, -8}, {12, -10}, {6, -6}, {4, 0}})), gold).ball(disc(10, .5, 10), ember, 2, 1).go(17);
    // These offsets count back from the end at 17, so -10 is column 7, within the ember ball
    // around column 10.
    b.light(-10, -2, " ii/iWWi/iWWi/ ii").light(0, -8, " i/iWi/ i").light(1, 4, " f/fWf/ f");
}
static void dowsing_fork(Bench& b) {
    // both_sides mirrors only the shape it is given. The coloured tips are put as letters and have
    // to be written out twice, on rows -7 and -6 and on rows 6 and 7.
    b.part(both_sides(poly({{-1, 1}, {4, -6}, {15, -7}, {15, -5}, {6, -4}, {2, 1}})), bone).put(13, -7, "tt/ss").put(13, 6, "tt/ss");
    b.light(7, -3, "  uu/ uWWu/uWttWu/uWtWWu/ uWWu/  uu").go(15);
}
static void bellows(Bench& b) {
    b.part(poly({{0, -7}, {15, -2}, {15, 3}, {0, 8}}), red, 1, 1).put(0, -4, ".aaaaaa/// ..aaaaaaaaaa///.aaaaaaa");
    b.part(both_sides(poly({{-5, -10}, {16, -3}, {16, -1}, {-5, -7}})), wood)
        .part(poly({{15, -2}, {25, -1}, {25, 2}, {15, 3}}), gold)
        .hold(2, 4)
        .go(25);
}
static void leyden_jar(Bench& b) {
    b.part(oval(0, -7, 15, 13, 3.5), "pqr", 1, 1)
        .part(box(0, -7, 5, 13), steel)
        .put(7, -5, "   W/  Wo/ WWWW/  oW/  W/ o")
        .part(box(15, -1, 6, 3), gold);
    // go(28) stands just before the sparks, so their 0 and 1 are counted from the outer edge of
    // the ball.
    b.ball(disc(24, .5, 9), gold, 2, 1).go(28).light(0, -7, "o/ W/o").light(1, 4, "W/ o/o");
}
static void bubble_pipe(Bench& b) {
    b.part(poly({{0, -2}, {6, -2}, {12, 2}, {15, 2}, {15, 5}, {10, 5}, {5, 1}, {0, 1}}), "D56")
        .part(oval(13, -3, 9, 10, 3), wood)
        .hold(4, 0);
    b.put(13, -3, "hiiiiihhh").go(20).light(-6, -11, "  ooo/ oW  n/o W   n/o     n/ o   n/  nnn").light(2, -7, " o/o n/ n");
}
static void bath_tap(Bench& b) {
    b.part(box(0, -2, 15, 5) | box(5, -6, 3, 5), gold)
        .part(box(2, -8, 9, 2), feather)
        .put(5, -9, "qqq")
        .part(poly({{14, -2}, {21, -8}, {21, 9}, {14, 3}}), steel);
    // A double slash leaves an empty row, so the eight drops fall on every second row from -7 to
    // 7, across the whole mouth of the tap.
    b.put(21, -7, "n//n//n//n//n//n//n//n").go(22).light(1, -5, " o/o n/ n").light(2, 3, " oo/oW n/o  n/ nn");
}
static void bedsheet(Bench& b) {
    b.ball(oval(0, -9, 19, 16, 2.3) | poly({{0, -1}, {19, -1}, {18, 8}, {15, 5}, {12, 9}, {9, 5}, {6, 9}, {3, 5}, {-1, 8}}), "7CW", 1, 1);
    b.put(9, -5, "00  00/0o  0o/00  00").put(15, 0, "000/0mm/000").go(19);
}
static void roman_candle(Bench& b) {
    int x = 0;
    // The comma makes the drawing and the step of x one statement, so x moves on only after the
    // segment is drawn. Segments start at 0, 7 and 14, each with a gold band in its last column; a
    // fourth colour would also need a larger go.
    for (Ramp r : {blue, green, pink}) b.part(box(x, -3, 7, 7), r).put(x + 2, -1, " W/W W/ W").part(box(x + 6, -3, 1, 7), gold), x += 7;
    b.part(box(-8, 0, 8, 2), wood).hold(-3, 1).go(22).light(0, -4, " o  x/   / W l/WWW/ W  x// l o");
}
static void typewriter(Bench& b) {
    // The paper is drawn before the roller, which covers its lower edge on rows -6 and -5 and
    // makes it seem to come out from behind.
    b.part(box(3, -12, 9, 8), "8WW")
        .put(4, -11, "5555 5//55 555")
        .part(poly({{0, -4}, {15, -4}, {17, 5}, {-1, 5}}), "jkl", 1, 1)
        .part(box(-1, -6, 18, 3), "025");
    b.put(2, -1, "I I I I I I// I I I I I I//  IIIIIIII").part(box(16, -1, 8, 3), steel).put(17, -7, "C/B").go(24);
}
static void spinner(Bench& b) {
    for (int x : {5, 9, 13}) b.put(x, -8, " tt/t/t/t").put(x, 5, "s/s/s/ ss");
    b.ball(oval(0, -5, 13, 11, 2), violet)
        .put(3, -2, "o  o/ oo/ oo/o  o")
        .ball(disc(15, .5, 7), violet)
        .put(15, -1, "bW//bW")
        .put(19, 0, "88888")
        .go(22);
}
static void wisteria(Bench& b) {
    b.part(poly({{0, -1}, {6, -5}, {14, -3}, {20, -6}, {21, -4}, {14, 0}, {7, -2}, {1, 2}}), wood).put(5, -7, "llk").put(16, -8, " lk/lk");
    for (auto [x, y] : {std::pair{3, -1}, {10, -1}, {16, -3}}) b.put(x, y, "uuxu/tuut/utut/ tut/ ut/ ts/  s");
    b.go(21);
}
static void whelk(Bench& b) {
    const Shape all = poly({{0, -1}, {8, -6}, {15, -9}, {20, -5}, {20, 6}, {12, 6}, {0, 2}});
    b.part(all, "GHI", 1, 2);
    // The stripes lean back 2 columns on their way down and are cut to the outline of the shell,
    // so they can be drawn longer than it is high.
    for (double x : {4, 9, 14}) b.part(all & poly({{x, -9}, {x + 2, -9}, {x, 8}, {x - 2, 8}}), "dce", 0, 0);
    b.part(oval(17, -5, 6, 11, 2), dark, 0, 0).put(19, -2, "iW//iW").part(rows(19, 2, " #####/####/######/ ####"), red).go(24);
}
static void pepper_mill(Bench& b) {
    b.ball(disc(3, .5, 9), wood)
        .part(poly({{6, -2}, {12, -3}, {20, -5}, {20, 6}, {12, 4}, {6, 3}}), wood, 1, 2)
        .part(box(7, -3, 2, 7) | box(19, -5, 3, 11), steel);
    b.put(2, -8, "BBBBb/B   b/B/B").put(23, -4, "5  7/ 6/   5/7/  6 5/5/  7/ 5").go(22);
}
static void burning_glass(Bench& b) {
    b.part(box(0, -1, 24, 2), gold);
    // The heights are odd so that the lenses centre on row 0: 17 / 2 is 8, giving rows -8 to 8. An
    // even 12 would give -6 to 5. The inner oval starts one row lower and is two rows shorter,
    // which leaves a gold rim one cell wide.
    for (auto [x, high] : {std::pair{1, 17}, {9, 13}, {16, 9}})
        b.part(oval(x, -high / 2, 6, high, 2), gold).part(oval(x + 1, 1 - high / 2, 4, high - 2, 2), "noW");
    b.go(24).light(0, -2, " i/iWi/WWWWi/iWi/ i");
}
static Part rain_cloud(bool shining) {
    return [=](Bench& b) {
        // size is the outer diameter of the next band and shrinks by 3 after each, from 21 down to
        // 9, so every band begins where the one before it ended. The box keeps only the rows above
        // the centre, which turns the rings into a rainbow, and the cloud drawn next covers its
        // feet.
        double size = 21;
        if (shining)
            for (Ramp r : {Ramp("bbb"), Ramp("hhh"), Ramp("lll"), Ramp("nnn"), Ramp("ttt")})
                b.part((disc(12, -1, size) - disc(12, -1, size - 3)) & box(0, -12, 24, 11), r, 0, 0), size -= 3;
        b.part(disc(3, 0, 8) | disc(9, -1, 10) | disc(16, -1, 8) | disc(20, 1, 6) | box(3, 0, 17, 4), shining ? feather : pale, 1, 2);
        b.put(9, -1, shining ? "0   0// 000" : "00  00").put(5, 5, shining ? "" : "r   n   r/q   m   q").go(23);
    };
}
static Part spinning_wheel(bool fast) {
    return [=](Bench& b) {
        // Only the colours of the wheel and the spoke pattern depend on fast. Sizes and go stay
        // the same, so the two pictures can be exchanged without a jump.
        b.part(box(0, -1, 25, 3), wood).part(disc(8, -2, 15) - disc(8, -2, 11), fast ? Ramp("noW") : wood);
        b.put(3, -7,
              fast ? "   o/ o   o//o        o///  o     o/     o"
                   : "F   F   F/ F  F  F/  F F F/   FFF/FFFFhFFFFF/   FFF/  F F F/ F  F  F/F   F   F");
        b.ball(oval(17, -3, 7, 7, 2), pink).put(25, 0, "CCCB").go(28);
    };
}

// Bows: the string is straight at rest, and drawn to a point.
static Part string_of(int half, int x, bool drawn) {
    return [=](Bench& b) {
        // With half 11 a drawn string is 6 columns back on row 0, 3 on row 5 and none on row 11,
        // where it meets the tips. A drawn string needs half to be at least 1, because the loop
        // runs even for 0 and divides by it.
        for (int y = -half; y <= half; ++y) b.put(x - (drawn ? (half - std::abs(y)) * 6 / half : 0), y, "8");
        b.hold(x + 3, 0).go(3);
    };
}
static void antlers(Bench& b) {
    // Only the upper antler is written out. Its 15 rows run from -13 to 1, past the middle, so it
    // joins its mirror image, and the green grip covers the joint.
    b.part(
        both_sides(rows(
            -7, -13,
            "##    #/###  ##/ ### ##/  ####   #/   ###  ##/    ### ##/     ####/     ###   #/      ### ##/      ####/      ###/      ###/      ###")),
        bone);
    b.part(box(-1, -2, 4, 5), green);
}
// It must stay static: beam_guns.cpp has another aurora with the same signature in the same
// namespace, and the two would clash when linked.
static void aurora(Bench& b) {
    const Shape all = both_sides(poly({{-9, -15}, {-1, -12}, {7, -13}, {3, -8}, {9, -6}, {3, -3}, {4, 1}, {-1, 1}, {-2, -8}}));
    // Laying the outline over a copy of itself moved 2 and then 4 columns leaves a strip of the
    // earlier colour along the trailing edge, so the limb shades from green through cyan without
    // new outlines.
    b.part(all, green).part(all & slide(all, 2, 0), cyan, 0, 0).part(all & slide(all, 4, 0), "tuu", 0, 0).ball(disc(1.5, .5, 6), steel);
}

SPRITES {
    weapon("seasons_staff", rare, {shaft(18, 9), four_seasons});
    weapon("puppet_staff", fine, {shaft(28, 8, red), puppet});
    weapon("starfall_staff", epic, {shaft(20, 9, violet), falling_stars});
    weapon("dowsing_rod", rare, {shaft(16, 8, bone), dowsing_fork});
    weapon("bellows", plain, {bellows});
    weapon("leyden_jar", epic, {stock(steel), leyden_jar});
    weapon("bubble_pipe", plain, {bubble_pipe});
    weapon("bath_tap", fine, {stock(feather), bath_tap});
    weapon("bedsheet", rare, {stock(violet), bedsheet});
    weapon("roman_candle", rare, {roman_candle});
    weapon("typewriter", plain, {stock(wood), typewriter});
    weapon("spinner", fine, {stock(iron), spinner});
    weapon("wisteria", epic, {shaft(10, 5), wisteria});
    weapon("whelk", fine, {stock(red), whelk});
    weapon("pepper_mill", plain, {stock(iron), pepper_mill});
    weapon("burning_glass", epic, {stock(wood), burning_glass});
    weapon("rain_cloud", rare, {stock(blue), rain_cloud(false)});
    weapon("rain_cloud_shining", rare, {stock(blue), rain_cloud(true)});
    weapon("spinning_wheel", plain, {stock(wood), spinning_wheel(false)});
    weapon("spinning_wheel_fast", plain, {stock(wood), spinning_wheel(true)});
    for (const bool drawn : {false, true}) {
        const std::string state = drawn ? "_drawn" : "";
        // The limbs never call go, so the string's column is counted from the same origin as
        // theirs. The state is added to the name, giving antler_bow and antler_bow_drawn, the same
        // ending that strung uses.
        weapon("antler_bow" + state, fine, {antlers, string_of(11, -7, drawn)});
        weapon("aurora_bow" + state, epic, {aurora, string_of(13, -8, drawn)});
    }
}

}  // namespace art
