// Who waits in side rooms with something to offer, and the officer at home. All breathe in two frames.
#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

// The two frames call draw with 0 and 1. The figures add that number to the rows of whatever
// should sink by a pixel, and parts without it stand still.
void breathing(const std::string& name, Art (*draw)(int)) { add(name + "_idle", draw(0), draw(1)); }

// An owl in uniform, with a roll of warrants.
Art officer(int b) {
    Art a(30, 36);
    // The height shrinks by b while the top drops by b, so the lower edge stays at row 34 and the
    // feet never part from the body. Other figures here use the same pairing.
    a.put(9, 33, "hh h   hh h/hhhh   hhhh").part(oval(6, 20 + b, 17, 14 - b, 2.6), blue, 1, 2);
    // Cutting the belt with what is already drawn keeps it inside the round body, so it has to
    // follow the body.
    a.fill(box(6, 29, 17, 2) & a.drawn(), 'D').put(13, 29, "ii/hh").put(14, 24 + b, "i//i").put(8, 24 + b, "ih/b");
    a.part(box(4, 21 + b, 5, 2) | box(20, 21 + b, 5, 2), gold, 1, 0).part(box(23, 22 + b, 4, 10), bone, 1, 1).put(23, 26 + b, "bbbb");
    a.part(oval(5, 9 + b, 19, 14, 2.6), wood, 1, 2);
    for (int x : {7, 15}) a.fill(oval(x, 13 + b, 7, 7, 2), 'I').put(x + 2, 15 + b, "hhh/h0W/h00");
    a.put(13, 18 + b, "fff/ e/ e").part(poly({{4, 4. + b}, {14, 1. + b}, {25, 4. + b}, {22, 11. + b}, {7, 11. + b}}), blue, 1, 1);
    // The brim covers the seam between cap and head. The rim and the outline come last, when the
    // silhouette is complete.
    return a.fill(box(7, 9 + b, 15, 2), 'b').part(oval(6, 11 + b, 19, 3, 3), soot, 1, 0).put(13, 4 + b, " i/iWi/ h").rim().outline();
}

// A hare under a wide hat, with a lasso.
Art ostler(int b) {
    Art a(34, 40);
    // The left ear only sinks, while the tip of the right one also moves a pixel outwards. Both
    // are drawn before head and hat, which hide their roots.
    for (int x : {11, 18}) a.part(limb({{x + 1., 14. + b}, {x + (x > 14 ? 4. + b : -1.), 3. + b}}, 3, 4.5), bone, 1, 1);
    a.put(10, 4 + b, "x/x/ x/ x").put(21 + b, 4 + b, "x/x/x");
    boots(a, 11, 36, {-1, 0, 1, 0});
    a.part(oval(10, 27 + b, 12, 10 - b, 3), green, 1, 2).fill(box(11, 33, 10, 1), 'D').put(15, 33, "ii");
    a.part(oval(9, 17 + b, 15, 11, 2.5), bone, 1, 1).put(13, 21 + b, "W0   W0/00   00").put(16, 23 + b, "ww/WW").put(11, 24 + b, "x");
    a.part(poly({{10, 27. + b}, {22, 27. + b}, {17, 32. + b}}), red, 1, 1);
    a.part(oval(10, 11 + b, 13, 8, 3), wood, 1, 2).fill(box(10, 15 + b, 13, 1), 'n').part(oval(3, 16 + b, 27, 4, 2), wood, 1, 1);
    // The lasso is one oval less a smaller one. It keeps its place while the hand on it moves with
    // the breath.
    a.part(oval(22, 27, 10, 11, 2) - oval(24, 29, 6, 7, 2), straw, 1, 1).part(oval(21, 28 + b, 4, 4), bone, 1, 1);
    return a.rim().outline();
}

