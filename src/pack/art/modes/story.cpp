// The pictures of the story, and the hand that shows a learner where to tap.
#include "pack/art/companions/limbs.h"

namespace art {
namespace {

using companion::limb;
// The size of all three story pictures. The helpers below rely on it too: stars wraps its columns
// at wide, and tower uses high to run its walls out of the picture.
constexpr int wide = 256, high = 112;

// Rings of colour around a point, frayed into long streaks.
Art& glow(Art& a, double x, double y, double ring, const std::string& tones, double flat = 2.2) {
    // Tones run from the centre outwards. They are painted from the last to the first, so each
    // smaller ring covers the middle of the one before.
    for (int k = int(tones.size()) - 1; k >= 0; --k)
        a.fill({[=](int px, int py) {
                   // Halving py as a whole number gives two rows the same fray, and the small
                   // factors on px stretch it sideways into streaks.
                   const double fray = std::sin(py / 2 * 2.4 + px * .045) * .3 + std::sin(py / 2 * 5.1 - px * .02) * .25;
                   // The last tone passes everywhere and so becomes the sky. With ring 9 and flat
                   // 2.2, a pixel 40 to the right of the centre lies about 2.02 rings out, so
                   // without fray it gets the third tone.
                   return k == int(tones.size()) - 1 || std::hypot((px - x) / flat, py - y) / ring + fray < k + 1;
               }},
               tones[k]);
    return a;
}
Shape ridge(double y, double rise, double turn) {
    // Rows count downwards, so this is all the ground below a wavy line. The line strays at most
    // 1.4 times rise from y.
    return {[=](int px, int py) { return py > y + rise * (std::sin(px * .035 + turn) + .4 * std::sin(px * .11 + 2 * turn)); }};
}
// The shape is filled with the edge tone, then covered where it overlaps its own shifted copy. A
// shift of (0, 1) leaves the top row lit, and (1, 0) the left side.
Art& lit_edge(Art& a, const Shape& s, char body, char edge, int dx, int dy) { return a.fill(s, edge).fill(s & slide(s, dx, dy), body); }
void stars(Art& a, int below) {
    // A star is set only where its first pixel is still dark sky, so call this after glow and
    // before the scenery. The value of below must not be zero, since rows are taken modulo it. For
    // k = 3 and below = 40 the star falls at (77, 7).
    for (int k = 0; k < 46; ++k)
        if (const int x = k * k * 37 % wide, y = k * 29 % below; a.at(x, y) <= '2' || a.at(x, y) == 's')
            a.put(x, y, k % 5 ? "7" : " 7/7W7/ 7");
}
void gem(Art& a, double x, double y) {
    a.part(poly({{x, y - 11}, {x + 7, y - 3}, {x + 4, y + 10}, {x - 4, y + 10}, {x - 7, y - 3}}), "noW", 2, 3, false);
    a.put(int(x) - 3, int(y) - 6, " W/WW/WW/W");
}
void tower(Art& a, double x, double top, double w, char body, char edge, int side, bool lit) {
    const Shape roof = poly({{x - 2, top}, {x + w / 2, top - w * 1.4}, {x + w + 2, top}});
    // The wall is as tall as the whole picture, so its foot runs out below and a ridge drawn later
    // can cover it.
    lit_edge(a, box(x, top, w, high) | roof, body, edge, side, 0).fill(box(x - 1, top, w + 2, 1), '0');
    for (int y = int(top) + 5; y < top + 26; y += 11) a.put(int(x + w / 2) - 1, y, lit ? "ii/ih/hh" : "00/00/00");
}
void lamplighter(Art& a, int x, int y, Ramp cloak) {
    // Here y is the ground line: the feet sit on the row just above it, and the staff stands to
    // the right of the figure.
    a.fill(box(x + 8, y - 19, 1, 19) | box(x + 8, y - 19, 4, 1), 'D').put(x + 9, y - 18, "  h/ hih/ iWi/ iWi/ hhh");
    a.part(poly({{x + 1, y - 10}, {x + 6, y - 10}, {x + 7, y - 1}, {x - 3, y - 1}}), cloak, 1, 2, false).put(x, y - 1, "00 00");
    a.ball(oval(x, y - 16, 7, 7, 2), cloak, 1, 1, false).put(x + 4, y - 13, "HH/H0H").put(x + 7, y - 8, "HH");
}

Art keeping_the_light() {
    Art a(wide, high);
    stars(glow(a, 46, 84, 9, "Wiffccwwvvss21"), 40);
    a.fill(oval(33, 71, 26, 26, 2), 'W');
    lit_edge(a, ridge(84, 4, 1), 'v', 'c', 0, 1);
    for (const auto& [x, top, w] : {std::array{78, 80, 6}, {87, 74, 7}, {97, 82, 6}, {9, 83, 6}}) tower(a, x, top, w, 's', 'w', 1, true);
    lit_edge(a, ridge(94, 3, 4), 's', 'w', 0, 1);
    for (const auto& [size, tone] : {std::pair{27, 't'}, {22, 'q'}, {17, 'n'}})
        a.fill(oval(196 - size, 30 - size, 2 * size, 2 * size, 2), tone);
    for (int ray = 0; ray < 12; ++ray) {
        // Twelve rays stand 30 degrees apart, turned by about 15 so that none is level or upright.
        // Even ones reach 44 pixels and odd ones 34.
        const double dx = std::cos(ray * .5236 + .26), dy = std::sin(ray * .5236 + .26), reach = ray % 2 ? 34 : 44;
        a.fill(limb({{196 + dx * 14, 30 + dy * 14}, {196 + dx * reach, 30 + dy * reach}}, 3, .8), 'o');
    }
    const Shape hill = {[](int x, int y) { return y > 104 - 36 * std::exp(-std::pow((x - 200) / 72., 2)); }};
    lit_edge(a, hill, '1', 'w', 1, 1).fill(hill & slide(hill, 14, 16), '0');
    // Each blade is one column of the hill's outline lifted by 1 to 3 pixels, less the hill
    // itself. Columns 3, 10 and 17 give heights of 1, 2 and 3.
    for (int x = 3; x < wide; x += 7) a.fill((slide(hill, 0, -1 - x % 3) - hill) & box(x, 0, 1, high), '1');
    a.part(box(178, 64, 36, 6), stone, 1, 2).part(box(183, 59, 26, 5), stone, 1, 1).part(box(191, 47, 10, 12), pale, 1, 2);
    a.part(oval(184, 36, 24, 13, 2) & box(0, 42, wide, 9), gold, 1, 1);
    gem(a, 196, 30);
    const Ramp cloaks[] = {green, pale, violet, blue, red};
    for (int k = 0; k < 5; ++k) {
        const int x = 66 + k * 23;
        // This repeats the curve of the hill, and the two must change together. It uses 198
        // instead of 200 because x is the left foot and the middle of the figure lies 2 pixels
        // further on. The first stands at row 104, the last at row 79.
        lamplighter(a, x, 105 - int(36 * std::exp(-std::pow((x - 198) / 72., 2))), cloaks[k]);
    }
    return a;
}

Art the_theft() {
    Art a(wide, high);
    stars(glow(a, 22, 96, 8, "fcwvvsss22222"), 70);
    a.fill(oval(9, 86, 26, 26, 2), 'i');
    lit_edge(a, ridge(95, 3, 1), 's', 'c', 0, 1);
    for (const auto& [x, top, w] : {std::array{196, 66, 9}, {243, 60, 10}, {206, 48, 10}, {232, 42, 10}, {217, 30, 14}})
        tower(a, x, top, w, '0', 'v', 1, x % 2);
    lit_edge(a, poly({{160, 112}, {190, 90}, {256, 86}, {256, 112}}), '0', 's', 1, 1)
        .fill(oval(218, 74, 13, 30, 2) & box(0, 0, wide, 88), 'd');
    lit_edge(a, ridge(105, 2, 3), '0', '2', 0, 1);
    a.part(box(48, 98, 22, 5), deep, 1, 1).part(poly({{55, 98}, {55, 88}, {58, 91}, {61, 86}, {63, 98}}), stone, 1, 2);
    lamplighter(a, 76, 106, red);

    for (const auto& [size, tone] : {std::pair{19, 'p'}, {15, 'm'}, {11, 'n'}})
        a.fill(oval(130 - size, 76 - size, 2 * size, 2 * size, 2), tone);
    // Mirroring in a width of 260 puts the axis at x 130, not in the middle of the picture. Rings,
    // gem and body are centred there as well.
    const auto both = [](const Shape& half) { return half | mirror(half, 260); };
    const Shape fore = both(poly({{127, 36}, {104, 14}, {78, 5}, {62, 8}, {66, 24}, {80, 40}, {127, 46}}));
    const Shape hind = both(poly({{127, 44}, {92, 38}, {86, 52}, {94, 62}, {88, 76}, {108, 64}, {126, 52}}));
    // The dark, grown silhouette goes under the wings and sets them off from the sky. The fore
    // wings come second and overlap the hind ones.
    a.fill(grow(fore | hind), '0').part(hind, "1st", 2, 3).part(fore, "s67", 2, 4);
    // The division is between whole numbers, so the veins end at (69, 11), (73, 21) and (76, 32).
    for (const int to : {11, 21, 32}) a.fill(both(limb({{124, 41}, {66. + to / 3, double(to)}}, 1)), '5');
    a.fill(both(oval(78, 14, 17, 15, 2)), '1').fill(both(oval(80, 16, 13, 11, 2)), 'e').fill(both(oval(83, 18, 7, 7, 2)), 'i');
    a.fill(both(oval(85, 19, 3, 5, 2)), '0').fill(both(oval(97, 48, 8, 7, 2)), 'w');
    gem(a, 130, 77);
    // The legs are drawn after the gem so that they close over it.
    a.fill(both(limb({{127, 52}, {118, 62}, {123, 74}}, 2) | limb({{128, 58}, {124, 64}, {127, 69}}, 1.5)), '0');
    a.part(oval(123, 36, 14, 26, 2), "167", 1, 2).part(oval(120, 29, 20, 15), pale, 1, 2).part(oval(124, 23, 12, 11, 2), deep, 1, 1);
    a.fill(both(limb({{127, 24}, {122, 14}, {114, 9}}, 1.4, 3.4)), 'f').put(125, 27, "bb      bb/cbb    bbc/ bb    bb");
    for (const auto& [x, y] : {std::pair{40, 52}, {54, 66}, {28, 34}, {176, 64}, {186, 44}, {164, 78}, {46, 22}, {100, 84}})
        a.put(x, y, x % 4 ? "77   77/677 776/ 66f66/  6 6" : "  7 7/ 77f77/666 666");
    return a;
}

// All that is left of the light, held out to whoever goes.
Art the_lamp() {
    Art a(wide, high);
    stars(glow(a, 128, 64, 5.5, "iihfedaavss22111111", 1.5), 60);
    for (const auto& [x, top, w] : {std::array{204, 74, 7}, {237, 72, 7}, {213, 62, 8}, {229, 58, 8}, {220, 48, 10}})
        tower(a, x, top, w, '0', 's', 1, x % 2);
    lit_edge(a, ridge(98, 3, 2), '0', 's', 0, 1);

    const Shape sleeve = limb({{-10, 82}, {34, 62}, {70, 34}, {99, 25}}, 30, 15), cuff = limb({{95, 27}, {102, 25}}, 17, 15);
    const Shape hand = oval(101, 16, 25, 17, 3), handle = oval(119, 14, 18, 19, 2) - oval(122, 17, 12, 13, 2);
    const Shape roof = poly({{128, 27}, {147, 39}, {109, 39}}) | box(124, 24, 8, 6), foot = box(107, 82, 42, 6) | box(111, 88, 34, 3);
    // One silhouette of all the parts together gives a single dark contour, with no line where
    // sleeve, cuff, hand and lamp meet. A part added to the lamp belongs in this union too.
    a.fill(grow(sleeve | cuff | hand | handle | roof | foot | box(110, 39, 37, 44)), '0');
    a.part(sleeve, red, 2, 9, false).fill(sleeve & (limb({{44, 50}, {58, 58}}, 2) | limb({{58, 38}, {70, 47}}, 2)), 'a');
    a.fill(sleeve & box(0, 64, 2, 14), 'b').fill(sleeve & box(0, 78, 2, 30), 'a');  // it goes on beyond the picture
    // The handle goes between cuff and hand, so the palm covers it, and the fingers that follow
    // wrap round it.
    a.part(cuff, gold, 2, 3).part(handle, gold, 1, 1).part(hand, skin, 2, 3);
    for (const int x : {110, 115, 120}) a.part(oval(x, 17, 6, 13, 3), skin, 1, 1);

    a.part(roof, gold, 2, 3).fill(box(112, 40, 32, 42), 'h').fill(box(114, 40, 28, 42), 'i').fill(oval(116, 43, 24, 40, 2.2), 'W');
    a.fill(poly({{129, 46}, {137, 64}, {134, 76}, {122, 76}, {119, 64}, {125, 58}}), 'f');
    a.fill(poly({{129, 55}, {134, 67}, {131, 76}, {125, 76}, {122, 67}}), 'i');
    // The posts come after the glass and the flame, and cover both side edges of the glass.
    for (const int x : {110, 143}) a.part(box(x, 39, 4, 44), gold, 1, 1, false);
    a.part(foot, gold, 2, 2);
    for (const auto& [x, y] : {std::pair{170, 40}, {158, 92}, {182, 66}, {78, 86}, {92, 66}})
        a.put(x, y, x % 4 ? "77   77/677 776/ 66f66/  6 6" : "  7 7/ 77f77/666 666");
    return a;
}

// It points down: what it shows lies at the screen's lower edge.
Art pointing_hand() {
    Art a(19, 24);
    a.part(oval(10, 9, 4, 14, 3) | oval(2, 4, 12, 11, 3) | limb({{16.5, 12.5}, {12, 7}}, 3.6), "78W", 1, 1);
    for (int x : {3, 6, 9}) a.fill(box(x, 11, 1, 3), '6');
    return a.part(box(3, 1, 10, 4), gold, 1, 1).outline();
}
Art ring(int w, int h, int thick) {
    // The canvas is 2 pixels larger each way, which leaves a free pixel on every side for the
    // outline.
    return Art(w + 2, h + 2)
        .part(oval(1, 1, w, h, 2) - oval(1 + thick, 1 + thick, w - 2 * thick, h - 2 * thick, 2), gold, 1, 1)
        .outline()
        .centre();
}
Art chevron() { return Art(14, 18).part(poly({{1, 1}, {6, 1}, {13, 9}, {6, 17}, {1, 17}, {8, 9}}), gold, 1, 1).centre(); }

SPRITES {
    add("story", keeping_the_light(), the_theft(), the_lamp());
    add("pointer_hand", pointing_hand());
    add("pointer_ring", ring(40, 40, 2), ring(40, 22, 2));
    add("floor_chevron", chevron());
}

}  // namespace
}  // namespace art
