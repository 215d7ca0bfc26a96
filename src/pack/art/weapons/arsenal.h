// A weapon is a list of parts, from the grip to the muzzle:
//     weapon("guard_rifle", plain, {stock(wood), body(10), glass(7), barrel(7), ring()});
// A part is a short function. It lies on the line y = 0 and begins at x = 0, where the part before it ended.
#pragma once

#include "pack/art/kit/parts.h"

namespace art {

// How precious a weapon is shows in what it is made of, and in its light.
enum Rank {
    worn,    // iron, rope and splints; nothing glows
    plain,   // steel and wood, at most one small light
    fine,    // painted or gilded
    rare,    // a strong light of its own
    epic,    // ornaments that no smith would need; it sparkles
    legend,  // a piece of the evening sky; it sparkles in a halo
};

inline constexpr Ramp iron = "57B", rust = "DgF", feather = "78W", ice = "qrC";

class Bench {
public:
    Bench& part(const Shape& s, Ramp r, int lit = 1, int dim = 1) { return a.part(slide(s, x, y), r, lit, dim), *this; }
    Bench& ball(const Shape& s, Ramp r, double lit = 1, double dim = 1) { return a.ball(slide(s, x, y), r, lit, dim), *this; }
    Bench& put(int dx, int dy, const std::string& text) { return a.put(x + dx, y + dy, text), *this; }
    Bench& light(int dx, int dy, const std::string& text) { return lights.push_back({x + dx, y + dy, text}), *this; }  // has no ink
    Bench& sky(const Shape& s, int top, int high);  // the sunset: legends are made of it
    Bench& hold(int dx, int dy) { return hand = {x + dx, y + dy}, *this; }
    Bench& go(int far) { return before = far, x += far, *this; }
    int middle() const { return -before / 2; }  // of the part before

    Art done(Rank rank, int beat) const;

private:
    struct Light {
        int x, y;
        std::string text;
    };
    Art a{96, 64};
    int x = 30, y = 32, before = 0;
    std::pair<int, int> hand;
    std::vector<Light> lights;
};
using Part = std::function<void(Bench&)>;

// arsenal_guns.cpp
void weapon(const std::string& name, Rank rank, const std::vector<Part>& parts);
Part stock(Ramp r);
Part body(int length, Ramp r = steel, int thick = 4);
Part ring(Ramp r = gold, int thick = 5, int wide = 2);
void moth_wing(Bench& b, int side);  // -1: the upper one

inline Shape disc(double x, double y, double size) { return oval(x - size / 2, y - size / 2, size, size, 2); }  // around that point
inline Shape both_sides(const Shape& upper) {  // with its mirror image below the line
    return upper | Shape{[=](int x, int y) { return upper.has(x, -y); }};
}

}  // namespace art
