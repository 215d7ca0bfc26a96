// What only bosses throw, drop and leave on the floor.
#include <tuple>

#include "pack/art/bosses/boss_kit.h"

namespace art {

// Any shape as light: a white heart in a warm ring.
static Art lit(int size, const Shape& s, Ramp r) {
    // Keeps a pixel only if its four neighbours belong to the shape too, which peels off one
    // layer. Peeled twice, a bar 5 thick keeps one row of white, and one 4 thick keeps none.
    const auto inside = [](const Shape& of) { return of & slide(of, 1, 0) & slide(of, -1, 0) & slide(of, 0, 1) & slide(of, 0, -1); };
    return Art(size, size).fill(s, r.mid).fill(inside(s), r.hi).fill(inside(inside(s)), 'W').outline(r.lo).centre();
}
// An outline that points right, in so many directions, clockwise.
static std::vector<Art> turned(int size, const Points& outline, Ramp r, int ways = 16, double whole = 2 * pi) {
    std::vector<Art> frames;
    // Frames are whole / ways apart, and the last stops one step short, since a full turn would
    // repeat the first. A shape that looks the same after pi / 3 needs only that much: 4 frames,
    // 15 degrees apart.
    for (int k = 0; k < ways; ++k) {
        const double c = std::cos(whole * k / ways), s = std::sin(whole * k / ways);
        Points corners;
        // The picture's y runs downwards, so this ordinary rotation turns clockwise.
        for (auto [x, y] : outline) corners.push_back({size / 2. + x * c - y * s, size / 2. + x * s + y * c});
        frames.push_back(lit(size, poly(corners), r));
    }
    return frames;
}
// Corners of a cog around 0, 0, with teeth between the radii low and high. Each tooth takes four
// corners, two far and two near: with 6 teeth they are 15 degrees apart, far at 0 and 15, near at
// 30 and 45.
static Points toothed(int teeth, double low, double high) {
    Points corners;
    for (int k = 0; k < teeth * 4; ++k) {
        const double far = k % 4 < 2 ? high : low, way = k * pi / 2 / teeth;
        corners.push_back({far * std::cos(way), far * std::sin(way)});
    }
    return corners;
}
static Art striped_ball(int beat) {
    Art a(17, 17);
    const Shape ball = oval(1, 1, 15, 15, 2);
    // The stripe stands on one beat and lies on the other, clipped to the ball. The white heart
    // comes last, to cover the crossing.
    a.fill(ball, 'b').fill(ball & (beat ? box(6, 0, 5, 17) : box(0, 6, 17, 5)), 'i').fill(oval(5, 5, 7, 7, 2), 'W');
    return a.outline('a').centre();
}
// The second beat is 2 narrower but as high, and starts 1 further right to stay centred.
static Art smoke_ring(int beat) { return lit(17, ring(1 + beat, 1, 15 - beat * 2, 15, 4.5), pink); }

static Art wax_spike(int high) {
    Art a(22, 34);
    a.part(oval(1, 27, 20, 6, 2), "efi", 1, 1);
    // Centre, share of the full height, and half the width of each spike. The tallest comes last
    // and stands in front. At high = 0 only the pool is drawn.
    for (auto [x, tall, wide] : {std::tuple{5., .5, 3.}, {16., .65, 3.5}, {11., 1., 5.}})
        if (high) a.part(poly({{x - wide, 30}, {x, 30 - high * tall}, {x + wide, 30}}), "fIW", 1, 2);
    // Of the heights in use, 0, 12 and 26, only the last is lit. The pivot is at the spikes' base,
    // so they grow upwards from a fixed place.
    return (high > 20 ? blaze(a, 11, 9, 4, 7, 0) : a).outline('d').mark("pivot", 11, 30);
}
static Art shock_ring(int k) {
    Art a(84, 60);
    // Grows from 26 to 82 wide over k = 0 to 4 while the band thins from 6 to 2. A fifth step
    // would be 96, too wide for the canvas of 84.
    const double wide = 26 + k * 14, high = wide * .7;
    return a.fill(ring(42 - wide / 2, 30 - high / 2, wide, high, 6 - k), 'e')
        .fill(ring(43 - wide / 2, 31 - high / 2, wide - 2, high - 2, 3 - k / 2), k < 3 ? 'W' : 'f')
        .centre();
}
static Art masonry() {
    Art a(24, 22);
    return a.part(poly({{2, 6}, {16, 1}, {23, 8}, {21, 20}, {4, 19}}), pale, 1, 3)
        .fill(line({{12, 4}, {10, 11}, {14, 15}}), '5')
        .outline()
        .centre();
}
static Art burning_log() {
    Art a(26, 26);
    // The flames go first, so that the log covers their feet, and its cut end goes on top.
    blaze(blaze(a, 8, 20, 9, 16, 0), 16, 20, 11, 19, 1).part(box(2, 16, 20, 8), wood, 1, 2).part(oval(18, 15, 7, 10, 2), "EFI", 1, 1);
    return a.outline('d').centre();
}
static Art firecracker() {
    Art a(14, 20);
    return a.part(box(3, 7, 8, 12), red, 1, 2)
        .fill(box(3, 9, 8, 1) | box(3, 16, 8, 1), 'i')
        .put(5, 1, "i i/ W/iWi/ F/ F/ F")
        .outline('a')
        .centre();
}

static Art safe_disc() {
    Art a(64, 64);
    a.fill(oval(0, 0, 64, 64, 2), 'm').fill(ring(0, 0, 64, 64, 2), 'o').fill(ring(8, 8, 48, 48), 'n');
    // The dots are 2 wide, so starting from 31 centres them on 32. At radius 27 they run between
    // the inner ring and the rim.
    for (int k = 0; k < 12; ++k) a.fill(box(31 + 27 * std::cos(k * pi / 6), 31 + 27 * std::sin(k * pi / 6), 2, 2), 'o');
    return a.centre();
}

// Outlines point right and turn around 0, 0, so each picture must hold its farthest corner in
// every direction: the blade reaches 10.2, which takes 20.4 of its 25 pixels, with the rest for
// the outline. Confetti repeats after half a turn, hence 8 frames over pi.
SPRITES {
    const Points drop = {{7, 0}, {5, -4}, {1, -4}, {-8, 0}, {1, 4}, {5, 4}},
                 petal = {{7, 0}, {2, -4.5}, {-5, -3}, {-3, 0}, {-5, 3}, {2, 4.5}};
    const Points blade = {{8, 0}, {5, -6}, {-2, -10}, {2, -4}, {2, 4}, {-2, 10}, {5, 6}},
                 leaf = {{9, 0}, {1, -4.5}, {-5, -2}, {-9, 0}, {-5, 2}, {1, 4.5}};
    const Points rivet = {{7, -2}, {7, 2}, {-3, 2}, {-3, 4.5}, {-7, 3}, {-7, -3}, {-3, -4.5}, {-3, -2}};
    const Points flake = {{7, 0},  {2.6, 1.5},   {3.5, 6},   {0, 3},  {-3.5, 6}, {-2.6, 1.5},
                          {-7, 0}, {-2.6, -1.5}, {-3.5, -6}, {0, -3}, {3.5, -6}, {2.6, -1.5}};
    add("boss_shot_drop", turned(21, drop, pink));
    add("boss_shot_flame", turned(21, drop, ember));
    add("boss_shot_petal", turned(19, petal, pink));
    add("boss_shot_leaf", turned(21, leaf, gold));
    add("boss_shot_blade", turned(25, blade, red));
    add("boss_shot_rivet", turned(21, rivet, ember));
    add("boss_shot_flake", turned(19, flake, pink, 4, pi / 3));
    add("boss_shot_cog", turned(23, toothed(6, 6, 9.5), gold, 4, pi / 3));
    add("boss_shot_confetti", turned(15, {{4.5, -3}, {4.5, 3}, {-4.5, 3}, {-4.5, -3}}, pink, 8, pi));
    add("boss_shot_sprinkle", streak(7, 6, pink));
    add("boss_shot_ball", striped_ball(0), striped_ball(1));
    add("boss_shot_smoke", smoke_ring(0), smoke_ring(1));
    add("boss_shot_spark", star(5, 4, ember), star(5, 4, ember, pi / 4));
    add("boss_shot_cracker", firecracker());
    add("boss_wax_spike", wax_spike(0), wax_spike(12), wax_spike(26));
    add("boss_shock", shock_ring(0), shock_ring(1), shock_ring(2), shock_ring(3), shock_ring(4));
    add("boss_masonry", masonry());
    add("boss_log", burning_log());
    add("safe_circle", safe_disc());
    add("safe_circle_ring", Art(72, 72).fill(ring(0, 0, 72, 72, 3), 'W').centre());
    add("danger_area", Art(16, 16).fill(box(0, 0, 16, 16), 'b').centre());
}

}  // namespace art