// A walrus who polishes the same glass all night.
Art barkeeper(int b) {
    Art a(34, 38);
    // Both halves of the waistcoat are cut with the same oval as the body, so they follow its
    // curve and leave the white front open. If the body changes, change the second oval too.
    a.part(oval(4, 18, 25, 19, 2.8), white, 1, 2).part((box(4, 22, 8, 15) | box(21, 22, 8, 15)) & oval(4, 18, 25, 19, 2.8), red, 1, 1);
    a.part(oval(7, 5 + b, 19, 17, 2.4), "GEF", 1, 2).put(12, 10 + b, "W0    W0/00    00").put(14, 3 + b, "D  D/ DD");
    a.put(12, 18 + b, "WI     WI/WI     WI/WI     WI/ I      I");
    a.part(oval(9, 13 + b, 8, 6, 2) | oval(16, 13 + b, 8, 6, 2), "GHI", 1, 1).put(15, 13 + b, "000/ 0").put(11, 15 + b, "G G     G G");
    // The glass moves 2 pixels and the hand only 1, so the glass slides in the grip as if it were
    // being rubbed.
    a.put(14, 23, "11 11/11111/11 11").part(box(26, 17 + 2 * b, 5, 7), ice, 1, 1).part(oval(23, 21 + b, 6, 5), white, 1, 1);
    return a.rim().outline();
}

// Every waiter holds the tray in the same place.
Art with_tray(Art a, Ramp arm) {
    // Arm, tray and pivot take no b, so the tray stays level while the waiter breathes. The rim
    // and outline are applied here, and callers should not add them again.
    return a.part(limb({{19, 25}, {26, 22}}, 3), arm, 1, 1).part(oval(20, 19, 13, 3, 3), steel, 1, 1).rim().outline().mark("pivot", 14, 35);
}
Art penguin(int b) {
    Art a(34, 35);
    a.put(8, 32, "fffff  fffff/eeeee  eeeee")
        .part(oval(6, 8 + b, 16, 25 - b, 2.3), "12A", 1, 2)
        .part(oval(10, 19 + b, 10, 13 - b, 2.2), white, 1, 1);
    a.fill(oval(10, 12 + b, 5, 6, 2) | oval(15, 12 + b, 5, 6, 2), 'W').put(12, 14 + b, "0    0/0    0").put(14, 16 + b, "fff/ eee");
    return with_tray(
        a.put(12, 20 + b, "bb bb/bbabb/bb bb").put(14, 25, "1//1").put(11, 5 + b, "i   i/ i i/  i").part(box(4, 22, 4, 8), white, 1, 1),
        "12A");
}
Art sheet_ghost(int b) {
    Art a(34, 35);
    // The hem is a picture of the notches to cut out of the sheet. Only its column depends on b,
    // so the lower edge sways sideways by a pixel.
    const Shape hem = rows(5 + b, 29, "   ##   ##   ##/  ###  ###  ####");
    a.part((oval(5, 7 + b, 18, 20, 2.2) | box(5, 17, 18, 14)) - hem, ghostly, 1, 2).put(11, 14 + b, "00   00/00   00/00   00//  00");
    a.put(12, 21 + b, "tt tt/ttstt/tt tt").part(oval(8, 3 + b, 11, 6, 3), violet, 1, 1).fill(box(6, 8 + b, 15, 1), 's');
    return with_tray(a, ghostly);
}
Art candle_maid(int b) {
    Art a(34, 35);
    boots(a, 10, 31, {-1, 0, 1, 0});
    a.part(poly({{10, 21}, {19, 21}, {23, 32}, {5, 32}}), pink, 1, 2).part(poly({{12, 24}, {18, 24}, {19, 31}, {10, 31}}), white, 1, 1);
    a.part(box(8, 10 + b, 13, 12), bone, 1, 2).put(8, 10 + b, "WWWWWWWWWWWWW/WW WWW  W  WW/ W  W       W");
    a.put(12, 15 + b, "W0  W0/00  00").put(10, 18 + b, "xx  b  xx").put(14, 8 + b, "0/0");
    // The flame is added after with_tray has drawn the outline, so it gets no dark edge of its
    // own.
    return with_tray(a, bone).put(12, 1 + b, b ? "   e/  ei/ eii/eiWie/eiWie/ iWi" : " e/ ie/ iie/eiWie/eiWie/ iWi");
}

