/*
 * Draws seven fairground toys as foes, one function each, from a Pose to a finished Art with the
 * paper hat as the badge of elites. add_creature, called at the end, asks each function for the
 * frames of its moods, plain and elite, and has the fallen one laid down by lying. Beyond the bob,
 * beat and swing drive a toy's own parts, such as vanes, wheels or drumsticks. Later parts cover
 * earlier ones.
 */
#include "pack/art/foes/creature.h"

namespace art {

using namespace creature;

// Somebody let go of its string, and it has never forgiven them.
static Art kite(Pose p) {
    Art a(48, 36);
    const int y = 19 + p.bob, wave = (p.beat + p.bob) % 2 ? 3 : -3;
    a.fill(line({{18, y}, {13, y + wave}, {7, y - wave}, {2, y + wave}}), 'I');
    for (auto [x, dy] : {std::pair{11, wave}, {5, -wave}, {1, wave}}) a.put(x, y + dy - 2, "wwww/ xx/ ww/vvvv");
    const Shape sail = poly({{16, y}, {35, y - 14}, {47, y}, {35, y + 14}});
    a.part(sail, p.coat(cyan, red), 1, 1).part(sail & (box(35, 0, 13, y) | box(0, y, 35, 20)), p.coat(gold, wax), 1, 1, false);
    mouth(eyes(a, 30, y - 5, 2, p), 31, y + 2, 8, p);
    // The pivot is set at x 32, below the sail, because the tail takes up the left of the 48
    // columns. lying builds the dead frame from the pixels alone, so that one does not carry the
    // mark.
    return finish(a, p, paper_hat, 35, y - 12).mark("pivot", 32, 36);
}

// It needs no wind. It makes its own.
static Art pinwheel(Pose p) {
    Art a(38, 48);
    // Beats 0 to 3 turn the wheel by 0, 22.5, 45 and 67.5 degrees, and the next step would be the
    // quarter turn between two vanes, where the outline repeats. A bob above 0 moves nothing up or
    // down here; it adds 45 degrees, which gives the second idle frame its turn.
    const double turn = (p.beat * .25 + (p.bob > 0) * .5) * pi / 2;
    a.part(box(18, 24, 3, 19), wax, 1, 1).put(18, 33, "bb/ bb///bb/ bb").part(poly({{12, 41}, {27, 41}, {29, 47}, {10, 47}}), wood, 1, 1);
    for (int k = 0; k < 4; ++k) {
        // Gives a point by its angle from the start of vane k and its distance from the hub at 19,
        // 19. The longest reach, 18, stays within the 38 columns.
        const auto at = [&](double way, double far) {
            return std::pair{19 + std::cos(turn + k * pi / 2 + way) * far, 19 + std::sin(turn + k * pi / 2 + way) * far};
        };
        a.part(poly({at(0, 0), at(0, 18), at(.75, 13), at(1.5, 7)}), k % 2 ? p.coat(gold, snow) : p.coat(green, red), 1, 1);
    }
    a.part(oval(12, 13, 14, 13, 2.1), p.coat(pink, blue), 1, 1);
    mouth(eyes(a, 14, 16, 2, p), 16, 22, 6, p);
    return finish(a, p, paper_hat, 19, 13);
}

// The joke inside is on you.
static Art cracker(Pose p) {
    Art a(44, 28);
    const Ramp foil = p.coat(green, pink);
    const int y = 8 + p.bob;
    boots(a, 15, 24, p.feet, gold, 9);
    both(a, poly({{12, y + 8}, {2, y}, {4, y + 4}, {1, y + 7}, {4, y + 10}, {2, y + 15}}), foil, 1, 1)
        .part(box(9, y + 4, 26, 7), gold, 1, 1);
    a.part(oval(11, y, 22, 16, 4), foil, 1, 2).fill(box(13, y + 1, 1, 14) | box(30, y + 1, 1, 14), 'i');
    mouth(eyes(a, 17, y + 3, 3, p), 18, y + 10, 9, p);
    return finish(a, p, paper_hat, 22, y);
}

// After all those years in the shooting gallery, it is its turn.
static Art tin_duck(Pose p) {
    Art a(42, 38);
    const Ramp paint = p.coat(gold, cyan);
    // On a strike the head draws back two columns. Beak, nostril, eye and badge all add kick, and
    // so must anything else that is fixed to the head.
    const int y = 6 + p.bob, kick = p.strikes() ? -2 : 0;
    for (int x : {7, 20}) a.part(oval(x, 30, 7, 7, 2), tin, 1, 1).put(x + 2 + p.beat % 2, 32 + p.beat / 2, "00");
    a.part(box(5, 28, 24, 3), red, 1, 1).part(oval(4, y + 10, 25, 13, 2.4) | poly({{1, y + 6}, {10, y + 12}, {5, y + 17}}), paint, 1, 2);
    a.fill(oval(10, y + 12, 9, 9, 2), 'W').fill(ring(10, y + 12, 9, 9, 1.4) | oval(13, y + 15, 3, 3, 2), 'b');
    a.part(oval(17 + kick, y, 14, 13, 2.2), paint, 1, 2)
        .part(box(29 + kick, y + 6, 9, 4) | box(37 + kick, y + 5, 3, 6), ember, 1, 1)
        .put(39 + kick, y + 7, "0/0");
    eye(a, 23 + kick, y + 3, p);
    return finish(a, p, paper_hat, 23 + kick, y);
}

// The surprise wore off long ago. It goes on trying.
static Art jack_in_the_box(Pose p) {
    Art a(34, 50);
    const int y = p.strikes() ? 9 : 14 + p.bob * 2;
    a.part(poly({{7, 35}, {1, 25}, {3, 24}, {9, 34}}), p.coat(blue, red), 1, 1);
    Points spring;
    // Six points zigzag from y + 12 down to row 35, the top of the box, wherever the head is. At
    // rest y is 14 and they lie 1.8 rows apart; on a strike y is 9 and they lie 2.8 apart.
    // Dividing by 5. keeps those fractions.
    for (int k = 0; k <= 5; ++k) spring.push_back({k % 2 ? 20 : 13, y + 12 + (23 - y) * k / 5.});
    a.part(line(spring, 2), tin, 0, 1).part(box(7, 35, 20, 14), p.coat(blue, red), 1, 2).part(box(6, 34, 22, 3), gold, 1, 1);
    a.put(14, 39, "  i/iiiii/ iii/i   i").part(line({{27, 42}, {31, 42}, {31, 38 + p.bob * 6}}), gold, 0, 0);
    a.part(poly({{11, y + 3}, {3, y - 1}, {9, y - 5}, {17, y}}), p.coat(red, green), 1, 1)
        .part(poly({{23, y + 3}, {31, y - 1}, {25, y - 5}, {17, y}}), gold, 1, 1);
    a.put(2, y - 1, "ii/hh").put(30, y - 1, "cc/bb").part(oval(9, y, 16, 14, 2.3), wax, 1, 2);
    mouth(eyes(a, 12, y + 3, 2, p), 12, y + 10, 10, p).put(16, y + 7, "cb/bb");
    return finish(a, p, paper_hat, 17, y - 1);
}

// Nobody is behind it.
static Art mask(Pose p) {
    Art a(38, 40);
    const int y = 12 + p.bob, flutter = p.swing() * 2;
    for (int k = -1; k <= 1; ++k) a.part(ray(19, y + 6, -pi / 2 + k * .6, 5, 17, 4), k ? p.coat(cyan, ember) : p.coat(pink, gold), 1, 1);
    both(a, line({{9, y + 8}, {3, y + 12}, {5 + flutter, y + 18}, {2, y + 23}}, 2), p.coat(red, green), 0, 1);
    const Shape face = oval(8, y, 22, 18, 2.8) | poly({{9, y + 12}, {29, y + 12}, {23, y + 24}, {15, y + 24}});
    a.part(face, snow, 1, 2).part(face & box(19, 0, 20, 40), p.coat(gold, red), 0, 2, false);
    a.fill(oval(10, y + 5, 8, 6, 2) | oval(20, y + 5, 8, 6, 2), '0');
    // The grin is what remains of one oval after another is taken from its top. In the middle the
    // cut ends above row y + 17, which leaves 4 rows; on a strike it is 3 rows shorter and leaves
    // 7.
    glare(a, 13, y + 6, 6, p).fill(oval(12, y + 9, 14, 12, 2) - oval(10, y + 5, 18, p.strikes() ? 9 : 12, 2), '0');
    return finish(a, p, paper_hat, 19, y + 1);
}

// It was wound up once, and nobody has found the key since. Beaten, it goes to watch from the side.
static Art drummer(Pose p) {
    Art a(36, 46);
    const Ramp tunic = p.coat(red, green);
    const int y = 5 + p.bob;
    boots(a, 12, 42, p.feet, snow, 8);
    a.part(box(11, y + 19, 14, 10), tunic, 1, 1).part(oval(11, y + 10, 14, 11, 2.8), skin, 1, 1);
    a.part(oval(11, y, 14, 13, 4), p.coat(blue, violet), 1, 2).part(box(10, y + 10, 17, 2), gold, 1, 1).put(17, y + 3, " i/iii/ i");
    eyes(a, 13, y + 12, 2, p).put(14, y + 17, "000  000/  0000");
    a.part(box(7, y + 26, 22, 11 - p.bob), tunic, 1, 2)
        .fill(line({{8, y + 29}, {12, y + 35}, {16, y + 29}, {20, y + 35}, {24, y + 29}, {27, y + 34}}), 'i');
    a.part(oval(7, y + 23, 22, 6, 2.2), wax, 1, 1);
    for (int side : {-1, 1}) {
        // While it runs the sticks take turns: beat 1 raises the right one (x 31), beat 3 the left
        // one (x 3), and on beats 0 and 2 both are down. A strike raises both.
        const int up = p.strikes() || p.swing() == side ? 9 : 3, x = 17 + side * 14;
        a.part(line({{17 + side * 7, y + 21}, {x, y + 21 - up}}, 2), "EFI", 0, 1).part(oval(x - 1, y + 18 - up, 4, 4, 2), snow, 1, 1);
    }
    return finish(a, p, paper_hat, 18, y);
}

SPRITES {
    add_creature("kite", kite, belly_up);
    add_creature("pinwheel", pinwheel, topples);
    add_creature("cracker", cracker, belly_up);
    add_creature("tin_duck", tin_duck, belly_up);
    add_creature("jack_in_the_box", jack_in_the_box, topples);
    add_creature("mask", mask, topples);
    add_creature("drummer", drummer, topples);
}

}  // namespace art
