/*
 * Draws the pets' animation frames pixel by pixel and registers them as sprites. Each draw
 * function takes a Trot and builds one frame from back to front, because whatever is laid down
 * later covers what is under it; the local y carries the bob into the body parts. Pets on four
 * paws hand their unfinished body to on_paws, which adds the feet and the outline, while the
 * others close with rim and outline themselves. add_pet turns one such function into an idle and a
 * run sprite, and the SPRITES block settles which number each pet answers to.
 */
#include "pack/art/kit/parts.h"

namespace art {

// Who comes along: a picture for each pet, by its number, and those that wait in cages.
namespace {

// Shared by the dog's tail, body, head and paws, so a change here recolours them all together.
constexpr Ramp straw = "EFI";

// One moment of a pet's movement. bob is added to rows, so 1 sinks the body and -1 lifts it. legs
// is 0 for standing and 1 to 3 for running, with 2 as the leap; it indexes tables, so it must stay
// in that range. tail is 0 or 1 and also drives small idle changes, such as the tin pig's blink.
struct Trot {
    int bob = 0, legs = 0, tail = 0;
};
// Takes a plain function of one Trot, which is why pets that need a further argument have small
// wrappers.
void add_pet(const std::string& name, Art (*draw)(Trot)) {
    add(name + "_idle", draw({}), draw({.bob = 1, .tail = 1}));
    const Art leap = draw({.bob = -1, .legs = 2, .tail = 1});
    // Four frames from three drawings: the leap comes between the two strides and again after the
    // second, so the run closes on itself.
    add(name + "_run", draw({.legs = 1}), leap, draw({.legs = 3}), leap);
}

// On four feet, which come last: they show where the body leaves room.
Art on_paws(Art a, Trot t, Ramp r) {
    // One row for each value of legs, holding the left columns of the four paws. The first two
    // paws take the ramp's middle tone and the last two its low one.
    const int at[][4] = {{5, 12, 8, 14}, {3, 13, 6, 16}, {7, 11, 9, 12}, {4, 11, 8, 15}};
    a.rim();
    // The rows are fixed, so the paws stay on the ground while the body bobs. Standing they fill
    // rows 17 to 20, in the leap only 17 to 19. drawn is asked afresh for each paw, so a later paw
    // also gives way to an earlier one: in the leap the second covers columns 11 and 12, and the
    // last, at 12 and 13, keeps only 13.
    for (int i = 0; i < 4; ++i) a.fill(box(at[t.legs][i], 17, 2, t.legs == 2 ? 3 : 4) - a.drawn(), i < 2 ? r.mid : r.lo);
    return a.outline();
}

Art cat(Trot t) {
    Art a(22, 23);
    const int y = 3 + t.bob;
    a.part(rows(1, 4 + y, t.tail ? "###/###/ ##/ ##/ ###/  ###/   ##" : " ###/###/##/##/###/ ###/  ###"), "gef", 0, 1);
    a.part(oval(4, 9 + y, 11, 7, 2.6), bone, 1, 1).put(6, 9 + y, " fff/eefe/ ee");
    a.part(rows(10, 2 + y, R"(
        #      ##
        ##    ###
        ##########
        ##########
        ##########
        ##########
        ##########
         ########
          ######)"),
           bone, 1, 1);
    a.put(10, 2 + y, "e/ee/eeee/eee").put(12, 6 + y, "W0  W0/00  00/  xx");
    return on_paws(a.part(box(11, 11 + y, 7, 1), red, 0, 0).put(15, 11 + y, "ih/hg"), t, bone);
}
Art dog(Trot t) {
    Art a(22, 23);
    const int y = 3 + t.bob;
    a.part(rows(1, 7 + y, t.tail ? "##/###/ ###/  ##" : "/ ##/####/  ##"), straw, 0, 1).part(oval(4, 9 + y, 11, 7, 2.6), straw, 1, 1);
    a.part(oval(9, 2 + y, 11, 10, 2.6), straw, 1, 1).part(oval(14, 7 + y, 7, 5, 2.4), bone, 1, 0);
    a.put(13, 5 + y, "W0  W0/00  00").put(19, 7 + y, "00/00").put(17, 11 + y, "bb");
    // The ear is laid after the head because it hangs over its left edge.
    return on_paws(a.part(rows(8, 4 + y, " ###/####/####/####/####/ ##"), wood, 0, 1).part(box(11, 12 + y, 6, 1), cyan, 0, 0), t, straw);
}
Art owl(Trot t) {
    Art a(22, 23);
    // A flying owl is two rows higher. In the leap y is 3 - 1 - 2 = 0, which puts the ear tufts on
    // row 1 and leaves row 0 for the outline.
    const int y = 3 + t.bob - (t.legs ? 2 : 0);
    a.put(8, 16 + y, "hh  hh/h   h");
    const Shape folded = rows(3, 8 + y, " ##/###/####/####/####/ ###/  #");
    const Shape up = rows(1, 3 + y, "#/###/####/#####/ ####/  ###"), down = rows(1, 9 + y, "   ##/  ####/ #####/#####/####");
    // Strides 1 and 3 raise the wings and the leap lowers them, so one run cycle holds two full
    // beats.
    const Shape wing = t.legs == 0 ? folded : t.legs == 2 ? down : up;
    // The 22 is the canvas width, about which the wing is mirrored; it has to change along with
    // the canvas.
    a.part(wing | mirror(wing, 22), "pst", 1, 1);
    a.part(oval(4, 3 + y, 14, 14, 2.3) | rows(4, 1 + y, "#            #/##          ##/###        ###/####      ####"), violet);
    a.part(oval(7, 10 + y, 8, 6, 2), pale, 0, 0).put(8, 12 + y, "6  6  6/  6  6");
    for (int x : {5, 11}) a.part(oval(x, 5 + y, 6, 6, 2), "hiW", 1, 0).put(x + 2, 7 + y, "W0/00");
    return a.put(10, 9 + y, "ee/ee/ d").rim().outline();
}
Art fox(Trot t) {
    // Wider than the other four-footed pets because of the snout: the nose takes columns 22 and
    // 23, and the outline needs 24.
    Art a(25, 23);
    const int y = 3 + t.bob;
    const Shape tail = rows(1, 6 + y + t.tail, "  ####/ ######/########/########/ #######/   #####/     ##");
    // The pale tip does not follow t.tail, so it is cut to the tail's shape; without that it would
    // stick out above the tail in frames where the tail drops a row.
    a.part(tail, ember, 1, 1).fill(tail & rows(1, 6 + y, "  ##/ ###/###/###/###"), 'I').part(oval(5, 9 + y, 11, 7, 2.6), ember, 1, 1);
    a.part(rows(10, 1 + y, R"(
        ##     ##
        ###   ###
        ##########
        ###########
        ###########
        ############
        #############
        #############
         ###########
          #######)"),
           ember, 1, 1)
        .part(rows(12, 7 + y, "   #####/ #########/##########/ ######"), bone, 0, 0, false);
    a.put(11, 2 + y, "0      0").put(13, 5 + y, "W0   W0/00   00").put(22, 7 + y, "00");
    return on_paws(a, t, wood);
}
Art rover(Trot t) {
    Art a(22, 23);
    const int y = 3 + t.bob;
    // The wheel ignores y and stays on the ground while the body bobs. The mark on it shows the
    // turning: column 12, row 18 at rest, row 15 on strides 1 and 3, and column 8, row 18 in the
    // leap.
    a.part(oval(6, 13, 10, 8, 2), steel).fill(oval(9, 16, 4, 3, 2), '1').put(t.legs == 2 ? 8 : 12, t.legs % 2 ? 15 : 18, "1");
    a.part(box(10 - t.tail, y, 2, 2), ember, 0, 0).put(11, 2 + y, "B/B").part(oval(2, 3 + y, 17, 11, 3), cyan);
    a.fill(oval(7, 5 + y, 10, 6, 3), '0').put(9, 6 + y, t.tail ? "oo  oo/oo  oo// o  o/  oo" : "oo  oo/oo  oo///  oo");
    return a.part(box(1, 7 + y, 3, 4), gold, 1, 1).rim().outline();
}
Art glowlamp(Trot t) {
    Art a(20, 26);
    const int y = 2 + t.bob;
    boots(a, 5, 21, t.legs ? step[t.legs] : Feet{}, wood, 5);
    a.part(oval(7, y, 6, 6, 2) - oval(8, 2 + y, 4, 3, 2), gold, 1, 1);
    // With tail at 1 the outer glow loses a row at the top while the bright core on the next line
    // gains one. Top and height change against each other, so both keep their lower edge and only
    // flicker above it.
    a.flat(slide(poly({{4, 7}, {16, 7}, {15, 18}, {5, 18}}), 0, y), gold).fill(oval(5, 8 + y + t.tail, 10, 10 - t.tail, 2), 'i');
    a.fill(oval(7, 10 + y - t.tail, 6, 7 + t.tail, 2), 'W').put(7, 11 + y, "00  00/00  00").put(9, 14 + y, "00");
    return a.part(slide(poly({{10, 3}, {18, 8}, {2, 8}}), 0, y), steel, 1, 1).part(box(4, 17 + y, 12, 2), steel, 1, 1).rim().outline();
}

Art pig(Trot t) {
    Art a(22, 23);
    const int y = 4 + t.bob;
    a.put(2, 9 + y, t.tail ? " v/v /vv" : "vv/ v/vv").part(oval(3, 7 + y, 14, 9, 2.5), "wxI", 1, 1);
    a.part(oval(8, 3 + y, 12, 10, 2.5), "wxI", 1, 1).put(9, 1 + y, "ww     ww/www   www/vww   wwv");
    a.part(oval(14, 8 + y, 7, 4, 2.6), pink, 1, 0).put(16, 9 + y, "a a");
    return on_paws(a.put(11, 6 + y, "W0   W0/00   00"), t, pink);
}
Art slime(Trot t) {
    Art a(20, 20);
    // The slime changes shape instead of using the bob as a shift. A flat of 2 makes it 18 wide
    // and 12 high, -3 makes it 13 wide and 17 high. The oval's top and height always add up to 19,
    // so it keeps to the ground, and halving with 2. keeps it centred for the odd -3.
    const int flat = t.bob > 0 || t.legs == 1 ? 2 : t.legs == 2 ? -3 : 0;
    a.ball(oval(2 - flat / 2., 5 + flat, 16 + flat, 14 - flat, 2.5), green, 2, 2).fill(box(0, 18, 20, 2) & a.drawn(), 'k');
    return a.put(7, 10 + flat, "W0  W0/00  00").put(9, 13 + flat, "00").rim().outline();
}
Art panda(Trot t) {
    Art a(22, 23);
    const int y = 3 + t.bob;
    a.part(oval(3, 8 + y, 13, 9, 2.5), bone, 1, 1).fill(box(9, 9 + y, 4, 8) & a.drawn(), '2');
    a.part(oval(8, 1 + y, 5, 5, 2) | oval(16, 1 + y, 5, 5, 2), dark, 1, 0).part(oval(8, 2 + y, 13, 11, 2.5), bone, 1, 1);
    a.fill(oval(10, 5 + y, 4, 5, 2) | oval(16, 5 + y, 4, 5, 2), '2').put(11, 6 + y, "W     W").put(14, 10 + y, "00");
    return on_paws(a, t, dark);
}
Art rabbit(Trot t) {
    Art a(22, 26);
    // Laid-back ears move two columns left and two rows down; the pink inside them uses the same
    // offset and must go on doing so.
    const int y = 6 + t.bob, ear = t.tail || t.legs == 2 ? 2 : 0;
    a.part(oval(1, 10 + y, 5, 5, 2), "IWW", 1, 0).part(oval(4, 8 + y, 11, 8, 2.5), "78W", 1, 1);
    a.part(oval(10 - ear, y - 2 + ear, 4, 9, 2.4) | oval(15 - ear, y - 2 + ear, 4, 9, 2.4), "78W", 1, 1);
    a.fill(box(11 - ear, y + ear, 1, 5) | box(16 - ear, y + ear, 1, 5), 'x').part(oval(9, 3 + y, 12, 10, 2.5), "78W", 1, 1);
    a.put(12, 6 + y, "b0   b0/00   00").put(16, 9 + y, "x");
    // on_paws works at fixed rows, but this body sits three rows lower to make room for the ears.
    // So it is lifted, given its paws, and put back. The ears never start above row 4, which
    // leaves room for the lift.
    return on_paws(a.move(0, -3), t, "678").move(0, 3);
}
Art tin_pig(Trot t) {
    Art a(22, 23);
    const int y = 4 + t.bob;
    a.part(box(3, 7 + y, 13, 9), steel, 1, 1).fill(box(5, 7 + y, 1, 9) | box(8, 7 + y, 1, 9), 'A').part(box(1, 9 + y, 3, 2), gold, 0, 0);
    a.part(oval(10, 3 + y, 10, 10, 3), steel, 1, 1).part(box(15, 8 + y, 5, 4), ember, 1, 1).put(16, 9 + y, "0 0");
    a.part(poly({{11, y}, {14, 3 + y}, {10, 5 + y}}), gold, 1, 0).put(12, 6 + y, t.tail ? "oo  oo" : "oo  oo/oo  oo");
    return on_paws(a, t, steel);
}
// Water that forgot to fall.
Art tap(Trot t) {
    Art a(20, 26);
    const int y = 3 + t.bob;
    boots(a, 5, 21, t.legs ? step[t.legs] : Feet{}, steel, 5);
    a.part(box(8, 2 + y, 4, 4), steel, 1, 1).part(box(4, y, 12, 3), red, 1, 1).ball(oval(3, 5 + y, 14, 14, 2.4), steel, 1.5, 2);
    a.put(7, 9 + y, "00  00/00  00").part(box(15, 11 + y, 4, 4), steel, 1, 1);
    return a.put(16, 16 + y - t.tail, "oo/nn").rim().outline();
}
Art bean(Trot t) {
    Art a(18, 24);
    const int y = 3 + t.bob;
    boots(a, 4, 19, t.legs ? step[t.legs] : Feet{}, wood, 5);
    // The sprout's four rows end just above the ball, which starts at row 2 + y; only its column
    // follows the tail.
    a.put(8 + t.tail, y - 2, " l l/ lll/  k/  k").ball(oval(3, 2 + y, 12, 16, 2.4), green, 1.6, 1.6);
    return a.put(7, 8 + y, "W0  W0/00  00").put(9, 12 + y, "00").put(6, 11 + y, "x      x").rim().outline();
}
Art bird(Trot t) {
    Art a(22, 23);
    const int y = 4 + t.bob - (t.legs ? 2 : 0);
    a.put(9, 16 + y, "e  e/ee ee").part(poly({{1, 8 + y}, {7, 10 + y}, {6, 14 + y}, {0, 13 + y}}), stone, 1, 1);
    a.part(oval(4, 7 + y, 13, 10, 2.4), "567", 1, 1).part(oval(11, y, 9, 11, 2.4), "567", 1, 1).fill(box(12, 8 + y, 7, 2) & a.drawn(), 'k');
    // Added to the rows of the wing tips, so a positive value lowers them: 3 in the leap, while -5
    // on the other strides brings them up level with the shoulder.
    const int up = t.legs == 2 ? 3 : t.legs ? -5 : 0;
    a.part(poly({{5, 9 + y}, {14, 9 + y}, {10, 14 + y + up}, {4, 13 + y + up}}), "456", 1, 1);
    return a.put(15, 3 + y, "W0/00").put(20, 5 + y, "hh/h").rim().outline();
}
Art seal(Trot t, Ramp coat) {
    Art a(24, 20);
    // This slide is a number and hides the kit's function of that name for the rest of the body.
    const int y = 2 + t.bob, slide = t.legs % 2;
    a.part(poly({{1, 11 + y - slide}, {5, 13 + y}, {5, 16 + y}, {0, 16 + y}}), coat, 1, 1).part(oval(3, 8 + y, 17, 9, 2.4), coat, 1, 1);
    a.part(oval(11, 1 + y, 12, 12, 2.4), coat, 1, 1)
        .part(poly({{12 + slide, 13 + y}, {16 + slide, 17 + y}, {10 + slide, 17 + y}}), coat, 0, 1);
    return a.put(14, 5 + y, "W0   W0/00   00").put(17, 8 + y, "00").put(14, 9 + y, "0     0").rim().outline();
}
Art white_seal(Trot t) { return seal(t, "78W"); }
Art blue_seal(Trot t) { return seal(t, blue); }
Art rosy_seal(Trot t) { return seal(t, "xIW"); }
Art golden_seal(Trot t) { return seal(t, gold); }
// Nobody has found out where it comes from.
Art bug(Trot t) {
    Art a(22, 20);
    const int y = 3 + t.bob, walk = t.legs % 2;
    for (int x : {4, 9, 14}) a.put(x + walk, 13 + y, "0/ 0/  0");
    // The torn frames in SPRITES recolour violet, so the body has to stay on that ramp for them to
    // differ.
    a.ball(oval(2, 4 + y, 14, 11, 2.3), violet, 1.6, 1.6)
        .fill(box(9, 5 + y, 1, 9), 's')
        .put(5, 7 + y, "vv   vv/vv   vv")
        .part(oval(12, 5 + y, 8, 9, 2.3), dark, 1, 1);
    return a.put(16, 2 + y, " o o/ o o").put(14, 8 + y, "ll ll/ll ll").rim().outline();
}
// As on a screen that has lost its hold: every few rows slip aside.
Art torn(const Art& whole, int beat) {
    Art a(whole.w, whole.h);
    // Each band of three rows reads its pixels 2 columns to the left, in place, or 2 to the right,
    // and beat moves that pattern on by one band. The picture is therefore asked for columns from
    // -2 to w + 1.
    for (int y = 0; y < a.h; ++y)
        for (int x = 0; x < a.w; ++x) a.put(x, y, std::string(1, whole.at(x + ((y / 3 + beat) % 3 - 1) * 2, y)));
    return a;
}
Art bat(Trot t) {
    Art a(26, 22);
    // 4 drops the wing tips and -1 lifts them. The lower corners take beat / 2 in whole numbers,
    // so they drop by 2 but do not lift at all, since -1 / 2 is 0.
    const int y = 3 + t.bob, beat = t.legs == 2 || t.tail ? 4 : -1;
    const Shape wing =
        poly({{10, 8. + y}, {1, 4. + y + beat}, {3, 9. + y + beat}, {1, 13. + y + beat / 2}, {6, 12. + y + beat / 2}, {10, 14. + y}});
    a.part(wing | mirror(wing, 26), "stu", 1, 1);
    a.part(poly({{8, y}, {12, 5 + y}, {8, 8 + y}}) | poly({{18, y}, {14, 5 + y}, {18, 8 + y}}) | oval(7, 3 + y, 12, 12, 2.3), "123", 1, 1);
    return a.put(9, 8 + y, "ih   hi/hh   hh").put(11, 12 + y, "W  W").rim().outline('0');
}

// A pet's number is its place in the first list, so new ones go at the end: anything inserted
// earlier renames all that follow. The names below count on this, with the tap at 8, white_seal at
// 12 and the bug at 13. The pressed tap is painted over after its outline: a bob of 2 puts the
// eyes on row 14, where the new pixels cover their upper half, and a second drop goes on row 23,
// below the first on 20.
SPRITES {
    int number = 0;
    for (auto pet : {cat, dog, pig, slime, rover, panda, rabbit, tin_pig, tap, bean, bird, owl, white_seal, bug, bat})
        add_pet("pet_" + std::to_string(number++), pet);
    number = 1;
    for (auto pet : {blue_seal, rosy_seal, golden_seal}) add_pet("pet_12_" + std::to_string(number++), pet);
    add("pet_8_pressed", tap({.bob = 2, .tail = 1}).put(7, 14, "BB  BB").put(16, 23, "oo/nn"));
    add("pet_13_err", torn(bug({}), 0), torn(bug({}).recolour(violet, green), 1), torn(bug({}).recolour(violet, red), 2));
    add_pet("fox", fox);
    add_pet("glowlamp", glowlamp);
}

}  // namespace

}  // namespace art
