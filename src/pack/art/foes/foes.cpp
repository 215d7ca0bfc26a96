/*
 * Draws four foes and adds their frames, sorted by mood. Each foe has one function for its living
 * poses, steered by a few small offsets, and another that draws it dead from scratch. The block at
 * the end calls them to fill a list of frames for each mood, and foe adds each list twice: as
 * drawn, then recoloured and, unless dead, crowned. For that, the plain ramp given to foe has to
 * be the one the drawing uses.
 */
#include <algorithm>

#include "pack/art/kit/parts.h"

namespace art {

// A living candle snuffer: it wants your lamp out.
struct Snuffer {
    int bob = 0, sway = 0;
    Feet feet = {0, 0, 0, 0};
    const char* eyes = "00    00/000  000/0ii  ii0/ 00  00";
};
static Art snuffer(Snuffer p = {}) {
    Art a(20, 25);
    int x = p.sway, y = 1 + p.bob;
    boots(a, 5, 21, p.feet, violet, 6);
    a.part(oval(7 + x, y, 6, 6, 2) - oval(9 + x, y + 2, 2, 2, 2), gold, 1, 1);
    // The cloak leans rather than slides: its neck moves by the whole sway, its shoulders by half,
    // its hem not at all. At sway 1 the shoulders stand at 15.5 and 5.5; dividing by 2. keeps that
    // half pixel.
    a.part(poly({{8 + x, 4 + y}, {12 + x, 4 + y}, {15 + x / 2., 10 + y}, {18, 18 + y}, {2, 18 + y}, {5 + x / 2., 10 + y}}), red, 1, 3);
    a.part(rows(1, 17 + y, "##################/##################/ ################"), gold, 1, 1);
    return a.put(6, 11 + y, p.eyes).rim().outline();
}
static Art snuffer_dead() {
    Art a(27, 17);
    a.part(oval(1, 8, 6, 6, 2) - oval(3, 10, 2, 2, 2), gold, 1, 1);
    a.part(poly({{5, 9}, {13, 5}, {22, 2}, {22, 16}, {13, 15}, {5, 13}}), red, 1, 3);
    a.part(oval(19, 1, 7, 15, 2.2), gold, 1, 1).fill(oval(21, 3, 4, 11, 2), '0').put(22, 5, "11/11/11");
    return a.put(13, 7, "0 0/ 0/0 0").rim().outline();
}

// Drawn to whoever carries a lamp. root and tip: how far the wings hang there.
static Art moth(int root, int tip, int bob, bool hurt = false) {
    Art a(34, 27);
    int y = 7 + bob, low = tip / 4;
    // The droop fades towards the body. With tip 11 the outer corners sink by 11, the next two by
    // 7.7 and 3.3, and the corners at x 16 follow only the bob, so the wing stays attached. root
    // moves just the one corner near the head.
    Shape upper = poly(
        {{16, y + 4}, {9, y - 3 + root}, {2, y - 4 + tip}, {1, y - 1 + tip}, {3, y + 5 + tip * .7}, {7, y + 9 + tip * .3}, {16, y + 11}});
    Shape lower = oval(6 + low, y + 7 - low, 10, 9 - low, 2.2);
    // The lower pair goes first, so that the upper pair covers it, and the body drawn later covers
    // the roots of both. The 34 given to mirror is the canvas width; the two have to change
    // together.
    for (Shape wing : {lower, mirror(lower, 34)}) a.part(wing, violet);
    for (Shape wing : {upper, mirror(upper, 34)}) a.part(wing, pink);
    for (int x : {5, 25}) a.put(x, y + (root + tip * 2) / 4, " ii/ihhi/ihhi/ ii");
    a.part(oval(13, y + 8, 8, 9, 2), violet, 0, 1).put(14, y + 12, "hhhhhh").put(15, y + 15, "hhhh");
    a.part(rows(11, y + 1, R"(
           ######
         ##########
        ############
        ############
        ############
        ############
         ##########
         ## #### ##
          #  ##  #)"),
           bone, 1, 1);
    a.put(12, y - 4, "I        I/GI      IG/ GI    IG/  G    G/   G  G");
    a.put(12, y + 2, hurt ? "00        00/  00    00/00        00" : " 00    00/0000  0000/0wb0  0wb0/0bb0  0bb0/ 00    00");
    return a.rim().outline();
}

static Art moth_dead() {
    Art a(34, 18);
    Shape wing = poly({{16, 5}, {9, 3}, {2, 7}, {1, 11}, {4, 16}, {11, 16}, {16, 13}});
    for (Shape w : {wing, mirror(wing, 34)}) a.part(w, pink);
    for (int x : {5, 25}) a.put(x, 9, " ii/ihhi/ ii");
    a.part(oval(13, 1, 8, 8, 2), violet, 0, 1).put(14, 3, "hhhhhh").put(15, 1, "hhhh");
    a.part(oval(11, 6, 12, 11, 2.4), bone, 1, 1);
    return a.put(12, 9, "0 0    0 0/ 0      0/0 0    0 0").put(15, 14, "G  G").rim().outline();
}

// It looks at you sideways, and then it jumps.
static Art bogling(int squash = 0, int hop = 0, bool hurt = false) {
    Art a(24, 22);
    // Squashing keeps the middle and the ground: at squash 2 the body is 22 wide from column 1
    // instead of 18 from column 3, and it starts 2 rows lower but is 2 rows shorter. Only hop
    // lifts its underside. A squash of 3 would already fill all 24 columns.
    int y = 9 - hop + squash, w = 18 + squash * 2, x = 3 - squash, foot = 21 - hop;
    for (int fx : {x, x + w - 6}) a.part(oval(fx, foot - 4, 6, 4, 2), green, 0, 1);
    for (int ex : {5, 13}) a.part(oval(ex, y - 5, 6, 8, 2.4), green, 0, 1).put(ex + 1, y - 5, "lll");
    a.ball(oval(x, y, w, 11 - squash), green, 0, .8, false).put(x + 1, y + 2, " l/l/l");
    a.part(oval(x + 3, y + 1, w - 6, 9 - squash, 2.4) & box(0, y + 5, 24, 9), skin, 1, 1, false).put(x + 2, y + 4, std::string(w - 4, '0'));
    if (hurt)
        a.put(6, y - 3, "0  / 00/0").put(14, y - 3, "  0/00/  0");
    else
        a.put(6, y - 3, "0000/ii00/iW00").put(14, y - 3, "0000/ii00/iW00");
    return a.rim().outline();
}
static Art bogling_dead() {
    Art a(26, 15);
    a.part(oval(1, 9, 24, 5, 2.4), green, 0, 1).ball(oval(3, 5, 20, 9, 2.4), green, 0, .8);
    for (int x : {5, 14}) a.part(oval(x, 2, 7, 7, 2.4), green, 1, 1).put(x + 2, 4, "0 0/ 0/0 0");
    return a.put(8, 10, "0000000000/    cc/    bb").rim().outline();
}

// A candle that would rather not be blown out.
static Art tallow(int x = 0, int flame = 0, int bob = 0, const char* eyes = "00    00/000  000/0i0  0i0/ 0    0") {
    Art a(20, 28);
    int y = 9 + bob;
    a.part(oval(1, 21, 18, 6, 2.2), ember, 1, 1);
    // The lower corners are fixed at row 25, so x makes the candle lean and bob makes it shrink
    // into its dish: at bob 2 it is 14 rows tall instead of 16.
    a.part(poly({{4 + x, y}, {16 + x, y}, {17, 25}, {3, 25}}), ember, 0, 3);
    a.part(rows(3 + x, y - 1, R"(
          ##########
         ############
        ##############
        ##############
        ##### ########
         ###   ## ###
         ##       ##
          #       #)"),
           "fiW", 1, 1);
    a.put(6 + x, y + 6, eyes).put(8 + x, y + 12, "0000/0WW0").put(9 + x, y - 2, "00");
    // The flame starts at y - 9, which is row 0 when bob is 0. The calls below therefore keep bob
    // between 0 and 2; a negative one would push the tip off the canvas.
    a.part(rows(6 + x, y - 9, flame ? "   #/   ##/  ####/ #####/ #####/ #####/  ###" : "    #/   ##/   ###/  ####/ #####/ #####/  ###"),
           "ehi", 0, 1);
    return a.put(8 + x, y - 5, " W/WW/WW").rim().outline();
}
static Art tallow_dead() {
    Art a(26, 18);
    a.part(oval(1, 9, 24, 8, 2.2), ember, 1, 1).part(oval(5, 6, 16, 9, 2.2), ember, 0, 2);
    a.part(rows(6, 5, "   ########/ ############/##############/#### #### ###/ ##   ##   #"), "fiW", 1, 1);
    a.put(8, 11, "000  000").put(12, 14, "00");
    return a.put(12, 1, "  7/ 7/ 7/  0/ 00").rim().outline();
}

// Elites wear other colours, and a crown of points.
static void foe(const std::string& name, Ramp plain, Ramp elite, int crown_x, std::map<std::string, std::vector<Art>> moods) {
    // moods is a copy, so the frames can be changed in place. The plain set has to be added before
    // the inner loop, which repaints those same frames for the elite.
    for (auto& [mood, frames] : moods) {
        add(name + "_" + mood, frames);
        for (Art& frame : frames) {
            frame.recolour(plain, elite);
            if (mood == "dead") continue;
            // Looks down the crown's middle column for the first pixel that is not empty, frame by
            // frame, so the crown follows every bob and hop.
            int top = 0;
            while (top < frame.h && frame.at(crown_x + 2, top) == '.') ++top;
            // The crown is 7 wide and 3 high, and its last row lies on the top row of the head.
            // Where the head starts at row 0 or 1 there is no room for that, and the crown sits at
            // row 0, lower on the head.
            frame.put(crown_x - 1, std::max(0, top - 2), "0i0i0i0/0hihih0/ 00000");
        }
        add(name + "_elite_" + mood, frames);
    }
}

// shut starts with two empty rows, which puts the closed lids in the lower half of the space the
// open eyes take. Only the snuffer and the tallow get asleep frames, and the moth flies with the
// same four wing beats whether idle or running.
SPRITES {
    constexpr const char* shut = "//0  0  0  0/ 00    00";
    foe("snuffer", red, blue, 7,
        {{"idle", {snuffer(), snuffer({.bob = 1})}},
         {"run",
          {snuffer({.feet = step[0]}), snuffer({.bob = -1, .sway = 1, .feet = step[1]}), snuffer({.feet = step[2]}),
           snuffer({.bob = -1, .sway = -1, .feet = step[3]})}},
         {"attack", {snuffer({.bob = 1, .eyes = "WW    WW/WWW  WWW/WWW  WWW/ WW  WW"})}},
         {"asleep", {snuffer({.bob = 1, .eyes = shut}), snuffer({.bob = 2, .eyes = shut})}},
         {"hurt", {snuffer({.bob = 1, .sway = -2, .feet = {-1, 0, 1, 0}, .eyes = "0      0/ 00  00/0      0"})}},
         {"dead", {snuffer_dead()}}});
    const std::vector<Art> wings = {moth(0, 0, 0), moth(4, 6, -1), moth(7, 11, -2), moth(2, 7, -1)};
    foe("moth", pink, green, 14,
        {{"idle", wings}, {"run", wings}, {"attack", {moth(-3, -4, 1)}}, {"hurt", {moth(7, 11, 1, true)}}, {"dead", {moth_dead()}}});
    foe("bogling", green, violet, 9,
        {{"idle", {bogling(), bogling(1)}},
         {"run", {bogling(1), bogling(0, 2), bogling(0, 3), bogling(0, 1)}},
         {"attack", {bogling(2)}},
         {"hurt", {bogling(2, 0, true)}},
         {"dead", {bogling_dead()}}});
    foe("tallow", ember, cyan, 7,
        {{"idle", {tallow(), tallow(0, 1, 1)}},
         {"run", {tallow(-1), tallow(0, 1, 1), tallow(1), tallow(0, 1, 1)}},
         {"attack", {tallow(0, 1, 2, "WW    WW/WWW  WWW/WWW  WWW/ WW  WW")}},
         {"asleep", {tallow(0, 1, 1, shut), tallow(0, 1, 2, shut)}},
         {"hurt", {tallow(-1, 1, 2, "0      0/ 00  00/0      0")}},
         {"dead", {tallow_dead()}}});
}

}  // namespace art
