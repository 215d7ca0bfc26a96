// The defence's story: the same hill in the evening before it, and in the morning after.
#include "pack/art/places/places.h"

namespace art {

static constexpr int wide = 256, high = 112;

// Bands from the top down, which run into each other in a chequer.
static Art sky(const std::string& bands) {
    Art a(wide, high);
    const int each = 84 / int(bands.size());
    for (int k = 0; k < int(bands.size()); ++k) {
        // Each band is filled down to the bottom and the next covers it, so the last one reaches
        // behind the hills. Six bands are 84 / 6 = 14 rows each: the second is solid from row 14
        // and chequered on rows 11 to 13.
        a.fill(box(0, k * each, wide, high), bands[k]);
        a.fill(box(0, k * each - 3, wide, 3) & Shape{[](int x, int y) { return (x + y) % 2 == 0; }}, bands[k]);
    }
    // Multiples and remainders scatter the stars the same way each time, starting within the top
    // thirty rows; one in seven is a big one.
    for (int k = 0; k < 26; ++k) a.put(k * 97 % wide, k * 37 % 30, k % 7 ? "7" : " 7/7W7/ 7");
    return a;
}

static Shape hills(double level, double swing, double shift) {
    // y grows downwards, so this is the ground below a wavy line. With level 66 and swing 5 the
    // line stays between 58.5 and 73.5.
    return {[=](int x, int y) { return y > level + swing * std::sin(x / 23. + shift) + swing / 2 * std::sin(x / 9. + shift * 2); }};
}

static void keep(Art& a, char windows) {
    const Shape walls = box(0, 52, 44, 40) | box(6, 30, 16, 30) | poly({{3, 31}, {14, 12}, {25, 31}}) | box(34, 42, 12, 20) |
                        rows(34, 39, "###  ##  ###/###  ##  ###/###  ##  ###");
    // One union lit as a whole, so no edge of light or shade appears where the walls meet.
    a.part(walls, deep, 1, 2);
    for (auto [x, y] : {std::pair{12, 36}, {12, 56}, {26, 58}, {38, 48}}) a.fill(oval(x, y, 4, 7, 3), windows);
}

static void mound(Art& a, Ramp grass) {
    // The middle tone starts two rows lower and leaves a bright edge along the top. Both pictures
    // call this after keep, so the hill hides the foot of the walls.
    a.fill(oval(-70, 78, 240, 90, 2), grass.hi)
        .fill(oval(-70, 80, 240, 90, 2), grass.mid)
        .part(oval(58, 80, 44, 11, 2.6), stone, 1, 2)
        .part(oval(64, 76, 32, 9, 2.6), pale, 1, 2);
    for (int k = 0; k < 22; ++k) a.put(k * 53 % 140, 94 + k * k % 13, std::string(1, grass.hi) + " " + grass.hi + "/ " + grass.hi);
}

// Seen from behind, with a cloak in the wind.
static void knight(Art& a, int x, int y) {
    a.part(box(x + 3, y + 20, 3, 5) | box(x + 8, y + 20, 3, 5), dark, 0, 0)
        .part(poly({{x + 2, y + 9}, {x + 12, y + 9}, {x + 12, y + 22}, {x - 6, y + 20}}), red, 1, 2);
    a.ball(oval(x + 1, y, 12, 11, 2.4), steel).put(x + 9, y + 5, "0000/0000").part(oval(x, y - 4, 9, 5, 2), gold, 1, 1);
}

static Art evening() {
    Art a = sky("1psvde");
    a.fill(oval(166, 38, 44, 44, 2), 'f')
        .fill(oval(169, 41, 38, 38, 2), 'i')
        .fill(hills(66, 5, 1), 's')
        .fill(hills(78, 4, 3), '1')
        .fill(hills(94, 3, 0), '0');
    for (int k = 0; k < 9; ++k) {
        const int x = 138 + k * 11, y = 72 + k * 5 % 9;
        a.fill(oval(x, y, 11, 16, 2.2) | poly({{x, y + 5}, {x + 1, y - 3}, {x + 5, y + 1}, {x + 9, y - 3}, {x + 11, y + 5}}), '0')
            .put(x + 2, y + 4, "ic  ci");
    }
    for (int k = 0; k < 12; ++k) a.put(164 + k * 29 % 84, 96 + k * k % 11, k % 3 ? "c c" : "ib  bi/ b  b");
    for (auto [x, y] : {std::pair{150, 30}, {196, 22}, {216, 44}, {176, 50}}) a.put(x, y, "00     00/ 000 000/  00000/   c0c");
    keep(a, 'i');
    // The chequer lets half the pixels keep what is behind the rays; the mound comes next and
    // covers whatever falls on it.
    for (int k = 0; k < 12; ++k)
        a.fill(ray(80, 52, k * pi / 6, 16, k % 2 ? 34 : 46, 3) & Shape{[](int x, int y) { return (x + y) % 2 == 0; }}, 'n');
    mound(a, "1jk");
    const Shape crystal = poly({{80, 28}, {92, 42}, {89, 79}, {71, 79}, {68, 42}});
    // The grown shape goes first, so one white pixel stays around the crystal where other drawings
    // have ink.
    a.fill(grow(crystal), 'W')
        .part(crystal, cyan, 3, 4)
        .fill(line({{80, 30}, {76, 44}, {76, 72}}), 'W')
        .part(box(69, 74, 22, 5), gold, 1, 1);
    knight(a, 112, 66);
    return a.part(line({{126, 80}, {137, 62}}, 2), steel, 1, 0).part(line({{124, 76}, {131, 80}}), gold, 0, 0);
}

static Art morning() {
    Art a = sky("1pqrxf");
    a.fill(oval(176, 52, 36, 36, 2), 'i')
        .fill(oval(179, 55, 30, 30, 2), 'W')
        .fill(hills(68, 5, 1), '6')
        .fill(hills(80, 4, 3), '5')
        .fill(hills(96, 3, 0), 'j');
    // The pieces fly far, and each is somebody's lamp.
    for (int k = 0; k < 9; ++k) {
        // The heights follow a sine, and k % 3 spreads them further: k 0 lies at row 34, k 4 at 44
        // - 33 + 9 = 20.
        const int x = 96 + k * 16, y = 44 - int(34 * std::sin((k + 1) * .3)) + k % 3 * 9;
        a.fill(line({{x - 11, y + 7}, {x, y + 1}}), 'o').put(x - 1, y - 2, "  W/ WoW/WonoW/ WnW/  W");
    }
    for (int k = 0; k < 7; ++k) a.put(150 + k * 13, 84 + k * 5 % 8, "  2/ 222/22222/ 2i2/ 2i2");
    keep(a, '1');
    mound(a, green);
    // The broken edge stands on the same corners as the crystal in evening, 71 and 89 at row 79,
    // and wears the same gold band.
    a.part(poly({{71, 79}, {70, 64}, {76, 70}, {81, 59}, {85, 69}, {90, 65}, {89, 79}}), "12m", 1, 2).part(box(69, 74, 22, 5), gold, 1, 1);
    knight(a, 112, 66);
    a.part(line({{104, 76}, {104, 94}}, 2), steel, 1, 0).part(box(101, 78, 8, 2), gold, 0, 0);
    return a.part(oval(123, 77, 5, 4, 2), skin, 1, 1).put(123, 68, "   W/  WoW/ WooW/WonoW/WonnW/ WnW/  W");
}

SPRITES {
    add("story_defence_begins", evening());
    add("story_defence_ends", morning());
}

}  // namespace art
