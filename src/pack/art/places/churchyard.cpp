/*
 * Paints the pictures of the churchyard and registers them at the end under names that start with
 * "churchyard". A picture is built from the back to the front, and what stands upright ends with
 * outline(), once its silhouette is complete; the seal and the sunken graves belong to the floor
 * and have none. The lancet shape is shared by window() and view(), which keeps the scene inside
 * its frame. The two lights take a flicker of 0 or 1 and are registered with both phases.
 */
#include <tuple>

#include "pack/art/places/places.h"

namespace art {

// The lamplighters are buried here, each with a lamp. Nobody fills them, and they burn.
constexpr Ramp iron = "125", yew = "1jk", worn = "567";

// Turf, and what is left of the paths.
static Art ground(const std::vector<Plate>& flags, const std::string& growth = "") {
    Art a = Art(16, 16).fill(box(0, 0, 16, 16), '4');
    // Each flag is painted twice, the dark copy one row lower, so that a dark lower edge remains.
    // For {1, 2, 13, 10} the stone fills rows 2 to 11 and the shade shows in row 12. An empty list
    // leaves plain turf.
    for (auto [x, y, w, h] : flags) a.fill(oval(x, y + 1, w, h, 3.5), '2').fill(oval(x, y, w, h, 3.5), '5');
    return a.put(2, 2, growth);
}

// A hedge of yew has grown over the wall.
static Art wall_top(int shift) {
    Art a = Art(16, 16).fill(box(0, 0, 16, 16), '1');
    // The shift moves just the clump at x = 0, by one row, and the leaf below goes from column 4
    // to 10. That is enough to make two tiles that still fit the same neighbours.
    for (auto [x, y] : {std::pair{0, 0}, {8, 1}, {1, 8}, {8, 8}}) a.part(oval(x, y + (x ? 0 : shift), 8, 7, 2), "12j", 2, 1, false);
    return a.put(4 + shift * 6, 4, shift ? "k" : "a");
}

static Art wall_face(int w = 16, const std::string& tablet = "") {
    Art a(w, 32);
    courses(a, "01111111111111111165333333333220");
    // Bars stand in columns 2, 6, 10 and 14, so the spacing of four runs on from one tile to the
    // next. They end at row 17, right above the coping of the low wall.
    for (int x = 1; x < w; x += 4) a.fill(box(x + 1, 5, 1, 13), '5').put(x, 3, " 6/565");
    // The stones fill rows 20 to 28: an upright joint in column 9 and a level one at row 24 to the
    // left of it. Width is taken in steps of 16, so a window's wall of 32 repeats the same stones.
    for (int x = 0; x < w; x += 16) a.fill(box(x + 9, 20, 1, 9) | box(x, 24, 9, 1), '2').put(x + 10, 21, "444").put(x + 1, 25, "444");
    return a.fill(box(0, 8, w, 1), '4').put(2, 12, tablet);
}

// Two tall ovals, 11 columns apart, overlap in a pointed arch from column 5 to 26, centred in the
// 32 of the window. The box cuts it flat after row 24, where the sill begins.
static const Shape lancet = oval(-6, 2, 33, 50, 2) & oval(5, 2, 33, 50, 2) & box(0, 0, 32, 25);
static Art view(Art a) {
    evening(a, lancet, 18);
    // Branches and ground are cut to the lancet, because the ground is as wide as the whole
    // picture and would run over the wall. The two put() calls have no such mask; their places are
    // chosen to lie within the arch.
    a.fill(lancet & (line({{10, 25}, {11, 16}, {8, 12}}) | line({{11, 17}, {15, 12}, {18, 11}}) | box(0, 23, 32, 2)), '0');
    return a.put(20, 19, " 00/0000/0000/0000").put(15, 8, "0 0/ 0");
}
static Art window() {
    Art a = wall_face(32);
    // The surround is the lancet grown three times, and the dark fill covers all but its outer two
    // steps. The sill comes last, over the foot of the surround.
    a.part(grow(grow(grow(lancet))), worn, 1, 1).fill(grow(lancet), '0').part(box(1, 25, 30, 3), worn, 1, 1);
    return a.put(2, 16, " j/jk/ jj/kj/ jjk/jkj/ jjjk/jk jj");
}

static Art obelisk() {
    Art a(24, 42);
    slab(a, 1, 31, 22, 10, 4, stone, pale).part(poly({{12, 1}, {17, 7}, {19, 34}, {5, 34}, {7, 7}}), pale, 1, 3);
    a.put(10, 12, "  5/ 55/5555/5  5/ 55").put(8, 21, "55 5555//5555 55//555 555");
    return a.put(3, 27, "  k/ kj/ jk/kjj k/jkjkj/ j jj").rim().outline();
}

// Somebody of importance, asleep on his own lid.
static Art tomb() {
    Art a(30, 30);
    slab(a, 1, 4, 28, 25, 14, stone, worn)
        .part(oval(9, 7, 18, 8, 3), pale, 1, 1)
        .part(oval(3, 6, 8, 8, 2), pale, 1, 1)
        .part(box(24, 4, 3, 6), pale, 1, 1);
    // The ovals would reach below the tomb's foot; the mask ends them after row 26, so the niches
    // have round heads and flat floors. Six wide at steps of eight, they leave two columns of
    // stone between them.
    for (int x : {4, 12, 20}) a.fill(oval(x, 20, 6, 12, 2) & box(0, 0, 30, 27), '3');
    return a.put(5, 9, "5 5").put(14, 8, " 8/868").put(1, 25, "k/jk k/jjkj").rim().outline();
}

static Art headstones() {
    Art a(46, 27);
    // The yew is drawn before the stones, which then stand in front of it and leave its lowest
    // rows showing at their feet.
    a.part(oval(1, 20, 44, 6, 3), yew, 1, 1).part(oval(3, 5, 12, 14, 2) | box(3, 12, 12, 11), pale, 1, 2);
    a.part(poly({{18, 5}, {24, 1}, {30, 6}, {28, 23}, {17, 22}}), worn, 1, 2)
        .part(poly({{32, 12}, {37, 9}, {39, 13}, {43, 11}, {43, 23}, {32, 23}}), pale, 1, 2);
    return a.put(6, 10, "555555//55 555//5555").put(21, 7, "  4/ 444/44 44/ 444//44444").put(35, 16, "55555//555").rim().outline();
}

static Art coffin() {
    Art a(22, 27);
    a.part(poly({{7, 1}, {15, 1}, {20, 8}, {16, 26}, {6, 26}, {2, 8}}), wood, 1, 2)
        .part(poly({{8, 4}, {14, 4}, {17, 9}, {14, 23}, {8, 23}, {5, 9}}), "EFI", 0, 1);
    return a.put(9, 7, "  h/ hh/hiih/ gg//gggg").rim().outline();
}

static Art lilies() {
    Art a(16, 23);
    a.put(2, 1, "     C C/C C  CiC/CiC   C/ C    k   C C/  k   k   CiC/   k  k  k C/    k k k/     kkk")
        .part(oval(3, 11, 10, 9, 2.2) | box(5, 9, 6, 13), violet, 1, 2);
    return a.part(box(4, 20, 8, 2), violet, 1, 1).rim().outline();
}

static Art lamp(int flicker) {
    Art a(22, 39);
    a.part(box(4, 4, 2, 31) | line({{4, 4}, {7, 1}, {13, 1}, {15, 4}}, 2), "356", 1, 0).part(oval(1, 33, 9, 5), stone, 1, 1);
    a.part(poly({{15, 6}, {21, 11}, {9, 11}}), "356", 1, 1)
        .fill(box(11, 11, 8, 9), 't')
        .fill(oval(12, 12 - flicker, 6, 8 + flicker, 1.8), 'u');
    return a.fill(oval(13.5, 15 - flicker, 3, 4 + flicker, 2), 'W').part(box(10, 20, 10, 2), "356", 1, 0).outline();
}

// A moth, as on every stone here.
static Art seal() {
    Medallion m(96, {46, 42}, '5');
    const Shape wing = poly({{46, 30}, {24, 12}, {13, 20}, {20, 34}, {32, 36}, {25, 48}, {36, 53}, {46, 38}});
    // The wing stops at column 46 and its mirror image begins at about 50. The body, columns 45 to
    // 50, bridges the gap and makes one moth of the halves, so that the line around it runs
    // unbroken.
    const Shape moth = wing | mirror(wing, 96) | oval(45, 22, 6, 26, 2);
    m.art.fill(grow(moth) - moth, '5').fill(ring(22, 20, 10, 8) | ring(64, 20, 10, 8) | oval(45, 22, 6, 26, 2), '5');
    return m.art;
}

static Art graves() {
    Art a(76, 44);
    // The dark copy lies one pixel to the right and below, and gives the slab its thickness in the
    // turf. Weeds start one column left of the slab, to break its straight edge.
    for (auto [x, y] : {std::pair{3, 6}, {28, 2}, {53, 8}}) {
        a.fill(box(x + 1, y + 1, 20, 33), '2').part(box(x, y, 20, 33), "356", 1, 1, false).fill(ring(x + 6, y + 4, 8, 8), '3');
        a.put(x + 4, y + 16, "3333 3333333//333333 3333// 333 33333").put(x - 1, y + 27, " j/jj j/jjjjk/ jjjjj j/j jjjjjj");
    }
    // The crack runs from column 29 to 47 and so crosses just the middle slab, which spans 28 to
    // 47.
    return a.fill(line({{29, 24}, {36, 20}, {39, 23}, {47, 17}}), '2');
}

static Art dead_tree() {
    Art a(34, 44);
    a.part(poly({{10, 43}, {14, 36}, {14, 20}, {20, 20}, {20, 36}, {25, 43}}) | line({{15, 22}, {8, 14}, {7, 6}}, 3) |
               line({{17, 22}, {21, 12}, {28, 8}}, 3),
           "DGH", 1, 2);
    a.part(line({{8, 14}, {2, 11}}) | line({{8, 8}, {13, 2}}) | line({{21, 13}, {19, 3}}) | line({{29, 8}, {32, 2}}) |
               line({{20, 25}, {29, 20}}),
           "DGH", 0, 0);
    return a.fill(oval(15, 26, 4, 6, 2), '0').put(15, 28, "i  i").rim().outline();
}
static Art grave_light(int flicker) {
    Art a(22, 20);
    a.part(oval(2, 2, 11, 12, 2) | box(2, 8, 11, 10), worn, 1, 2).put(5, 7, "44444//444").part(oval(1, 15, 20, 4), yew, 1, 1);
    // The flame leans left or right while its lower two rows are the same in both phases. Those
    // rows lie on the red glass, so the flame has to be drawn after it.
    return a.part(box(14, 11, 6, 7), red, 1, 1).put(15, 8, flicker ? "  i/ ii/ iW/ WW/ ff" : " i/ ii/ Wi/ WW/ ff").outline();
}
static Art spade() {
    Art a(22, 26);
    a.part(line({{14, 3}, {11, 15}}, 2) | box(12, 1, 6, 2), "EFI", 1, 1).part(poly({{8, 13}, {16, 15}, {14, 22}, {7, 20}}), steel, 1, 1);
    // The mound begins at row 18 and the blade reaches down to about 22, so drawing the earth last
    // buries the tip.
    return a.part(oval(1, 18, 20, 12, 2) & box(0, 0, 22, 25), wood, 1, 2).put(5, 21, "I I/III").rim().outline();
}
static Art bell() {
    Art a(16, 26);
    a.part(box(1, 2, 14, 2) | box(7, 3, 2, 4), wood, 1, 1)
        .part(oval(4, 6, 8, 10, 2) | poly({{4, 11}, {12, 11}, {15, 18}, {1, 18}}), gold, 1, 2);
    return a.put(7, 18, "gg/ I/ I/ I/ b/ b").outline();
}

SPRITES {
    add("churchyard_floor", ground({}, "//////    j j/     j"), ground({{1, 2, 13, 10}}), ground({}), ground({{1, 1, 7, 6}, {7, 8, 8, 6}}),
        ground({}, "j j j/ jjj////////       j j/        j"), ground({}, "///    6/   676/    6/    j j/    jj"));
    add("churchyard_wall_top", wall_top(0), wall_top(1));
    add("churchyard_wall_face", wall_face(), wall_face(16, "  j/ jk  j/ jj jk/kjjjj/ jjk/  jj  j/ kj jjk/  jjjj/   jk/   j/  kj/   j"));
    add_window("churchyard", window(), view);
    add("churchyard_column", obelisk());
    add("churchyard_block", tomb());
    add("churchyard_obstacle", headstones());
    add("churchyard_crate", coffin());
    add("churchyard_pot", lilies());
    add("churchyard_lamp", lamp(0), lamp(1));
    add("churchyard_floor_seal", seal());
    add("churchyard_graves", graves());
    add("churchyard_tree", dead_tree());
    add("churchyard_grave_light", grave_light(0), grave_light(1));
    add("churchyard_spade", spade());
    add("churchyard_bell", bell());
}

}  // namespace art
