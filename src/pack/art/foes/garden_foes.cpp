/*
 * Draws two garden foes from a Pose and registers them with the way they fall. Parts go down from
 * back to front, so the body or cap hides the inner ends of the spines laid before it. finish()
 * closes both drawings.
 */
#include "pack/art/foes/creature.h"

namespace art {

using namespace creature;

// Touch it, and it ducks under its cap and lets fly.
static Art puffball(Pose p) {
    Art a(34, 34);
    const Ramp cap = p.coat(wax, violet);
    const int y = p.strikes() ? 15 : 7 + p.bob;
    if (!p.strikes()) {
        boots(a, 11, 30, p.feet, wood, 7);
        // The height gives back what the bob adds to y, so the body ends at row 7 + 10 + 14 = 31
        // whatever the bob, and the feet stay planted.
        a.part(oval(10, y + 10, 14, 14 - p.bob, 3), skin, 1, 2);
        eyes(a, 12, y + 16, 2, p);
    }
    // At rest the oval is cut at row 7 + 15 = 22. Striking, it is cut at 15 + 18 = 33, low enough
    // to cover the place of the body that was skipped.
    const Shape dome = oval(3, y, 28, 26, 2.1) & box(0, 0, 34, y + (p.strikes() ? 18 : 15));
    for (int k = 0; k < 7; ++k) a.part(ray(17, y + 13, pi + k * pi / 6, 11, 16, 2.5), cap, 0, 1);
    a.ball(dome, cap, 1, 1.2).fill(oval(14, y + 1, 6, 3, 2), 'D');
    for (auto [x, dy] : {std::pair{7, 8}, {13, 10}, {20, 6}, {24, 10}, {10, 4}}) a.put(x, y + dy, p.elite ? "xx/ww" : "ee/dd");
    return finish(a, p, lily, 17, y);
}

// It knows one way through the beds: the straight one.
static Art bristle_hog(Pose p) {
    Art a(44, 33);
    const Ramp hide = p.coat("EFH", blue);
    const int y = 11 + p.bob, low = p.strikes() ? 3 : 0;
    boots(a, 8, 29, p.feet, wood, 5), boots(a, 22, 29, p.feet, wood, 5);
    // The fan starts level behind the hog and stops after 6 * .36 = 2.16 radians, short of the
    // head.
    for (int k = 0; k < 7; ++k) a.part(ray(19, y + 11, pi + k * .36, 8, 18 + low / 2, 4), p.coat(ember, pink), 1, 1);
    a.part(oval(5, y, 28, 19, 2.4), hide, 1, 2)
        .put(10, y + 6, "E   E/ E   E")
        .part(poly({{25, y + 4 + low}, {24, y - 4 + low}, {31, y + 2 + low}}), hide, 1, 1);
    a.part(oval(23, y + 2 + low, 15, 15, 2.4), hide, 1, 2)
        .part(oval(35, y + 8 + low, 8, 7, 2.6), "wxI", 1, 1)
        .put(38, y + 10 + low, "0 0/0 0");
    a.part(poly({{30, y + 16 + low}, {35, y + 16 + low}, {35, y + 7 + low}, {33, y + 12 + low}}), snow, 1, 1);
    eye(a, 28, y + 5 + low, p);
    return finish(a, p, lily, 18, y - 2);
}

SPRITES {
    add_creature("puffball", puffball, belly_up);
    add_creature("bristle_hog", bristle_hog, belly_up);
}

}  // namespace art
