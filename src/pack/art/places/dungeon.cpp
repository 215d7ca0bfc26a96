/*
 * Paints what the places have in common: the lit edges of rock and the gates, once for each of
 * eight sets of colours, and then single large pieces, splinters and fog. The table in SPRITES
 * drives the first part: a Masonry row gives the colours to rims() and gate(), and its prefix
 * makes the names. The castle's prefix is empty, so its rims are plain "wall_rim" while its gates
 * are called "castle_gate".
 */
#include <cmath>

#include "pack/art/places/places.h"

namespace art {

// What every place needs to join its floors, walls and passages.

struct Masonry {
    // Joined to the rest of the name as it stands, so it must bring its own underscore or be
    // empty.
    std::string place;  // the first part of its pictures' names
    // The edge goes to rims(), the other four to gate(). All are of one type and filled by
    // position, so two swapped in the table would still compile.
    Ramp edge, front;
    Ramp post, band, gem;
};

// A rock's light edges towards the open: to the north 1, east 2, south 4, west 8.
static std::vector<Art> rims(Ramp r) {
    std::vector<Art> all;
    // Sides are added up, so north and east together are 3. Nothing is made for 0, rock with no
    // open side, and the picture for a sum therefore sits at index sum - 1. North and south are
    // painted after east and west and win the corners.
    for (int sides = 1; sides < 16; ++sides) {
        Art a(16, 16);
        if (sides & 2) a.fill(box(14, 0, 1, 16), r.mid).fill(box(15, 0, 1, 16), r.lo);
        if (sides & 8) a.fill(box(0, 0, 1, 16), r.hi).fill(box(1, 0, 1, 16), r.mid);
        if (sides & 1) a.fill(box(0, 0, 16, 1), r.hi).fill(box(0, 1, 16, 1), r.mid);
        if (sides & 4) a.fill(box(0, 14, 16, 1), r.mid).fill(box(0, 15, 16, 1), r.hi);
        all.push_back(a);
    }
    return all;
}

// One of the five posts that shut a passage; sunk, its cap lies flush with the floor.
static Art gate(const Masonry& m, int height) {
    Art a(16, 34);
    a.part(box(1, 25, 14, 8), m.front, 1, 1).fill(box(3, 27, 10, 4), '0');
    // Sunk, the post is a cap inside the dark hole. Returning here skips rim and outline, which
    // would lift it off the floor.
    if (!height) return a.part(box(4, 27, 8, 3), m.band, 1, 1);
    const int top = 30 - height;
    // Top and height cancel out, so the shaft ends at row 30 whatever the height, and the post
    // seems to slide out of its hole. At 26 the tip is at row 1, which leaves one row for the
    // outline; a taller post needs a taller canvas.
    a.part(box(3, top + 4, 10, height - 3), m.post, 1, 2).fill(box(7, top + 5, 1, height - 5), m.post.lo);
    if (height > 16) a.part(box(2, 24, 12, 3), m.band, 1, 1);
    a.part(poly({{8, double(top - 3)}, {14, double(top + 3)}, {14, double(top + 6)}, {2, double(top + 6)}, {2, double(top + 3)}}), m.band,
           1, 1);
    // At a height of 14 this medal would cover rows 24 to 31 and hang over the socket, so it waits
    // for the full post.
    if (height > 16) a.part(oval(4, top + 8, 8, 8, 2), m.band, 1, 1).part(oval(6, top + 10, 4, 4, 2), m.gem, 1, 0, false);
    return a.rim().outline();
}

// The castle's kings lie under such lids.
static Art broad_column() {
    Art a(34, 34);
    a.part(box(1, 17, 32, 16), stone, 1, 3).fill(box(2, 23, 30, 1), '3').part(box(1, 2, 32, 16), pale, 1, 1);
    a.fill(box(5, 5, 24, 9) - box(6, 6, 22, 7), '6').part(oval(12, 6, 10, 7, 2), "567", 1, 1, false);
    return a.put(6, 27, "333   333   333   333").rim().outline();
}

static Art fallen_column() {
    Art a(46, 22);
    a.part(box(5, 5, 34, 14), stone, 2, 3);
    for (int y : {9, 13}) a.fill(box(6, y, 32, 1), '4');
    a.part(oval(1, 3, 9, 17, 2.2), pale, 1, 1).part(oval(3, 7, 5, 9, 2), "567", 1, 1, false).part(box(36, 2, 5, 18), stone, 1, 2);
    return a.part(poly({{41, 6}, {45, 10}, {41, 17}}), stone, 0, 1).put(20, 7, "3/ 3/ 33/   3").rim().outline();
}

// Eighteen units of seal: the lamplighter's eight lamps, and the evening between them.
static Art great_seal() {
    Medallion m(288, {141, 138, 121, 119, 86, 84, 40, 37}, 'W');
    // The motifs sit between the circles given above: points from 88 to 112 between 86 and 119,
    // needles from 42 to 82 between 40 and 84. Move a circle and its motif must move too.
    m.art.fill(m.around(8, {{88, -9}, {112, 0}, {88, 9}, {92, 0}}), 'W').fill(m.around(8, {{42, -2}, {82, 0}, {42, 2}}), 'W');
    return m.art.fill(m.around(32, {{124, -1}, {135, -1}, {135, 1}, {124, 1}}), 'W').fill(m.around(16, {{18, -3}, {35, 0}, {18, 3}}), 'W');
}

// A bank of fog: a few puffs whose edges are torn to shreds.
static Art cloud(const std::vector<std::pair<int, int>>& puffs) {
    constexpr int w = 112, h = 52;
    Art a(w, h);
    const auto shreds = [](int x, int y) {
        return std::sin(x * .31 + std::sin(y * .9) * 1.7) + std::sin(x * .83 + y * .53) * .6 + std::sin(y * 1.7 - x * .19) * .5;
    };
    const auto thickness = [&](int x, int y) {
        double most = 0;
        for (auto [left, size] : puffs) {
            const double across = (x - left - size * .9) / (size * .95), up = (y - h / 2.) / (size * .62);
            most = std::max(most, 1 - across * across - up * up);
        }
        // The noise adds at most .22 * 2.1, about .46. That passes the lowest step of .3 even away
        // from the puffs, so loose wisps can form there, but the denser colours need a puff.
        return most + .22 * shreds(x, y);
    };
    // Steps must rise, as each denser colour is painted over the thinner one. The value is
    // captured under its own name because C++17 lambdas can't capture a structured binding.
    for (const auto& [least, colour] : {std::pair{.3, '5'}, {.62, '6'}, {.95, '7'}})
        a.fill({[&, least = least](int x, int y) { return thickness(x, y) > least; }}, colour);
    return a;
}

SPRITES {
    for (const Masonry& m :
         {Masonry{"", "067", deep, wood, gold, red}, Masonry{"garden_", "0jk", deep, wood, gold, green},
          Masonry{"mine_", "0DG", "234", steel, gold, ember}, Masonry{"observatory_", "0AC", "345", blue, gold, cyan},
          Masonry{"ice_house_", "0qr", "pmq", steel, "qrC", cyan}, Masonry{"chandlery_", "0EF", "DaE", wood, bone, ember},
          Masonry{"churchyard_", "078", "234", "25A", pale, green}, Masonry{"fair_", "0vw", "1sv", red, gold, pink}}) {
        add(m.place + "wall_rim", rims(m.edge));
        const Art up = gate(m, 26), half = gate(m, 14), down = gate(m, 0);
        const std::string name = (m.place.empty() ? "castle_" : m.place) + "gate";
        add(name, up);
        add(name + "_open", down);
        add(name + "_rises", down, half, up);
        add(name + "_sinks", up, half, down);
    }
    add("broad_column", broad_column());
    add("fallen_column", fallen_column());
    add("great_seal", great_seal());
    add("splinter", Art(6, 4).part(box(1, 1, 4, 2), wood, 1, 1).outline(),
        Art(5, 5).part(poly({{1, 1}, {4, 2}, {2, 4}}), wood, 1, 1).outline(), Art(8, 4).part(box(1, 1, 6, 1), "DEF", 0, 0).outline());
    add("fog", cloud({{4, 20}, {22, 34}, {52, 22}}), cloud({{2, 16}, {16, 28}, {44, 30}, {66, 16}}), cloud({{8, 30}, {40, 18}, {58, 22}}));
}

}  // namespace art
