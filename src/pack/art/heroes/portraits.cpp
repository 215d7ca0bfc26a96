// Portraits: the same head, twice as near, at 7 to 24, 8 to 25.
#include "pack/art/heroes/look.h"

namespace art::hero {
namespace {

// The sheet is 32 x 32 here, and the heads below are fitted to this shape.
const Shape near_skull = oval(7, 8, 18, 18, 2.6);

void near_face(Art& a, const Look& l, char iris, const char* mouth = "0  0/ 00") {
    const Shape all = oval(11, 13, 14, 13, 2.8);
    // An eye is three wide and five high, with the iris in its two lowest rows. The sum starts
    // with a string, so the single letters are appended and not added up as numbers.
    const std::string eye = std::string("000/0W0/000/0") + iris + "0/" + iris + iris + iris, cheek(2, l.skin.hi);
    // The upper part of the face, down to row 16, is shaded as if under hair or a hat; the eyes
    // begin right below, on row 17.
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
    // The moustache takes the beard's ramp one step lighter, or it would not stand out from it.
    // The nose goes on last, over the place where its halves meet.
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
    // The mirror is as wide as the sheet, 32, so column 0 lands on 31.
    for (const Shape& s : {left, mirror(left, 32)}) a.part(s, r, 1, 1);
}

void knight(Art& a, const Look& l) {
    // A second oval is cut out of the first to leave the plume a crescent, and the helmet then
    // covers its inner edge.
    a.part(oval(4, 0, 22, 20, 2.2) - oval(10, 8, 22, 20), l.hair).ball(oval(6, 5, 20, 21, 2.5), l.hat, 1, 1.2);
    near_face(a, l, 'q');
    // Brow and cheek guard come after near_face, which would paint over them.
    a.part(box(11, 13, 15, 2) | box(11, 14, 2, 10), l.trim, 1, 1);
}
void ranger(Art& a, const Look& l) {
    a.part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'k', "000");
    // The feather goes before the hat, so the brim hides its lower end. The brim ends at row 15
    // and leaves the eyes on row 17 free.
    a.part(poly({{12, 6}, {5, 0}, {1, 0}, {0, 2}, {6, 9}, {11, 11}}), l.cloth, 1, 1).part(oval(0, 9, 32, 7, 2.2), l.hat);
    a.part(oval(8, 1, 8, 9, 2.6) | oval(14, 1, 9, 9, 2.6) | box(8, 5, 15, 7), l.hat).part(box(8, 9, 15, 3), l.trim, 1, 1);
}
void mage(Art& a, const Look& l) {
    a.part(oval(4, 12, 10, 18, 2.4), l.hair).part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'n');
    // The hat follows the face and covers the brow; the brim is laid over the cone's foot, and the
    // band over both.
    a.part(poly({{8, 12}, {24, 12}, {20, 5}, {13, 0}, {4, 0}, {3, 2}, {9, 5}}), l.hat);
    a.part(oval(2, 10, 28, 6, 2.2), l.hat, 1, 1).part(box(9, 9, 14, 2), l.trim, 1, 0);
    a.put(1, 3, "  00/ ghhg/ghhhhg/hiWWih/hiWWih/hiWWih/ghhhhg");
}
void assassin(Art& a, const Look& l) {
    // No near_face here: the hood is filled with dark, and a single eye is put on top of the
    // crescent at the end.
    a.part(oval(5, 5, 21, 22, 2.5) | poly({{8, 8}, {12, 2}, {20, 7}}), l.hat, 1, 3).fill(oval(10, 9, 15, 16, 2.4), '0');
    a.part(oval(9, 8, 16, 17, 2) - oval(14, 7, 14, 14, 2), l.hair, 1, 1, false);
    a.put(16, 14, "  ooooo/ onnWWo/onnnWno/ onnno/  ooo");
}
void alchemist(Art& a, const Look& l) {
    a.part(oval(4, 13, 9, 13, 2), l.hair).part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'k', "0000/0WW0/ 00");
    a.part(oval(3, 5, 11, 10, 2) | oval(7, 0, 13, 12, 2) | oval(16, 2, 12, 11, 2) | oval(5, 5, 21, 9), l.hair);
    a.put(10, 2, " xxx/xx/x").put(19, 4, " xx/x");
    // The goggles are pushed up: they cover rows 10 to 16, just above the eyes on row 17. Each
    // lens is one pixel smaller than its rim all round.
    for (int x : {11, 18}) a.part(oval(x, 10, 7, 7, 2.2), l.trim, 1, 1).part(oval(x + 1, 11, 5, 5, 2.2), green, 0, 1).put(x + 2, 12, "W");
}
void engineer(Art& a, const Look& l) {
    a.part(box(4, 7, 4, 22), steel, 1, 1).part(box(2, 5, 7, 3), steel, 1, 1).part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'h', "0WW0");
    // The helmet is cut after row 13, and the brim covers the cut. It runs to column 28 while the
    // dome ends at 25, so it juts out in front.
    a.ball(oval(6, 3, 20, 20, 2.4) & box(0, 0, 32, 14), l.hat, 1, 1).part(box(6, 13, 23, 3), l.hat, 1, 1);
    a.part(oval(17, 4, 8, 8, 2), steel, 1, 1).fill(oval(18, 5, 6, 6, 2), 'i').put(19, 6, "WWW/WW");
}
void vampire(Art& a, const Look& l) {
    // The collar goes first, so the head stands in front of it.
    a.part(poly({{0, 4}, {9, 13}, {23, 13}, {32, 4}, {30, 22}, {24, 30}, {8, 30}, {2, 22}}), l.trim, 1, 3);
    a.part(near_skull, l.hair, 1, 1).put(9, 11, "   ttttt/ ttt/tt/tt/t");
    near_face(a, l, 'b', "00000/W0 W0");
    // The hairline is painted over the finished face, narrowing row by row to a point in the
    // middle; the brows follow on top.
    a.fill(rows(11, 11, "##############/####   ###   #/###     #/##/#"), l.hair.mid).put(12, 16, "000     000/  000  00");
}
void paladin(Art& a, const Look& l) {
    // Rays and disc share the middle 16, 16, as the disc is 24 wide from 4. Keep them together
    // when moving either.
    a.part(rays(16, 16, 16, 10, .5), l.hair, 0, 0).part(oval(4, 4, 24, 24, 2), l.hair, 1, 1);
    a.part(near_skull, l.hat).part(box(7, 13, 18, 3) | box(16, 8, 3, 18), l.trim, 1, 1, false);
    // The helmet hides the whole face, so the eyes are put straight into the dark slit and the
    // holes for breath below it.
    a.fill(box(11, 16, 14, 4), '0').put(13, 17, "iWW   iWW/ii    ii").put(12, 22, "0 0    0 0/0 0    0 0");
}
void elf(Art& a, const Look& l) {
    a.part(oval(2, 11, 13, 24, 2.4), l.hair).part(near_skull, l.hair);
    near_face(a, l, 'k');
    // The third tone of a skin is its cheek, which would put a blush on the ear, so the middle one
    // is used twice.
    const Ramp ear = {l.skin.lo, l.skin.mid, l.skin.mid};
    a.part(poly({{13, 17}, {5, 10}, {0, 9}, {1, 13}, {6, 19}, {12, 22}}), ear, 1, 1).put(4, 13, "G/ GG/  GG/   G");
    // The band is cut to the skull, so it follows the curve of the head.
    a.part(box(10, 12, 15, 2) & near_skull, l.trim, 1, 0).part(poly({{17, 12}, {16, 5}, {22, 1}, {22, 8}}), l.hat, 1, 1);
}
void werewolf(Art& a, const Look& l) {
    // This ear goes before the head and the other one after it, so one stands behind and one in
    // front.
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
    // Eyes and brows come last, over the fur and the upper edge of the muzzle.
    a.put(9, 11, "000       000/ 0000   0000/ iii00 00iii/  i0i   i0i/   ii   ii");
}
void priest(Art& a, const Look& l) {
    a.part(near_skull, l.hair, 1, 1);
    near_face(a, l, 'E');
    // The box covers columns 12 to 24 and rows 17 to 21, and with them both open eyes that
    // near_face has just drawn. Closed lids are put in their place.
    a.fill(box(12, 17, 13, 5), l.skin.mid).put(13, 18, "0  0   0 0/0  0   0 0/ 00     0");
    a.part(oval(2, 11, 28, 6, 2.2), gold, 1, 1).part(oval(0, 9, 8, 8, 2) - oval(2, 11, 4, 4, 2), gold, 1, 1);
    // The candle stands in the dish drawn before it. Its wax is sixteen columns wide against
    // fourteen, so it runs over by one on both sides, and the flame goes on last.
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
    // The antlers go before the skull, which hides their roots.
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
    // The beard has a ramp of its own here, so it stays apart from the hair, and the brows are put
    // on last.
    near_beard(a, "klW");
    a.put(12, 14, " WWWW  WWWW/WWWW    WWW");
}
void robot(Art& a, const Look& l) {
    a.part(rows(10, 3, "###/ ##/  ##/  ##/ ##"), steel, 0, 0).part(oval(8, 0, 5, 5, 2), ember, 1, 1);
    a.part(oval(4, 7, 24, 20, 4.5), l.hat).part(box(2, 13, 5, 8), gold, 1, 1).fill(oval(9, 11, 17, 12, 5), '0');
    // The double slash leaves row 18 empty between the eyes and the mouth.
    a.put(12, 13, "ooo    ooo/ooo    ooo/ooo    ooo/ooo    ooo//  o    o/   oooo");
}
void viking(Art& a, const Look& l) {
    a.part(near_skull, l.hair);
    near_face(a, l, 'q');
    near_beard(a, l.hair);
    // The helmet comes after face and beard and is cut after row 12, where the band takes over.
    // The bar up the middle joins that band.
    a.part(oval(6, 3, 20, 22, 2.4) & box(0, 0, 32, 13), l.hat).part(box(6, 12, 20, 3) | box(15, 4, 3, 9), l.trim, 1, 1);
    a.put(12, 15, "ddddd  dddd/ ddd    ddd");
    near_sides(a, rows(0, 0, " ##/###/###/####/#####/ ######/ ######/  #####"), l.extra);
}
void necromancer(Art& a, const Look& l) {
    a.part(oval(12, 0, 8, 7, 2) - oval(14, 2, 4, 4, 2), l.hat, 1, 1).part(poly({{4, 10}, {28, 10}, {25, 26}, {7, 26}}), l.hat, 1, 1);
    // The ghost's letters are fixed and not recoloured, which is enough because portraits are
    // drawn from the plain look alone, whose hair is green.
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
    // Roof and base go on last, to cover the ends of the frame and the dark inside.
    a.part(poly({{16, 2}, {31, 11}, {1, 11}}), l.hat, 1, 1).part(box(6, 25, 20, 3), l.hat, 1, 1);
}

