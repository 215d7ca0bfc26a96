// The fifteen heroes as they come, their first two skins, and those that feats bring.
#include "pack/art/heroes/look.h"

namespace art::hero {
namespace {

// Knight

void plume(Art& a, const Look& l, const Pose& p) {
    // Two drawings stand for the two states of swing: at rest the plume has ten rows, with a swing
    // nine, so its tip lifts a little. Any swing but 0 picks the first.
    a.part(rows(6, 11,
                p.swing ? R"(
             ######
           #########
          ##########
         ###########
        #######
        ######
        ######
         ####
          ##)"
                        : R"(
             ######
           #########
          ##########
         ###########
         ######
        ######
        #####
        #####
         ####
          ##)"),
           l.hair);
}
void helm(Art& a, const Look& l, const Pose& p) {
    // The band is cut to the skull, so its ends can't stick out where the head curves.
    a.ball(skull, l.hat, 1, 1.2).part(box(9, 19, 10, 1) & skull, l.trim, 1, 0);
    // The braces turn one letter into a string, so the plus signs append; a bare char plus a
    // literal would move a pointer instead. The trim takes the first of nine letters on row 20,
    // then stands alone on rows 21 and 22, which runs it down column 9.
    a.put(9, 20, std::string{l.trim.mid} + "GGGGGGGG/" + l.trim.mid + '/' + l.trim.lo);
    face(a, l, p);
}
void saucepan(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    // The handle reaches column 6, where the pan begins, so it goes first and the pan covers the
    // joint.
    a.part(rows(0, 13, " ####/#######/ ######"), wood, 1, 1).part(rows(6, 9, " ###########/#############") | box(6, 11, 13, 9), l.hat);
    // The rim runs from column 5 to 20 while the pan ends at 18, so it juts out further in front
    // than behind.
    a.part(box(5, 18, 16, 2), l.trim, 1, 0).put(8, 11, "WW/W/W").put(14, 13, "0/00/ 0");
}

// Ranger

void feather(Art& a, const Look& l, const Pose& p) {
    // A swing moves the whole feather from row 4 to row 5; its shape stays the same.
    a.part(rows(0, 4 + p.swing, R"(
         ####
        #######
         #######
           ######
             #####
               ####
                ###)"),
           l.cloth, 1, 1);
}
void slouch(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(rows(2, 15, R"(
         ##                ##
        ####################
        #####################
         ####################
           ################)"),
           l.hat, 1, 1);
    // The band is laid after the crown, or the crown would hide it.
    a.part(rows(7, 9, R"(
          ###  ####
         ##########
        ############
        ############
        ############
        ############
         ###########)"),
           l.hat)
        .part(rows(7, 14, "############/ ###########"), l.trim, 1, 0);
}
void crow(Art& a, const Look&, const Pose& p) {
    // The look is not used, so the crow keeps its own colours whoever carries it. A swing lifts
    // the letters of its head from row 10 to 9 while the body stays put.
    a.part(rows(0, 8, "   ###/  #####/  #####/  ######/  ######/   ######"), "ps6", 1, 1).put(0, 10 - p.swing, "hh0W/ g");
}
void straw_hat(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.skin);
    // The face gets its own drawing for open eyes in place of the default one. It goes over the
    // bare skull and under the hat.
    face(a, l, p, "HHHHHHHH/I00II00I/I00II00I/I0I0I0I0");
    a.part(rows(1, 15, R"(
          ###################
         ######################
        ########################
         ######################
         # ##  #         ## # #)"),
           l.hat, 1, 1);
    a.part(poly({{13, 5}, {19, 17}, {6, 17}, {9, 7}}), l.hat).part(rows(6, 14, " ############/#############"), l.trim, 1, 0);
}

// Mage

void pointed(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(poly({{8, 18}, {18, 18}, {15, 11}, {10, 5}, {3, 4}, {2, 6}, {7, 9}}), l.hat);
    a.part(oval(3, 16, 19, 5, 2.2), l.hat, 1, 1).part(rows(8, 15, "##########/ ########"), l.trim, 1, 0);
    // The light at the hat's bent tip sways one column left and one row down with a swing, from 1,
    // 6 to 0, 7.
    a.put(1 - p.swing, 6 + p.swing, "  0/ gh/ghhh/hiWi/hiWi/ghhg");
}
void mushroom(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    // The cap is an oval down to row 24, cut off after row 18 by the box, which gives it a flat
    // underside and leaves the face free. The trim oval goes first, and its rows 19 and 20 stay
    // visible beneath the cap.
    a.part(oval(3, 16, 20, 5, 2.2), l.trim, 0, 1).ball(oval(1, 6, 24, 19, 2.2) & box(0, 0, 27, 19), l.hat, 0, 1);
    a.put(6, 9, " oo/oWoo/oooo/ oo").put(14, 8, " o/oWo/ oo").put(11, 14, " oo/oWoo/ oo").put(20, 13, "oo/on").put(3, 15, "oo/oo");
}

// Assassin

void moon_mask(Art& a, const Look& l, const Pose& p) {
    a.part(skull | rows(8, 11, "   ##/ #####/########"), l.hat).fill(oval(9, 16, 9, 9, 2.4), '0');
    a.part(rows(8, 15, R"(
           ###
          ###
         ###
        ####
        ###
        ###
        ####     #
         #####  ##
          #######
           #####)"),
           l.hair, 0, 1, false);
    // The entries follow the order of Face: awake 0, hurt 1, asleep 2. A new face needs an entry
    // here, or the index runs past the end. The sleeping eye starts with a slash, which skips a
    // row and sets its line on row 19.
    const char* eye[] = {" ooo/onWo/ooo", "n n/ n/n n", "/nnnn"};
    a.put(13, 18, eye[p.face]);
}
void fox_mask(Art& a, const Look& l, const Pose& p) {
    // One ear goes before the skull and the other after it, so the first seems to stand behind the
    // head and the second in front.
    a.part(rows(14, 7, "   ##/  ###/ ####/#####/#####/#####/#####/#####"), l.hat, 1, 1).part(skull, l.hat);
    a.part(rows(5, 6, " #/ ##/ ###/#####/######/######/######/######/######"), l.hat, 1, 1);
    a.part(rows(9, 17, R"(
        ###    ##
        ##########
        ##########
        ##########
        ##########
         #########
         ########
           #####)"),
           l.hair, 1, 1);
    a.put(7, 10, "x/xx/xxx/ xx").put(17, 10, "x/xx").put(13, 15, "bb/bb/ b").put(10, 21, "b/bb").put(16, 22, " 00/  0");
    eyes(a, 10, 18, p, "00   00/ 000 000");
}

// Alchemist

void bubbles(Art& a, const Look& l, const Pose& p) {
    // With a swing one bubble rises, from row 7 to 6, while the other two sink, from 13 to 14 and
    // from 17 to 18.
    a.put(1, 7 - p.swing, " ll/lWkl/lkkl/ ll").put(4, 13 + p.swing, "ll/lk").part(oval(3, 17 + p.swing, 8, 7, 2.2), l.hair);
}
void goggles(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(oval(3, 10, 9, 9, 2) | oval(6, 5, 10, 10, 2) | oval(12, 7, 9, 9, 2) | oval(5, 9, 15, 10), l.hair);
    // The shines are written in a fixed letter, and recolour then trades pink for the skin's hair:
    // pink stays pink in the first skin and turns green in the second. The lenses are put
    // afterwards, out of its reach.
    a.put(8, 7, " xx/x").put(5, 12, " xx/x").put(15, 9, "xx/  x").recolour(pink, l.hair);
    a.put(9, 17, " hhh hhh/hlWkhlWkh/hlkjhlkjh/ ggg ggg");
}
void flask(Art& a, const Look& l, const Pose& p) {
    a.part(box(9, 5, 6, 3), wood, 1, 1).part(box(9, 8, 6, 4) | oval(4, 10, 17, 15, 2.2), clear, 1, 1);
    // The surface runs from row 14 at the left to 16 at the right; a swing of 1 makes that 16 and
    // 14, so the drink tips the other way. The decimal points keep the sums floating point, since
    // braces refuse a changing int where a double is stored.
    const Shape drink = poly({{0, 14. + 2 * p.swing}, {27, 16. - 2 * p.swing}, {27, 30}, {0, 30}});
    // The drink's oval is one pixel smaller than the glass all round, 5 to 19 inside 4 to 20, so a
    // rim of glass stays visible.
    a.part(drink & oval(5, 11, 15, 13, 2.2), l.hair, 1, 2, false)
        .put(7, 12, " WW/WW/W")
        .put(8, 17 + p.swing, "x")
        .put(13, 15 - p.swing, "xx/xx");
    eyes(a, 11, 18, p, "W0  W0/00  00/00  00/  00");
}

// Engineer

void hard_hat(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    // The dome is cut after row 18 to keep the face open. The brim starts at the same column, 6,
    // but ends at 20 instead of 18 and so juts out in front.
    a.ball(oval(6, 11, 13, 13, 2.2) & box(0, 0, 27, 19), l.hat, 1, 1).part(box(6, 18, 15, 2), l.hat, 1, 0);
    a.part(oval(14, 12, 5, 5, 2), steel, 0, 1).put(15, 13, "WWi/Wii");
}
void diving_bell(Art& a, const Look& l, const Pose& p) {
    a.part(rows(9, 7, " ######/########/########"), l.hat, 1, 1).ball(oval(4, 9, 18, 16, 2.4), l.hat, 1, 1).put(5, 16, "i///i");
    // Ring, glass, skin and eyes are laid from the outside in. The glass is one pixel smaller than
    // the ring all round, and the eyes come last, or the skin would cover them.
    a.part(oval(8, 13, 13, 12, 2.4), l.trim, 1, 1).fill(oval(9, 14, 11, 10, 2.4), 'm').put(11, 15, "  oo/ oo/oo");
    a.fill(oval(10, 18, 9, 6, 2.4), l.skin.mid);
    eyes(a, 12, 19, p, "W0  W0/00  00/00  00");
}

// Vampire

void bat_cloak(Art& a, const Look& l, const Pose& p) {
    a.part(poly({{1, 11}, {8, 17}, {18, 17}, {25, 11}, {24, 22}, {18, 28}, {8, 28}, {2, 22}}), l.trim);
    // The hem drops a row with a swing while the collar above it keeps still.
    a.part(rows(2, 25 + p.swing, R"(
           ########
          #########
         ##########
        ###########
        ###########
        ## ### ###
        #   #   #)"),
           l.trim, 1, 1);
}
void widows_peak(Art& a, const Look& l, const Pose& p) {
    // The peak is written in a fixed letter and takes the colour of hat: violet stays in the first
    // skin and becomes "hiW" in the second. This runs before fangs, whose colours recolour must
    // not touch.
    a.part(skull, l.hair, 1, 1).put(8, 15, "   ttt/ tt/ t/t/t").put(14, 15, "tt/  t").recolour(violet, l.hat);
    fangs(a, l, p);
}
void bat_wings(Art& a, const Look& l, const Pose& p) {
    // A swing drops the wings four rows, from 17 to 21, for a full beat between two frames.
    both_sides(a, rows(0, 17 + 4 * p.swing, R"(
        #
        ##
        ####
        ######
        ########
        #########
        #########
        ### #####
        #   ####)"),
               l.trim);
}
void bat_hood(Art& a, const Look& l, const Pose& p) {
    both_sides(a, rows(3, 7, " ##/ ###/####/#####/######/######/#######/ #######/ #######"), l.hat);
    a.part(skull, l.hat).put(4, 10, "x/xx/xxx/ xxx/  x").put(18, 10, " x/xx/xx/x");
    fangs(a, l, p);
    // Laid over what fangs drew: a dark edge along row 18 and two teeth under it, at columns 11
    // and 15.
    a.fill(box(10, 18, 9, 1), l.hat.lo).put(11, 19, "W   W");
}

// Paladin

void sun(Art& a, const Look& l, const Pose& p) {
    // The disc is 17 wide from 4, 10.5, so its middle is 12.5, 19, the point the rays start from.
    // Move one and the other must follow. Swing changes the turn alone, so the rays shift while
    // the disc rests.
    a.part(rays(12.5, 19, 12.5, 8, p.swing * .5), l.hair, 0, 0).part(oval(4, 10.5, 17, 17, 2), l.hair, 1, 1);
}
void great_helm(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.hat).part(box(6, 19, 13, 2) | box(13, 14, 2, 6), l.trim, 1, 0, false);
    // Lit eyes are put into the slit for an awake face alone; hurt and asleep leave it dark.
    a.fill(box(10, 21, 9, 3), '0').put(11, 22, p.face == awake ? "iW   iW" : "");
}
void lion(Art& a, const Look& l, const Pose& p) {
    // The ears go before the skull, which hides their lower part.
    for (int x : {5, 15}) a.part(oval(x, 11, 5, 5, 2), l.hat, 1, 1).put(x + 2, 13, "G");
    a.part(skull, l.hat).part(oval(10, 20, 9, 5, 2.4), bone, 1, 1).put(14, 20, "000/ 0").put(11, 23, " 00000/  W W");
    eyes(a, 10, 17, p, "00   00/W0   0W");
}

// Elf

void moth_wings(Art& a, const Look& l, const Pose& p) {
    both_sides(a, oval(p.swing, 11, 11, 10, 2.2) | oval(2 + p.swing, 19, 9, 9, 2), l.trim);
    // The spots are not part of the wing shape, so they must take the same step by hand: the left
    // one goes from column 3 to 4 and the right one from 20 to 19, inwards with the wings.
    for (int x : {3 + p.swing, 20 - p.swing}) a.put(x, 15, " i/ihi/ i");
}
void antennae(Art& a, const Look& l, const Pose& p) {
    ears(a, l, p);
    // The feelers rise from row 7 to 6 with a swing, apart from the head.
    a.put(6, 7 - p.swing, R"(
        II          II
        III        III
          I        I
           I      I
           II    II
            I    I
            I    I)");
}

// Werewolf

void fleece(Art& a, const Look& l, const Pose& p) {
    muzzle(a, l, p);
    // The last oval, 5 to 17 across and 9 to 14 down, closes the gaps between the four locks, so
    // the wool makes one shape with one edge.
    const Shape top = oval(3, 9, 7, 7, 2) | oval(7, 6, 7, 7, 2) | oval(12, 7, 7, 7, 2) | oval(16, 10, 5, 5, 2) | oval(5, 9, 13, 6);
    a.part(top | oval(2, 14, 6, 6, 2) | oval(1, 18, 7, 7, 2), l.trim, 1, 1).part(rows(0, 13, "  ####/######/#####/ ###"), wood, 1, 1);
}

// Priest

void candle(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.hair);
    face(a, l, p, "HHHHHHHH/I00II00I/0IIIIII0/ xI00Ix");
    // The small oval is taken out of the larger one, which leaves the handle a ring with a hole.
    a.part(oval(3, 15, 19, 5, 2.2), gold, 1, 1).part(oval(0, 14, 6, 6, 2) - oval(2, 16, 2, 2, 2), gold, 1, 1);
    // Drawn after the dish, so the candle stands in it. The molten wax is twelve columns wide from
    // 7 and the candle ten from 8, so the wax hangs over by one on both sides.
    a.part(box(8, 10, 10, 7), l.hat, 0, 2)
        .fill(rows(7, 8, R"(
         ##########
        ############
        ############
        ### ###  ###
        ##  ###   ##
        ##   #    ##
         #   #    #)"),
              l.hat.hi);
    // Asleep, the candle is out, and a wisp over the wick takes the flame's place. Otherwise swing
    // picks one of two flames, with the tip at column 13 or 12.
    if (p.face == asleep)
        a.put(12, 4, " 7/7/ 7/ 0");
    else
        a.part(rows(10, 2, p.swing ? "   #/  ##/ ###/#####/#####/#####/ ###" : "  #/  ##/  ###/#####/#####/#####/ ###"), l.extra, 0, 1);
}
void cake(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(oval(3, 16, 19, 4, 2.2), pale, 1, 1).part(box(6, 10, 13, 8), l.hat, 0, 2).fill(box(6, 14, 13, 1), 'W');
    a.part(rows(5, 8, " #############/###############/###############/### ### #### ##/ #   #   ##  #"), l.trim, 1, 0);
    // Dividing x by 4 gives 2, 3 and 4, so the flames stand at rows 2, 3, 2 and with a swing at 3,
    // 2, 3: neighbours flicker against each other. Asleep, the candles stay but their flames are
    // gone.
    for (int x : {8, 12, 16}) a.put(x, 5, "B/q/B").put(x, 2 + (x / 4 + p.swing) % 2, p.face == asleep ? "" : "e/i");
}

// Druid

void antlers(Art& a, const Look& l, const Pose& p) {
    // The antlers go first, so that the head can cover their roots.
    a.part(rows(1, 4, R"(
        ##   ##         ##   ##
        ##   ##         ##   ##
        ### ###         ### ###
         #####  ##   ##  #####
          ####  ##   ##  ####
           ########  #######
             ######  #####
                ###  ###
                ###  ###
                ###  ###)"),
           l.hat, 1, 1);
    old_man(a, l, p);
}
void blossoms(Art& a, const Look& l, const Pose& p) {
    old_man(a, l, p);
    a.part(oval(13, 5, 11, 11, 2), l.hat).part(oval(1, 8, 11, 10, 2), l.hat).part(oval(5, 3, 12, 12, 2) | oval(6, 9, 14, 8), l.hat);
    a.put(8, 6, "xWx/ x").put(3, 11, " x/xWx").put(15, 12, "xWx/ x").put(9, 12, "x/ x").put(19, 9, "x");
    // These letters drop a row with a swing while the blossoms keep still.
    a.put(18, 1 + p.swing, " rr/qW0h/qqq/ q");
}

// Robot

void windup(Art& a, const Look&, const Pose& p) {
    // The parentheses matter: minus binds tighter than | in C++, so without them both boxes would
    // be cut from the second oval alone and the upper hole would be lost.
    const Shape key = (oval(0, 22, 5, 6, 2) | oval(0, 28, 5, 6, 2)) - box(2, 24, 1, 2) - box(2, 30, 1, 2);
    // With a swing the broad key becomes a bar three columns wide, as if seen from its edge, so
    // two frames look like turning.
    a.part(box(3, 27, 6, 2), gold, 0, 0).part(p.swing ? box(1, 24, 3, 8) : key, gold, 1, 1);
}
void antenna(Art& a, const Look& l, const Pose& p) {
    // The knob slips one column left with a swing while the wire keeps its place.
    a.part(rows(8 - p.swing, 4, "###/###/###"), ember, 1, 1).part(rows(9, 7, "#/##/ #/ #/ ##/  #/  #"), steel, 0, 0);
    a.part(oval(5, 13, 15, 12, 5), cyan);
    screen(a, l, p);
    a.part(box(4, 17, 3, 5), gold, 1, 1);
}
void toaster(Art& a, const Look& l, const Pose& p) {
    // x / 14 is 0 for the first slice and 1 for the second, so their tops stand at rows 6 and 7,
    // and a swing pushes both two rows in, to 8 and 9. The case is drawn afterwards and hides
    // their lower ends.
    for (int x : {8, 14}) a.part(oval(x, 6 + p.swing * 2 + x / 14, 5, 9, 4), straw, 1, 1);
    a.part(oval(4, 12, 17, 13, 4), steel);
    screen(a, l, p);
    a.part(box(3, 18, 3, 4), l.trim, 1, 1);
}

// Viking

void horns(Art& a, const Look& l, const Pose& p) {
    whiskers(a, l, p);
    // The dome is cut after row 19 to leave the face and beard free, and the band covers the cut.
    a.part(oval(6, 12, 13, 14, 2.2) & box(0, 0, 27, 20), l.hat, 1, 1).part(box(6, 19, 13, 2), l.trim, 1, 0);
    both_sides(a, rows(0, 7, " ##/###/###/####/#####/ ######/  #####/    ##"), l.extra);
}
void longship(Art& a, const Look& l, const Pose& p) {
    whiskers(a, l, p);
    const Shape sail = oval(5 + p.swing, 3, 17, 8, 4);
    // The brackets round the stripes are needed, for & binds tighter than | and the second stripe
    // would spill out of the sail. The stripes keep their columns while a swing moves the sail by
    // one.
    a.part(box(12, 2, 2, 12), wood, 0, 0).part(sail, bone, 1, 1).fill(sail & (box(8, 0, 3, 11) | box(15, 0, 3, 11)), 'b');
    a.part(rows(1, 11, R"(
        ##                    ##
        ###                   ##
         ###                 ###
          #####################
          #####################
           ###################
            #################
              #############)"),
           l.hat);
    // Shields four wide, set five apart, leave a gap of one column.
    for (int x : {6, 11, 16}) a.part(oval(x, 14, 4, 4, 2), l.trim, 1, 1);
}

// Necromancer

void ghost_lamp(Art& a, const Look& l, const Pose& p) {
    a.part(oval(10, 4, 5, 5, 2) - oval(11, 5, 3, 3, 2), l.hat, 1, 1).part(poly({{5, 13}, {20, 13}, {18.5, 24}, {6.5, 24}}), l.hat, 1, 1);
    // One pixel narrower than the lamp at either side, so a frame is left standing.
    a.fill(poly({{6, 13}, {19, 13}, {17.5, 24}, {7.5, 24}}), '0');
    // Asleep, the lamp is empty and dark. Otherwise the ghost is drawn in green and recoloured to
    // hair, which is cyan for the robot that earns this head; the eyes follow once that is done.
    if (p.face != asleep) {
        a.put(7, 14, p.swing ? "    l/   ll  l" : "      l/   l  ll")
            .put(7, 16, R"(
              lllllll
             lllllllll
             lllllllll
             lllllllll
              kllllll
              k l l l)")
            .recolour(green, l.hair);
        eyes(a, 9, 18, p, "00  00/00  00/   0");
    }
    // Roof and base come last and cover the ends of the frame and of the ghost.
    a.part(poly({{12.5, 6}, {21, 14}, {4, 14}}), l.hat, 1, 1).part(box(6, 23, 13, 2), l.hat, 1, 1);
}
void pumpkin(Art& a, const Look& l, const Pose& p) {
    a.part(rows(10, 5, "  ####/ ###/ ##/ ##/####"), green, 1, 1).part(oval(3, 9, 19, 16, 2.4), l.hat);
    a.fill(rows(7, 10, "  #    #    #/ #      #    #/ #      #    #"), l.hat.lo);
    // In the order of Face, as p.face is the index. Empty rows keep the distances: the sleeping
    // face opens with three slashes, so its eyes lie on row 17 instead of 14.
    const char* faces[] = {
        "i       i/ii     ii/iWi   iWi/iWWi iWWi//ii ii ii/iWiWWiWi/ iWWWWi",
        "i i   i i/ i     i/i i   i i//  iiiii/ ii   ii",
        "///000   000//  0 0 0/   0 0",
    };
    a.put(10, 14, faces[p.face]);
}

// Each hero, then two skins.
const Look looks[][3] = {
    {{plume, tunic, helm, steel, gold, cyan, gold, steel},
     {blaze, tunic, helm, slate, "ehi", violet, ember, slate},
     {stole, robe, saucepan, red, wood, white, steel, skin}},

    {{feather, poncho, slouch, wood, umber, red, gold, wood, "EFF"},
     {feather, poncho, slouch, white, umber, blue, steel, steel, "EFF"},
     {crow, poncho, straw_hat, straw, straw, green, red, straw, "EFI"}},

    {{locks, robe, pointed, violet, cyan, violet, gold, skin},
     {locks, robe, pointed, red, pale, red, ember, skin},
     {locks, robe, mushroom, pink, bone, white, pink, skin}},

    {{ribbons, tunic, moon_mask, "1pq", bone, "1pq", pink, dark},
     {ribbons, tunic, moon_mask, "1ab", fire, "1ab", ember, dark},
     {brush, tunic, fox_mask, ember, white, night, red, ember}},

    {{bubbles, robe, goggles, pink, pink, white, gold, green},
     {bubbles, robe, goggles, green, green, violet, gold, pink},
     {bubbles, robe, flask, pink, pink, white, cyan, pink}},

    {{boiler, tunic, hard_hat, gold, umber, blue, gold, wood, "DEE", ember},
     {boiler, tunic, hard_hat, white, umber, ember, cyan, steel, "DEE", cyan},
     {boiler, tunic, diving_bell, gold, cyan, cyan, steel, gold, "DEE", cyan}},

    {{bat_cloak, robe, widows_peak, violet, night, dark, red, bone, "788"},
     {bat_cloak, robe, widows_peak, "hiW", gold, slate, blue, bone, "788"},
     {bat_wings, robe, bat_hood, pink, violet, pink, pink, pink, "788"}},

    {{sun, armour, great_helm, white, gold, blue, gold, gold},
     {sun, armour, great_helm, slate, steel, violet, steel, steel},
     {sun, armour, lion, gold, ember, red, gold, gold}},

    {{long_hair, tunic, ears, green, ember, green, gold, skin},
     {long_hair, tunic, ears, pink, violet, blue, steel, skin},
     {moth_wings, tunic, antennae, green, violet, violet, pink, skin}},

    {{brush, wolf, muzzle, slate, bone, slate, red, slate},
     {brush, wolf, muzzle, white, bone, white, blue, white},
     {brush, wolf, fleece, slate, bone, slate, white, slate}},

    {{stole, robe, candle, "fIW", wood, white, violet, skin},
     {stole, robe, candle, "1st", wood, dark, red, skin, "HIx", cyan},
     {stole, robe, cake, straw, wood, pink, pink, skin}},

    {{stole, robe, antlers, straw, green, wood, green, skin},
     {stole, robe, antlers, ice, steel, blue, steel, steel},
     {stole, robe, blossoms, pink, green, wood, pink, skin}},

    {{cord, tin, antenna, cyan, gold, steel, ember, steel},
     {windup, tin, antenna, red, gold, red, gold, gold},
     {cord, tin, toaster, fire, gold, steel, red, steel}},

    {{braid, tunic, horns, steel, ember, wood, gold, skin, "HIx", bone},
     {braid, tunic, horns, blue, white, slate, steel, skin, "HIx", ice},
     {braid, tunic, longship, wood, gold, blue, gold, skin}},

    {{rags, robe, ghost_lamp, bone, green, "1st", green, green},
     {rags, robe, ghost_lamp, steel, cyan, slate, cyan, cyan},
     {rags, robe, pumpkin, ember, green, night, ember, ember}},
};

// Skins that only feats bring.
const Skin earned[] = {
    {7, 6, {blaze, armour, great_helm, gold, cyan, white, gold, gold}},
    {7, 8, {sun, armour, great_helm, night, ember, "1st", ember, ember}},
    {12, 3, {cord, tin, ghost_lamp, white, cyan, red, white, steel}},
};

// Adds 48 skins: the three earned ones, then fifteen heroes times three. A hero's number is his
// row in looks, so the order of the rows is part of the sprite names; add_skin also knows the
// werewolf as 9, and the portraits run in the same order. The earned skins carry numbers above the
// 0 to 2 that the loop gives out, so no name comes twice.
SPRITES {
    for (const Skin& skin : earned) add_skin(skin);
    for (int hero = 0; hero < 15; ++hero)
        for (int skin = 0; skin < 3; ++skin) add_skin({hero, skin, looks[hero][skin]});
}

}  // namespace

// Hands out a reference into looks, which lasts as long as the program, so nothing is copied. The
// number goes straight in as an index and has to be 0 to 14. It stands outside the unnamed
// namespace so that the portraits can link to it.
const Look& plain_look(int hero) { return looks[hero][0]; }

}  // namespace art::hero
