// The eight statues that sell a blessing. Each holds what it gives; that shines until it has been bought.
#include "pack/art/companions/limbs.h"

namespace art::companion {
namespace {

// Carves the statues and gives each two sprites: the stone figure, and a layer that holds only its
// shining sign and eyes. A carver draws a figure on a canvas of this size and passes it to
// add_statue() with the sign and the eyes as shapes. That sets the plinth, carves the shapes into
// the stone and paints the same shapes in colour on an empty canvas. Both sprites share size and
// coordinates, so they fit when laid over each other; keep it so when moving anything. The floor
// pattern, cushion and offerings are single pictures.
constexpr int wide = 48, high = 72;
constexpr Ramp marble = "678", shaded = "456";

// `figure` stands on the plinth, at 56; `sign` is what shines, and is carved as well.
void add_statue(int number, Ramp colour, Art figure, const Shape& sign, const Shape& eyes) {
    // The plinth is drawn after the figure. Its slab starts on row 55 while figures reach down to
    // 56, so it covers the last row of their feet. The base ends on row 70 and leaves the bottom
    // row free for the outline.
    figure.part(box(9, 59, 30, 9), stone, 1, 2).part(box(6, 55, 36, 5), marble, 1, 2).part(box(4, 67, 40, 4), "567", 1, 1);
    figure.part(box(17, 61, 14, 5), gold, 1, 1).put(19, 63, "g gg g ggg").put(10, 61, "3/ 3/ 3").put(33, 65, " kj/kjjk/jkkjj");
    const std::string name = "shrine_" + std::to_string(number);
    // The eyes are filled after the sign, so they win where the two meet. The sign also follows
    // the plinth, so a sign that reaches below row 55 lies over the slab.
    add(name, figure.part(sign, shaded, 1, 1).fill(eyes, '3').rim().outline());
    // No rim or outline here: the layer has just the pixels of the sign and the eyes.
    add(name + "_light", Art(wide, high).part(sign, colour, 1, 1).fill(eyes, colour.hi));
}

// The gap counts from left edge to left edge. With eyes 2 wide, the usual 5 leaves 3 pixels
// between them.
Shape pair_of_eyes(int x, int y, int gap = 5) { return box(x, y, 2, 2) | box(x + gap, y, 2, 2); }
// Positions are doubles, so a star may sit on half a pixel, as the one at (30.5, 3.5) does.
Shape sparkle(double x, double y, double size) { return oval(x, y, size, size, .75); }

// The robe that stargazer() and lamp_bearer() start from. It comes back by value, so what one adds
// does not reach the other.
Art robed() {
    Art a(wide, high);
    a.part(poly({{17, 28}, {30, 28}, {35, 56}, {12, 56}}), marble, 1, 3);
    return a.fill(limb({{20, 40}, {18, 55}}, 1) | limb({{27, 42}, {29, 55}}, 1), '6');
}

void stargazer() {
    // The arm ends at (38, 19), right under the large star, which spans y 3.5 to 19.5 about x
    // 38.5. Move the two together.
    Art a = robed().part(limb({{29, 32}, {36, 28}, {38, 19}}, 6, 3), marble, 1, 1).part(oval(17, 18, 13, 12), marble, 1, 1);
    a.part(poly({{18, 26}, {30, 26}, {24, 42}}), white, 1, 1).part(poly({{14, 2}, {29, 18}, {17, 18}}) | oval(11, 16, 24, 4), shaded, 1, 1);
    add_statue(1, blue, a, sparkle(30.5, 3.5, 16) | sparkle(3, 22, 9) | sparkle(38, 34, 7), pair_of_eyes(20, 22));
}

void sentry() {
    Art a(wide, high);
    a.part(poly({{14, 25}, {34, 25}, {39, 56}, {9, 56}}), shaded, 1, 2).part(box(16, 42, 6, 14) | box(26, 42, 6, 14), marble, 1, 2);
    a.part(oval(15, 24, 18, 21, 3), marble, 1, 2).part(oval(9, 23, 10, 8) | oval(29, 23, 10, 8), marble, 1, 2);
    // The dark slit covers rows 15 to 18; the eyes, on rows 16 and 17, have to stay inside it.
    a.part(limb({{24, 9}, {21, 3}, {13, 5}}, 3, 5), shaded, 1, 1).part(oval(16, 8, 16, 17, 3), marble, 1, 2).fill(box(18, 15, 12, 4), '2');
    a.part(oval(18, 31, 12, 5), white, 1, 1);
    // The point of the blade is at y 57 and so rests over the edge of the slab.
    add_statue(2, violet, a, poly({{21.5, 38}, {26.5, 38}, {26.5, 52}, {24, 57}, {21.5, 52}}) | box(17, 36, 14, 2),
               pair_of_eyes(20, 16, 6));
}

void carp() {
    Art a(wide, high);
    a.part(poly({{20, 46}, {8, 42}, {12, 50}, {8, 56}, {24, 54}}) | poly({{30, 20}, {42, 24}, {39, 31}, {42, 38}, {32, 42}}), shaded, 1, 1);
    a.part(limb({{20, 51}, {30, 44}, {30, 30}, {22, 20}}, 6, 19), marble, 1, 3).fill(oval(13, 12, 6, 6, 2), '3');
    for (auto [x, y] : {std::pair{25, 28}, {31, 29}, {28, 33}, {25, 37}, {30, 39}}) a.put(x, y, "5  5/ 55");
    a.part(poly({{22, 29}, {13, 35}, {19, 38}}), shaded, 1, 1);
    // An oval less its own copy, shifted by (3, 2), leaves a crescent that is thick at the upper
    // left.
    const auto wave = [](double x, double y) { return oval(x, y, 10, 10, 2) - oval(x + 3, y + 2, 10, 10, 2); };
    add_statue(3, cyan, a, wave(8, 7) | wave(4, 3) | wave(1, 17) | oval(8, 52, 32, 4), box(23, 17, 3, 3));
}

void miser() {
    Art a(wide, high);
    a.part(oval(4, 42, 14, 14) | oval(30, 42, 14, 14), shaded, 1, 2).ball(oval(8, 27, 32, 29, 2.4), marble, 1.2, 2);
    a.part(oval(11, 16, 9, 9, 2) | oval(28, 16, 9, 9, 2) | oval(8, 20, 32, 15, 2.4), marble, 1, 2)
        .fill(limb({{12, 28}, {24, 31}, {36, 28}}, 1.2), '3');
    a.part(rows(20, 13, "#  ##  #/## ## ##/########/########/########/########/ ######"), gold, 1, 1);
    a.part(oval(11, 40, 7, 6) | oval(30, 40, 7, 6), white, 1, 1);
    // The square hole is centred on the coin at (24, 43). The belly shows through it in the stone,
    // and the light layer has no pixels there.
    add_statue(4, gold, a, oval(16, 35, 16, 16, 2) - box(22, 41, 4, 4), box(14, 20, 3, 2) | box(31, 20, 3, 2));
}

void lamp_bearer() {
    // The hood goes before the face, which is smaller and leaves it showing as a border.
    Art a = robed().part(oval(15, 18, 17, 20, 2.2), shaded, 1, 1).part(oval(18, 21, 11, 11), white, 1, 1);
    a.part(limb({{17, 33}, {11, 25}, {17, 15}}, 5, 3) | limb({{30, 33}, {36, 25}, {30, 15}}, 5, 3), marble, 1, 1);
    a.part(oval(14, 13, 20, 5), gold, 1, 1).fill(box(16, 39, 15, 2), 'h');
    add_statue(5, "noW", a, oval(18, 4, 12, 10, 2) | poly({{25, 0}, {29, 8}, {20, 7}}), pair_of_eyes(20, 25));
}

void heron() {
    Art a(wide, high);
    const Shape wing = poly({{22, 38}, {18, 24}, {2, 12}, {4, 22}, {2, 24}, {7, 30}, {5, 33}, {12, 37}, {11, 40}});
    // Only one wing is drawn out and mirror() supplies the other. The feather lines are written
    // twice by hand: x 7 and 41, or 17 and 31, add up to the width of 48. Change them in pairs.
    a.part(wing | mirror(wing, wide), marble, 1, 2).fill(limb({{7, 21}, {17, 31}}, 1) | limb({{41, 21}, {31, 31}}, 1), '5');
    a.part(box(23, 42, 2, 14) | limb({{26, 44}, {32, 48}, {25, 50}}, 2), shaded, 0, 1).part(oval(18, 28, 12, 17, 2), white, 1, 2);
    a.part(limb({{24, 30}, {27, 22}, {22, 15}, {24, 10}}, 5, 4) | oval(20, 6, 9, 7), white, 1, 1)
        .part(poly({{28, 8}, {39, 10}, {28, 12}}), gold, 1, 0);
    const Shape gust = (oval(7, 45, 34, 9, 2) - oval(10, 44, 30, 7, 2)) | limb({{21, 7}, {13, 3}}, 2);
    // The head is seen from the side, so there is a single eye.
    add_statue(6, green, a, gust, box(24, 8, 2, 2));
}

void bear() {
    Art a(wide, high);
    a.part(oval(7, 22, 34, 36, 2.8), marble, 1, 3).part(oval(13, 7, 7, 7, 2) | oval(28, 7, 7, 7, 2), shaded, 1, 1);
    a.part(oval(13, 9, 22, 18, 2.4), marble, 1, 2).part(oval(19, 18, 10, 7), white, 1, 1).put(22, 19, "2222/ 22");
    const Shape shield = poly({{12, 30}, {24, 27}, {36, 30}, {35, 46}, {24, 57}, {13, 46}});
    // The grown copy lies under the sign as a gold border. Gold also shows through the cross that
    // is cut from the sign below.
    a.part(grow(shield), gold, 1, 1).part(oval(7, 30, 7, 8) | oval(34, 30, 7, 8), white, 1, 1);
    // The cross is taken out of the shape itself, so it stays dark in the light layer.
    add_statue(7, ice, a, shield - box(23, 32, 2, 18) - box(17, 37, 14, 2), pair_of_eyes(18, 15, 10));
}

void gargoyle() {
    Art a(wide, high);
    const Shape wing = poly({{20, 32}, {11, 8}, {1, 20}, {2, 44}, {7, 36}, {11, 46}, {15, 39}, {19, 47}}),
                ear = poly({{15, 11}, {22, 21}, {16, 25}});
    // As with the heron, mirror() handles the wings, but the lines on them are paired by hand
    // around x 24.
    a.part(wing | mirror(wing, wide), shaded, 1, 1).fill(limb({{11, 11}, {7, 35}}, 1) | limb({{37, 11}, {41, 35}}, 1), '3');
    a.part(oval(16, 30, 16, 24) | oval(12, 46, 10, 10) | oval(26, 46, 10, 10), marble, 1, 2);
    a.part(ear | mirror(ear, wide) | oval(16, 19, 16, 14, 2.3), marble, 1, 1).put(20, 28, "33333333/ W    W/ W    W");
    // Two overlapping circles and a triangle with its point at (24, 47) make the heart.
    add_statue(8, red, a, oval(19, 36, 6, 6, 2) | oval(23, 36, 6, 6, 2) | poly({{19, 40}, {29, 40}, {24, 47}}),
               box(19, 24, 3, 2) | box(26, 24, 3, 2));
}

// A rose of tiles around the plinth, pale enough to take the statue's colour.
Art mosaic() {
    Art a(112, 84);
    // Vertical insets are three quarters of the horizontal ones, as 84 is of 112, so rings keep
    // the proportions of the canvas. ring(6, 6) runs from an oval of 100 by 75 to one of 88 by 66.
    const auto ring = [](double inset, double thick) {
        return oval(inset, inset * .75, 112 - 2 * inset, 84 - 1.5 * inset, 2) -
               oval(inset + thick, (inset + thick) * .75, 112 - 2 * (inset + thick), 84 - 1.5 * (inset + thick), 2);
    };
    // Tiles are 4 wide and 3 high, in the same proportion as the whole.
    const Shape tiles{[](int x, int y) { return (x / 4 + y / 3) % 2 == 0; }};
    a.fill(oval(0, 0, 112, 84, 2), '5').fill(ring(1, 2), '7').fill(ring(6, 6) & tiles, '7').fill(ring(15, 1.5), '8');
    return a.fill(oval(16, 12, 80, 60, .8), '6').fill(oval(26, 20, 60, 44, .8), '7').centre();
}

Art cushion() {
    Art a(20, 11);
    return a.part(oval(2, 1, 16, 9, 3.4), red, 1, 2).put(9, 4, "ii").put(1, 1, "h                h////////h                h").outline();
}

Art offerings() {
    Art a(24, 16);
    a.ball(oval(4, 3, 6, 6, 2), red).ball(oval(13, 3, 6, 6, 2), green).ball(oval(8, 1, 7, 7, 2), gold);
    // The bowl starts on row 7 and is drawn last, so it hides the undersides of the fruit and they
    // seem to lie in it.
    return a.part((oval(2, 1, 20, 12, 2) & box(0, 7, 24, 9)) | box(8, 12, 8, 3), steel, 1, 1).rim().outline();
}

SPRITES {
    for (auto carve : {stargazer, sentry, carp, miser, lamp_bearer, heron, bear, gargoyle}) carve();
    add("shrine_mosaic", mosaic());
    add("shrine_cushion", cushion());
    add("shrine_offerings", offerings());
}

}  // namespace
}  // namespace art::companion
