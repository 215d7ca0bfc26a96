// The costumes of the Knight, the Ranger, the Mage, the Assassin, the Alchemist and the Engineer.
#include "pack/art/heroes/costume_pieces.h"

namespace art::hero {
namespace {

// Knight

void winged_helm(Art& a, const Look& l, const Pose& p) {
    // The wings go first, so that the helm drawn next covers their roots.
    both_sides(a, rows(0, 7 + p.swing, "#/###/#####/ #####/#######/ #######/  ######/ #######/   #####/     ###"), white);
    // The brim is cut with the skull and can't stick out past it. The crest lies over both.
    a.ball(skull, l.hat, 1, 1.2).part(box(9, 19, 10, 2) & skull, l.trim, 1, 0).part(poly({{12.5, 8}, {15, 19}, {10, 19}}), l.hat, 1, 1);
    a.put(12, 16, "o/n");
    face(a, l, p);
}
void fish(Art& a, const Look& l, const Pose& p) {
    a.part(poly({{7, 12}, {9, 4}, {12, 7}, {15, 5}, {18, 12}}), l.trim, 1, 1).ball(oval(3, 9, 21, 16, 2.1), l.hat);
    // The dark oval is the fish's open mouth, with a row of teeth. The face comes last and looks
    // out of it.
    a.fill(oval(9, 18, 14, 8, 2.4), 'a').put(11, 19, "W W W W W").put(16, 11, " WW/W00W/W00W/ WW");
    a.put(6, 13, "o  o/ o  o/o  o").part(poly({{9, 17}, {4, 19}, {7, 22}}), l.trim, 1, 0);
    face(a, l, p);
}
void cavalier(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    // These two rows under the nose belong to the awake face alone; another expression goes
    // without them.
    a.put(9, 21, p.face == awake ? "000W000W00/  00000000" : "");
    // swing moves one point of the feather and leaves the rest, so it nods at the end and stays
    // fixed at the hat.
    a.part(poly({{13, 13}, {8, 5}, {1, 6. + p.swing}, {0, 13}, {5, 11}}), white, 1, 1).part(oval(8, 10, 11, 9, 3), l.hat);
    a.part(poly({{2, 20}, {4, 16}, {18, 15}, {24, 9}, {24, 15}, {19, 19}}), l.hat, 1, 1).put(17, 16, "ih/hg");
}

// Ranger

void owl_hood(Art& a, const Look& l, const Pose& p) {
    both_sides(a, rows(4, 6, "#/##/####/#####/######"), l.hat);
    a.part(oval(4, 9, 17, 16, 2.6), l.hat);
    // The ring of letters starts 2 in from a disc 7 wide and is 3 wide itself, so it sits in the
    // middle: columns 8 to 10 in the disc from 6 to 12.
    for (int x : {6, 13}) a.part(oval(x, 11, 7, 7, 2), bone, 0, 1).put(x + 2, 13, "hhh/h0h/hhh");
    face(a, l, p);
    // Drawn after the face, as the beak hangs down over it.
    a.part(poly({{11, 17}, {15, 17}, {13, 22}}), gold, 1, 1);
}
void parrot(Art& a, const Look&, const Pose& p) {
    // The tail feathers keep their place while body and head rise by one with swing. The colours
    // are fixed, which is why the Look has no name here: it is there for the common signature.
    a.part(poly({{4, 24}, {1, 33}, {5, 29}}), blue, 1, 1).part(oval(1, 19 - p.swing, 6, 9, 2), green, 1, 1);
    a.part(oval(1, 16 - p.swing, 5, 5, 2), red, 1, 1).put(0, 18 - p.swing, "hh0/h");
}
void tricorn(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.put(14, 20, "00000/ 000/ 000");
    const Shape hat = poly({{2, 12}, {7, 13}, {12.5, 7}, {18, 13}, {24, 12}, {21, 19}, {5, 19}});
    // First the whole hat in the trim colour, then in its own colour the part it shares with
    // itself moved down by one. What stays uncovered is a thin line of trim along the upper edge.
    a.part(hat, l.trim, 1, 0).part(hat & slide(hat, 0, 1), l.hat, 0, 1, false).put(11, 12, " WWW/W0W0W/ WWW/W   W/ W W");
}
void aviator(Art& a, const Look& l, const Pose& p) {
    // The flap over the ear is joined to the skull, so that cap and flap are one piece.
    a.part(skull | box(6, 20, 4, 8), l.hat);
    face(a, l, p);
    for (int x : {9, 15}) a.part(oval(x, 14, 6, 6, 2), gold, 1, 1).put(x + 1, 16, " Wo/ on");
    // Two drawings of the propeller, a short and a long one, make it turn as swing changes.
    a.put(11, 9, p.swing ? "  CCC/   A/   A/   A/  AAA" : "CCCBCCC/   A/   A/   A/  AAA");
}
void star_helm(Art& a, const Look& l, const Pose& p) {
    // The skull covers the middle of the star and leaves the points. The visor is dark, so eyes()
    // puts lights on it where other hats call face().
    a.part(rays(13, 17, 12, 5, -.25), l.hat, 1, 2).ball(skull, l.hat).part(oval(9, 19, 11, 5, 3), night, 0, 0);
    eyes(a, 11, 20, p, "oo  oo/Wo  Wo");
}

// Mage

void ice_crown(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    // The crown is one zigzag from temple to temple, laid over the hair. Its tallest spike stands
    // at 12.5, the column that other hats use as their middle too.
    a.part(poly({{6, 18}, {3, 8}, {9, 13}, {9, 5}, {11, 11}, {12.5, 1}, {14, 11}, {17, 5}, {17, 13}, {22, 8}, {19, 18}}), l.hat, 1, 1);
    a.put(11, 14, " W/WqW/ W");
}
void cat_hat(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    both_sides(a, rows(5, 5, "#/##/###/####/#####/#####"), l.hat);
    // The brim comes after the crown of the hat and hides its lower edge.
    a.part(oval(5, 8, 15, 12, 3), l.hat).part(oval(2, 16, 21, 5, 2.2), l.hat, 1, 1).put(6, 7, "w           w/ww         ww");
    a.put(8, 11, "i0i   i0i/i0i   i0i/    x").put(2, 13, "888/ 88").put(20, 13, "888/88");
}
void turban(Art& a, const Look& l, const Pose& p) {
    // Takes the place of the hair() call in the other mages' hats, and has to come first so that
    // the turban lies on top.
    old_man(a, l, p);
    a.part(oval(3, 8, 19, 12, 2.2), l.hat)
        .part(poly({{3, 14}, {19, 9}, {21, 12}, {5, 18}}), l.hat, 1, 1)
        .part(oval(9, 5, 7, 5, 2), l.hat, 1, 1);
    a.part(rays(15.5, 15, 5, 5, -.25), gold, 1, 0);
}
void thundercloud(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    // The side puffs go down first and the middle ones over them. Puffs joined with | are drawn as
    // one, so the cloud has two layers and not five balls.
    a.part(oval(0, 11, 10, 9, 2) | oval(15, 10, 10, 9, 2), l.hat)
        .part(oval(4, 5, 11, 11, 2) | oval(11, 6, 10, 10, 2) | oval(5, 11, 15, 9), l.hat);
    // The outer bolt jumps between column 20 and column 2 with swing, while the one on the cloud
    // stays.
    a.put(p.swing ? 20 : 2, 19, " ii/ii/iWi/ ii/ i/i").put(11, 9, "  ii/ ii/iWWi/  ii/ ii/ i");
}

// Assassin

void moth_mask(Art& a, const Look& l, const Pose& p) {
    // The feelers and the ruff are drawn in l.hair, which serves here as a second colour: there is
    // no hair under this mask.
    both_sides(a, rows(2, 4 + p.swing, "###/#####/ #####/ ######/   ####/     ###/       ##/       ##/        #/        #/        #"),
               l.hair);
    a.part(skull, l.hat).part(rows(5, 23, "###############/# ## ## ## ## #"), l.hair, 1, 0);
    // The eyes shine in the trim colour while the face is awake, and go dark for any other.
    for (int x : {8, 14}) a.part(oval(x, 17, 5, 6, 2), p.face == awake ? l.trim : dark, 1, 1);
}
void reed_hat(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    // The band across the face is filled in before the hat, so the brim would cover it if the two
    // ever met.
    a.fill(box(9, 23, 10, 2), l.trim.mid).part(poly({{12.5, 10}, {25, 20}, {0, 20}}), l.hat, 1, 1);
    a.put(7, 15, "    E E/  E  E  E/E    E    E/     E").put(20, 22, "lll/   l");
}
void jester(Art& a, const Look& l, const Pose& p) {
    a.part(skull, white).put(11, 20, "b    q").put(11, 24, "bbbbbb");
    eyes(a, 11, 21, p, "00   00/00   00");
    // One row for both tips of the cap and both bells. The bells are 4 wide and start at y - 1, so
    // they stay on the tips at columns 1 and 24 as swing moves them.
    const double y = 13 + p.swing;
    a.part(poly({{13, 19}, {12, 11}, {6, 7}, {1, y}, {5, 12}, {6, 19}}), l.cloth, 1, 1);
    a.part(poly({{12, 19}, {13, 10}, {19, 6}, {24, y}, {20, 12}, {19, 19}}), l.trim, 1, 1);
    for (int x : {0, 22}) a.ball(oval(x, y - 1, 4, 4, 2), gold, 1, 1);
}
void ogre_mask(Art& a, const Look& l, const Pose& p) {
    // swing turns the mane a little round the middle of the mask. Mane first, horns next, mask
    // last: each covers the roots of what went before.
    a.part(rays(11, 18, 11, 9, .1 * p.swing), l.hair, 1, 1);
    both_sides(a, rows(6, 6, "#/#/##/##/###/###/ ###/ ###/ ###/ ###"), gold);
    a.part(oval(7, 14, 13, 11, 3), l.hat).put(10, 22, "W000000W/WW0000WW");
    eyes(a, 10, 17, p, "00    00/i00  00i/ ii  ii");
}

// Alchemist

void beak(Art& a, const Look& l, const Pose& p) {
    // The hood is in the colour of the cloth, so it runs on into the coat below.
    a.part(skull, l.cloth).part(poly({{12, 19}, {20, 19}, {26, 26}, {12, 25}}), bone, 1, 1).part(oval(10, 18, 5, 5, 2), gold, 1, 1);
    // The lens has one drawing for awake and one for the rest. The hat and its brim come after it,
    // to sit over the top of the hood.
    a.put(11, 19, p.face == awake ? " l/lWk/ k" : " 0/000/ 0").part(box(7, 9, 11, 7), l.hat).part(oval(2, 15, 21, 3, 3), l.hat, 1, 0);
    a.fill(box(7, 13, 11, 2), l.trim.mid);
}
void toque(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    // Three puffs joined into one Shape, laid over the top of the band so that they seem to spill
    // out of it.
    a.part(box(7, 11, 12, 8), l.hat).part(oval(3, 4, 9, 9, 2) | oval(8, 2, 10, 9, 2) | oval(14, 4, 9, 9, 2), l.hat);
    a.put(9, 13, "7  7  7/7  7  7/7  7  7").fill(box(7, 17, 12, 2), 'b').put(9, 24, "DD DDD DDD");
}
void skep(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    // Each ring is 3 higher than the last and loses twice in width what it gains in x, so the hive
    // stays centred on 12.5. The first is 19 wide from 3, the second 17.6 from 3.7, the top one
    // 6.4 from 9.3.
    for (int i = 0; i < 4; ++i) a.part(oval(3 + i * i * .7, 15 - 3 * i, 19 - i * i * 1.4, 5, 2.6), l.hat, 1, 1);
    // The two bees move against each other: as swing grows, the right one sinks by 2 and the left
    // one rises by 1.
    a.put(13, 14, " 00/0000").put(20, 5 + 2 * p.swing, " CC/h0h0/h0h0").put(1, 9 - p.swing, "C/0h0");
}
void rockets(Art& a, const Look& l, const Pose& p) {
    // Stands in the table's first place, among the things that trail behind. Only the flame under
    // the rocket changes with swing.
    a.part(box(1, 17, 3, 13), l.extra, 1, 1).part(poly({{2.5, 11}, {5, 17}, {0, 17}}), gold, 1, 1).put(2, 30, p.swing ? "i/e" : "e/i/e");
    a.part(box(4, 23, 3, 9), cyan, 1, 1);
}
void buns(Art& a, const Look& l, const Pose& p) {
    // The buns come before the hair, which then covers the side where they join the head.
    for (int x : {4, 14}) a.ball(oval(x, 9, 8, 8, 2), l.hair).fill(box(x + 1, 15, 6, 1), l.trim.mid);
    hair(a, l, p);
    for (int x : {5, 17}) a.put(x, 2, p.swing ? "i i/ W/i i/ B/ B/ B/ B" : " x/xWx/ x/ B/ B/ B/ B");
}

// Engineer

void mole(Art& a, const Look& l, const Pose& p) {
    // The snout is joined to the skull, so the fur has no edge between them. The ramp is l.hair,
    // as the mole's whole head is fur.
    a.part(skull | poly({{15, 18}, {24, 21}, {15, 25}}), l.hair).ball(oval(22, 19, 4, 4, 2), pink, 1, 1).put(17, 24, "WW");
    eyes(a, 10, 20, p, "000 000/0r0 0r0");
    // The box cuts the helmet's oval flat at row 18, and the brim over rows 17 and 18 covers the
    // cut.
    a.ball(oval(5, 11, 15, 14, 2.2) & box(0, 0, 27, 18), l.hat).part(box(4, 17, 18, 2), l.hat, 1, 0).part(box(11, 6, 3, 6), bone, 1, 1);
    a.put(11, 2, p.swing ? " e/ei/iW/ i" : "  e/ ie/ Wi/ i");
}
void clock_hat(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.put(9, 24, "888 8888").put(14, 20, " hh/h  h/h  h/ hh");
    a.part(poly({{5, 5}, {20, 5}, {18, 18}, {7, 18}}), l.hat).part(oval(3, 17, 19, 3, 3), l.hat, 1, 0);
    // The hands are one of two drawings chosen by swing, so the clock ticks as the hero moves.
    a.part(oval(8, 7, 9, 9, 2), gold, 1, 1).fill(oval(9, 8, 7, 7, 2), 'W').put(12, 9, p.swing ? "0/0/000" : "0/0/0/ 0");
}
void stove(Art& a, const Look& l, const Pose& p) {
    // The pipe goes first and the stove over its foot. The smoke shifts with swing.
    a.part(box(7, 5, 4, 8) | box(6, 4, 6, 2), l.hat, 1, 1).put(7, 0 + p.swing, " 77/7887").part(oval(4, 11, 18, 14, 4), l.hat);
    a.part(rows(12, 7, "#  #  #/## # ##/#######/#######"), gold, 1, 1).fill(box(10, 20, 9, 4), '0');
    // The coals go out when the hero is asleep, and the grate is left dark.
    a.put(10, 20, p.face == asleep ? "" : "e e e e e/f i f i f/i W i W i/i W i W i");
    eyes(a, 10, 15, p, "ff    ff/iif  fii");
}
void bubble_helm(Art& a, const Look& l, const Pose& p) {
    a.part(box(5, 6, 1, 8), steel, 0, 0).put(4, 4, p.swing ? "bb/bb" : "cW/cc").ball(oval(3, 9, 20, 17, 2.1), l.hat);
    // Dark glass first, then a head in the l.hair colour inside it, then the glint. The face
    // follows last, so nothing covers it.
    a.part(oval(7, 13, 15, 12, 2.2), night, 0, 0).part(oval(9, 17, 11, 8, 2.6), l.hair, 1, 1).put(17, 14, "rr/  r").put(10, 15, "W");
    face(a, l, p);
}
void anvil_mask(Art& a, const Look& l, const Pose& p) {
    a.part(skull, l.hat).part(rows(3, 13, "####################/  #################/     ############/       ########"), l.hat, 1, 1);
    // The eyes are two marks in a dark slit, so they are written out by hand: bright when awake,
    // dull otherwise.
    a.fill(box(9, 19, 10, 3), '0').put(10, 20, p.face == awake ? "iWW  iWW" : "e e  e e");
    a.part(rows(8, 23, "###########/ #########/ ## ### ##/ #   #   #"), l.hair, 0, 1);
}

// The first number is the hero, 0 to 5 in the order of the sections above; the second tells one
// hero's costumes apart, and no pair occurs twice. In the braces come what trails behind, the body
// and the head, then the colours. Entries go by position, so one left out in the middle shifts the
// rest, while a row that stops early leaves the remaining fields to their defaults.
const Skin costumes[] = {
    {0, 6, {cape, armour, winged_helm, gold, gold, white, gold, gold, "HIx", red}},
    {0, 7, {fish_tail, motley, fish, cyan, cyan, cyan, ember, cyan}},
    {0, 8, {cape, coat, cavalier, red, umber, blue, gold, white, "HIx", violet}},

    {1, 4, {bird_wings, poncho, owl_hood, wood, umber, straw, wood, wood, "EFF", wood}},
    {1, 5, {parrot, coat, tricorn, night, red, red, gold, steel, "EFF"}},
    {1, 6, {long_scarf, fur, aviator, wood, umber, wood, bone, wood, "EFF", red}},
    {1, 7, {comet_tail, armour, star_helm, gold, gold, blue, cyan, gold, "EFF", cyan}},

    {2, 4, {long_hair, gown, ice_crown, ice, white, blue, ice, white}},
    {2, 5, {thin_tail, gown, cat_hat, "1st", ember, "1st", pink, skin, "HIx", "1st"}},
    {2, 6, {cape, kimono, turban, blue, white, blue, gold, skin, "HIx", gold}},
    {2, 9, {long_scarf, poncho, thundercloud, pale, blue, gold, blue, skin, "HIx", blue}},

    {3, 3, {bug_wings, fur, moth_mask, night, bone, night, ember, dark, "HIx", straw}},
    {3, 6, {long_scarf, kimono, reed_hat, straw, night, white, pink, skin, "HIx", pink}},
    {3, 7, {cape, motley, jester, red, red, red, blue, white, "HIx", gold}},
    {3, 8, {ribbons, kimono, ogre_mask, red, white, violet, cyan, red}},

    {4, 3, {rags, coat, beak, night, night, slate, green, dark}},
    {4, 4, {backpack, apron, toque, white, umber, red, white, skin, "HIx", steel}},
    {4, 5, {bug_wings, apron, skep, gold, umber, night, gold, gold, "HIx", clear}},
    {4, 6, {rockets, kimono, buns, red, pink, red, gold, skin, "HIx", red}},

    {5, 3, {backpack, apron, mole, ember, stone, blue, wood, pink, "DEE", wood}},
    {5, 6, {cape, coat, clock_hat, violet, white, green, gold, white, "DEE", wood}},
    {5, 7, {boiler, barrel_chest, stove, "1AB", ember, "1AB", ember, steel, "DEE", gold}},
    {5, 8, {backpack, barrel_chest, bubble_helm, white, umber, white, ember, white, "DEE", steel}},
    {5, 9, {blaze, apron, anvil_mask, slate, "ehi", ember, night, ember, "DEE"}},
};

// A new costume made of pieces that exist needs a row in the table and nothing here.
SPRITES {
    for (const Skin& costume : costumes) add_skin(costume);
}

}  // namespace
}  // namespace art::hero
