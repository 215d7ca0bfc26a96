/*
 * Draws three foes for any Pose they are asked for and registers them as creatures. Each function
 * picks its main ramp through p.coat, takes a base row from the bob, and builds up from the back
 * to the face, so that later parts hide the joints of earlier ones. finish comes last and is told
 * where the crown belongs, a spot that has to follow the head or fingertips. add_creature receives
 * the function itself along with the way that foe falls.
 */
#include "pack/art/foes/creature.h"

namespace art {

using namespace creature;

// Thrown down once, and never picked up.
static Art gauntlet(Pose p) {
    Art a(34, 41);
    const Ramp plate = p.coat(tin, red);
    const int y = 15 + p.bob;
    a.part(poly({{11, y + 14}, {23, y + 14}, {27 + p.swing(), y + 24}, {7 + p.swing(), y + 24}}), plate, 1, 2)
        .part(box(10, y + 14, 14, 3), gold, 1, 1);
    for (int k = 0; k < 4; ++k) {
        // The middle fingers are three rows longer than the outer ones, and the one whose turn it
        // is by beat dips a row, as if drumming. A strike pulls all four in to 3, which makes a
        // fist; the crown's row below allows for that.
        const int tall = p.strikes() ? 3 : (k == 1 || k == 2 ? 11 : 8) - (k == p.beat && p.bob < 1 ? 1 : 0);
        a.part(oval(6 + k * 5, y - tall, 5, tall + 5, 3), plate, 1, 1).fill(box(7 + k * 5, y - tall / 2, 3, 1), plate.lo);
    }
    a.part(line({{24, y + 9}, {29, y + (p.strikes() ? 6 : 2)}}, 4), plate, 1, 1)
        .part(oval(6, y, 21, 16, 3.2), plate, 1, 2)
        .put(8, y + 1, "h    h    h    h");
    mouth(eyes(a, 11, y + 4, 3, p), 13, y + 10, 7, p);
    return finish(a, p, crown, 16, y - (p.strikes() ? 3 : 10));
}

// It came down at last, and brought all its candles.
static Art chandelier(Pose p) {
    Art a(48, 42);
    const Ramp brass = p.coat(gold, cyan);
    const int y = 18 + p.bob;
    // The top link takes the full swing, the next one half and the last none, so the chain sways
    // but stays joined to the body.
    for (int link = 0; link < 3; ++link) a.part(ring(22 + p.swing() * (2 - link) / 2, y - 14 + link * 4, 4, 6), tin, 0, 0);
    for (auto [x, top] : {std::pair{4, 2}, {12, -2}}) {
        both(a, line({{20, y + 11}, {x + 3, y + 13 + top}, {x, y + 9 + top}, {x, y + 6 + top}}, 2) | box(x - 2, y + 5 + top, 6, 2), brass,
             1, 1);
        both(a, box(x - 1, y - 1 + top, 4, 6), wax, 1, 1);
        // The flames are set one by one for the left and right candles: columns 5 and 43 on the
        // outer arms, 13 and 35 on the inner. Once it has fallen they are out.
        for (int at : {x + 1, 47 - x})
            if (!p.fallen) flame(a, at, y - 1 + top, p.beat + p.bob + x / 4, p.strikes() ? "hiW" : "ehi");
        both(a, oval(x + 1, y + 15 + top, 3, 5, 1.4), "rCW", 1, 1);
    }
    a.part(oval(21, y + 14, 6, 8, 1.3), "rCW", 1, 1).ball(oval(16, y, 16, 16, 2.1), brass, 1, 1.6);
    mouth(eyes(a, 19, y + 4, 2, p), 21, y + 10, 6, p);
    return finish(a, p, crown, 24, y);
}

// It has eaten its way through the whole shelf of spells, and remembers them in no order.
static Art bookworm(Pose p) {
    Art a(38, 41);
    const Ramp skin = p.coat(green, pink);
    const int y = 6 + p.bob, sway = p.strikes() ? 3 : p.swing() * 2, flap = p.beat % 2 * 2;
    both(a, poly({{19, 36}, {1, 31 - flap}, {1, 35 - flap}, {19, 40}}), p.coat(red, blue), 1, 1);
    both(a, poly({{19, 31}, {12, 26 - flap}, {3, 26 - flap}, {2, 32 - flap}, {19, 37}}), wax, 1, 1)
        .put(5, 29 - flap, "FFFFF                  FFFFF");
    // Segments are laid from the tail up and only the third takes part of the sway, the head all
    // of it, so the worm bends from a base that rests in the book.
    for (auto [x, up] : {std::pair{15, 25}, {12, 21}, {13 + sway / 2, 16}}) a.ball(oval(x, up, 9, 9, 2), skin, 1, 1.4);
    a.ball(oval(12 + sway, y, 17, 14, 2.2), skin, 1, 1.4);
    for (int x : {13, 21}) a.fill(oval(x + sway, y + 2, 8, 8, 2), 'C').fill(ring(x + sway, y + 2, 8, 8), 'h');
    eyes(a, 15 + sway, y + 4, 4, p).put(19 + sway, y + 11, p.strikes() ? "0000/0bb0" : "0000");
    return finish(a, p, crown, 20 + sway, y);
}

SPRITES {
    add_creature("gauntlet", gauntlet, topples);
    add_creature("chandelier", chandelier, belly_up);
    add_creature("bookworm", bookworm, topples);
}

}  // namespace art
