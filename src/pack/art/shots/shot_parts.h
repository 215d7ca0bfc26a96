// What the drawings of shots, blasts and clouds share.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <tuple>

#include "pack/art/kit/parts.h"

namespace art {

// The hero's light is cool, the foes' is warm. All of it has a white heart, a bright ring and no ink, whatever its shape.
inline Shape inner(const Shape& s) { return s & slide(s, 1, 0) & slide(s, -1, 0) & slide(s, 0, 1) & slide(s, 0, -1); }
inline Art& shine(Art& a, const Shape& s, Ramp r) {
    const Shape all = Art(a.w, a.h).fill(s, r.mid).drawn();
    return a.fill(all, r.mid).fill(inner(all), r.hi).fill(inner(inner(all)), 'W');
}
inline Art fading(Art a, Ramp r) { return a.recolour({r.mid, r.hi, 'W'}, r); }

inline constexpr std::optional<Ramp> no_foe;  // in place of the warm ramp: only heroes have this one
template <class Draw> void both(const std::string& name, Ramp cool, std::optional<Ramp> warm, Draw draw) {
    add(name, draw(cool));
    if (warm) add("foe_" + name, draw(*warm));
}

inline constexpr double circle = 2 * std::numbers::pi;
inline double chance(int k) { return std::fmod(k * .7548777, 1); }  // the same every time

// Whatever is drawn pointing right can point anywhere.
struct Way {
    double turn;
    int middle;
    std::pair<double, double> at(double x, double y) const {
        return {middle + .5 + x * std::cos(turn) - y * std::sin(turn), middle + .5 + x * std::sin(turn) + y * std::cos(turn)};
    }
    Shape shape(std::vector<std::pair<double, double>> corners) const {
        for (auto& [x, y] : corners) std::tie(x, y) = at(x, y);
        return poly(corners);
    }
    Shape bar(double x, double length, double thick) const {
        const double half = thick / 2;
        return shape({{x, -half}, {x + length, -half}, {x + length, half}, {x, half}});
    }
    Shape disc(double x, double y, double size) const {
        auto [cx, cy] = at(x, y);
        return oval(cx - size / 2, cy - size / 2, size, size, 2);
    }
    Shape line(double x1, double y1, double x2, double y2) const {  // one pixel thick
        auto [ax, ay] = at(x1, y1);
        auto [bx, by] = at(x2, y2);
        const double dx = bx - ax, dy = by - ay;
        const bool flat = std::abs(dx) > std::abs(dy);
        return {[=, ax = ax, ay = ay](int x, int y) {
            const double far = flat ? (x + .5 - ax) / dx : (y + .5 - ay) / dy;
            return far >= 0 && far <= 1 && (flat ? std::floor(ay + far * dy) == y : std::floor(ax + far * dx) == x);
        }};
    }
};

// Fire, gas and smoke are lumps. Smoke is lightest at the upper left of each, fire towards the middle of all.
struct Lump {
    double x, y, size;
};

Art billow(int size, const std::vector<Lump>& lumps, const std::string& tones, bool burning = false);
std::vector<Lump> burst(int size, double t, double rise);  // t runs from 0 to 1

// One frame for each direction, as ShotRenderer wants them.
template <class Draw> std::vector<Art> ways(Draw draw, Ramp r, int size, int count = 16, double round = circle) {
    std::vector<Art> frames;
    for (int way = 0; way < count; ++way) {
        Art a(size, size);
        draw(a, Way{way * round / count, size / 2}, r);
        frames.push_back(a.outline(r.lo).centre());
    }
    return frames;
}

// The small sign of what works on somebody.
inline void status(const std::string& name, Ramp r, const std::string& shape, int x = 0, int y = 0, const std::string& detail = "") {
    add("status_" + name, Art(10, 10).part(rows(1, 1, shape), r).put(x, y, detail).outline().centre());
}

}  // namespace art
