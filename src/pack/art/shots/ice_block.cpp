#include "pack/art/kit/parts.h"

namespace art {

// Whoever is frozen stands in it; it breaks in the middle.
static Art ice(bool broken) {
    Art a(26, 28);
    const Shape block = poly({{5, 3}, {19, 1}, {25, 9}, {24, 26}, {3, 27}, {1, 11}});
    a.fill(block - (broken ? poly({{0, 0}, {26, 0}, {26, 17}, {20, 13}, {15, 19}, {9, 14}, {4, 19}, {0, 15}}) : box(0, 0, 0, 0)), 'r');
    const Shape drawn = a.drawn();
    a.fill(drawn & poly({{5, 3}, {12, 2}, {8, 27}, {3, 27}, {1, 11}}), 'C').fill(drawn & poly({{14, 4}, {16, 4}, {13, 24}, {11, 24}}), 'W');
    return a.outline('q');
}
SPRITES { add("ice_block", ice(false)), add("ice_broken", ice(true)); }

}  // namespace art
