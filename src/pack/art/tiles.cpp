/*
 * Paints the floors, walls, windows and doors of a room and hands each picture to add under a
 * name. Later strokes cover earlier ones, so the order of the calls is the order of the layers.
 * Plain tiles come straight from paving or strip, while banner and window_frame start from a
 * finished wall_face and paint on top of it. window takes the Art it paints on, so the same glass
 * can lie in the frame or on an empty square.
 */
#include <cmath>
#include <numbers>

#include "pack/art/places.h"

namespace art {

// Stone keeps to 0 to 8, floors to 2, 3 and 4: whatever matters must stand out from them.

static Art strip(int w, int h, const char* tones) {
    return Art(w, h).fill(box(0, 0, w, h), tones[1]).fill(w > h ? box(0, 0, w, 1) : box(0, 0, 1, h), tones[0]);
}

// Two units tall, in the shade; a plinth at the foot takes the light.
static Art wall_face(int w = 16) {
    Art a(w, 32);
    a.fill(box(0, 0, w, 32), '2');
    // Four courses of 7 rows. The third has shift 11, so x starts at -5 and the joint falls at 2;
    // without starting 16 to the left it would be missing. Joints repeat every 16, so widths of 16
    // and 32 join without a seam.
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
    // The top of an oval 44 high, cut flat at row 24, makes the arch. window_frame builds the same
    // shape, so the two must change together.
    Shape glass = oval(4, 3, 24, 44) & box(0, 0, 32, 24);
    // Each band is filled downwards and the next covers its lower part, so the rows must rise
    // through the list.
    for (auto [y, c] : {std::pair{0, 's'}, {6, 'v'}, {10, 'w'}, {14, 'c'}, {18, 'f'}, {21, 'i'}}) a.fill(glass & box(0, y, 32, 32), c);
    a.fill(glass & oval(11, 15, 10, 10, 2), 'i').fill(glass & oval(12, 16, 8, 8, 2), 'W');
    a.put(6, 12, "xxxx").put(20, 9, "www").put(21, 16, "ffff");
    a.put(5, 21, "v/vv v  /vvvvvv").put(21, 20, "   v/ v v/vvvvv/vvvvvv");
    return a.fill(glass & (box(11, 0, 1, 32) | box(20, 0, 1, 32) | box(0, 13, 32, 1)), '0');
}
static Art window_frame() {
    Art a = wall_face(32);
    Shape glass = oval(4, 3, 24, 44) & box(0, 0, 32, 24), frame = grow(grow(glass)) & box(0, 0, 32, 25);
    // Taking away the frame moved by 1, 1 leaves its upper and left rim, which gets the lighter
    // tone. The glass grown once is then filled dark, and window paints over all but its border.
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
    // Half width r and half height .7 r around 48, 34, so the circles lie flat on the floor. One
    // less another makes a ring.
    auto plate = [](double r) { return oval(48 - r, 34 - r * .7, 2 * r, 1.4 * r, 2); };
    a.fill((plate(46) - plate(44)) | (plate(32) - plate(31)), '2').fill(plate(43) - plate(41), '4');
    Shape sky = box(0, 0, 96, 38);
    a.fill(oval(34, 24, 28, 28, 2) & sky, '4');
    for (int k = 0; k < 7; ++k) {
        // The angle is negative because y grows downwards, and the half step keeps the rays clear
        // of the horizon. k = 3 gives c = 0 and s = -.8, so that tip is at 48, 17.2, straight
        // above the sun.
        double turn = -std::numbers::pi * (k + .5) / 7, c = std::cos(turn), s = std::sin(turn) * .8;
        Shape ray =
            poly({{48 + c * 17 - s * 2, 38 + s * 17 + c * 2}, {48 + c * 26, 38 + s * 26}, {48 + c * 17 + s * 2, 38 + s * 17 - c * 2}});
        a.fill(ray & sky, '4');
    }
    return a.fill(box(26, 39, 44, 1) | box(32, 42, 32, 1) | box(39, 45, 18, 1), '4');
}

static Art door(bool open) {
    Art a(40, 40);
    a.part(oval(1, 1, 38, 58, 2.5), stone).fill(box(1, 22, 38, 1), '4').put(17, 1, "777777/677774/677774/677774/ 6664");
    a.put(3, 14, "44").put(7, 7, "44").put(31, 7, "44").put(35, 14, "44");
    a.flat(oval(6, 6, 28, 52, 2.5), dark);
    Shape way = oval(7, 7, 26, 50, 2.5);
    if (open) {
        // Steps that climb into the evening light.
        a.fill(way, '1').fill(way & box(20, 0, 20, 40), 's');
        a.fill(oval(13, 9, 14, 30, 2.4), 'f').fill(oval(15, 11, 10, 26, 2.4), 'i').fill(oval(17, 14, 6, 20, 2.2), 'W');
        Shape stairs = poly({{13, 20}, {27, 20}, {34, 40}, {6, 40}}) & way;
        // Five steps of 4 rows, from 20 to 39. Each face is filled to the bottom and cut short by
        // the next step.
        for (int y = 20; auto [edge, face] : {std::pair{'i', 'e'}, {'f', 'd'}, {'c', 'a'}, {'w', 'v'}, {'u', 's'}}) {
            a.fill(stairs & box(0, y, 40, 40), face).fill(stairs & box(0, y, 40, 1), edge);
            y += 4;
        }
        return a.outline();
    }
    for (int x = 7; x < 33; x += 5) a.part(box(x, 5, 5, 35) & way, wood, 1, 1);
    for (int y : {14, 32}) a.part(box(6, y, 28, 3) & way, gold, 0, 1).put(9, y, "i    i    i    i    i");
    return a.part(oval(14, 18, 12, 12, 2), gold, 1, 1).part(oval(16, 20, 8, 8, 2), red, 1, 1, false).put(18, 22, "x").outline();
}

// A door in a side wall, seen from above: a beam across the gap.
static Art door_side(bool open) {
    Art a(16, 44);
    if (open) return a.fill(box(4, 1, 8, 34), '1').fill(box(4, 1, 1, 34), '0');
    a.part(box(1, 33, 14, 9), wood, 0, 2).part(box(1, 1, 14, 33), wood).fill(box(8, 2, 1, 31), 'D');
    for (int y : {4, 27}) a.part(box(1, y, 14, 3), gold, 1, 1);
    return a.part(oval(3, 12, 10, 10, 2), gold, 1, 1).part(oval(5, 14, 6, 6, 2), red, 1, 1, false).rim().outline();
}

// Pictures in one add share a name and are told apart by their order: wall_edge has above, below,
// left, right, and door_side has closed before open.
SPRITES {
    const std::vector<Plate> whole = {{0, 0, 16, 16}};
    add("floor", paving(whole, deep), paving({{0, 0, 16, 8}, {0, 8, 16, 8}}, deep), paving({{0, 0, 9, 16}, {9, 0, 7, 16}}, deep),
        paving(whole, deep).put(5, 3, "2/ 2/ 22/   2/   2/    2"), paving({{0, 0, 16, 9}, {0, 9, 7, 7}, {7, 9, 9, 7}}, deep),
        paving(whole, deep).put(9, 9, " 44/4332/ 22"));
    add("wall_top", paving(whole, stone), paving({{0, 0, 9, 16}, {9, 0, 7, 16}}, stone), paving({{0, 0, 16, 9}, {0, 9, 16, 7}}, stone));
    add("wall_face", wall_face(), wall_face().put(4, 9, "1/11/ 1/ 11"), wall_face().put(2, 15, "33333/3333").put(9, 22, "11/1"));
    add("wall_window", window(window_frame()));
    add("window_sky", window(Art(32, 32)));  // drawn once more above the light
    // Where the rock ends: above, below, left and right of a room.
    add("wall_edge", strip(16, 2, "67"), strip(16, 2, "76"), strip(2, 16, "60"), strip(2, 16, "75"));
    add("wall_banner", banner());
    // Lies on the floor below and right of a wall's corner, at half strength.
    add("corner_shadow", Art(16, 16).fill(poly({{0, 0}, {16, 0}, {16, 6}, {6, 6}, {6, 16}, {0, 16}}), '1'));
    add("floor_seal", seal());
    add("door_closed", door(false));
    add("door_open", door(true));
    add("door_side", door_side(false), door_side(true));
}

}  // namespace art
