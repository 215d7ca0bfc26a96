// The sandbox: its floor, its own things and tools, the editor's icons, and the five pictures of its help.
#include "pack/art/kit/parts.h"

namespace art {

// Draws the sandbox's floor tiles, things, tools, icons, signs and help pictures, and adds them by
// name at the end. Small pieces are drawn once and reused: stamp copies a finished picture into
// another, which is how icons land on signposts and tools in the help. For that reason icons and
// signs are returned without an outline, and whoever uses them adds it at the right moment. Tools
// come with their outline and with a pivot mark on the part to hold. The order of pictures within
// one add is their order as frames.
static const Ramp white = "8WW", paper = "HII";

// --- Pieces that things, icons and the help share ---

// A cube with a lit top, s pixels wide.
static Art& cube(Art& a, int x, int y, int s, Ramp r) {
    // The height is s plus a third, rounded down. With s = 10 the cube is 13 rows tall, the top
    // five of them lit and the last one dark.
    return a.flat(box(x, y, s, s + s / 3), r)
        .fill(box(x, y, s, s / 2), r.hi)
        .fill(box(x + s - 1, y + s / 2, 1, s - s / 6), r.lo)
        .fill(box(x, y + s + s / 3 - 1, s, 1), r.lo);
}
// Eleven rows high: five of shaft, then six of head. The head runs from half a pixel left of x to
// 10.5 so that it centres on x + 5, as the shaft does.
static Shape arrow_down(int x, int y) { return box(x + 3, y, 4, 5) | poly({{x - .5, y + 5}, {x + 10.5, y + 5}, {x + 5, y + 11}}); }
// The same arrow turned over: the head takes the first six rows and the shaft the last five.
static Shape arrow_up(int x, int y) { return box(x + 3, y + 6, 4, 5) | poly({{x - .5, y + 6}, {x + 10.5, y + 6}, {x + 5, y}}); }
static Shape slant(double x, double y, double length, double thick) {  // from its lower left end
    // A bar at 45 degrees that fills a square of side length, with x, y as its lower left corner.
    // slant(1, 19, 12, 2) has its corners at 1, 17, then 11, 7, then 13, 9, then 3, 19.
    return poly({{x, y - thick}, {x + length - thick, y - length}, {x + length, y - length + thick}, {x + thick, y}});
}
static Art& stamp(Art& a, const Art& piece, int x, int y) {
    // The letter '.' marks an empty pixel and is skipped, so what lies beneath shows through. x
    // and y are the piece's upper left corner and may be negative where its edge is empty, as with
    // the flag in the help. Marks such as the pivot are not carried over.
    for (int v = 0; v < piece.h; ++v)
        for (int u = 0; u < piece.w; ++u)
            if (piece.at(u, v) != '.') a.put(x + u, y + v, std::string(1, piece.at(u, v)));
    return a;
}

// --- The ground ---

static Art ruled(bool across, bool upright) {
    // Lines run along the bottom row and the left column alone, so neighbouring tiles share one
    // line and do not double it.
    Art a(16, 16);
    a.fill(box(0, 0, 16, 16), '2').fill(box(0, 15, 16, 1) | box(0, 0, 1, 16), '1').put(8, 7, "3");
    if (across) a.fill(box(0, 15, 16, 1), '6');
    if (upright) a.fill(box(0, 0, 1, 16), '6');
    // Where both strong lines are drawn, their corner is lit last, over the two.
    if (across && upright) a.fill(box(0, 13, 1, 3) | box(0, 15, 3, 1), '8');
    return a;
}

static Art edge() {
    // The bands run the full width, so pieces laid side by side join up.
    Art a(16, 16);
    a.fill(box(0, 0, 16, 16), 'E').fill(box(0, 1, 16, 2) | box(0, 9, 16, 1), 'F').fill(box(0, 7, 16, 1) | box(0, 13, 16, 2), 'D');
    return a.fill(box(0, 0, 16, 1) | box(0, 15, 16, 1), '0').put(3, 4, "I/D").put(11, 10, "I/D").centre();
}

// --- Things. What takes a colour is pale. ---

static Art block() {
    // The upper 16 rows are the top face and the lower 8 the front.
    Art a(16, 24);
    a.fill(box(0, 0, 16, 24), '7').fill(box(0, 0, 16, 16), 'C').fill(box(0, 0, 16, 1) | box(0, 0, 1, 16), 'W');
    // The shade is an oval one row lower and one column wider with the knob taken out, which
    // leaves a sliver to the right and below.
    a.fill(box(15, 1, 1, 15) | box(1, 15, 15, 1), '8')
        .part(oval(4, 4, 8, 8, 2), white, 1, 1, false)
        .fill(oval(4, 5, 9, 8, 2) - oval(4, 4, 8, 8, 2), 'B');
    return a.fill(box(0, 16, 1, 7), '8').fill(box(15, 16, 1, 8), '6').fill(box(0, 23, 16, 1), '5');
}

static Art mat() {
    Art a(16, 16);
    // The test lets through even rows with a dot in every fourth column, shifted by two from one
    // such row to the next: row 2 has 2, 6, 10 and 14, row 4 has 4, 8 and 12.
    const Shape weave{[](int x, int y) { return (x + y) % 4 == 0 && y % 2 == 0; }};
    return a.fill(box(0, 0, 16, 16), '8').fill(weave & box(1, 1, 14, 14), 'C').fill(box(0, 15, 16, 1) | box(15, 0, 1, 16), 'B');
}

// Sandbags.
static Art low_wall() {
    Art a(18, 19);
    // Later bags cover earlier ones, so the heap is laid from the ground up, and the single bags
    // at 5 sit over the seam between the pairs.
    for (auto [x, y] : {std::pair{1, 11}, {9, 11}, {1, 6}, {9, 6}, {5, 8}, {1, 1}, {9, 1}, {5, 3}})
        a.part(oval(x, y, 8, 7, 3), "EFH", 1, 2);
    return a.put(8, 5, "E/ E").rim().outline();
}

static Art magnet() {
    Art a(18, 22);
    // Both shapes that are taken out lie in the upper part, so the horseshoe opens upwards.
    const Shape shoe = (oval(1, 2, 16, 15, 2.4) | box(1, 1, 16, 8)) - (oval(6, 4, 6, 8, 2) | box(6, 0, 6, 8));
    a.part(box(4, 17, 10, 4) | box(7, 15, 4, 3), stone, 1, 1).part(shoe, violet, 1, 2).part(shoe & box(0, 0, 18, 5), steel, 1, 1, false);
    // The spark comes after rim and outline, so it gets neither.
    return a.rim().outline().put(8, 2, "u/ W/u");
}

static Art fan() {
    Art a(18, 24);
    a.part(box(8, 12, 2, 8), wood, 1, 0).part(box(4, 19, 10, 4), stone, 1, 1);
    // One blade turned by a quarter three times about 9, 9: the tip at 9, 1 goes on to 17, 9, then
    // 9, 17, then 1, 9.
    a.part(poly({{9, 9}, {9, 1}, {14, 4}}), cyan, 1, 1).part(poly({{9, 9}, {17, 9}, {14, 14}}), white, 1, 1);
    a.part(poly({{9, 9}, {9, 17}, {4, 14}}), cyan, 1, 1).part(poly({{9, 9}, {1, 9}, {4, 4}}), white, 1, 1);
    return a.put(8, 8, "ih/hg").outline();
}

// How far a field reaches: a firm rim around a veil.
static Art reach(bool round) {
    Art a(128, 128);
    // The area shrunk by inset on all four sides. Filling it at 0 and again at 2 leaves a rim two
    // pixels wide.
    const auto area = [&](int inset) {
        return round ? oval(inset, inset, 128 - 2 * inset, 128 - 2 * inset, 2) : box(inset, inset, 128 - 2 * inset, 128 - 2 * inset);
    };
    a.fill(area(0), 'W').fill(area(2), '6');
    if (round)
        for (int inset : {22, 42}) a.fill(area(inset) - area(inset + 1), '8');
    return a.centre();
}

static Art gust() {
    Art a(64, 20);
    for (int x : {2, 12, 42, 52}) a.fill(poly({{x, 2}, {x + 4, 2}, {x + 10, 10}, {x + 4, 18}, {x, 18}, {x + 6, 10}}), 'W');
    return a.centre();
}

static Art flag(int frame) {
    Art a(30, 30);
    // The cloth keeps its two corners at the pole. Its middle moves against its tip, by 1.5 one
    // way in frame 1 and the other way in frame 3.
    const double wave = frame == 1 ? 1.5 : frame == 3 ? -1.5 : 0;
    a.part(box(14, 3, 2, 26), bone, 1, 0).ball(oval(13, 1, 4, 4, 2), gold, 1, 1);
    return a.part(poly({{16, 5}, {22, 6 - wave}, {29, 10 + wave}, {22, 13 - wave}, {16, 15}}), green, 1, 2).put(18, 9, "WW/WW").outline();
}

static Art start_ring() {
    Art a(28, 16);
    // Two flat rings, one inside the other. The pivot is in the middle across but at row 13 of 16,
    // near the front edge.
    return a.fill(oval(0, 0, 28, 16, 2) - oval(2, 2, 24, 12, 2), 'k')
        .fill(oval(6, 4, 16, 8, 2) - oval(7, 5, 14, 6, 2), 'l')
        .mark("pivot", 14, 13);
}

static Art room_outline() {
    Art a(136, 136);
    // A chequer of 4 by 4 squares; cut to a border one pixel wide it becomes dashes, four pixels
    // on and four off.
    const Shape dashes{[](int x, int y) { return (x / 4 + y / 4) % 2 == 0; }};
    // The sheet is the inner 120 pixels with 8 more on each side, and that margin is the band
    // filled here.
    a.fill((box(0, 0, 136, 136) - box(8, 8, 120, 120)), 'm').fill((box(0, 0, 136, 136) - box(1, 1, 134, 134)) & dashes, 'o');
    return a.fill(box(7, 7, 122, 122) - box(8, 8, 120, 120), 'o').fill(box(64, 67, 8, 2) | box(67, 64, 2, 8), 'o').centre();
}

// --- Tools ---

static Art trowel() {
    Art a(22, 12);
    a.part(box(1, 3, 7, 3), wood, 1, 1).part(box(8, 4, 3, 1) | box(10, 4, 1, 3), gold, 0, 0);
    return a.part(poly({{9, 7}, {13, 4}, {21, 7.5}, {13, 11}}), steel, 1, 1).outline().mark("pivot", 4, 4);
}

static Art plan() {
    Art a(20, 15);
    // The walls are a box less its inside, and the small box taken out of the bottom row leaves a
    // doorway.
    a.part(box(3, 2, 15, 11), blue, 1, 1)
        .fill(box(7, 4, 9, 7) - box(8, 5, 7, 5) - box(10, 10, 3, 1), 'W')
        .part(box(1, 1, 4, 13), paper, 1, 1);
    return a.outline().mark("pivot", 3, 8);
}

static Art pennant() {
    Art a(14, 20);
    return a.part(box(2, 1, 2, 18), bone, 1, 0).part(poly({{4, 2}, {13, 6}, {4, 10}}), green, 1, 1).outline().mark("pivot", 3, 15);
}

// Its head is a cog.
static Art staff() {
    Art a(30, 14);
    a.part(box(1, 6, 18, 2), wood, 1, 0).part(box(14, 5, 2, 4), gold, 1, 1);
    // The two crossed boxes make four teeth of the cog and the rows add the four on the diagonals,
    // at rows 3 and 10.
    a.part(oval(18, 2, 10, 10, 2) | box(22, 1, 2, 12) | box(17, 6, 12, 2) | rows(19, 3, "#      #///////#      #"), gold, 1, 1);
    return a.ball(oval(20, 4, 6, 6, 2), cyan, 1, 1, false).outline().mark("pivot", 7, 7);
}

// A cleaver with a builder's stripes.
static Art sword() {
    Art a(30, 13);
    // Stripes three pixels wide on the slant, used on the upper five rows of the blade.
    const Shape blade = poly({{9, 2}, {29, 2}, {26, 11}, {9, 11}}), stripes{[](int x, int y) { return (x + y) / 3 % 2 == 0; }};
    a.part(box(1, 5, 7, 3), wood, 1, 1)
        .part(blade, steel, 1, 1)
        .fill(blade & box(0, 2, 30, 5), 'h')
        .fill(blade & box(0, 2, 30, 5) & stripes, '1');
    // These two puts write '.', the letter for an empty pixel, and so nick the cutting edge. They
    // come before the outline, which then follows the nicks.
    return a.part(box(7, 1, 2, 11), red, 1, 1).put(14, 10, ".").put(20, 10, "..").outline().mark("pivot", 4, 6);
}

// --- Icons, 20 pixels square ---

static Art icon_leave() {
    Art a(20, 20);
    a.part(box(8, 1, 11, 18), wood, 1, 1).fill(box(10, 3, 7, 16), '1').part(poly({{13, 5}, {17, 3}, {17, 19}, {13, 17}}), gold, 1, 1);
    return a.part(box(5, 9, 7, 3) | poly({{6, 5}, {6, 16}, {.5, 10.5}}), white, 0, 1);
}
static Art icon_slot() {
    Art a(20, 20);
    return a.part(box(3, 3, 14, 14), paper, 1, 1).part(box(1, 1, 17, 3), bone, 1, 1).part(box(2, 16, 17, 3), bone, 1, 1);
}
static Art icon_save() {
    Art a(20, 20);
    a.part(box(3, 1, 14, 17), blue, 1, 2).part(box(5, 15, 12, 3), paper, 0, 1).fill(box(5, 1, 1, 14), 'p');
    return a.part(rows(8, 5, "     ##/    ###/## ###/#####/ ###"), gold, 1, 0).part(box(12, 15, 2, 4), red, 0, 0);
}
static Art icon_floor() {
    Art a(20, 20);
    return a.part(box(1, 1, 9, 9), green, 1, 1)
        .part(box(10, 1, 9, 9), steel, 1, 1)
        .part(box(1, 10, 9, 9), pale, 1, 1)
        .part(box(10, 10, 9, 9), wood, 1, 1);
}
static Art icon_walls() {
    Art a(20, 20);
    // The middle row starts at -3 so that its joints fall between those of the others, and the box
    // cuts off what sticks out at the sides. The top row is cut to one brick, which leaves room
    // for the loose one.
    for (int row = 0; row < 3; ++row)
        for (int x = row % 2 ? -3 : 1; x < 19; x += 9) a.part(box(x, 13 - row * 5, 9, 5) & box(1, 0, row == 2 ? 9 : 18, 20), pale, 1, 1);
    return a.part(box(11, 1, 8, 5), ember, 1, 1);
}
static Art icon_things() {
    Art a(20, 20);
    a.part(box(1, 3, 13, 15), wood, 1, 1).fill(box(3, 5, 9, 11), 'D').fill(slant(3, 16, 10, 1.5) & box(3, 5, 9, 11), 'F');
    return a.part(box(13, 7, 3, 4), bone, 1, 0).ball(oval(10, 10, 9, 9, 2), red);
}
static Art icon_blocks() {
    Art a(20, 20);
    // The innermost call runs first, so pink and cyan are down before gold is set on top of them.
    return cube(cube(cube(a, 1, 8, 8, pink), 10, 8, 8, cyan), 6, 1, 8, gold);
}
static Art icon_mats() {
    Art a(20, 20);
    a.part(box(1, 7, 15, 11), red, 1, 1).fill(oval(4, 9, 9, 7, 1), 'i').fill(oval(6, 11, 5, 3, 1), 'n');
    return a.part(box(14, 5, 5, 14), red, 1, 2).put(15, 16, "aca/aaa").part(box(2, 2, 10, 4), cyan, 1, 1);
}
static Art icon_room() {
    Art a(20, 20);
    // Taking out the floor and then the box at the bottom leaves walls with a doorway, which the
    // next fill lights.
    a.fill(box(2, 2, 16, 16), 'p').part(box(1, 1, 18, 18) - box(4, 5, 12, 11) - box(7, 16, 6, 3), pale, 1, 1);
    return a.fill(box(7, 17, 6, 1), 'h').put(9, 8, " i/fif/ I/ I");
}
static Art icon_play() {
    Art a(20, 20);
    return a.part(poly({{4, 1}, {18, 10}, {4, 19}}), green, 1, 2);
}
static Art icon_help() {
    Art a(20, 20);
    return a.ball(oval(1, 1, 18, 18, 2), cyan).fill(rows(6, 4, " ######/########/##    ##/     ###/   ####/   ##/   ##//   ##/   ##"), 'W');
}
// Shared by import and export. The arrow is drawn after the tray, so the one pointing down seems
// to drop into it.
static Art tray(const Shape& arrow, Ramp r) {
    Art a(20, 20);
    return a.part(box(1, 11, 18, 8) - box(4, 11, 12, 4), wood, 1, 1).part(arrow, r, 1, 1);
}
static Art icon_staff() {
    Art a(20, 20);
    // The head of the staff tool moved 10 pixels to the left, so a change to one cog should be
    // made to the other.
    a.part(slant(1, 19, 12, 2), wood, 1, 0)
        .part(oval(8, 2, 10, 10, 2) | box(12, 1, 2, 12) | box(7, 6, 12, 2) | rows(9, 3, "#      #///////#      #"), gold, 1, 1);
    return a.ball(oval(10, 4, 6, 6, 2), cyan, 1, 1, false);
}
static Art icon_raze() {
    Art a(20, 20);
    const Shape blade = poly({{4, 11}, {14, 1}, {19, 1}, {19, 6}, {9, 16}}), stripes{[](int, int y) { return y / 2 % 2 == 0; }},
                back = blade & poly({{0, 0}, {20, 0}, {0, 20}});
    a.part(slant(1, 19, 8, 2), wood, 1, 0).part(blade, steel, 1, 1).fill(back, 'h').fill(back & stripes, '1');
    return a.part(poly({{2, 11}, {4, 9}, {11, 16}, {9, 18}}), red, 1, 1);
}
static Art icon_start() {
    Art a(20, 20);
    a.flat(oval(1, 14, 12, 5, 2), green).part(box(6, 1, 2, 16), bone, 1, 0);
    return a.part(poly({{8, 1}, {19, 6}, {8, 11}}), green, 1, 2).put(10, 5, "WW/WW");
}
static Art icon_weapons() {
    Art a(20, 20);
    a.part(poly({{3, 9}, {9, 9}, {7, 18}, {1, 18}}), wood, 1, 1).part(box(3, 4, 16, 5), steel, 1, 1).part(box(5, 3, 7, 8), gold, 1, 1);
    return cell(a, 7, 5, 3, 3).put(17, 3, "h").put(10, 11, " g/gg");
}
static Art icon_fly() {
    Art a(20, 20);
    // The shortest feather comes first and the longest, k = 0 with its tip at 19, 1, lies on top.
    for (int k = 3; k >= 0; --k)
        a.part(poly({{1, 15}, {4, 7 + k}, {19. - k * 2.5, 1. + k * 4.5}, {17. - k * 2.5, 7. + k * 3.8}, {4, 18}}), white, 1, 1);
    return a.ball(oval(1, 12, 6, 6, 2), gold, 1, 1);
}
static Art icon_zoom() {
    Art a(20, 20);
    return a.part(slant(1, 19, 9, 2.5), wood, 1, 0)
        .part(oval(5, 1, 14, 14, 2), gold, 1, 1)
        .ball(oval(7, 3, 10, 10, 2), cyan, 1, 2, false)
        .put(9, 5, " W/W");
}
static Art icon_reset() {
    Art a(20, 20);
    a.part(slant(8, 12, 11, 2), wood, 1, 0).part(poly({{7, 8}, {13, 13}, {9, 19}, {1, 19}, {1, 14}}), gold, 1, 1);
    return a.part(poly({{7, 7}, {9, 7}, {14, 12}, {12, 14}}), red, 1, 0).put(3, 14, "  g/ g  g/g  g/  g");
}
static Art icon_palette() {
    Art a(20, 20);
    a.part(oval(1, 2, 18, 16, 2.2) - oval(11, 11, 4, 4, 2), "EFH", 1, 1);
    return a.flat(oval(3, 7, 4, 4), red).flat(oval(7, 3, 4, 4), green).flat(oval(12, 5, 4, 4), blue).flat(oval(5, 12, 4, 4), white);
}
static Art icon_bin() {
    // This one is 16 pixels square, unlike the other icons.
    Art a(16, 16);
    a.part(box(3, 5, 10, 10), steel, 1, 1).part(box(2, 3, 12, 2) | box(6, 1, 4, 2), red, 1, 0);
    return a.fill(box(5, 7, 1, 6) | box(8, 7, 1, 6) | box(10, 7, 1, 6), 'A');
}

// --- Signs ---

static Art signpost(Art sign) {
    Art a(26, 32);
    a.part(box(11, 20, 4, 11), wood, 1, 1).part(box(1, 1, 24, 22), wood, 1, 1).fill(box(3, 3, 20, 18), 'D');
    // The sign is 20 pixels square and fills the board's panel across. It has to arrive without an
    // outline, since rim and outline follow for the whole post.
    return stamp(a, sign, 3, 2).rim().outline();
}

static Art skull() {
    // Bare and 20 pixels square like the icons, as are the three signs that follow, so that stamp
    // can place them in the same way.
    Art a(20, 20);
    a.part(oval(2, 2, 16, 13, 2.4) | box(6, 13, 8, 5), bone, 1, 2).fill(oval(5, 7, 4, 5, 2) | oval(11, 7, 4, 5, 2), 'a');
    return a.put(8, 16, "G  G/G  G").put(9, 13, "aa");
}
static Art chest() {
    Art a(20, 20);
    return a.part(oval(1, 3, 18, 12, 3) | box(1, 9, 18, 8), wood, 1, 1)
        .fill(box(1, 9, 18, 1), 'D')
        .part(box(4, 3, 2, 14) | box(14, 3, 2, 14) | box(8, 8, 4, 4), gold, 1, 0);
}
static Art purse() {
    Art a(20, 20);
    return a.ball(oval(2, 6, 16, 13, 2.4) | poly({{5, 1}, {15, 1}, {10, 9}}), red)
        .part(box(6, 5, 8, 2), gold, 1, 0)
        .ball(oval(7, 10, 6, 6, 2), gold, 1, 1);
}
static Art swirl() {
    Art a(20, 20);
    return a.part(oval(3, 1, 14, 18, 2), violet, 1, 1)
        .fill(oval(5, 3, 10, 14, 2), 's')
        .fill(oval(7, 6, 6, 8, 2), 'w')
        .fill(oval(9, 8, 2, 4, 2), 'W');
}

// Chalked on a room's floor while the map is edited.
static Art room_sign(Art sign) {
    Art a(36, 36);
    // A frame two pixels wide, with its middle stretch of 20 taken out on each side, leaves four
    // brackets with arms of 8.
    const Shape corners = box(0, 0, 36, 36) - box(2, 2, 32, 32) - box(8, 0, 20, 36) - box(0, 8, 36, 20);
    // sign was passed by value, so outlining it here leaves the caller's picture alone. At 8, 8 it
    // sits in the middle of the 36.
    return stamp(a.fill(corners, 'o'), sign.outline(), 8, 8).mark("pivot", 18, 26);
}

// --- The help, 80 by 64 each ---

static Art help_ground() {
    Art a(80, 64);
    // Squares of ten, with the level lines at 2, 12, 22 and so on. A cube of 10 is 13 rows tall,
    // so one put at row 9 stands with its foot on the line at 22.
    const Shape lines{[](int x, int y) { return x % 10 == 0 || y % 10 == 2; }};
    return a.fill(box(0, 0, 80, 64), '3').fill(lines, '2');
}
static Art builder() {
    Art a(18, 22);
    a.part(box(5, 13, 8, 6), cyan, 1, 1).put(5, 19, "EE   EE/DD   DD").ball(oval(3, 4, 12, 10, 2.4), skin, 1, 1).put(9, 8, "0  0/0  0");
    return a.part((oval(2, 1, 14, 12, 2) & box(0, 0, 18, 6)) | box(1, 6, 16, 1), gold, 1, 1).outline();
}
// The help sheets are filled to their edges, so a dark box one pixel larger on each side stands in
// for the outline.
static Art& standing(Art& a, int x, int y, Ramp r) { return cube(a.fill(box(x - 1, y - 1, 12, 15), '0'), x, y, 10, r); }
// The sign is given in the button's own 18 by 18 pixels and slid into place here.
static Art& round_button(Art& a, int x, int y, const Shape& sign) {
    return a.fill(oval(x, y, 18, 18, 2), 'n').fill(oval(x + 1, y + 1, 16, 16, 2), '1').fill(slide(sign, x, y), 'o');
}
static Art& walled(Art& a, int x, int y, int w, int h) {
    // The floor is laid first, then the walls as a ring over it: 3 pixels thick at the sides and
    // the bottom, 6 at the top.
    return a.fill(box(x - 1, y - 1, w + 2, h + 2), '0')
        .fill(box(x, y, w, h), 'j')
        .part(box(x, y, w, h) - box(x + 3, y + 6, w - 6, h - 9), pale, 1, 1);
}

static Art help_building() {
    Art a = help_ground();
    // From the far blocks to the near ones, for each covers the foot of the one behind it.
    for (int y : {9, 19}) standing(a, 10, y, pale);
    for (int x : {10, 20, 30}) standing(a, x, 29, pale);
    // An empty square one pixel thick marks where the next block goes.
    a.fill(box(41, 32, 10, 10) - box(42, 33, 8, 8), 'o');
    return round_button(stamp(stamp(a, builder(), 42, 19), trowel(), 53, 29), 59, 43,
                        slant(4, 14, 10, 2) | box(4, 9, 2, 2) | box(9, 13, 2, 2));
}
static Art help_changing() {
    Art a = help_ground();
    // outline gives back a reference to the passing picture, which lasts until the end of this
    // statement; do not keep it in a reference beyond that.
    stamp(stamp(standing(a, 8, 12, green), icon_things().outline(), 29, 8), magnet(), 59, 6);
    for (int x : {22, 52}) a.fill(poly({{x, 14}, {x + 5, 18.5}, {x, 23}}), 'i');
    return round_button(stamp(a, builder(), 18, 36), 44, 39,
                        rows(4, 5, "##  ##/ ##  ##/  ##  ##/   ##  ##/   ##  ##/  ##  ##/ ##  ##/##  ##"));
}
static Art help_setting() {
    Art a = help_ground();
    // The two doors are painted over the side walls and are as thick as those, 3 pixels.
    walled(a, 6, 6, 68, 52).fill(box(6, 28, 3, 14), 'h').fill(box(71, 28, 3, 14), 'h');
    return stamp(stamp(stamp(a, builder(), 13, 27), staff(), 22, 36), skull().outline(), 48, 17)
        .put(46, 31, " W/WiW/ W")
        .put(54, 44, " W/WiW/ W");
}
static Art help_razing() {
    Art a = help_ground();
    // The column misses its blocks at rows 24 and 34, and the rubble is strewn in that gap.
    for (int y : {4, 14, 44}) standing(a, 56, y, pale);
    for (auto [x, y] : {std::pair{58, 31}, {66, 28}, {63, 37}, {71, 35}}) a.part(box(x, y, 4, 3), pale, 1, 1);
    // One oval less another set further left leaves a crescent, the sweep of the blow.
    a.fill((oval(38, 20, 20, 30, 2) - oval(33, 19, 21, 32, 2)), 'f');
    return stamp(stamp(stamp(a, builder(), 12, 24), sword(), 22, 31), icon_fly().outline(), 4, 3);
}
static Art help_playing() {
    Art a = help_ground();
    walled(a, 42, 5, 33, 36).fill(box(52, 38, 13, 3), 'h');
    // The path runs along row 53 and then, with the two upright dashes at 58, up to the door. The
    // builder is stamped last and covers where it begins.
    for (int x = 22; x < 60; x += 6) a.fill(box(x, 53, 3, 2), 'i');
    return stamp(stamp(stamp(a.fill(box(58, 44, 2, 3) | box(58, 49, 2, 3), 'i'), swirl().outline(), 48, 14), flag(0), -6, 26), builder(),
                 22, 28);
}

// The icons are outlined and centred here in one place. The loop takes its pairs by value, because
// the array is const and outline changes the picture.
SPRITES {
    add("sandbox_floor", ruled(false, false));
    add("sandbox_ruled", ruled(true, false), ruled(false, true), ruled(true, true));
    add("sandbox_edge", edge());
    add("sandbox_block", block());
    add("sandbox_mat", mat());
    add("sandbox_low_wall", low_wall());
    add("sandbox_magnet", magnet());
    add("sandbox_fan", fan());
    add("sandbox_round_reach", reach(true));
    add("sandbox_square_reach", reach(false));
    add("sandbox_gust", gust());
    add("sandbox_flag", flag(0), flag(1), flag(2), flag(3));
    add("sandbox_start_ring", start_ring());
    add("sandbox_room_outline", room_outline());
    add("sandbox_room_sign", room_sign(icon_room()), room_sign(skull()), room_sign(chest()), room_sign(purse()), room_sign(swirl()));
    add("sandbox_signpost", signpost(icon_walls()), signpost(icon_things()), signpost(icon_staff()), signpost(icon_raze()),
        signpost(icon_play()));
    add("sandbox_trowel", trowel());
    add("sandbox_plan", plan());
    add("sandbox_pennant", pennant());
    add("sandbox_staff", staff());
    add("sandbox_sword", sword());
    add("sandbox_help", help_building(), help_changing(), help_setting(), help_razing(), help_playing());

    const std::pair<const char*, Art> icons[] = {{"leave", icon_leave()},
                                                 {"slot", icon_slot()},
                                                 {"save", icon_save()},
                                                 {"floor", icon_floor()},
                                                 {"walls", icon_walls()},
                                                 {"things", icon_things()},
                                                 {"blocks", icon_blocks()},
                                                 {"mats", icon_mats()},
                                                 {"room", icon_room()},
                                                 {"play", icon_play()},
                                                 {"help", icon_help()},
                                                 {"import", tray(arrow_down(5, 2), cyan)},
                                                 {"export", tray(arrow_up(5, 1), green)},
                                                 {"staff", icon_staff()},
                                                 {"raze", icon_raze()},
                                                 {"start", icon_start()},
                                                 {"weapons", icon_weapons()},
                                                 {"fly", icon_fly()},
                                                 {"zoom", icon_zoom()},
                                                 {"reset", icon_reset()},
                                                 {"palette", icon_palette()},
                                                 {"bin", icon_bin()}};
    for (auto [name, picture] : icons) add(std::string("sandbox_icon_") + name, picture.outline().centre());
}

}  // namespace art
