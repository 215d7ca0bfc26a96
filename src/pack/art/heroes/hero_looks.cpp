#include <cmath>
#include <numbers>

#include "pack/art/kit/parts.h"

namespace art {

void boots(Art& a, int x, int y, Feet f, Ramp r, int gap) {
    a.part(box(x + gap + f.far_x, y + f.far_y, 4, 3) - a.drawn(), {r.lo, r.lo, r.mid}, 0, 0);
    a.part(box(x + f.near_x, y + f.near_y, 4, 3), r, 0, 0, false).put(x + f.near_x, y + f.near_y + 2, std::string(4, r.lo));
}

// The fifteen heroes, what else they wear, their portraits and their skills.
namespace {

enum Face { awake, hurt, asleep };
struct Pose {
    int bob = 0;
    Feet feet = {-1, 0, 1, 0};
    Face face = awake;
    int tail = 0, lean = 0, swing = 0;
};

// A look is three pieces and their ramps. Each piece is drawn on a sheet of its own, as if the hero stood still:
// the head is at 6 to 18, 14 to 24, the body at 8 to 16, 25 to 33. Any three of them fit together.
struct Look;
using Piece = void (*)(Art& a, const Look& l, const Pose& p);
struct Look {
    Piece behind, body, head;
    Ramp hat, hair, cloth, trim, glove;
    Ramp skin = "HIx";  // shade, light, cheek
    Ramp extra = fire;  // flames, horns, a boiler
};

Art sheet(Piece piece, const Look& l, const Pose& p) {
    Art a(27, 36);
    piece(a, l, p);
    return a;
}

// Lays a drawing on top, with its shade.
Art lay(Art a, const Art& top, int dx, int dy) {
    std::string letters;
    for (int y = 0; y < top.h; ++y, letters += '/')
        for (int x = 0; x < top.w; ++x) letters += top.at(x, y) == '.' ? ' ' : top.at(x, y);
    return a.flat(slide(top.drawn(), dx, dy), dark).put(dx, dy, letters);
}

Art stand(const Look& l, const Pose& p = {}) {
    Art a = lay(Art(31, 36), sheet(l.behind, l, p), 2 + p.lean, p.bob);
    a = lay(a, sheet(l.body, l, p), 2, 0);
    return lay(a, sheet(l.head, l, p), 2 + p.lean, p.bob).rim().outline().mark("hand", 21 + p.lean, 31 + p.bob);
}

Art lie(const Look& l) {
    const int floor = 28;
    Art a = lay(Art(37, floor + 1), sheet(l.behind, l, {.face = asleep}), 9, 4);
    a.part(oval(5, 22, 13, 6, 2.6), l.cloth).part(box(4, 25, 3, 3), wood, 0, 1).part(oval(12, 22, 6, 6), l.trim, 0, 1);
    return lay(a, sheet(l.head, l, {.face = asleep}), 8, 3).fill(box(0, floor, 37, 1), '.').rim().outline();
}

void add_look(const std::string& name, const Look& l) {
    add(name + "_idle", stand(l), stand(l, {.bob = 1, .tail = -1, .swing = 1}));
    add(name + "_run", stand(l, {.feet = step[0], .tail = -1, .lean = 1}), stand(l, {.bob = -1, .feet = step[1], .lean = 1, .swing = 1}),
        stand(l, {.feet = step[2], .tail = -1, .lean = 1}), stand(l, {.bob = -1, .feet = step[3], .tail = 1, .lean = 1, .swing = 1}));
    add(name + "_hurt", stand(l, {.bob = 1, .feet = {-2, 0, 3, 0}, .face = hurt, .tail = -1, .lean = -1, .swing = 1}));
    add(name + "_dead", lie(l));
    add(name + "_hand", Art(6, 6).part(oval(1, 1, 4, 4, 2.4), l.glove, 1, 1).outline().centre());
}

constexpr Ramp white = "78W", night = "12s", slate = "pAB", ice = "mnC", umber = "DDE", straw = "EFI", clear = "6BC";

// Heads

const Shape skull = rows(6, 14, R"(
        #####
      #########
     ###########
     ###########
    #############
    #############
    #############
    #############
     ###########
     ###########
      #########)");

void face(Art& a, const Look& l, const Pose& p, const char* open = "HW0HHW0H/I00II00I/I00II00I/ xIIIIx") {
    const char* faces[] = {open, "H0HHHH0H/II0II0II/I0IIII0I/ xI00Ix", "HHHHHHHH/I000I000/IIIIIIII/ xIIIIx"};
    a.put(11, 21, faces[p.face]).recolour("HIx", l.skin);
}
void hair(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.hair);
    face(a, l, p);
}
// Of masks and muzzles.
void eyes(Art& a, int x, int y, const Pose& p, const char* open) {
    const char* faces[] = {open, "0 0 0 0/ 0   0/0 0 0 0", "/000 000"};
    a.put(x, y, faces[p.face]);
}
void both_sides(Art& a, const Shape& left, Ramp r) {
    for (const Shape& s : {left, slide(mirror(left, 27), -2, 0)}) a.part(s, r, 1, 1);
}

// Bodies

void scarf(Art& a, Ramp r, const Pose& p) {
    a.flat(rows(8, 25 + p.bob, "#########/ #######"), r).put(12, 26 + p.bob, std::string(4, r.lo));
}
void tunic(Art& a, const Look& l, const Pose& p) {
    a.part(rows(4, 25 + p.bob + p.tail, " ####/#####/ ###/  #"), l.trim, 0, 1);
    a.part(oval(8, 25 + p.bob, 9, 7, 3), l.cloth, 0, 2).put(9, 27 + p.bob, std::string{l.cloth.hi, l.cloth.hi, '/', l.cloth.hi});
    boots(a, 8, 31, p.feet);
    scarf(a, l.trim, p);
}
void armour(Art& a, const Look& l, const Pose& p) {
    tunic(a, l, p);
    for (int x : {5, 14}) a.ball(oval(x, 25 + p.bob, 6, 5, 2.2), l.trim, 1, 1);
}
void robe(Art& a, const Look& l, const Pose& p) {
    boots(a, 8, 31, p.feet);
    const double y = 25 + p.bob, hem = 32 + p.bob / 2;
    a.part(poly({{9, y}, {16, y}, {18, hem}, {6, hem}}), l.cloth).fill(box(6, hem - 1, 12, 1), l.trim.mid);
    scarf(a, l.trim, p);
}
void poncho(Art& a, const Look& l, const Pose& p) {
    boots(a, 8, 31, p.feet);
    a.part(rows(5, 25 + p.bob, R"(
           #########
          ##########
         ############
        ##############
        ##############
           ########
             ####)"),
           l.cloth)
        .put(6, 28 + p.bob, std::string(12, l.trim.mid));
    scarf(a, l.cloth, p);
}

// Knight

void plume(Art& a, const Look& l, const Pose& p) {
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
    a.ball(skull, l.hat, 1, 1.2).part(box(9, 19, 10, 1) & skull, l.trim, 1, 0);
    a.put(9, 20, std::string{l.trim.mid} + "GGGGGGGG/" + l.trim.mid + '/' + l.trim.lo);
    face(a, l, p);
}
void blaze(Art& a, const Look& l, const Pose& p) {
    const double y = p.swing;
    a.part(poly({{19, 18}, {20, 12}, {17, 8}, {13, 10}, {12 - y, 4 + y}, {8, 9}, {1, 3 + y}, {2, 8 + y}, {6, 14}, {9, 18}}), l.hair);
    a.part(poly({{17, 18}, {17, 12}, {12, 12}, {10 - y, 9 + y}, {9, 12}, {5, 8 + y}, {9, 16}}), {l.hair.hi, l.hair.hi, 'W'}, 1, 0, false);
}
void saucepan(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(rows(0, 13, " ####/#######/ ######"), wood, 1, 1).part(rows(6, 9, " ###########/#############") | box(6, 11, 13, 9), l.hat);
    a.part(box(5, 18, 16, 2), l.trim, 1, 0).put(8, 11, "WW/W/W").put(14, 13, "0/00/ 0");
}

// Ranger

void feather(Art& a, const Look& l, const Pose& p) {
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
    a.part(rows(0, 8, "   ###/  #####/  #####/  ######/  ######/   ######"), "ps6", 1, 1).put(0, 10 - p.swing, "hh0W/ g");
}
void straw_hat(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.skin);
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

void locks(Art& a, const Look& l, const Pose& p) { a.part(oval(3, 16, 8, 8, 2) | oval(1 + p.swing, 21, 8, 7, 2), l.hair); }
void pointed(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(poly({{8, 18}, {18, 18}, {15, 11}, {10, 5}, {3, 4}, {2, 6}, {7, 9}}), l.hat);
    a.part(oval(3, 16, 19, 5, 2.2), l.hat, 1, 1).part(rows(8, 15, "##########/ ########"), l.trim, 1, 0);
    a.put(1 - p.swing, 6 + p.swing, "  0/ gh/ghhh/hiWi/hiWi/ghhg");
}
void mushroom(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(oval(3, 16, 20, 5, 2.2), l.trim, 0, 1).ball(oval(1, 6, 24, 19, 2.2) & box(0, 0, 27, 19), l.hat, 0, 1);
    a.put(6, 9, " oo/oWoo/oooo/ oo").put(14, 8, " o/oWo/ oo").put(11, 14, " oo/oWoo/ oo").put(20, 13, "oo/on").put(3, 15, "oo/oo");
}

// Assassin

void ribbons(Art& a, const Look& l, const Pose& p) {
    a.part(rows(0, 14 + p.swing, "  ###/########/ #########/   ######"), l.trim, 1, 1);
    a.part(rows(0, 20 - p.swing, "     ###/  #######/########/######/ ##"), l.trim, 1, 1);
}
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
    const char* eye[] = {" ooo/onWo/ooo", "n n/ n/n n", "/nnnn"};
    a.put(13, 18, eye[p.face]);
}
void fox_mask(Art& a, const Look& l, const Pose& p) {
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
    a.put(1, 7 - p.swing, " ll/lWkl/lkkl/ ll").put(4, 13 + p.swing, "ll/lk").part(oval(3, 17 + p.swing, 8, 7, 2.2), l.hair);
}
void goggles(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(oval(3, 10, 9, 9, 2) | oval(6, 5, 10, 10, 2) | oval(12, 7, 9, 9, 2) | oval(5, 9, 15, 10), l.hair);
    a.put(8, 7, " xx/x").put(5, 12, " xx/x").put(15, 9, "xx/  x").recolour(pink, l.hair);
    a.put(9, 17, " hhh hhh/hlWkhlWkh/hlkjhlkjh/ ggg ggg");
}
void flask(Art& a, const Look& l, const Pose& p) {
    a.part(box(9, 5, 6, 3), wood, 1, 1).part(box(9, 8, 6, 4) | oval(4, 10, 17, 15, 2.2), clear, 1, 1);
    const Shape drink = poly({{0, 14. + 2 * p.swing}, {27, 16. - 2 * p.swing}, {27, 30}, {0, 30}});
    a.part(drink & oval(5, 11, 15, 13, 2.2), l.hair, 1, 2, false)
        .put(7, 12, " WW/WW/W")
        .put(8, 17 + p.swing, "x")
        .put(13, 15 - p.swing, "xx/xx");
    eyes(a, 11, 18, p, "W0  W0/00  00/00  00/  00");
}

// Engineer

void boiler(Art& a, const Look& l, const Pose& p) {
    a.part(box(4, 14, 3, 12), steel, 0, 1).part(box(3, 13, 5, 2), steel, 1, 1).part(oval(2, 22, 9, 10, 3), l.extra);
    a.put(2, 8 + p.swing, " 77/7887/ 77");
}
void hard_hat(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.ball(oval(6, 11, 13, 13, 2.2) & box(0, 0, 27, 19), l.hat, 1, 1).part(box(6, 18, 15, 2), l.hat, 1, 0);
    a.part(oval(14, 12, 5, 5, 2), steel, 0, 1).put(15, 13, "WWi/Wii");
}
void diving_bell(Art& a, const Look& l, const Pose& p) {
    a.part(rows(9, 7, " ######/########/########"), l.hat, 1, 1).ball(oval(4, 9, 18, 16, 2.4), l.hat, 1, 1).put(5, 16, "i///i");
    a.part(oval(8, 13, 13, 12, 2.4), l.trim, 1, 1).fill(oval(9, 14, 11, 10, 2.4), 'm').put(11, 15, "  oo/ oo/oo");
    a.fill(oval(10, 18, 9, 6, 2.4), l.skin.mid);
    eyes(a, 12, 19, p, "W0  W0/00  00/00  00");
}

// Vampire

void bat_cloak(Art& a, const Look& l, const Pose& p) {
    a.part(poly({{1, 11}, {8, 17}, {18, 17}, {25, 11}, {24, 22}, {18, 28}, {8, 28}, {2, 22}}), l.trim);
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
void fangs(Art& a, const Look& l, const Pose& p) {
    a.fill(rows(9, 18, "   ### ###/  ########/ #########/##########"), l.skin.mid);
    face(a, l, p, "0HHHHHH0/I00II00I/I0bII0bI/ IW00WI");
}
void widows_peak(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.hair, 1, 1).put(8, 15, "   ttt/ tt/ t/t/t").put(14, 15, "tt/  t").recolour(violet, l.hat);
    fangs(a, l, p);
}
void bat_wings(Art& a, const Look& l, const Pose& p) {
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
    a.fill(box(10, 18, 9, 1), l.hat.lo).put(11, 19, "W   W");
}

// Paladin

Shape rays(double x, double y, double reach, int count, double turn) {
    std::vector<std::pair<double, double>> corners;
    for (int i = 0; i < 2 * count; ++i) {
        const double way = (i / 2. + turn) * 2 * std::numbers::pi / count, far = i % 2 ? reach * .58 : reach;
        corners.push_back({x + std::cos(way) * far, y + std::sin(way) * far});
    }
    return poly(corners);
}
void sun(Art& a, const Look& l, const Pose& p) {
    a.part(rays(12.5, 19, 12.5, 8, p.swing * .5), l.hair, 0, 0).part(oval(4, 10.5, 17, 17, 2), l.hair, 1, 1);
}
void great_helm(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.hat).part(box(6, 19, 13, 2) | box(13, 14, 2, 6), l.trim, 1, 0, false);
    a.fill(box(10, 21, 9, 3), '0').put(11, 22, p.face == awake ? "iW   iW" : "");
}
void lion(Art& a, const Look& l, const Pose& p) {
    for (int x : {5, 15}) a.part(oval(x, 11, 5, 5, 2), l.hat, 1, 1).put(x + 2, 13, "G");
    a.part(skull, l.hat).part(oval(10, 20, 9, 5, 2.4), bone, 1, 1).put(14, 20, "000/ 0").put(11, 23, " 00000/  W W");
    eyes(a, 10, 17, p, "00   00/W0   0W");
}

// Elf

void long_hair(Art& a, const Look& l, const Pose& p) {
    a.part(rows(1, 16 + p.swing, R"(
               ####
             ######
            #######
           ########
          #########
         #########
        ##########
        ##########
        #########
        #########
         ######
         #####
          ##)"),
           l.hair);
}
void ears(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(rows(0, 16, "##/#####/ #######/  ########/    ######/       ##"), {l.skin.lo, l.skin.mid, l.skin.mid}, 1, 1);
    a.part(rows(9, 17, "##########"), l.trim, 1, 0).put(12, 12, "   l/  lk/ lkk/ kj/ j").recolour(green, l.hat);
}
void moth_wings(Art& a, const Look& l, const Pose& p) {
    both_sides(a, oval(p.swing, 11, 11, 10, 2.2) | oval(2 + p.swing, 19, 9, 9, 2), l.trim);
    for (int x : {3 + p.swing, 20 - p.swing}) a.put(x, 15, " i/ihi/ i");
}
void antennae(Art& a, const Look& l, const Pose& p) {
    ears(a, l, p);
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

void brush(Art& a, const Look& l, const Pose& p) {
    const Shape tail = rows(0, 20 + p.swing, "  ###/ #####/######/#######/########/ ########/  #######/    #####");
    a.part(tail, l.hat).fill(tail & oval(-2, 18 + p.swing, 7, 7, 2), l.hair.mid);
}
void wolf(Art& a, const Look& l, const Pose& p) {
    const int y = p.bob;
    boots(a, 8, 31, p.feet, l.hat);
    a.part(oval(7, 23 + y, 12, 9, 2.8), l.hat).fill(rows(11, 24 + y, "#######/#######/ #####/  ###"), l.hair.mid);
    a.part(box(8, 29 + y, 10, 3), l.trim, 0, 1).part(oval(4, 24 + y, 5, 7, 2.4), l.hat, 1, 1);
}
void muzzle(Art& a, const Look& l, const Pose& p) {
    a.part(rows(15, 7, "  ##/  ##/ ####/ ####/#####/#####"), l.hat, 1, 1);
    a.part(rows(3, 12, R"(
             ########
           ############
          ##############
          ##############
         ###############
         ###############
        ################
         ###############
          ##############
        ###############
          ############
            ###)"),
           l.hat);
    a.part(rows(6, 6, " ##/ ###/#####/######/######/######/ #####"), l.hat, 1, 1).put(8, 9, "GG/GGG/ GG");
    a.part(oval(12, 17, 11, 7, 3), l.hair, 1, 1).put(20, 18, "00/00").put(12, 21, "0      000/ 000000/  W  W");
    eyes(a, 9, 15, p, "00    00/i00  00i/iii  iii");
}
void fleece(Art& a, const Look& l, const Pose& p) {
    muzzle(a, l, p);
    const Shape top = oval(3, 9, 7, 7, 2) | oval(7, 6, 7, 7, 2) | oval(12, 7, 7, 7, 2) | oval(16, 10, 5, 5, 2) | oval(5, 9, 13, 6);
    a.part(top | oval(2, 14, 6, 6, 2) | oval(1, 18, 7, 7, 2), l.trim, 1, 1).part(rows(0, 13, "  ####/######/#####/ ###"), wood, 1, 1);
}

// Priest

void stole(Art& a, const Look& l, const Pose& p) { a.part(rows(3, 24 + p.swing, "   ####/ ######/######/####/##"), l.trim, 1, 1); }
void candle(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.hair);
    face(a, l, p, "HHHHHHHH/I00II00I/0IIIIII0/ xI00Ix");
    a.part(oval(3, 15, 19, 5, 2.2), gold, 1, 1).part(oval(0, 14, 6, 6, 2) - oval(2, 16, 2, 2, 2), gold, 1, 1);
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
    if (p.face == asleep)
        a.put(12, 4, " 7/7/ 7/ 0");
    else
        a.part(rows(10, 2, p.swing ? "   #/  ##/ ###/#####/#####/#####/ ###" : "  #/  ##/  ###/#####/#####/#####/ ###"), l.extra, 0, 1);
}
void cake(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(oval(3, 16, 19, 4, 2.2), pale, 1, 1).part(box(6, 10, 13, 8), l.hat, 0, 2).fill(box(6, 14, 13, 1), 'W');
    a.part(rows(5, 8, " #############/###############/###############/### ### #### ##/ #   #   ##  #"), l.trim, 1, 0);
    for (int x : {8, 12, 16}) a.put(x, 5, "B/q/B").put(x, 2 + (x / 4 + p.swing) % 2, p.face == asleep ? "" : "e/i");
}

// Druid

void old_man(Art& a, const Look& l, const Pose& p) {
    a.part(skull | rows(5, 13, "    #  #  #/  ##########"), l.hair);
    face(a, l, p, "llHHHHll/I00II00I/I00II00I/I00II00I");
    a.part(rows(8, 23, R"(
        ##
        ###########
        ############
        ############
         ##########
         #########
          #######
           ####)"),
           "klW", 1, 1)
        .part(rows(10, 24, "#### ####/#### ####/##     ##"), "lWW", 0, 0)
        .recolour(green, l.hair);
}
void antlers(Art& a, const Look& l, const Pose& p) {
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
    a.put(18, 1 + p.swing, " rr/qW0h/qqq/ q");
}

// Robot

void cord(Art& a, const Look& l, const Pose& p) {
    a.fill(rows(2, 28 - p.swing, p.swing ? "  ##  ##/ #  ##" : "      ##/  # ##/   ##"), l.trim.mid).put(0, 28, "CC /  hh/  hh/CC");
}
void windup(Art& a, const Look&, const Pose& p) {
    const Shape key = (oval(0, 22, 5, 6, 2) | oval(0, 28, 5, 6, 2)) - box(2, 24, 1, 2) - box(2, 30, 1, 2);
    a.part(box(3, 27, 6, 2), gold, 0, 0).part(p.swing ? box(1, 24, 3, 8) : key, gold, 1, 1);
}
void tin(Art& a, const Look& l, const Pose& p) {
    boots(a, 8, 31, p.feet, steel);
    a.part(box(8, 25 + p.bob, 9, 7), l.cloth).put(12, 27 + p.bob, "ihh/ihh");
}
void screen(Art& a, const Look& l, const Pose& p) {
    const char* faces[] = {" oo  oo/ oo  oo/ oo  oo//o oo o", "o o  o o/ o    o/o o  o o", "/mmm  mmm"};
    a.fill(oval(9, 16, 10, 7, 5), '0').put(10, 17, faces[p.face]).recolour(cyan, l.hat);
}
void antenna(Art& a, const Look& l, const Pose& p) {
    a.part(rows(8 - p.swing, 4, "###/###/###"), ember, 1, 1).part(rows(9, 7, "#/##/ #/ #/ ##/  #/  #"), steel, 0, 0);
    a.part(oval(5, 13, 15, 12, 5), cyan);
    screen(a, l, p);
    a.part(box(4, 17, 3, 5), gold, 1, 1);
}
void toaster(Art& a, const Look& l, const Pose& p) {
    for (int x : {8, 14}) a.part(oval(x, 6 + p.swing * 2 + x / 14, 5, 9, 4), straw, 1, 1);
    a.part(oval(4, 12, 17, 13, 4), steel);
    screen(a, l, p);
    a.part(box(3, 18, 3, 4), l.trim, 1, 1);
}

// Viking

void braid(Art& a, const Look& l, const Pose& p) { a.part(oval(3, 20 + p.swing, 5, 9, 2), l.hair, 1, 1); }
void whiskers(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.hair);
    face(a, l, p, "ddHHHHdd/I00II00I/I00II00I/I00II00I");
    a.part(rows(7, 24, R"(
        #############
        #############
        #############
         ###########
         ####  ####
          ###   ###
           #     #)"),
           l.hair, 1, 1);
    a.part(rows(10, 24, " ### ###/#### ####/##     ##"), {l.hair.mid, l.hair.hi, l.hair.hi}, 0, 0).put(9, 28, "hhh   hhh");
}
void horns(Art& a, const Look& l, const Pose& p) {
    whiskers(a, l, p);
    a.part(oval(6, 12, 13, 14, 2.2) & box(0, 0, 27, 20), l.hat, 1, 1).part(box(6, 19, 13, 2), l.trim, 1, 0);
    both_sides(a, rows(0, 7, " ##/###/###/####/#####/ ######/  #####/    ##"), l.extra);
}
void longship(Art& a, const Look& l, const Pose& p) {
    whiskers(a, l, p);
    const Shape sail = oval(5 + p.swing, 3, 17, 8, 4);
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
    for (int x : {6, 11, 16}) a.part(oval(x, 14, 4, 4, 2), l.trim, 1, 1);
}

// Necromancer

void rags(Art& a, const Look& l, const Pose& p) {
    a.part(rows(2, 24 + p.swing, R"(
            #######
           ########
          #########
         ##########
        ###########
         ## ## ####
         #  #   ##)"),
           l.cloth, 1, 1);
}
void ghost_lamp(Art& a, const Look& l, const Pose& p) {
    a.part(oval(10, 4, 5, 5, 2) - oval(11, 5, 3, 3, 2), l.hat, 1, 1).part(poly({{5, 13}, {20, 13}, {18.5, 24}, {6.5, 24}}), l.hat, 1, 1);
    a.fill(poly({{6, 13}, {19, 13}, {17.5, 24}, {7.5, 24}}), '0');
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
    a.part(poly({{12.5, 6}, {21, 14}, {4, 14}}), l.hat, 1, 1).part(box(6, 23, 13, 2), l.hat, 1, 1);
}
void pumpkin(Art& a, const Look& l, const Pose& p) {
    a.part(rows(10, 5, "  ####/ ###/ ##/ ##/####"), green, 1, 1).part(oval(3, 9, 19, 16, 2.4), l.hat);
    a.fill(rows(7, 10, "  #    #    #/ #      #    #/ #      #    #"), l.hat.lo);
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
const struct {
    int hero, skin;
    Look look;
} earned[] = {
    {7, 6, {blaze, armour, great_helm, gold, cyan, white, gold, gold}},
    {7, 8, {sun, armour, great_helm, night, ember, "1st", ember, ember}},
    {12, 3, {cord, tin, ghost_lamp, white, cyan, red, white, steel}},
};

// Portraits: the same head, twice as near, at 7 to 24, 8 to 25.

const Shape near_skull = oval(7, 8, 18, 18, 2.6);

void near_face(Art& a, const Look& l, char iris, const char* mouth = "0  0/ 00") {
    const Shape all = oval(11, 13, 14, 13, 2.8);
    const std::string eye = std::string("000/0W0/000/0") + iris + "0/" + iris + iris + iris, cheek(2, l.skin.hi);
    a.fill(all, l.skin.mid).fill(all & box(0, 0, 32, 17), l.skin.lo);
    a.put(13, 17, eye).put(20, 17, eye).put(11, 22, cheek).put(23, 22, cheek).put(17, 22, mouth);
}
void near_beard(Art& a, Ramp r) {
    a.part(rows(7, 18, R"(
        ##
        ###
        ####            ##
        #####          ###
        ####################
        ####################
        ####################
        ####################
         ##################
         ##################
          ################
           ####  ###  ###)"),
           r);
    a.part(rows(10, 21, R"(
           #####  #####
         ####### #######
        ######## ########
        #####       #####
         ##           ##)"),
           {r.mid, r.hi, r.hi}, 0, 1)
        .part(oval(17, 19, 5, 4, 2), skin, 1, 1);
}
void near_sides(Art& a, const Shape& left, Ramp r) {
    for (const Shape& s : {left, mirror(left, 32)}) a.part(s, r, 1, 1);
}

void knight(Art& a, const Look& l) {
    a.part(oval(4, 0, 22, 20, 2.2) - oval(10, 8, 22, 20), l.hair).ball(oval(6, 5, 20, 21, 2.5), l.hat, 1, 1.2);
    near_face(a, l, 'q');
    a.part(box(11, 13, 15, 2) | box(11, 14, 2, 10), l.trim, 1, 1);
}
void ranger(Art& a, const Look& l) {
    a.part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'k', "000");
    a.part(poly({{12, 6}, {5, 0}, {1, 0}, {0, 2}, {6, 9}, {11, 11}}), l.cloth, 1, 1).part(oval(0, 9, 32, 7, 2.2), l.hat);
    a.part(oval(8, 1, 8, 9, 2.6) | oval(14, 1, 9, 9, 2.6) | box(8, 5, 15, 7), l.hat).part(box(8, 9, 15, 3), l.trim, 1, 1);
}
void mage(Art& a, const Look& l) {
    a.part(oval(4, 12, 10, 18, 2.4), l.hair).part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'n');
    a.part(poly({{8, 12}, {24, 12}, {20, 5}, {13, 0}, {4, 0}, {3, 2}, {9, 5}}), l.hat);
    a.part(oval(2, 10, 28, 6, 2.2), l.hat, 1, 1).part(box(9, 9, 14, 2), l.trim, 1, 0);
    a.put(1, 3, "  00/ ghhg/ghhhhg/hiWWih/hiWWih/hiWWih/ghhhhg");
}
void assassin(Art& a, const Look& l) {
    a.part(oval(5, 5, 21, 22, 2.5) | poly({{8, 8}, {12, 2}, {20, 7}}), l.hat, 1, 3).fill(oval(10, 9, 15, 16, 2.4), '0');
    a.part(oval(9, 8, 16, 17, 2) - oval(14, 7, 14, 14, 2), l.hair, 1, 1, false);
    a.put(16, 14, "  ooooo/ onnWWo/onnnWno/ onnno/  ooo");
}
void alchemist(Art& a, const Look& l) {
    a.part(oval(4, 13, 9, 13, 2), l.hair).part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'k', "0000/0WW0/ 00");
    a.part(oval(3, 5, 11, 10, 2) | oval(7, 0, 13, 12, 2) | oval(16, 2, 12, 11, 2) | oval(5, 5, 21, 9), l.hair);
    a.put(10, 2, " xxx/xx/x").put(19, 4, " xx/x");
    for (int x : {11, 18}) a.part(oval(x, 10, 7, 7, 2.2), l.trim, 1, 1).part(oval(x + 1, 11, 5, 5, 2.2), green, 0, 1).put(x + 2, 12, "W");
}
void engineer(Art& a, const Look& l) {
    a.part(box(4, 7, 4, 22), steel, 1, 1).part(box(2, 5, 7, 3), steel, 1, 1).part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'h', "0WW0");
    a.ball(oval(6, 3, 20, 20, 2.4) & box(0, 0, 32, 14), l.hat, 1, 1).part(box(6, 13, 23, 3), l.hat, 1, 1);
    a.part(oval(17, 4, 8, 8, 2), steel, 1, 1).fill(oval(18, 5, 6, 6, 2), 'i').put(19, 6, "WWW/WW");
}
void vampire(Art& a, const Look& l) {
    a.part(poly({{0, 4}, {9, 13}, {23, 13}, {32, 4}, {30, 22}, {24, 30}, {8, 30}, {2, 22}}), l.trim, 1, 3);
    a.part(near_skull, l.hair, 1, 1).put(9, 11, "   ttttt/ ttt/tt/tt/t");
    near_face(a, l, 'b', "00000/W0 W0");
    a.fill(rows(11, 11, "##############/####   ###   #/###     #/##/#"), l.hair.mid).put(12, 16, "000     000/  000  00");
}
void paladin(Art& a, const Look& l) {
    a.part(rays(16, 16, 16, 10, .5), l.hair, 0, 0).part(oval(4, 4, 24, 24, 2), l.hair, 1, 1);
    a.part(near_skull, l.hat).part(box(7, 13, 18, 3) | box(16, 8, 3, 18), l.trim, 1, 1, false);
    a.fill(box(11, 16, 14, 4), '0').put(13, 17, "iWW   iWW/ii    ii").put(12, 22, "0 0    0 0/0 0    0 0");
}
void elf(Art& a, const Look& l) {
    a.part(oval(2, 11, 13, 24, 2.4), l.hair).part(near_skull, l.hair);
    near_face(a, l, 'k');
    const Ramp ear = {l.skin.lo, l.skin.mid, l.skin.mid};
    a.part(poly({{13, 17}, {5, 10}, {0, 9}, {1, 13}, {6, 19}, {12, 22}}), ear, 1, 1).put(4, 13, "G/ GG/  GG/   G");
    a.part(box(10, 12, 15, 2) & near_skull, l.trim, 1, 0).part(poly({{17, 12}, {16, 5}, {22, 1}, {22, 8}}), l.hat, 1, 1);
}
void werewolf(Art& a, const Look& l) {
    a.part(poly({{18, 10}, {23, 0}, {27, 12}}), l.hat, 1, 1);
    a.part(oval(4, 7, 22, 19, 2.5) | poly({{0, 17}, {7, 12}, {12, 27}, {3, 26}, {4, 21}}), l.hat);
    a.part(poly({{5, 13}, {7, 0}, {16, 9}}), l.hat, 1, 1).put(8, 4, "G/GG/GGG/GGGG/GGG");
    a.part(rows(13, 15, R"(
               #######
            ###########
          ##############
         ################
        #################
        #################
        #################
        ################
         ##############
          ############)"),
           l.hair);
    a.put(25, 14, "0000/0W000/00000/ 000").put(14, 21, "0          0000/ 00000000000/  W  WW WWW/     W");
    a.put(9, 11, "000       000/ 0000   0000/ iii00 00iii/  i0i   i0i/   ii   ii");
}
void priest(Art& a, const Look& l) {
    a.part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'E');
    a.fill(box(12, 17, 13, 5), l.skin.mid).put(13, 18, "0  0   0 0/0  0   0 0/ 00     0");
    a.part(oval(2, 11, 28, 6, 2.2), gold, 1, 1).part(oval(0, 9, 8, 8, 2) - oval(2, 11, 4, 4, 2), gold, 1, 1);
    a.part(box(9, 7, 14, 7), l.hat, 0, 2)
        .fill(rows(8, 6, R"(
         ############
        ################
        ################
        #### #### #####
        ###   ##   ###
         ##    #    ##)"),
              l.hat.hi)
        .part(rows(13, 0, "   #/  ###/ ####/######/######/ ####"), l.extra, 0, 1);
}
void druid(Art& a, const Look& l) {
    near_sides(a, rows(0, 0, R"(
        ##   ##
        ##   ##  ##
         ### ##  ##
          #######  ##
            ####  ##
             ######
               ####
                ###
                ###)"),
               l.hat);
    a.part(near_skull, l.hair);
    near_face(a, l, 'k');
    near_beard(a, "klW");
    a.put(12, 14, " WWWW  WWWW/WWWW    WWW");
}
void robot(Art& a, const Look& l) {
    a.part(rows(10, 3, "###/ ##/  ##/  ##/ ##"), steel, 0, 0).part(oval(8, 0, 5, 5, 2), ember, 1, 1);
    a.part(oval(4, 7, 24, 20, 4.5), l.hat).part(box(2, 13, 5, 8), gold, 1, 1).fill(oval(9, 11, 17, 12, 5), '0');
    a.put(12, 13, "ooo    ooo/ooo    ooo/ooo    ooo/ooo    ooo//  o    o/   oooo");
}
void viking(Art& a, const Look& l) {
    a.part(near_skull, l.hair);
    near_face(a, l, 'q');
    near_beard(a, l.hair);
    a.part(oval(6, 3, 20, 22, 2.4) & box(0, 0, 32, 13), l.hat).part(box(6, 12, 20, 3) | box(15, 4, 3, 9), l.trim, 1, 1);
    a.put(12, 15, "ddddd  dddd/ ddd    ddd");
    near_sides(a, rows(0, 0, " ##/###/###/####/#####/ ######/ ######/  #####"), l.extra);
}
void necromancer(Art& a, const Look& l) {
    a.part(oval(12, 0, 8, 7, 2) - oval(14, 2, 4, 4, 2), l.hat, 1, 1).part(poly({{4, 10}, {28, 10}, {25, 26}, {7, 26}}), l.hat, 1, 1);
    a.fill(poly({{7, 10}, {25, 10}, {22.5, 26}, {9.5, 26}}), '0')
        .put(9, 11, R"(
              l
         l   ll  l
         ll lll ll
         lllllllll
        lllllllllll
        lllllllllll
        lllllllllll
        kllllllllll
         kllllllll
         kklllllll
          kl ll l
          kl ll l)")
        .put(11, 16, "000  000/000  000/000  000/ 0  0 0/   00");
    a.part(poly({{16, 2}, {31, 11}, {1, 11}}), l.hat, 1, 1).part(box(6, 25, 20, 3), l.hat, 1, 1);
}

Art portrait(void (*draw)(Art& a, const Look& l), const Look& l) {
    Art head(32, 32);
    draw(head, l);
    const Art shoulders = Art(34, 33).part(oval(5, 25, 24, 16, 2.6), l.cloth, 1, 3).part(oval(9, 24, 16, 6, 2.4), l.trim, 1, 1);
    return lay(shoulders, head, 1, 1).rim().outline().centre();
}

// Skills: 20 x 20, one function each.

Art icon() { return Art(20, 20); }

Art gun(Art a, int x, int y) {
    a.part(box(x, y + 1, 10, 3), steel, 1, 1).part(box(x + 9, y, 2, 5), gold, 1, 1).put(x, y + 4, "FEED/FED");
    return cell(a, x + 3, y, 5, 4);
}
Art two_guns() { return gun(gun(icon(), 1, 3), 5, 11).put(12, 4, " o/oWo/ o").put(16, 12, " o/oWo/ o").outline(); }
Art three_guns() { return gun(gun(gun(icon(), 1, 1), 6, 7), 1, 13).put(13, 2, "oWo").put(18, 8, "o").put(13, 14, "oWo").outline(); }

Art roll() {
    const Shape turn = oval(1, 1, 17, 17, 2) - oval(6, 6, 7, 7, 2) - box(9, 10, 11, 10);
    return icon().part(turn, cyan, 1, 1).part(poly({{10, 9}, {19, 9}, {14.5, 15}}), cyan, 0, 1, false).outline();
}
Art dash_shot() { return gun(icon().put(1, 5, "oooooo///  ooo///ooooo///   oooooo"), 7, 6).outline(); }

Art lightning() {
    Art a = icon().part(poly({{7, 6}, {15, 6}, {12, 11}, {16, 11}, {6, 19}, {9, 13}, {5, 13}}), "hiW", 1, 0);
    return a.part(oval(1, 3, 8, 6, 2) | oval(4, 1, 9, 8, 2) | oval(11, 2, 8, 7, 2), violet, 1, 1).outline();
}
Art ice_wall() {
    const Shape sides = poly({{1, 18}, {1, 9}, {4, 5}, {7, 10}, {7, 18}}) | poly({{13, 18}, {13, 8}, {16, 4}, {19, 9}, {19, 18}});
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
    const Art others = icon().part(slide(ghost, 1, 2) | slide(ghost, 13, 2), violet, 1, 1).put(3, 6, "o o         o o").outline();
    Art self = icon().part(slide(ghost, 7, 7) | slide(ghost, 6, 8), "1pq", 1, 1).put(7, 10, " II/II/I/II/ III").put(10, 11, "oo/oW");
    return lay(others, self.outline(), 0, 0);
}

Art bottle(Ramp drink, const Shape& glass, const char* sign) {
    Art a = icon().part(box(8, 1, 4, 3), wood, 1, 1).part(box(8, 4, 4, 4) | glass, clear, 1, 1);
    return a.part(glass & slide(glass, 1, 0) & slide(glass, -1, -1) & box(0, 10, 20, 9), drink, 0, 1, false).put(7, 12, sign).outline();
}
Art fire_bottle() { return bottle(ember, oval(2, 6, 16, 13, 2.2), "  i/ ii/ iWi/iWWi/ WW"); }
Art poison_bottle() { return bottle(green, poly({{8, 5}, {12, 5}, {18, 18}, {2, 18}}), " WWWW/W0W0W/WWWWW/ W W"); }

Art turret() {
    Art a = icon().part(poly({{9, 11}, {12, 11}, {18, 19}, {15, 19}, {10.5, 14}, {6, 19}, {3, 19}}), wood, 1, 1);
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
    Art a = icon().part(oval(1, 3, 18, 14, 2), violet).part(oval(3, 5, 14, 10, 2), pink, 1, 1);
    return a.fill(oval(5, 6, 10, 8, 2), '0').put(3, 8, " xWWx").outline();
}

Art sun_shield() {
    const Shape all = box(2, 1, 16, 9) | poly({{2, 10}, {18, 10}, {16, 14}, {10, 18}, {4, 14}});
    Art a = icon().part(all, gold, 1, 1).part(all & slide(all, 2, 2) & slide(all, -2, 2) & slide(all, 0, -2), blue, 1, 1);
    return a.part(oval(7, 5, 6, 6, 2), gold, 1, 0).put(9, 3, "ii//////////ii").put(5, 7, "i         i").outline();
}
Art giant_fist() {
    Art a = icon().part(poly({{4, 13}, {15, 13}, {18, 19}, {1, 19}}), blue, 1, 1).part(oval(2, 6, 15, 9, 3), gold);
    for (auto [x, y] : {std::pair{2, 3}, {6, 2}, {9, 2}, {13, 3}}) a.part(oval(x, y, 4, 8, 3.5), gold, 1, 1);
    return a.part(oval(2, 9, 10, 4, 2.6), gold, 1, 1).outline();
}

Art crosshair() {
    const Shape hairs = box(9, 1, 2, 6) | box(9, 13, 2, 6) | box(1, 9, 6, 2) | box(13, 9, 6, 2);
    Art a = icon().part(oval(2, 2, 16, 16, 2) - oval(4, 4, 12, 12, 2), cyan, 1, 1);
    return a.part(hairs, "noW", 0, 0).fill(box(9, 9, 2, 2), 'b').outline();
}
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
Art frenzy() { return lay(axe().flip(), axe(), 0, 0); }
Art split_shot() {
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

SPRITES {
    void (*const portraits[])(Art&, const Look&) = {knight, ranger,   mage,   assassin, alchemist, engineer, vampire,    paladin,
                                                    elf,    werewolf, priest, druid,    robot,     viking,   necromancer};
    Art (*const skills[][2])() = {
        {two_guns, three_guns}, {roll, dash_shot},  {lightning, ice_wall},    {dash_strike, phantoms}, {fire_bottle, poison_bottle},
        {turret, mech},         {bats, black_hole}, {sun_shield, giant_fist}, {crosshair, arrow_rain}, {wolf_form, claws},
        {green_light, prayer},  {paw, vines},       {charged_masts, drone},   {frenzy, split_shot},    {curse, plague_bomb},
    };
    for (const auto& [hero, skin, look] : earned) add_look("char_" + std::to_string(hero) + "_skin_" + std::to_string(skin), look);
    for (int i = 0; i < 15; ++i) {
        const std::string number = std::to_string(i);
        add_look("char_" + number, looks[i][0]);
        for (int skin : {1, 2}) add_look("char_" + number + "_skin_" + std::to_string(skin), looks[i][skin]);
        add("portrait_" + number, portrait(portraits[i], looks[i][0]));
        for (int skill : {0, 1}) add("skill_" + number + '_' + std::to_string(skill), skills[i][skill]().centre());
    }
}

}  // namespace

}  // namespace art
