// Weapons whose shots have a trick: each shows what it fires.
#include "pack/art/weapons/gun_parts.h"

namespace art {
namespace {

// Bows.
void wick_tips(Bench& b) {
    // Both flames burn upwards, so the lower tip repeats the upper one. A flame's five rows end at
    // y + 2, right above its wick at y + 3.
    for (int y : {-14, 7}) b.part(box(-9, y + 3, 3, 4), bone).light(-9, y - 2, " n/no/nWn/nWn/ o");
}
void rime(Bench& b) {
    const Shape spikes = poly({{0, -4}, {7, -8}, {1, -1}}) | poly({{-4, -8}, {2, -14}, {-1, -5}}) | poly({{-9, -11}, {-7, -16}, {-5, -9}});
    b.part(both_sides(spikes), ice).light(0, -1, "Wr/rq");
}
void powder_horns(Bench& b) {
    // Row 0 has its middle at .5: adding it puts the horns at -6.5 and 7.5, 7 from it on either
    // side.
    for (int side : {-1, 1}) b.ball(disc(1, side * 7 + .5, 7), dark).put(-1, side * 7 - 2, "8").put(-2, side * 7 + 1, "nnnnnn");
    b.put(3, -11, " F/F").light(4, -14, " i/iWi/ i");
}

// Launchers.
void mole_snout(Bench& b) {
    b.ball(oval(-1, -5, 13, 11, 2.6), wood).part(poly({{10, -4}, {20, .5}, {10, 5}}), steel).put(12, -2, "A/ A  A/ A  A/  A/  A");
    b.part(rows(3, 4, "#####/# # #"), skin).part(disc(7, -2, 5), gold).light(6, -3, "Wn/nn").go(19);
}
void hole_cage(Bench& b) {
    b.part(both_sides(poly({{0, -2}, {3, -8}, {12, -8}, {16, -4}, {11, -6}, {5, -6}, {3, 0}})), gold);
    b.part(disc(9, .5, 9), violet).put(7, -2, " 000/00000/00000/00000/ 000").light(6, -3, " uW/u/W").light(11, 2, " u/uW").go(16);
}
void caged_sun(Bench& b) {
    b.part(poly({{-3, -9}, {4, -3}, {4, 4}, {-3, 10}, {0, .5}}), gold).ball(oval(1, -7, 19, 15, 2.2), steel, 1.5, 2);
    b.part(disc(11, .5, 11), green).light(8, -2, " lll/lWWWl/lWWWl/lWWWl/ lll").put(11, -5, "0/0").put(7, 3, " 0/0").put(13, 3, "0/ 0");
    b.part(box(19, -2, 3, 5), gold).go(22);
}

// What is thrown.
void sticky_charge(Bench& b) {
    // Two boxes instead of one, so that both halves get a shading of their own. The strap reaches
    // one row past them above and below.
    b.part(box(0, -4, 13, 4), blue)
        .part(box(0, 0, 13, 4), blue)
        .part(box(5, -5, 3, 10), bone)
        .part(poly({{13, -3}, {19, 0}, {13, 3}}), steel);
    b.put(-3, -3, "F/ FF").light(-6, -6, " i/iWi/ i").hold(3, 1).go(12);
}
void marsh_bottle(Bench& b) {
    b.ball(disc(5, 0, 11), green, 1.5, 2).part(box(3, -9, 4, 5), pale).part(box(3, -11, 4, 2), wood).put(3, -1, "0 0/WWW/W W");
    b.light(8, -13, "l/ k/l").hold(3, 3).go(9);
}
void spirit_flask(Bench& b) {
    // Built upwards with no gaps: the body starts at row -5, the neck fills -8 to -6, the bone
    // piece -11 to -9, and the light ends at -12. If one changes height, those above it must move.
    b.part(box(0, -5, 9, 11), blue).part(box(2, -8, 5, 3), steel).part(box(0, -1, 9, 4), bone).put(3, 0, "kln/ nk");
    b.part(rows(3, -11, " ##/###/##"), bone).light(3, -16, "  n/ no/nWon/oWWo/ oo").hold(3, 4).go(9);
}
void boomerang(Bench& b) {
    b.part(poly({{0, -10}, {4, -10}, {12, .5}, {4, 11}, {0, 11}, {6, .5}}), wood)
        .put(3, -7, "nnn")
        .put(5, -4, "nnn")
        .put(5, 4, "nnn")
        .put(3, 7, "nnn");
    b.light(8, 0, "Wo").hold(2, 7).go(12);
}

// Guns.
void pea_pod(Bench& b) {
    b.part(poly({{-1, 0}, {3, -4}, {14, -4}, {19, -1}, {19, 2}, {13, 4}, {3, 4}}), green);
    for (int x : {5, 9, 13}) b.ball(disc(x, -2.5, 5), "klW");
    b.part(rows(-2, -7, "###/# #/  #/  ##"), green, 0, 0).go(19);
}
void locket(Bench& b) {
    const Shape heart = disc(3.5, -3, 7) | disc(8.5, -3, 7) | poly({{0, -2}, {12, -2}, {6, 6}});
    // The gold is the same heart, grown and laid beneath, so the rim follows when the heart
    // changes.
    b.part(grow(heart), gold).ball(heart, violet).light(2, -5, "WW/W").go(12);
}
void saw_rail(Bench& b) {
    Shape blade = disc(9, -4, 11);
    // The first pair names the type that the bare braces after it take. The teeth are joined to
    // the disc before it is painted, so that the two are shaded as one; the wood laid on later
    // covers the lower part, which has no teeth.
    for (auto [x, y] : {std::pair{2, -5}, {4, -10}, {9, -11}, {13, -9}, {14, -4}}) blade = blade | box(x, y, 2, 2);
    b.part(blade, steel).put(8, -5, "nn/nn").part(box(0, -1, 17, 4), wood).part(box(15, -2, 3, 6), gold).go(18);
}
void tally_wheels(Bench& b) {
    // The dark window fills columns 2 to 12 and rows -5 to 1; the lit figures on rows -4 to 0
    // leave a dark row above and below.
    b.part(box(1, -10, 2, 4) | box(0, -11, 5, 2), steel)
        .part(oval(0, -7, 15, 11, 4), gold)
        .put(2, -5, "00000000000/00000000000/00000000000/00000000000/00000000000/00000000000/00000000000");
    b.light(3, -4, "ooo  ooo/o    o o/ooo  ooo/  o  o o/ooo  ooo").go(15);
}

// Weapon items.
Art tuning_fork() {
    Art a(15, 15);
    // The box cuts the ring open at the top and leaves two prongs, 2 wide, at columns 3 and 10;
    // the stem joins on below.
    a.part((oval(3, 1, 9, 9, 3) - box(5, 0, 5, 7)) | box(6, 9, 3, 5), steel, 1, 1).outline();
    return a.put(5, 1, "  i/ iW/  Wi/ iW/ i").centre();
}
Art pine_cone() {
    Art a(15, 15);
    a.ball(oval(3, 3, 9, 11, 1.8), wood)
        .put(4, 5, " F F F/D D D D/ F F F/D D D D/ F F F/  D D")
        .part(rows(5, 1, "## ##/ ###"), green, 1, 0);
    // outline comes before the four glints, so that they get no line round them.
    return a.outline().put(0, 4, "r/ C").put(13, 4, " r/C").put(1, 11, " C/r").put(12, 11, "C/ r").centre();
}

}  // namespace

// The pair of numbers for a bow is given twice, to strung and to bow, and the two have to agree.
// Guns start with the stock or grip and are built towards the muzzle.
SPRITES {
    strung("wick_bow", plain, {21, 8}, {bow({21, 8}, wood), wick_tips});
    strung("rime_bow", rare, {23, 9}, {bow({23, 9}, blue), rime}, ice);
    strung("sappers_bow", fine, {23, 8}, {bow({23, 8}, iron), powder_horns});

    weapon("mole_launcher", fine, {stock(wood), body(4, iron, 6), mole_snout});
    weapon("hole_cannon", epic, {stock(violet), body(7, dark, 6), glass(5, violet), ring(gold, 8), hole_cage});
    weapon("pocket_sun", legend, {stock(gold), sky(9, 7, 7), caged_sun});

    weapon("sticky_charge", plain, {sticky_charge});
    weapon("marsh_bottle", plain, {marsh_bottle});
    weapon("spirit_flask", rare, {spirit_flask});
    weapon("boomerang_of_dusk", plain, {boomerang});

    weapon("pea_shooter", plain, {grip(wood), body(3, wood), pea_pod});
    weapon("locket_pistol", rare, {grip(violet), body(2, gold), locket, barrel(4, gold), ring(pink)});
    weapon("saw_slinger", fine, {stock(wood), saw_rail});
    weapon("tally_gun", fine, {stock(red), tally_wheels, barrel(6), ring()});

    add("wi_tuning_fork", tuning_fork());
    add("wi_pine_cone", pine_cone());
}

}  // namespace art
