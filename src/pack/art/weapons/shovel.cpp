/*
 * Draws a shovel as a handle and then a blade.
 */
#include "pack/art/weapons/arsenal.h"

namespace art {

static Part handle(int length) {
    return [=](Bench& b) {
        // With length 15 the shaft fills columns -7 to 15, so it runs one column into the blade.
        b.part(box(-9, -3, 3, 7) - box(-8, -1, 2, 3), wood).part(box(-7, -1, length + 8, 3), wood, 1, 0).hold(2, 0).go(length);
    };
}
static void spade(Bench& b) {
    b.part(poly({{0, -5}, {9, -5}, {15, 0}, {15, 1}, {9, 6}, {0, 6}}), steel).put(2, 0, "/////// ").part(box(-3, -1, 4, 3), iron).go(15);
}
SPRITES { weapon("shovel", worn, {handle(15), spade}); }

}  // namespace art
