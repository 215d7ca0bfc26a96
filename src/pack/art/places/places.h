// What the garden, the mine and the observatory share, and how foes and bosses come into the atlas.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

#include "pack/art/kit/parts.h"

namespace art {

// A name of their own, as other drawings have lines and rings too.
namespace places {

using std::numbers::pi;

inline constexpr Ramp coal = "125", grate = "46B", heat = "dei", molten = "eiW";

// Furniture must not pass for a foe or a shot in a crowd: its brass and its fire are two steps darker than theirs.
inline constexpr Ramp old_brass = "DgF", low_fire = "ade";

// Shapes.

using Points = std::vector<std::pair<double, double>>;

// From point to point, one pixel after the other.
inline Shape line(const Points& points, int thick = 1) {
    std::vector<std::pair<int, int>> dots;
    for (size_t i = 1; i < points.size(); ++i) {
        auto [x, y] = points[i - 1];
        const double dx = points[i].first - x, dy = points[i].second - y, steps = std::max({std::abs(dx), std::abs(dy), 1.});
        for (int k = 0; k <= steps; ++k) dots.push_back({std::lround(x + dx * k / steps), std::lround(y + dy * k / steps)});
    }
    return {[=](int px, int py) {
        auto covers = [=](auto dot) { return px >= dot.first && px < dot.first + thick && py >= dot.second && py < dot.second + thick; };
        return std::any_of(dots.begin(), dots.end(), covers);
    }};
}

inline Shape ring(double x, double y, double w, double h, double thick = 1) {
    return oval(x, y, w, h, 2) - oval(x + thick, y + thick, w - 2 * thick, h - 2 * thick, 2);
}

// A ray of some circle: it stands so far from the middle, on a foot so wide.
inline Shape ray(double x, double y, double way, double from, double to, double wide) {
    const double c = std::cos(way), s = std::sin(way), fx = x + c * from, fy = y + s * from;
    return poly({{x + c * to, y + s * to}, {fx - s * wide, fy + c * wide}, {fx + s * wide, fy - c * wide}});
}

// A part and its reflection.
inline Art& both(Art& a, const Shape& s, Ramp r, int lit = 1, int dim = 2) {
    return a.part(s, r, lit, dim).part(mirror(s, a.w), r, lit, dim);
}

// Stone.

struct Plate {
    int x, y, w, h;
};
inline Art paving(const std::vector<Plate>& plates, Ramp r) {
    Art a(16, 16);
    for (auto [x, y, w, h] : plates) {
        a.fill(box(x, y, w, h), r.mid).fill(box(x, y + h - 1, w, 1) | box(x + w - 1, y, 1, h), r.lo);
        a.fill(box(x + 1, y, w / 2 - 1, 1) | box(x, y + 1, 1, h / 3 - 1), r.hi);
    }
    return a;
}

// One letter for each row, from the top.
inline Art& courses(Art& a, const std::string& letters) {
    for (int y = 0; char c : letters) a.fill(box(0, y++, a.w, 1), c);
    return a;
}

// Worn into the middle of a room, seen at a slant: rings, and whatever they hold.
struct Medallion {
    Art art;
    double x, y;

    Medallion(int size, const std::vector<int>& radii, char letter) : art(size, size * 7 / 10), x(art.w / 2.), y(art.h / 2.) {
        for (double r : radii) art.fill(ring(x - r, y - r * .7, r * 2, r * 1.4), letter);
    }
    // The same figure in so many directions. Its points lie so far out, and so far aside.
    Shape around(int times, const Points& figure) const {
        Shape all = box(0, 0, 0, 0);
        for (int k = 0; k < times; ++k) {
            const double way = 2 * pi * k / times, c = std::cos(way), s = std::sin(way);
            Points turned;
            for (auto [out, aside] : figure) turned.push_back({x + c * out - s * aside, y + (s * out + c * aside) * .7});
            all = all | poly(turned);
        }
        return all;
    }
};

// The evening behind a window. It is the same one everywhere.
inline Art& evening(Art& a, const Shape& glass, int sun) {
    for (auto [y, c] : {std::pair{0, 's'}, {6, 'v'}, {10, 'w'}, {14, 'c'}, {18, 'f'}, {21, 'i'}}) a.fill(glass & box(0, y, a.w, 32), c);
    return a.fill(glass & oval(sun - 5, 15, 10, 10, 2), 'i').fill(glass & oval(sun - 4, 16, 8, 8, 2), 'W');
}
inline void add_window(const std::string& place, const Art& frame, Art (*view)(Art)) {
    add(place + "_wall_window", view(frame));
    add(place + "_window_sky", view(Art(32, 32)));  // drawn once more above the light
}

// across: the letters of the shaft, from left to right.
inline Art pillar(int h, const std::string& across, Ramp foot, Ramp cap) {
    Art a(24, h);
    a.part(box(1, h - 8, 22, 7), foot, 0, 2).fill(box(1, h - 8, 22, 1), cap.hi).fill(box(1, h - 7, 22, 1), foot.hi);
    a.part(oval(2, h - 13, 20, 7), foot, 1, 2);
    for (int x = 4; char c : across) a.fill(box(x++, 9, 1, h - 20), c);
    return a.part(oval(2, 5, 20, 10), foot, 1, 2).part(oval(2, 1, 20, 10), cap, 1, 1);
}

// A lit top and a darker front.
inline Art& slab(Art& a, int x, int y, int w, int h, int top, Ramp front, Ramp lid) {
    return a.part(box(x, y + top, w, h - top), front, 0, 2).part(box(x, y, w, top), lid, 1, 1);
}

// Foes.

enum Mood { calm, striking, casting, angry, hurt };
struct Stance {
    bool elite = false;
    Mood mood = calm;
    int bob = 0, beat = 0;  // how low it is, and which of its steps it takes
    Feet feet = {0, 0, 0, 0};
};

// Eyes pressed shut, so wide together, and eyes that will not open again.
inline std::string wince(int w) {
    const std::string wide(w - 4, ' '), narrow(w - 8, ' ');
    return "00" + wide + "00/  00" + narrow + "00/00" + wide + "00";
}
inline std::string crosses(int gap) {
    const std::string wide(gap, ' ');
    return "0 0" + wide + "0 0/ 0 " + wide + " 0/0 0" + wide + "0 0";
}

// Two broad feet with claws.
inline Art& paws(Art& a, int near_x, int far_x, int y, Feet f) {
    for (auto [x, low] : {std::pair{near_x + f.near_x, y + f.near_y}, {far_x + f.far_x, y + f.far_y}})
        a.part(oval(x, low, 11, 7, 2.4), gold, 1, 1).put(x + 2, low + 5, "g  g  g");
    return a;
}

inline std::vector<Art> strides(Art (*body)(Stance), bool elite) {
    std::vector<Art> run;
    for (int i = 0; i < 4; ++i) run.push_back(body({elite, calm, i % 2 ? -1 : 0, i, step[i]}));
    return run;
}

// Every frame of a foe, and of its elite.
inline void add_foe(const std::string& name, Art (*body)(Stance), Art (*dead)(bool elite)) {
    for (bool elite : {false, true}) {
        const std::string who = name + (elite ? "_elite" : "");
        add(who + "_idle", body({elite}), body({elite, calm, 1}));
        add(who + "_run", strides(body, elite));
        add(who + "_attack", body({elite, striking}));
        add(who + "_hurt", body({elite, hurt, 1}));
        add(who + "_dead", dead(elite));
    }
}

}  // namespace places
using namespace places;

}  // namespace art
