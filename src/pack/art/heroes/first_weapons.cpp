// What the heroes begin with, and the better forms that full training brings. Each family is one function of its grade: 0 as it comes,
// 1 and 2 the better ones.
#include <cmath>

#include "pack/art/weapons/blade_parts.h"

namespace art {
namespace {

// grades is a count, so 2 makes grades 0 and 1. The name takes one x for each grade, before the
// piece: grade 1 of the paladin's blade is init_paladinx_blade. The lambda copies draw and grade,
// so a drawing made after the loop has moved on still gets its own grade.
void family(const std::string& hero, int grades, void (*draw)(Bench& b, int grade), const std::string& piece = "") {
    for (int grade = 0; grade < grades; ++grade)
        weapon("init_" + hero + std::string(std::size_t(grade), 'x') + piece,
               grade == 0   ? plain
               : grade == 1 ? rare
                            : epic,
               {[=](Bench& b) { draw(b, grade); }});
}
// Families of three grades name all three ramps. Giving a two-grade family a third grade without
// adding a ramp to its calls here would turn those parts violet.
Ramp by(int grade, Ramp first, Ramp better, Ramp best = violet) { return grade == 0 ? first : grade == 1 ? better : best; }
// Sets the hold for the guns that call it, so they set none themselves. It goes first so that the
// barrel covers its top.
void pistol_grip(Bench& b, Ramp r) { b.part(poly({{1, 0}, {6, 0}, {5, 6}, {1, 6}}), r).hold(3, 4); }

void knight_pistol(Bench& b, int grade, bool blazing) {
    pistol_grip(b, grade == 1 ? wood : red);
    if (grade == 2) b.part(poly({{3, -2}, {-3, -8}, {2, -7}, {7, -2}}), feather);
    // Blazing outranks the grade for the barrel's colour, while the length depends on the grade
    // alone. The muzzle ring ends at 12 + 2 * grade + 3, the same 15 + 2 * grade that is passed to
    // go, so these numbers must change together.
    b.part(box(0, -2, 13 + 2 * grade, 4), blazing ? "hiW" : grade == 1 ? steel : gold).part(box(12 + 2 * grade, -3, 3, 6), gold);
    b.part(box(7, 2, 6 + grade, 2), gold).part(oval(3, -5, 7, 6, 2.6), blazing ? fire : cyan).put(5, -4, "Wo");
    if (blazing) b.light(3, -10, "   i/ i W i/  iWi/iiWWWii/ iWWWi");
    b.go(15 + 2 * grade);
}

void ranger_blade(Bench& b, int grade) {
    b.part(disc(1, .5, 5) - disc(1, .5, 2), gold).part(box(3, -1, 4, 3), by(grade, wood, red, blue)).hold(5, 0);
    const double long_by = 17 + 2 * grade;
    b.part(poly({{7, -2}, {13, -2}, {long_by + 1, -5}, {long_by - 2, 1}, {12, 4}, {7, 2}}), by(grade, steel, "BCW", "noW"), 1, 2);
    b.part(box(7, -3, 2, 7), gold);
    if (grade > 0) b.part(poly({{10, -2}, {10, -6}, {13, -2}}), by(grade, steel, steel, gold)).put(10, 0, grade == 1 ? "bbbbb" : "iiWii");
    b.go(int(long_by));
}

void mage_staff(Bench& b, int grade) {
    b.part(box(0, -1, 19, 2), by(grade, wood, violet), 0, 1).hold(7, 0).part(box(15, -2, 2, 4), gold);
    b.part((disc(22, 0, 12) - disc(24, -1, 9)), by(grade, gold, "BCW"));
    // The plain spark starts with an empty row, so its four rows begin at -2, while the five of
    // the better one begin at -3.
    b.light(22, -3, grade ? "  W/ oWo/WWWWW/ oWo/  W" : "/ uu/uWWu/uWWu/ uu");
    if (grade) b.part(poly({{16, 0}, {12, -6}, {19, -3}}) | poly({{16, 0}, {12, 6}, {19, 3}}), cyan);
    b.go(24);
}

void assassin_blade(Bench& b, int grade) {
    b.part(rows(-3, 0, "  ##/ ##/###/##/#"), by(grade, pink, red, gold)).part(box(0, -1, 7, 3), "1pq", 0, 1).put(1, 0, "x x x").hold(4, 0);
    const double tip = 25 + 2 * grade;
    b.part(poly({{7, -1}, {18, -2}, {tip, -6}, {tip - 4, 0}, {17, 2}, {7, 2}}), by(grade, steel, "wxW", "tuW"), 1, 1);
    b.part(grade == 1 ? disc(8, .5, 9) - disc(11, .5, 8) : box(7, -2, 2, 5), gold);
    if (grade == 2) b.part(poly({{12, -1}, {13, -5}, {15, -1}, {17, -6}, {19, -2}}), red).light(6, 3, "ih/hg");
    b.go(int(tip));
}

void alchemist_gun(Bench& b, int grade) {
    pistol_grip(b, wood);
    b.part(box(0, -2, 14, 4), by(grade, steel, gold)).part(poly({{13, -1}, {18, -4}, {18, 4}, {13, 1}}), by(grade, gold, pink));
    b.part(box(4, -11, 3, 2), wood).ball(disc(5.5, -5, 8), green).put(4, -7, "W");
    if (grade) b.ball(disc(11, -5, 6), pink).put(10, -6, "W").put(8, 2, "h h h/ h h");
    b.go(18);
}

void engineer_gun(Bench& b, int grade) {
    pistol_grip(b, dark);
    b.part(box(8, 1, 3, 6), steel).part(box(-2, -3, 14, 5), by(grade, gold, ember)).put(0, -2, "D D D D").part(box(12, -2, 6, 3), steel);
    if (grade) b.part(box(12, 1, 8, 2), steel).part(disc(5, -5, 7), gold).part(disc(5, -5, 4), bone, 0, 0).put(5, -6, "0/0");
    b.part(box(17 + 2 * grade, -3, 2, 5 + grade), steel).go(19 + 2 * grade);
}

void vampire_goblet(Bench& b, int grade) {
    b.part(box(0, -3, 2, 6) | box(1, -1, 7, 2), by(grade, steel, gold)).hold(4, 0);
    if (grade) b.part(both_sides(poly({{9, -3}, {4, -11}, {9, -8}, {12, -11}, {14, -4}})), violet);
    // The box cuts the oval off at column 16 to open the cup, and the red oval, 4 wide from column
    // 14, is centred on that cut and forms the mouth.
    b.part(oval(7, -5, 16, 10, 2.2) & box(0, -9, 16, 18), by(grade, steel, gold)).part(oval(14, -5, 4, 10, 2), red).put(10, -1, "bc/ab");
    b.light(19, -2, " c/cWc/ b").go(18);
}

void paladin_hilt(Bench& b, int grade) {
    b.part(box(0, -1, 7, 3), by(grade, blue, red), 0, 1)
        .part(disc(0, .5, 4), gold)
        .part(box(6, -3 - grade, 2, 7 + 2 * grade), gold)
        .hold(3, 0);
}
// Sets no hold, since in paladin_whole the hilt has already set one; on its own the blade gets
// hold(0, 0) from the lambda that registers it.
void paladin_blade(Bench& b, int grade) {
    if (grade) b.part(both_sides(poly({{1, 0}, {0, -8}, {4, -4}, {8, -7}, {8, 0}})), "hiW");
    b.part(poly({{1, -3}, {9, -4}, {15. + 2 * grade, .5}, {9, 5}, {1, 4}}), by(grade, steel, "BCW"), 1, 3).part(disc(2, .5, 7), gold);
    b.put(1, -1, grade ? "cW/bc" : "rW/qr");
}
void paladin_whole(Bench& b, int grade) {
    // Order matters: the hilt and the chain are drawn before go(13) and the blade after it,
    // because the hilt and the blade both count their points from about 0.
    paladin_hilt(b, grade);
    b.put(8, 0, "BABAB").go(13);
    paladin_blade(b, grade);
}

void elf_bow(Bench& b, Ramp limb, Ramp leaf, int high) {
    const Shape limbs{[=](int x, int y) {
        // The limb bends back with the square of the distance from the grip: 0 at y = 0, and at y
        // = 9 with high = 19 it is -6 * (18 / 19) squared, about -5.4. The decimal point in 2.
        // matters, as whole-number division would give 0 on every row and a straight bow.
        const double curve = -6 * std::pow(2. * y / high, 2);
        // The half-open range is 3 wide, so exactly three columns are filled on each row, whatever
        // the curve's fraction. high / 2 rounds down, so the odd heights passed here fill exactly
        // high rows: 19 runs from -9 to 9.
        return std::abs(y) <= high / 2 && x >= curve - .5 && x < curve + 2.5;
    }};
    for (int y = 1 - high / 2; y < high / 2; ++y) b.put(-6, y, "8");
    b.part(both_sides(poly({{-1, -4}, {0, -high / 2. - 1}, {4, -high / 2. + 2}, {3, -4}})), leaf).part(limbs, limb);
    b.part(box(-1, -2, 4, 5), gold).hold(-3, 0).go(4);
}
void elves_bow(Bench& b, int grade) {
    elf_bow(b, by(grade, wood, bone), by(grade, green, cyan), 19 + 4 * grade);
    if (grade) b.light(-2, -2, "  o/ oWo/oWWWo/ oWo/  o");
}

void werewolf_claw(Bench& b, int grade) {
    // The roots are spaced at .6 of the tips' distance, -2.4, 0 and 2.4 against -4, 0 and 4, so
    // the claws spread. They start at column 5, and the paw painted after them reaches past that
    // and hides the roots.
    for (double y : {-4., 0., 4.})
        b.part(poly({{5, y * .6 - 1}, {11, y - 2}, {16. + 3 * grade, y + 2}, {10, y + .6}, {5, y * .6 + 1.5}}), by(grade, bone, "noW"));
    b.part(oval(0, -4, 8, 9, 2.6), by(grade, wood, steel)).part(box(0, -4, 2, 9), by(grade, red, gold)).hold(3, 0).go(10);
}

void priest_staff(Bench& b, int grade) {
    b.part(box(0, -1, 18, 2), by(grade, wood, gold), 0, 1).hold(7, 0);
    if (grade) b.part(disc(25, 0, 14) - disc(25, 0, 11), "hiW");
    b.part(box(17, -5, 2, 10), gold).part(box(19, -2, 5, 4), bone).light(24, -2, " ei/eiWWi/eiWWi/ ei");
    if (grade) b.part(box(19, -5, 3, 2) | box(19, 3, 3, 2), bone);
    b.go(25);
}

void druid_staff(Bench& b, int grade) {
    b.part(poly({{0, -1}, {9, -2}, {19, -1}, {19, 2}, {9, 1}, {0, 1}}), wood, 0, 1).hold(7, 0);
    b.part(rows(17, -6, "     ####/   ###/ ###   ##/########/####/###/###/####/#######/ ###/   #####"), by(grade, wood, bone));
    b.part(poly({{14, -1}, {11, -7}, {17, -4}}), green).light(21, -2, grade ? " ooo/oWWWo/oWWWo/ ooo" : "/ ll/lWl/ ll");
    if (grade) b.part(poly({{14, 1}, {10, 7}, {17, 4}}), green).put(12, 1, "xw/wW");
    b.go(24);
}

void robot_gun(Bench& b, int grade) {
    pistol_grip(b, steel);
    b.part(oval(-1, -3, 16 + 3 * grade, 6, 4), by(grade, steel, feather)).part(box(13 + 3 * grade, -2, 4, 4), by(grade, ember, gold));
    b.light(3, -1, grade ? "noWoWoWon" : "nooon").go(17 + 3 * grade);
}
void robot_drone(Bench& b, int grade) {
    b.part(poly({{-3, 0}, {-7, -4}, {-1, -2}}) | box(2, -1, 5, 2), by(grade, ember, gold)).ball(disc(0, 0, 7), by(grade, cyan, feather));
    b.put(0, -1, "00/0o").hold(0, 0).go(7);
}

void viking_axe(Bench& b, int grade) {
    b.part(box(0, -1, 16, 2), by(grade, wood, red, blue), 0, 1).hold(3, 0);
    const Shape bit = poly({{12, 0}, {9, -7. - grade}, {14, -9. - grade}, {19, -7. - grade}, {16, 0}});
    // The | binds tighter than ?:, so the small box joined to the bit belongs to grade 0 alone;
    // from grade 1 on, both_sides mirrors the bit into a double axe.
    b.part(grade ? both_sides(bit) : bit | box(12, 0, 4, 3), by(grade, steel, "BCW", "noW"), 1, 2).part(box(12, -2, 4, 4), gold);
    if (grade == 2) b.put(13, -8, " i/ii/ i").put(13, 5, " i/ii/i").part(poly({{16, -1}, {22, 0}, {16, 1}}), gold);
    b.go(15);
}

void necromancer_staff(Bench& b, int grade) {
    b.part(box(0, -1, 19, 2), by(grade, bone, violet), 0, 1).put(3, -1, "G   G   G   G").hold(7, 0);
    if (grade) b.part(both_sides(poly({{19, -3}, {20, -9}, {28, -10}, {23, -6}, {23, -3}})), green);
    b.ball(disc(22, 0, 9) | box(16, -2, 4, 5), bone).put(21, -3, "0l/00//0l/00").put(17, -1, "0//0").light(27, -2, " l/lWl/lWll/ l");
    b.go(25);
}

// The Mage's staff of lightning, in her skins.
void wand(const std::string& name, Ramp shaft_of, Ramp head_of, const Shape& head) {
    // [=] copies the shape itself even though head is a reference. The calls below pass
    // temporaries that are gone once the call ends, so a capture by reference would dangle if the
    // drawing ran later.
    weapon(name, rare, {shaft(20, 7, shaft_of), [=](Bench& b) { b.part(head, head_of).part(box(-2, -2, 2, 4), gold); }});
}

// The knight's pistols do not fit family: their names start with 000, they begin at grade 1 and
// they branch on blazing, which gives 000x, 000x_dawn, 000xx and 000xx_dawn, all rare. The
// paladin's weapon is registered whole and also as hilt, blade and link.
SPRITES {
    for (int grade : {1, 2})
        for (bool blazing : {false, true})
            weapon("000" + std::string(std::size_t(grade), 'x') + (blazing ? "_dawn" : ""), rare,
                   {[=](Bench& b) { knight_pistol(b, grade, blazing); }});
    family("ranger", 3, ranger_blade);
    family("mage", 2, mage_staff);
    family("assassin", 3, assassin_blade);
    family("alchemist", 2, alchemist_gun);
    family("engineer", 2, engineer_gun);
    family("vampire", 2, vampire_goblet);
    family("paladin", 2, paladin_whole);
    family("paladin", 2, paladin_hilt, "_hilt");
    family(
        "paladin", 2, [](Bench& b, int grade) { paladin_blade(b.hold(0, 0), grade); }, "_blade");
    add("paladin_link", Art(6, 5).part(oval(1, 1, 4, 3, 2), steel, 1, 1).outline().mark("pivot", 1, 2));
    family("elves", 2, elves_bow);
    family("werewolf", 2, werewolf_claw);
    family("priest", 2, priest_staff);
    family("druid", 2, druid_staff);
    family("robot", 2, robot_gun);
    family("robot", 2, robot_drone, "_drone");
    family("viking", 3, viking_axe);
    family("necromancer", 2, necromancer_staff);

    wand("wand", violet, "hiW", poly({{0, -1}, {5, -5}, {5, -1}, {12, -2}, {6, 5}, {6, 1}, {0, 2}}));
    wand("wand_of_snow", blue, "noW", poly({{0, 0}, {3, -6}, {5, -2}, {13, 0}, {5, 2}, {3, 6}}));
    wand("wand_of_cats", "1st", pink, disc(4, 0, 7) | disc(9, -4, 4) | disc(10, 0, 4) | disc(9, 4, 4));
    wand("wand_of_stars", blue, "hiW", poly({{0, 0}, {1, -5}, {5, -3}, {9, -6}, {9, -1}, {13, 1}, {8, 3}, {7, 7}, {4, 3}}));
    wand("wand_of_clouds", gold, pale, disc(4, -3, 7) | disc(4, 3, 7) | disc(8, 0, 8));
    weapon("great_bow", rare, {[](Bench& b) { elf_bow(b, green, gold, 27); }});
    weapon("great_bow_of_lilies", rare, {[](Bench& b) { elf_bow(b, "klW", "wxW", 29); }});
    weapon("great_bow_of_briars", rare, {[](Bench& b) { elf_bow(b, violet, red, 29); }});
    weapon("great_bow_of_the_moon", rare, {[](Bench& b) { elf_bow(b, "hiW", "BCW", 31); }});
}

}  // namespace
}  // namespace art
