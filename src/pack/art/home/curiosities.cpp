/*
 * Draws the finds, fish and holiday pieces of a home and files them by name. A builder makes a
 * canvas, of fixed size or, for the held fish and the poles, sized from its arguments, and paints
 * from back to front, so later parts cover earlier ones. A flag or small number passed in picks
 * the pose and moves a few parts while the rest stays put. No builder keeps anything between
 * calls. SPRITES at the end calls them once for each frame and so fixes the order of the frames.
 */
#include "pack/art/home/leaves.h"

namespace art {

// What a home gathers over the years: wrecks, chests, a sheep, a cat with an offer, and the things in the fish bowl.

static const Ramp rust = "DEg", iron = "46B";

// One weapon hangs before each.
static Art weapon_board() {
    Art a(44, 46);
    a.part(box(2, 4, 40, 36), wood, 1, 2).fill(box(6, 8, 32, 29), '1').fill(box(7, 10, 31, 27), 'D');
    a.part(box(1, 1, 42, 5), "EFi", 0, 1).part(box(1, 38, 42, 7), wood, 1, 2).part(box(17, 40, 10, 3), gold, 1, 1);
    return a.part(box(13, 14, 3, 3) | box(28, 14, 3, 3), gold, 1, 1).rim().outline();
}

static Art empty_slot() {
    Art a(30, 24);
    a.part(box(3, 8, 24, 15), "DEF", 1, 2).part(poly({{5, 3}, {25, 3}, {27, 9}, {3, 9}}), "EFI", 1, 1).fill(box(14, 3, 2, 6), 'E');
    return a.part(box(9, 11, 12, 10), blue, 1, 1).put(13, 12, "CCC/   C/  C/ C// C").rim().outline();
}

static Art material_chest(bool open) {
    Art a(40, 38);
    a.part(box(2, 19, 36, 18), "jkl", 1, 2);
    if (open)
        a.part(box(2, 3, 36, 13), "1jk", 1, 1)
            .fill(box(4, 15, 32, 6), '0')
            .part(box(6, 14, 11, 6), wood, 1, 1)
            .part(oval(18, 12, 9, 9, 2), gold, 1, 1)
            .part(box(28, 13, 5, 8), cyan, 1, 1);
    else
        a.part(oval(1, 9, 38, 14, 5), "jkl", 1, 2).part(box(14, 6, 12, 4) - box(16, 8, 8, 2), iron, 1, 0);
    // On the shut chest the straps run over lid and body, rows 10 to 36. On the open one they
    // begin at row 21, on the body alone, or they would cross the contents.
    for (int x : {6, 31}) a.part(box(x, open ? 21 : 10, 3, open ? 16 : 27), iron, 1, 1);
    return a.part(oval(16, 23, 9, 9, 2) - box(19, 26, 3, 3), gold, 1, 1).rim().outline();
}

// Lid: 0 shut, 1 ajar, 2 wide open.
static Art room_chest(int lid) {
    Art a(32, 34);
    a.part(box(2, 19, 28, 14), violet, 1, 2);
    if (lid) a.fill(box(4, 14, 24, 6), 'i').fill(box(7, 16, 18, 4), 'W');
    // Each step of lid lifts the oval and its cut by 4 rows. The lid ends above row 21, 17 or 13
    // and the body begins at 19, so lid 1 leaves a gap of two rows and lid 2 one of six. The light
    // was painted before, so it shows in the gap alone.
    a.part(oval(1, 9 - lid * 4, 30, 22, 3) & box(0, 0, 32, 21 - lid * 4), lid == 2 ? Ramp("1st") : violet, 1, 2);
    for (int x : {5, 24}) a.part(box(x, 11 - lid * 4, 3, 10) | box(x, 20, 3, 13), gold, 1, 1);
    return a.part(oval(12, 19, 8, 8, 2) - oval(15, 18, 6, 6, 2), "hiW", 1, 1).rim().outline();
}

static Art finger_ring(Ramp stone) {
    Art a(14, 16);
    return a.part(oval(2, 5, 10, 10, 2) - oval(4, 7, 6, 6, 2), gold, 1, 1).ball(oval(3, 1, 8, 7, 1.4), stone, 1, 1).outline().centre();
}

static Art motorcycle(bool broken) {
    Art a(52, 34);
    // y and h must add up to 33 to keep a wheel on the ground: 17 + 16 for a round one, 26 + 7 for
    // the flat one. The hub is a quarter in and half as high, in fractions, so 7 gives 1.75 and
    // 3.5.
    const auto wheel = [&](int x, int y, int h) {
        a.part(oval(x, y, 16, h, 2), dark, 1, 1).part(oval(x + 4, y + h / 4., 8, h / 2., 2), broken ? rust : steel, 1, 1);
    };
    wheel(2, 17, 16);
    if (broken)
        wheel(35, 26, 7);
    else
        wheel(34, 17, 16);
    // The front drops by the full sag of 5 and the middle by sag / 2, which is 2 in whole numbers,
    // while the foot of the fork stays. So the wreck tilts forward instead of sinking as a whole.
    const int sag = broken ? 5 : 0;
    a.part(poly({{35, 6 + sag}, {38, 5 + sag}, {44, 25}, {41, 26}}), broken ? rust : steel, 1, 1).part(box(30, 4 + sag, 9, 2), iron, 1, 0);
    a.part(box(17, 18 + sag / 2, 14, 10), iron, 1, 2)
        .put(19, 20 + sag / 2, "444444444//444444444//444444444")
        .part(box(6, 26, 18, 3), broken ? rust : gold, 1, 1);
    a.part(oval(21, 9 + sag, 16, 10, 2.4), broken ? rust : red, 1, 2)
        .part(oval(3, 13, 14, 6, 2.6), broken ? rust : red, 1, 1)
        .part(oval(9, 10 + sag / 2, 14, 5, 3), wood, 1, 1);
    return a.ball(oval(38, 8 + sag, 7, 7, 2), broken ? Ramp("124") : Ramp("hiW"), 1, 1).rim().outline();
}

static Art robot_heap() {
    Art a(36, 28);
    a.part(box(12, 15, 13, 12), iron, 1, 2).part(box(24, 23, 10, 3), iron, 1, 1).part(oval(1, 20, 7, 7, 2) - box(4, 23, 2, 2), rust, 1, 1);
    a.part(poly({{6, 9}, {21, 4}, {25, 15}, {10, 20}}), "jmn", 1, 2).fill(poly({{10, 11}, {20, 7}, {22, 13}, {12, 17}}), '0');
    return a.put(12, 12, "5 5/ 5/5 5")
        .put(17, 9, "5 5/ 5/5 5")
        .put(7, 2, "aa/ B/  B/   B/    B")
        .put(25, 13, "h h/ h b/   b")
        .rim()
        .outline();
}
static Art charging_plate() {
    Art a(32, 14);
    return a.fill(oval(0, 0, 32, 14, 2), '1').fill(oval(2, 1, 28, 11, 2), 'm').fill(oval(4, 2, 24, 9, 2), '2').mark("pivot", 16, 8);
}

static Art electric_sheep(int bob) {
    Art a(30, 28);
    // The legs take no bob and come first: the body moves over them and always overlaps their
    // tops, so no gap opens when it rises.
    for (int x : {7, 16}) a.part(box(x, 21, 3, 6), iron, 1, 1);
    for (auto [x, y] : {std::pair{2, 11}, {6, 7}, {12, 7}, {13, 13}, {6, 14}}) a.part(oval(x, y + bob, 10, 9, 2), "7CW", 1, 1);
    a.part(oval(7, 12 + bob, 8, 8, 2), dark, 0, 0).fill(oval(10 - bob, 15, 2 + bob * 2, 2 + bob * 2, 2), 'n');
    a.part(oval(18, 8 + bob, 11, 11, 3), steel, 1, 1).fill(box(21, 11 + bob, 7, 4), '0').put(22, 12 + bob, "oo oo/nn nn");
    return a.put(20, 3 + bob, "ww/ww/B/B/B").part(oval(16, 9 + bob, 5, 6, 2), gold, 1, 1).rim().outline();
}

static Art easel() {
    Art a(36, 48);
    a.part(poly({{16, 1}, {20, 1}, {8, 47}, {4, 47}}) | poly({{16, 1}, {20, 1}, {32, 47}, {28, 47}}), wood, 1, 1)
        .part(box(3, 7, 30, 25), gold, 1, 1);
    // Each band reaches down to row 28 and the next covers its lower part, so the rows must
    // ascend: t keeps 10 to 14, w 15 to 19, f the rest.
    for (auto [y, c] : {std::pair{10, 't'}, {15, 'w'}, {20, 'f'}}) a.fill(box(6, y, 24, 29 - y), c);
    a.fill(oval(17, 15, 9, 9, 2), 'W').fill(box(6, 10, 24, 19) & (oval(0, 22, 24, 16, 2) | oval(16, 24, 24, 16, 2)), 's');
    return a.part(box(2, 32, 32, 3), wood, 1, 1).rim().outline();
}

// The cat beckons with one paw, and holds a fish chip in the other.
static Art lucky_cat(int wave) {
    Art a(34, 42);
    // The waving paw starts 4 rows lower on wave 1 but is 3 shorter, so its lower end moves by a
    // single row and the arm seems to bend at the shoulder.
    a.part(oval(2, 33, 30, 8, 2.6), red, 1, 2)
        .part(oval(7, 18, 20, 19, 2.6), bone, 1, 2)
        .part(oval(25, 9 + wave * 4, 7, 14 - wave * 3, 2.6), bone, 1, 1);
    a.part(poly({{6, 10}, {7, 1}, {14, 6}}) | poly({{26, 10}, {25, 1}, {18, 6}}), "efI", 1, 1).part(oval(5, 5, 22, 16, 2.5), bone, 1, 2);
    a.put(9, 11, " 00      00/0  0    0  0/     xx/x   0  0   x/     00").part(box(9, 20, 15, 2), red, 0, 1);
    return a.part(oval(9, 24, 12, 9, 2) | poly({{19, 28}, {25, 24}, {25, 33}}), gold, 1, 1).put(12, 27, "0").rim().outline();
}

static Art globe(int turn) {
    Art a(30, 42);
    const Shape ball = oval(5, 4, 21, 21, 2);
    a.part(oval(7, 36, 16, 5, 2.4) | box(13, 27, 4, 10), wood, 1, 1)
        .part((oval(1, 1, 28, 28, 2) - oval(3, 3, 24, 24, 2)) & box(0, 0, 19, 42), gold, 1, 1);
    // The lands slide 3 columns per turn and are cut to the ball, so they leave on the right. The
    // one that starts at -6 is hidden at first and comes in from the left: on turn 3 it begins at
    // column 3 and shows from 5 on.
    a.ball(ball, "pqr", 1, 2)
        .part(ball & slide(oval(4, 7, 9, 7, 2) | oval(9, 13, 6, 9, 2) | oval(18, 8, 9, 9, 2) | oval(-6, 12, 8, 7, 2), turn * 3, 0), green,
              1, 1, false);
    return a.rim().outline();
}

static Art notice() { return Art(10, 18).part(poly({{2, 1}, {8, 1}, {7, 11}, {3, 11}}) | box(3, 13, 4, 4), "hiW", 1, 1).outline(); }
static Art small_fish(Ramp r) {
    return Art(7, 4).part(oval(0, 0, 5, 4, 2) | box(5, 0, 1, 1) | box(5, 3, 1, 1) | box(4, 1, 2, 2), r, 1, 0).put(1, 1, "0").centre();
}

// Held by the tail.
static Art fish(Ramp r, int length, int depth, int nose) {
    // The canvas leaves room for the tail and the bill. The swordfish, 17 long with a nose of 10,
    // gets 37 columns and a bill from 21 to 32. With nose 0 a stub of two columns remains, which
    // the body, drawn later, covers.
    Art a(length + nose + 10, depth + 8);
    const double y = a.h / 2.;
    a.part(poly({{1, y - 4}, {8, y}, {1, y + 4}}) | poly({{10, y}, {12, 1}, {length, y}}), r, 1, 1)
        .part(box(length + 4, y - 1, nose + 2, 2), steel, 1, 1);
    a.ball(oval(6, y - depth / 2., length, depth, 2), r, 1, 1.5).put(length, int(y) - 2, "W0/00");
    return a.rim().outline().mark("pivot", 4, int(y)).mark("muzzle", a.w - 2, int(y));
}
static Art pole(Ramp r, int length, const std::function<void(Art&)>& dress) {
    Art a(length + 2, 14);
    // dress runs after the pole is painted and before the outline, so whatever it adds lies on the
    // pole and is outlined together with it. It must keep to length + 2 columns and 14 rows.
    dress(a.part(box(1, 6, length, 3), r, 1, 1));
    return a.rim().outline().mark("pivot", 5, 7).mark("muzzle", length, 7);
}

// --- Holidays ---

static Art holiday_pumpkin() {
    Art a(26, 24);
    a.part(box(11, 1, 3, 5), green, 1, 1).part(oval(1, 5, 24, 18, 2.3), ember, 1, 2).part(oval(7, 5, 12, 18, 2.3), ember, 1, 1);
    return a.put(6, 10, " i        i/iii      iii///i iii  iii i/ iiiiiiiiii/  ii iiii").rim().outline();
}
static Art holiday_fir() {
    Art a(32, 46);
    a.part(box(14, 38, 4, 7), wood, 1, 1);
    // k counts down from 2, so the lowest and widest tier comes first and each higher one overlaps
    // it. Tier 2 runs from row 21 to 39 and is 30 wide, tier 0 from row 5 to 19 and is 16 wide.
    for (int k = 3; k--;) a.part(poly({{16, 5 + k * 8}, {24 + k * 3.5, 19 + k * 10}, {8 - k * 3.5, 19 + k * 10}}), green, 1, 2);
    return a.put(14, 1, "  i/iiWii/ iii/ i i")
        .put(12, 16, "cc/bb")
        .put(20, 24, "ii/hh")
        .put(9, 26, "oo/nn")
        .put(17, 34, "cc/bb")
        .put(7, 36, "ii/hh")
        .rim()
        .outline();
}
static Art holiday_lantern() {
    Art a(24, 44);
    a.part(box(2, 2, 2, 41) | box(2, 2, 12, 2), wood, 1, 1)
        .ball(oval(5, 7, 18, 16, 2.2), red, 1.5, 1)
        .part(box(10, 5, 8, 3) | box(10, 22, 8, 3), gold, 1, 1);
    return a.put(12, 12, " ii/iWWi/iWWi/ ii").put(13, 25, "hh/hh/hh/hh/h").rim().outline();
}
static Art holiday_eggs() {
    Art a(28, 24);
    a.ball(oval(3, 5, 9, 12, 2), pink, 1, 1)
        .ball(oval(16, 5, 9, 12, 2), cyan, 1, 1)
        .ball(oval(9, 1, 10, 14, 2), gold, 1, 1)
        .put(10, 7, "w w w w/ w w w w");
    // The basket comes after the eggs and is cut to rows from 13 on, so it hides their lower ends.
    return a.part(oval(1, 4, 26, 19, 2.4) & box(0, 13, 28, 12), "EFI", 1, 2).rim().outline();
}

SPRITES {
    add("home_weapon_board", weapon_board());
    add("home_empty_slot", empty_slot());
    add("home_material_chest", material_chest(false), material_chest(true));
    add("home_chest_closed", room_chest(0));
    add("home_chest_opens", room_chest(1), room_chest(2));
    add("home_chest_open", room_chest(2));
    add("finger_ring", finger_ring(red), finger_ring(cyan), finger_ring(green), finger_ring(violet));
    add("home_broken_motorcycle", motorcycle(true));
    add("motorcycle_idle", motorcycle(false));
    add("motorcycle_run", motorcycle(false), motorcycle(false).move(0, -1));
    add("motorcycle_dead", motorcycle(true));
    add("home_robot_heap", robot_heap());
    add("home_charging_plate", charging_plate());
    add("home_sheep", electric_sheep(0), electric_sheep(1));
    add("home_easel", easel());
    add("home_lucky_cat", lucky_cat(0), lucky_cat(1));
    add("home_globe", globe(0), globe(1), globe(2), globe(3));
    add("home_notice", notice());
    add("home_fish", small_fish(ember), small_fish("pqW"), small_fish(gold));
    add("home_holiday", holiday_pumpkin(), holiday_fir(), holiday_lantern(), holiday_eggs());
    add("weapon_goldfish", fish(ember, 14, 10, 0));
    add("weapon_swordfish", fish(blue, 17, 8, 10));
    add("weapon_moon_carp", fish("hiW", 22, 13, 0));
    add("weapon_shelf_stick",
        pole(wood, 24, [](Art& a) { a.part(leaf(15, 7, 21, 1, 3), wood, 1, 0).part(leaf(19, 8, 24, 12, 4), green, 1, 1); }));
    add("weapon_shallot", pole("klI", 20, [](Art& a) {
            // The middle leaf comes last to lie over the other two.
            for (int y : {2, 12, 7}) a.part(leaf(9, 7.5, 21, y, 3.5), green, 1, 1);
            a.ball(oval(1, 3, 8, 8, 2), "vxI", 1, 1);
        }));
    add("weapon_bamboo", pole("kli", 34, [](Art& a) {
            for (int x : {8, 16, 24}) a.fill(box(x, 6, 1, 3), 'j');
            a.part(leaf(24, 6, 18, 1, 4), green, 1, 1).put(32, 6, "I../II./III");
        }));
}

}  // namespace art
