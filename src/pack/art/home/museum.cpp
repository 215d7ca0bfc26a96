#include "pack/art/home/leaves.h"

namespace art {

// The museum's boards: pale cloth, against which a silhouette reads well, in iron, gold or the hard mode's red.
static Art booth(int size, const Ramp& frame, bool studded) {
    Art a(size, size);
    a.fill(box(0, 0, size, size), '5').fill(box(3, 5, size - 6, size - 8), '6').fill(oval(5, 5, size - 10, size - 10, 2), '7');
    a.part(box(0, 0, size, size) - box(3, 3, size - 6, size - 6), frame, 1, 1, false);
    if (studded)
        for (const int x : {1, size - 4})
            for (const int y : {1, size - 4}) a.put(x, y, "hhh/hWh/hhh");
    return a.part(box(size / 2 - 5, size - 4, 10, 4), gold, 1, 1, false);
}

static Art certificate() {
    Art a(18, 22);
    a.part(box(0, 0, 18, 20), Ramp("8CW"), 1, 1, false).fill(box(5, 3, 8, 2), 'E');
    for (const int y : {7, 9, 11}) a.fill(box(3, y, 12, 1), '6');
    return a.part(box(11, 16, 4, 6), red, 1, 1, false).put(11, 14, " hh /hWhh/hhhh/ hh ");
}

// Posts with a rope between them, across an aisle.
static Art barricade() {
    Art a(10, 76);
    a.part(box(3, 4, 4, 60), red, 1, 1, false);
    for (const int y : {0, 29, 58}) a.part(box(4, y + 4, 2, 12) | box(2, y, 6, 5) | box(1, y + 15, 8, 3), gold, 1, 1, false);
    return a;
}

SPRITES {
    const Ramp iron = "46B";
    add("museum_booth", booth(34, iron, false), booth(34, gold, true), booth(34, red, true));
    add("museum_booth_large", booth(44, iron, false), booth(44, gold, true), booth(44, red, true));
    add("museum_certificate", certificate());
    add("museum_barricade", barricade());
}

}  // namespace art