// A tortoise who has outlived all his pupils.
Art trainer(int b) {
    Art a(36, 34);
    a.part(oval(9, 29, 6, 4) | oval(17, 29, 6, 4), green, 1, 1).ball(oval(2, 12, 19, 19, 2.2), wood, 1, 2);
    a.put(4, 15, "   D   D/  D DDD/DD   /  D/  D/DD DDD/   D/   D")
        .part(oval(13, 16, 10, 15, 2.4), gold, 1, 1)
        .fill(box(13, 25, 10, 2), '1');
    // The headband is clipped to the pixels drawn so far, so it must come after the head.
    a.part(oval(13, 5 + b, 15, 13, 2.4), green, 1, 1).fill(box(13, 7 + b, 15, 2) & a.drawn(), 'b');
    // The knot follows the head, the middle of the ribbon moves 2 pixels and its end stays put,
    // which makes it flutter.
    a.part(limb({{14, 8. + b}, {9, 6. + 2 * b}, {5, 8}}, 2), red, 0, 0).put(17, 10 + b, "WWW  WWW/ 00  00");
    a.part(poly({{19, 15. + b}, {27, 15. + b}, {23, 24. + b}}), white, 1, 1).part(box(30, 9, 2, 24), straw, 1, 0).put(30, 14, "EE/////EE");
    // The hand comes after the staff so that it closes over it.
    return a.part(oval(26, 20, 6, 4), green, 1, 1).rim().outline();
}

// A moth with eyes that turn, and a candle snuffer for thoughts.
Art forgetter(int b) {
    Art a(40, 44);
    const Shape wing = poly({{18, 24}, {3, 13. + b}, {1, 26}, {7, 31}, {5, 39}, {17, 36}});
    // A mirror width of 38 puts the axis at x 19, the middle of the gown, though the canvas is 40
    // wide. The wing spots at 4 and 28 match across the same axis.
    a.part(wing | mirror(wing, 38), violet, 1, 2);
    for (int x : {4, 28}) a.fill(oval(x, 20, 6, 7, 2), 'x').fill(oval(x + 2, 22, 2, 3, 2), 's');
    a.part(poly({{14, 25}, {24, 25}, {27, 43}, {11, 43}}), blue, 1, 2)
        .put(15, 33, "i     i///   i")
        .part(oval(12, 23 + b, 14, 5), white, 1, 1);
    a.part(oval(11, 12 + b, 16, 13, 2.4), pale, 1, 1);
    // The second pattern swaps the two tones of the first pixel by pixel, so the spirals seem to
    // turn. Edit both strings together.
    for (int x : {13, 20}) a.put(x, 17 + b, b ? "wwwww/WWWWw/WwwWw/Wwwww" : "WWWWW/wwwwW/wWWwW/wWWWW");
    a.part(oval(10, 5 + b, 18, 10, 2.2), gold, 1, 2).put(12, 8 + b, "gg          g/  ggg    ggg").ball(oval(17, 8 + b, 4, 5, 2), cyan);
    a.part(limb({{19, 7. + b}, {22, 2. + b}}, 1.5, 3), white, 0, 0).part(limb({{26, 36}, {35, 10}}, 1.4), gold, 0, 0);
    return a.part(poly({{35, 6}, {39, 14}, {32, 14}}), gold, 1, 1).rim().outline();
}

