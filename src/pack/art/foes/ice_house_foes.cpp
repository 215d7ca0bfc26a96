/*
 * Draws the ice house foes, and the fish as a loose prop. Each creature function takes a Pose,
 * works out a row y or a growth from it, lays its parts from back to front and hands the result to
 * finish(). Striking moves a few chosen points, such as an arm, a lid or a wing tip, while feet
 * and bases keep their rows. The block at the end registers the functions, with topples or
 * belly_up for the fall.
 */
#include "pack/art/foes/creature.h"

namespace art {

using namespace creature;

// The ice house's porter. It throws whatever is left in the larder.
static Art penguin(Pose p) {
    Art a(34, 38);
    const Ramp back = p.coat("256", red);
    // Rows grow downwards, so -8 raises the tip of the near arm from y + 17 to y + 9. Its shoulder
    // points don't use arm and stay put.
    const int y = 6 + p.bob, arm = p.strikes() ? -8 : 0;
    boots(a, 9, 34, p.feet, gold, 7);
    a.part(poly({{8, y + 12}, {1, y + 21 + p.swing()}, {8, y + 22}}), back, 1, 1);
    // Head and body are joined into one Shape before they are drawn, so they are shaded as one
    // piece. The bob cancels out in the body's height: 6 + 8 + 21 = 35 is its lower edge in any
    // pose.
    a.part(oval(5, y + 8, 21, 21 - p.bob, 2.3) | oval(8, y, 16, 16, 2.4), back, 1, 2);
    a.part(oval(11, y + 13, 14, 15 - p.bob, 2.3), snow, 1, 2).part(oval(12, y + 3, 12, 9, 2.6), snow, 0, 1, false);
    a.part(box(8, y + 11, 16, 3) | poly({{9, y + 12}, {12, y + 13}, {9, y + 21}, {5, y + 19}}), p.coat(red, gold), 1, 1);
    eyes(a, 13, y + 3, 2, p).part(poly({{17, y + 7}, {28, y + 9}, {18, y + 11}}), gold, 1, 1);
    // Drawn last, so that this arm lies over the belly and the scarf.
    a.part(poly({{22, y + 15}, {29, y + 17 + arm}, {24, y + 21}}), back, 1, 1);
    return finish(a, p, frost_crown, 16, y);
}

static Art held_fish() {
    // Takes no Pose: there is one picture, so it goes to add() below and not to add_creature().
    return Art(8, 14).part(oval(1, 1, 6, 9, 2) | poly({{4, 8}, {1, 13}, {7, 13}}), pink, 1, 1).put(3, 3, "0").outline().centre();
}

// It has been jumping to keep warm since the last thaw.
static Art frost_hare(Pose p) {
    Art a(36, 42);
    const Ramp fur = p.coat(snow, pink);
    const int y = 19 + p.bob, back = p.strikes() ? 6 : p.bob;
    for (int x : {17, 23}) {
        // The higher a point of the ear, the more it is swept back. Striking, back is 6, so the
        // tip of the first ear goes to 17 - 1 - 9 = 7 while its root stays at 17.
        const Shape ear = poly({{x, y + 2}, {x - 3 - back, y - 9}, {x - 1 - back * 1.5, y - 16}, {x + 4 - back, y - 9}, {x + 4, y + 2}});
        a.part(ear, fur, 1, 1).fill(line({{x + 1, y - 2}, {x - back, y - 10}}), p.elite ? 'v' : 'w');
    }
    a.part(oval(1, y + 9, 7, 7, 2), "rCW", 1, 1).part(oval(5, y + 6, 20, 15 - p.bob, 2.3), fur, 1, 2);
    // The haunch ends at row 19 + 11 + 10 = 40 whatever the bob. Striking, the hind foot slides
    // back from 7 to 2 and the foreleg forward from 21 to 25, which stretches the leap.
    a.part(oval(6, y + 11, 11, 10 - p.bob, 2.2), fur, 1, 2).part(oval(p.strikes() ? 2 : 7, 37, 13, 4, 2.4), fur, 1, 1);
    a.part(box(p.strikes() ? 25 : 21, 34, 4, 7), fur, 1, 1).part(oval(15, y, 17, 13, 2.3), fur, 1, 2);
    eyes(a, 19, y + 3, 2, p).put(23, y + 8, "www/ 0/0W0/0W0").put(32, y + 7, "88//88");
    return finish(a, p, frost_crown, 22, y + 1);
}

// It grew upwards, out of spite.
static Art icicle(Pose p) {
    Art a(32, 47);
    const Ramp ice = p.coat("noW", "tuW");
    // A rising pose has a negative bob, so the minus sign turns it into growth: bob -1 lifts the
    // tips by 1, a strike by 3. The roots stay at row 42, and the snow drawn afterwards covers
    // them.
    const int grown = p.strikes() ? 3 : -p.bob;
    a.part(poly({{3, 42}, {2, 25 - grown}, {11, 36}, {12, 42}}), ice, 1, 2)
        .part(poly({{20, 42}, {21, 34}, {30, 20 - grown}, {29, 42}}), ice, 1, 2);
    a.part(poly({{7, 42}, {8, 26}, {16, 5 - grown}, {24, 26}, {25, 42}}), ice, 1, 3).fill(line({{15, 11 - grown}, {11, 23}}), 'W');
    a.part(oval(1, 39, 30, 7, 2.4), snow, 1, 2);
    mouth(eyes(a, 11, 26, 2, p), 12, 33, 8, p);
    return finish(a, p, frost_crown, 16, 22);
}

// It fell off a sleigh, and has been looking for somebody to blame.
static Art sleigh_bell(Pose p) {
    Art a(30, 35);
    const Ramp brass = p.coat(gold, violet);
    // There are no feet to keep planted, so the whole bell hops. Up counts double and down one
    // less: bob -1 gives row 9, bob 1 gives row 12. tilt slides the face and the slot sideways,
    // but not the bell.
    const int y = 11 + p.bob * 2 - (p.bob > 0), tilt = p.swing();
    both(a, poly({{15, y}, {5, y - 7}, {3, y - 2}, {6, y + 2}}), p.coat(red, green), 1, 1)
        .part(oval(12, y - 4, 6, 6), p.coat(red, green), 1, 1);
    a.ball(oval(3, y + 1, 24, 21, 2.1), brass, 1, 2).part(box(2, y + 11, 26, 2), brass, 1, 1);
    eyes(a, 10 + tilt, y + 5, 3, p);
    a.fill(box(8 + tilt, y + 16, 14, 2) | oval(6 + tilt, y + 14, 4, 5, 2) | oval(20 + tilt, y + 14, 4, 5, 2), '0')
        .put(11 + tilt, y + 16, "W W  W W");
    return finish(a, p, frost_crown, 15, y - 3);
}

// Too fine a coat to be caught in: beaten, it runs.
static Art ermine(Pose p) {
    Art a(46, 31);
    const Ramp fur = p.coat(wax, ember);
    // hump is 0 or 2 by turns, and arches the back as it runs. A strike lowers the head by 5.
    const int y = 8 + p.bob + (p.strikes() ? 5 : 0), hump = p.beat % 2 * 2;
    a.part(line({{10, 21}, {5, 18}, {3, 12}}, 4), fur, 1, 1).part(oval(1, 6, 6, 9, 1.8), soot, 1, 1);
    boots(a, 11, 27, p.feet, fur, 4), boots(a, 25, 27, p.feet, fur, 4);
    // The last point follows y, so the neck stays joined to the head when that bobs or drops. The
    // points along the body don't use y.
    a.part(line({{11, 20}, {17, 17 - hump}, {25, 20}, {29, 17}, {30, y + 5}}, 7), fur, 1, 2);
    a.part(oval(28, y - 3, 5, 6, 2), fur, 1, 1).part(oval(35, y - 3, 5, 6, 2), fur, 1, 1).put(30, y - 1, "w      w");
    a.part(oval(27, y, 14, 11, 2.3) | poly({{38, y + 3}, {45, y + 7}, {38, y + 10}}), fur, 1, 1).put(43, y + 6, "00");
    eyes(a, 30, y + 2, 1, p).put(36, y + 8, p.strikes() ? "0000000/0WbbW/ 000" : "000000/ W  W").put(15, 20, "0    0/0    0");
    return finish(a, p, frost_crown, 34, y - 1);
}

// Always just about to boil.
static Art kettle(Pose p) {
    Art a(40, 37);
    const Ramp copper = p.coat(ember, green);
    const int y = 15 + p.bob, lid = p.strikes() ? 3 : p.beat % 2;
    boots(a, 9, 33, p.feet, soot, 9);
    // The handle is a ring cut off below y + 4. The pot is drawn over the cut ends.
    a.part(ring(6, y - 11, 20, 26, 2) & box(0, 0, 40, y + 4), tin, 1, 1).part(box(11, y - 12, 10, 4), wood, 1, 1);
    a.part(line({{26, y + 11}, {31, y + 8}, {32, y + 1}, {35, y - 1}}, 3), copper, 1, 1);
    // The pot is a tall oval cut flat at y + 17, and the tin band hides the cut.
    a.ball(oval(2, y, 28, 30, 2.2) & box(0, 0, 40, y + 17), copper, 1, 1.4).part(box(2, y + 16, 28, 2), tin, 1, 1);
    a.part(oval(10, y - 2 - lid, 12, 4, 2) | oval(14, y - 5 - lid, 4, 4, 2), tin, 1, 1);
    mouth(eyes(a, 12, y + 5, 3, p), 14, y + 12, 8, p);
    // At rest the puff takes the bob out of y again and hangs at row 15 - 7 = 8 while the kettle
    // moves under it. A fallen kettle gives no steam.
    if (!p.fallen) a.part(p.strikes() ? oval(31, y - 11, 8, 8, 2) : oval(34, y - 7 - p.bob, 4, 4, 2), snow, 1, 1);
    return finish(a, p, frost_crown, 16, y - 11);
}

// Mostly down, and all of it offended.
static Art snow_owlet(Pose p) {
    Art a(38, 33);
    const Ramp down = p.coat(snow, violet);
    // Striking comes first; otherwise the wing flaps between 0 and -4 on alternate beats.
    const int y = 8 + p.bob, wing = p.strikes() ? -9 : p.beat % 2 * -4;
    boots(a, 13, 29, p.feet, gold, 8);
    both(a,
         poly({{10, y + 8}, {1, y + 13 + wing}, {3, y + 16 + wing * .7}, {5, y + 15 + wing * .5}, {6, y + 19 + wing * .3}, {11, y + 18}}),
         p.coat(pale, pink), 1, 1);
    both(a, poly({{10, y + 6}, {8, y - 5}, {17, y + 1}}), down, 1, 1).part(oval(8, y, 22, 22 - p.bob, 2.4), down, 1, 2);
    for (int x : {11, 20}) a.part(oval(x, y + 4, 8, 8, 2), gold, 0, 0, false);
    // The big round eyes below have one expression, so a fallen, sleeping or hurt owlet uses the
    // shared eyes(), which are given the pose.
    if (p.fallen || p.asleep || p.mood == hurt)
        eyes(a, 13, y + 6, 5, p);
    else
        a.put(14, y + 6, "00W      00W/000      000/000      000").put(11, y + 3, "000           000/   000     000/      00 00");
    a.put(18, y + 10, p.strikes() ? "eee/000/0b0/eee" : "eee/ed/ d").put(13, y + 16, "6 6   6 6/ 6     6/    6 6/     6");
    return finish(a, p, frost_crown, 19, y);
}

SPRITES {
    add_creature("penguin", penguin, topples);
    add("held_fish", held_fish());
    add_creature("frost_hare", frost_hare, topples);
    add_creature("icicle", icicle, topples);
    add_creature("sleigh_bell", sleigh_bell, topples);
    add_creature("ermine", ermine, belly_up);
    add_creature("kettle", kettle, topples);
    add_creature("snow_owlet", snow_owlet, belly_up);
}

}  // namespace art
