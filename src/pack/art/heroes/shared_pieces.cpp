// Pieces that several heroes and skins wear.
#include <cmath>
#include <numbers>

#include "pack/art/heroes/look.h"

namespace art::hero {

// Corners alternate between full reach and .58 of it, so count rays take 2 * count corners. turn
// is measured in ray spacings, not radians: with count 4, corner 1 lies at 45 degrees, a turn of
// .5 moves the star on by 45, and a turn of 1 gives the same star again. Dividing by 2. rather
// than 2 keeps a tip and the notch after it from falling on one angle.
Shape rays(double x, double y, double reach, int count, double turn) {
    std::vector<std::pair<double, double>> corners;
    for (int i = 0; i < 2 * count; ++i) {
        const double way = (i / 2. + turn) * 2 * std::numbers::pi / count, far = i % 2 ? reach * .58 : reach;
        corners.push_back({x + std::cos(way) * far, y + std::sin(way) * far});
    }
    return poly(corners);
}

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

void face(Art& a, const Look& l, const Pose& p, const char* open) {
    const char* faces[] = {open, "H0HHHH0H/II0II0II/I0IIII0I/ xI00Ix", "HHHHHHHH/I000I000/IIIIIIII/ xIIIIx"};
    a.put(11, 21, faces[p.face]).recolour("HIx", l.skin);
}
void hair(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.hair);
    face(a, l, p);
}
// Unlike face, this recolours nothing, so the letters of open keep the tones they are written in.
// p.face has the same range, 0 to 2.
void eyes(Art& a, int x, int y, const Pose& p, const char* open) {
    const char* faces[] = {open, "0 0 0 0/ 0   0/0 0 0 0", "/000 000"};
    a.put(x, y, faces[p.face]);
}
void both_sides(Art& a, const Shape& left, Ramp r) {
    // The shape is mirrored before part() colours it, so each side is painted as a piece of its
    // own. Moving the copy 2 to the left brings the line between the two sides 1 to the left of
    // the middle of the 27.
    for (const Shape& s : {left, slide(mirror(left, 27), -2, 0)}) a.part(s, r, 1, 1);
}

// Bodies

