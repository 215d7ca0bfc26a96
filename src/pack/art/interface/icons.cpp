/*
 * Draws the icons for goods, materials, seeds, drinks, buttons, the map and talents. At the bottom
 * are Shapes, which only say which cells belong to a sign; above them, pieces that paint onto a
 * given Art; then functions that return a finished picture. icon() closes nearly every path: it
 * outlines, centres and registers, so the drawing functions leave that to it. Most pictures are 16
 * cells wide, those of the talents 24, and coordinates are fixed to that size.
 */
#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <numbers>

#include "pack/art/kit/capitals.h"
#include "pack/art/kit/parts.h"

namespace art {

// Things keep their colours. What only points or switches is pale.

static Art small() { return {16, 16}; }
// For talents; coordinates such as the mirror axis in winged_heart count on the 24.
static Art large() { return {24, 24}; }
// Takes a copy, so the caller's picture stays as it was. Pass pictures that have no outline yet,
// or they get a second one.
static void icon(const std::string& name, Art a) { add(name, a.outline().centre()); }

static const Ramp glass = "ABC", white = "8WW";

// --- Signs that many icons share. x, y: the upper left corner, for a star the middle ---

static Shape heart(double x, double y, double size) {
    auto at = [=](double u, double v) { return std::pair{x + u * size, y + v * size}; };
    // A lobe is a little over half the width, so the two overlap in the middle: at size 14 each is
    // 7.7 wide and the right one starts at 6.3. The triangle begins at .4, above the lobes' lower
    // ends at .6, so no gap opens.
    const double lobe = size * .55;
    return oval(x, y, lobe, size * .6, 2) | oval(x + size - lobe, y, lobe, size * .6, 2) | poly({at(.04, .4), at(.96, .4), at(.5, 1)});
}
// The corners are fractions of size and go round the outline in order, as poly needs them.
static Shape bolt(double x, double y, double size) {
    auto at = [=](double u, double v) { return std::pair{x + u * size, y + v * size}; };
    return poly({at(.5, 0), at(.1, .58), at(.42, .58), at(.22, 1), at(.86, .4), at(.52, .4), at(.8, 0)});
}
static Shape shield(double x, double y, double w, double h) {
    auto at = [=](double u, double v) { return std::pair{x + u * w, y + v * h}; };
    // The shoulders lie two cells below the peak whatever the height; the other corners scale with
    // w and h.
    return poly({{x, y + 2}, at(.5, 0), {x + w, y + 2}, at(1, .55), at(.82, .8), at(.5, 1), at(.18, .8), at(0, .55)});
}
static Shape gem(double x, double y, double w, double h) {
    auto at = [=](double u, double v) { return std::pair{x + u * w, y + v * h}; };
    // Widest at .34 of the height. jewel() places its bright line by the same number, so change
    // both.
    return poly({at(.24, 0), at(.76, 0), at(1, .34), at(.5, 1), at(0, .34)});
}
// Tips and notches alternate: even corners lie at reach, odd ones at reach * waist. A small waist
// gives thin rays.
static Shape star(double x, double y, double reach, int points, double waist = .5) {
    std::vector<std::pair<double, double>> corners;
    for (int k = 0; k < 2 * points; ++k) {
        // k = 0 gives -pi / 2, which is straight up since y grows downwards. Without the double, k
        // / points would be a whole number and the corners would fall together.
        const double angle = (double(k) / points - .5) * std::numbers::pi, far = k % 2 ? reach * waist : reach;
        corners.push_back({x + std::cos(angle) * far, y + std::sin(angle) * far});
    }
    return poly(corners);
}
// size has to be more than twice thick, or nothing is left to cut out: 8 and 2 leave a hole of 4.
static Shape ring(double x, double y, double size, double thick) {
    return oval(x, y, size, size, 2) - oval(x + thick, y + thick, size - 2 * thick, size - 2 * thick, 2);
}
static Shape cog(int x, int y) {
    Shape teeth = box(x + 5, y, 4, 14) | box(x, y + 5, 14, 4);
    for (int i : {1, 10})
        for (int j : {1, 10}) teeth = teeth | box(x + i, y + j, 3, 3);
    // The hole is cut last. The two bars that make the straight teeth cross the middle and would
    // fill it again.
    return (teeth | oval(x + 2, y + 2, 10, 10, 2)) - oval(x + 5, y + 5, 4, 4, 2);
}
// Flame, drop and snow are drawn cell by cell, so unlike the signs above they come in one size.
static Shape flame(int x, int y) {
    return rows(x, y, "    #/    ##/   ###/  #### #/ ##### ##/ ########/#########/#########/#########/ #######/  #####");
}
static Shape drop(int x, int y) {
    return rows(x, y, "   ##/   ##/  ####/  ####/ ######/ ######/########/########/########/ ######/  ####");
}
static Shape snow(int x, int y) {
    return rows(x, y, "     #/  #  #  #/   # # #/    ###/ #  ###  #/###########/ #  ###  #/    ###/   # # #/  #  #  #/     #");
}

// For whatever lies aslant: how far along from x, y, and how far to the side.
struct Line {
    // turn is in radians; 0 points right, and as y grows downwards a positive turn goes clockwise
    // on the screen.
    double x, y, turn;
    // Rotates the pair far, side by turn and adds the start. At turn 0 a positive side lies below
    // the line. From 2, 14 towards the upper right, far = 17 comes out at about 14, 2.
    std::pair<double, double> at(double far, double side = 0) const {
        const double c = std::cos(turn), s = std::sin(turn);
        return {x + far * c - side * s, y + far * s + side * c};
    }
    Shape bar(double from, double to, double thick) const {
        const double side = thick / 2;
        // First along one side, then back along the other; in another order the outline would
        // cross itself.
        return poly({at(from, -side), at(to, -side), at(to, side), at(from, side)});
    }
    // A triangle, thick wide at from and pointed at to. Turned into a notch when it is subtracted,
    // as in aim().
    Shape tip(double from, double to, double thick) const { return poly({at(from, -thick / 2), at(to), at(from, thick / 2)}); }
};
// Negative because y grows downwards.
static constexpr double up_right = -std::numbers::pi / 4;

// --- Pieces ---

static Art& jewel(Art& a, double x, double y, double w, double h, Ramp r) {
    // These pieces paint onto the Art they are given and return it, so they need a named one: a
    // temporary such as small() can't be bound to Art&. The local heart is the inner facet and
    // hides the function of that name.
    Shape all = gem(x, y, w, h), heart = poly({{x + w * .34, y + h * .36}, {x + w * .62, y + h * .36}, {x + w / 2, y + h - 1}});
    // The bright line is one row high and cut to the gem's outline. A height of 13 puts it 4 rows
    // down, where the gem is widest.
    return a.part(all, r, 1, 2).fill((all & box(x, y + std::floor(h * .34), w, 1)) | heart, r.hi).put(int(x + w * .28), int(y + 1), "WW");
}
// Needs two free rows above y, since the cork starts at y - 2.
static Art& flask(Art& a, int x, int y, int size, Ramp r) {
    // Whole numbers: a size of 11 puts the neck, four wide, at x + 4.
    const int neck = x + size / 2 - 1;
    a.part(box(neck, y, 4, 6), glass, 1, 1).part(oval(x, y + 4, size, size, 2.2), glass, 1, 0);
    // One cell smaller all round than the glass, which remains visible as a rim.
    a.ball(oval(x + 1, y + 5, size - 2, size - 2, 2.2), r, 1, 1, false);
    return a.part(box(neck, y - 2, 4, 3), wood, 1, 1).put(x + 3, y + 7, "W/W");
}
// Measured from the end of the grip, where l starts, to the point at length. wide is also the
// length of the tip.
static Art& blade(Art& a, Line l, double length, double wide) {
    // The tip starts half a cell before the blade ends, so that no gap opens: for 26 and 7 the
    // blade runs from 6 to 19 and the tip from 18.5 to 26.
    a.part(l.bar(0, 5, 2.4), red, 1, 0).part(l.bar(6, length - wide, wide) | l.tip(length - wide - .5, length, wide), steel, 1, 1);
    // Last, as the guard hides the gap between the grip, which ends at 5, and the blade, which
    // starts at 6.
    return a.part(l.bar(4.4, 7, wide + 5), gold, 1, 1);
}
static Art& bullet(Art& a, int x, int y, int h) {
    // h counts the whole bullet, tip included. The oval is 11 high but cut after six rows, so just
    // its round top sits on the case.
    a.part(box(x, y + 5, 6, h - 5), gold, 1, 1).part(oval(x, y, 6, 11, 2.2) & box(0, 0, 24, y + 6), steel, 1, 1);
    return a.fill(box(x, y + h - 2, 6, 1), 'g');
}
// Three discs of shrinking size around one middle; the core scales with size, the two rims stay
// one cell wide.
static Art& shot(Art& a, double x, double y, double size) {
    a.fill(oval(x, y, size, size, 2), 'n').fill(oval(x + 1, y + 1, size - 2, size - 2, 2), 'o');
    return a.fill(oval(x + size * .28, y + size * .28, size * .44, size * .44, 2), 'W');
}

// --- What one owns ---

static Art coin() {
    Art a = small();
    a.part(oval(1, 1, 14, 14, 2), gold, 1, 2).part(oval(4, 4, 8, 8, 2), "igg", 0, 0, false);
    return a.fill(oval(5, 5, 7, 7, 2), 'h').put(7, 6, "iW/ii/ii/ii");
}
static Art key() {
    Art a = small();
    a.part(box(7, 7, 2, 8) | box(9, 10, 2, 2) | box(9, 13, 3, 2), gold, 1, 0);
    // The bow comes after the shank and covers its upper end.
    return a.part(oval(3, 1, 10, 8, 2) - oval(6, 3.5, 4, 3, 2), gold, 1, 1);
}
static Art ticket(Ramp colour, const char* print) {
    // Both short sides lose a round notch. The print goes on the left paper, so a new ticket needs
    // no more than a colour and a picture.
    Shape paper = poly({{1, 6}, {12, 2}, {15, 10}, {4, 14}}) - oval(0, 8, 4, 4, 2) - oval(12, 4, 4, 4, 2);
    return small().part(paper, colour, 1, 1).put(5, 5, print);
}
static Art shared() {
    // Lines and knots are joined before they are painted, so no edge shows where they meet.
    const Shape ways = poly({{3, 7}, {12, 2.5}, {12, 4.5}, {5, 8}, {12, 11.5}, {12, 13.5}, {3, 9}});
    return small().part(ways | oval(1, 5.5, 5, 5) | oval(10, 1, 5, 5) | oval(10, 10, 5, 5), white, 1, 1);
}
static Art blueprint() {
    Art a = small();
    a.part(box(2, 3, 12, 11), blue, 1, 1).put(4, 5, "rrrrrrrr/r      r/r  WW  r/r WWWW r/r  WW  r/rrrrrrrr");
    return a.part(box(1, 1, 14, 3), "qrW", 1, 1).part(box(1, 13, 14, 2), "pqr", 0, 0);
}

// lock is a picture put at 6, 6, so it hangs over the seam between lid and body.
static Art chest(Ramp body, Ramp band, const char* lock) {
    Art a = small();
    // The lid is an oval 16 high of which the box keeps the rows above 8; that gives it a round
    // top and a flat lower edge.
    a.part(oval(1, 2, 14, 16, 3) & box(0, 0, 16, 8), body, 1, 0).part(box(1, 8, 14, 6), body, 0, 2);
    // Cutting the bands with what is drawn already makes them follow the curve of the lid. Hence
    // they come after the body.
    for (int x : {2, 12}) a.part(box(x, 3, 2, 11) & a.drawn(), band, 1, 0, false);
    return a.part(box(1, 7, 14, 1), band, 0, 0).put(6, 6, lock);
}
// --- Materials ---

static Art timber() {
    Art a = small();
    // The double slash in the grain skips a row.
    a.part(box(9, 1, 3, 5), wood, 1, 1).part(box(4, 4, 11, 9) | oval(11, 4, 4, 9, 2.4), wood, 1, 2).put(9, 7, "DDDD//  DDD");
    return a.part(oval(1, 4, 7, 9, 2.3), "EFI", 0, 0, false).fill(oval(2.5, 6, 4, 5, 2), 'E').put(4, 8, "F");
}
static Art ingot() {
    Art a = small();
    a.part(poly({{4, 5}, {12, 5}, {15, 14}, {1, 14}}), steel, 0, 2).part(poly({{4, 3}, {12, 3}, {13, 8}, {3, 8}}), "BCW", 0, 0, false);
    return a.put(5, 10, "AAAAAA");
}
static Art battery() {
    Art a = small();
    a.part(box(6, 1, 4, 3), steel, 1, 0).part(box(3, 3, 10, 12), red, 1, 2).part(box(3, 11, 10, 4), dark, 1, 0);
    return a.put(6, 5, "  i/ ii/iiii/ ii/ i");
}
static Art light_cell() {
    Art a = small();
    a.part(poly({{5, 1}, {11, 1}, {14, 8}, {11, 15}, {5, 15}, {2, 8}}), cyan, 1, 2).put(5, 5, " Wo/Woo/Woo/ooo/ oo");
    return a.part(box(4, 1, 8, 2), gold, 1, 0).part(box(4, 13, 8, 2), gold, 1, 0);
}
static Art sack() {
    Art a = small();
    // The neck overlaps the sack by a row, and the red string is tied across that place.
    a.part(oval(2, 5, 12, 10, 2.6), "EFI", 1, 2)
        .part(poly({{4, 1}, {12, 1}, {10, 6}, {6, 6}}), "EFI", 1, 1)
        .part(box(5, 5, 6, 1), red, 0, 0);
    return a.put(5, 8, "   ll/ lkl/lkk l/ kk/ k");
}
// Every colour of magic stone has a shape of its own.
static Art magic(Shape s, Ramp r, int x, int y) { return small().part(s, r, 1, 2).put(x, y, std::string{'W', r.hi, '/', r.hi}); }

// --- Seeds: the husk tells what will come up ---

static Art seed(Shape husk, Ramp r, int x = 0, int y = 0, const char* mark = "") {
    // Stem and leaves come first, so that the husk hides the foot of the stem. x and y place the
    // mark and mean nothing without one.
    Art a = small();
    a.part(box(7, 3, 2, 4), green, 0, 0).part(oval(1.5, 1, 6, 4, 2.2), green, 1, 1).part(oval(8.5, 1, 6, 4, 2.2), green, 1, 1);
    return a.part(husk, r, 1, 2).put(x, y, mark);
}

// --- Drinks ---

static Art tumbler(Ramp r, const char* straw) {
    Art a = small();
    a.part(poly({{3, 4}, {13, 4}, {11, 15}, {5, 15}}), glass, 1, 1)
        .part(poly({{4.4, 6}, {11.6, 6}, {10.4, 14}, {5.6, 14}}), r, 1, 1, false);
    return a.put(1, 0, straw);
}
static Art mug(Ramp r, const char* top) {
    // The handle is a full ring from column 8; the mug covers its left part, as it reaches to
    // column 10. top goes on last, over the rim.
    return small().part(ring(8, 6, 7, 2), r, 1, 0).part(box(2, 5, 9, 8) | oval(2, 9, 9, 6, 2.6), r, 1, 2).put(2, 1, top);
}
static Art bottle(Ramp r, Ramp cork, const char* label) {
    Art a = small();
    a.part(poly({{6, 1}, {10, 1}, {10, 5}, {13, 8}, {13, 15}, {3, 15}, {3, 8}, {6, 5}}), r, 1, 2);
    return a.part(box(6, 1, 4, 2), cork, 1, 0).put(5, 9, label);
}
static Art potion(Ramp r) {
    // A named picture, because flask() takes a reference.
    Art a = small();
    return flask(a, 2, 3, 11, r);
}

// --- What buttons say ---

static Art music() {
    Art a = small();
    // Stems and beam are one shape, so they are shaded together; the heads then cover the stems'
    // lower ends.
    a.part(box(5, 2, 2, 10) | box(12, 2, 2, 8) | poly({{5, 1}, {14, 1}, {14, 5}, {5, 5}}), pale, 1, 0);
    return a.part(oval(2, 10, 5, 4, 2), pale, 1, 1).part(oval(9, 8, 5, 4, 2), pale, 1, 1);
}
static Art sound() {
    Shape horn = poly({{1, 5}, {4, 5}, {8, 1}, {8, 15}, {4, 11}, {1, 11}});
    return small().part(horn, pale, 1, 1).put(10, 3, "  8/   8/8  8/ 8 8/ 8 8/ 8 8/8  8/   8/  8");
}
// Adds two frames, on and then off. It registers them itself because icon() takes a single
// picture.
static void with_silence(const std::string& name, Art on) {
    // Copied before on gets its outline, so that the bar is added to the bare sign and outlined
    // with it.
    Art off = on;
    // The sign has to be drawn in pale, or nothing turns dark. Recolouring comes before the bar,
    // which runs from 2, 14 to about 14, 2.
    off.recolour(pale, deep).part(Line{2, 14, up_right}.bar(0, 17, 2.4), red, 1, 0);
    add(name, on.outline().centre(), off.outline().centre());
}
// What a weapon of the museum can't be had from.
static Art struck_out(Art sign) { return sign.part(Line{2, 14, up_right}.bar(0, 17, 2), red, 1, 0); }
static Art small_anvil() {
    return small().part(poly({{0, 4}, {15, 3}, {14, 7}, {11, 8}, {11, 10}, {14, 14}, {3, 14}, {6, 10}, {6, 8}}), steel, 1, 2);
}
static Art globe() {
    return small().ball(oval(1, 1, 14, 14, 2), blue, 1, 1).put(3, 3, "  kkk/ kkkk k/ kkl  kk/  kk  kl/   k  kk/  kk/  kkk/  kk   k");
}
// gap shortens the left leg of the shackle. At 0 both legs reach row 7, under the body; at 2 the
// left one keeps a single row and ends above it, which leaves the lock open.
static Art padlock(Ramp r, int gap) {
    Art a = small();
    a.part((ring(4, 1, 8, 2) & box(0, 0, 16, 5)) | box(4, 5, 2, 3 - gap) | box(10, 5, 2, 3), steel, 1, 0);
    return a.part(box(2, 7, 12, 8), r, 1, 2).put(7, 9, "00/00/00/00");
}
static Art back() {
    // Turned by pi, the line points left: the shaft starts 6.5 behind the middle, at x = 14.5, and
    // the tip ends at .5.
    const Line left{8, 8, std::numbers::pi};
    return small().part(left.bar(-6.5, 1, 4) | left.tip(0, 7.5, 13), pale, 1, 1);
}
// Points right; icon_left is this one flipped.
static Art chevron() { return small().part(poly({{4, 1}, {8, 1}, {14, 8}, {8, 15}, {4, 15}, {9, 8}}), pale, 1, 1); }

// --- What to press ---

static Art cap(const std::string& word) {
    // An empty shape to which the letters are joined one by one. w is where the next one starts.
    Shape text = box(0, 0, 0, 0);
    int w = 0;
    for (char c : word) {
        Shape one = rows(0, 0, capital(c));
        text = text | slide(one, w, 0);
        int wide = 0;
        // Walks the 9 by 7 cells of a letter, column i % 9 and row i / 9, and keeps the last used
        // column. Narrow letters thus take less room; cells beyond that grid would not be
        // measured.
        for (int i = 0; i < 63; ++i)
            if (one.has(i % 9, i / 9)) wide = std::max(wide, i % 9 + 1);
        // One free column after each letter, the last one too.
        w += wide + 1;
    }
    // Short words still get a key 16 wide. Two letters of five cells would give w = 12 and full =
    // 19.
    const int full = std::max(16, w + 7);
    Art a(full, 17);
    a.part(box(1, 1, full - 2, 15), "567", 0, 0).part(box(2, 1, full - 4, 12), "78W", 1, 1, false);
    // The + 1 takes back the free column after the last letter: with 12 and 19 the text starts at
    // 4 and leaves four columns on either side.
    return a.fill(slide(text, (full - w + 1) / 2, 3), '1');
}
// The letter's place is fixed and not measured as in cap().
static Art button(char letter, Ramp r) { return Art(17, 17).ball(oval(1, 1, 15, 15, 2), r, .6, 1).fill(rows(6, 5, capital(letter)), '0'); }

// --- The map: small enough for a room on it ---

static void on_map(const std::string& name, const std::string& picture) {
    // Measures the picture so that it can be put in the middle. height starts at 1 because slashes
    // stand between rows.
    int width = 0, height = 1, row = 0;
    for (char c : picture) {
        // row counts the cells since the last slash, leading spaces included, so these widen a
        // picture.
        row = c == '/' ? 0 : row + 1;
        width = std::max(width, row);
        height += c == '/';
    }
    // The start flag is 7 wide and 8 high, so it goes to 4, 4.
    icon("map_" + name, small().put((16 - width) / 2, (16 - height) / 2, picture));
}

// --- Talents ---

static Art more(Art a) {
    // Puts a plus over the lower right corner, cells 14 to 22 both ways, so nothing important
    // should be drawn there. The dark, grown copy beneath sets it off from the picture.
    Shape plus = box(17, 14, 3, 9) | box(14, 17, 9, 3);
    return a.fill(grow(plus), '0').part(plus, "klW", 1, 0, false);
}
static Art ward(Ramp r, Shape sign, Ramp light) {
    // The inner shield is 2.5 cells in from each side. sign is used where it is, so the caller has
    // to place it within the shield.
    return large().part(shield(2, 1, 20, 22), r, 1, 2).fill(shield(4.5, 3.5, 15, 17), r.lo).part(sign, light, 1, 1, false);
}
static Art critical() {
    Art a = large();
    return a.part(star(12, 12, 12.5, 8, .55), ember, 1, 1)
        .fill(star(12, 12, 8.5, 8, .6), 'i')
        .fill(box(11, 6, 3, 7) | box(11, 15, 3, 3), '0');
}
static Art aim() {
    Art a = large();
    // Each disc is three cells further in and six smaller, 19, 13, 7 and 1, so they share the
    // middle 10.5, 12.5. The arrow starts at that very point.
    for (int k = 0; k < 4; ++k) a.fill(oval(1 + k * 3, 3 + k * 3, 19 - k * 6, 19 - k * 6, 2), "bWbW"[k]);
    const Line l{10.5, 12.5, up_right};
    // The feathers are a thick bar with a notch cut into its near end.
    return a.part(l.bar(0, 13, 2), cyan, 0, 0).part(l.bar(10, 16, 5) - l.tip(9, 12, 6), gold, 1, 1);
}
static Art pellets() {
    Art a = large();
    // One, two and three shots from left to right, so the charge spreads as it flies.
    for (auto [x, y] : {std::pair{9, 9}, {13, 5}, {13, 13}, {18, 1}, {18, 9}, {18, 17}}) shot(a, x, y, 5);
    return a.part(box(1, 7, 5, 4), steel, 1, 1).part(box(1, 12, 5, 4), steel, 1, 1).part(box(5, 6, 3, 11), gold, 1, 1);
}
static Art reload() {
    Art a = large();
    // Three arrowheads, seven rows apart, beside a bullet of 20 rows.
    for (int y : {2, 9, 16}) a.part(poly({{11, y + 6}, {17, y}, {23, y + 6}, {20, y + 6}, {17, y + 3}, {14, y + 6}}), green, 1, 0);
    return bullet(a, 2, 2, 20);
}
static Art burst() {
    Art a = large();
    // Each bullet stands eight columns further right and three rows higher: the last is at 17, 1
    // and ends at column 22.
    for (int k : {0, 1, 2}) bullet(a, 1 + k * 8, 7 - k * 3, 16);
    return a;
}
static Art charge() {
    Art a = large();
    a.part(poly({{5, 3}, {19, 3}, {13, 12}, {19, 21}, {5, 21}, {11, 12}}), glass, 1, 1);
    // The sand goes over the glass but under the two caps, which are drawn last.
    a.fill(poly({{8, 7}, {16, 7}, {12, 12.5}}) | box(11, 11, 2, 7) | poly({{7, 20}, {17, 20}, {12, 15}}), 'n');
    return a.part(box(3, 1, 18, 3), gold, 1, 1).part(box(3, 20, 18, 3), gold, 1, 1);
}
static Art sword() {
    Art a = large();
    Shape swing = poly({{0, 0}, {24, 0}, {0, 24}});
    // Parts of two large rings, cut off at the diagonal, so the trail stays on the upper left of
    // the blade.
    a.fill(swing & ring(2, 2, 30, 3), 'n').fill(swing & ring(3, 3, 28, 1), 'o');
    return blade(a, {3, 21, up_right}, 26, 7);
}
static Art parry() {
    Art a = large();
    blade(a, {5, 23, -1.25}, 23, 4).part(Line{13, 11, -.6}.bar(2, 9, 2), "bcW", 0, 0);
    return a.ball(oval(16, 1, 7, 7, 2), "bcW", 2.5, 1).put(13, 12, "i  i/ ii/i  i");
}
static Art bounce() {
    Art a = large();
    a.part(box(1, 19, 22, 4), stone, 1, 1).put(5, 15, "i   i/ i i//ii ii");
    // The trail of the shot, down to the floor and up again. Three values each, hence an array
    // where other loops use a pair.
    for (auto [x, y, size] : {std::array{1, 2, 2}, {3, 6, 3}, {5, 11, 3}, {11, 12, 3}}) a.fill(box(x, y, size, size), 'n');
    return shot(a, 12, 1, 11);
}
static Art pierce() {
    Art a = large();
    for (int x : {6, 13}) a.part(box(x, 2, 4, 20), wood, 1, 1);
    // The shaft is drawn in pieces that stop at the posts, so it seems to pass through them.
    a.part(box(1, 10, 6, 4) | box(10, 10, 3, 4) | box(17, 10, 2, 4), cyan, 1, 1, false)
        .part(poly({{17, 6}, {23, 12}, {17, 18}}), cyan, 1, 1);
    // After posts and shaft, so the splintered holes lie on top of both.
    for (int x : {5, 12}) a.put(x, 8, "D/DD/DDD/DDD/DD/D");
    return a;
}
static Art beam() {
    Art a = large();
    // From broad to narrow, as each stripe covers the middle of the last. The point in 9. matters:
    // the first pair sets the type for the list, and with a whole number 4.6 would not fit.
    for (auto [thick, c] : {std::pair{9., 'm'}, {7., 'n'}, {4.6, 'o'}, {2.2, 'W'}}) a.fill(Line{5, 19, up_right}.bar(0, 24, thick), c);
    a.fill(star(9, 15, 9, 4, .3), 'o').fill(star(9, 15, 5, 4, .4), 'W');
    const Line barrel{1, 23, up_right};
    return a.part(barrel.bar(0, 7, 7), steel, 1, 2).part(barrel.bar(6, 8.5, 10), gold, 1, 1);
}
static Art staff() {
    Art a = large();
    const Line shaft{2, 22, up_right};
    a.part(shaft.bar(0, 13, 3), wood, 1, 1).part(shaft.bar(8, 10.5, 6), gold, 1, 0);
    // The wedge cut from the ring opens it on the right.
    a.part(ring(8, 1, 15, 3) - poly({{15, 9}, {24, -4}, {28, 6}}), gold, 1, 1);
    return a.ball(oval(11.5, 4.5, 8, 8, 2), pink, 2.5, 1).put(2, 5, " W/WWW/ W").put(19, 18, " x/xWx/ x");
}
static Art drops() {
    Art a = large();
    a.part(oval(4, 1, 8, 8, 2), gold, 1, 1).part(oval(10, 2, 7, 7, 2), cyan, 1, 1);
    a.ball(oval(1, 8, 19, 15), skin, 1, 1.4).part(box(4, 6, 13, 4), skin, 1, 1);
    return a.put(3, 15, "q  q  q  q  q  q/ qq qq qq qq qq");
}
static Art price() {
    Art a = large();
    a.part(poly({{1, 10}, {10, 1}, {23, 1}, {23, 14}, {14, 23}}), red, 1, 2).fill(oval(17, 4, 4, 4, 2), '0');
    // A slanted bar and two rings make a percent sign.
    return a.part(Line{8, 15, up_right}.bar(0, 12, 2) | ring(7, 7, 5, 1.6) | ring(13, 13, 5, 1.6), white, 0, 0);
}
static Art paw() {
    Art a = large();
    for (auto [x, y] : {std::pair{1, 7}, {6, 1}, {13, 1}, {18, 7}}) a.part(oval(x, y, 5, 7, 2.2), ember, 1, 1);
    return a.part(oval(4, 10, 16, 13, 2.4), ember, 1, 2).part(heart(8, 13, 8), "cWW", 0, 0, false);
}
static Art hoard() {
    Art a = large();
    // All three are painted onto the same picture; the later ones lie in front.
    jewel(a, 6, 1, 12, 11, pink);
    jewel(a, 1, 11, 12, 11, gold);
    return jewel(a, 11, 11, 12, 11, cyan);
}
static Art magnet() {
    Art a = large();
    // Of the ring just the part from row 13 down is kept. Its thickness of 6 equals the width of
    // the legs, so the bend joins them evenly.
    a.part((ring(3, 5, 18, 6) & box(0, 13, 24, 12)) | box(3, 5, 6, 10) | box(15, 5, 6, 10), red, 1, 2);
    for (int x : {3, 15}) a.part(box(x, 3, 6, 5), steel, 1, 1);
    return a.part(oval(9.5, 1, 5, 5, 2), gold, 1, 1);
}
static Art clock() {
    Art a = large();
    // The box meets the face in its upper right quarter only, from the middle at 12, 12.
    a.part(oval(1, 1, 22, 22, 2), blue, 1, 2).part(oval(4, 4, 16, 16, 2), bone, 0, 1).fill(oval(4, 4, 16, 16, 2) & box(12, 4, 9, 8), 'o');
    return a.fill(box(11, 6, 2, 7) | box(11, 11, 6, 2), '0');
}
static Art winged_heart() {
    Art a = large();
    Shape wing = poly({{12, 6}, {8, 2}, {1, 1}, {2, 7}, {1, 13}, {5, 12}, {5, 17}, {9, 14}, {12, 18}});
    // Mirrored across the width of 24. The heart comes afterwards and covers both roots.
    for (Shape w : {wing, mirror(wing, 24)}) a.part(w, "1st", 1, 1);
    return a.part(heart(4, 6, 16), red, 1, 2).put(8, 13, "W      W/WW    WW/ W    W");
}
static Art soul() {
    Art a = large();
    a.part(oval(4, 1, 16, 18, 2.2) | poly({{4, 10}, {20, 10}, {20, 22}, {16, 18}, {12, 23}, {8, 18}, {4, 22}}), cyan, 1, 3);
    return a.fill(oval(7, 7, 4, 5, 2) | oval(13, 7, 4, 5, 2) | oval(10, 14, 4, 3, 2), '0').put(8, 8, "W     W");
}
static Art blast() {
    // A burst behind a shield; the rays reach 12.5 from the middle, right to the edges.
    return large()
        .part(star(12, 12, 12.5, 10, .66), ember, 1, 1)
        .fill(star(12, 12, 10, 10, .7), 'i')
        .part(shield(6, 5, 12, 14), steel, 1, 2);
}
static Art arms() {
    Art a = large();
    blade(a, {2, 22, up_right}, 29, 4);
    // Three quarters of pi, negative, points up and to the left, so the gun crosses the blade and,
    // drawn later, lies over it.
    const Line gun{22, 21, -std::numbers::pi * .75};
    a.part(gun.bar(0, 8, 5), wood, 1, 1).part(gun.bar(6, 24, 4.4), steel, 1, 1).part(gun.bar(22, 25, 6.4), gold, 1, 0);
    return a.part(gun.bar(9, 15, 3), cyan, 1, 0, false);
}

// a_gem and tonic have names because jewel() and flask() need an Art they can refer to; icon()
// then copies what they return. Two-frame sprites go through with_silence, map signs through
// on_map, which adds the prefix map_. The talents stand in a table so that the loop can put
// talent_ before each name and finish them alike: a new one needs just a line there, without
// outline or prefix. elements is painted beforehand because its three signs don't fit a ward.
SPRITES {
    Art a_gem = small();
    icon("icon_coin", coin());
    icon("icon_gem", jewel(a_gem, 1, 2, 14, 13, cyan));
    icon("icon_health", small().part(heart(1, 2, 14), red, 1, 2).put(4, 4, "xx/x"));
    icon("icon_armour", small().part(shield(2, 1, 12, 14), steel, 1, 2).part(box(7, 3, 2, 9) | box(4, 6, 8, 2), blue, 0, 0, false));
    icon("icon_power", small().part(bolt(0, 1, 14), cyan, 1, 1));
    icon("icon_critical", small().part(star(8, 8, 8, 4, .42), gold, 1, 1).fill(star(8, 8, 4.5, 4), 'W'));
    icon("icon_key", key());
    icon("icon_ticket", ticket("efi", "  W/ WWW/WWWWW/ WWW/ W W"));
    icon("icon_ticket_boss_rush", ticket(red, "W   W/WWWWW/W0W0W/WWWWW/ W W"));
    icon("icon_share", shared());
    icon("icon_blueprint", blueprint());
    icon("icon_chest_iron", chest(steel, "46B", "iWi/ihi/ 0"));

    icon("icon_no_forge", struck_out(small_anvil()));
    icon("icon_no_chest", struck_out(chest(steel, "46B", "iWi/ihi/ 0")));

    icon("material_wood", timber());
    icon("material_iron", ingot());
    icon("material_gear", small().part(cog(1, 1), gold, 1, 2));
    icon("material_battery", battery());
    icon("material_cell", light_cell());
    icon("material_fertiliser", sack());
    icon("material_magic_red", magic(poly({{8, 1}, {13, 7}, {14, 11}, {11, 15}, {5, 15}, {2, 11}, {4, 6}, {6, 7}}), red, 6, 9));
    icon("material_magic_blue", magic(poly({{8, 0}, {13, 9}, {12, 13}, {8, 15}, {4, 13}, {3, 9}}), blue, 6, 8));
    icon("material_magic_green", magic(poly({{2, 14}, {2, 7}, {7, 2}, {14, 2}, {14, 9}, {9, 14}}), green, 6, 6));
    icon("material_magic_purple", magic(star(8, 8, 8, 4, .55), violet, 6, 6));
    icon("material_magic_black", magic(oval(1, 1, 14, 14, 2) - oval(6, -1, 11, 11, 2), "136", 3, 7));
    icon("material_magic_orange", magic(star(8, 8, 7.8, 8, .68), ember, 6, 6));

    icon("seed_shallot", seed(oval(3, 7, 10, 8, 2) | box(7, 5, 2, 3), "vxI"));
    icon("seed_gem_flower", seed(gem(3, 6, 10, 9), cyan, 6, 7, "WW"));
    icon("seed_snapper", seed(oval(2, 6, 12, 9, 2.2), green, 3, 9, "wwwwwwwwww/0W0W00W0W0/0000000000/wwwwwwwwww"));
    icon("seed_bamboo", seed(box(5, 6, 6, 9), "kli", 4, 9, "jjjjjjjj"));
    icon("seed_shield_flower", seed(shield(3, 6, 10, 9), steel, 7, 8, "bb/bb/bb"));
    icon("seed_lamp_berry", seed(oval(3, 6, 10, 9, 2), gold, 6, 8, " WW/WWWW/WWWW/ WW"));
    icon("seed_ember_pepper", seed(poly({{4, 6}, {12, 6}, {12, 10}, {8, 12}, {5, 15}, {2, 15}, {5, 11}}), red));
    icon("seed_star_fruit", seed(star(8, 10.6, 5.8, 5, .55), "tuW"));

    icon("drink_water", tumbler(blue, ""));
    icon("drink_juice", tumbler(ember, "         bb/        bb/       bb/       ff"));
    icon("drink_tea", mug(green, " 8  8  8/8  8  8/ 8  8  8"));
    icon("drink_root_beer", mug(gold, " WWW WW/WWWWWWWWW/WWWWWWWW8/W WW WW8"));
    icon("drink_milk", bottle(white, blue, "qqqqqq/qrWWrq/qqqqqq"));
    icon("drink_night_syrup", bottle(violet, gold, "  iii/ ii/ ii/  iii"));
    icon("drink_potion", potion(red));
    icon("drink_glow", potion("klW"));

    icon("icon_settings", small().part(cog(1, 1), pale, 1, 2));
    icon("icon_pause", small().part(box(3, 2, 4, 12) | box(9, 2, 4, 12), pale, 1, 1));
    with_silence("icon_music", music());
    with_silence("icon_sound", sound());
    icon("icon_language", globe());
    icon("icon_back", back());
    icon("icon_left", chevron().flip());
    icon("icon_right", chevron());
    icon("icon_close", small().part(Line{2.6, 2.6, -up_right}.bar(0, 15, 4) | Line{2.6, 13.4, up_right}.bar(0, 15, 4), red, 1, 1));
    icon("icon_yes", small().part(poly({{1, 8}, {4, 5}, {7, 8}, {13, 2}, {15, 5}, {7, 14}}), green, 1, 1));
    icon("icon_more", small().part(box(6, 2, 4, 12) | box(2, 6, 12, 4), green, 1, 1));
    icon("icon_lock", padlock(gold, 0));
    icon("icon_star", small().part(star(8, 8.8, 8.4, 5), gold, 1, 2));
    icon("icon_star_empty", small().part(star(8, 8.8, 8.4, 5), dark, 0, 0));

    on_map("start", "hi/hkkkk/hkkkkkk/hkkkk/h/h/h/h");
    on_map("chest", " FFFFFFF/FFFFFFFFF/EEEiiiEEE/DDDihiDDD/EEEEiEEEE/EEEEEEEEE/DDDDDDDDD");
    on_map("boss", "b       b/bb     bb/ bWWWWWb/ WWWWWWW/ W00W00W/ W00W00W/ WWW0WWW/  WWWWW/  W W W");
    on_map("special", " ww/wxxw/wxxw/wxxw/ ww/ ww//wwww/wxxw");
    on_map("cage", "BBBBBBBBB/B B B B B/B B B B B/B B B B B/B B B B B/B B B B B/BBBBBBBBB");

    icon("pad_lb", cap("LB"));
    icon("pad_rb", cap("RB"));
    icon("pad_a", button('A', green));
    icon("pad_b", button('B', red));
    icon("pad_x", button('X', blue));
    icon("pad_y", button('Y', gold));

    Shape spikes = poly({{5, 16}, {7, 7}, {9, 16}}) | poly({{9, 16}, {12, 4}, {15, 16}}) | poly({{15, 16}, {17, 7}, {19, 16}});
    Shape rise = poly({{12, 4}, {19, 11}, {14, 11}, {14, 18}, {10, 18}, {10, 11}, {5, 11}});
    Art elements = large(), tonic = large();
    elements.part(flame(8, 1), "efi", 1, 1).part(drop(1, 12), green, 1, 1).part(snow(12, 12), "qrW", 0, 0);
    const std::pair<std::string, Art> talents[] = {
        {"health", more(large().part(heart(1, 2, 20), red, 2, 2).put(5, 5, "xxx/xx/x"))},
        {"armour", more(large().part(shield(2, 1, 18, 21), steel, 1, 2).part(box(10, 4, 2, 14) | box(5, 9, 12, 2), blue, 0, 0, false))},
        {"energy", more(large().part(bolt(0, 1, 22), cyan, 1, 2))},
        {"critical", critical()},
        {"fire_ward", ward(red, flame(8, 6), "efi")},
        {"ice_ward", ward(blue, snow(6, 6), white)},
        {"poison_ward", ward(green, drop(8, 6), "kli")},
        {"lightning_ward", ward(violet, bolt(6, 5, 13), "hiW")},
        {"spike_ward", ward(steel, spikes, white)},
        {"aim", aim()},
        {"pellets", pellets()},
        {"reload", reload()},
        {"burst", burst()},
        {"charge", charge()},
        {"sword", sword()},
        {"parry", parry()},
        {"bounce", bounce()},
        {"pierce", pierce()},
        {"beam", beam()},
        {"staff", staff()},
        {"arms", arms()},  // one more weapon
        {"drops", more(drops())},
        {"gems", hoard()},
        {"magnet", magnet()},
        {"shop", price()},
        {"pet", paw()},
        {"potion", more(flask(tonic, 2, 4, 16, pink))},
        {"cooldown", clock()},
        {"elements", elements},             // burning, freezing and poison last longer
        {"blood", winged_heart()},          // health for the fallen
        {"soul", soul()},                   // energy for the fallen
        {"blast", blast()},                 // armour breaks with a bang
        {"mend", ward(cyan, rise, white)},  // armour comes back sooner
    };
    for (auto& [name, art] : talents) icon("talent_" + name, art);
}

}  // namespace art
