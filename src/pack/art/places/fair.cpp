/*
 * Paints the pictures of the fair and registers them at the end under names that start with
 * "fair". Much of it rests on stripes(), an endless pattern that is cut to a roof, a tub or a
 * counter before it is painted. Upright things close with outline(); the floor seal and the
 * streamers don't. The things that stand among the foes pass through dusky() when they are
 * finished, which trades their bright colours for dim ones. Lamps and balloons are drawn in two
 * phases, 0 and 1.
 */
#include <tuple>

#include "pack/art/places/places.h"

namespace art {

// It came for one evening, and the evening hasn't ended.
constexpr Ramp canvas = "FIW";

static Shape stripes(int wide) {
    // The width is captured by value, since the shape outlives this call. Stripes count from
    // column 0 of the canvas, not from the thing they cover: a width of 4 paints columns 0 to 3
    // and 8 to 11, and so repeats cleanly over tiles of 16. There is no limit in height or width,
    // so cut it with & where it must not cover everything.
    return {[=](int x, int) { return x / wide % 2 == 0; }};
}

// A harlequin's floor, and what was thrown on it.
static Art ground(const std::string& litter = "") {
    return Art(16, 16).fill(box(0, 0, 16, 16), '2').fill(oval(0, 0, 16, 16, 1), 's').put(2, 2, litter);
}

// The roofs of the tents.
static Art wall_top(const std::string& patch) {
    Art a = Art(16, 16).fill(box(0, 0, 16, 16), 'D').fill(stripes(4), 'a');
    return a.put(0, 13, "D      11      1/DD    1111    11/ DDDD1    DDD11").put(4, 3, patch);
}

static Art wall_face(int w = 16, const std::string& bill = "") {
    Art a(w, 32);
    // The stripes run over the whole height, so the dark band at the top and the skirting at the
    // bottom have to follow them.
    a.fill(box(0, 0, w, 32), 'G').fill(stripes(4), 'a').fill(box(0, 0, w, 9), '1').fill(box(0, 28, w, 3), 'D').fill(box(0, 31, w, 1), '0');
    for (int x = 0; x < w; x += 8)
        a.fill(oval(x, -5, 8, 12, 2), x % 16 ? 'h' : 'b').put(x + 3, 7, "ii/ii").fill(box(x + 3, 12, 1, 16), 'D');
    return a.put(3, 12, bill);
}

// A flap that is tied back.
static const Shape flap = poly({{16, 3}, {22, 14}, {29, 26}, {3, 26}, {10, 14}});
static Art view(Art a) {
    evening(a, flap, 13);
    // Wheel, spokes and stays are joined first and then cut to the flap as one, so nothing of them
    // lands on the canvas beside the opening.
    a.fill(flap & (ring(13, 11, 13, 13) | line({{19, 17}, {16, 26}}) | line({{19, 17}, {22, 26}}) | line({{13, 17}, {25, 17}}) |
                   line({{19, 11}, {19, 17}})),
           '0');
    return a.fill(flap & box(0, 24, 32, 2), 'v');
}
static Art window() {
    Art a = wall_face(32);
    // Grown three times, the flap would reach into the skirting, which starts at row 28; the box
    // holds the red border above it.
    return a.part(grow(grow(grow(flap))) & box(0, 0, 32, 28), red, 1, 1)
        .fill(grow(flap), '0')
        .put(4, 17, "hii                  iih/ h                    h");
}

static Art column() {
    Art a = pillar(38, "HHFFFFFFFFFFFGGG", "1pA", "Egh");
    // For each row down the bands move two columns to the left; they are six wide and repeat after
    // twelve. Cutting them to the shaft keeps them off base and capital, and the darker 'a' in
    // columns 17 to 19 turns the shaft away from the light.
    const Shape spiral{[](int x, int y) { return (x + y * 2) / 6 % 2 == 0; }}, shaft = box(4, 15, 16, 12);
    return a.fill(shaft & spiral, 'd').fill(shaft & spiral & box(17, 0, 3, 38), 'a').ball(oval(8, 1, 8, 7, 2), red, 1, 1.4).outline();
}

static Art booth() {
    Art a(30, 36);
    a.part(box(3, 12, 24, 23), blue, 1, 2)
        .fill(box(6, 15, 18, 9), '0')
        .put(11, 18, "ii    ii")
        .part(box(2, 24, 26, 2), gold, 1, 1)
        .put(12, 28, "  i/iiiii/ iii/i   i");
    const Shape roof = poly({{15, 2}, {29, 11}, {29, 15}, {1, 15}, {1, 11}});
    // The roof comes after the booth and covers its top rows. The stripes take the same roof
    // shape, so the red ends exactly at its edge.
    return a.part(roof, canvas, 1, 1).part(roof & stripes(4), red, 1, 1, false).put(14, 1, "ii/hh").rim().outline();
}

static Art stall() {
    Art a(46, 27);
    a.part(box(2, 14, 42, 12), canvas, 0, 2).part(box(2, 14, 42, 12) & stripes(5), cyan, 0, 1, false).part(box(1, 10, 44, 5), "EFI", 1, 1);
    for (auto [x, y] : {std::pair{4, 7}, {9, 7}, {6, 2}}) a.part(box(x, y, 4, 5), steel, 1, 1).fill(box(x, y + 2, 4, 1), 'b');
    for (int x : {18, 25}) a.fill(box(x + 2, 2, 1, 5), 'I').ball(oval(x, 6, 6, 6, 2), red, 1, 1.4);
    return a.put(34, 2, "FF   FF/FFFFFFF/ F0F0F/ FFIFF/  FFF/FFFIFFF/ FIIIF/ FFFFF/FF   FF").rim().outline();
}

static Art prize() {
    Art a(22, 25);
    slab(a, 2, 6, 18, 18, 7, green, "klW").part(box(9, 6, 4, 18), gold, 1, 1, false);
    return both(a, oval(4, 1, 7, 7, 2) - oval(6, 3, 3, 2, 2), gold, 1, 1).part(box(9, 5, 4, 4), gold, 1, 1).rim().outline();
}

static Art popcorn() {
    Art a(16, 21);
    // The puffs go down to row 10 and the tub starts at row 9, so the tub, drawn later, holds
    // them.
    for (auto [x, y] : {std::pair{5, 1}, {1, 4}, {9, 3}, {5, 5}}) a.part(oval(x, y, 6, 6, 2), "hiW", 1, 1);
    const Shape tub = poly({{1, 9}, {15, 9}, {13, 20}, {3, 20}});
    return a.part(tub, canvas, 0, 1).fill(tub & stripes(2), 'b').rim().outline();
}

// What stands between the foes, who are toys themselves, lies in the dusk.
static Art dusky(Art a) {
    // The pairs are applied one after another to the same picture. A colour that one pair has
    // written can be caught by a later one, so check the whole list when adding a pair or changing
    // its order.
    for (const auto& [bright, dim] : std::initializer_list<std::pair<Ramp, Ramp>>{
             {canvas, "EG7"}, {steel, "5A7"}, {blue, "2pA"}, {cyan, "pmm"}, {green, "3jk"}, {red, "sad"}, {gold, "DgF"}})
        a.recolour(bright, dim);
    return a;
}

static Art lamp(int glow) {
    Art a(26, 39);
    a.part(box(12, 3, 2, 32) | box(4, 3, 18, 2), "EFI", 1, 1).part(oval(7, 33, 12, 5), blue, 1, 1);
    for (auto [x, y, r] : {std::tuple{1, 7, Ramp("wxW")}, {15, 10, Ramp("hiW")}}) {
        // The cord fills the space between the crossbar and the lantern, two rows for the left one
        // and five for the right. The glow gains a row at the top and keeps its foot, as y goes
        // down by one when the height goes up by one.
        a.fill(box(x + 4, 5, 1, y - 5), 'I').part(oval(x, y, 10, 11, 2.3), r, 0, 1).fill(oval(x + 3, y + 3 - glow, 4, 5 + glow, 2), 'W');
        a.put(x + 3, y, "aaaa").put(x + 3, y + 10, "aaaa/ b/ b");
    }
    return a.outline();
}

// The ring.
static Art seal() {
    Medallion m(96, {}, 'v');
    m.art.fill(oval(2, 1, 92, 65, 2), 'v').fill(oval(5, 4, 86, 59, 2), '2').fill(ring(9, 7, 78, 53), 's');
    // The whole blade is laid in 's' and then one half of it, along its axis, in 'v', which makes
    // the points look folded.
    m.art.fill(m.around(8, {{0, 0}, {14, -6}, {36, 0}, {14, 6}}), 's').fill(m.around(8, {{0, 0}, {36, 0}, {14, 6}}), 'v');
    return m.art;
}

static Art streamers() {
    Art a(80, 46);
    for (auto [x, y, c] : {std::tuple{4, 10, 'v'}, {30, 32, 'm'}, {42, 12, 'E'}}) {
        Points curl;
        // The angle runs to 20, a little over three turns, while 1.6 a step pulls the circle
        // sideways into loops. The farthest curl ends near column 78 and the lowest near row 42,
        // inside the 80 by 46.
        for (double k = 0; k < 20; k += .3) curl.push_back({x + k * 1.6 + std::cos(k) * 4, y + std::sin(k) * 4 + k * .3});
        a.fill(line(curl), c);
    }
    // The steps of 37 and 23 share no factor with 77 and 43, so no two of the 26 scraps have the
    // same column or the same row. They look strewn, yet come out the same on every run. The 5
    // must match the number of letters.
    for (int k = 0; k < 26; ++k) a.fill(box(k * 37 % 77, k * 23 % 43, 2, 1 + k % 2), "vmEjG"[k % 5]);
    return a;
}

static Art balloons(int sway) {
    Art a(26, 38);
    // The sway moves a balloon and the upper end of its string by one column, while the strings
    // still meet at (12, 33). The weight is drawn last and hides the knot.
    for (auto [x, y, r] : {std::tuple{8, 1, gold}, {1, 7, cyan}, {14, 9, pink}})
        a.fill(line({{x + 5 + sway, y + 11}, {12, 33}}), '8').ball(oval(x + sway, y, 10, 12, 2.1), r, 1.6, 1.4);
    return a.part(box(9, 33, 7, 4), steel, 1, 1).outline();
}
static Art horse() {
    Art a(32, 40);
    // The pole is drawn first and the body, the saddle and the base over it, so it seems to pass
    // through the horse.
    a.part(box(14, 1, 2, 35), gold, 1, 0).part(oval(5, 34, 20, 5), red, 1, 1).part(poly({{7, 18}, {1, 21}, {2, 28}, {6, 23}}), pink, 1, 1);
    a.part(line({{8, 23}, {6, 30}}, 2) | line({{20, 23}, {26, 25}, {24, 29}}, 2), canvas, 0, 1)
        .part(oval(5, 16, 19, 10, 2.4), canvas, 1, 2);
    a.part(poly({{17, 18}, {20, 6}, {25, 7}, {31, 13}, {29, 16}, {24, 14}, {23, 20}}), canvas, 1, 1)
        .part(line({{21, 5}, {18, 9}, {17, 15}}, 2), pink, 1, 1);
    return a.part(oval(10, 15, 8, 7, 3), blue, 1, 1).put(24, 10, "0").rim().outline();
}
static Art skittles() {
    Art a(24, 18);
    for (auto [x, y] : {std::pair{2, 1}, {8, 3}})
        a.part(oval(x + 1, y, 4, 5, 2) | oval(x, y + 4, 6, 10, 2), canvas, 1, 1).fill(box(x + 1, y + 5, 4, 1), 'b');
    return a.ball(oval(15, 9, 8, 8, 2), cyan, 1, 1.4).rim().outline();
}
static Art dartboard() {
    Art a(18, 24);
    a.part(oval(2, 8, 14, 14, 2), gold, 1, 1)
        .fill(oval(4, 10, 10, 10, 2), 'W')
        .fill(ring(4, 10, 10, 10, 1.5) | oval(7.5, 13.5, 3, 3, 2), 'q');
    return a.put(10, 9, "    kl/   Fk/  F/ F/F").fill(box(8, 2, 1, 6), 'I').outline();
}

// Dimming wraps the finished picture, outline included. Lamps, balloons, column and dartboard are
// registered without it and keep their full colours.
SPRITES {
    add("fair_floor", ground(), ground(), ground("/////     vv"), ground("m////////       vv"), ground("///   EE///////       m"),
        ground("///    GGGG/   GGDGG/    GGGG"));
    add("fair_wall_top", wall_top(""), wall_top("ssss/s1ss/ss1s/ssss"));
    add("fair_wall_face", wall_face(),
        wall_face(16, "FFFFFFFFF/FIIIIIIIF/FIIIbIIIF/FIbbbbbIF/FIIbbbIIF/FIbIIIbIF/FIIIIIIIF/FIEEEEEIF/FIIIIIIF/FFFFFFF"));
    add_window("fair", window(), view);
    add("fair_column", column());
    add("fair_block", dusky(booth()));
    add("fair_obstacle", dusky(stall()));
    add("fair_crate", dusky(prize()));
    add("fair_pot", dusky(popcorn()));
    add("fair_lamp", lamp(0), lamp(1));
    add("fair_floor_seal", seal());
    add("fair_streamers", streamers());
    add("fair_balloons", balloons(0), balloons(1));
    add("fair_horse", dusky(horse()));
    add("fair_skittles", dusky(skittles()));
    add("fair_dartboard", dartboard());
}

}  // namespace art