// A young raccoon with his cap on backwards, flipping a coin.
Art cup_boy(int b) {
    Art a(32, 32);
    // The tail is kept as a shape because the stripes below are cut with it. They follow it when
    // its tip sways.
    const Shape tail = limb({{11, 27}, {5, 25}, {3. + b, 18}}, 5, 4);
    a.part(tail, pale, 1, 1).fill(tail & (box(0, 19, 9, 2) | box(0, 23, 9, 2) | box(7, 24, 2, 8)), '2');
    boots(a, 11, 28, {-1, 0, 1, 0});
    a.part(oval(10, 21, 11, 8, 3), gold, 1, 1).fill(box(10, 24, 11, 1) | box(11, 27, 9, 1), 'd');
    a.part(oval(19, 7 + b, 5, 6), pale, 1, 1).part(oval(8, 10 + b, 16, 12, 2.3), pale, 1, 1).fill(oval(9, 14 + b, 15, 4, 3), '1');
    // In the second frame the eyes lose a row and their pupils, which reads as a blink.
    a.put(12, 15 + b, b ? "WW    WW" : "W0    W0/WW    WW").put(16, 17 + b, "00").put(14, 19 + b, "0    0/ 0WW0");
    a.part(oval(8, 7 + b, 13, 7, 2.3) | box(3, 11 + b, 8, 2), red, 1, 1).part(oval(21, 22, 4, 4), pale, 1, 1);
    // The coin rises from row 15 to row 9 and narrows from 5 pixels to 3. Its column shifts by one
    // to make up for this, so it spins about the same centre at x 27.
    return a.part(oval(25 + b, 15 - 6 * b, 5 - 2 * b, 5, 2), gold, 1, 1).rim().outline();
}

// A mouse with a shawl and a basket of bottles.
Art granny(int b) {
    Art a(34, 32);
    a.part(limb({{9, 29}, {3, 27}, {2. + b, 21}}, 1.4), pink, 0, 0).part(poly({{10, 19}, {20, 19}, {23, 31}, {7, 31}}), violet, 1, 2);
    for (int x : {4, 17}) a.part(oval(x, 3 + b, 9, 9, 2), pale, 1, 1).fill(oval(x + 2, 5 + b, 5, 5, 2), 'x');
    // Head and snout are joined into one shape before shading, so no edge shows between them.
    a.part(oval(8, 8 + b, 14, 12, 2.3) | poly({{18, 12. + b}, {26, 16. + b}, {18, 19. + b}}), white, 1, 1).put(24, 15 + b, "ww/ww");
    a.put(11, 12 + b, " hh  hh/hW0hh0Wh/h00hh00h/ hh  hh")
        .part(poly({{8, 19. + b}, {22, 19. + b}, {15, 26}}), ember, 1, 1)
        .put(14, 21 + b, "i");
    a.put(23, 19, " F   F/ c   o/cbb onn/bbb nnn").part(box(21, 23, 11, 7), straw, 1, 1).put(22, 25, "E E E E E/ E E E E/E E E E E");
    return a.rim().outline();
}

// An empty suit of armour that has done with fighting.
Art veteran(int b) {
    Art a(38, 46);
    // The hem of the cloak spreads by a pixel on both sides as the armour sinks.
    a.part(poly({{8, 22}, {26, 22}, {29. + b, 43}, {3. - b, 43}}), red, 0, 2).part(box(11, 36, 5, 9) | box(18, 36, 5, 9), steel, 1, 2);
    a.ball(oval(9, 22 + b, 16, 16, 2.6), steel, 1, 2).fill(box(10, 34, 14, 2), 'D').put(16, 34, "ii/hh").put(12, 27 + b, "ih bb/hh ii");
    a.part(oval(4, 21 + b, 8, 7) | oval(22, 21 + b, 8, 7), gold, 1, 1)
        .part(limb({{17, 8. + b}, {13, 3. + b}, {6, 6. + 2 * b}}, 3, 5), pink, 1, 1);
    // The helmet follows the plume and covers its root. The dark slot then goes over the helmet,
    // and the two lights inside it over the slot.
    a.ball(oval(10, 7 + b, 15, 15, 3), steel, 1, 2)
        .fill(box(12, 13 + b, 13, 3), '0')
        .put(15, 14 + b, "oo   oo")
        .put(15, 18 + b, "A A A A/A A A A");
    a.part(poly({{30, 28}, {34, 28}, {34, 41}, {32, 45}, {30, 41}}), steel, 1, 1).part(box(27, 26, 10, 2) | box(31, 20, 2, 6), gold, 1, 0);
    // The gauntlet goes over the grip of the sword. Neither takes b, so the sword rests while the
    // armour moves.
    return a.part(oval(28, 21, 5, 4), slate, 1, 1).rim().outline();
}

