// What stands around the track, the pitch and the field of the defence.
#include "pack/art/places/places.h"

namespace art {
namespace {

// Draws trees, a bush, a tent and a wood that tiles. Leaves come from clump, which the lantern
// tree, the bush and the wood call again and again, later clumps covering earlier ones; the fir
// cuts its own jagged tiers. Things that stand alone end with rim and then outline, but the wood
// gets neither, as they would show at its joins.
constexpr Ramp evergreen = "1jk", blossom = "svw";

// A round of leaves, with a few of them catching the light.
void clump(Art& a, int x, int y, int size, Ramp r) {
    // Nine ovals of 7 pixels ride on a ring around this core. They stay within size across and .8
    // of size down, so the first ends exactly at x + size.
    Shape leaves = oval(x + 2, y + 2, size - 4, size * .8 - 4, 2);
    for (int k = 0; k < 9; ++k) {
        const double way = 2 * pi * k / 9;
        leaves = leaves | oval(x + (size - 7) * (1 + std::cos(way)) / 2, y + (size * .8 - 7) * (1 + std::sin(way)) / 2, 7, 7, 2);
    }
    a.part(leaves, r, 1, 3);
    // The remainders scatter the lights without chance. With size 19 they fall at 4, 3, then 11,
    // 8, then 10, 6 from the corner. A size of 11 would divide by zero; the smallest used here is
    // 19.
    for (int k = 0; k < size / 5; ++k)
        a.put(x + 4 + k * 7 % (size - 11), y + 3 + k * 5 % (size / 2 - 2), std::string{' ', r.hi, r.hi, '/', r.hi});
}

Art lantern_tree(Ramp r) {
    Art a(60, 74);
    a.part(poly({{26, 36}, {34, 36}, {34, 64}, {41, 73}, {19, 73}, {26, 64}}), wood, 1, 3).part(line({{30, 52}, {43, 40}}, 3), wood, 1, 1);
    a.put(28, 56, "D/D/ D/ D//   D/   D/  D");
    for (auto [x, y, size] : {std::array{15, 1, 30}, {1, 14, 28}, {30, 13, 29}, {5, 27, 24}, {31, 27, 23}, {17, 19, 27}})
        clump(a, x, y, size, r);
    for (auto [x, y] : {std::pair{10, 46}, {20, 44}, {46, 45}})
        a.fill(box(x + 2, y, 1, 4), 'D').put(x, y + 4, " ggg/efife/fiWif/efife/ ggg");
    return a.rim().outline();
}

Art fir() {
    Art a(42, 68);
    a.part(box(18, 54, 6, 13), wood, 1, 2);
    // The lowest and widest tier comes first, so that the upper ones overlap it.
    for (int tier = 3; tier >= 0; --tier) {
        const double top = 1 + tier * 11, foot = top + 20 + tier, half = 9 + tier * 3.6;
        Points edge = {{21, top}};
        for (int k = 0; k <= 8; ++k) edge.push_back({21 + half - k * half / 4, foot - k % 2 * 3 + (k % 8 ? 2 : 0)});
        a.part(poly(edge), evergreen, 2, 3);
    }
    return a.rim().outline();
}

Art bush() {
    Art a(38, 24);
    clump(a, 10, 1, 20, evergreen), clump(a, 1, 8, 19, evergreen), clump(a, 17, 7, 20, evergreen);
    for (auto [x, y] : {std::pair{7, 13}, {18, 5}, {27, 14}}) a.put(x, y, " x/xWx/ w");
    return a.rim().outline();
}

Art tent(Ramp stripe) {
    Art a(68, 66);
    const Shape wall = box(7, 38, 54, 27);
    Shape roof = poly({{34, 10}, {44, 24}, {66, 38}, {2, 38}, {24, 24}});
    for (int x = 2; x < 66; x += 8) roof = roof | oval(x, 34, 8, 9, 2);
    a.part(wall, "67I", 0, 3).part(wall & Shape{[](int x, int) { return (x - 7) / 6 % 2; }}, stripe, 0, 1, false);
    a.fill(poly({{34, 42}, {44, 65}, {24, 65}}), 'e').fill(poly({{34, 47}, {41, 65}, {27, 65}}), 'f');
    a.fill(poly({{34, 54}, {38, 65}, {30, 65}}), 'i');
    // The stripes fan out from the peak and reach 8 pixels, as wide as a scallop, from row 34
    // down. The lower clamp keeps the divisor above zero.
    const Shape gores{[](int x, int y) { return int(std::floor((x - 33.5) * 3.5 / std::clamp(y - 6, 1, 28) + 8.5)) % 2; }};
    a.part(roof, "7IW", 1, 2).part(roof & gores, stripe, 1, 1, false);
    a.part(box(33, 2, 2, 10), gold, 0, 1).part(poly({{35, 1}, {45, 4}, {35, 7}}), stripe, 1, 1);
    return a.rim().outline();
}

// A wood from above, without a seam where it is laid side by side.
Art treetops() {
    constexpr int size = 96, margin = 8;  // the kit shades the edges of a sheet, so they are cut off
    Art sheet(size + 2 * margin, size + 2 * margin), a(size, size);
    sheet.fill(box(0, 0, sheet.w, sheet.h), '0');
    for (int row = -2; row < 8; ++row)
        for (int column = -2; column < 6; ++column) {
            // Four columns of 24 and six rows of 16 both make 96, so a clump one sheet further on
            // gets the same luck, and with it the same size, shift and colour.
            const int down = (row + 6) % 6, luck = (column + 4) % 4 * 5 + down * 3;
            const Ramp leaves = luck % 4 ? evergreen : Ramp("12A");
            clump(sheet, column * 24 + down % 2 * 12 + luck % 5, row * 16 + luck % 7, 26 + luck % 3 * 3, leaves);
        }
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) a.put(x, y, {sheet.at(x + margin, y + margin)});
    return a.centre();
}

SPRITES {
    add("grounds_tree", lantern_tree(evergreen), lantern_tree(blossom));
    add("grounds_fir", fir());
    add("grounds_bush", bush());
    add("grounds_tent", tent(red), tent(blue));
    add("grounds_treetops", treetops());
}

}  // namespace
}  // namespace art