// The head is drawn on its own 32 x 32 sheet and laid at 1, 1 on a canvas of 34 x 33. That leaves
// one free pixel at the top and at both sides for the outline, and none at the bottom, where the
// shoulders run out of the picture. Rim and outline follow the joining, so no line parts the head
// from the shoulders.
Art portrait(void (*draw)(Art& a, const Look& l), const Look& l) {
    Art head(32, 32);
    draw(head, l);
    const Art shoulders = Art(34, 33).part(oval(5, 25, 24, 16, 2.6), l.cloth, 1, 3).part(oval(9, 24, 16, 6, 2.4), l.trim, 1, 1);
    return lay(shoulders, head, 1, 1).rim().outline().centre();
}

// The order of the functions is the order of the rows in looks, as the same i picks the drawing,
// the colours and the name. A new hero needs his place in both lists and a higher count in the
// loop.
SPRITES {
    void (*const portraits[])(Art&, const Look&) = {knight, ranger,   mage,   assassin, alchemist, engineer, vampire,    paladin,
                                                    elf,    werewolf, priest, druid,    robot,     viking,   necromancer};
    for (int i = 0; i < 15; ++i) add("portrait_" + std::to_string(i), portrait(portraits[i], plain_look(i)));
}

}  // namespace
}  // namespace art::hero
