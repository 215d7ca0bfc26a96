// What stands on the field of the defence: the stone, the rifts, the hall's doors, the turrets; and the signs of its map.
#include "pack/art/places/places.h"

namespace art {

// --- The stone ---

static const Shape crystal = poly({{28, 2}, {41, 16}, {39, 54}, {17, 54}, {15, 16}});

// The upper disc comes second so that its shadow falls on the lower one. The outer lights start at
// row 63 and the inner two at 66, following the curve. No outline yet: last_stone and stump build
// on this and finish it.
static Art pedestal() {
    Art a(56, 72);
    a.part(oval(1, 56, 54, 15, 2.6), stone, 1, 3).part(oval(8, 50, 40, 14, 2.6), pale, 1, 3);
    for (int x : {6, 17, 37, 48}) a.put(x, x == 6 || x == 48 ? 63 : 66, "on/nm");
    return a;
}
static Art last_stone(int frame) {
    Art a = pedestal();
    both(a, poly({{5, 30}, {14, 35}, {21, 56}, {12, 56}}), blue, 1, 2);
    a.part(crystal, cyan, 2, 4).fill(crystal & poly({{28, 2}, {23, 18}, {23, 50}, {10, 50}, {10, 10}}), 'o');
    a.fill(line({{28, 4}, {23, 18}, {23, 49}}) | line({{23, 18}, {34, 18}}), 'C').fill(line({{29, 5}, {34, 18}, {34, 52}}), 'm');
    a.part(box(14, 49, 28, 5), gold, 1, 1).put(26, 49, " ii/iWWi/iWWi/ hh");
    both(a, poly({{13, 42}, {17, 46}, {17, 50}, {13, 50}}), gold, 1, 1);
    return a.put(17 + frame % 2, 14 + frame * 7, " W/WWW/ W").rim().outline();
}
// Same canvas, pedestal and gold band as last_stone, and the same base corners at row 54, so one
// can take the other's place without a jump.
static Art stump() {
    Art a = pedestal();
    a.part(poly({{17, 54}, {16, 42}, {22, 47}, {27, 38}, {32, 46}, {40, 41}, {39, 54}}), "12m", 1, 2).part(box(14, 49, 28, 5), gold, 1, 1);
    return a.outline();
}
// An overlay on a clear canvas of the stone's size; each crack starts at 28, 30. The wide pink
// goes first, or it would bury the white core. k runs from 0 to 3.
static Art crack(int k) {
    const Points cracks[] = {{{28, 30}, {22, 24}, {24, 18}, {18, 14}},
                             {{28, 30}, {34, 26}, {32, 19}, {36, 13}},
                             {{28, 30}, {24, 37}, {19, 38}, {21, 47}},
                             {{28, 30}, {31, 38}, {37, 40}, {34, 47}}};
    return Art(56, 72).fill(grow(line(cracks[k])), 'w').fill(line(cracks[k]), 'W');
}
static Art shard(int k) {
    return Art(14, 16).part(poly({{3 + k * 2, 1}, {12, 5 + k}, {9 - k, 15}, {1, 10 - k}}), k == 1 ? blue : cyan, 1, 2).outline().centre();
}

// --- The field ---

// Night wells up through a ring of broken flagstones.
static Art rift(int frame) {
    Art a(96, 72);
    for (int k = 0; k < 16; ++k) {
        const double way = k * pi / 8;
        // Sixteen slabs, the first at the right and then clockwise, as y grows downwards. Later
        // ones overlap and shade those before them, and the hole painted afterwards hides their
        // inner ends.
        a.part(oval(41 + 39 * std::cos(way), 31 + 28 * std::sin(way), 12 + k % 3, 9, 3), k % 3 ? stone : pale, 1, 2);
    }
    const Shape hole = oval(13, 11, 70, 50, 2);
    a.fill(grow(hole), '0');
    for (int band = 0; band < 4; ++band) {
        const Shape arm{[=](int x, int y) {
            const double dx = (x - 47.5) / 35, dy = (y - 35.5) / 25, far = std::hypot(dx, dy);
            // A full circle counts three, which makes three arms, and the distance bends them.
            // Where atan2 jumps, the sum jumps by three whole turns and shows no seam. A frame
            // adds a quarter, so after four the picture repeats. The 8 keeps the sum above zero,
            // since fmod keeps the sign of its input.
            const double turn = std::atan2(dy, dx) * 3 / (2 * pi) + far * 1.6 + frame / 4. + 8;
            // Each band starts further out and is narrower than the one before: band 0 from .22
            // with .62 of a turn, band 3 from .70 with .17. The brighter letters thus leave the
            // darker ones showing.
            return far > .22 + band * .16 && std::fmod(turn, 1) < .62 - band * .15;
        }};
        a.fill(hole & arm, "1abc"[band]);
    }
    return a.put(42, 34, frame == 3 ? "" : "if      fi/ ii    ii").outline().centre();
}

static Art post_foot(bool open) {
    Art a(16, 14);
    a.part(oval(1, 3, 14, 10, 3), stone, 1, 2).fill(oval(4, 5, 8, 5, 2.5), open ? 'h' : '0');
    return (open ? a.fill(oval(6, 6, 4, 2, 2), 'i') : a).outline();
}
static Art post() {
    Art a(12, 26);
    // The gold bands are two pixels high, so two steps down is already outside: light finds no
    // place, and a dim of 2 would turn them wholly to lo. Dim 0 leaves them plain 'h'.
    a.part(box(2, 6, 8, 19), steel, 1, 2).part(box(1, 11, 10, 2) | box(1, 20, 10, 2), gold, 1, 0);
    return a.part(poly({{6, 0}, {11, 7}, {1, 7}}), gold, 1, 1).outline().mark("pivot", 6, 14);
}

static Art summoning_ring(int frame) {
    Art a(48, 34);
    a.fill(ring(1, 1, 46, 32), 't').fill(ring(6, 5, 36, 24), 's');
    Points star;
    // Each step turns by two fifths of a circle, which draws a five-pointed star, and the sixth
    // point closes it. Frame 1 has its spark around pixel 33, 25.
    for (int k = 0; k <= 5; ++k) star.push_back({23.5 + 17 * std::sin(k * 4 * pi / 5), 16.5 - 11 * std::cos(k * 4 * pi / 5)});
    a.fill(line(star), 'u');
    return a.put(int(star[frame].first) - 1, int(star[frame].second) - 1, " W/WWW/ W").centre();
}

// --- Turrets ---

static Art tripod(Ramp r) {
    Art a(24, 22);
    a.part(line({{11, 10}, {3, 18}}, 3) | line({{11, 10}, {18, 18}}, 3), steel, 1, 1).part(box(10, 10, 4, 11), steel, 1, 2);
    a.part(box(1, 18, 6, 3) | box(17, 18, 6, 3), gold, 1, 1).ball(oval(5, 2, 14, 12, 2.4), r).part(box(6, 11, 12, 3), gold, 1, 1);
    return a;
}
static Art gun_turret() { return tripod(blue).rim().outline(); }
static Art barrels() {
    Art a(24, 12);
    a.part(box(9, 2, 13, 3) | box(9, 6, 13, 3), steel, 1, 1).part(box(19, 1, 3, 9), gold, 1, 1).part(oval(1, 1, 12, 10, 3), blue, 1, 2);
    return cell(a, 4, 4, 4, 3).outline().mark("pivot", 7, 6).mark("muzzle", 22, 5);
}
static Art stove() {
    Art a(24, 22);
    a.part(box(3, 17, 4, 4) | box(17, 17, 4, 4), gold, 1, 1).part(oval(2, 3, 20, 16, 3), red, 1, 3).part(box(2, 8, 20, 2), gold, 1, 0);
    return a.fill(box(7, 11, 10, 6), '0').put(8, 12, " e  f e/eif ifie/iWiiWWii/iWWWWWWi").rim().outline();
}
static Art nozzle() {
    Art a(24, 14);
    a.part(poly({{9, 5}, {16, 5}, {22, 1}, {22, 12}, {16, 9}, {9, 9}}), gold, 1, 1).ball(oval(1, 2, 11, 10, 2), ember);
    return a.put(20, 4, "e/i/W/i/e").outline().mark("pivot", 6, 7).mark("muzzle", 22, 7);
}
static Art projector() {
    Art a(24, 22);
    a.fill(poly({{3, 1}, {21, 1}, {15, 13}, {9, 13}}) & Shape{[](int, int y) { return y % 2 == 0; }}, 'n');
    Art foot(24, 22);
    foot.part(oval(1, 13, 22, 8, 2.8), violet, 1, 2).part(oval(5, 10, 14, 7, 2.4), gold, 1, 1).ball(oval(8, 10, 8, 4, 2), "noW");
    foot.put(4, 17, "o  o        o  o").outline();
    // The beam waits on its own canvas until the foot is outlined; inked together, its empty rows
    // would fill with outline. Taking foot.drawn() away keeps it behind the foot.
    return foot.fill(a.drawn() - foot.drawn(), 'n');
}
static Art beam_pistol() {
    return Art(16, 8).put(1, 1, " nooooooooooW/nnnnnnnnnnnno/ mnnm m/ nn mm/ nm").mark("pivot", 6, 3).mark("muzzle", 14, 2);
}
// tower_bunker lists the risen state first, so true is frame 0 and false is frame 1.
static Art bunker(bool risen) {
    Art a(22, 30);
    a.part(box(1, 19, 20, 10), stone, 1, 2);
    if (!risen) return a.part(box(3, 21, 16, 6), steel, 1, 1).put(4, 23, "hh11hh11hh11hh/h11hh11hh11hh1").outline();
    slab(a, 2, 2, 18, 24, 6, steel, "BCW").put(3, 21, "hh11hh11hh11hh11/h11hh11hh11hh11h/11hh11hh11hh11hh");
    return a.part(poly({{7, 10}, {15, 10}, {15, 15}, {11, 19}, {7, 15}}), blue, 1, 1).put(10, 12, "oo/oo").rim().outline();
}
static Art wreck() {
    Art a(24, 12);
    // The bite is taken out of the oval before it is lit, so light and shade follow the torn edge.
    a.part(line({{2, 8}, {10, 6}}, 2) | line({{14, 5}, {20, 8}}, 2), "24A", 1, 1)
        .part(oval(6, 2, 12, 9, 2.4) - poly({{10, 0}, {12, 6}, {16, 0}}), deep, 1, 2);
    return a.put(9, 7, "e  g/ g").outline();
}
// A turret as it is sold.
static Art kit(Ramp r, const std::string& sign) {
    Art a(18, 16);
    a.part(box(6, 1, 6, 3) - box(7, 2, 4, 2), gold, 0, 0);
    // The second ramp is r moved one step up: blue gives "qrW".
    return slab(a, 1, 4, 16, 11, 3, r, {r.mid, r.hi, 'W'}).put(6, 8, sign).outline().mark("pivot", 6, 9);
}
// The body comes by value, so the caller's stays as it was. The arm's pixels go over it without a
// shadow or a new outline, its '.' lets the body show, and its marks are left behind.
static Art with(Art body, const Art& arm, int x, int y) {
    for (int row = 0; row < arm.h; ++row)
        for (int column = 0; column < arm.w; ++column)
            if (arm.at(column, row) != '.') body.fill(box(x + column, y + row, 1, 1), arm.at(column, row));
    return body;
}
// At 6, 4 the body's pivot 12, 22 meets the new canvas's own pivot at 18, 26. At 11, 2 the pivot
// of barrels lands on 12, 4 of the body.
static Art assembled(const Art& body, const Art& arm) { return with(with(Art(36, 26), body, 6, 4), arm, 11, 2); }

// --- Its map ---

static Art gate_sign(bool open) {
    Art a(11, 11);
    a.ball(oval(1, 1, 9, 9, 2), open ? red : stone, 1, 1);
    return a.put(3, 4, open ? "i   i/ii ii" : " 111/ 111/ 111").outline();
}

SPRITES {
    add("last_stone", last_stone(0), last_stone(1), last_stone(2), last_stone(3));
    add("last_stone_stump", stump());
    add("last_stone_crack", crack(0), crack(1), crack(2), crack(3));
    add("last_stone_shard", shard(0), shard(1), shard(2));
    add("last_stone_track", Art(52, 8).part(box(1, 1, 50, 6), gold, 1, 1).fill(box(2, 2, 48, 4), '1').outline().centre());
    add("last_stone_health", Art(16, 4).fill(box(0, 0, 16, 4), 'n').fill(box(0, 0, 16, 1), 'o').mark("pivot", 0, 2));
    add("night_rift", rift(0), rift(1), rift(2), rift(3));
    add("hall_post_foot", post_foot(false), post_foot(true));
    add("hall_post", post());
    add("hall_post_shadow", Art(18, 8).fill(oval(0, 0, 18, 8, 2), '0'));
    add("summoning_ring", summoning_ring(0), summoning_ring(1), summoning_ring(2), summoning_ring(3), summoning_ring(4));

    add("tower_gun", gun_turret());
    add("tower_gun_arm", barrels());
    add("tower_gun_whole", assembled(gun_turret(), barrels()));
    add("tower_gun_kit", kit(blue, "WWWWWW/W/WWWWWW/ WW/W  W"));
    add("tower_flame", stove());
    add("tower_flame_arm", nozzle());
    add("tower_flame_whole", assembled(stove(), nozzle()));
    add("tower_flame_kit", kit(red, "  i/ iii/iiWii/iWWWi/ iWi"));
    add("tower_holo", projector());
    add("tower_holo_arm", beam_pistol());
    add("tower_holo_whole", assembled(projector(), beam_pistol()));
    add("tower_holo_kit", kit(violet, "oooooo// oooo//  oo"));
    add("tower_bunker", bunker(true), bunker(false));
    add("tower_bunker_kit", kit(steel, "pppppp/pqooqp/pqqqqp/ pqqp/  pp"));
    add("tower_wreck", wreck());

    add("map_rift", gate_sign(false), gate_sign(true));
    add("map_last_stone", Art(9, 13).part(poly({{4.5, 1}, {8, 5}, {7, 12}, {2, 12}, {1, 5}}), cyan, 1, 1).outline());
}

}  // namespace art
