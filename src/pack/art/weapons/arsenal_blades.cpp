/*
 * Draws the blades, axes, polearms and thrown weapons, and lists the parts that make up each of
 * them. A part paints around the cursor of the Bench, may set the hand with hold, and moves on
 * with go; that cursor is what it leaves to the next part. Functions that take measures return a
 * lambda holding copies of them, while plain functions are named in the list as they are. Where
 * the last go ends, the muzzle is marked.
 */
#include "pack/art/weapons/blade_parts.h"

namespace art {

// From the hand to the edge.
Part hilt(Ramp r, int length, Ramp knob) {
    // The box reaches one pixel past the go, under the guard that follows. With length 5 the hand
    // is at 3 + 5 / 2 = 5 and the cursor moves 7. hold counts from the cursor, so it must come
    // before go.
    return [=](Bench& b) {
        b.part(box(2, -1, length + 1, 3), r, 0, 1).part(oval(0, -2, 4, 5, 2), knob).hold(3 + length / 2, 0);
        for (int x = 5; x < 2 + length; x += 2) b.put(x, -1, {r.lo});
        b.go(2 + length);
    };
}
Part guard(Ramp r, int high) {
    // Division rounds towards zero, so an odd height lies evenly about row 0: 7 gives rows -3 to
    // 3, and the tips add rows -4 and 4. The tips also reach one pixel past the go, beside the
    // root of the blade.
    return [=](Bench& b) { b.part(box(0, -high / 2, 3, high) | box(2, -high / 2 - 1, 2, 2) | box(2, high / 2, 2, 2), r).go(3); };
}
static void bowl(Bench& b) { b.part(oval(-3, -5, 7, 11, 2.4) & box(0, -9, 9, 18), gold).go(3); }
Part shaft(int length, int hand, Ramp r) {
    return [=](Bench& b) { b.part(box(0, -1, length, 2), r, 0, 1).hold(hand, 0).go(length); };
}
// There is no go: it is tied over the last two pixels of the shaft, and the point still starts at
// the shaft's end.
static void ribbon(Bench& b) { b.part(box(-2, -2, 2, 4), red, 0, 1); }

Shape long_edge(double length, int thick) {
    // -thick / 2 is a whole division. For 5 it gives -2 and low is 3, so the blade fills rows -2
    // to 2 and the tip at .5 is the middle of row 0. With length 16 the slope begins at 12.5.
    const double top = -thick / 2, low = top + thick, tip = length - thick * .7;
    return poly({{0, top}, {tip, top}, {length, .5}, {tip, low}, {0, low}});
}
Part blade(int length, int thick) {
    return [=](Bench& b) {
        b.part(long_edge(length, thick), steel, 0, thick / 2).put(0, -thick / 2, std::string(int(length - thick * .7), 'C')).go(length);
    };
}
Part point(double length, double thick) {
    return [=](Bench& b) {
        // Starts one pixel high and is widest at .3 of the length. Thickness 6 spans -3 to 4; the
        // added 1 is the height of row 0, which keeps the point centred on .5.
        b.part(poly({{0, 0}, {length * .3, -thick / 2}, {length, .5}, {length * .3, thick / 2 + 1}, {0, 1}}), steel, 1, 2).go(length);
    };
}

static void stump(Bench& b) {
    b.part(rows(0, -3, "##########/############/###########/#########/##########/#######"), iron).put(3, 1, "g  g/ gg").go(12);
}
// Made for the great sword: its blade has just moved the cursor 26, so -25 is the second pixel of
// the steel. Another blade length needs another offset.
static void groove(Bench& b) { b.put(-25, 0, "oooooooooooooooooon"); }
static void bent(Bench& b) {
    // The tip curves up to -9, but the muzzle mark stays on the line, since go moves x alone.
    b.part(poly({{0, -2}, {9, -2.5}, {16, -4.5}, {23, -9}, {22, -4}, {17, 0}, {10, 2.6}, {0, 3}}), steel, 1, 2).go(22);
}
static void saw(Bench& b) {
    b.part(rows(1, -5, R"(
         #   #   #   #
        ##  ##  ##  ##
        #################
        ##################
        ###################
        ###################
        ##################
        #################
          ##  ##  ##  ##
           #   #   #   #)"),
           steel);
    b.put(1, -1, "000000000000000/AAAAAAAAAAAAAA0").go(20);
}
static void quill(Bench& b) {
    b.part(rows(0, -5, R"(
                 ######
              ############
          ## ###############
        #####################
        ##########################
         ########################
           ###### ############
              ##########)"),
           feather);
    b.put(0, -1, "ggghhhhhhhhhhhhhhhhhhi").put(21, -4, "qqqq/qqqqqqq/qqqqqqqq/ qqqqqqqq/ppppp").go(27);
}
static void beam(Bench& b) {
    // go comes first, so -20 leads back to the start of the beam. Light is put on after the
    // outline, so the hilt and the ring get a dark edge and the beam does not.
    b.go(20).light(-20, -2, R"(
        nnnnnnnnnnnnnnnnn
        ooooooooooooooooonn
        WWWWWWWWWWWWWWWWWWon
        ooooooooooooooooonn
        nnnnnnnnnnnnnnnnn)");
}
static void blaze(Bench& b) {
    b.go(24).light(-24, -4, R"(
            ee     ee
         eeefe   eeffe   ee
        effffeeeffffee effe
        fiiiffffiiiifffffiife
        iWWWWWWWWWWWWWWiiiiffee
        fiiiWWiiiiiWWiiiiffffe
        effiifffffiiffffeeee
         eeffe eeffee ee
           ee    ee)");
}
// Bands and blade must agree: thickness 7 starts at row -3 and has 7 rows, the two numbers given
// to sky. The rows then take the tones s, s, v, w, c, f, i.
static void dusk(Bench& b) { b.sky(long_edge(26, 7), -3, 7).put(3, -2, "W     W  W").put(8, -1, "i").go(26); }

// Heads of axes and hammers sit on the end of the shaft; they strike downwards.
static Part fan(Ramp r) {
    return [=](Bench& b) {
        // The shaft has already moved the cursor to its end, so the head is painted back over it.
        // Without a go the muzzle stays at the end of the shaft.
        b.part(rows(-9, -4, R"(
              ####
              ####
              ####
              ####
              #####
             #######
             ########
            ##########
            ###########
             #########
               #####)"),
               r);
        b.put(-8, 4, std::string(9, r.hi)).put(-8, 5, {' ', r.mid, r.hi, r.hi, r.hi, r.hi, r.hi, r.mid});
    };
}
// Must follow fan. The dots bite pieces out of the edge, '.' being the empty tone, and the outline
// made later in done follows the broken edge.
static void notches(Bench& b) { b.put(-5, -2, "gg/ gg/  g").put(-6, 4, "  ../ .../...").put(1, 2, "./..").put(-12, -2, "II/IG/GG/GG"); }
static void two_fans(Bench& b) {
    b.part(rows(-10, -9, R"(
           ######
         ##########
        ############
         ##########
          ########
           ######
            ####
            ####
            ####
            ####
            ####
           ######
          ########
         ##########
        ############
         ##########
           ######)"),
           steel, 1, 2);
    b.part(oval(-7, -4, 6, 7, 2), gold).part(oval(-6, -2, 3, 3, 2), red, 1, 0);
}
static void keg(Bench& b) {
    b.part(box(-9, -7, 10, 14), wood, 1, 2);
    for (int y : {-6, 4}) b.part(box(-10, y, 12, 2), iron, 1, 0);
}
static void bell(Bench& b) {
    b.part(oval(-6, 2, 5, 6, 2), steel)
        .part(rows(-9, -8, R"(
             ##
             ##
           ######
          ########
          ########
          ########
          ########
          ########
         ##########
         ##########
        ############
        ############)"),
              gold, 1, 2)
        .put(-7, 0, "rrrrrrrr/qqqqqqqq");
}
static void flukes(Bench& b) {
    b.part(rows(-7, -9, R"(
           ##
         ####
        ######
          ####
            ###
             ###
              ###
              ####
              ####
              ####
              ####
              ###
             ###
            ###
          ####
        ######
         ####
           ##)"),
           steel, 1, 2)
        .part(box(-16, -4, 3, 8), gold);
}
static void sickle(Bench& b) {
    b.part(rows(-9, -4, R"(
        #############
        ################
         ################
            ##############
                  #########
                      ######
                        #####
                         ####
                          ###
                          ###
                           ##
                            #)"),
           violet, 1, 2)
        .part(oval(-9, -3, 5, 5, 2), cyan, 0, 1)
        .put(-8, -2, "W")
        .go(6);
}
static void thunder(Bench& b) {
    b.part(box(-11, -7, 13, 14), steel, 1, 3).part(box(-11, -7, 13, 3), gold).part(box(-11, 4, 13, 3), gold);
    b.put(-7, -3, "  oo/ oo/ooooo/  oo/ oo/ o").light(3, -8, " o/oW/ Wo/ oW/oW/W/oW/ Wo/  W/ oW/ W/oW/ o");
}
static void crescent(Bench& b) {
    // The oval taken away ends at 2 and the outer one at 10, which leaves 8 pixels at the front,
    // thin horns above and below, and an opening towards the hand.
    b.sky(oval(-11, -10, 21, 20, 2) - oval(-16, -9, 18, 18, 2), -10, 20).part(box(0, -2, 3, 4), gold);
    b.put(6, -6, "W").put(3, -8, "W").go(9);
}

// Comes before the shaft and paints at negative x, into the 30 pixels the Bench leaves to the left
// of its start. The shaft then begins at the same place.
static void bristles(Bench& b) { b.part(poly({{-9, -4}, {0, -2}, {0, 2}, {-9, 4}}), gold).put(-9, -2, "gg g/// ggg/gg"); }
static void kitchen_knife(Bench& b) {
    b.part(box(0, -1, 3, 3), wood).part(poly({{3, -2}, {14, -2}, {14, 0}, {11, 4}, {3, 4}}), steel);
    // The binding is painted after the knife because it wraps the joint, from 4 pixels back on the
    // shaft to the first pixel of the handle.
    b.part(box(-4, -2, 5, 4), bone, 0, 1).put(-3, -2, "G G/G G/G G/G G").go(14);
}
static void prongs(Bench& b) {
    b.part(rows(0, -6, R"(
           ########
          ##########
         ###
         ##
        ##############
        ###############
         ##
         ###
          ##########
           ########)"),
           steel)
        .part(oval(-1, -3, 6, 6, 2), gold)
        .go(14);
}
static void axe_and_hook(Bench& b) {
    b.part(poly({{-9, 1}, {-2, 1}, {1, 7}, {-3, 9}, {-8, 9}, {-12, 7}}), steel).put(-10, 7, "CCCCCCCCCC");
    // The gold socket comes last to hide the roots of axe and hook. There is no go, so the point
    // that follows sits on the end of the shaft.
    b.part(poly({{-8, -1}, {-5, -7}, {-3, -1}}), steel).part(box(-9, -2, 8, 4), gold);
}
static void cone(Bench& b) {
    const Shape all = poly({{0, -5}, {30, 0}, {30, 1}, {0, 6}});
    b.part(all, bone, 1, 2);
    // The & trims the slanted stripes to the cone.
    for (double x : {2, 11, 20}) b.part(all & poly({{x, -6}, {x + 4, -6}, {x + 8, 7}, {x + 4, 7}}), red);
    b.part(oval(-2, -7, 5, 14, 2.4), gold).go(30);
}
static void comet(Bench& b) {
    b.sky(poly({{0, 0}, {20, -5}, {20, 6}, {0, 1}}), -5, 11)
        .part(rows(17, -6, R"(
             #
             #
            ###
            ###
        ###########
         #########
          #######
         #########
        ###########
            ###
            ###
             #
             #)"),
              fire, 2, 1)
        .go(28);
}

// Thrown.
static void dart(Bench& b) {
    // The hole is the middle pixel of the 5 by 5 end. Thrown weapons have neither hilt nor shaft,
    // so each sets its own hold.
    b.part(oval(-1, -2, 5, 5, 2) - box(1, 0, 1, 1), steel).part(box(3, -1, 5, 3), red);
    b.part(poly({{8, -3}, {12, -2}, {19, .5}, {12, 3}, {8, 4}}), steel, 1, 2).hold(5, 0).go(19);
}
static void boomerang(Bench& b) {
    b.part(rows(0, -9, R"(
           #####
          #######
          ########
             #####
              #####
               #####
                #####
                 #####
                 #####
                #####
               #####
              #####
             #####
          ########
         #######
          #####)"),
           ember);
    b.put(2, -8, "i/ii/ii").put(1, 4, " ii/ii/ i").put(11, -2, "ii/ ii/ ii/ii").hold(9, -1).go(14);
}
static void fire_bottle(Bench& b) {
    b.part(oval(0, -5, 11, 11, 2.3), green, 1, 2).part(box(2, -3, 5, 7), bone, 0, 0).put(3, -1, "bb/bb/bb");
    b.part(box(10, -2, 5, 5), green).part(box(14, -2, 3, 5), bone).hold(2, 0).go(17);
    // Set after go(17), so -1 means pixel 16, the mouth of the bottle.
    b.light(-1, -4, " e/efe e/fiifee/iWWiife/iWWiife/fiifee/efe e/ e");
}
static void throwing_star(Bench& b) {
    b.part(poly({{0, 1}, {6, -2}, {8, -8}, {11, -2}, {18, 1}, {11, 4}, {8, 10}, {6, 4}}), steel);
    b.part(oval(6, -1, 5, 5, 2), red).hold(2, 1).go(18);
}
static void bomb(Bench& b) {
    b.ball(oval(0, -6, 14, 14, 2), "2pq", .6, 1.6).put(4, -4, "CC/C").part(box(12, -3, 4, 5), gold);
    b.put(16, -2, " I/I").hold(2, 1).go(18).light(-1, -6, " i i/  W/iWWWi/  W/ i i");
}
static void cards(Bench& b) {
    b.part(poly({{-4, -5}, {2, -9}, {7, -1}, {1, 4}}), red).part(poly({{12, -9}, {18, -5}, {13, 4}, {7, -1}}), blue);
    b.part(box(3, -9, 9, 13), bone).put(5, -6, " b b/bbbbb/bbbbb/ bbb/  b").put(4, -8, "b").put(10, 2, "b").hold(-1, 1).go(18);
}

// Parts run in the order listed. broken_sword starts at 30, and hilt 7, guard 3 and stump 12 bring
// the cursor to 52, the muzzle, with the hand at 35; weapon later shifts both by the cut.
SPRITES {
    weapon("broken_sword", worn, {hilt(bone, 5, iron), guard(iron, 7), stump});
    weapon("short_sword", plain, {hilt(wood), guard(), blade(16, 5)});
    weapon("sabre", fine, {hilt(blue), guard(gold, 7), bent});
    weapon("rapier", fine, {hilt(red), bowl, blade(24, 3)});
    weapon("great_sword", fine, {hilt(red, 7), guard(gold, 13), blade(26, 9), groove});
    weapon("saw_sword", fine, {hilt(wood), body(6, red, 9), saw});
    weapon("quill_sword", fine, {hilt(gold, 4), quill});
    weapon("light_sword", rare, {hilt(steel, 6), ring(gold, 7), beam});
    weapon("flame_sword", epic, {hilt(red), guard(gold, 11), blaze});
    weapon("dusk_blade", legend, {hilt(violet), guard(gold, 13), dusk});

    weapon("hatchet", worn, {shaft(19, 5), fan(iron), notches});
    weapon("wood_axe", plain, {shaft(22, 5), fan(steel)});
    weapon("mallet", plain, {shaft(22, 5), keg});
    weapon("war_axe", fine, {shaft(26, 6), two_fans});
    weapon("bell_hammer", fine, {shaft(23, 5), bell});
    weapon("anchor", fine, {shaft(26, 9, iron), flukes});
    weapon("scythe", rare, {shaft(26, 8), sickle});
    weapon("storm_hammer", epic, {shaft(24, 5), thunder});
    weapon("moon_axe", legend, {shaft(24, 6), crescent});

    weapon("broom_spear", worn, {bristles, shaft(24, 8), kitchen_knife});
    weapon("iron_spear", plain, {shaft(24, 9), ribbon, point(12, 6)});
    weapon("trident", fine, {shaft(22, 9), prongs});
    weapon("halberd", fine, {shaft(26, 9), axe_and_hook, point(10, 4)});
    weapon("tilting_lance", fine, {shaft(8, 4), cone});
    weapon("comet_spear", legend, {shaft(14, 9, gold), comet});

    weapon("throwing_knife", worn, {dart});
    weapon("boomerang", plain, {boomerang});
    weapon("fire_bottle", plain, {fire_bottle});
    weapon("throwing_star", fine, {throwing_star});
    weapon("bomb", fine, {bomb});
    weapon("playing_cards", fine, {cards});
}

}  // namespace art