// Tall, pale and polite; his scales weigh a heart.
Art dealer(int b) {
    Art a(40, 50);
    a.part(poly({{5, 14. + b}, {16, 24}, {27, 14. + b}, {24, 27}, {8, 27}}), red, 1, 1);
    a.part(poly({{10, 25}, {22, 25}, {27, 49}, {22, 47}, {17, 49}, {11, 47}, {4, 49}}), soot, 1, 2)
        .part(poly({{14, 26}, {19, 26}, {17, 42}}), red, 0, 1);
    a.part(oval(10, 13 + b, 13, 13, 2.1), white, 1, 1).put(12, 17 + b, "00    00/ bc  bc//0      0/ 0W00W0");
    a.part(box(11, 2 + b, 11, 11), soot, 1, 2).fill(box(11, 10 + b, 11, 2), 'b').part(oval(7, 12 + b, 19, 3, 3), soot, 1, 0);
    a.part(limb({{22, 30}, {30, 24}}, 3), soot, 1, 0)
        .part(oval(29, 21, 4, 4), white, 1, 1)
        .fill(box(31, 25, 1, 3) | box(25, 28, 13, 1), 'h');
    // The pans move against each other: level at row 29 in the first frame, then at 30 and 28. The
    // beam above them stays still.
    a.put(23, 29 + b, "  h/  h/ h h/hhhhh/ ggg").put(34, 29 - b, "  h/cb bb/bbbba/ bba/hhahh/ ggg");
    return a.rim().outline();
}

// A mole under a pack of springs and cogs.
Art tinker(int b) {
    Art a(36, 36);
    a.part(oval(3, 3 + b, 9, 9, 1.4) | oval(4, 4 + b, 7, 7, 5), gold, 1, 1).put(6, 6 + b, "DD/DD").put(13, 2 + b, "B B/BBB/ B/ B/ B/ A/ A");
    a.part(box(2, 10 + b, 13, 18), wood, 1, 2).part(box(2, 10 + b, 13, 5), green, 1, 1).put(5, 15 + b, "i//DDDDD/D   D/DDDDD");
    boots(a, 13, 32, {-1, 0, 1, 0});
    a.part(oval(11, 22, 14, 11, 2.6), blue, 1, 2).part(box(15, 25, 8, 8), straw, 1, 1).put(17, 28, "EEEE/E  E");
    a.part(oval(11, 11 + b, 15, 13, 2.3) | poly({{22, 16. + b}, {31, 19. + b}, {22, 23. + b}}), "245", 1, 1)
        .ball(oval(28, 17 + b, 5, 4, 2), pink);
    a.fill(box(11, 15 + b, 14, 2), 'D');
    for (int x : {14, 20}) a.fill(oval(x, 13 + b, 6, 6, 2), 'h').put(x + 1, 14 + b, " Wo/ onn/ nn");
    // The tool rises as the body sinks, because b is subtracted here. The paw is drawn over its
    // handle and stays in place.
    return a.part(box(28, 24 - b, 2, 9) | box(26, 23 - b, 7, 3), steel, 1, 1).part(oval(25, 27, 5, 4), pink, 1, 1).rim().outline();
}

