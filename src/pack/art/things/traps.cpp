/*
 * Draws the floor tiles that act on whoever stands there, a crossbow with its foot, a firework
 * stand and kegs. Plain tiles start from plate, while lava computes each pixel of its tile.
 * Functions that take a number return one frame or one look, and the SPRITES block files them in
 * order. The kegs come back from keg unfinished: the block adds a mark of its own to each and only
 * then outlines it.
 */
#include <cmath>

#include "pack/art/kit/parts.h"

namespace art {

// Floors that do something, and crates that go off. What hurts is warm or sharp; at rest it stays as quiet as the floor.

static Art plate(const char* ramp_of_rim, char ground) {
    Art a(16, 16);
    // Each box covers all but an edge of the one before. The first colour survives in the last row
    // and column, the second in the first row and column; the ramp therefore needs at least two
    // letters.
    return a.fill(box(0, 0, 16, 16), ramp_of_rim[0]).fill(box(0, 0, 15, 15), ramp_of_rim[1]).fill(box(1, 1, 14, 14), ground);
}

static Art spike_plate() {
    Art a = plate("16", '4');
    for (const int x : {3, 10})
        for (const int y : {3, 10}) a.put(x, y, "000/0B0/666");
    return a;
}
static Art spikes() {
    Art a(16, 22);
    // Each spike is seven rows high and the two rows of spikes stand seven apart, so the front
    // tips begin just below the back feet.
    for (const int y : {1, 8})
        for (const int x : {3, 10}) a.put(x, y, " c/ W/ C/CCB/CCB/CBA/CBA");
    return a.move(0, 3).outline();
}

// heat: 0 a crust with dull cracks, 4 all of it molten.
static Art lava(int heat, int flow) {
    Art a(16, 16);
    const double centres[][2] = {{3, 3}, {11, 5}, {5, 11}, {13, 13}};
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 16; ++x) {
            double nearest = 99, second = 99;
            for (auto [cx, cy] : centres) {
                // The remainder gives the shortest way round a tile of 16, so the pattern joins at
                // the edges: from column 15 to a centre at 3 it is 4 pixels, not 12. Flow moves
                // the centres by 4, and after four steps the tile is back where it began.
                const double d = std::hypot(std::remainder(x - cx - flow * 4, 16), std::remainder(y - cy, 16));
                // Second must be settled first, while nearest still holds the old value. With 5
                // and 9 so far, a distance of 3 makes second 5 and then nearest 3.
                second = std::min(second, std::max(nearest, d)), nearest = std::min(nearest, d);
            }
            static constexpr const char* from_crack_to_crust[] = {"aD111", "daD11", "edaD1", "eedaD", "fedda"};
            // On the border between two cells both distances are equal and the index is 0, the
            // crack; further in it rises and is held at 4, the crust. A difference of 2.5 gives
            // 2.375, so index 2, which at heat 2 is 'a'. Heat must stay within 0 to 4.
            a.put(x, y, std::string(1, from_crack_to_crust[heat][std::min(4, int((second - nearest) * .95))]));
        }
    return a;
}

static Art fast_floor(int frame) {
    Art a = plate("1m", 'p');
    for (int k = 0; k < 2; ++k) {
        const Shape chevron = rows(3 + k * 5, 4, "##/.##/..##/...##/...##/..##/.##/##");
        a.fill(chevron, k == frame ? 'o' : 'n');
    }
    return a;
}
// Soft wax, ankle deep.
static Art slow_floor(int kind) {
    Art a(20, 19);
    a.part(oval(0, 1, 20, 18, 3) | oval(kind * 5, 0, 9, 8, 2), "DGH", 1, 1);
    return a.put(3 + kind * 4, 5, " HH/H  H/ DD").put(12 - kind * 4, 12, "HI/DD").mark("pivot", 10, 17);
}

