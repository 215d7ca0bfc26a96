// What the workshop's windows show: the forge's tabs, the slot machine's reels, papers, offers, and the pad's buttons.
#include <cmath>

#include "pack/art/kit/capitals.h"
#include "pack/art/kit/parts.h"

namespace art {
namespace {

Art done(Art a) { return a.outline().centre(); }
// Marks the two corners of the middle area, margin pixels in from each side. The marks are taken
// from the sheet's own size, so a sheet of 40 with margin 11 has them at 11, 11 and 29, 29.
Art stretched(Art a, int margin) { return a.mark("stretch", margin, margin).mark("stretch_end", a.w - margin, a.h - margin).centre(); }
// A thick line with round ends. Each pixel is projected onto the line, the result is held between
// 0 and 1 so that it can't run past an end, and the pixel belongs if it lies within half the
// thickness of that nearest point. For 2, 14 to 6, 10 at 3.6 thick, pixel 7, 9 projects to 1.25,
// is held at 1, and lies 1.41 from the end, so it is in. The ends are captured by value because
// the shape outlives this call.
Shape stroke(double x0, double y0, double x1, double y1, double thick) {
    return {[=](int x, int y) {
        const double dx = x1 - x0, dy = y1 - y0, along = std::fmin(1, std::fmax(0, ((x - x0) * dx + (y - y0) * dy) / (dx * dx + dy * dy)));
        return std::hypot(x - x0 - along * dx, y - y0 - along * dy) <= thick / 2;
    }};
}
// The hole is inset by thick on all sides, so size has to be more than twice thick for a hole to
// remain.
Shape ring(double x, double y, double size, double thick) {
    return oval(x, y, size, size, 2) - oval(x + thick, y + thick, size - 2 * thick, size - 2 * thick, 2);
}
// x and y name the middle of the little cross, hence the step back by one. It paints on the sheet
// it is given and returns that same sheet, so calls can be chained.
Art& glint(Art& a, int x, int y) { return a.put(x - 1, y - 1, " W/WWW/ W"); }

// --- The forge's tabs ---

std::vector<Art> forge_signs() {
    // The place in the vector is all that tells the signs apart, so a new one in the middle would
    // shift those after it. The sheets stay without an outline until the loop at the end closes
    // them all.
    std::vector<Art> s(10, Art(18, 18));
    s[0].part(poly({{3, 8}, {8, 8}, {6, 15}, {2, 15}}), wood, 1, 1)
        .part(box(3, 4, 13, 4), steel, 1, 1)
        .put(8, 8, "h h/ hh")
        .put(14, 3, "h");
    s[1].part(stroke(2, 14, 6, 10, 3.6), wood, 1, 1)
        .part(stroke(6, 10, 15, 2, 2.2), steel, 1, 1)
        .part(stroke(9, 10, 11, 13, 2), gold, 1, 1);
    for (int x : {3, 10}) s[2].part(box(x, 2, 5, 10), red, 1, 1).part(box(x, 12, 5, 4), gold, 1, 1);
    s[3].part(stroke(2, 15, 5, 12, 3), fire, 1, 0).part(poly({{1, 9}, {8, 6}, {12, 10}, {9, 17}, {7, 11}}), red, 1, 1);
    s[3].part(stroke(7, 10, 12, 5, 5), steel, 1, 1).part(poly({{10, 3}, {17, 1}, {15, 8}}), red, 1, 1);
    s[4].fill(box(7, 7, 10, 4), 'n')
        .fill(box(7, 8, 10, 2), 'W')
        .part(oval(1, 3, 8, 12, 2), gold, 1, 1)
        .part(oval(4, 6, 5, 6, 2), "noW", 1, 1);
    // The ring starts left of the sheet and has its middle at x 5; cutting it at 6 leaves the
    // right half as the bow, with the string painted down the cut.
    s[5].fill(box(6, 2, 1, 14), '8')
        .part(ring(-3, 1, 16, 2.6) & box(6, 0, 12, 18), wood, 1, 1)
        .put(1, 7, "cc           C/ cIIIIIIIIIIICCC/cc           C");
    s[6].part(stroke(6, 11, 15, 2, 3), steel, 1, 1).part(stroke(2, 15, 5, 12, 2), wood, 1, 1).part(stroke(3, 9, 8, 14, 2), gold, 1, 1);
    s[7].part(stroke(2, 15, 10, 7, 2), wood, 1, 1).ball(oval(9, 1, 8, 8, 2), violet).put(11, 3, "W");
    // The points reach 0 and 18, so the star is clipped to 1 to 16, which leaves a free pixel on
    // each side for the outline.
    s[8].part(poly({{9, 0}, {11, 7}, {18, 9}, {11, 11}, {9, 18}, {7, 11}, {0, 9}, {7, 7}}) & box(1, 1, 16, 16), steel, 1, 1)
        .put(8, 8, "00/00");
    s[9].part(oval(2, 8, 13, 8, 2.4) | poly({{1, 7}, {5, 10}, {3, 13}}), gold, 1, 1)
        .part(oval(8, 2, 7, 7, 2), gold, 1, 1)
        .put(12, 4, "0/   ee/   e");
    for (Art& sign : s) sign = done(sign);
    return s;
}

// --- The slot machine ---

void jewel(Art& a, double x, double y, double w, double h) {
    // The corners are fractions of the width and height, so one cut serves all sizes. At 3, 5 with
    // 18 by 15, the widest line is at 5 + 5.4 = 10.4 and the tip at 12, 20. The grown shape goes
    // down first in '0' and leaves a dark edge, which keeps jewels that touch apart.
    const Shape cut = poly({{x + w * .24, y}, {x + w * .76, y}, {x + w, y + h * .36}, {x + w / 2, y + h}, {x, y + h * .36}});
    a.fill(grow(cut), '0').part(cut, cyan, 1, 1, false).fill(cut & box(x, y, w, h * .34), 'o');
    a.fill(poly({{x + w * .34, y + h * .36}, {x + w * .66, y + h * .36}, {x + w / 2, y + h - 1}}), 'o')
        .put(int(x + w * .3), int(y + 1), "WW");
}
std::vector<Art> slot_symbols() {
    std::vector<Art> s(6, Art(24, 24));
    s[0].part(stroke(14, 8, 16, 6, 4), steel, 1, 1).ball(oval(2, 6, 16, 16, 2), "126").put(6, 11, "WW  WW/Wb  Wb//  bbb");
    s[0].put(17, 1, "  e e/  iWi/ FeWe/F e i");
    s[1].part(poly({{2, 4}, {7, 11}, {12, 2}, {17, 11}, {22, 4}, {20, 21}, {4, 21}}), gold).part(box(4, 18, 16, 3), red, 1, 1);
    jewel(s[1], 8, 10, 8, 7), glint(s[1], 3, 3), glint(s[1], 20, 3);
    // The upper jewel goes first, so the dark edges of the two lower ones cut into its tip.
    jewel(s[2], 6, 3, 12, 10), jewel(s[2], 1, 11, 11, 10), jewel(s[2], 12, 11, 11, 10);
    jewel(s[3], 3, 5, 18, 15), glint(s[3], 20, 4);
    s[4].part(stroke(8, 15, 20, 3, 4.4), "tuW", 1, 1).part(stroke(3, 20, 7, 16, 2.6), red, 1, 1).part(stroke(4, 12, 11, 19, 3), gold, 1, 1);
    glint(s[4], 8, 4), glint(s[4], 19, 15);
    s[5].part(poly({{4, 11}, {11, 11}, {8, 21}, {2, 20}}), wood).part(box(4, 6, 18, 5), green, 1, 1).part(box(8, 5, 6, 7), steel, 1, 1);
    s[5].put(11, 12, "h  h/ hhh").put(20, 5, "h");
    for (Art& symbol : s) symbol = done(symbol);
    return s;
}
// A drum behind glass: lit in the middle, turning away above and below.
Art slot_glass() {
    Art a(24, 32);
    // Each box is shorter than the one before and paints over its middle, so the bands mirror each
    // other: rows 0 to 2, 3 to 6, 7 to 11, then white from 12 to 19.
    a.fill(box(0, 0, 24, 32), '6').fill(box(0, 3, 24, 26), '7').fill(box(0, 7, 24, 18), '8').fill(box(0, 12, 24, 8), 'W');
    a.fill(box(0, 0, 24, 32) - box(1, 1, 22, 30), '0');
    // Both marks lie inside the white band, so the area between them holds no shading.
    return a.mark("stretch", 4, 14).mark("stretch_end", 20, 18).centre();
}
Art slot_frame() {
    Art a(240, 98);
    a.part(oval(1, 1, 238, 96, 24), gold)
        .part(oval(4, 4, 232, 90, 24), red, 0, 1)
        .part(box(13, 13, 214, 72), gold, 0, 1)
        .fill(box(15, 15, 210, 68), 'a');
    // Sixteen bulbs, 14 apart, run from x 13 to 223. As 6 is even and 87 odd, the bright bulbs of
    // the upper row face dim ones in the lower, and bright and dim alternate along both.
    for (int i = 0; i < 16; ++i)
        for (int y : {6, 87}) a.put(13 + 14 * i, y, (i + y) % 2 ? " ii/iWWi/iWWi/ ii" : " hh/hiih/hiih/ gg");
    a.put(6, 45, "i/ii/iWi/iWWi/iWi/ii/i").put(230, 45, "   i/  ii/ iWi/iWWi/ iWi/  ii/   i");
    return done(a);
}

// --- The wanted board ---

Art paper(Ramp r) {
    Art a(40, 40);
    // The folded corner, the nicks and the corner lines all stay within 11 pixels of a corner,
    // outside the area that stretched() marks. Anything added further in would fall between the
    // marks.
    a.part(box(1, 1, 38, 38) - poly({{33, 40}, {40, 33}, {40, 40}}) - rows(1, 6, "#/##/#") - rows(6, 37, " #/###"), r, 1, 1);
    a.put(33, 33, "FFFFFF/FHHHF/FHHF/FHF/FF/F").put(4, 4, "FFFF/F/F/F").put(32, 4, "FFFF/   F/   F/   F").put(4, 32, "F/F/F/FFFF");
    return stretched(a.outline('D'), 11);
}
Art planks() {
    Art a(96, 36);
    a.fill(box(0, 0, 96, 36), 'D');
    for (int row = 0; row < 2; ++row) {
        // The joints differ between the two rows so that they don't line up. The grain is placed
        // from the joint and wrapped at 80, which keeps the short streaks on the sheet: they start
        // at 20 and 48 above, at 52 and 0 below.
        const int y = 18 * row, joint = row ? 22 : 70;
        a.fill(box(0, y, 96, 1), 'E').fill(box(0, y + 17, 96, 1) | box(joint, y, 1, 18), '1');
        a.put(joint - 4, y + 3, "E      E").put(joint - 4, y + 13, "E      E");
        a.put((joint + 30) % 80, y + 6, "11111111/       111111").put((joint + 58) % 80, y + 12, "1111111");
    }
    return a.centre();
}
Art stamp() {
    Art a(40, 40);
    a.fill(ring(1, 1, 38, 3) | ring(6, 6, 28, 1) | stroke(12, 20, 17, 26, 4.4) | stroke(17, 26, 28, 13, 4.4), 'b');
    // A fixed pattern, the same on each run, that hits about one pixel in eighteen: 1, 8 gives 7 +
    // 104 + 8 = 119, which is 7 times 17. It has to follow the ink it breaks up.
    a.fill(Shape{[](int x, int y) { return (x * 7 + y * 13 + x * y) % 17 == 0; }}, '.');  // where the ink didn't take
    return a.centre();
}
Art pin() { return done(Art(12, 13).put(5, 8, "B/B/A").ball(oval(2, 1, 8, 8, 2), red).put(4, 3, "W")); }
Art scribble() {
    // Four slashes in a row move down four rows, so the lines of writing fall on rows 1, 5 and 9.
    return Art(50, 11)
        .put(
            0, 1,
            "EEEE EEEEEEE EE EEEEEE EEEEE EEEEEEEEE EEE EEEEEE////FFFFFFF FFF FFFFFFFFF FFFF FFFFFF FF FFFFFFFF////     FFFFF FFFFFFFF FF FFFFFFF FFFFF")
        .centre();
}

// --- Offers ---

Art basket() {
    Art a(42, 42);
    // Only the part of the ring above row 22 is kept, as a handle. The goods come next and the
    // wicker after them, so that it covers their lower ends.
    a.part(ring(6, 2, 30, 3) & box(0, 0, 42, 22), wood, 1, 1);
    a.part(stroke(13, 22, 11, 13, 2) | oval(13, 15, 6, 4), green, 1, 1).ball(oval(6, 8, 9, 9, 1.6), pink).put(9, 11, "ii/ih");
    a.part(poly({{25, 22}, {29, 9}, {37, 12}, {33, 24}}), gold, 1, 1)
        .put(30, 13, "bb/ bb//bb")
        .ball(oval(16, 14, 11, 11, 2.6), bone)
        .put(19, 18, " kk/kkl/ j");
    const Shape wicker = poly({{3, 23}, {39, 23}, {35, 40}, {7, 40}});
    // Every third row gets dashes of 4 with gaps of 2. Three rows further down, x + y has grown by
    // 3, half the pattern, so the dashes are staggered: row 27 has one from x 3, row 30 one from x
    // 6.
    a.part(wicker, wood).fill(wicker & box(0, 27, 42, 11) & Shape{[](int x, int y) { return y % 3 == 0 && (x + y) % 6 < 4; }}, 'F');
    return done(a.part(box(2, 22, 38, 4), "EFI", 1, 1)
                    .part(rows(15, 23, "####   ####/###########/#### # ####/   ## ##/  ##   ##"), red, 1, 1)
                    .rim());
}
Art crate() {
    Art a(42, 42);
    a.part(poly({{7, 21}, {6, 9}, {11, 4}, {15, 10}, {14, 21}}), violet, 1, 1)
        .part(poly({{26, 21}, {29, 8}, {35, 6}, {37, 12}, {33, 21}}), ember, 1, 1);
    a.part(poly({{15, 21}, {17, 6}, {21, 1}, {25, 7}, {26, 21}}), cyan, 1, 1)
        .part(poly({{11, 21}, {13, 14}, {27, 14}, {29, 21}}), steel, 1, 1);
    a.part(box(3, 19, 36, 21), wood).fill(box(4, 26, 34, 1) | box(4, 33, 34, 1), 'D');
    a.part(box(2, 19, 5, 21) | box(35, 19, 5, 21), steel, 1, 1)
        .part(rows(14, 25, "##############/ ############/    #######/     #####/     #####/   #########"), gold, 1, 1);
    // The middles of the two steel straps, which cover 2 to 6 and 35 to 39.
    for (int x : {4, 37})
        for (int y : {22, 36}) a.put(x, y, "0");
    return done(glint(a, 20, 6).rim());
}
Art dish() {
    Art a(64, 48);
    a.part(oval(1, 26, 62, 20, 2), steel).part(oval(6, 28, 52, 14, 2), "8WW", 0, 1, false);
    // Seven strokes fan out from a narrow foot: they start 2 apart and end 4 apart. The squared
    // term bends their tips into an arch, at height 15 for the middle one and 22.2 for the
    // outermost.
    for (int i = 0; i < 7; ++i) a.part(stroke(38 + i * 2, 34 - i % 2 * 2, 34 + i * 4, 15 + (i - 3) * (i - 3) * .8, 3.2), "hiW", 1, 1);
    a.part(poly({{14, 29}, {3, 18}, {6, 28}, {3, 36}}), gold, 1, 1).ball(oval(11, 20, 32, 17, 2), "ghf");
    a.put(16, 24, "  i    i   i/ g   g   g/   i    i      00/g    g     g   00/  g    g/      g   g");
    a.part(oval(44, 30, 12, 10, 2) & box(0, 35, 64, 9), "hiW", 1, 1).put(14, 38, "kl kl/jk jkkl/  kl jk");
    a.rim().outline();
    // The steam is put on after the outline, so it gets none.
    return a.put(18, 5, " 7/7/7/ 7/  7/  7/ 7").put(26, 8, " 8/8/8/ 8/  8/  8/ 8").centre();
}

// --- The poster that is shared: a sunset, and a hill to stand on ---

Art poster() {
    Art a(169, 300);
    const std::string sky = "1ssvvwcfi";
    for (int band = 0; band < int(sky.size()); ++band) {
        const int top = band * 24;
        // Each band is filled far past the bottom and the next one paints over the rest, so the
        // last colour runs on down behind the hills. The checkerboard on the 4 rows above a band
        // mixes its colour into the one before.
        a.fill(box(0, top, 169, 300), sky[std::size_t(band)]);
        a.fill(box(0, top - 4, 169, 4) & Shape{[](int x, int y) { return (x + y) % 2 == 0; }}, sky[std::size_t(band)]);
    }
    // The remainders scatter the stars in a fixed way over x 4 to 164 and y 4 to 99. Every fifth,
    // starting with the first, is a large one.
    for (int i = 0; i < 22; ++i) a.put(i * 53 % 161 + 4, i * 37 % 96 + 4, i % 5 ? "8" : " 8/8W8/ 8");
    a.fill(oval(34, 126, 100, 100, 2), 'i').fill(oval(40, 132, 88, 88, 2), 'W');
    for (int i = 0; i < 4; ++i) a.fill(oval(i % 2 ? 104 : -14, 100 + 19 * i, 76, 7, 2), i < 2 ? 'x' : 'f');
    a.fill(Shape{[](int x, int y) { return y > 212 + 7 * std::sin(x / 19.); }}, 'v');
    for (int i = 0; i < 3; ++i) {
        // The middle tower stands 16 higher than its neighbours. Their feet need no care, because
        // the nearer hill is painted afterwards in the same 's' and swallows them.
        const double x = 132 + 11 * i, top = 184 - i % 2 * 16;
        a.fill(box(x, top, 10, 60) | poly({{x - 2, top}, {x + 5, top - 15}, {x + 12, top}}), 's').put(int(x) + 4, int(top) + 6, "ii/ii/hh");
    }
    a.fill(Shape{[](int x, int y) { return y > 228 + 5 * std::cos(x / 14.); }}, 's').part(oval(-40, 226, 250, 160, 2), "112", 2, 0);
    a.fill(box(0, 0, 169, 300) - box(2, 2, 165, 296), 'h');
    return a.centre();
}
Art poster_title() {
    Art a(140, 18);
    int left = 4;
    for (const char letter : std::string("DUSKWARD")) {
        const Shape small = rows(0, 0, capital(letter));
        // Doubles the small letter: halving the coordinates makes each of its pixels 2 by 2,
        // starting at row 2. The test against left is needed because integer division rounds
        // towards zero, so the column just before the letter would otherwise count as its first.
        // The capture copies left, which changes below.
        a.part(Shape{[=](int x, int y) { return x >= left && y >= 2 && small.has((x - left) / 2, y / 2 - 1); }}, "hiW", 1, 1);
        // W is wider than the other letters in this word. The last D starts at 119, which leaves
        // it 21 pixels.
        left += letter == 'W' ? 19 : 16;
    }
    return done(a);
}

// --- A pad's buttons ---

Art pad_button(const Shape& sign) { return done(Art(17, 17).part(oval(1, 1, 15, 15, 2), stone, 1, 1).fill(sign, 'W')); }

// What is learnt from pages.
Art page() {
    return Art(18, 20).part(box(2, 2, 14, 16) - rows(12, 15, "   #/ ###/####"), "FIW", 1, 1).part(box(1, 1, 16, 3), wood, 1, 1).outline();
}

SPRITES {
    add("forge_sign", forge_signs());
    add("slot_symbol", slot_symbols());
    add("slot_glass", slot_glass());
    add("slot_frame", slot_frame());
    add("task_paper", paper("FIW"), paper("78W"));
    add("task_planks", planks());
    add("task_stamp", stamp());
    add("task_pin", pin());
    add("task_scribble", scribble());
    add("offer_basket", basket());
    add("offer_crate", crate());
    add("offer_dish", dish());
    add("share_poster", poster());
    add("share_title", poster_title());
    add("skill_page", page());
    add("pad_plus", pad_button(box(5, 8, 7, 1) | box(8, 5, 1, 7)));
    add("pad_minus", pad_button(box(5, 8, 7, 1)));
}

}  // namespace
}  // namespace art
