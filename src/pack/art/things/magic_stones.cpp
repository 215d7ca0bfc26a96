// The six stones that end a run. Each has four lines of an old script, which nobody reads aloud, and a gem above it.
#include "pack/art/places/places.h"

namespace art {

constexpr int stone_width = 62, stone_height = 80;

static Art plinth() { return Art(stone_width, stone_height).part(box(5, 68, 52, 11), stone, 1, 3).part(box(10, 61, 42, 9), stone, 1, 2); }
static Art carved(Art a) {
    for (int y : {24, 34, 44, 54}) a.fill(box(21, y, 20, 3), '1').fill(box(21, y, 20, 1), '0');
    return a.rim().outline();
}

// A boulder under moss, with the end of a fuse in it.
static Art green_stone() {
    Art a = plinth();
    a.part(oval(10, 15, 42, 80, 2.4) & box(0, 0, stone_width, 63), "jjk", 2, 4);
    for (auto [x, y] : {std::pair{14, 15}, {24, 12}, {34, 15}, {7, 54}, {42, 56}}) a.part(oval(x, y, 14, 9, 2), green, 1, 2);
    return carved(a.part(line({{46, 30}, {54, 26}, {53, 19}, {58, 16}}, 2), "EFI", 1, 0));
}
// Crystals, as the mine grows them.
static Art blue_stone() {
    Art a = plinth();
    a.part(poly({{3, 34}, {14, 38}, {24, 62}, {12, 62}}), blue, 1, 3)
        .part(poly({{59, 28}, {56, 46}, {49, 62}, {38, 62}, {49, 34}}), blue, 1, 3);
    return carved(
        a.part(poly({{31, 10}, {45, 21}, {44, 62}, {18, 62}, {17, 21}}), blue, 2, 5).fill(line({{31, 11}, {27, 21}, {18, 22}}), 'r'));
}
// A moon that lies on its back and holds a tablet.
static Art purple_stone() {
    Art a = plinth();
    a.part(oval(2, 8, 58, 58, 2) - oval(8, 0, 46, 50, 2), violet, 1, 3);
    return carved(a.part(oval(18, 17, 26, 60, 3) & box(0, 0, stone_width, 62), "2st", 1, 3));
}
// A flame that was stopped.
static Art red_stone() {
    const Points flame = {{18, 62}, {9, 46}, {11, 26}, {18, 32}, {21, 14}, {28, 19}, {37, 6}, {42, 26}, {50, 19}, {53, 44}, {44, 62}};
    return carved(plinth().part(poly(flame), red, 2, 5));
}
// An obelisk full of stars.
static Art black_stone() {
    Art a = plinth();
    a.part(poly({{31, 4}, {43, 16}, {48, 62}, {14, 62}, {19, 16}}), dark, 2, 4)
        .part(poly({{31, 4}, {36, 16}, {37, 62}, {14, 62}, {19, 16}}), "234", 2, 2);
    for (auto [x, y] : {std::pair{25, 16}, {39, 29}, {18, 48}, {30, 39}, {42, 57}}) a.put(x, y, " 7/7W7/ 7");
    return carved(a);
}
// Two horns that lean on each other.
static Art orange_stone() {
    Art a = plinth();
    both(a, poly({{12, 62}, {7, 36}, {12, 16}, {22, 6}, {20, 20}, {31, 22}, {31, 62}}), ember, 2, 3);
    return carved(a.part(box(19, 21, 24, 41), "Dgh", 1, 2));
}

static Art script(int k, Ramp r) {
    Art a(stone_width, stone_height);
    const char* const lines[] = {"o ooo o oo oo ooo o", "ooo o oo o ooo o oo", "oo oo ooo o o ooo o", "o o ooo oo ooo o oo"};
    const int y = 24 + k * 10;
    a.fill(box(21, y, 20, 3), 'm')
        .put(21, y, std::string(lines[k]) + "/" + std::string(lines[(k + 1) % 4]).replace(3, 1, "W") + "/" + lines[(k + 2) % 4]);
    return a.recolour(cyan, r);
}
static Art crown_gem(Ramp r) {
    return Art(stone_width, stone_height).part(poly({{31, 0}, {37, 8}, {31, 17}, {25, 8}}), {r.mid, r.hi, 'W'}, 1, 1).put(30, 6, "W/W/W");
}
static void add_stone(const std::string& colour, const Art& body, Ramp light) {
    const std::string name = "magic_stone_" + colour;
    add(name, body);
    add(name + "_line", script(0, light), script(1, light), script(2, light), script(3, light));
    add(name + "_light", crown_gem(light));
}

// What it stands on: the sun that everybody has been walking towards.
static Art dais() {
    Medallion m(176, {}, 'h');
    m.art.part(oval(0, 0, 176, 123, 2), "356", 2, 3).part(oval(9, 6, 158, 108, 2), "123", 0, 0, false);
    m.art.fill(ring(12, 8, 152, 105, 2), 'g').fill(ring(46, 32, 84, 59, 2), 'h').fill(oval(51, 36, 74, 51, 2), 'a');
    m.art.fill(m.around(24, {{46, -2}, {58, 0}, {46, 2}}), 'g').fill(m.around(12, {{45, -4}, {70, 0}, {45, 4}}), 'h');
    return m.art.centre();
}

SPRITES {
    add("magic_dais", dais());
    add_stone("green", green_stone(), green);
    add_stone("blue", blue_stone(), cyan);
    add_stone("purple", purple_stone(), pink);
    add_stone("red", red_stone(), "ehi");
    add_stone("black", black_stone(), pale);
    add_stone("orange", orange_stone(), gold);
}

}  // namespace art
