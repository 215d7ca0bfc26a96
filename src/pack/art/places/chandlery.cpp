/*
 * Paints the pictures of the chandlery and registers them at the end under names that start with
 * "chandlery". A function here builds its picture from an empty canvas, later strokes covering
 * earlier ones, so the order of calls is the order of depth. Things that stand up finish with
 * outline(), which has to see the whole silhouette; the seal and the spill lie flat and go
 * without. The window and the view through it share one pane shape, so frame and scene stay in
 * line. What burns is drawn twice, with a flicker of 0 and of 1.
 */
#include <tuple>

#include "pack/art/places/places.h"

namespace art {

// Every candle of the castle was dipped here, until the night the vats boiled over.
constexpr Ramp wax = "EFH", old_wax = "DEF", brick = "DEF", copper = "DgF";

// Boards run on from tile to tile; they end at different places.
static Art ground(int upper_end, int lower_end, const std::string& mark = "") {
    Art a = Art(16, 16).fill(box(0, 0, 16, 16), 'E').fill(box(0, 7, 16, 1) | box(0, 15, 16, 1), 'D');
    // An end of 0 means that the board runs through the tile without a joint. With ground(5, 0)
    // the upper board gets a joint in column 5, rows 0 to 6, and its nails start at (6, 1); the
    // lower board stays whole. The marks are three wide, so an end beyond 12 would push them over
    // the tile's edge.
    for (auto [end, y] : {std::pair{upper_end, 0}, {lower_end, 8}})
        if (end) a.fill(box(end, y, 1, 7), 'D').put(end + 1, y + 1, "G D///  D");
    return a.put(2, 2, mark);
}

// Both layouts in use fill the 16 by 16 tile exactly, one long brick and two halves. The wax goes
// on last, across the joints, and both ovals stop short of the tile's edges, so a neighbour needs
// no matching wax.
static Art wall_top(const std::vector<Plate>& bricks, const Shape& spill) { return paving(bricks, "1Da").part(spill, "DGF", 1, 1); }

static Art wall_face(int w = 16, const std::string& drips = "") {
    Art a(w, 32);
    // One letter for each of the 32 rows. The '1' in rows 6, 11, 16 and 21 is the mortar between
    // courses, which is why the loop below starts at row 2 and steps by five; change one and the
    // other must follow.
    courses(a, "01DDDD1DDDD1DDDD1DDDD1DDDDD1EED0");
    for (int x = 0; x < w; x += 16)
        for (int course = 0; course < 5; ++course) {
            // Odd courses move their joints from columns 7 and 15 to 3 and 11, which gives the
            // bond. Joints lie 8 apart, so the pattern closes at 16 and tiles meet without a seam.
            // Courses 0 and 3 get the longer highlight.
            const int joint = x + (course % 2 ? 3 : 7), y = 2 + course * 5;
            a.fill(box(joint, y, 1, 4) | box(joint + 8, y, 1, 4), '1').put(joint + 1, y, course % 3 ? "aaa" : "aaaaa");
        }
    return a.put(0, 1, drips);
}

// Half of its panes have gone.
static const Shape sash = box(4, 5, 24, 20);
static Art view(Art a) {
    // The evening goes in first, then the vats against it, then the bars. The upright at column 20
    // stops after row 10 and a slanting line carries on from (20, 11), so that it looks snapped.
    evening(a, sash, 12);
    a.put(18, 17, "   vv/   vv  v/ vvvvvvvv/vvvvvvvvvv/vvvvvvvvvv/vvvvvvvvvv/vvvvvvvvvv/vvvvvvvvvv").put(20, 9, "  xx/ xx/ x//x");
    a.fill(box(11, 5, 1, 20) | box(20, 5, 1, 6) | box(4, 14, 12, 1) | line({{20, 11}, {23, 14}}), '0');
    return a.fill(poly({{4, 5}, {10, 5}, {4, 11}}) | poly({{28, 5}, {28, 12}, {24, 5}}), 'u');
}
static Art window() {
    Art a = wall_face(32);
    // Filling the grown pane with '0' leaves a dark line around the glass once view() has painted
    // inside the sash.
    a.part(box(1, 2, 30, 25), wood, 1, 1).fill(grow(sash), '0').part(box(0, 26, 32, 2), "EFI", 1, 1);
    return a.put(3, 26, "IIII/ IF/ I/ F").put(22, 26, "IIIII/  IF/  F");
}

// A candle as thick as a tree, made for some feast that never came.
static Art column() {
    Art a = pillar(38, "FHFFFFGFFGGFGGDD", brick, "GFH");
    a.part(
        rows(2, 9, "####################/### ####  ##### ####/###  ##    ###   ###/ ##  ##    ##     ##/ #         ##     #/           #"),
        "GFH", 1, 1);
    return a.fill(oval(7, 4, 10, 4, 2), 'G').put(11, 1, "  0/ 0/ 0/00").outline();
}

static Art vat() {
    Art a(30, 29);
    a.part(box(4, 22, 22, 6), brick, 1, 1).put(10, 24, "0000000000/0deihied00/0eihWihed0").part(oval(2, 4, 26, 20, 3), copper, 1, 3);
    // The wax and its overflow are joined into one shape before shading, so no edge shows where it
    // runs over the brass rim. It has to come after the rim to cover it.
    a.part(oval(1, 1, 28, 12, 2.2), old_brass, 1, 1)
        .part(oval(4, 3, 22, 8, 2.2) | rows(7, 10, "#####/ ###/ ###/ ##/ ##/  #"), wax, 1, 1, false);
    return a.put(17, 5, " FF/F  F").put(15, 17, "i  i  i").rim().outline();
}

static Art drying_rack() {
    Art a(46, 27);
    both(a, box(2, 2, 3, 23) | box(1, 23, 7, 3), wood, 1, 1).part(box(1, 3, 44, 3), "EFI", 1, 1);
    // Lengths follow k * 5 % 4, so the seven candles measure 9, 10, 11, 12, 9, 10 and 11 rows.
    // Candles 1 and 4 are red, 5 is green.
    for (int k = 0; k < 7; ++k)
        a.fill(box(8 + k * 5, 6, 1, 3), 'I').part(box(7 + k * 5, 9, 3, 9 + k * 5 % 4), k % 3 == 1 ? red : k == 5 ? green : wax, 1, 1);
    return a.rim().outline();
}

static Art candle_box() {
    Art a(22, 25);
    // Tops fall at rows 3, 6, 5 and 4. Even the highest candle reaches down to row 11, where the
    // box starts, so the box drawn afterwards hides all the lower ends.
    for (int k = 0; k < 4; ++k)
        a.part(box(4 + k * 4, 3 + k * 3 % 4, 3, 9), k == 2 ? red : old_wax, 1, 1).put(5 + k * 4, 2 + k * 3 % 4, "0");
    a.part(box(2, 11, 18, 13), "DEF", 1, 2).fill(box(4, 13, 14, 9) - box(5, 14, 12, 7), 'D');
    return a.put(9, 14, "  b/ bb/bbbb/bccb/ bb").rim().outline();
}

static Art honey_pot() {
    Art a(16, 19);
    a.ball(oval(1, 5, 14, 13, 2.4), "Dgh", 1, 1.6).part(box(4, 2, 8, 4), wax, 1, 1).fill(box(4, 5, 8, 1), 'b');
    return a.part(box(5, 10, 6, 4), wax, 0, 0, false).put(6, 11, "EEEE").rim().outline();
}

static Art lamp(int flicker) {
    Art a(24, 37);
    a.part(box(11, 14, 2, 19) | oval(6, 32, 12, 4) | oval(9, 24, 6, 3), old_brass, 1, 1)
        .part(ring(3, 7, 18, 14, 2) & box(0, 15, 24, 9), old_brass, 1, 1);
    // x / 8 gives 0, 1 and 2, so the middle flame is in the opposite phase to the outer two. The
    // flame is six rows high and starts six above the candle, which puts its wick right on top.
    for (auto [x, y] : {std::pair{2, 10}, {10, 7}, {18, 10}})
        a.part(box(x, y, 4, 7), wax, 1, 1).put(x, y - 6, (x / 8 + flicker) % 2 ? " f/ ff/effe/efie/ ed/ 0" : "  f/ ff/effe/eife/ de/ 0");
    return a.outline();
}

// The chandlers' mark: a comb of seven cells.
static Art seal() {
    Medallion m(96, {46, 43}, 'D');
    // At 0 the six turned copies fall on one another and make the middle cell; at 25 they make the
    // six around it. A flat side faces outwards, about 11.3 from the cell's centre, so neighbours
    // 25 apart keep a gap of some 2.5 pixels.
    for (double out : {0., 25.}) {
        const auto cell = [&](double r) {
            Points corners;
            for (int k = 0; k < 6; ++k) corners.push_back({out + std::cos((k + .5) * pi / 3) * r, std::sin((k + .5) * pi / 3) * r});
            return m.around(6, corners);
        };
        m.art.fill(cell(13) - cell(11), 'D');
    }
    return m.art;
}

static Art spill() {
    Art a(80, 46);
    const Shape pool =
        oval(4, 6, 44, 24, 2.1) | oval(26, 16, 46, 24, 2.1) | oval(12, 32, 10, 6, 2) | oval(60, 7, 8, 5, 2) | oval(73, 30, 5, 4, 2);
    // The shadow must come first, since the pool covers all of it but the lower right edge. Taking
    // a shifted copy away from the pool leaves the strip of light at the upper left.
    a.fill(slide(grow(pool), 1, 1), 'D').fill(pool, 'F').fill(pool - slide(pool, 1, 2), 'H');
    return a.fill((ring(12, 11, 26, 13) & box(0, 0, 26, 19)) | (ring(36, 22, 28, 13) & box(50, 28, 30, 19)), 'H');
}

static Art skep() {
    Art a(24, 30);
    a.part(box(4, 24, 3, 5) | box(17, 24, 3, 5) | box(2, 22, 20, 3), wood, 1, 1);
    // Coils are laid from the bottom up, five rows high at steps of four, so each one laps a row
    // over the coil below. The square root makes the half width grow 4, 7, 8.2, 9.2, 10: a dome,
    // not a cone.
    for (int coil = 4; coil >= 0; --coil) {
        const double half = 4 + 3 * std::sqrt(coil);
        a.part(oval(12 - half, 2 + coil * 4, half * 2, 5, 3), old_brass, 1, 1);
    }
    return a.fill(oval(9, 17, 6, 9, 2) & box(0, 0, 24, 22), '0').rim().outline();
}
static Art stubs(int flicker) {
    Art a(24, 20);
    a.part(oval(1, 14, 22, 5, 2.2), wax, 1, 1);
    // The height of 17 - y makes all three stubs end at row 16, inside the pool of wax, however
    // tall they are.
    for (auto [x, y, r] : {std::tuple{3, 11, red}, {9, 7, wax}, {16, 12, green}})
        a.part(box(x, y, 5, 17 - y), r, 1, 1).put(x + 1, y - 5, (x + flicker) % 2 ? " f/ff/efe/efe/ 0" : " f/ ff/efe/efe/ 0");
    return a.outline();
}
static Art fallen_bricks() {
    Art a(26, 16);
    for (auto [x, y] : {std::pair{1, 10}, {13, 10}, {7, 5}}) a.part(box(x, y, 11, 5), "adc", 1, 1);
    return a.part(line({{14, 2}, {23, 9}}, 2), wood, 1, 1).rim().outline();
}
static Art dipped_pairs() {
    Art a(16, 27);
    a.part(box(6, 1, 4, 3), old_brass, 1, 1).fill(line({{7, 4}, {3, 9}}) | line({{8, 4}, {12, 8}}) | box(7, 4, 1, 8), 'I');
    return a.part(box(2, 9, 3, 13), wax, 1, 1).part(box(11, 8, 3, 12), wax, 1, 1).part(box(6, 12, 3, 13), red, 1, 1).outline();
}

SPRITES {
    add("chandlery_floor", ground(0, 0), ground(5, 0), ground(0, 10), ground(0, 0, " DDD/D   DD/ DDD"),
        ground(0, 0, "////////  DDDDD/       DDD"), ground(11, 0, "GG/GGG////////   G"));
    add("chandlery_wall_top", wall_top({{0, 0, 16, 8}, {0, 8, 8, 8}, {8, 8, 8, 8}}, oval(9, 2, 5, 4)),
        wall_top({{0, 0, 8, 8}, {8, 0, 8, 8}, {0, 8, 16, 8}}, oval(2, 5, 11, 8)));
    add("chandlery_wall_face", wall_face(),
        wall_face(16, "  FIIIIIIFF/   IIF IIF/   IF  IIF/   IF   IF/   F    IF/        IF/        F//        F"));
    add_window("chandlery", window(), view);
    add("chandlery_column", column());
    add("chandlery_block", vat());
    add("chandlery_obstacle", drying_rack());
    add("chandlery_crate", candle_box());
    add("chandlery_pot", honey_pot());
    add("chandlery_lamp", lamp(0), lamp(1));
    add("chandlery_floor_seal", seal());
    add("chandlery_spill", spill());
    add("chandlery_skep", skep());
    add("chandlery_stubs", stubs(0), stubs(1));
    add("chandlery_bricks", fallen_bricks());
    add("chandlery_pairs", dipped_pairs());
}

}  // namespace art
