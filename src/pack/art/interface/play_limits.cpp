#include "pack/art/kit/parts.h"

namespace art {

// A pale "i" on a blue badge.
static Art information() {
    Art a(16, 16);
    a.part(oval(1, 1, 14, 14, 2), blue, 1, 2);
    return a.put(6, 3, " WW / WW /    /WWW / WW / WW / WW /WWWW/8888");
}

// A brass alarm clock, at five to four.
static Art alarm_clock() {
    Art a(16, 16);
    a.part(oval(1, 1, 5, 4, 2) | oval(10, 1, 5, 4, 2), red, 1, 0).part(box(3, 13, 2, 2) | box(11, 13, 2, 2), gold, 0, 1);
    a.part(oval(2, 3, 12, 12, 2), gold, 1, 1).part(oval(4, 5, 8, 8, 2), "8WW", 0, 1, false);
    return a.put(7, 6, "0/0/0/0b00");
}

SPRITES {
    add("icon_information", information().outline().centre());
    add("icon_clock", alarm_clock().outline().centre());
}

}  // namespace art
