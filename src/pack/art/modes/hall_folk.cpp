// Who helps in the other ways to play: the four of the defence's hall, the boss rush's engineer, and its tombstone.
#include "pack/art/places/places.h"

namespace art {

// Each is drawn twice: `y` is 1 while it breathes out.
static Art body(Ramp coat, int y, int wide = 16) {
    // The sheet is 38 wide and its middle is 19, which the coat and boots are placed from. Callers
    // draw the rest over this and close with rim and outline.
    Art a(38, 40);
    boots(a, 19 - wide / 2, 36, {0, 0, 0, 0}, wood, wide - 4);
    // The top sinks by y and the height shrinks by y, so the hem stays at row 37 and the feet do
    // not seem to lift.
    return a.part(oval(19 - wide / 2, 24 + y, wide, 13 - y, 2.8), coat, 1, 2);
}

// A tortoise, who has taught more heroes than she cares to count.
static Art tutor(int y) {
    Art a = body(gold, y, 14);
    a.ball(oval(3, 18 + y, 16, 18, 2.2), wood).put(6, 23 + y, " DDDD/D    D/D    DDD/ DDDD/D    D/D    DDD/ DDDD");
    // The book, the stick and the hand leave out y, so they keep still while the shell, head and
    // cap sink with the breath.
    a.put(19, 29, "gggggg//gggggg").part(line({{28, 30}, {35, 14}}), bone, 0, 0).part(oval(26, 27, 5, 5, 2), green, 1, 1);
    a.part(oval(13, 13 + y, 16, 13, 2.6), green, 1, 2).put(17, 17 + y, " hhh  hhh/hW0WhhW0Wh/hW0Wh W0Wh/ hhh  hhh//   jjjj");
    a.part(box(15, 11 + y, 12, 4), dark, 1, 0).part(poly({{21, 6 + y}, {33, 10 + y}, {21, 13 + y}, {9, 10 + y}}), blue, 1, 1);
    return a.put(10, 10 + y, "i/i/i/hh/hh").rim().outline();
}

// A mole, with goggles that are no use to him.
static Art turret_master(int y) {
    Art a = body(blue, y, 18);
    // The box taken out of the spanner's head reaches past its top, which leaves the jaw open
    // upwards.
    a.put(14, 27 + y, "i       i/ ppppppp/ p hhh p")
        .part(box(30, 16, 3, 18), steel, 1, 1)
        .part(oval(27, 9, 9, 10, 2) - box(30, 8, 3, 6), steel, 1, 1);
    // The hand comes after the spanner, so it closes over the handle.
    a.part(oval(27, 26, 7, 6, 2), skin, 1, 1).part(oval(6, 27, 6, 6, 2), skin, 1, 1);
    a.part(oval(10, 12 + y, 18, 15, 2.5), "245", 1, 2).part(oval(21, 21 + y, 8, 4, 2), pink, 1, 1).put(21, 25 + y, "WW");
    for (int x : {13, 20}) a.part(oval(x, 15 + y, 7, 7, 2), gold, 1, 1).put(x + 2, 17 + y, "Won/onn/nnm");
    // The cut across the cap moves with y just as its oval does, so the crown keeps its height and
    // the brim stays joined to it.
    return a.part((oval(10, 8 + y, 18, 12, 2.3) & box(0, 0, 38, 14 + y)) | box(8, 13 + y, 22, 2), ember, 1, 1)
        .put(21, 10 + y, "iW/iW")
        .rim()
        .outline();
}

// A badger with a whetstone's patience.
static Art weapon_master(int y) {
    Art a = body(stone, y, 20);
    // The apron gets shorter by as much as it sinks, so its foot stays at row 37; the belt does
    // not move.
    a.part(box(13, 27 + y, 12, 10 - y), red, 1, 1).part(box(10, 31, 18, 1), gold, 0, 0);
    a.part(poly({{32, 4}, {35, 8}, {34, 26}, {31, 26}, {30, 8}}), steel, 1, 1)
        .part(box(28, 25, 9, 2), gold, 1, 0)
        .part(oval(29, 27, 6, 6, 2), deep, 1, 1);
    for (int x : {10, 22}) a.part(oval(x, 9 + y, 6, 6, 2), deep, 1, 1);
    // Kept as a shape of its own, because the stripes and the headband are cut to it and would
    // otherwise spill past the cheeks.
    const Shape head = oval(10, 11 + y, 19, 16, 2.4);
    a.part(head, "8CW", 1, 2)
        .fill(head & (box(14, 0, 4, 23 + y) | box(22, 0, 4, 23 + y)), '2')
        .put(15, 18 + y, "W0      W0/00      00///    000/     0");
    return a.part(head & box(0, 13 + y, 38, 2), red, 0, 0).put(7, 14 + y, " bbb/bb a/b").rim().outline();
}

// A moth in a robe, who never knows what will come.
static Art summoner(int y) {
    // The robe reaches down to row 39, so there are no boots, and this figure starts from a bare
    // sheet and not from body.
    Art a(38, 40);
    // The upper wings move with the breath and the lower ones stay. The eyespots are put by hand
    // at 6 and 28, which mirror each other in a sheet 38 wide.
    both(a, oval(2, 14 + y, 14, 14, 2) | oval(5, 25, 10, 10, 2), pink, 1, 2).put(6, 19 + y, " ii/i00i/ ii").put(28, 19 + y, " ii/i00i/ ii");
    a.part(poly({{14, 22}, {24, 22}, {28, 39}, {10, 39}}), violet, 1, 2).part(box(10, 37, 18, 2), gold, 0, 0);
    both(a, line({{15, 11 + y}, {11, 4 + y}}, 2) | oval(7, 2 + y, 6, 4, 2), gold, 1, 0);
    a.part(oval(11, 9 + y, 16, 16, 2.1), violet, 1, 2).fill(oval(14, 14 + y, 11, 9, 2.3), '0').put(16, 17 + y, "oo   oo/Wo   Wo");
    // The orb goes against the breath: it rises a pixel when the body sinks, so it seems to float
    // between hands that keep still.
    return a.ball(oval(15, 26 - y, 9, 9, 2), "noW").put(13, 31, "I           I").rim().outline();
}

// A beaver who builds the boss rush, as soon as somebody pays for it.
static Art engineer(int y) {
    Art a = body(ember, y, 16);
    // The tail overlaps the coat, since body has already drawn that, and the belt then goes over
    // both.
    a.part(oval(2, 24, 10, 14, 2), "1DE", 1, 1).put(4, 28, "D D D/ D D/D D D/ D D").put(13, 30, "iiiiiiiiiiii");
    a.part(box(25, 21, 11, 13), blue, 1, 1)
        .put(27, 23, " rrrrr/r     r/r W W r/r WWW r/r     r/rrrrrrr")
        .part(box(24, 32, 13, 3), bone, 1, 1);
    a.part(oval(11, 12 + y, 16, 14, 2.6), wood, 1, 2)
        .part(oval(17, 20 + y, 9, 5, 2), "FHI", 1, 1)
        .put(16, 17 + y, "W0   W0/00   00//    00///    WW/    WW");
    return a.part((oval(11, 7 + y, 16, 14, 2.2) & box(0, 0, 38, 14 + y)) | box(9, 14 + y, 21, 2), gold, 1, 1)
        .put(18, 8 + y, "ii/ii/ii/ii/ii")
        .rim()
        .outline();
}

// Twelve crowns for twelve bosses, and a slate for the time.
static Art tombstone(int frame) {
    Art a(76, 78);
    // The oval is 110 high but cut at row 63, which leaves a round head on nearly straight sides.
    a.part(box(2, 68, 72, 9), stone, 1, 3)
        .part(box(7, 62, 62, 8), stone, 1, 2)
        .part(oval(10, 8, 56, 110, 3) & box(0, 0, 76, 63), pale, 2, 4);
    a.part(oval(27, 12, 22, 22, 2), gold, 1, 1)
        .ball(oval(30, 15, 16, 16, 2), bone, 1, 1)
        .part(box(35, 3, 6, 6) | box(33, 2, 10, 2), gold, 1, 1);
    // The hand makes a quarter turn a frame, clockwise: its tip is at 37, 16 in frame 0 and at 43,
    // 22 in frame 1. The cosine is taken away because rows count downwards.
    a.fill(line({{37, 22}, {37 + 6 * std::sin(frame * pi / 2), 22 - 6 * std::cos(frame * pi / 2)}}), 'b').put(37, 22, "00/00");
    a.part(box(13, 36, 50, 14), gold, 1, 1).fill(box(14, 37, 48, 12), '0');
    // Six crowns to a row, 8 pixels apart, with 5 rows between the lines. Number 7, counted from
    // 0, lands at 24, 57.
    for (int k = 0; k < 12; ++k) a.put(16 + k % 6 * 8, 52 + k / 6 * 5, "h h h/hihih/ggggg");
    // x / 60 is 0 for the left candle and 1 for the right, so the two flames flicker in opposite
    // frames.
    for (int x : {4, 68})
        a.part(box(x, 58, 4, 11), bone, 1, 1).put(x, 53, (frame + x / 60) % 2 ? "  e/ ei/eiWi/ iW/  0" : " e/ ie/iWie/ Wi/ 0");
    return a.fill(line({{57, 16}, {53, 22}, {56, 26}, {54, 31}}), '5')
        .part(oval(12, 20, 9, 6, 2) | oval(10, 24, 6, 8, 2), green, 1, 1)
        .rim()
        .outline();
}

// The two calls pass 0 and 1 as the breath y, not as a frame count. The name is made a std::string
// first, since two plain character pointers cannot be added. The tombstone has four frames and so
// stays out of the table.
SPRITES {
    for (auto [name, draw] : {std::pair{"hall_tutor", &tutor},
                              {"hall_turret_master", &turret_master},
                              {"hall_weapon_master", &weapon_master},
                              {"hall_summoner", &summoner},
                              {"rush_engineer", &engineer}})
        add(std::string(name) + "_idle", draw(0), draw(1));
    add("rush_tombstone", tombstone(0), tombstone(1), tombstone(2), tombstone(3));
}

}  // namespace art
