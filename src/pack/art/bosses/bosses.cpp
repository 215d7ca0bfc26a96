/*
 * Draws the toad boss, alive in all its frames by one function and dead by another, and registers
 * the sprites. The living toad is built from back to front out of three numbers, squash, gape and
 * hop, so a new frame needs only new numbers.
 */
#include "pack/art/kit/parts.h"

namespace art {

static void crown(Art& a, int x, int y, int flicker) {
    a.part(rows(x, y, "############/############/ ##########"), gold, 1, 1);
    // The middle candle stands one higher. Neighbours show opposite flames, and an odd step in
    // flicker swaps them all.
    for (int k = 0; k < 3; ++k) a.put(x + k * 5, y - 5 - (k == 1), (flicker + k) % 2 ? " e/ii/Wi/II/IG/IG" : "ei/iW/WW/II/IG/IG");
}

// A toad that swallowed the lamps; they still burn inside.
static Art lampeater(int squash, int gape = 0, int hop = 0, bool hurt = false) {
    Art a(48, 48);
    // Squash lowers the top and shortens the body equally, so its bottom stays at 45 - hop. At
    // squash 3 it spans 1 to 47 of 48 columns, and at hop 4 the candles reach row 1, which just
    // leaves room for the outline.
    int y = 15 + squash - hop, foot = 43 - hop;
    for (int x : {2, 35}) a.part(oval(x, foot - 10, 11, 11, 2.4), green);
    a.ball(oval(4 - squash, y, 40 + squash * 2, 30 - squash, 2.5), green, 0, 1);
    for (int x : {7, 28}) {
        bool left = x == 7;
        Shape bulge = oval(x, y - 9, 13, 14), eye = oval(x + 2, y - 7, 9, 10, 2.2);
        a.part(bulge, green);
        if (hurt) {
            a.put(x + 2, y - 5, left ? "000/  000/    000/  000/000" : "      000/    000/  000/    000/      000");
        } else {
            // Both lids hang lower towards the middle, which makes the scowl.
            Shape lid = bulge & poly({{x, y - 9}, {x + 13, y - 9}, {x + 13, y - (left ? 1 : 6)}, {x, y - (left ? 6 : 1)}});
            a.part(eye, gold, 2, 1).fill(eye & box(x + (left ? 5 : 4), y - 7, 2, 11), '0');
            // The lid moved down by one, less the lid itself, leaves one dark line under it.
            a.part(lid, green, 0, 0).fill((slide(lid, 0, 1) & eye) - lid, '0');
        }
        a.put(x + 2, y - 8, " llll/ll");
    }
    a.put(9, y + 5, " llll/lll/ll/l").put(37, y + 5, "ll/l");

    Shape mouth = oval(8, y + 7 - gape, 32, 15 + gape * 2, 2.6);
    a.flat(mouth, "a00").fill((slide(mouth, 0, 1) & box(12, 0, 24, 48)) - mouth, 'l');
    // Five ever narrower glows, all centred on column 24 and clipped to the mouth.
    for (int k = 0; char c : std::string("dehiW")) {
        a.fill(mouth & oval(10 + k * 3, y + 10 + k * 1.6 - gape, 28 - k * 6, 12 + gape * 2 - k * 1.8, 2.2), c);
        ++k;
    }
    // The upper teeth rise with gape and the lower ones sink, as the mouth grows both ways.
    for (int x : {11, 17}) a.put(x, y + 7 - gape, " GIIIW/  IIW/  IIG/   I");
    for (int x : {26, 32}) a.put(x, y + 7 - gape, "GIIIW/ IIW/ IIG/  I");
    for (int x : {14, 21, 28}) a.put(x, y + 19 + gape, "  W/ IIW/ IIG/IIIGG");
    for (int x : {7, 31}) a.part(oval(x, foot - 3, 10, 6, 2.4), green, 0, 1).put(x + 2, foot - 2, "ll").put(x + 1, foot + 2, "I  I  I");
    // Gape also sets the flicker, so idle frames with gapes 0 and 1 swap the flames.
    crown(a, 18, y - 4, gape);
    return a.rim().outline();
}

// The lamps are out.
static Art lampeater_dead() {
    Art a(58, 32);
    for (int x : {1, 38}) a.part(oval(x, 22, 14, 9, 2.4), green);
    a.ball(oval(4, 10, 46, 21, 2.5), green, 0, 1);
    for (int x : {10, 31}) a.part(oval(x, 3, 13, 13), green).put(x + 3, 7, "0   0/ 0 0/  0/ 0 0/0   0").put(x + 2, 4, " llll/ll");
    a.put(9, 14, " lll/ll/l").fill(box(13, 21, 29, 2) | box(11, 20, 2, 2) | box(42, 20, 2, 2), '0');
    for (int x : {16, 23, 33}) a.put(x, 22, "IIW/ IG");
    a.put(27, 22, "abbba/abcba/ bbb");
    // The crown lies beside the body, without candles, hence the wider canvas.
    a.part(rows(45, 23, "  ##  ##  ##/ ##########/############/############/ ##########"), gold, 1, 1);
    return a.rim().outline();
}

SPRITES {
    add("lampeater_idle", lampeater(0), lampeater(1, 1));
    add("lampeater_run", lampeater(2), lampeater(0, 0, 2), lampeater(0, 1, 4), lampeater(0, 0, 2));
    add("lampeater_attack_1", lampeater(0, 4));
    add("lampeater_attack_2", lampeater(3, 2));
    add("lampeater_angry", lampeater(0, 2).recolour(green, red), lampeater(1, 3).recolour(green, red));
    add("lampeater_hurt", lampeater(2, 1, 0, true));
    add("lampeater_dead", lampeater_dead());
}

}  // namespace art
