/*
 * Paints the museum's pictures pixel by pixel and registers them by name in the SPRITES block at
 * the end. Its helpers build an Art on a canvas of fixed or given size and paint from back to
 * front, so a later shape covers an earlier one and the order of calls is part of the drawing.
 * Where a name holds several pictures, a parameter such as edge, kept, kind, place or beat selects
 * the variant. Nothing is kept between calls; the helpers share only constant ramps, and a few
 * build on one another, as the aisle floor does on floor and track.
 */
#include "pack/art/home/leaves.h"

namespace art {

// The museum: velvet walls, frames and cases, its ways out, and the train.

static constexpr Ramp iron = "456", paper = "8CW";

// A tile 48 wide. The steps used across it (12, 4 and 16) all divide 48, so its pattern goes on
// unbroken where two tiles meet.
static Art wall() {
    Art a(48, 64);
    a.fill(box(0, 0, 48, 64), 'D');
    for (int x = 0; x < 48; x += 12) {
        a.fill(box(x, 8, 1, 44), '1');
        // Neighbouring columns are shifted by half a step: the one at x = 0 has its motifs at rows
        // 12, 24 and 36, the one at x = 12 at rows 18, 30 and 42.
        for (int y = 12 + x / 12 % 2 * 6; y < 48; y += 12) a.put(x + 5, y, " a/aaa/ a");
    }
    // Two pixels too long at either end, so that the ends of the moulding fall outside the tile
    // and show no edge at the seams. The skirting below does the same.
    a.part(box(-2, 2, 52, 5), stone, 1, 2).fill(box(0, 8, 48, 1), 'g');
    for (int x = 1; x < 48; x += 4) a.fill(box(x, 5, 2, 2), '3');
    a.fill(box(0, 52, 48, 12), '2').part(box(-2, 51, 52, 3), stone, 1, 1);
    // The second box starts one pixel further right and down, which leaves a dark line along the
    // top and left, and the panel looks sunken.
    for (int x = 2; x < 48; x += 16) a.fill(box(x, 56, 12, 5), '1').fill(box(x + 1, 57, 11, 4), '3');
    return a.fill(box(0, 0, 48, 2) | box(0, 63, 48, 1), '0');
}

// Octagons, with a small stone where four of them meet.
static Art floor_of(int w, int h) {
    // Width and height should be multiples of 24 if the tile is to repeat in that direction. The
    // aisle floor is 64 high, so its last row of slabs is cut.
    Art a(w, h);
    a.fill(box(0, 0, w, h), '2');
    for (int y = 0; y < h; y += 24)
        for (int x = 0; x < w; x += 24) {
            // An exponent of 1 makes the oval a diamond, and this one shares its centre with the
            // square. It reaches 19 from there, while the square's corners are 11.5 + 11.5 = 23
            // away, so 4 pixels are cut off along both sides of a corner.
            const Shape slab = box(x + 1, y + 1, 23, 23) & oval(x - 6.5, y - 6.5, 38, 38, 1);
            // The slab less its topmost pixels is painted again in a darker tone, so a light edge
            // one pixel high remains above, along the slanted corners too.
            a.fill(slab, '4').fill(slab & slide(slab, 0, 1), '3');
        }
    // Runs up to and including w and h. With w = 48 the stone at 48 shows columns 45 to 47, and
    // the next tile's stone at 0 shows the rest of it.
    for (int y = 0; y <= h; y += 24)
        for (int x = 0; x <= w; x += 24) a.fill(oval(x - 3, y - 3, 7, 7, 1), 'D');
    return a.centre();
}

// Paints on the given picture and returns that same one, so calls can be chained. It covers rows y
// + 2 to y + 14 over the full width; sleepers lie 8 apart, so a width that is a multiple of 8
// repeats without a break.
static Art& lay_track(Art& a, int y) {
    for (int x = 1; x < a.w; x += 8) a.fill(box(x, y + 2, 5, 13), '1').fill(box(x, y + 2, 4, 12), 'D');
    // Three fills on top of each other, each a row shorter, shade the rail: dark at the bottom,
    // then '5', and the light '6' on top.
    for (const int rail : {3, 10})
        a.fill(box(0, y + rail, a.w, 3), '1').fill(box(0, y + rail, a.w, 2), '5').fill(box(0, y + rail, a.w, 1), '6');
    return a;
}
static Art track() {
    Art a(16, 16);
    return lay_track(a, 0).centre();
}
static Art aisle_floor() {
    Art a = floor_of(48, 64);
    // The carpet takes rows 41 to 57. The track, laid at 20, ends at row 34, so the two don't
    // touch.
    a.fill(box(0, 41, 48, 17), '1').fill(box(0, 42, 48, 15), 'D').fill(box(0, 44, 48, 1) | box(0, 54, 48, 1), 'E');
    for (int x = 4; x < 48; x += 12) a.put(x, 48, " E/E E/ E");
    return lay_track(a, 20).fill(box(0, 62, 48, 2), '5').fill(box(0, 63, 48, 1), '0');
}

// Below the aisles: the vaults, where everything waits that has no frame yet.
static Art vault(int kept) {
    // Any kept other than 0 to 3 gives the armour. The things stand on row 73, just below the
    // light line at row 72 where the floor of the niche begins, so a new one should end there as
    // well.
    Art a(48, 104);
    a.fill(box(0, 0, 48, 104), '1');
    for (int y = 6; y < 96; y += 10)
        for (int x = (y / 10 % 2) * 8 - 8; x < 48; x += 16) a.fill(box(x, y, 15, 9), '2').fill(box(x, y, 15, 1), '3');
    const Shape way = oval(8, 20, 32, 40, 2.1) | box(8, 38, 32, 40);
    // Growing the opening three times and taking the opening away leaves an arch three pixels
    // thick that follows its curve.
    a.part(grow(grow(grow(way))) - way, deep, 1, 1, false)
        .fill(way, '0')
        .fill(way & box(0, 72, 48, 8), '1')
        .fill(way & box(0, 72, 48, 1), '2');
    const Ramp cloth = "345", dusk = "1DE";
    if (kept == 0) {  // crates
        // The small crate ends at 45 + 13 = 58, exactly where the large one below it begins.
        a.part(box(13, 58, 17, 15), dusk, 1, 2).part(box(17, 45, 13, 13), dusk, 1, 2).part(box(31, 64, 8, 9), dusk, 1, 1);
        a.fill(box(13, 65, 17, 1) | box(17, 51, 13, 1), '1').put(20, 60, "g g/ g/g g");
    } else if (kept == 1) {  // somebody below a sheet
        a.part(oval(17, 32, 14, 16, 2.2) | poly({{18, 42}, {30, 42}, {35, 54}, {36, 73}, {12, 73}, {13, 54}}), cloth, 2, 3);
        a.fill(box(17, 57, 1, 16) | box(23, 52, 1, 21) | box(30, 56, 1, 17), '3').put(20, 39, "22  22/22  22");
    } else if (kept == 2) {  // pictures that lean on each other
        a.part(poly({{11, 73}, {16, 46}, {30, 48}, {26, 73}}), dusk, 1, 1).fill(poly({{14, 70}, {18, 49}, {27, 51}, {24, 70}}), 's');
        a.part(poly({{20, 73}, {24, 53}, {38, 55}, {35, 73}}), dusk, 1, 1).fill(poly({{23, 71}, {26, 56}, {35, 58}, {33, 71}}), 'a');
        a.put(27, 62, " d/ded/ d");
    } else if (kept == 3) {  // a lamp that somebody forgot
        // The glow is cut to the opening; its larger oval would otherwise spill below the floor at
        // row 78 and onto the wall.
        a.fill(way & oval(8, 42, 32, 40, 2), '1').fill(way & oval(13, 49, 22, 28, 2), 'D').part(box(17, 67, 14, 6), dusk, 1, 1);
        a.part(oval(21, 46, 6, 6, 2) - oval(22, 47, 4, 4, 2), gold, 0, 0).part(box(20, 54, 9, 12), gold, 1, 1);
        a.part(poly({{23, 50}, {26, 50}, {31, 54}, {18, 54}}) | box(18, 65, 13, 2), gold, 1, 1)
            .fill(box(22, 56, 5, 8), 'i')
            .put(23, 58, "WWW/WWW/WWW/WWW/ W");
    } else {  // armour, with its halberd
        a.part(box(35, 24, 1, 49), dusk, 0, 0).part(poly({{34, 28}, {30, 26}, {29, 34}, {34, 36}}), "35A", 1, 1);
        a.part(box(20, 60, 4, 13) | box(26, 60, 4, 13), "35A", 1, 1).part(poly({{17, 44}, {33, 44}, {30, 62}, {20, 62}}), "35A", 2, 2);
        a.part(oval(13, 43, 7, 9, 3) | box(14, 49, 4, 10), "35A", 1, 1).part(oval(30, 43, 7, 9, 3) | box(32, 49, 4, 8), "35A", 1, 1);
        a.part(oval(19, 31, 12, 13, 2.4), "35A", 1, 2)
            .fill(box(22, 36, 9, 2), '0')
            .part(poly({{24, 32}, {20, 27}, {14, 30}, {20, 33}}), "1ab", 1, 1);
    }
    a.part(box(-2, 0, 52, 5), stone, 1, 2).fill(box(0, 5, 48, 1), '0').fill(box(0, 96, 48, 8), '1').fill(box(0, 100, 48, 4), '0');
    // The pivot is the middle of the top edge, so the vault hangs down from the place where it is
    // put.
    return a.mark("pivot", 24, 0);
}

// 0: plain wood. 1: gold, for a won run. 2: the hard mode's red, with horns.
static Art frame(int size, int edge) {
    const Ramp r = edge == 0 ? Ramp("DEF") : edge == 1 ? gold : red;
    Art a(size + 6, size + 6);
    // With size 34 the moulding covers columns 3 to 36. The corner pieces, 7 wide, start at 1 and
    // at far - 4 = 32, so they stick out by two pixels on either side.
    const int far = size + 2;
    // A moulding three pixels thick. The hole stays unpainted, so that whatever lies behind the
    // frame is seen through it: 28 by 28 for size 34.
    a.part(box(3, 5, size, size) - box(6, 8, size - 6, size - 6), r, 1, 1, false);
    if (edge == 2)
        for (const Shape& horn : {poly({{1, 0}, {9, 6}, {3, 11}}), mirror(poly({{1, 0}, {9, 6}, {3, 11}}), a.w)})
            a.part(horn, bone, 1, 1, false);
    if (edge > 0)
        for (const int x : {1, far - 4})
            for (const int y : {3, far - 4}) a.part(oval(x, y, 7, 7, 1.4), gold, 1, 1, false).put(x + 3, y + 3, edge == 1 ? "n" : "b");
    // Comes after the corners and lies over the lower rail, as the plate belongs in front.
    a.part(box(a.w / 2 - 5, size + 1, 10, 4), edge == 1 ? paper : gold, 1, 1, false).fill(box(a.w / 2 - 3, size + 3, 6, 1), 'g');
    return a.outline().mark("pivot", a.w / 2, size + 5);
}

// Pale, so that a silhouette reads against it, and dim enough for steel.
static Art cloth(int size) {
    Art a(size, size);
    // Each layer sits further to the lower right: the '4' border is 4 wide at the left and 5 at
    // the top, but 2 at the right and bottom, like the shadow of the frame. Sizes go with those of
    // frame().
    return a.fill(box(1, 1, size - 2, size - 2), '4')
        .fill(box(5, 6, size - 8, size - 9), '5')
        .fill(oval(6, 7, size - 11, size - 12, 2), '6');
}

static Art lamp() {
    Art a(16, 8);
    // Only the upper five rows of the oval are kept as the shade, and the light shines in the row
    // right below.
    return a.part(oval(1, 1, 14, 8, 2.6) & box(0, 0, 16, 5), gold, 1, 1).fill(box(3, 5, 10, 1), 'W').outline();
}

static Art rays() {
    Art a(72, 72);
    for (int k = 0; k < 16; ++k) {
        // Sixteen rays, 22.5 degrees apart. Even ones are brighter and reach 36, the edge of the
        // canvas; odd ones end at 30.
        const double turn = k * std::numbers::pi / 8, far = k % 2 ? 30 : 36;
        a.fill(leaf(36, 36, 36 + std::cos(turn) * far, 36 + std::sin(turn) * far, 7), k % 2 ? 'h' : 'i');
    }
    return a.centre();
}

static Art glass_case(int edge) {
    const Ramp r = edge == 0 ? iron : edge == 1 ? gold : red;
    Art a(36, 46);
    a.part(box(4, 32, 28, 11), "DEF", 1, 2).part(box(2, 42, 32, 3) | box(1, 30, 34, 3), edge ? r : pale, 1, 1);
    // The hole from (4, 9), 28 by 21, is the pane. It stays empty, so that the back and the
    // exhibit can show through.
    a.part(box(2, 7, 32, 23) - box(4, 9, 28, 21), r, 1, 1, false)
        .part(poly({{7, 3}, {29, 3}, {35, 8}, {1, 8}}), edge ? r : pale, 1, 1, false);
    if (edge == 1) a.part(oval(14, 0, 8, 7, 1.3), cyan, 1, 1);
    if (edge == 2) a.part(poly({{3, 0}, {10, 4}, {5, 7}}) | poly({{33, 0}, {26, 4}, {31, 7}}), bone, 1, 1);
    // An outline by hand: the ring around what is drawn so far, without the pane, whose inner edge
    // would get a dark line otherwise. The glints on the glass come afterwards.
    a.fill(grow(a.drawn()) - a.drawn() - box(4, 9, 28, 21), '0');
    return a.put(5, 10, "  8/ 8/8").put(28, 25, "  7/ 7/7");
}
// Twice as high as the middle of the glass.
static Art case_back() {
    Art a(36, 52);
    // Set on the same bottom line as the case, six rows lower in its own picture, this covers the
    // pane with a pixel to spare on every side: rows 14 to 36 against 15 to 35.
    return a.fill(box(3, 14, 30, 23), '4').fill(box(5, 17, 27, 20), '5').fill(oval(6, 17, 24, 18, 2), '6');
}

// What hangs in a frame until a run is won: the sheet, with its lines still empty.
static Art blank_certificate() {
    Art a = cloth(34);
    a.fill(grow(box(7, 5, 20, 21)), '0').part(box(7, 5, 20, 21), paper, 1, 1, false);
    return a.fill(box(12, 8, 10, 2) | box(10, 12, 14, 1) | box(10, 14, 14, 1) | box(10, 16, 9, 1), '8');
}
// Its seal, with a ring of paper shining through: so a black one is still a seal, and waits for its colour.
static Art certificate(const Ramp& seal, bool boss_rush = false) {
    Art a(22, 25);
    if (boss_rush) a.put(7, 4, " 111111/11111111/1  11  1/1  11  1/11111111/ 11  11/ 1 11 1");
    // The ribbons come before the seal, which hides their upper ends.
    a.fill(box(11, 18, 2, 4) | box(16, 18, 2, 4) | box(10, 21, 1, 2) | box(18, 21, 1, 2), 'h');
    a.ball(oval(10, 11, 9, 9, 2), seal, 1, 1, false);
    // A hole of 5 with a core of 3 in it leaves a ring one pixel wide.
    return a.fill(oval(12, 13, 5, 5, 2), '.').fill(oval(13, 14, 3, 3, 2), seal.mid);
}

// The last word, at rest. Its seams stay open, so that it is a glove as a silhouette, too.
static Art glove() {
    Art a(25, 20);
    // The fist loses the thumb grown by three pixels, not the thumb itself, so a gap of three
    // stays between them. The cuff, ending at column 4, keeps the same distance from the fist at
    // 8.
    const Shape thumb = oval(8, 2, 9, 5, 2.3), fist = oval(8, 2, 16, 17, 3) - grow(grow(grow(thumb)));
    a.part(fist, red, 1, 3, false).part(thumb, red, 1, 1, false).part(box(1, 7, 4, 9), bone, 1, 1, false);
    return a.put(15, 12, "ccc/c").outline().centre();
}

static Art bare_hand() {
    Art a(24, 28);
    // Fingertips at rows 4, 2, 2 and 4: the middle two are longest. The palm comes next and covers
    // their roots.
    for (int k = 0; k < 4; ++k) a.part(oval(5 + k * 4, 1 + std::abs(2 * k - 3), 4, 16, 3), skin, 1, 1);
    a.part(oval(5, 11, 16, 12, 3) | poly({{1, 11}, {4, 10}, {9, 17}, {6, 21}}), skin, 1, 2, false).put(10, 15, "G/ GG   G/   GGG");
    return a.part(box(7, 22, 12, 5), blue, 1, 1).outline();
}

// Posts with a rope between them, across an aisle, and a buffer for the train.
static Art barricade() {
    Art a(22, 84);
    // From top to bottom, as each lower post has to cover the end of the rope above it: the first
    // rope runs to row 52, and the second post starts at 45. The last post has no rope.
    for (const int y : {1, 45, 65}) {
        if (y < 65) a.part(box(10, y + 6, 3, y == 1 ? 46 : 22), red, 1, 1);
        a.part(box(10, y + 4, 3, 12) | box(7, y + 15, 9, 3), gold, 1, 1).ball(oval(8, y, 7, 7, 2), gold, 1, 1);
    }
    a.part(box(7, 28, 9, 24), paper, 1, 2);
    // Slanted stripes, 4 high in steps of 8, which fill the 24 rows of the plate exactly three
    // times.
    for (int y = 28; y < 52; y += 8) a.fill(poly({{7, y + 4}, {16, y}, {16, y + 4}, {7, y + 8}}) & box(7, 28, 9, 24), 'b');
    for (const int y : {33, 43}) a.part(box(2, y, 5, 5) | box(16, y, 4, 5), steel, 1, 1);
    return a.rim().outline();
}

static Art rope() {
    Art a(48, 22);
    // An oval less the same oval three pixels higher leaves a sagging crescent. Its cut ends
    // disappear behind the posts, which are painted next.
    a.part((oval(3, -6, 42, 22, 2) - oval(3, -9, 42, 22, 2)) & box(0, 5, 48, 22), red, 1, 1);
    for (const int x : {1, 40}) a.part(box(x + 2, 6, 3, 13) | box(x, 18, 7, 3), gold, 1, 1).ball(oval(x, 1, 7, 7, 2), gold, 1, 1);
    return a.outline();
}

// Points to the right, at an aisle.
static Art sign(const Ramp& r, const std::string& emblem) {
    Art a(28, 38);
    a.part(box(11, 18, 3, 17) | box(8, 34, 9, 3), gold, 1, 1);
    // The emblem is put at (6, 6), so it has to stay small enough for the flat face, which is 14
    // rows high and narrows to a point at the right.
    a.part(poly({{1, 2}, {20, 2}, {27, 11}, {20, 20}, {1, 20}}), gold, 1, 1).flat(poly({{3, 4}, {19, 4}, {24, 11}, {19, 18}, {3, 18}}), r);
    return a.put(6, 6, emblem).rim().outline();
}

static Art board(int kind) {
    Art a(38, 42);
    a.part(box(5, 26, 3, 15) | box(30, 26, 3, 15), wood, 1, 1)
        .part(box(1, 5, 36, 26) | oval(11, 1, 16, 10, 2), kind == 2 ? gold : wood, 1, 1);
    a.fill(box(4, 8, 30, 20), kind == 0 ? 'j' : kind == 1 ? '1' : 'a');
    if (kind == 0) {
        a.put(6, 10, "     CC/    CCB/h  CCB/ hCCB/ EhB/E  h").put(6, 20, "BBBBBBB/EhBAAAA/EE h/EE");
        // Lines of uneven length, like writing: y = 11, 15, 19 and 23 give widths of 8, 16, 12 and
        // 8.
        for (int y = 11; y < 27; y += 4) a.fill(box(16, y, 16 - y % 3 * 4, 1), '8');
    } else if (kind == 1) {
        // The bar heights are octal escapes, so the second is 8, not 10. That bar starts at row 25
        // - 8 = 17; all of them end at row 24, right on the base line.
        for (int k = 0; k < 5; ++k) a.fill(box(7 + k * 5, 25 - "\5\10\6\13\16"[k], 4, "\5\10\6\13\16"[k]), "nkhwb"[k]);
        a.fill(box(6, 25, 27, 1), '8');
    } else {
        a.part((oval(13, 3, 12, 17, 2.4) & box(0, 11, 38, 9)) | box(18, 19, 2, 4) | box(15, 23, 8, 2), gold, 1, 1);
        a.put(10, 12, "hhh/h/ hh").put(25, 12, "hhh/  h/hh").put(5, 20, " i/iWi/ i").put(29, 20, " i/iWi/ i");
    }
    return a.rim().outline();
}

// One great ledger, with as many marks as its place in the row.
static Art shelf(int place) {
    // One cover for each place and one for each of the five small books. The marks below are laid
    // out for places 0 to 2.
    const Ramp covers[] = {red, blue, green, violet, gold};
    Art a(30, 52);
    a.part(box(2, 4, 26, 47), wood, 1, 2).part(box(1, 1, 28, 4), wood, 1, 1).fill(box(5, 7, 20, 11) | box(5, 21, 20, 18), '1');
    for (int k = 0; k < 5; ++k)
        a.part(box(5 + k * 4, 8 + (k + place) % 3, 4, 10 - (k + place) % 3), covers[(k * 2 + place) % 5], 1, 1, false);
    a.part(box(7, 23, 16, 16), covers[place], 1, 1).fill(box(9, 23, 1, 16), 'h').fill(box(12, 26, 9, 8), 'I');
    // Keeps the marks centred on column 16, the middle of the label: 16 for one, 14 and 18 for
    // two. Three would not fit 4 apart, so the last term narrows them to 13, 16 and 19.
    for (int k = 0; k <= place; ++k) a.fill(box(16 - place * 2 + k * 4 - (place == 2) * (k - 1), 27, 1, 6), 'D');
    return a.part(box(5, 42, 20, 6), "1DE", 0, 1).put(14, 44, "hh").rim().outline();
}

static Art gate(int beat) {
    Art a(52, 60);
    const Shape way = oval(11, 11, 30, 40, 2.1) | box(11, 31, 30, 24);
    a.part((oval(3, 3, 46, 54, 2.1) & box(0, 0, 52, 31)) | box(3, 30, 46, 26), pale, 1, 2).fill(grow(way), '0').fill(way, 'm');
    a.fill(way & oval(14, 16, 24, 70, 2.2), 'n').fill(way & oval(20, 27, 12, 56, 2.2), 'o');
    // The arrows are 12 apart and climb 3 a beat. After four beats each has reached the place of
    // the next one, so the loop has no jump.
    for (int k = 0; k < 3; ++k) a.put(21, 44 - k * 12 - beat * 3, "    WW/   WWWW/ WWW  WWW/WW      WW");
    for (const int y : {24, 35, 45}) a.fill(box(4, y, 6, 1) | box(42, y, 6, 1), '6');
    return a.part(poly({{21, 1}, {31, 1}, {29, 12}, {23, 12}}), gold, 1, 1).part(box(1, 54, 50, 5), pale, 1, 1).outline();
}

static Art lift() {
    Art a(42, 62);
    a.part(oval(11, 1, 20, 20, 2), gold, 1, 1).fill(oval(14, 4, 14, 14, 2), 'I').put(20, 5, "    b/   b/  b/ b/00");
    a.part(box(2, 11, 38, 48), gold, 1, 2).fill(box(6, 16, 30, 43), '1').fill(oval(9, 17, 24, 60, 2.4) & box(6, 16, 30, 43), 'D');
    a.put(18, 16, " hhhh/hiWWih/ iiii");
    for (int y = 22; y < 58; ++y)
        for (int x = 6; x < 36; ++x)
            if ((x + y) % 8 == 0 || (x - y + 63) % 8 == 0) a.put(x, y, x < 21 ? "h" : "g");
    return a.fill(box(20, 22, 2, 37), 'h').part(box(1, 58, 40, 3), stone, 1, 1).outline();
}

// A door without a wall: the dungeon shines through its cracks.
static Art way_out() {
    Art a(42, 52);
    // The door is cut from the opening itself and so follows its arch. It is 19 of 26 columns
    // wide; the light shows in the rest.
    const Shape way = oval(8, 8, 26, 28, 2.1) | box(8, 22, 26, 26), door = way & box(8, 0, 19, 52);
    a.part(oval(2, 2, 38, 40, 2.1) | box(2, 22, 38, 27), stone, 1, 2)
        .fill(grow(way), '0')
        .fill(way, 't')
        .fill(way & box(27, 0, 3, 52), 'u');
    a.part(door, wood, 1, 2)
        .fill(door & (box(13, 0, 1, 52) | box(19, 0, 1, 52)), 'D')
        .part(box(8, 19, 13, 3) | box(8, 39, 13, 3), iron, 1, 1);
    a.part(oval(21, 28, 5, 6, 2), gold, 1, 1).put(30, 20, "W").put(31, 35, " x/xWx/ x").put(17, 2, " IIIIII/I00II00I/IIIIIIII/ I II I");
    return a.part(box(1, 47, 40, 4), stone, 1, 1).rim().outline();
}

// The pride of the collection: the bones of a moth as large as a cart.
static Art moth() {
    Art a(84, 72);
    // Only left halves are drawn here. The 84 has to match the canvas width, or the two sides
    // won't meet around the body.
    const auto both = [](const Shape& half) { return half | mirror(half, 84); };
    const Shape fore = leaf(40, 27, 2, 5, 24), hind = leaf(40, 31, 13, 49, 17);
    a.part(box(41, 40, 2, 18), steel, 1, 1).part(both(hind), "stu", 1, 2).part(both(fore), "678", 1, 2);
    for (const auto& [x, y] : {std::pair{4, 6}, {17, 4}, {9, 19}, {16, 46}}) a.fill(both(leaf(39, 28, x, y, 1.8)), 'I');
    a.fill(both(oval(13, 9, 11, 11, 2)), 's').fill(both(oval(15, 11, 7, 7, 2)), 'h').fill(both(oval(17, 13, 3, 3, 2)), '0');
    a.part(both(leaf(40, 16, 32, 2, 4)), gold, 1, 1).part(oval(37, 22, 10, 25, 2), bone, 1, 1);
    // Ribs of three pixels on both sides, with columns 41 and 42 left free as the spine.
    for (int y = 28; y < 44; y += 3) a.fill(box(38, y, 3, 1) | box(43, y, 3, 1), 'D');
    a.part(oval(36, 13, 12, 11, 2.4), bone, 1, 1).put(38, 17, "000  000/000  000/ 0    0");
    a.part(box(24, 58, 36, 11), stone, 1, 2).part(box(21, 55, 42, 4) | box(21, 68, 42, 3), pale, 1, 1).part(box(35, 61, 14, 5), gold, 1, 1);
    return a.rim().outline();
}

static Art bench() {
    Art a(42, 17);
    // Legs and rail first, so that the seat lies over them. Its high exponent makes the oval
    // almost a box with rounded corners.
    a.part(box(4, 9, 3, 7) | box(35, 9, 3, 7) | box(2, 8, 38, 3), gold, 1, 1).part(oval(1, 1, 40, 9, 5), red, 1, 2);
    return a.put(9, 4, "a       a       a       a").rim().outline();
}

// Its rider stands in the open cab, above the pivot. beat: 0 to 3, a quarter turn of the wheels each.
static Art train(int beat, bool runs) {
    Art a(62, 52);
    // While running, boiler, cab and chimney rise by a pixel on odd beats; wheels, rod and
    // undercarriage don't, so the engine rocks on its wheels.
    const int up = runs ? beat % 2 : 0;
    a.part(box(44, 17 - up, 6, 12) | poly({{41, 13 - up}, {53, 13 - up}, {50, 19 - up}, {44, 19 - up}}), iron, 1, 2)
        .fill(box(41, 13 - up, 12, 2), 'h');
    a.part(oval(31, 21 - up, 8, 12, 2.2), gold, 1, 1).part(oval(22, 26 - up, 34, 16, 4), green, 2, 3);
    for (const int x : {29, 41}) a.part(box(x, 26 - up, 2, 16), gold, 1, 0, false);
    a.part(box(52, 28 - up, 4, 12), iron, 1, 1).ball(oval(54, 27 - up, 7, 7, 2), "hiW", 1, 1);
    a.part(box(4, 31 - up, 22, 12) | box(2, 24 - up, 5, 19), red, 1, 2).part(box(6, 30 - up, 21, 2) | box(1, 23 - up, 7, 2), gold, 1, 1);
    a.put(12, 34 - up, " iii/iiiii").part(box(2, 41, 54, 3), iron, 1, 1).part(poly({{53, 41}, {56, 41}, {61, 50}, {53, 50}}), red, 1, 1);
    // A circle in four steps: right, down, left, up. With y pointing down this is clockwise, as
    // wheels turn when the train goes right. Beat must stay within 0 to 3, as it is the index
    // here.
    const int crank_x[] = {2, 0, -2, 0}, crank_y[] = {0, 2, 0, -2}, turn = runs ? beat : 0;
    for (const int x : {7, 24, 39})
        a.fill(oval(x - 1, 38, 14, 14, 2), '0').part(oval(x, 39, 12, 12, 2), red, 1, 1).fill(oval(x + 3, 42, 6, 6, 2), 'h');
    a.part(box(12 + crank_x[turn], 44 + crank_y[turn], 34, 2), steel, 1, 0).rim().outline();
    const int drift = runs ? 3 : 0;
    // Smoke comes after the outline, so it has none. The puff grows and rises with the beat, and
    // drifts back only while running: from x = 44 at beat 0 to 35 at beat 3.
    a.ball(oval(44 - beat * drift, 7 - beat * 2, 6 + beat, 5 + beat, 2), paper, 1, 1, false);
    // Shrinks by two in width each beat and is 2 wide at beat 3; another beat would leave nothing
    // to draw.
    if (runs) a.ball(oval(32 - beat * 2, 1 + beat / 2, 8 - beat * 2, 7 - beat, 2), pale, 1, 1, false);
    return a.mark("pivot", 16, 51);
}

// Pictures of one name stand in the order of their parameter, so the lamp, vault(3), is the fourth
// vault. Keep that order when adding one.
SPRITES {
    add("museum_wall", wall());
    add("museum_floor", floor_of(48, 48));
    add("museum_track", track());
    add("museum_aisle_floor", aisle_floor());
    add("museum_vault", vault(0), vault(1), vault(2), vault(3), vault(4));
    add("museum_frame", frame(34, 0), frame(34, 1), frame(34, 2));
    add("museum_frame_large", frame(44, 0), frame(44, 1), frame(44, 2));
    add("museum_cloth", cloth(34));
    add("museum_cloth_large", cloth(44));
    add("museum_lamp", lamp());
    add("museum_rays", rays());
    add("museum_case", glass_case(0), glass_case(1), glass_case(2));
    add("museum_case_back", case_back());
    add("museum_sheet", blank_certificate());
    add("museum_certificate", certificate(green), certificate(blue), certificate(violet), certificate(red), certificate(dark),
        certificate(ember), certificate(red, true));
    add("museum_bare_hand", bare_hand());
    add("museum_glove", glove());
    add("museum_barricade", barricade());
    add("museum_rope", rope());
    add("museum_sign", sign("ppp", "        CC/       CCB/      CCB/     CCB/ h  CCB/  hCCB/  hhB/ EE h/EE"),
        sign("aaa", "  IIIIII/ IIIIIIII/IIIIIIIIII/I000II000I/I000II000I/IIIIIIIIII/ IIII0III/  IIIIII/  I II I"),
        sign("sss", "    bbb/   CCCC/ CCBBBBBB/ CBBBBBBA/ C000000A/ C0o00o0A/ CBB00BBA/ BBB00BAA/  AA  AA"),
        sign("DDD", "    ii/    ii/   iiii/iiiiWWiiii/ iiiWWiii/  iiiiii/  iiiiih/ iih  hhh/ h      h"),
        sign("jjj", "       lll/lll   llll/llll lllk/ lllklkk/  kkll/    l/    k/  EEEEE/ EEEEEEE"));
    add("museum_board", board(0), board(1), board(2));
    add("museum_shelf", shelf(0), shelf(1), shelf(2));
    add("museum_gate", gate(0), gate(1), gate(2), gate(3));
    add("museum_lift", lift());
    add("museum_way_out", way_out());
    add("museum_moth", moth());
    add("museum_bench", bench());
    add("museum_train_idle", train(0, false), train(1, false), train(2, false), train(3, false));
    add("museum_train_run", train(0, true), train(1, true), train(2, true), train(3, true));
    add("museum_train_dead", train(0, false));
}

}  // namespace art