// A crossbow on a turntable, from above; it points right.
static Art launcher() {
    Art a(22, 22);
    // The bow is an oval less the same oval moved three columns left, which leaves a crescent on
    // the right, the side it points to.
    a.part(oval(3, 3, 16, 16, 2), "45B", 1, 1).part(oval(4, 1, 14, 20, 2) - oval(1, 1, 14, 20, 2), gold, 1, 1);
    a.fill(box(9, 2, 1, 18), 'I').part(box(2, 9, 16, 4), wood, 1, 1).put(8, 9, "         e/cccccccccffe/bbbbbbbbbeee/         d");
    return a.outline().centre();
}
static Art launcher_foot() {
    Art a(18, 16);
    return a.part(box(1, 7, 16, 8), stone, 0, 2).part(box(1, 1, 16, 8), pale, 1, 1).put(3, 11, "hh00hh00hh00/h00hh00hh00h").outline();
}

static Art firework_stand(bool loaded) {
    Art a(22, 30);
    const Ramp paper[] = {pink, gold, cyan};
    for (int k = 0; k < 3; ++k) {
        const int x = 3 + k * 6, y = k == 1 ? 1 : 5;
        // Spent, all three sticks start at row 15, and only their stubs show above the stand,
        // which is painted last and hides the lower ends.
        a.fill(box(x + 1, loaded ? y + 10 : 15, 1, 10), 'F');
        if (loaded)
            a.part(box(x, y + 4, 4, 9), paper[k], 1, 1)
                .part(poly({{x - 1, y + 5}, {x + 2, y - 1}, {x + 5, y + 5}}), red, 1, 1)
                .put(x, y + 8, "WWW8");
    }
    return a.part(box(2, 20, 18, 9), red, 1, 2).part(box(1, 19, 20, 2), gold, 1, 0).put(8, 22, "  i/ iWi/iWWWi/ iWi/  i").rim().outline();
}

static Art keg(Ramp body, Ramp hoop, const char* sign) {
    Art a(18, 23);
    // The hoops are boxes across the whole canvas, cut to what is already drawn, so they follow
    // the barrel's bulge. The barrel has to come first.
    a.ball(oval(1, 4, 16, 18, 3.2), body, 1.4, 2).part((box(0, 8, 18, 1) | box(0, 19, 18, 1)) & a.drawn(), hoop, 0, 0, false);
    return a.part(oval(2, 3, 14, 5, 2.4), hoop, 1, 1).fill(oval(4, 4, 10, 3, 2.2), body.lo).put(5, 10, sign).rim();
}

// The warming frames raise the heat from 0 to 3 and stand still; the burning ones hold it at 4 and
// flow.
SPRITES {
    add("spike_plate", spike_plate());
    add("spikes", spikes());
    add("lava_warms", lava(0, 0), lava(1, 0), lava(2, 0), lava(3, 0));
    add("lava_burns", lava(4, 0), lava(4, 1), lava(4, 2), lava(4, 3));
    add("fast_floor", fast_floor(0), fast_floor(1));
    add("slow_floor", slow_floor(0), slow_floor(1), slow_floor(2));
    add("launcher", launcher());
    add("launcher_foot", launcher_foot());
    add("firework_stand", firework_stand(true));
    add("firework_stand_spent", firework_stand(false));
    add("powder_keg", keg(red, steel, "    i/   ii/  iii i/ iiWiii/ iWWWii/ iWWWWi/  iWWi").put(8, 1, "  I/ I/I/I").outline());
    add("gas_keg", keg(green, dark, " WWWWWW/WWWWWWWW/W00WW00W/W00WW00W/WWW00WWW/ WWWWWW/ W WW W").put(7, 1, " l/   l/ l").outline());
    add("frost_keg", keg(blue, steel, "   W/ W W W/  WWW/WWWoWWW/  WWW/ W W W/   W").put(3, 8, "C  C      CC/C         C").outline());
}

}  // namespace art
