// What shows the way: to something out of sight, and to the end of a level.
#include "pack/art/kit/parts.h"

namespace art {

// It points to the right; its round end holds an icon.
static Art edge_arrow() {
    Art a(38, 28);
    a.part(oval(1, 1, 26, 26, 2) | poly({{20, 3}, {37, 14}, {20, 25}}), gold).part(oval(4, 4, 20, 20, 2), dark, 0, 0, false);
    return a.outline().centre();
}

// The map tints it.
static Art map_way_out() {
    Art a(11, 12);
    a.fill(oval(1, 1, 9, 18, 2.4) & box(0, 0, 11, 11), 'W').fill(oval(3, 3, 5, 14, 2.4) & box(0, 0, 11, 11), '1');
    return a.put(5, 5, "W//W").outline().centre();
}

SPRITES {
    add("edge_arrow", edge_arrow());
    add("map_way_out", map_way_out());
}

}  // namespace art
