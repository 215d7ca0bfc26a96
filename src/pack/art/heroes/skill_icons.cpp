// The signs of the thirty skills: 20 x 20, one function each.
#include "pack/art/heroes/look.h"

namespace art::hero {
namespace {

// Each call makes a new canvas, so a sign can paint on it, or lay several over one another,
// without touching another sign.
Art icon() { return Art(20, 20); }

// The canvas comes in by value and goes back as the result, so calls can be nested, and the
// innermost gun lies at the bottom. From x, y the barrel fills rows y + 1 to y + 3, the muzzle
// ring covers its last column and one more, and the grip starts right below at y + 4.
Art gun(Art a, int x, int y) {
    a.part(box(x, y + 1, 10, 3), steel, 1, 1).part(box(x + 9, y, 2, 5), gold, 1, 1).put(x, y + 4, "FEED/FED");
    return cell(a, x + 3, y, 5, 4);
}
// A gun ends at x + 10, so the flashes at 12 and 16 start just beyond the muzzles at 11 and 15.
// The outline comes last so that it runs round guns and flashes together.
Art two_guns() { return gun(gun(icon(), 1, 3), 5, 11).put(12, 4, " o/oWo/ o").put(16, 12, " o/oWo/ o").outline(); }
Art three_guns() { return gun(gun(gun(icon(), 1, 1), 6, 7), 1, 13).put(13, 2, "oWo").put(18, 8, "o").put(13, 14, "oWo").outline(); }

Art roll() {
    // The box takes the lower right quarter out of the ring. The arrowhead then sits on the open
    // end of the right arm, which spans x 13 to 18, and points down into the gap.
    const Shape turn = oval(1, 1, 17, 17, 2) - oval(6, 6, 7, 7, 2) - box(9, 10, 11, 10);
    return icon().part(turn, cyan, 1, 1).part(poly({{10, 9}, {19, 9}, {14.5, 15}}), cyan, 0, 1, false).outline();
}
// Three slashes in a row step down three rows, so the lines fall on rows 5, 8, 11 and 14. The gun
// is painted over them.
Art dash_shot() { return gun(icon().put(1, 5, "oooooo///  ooo///ooooo///   oooooo"), 7, 6).outline(); }

Art lightning() {
    Art a = icon().part(poly({{7, 6}, {15, 6}, {12, 11}, {16, 11}, {6, 19}, {9, 13}, {5, 13}}), "hiW", 1, 0);
    // The cloud reaches down to row 9 and the bolt begins at 6, so painting the cloud second hides
    // the flat top of the bolt. The three ovals are joined first and so coloured as one cloud.
    return a.part(oval(1, 3, 8, 6, 2) | oval(4, 1, 9, 8, 2) | oval(11, 2, 8, 7, 2), violet, 1, 1).outline();
}
Art ice_wall() {
    const Shape sides = poly({{1, 18}, {1, 9}, {4, 5}, {7, 10}, {7, 18}}) | poly({{13, 18}, {13, 8}, {16, 4}, {19, 9}, {19, 18}});
    // The middle block spans x 6 to 14 and laps one pixel over each side block, which leaves no
    // gap between them.
    return icon().part(sides, cyan, 1, 1).part(poly({{6, 19}, {6, 5}, {10, 1}, {14, 6}, {14, 19}}), "noW").outline();
}

Art dash_strike() {
    Art a = icon()
                .part(poly({{19, 1}, {18, 6}, {9, 14}, {6, 11}, {14, 2}}), steel)
                .part(poly({{4, 9}, {6, 8}, {12, 14}, {11, 16}}), gold, 1, 1);
    a.part(poly({{5, 13}, {7, 15}, {4, 18}, {2, 16}}), dark, 0, 0);
    return a.fill(poly({{1, 8}, {9, 1}, {10, 2}, {2, 9}}) | poly({{11, 18}, {18, 11}, {19, 12}, {12, 19}}), 'w').outline();
}
Art phantoms() {
    const Shape ghost = rows(0, 0, "  ##/ ####/######/######/######/######/######/######/######/# ## #");
    // These two get their outline before the front figure is laid over them. One outline round the
    // finished picture would leave no edge where the figures overlap.
    const Art others = icon().part(slide(ghost, 1, 2) | slide(ghost, 13, 2), violet, 1, 1).put(3, 6, "o o         o o").outline();
    Art self = icon().part(slide(ghost, 7, 7) | slide(ghost, 6, 8), "1pq", 1, 1).put(7, 10, " II/II/I/II/ III").put(10, 11, "oo/oW");
    return lay(others, self.outline(), 0, 0);
}

Art bottle(Ramp drink, const Shape& glass, const char* sign) {
    Art a = icon().part(box(8, 1, 4, 3), wood, 1, 1).part(box(8, 4, 4, 4) | glass, clear, 1, 1);
    // A pixel holds drink only if the glass also covers its left neighbour and the one below it to
    // the right, which leaves a thin wall of glass at the sides and the bottom. The box sets the
    // level: nothing above row 10 is filled.
    return a.part(glass & slide(glass, 1, 0) & slide(glass, -1, -1) & box(0, 10, 20, 9), drink, 0, 1, false).put(7, 12, sign).outline();
}
Art fire_bottle() { return bottle(ember, oval(2, 6, 16, 13, 2.2), "  i/ ii/ iWi/iWWi/ WW"); }
Art poison_bottle() { return bottle(green, poly({{8, 5}, {12, 5}, {18, 18}, {2, 18}}), " WWWW/W0W0W/WWWWW/ W W"); }

Art turret() {
    Art a = icon().part(poly({{9, 11}, {12, 11}, {18, 19}, {15, 19}, {10.5, 14}, {6, 19}, {3, 19}}), wood, 1, 1);
    // The gold oval and the cyan one painted next share the centre 7, 7: 1 + 12 / 2 and 4 + 6 / 2.
    // Move one and the other has to follow.
    a.part(box(9, 4, 9, 4), steel, 1, 1).part(box(16, 3, 3, 6) | oval(1, 1, 12, 12, 2.4), gold, 1, 1);
    return a.part(oval(4, 4, 6, 6, 2), cyan, 0, 1).put(5, 5, "W").outline();
}
Art mech() {
    Art a = icon()
                .part(rows(1, 7, R"(
        ####          ####
        ####          ####
         ###          ###
         ###          ###
        ####          ####
        # ##          ## #
           ####   ####
           ###     ###
           ###     ###
           ####   ####
           ####   ####)"),
                      steel, 1, 1)
                .part(box(4, 6, 12, 8), gold, 1, 1);
    // The dome reaches to row 9, and the gold band over rows 7 and 8 is painted after it, so the
    // head seems to sit inside the body.
    return a.part(oval(6, 1, 8, 8, 2), cyan, 1, 1).put(8, 3, "WW/W").part(box(5, 7, 10, 2), gold, 0, 0).put(9, 11, "00").outline();
}

Art bats() {
    return icon()
        .part(rows(1, 4, R"(
        #      #  #      #
        ##     ####     ##
        ####  ######  ####
        ##################
        ##################
        ##################
        ### ########## ###
        ##  # ###### #  ##
        #     ######     #
               ####
                ##)"),
              red, 1, 1)
        .put(8, 8, "i  i")
        .outline();
}
Art black_hole() {
    // The three ovals share the centre 10, 10 and go from large to small, since each covers the
    // middle of the one before.
    Art a = icon().part(oval(1, 3, 18, 14, 2), violet).part(oval(3, 5, 14, 10, 2), pink, 1, 1);
    return a.fill(oval(5, 6, 10, 8, 2), '0').put(3, 8, " xWWx").outline();
}

Art sun_shield() {
    const Shape all = box(2, 1, 16, 9) | poly({{2, 10}, {18, 10}, {16, 14}, {10, 18}, {4, 14}});
    // Two copies moved down and inwards cut off the top and the sides, and the one moved up cuts
    // off the foot, so a gold rim is left that follows the outline. Along the top edge, gold from
    // x 2 to 17 leaves blue from 4 to 15, starting at row 3.
    Art a = icon().part(all, gold, 1, 1).part(all & slide(all, 2, 2) & slide(all, -2, 2) & slide(all, 0, -2), blue, 1, 1);
    return a.part(oval(7, 5, 6, 6, 2), gold, 1, 0).put(9, 3, "ii//////////ii").put(5, 7, "i         i").outline();
}
Art giant_fist() {
    Art a = icon().part(poly({{4, 13}, {15, 13}, {18, 19}, {1, 19}}), blue, 1, 1).part(oval(2, 6, 15, 9, 3), gold);
    // The first pair is spelt out because a list of bare braces would give the loop no type to
    // work with.
    for (auto [x, y] : {std::pair{2, 3}, {6, 2}, {9, 2}, {13, 3}}) a.part(oval(x, y, 4, 8, 3.5), gold, 1, 1);
    // The thumb comes last: it starts at row 9, while the fingers reach to 10 or 11, so it has to
    // cover their lower ends.
    return a.part(oval(2, 9, 10, 4, 2.6), gold, 1, 1).outline();
}

Art crosshair() {
    // The hairs stop at 7 and begin again at 13, which keeps the middle free for the dot at 9.
    const Shape hairs = box(9, 1, 2, 6) | box(9, 13, 2, 6) | box(1, 9, 6, 2) | box(13, 9, 6, 2);
    Art a = icon().part(oval(2, 2, 16, 16, 2) - oval(4, 4, 12, 12, 2), cyan, 1, 1);
    return a.part(hairs, "noW", 0, 0).fill(box(9, 9, 2, 2), 'b').outline();
}
// The head starts at y + 9, over the last two rows of the shaft, and is four rows high, so an
// arrow takes 13 rows: the one at y 6 ends on row 18 of 20.
Art arrow(int x, int y) {
    Art a = icon().part(box(x + 2, y, 1, 11), wood, 0, 0).part(rows(x, y, "#   #/## ##/ # #/#   #/## ##/ # #"), white, 0, 0);
    return a.part(rows(x, y + 9, "#####/#####/ ###/  #"), cyan, 1, 1).outline();
}
Art arrow_rain() { return lay(lay(arrow(1, 3), arrow(14, 1), 0, 0), arrow(7, 6), 0, 0); }

Art wolf_form() {
    Art a = icon()
                .part(rows(2, 1, R"(
         #            #
         ##          ##
         ####      ####
         #####    #####
         ##############
         ##############
        ################
        ################
        ################
        ################
        ################
         ##############
          ############
           ##########
            ########
             ######
              ####)"),
                      slate)
                .part(oval(6, 9, 8, 8, 2), bone, 1, 1)
                .put(4, 3, "G          G/GG        GG");
    return a.put(4, 6, "00        00/i00      00i/iii      iii").put(8, 12, "0000/ 00/0  0/W00W").outline();
}
Art claws() {
    const Shape claw = poly({{6, 1}, {9, 3}, {8, 10}, {3, 18}, {1, 19}, {4, 10}});
    return icon().part(claw | slide(claw, 5, 0) | slide(claw, 10, 0), "noW", 1, 1).outline();
}

Art green_light() {
    Art a = icon().part(oval(3, 7, 13, 12, 2.2) | poly({{4, 12}, {3, 5}, {6, 9}, {11, 1}, {13, 7}, {15, 12}}), green);
    return a.part(box(8, 9, 3, 9) | box(5, 12, 9, 3), "lWW", 0, 0).outline();
}
Art prayer() {
    const Shape palm = poly({{10, 2}, {10, 14}, {5, 18}, {2, 15}, {6, 10}, {8, 2}}), cuff = poly({{1, 14}, {7, 19}, {1, 19}});
    // Palm and mirrored palm meet at x 10 and merge into one shape, so the line down the middle is
    // what parts the two hands.
    Art a = icon().part(palm | mirror(palm, 20), skin, 1, 1).fill(box(10, 2, 1, 12), 'G').part(cuff | mirror(cuff, 20), violet, 0, 1);
    return a.put(2, 2, "i            i/ i          i/  i        i").outline();
}

Art paw() {
    Art a = icon().part(oval(4, 9, 12, 10, 2.3), green, 1, 1);
    for (auto [x, y] : {std::pair{1, 6}, {5, 1}, {11, 1}, {14, 6}}) a.part(oval(x, y, 5, 6, 2), green, 1, 1);
    return a.outline();
}
Art vines() {
    Art a = icon().put(9, 1, "ll/ l").put(1, 8, "ll/ l").put(17, 10, "l/ll").put(8, 17, "l/ll");
    a.part((oval(3, 3, 14, 14, 2) - oval(6, 6, 8, 8, 2)) | poly({{12, 5}, {19, 1}, {17, 8}}), green, 1, 1);
    return a.put(12, 14, " ww/wiiw/wiiw/ ww").put(5, 9, "l").put(9, 5, "l").outline();
}

Art charged_masts() {
    Art a = icon().part(box(2, 6, 2, 12) | box(1, 16, 4, 2) | box(16, 6, 2, 12) | box(15, 16, 4, 2), steel, 1, 1);
    a.part(oval(1, 3, 4, 4, 2) | oval(15, 3, 4, 4, 2), ember, 1, 1);
    return a.put(5, 3, "   o    o/  oWo  oW/ooW oWoW oo/    n Wo/      n").outline();
}
Art drone() {
    Art a = icon().part(box(4, 4, 2, 4) | box(14, 4, 2, 4) | box(5, 14, 2, 4) | box(13, 14, 2, 4), steel, 0, 0);
    a.part(box(1, 3, 8, 2) | box(11, 3, 8, 2), steel, 1, 0).part(oval(3, 6, 14, 10, 2.6), cyan, 1, 1);
    return a.fill(oval(7, 8, 8, 6, 2.4), '0').put(9, 9, "oooo/oWWo/oooo").outline();
}

Art axe() {
    Art a = icon().part(poly({{4, 18}, {2, 16}, {12, 6}, {14, 8}}), wood, 1, 1);
    return a.part(poly({{8, 7}, {6, 3}, {12, 1.5}, {18, 8}, {17.5, 13}, {13, 12}, {12, 8}}), steel, 1, 1).outline();
}
// Both axes carry their own outline already, which keeps the edge of the front one visible where
// they cross.
Art frenzy() { return lay(axe().flip(), axe(), 0, 0); }
Art split_shot() {
    // The list needs at least 15 frames, since frame 14 is read below without a check.
    const std::vector<Art> bolt = streak(6, 4, cyan);
    const Art ball = icon().part(oval(1, 6, 8, 8, 2), ember, 1, 1).put(3, 8, "iW/Wi");
    return lay(lay(lay(ball, bolt[14], 6, 0), bolt[2], 6, 7), bolt[0], 7, 3).outline();
}

Art curse() {
    Art a = icon().part(poly({{1, 9}, {6, 4}, {14, 4}, {19, 9}, {14, 14}, {6, 14}}), bone, 1, 1).part(oval(6, 4, 9, 10, 2), green, 1, 1);
    return a.fill(box(10, 5, 2, 8), '0').put(8, 6, "W").put(4, 14, "t    t    t/t    t    t/     t    t/     t").outline();
}
Art plague_bomb() {
    Art a = icon().part(oval(2, 5, 14, 14, 2), night).part(box(10, 3, 4, 4), steel, 1, 1).put(13, 1, "  ei/ gWW/g ei");
    return a.put(5, 9, " lllll/lllllll/l00l00l/l00l00l/ ll0ll/ l l l").outline();
}

// The place in the table makes the name: the row is the first number, the column the second, so
// black_hole in row 6 becomes skill_6_1. Moving a row gives its pictures other names. The loop
// counts 15 rows by hand and calls both entries of each, so a new row needs a new count, and a row
// with one entry would call a null pointer.
SPRITES {
    Art (*const skills[][2])() = {
        {two_guns, three_guns}, {roll, dash_shot},  {lightning, ice_wall},    {dash_strike, phantoms}, {fire_bottle, poison_bottle},
        {turret, mech},         {bats, black_hole}, {sun_shield, giant_fist}, {crosshair, arrow_rain}, {wolf_form, claws},
        {green_light, prayer},  {paw, vines},       {charged_masts, drone},   {frenzy, split_shot},    {curse, plague_bomb},
    };
    for (int i = 0; i < 15; ++i)
        for (int skill : {0, 1}) add("skill_" + std::to_string(i) + '_' + std::to_string(skill), skills[i][skill]().centre());
}

}  // namespace
}  // namespace art::hero
