/*
 * Draws the mine's foes from a Pose and registers them. The spider and the blaster end in
 * finish(); the pit head and the vent are fixtures that rim and outline themselves, and these two
 * are registered with a false at the end. Parts are laid from back to front, and the pose shows in
 * single moving pieces: lifted feet, a plunger, a wheel, a swelling cone.
 */
#include "pack/art/foes/creature.h"

namespace art {

using namespace creature;

// Dull outside, and very proud of what is in it.
static Art geode_spider(Pose p) {
    Art a(46, 37);
    const Ramp crystal = p.coat("tuW", "klW");
    const int y = 13 + p.bob;
    for (int leg = 0; leg < 3; ++leg) {
        // Neighbouring legs take turns: on an odd beat legs 0 and 2 lift their feet by 2, on an
        // even one leg 1. At beat 0 nothing lifts unless the body is rising, so a resting spider
        // has its feet on row 36.
        const int lift = (leg + p.beat) % 2 * (p.beat || p.bob < 0 ? 2 : 0), knee = 4 + leg * 4;
        both(a,
             line({{16, y + 14}, {knee, y + 9 + leg * 2}}, 2) |
                 poly({{knee - 1, y + 8 + leg * 2}, {knee + 3, y + 10 + leg * 2}, {knee - 2 + leg, 36 - lift}}),
             tin, 1, 1);
    }
    // In C++ -1 % 2 is -1, which still counts as true, so both odd crystals are the shorter ones,
    // 15 against 18. A strike adds 3 to the lot.
    for (int k = -2; k <= 2; ++k) a.part(ray(23, y + 9, -pi / 2 + k * .42, 4, (k % 2 ? 15 : 18) + p.strikes() * 3, 4), crystal, 1, 1);
    a.part(oval(11, y - 2, 24, 21, 2.4) &
               poly({{9, y + 3}, {15, y + 6}, {19, y + 3}, {24, y + 6}, {29, y + 3}, {37, y + 5}, {37, 40}, {9, 40}}),
           "678", 1, 2);
    eyes(a, 18, y + 8, 3, p)
        .put(15, y + 9, "b               b")
        .put(19, y + 15, p.strikes() ? "WW000000W/W 0bbb0 W/W       W" : "WW     WW/ W     W/  W   W");
    return finish(a, p, horns, 23, y + 5);
}

// It never looks where the charge is laid.
static Art blaster(Pose p) {
    Art a(36, 40);
    const Ramp crate = p.coat(red, blue);
    // Height of the plunger above the crate. The rod, the handle and the place given to finish()
    // follow it, so a strike pushes them down by 9 together.
    const int y = 18 + p.bob, up = p.strikes() ? 3 : 12;
    boots(a, 11, 36, p.feet, tin, 9);
    a.part(box(17, y - up, 2, up), tin, 0, 1).part(oval(8, y - up - 3, 20, 4, 4), "EFI", 1, 1);
    a.fill(
        line({{28, y + 4}, {32, y + 2}, {34, y + 7}, {31, y + 10}, {33, y + 14}}) | line({{8, y + 5}, {3, y + 3}, {1, y + 9}, {4, y + 13}}),
        p.strikes() ? 'W' : 'h');
    // The bob cancels out: the crate ends at row 18 + 18 = 36.
    a.part(box(7, y, 22, 18 - p.bob), crate, 1, 2)
        .part(box(6, y - 1, 24, 3), gold, 1, 1)
        .put(7, y + 14, "ii00ii00ii00ii00ii00ii/i00ii00ii00ii00ii00ii0");
    mouth(eyes(a, 13, y + 4, 3, p), 14, y + 10, 9, p);
    return finish(a, p, horns, 18, y - up - 2);
}

// Whoever is still down there comes up by it.
static Art pit_head(Pose p) {
    Art a(36, 44);
    a.part(oval(2, 33, 32, 10, 2.4), stone, 1, 2).fill(oval(7, 35, 22, 6, 2.2), '0');
    both(a, line({{5, 37}, {13, 12}}, 3), "EFI", 1, 1).part(box(8, 23, 20, 3), wood, 1, 1).fill(box(17, 12, 1, 24), 'I');
    a.part(ring(9, 1, 18, 18, 2), red, 1, 1);
    // The four spokes stand a quarter turn, 1.57, apart. One step of bob turns them by .7, nearly
    // half that gap, so the wheel is seen to turn while the tower stands still.
    for (int k = 0; k < 4; ++k) a.fill(ray(18, 10, k * pi / 2 + p.bob * .7, 0, 8, 1.5), 'B');
    return glare(a.part(oval(16, 8, 4, 4, 2), gold, 1, 1), 12, 36, 6, p).rim().outline();
}

// The canary warned of it.
static Art gas_vent(Pose p) {
    Art a(34, 36);
    const int y = p.strikes() ? 11 : 14 + p.bob;
    if (!p.fallen) a.part(oval(12, y - 8, 10, 9, 2) | oval(19, y - 10, 7, 6, 2) | oval(8, y - 6, 6, 5, 2), pink, 1, 1);
    // The foot is fixed at row 35 and the rim follows y, so a strike stretches the cone upwards.
    a.part(poly({{11, y}, {23, y}, {27, 27}, {33, 35}, {1, 35}, {7, 26}}), "567", 1, 3)
        .part(oval(10, y - 2, 14, 5, 2), pale, 1, 0)
        .fill(oval(12, y - 1, 10, 3, 2), 'v');
    a.fill(line({{8, 28}, {6, 33}}) | line({{25, 27}, {27, 30}, {26, 33}}), 'w');
    return mouth(eyes(a, 12, y + 7, 2, p), 13, y + 14, 8, p).rim().outline();
}

SPRITES {
    add_creature("geode_spider", geode_spider, belly_up);
    add_creature("blaster", blaster, topples);
    add_creature("pit_head", pit_head, topples, false);
    add_creature("gas_vent", gas_vent, topples, false);
}

}  // namespace art
