/*
 * Paints the floor, wall, window, banner and floor seal of a place as pixel pictures and registers
 * them by name. The builders lean on one another: the frame and the banner are laid over a wall
 * face, and the panes go into the finished frame. Later fills cover earlier ones, so the order of
 * the calls is part of the picture.
 */
#include <cmath>
#include <numbers>

#include "pack/art/places/places.h"

namespace art {

// Stone keeps to 0 to 8, floors to 2, 3 and 4: whatever matters must stand out from them.

// Two units tall, in the shade; a plinth at the foot takes the light.
static Art wall_face(int w = 16) {
    Art a(w, 32);
    a.fill(box(0, 0, w, 32), '2');
    // Four courses of seven rows, with a joint every 16 pixels: shift 11 puts it at column 2,
    // shift 3 at column 10. Starting at shift - 16 catches the joint of a brick that the left edge
    // cuts, and a width in multiples of 16 lets faces join.
    for (int y = 0; int shift : {8, 0, 11, 3}) {
        a.fill(box(0, y + 6, w, 1), '1');
        for (int x = shift - 16; x < w; x += 16) a.fill(box(x + 7, y, 1, 7), '1').put(x + 8, y, "3333");
        y += 7;
    }
    for (int y = 0; char c : std::string("011")) a.fill(box(0, y++, w, 1), c);
    for (int y = 27; char c : std::string("53320")) a.fill(box(0, y++, w, 1), c);
    return a;
}

// The dusk outside: it never gets any later.
static Art window(Art a) {
    Shape glass = oval(4, 3, 24, 44) & box(0, 0, 32, 24);
    // A band reaches down past the glass and the next one covers its lower part, so the list has
    // to run from top to bottom: 'v' keeps rows 6 to 9.
    for (auto [y, c] : {std::pair{0, 's'}, {6, 'v'}, {10, 'w'}, {14, 'c'}, {18, 'f'}, {21, 'i'}}) a.fill(glass & box(0, y, 32, 32), c);
    a.fill(glass & oval(11, 15, 10, 10, 2), 'i').fill(glass & oval(12, 16, 8, 8, 2), 'W');
    a.put(6, 12, "xxxx").put(20, 9, "www").put(21, 16, "ffff");
    a.put(5, 21, "v/vv v  /vvvvvv").put(21, 20, "   v/ v v/vvvvv/vvvvvv");
    return a.fill(glass & (box(11, 0, 1, 32) | box(20, 0, 1, 32) | box(0, 13, 32, 1)), '0');
}
static Art window_frame() {
    Art a = wall_face(32);
    Shape glass = oval(4, 3, 24, 44) & box(0, 0, 32, 24), frame = grow(grow(glass)) & box(0, 0, 32, 25);
    a.fill(frame, '5').fill(frame - slide(frame, 1, 1), '7').fill(grow(glass), '0');
    return a.fill(box(2, 24, 28, 1), '8').fill(box(2, 25, 28, 1), '6').fill(box(3, 26, 26, 1), '1');
}

static Art banner() {
    Art a = wall_face();
    a.part(poly({{3, 4}, {13, 4}, {13, 26}, {8, 21.5}, {3, 26}}), red, 1, 1).part(box(2, 3, 12, 2), gold, 1, 1);
    return a.put(6, 9, "   i/  ii/ iii/iiihi/ihWhi/ihWhi/ hhh");
}

// The setting sun, worn into the floor of battle rooms.
static Art seal() {
    Art a(96, 68);
    auto plate = [](double r) { return oval(48 - r, 34 - r * .7, 2 * r, 1.4 * r, 2); };
    a.fill((plate(46) - plate(44)) | (plate(32) - plate(31)), '2').fill(plate(43) - plate(41), '4');
    Shape sky = box(0, 0, 96, 38);
    a.fill(oval(34, 24, 28, 28, 2) & sky, '4');
    // Seven rays share the half turn above the horizon evenly, with negative angles because y
    // grows downwards. For k = 3 the ray stands upright and its tip lands at (48, 17.2).
    for (int k = 0; k < 7; ++k) {
        double turn = -std::numbers::pi * (k + .5) / 7, c = std::cos(turn), s = std::sin(turn) * .8;
        Shape ray =
            poly({{48 + c * 17 - s * 2, 38 + s * 17 + c * 2}, {48 + c * 26, 38 + s * 26}, {48 + c * 17 + s * 2, 38 + s * 17 - c * 2}});
        a.fill(ray & sky, '4');
    }
    return a.fill(box(26, 39, 44, 1) | box(32, 42, 32, 1) | box(39, 45, 18, 1), '4');
}

SPRITES {
    const std::vector<Plate> whole = {{0, 0, 16, 16}};
    add("floor", paving(whole, deep), paving({{0, 0, 16, 8}, {0, 8, 16, 8}}, deep), paving({{0, 0, 9, 16}, {9, 0, 7, 16}}, deep),
        paving(whole, deep).put(5, 3, "2/ 2/ 22/   2/   2/    2"), paving({{0, 0, 16, 9}, {0, 9, 7, 7}, {7, 9, 9, 7}}, deep),
        paving(whole, deep).put(9, 9, " 44/4332/ 22"));
    add("wall_top", paving(whole, stone), paving({{0, 0, 9, 16}, {9, 0, 7, 16}}, stone), paving({{0, 0, 16, 9}, {0, 9, 16, 7}}, stone));
    add("wall_face", wall_face(), wall_face().put(4, 9, "1/11/ 1/ 11"), wall_face().put(2, 15, "33333/3333").put(9, 22, "11/1"));
    add("wall_window", window(window_frame()));
    add("window_sky", window(Art(32, 32)));  // drawn once more above the light
    add("wall_banner", banner());
    add("floor_seal", seal());
}

}  // namespace art
