/*
 * Draws the four moments of a running cat and five signs with a name and an emblem. sign()
 * measures the name with the capitals table, letters it on a fresh sheet and hands that over; the
 * emblem is then painted into the free space above, and the outline comes last so that it takes in
 * both. The cat is one drawing whose points shift with the moment.
 */
#include <array>
#include <cmath>

#include "pack/art/kit/parts.h"

namespace art {

// The lamplighter's cat, on its way somewhere. It runs by below the maker's sign.
static Art cat(int moment) {
    // The moment must be 0 to 3, as the arrays are indexed unchecked. Read in a circle, the
    // stretch goes 0, 2, 3, 1 and back to 0, and the body is highest when the legs reach furthest.
    const double stretch = std::array{0., 2., 3., 1.}[moment], rise = std::array{0., .5, 1., .5}[moment];
    Art a(34, 22);
    const double y = 8 - rise;
    // Hind and front legs gather and reach out.
    a.part(poly({{10 - stretch, 19}, {12 - stretch, 19}, {14, 12}, {10, 12}}), dark, 0, 1);
    // The second leg of a pair swings half as far, so the two part as the cat stretches. At moment
    // 2 the outer hind foot moves back by 3 and this one by 1.5. The feet ignore the rise; only
    // body, head and tail lift.
    a.part(poly({{14 - stretch * .5, 18}, {16 - stretch * .5, 18}, {17, 12}, {13, 12}}), dark, 0, 1);
    a.part(poly({{22 + stretch, 19}, {24 + stretch, 18}, {23, 12}, {19, 12}}), dark, 0, 1);
    a.part(poly({{19 + stretch * .5, 18}, {21 + stretch * .5, 19}, {21, 12}, {17, 12}}), dark, 0, 1);
    a.part(poly({{9, y + 3}, {2, y - 1 - stretch}, {1, y + 1 - stretch}, {8, y + 6}}), "123", 1, 0);
    a.part(oval(7, y, 18, 8, 2.5), "124", 1, 2);
    a.part(oval(21, y - 4, 9, 8, 2.4) | poly({{22, y - 2}, {22, y - 7}, {25, y - 3}}) | poly({{26, y - 3}, {29, y - 7}, {29, y - 1}}),
           "124", 1, 2);
    a.put(27, int(y) - 1, "i");
    return a.rim().outline('u');
}

// Capitals of three by five for the names on signs.
static const std::map<char, const char*> capitals = {
    {'A', " # /# #/###/# #/# #"},           {'B', "## /# #/## /# #/## "},
    {'E', "###/#  /## /#  /###"},           {'F', "###/#  /## /#  /#  "},
    {'I', "###/ # / # / # /###"},           {'L', "#  /#  /#  /#  /###"},
    {'M', "#   #/## ##/# # #/#   #/#   #"}, {'N', "#  #/## #/# ##/#  #/#  #"},
    {'O', " ## /#  #/#  #/#  #/ ## "},      {'P', "## /# #/## /#  /#  "},
    {'R', "## /# #/## /# #/# #"},           {'T', "###/ # / # / # / # "},
    {'V', "# #/# #/# #/# #/ # "},           {'Y', "# #/# #/ # / # / # "},
    {'Z', "###/  #/ # /#  /###"},           {' ', " / "},
};

// A sheet of 44 by 32 with a name along its lower edge; the emblem goes above it.
static Art sign(const std::string& name, char colour) {
    // A letter's width is read off its first row, so that row has to be padded with spaces to the
    // full width: "###/" gives 3, plus 1 for the gap. at() throws for a letter that the table
    // lacks.
    const auto advance = [](char letter) { return int(std::string(capitals.at(letter)).find('/')) + 1; };
    // Starts at -1 because the last letter needs no gap after it. TOLVANE adds up to 30, so it is
    // 29 wide and begins at (44 - 29) / 2 = 7.
    int width = -1;
    for (const char letter : name) width += advance(letter);
    Art a(44, 32);
    int x = (a.w - width) / 2;
    for (const char letter : name) a.fill(rows(x, 26, capitals.at(letter)), colour), x += advance(letter);
    return a;
}

static Art lantern_sign() {
    Art a = sign("TOLVANE", 'i');
    a.part(oval(19, 1, 6, 6) - oval(21, 3, 2, 2), gold);
    a.part(poly({{22, 5}, {29, 10}, {15, 10}}) | box(16, 20, 12, 3), gold);
    a.part(box(17, 10, 10, 10), ember).ball(oval(20, 12, 4, 7), fire, 1, 1, false);
    return a.outline();
}

static Art feather_sign() {
    Art a = sign("VRENNA", 'o');
    // Emblems end by row 23 here, which keeps them and their outline clear of the letters from row
    // 26 on.
    a.part(poly({{31, 1}, {30, 10}, {23, 18}, {16, 19}, {17, 12}, {23, 4}}), cyan);
    a.part(poly({{28, 5}, {29, 6}, {14, 23}, {12, 23}}), bone, 0, 0);
    return a.outline();
}

static Art tent_sign() {
    Art a = sign("BAZAAR", 'l');
    a.part(box(13, 13, 18, 10), green).fill(poly({{22, 14}, {26, 23}, {18, 23}}), '1');
    a.part(poly({{22, 2}, {34, 14}, {10, 14}}), red).part(poly({{22, 2}, {26, 14}, {18, 14}}), bone, 1, 1, false);
    return a.outline();
}

static Art sail_sign() {
    Art a = sign("PELLMAR", 'r');
    a.part(poly({{23, 1}, {33, 16}, {23, 16}}), bone).part(poly({{21, 5}, {21, 16}, {13, 16}}), blue);
    a.part(poly({{10, 18}, {34, 18}, {30, 23}, {14, 23}}), wood);
    return a.outline();
}

static Art shield_sign() {
    Art a = sign("FAIR PLAY", 'l');
    a.part(poly({{13, 4}, {22, 1}, {31, 4}, {30, 15}, {22, 23}, {14, 15}}), green);
    a.part(poly({{16, 12}, {18, 10}, {21, 13}, {27, 6}, {29, 8}, {21, 17}}), bone, 1, 1);
    return a.outline();
}

SPRITES {
    add("cat_run", cat(0), cat(1), cat(2), cat(3));
    add("sign_tolvane", lantern_sign());
    add("sign_vrenna", feather_sign());
    add("sign_bazaar", tent_sign());
    add("sign_pellmar", sail_sign());
    add("sign_fair_play", shield_sign());
}

}  // namespace art
