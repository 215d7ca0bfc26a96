/*
 * Draws a mossy garden: its floor, walls, window and furnishings, and five foes, alive and dead.
 * The scenery is painted once and handed to add as finished pictures. The window's view and the
 * foes are handed over as functions instead, to be called with an Art or a Stance. A foe reads its
 * mood, bob, beat or feet from that Stance, turns them into a few offsets, and places its parts
 * from those, back to front. overgrow, house and corsage paint on the Art they are given and
 * return it, so that calls can be chained or nested.
 */
#include <tuple>

#include "pack/art/places/places.h"

namespace art {

// A garden that stood under water for a hundred years. Everything wears moss.
constexpr Ramp moss = "4jk", leaf = "jkl", clay = "dgf";

// A cushion of moss, with the last light in its leaves.
static Art& overgrow(Art& a, const Shape& cushion) {
    // Leaves grow on odd rows only, two pixels in every eight, and each leafy row stands two
    // further right than the last: columns 5 and 6 on row 1, 7 and 8 on row 3. The pattern hangs
    // on the canvas, not on the cushion, so neighbouring cushions share one grain.
    const Shape leaves = {[](int x, int y) { return y % 2 && (x + y * 3) % 8 < 2; }};
    // A leaf pixel must also lie in both shifted copies of the cushion, which keeps the leaves off
    // its rim and leaves the shading there unbroken.
    return a.part(cushion, moss, 1, 2).fill(cushion & slide(cushion, 1, 1) & slide(cushion, -2, -2) & leaves, 'k');
}

// Water still stands between the stones. Joints leave every tile at the same four places, so that any two fit.
static Art ground(const std::vector<Points>& joints) {
    Art a = Art(16, 16).fill(box(0, 0, 16, 16), 'j');
    // The four places are (5, 0) and (5, 15), (0, 11) and (15, 11). Top and bottom share a column,
    // left and right share a row, so a joint runs on into the next tile. A new pattern has to
    // touch all four.
    for (auto& joint : joints) a.fill(line(joint), 'm');
    return a;
}

static Art wall_top(const std::vector<Plate>& stones, const Shape& pad) {
    // The plates have to cover the whole 16 by 16 tile between them, as 9 and 7 do side by side.
    // The moss may hang over the edge of the tile.
    Art a = paving(stones, stone);
    return overgrow(a, pad);
}

static Art wall_face(int w = 16, const std::string& ivy = "") {
    Art a(w, 32);
    // One character for each of the 32 rows, from the top down. The '1's at rows 9, 18 and 27 are
    // the flat joints between the courses, and the last four rows are the wet foot of the wall.
    courses(a, "0112222221222222221222222221mjj0");
    for (int x = 0; x < w; x += 16) {
        // Each upright joint fills just the rows between two flat ones: 3 to 8, 10 to 17 and 19 to
        // 26. If the courses above change, these boxes and the highlights beside them must change
        // too. The pattern repeats every 16 columns, so a wall 32 wide gets it twice.
        a.fill(box(x + 5, 3, 1, 6) | box(x + 12, 10, 1, 8) | box(x + 2, 19, 1, 8), '1');
        a.put(x + 6, 3, "333").put(x + 13, 10, "333").put(x + 3, 19, "333");
    }
    return a.put(2, 3, ivy);
}

// A tall oval cut off after row 24, a little below its middle at row 23, which leaves a round
// head, nearly straight sides and a flat sill. view and window both use it, so the scene and its
// frame stay in register.
static const Shape arch = oval(3, 4, 26, 38, 2.4) & box(0, 0, 32, 25);
static Art view(Art a) {
    evening(a, arch, 19);
    a.put(8, 12, "xxx").put(17, 9, "wwwww").put(5, 21, "v vv v /vvvvvvv/vvvvvvvv").put(23, 20, "  v/v v/vvvvv/vvvvv");
    // Trunks and hanging stems are drawn past the opening and trimmed by arch. The pictures set
    // with put are not trimmed, so their places have to be chosen inside it.
    a.fill(arch & (line({{9, 25}, {10, 14}, {13, 11}}) | line({{12, 25}, {12, 17}, {8, 13}}) | line({{24, 25}, {23, 16}})), '0')
        .put(13, 9, "00/ 00");
    a.put(7, 11, "00/0").put(22, 13, "00/00/00");
    a.fill(
        arch & (line({{4, 4}, {12, 6}, {20, 5}, {28, 7}}) | line({{8, 5}, {8, 9}}) | line({{21, 5}, {21, 11}}) | line({{25, 6}, {25, 9}})),
        'j');
    return a.put(7, 9, "k k").put(20, 10, "k k/ k").put(24, 9, "k k");
}
static Art window() {
    Art a = wall_face(32);
    const Shape frame = grow(grow(arch)) & box(0, 0, 32, 26);
    // The whole frame goes down dark, then the strip that its shifted copy leaves bare becomes the
    // lit upper left edge. Filling the grown arch with '0' afterwards leaves a thin band of frame
    // around a dark opening.
    a.fill(frame, '5').fill(frame - slide(frame, 1, 1), '7').fill(grow(arch), '0');
    a.fill(box(1, 25, 30, 1), '7').fill(box(1, 26, 30, 1), '5').fill(box(2, 27, 28, 1), '1');
    return overgrow(overgrow(a, oval(0, 3, 9, 7) | oval(2, 1, 12, 5)), oval(25, 18, 7, 9));
}

static Art column() {
    Art a = pillar(38, "7667556554454433", stone, "678");
    overgrow(a, oval(1, 1, 14, 7) | oval(9, 1, 14, 7) | oval(1, 4, 7, 8));
    // The vine comes after the moss and crosses it. Its leaves are set by hand near the bends, as
    // (12, 15) is by (11, 17), so a new course for the vine needs new places for them.
    a.fill(line({{18, 8}, {17, 12}, {11, 17}, {6, 20}, {5, 23}, {10, 26}, {17, 28}}), 'j');
    return a.put(16, 10, " kk").put(12, 15, "kk").put(8, 17, "kk").put(7, 23, "k/kk").put(14, 26, "kk").outline();
}

static Art block() {
    Art a(26, 26);
    slab(a, 1, 2, 24, 23, 10, stone, moss).fill(box(1, 12, 1, 12), '7').put(5, 18, "4444/    4").put(17, 19, " 4/ 4/44");
    overgrow(a, oval(1, 1, 9, 9) | oval(8, 1, 10, 8) | oval(15, 2, 10, 9) | oval(2, 6, 7, 10) | oval(9, 6, 6, 7) | oval(17, 6, 7, 11));
    return a.put(11, 2, " x/xWx/ x").put(20, 9, "x").outline();
}

// A trunk that fell, and is still growing.
static Art log() {
    Art a(46, 23);
    // The box ends at x 37, the middle of the right oval, so the trunk runs smoothly into a round
    // end. On the left it starts at 8, the middle of the sawn face, which is painted later and
    // hides the square corner.
    a.part(oval(30, 7, 14, 15, 2.4) | box(8, 7, 29, 15), wood, 1, 3).put(17, 14, "DDDDDDD    DDDDD/            DDDD").put(22, 18, "DDDD");
    a.part(oval(1, 7, 14, 15, 2.2), "EFI", 1, 1).fill(ring(4, 10, 8, 9), 'E').put(7, 14, "EE");
    overgrow(a, oval(13, 4, 15, 8) | oval(24, 5, 13, 6) | oval(16, 8, 5, 7));
    return a.part(box(37, 4, 2, 5), bone, 0, 1).part(oval(34, 1, 8, 5, 2), pink, 1, 1).put(31, 3, "  k/k k/ kk/ jk").rim().outline();
}

static Art seed_box() {
    Art a(22, 25);
    a.part(oval(2, 2, 9, 9) | oval(10, 1, 10, 10) | oval(6, 1, 9, 9), leaf, 1, 2).part(oval(3, 6, 7, 7), pink, 1, 1);
    a.part(oval(11, 6, 7, 7), pink, 1, 1);
    // The box is painted after the plants and covers everything below row 11, so they seem to
    // stand in it.
    a.part(box(2, 11, 18, 13), wood, 0, 2).fill(box(2, 11, 18, 1), 'F').fill(box(2, 15, 18, 1) | box(2, 19, 18, 1), 'D');
    for (int x : {2, 18}) a.part(box(x, 11, 2, 13), wood, 0, 0).fill(box(x, 11, 1, 13), 'F');
    return a.rim().outline();
}

static Art pot() {
    Art a(14, 21);
    a.put(4, 1, "  x/ xwx/x W x/ xwx/  k/k k k/kkkk/ kk").part(poly({{2, 11}, {12, 11}, {11, 20}, {3, 20}}), clay, 1, 2);
    a.part(box(1, 9, 12, 3), clay, 1, 1);
    return a.put(4, 15, "i i i").rim().outline();
}

// Here, lamps grow.
static Art lamp(int glow) {
    Art a(22, 34);
    a.part(line({{7, 31}, {6, 22}, {6, 12}, {8, 6}, {12, 3}, {16, 5}}, 2), green, 0, 1);
    a.part(poly({{7, 24}, {2, 17}, {2, 22}}) | poly({{7, 28}, {14, 21}, {13, 26}}), green, 1, 1);
    a.part(oval(3, 29, 11, 4, 2.4), moss, 1, 1);
    // The light grows upwards only. With glow 0 it starts at row 10 and is 6 high, with glow 1 it
    // starts at 9 and is 7 high, and both end at row 16, the mouth of the bell.
    a.part(poly({{14, 6}, {18, 6}, {20, 13}, {19, 16}, {13, 16}, {12, 13}}), "kli", 1, 1).fill(oval(13.5, 10 - glow, 5, 6 + glow, 2), 'W');
    return a.put(12, 15, "l li il l").put(15, 16, "ii/WW").outline();
}

// It opens when the sun is low. The sun is always low.
static Art lily(int open) {
    Art a(24, 18);
    a.part(oval(1, 8, 22, 9, 2.2) - poly({{13, 13}, {24, 9}, {24, 13}}), leaf, 1, 2);
    // One petal shape serves both sides, with side flipping it around x 12. The outer tips stand
    // at 4 and 20 when open is 0, and at 3 and 21 when it is 1.
    for (int side : {-1, 1}) a.part(poly({{12, 13}, {12 + side * (8 + open), 4}, {12 + side * (8 + open), 10}}), pink, 1, 1);
    for (int side : {-1, 1}) a.part(poly({{12, 13}, {12 + side * (4 + open), 1}, {12 + side * 7, 8}}), pink, 1, 1);
    return a.part(oval(9, 2 + open, 6, 11 - open, 1.8), "wxW", 1, 1).put(11, 8, "ii/WW").outline();
}

static Art seal() {
    Medallion m(96, {46, 43, 10}, 'm');
    for (const Points& petal : {Points{{15, 0}, {27, -7.5}, {38, 0}, {27, 7.5}}, {{13, 0}, {20, -5}, {29, 0}, {20, 5}}}) {
        // A petal is written along the x axis, measured from the middle of the medallion, and
        // around repeats it eight times. Filling the grown shape first gives every petal a border,
        // and the smaller set goes on second, inside the larger.
        const Shape all = m.around(8, petal);
        m.art.fill(grow(all), 'm').fill(all, 'j');
    }
    return m.art;
}

static Art pond() {
    Art a(112, 66);
    const Shape water = oval(4, 5, 70, 44, 2.2) | oval(38, 18, 70, 44, 2.2);
    // Painted from the bank inwards, each fill covering the middle of the one before. The last
    // leaves a strip of 'p' along the upper left shore, where the shifted water does not reach.
    a.fill(grow(grow(water)), '4').fill(grow(water), '2').fill(water, 'p').fill(water & slide(water, 3, 4), 'm');
    for (auto [x, y, w] : {std::tuple{20, 22, 18}, {28, 26, 26}, {46, 30, 12}, {60, 44, 22}, {70, 48, 14}, {84, 34, 12}, {16, 34, 10}})
        a.fill(box(x, y, w, 1), 'q');
    for (auto [x, y, w] : {std::tuple{30, 23, 12}, {36, 27, 16}, {66, 45, 10}}) a.fill(box(x, y, w, 1), 'w');
    return a;
}

// An elite of the garden wears its finest lily.
static Art& corsage(Art& a, int x, int y) { return a.put(x, y, "    x/ x xWx x/ wxxWxxw/ vwxixwv/  vwiwv"); }

// It carries its house, and its house has a light on.
static Art& house(Art& a, int x, int y, Ramp r, double turn) {
    Points coil;
    // Angle and distance both grow with k, which winds the coil outwards. It takes 19 points, from
    // 1.74 pixels off the centre to about 5.9, in not quite one and a half turns. turn rotates the
    // coil alone; the lit window stays upright and covers its inner end.
    for (double k = .6; k < 2.1; k += .08) {
        const double way = (k + turn) * 2 * pi;
        coil.push_back({x + 7.5 + std::cos(way) * 2.9 * k, y + 7.5 + std::sin(way) * 2.9 * k});
    }
    return a.ball(oval(x, y, 16, 16, 2.1), r, 0, 1)
        .fill(line(coil), r.lo)
        .put(x + 6, y + 6, " ii/iWWi/iWWi/ ii")
        .put(x + 3, y + 2, "  ii/ i");
}
static Art snail(Stance s) {
    Art a(36, 31);
    const Ramp shell = s.elite ? red : gold, foot = s.elite ? violet : bone;
    const int y = 4 + s.bob, reach = s.beat % 2;
    // A striking snail is all shell and spikes, and returns before bob, beat or corsage matter.
    // The half step in the angle keeps any spike from pointing straight up or sideways, and the
    // shell goes on last to hide their roots.
    if (s.mood == striking) {
        for (int k = 0; k < 8; ++k) a.part(ray(17.5, 16, (k + .5) * pi / 4, 6, 13, 4), bone, 0, 1);
        return house(a, 10, 8, shell, .3).rim().outline();
    }
    // reach spreads the foot by a pixel at both ends, from columns 3 to 29 out to 2 to 30. The
    // foot stays on the ground while the top of the neck follows y, so the bob stretches the neck.
    a.part(oval(3 - reach, 23, 27 + reach * 2, 6, 2.4) | poly({{20, 26}, {21, 13 + y}, {29, 13 + y}, {30, 26}}), foot, 1, 2);
    for (auto [x, top, lid] : {std::tuple{21, 4, "000/  000/   00/   00"}, {27, 5, "   000/000/  00/  00"}}) {
        a.part(box(x + 2, top + y, 2, 10), foot, 0, 0).part(oval(x, top - 3 + y, 6, 6, 2.3), "BCC", 0, 1);
        a.put(x, top - 3 + y, s.mood == hurt ? "/ 0  0/  00/ 0  0" : lid);
    }
    house(a.put(24, 17 + y, s.mood == hurt ? " 000/0" : " 0000/0 W"), 4, 5 + y, shell, 0);
    if (s.elite) corsage(a, 7, 1 + y);
    return a.rim().outline();
}
static Art snail_dead(bool elite) {
    Art a(30, 19);
    a.part(oval(13, 12, 15, 6, 2.4), elite ? violet : bone, 1, 2).put(22, 14, "0 0/ 0/0 0");
    return house(a, 2, 2, elite ? red : gold, .55).rim().outline();
}

// The lamp is bait.
static Art angler(Stance s) {
    Art a(34, 35);
    const Ramp hide = s.elite ? ember : violet;
    const int y = 10 + s.bob, gape = s.mood == striking ? 3 : 0;
    boots(a, 10, 30, s.feet, gold, 6);
    a.part(poly({{7, y + 11}, {2, y + 5}, {2, y + 17}}), pink, 1, 1).part(poly({{8, y + 3}, {10, y - 3}, {15, y + 1}}), pink, 1, 1);
    a.part(oval(5, y, 23, 20, 2.3), hide, 1, 2);
    a.part(line({{13, y + 1}, {14, y - 5}, {19, y - 7}, {24, y - 4}}), gold, 0, 0).part(oval(22, y - 5, 7, 7, 2), molten, 1, 1);
    // The mouth opens upwards. gape lifts its top and adds the same to its height, so the bottom
    // stays at y + 17. The upper teeth and the eye rise with it, and the lower teeth keep their
    // row.
    a.part(oval(11, y + 12, 19, 8, 2.4), hide, 1, 2, false).fill(oval(13, y + 9 - gape, 17, 8 + gape, 2.4), 'a');
    for (int x : {14, 18, 22, 26}) a.put(x, y + 9 - gape, "WW/ I").put(x + 1, y + 14, " I/WW");
    if (s.mood == hurt)
        a.put(15, y + 3, "00/  00/00");
    else {
        a.part(oval(14, y + 2 - gape, 9, 7, 2.2), gold, 0, 1);
        a.put(18, y + 3 - gape, "000/00W/000/000").put(13, y + 1 - gape, "0000/   0000/      000");
    }
    if (s.elite) corsage(a, 5, y - 4);
    return a.rim().outline();
}
static Art angler_dead(bool elite) {
    Art a(32, 20);
    a.part(poly({{6, 10}, {1, 5}, {1, 16}}), pink, 1, 1).part(oval(4, 3, 23, 15, 2.3), elite ? ember : violet, 1, 2);
    return a.put(17, 6, "0 0/ 0/0 0").put(14, 12, "0000000000000/W W W W W W").rim().outline();
}

// Watering is all it knows, and nobody told it when to stop.
static Art sprinkler(Stance s) {
    Art a(44, 32);
    const Ramp tin = s.elite ? blue : red;
    // A strike pushes x two pixels forward, and everything is placed from x, boots included, so
    // the whole body lunges. Only the boots ignore y and stay on the ground while the body bobs.
    const int x = 8 + (s.mood == striking ? 2 : 0), y = 11 + s.bob;
    boots(a, x + 2, 28, s.feet, wood, 6);
    a.part(ring(x - 5, y + 2, 13, 13, 2), tin, 1, 1).part(ring(x + 1, y - 6, 13, 11, 2), tin, 1, 1);
    a.part(poly({{x + 11, y + 15}, {x + 12, y + 10}, {x + 19, y}, {x + 22, y + 2}}), tin, 1, 1);
    a.part(poly({{x + 18, y + 2}, {x + 17, y - 6}, {x + 20, y - 8}, {x + 28, y}, {x + 26, y + 3}}), gold, 1, 2);
    a.put(x + 20, y - 6, "0/  0/    0/      0");
    a.part(poly({{x + 1, y}, {x + 14, y}, {x + 16, y + 16}, {x - 1, y + 16}}), tin, 1, 3).part(box(x, y - 1, 15, 3), gold, 1, 1);
    a.part(box(x - 1, y + 14, 17, 2), gold, 0, 1);
    a.put(x + 2, y + 5, s.mood == hurt ? wince(10) : "00      00/0000  0000/0iW0  0iW0/ 00    00");
    a.put(x + 4, y + 10, s.mood == striking ? "000000/0a00a0/ 0000" : " 0000/0    0");
    if (s.mood == striking) a.put(x + 24, y - 9, " x  W/x W  x/  x  W/ W  x/   x");
    if (s.elite) corsage(a, x + 3, y - 6);
    // The pivot sits at x 16 because the body fills columns 7 to 24 at rest. The middle of the
    // canvas would be 22, pulled aside by the spout.
    return a.rim().outline().mark("pivot", 16, 32);
}
static Art sprinkler_dead(bool elite) {
    Art a(38, 24);
    const Ramp tin = elite ? blue : red;
    a.part(ring(2, 6, 11, 13, 2), tin, 1, 1)
        .part(poly({{23, 12}, {32, 16}, {31, 19}, {23, 20}}), tin, 1, 1)
        .part(oval(30, 13, 6, 9, 2), gold, 1, 1);
    return a.part(poly({{9, 6}, {25, 4}, {25, 21}, {9, 20}}), tin, 1, 3)
        .part(box(23, 3, 3, 19), gold, 1, 1)
        .put(12, 9, crosses(2))
        .rim()
        .outline();
}

// It has stood there so long that the light lives in its throat.
static Art heron(Stance s) {
    Art a(38, 46);
    const Ramp feather = s.elite ? pink : steel;
    // Neck, crest, beak and eye are all placed from head. With no bob it is 7 at rest and 13 in a
    // strike, and the neck, still rooted in the body, gets shorter by itself.
    const int y = 5 + s.bob, head = 2 + y + (s.mood == striking ? 6 : 0);
    // The hip follows the bob and the foot follows the stance, with the knee set at half the
    // stride. Dividing by 2. keeps the half pixel: a stride of 3 moves the knee by 1.5.
    for (auto [x, dx, dy] : {std::tuple{11, s.feet.far_x, s.feet.far_y}, {16, s.feet.near_x, s.feet.near_y}})
        a.part(line({{x, 26 + y}, {x + 1 + dx / 2., 37 + dy}, {x + dx, 42 + dy}}, 2) | box(x + dx, 42 + dy, 5, 2), ember, 0, 1);
    a.part(poly({{10, 17 + y}, {2, 25 + y}, {3, 29 + y}, {13, 26 + y}}), blue, 1, 1).part(oval(6, 15 + y, 18, 13, 2.3), feather, 1, 2);
    a.part(line({{20, 20 + y}, {23, 15 + y}, {20, head + 9}, {21, head + 4}}, 4), feather, 1, 1);
    a.part(poly({{19, head + 2}, {10, head - 1}, {12, head + 3}, {19, head + 6}}), blue, 1, 1)
        .part(oval(17, head, 11, 8, 2.3), feather, 1, 1);
    a.part(poly({{8, 18 + y}, {19, 18 + y}, {15, 26 + y}, {4, 26 + y}}), blue, 1, 2);
    if (s.mood == striking) {
        a.part(poly({{26, head + 1}, {36, head - 3}, {27, head + 4}}), gold, 0, 1);
        a.part(poly({{26, head + 7}, {35, head + 10}, {26, head + 4}}), gold, 0, 1);
        a.put(28, head + 2, "  xxx/ xWWWx/xWWWWW/ xWWWx/  xxx");
    } else
        a.part(poly({{26, head + 2}, {37, head + 6}, {26, head + 8}}), gold, 1, 1);
    a.put(21, head + 1, s.mood == hurt ? "0  0/ 00/0  0" : "000/ 0000/  bi0/   0");
    if (s.elite) corsage(a, 16, head - 5);
    return a.rim().outline().mark("pivot", 16, 46);
}
static Art heron_dead(bool elite) {
    Art a(44, 19);
    const Ramp feather = elite ? pink : steel;
    a.part(line({{9, 10}, {4, 4}, {2, 5}}, 2) | line({{13, 9}, {11, 3}, {8, 2}}, 2), ember, 0, 1)
        .part(oval(6, 7, 19, 11, 2.3), feather, 1, 2);
    a.part(line({{22, 13}, {28, 14}}, 4), feather, 1, 1).part(oval(27, 10, 9, 8, 2.3), feather, 1, 1);
    a.part(poly({{34, 12}, {43, 16}, {34, 17}}), gold, 1, 1);
    return a.part(poly({{9, 9}, {21, 10}, {15, 17}, {6, 15}}), blue, 1, 2).put(30, 12, "0 0/ 0/0 0").rim().outline();
}

// Bury it before it blooms.
static Art bulb(Stance s) {
    Art a(30, 37);
    const Ramp skin = s.elite ? blue : pink;
    // Beats 0 to 3 hop 0, 2, 5 and 2 pixels. fat is 2 in a strike, otherwise 1 while bob is above
    // zero. It raises y and is added back to the height of the body, so the bulb swells up and
    // sideways but its underside stays at 33 - hop + bob.
    const int hop = s.beat ? s.beat == 2 ? 5 : 2 : 0, fat = s.mood == striking ? 2 : s.bob > 0, y = 15 - hop + s.bob - fat;
    a.part(poly({{14, y + 1}, {7, y - 6}, {9, y - 10}, {16, y - 3}}), leaf, 1, 1);
    a.part(poly({{14, y + 1}, {22, y - 9}, {24, y - 5}, {17, y}}), leaf, 1, 1);
    const Shape body = oval(5 - fat, y + 2, 20 + fat * 2, 16 + fat, 2.2) | poly({{15, y - 3}, {20, y + 6}, {10, y + 6}});
    // One ring and its mirror image across the 30 pixel canvas make the layers of skin. They are
    // clipped to the body and kept below y + 2, so no line runs into the pointed tip.
    const Shape peel = ring(9, y - 3, 20, 24);
    a.ball(body, skin, 0, 1)
        .fill((peel | mirror(peel, 30)) & body & box(0, y + 2, 30, 30), skin.lo)
        .put(8, y + 18 + fat, "G  I  G  I/ G     I");
    if (s.mood == striking)
        a.fill(oval(7, y + 5, 16, 13, 2), skin.hi).fill(oval(9, y + 7, 12, 10, 2), 'W');
    else
        a.put(8, y + 4, std::string{skin.hi, skin.hi, '/', skin.hi});
    a.put(9, y + 7, s.mood == hurt ? wince(12) : "00        00/0000    0000/ 0iW0  0iW0/  00    00");
    a.put(11, y + 13, s.mood == striking ? "00000000/0aaaaaa0/ 000000" : "00000000/ W W  W");
    if (s.elite) corsage(a, 11, y - 6);
    return a.rim().outline();
}
static Art bulb_dead(bool elite) {
    Art a(36, 17);
    const Ramp skin = elite ? blue : pink;
    // The cut face uses the skin's own ramp moved one step brighter, so it suits the elite's
    // colour as well as the common one.
    a.part(oval(1, 3, 14, 13, 2), {skin.mid, skin.hi, 'W'}, 1, 1).fill(ring(4, 6, 8, 7) | oval(7, 9, 2, 2), skin.mid);
    a.part(poly({{17, 8}, {12, 1}, {15, 1}, {20, 6}}), leaf, 1, 1).part(oval(15, 4, 19, 12, 2.2), skin, 1, 2).put(20, 8, crosses(2)).rim();
    return a.outline();
}

// Every floor here is a variant with the same four exits. view and the foe functions are passed
// without being called; a living foe takes a Stance, a dead one only needs to know whether it was
// an elite.
SPRITES {
    add("garden_floor", ground({{{5, 0}, {5, 3}, {8, 6}, {15, 11}}, {{8, 6}, {4, 11}, {5, 15}}, {{0, 11}, {4, 11}}}),
        ground({{{5, 0}, {6, 5}, {0, 11}}, {{5, 15}, {6, 12}, {11, 10}, {15, 11}}}),
        ground({{{5, 0}, {6, 3}, {12, 9}, {15, 11}}, {{0, 11}, {3, 12}, {5, 15}}}),
        ground({{{5, 0}, {3, 6}, {0, 11}}, {{3, 6}, {10, 5}, {15, 11}}, {{10, 5}, {9, 11}, {5, 15}}}),
        ground({{{0, 11}, {6, 9}, {15, 11}}, {{5, 0}, {6, 9}, {5, 15}}}),
        ground({{{0, 11}, {5, 15}}, {{5, 0}, {9, 3}, {15, 11}}}).put(5, 6, "m   m/ m m"));
    add("garden_wall_top", wall_top({{0, 0, 16, 16}}, oval(6, 8, 14, 12)), wall_top({{0, 0, 9, 16}, {9, 0, 7, 16}}, oval(-5, -5, 14, 13)),
        wall_top({{0, 0, 16, 9}, {0, 9, 16, 7}}, oval(2, 3, 12, 9)));
    add("garden_wall_face", wall_face(), wall_face(16, "j  j/jj j/ j jj/ k j/ jj/ j/kj/ j/ jk/ k"),
        wall_face(16, "      j   j/     jj  jj/      j   j/      jk  kj/     kj/      j"));
    add_window("garden", window(), view);
    add("garden_column", column());
    add("garden_block", block());
    add("garden_obstacle", log());
    add("garden_crate", seed_box());
    add("garden_pot", pot());
    add("garden_lamp", lamp(0), lamp(1));
    add("garden_lily", lily(0), lily(1));
    add("garden_floor_seal", seal());
    add("garden_pond", pond());

    add_foe("snail", snail, snail_dead);
    add_foe("angler", angler, angler_dead);
    add_foe("sprinkler", sprinkler, sprinkler_dead);
    add_foe("heron", heron, heron_dead);
    add_foe("bulb", bulb, bulb_dead);
}

}  // namespace art
