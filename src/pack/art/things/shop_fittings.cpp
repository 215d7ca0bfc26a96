/*
 * Draws shop furniture by laying parts on a small canvas from back to front, so the order of calls
 * within a drawing decides what covers what. Arguments pick the cloth, the goods or the blinking
 * state, and SPRITES at the end calls the functions and registers what they return. They share no
 * changing state, so the drawings do not depend on one another. Most finish with a rim and then an
 * outline; the rug and the bell glass do without both.
 */
#include "pack/art/kit/parts.h"

namespace art {

// What shops are made of: counters, cases, machines, and what stands around them.

static Art counter(Ramp cloth) {
    Art a(32, 19);
    a.part(box(3, 8, 3, 10) | box(26, 8, 3, 10), wood, 1, 1).part(box(2, 6, 28, 8), wood, 0, 2).part(box(1, 1, 30, 7), "EFI", 1, 1);
    // The board ends at row 7, so the dark line on row 8 marks where the cloth folds over its edge
    // and hangs down to a point at row 18.
    a.part(poly({{7, 1}, {25, 1}, {25, 14}, {16, 18}, {7, 14}}), cloth, 1, 1).fill(box(7, 8, 18, 1), cloth.lo);
    return a.put(7, 13, "hh              hh/  hh          hh/    hhh    hhh/       hhhh").put(14, 10, " ii/ihhi/ hh").rim().outline();
}

// A bowl of black stone, and what has run down its foot.
static Art altar() {
    Art a(28, 21);
    a.part(box(5, 16, 18, 4), "125", 1, 1).part(box(9, 8, 10, 9), "125", 1, 2).part(oval(1, 1, 26, 11, 2.4), "246", 1, 2);
    // Both pools are narrower than the bowl, 20 and 16 against 26, so a lip of stone stays visible
    // around them.
    a.fill(oval(4, 2, 20, 5, 2.2), 'a').fill(oval(6, 3, 16, 3, 2.2), 'b').put(8, 3, "ccc").put(6, 7, "b/b/a").put(20, 7, "b/a");
    return a.put(11, 10, "bb bb/bcbbb/bbbbb/ bbb/  b").rim().outline();
}

static Art plinth() {
    Art a(28, 14);
    a.part(box(3, 5, 22, 8), blue, 0, 2).part(box(2, 11, 24, 2), gold, 0, 1).part(oval(1, 1, 26, 7, 3), gold, 1, 1);
    return a.fill(oval(4, 2, 20, 4, 3), 'a').fill(oval(6, 2, 16, 3, 3), 'b').put(11, 8, "IIIIII/IGIGGI").rim().outline();
}
static Art bell_glass() {
    Art a(28, 26);
    // The oval is 44 high but the canvas cuts it at row 26, about where it is widest. That gives a
    // round top with nearly upright sides and no floor.
    const Shape dome = oval(1, 3, 26, 44, 3) & box(0, 0, 28, 26);
    // Only the wall is filled: the inner oval is taken out of the dome, and the middle stays
    // unpainted so that it does not hide what is shown under the glass.
    a.fill(dome - oval(2, 4, 24, 44, 3), 'r').put(5, 8, "  C/ C/C/C/C//C").put(22, 17, "B/B/B");
    return a.part(oval(11, 0, 6, 4, 2), gold, 1, 1);
}

static Art machine(Ramp body, bool arms, int blink) {
    Art a(36, 56);
    a.part(box(4, 52, 6, 3) | box(26, 52, 6, 3), dark, 0, 0).part(oval(1, 2, 34, 30, 3) | box(1, 16, 34, 37), body, 1, 3);
    a.part(oval(7, 1, 22, 10, 2.6), gold, 1, 1).put(16, 3, "000/  0/ 00// 0");
    // The pane and its slanting gleam go on before the goods, which would otherwise be painted
    // over.
    a.fill(box(4, 13, 21, 25), '0').fill(box(5, 14, 19, 23), '2').fill(poly({{5, 14}, {16, 14}, {5, 27}}), '4');
    for (int shelf = 0; shelf < 3; ++shelf) {
        // Shelves start at 15, 23 and 31, and their ledges lie six rows lower. The last ledge, at
        // 37, falls on the bottom edge of the window frame.
        const int y = 15 + shelf * 8;
        a.fill(box(5, y + 6, 19, 1), 'A');
        if (arms)
            a.put(7, y, shelf == 1 ? "/   h/FFFhCCCCCCCCCC/EEEhBBBBBBBBB/   h" : "/ BCCCCnoCCCCCC/ hhBBBnnBBB/ EE h/ EE");
        else
            for (int k = 0; k < 3; ++k) {
                const Ramp drinks[] = {red, cyan, violet};
                // Adding the shelf number shifts the colours by one, so no column repeats a drink.
                // The cap multiplies before it divides, giving 8, 13 and 19 over bottles at 7,
                // 12.5 and 18; k * (11 / 2) would put the last one a pixel off.
                a.ball(oval(7 + k * 5.5, y + 2, 4, 4, 2.2), drinks[(k + shelf) % 3], 1, 1, false).put(8 + k * 11 / 2, y, "FF/88");
            }
    }
    // Lamps 0 and 2 are lit when blink is 0, lamps 1 and 3 when it is 1, so blink has to be one of
    // these two.
    for (int k = 0; k < 4; ++k) a.put(28, 14 + k * 3, k % 2 == blink ? "iWi/iii" : "ggg/ggg");
    a.part(oval(26, 27, 7, 7, 2), gold, 1, 1).put(29, 29, "0/0/0").part(box(2, 39, 32, 2), gold, 0, 1);
    return a.fill(box(7, 43, 22, 7), '0').fill(box(7, 43, 22, 2), body.lo).part(box(5, 49, 26, 3), steel, 1, 1).rim().outline();
}

// A market stall seen from the front: striped roof, shelves, a lantern at each post.
static Art stall(Ramp stripe, int goods) {
    Art a(66, 54);
    a.part(box(5, 14, 56, 37), "1DE", 0, 0);
    const Ramp colours[] = {red, cyan, gold, green, pink, blue, ember};
    for (int shelf = 0; shelf < 2; ++shelf) {
        const int y = 29 + shelf * 11;
        for (int k = 0; k < 7; ++k) {
            // The kinds come round every three places, 0, 2, 1 on the upper shelf when goods is 0,
            // and goods shifts the order from stall to stall. It must not be negative, since it
            // also goes into the index of the colours.
            const int x = 8 + k * 7 + shelf, kind = (k * 2 + shelf + goods) % 3;
            // Steps of 3 through seven colours meet every one before repeating: 0, 3, 6, 2, 5, 1,
            // 4.
            const Ramp r = colours[(k * 3 + shelf * 2 + goods) % 7];
            if (kind == 0) a.ball(oval(x, y - 6, 6, 6, 2.2), r, 1, 1).put(x + 2, y - 8, "FF/88");
            if (kind == 1) a.part(box(x, y - 8, 2, 8), r, 1, 0).part(box(x + 3, y - 6, 3, 6), colours[(k + 4) % 7], 1, 1);
            if (kind == 2) a.part(box(x, y - 5, 6, 5), "EFI", 1, 1).put(x + 2, y - 4, std::string(2, r.mid));
        }
        a.part(box(5, y, 56, 2), wood, 1, 0);
    }
    a.part(box(4, 44, 58, 9), wood, 1, 2).fill(box(18, 46, 1, 6) | box(33, 46, 1, 6) | box(47, 46, 1, 6), 'D');
    a.part(box(3, 12, 3, 41) | box(60, 12, 3, 41), wood, 1, 1);
    for (int k = 0; k < 8; ++k) {
        // Strips are 6.5 wide at the top and 8 at the bottom, so eight of them spread from 7 to 59
        // above to 1 to 65 below, and the roof seems to lean forward. The oval rounds off the
        // lower end.
        const Shape strip =
            poly({{7 + k * 6.5, 2}, {13.5 + k * 6.5, 2}, {9. + k * 8, 13}, {1. + k * 8, 13}}) | oval(1 + k * 8, 9, 8, 9, 2.4);
        a.part(strip, k % 2 ? bone : stripe, 1, 1, false);
    }
    return a.part(box(6, 1, 54, 2), gold, 1, 0).rim().outline();
}

static Art sacks(int kind) {
    Art a(26, 20);
    const auto sack = [&](int x, int y, int w, Ramp filling) {
        // The height shrinks as y grows, so the bottom is at 19 whatever y is: from 4 it is 15
        // high, from 9 it is 10. Sacks of different sizes thus stand on the same floor.
        a.ball(oval(x, y + 3, w, 16 - y, 2.8), "GFI", 1, 2).part(oval(x + 1, y, w - 2, 6, 2.4), "FII", 1, 1);
        a.ball(oval(x + 2, y, w - 4, 4, 2), filling, 1, 1, false).put(x + 3, y + 8, "E E/ E/E E");
    };
    sack(10, 1, 14, kind == 0 ? gold : kind == 1 ? green : violet);
    sack(1, 6, 13, kind == 0 ? red : kind == 1 ? ember : cyan);
    return a.rim().outline();
}

static Art signboard() {
    Art a(22, 24);
    a.part(box(9, 2, 4, 21), wood, 1, 1).part(box(1, 3, 20, 12), "EFI", 1, 1);
    return a.put(4, 6, "DDDD DD DDDDDD//DD DDDDD DDD//DDDDDD DD").put(2, 4, "A").put(19, 4, "A").rim().outline();
}

// It lies on the floor, so it is dull, and has no ink around it.
static Art rug(char ground, char border, char thread) {
    Art a(160, 76);
    a.fill(box(3, 0, 154, 76), border).fill(box(6, 3, 148, 70), ground).fill(box(10, 7, 140, 62) - box(11, 8, 138, 60), thread);
    // The border starts at 3 and ends at 157, which leaves three columns at either end for the
    // fringe, one thread in every third row.
    for (int y = 1; y < 76; y += 3) a.fill(box(0, y, 3, 1) | box(157, y, 3, 1), thread);
    for (int k = 0; k < 11; ++k)
        for (const int y : {11, 58}) a.fill(oval(16 + k * 12, y, 7, 7, 1) - oval(18 + k * 12, y + 2, 3, 3, 1), border);
    for (const int x : {22, 64, 106}) a.fill((oval(x, 22, 32, 32, 1) - oval(x + 3, 25, 26, 26, 1)) | oval(x + 11, 33, 10, 10, 1), border);
    return a.centre();
}

// Jars of what the leech has been paid with.
static Art jar_rack() {
    Art a(46, 42);
    a.part(box(2, 4, 42, 37), "012", 0, 0)
        .part(box(1, 2, 44, 39) - box(4, 5, 38, 33), "1DG", 1, 1)
        .part(poly({{14, 3}, {23, -1}, {32, 3}}), red, 1, 0);
    for (int shelf = 0; shelf < 3; ++shelf) {
        const int y = 15 + shelf * 11;
        for (int k = 0; k < 4; ++k) {
            // The filling is 2 to 6 high in a jar of 8, so none is empty or full to the brim. The
            // top shelf gets 2, 4, 6 and 3, measured up from the board.
            const int x = 6 + k * 9, full = 2 + (k * 2 + shelf * 3) % 5;
            a.part(box(x, y - 8, 7, 8), "56B", 1, 0)
                .part(box(x + 1, y - full, 5, full), red, 1, 0, false)
                .fill(box(x + 1, y - 9, 5, 1), 'F');
        }
        a.part(box(4, y, 38, 2), "1DG", 1, 0);
    }
    return a.rim().outline();
}

static Art stage_curtain() {
    Art a(60, 54);
    a.fill(box(6, 8, 48, 43), '1')
        .part(poly({{30, 22}, {32, 28}, {39, 28}, {34, 32}, {36, 39}, {30, 35}, {24, 39}, {26, 32}, {21, 28}, {28, 28}}), gold, 1, 1);
    // Only the left side is given in numbers; mirror makes the right one, and its 60 must match
    // the width of the canvas.
    const Shape half = poly({{2, 6}, {29, 6}, {22, 22}, {10, 34}, {15, 52}, {2, 52}});
    a.part(half | mirror(half, 60), red, 1, 2);
    for (const int x : {6, 12, 18}) {
        // Folds at 6, 12 and 18 draw together to 6, 8 and 10 at the tie, then hang at 4, 7 and 10.
        // Multiples of 6 keep both integer divisions exact.
        const Shape fold = poly({{x, 10}, {x + 1, 10}, {x / 3 + 4, 33}, {x / 3 + 3, 33}}) | box(x / 2 + 1, 38, 1, 13);
        a.fill(fold | mirror(fold, 60), 'a');
    }
    a.part(box(2, 33, 10, 3) | box(48, 33, 10, 3), gold, 1, 1);
    // The swags are cut off above row 3, and the gold rail, drawn last over rows 1 to 3, hides the
    // cut.
    for (int k = 0; k < 5; ++k) a.part(oval(1 + k * 11.6, 0, 12, 12, 2.2) & box(0, 3, 60, 9), red, 1, 2);
    return a.part(box(1, 1, 58, 3), gold, 1, 1).rim().outline();
}

static Art gem_stand() {
    Art a(24, 16);
    a.part(box(7, 6, 10, 7), pale, 1, 2).part(box(4, 12, 16, 3), pale, 1, 1).part(oval(1, 1, 22, 7, 3), cyan, 1, 1);
    return a.fill(oval(4, 2, 16, 4, 3), 'p').put(10, 8, "oWon/nonm/ nm").rim().outline();
}
static Art small_television(int frame) {
    Art a(16, 17);
    // Only the colour of the screen depends on frame, so the two pictures flicker without anything
    // moving. The screen has to be filled before the picture is put on it.
    a.put(4, 0, "B     B/ B   B/  B B").part(box(1, 4, 14, 12), wood, 1, 1).fill(box(3, 6, 9, 8), frame ? 'n' : 'q');
    return a.put(6, 7, "W/WW/WWW/WWW/WW/W").put(13, 7, "i//i").outline();
}

// Several drawings under one name are the two blinking states for the machines and the television,
// but three different fillings for the sacks. Rugs take their colours as ground, border, thread.
SPRITES {
    add("counter", counter(red));
    add("counter_green", counter(green));
    add("counter_violet", counter(violet));
    add("altar", altar());
    add("plinth", plinth());
    add("bell_glass", bell_glass());
    add("machine_of_arms", machine(ember, true, 0), machine(ember, true, 1));
    add("machine_of_potions", machine(green, false, 0), machine(green, false, 1));
    add("stall_red", stall(red, 0));
    add("stall_green", stall(green, 1));
    add("stall_blue", stall(blue, 2));
    add("sacks", sacks(0), sacks(1), sacks(2));
    add("signboard", signboard());
    add("rug_red", rug('D', 'a', 'g'));
    add("rug_blue", rug('2', 'm', 'A'));
    add("rug_black", rug('1', 'D', 'a'));
    add("rug_violet", rug('D', 'v', 'g'));
    add("rug_green", rug('1', 'j', 'm'));
    add("jar_rack", jar_rack());
    add("stage_curtain", stage_curtain());
    add("gem_stand", gem_stand());
    add("gem_stand_television", small_television(0), small_television(1));
}

}  // namespace art
