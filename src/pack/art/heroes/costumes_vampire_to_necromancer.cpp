// The costumes of the Vampire, the Paladin, the Elf, the Werewolf, the Priest, the Druid, the Robot, the Viking and the Necromancer.
#include <cmath>

#include "pack/art/heroes/costume_pieces.h"

namespace art::hero {
namespace {

// Vampire

void parasol(Art& a, const Look& l, const Pose& p) {
    const Shape shade = oval(0, 3 + p.swing, 22, 18, 2) & poly({{0, 0}, {27, 0}, {23, 7}, {0, 17}});
    // The shade minus a copy of itself slid by -2 leaves only its lower edge, two pixels deep, so
    // the hem stays on the shade through the whole swing. The stick is painted first because the
    // shade has to cover its upper end.
    a.part(poly({{9, 9}, {11, 9}, {16, 28}, {14, 28}}), steel, 0, 0).part(shade, l.extra).fill(shade - slide(shade, 0, -2), 'x');
}
void rose_hair(Art& a, const Look& l, const Pose& p) {
    // Later calls paint over earlier ones, so the order is hair, face, ornament. Drawn after
    // fangs, the hair would cover the face; thorn_crown keeps the same order.
    a.part(skull | oval(3, 19, 6, 10, 2), l.hair, 1, 1);
    fangs(a, l, p);
    a.part(oval(14, 11, 7, 7, 2), l.hat, 1, 1).put(16, 13, "aa/a a/ a").put(11, 14, "lk/ k");
}
void moon(Art& a, const Look& l, const Pose& p) {
    a.ball(oval(1, 3, 23, 23, 2), l.extra).put(4, 10, " aa/aaa/ a").put(17, 7, "aa/aa");
    // One corner follows the swing, two rows for each step: a swing of 1 takes it from 31 to 29.
    // The decimal point in 31. keeps the sum a double, since a variable int inside the braces of a
    // point would be a narrowing conversion, which does not compile.
    a.part(poly({{10, 23}, {5, 24}, {0, 31. - 2 * p.swing}, {11, 33}}), l.cloth);
}
void thorn_crown(Art& a, const Look& l, const Pose& p) {
    a.part(skull | box(5, 19, 4, 8), l.hair, 1, 1);
    fangs(a, l, p);
    a.part(poly({{6, 17}, {5, 9}, {9, 13}, {12.5, 6}, {16, 13}, {20, 9}, {19, 17}}), l.hat, 1, 1).put(12, 13, "b/b");
}

// Paladin

void bell(Art& a, const Look& l, const Pose& p) {
    a.part(oval(10, 5, 6, 6, 2) - oval(12, 7, 2, 2, 2), l.hat, 1, 1)
        .ball(oval(6, 9, 14, 16, 2.4) | poly({{6, 16}, {20, 16}, {23, 24}, {3, 24}}), l.hat);
    // The visor slit covers columns 10 to 19 and rows 18 to 20, and the eyes go into its middle
    // row at columns 11 to 17, so the fill must come before them. stag_beetle has its slit one
    // column further left and two rows lower, and its eyes move by the same amount.
    a.part(box(2, 23, 22, 2), l.hat, 1, 0).fill(box(6, 14, 14, 1), l.hat.lo).fill(box(10, 18, 10, 3), '0');
    a.put(11, 19, p.face == awake ? "oW   oW" : "");
}
void stag_beetle(Art& a, const Look& l, const Pose& p) {
    both_sides(a, rows(3, 2, "    ###/  ####/ ###/###/#####/###/###/ #####/ ###/  ###/   ###/   ####/    ####/    ####"), l.hair);
    a.ball(skull | oval(5, 13, 15, 9, 2.4), l.hat).fill(box(12, 13, 1, 7), l.hat.lo).fill(box(9, 20, 10, 3), '0');
    a.put(10, 21, p.face == awake ? "iW   iW" : "");
}

// Elf

void acorn(Art& a, const Look& l, const Pose& p) {
    ears(a, l, p);
    // Clipping the oval at row 19 keeps rows 8 to 18 and leaves the face clear. The band painted
    // next starts at row 18, so it covers the cut edge; move the two together.
    a.part(rows(11, 4, "  ###/ ###/ ##/###/###"), wood, 1, 1).ball(oval(4, 8, 18, 20, 2.2) & box(0, 0, 27, 19), l.hat);
    a.put(7, 11, "  D  D  D//D  D  D  D  D//  D  D  D  D").part(box(4, 18, 18, 2), l.hat, 1, 0);
}
void lily(Art& a, const Look& l, const Pose& p) {
    ears(a, l, p);
    // The petals run from the outside in, so each pair overlaps the one before and the middle
    // petal lies on top. Tips sink with distance from the middle: x = 12.5 puts the tip at row 3,
    // x = 1 at 3 + 11.5 * .7, about row 11. The side points are halfway between tip and foot,
    // pushed out by 2 to round the petal.
    for (double x : {1., 24., 5., 20., 12.5}) {
        const double high = 3 + std::abs(x - 12.5) * .7;
        a.part(poly({{8, 19}, {(x + 8) / 2 - 2, high + 5}, {x, high}, {(x + 17) / 2 + 2, high + 5}, {17, 19}}), l.hat, 1, 1);
    }
    a.put(10, 13, "i i i/ iii/hhhhh");
}
void briar(Art& a, const Look& l, const Pose& p) {
    both_sides(a, rows(2, 3, "    ##/  ###/ ###/####/ ###/####/ ###/ #####/  ####/  #####/    ####/     ####/      ###"), l.hat);
    ears(a, l, p);
    a.put(2, 7, "bb/bc").put(20, 10, "cb/bb").put(11, 15, " b/bcb/ b");
}
void crescent(Art& a, const Look& l, const Pose& p) {
    ears(a, l, p);
    // The second oval is smaller and starts two rows higher, so cutting it out leaves the horns
    // pointing up, two pixels wide at the sides and four deep at the bottom. The spark takes the
    // swing and the moon does not.
    a.part(oval(4, 2, 17, 14, 2) - oval(6, 0, 13, 12, 2), l.hat, 1, 1).put(11, 5 + p.swing, " W/WoW/ W");
}

// Werewolf

void nightcap(Art& a, const Look& l, const Pose& p) {
    muzzle(a, l, p);
    a.part(poly({{19, 13}, {14, 5}, {6, 4}, {1, 12. + p.swing}, {5, 10}, {4, 15}}), l.cloth)
        .part(poly({{3, 13}, {20, 11}, {20, 14}, {3, 16}}), white, 1, 0);
    a.ball(oval(0, 11 + p.swing, 4, 4, 2), white, 1, 1).put(8, 15, "hhhhhhhhhh/h   hh   h/h   hh   h/ hhh  hhh");
}
void tiger(Art& a, const Look& l, const Pose& p) {
    for (int x : {4, 15}) a.part(oval(x, 8, 6, 6, 2), l.hat, 1, 1).put(x + 2, 10, "00/00");
    a.part(oval(3, 11, 19, 14, 2.5), l.hat)
        .part(oval(11, 18, 12, 7, 2.6), l.hair, 1, 1)
        .put(17, 18, "xxx/ 0")
        .put(13, 22, "00000000/ W    W");
    a.put(11, 11, "0000/ 00/0000").put(3, 16, "000//0000//  00");
    eyes(a, 9, 15, p, "00    00/l00  00l/ ll  ll");
}
void burning_hound(Art& a, const Look& l, const Pose& p) {
    muzzle(a, l, p);
    both_sides(a, rows(2, 3, "  #/ ##/###/###/####/ ####/  ####/   ###"), l.extra);
    a.put(4, 18, "e/ ef/e").put(9, 16, p.face == awake ? "W      W/eee  eee" : "").put(12, 22, " efiife");
}
void jackal(Art& a, const Look& l, const Pose& p) {
    const Shape cloth = poly({{7, 11}, {16, 11}, {14, 27}, {1, 27}, {2, 17}});
    a.part(cloth, gold, 1, 1);
    for (int y = 14; y < 27; y += 3) a.fill(cloth & box(0, y, 27, 1), 'q');
    for (double x : {8., 15.}) a.part(poly({{x + 2, 1}, {x + 5, 14}, {x - 1, 14}}), l.hat, 1, 1).put(int(x) + 1, 7, "h/h/hh/hh");
    a.part(oval(7, 12, 13, 12, 2.4) | poly({{15, 16}, {26, 20}, {25, 23}, {14, 24}}), l.hat).put(24, 20, "0").put(17, 22, "0000000");
    eyes(a, 10, 16, p, "hhh  hhh/ oW   oW");
}

// Priest

void mitre(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(poly({{12.5, 1}, {20, 10}, {18, 19}, {7, 19}, {5, 10}}), l.hat).part(box(7, 17, 12, 2) | box(12, 3, 2, 14), l.trim, 1, 0, false);
    a.part(oval(10, 8, 6, 6, 1.2), red, 1, 1);
}
// Only the lower puff takes the swing. The two are joined into one shape before painting, so they
// read as a single cloud.
void cloud_sash(Art& a, const Look& l, const Pose& p) { a.part(oval(2, 27 + p.swing, 8, 5, 2) | oval(5, 25, 6, 6, 2), l.trim, 1, 1); }
void halo(Art& a, const Look& l, const Pose& p) {
    a.part(oval(4, 14, 7, 7, 2) | oval(8, 12, 7, 6, 2) | oval(14, 13, 7, 7, 2) | oval(4, 19, 6, 6, 2), l.hair, 1, 1);
    hair(a, l, p);
    // Both ovals need the same swing: the hole sits 3 columns and 2 rows inside the ring, and the
    // rim stays even only while they move as one.
    a.part(oval(5, 5 + p.swing, 16, 6, 2) - oval(8, 7 + p.swing, 10, 2, 2), "iiW", 1, 0);
}
void lotus(Art& a, const Look& l, const Pose& p) {
    a.ball(skull, {l.skin.lo, l.skin.mid, 'W'});
    face(a, l, p, "IIIIIIII/I000I000/IIIIIIII/ xI00Ix");
    a.put(14, 19, "b").part(oval(2, 14, 21, 3, 2), green, 1, 0);
    // Outer petals first, the middle one last and on top. Each foot is 7.5 wide and its middle, x
    // / 2 + 6.25, moves half as far as the tip, so the petals fan out: x = 4 stands on 4.5 to 12,
    // x = 12.5 on 8.75 to 16.25.
    for (double x : {4., 21., 8., 17., 12.5})
        a.part(poly({{x, 4 + std::abs(x - 12.5) * .5}, {x / 2 + 10, 14}, {x / 2 + 2.5, 14}}), l.hat, 1, 1);
}

// Druid

void frog_hood(Art& a, const Look& l, const Pose& p) {
    old_man(a, l, p);
    a.part(oval(3, 11, 20, 10, 2.4) & box(0, 0, 27, 20), l.hat).put(7, 17, "j          j/ jjjjjjjjjj");
    // Any swing other than 0 picks the shut eyes, so the frog blinks with the movement and pays no
    // heed to p.face.
    for (int x : {4, 15}) a.part(oval(x, 7, 7, 7, 2), l.hat, 1, 1).put(x + 2, 9, p.swing ? "iii/000/iii" : "iWi/i0i/i0i");
}
void sunflower(Art& a, const Look& l, const Pose& p) {
    a.part(rays(12.5, 16, 13, 12, p.swing * .5), l.hat, 1, 0)
        .part(oval(4, 8, 17, 17, 2), wood)
        .put(7, 10, "   D D D/ D D D D D/D D D D D D");
    // The face comes last here, because the flower stands behind it; in frog_hood the hood goes
    // over the face, so the order is the other way round.
    old_man(a, l, p);
}
void cactus(Art& a, const Look& l, const Pose& p) {
    // The arms reach columns 6 and 18, which are the outermost columns of the trunk, so the trunk
    // painted after them covers the joins.
    a.part(rows(1, 8, "###/###/###/###/######/ #####") | rows(18, 11, "   ###/   ###/   ###/######/#####"), l.hat, 1, 1);
    a.part(oval(6, 4, 13, 22, 3), l.hat).put(8, 8, "W   j  W/    j/  W j/    j W/W   j/    j").put(9, 1 + p.swing, " w w w/wxwiwxw/ wwwww");
    eyes(a, 11, 18, p, "W0  W0/00  00");
    a.part(rows(8, 21, "  ### ###/###########/##       ##"), l.hair, 1, 0);
}
void bear_hood(Art& a, const Look& l, const Pose& p) {
    for (int x : {4, 15}) a.part(oval(x, 7, 6, 6, 2), l.hat, 1, 1).put(x + 2, 9, "GG");
    // The clip at row 20 applies to the oval alone. The flap is joined on afterwards, because it
    // hangs down to row 26 and would be cut short inside the clip.
    a.part((oval(3, 9, 19, 18, 2.5) & box(0, 0, 27, 20)) | box(4, 18, 5, 9), l.hat).part(oval(12, 14, 10, 6, 2.6), bone, 1, 1);
    a.put(17, 14, "000/ 0").put(10, 12, p.face == asleep ? "00   00" : "0    0/0    0").put(12, 20, "W     W");
}
// The hood stops short of the lower face, so the wearer's face must be painted first and the hood
// over it. young_bear does the same with whiskers.
void old_bear(Art& a, const Look& l, const Pose& p) {
    old_man(a, l, p);
    bear_hood(a, l, p);
}

// Robot

void lighthouse(Art& a, const Look& l, const Pose& p) {
    const Shape tower = poly({{8, 11}, {17, 11}, {21, 25}, {4, 25}});
    a.part(tower, white).part(tower & (box(0, 13, 27, 3) | box(0, 22, 27, 3)), red, 1, 1, false).part(box(6, 10, 13, 2), slate, 1, 0);
    a.part(box(9, 6, 7, 4), p.face == asleep ? stone : "hiW", 1, 0).part(poly({{12.5, 2}, {18, 6}, {7, 6}}), red, 1, 1);
    screen(a, l, p);
}
void gramophone(Art& a, const Look& l, const Pose& p) {
    a.part(poly({{6, 15}, {6, 9}, {17, 2}, {21, 12}, {10, 11}, {9, 15}}), gold, 1, 1)
        .part(oval(16, 1, 7, 13, 2), gold, 1, 1)
        .fill(oval(18, 4, 3, 7, 2), 'D');
    a.part(box(5, 15, 16, 10), wood).fill(box(10, 14, 10, 1), '0').put(23, 2 + p.swing, " oo/ o/oo");
    screen(a, l, p);
}
void drums(Art& a, const Look& l, const Pose& p) {
    a.part(oval(2, 6, 21, 24, 2) - oval(3, 7, 19, 22, 2), gold, 0, 0);
    // Only the first entry names std::pair; the element type deduced from it is what lets the
    // others be bare braces. The drums swing while the ring they hang on stays still.
    for (const auto& [x, y] : {std::pair{0, 18}, {1, 7}, {10, 2}, {18, 7}, {20, 18}})
        a.part(oval(x, y + p.swing, 6, 6, 2), l.extra, 1, 1).put(x + 2, y + 2 + p.swing, "iW/Wi");
}
void bolt_crest(Art& a, const Look& l, const Pose& p) {
    a.part(oval(5, 13, 15, 12, 3), l.cloth).part(poly({{14, 8}, {9, 13}, {12, 13}, {11, 16}, {16, 12}, {13, 12}}), "hiW", 1, 0);
    screen(a, l, p);
    a.put(9, 23, "W W   W W");
}

// Viking

void young_bear(Art& a, const Look& l, const Pose& p) {
    whiskers(a, l, p);
    bear_hood(a, l, p);
}
void broom(Art& a, const Look&, const Pose& p) {
    a.part(box(2, 18, 2, 15), wood, 0, 1).part(poly({{2, 19}, {4, 19}, {6. + p.swing, 10}, {0, 10}}), straw, 1, 1);
}
void snowman(Art& a, const Look& l, const Pose& p) {
    a.ball(oval(5, 13, 15, 13, 2.1), white).part(poly({{16, 20}, {25, 22}, {16, 23}}), ember, 1, 0).put(10, 23, "0/ 0 0");
    eyes(a, 11, 18, p, "00   00/00   00");
    a.part(poly({{9, 7}, {17, 7}, {19, 16}, {6, 16}}), l.hat);
    both_sides(a, rows(2, 7, "#/##/##/###/ #####/  ####"), bone);
}
void topknot(Art& a, const Look& l, const Pose& p) {
    a.part(poly({{6, 19}, {3, 11}, {8, 13}, {8, 6}, {12, 11}, {16, 5}, {17, 12}, {22, 10}, {19, 19}}), l.hair, 1, 1);
    whiskers(a, l, p);
    a.part(box(6, 18, 13, 2), l.trim, 1, 0).put(14, 18, "W");
}
void fan(Art& a, const Look&, const Pose& p) {
    a.part(oval(0, 14 + p.swing, 14, 14, 2) & poly({{7, 28}, {-4, 18}, {6, 12}}), white, 1, 1).put(1, 18 + p.swing, "n n/ n");
}
void scholar(Art& a, const Look& l, const Pose& p) {
    hair(a, l, p);
    a.part(poly({{12, 24}, {17, 24}, {14, 31}}), l.hair, 1, 0).part(box(1, 15, 23, 2), l.hat, 1, 0);
    a.part(oval(8, 7, 8, 8, 3) | box(6, 13, 13, 6), l.hat).put(14, 15, "lk/kj");
}
void storm_crown(Art& a, const Look& l, const Pose& p) {
    whiskers(a, l, p);
    both_sides(a, poly({{8, 18}, {1, 12}, {5, 11}, {1, 3}, {9, 11}, {6, 12}, {10, 16}}), "noW");
    a.ball(oval(6, 12, 13, 14, 2.2) & box(0, 0, 27, 20), l.hat).part(box(6, 19, 13, 2) | box(14, 19, 1, 4), l.trim, 1, 0);
}

// Necromancer

void coffin(Art& a, const Look&, const Pose&) {
    a.part(poly({{3, 10}, {7, 10}, {10, 16}, {8, 32}, {2, 32}, {0, 16}}), wood).put(2, 14, " h/hhh/ h/ h");
}
void crowned_skull(Art& a, const Look& l, const Pose& p) {
    a.ball(oval(6, 12, 14, 11, 2.4) | box(10, 21, 8, 4), bone).put(11, 23, "0 0 0 0").put(14, 21, "0");
    // The leading slash leaves row 17 empty, so the shut eyes lie on row 18, the middle of the
    // three rows that the open sockets take up.
    a.put(10, 17, p.face == awake ? "000  000/0l0  0l0/000  000" : "/000  000");
    a.part(rows(6, 7, "#     #     #/##   ###   ##/### ##### ###/#############/#############/#############"), l.hat, 1, 1)
        .put(12, 10, "l/k");
}

// A row holds the hero, the costume's number, then three drawing functions and the ramps. The hero
// runs from 6 for the Vampire to 14 for the Necromancer, in the order of the sections above; the
// second number may skip, as from 6 to 8. Ramps go by position, and a row may leave out the last
// ones, which then fall to the defaults, so none can be dropped from the middle.
const Skin costumes[] = {
    {6, 6, {parasol, gown, rose_hair, red, gold, red, night, bone, "788", violet}},
    {6, 8, {moon, coat, thorn_crown, gold, night, "1pq", red, bone, "788", red}},

    {7, 4, {cape, barrel_chest, bell, gold, gold, green, gold, gold, "HIx", green}},
    {7, 9, {bug_wings, armour, stag_beetle, "pmn", wood, night, "pmn", cyan, "HIx", green}},

    {8, 3, {brush, apron, acorn, wood, straw, ember, straw, skin}},
    {8, 5, {bug_wings, gown, lily, "wxW", gold, green, pink, skin, "HIx", "noW"}},
    {8, 6, {rags, gown, briar, green, violet, "1jk", red, pale, "788"}},
    {8, 7, {long_hair, coat, crescent, "hiW", white, blue, steel, skin}},

    {9, 5, {brush, gown, nightcap, slate, bone, pink, white, slate}},
    {9, 7, {thin_tail, kimono, tiger, "ehi", white, green, red, gold, "HIx", "ehi"}},
    {9, 8, {comet_tail, fur, burning_hound, night, ember, night, ember, ember, "HIx", "ehi"}},
    {9, 10, {thin_tail, apron, jackal, "1pA", gold, white, gold, night, "HIx", "1pA"}},

    {10, 3, {cape, gown, mitre, white, pale, white, gold, white, "HIx", red}},
    {10, 4, {cloud_sash, kimono, halo, gold, gold, white, "rCW", skin}},
    {10, 7, {disc, kimono, lotus, "wxW", wood, ember, red, skin, "HIx", gold}},

    {11, 4, {backpack, poncho, frog_hood, green, white, cyan, straw, green, "HIx", straw}},
    {11, 5, {bird_wings, apron, sunflower, "hiW", green, green, straw, skin, "HIx", green}},
    {11, 6, {long_scarf, poncho, cactus, green, wood, red, gold, green, "HIx", gold}},
    {11, 7, {cape, fur, old_bear, white, ice, blue, white, white, "HIx", white}},

    {12, 4, {fish_tail, barrel_chest, lighthouse, fire, gold, stone, cyan, steel}},
    {12, 6, {thin_tail, coat, gramophone, fire, gold, night, red, white, "HIx", gold}},
    {12, 7, {drums, armour, bolt_crest, fire, gold, blue, gold, gold, "HIx", red}},

    {13, 3, {cape, pelt_and_belt, young_bear, wood, ember, wood, gold, skin, "HIx", wood}},
    {13, 4, {broom, barrel_chest, snowman, steel, white, white, red, red}},
    {13, 5, {ribbons, pelt_and_belt, topknot, night, ember, gold, red, skin}},
    {13, 6, {fan, kimono, scholar, slate, umber, cyan, white, skin}},
    {13, 7, {cape, fur, storm_crown, slate, white, blue, white, steel, "HIx", cyan}},

    {14, 3, {coffin, fur, crowned_skull, gold, green, violet, white, bone}},
};

// A drawing function shows up only once a row names it, directly or, like bear_hood, through
// another function that calls it.
SPRITES {
    for (const Skin& costume : costumes) add_skin(costume);
}

}  // namespace
}  // namespace art::hero
