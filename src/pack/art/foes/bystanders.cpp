// What can be hit without being one of a place's foes: ore, chests with something in them, things to practise on.
#include "pack/art/foes/creature.h"

namespace art {

using namespace creature;

// Works on the caller's picture and hands the same one back. The energy and rich ores end with
// this heap, and spent_ore consists of it alone on an equally large canvas, so when they break the
// rubble stays where it was.
static Art& rubble(Art& a, Ramp ore) {
    a.part(oval(2, 24, 11, 7, 2.6), stone, 1, 2).part(oval(19, 25, 12, 6, 2.6), stone, 1, 2).part(oval(10, 23, 11, 8, 2.4), "567", 1, 2);
    return a.put(6, 26, {ore.mid}).put(14, 26, {ore.hi, ore.mid}).put(24, 27, {ore.mid});
}
static Art spent_ore(Ramp ore) {
    Art a(34, 32);
    return rubble(a, ore).rim().outline();
}
static Art coin_ore() {
    Art a(34, 32);
    a.part(poly({{2, 22}, {7, 12}, {17, 8}, {27, 12}, {32, 23}, {29, 31}, {4, 31}}), "567", 1, 3);
    // Only the first pair needs its type; the rest of the list is read as the same.
    for (auto [x, y] : {std::pair{7, 16}, {15, 7}, {20, 17}, {12, 23}}) a.part(oval(x, y, 7, 7, 2), ember, 1, 1).put(x + 3, y + 2, "f/f/f");
    return a.rim().outline();
}
static Art energy_ore() {
    Art a(34, 32);
    // The outer crystals come first and the middle one last, so it stands in front. Each step from
    // the middle costs four in reach: 27, 23, 19. k % 2 is -1 for -1, which still counts as true,
    // so both neighbours of the middle are cyan.
    for (int k : {-2, 2, -1, 1, 0}) a.part(ray(17, 29, -pi / 2 + k * .4, 3, 27 - std::abs(k) * 4, 5), k % 2 ? cyan : Ramp("noW"), 1, 1);
    return rubble(a, cyan).rim().outline();
}
static Art rich_ore() {
    Art a(34, 32);
    a.part(poly({{4, 28}, {3, 14}, {9, 9}, {14, 14}, {15, 28}}), gold, 1, 2)
        .part(poly({{18, 28}, {21, 11}, {27, 8}, {31, 15}, {29, 28}}), gold, 1, 2);
    a.part(poly({{10, 28}, {10, 7}, {16, 1}, {23, 6}, {23, 28}}), "hiW", 1, 3)
        .put(13, 8, " W/WWW/ W")
        .put(15, 17, "cb/ba")
        .put(25, 15, "ut/ts");
    return rubble(a, gold).rim().outline();
}

// The plain chest, once it has stopped pretending.
static Art mimic(Pose p) {
    Art a(32, 34);
    // gape is the number of rows between chest and lid: 5 and 7 in turn while it moves about, 10
    // to bite. The lid, its straps, the upper teeth and the eyes all take it off their row, so
    // they rise together.
    const int y = 20 + p.bob, gape = p.fallen ? 2 : p.strikes() ? 10 : 5 + p.beat % 2 * 2;
    boots(a, 8, 30, p.feet, gold, 11);
    a.fill(box(7, y - gape, 18, gape + 1), 'a')
        .part(oval(6, y - gape - 8, 20, 16, 3) & box(0, 0, 32, y - gape), wood, 1, 0)
        .part(box(6, y, 20, 9), wood, 0, 2);
    for (int x : {7, 22}) a.part((box(x, 0, 3, y - gape) | box(x, y, 3, 9)) & a.drawn(), gold, 1, 1, false);
    a.part(box(6, y, 20, 2), gold, 0, 1);
    // The lower teeth stand one column to the right of the upper ones, so that the two rows would
    // mesh.
    for (int x = 7; x < 25; x += 4) a.put(x, y - gape, "WW/W").put(x + 1, y - 2, " W/WW");
    a.part(line({{16, y - 2}, {24, y}, {27, y + 5 + p.swing()}}, 3), pink, 1, 1);
    return eyes(a, 11, y - gape - 6, 2, p).rim().outline();
}

// A strongbox with a cushion on top. Its front is a shutter: `open` of its eight rows are up.
static Art battery_chest(int open, bool wrecked = false) {
    Art a(30, 24);
    slab(a, 2, 5, 26, 18, 7, wrecked ? deep : blue, wrecked ? stone : tin);
    for (int x : {2, 25}) a.part(box(x, 12, 3, 11), wrecked ? stone : gold, 1, 1);
    // The dark opening grows upwards from row 20. At 2 it covers rows 19 and 20, at 5 rows 16 to
    // 20 and with them the lower two slats, at 8 the whole front; at 0 it has no height.
    a.put(7, 14, "pppppppppppppppp//pppppppppppppppp//pppppppppppppppp").fill(box(7, 21 - open, 16, open), '0');
    // Tested before open, since a wreck is drawn with its shutter up and would otherwise show the
    // coins of an opened chest.
    if (wrecked)
        return a.fill(oval(7, 6, 16, 5, 2), '0').put(9, 2, " 6      6/ 66  5 66/ 65  5565/ 55  555").put(11, 8, "e   d  e").rim().outline();
    if (open) return a.fill(oval(7, 6, 16, 5, 2), '0').put(9, 18, "bcb  bcb  bcb").rim().outline();
    return a.part(oval(5, 4, 20, 7, 3), red, 1, 1).put(5, 9, "i                  i").rim().outline();
}
static Art battery_turret(Pose p) {
    Art a(26, 22);
    const int y = 3 + p.bob;
    a.part(box(10, 14, 6, 7), tin, 1, 1)
        .ball(oval(3, y, 20, 16, 2.5), gold, 1, 1.6)
        .fill(oval(7, y + 3, 14, 7, 3), '0')
        .put(11, y - 2, "cb/bb");
    return glare(a, 10, y + 5, 3, p).rim().outline();
}
static Art battery_barrel(int length, int thick) {
    Art a(length + 2, thick + 4);
    a.part(box(1, 2, length, thick), tin, 1, 1).part(box(length - 2, 1, 3, thick + 2), red, 1, 1);
    // The two barrel frames differ in size, 14 by 8 and 17 by 6. Taking the pivot from the height
    // keeps it on the barrel's middle line in both, at row 4 and row 3.
    return a.outline().mark("pivot", 0, a.h / 2);
}

static Art stake(int lean) {
    Art a(30, 40);
    a.part(oval(6, 33, 18, 6, 2.4), stone, 1, 2).part(poly({{13 + lean, 3}, {17 + lean, 3}, {17, 36}, {13, 36}}), wood, 1, 1);
    // The foot of the post stays still, and the target, lower than the top, goes only two thirds
    // as far. Whole numbers drop the rest: a lean of 4 moves it 2, -2 moves it -1, and 1 not at
    // all.
    const int x = 4 + lean * 2 / 3;
    a.part(oval(x, 7, 22, 22, 2), "ghi", 1, 1)
        .fill(oval(x + 3, 10, 16, 16, 2), 'W')
        .fill(ring(x + 3, 10, 16, 16, 2) | oval(x + 8, 15, 6, 6, 2), 'b');
    return a.rim().outline();
}
static Art straw_dummy() {
    Art a(32, 38);
    a.part(box(14, 26, 3, 10) | box(10, 35, 11, 2), wood, 1, 1).part(box(3, 17, 26, 2), wood, 1, 1);
    both(a, poly({{6, 18}, {1, 14}, {2, 18}, {1, 22}}), gold, 1, 1)
        .part(poly({{10, 26}, {22, 26}, {24, 32}, {19, 30}, {16, 33}, {12, 30}, {8, 32}}), gold, 1, 1);
    a.part(oval(8, 14, 16, 15, 3), "EFI", 1, 2)
        .fill(box(9, 25, 14, 1), 'D')
        .put(13, 19, "b  b/ bb/ bb/b  b")
        .part(oval(10, 4, 12, 11, 2.4), "EFI", 1, 2);
    return a.put(12, 9, "00   00/00   00//  D D").part(poly({{11, 1}, {20, 1}, {23, 7}, {9, 7}}), tin, 1, 1).rim().outline();
}

// A ring of thorns on the floor under an elite.
static Art elite_ring(int turn) {
    Art a(36, 22);
    a.fill(ring(5, 4, 26, 14, 1.4), 'b');
    for (int k = 0; k < 8; ++k) {
        // Eight thorns stand 45 degrees apart and each turn adds 15, so after the third frame the
        // ring is back where it began. The 3. matters: whole-number division would leave all three
        // frames alike.
        const double way = (k + turn / 3.) * pi / 4;
        a.fill(oval(16.5 + std::cos(way) * 14.5, 9.5 + std::sin(way) * 8.2, 3, 3, 1.2), 'f');
    }
    return a.centre();
}

// What a charging foe pushes ahead of itself, on all sides.
static Art rush(int turn) {
    Art a(44, 44);
    // Six rays lie 60 degrees apart and a turn shifts them by 30, so two frames are enough for a
    // loop.
    for (int k = 0; k < 6; ++k) a.fill(ray(22, 22, (k + turn * .5) * pi / 3, 15, 22, 3), 'f');
    return a.fill(ring(6, 6, 32, 32, 2), 'e').fill(ring(7, 7, 30, 30), 'i').centre();
}

// The shell of light around a foe that nothing can hurt just now.
static Art guard() {
    Art a(42, 46);
    a.fill(ring(1, 1, 40, 44, 2), 'h').fill(ring(2, 2, 38, 42), 'i');
    // The bright inner ring is kept only in the upper left corner, where it reads as a glint on
    // the shell.
    return a.fill(ring(5, 5, 32, 36, 1.5) & box(0, 0, 18, 18), 'W').centre();
}

// How far a healer reaches.
static Art healing_wave() {
    Art a(96, 96);
    a.fill(ring(1, 1, 94, 94, 1.5), 'k');
    // Ten sparks, 36 degrees apart. 46 is one less than the middle column because each spark is
    // three pixels wide and is placed by its corner.
    for (int k = 0; k < 10; ++k) a.put(46 + int(std::cos(k * pi / 5) * 40), 46 + int(std::sin(k * pi / 5) * 40), " l/lWl/ l");
    return a.centre();
}

// The last frame of battery_chest_opens is the same drawing as battery_chest_open, so going from
// one to the other shows no jump. Each spent ore has to be given the ramp of its living one.
SPRITES {
    add("foe_guard", guard());
    add("foe_healing_wave", healing_wave());
    add("coin_ore_idle", coin_ore());
    add("coin_ore_dead", spent_ore(ember));
    add("energy_ore_idle", energy_ore());
    add("energy_ore_dead", spent_ore(cyan));
    add("rich_ore_idle", rich_ore());
    add("rich_ore_dead", spent_ore(gold));
    add_creature("mimic", mimic, belly_up, false);
    add("battery_chest", battery_chest(0));
    add("battery_chest_opens", battery_chest(2), battery_chest(5), battery_chest(8));
    add("battery_chest_open", battery_chest(8));
    add("battery_chest_wrecked", battery_chest(8, true));
    add_creature("battery", battery_turret, topples, false);
    add("battery_barrel", battery_barrel(12, 4), battery_barrel(15, 2));
    add("stake_idle", stake(0));
    add("stake_hurt", stake(4), stake(-2), stake(1));
    add("straw_dummy_idle", straw_dummy());
    add("foe_elite_ring", elite_ring(0), elite_ring(1), elite_ring(2));
    add("foe_rush", rush(0), rush(1));
}

}  // namespace art
