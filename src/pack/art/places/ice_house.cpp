/*
 * Draws an ice house: floor, walls, a window with a winter view, and the goods and snow that fill
 * it. The builders return finished pictures, which SPRITES files with add, while view is passed on
 * as a function for the window. pane is the one shape shared between functions, and it keeps the
 * view and its frame aligned. Shapes go on from back to front, so snow, straw and lids come late
 * and hide the seams beneath them.
 */
#include <tuple>

#include "pack/art/places/places.h"

namespace art {

// Where the castle kept its winter, to have some in summer. The winter has taken over.
constexpr Ramp ice = "qrC", old_ice = "pqr", snow = "78C";

// Blocks of lake ice, sawn long ago, with what has frozen into them.
static Art ground(const std::vector<Points>& gleams, const std::string& caught = "") {
    // Only the right and bottom edges get a seam, so two tiles side by side show one line between
    // them and not two. The short 'A' strokes light the opposite corner.
    Art a = Art(16, 16)
                .fill(box(0, 0, 16, 16), 'm')
                .fill(box(0, 15, 16, 1) | box(15, 0, 1, 16), 'p')
                .fill(box(0, 0, 5, 1) | box(0, 0, 1, 3), 'A');
    for (const Points& gleam : gleams) a.fill(line(gleam), 'A');
    return a.put(4, 4, caught);
}

static Art wall_top(const std::vector<Plate>& blocks, const Shape& drift) { return paving(blocks, "pAq").part(drift, "A7r", 1, 1); }

static Art wall_face(int w = 16, const std::string& icicles = "") {
    Art a(w, 32);
    // One character for each of the 32 rows, with flat joints at rows 10 and 20. The upright
    // joints below fill the rows between, 2 to 9, 11 to 19 and 21 to 27, and have to be moved
    // along with them.
    courses(a, "01pppppppp1ppppppppp1pppppppq7A0");
    for (int x = 0; x < w; x += 16) {
        a.fill(box(x + 4, 2, 1, 8) | box(x + 12, 11, 1, 9) | box(x + 7, 21, 1, 7), '1');
        a.put(x + 5, 3, "mmmm/m").put(x + 1, 12, "mmmmm/m").put(x + 8, 22, "mmmm/m");
    }
    return a.put(0, 1, icicles);
}

// The oval is 44 high from row 3, so its middle falls at row 25, just where the box cuts it. What
// remains is the upper half, widest at the sill.
static const Shape pane = oval(4, 3, 24, 44, 1.7) & box(0, 0, 32, 25);
static Art view(Art a) {
    evening(a, pane, 20);
    a.fill(pane & poly({{2, 25}, {9, 14}, {14, 21}, {17, 19}, {22, 25}}), 's')
        .put(8, 14, " x/xxx/x xx")
        .put(13, 7, "W    8//   8     W//W");
    // The bars go over the finished scene and are trimmed by pane. The frost comes after them and
    // is not trimmed, so its rows have to fit the opening by hand.
    return a.fill(pane & (box(15, 0, 1, 32) | box(0, 16, 32, 1)), '0')
        .put(5, 21, "C                    C/CC                  CC/CCC C              CCC");
}
static Art window() {
    Art a = wall_face(32);
    // Three grow steps of ice with one step of '0' laid over them leave a frame two steps wide.
    // The snowy sill comes last and covers its lower ends.
    a.part(grow(grow(grow(pane))), ice, 1, 1).fill(grow(pane), '0').part(box(1, 25, 30, 3), snow, 1, 1);
    return a.put(3, 28, "rr  r    rr     r   rr   r/r        r          r/         r");
}

// A pillar of ice, and somebody's supper in it.
static Art column() {
    Art a = pillar(38, "CrCrrqrrqqrqqqpp", old_ice, snow);
    return a.put(10, 17, " ww/wxxw/w0xw/wxxw/ ww/ vv/v  v").put(4, 13, "C  C   C   C  C/C      C   C/       C").outline();
}

static Art block() {
    Art a(28, 28);
    slab(a, 1, 8, 26, 19, 8, old_ice, ice).fill(line({{4, 24}, {9, 19}}) | line({{7, 25}, {10, 22}}), 'r');
    slab(a, 10, 1, 14, 13, 6, old_ice, ice).put(12, 3, "WW").put(13, 9, " r/r");
    return a.put(1, 25, "hF  h Fh    F h  hF   h  F/FhFF hFFh FhFFhF FFh hFFhF").outline();
}

// It brought the last load, and stayed.
static Art sledge() {
    Art a(46, 25);
    a.part(line({{2, 22}, {38, 22}, {42, 19}, {42, 14}, {39, 13}}, 2) | box(8, 18, 2, 4) | box(30, 18, 2, 4), gold, 0, 1);
    // Both blocks end at row 12, where the flat top of the sledge begins. The sledge is painted
    // next and hides that last row, so the ice sits in it and does not float above.
    slab(a, 7, 2, 13, 11, 5, old_ice, ice), slab(a, 21, 4, 12, 9, 4, old_ice, ice);
    return a.part(poly({{2, 7}, {6, 12}, {35, 12}, {39, 8}, {37, 19}, {4, 19}}), red, 1, 2)
        .put(8, 15, "i  i  i  i  i  i  i  i  i")
        .rim()
        .outline();
}

static Art fish_box() {
    Art a(22, 25);
    for (auto [x, y] : {std::pair{4, 3}, {11, 1}}) a.put(x, y, "BB  BB/ BBBB/  BA/ BBAA/ CBAA/ CBAA/ CBAA/ CBAA");
    a.part(box(2, 11, 18, 13), wood, 0, 2)
        .fill(box(2, 16, 18, 1) | box(2, 20, 18, 1), 'D')
        .fill(box(2, 11, 1, 13) | box(18, 11, 1, 13), 'F');
    // rows makes a shape out of the text, with '#' for a covered pixel, so the snow can be shaded
    // by part like any other shape. Painted last, it hides the rim of the box and the ends of the
    // fish.
    return a.part(rows(1, 9, " ##################/####################/####################/ ###  ####    ## ##/  #    ##"), snow, 1, 1)
        .rim()
        .outline();
}

static Art churn() {
    Art a(14, 21);
    a.part(box(4, 4, 6, 5), steel, 1, 1)
        .part(oval(1, 7, 12, 8) | box(1, 11, 12, 9), steel, 1, 2)
        .fill(box(1, 13, 12, 1) | box(1, 17, 12, 1), 'A');
    return a.part(oval(2, 1, 10, 4), snow, 1, 1).rim().outline();
}

// A cold flame in a cage of icicles.
static Art lamp(int glow) {
    Art a(20, 36);
    a.part(poly({{8, 16}, {12, 16}, {13, 32}, {7, 32}}), old_ice, 1, 1).part(oval(2, 30, 16, 5, 2.4), snow, 1, 1);
    // glow lifts the top of the flame and adds to its height by the same pixel, so its foot stays
    // at row 13. The steel plate is painted afterwards, across the bottom of the glass.
    a.part(oval(3, 1, 14, 17, 1.4), "noW", 1, 1).fill(oval(7, 7 - glow, 6, 6 + glow, 1.8), 'W');
    return a.part(box(3, 15, 14, 2), steel, 1, 1).put(3, 17, "C  r     r   C/C  r         r/r").outline();
}

static Art seal() {
    Medallion m(96, {46, 43}, 'A');
    m.art.fill(m.around(6, {{2, -1.2}, {40, -1.2}, {40, 1.2}, {2, 1.2}}), 'A');
    // Each spoke carries two pairs of barbs, one starting 14 pixels from the centre and one 26.
    // The outer pair reaches 35, inside the spoke's own end at 40.
    for (double out : {14., 26.})
        m.art.fill(m.around(6, {{out, 0}, {out + 7, -8}, {out + 9, -7}, {out + 3, 0}, {out + 9, 7}, {out + 7, 8}}), 'A');
    return m.art;
}

static Art drift() {
    Art a(84, 46);
    const Shape heap = oval(3, 10, 48, 26, 2.1) | oval(30, 4, 34, 22, 2.1) | oval(40, 20, 41, 22, 2.1);
    // Shadow first, then the body of the heap, then a lighter area pushed up and to the left, and
    // last a bright edge where the shifted copy leaves the upper left bare.
    a.fill(slide(grow(heap), 1, 1), 'p').fill(heap, 'q').fill(heap & slide(heap, -3, -4), 'r').fill(heap - slide(heap, 1, 2), 'C');
    // The tufts zigzag as they go right: odd ones sit four rows higher, and every second step
    // drops one row. The first three land at (12, 24), (20, 20) and (28, 25).
    for (int k = 0; k < 7; ++k) a.put(12 + k * 8, 24 - k % 2 * 4 + k / 2, "CC/ qq");
    return a;
}

static Art snowman() {
    Art a(24, 34);
    a.part(line({{6, 20}, {1, 15}}) | line({{18, 20}, {22, 14}}), wood, 0, 0)
        .ball(oval(3, 17, 18, 16, 2.1), snow, 1, 1.4)
        .ball(oval(6, 7, 12, 12, 2.1), snow, 1, 1.4);
    // The scarf covers rows 17 and 18, just where head and body overlap, and hides the seam.
    a.part(poly({{8, 1}, {15, 2}, {17, 9}, {6, 8}}), steel, 1, 1).part(box(6, 17, 12, 2) | box(14, 18, 3, 6), green, 1, 1);
    return a.put(9, 11, "0   0/  ee/  eeef").put(11, 23, "0//0//0").rim().outline();
}
static Art spikes(bool bright) {
    Art a(22, 22);
    // Rows count downwards, so -pi / 2 points up. The middle spike is drawn last to stand in
    // front; it is 19 long against 14, and it alone changes when bright is set.
    for (int k : {-1, 1, 0}) a.part(ray(11, 20, -pi / 2 + k * .5, 0, k ? 14 : 19, 4), bright && !k ? Ramp("noW") : ice, 1, 1);
    return a.part(oval(2, 17, 18, 4, 2.2), snow, 1, 1).outline();
}
static Art snowballs() {
    Art a(20, 16);
    for (auto [x, y] : {std::pair{1, 8}, {11, 8}, {6, 8}, {4, 3}, {10, 3}}) a.ball(oval(x, y, 7, 7, 2), snow, 1, 1.6);
    return a.outline();
}
static Art herrings() {
    Art a(18, 26);
    a.part(box(0, 3, 18, 2), wood, 1, 1);
    // The string hangs from row 5 and is y - 4 long, so it ends on row y, the first row of the
    // fish, at whatever height that fish hangs.
    for (auto [x, y] : {std::pair{1, 7}, {7, 10}, {12, 6}})
        a.fill(box(x + 2, 5, 1, y - 4), 'I').put(x, y, "BB BB/ BBA/  B/ CBA/CBBAA/CBBAA/CBBAA/C0BAA/ BBA/  B");
    return a.outline();
}

// Three floors have scratches of light and three have something frozen in. Both wall faces carry
// icicles; the bare wall is used only behind the window.
SPRITES {
    add("ice_house_floor", ground({}), ground({{{3, 9}, {9, 3}}, {{6, 10}, {9, 7}}}), ground({{{8, 12}, {12, 8}}}),
        ground({}, " A/A A/ A///     A"), ground({}, "p/ pp/   p/   ppp/  p   p"),
        ground({{{2, 6}, {5, 3}}}, "////    p  pp/    pppppp/    p  pp"));
    add("ice_house_wall_top", wall_top({{0, 0, 16, 16}}, oval(2, 2, 11, 8)), wall_top({{0, 0, 16, 8}, {0, 8, 16, 8}}, oval(7, 8, 8, 6)));
    add("ice_house_wall_face", wall_face(16, "rrrrrrrrrrrrrrrr/ rq    rq   rq/ r     q    rq/            r"),
        wall_face(16, "rrrrrrrrrrrrrrrr/  Crq    rq  Cr/  Crq    rq  r/  Cr     r/   r     r/   r/   r"));
    add_window("ice_house", window(), view);
    add("ice_house_column", column());
    add("ice_house_block", block());
    add("ice_house_obstacle", sledge());
    add("ice_house_crate", fish_box());
    add("ice_house_pot", churn());
    add("ice_house_lamp", lamp(0), lamp(1));
    add("ice_house_floor_seal", seal());
    add("ice_house_drift", drift());
    add("ice_house_snowman", snowman());
    add("ice_house_spikes", spikes(false), spikes(true));
    add("ice_house_snowballs", snowballs());
    add("ice_house_herrings", herrings());
}

}  // namespace art
