#include "pack/art/kit/parts.h"

namespace art {

// Over whoever charges or reloads: a brass tube that fills with light.
static Art tube(int filled) {
    Art a(22, 7);
    a.fill(box(1, 1, 20, 5), 'h').fill(box(2, 2, 18, 3), '1');
    if (filled > 0) a.fill(box(2, 2, filled, 3), 'n').fill(box(2, 2, filled, 1), 'o').fill(box(1 + filled, 2, 1, 3), 'W');
    return a.outline().centre();
}
SPRITES {
    std::vector<Art> frames;
    for (int filled = 0; filled <= 18; ++filled) frames.push_back(tube(filled));
    add("reload", frames);
}

}  // namespace art
