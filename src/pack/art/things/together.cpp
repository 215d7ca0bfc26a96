// What only those see who play together: the antechamber's niches, and the signs on heroes.
#include "pack/art/kit/capitals.h"
#include "pack/art/kit/parts.h"

namespace art {

// A circle of width w with a box from its middle downwards, h high in all. Keep h at least as
// large as w, or the circle reaches below the box.
static Shape arch(double x, double y, double w, double h) { return oval(x, y, w, w, 2) | box(x, y + w / 2, w, h - w / 2); }

// An alcove with a ledge, and a candle on either side that nobody has lit.
static Art niche() {
    Art a(52, 56);
    a.part(arch(6, 1, 40, 50), pale, 1, 2).fill(arch(10, 5, 32, 45), '1').fill(arch(12, 9, 28, 41), '2');
    // Joints between the stones at rows 22, 29, 36 and 43. They are four pixels long because the
    // outer arch starts at column 6 and the inner one at 10.
    for (int y = 22; y < 50; y += 7) a.fill(box(6, y, 4, 1) | box(42, y, 4, 1), '5');
    a.fill(box(12, 8, 3, 1) | box(37, 8, 3, 1), '5').part(poly({{22, 0}, {30, 0}, {28, 8}, {24, 8}}), gold);
    a.part(box(1, 48, 50, 4), pale, 1, 1).part(box(5, 52, 42, 3), stone, 0, 1);
    for (const int x : {2, 47}) a.part(box(x, 41, 3, 7), bone, 1, 1, false).put(x + 1, 40, "0");
    return a.outline();
}

// The same when somebody has come: warm inside, the candles burning.
static Art niche_light(int frame) {
    Art a(52, 56);
    // Made on the same canvas as niche, to lie over it. These arches end at row 48, where the
    // ledge begins, so no light falls on the ledge. The innermost grows by one pixel to the left,
    // right and top in frame 1 but keeps that foot: 16 + 32 and 15 + 33.
    a.fill(arch(10, 5, 32, 43), 'D').fill(arch(12, 9, 28, 39), 'E').fill(arch(16 - frame, 16 - frame, 20 + 2 * frame, 32 + frame), 'F');
    // Clears the glow from the eight columns and rows where niche has its keystone.
    a.fill(box(22, 0, 8, 8), '.');
    for (const int x : {2, 47}) a.put(x, 35, frame ? "  i/ ii/iWi/iWe/ e " : " i / i /iWi/eWi/ e ");
    return a;
}

// Comes back without an outline, because the callers write their word on it first and outline the
// whole.
static Art ribbon() {
    Art a(46, 17);
    a.part(poly({{1, 4}, {45, 4}, {42, 10}, {45, 16}, {1, 16}, {4, 10}}), "jjk", 0, 1);
    return a.part(box(6, 1, 34, 13), "jjk", 1, 0);
}

static Art ready_in_english() {
    Art a = ribbon();
    for (int x = 9; const char letter : std::string("READY")) a.fill(rows(x, 4, capital(letter)), 'W'), x += 6;
    return a.outline();
}

static Art ready_in_chinese() {
    Art a = ribbon();
    // Each sign is 11 by 11. Starting at columns 11 and 24 they leave two columns between them and
    // five on either side of the raised panel.
    a.fill(rows(11, 2,
                "#...#.#..../.#..#..#.../...########/..##...#.../...########/...#...#.../.#.########/.#.#...#.../#..#...#.../"
                "#..########/...#......."),
           'W');
    a.fill(rows(24, 2,
                "...#......./..#######../.#.#...#.../....###..../..##...##../##.......##/.#########./.#...#...#./.#########./"
                ".#...#...#./.#########."),
           'W');
    return a.outline();
}

static Art door() {
    Art a(34, 46);
    a.part(arch(1, 1, 32, 44), pale, 1, 2).part(arch(5, 5, 24, 40), wood, 1, 2, false);
    // Cutting the lines with the inner arch stops them at its curve; uncut, the outer ones would
    // run up into the frame.
    for (const int x : {11, 17, 23}) a.fill(box(x, 6, 1, 39) & arch(5, 5, 24, 40), 'D');
    for (const int y : {17, 36}) a.part(box(5, y, 24, 3), steel, 1, 1);
    return a.part(oval(21, 25, 6, 6, 2) - oval(23, 27, 2, 2, 2), gold, 1, 1).rim().outline();
}

static Art health_frame() { return Art(22, 6).fill(box(1, 1, 20, 4), '1').outline().centre(); }
// The pivot lies on the left edge, half-way down, so a bar scaled about it keeps its left end. The
// size, 20 by 4, is that of the dark field in health_frame.
static Art health() { return Art(20, 4).fill(box(0, 0, 20, 4), 'W').fill(box(0, 3, 20, 1), '8').mark("pivot", 0, 2); }

static Art own_mark() { return Art(13, 10).part(poly({{1, 1}, {12, 1}, {6.5, 9}}), gold, 1, 1).put(4, 2, "WW").outline(); }

// A speech bubble with a heart that still beats.
static Art call_for_help(int beat) {
    Art a(23, 24);
    a.part(oval(1, 1, 21, 18, 2.8) | poly({{8, 17}, {15, 17}, {11.5, 23}}), "8WW", 0, 1);
    // The heart swells about a fixed middle: 5 + 13 / 2 and 4 + 15 / 2 are both 11.5, which is
    // also the column of its tip. The lobes are a little wider than half the size, so they
    // overlap.
    const double x = 5 - beat, y = 5 - beat, size = 13 + 2 * beat, lobe = size * .55;
    const Shape heart = oval(x, y, lobe, size * .55, 2) | oval(x + size - lobe, y, lobe, size * .55, 2) |
                        poly({{x + .5, y + size * .36}, {x + size - .5, y + size * .36}, {11.5, y + size * .9}});
    return a.part(heart, red, 1, 1, false).put(9, 7, "  W  /  W  /WWWWW/  W  /  W  ").outline();
}

// A speech bubble in which no word comes, only three dots, one after the other.
static Art no_word(int dots) {
    Art a(23, 24);
    a.part(oval(1, 1, 21, 18, 2.8) | poly({{8, 17}, {15, 17}, {11.5, 23}}), "8WW", 0, 1);
    // All three dots are drawn each time; dots says how many are dark.
    for (int dot = 0; dot < 3; ++dot) a.fill(box(5 + 5 * dot, 9, 3, 3), dot < dots ? '1' : '8');
    return a.outline();
}

SPRITES {
    add("multi_niche", niche());
    add("multi_niche_light", niche_light(0), niche_light(1));
    add("multi_ready_en", ready_in_english());
    add("multi_ready_cn", ready_in_chinese());
    add("multi_door", door());
    add("teammate_bar", health_frame());
    add("teammate_health", health());
    add("own_hero_mark", own_mark());
    add("no_word", no_word(1), no_word(2), no_word(3));
    add("call_for_help", call_for_help(0), call_for_help(1), call_for_help(0));
}

}  // namespace art