void scarf(Art& a, Ramp r, const Pose& p) {
    // The second row covers x 9 to 15, and the four dark pixels from x 12 lie on its right end.
    // Both calls add p.bob, or the shadow would slip off the cloth.
    a.flat(rows(8, 25 + p.bob, "#########/ #######"), r).put(12, 26 + p.bob, std::string(4, r.lo));
}
// Painted from back to front. The boots take no p.bob and stay on row 31, so the feet keep their
// ground while the body moves above them.
void tunic(Art& a, const Look& l, const Pose& p) {
    a.part(rows(4, 25 + p.bob + p.tail, " ####/#####/ ###/  #"), l.trim, 0, 1);
    a.part(oval(8, 25 + p.bob, 9, 7, 3), l.cloth, 0, 2).put(9, 27 + p.bob, std::string{l.cloth.hi, l.cloth.hi, '/', l.cloth.hi});
    boots(a, 8, 31, p.feet);
    scarf(a, l.trim, p);
}
void armour(Art& a, const Look& l, const Pose& p) {
    // The tunic brings its scarf along, so the shoulder pieces have to follow it to lie on top.
    tunic(a, l, p);
    for (int x : {5, 14}) a.ball(oval(x, 25 + p.bob, 6, 5, 2.2), l.trim, 1, 1);
}
void robe(Art& a, const Look& l, const Pose& p) {
    boots(a, 8, 31, p.feet);
    // The hem takes half of the bob, so the robe is squeezed rather than moved: at a bob of 2 it
    // reaches from 27 to 33, 6 high instead of 7.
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

// What one hero has, and its skins keep.

void stole(Art& a, const Look& l, const Pose& p) { a.part(rows(3, 24 + p.swing, "   ####/ ######/######/####/##"), l.trim, 1, 1); }
void brush(Art& a, const Look& l, const Pose& p) {
    const Shape tail = rows(0, 20 + p.swing, "  ###/ #####/######/#######/########/ ########/  #######/    #####");
    // Cutting the oval with the tail keeps the second colour inside the fur. Both add p.swing and
    // so stay together.
    a.part(tail, l.hat).fill(tail & oval(-2, 18 + p.swing, 7, 7, 2), l.hair.mid);
}
// Here l.hat colours the feet and the body and l.hair the patch in front; l.cloth is not read, so
// changing it in a skin does nothing to this body.
void wolf(Art& a, const Look& l, const Pose& p) {
    const int y = p.bob;
    boots(a, 8, 31, p.feet, l.hat);
    a.part(oval(7, 23 + y, 12, 9, 2.8), l.hat).fill(rows(11, 24 + y, "#######/#######/ #####/  ###"), l.hair.mid);
    a.part(box(8, 29 + y, 10, 3), l.trim, 0, 1).part(oval(4, 24 + y, 5, 7, 2.4), l.hat, 1, 1);
}
// The order makes the depth: one ear goes under the head, the other over it, then the snout, and
// the eyes last. The pose changes only the eyes.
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
void old_man(Art& a, const Look& l, const Pose& p) {
    // Joined into one shape first, so that skull and side hair are coloured as one piece.
    a.part(skull | rows(5, 13, "    #  #  #/  ##########"), l.hair);
    face(a, l, p, "llHHHHll/I00II00I/I00II00I/I00II00I");
    // The recolour closes the chain because it works on the canvas as it then stands: green tones
    // left by the brows in face or by the beard turn into tones of l.hair.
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
    // The ramp is moved up one tone, mid for lo and hi for mid, so the moustache stands out from a
    // beard of the same hair.
    a.part(rows(10, 24, " ### ###/#### ####/##     ##"), {l.hair.mid, l.hair.hi, l.hair.hi}, 0, 0).put(9, 28, "hhh   hhh");
}
void tin(Art& a, const Look& l, const Pose& p) {
    boots(a, 8, 31, p.feet, steel);
    a.part(box(8, 25 + p.bob, 9, 7), l.cloth).put(12, 27 + p.bob, "ihh/ihh");
}
void screen(Art& a, const Look& l, const Pose& p) {
    const char* faces[] = {" oo  oo/ oo  oo/ oo  oo//o oo o", "o o  o o/ o    o/o o  o o", "/mmm  mmm"};
    // The signs are drawn in fixed letters, and the recolour then gives their cyan tones the
    // colour of l.hat.
    a.fill(oval(9, 16, 10, 7, 5), '0').put(10, 17, faces[p.face]).recolour(cyan, l.hat);
}
void fangs(Art& a, const Look& l, const Pose& p) {
    a.fill(rows(9, 18, "   ### ###/  ########/ #########/##########"), l.skin.mid);
    face(a, l, p, "0HHHHHH0/I00II00I/I0bII0bI/ IW00WI");
}
void ears(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(rows(0, 16, "##/#####/ #######/  ########/    ######/       ##"), {l.skin.lo, l.skin.mid, l.skin.mid}, 1, 1);
    a.part(rows(9, 17, "##########"), l.trim, 1, 0).put(12, 12, "   l/  lk/ lkk/ kj/ j").recolour(green, l.hat);
}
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
// Only the lower oval swings. It starts at row 21 while the upper one reaches to 24, and this
// overlap holds the hair together as it moves.
void locks(Art& a, const Look& l, const Pose& p) { a.part(oval(3, 16, 8, 8, 2) | oval(1 + p.swing, 21, 8, 7, 2), l.hair); }
void braid(Art& a, const Look& l, const Pose& p) { a.part(oval(3, 20 + p.swing, 5, 9, 2), l.hair, 1, 1); }
void blaze(Art& a, const Look& l, const Pose& p) {
    const double y = p.swing;
    // Only the tips take the swing; the other corners hold still, so the fire flickers without
    // leaving the head. At a swing of 1 the tip at 12, 4 goes to 11, 5.
    a.part(poly({{19, 18}, {20, 12}, {17, 8}, {13, 10}, {12 - y, 4 + y}, {8, 9}, {1, 3 + y}, {2, 8 + y}, {6, 14}, {9, 18}}), l.hair);
    a.part(poly({{17, 18}, {17, 12}, {12, 12}, {10 - y, 9 + y}, {9, 12}, {5, 8 + y}, {9, 16}}), {l.hair.hi, l.hair.hi, 'W'}, 1, 0, false);
}
// The ribbons take the swing with opposite signs: at 1 their top rows go from 14 and 20 to 15 and
// 19.
void ribbons(Art& a, const Look& l, const Pose& p) {
    a.part(rows(0, 14 + p.swing, "  ###/########/ #########/   ######"), l.trim, 1, 1);
    a.part(rows(0, 20 - p.swing, "     ###/  #######/########/######/ ##"), l.trim, 1, 1);
}
void boiler(Art& a, const Look& l, const Pose& p) {
    a.part(box(4, 14, 3, 12), steel, 0, 1).part(box(3, 13, 5, 2), steel, 1, 1).part(oval(2, 22, 9, 10, 3), l.extra);
    a.put(2, 8 + p.swing, " 77/7887/ 77");
}
void cord(Art& a, const Look& l, const Pose& p) {
    // A swing of 0 shows one picture of the loop and any other value the second, which also moves
    // by the swing. The ends at row 28 stay where they are.
    a.fill(rows(2, 28 - p.swing, p.swing ? "  ##  ##/ #  ##" : "      ##/  # ##/   ##"), l.trim.mid).put(0, 28, "CC /  hh/  hh/CC");
}

}  // namespace art::hero