// A mercenary, but for the feelers under the hat and the eyes between the buttons.
Art impostor(const Gait& g) {
    Art a(32, 38);
    // The fallen pose leaves early and shows only the heap of coat and hat, so nothing below needs
    // to allow for it.
    if (g.down)
        return a.part(oval(4, 30, 22, 7, 2.4), straw, 1, 1).part(oval(11, 27, 16, 4) | oval(14, 22, 10, 7, 3), wood, 1, 1).rim().outline();
    // A negative beat means standing still. It must be caught here, before beat is used as an
    // index into step.
    boots(a, 11, 34, g.beat < 0 ? Feet{-1, 0, 1, 0} : step[g.beat]);
    // Bob moves the shoulders and sway only the hem, so the coat swings from the top.
    a.part(poly({{10, 20. + g.bob}, {21, 20. + g.bob}, {23. + g.sway, 34}, {8. + g.sway, 34}}), straw, 1, 2).fill(box(9, 29, 14, 1), 'D');
    // The eyes between the buttons appear only when the coat swings to the right or during a
    // strike.
    a.fill(box(13, 24 + g.bob, 6, 3), '0').put(14, 25 + g.bob, g.sway > 0 || g.strikes ? "i  i" : "");
    a.part(oval(9, 12 + g.bob, 14, 10, 2.4), dark, 0, 1).put(13, 17 + g.bob, g.strikes ? "cc  cc/bb  bb" : "ii  ii");
    a.part(poly({{7, 17. + g.bob}, {16, 22. + g.bob}, {24, 17. + g.bob}, {21, 23. + g.bob}, {10, 23. + g.bob}}), straw, 1, 1);
    a.put(20, 3 + g.bob, "  xx/ x/ x/x/x").part(oval(10, 7 + g.bob, 12, 8, 3), wood, 1, 2).fill(box(10, 12 + g.bob, 12, 1), 'a');
    return a.part(oval(5, 13 + g.bob, 22, 3, 2.4), wood, 1, 0).rim().outline();
}

// It set out long before the hero, with a lamp on its house.
Art snail(int b) {
    Art a(30, 28);
    // Here b works sideways: the foot grows by a pixel, and neck and eyes move forward with it.
    // The shell stays where it is, so the snail seems to stretch.
    a.part(oval(1, 22, 25 + b, 5, 2.4) | oval(19 + b, 15, 7, 11), green, 1, 1).put(20 + b, 10, "W0 W0/00 00/ k k/ k k/ k k");
    a.ball(oval(3, 10, 17, 15, 2), pink, 1, 2).put(7, 14, "  vvvv/ v    v/v  vv  v/v v  v v/v v   v/ v vvv");
    return a.part(box(8, 4, 6, 6), gold, 0, 1)
        .put(9, 5, b ? " ii/iWWi/iWWi/iiii" : "iiii/iWWi/iWWi/ ii")
        .part(box(7, 2, 8, 2), slate, 1, 0)
        .rim()
        .outline();
}

// The impostor takes a Gait, not a frame number, so it goes through add_gaits and has its attack
// and hurt poses added by hand. Fields not named there keep their defaults.
SPRITES {
    breathing("officer", officer);
    breathing("ostler", ostler);
    breathing("barkeeper", barkeeper);
    breathing("waiter_penguin", penguin);
    breathing("waiter_ghost", sheet_ghost);
    breathing("waiter_candle", candle_maid);
    breathing("drill_master", trainer);
    breathing("forgetter", forgetter);
    breathing("cup_boy", cup_boy);
    breathing("granny", granny);
    breathing("veteran", veteran);
    breathing("pale_dealer", dealer);
    breathing("mole_tinker", tinker);
    breathing("lamp_snail", snail);
    add_gaits("impostor", impostor);
    add("impostor_attack", impostor({.strikes = true}));
    add("impostor_hurt", impostor({.bob = 1, .sway = -2}));
    add("exclamation", Art(8, 16).part(poly({{1, 1}, {7, 1}, {5.5, 10}, {2.5, 10}}) | box(2, 12, 4, 3), gold, 1, 1).outline());
}

}  // namespace
}  // namespace art::companion
