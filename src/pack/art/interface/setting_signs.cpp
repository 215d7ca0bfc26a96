/*
 * Draws 16 by 16 signs and adds them under their names. Parts are laid on a blank sheet from back
 * to front, which is then outlined where wanted and centred. stick() does neither, since
 * with_ball() still has to lay the last part and closes the sheet itself.
 */
#include "pack/art/kit/parts.h"

namespace art {

// Pale: the settings tint them by what is on.
static Art stick() {
    Art a(16, 16);
    return a.part(oval(1, 1, 14, 14), pale, 1, 1).fill(oval(3, 3, 10, 10), '2');
}
// A ball 6 wide at 5, 5 has its middle at 8, that of the sheet; 9, 1 puts it up and to the right.
static Art with_ball(Art a, float x, float y) { return a.part(oval(x, y, 6, 6), pale, 1, 1).outline().centre(); }

static Art ways() {
    Art a(16, 16);
    // The first pair settles the element type; the bare braces after it rely on that.
    for (auto [x, y] : {std::pair{6, 0}, {6, 12}, {0, 6}, {12, 6}}) a.part(box(x, y, 4, 4), pale, 0, 0);
    return a.part(oval(5, 5, 6, 6), pale, 1, 1).outline().centre();
}
static Art shakes() {
    Art a(16, 16);
    a.part(box(4, 3, 8, 10), pale, 1, 1).fill(box(5, 5, 6, 6), '3');
    return a.part(box(0, 5, 2, 6), pale, 0, 0).part(box(14, 5, 2, 6), pale, 0, 0).outline().centre();
}

static Art camera() {
    Art a(16, 16);
    a.part(box(5, 1, 6, 4), pale, 1, 0).part(box(0, 4, 16, 10), pale, 1, 1);
    return a.part(oval(4, 5, 8, 8), cyan, 1, 1).fill(box(6, 7, 2, 2), 'W').fill(box(13, 6, 1, 1), 'h').outline().centre();
}

// Where a talent may still come.
static Art nothing_yet() {
    Art a(16, 16);
    return a.fill(box(7, 7, 2, 2), '5').centre();
}

SPRITES {
    add("sign_stick_free",
        with_ball(Art(16, 16), 5, 5).put(1, 1, "ii          ii/i            i/////////////i            i/ii          ii"));
    add("sign_stick_fixed", with_ball(stick(), 5, 5));
    add("sign_stick_follows", with_ball(stick(), 9, 1));
    add("sign_ways", ways());
    add("sign_shake", shakes());
    add("icon_camera", camera());
    add("pause_no_talent", nothing_yet());
}

}  // namespace art
