/*
 * Draws the garden's pots, plants, seeds, sack and two walking plants, and registers them as
 * sprites. A plant function takes a growth stage and returns one finished picture; add_plant calls
 * it for a range of stages and stores the results as one sprite. The helpers stalk, bush and
 * petals leave their work open, so that the caller can add parts on top before rim and outline
 * close the picture, while sprout and bud close it themselves. Parts are painted from back to
 * front, so the order of calls decides what hides what.
 */
#include <array>
#include <numbers>

#include "pack/art/home/leaves.h"

namespace art {

// The garden: pots, and sixteen plants in all their stages.

static Art garden_pot(bool watered, Ramp clay = "EgF") {
    Art a(26, 20);
    a.part(poly({{3, 8}, {23, 8}, {20, 19}, {6, 19}}), clay, 1, 2).part(oval(1, 3, 24, 9, 2.6), clay, 1, 1);
    a.fill(oval(4, 5, 18, 5, 2.4), watered ? '1' : 'D').put(7, 6, watered ? "DD     D/   DD" : "EE     E/   EE");
    // The mark sits in the middle of the mouth, at x = 13 of a soil oval that runs from 4 to 22.
    return a.put(9, 14, "F  F  F/ FF FF").rim().outline().mark("soil", 13, 9);
}

// Plants are drawn to stand in a pot: the pivot lies on the soil. Grown: 0 just sown, 3 ripe.
static Art shallot(int grown) {
    Art a(26, 34);
    // Both tables have four entries and the index is not checked, so grown must stay within 0 to
    // 3.
    const int tall = std::array{6, 11, 17, 21}[grown], bulb = std::array{0, 6, 10, 15}[grown];
    // The leaves are rooted a little below the top of the bulb, which is painted afterwards and
    // hides their ends. Ripe, the bulb is 15 wide and its top lies at 20.1, while the leaves start
    // at 22.
    const double foot = 33 - bulb * .8;
    // A plant just sown shows only the two leaves that lean out by .35; the two steeper ones join
    // them from stage 1.
    for (auto [lean, part] : {std::pair{-.35, .8}, {.35, .85}, {-.08, 1.}, {.14, .7}})
        if (grown || std::abs(lean) > .3)
            a.part(leaf(13 + lean * 4, foot + 1, 13 + lean * tall * 1.2, foot - tall * part * .9, 4), green, 1, 1);
    if (grown) a.ball(oval(13 - bulb / 2., 33 - bulb * .86, bulb, bulb * .86, 2.2), "vxI", 1.4, 1.1);
    if (grown == 3) a.put(9, 25, "v v   v v/ v     v").put(12, 28, "vv");  // fast asleep
    return a.rim().outline();
}

static Art gem_flower(int grown) {
    Art a(26, 34);
    const int top = std::array{27, 22, 14, 11}[grown];
    a.part(box(12, top, 2, 33 - top), green, 0, 1);
    a.part(leaf(13, 32, 6 - grown, 27 - grown, 4 + grown), green, 1, 1).part(leaf(13, 31, 20 + grown, 26 - grown, 4 + grown), green, 1, 1);
    if (grown == 1) a.part(leaf(13, 25, 13, 16, 6), cyan, 1, 1);
    if (grown == 2)
        a.part(leaf(13, 18, 8, 8, 6), cyan, 1, 1).part(leaf(13, 18, 18, 8, 6), cyan, 1, 1).part(leaf(13, 18, 13, 3, 7), cyan, 1, 2);
    if (grown < 3) return a.rim().outline();
    // The petals go on in pairs from the outside in, so that the middle one, k = 3, lies on top.
    for (int k : {0, 6, 1, 5, 2, 4, 3}) {
        // The fan is wider than a half circle: k = 0 gives -27 degrees, a little below level, k =
        // 3 gives 90, straight up, and k = 6 gives 207. The 6. matters, as whole-number division
        // would leave every petal but the last at the same angle.
        const double turn = std::numbers::pi * (k / 6. * 1.3 - .15);
        a.part(leaf(13, 14, 13 - std::cos(turn) * 11, 14 - std::sin(turn) * 12, 7), k % 2 ? violet : cyan, 1, 1);
    }
    return a.part(oval(9, 9, 8, 8, 2), "ohW", 0, 0).fill(oval(10, 10, 6, 6, 2), 'i').fill(oval(11, 11, 4, 4, 2), 'W').rim().outline();
}

// It means well. Keep your fingers away all the same.
static Art snapper(int grown) {
    Art a(28, 42);
    // The head is centred on x = 14 and its lower edge sits 3 below the top of the neck, so the
    // two always join. Ripe: w = 24 makes it 20 high, and y = 21 + 3 - 20 = 4. The widths are
    // multiples of 6, so this whole-number height agrees with h below.
    const int w = std::array{0, 12, 18, 24}[grown], neck = std::array{35, 31, 25, 21}[grown], x = 14 - w / 2, y = neck + 3 - w * 5 / 6;
    a.part(poly({{12, 41}, {13, neck}, {15, neck}, {16, 41}}), green, 1, 1);
    a.part(leaf(14, 40, 4, 36, 5), green, 1, 1).part(leaf(14, 40, 24, 35, 5), green, 1, 1);
    // Stage 0 has a width of 0 and must leave before the head is drawn.
    if (!grown) return a.put(13, 33, "ww/bb").rim().outline();
    const double h = w * 5 / 6.;
    Shape head = oval(x, y, w, h, 2.2);
    // The mouth oval starts inside the head and runs out past its right side; cutting it with the
    // head leaves a mouth that is open to the right.
    a.ball(head, green, .6, 1).part(head & oval(x + w * .1, y + h * .32, w * 1.1, h * .5, 2.3), pink, 1, 1, false);
    a.fill(head & oval(x + w * .2, y + h * .42, w, h * .3, 2.3), '0');
    // The teeth are fixed patterns made for one head size each, so they have to be redrawn if the
    // width of that stage changes.
    if (grown == 2) a.put(x + 6, y + 6, "W W W W W/         /W W W W W");
    if (grown == 3) a.put(x + 6, y + 8, "WW WW WW WW W/W  W  W  W/    bbbbb/W  bbcccbbW/WW WW WW WW");
    return a.put(x + w / 4, y + h / 5, grown > 1 ? "l ll" : "").rim().outline();
}

// A stalk that ends at `top`, with two leaves at its foot.
static Art stalk(int top, Ramp r = green) {
    Art a(32, 44);
    // The leaves lengthen with the stem: 6.4 for a stalk that ends at row 36, 10.4 for one that
    // ends at 16.
    const double reach = 5 + (43 - top) / 5.;
    a.part(box(15, top, 2, 43 - top), r, 0, 1);
    return a.part(leaf(16, 42, 16 - reach, 42 - reach * .7, reach * .6), r, 1, 1)
        .part(leaf(16, 41, 16 + reach, 40 - reach * .7, reach * .6), r, 1, 1);
}
static Art sprout(Ramp bud) { return stalk(36).ball(oval(13.5, 32, 5, 5, 2), bud, 1, 1).rim().outline(); }
// Paints into the caller's picture, clockwise from the petal that points straight up, each
// overlapping the one before. The ramps are used in rotation: twelve petals with two ramps
// alternate. The list must not be empty, since its size is the divisor.
static void petals(Art& a, int y, int count, double length, std::initializer_list<Ramp> ramps) {
    for (int k = 0; k < count; ++k) {
        const double turn = 2 * std::numbers::pi * k / count;
        a.part(leaf(16, y, 16 + std::sin(turn) * length, y - std::cos(turn) * length, length * .6), ramps.begin()[k % ramps.size()], 1, 1);
    }
}
// Before it is ripe a flower is shut, so that nobody takes it for an open one.
static Art bud(Art a, int y, double length, std::initializer_list<Ramp> ramps) {
    // One leaf for each ramp, fanned evenly about the upright in steps of .4 radians: five ramps
    // give -.8, -.4, 0, .4 and .8. Halving as a double keeps an even number centred too.
    const double middle = double(ramps.size() - 1) / 2;
    for (std::size_t k = 0; k < ramps.size(); ++k) {
        const double turn = (double(k) - middle) * .4;
        a.part(leaf(16, y + length * .5, 16 + std::sin(turn) * length, y - std::cos(turn) * length, length * .7), ramps.begin()[k], 1, 1);
    }
    return a.rim().outline();
}
static Art bush(double size, Ramp r = green) {
    Art a(32, 44);
    a.part(box(14, 32, 4, 11), wood, 1, 1);
    // Offsets and sizes all scale about the point (16, 34), so the crown grows up and outward
    // while its lowest part, ending at 34 + 2 * size, keeps covering the top of the trunk at 32.
    // The lowest blob is painted last and lies in front.
    for (auto [x, y] : {std::pair{0., -13.}, {-7., -6.}, {7., -6.}, {0., -3.}})
        a.part(oval(16 + (x - 7.5) * size, 34 + (y - 8) * size, 15 * size, 13 * size, 2.2), r, 1, 2);
    return a;
}

static Art fantastic_flower(int grown) {
    Art a = stalk(34 - grown * 6);
    // The bud moves up 6 rows a stage together with the end of the stalk, always one row above it.
    if (grown < 3) return bud(a, 33 - grown * 6, 4 + grown * 3.2, {violet, cyan, green, gold, red});
    petals(a, 15, 8, 13.6, {red, gold, green, cyan, blue, violet, pink, ember});
    return a.ball(oval(11, 10, 10, 10, 2), "8WW", 1, 1).put(14, 12, "sss/   s/ ss// s").rim().outline();
}
static Art shield_flower(int grown) {
    Art a = stalk(24);
    // Subtracting the full height from 28 holds the lower tip at row 28 at either size, below the
    // end of the stalk at 24: w is 12 at stage 1 and 20 at stage 2, and only the upper edge rises.
    const double w = grown * 8 + 4, x = 16 - w / 2, y = 28 - w * 1.15;
    const Shape shield = poly({{x, y + 1}, {16, y}, {x + w, y + 1}, {x + w, y + w * .65}, {16, y + w * 1.15}, {x, y + w * .65}});
    a.part(shield, steel, 1, 2);
    if (grown == 2) a.part(shield & (box(14, 0, 4, 44) | box(0, y + 7, 32, 4)), red, 1, 1, false);
    return a.rim().outline();
}
static Art ember_pepper(int grown) {
    Art a = bush(.45 + grown * .25);
    for (auto [x, y] : {std::pair{9, 25}, {22, 24}, {16, 18}}) {
        // The bush is still small here, so the fruits are drawn in towards x = 16: the one at 9
        // starts at 11.8.
        if (grown == 1) a.part(leaf(16 + (x - 16) * .6, y + 3, 16 + (x - 16) * .7, y + 9, 3), gold, 1, 1);
        if (grown == 2) a.part(leaf(x, y, x - 2, y + 12, 6), red, 1, 1).put(x - 2, y - 4, "  e/ ei/eiWe/ iW");
    }
    return a.rim().outline();
}
static Art star_fruit(int grown) {
    Art a = stalk(36 - grown * 5, "pqr");
    const Art fruit = star(4 + grown * 2, 5, grown < 4 ? violet : gold);
    // The star is a picture of its own and is copied pixel by pixel about (16, 34 - grown * 5).
    // Its empty pixels, '.', are passed over so that the stalk is not wiped out around it.
    for (int y = 0; y < fruit.h; ++y)
        for (int x = 0; x < fruit.w; ++x)
            if (fruit.at(x, y) != '.') a.put(16 - fruit.w / 2 + x, 34 - grown * 5 - fruit.h / 2 + y, std::string(1, fruit.at(x, y)));
    return a.rim().outline();
}
static Art tinker_bush(int grown) {
    Art a = bush(.5 + grown * .25, "jAB");
    if (grown == 1) a.put(12, 24, "hh/gh").put(19, 28, "hh/gh");
    if (grown == 2)
        for (auto [x, y] : {std::pair{3, 22}, {20, 23}, {12, 13}})
            a.part((oval(x + 1, y + 1, 7, 7, 2) | box(x + 3, y, 3, 9) | box(x, y + 3, 9, 3)) - box(x + 4, y + 4, 2, 2), gold, 1, 1);
    return a.rim().outline();
}
static Art dusk_sunflower(int grown) {
    Art a = stalk(32 - grown * 8);
    if (grown < 2) return bud(a, 31 - grown * 8, 5 + grown * 4, {green, gold, green});
    petals(a, 14, 12, 13, {gold, "ghf"});
    return a.ball(oval(9.5, 7.5, 13, 13, 2), "1DE", 1, 1).put(12, 10, " F F F//F F F F// F F F//  F F").rim().outline();
}
static Art scroll_reed(int grown) {
    Art a(32, 44);
    // The outer pair comes first and ends lower, as the lean is added to the height of the tip;
    // the inner pair stands in front.
    for (double lean : {-9., 9., -5., 5.})
        a.part(leaf(16, 43, 16 + lean * (.5 + grown * .2), 33 - grown * 4 + std::abs(lean), 3), green, 1, 1);
    // Top and height change by the same 6 a stage, which keeps the foot at row 43.
    a.part(box(15, 34 - grown * 6, 2, 9 + grown * 6), green, 0, 1);
    if (grown < 4)
        return a.part(oval(14 - grown / 2., 30 - grown * 7, 4 + grown, 6 + grown * 3, 3), grown < 2 ? wood : blue, 1, 1).rim().outline();
    a.part(box(7, 4, 18, 15), blue, 1, 1).part(oval(4, 2, 5, 19, 4) | oval(23, 2, 5, 19, 4), "qrC", 1, 1);
    return a.put(11, 8, "CCCCCCCCC/C       C/C CCCCCCC/C C/CCC").rim().outline();
}
static Art bamboo(int grown) {
    Art a(32, 44);
    for (auto [x, share] : {std::pair{8, .6}, {20, .75}, {14, 1.}}) {
        // The last cane has the full share and sets the height: at stage 2 it is 39 tall and
        // starts at row 4, the others at 20 and 14.
        const int top = 43 - int((9 + grown * 15) * share);
        a.part(box(x, top, 4, 43 - top), "kli", 1, 1);
        // The joints are counted from the ground up, so they stay where they are while the cane
        // grows.
        for (int y = 37; y > top; y -= 8) a.fill(box(x, y, 4, 1), 'j');
        if (grown) a.part(leaf(x + 2, top + 6, x + (x < 12 ? -6 : 11), top + 1, 4), green, 1, 1);
    }
    return a.rim().outline();
}
static Art pea_vine(int grown) {
    Art a(32, 44);
    a.part(box(15, 6, 2, 37), wood, 1, 0).part(box(9, 12, 14, 2), wood, 1, 0);
    // Two more leaves a stage, left and right in turn, each 4.5 rows above the last.
    for (int k = 0; k < 2 + grown * 2; ++k) a.part(leaf(16, 41 - k * 4.5, k % 2 ? 25 : 7, 36 - k * 4.5, 6), green, 1, 1);
    if (grown == 2)
        for (int x : {6, 25}) a.part(leaf(x, 13, x, 30, 7), "kli", 1, 1).put(x - 1, 17, "kk/kj//kk/kj//kk/kj");
    return a.rim().outline();
}
// All that shows of it is its hair, until it is pulled.
static Art mandrake(int grown) {
    Art a(32, 44);
    for (double lean : {-8., 8., 0.}) a.part(leaf(16, 41 - grown * 2, 16 + lean, 30 - grown * 7 + std::abs(lean) / 2, 6), violet, 1, 1);
    // The box cuts the root off at row 43, the level of the soil. It rises 2 rows a stage, so 5, 7
    // and then 9 rows of it show, and it covers the lower ends of the hair.
    return a.part(oval(11, 38 - grown * 2, 10, 12, 2.2) & box(0, 0, 32, 43), "EFI", 1, 1)
        .put(13, 40, grown ? "00  00" : "")
        .rim()
        .outline();
}
static Art lamp_berry(int grown) {
    Art a = stalk(16);
    // The ring is cut at row 18 to leave an arch, whose two ends are near x = 6 and 26, where the
    // berries hang.
    a.part((oval(5, 10, 22, 16, 2) - oval(7, 12, 18, 16, 2)) & box(0, 0, 32, 18), green, 1, 0);
    const double w = 3 + grown * 3.5;
    for (double x : {6., 26.}) a.ball(oval(x - w / 2, 17, w, w * 1.2, 2), grown < 2 ? green : Ramp("hiW"), 1.5, 1);
    return a.rim().outline();
}
static Art page_lily(int grown) {
    Art a = stalk(26 - grown * 2);
    if (grown < 3) return a.part(leaf(16, 28 - grown * 2, 16, 20 - grown * 6, 5 + grown * 3), bone, 1, 2).rim().outline();
    // The cover goes on first and is wider and lower than the pages, so a red edge is left around
    // them.
    a.part(poly({{2, 11}, {16, 15}, {30, 11}, {30, 22}, {16, 26}, {2, 22}}), red, 1, 1);
    a.part(poly({{4, 7}, {16, 11}, {16, 23}, {4, 19}}), bone, 1, 1).part(poly({{28, 7}, {16, 11}, {16, 23}, {28, 19}}), bone, 1, 1);
    return a.put(7, 12, "GGGGGG//GGGGG//  GGGG").put(19, 12, "GGGGGG//GGGGGG//GGG").rim().outline();
}
static Art moon_tree(int grown) {
    Art a(32, 44);
    a.part(poly({{13, 43}, {17, 34}, {11, 26}, {15, 25}, {21, 34}, {19, 43}}), wood, 1, 1).part(oval(3, 20, 15, 8, 2.2), "vwx", 1, 2);
    if (grown) a.part(oval(16, 24, 14, 7, 2.2), "vwx", 1, 2).part(oval(9, 14, 17, 9, 2.2), "vwx", 1, 2);
    if (grown == 2) a.part(oval(11, 1, 12, 12, 2) - oval(15, 0, 10, 10, 2), "hiW", 1, 1);
    return a.rim().outline();
}

// Those who are pulled out of the earth, and come along.
static Art walker(bool root, int bob, int stride) {
    Art a(22, 26);
    // The feet keep to the ground while bob moves only the body. With stride 1 the legs start at 6
    // and 14, and the right one is a row shorter, as if lifted; stride -1 brings them in to 8 and
    // 12 and lifts the left.
    for (int side : {-1, 1}) a.part(box(10 + side * (3 + stride), 20, 3, 5 - (side * stride > 0)), root ? wood : green, 1, 1);
    if (root) {
        for (double lean : {-6., 6., 0.}) a.part(leaf(11, 10 + bob, 11 + lean, 1 + bob + std::abs(lean) / 2, 5), violet, 1, 1);
        return a.ball(oval(4, 8 + bob, 14, 14, 2.3), "EFI", 1, 1).put(9, 13 + bob, "W0  W0/00  00//  00").rim().outline();
    }
    const Shape head = oval(2, 6 + bob, 18, 15, 2.2);
    a.part(leaf(8, 8 + bob, 3, 1 + bob, 5), green, 1, 1)
        .ball(head, green, .6, 1)
        .part(head & oval(6, 11 + bob, 18, 8, 2.3), pink, 1, 1, false);
    return a.put(9, 13 + bob, "W0W0W0W0W0/0000000000/0W0W0W0W0W").rim().outline();
}

static Art seed(Shape husk, Ramp r) {
    Art a(16, 16);
    a.part(box(7, 3, 2, 4), green, 0, 0).part(oval(1.5, 1, 6, 4, 2.2), green, 1, 1).part(oval(8.5, 1, 6, 4, 2.2), green, 1, 1);
    return a.part(husk, r, 1, 2).outline().centre();
}

static Art sack(bool full) {
    Art a(28, 30);
    // Only the upper edge differs; the bottom stays at row 29.
    const int top = full ? 6 : 17;
    a.part(oval(2, top, 24, 29 - top, 3.2), "EFI", 1, 3)
        .part(oval(3, top - 2, 22, 8, 2.4), "EFI", 1, 1)
        .fill(oval(6, top - 1, 16, 5, 2.2), 'D');
    if (full) a.part(oval(7, 1, 14, 7, 2), wood, 1, 1).put(10, 16, "kk  kk/kkkkkk/ kjjk/  jj/  jj");
    return a.rim().outline();
}

// The first stages of some are only a sprout.
static void add_plant(const std::string& name, Art (*draw)(int), int from, int to, std::vector<Art> stages = {}) {
    // Both ends are included, and the new stages follow those passed in. A frame's number equals
    // grown only if as many were passed in as from skips: defend_flower passes one and starts at
    // 1, but lamp_berry passes one and starts at 2, so its frame 1 shows stage 2.
    for (int grown = from; grown <= to; ++grown) stages.push_back(draw(grown));
    add("plant_" + name, stages);
}

// Sprite names are given apart from the function names and need not match them: snapper is
// registered as plant_eator. The last stage varies as well, from 2 to 4, and must suit what the
// function can draw.
SPRITES {
    add("home_garden_pot", garden_pot(false), garden_pot(true));
    // Where four of them lie in a chest, each has its own glaze.
    add("home_glazed_pot", garden_pot(false, blue), garden_pot(false, green), garden_pot(false, violet));
    add("home_sack", sack(true), sack(false));
    add("home_watered", Art(9, 12).ball(poly({{4.5, 1}, {8, 7}, {1, 7}}) | oval(1, 4, 7, 7, 2), "qnW", 1, 1).outline());
    add("home_fertilised", Art(9, 12).part(poly({{4.5, 1}, {8, 6}, {1, 6}}) | box(3, 6, 3, 5), "kli", 1, 1).outline());
    add_plant("shallot", shallot, 0, 3);
    add_plant("gem_flower", gem_flower, 0, 3);
    add_plant("eator", snapper, 0, 3);
    add_plant("fantastic_flower", fantastic_flower, 0, 3);
    add_plant("defend_flower", shield_flower, 1, 2, {sprout(steel)});
    add_plant("ember_pepper", ember_pepper, 0, 2);
    add_plant("star_fruit", star_fruit, 0, 4);
    add_plant("tinker_bush", tinker_bush, 0, 2);
    add_plant("sunflower", dusk_sunflower, 0, 2);
    add_plant("scroll_reed", scroll_reed, 0, 4);
    add_plant("banboo", bamboo, 0, 2);
    add_plant("pea_vine", pea_vine, 0, 2);
    add_plant("mandrake", mandrake, 0, 2);
    add_plant("lamp_berry", lamp_berry, 2, 2, {lamp_berry(0)});
    add_plant("page_lily", page_lily, 0, 3);
    add_plant("moon_tree", moon_tree, 0, 2);
    for (const bool root : {false, true}) {
        const std::string name = root ? "mandrake_pet" : "snapper_pet";
        add(name + "_idle", walker(root, 0, 0), walker(root, 1, 0));
        // Two strides with opposite feet, and between them a frame with the legs level and the
        // body one row higher.
        add(name + "_run", walker(root, 0, 1), walker(root, -1, 0), walker(root, 0, -1), walker(root, -1, 0));
    }
    add("seed_fantastic_flower", seed(oval(3, 6, 10, 9, 1.2), pink));
    add("seed_tinker_bush", seed(box(4, 7, 8, 7) | box(2, 9, 12, 3), "gFi"));
    add("seed_sunflower", seed(leaf(8, 15, 8, 5, 8), "1DE"));
    add("seed_scroll_reed", seed(oval(2, 8, 12, 6, 4), blue));
    add("seed_pea_vine", seed(oval(2, 7, 7, 7, 2) | oval(7, 8, 7, 7, 2), "kli"));
    add("seed_mandrake", seed(oval(4, 6, 8, 6, 2) | box(4, 10, 2, 5) | box(10, 10, 2, 5), "EFI"));
    add("seed_page_lily", seed(box(4, 6, 8, 9), bone));
    add("seed_moon_tree", seed(oval(3, 5, 10, 10, 2) - oval(7, 5, 8, 7, 2), "hiW"));
}

}  // namespace art
