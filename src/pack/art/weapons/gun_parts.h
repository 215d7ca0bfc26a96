// The parts of whatever shoots, from the hand to the muzzle. Drawn in arsenal_guns.cpp and arsenal_magic.cpp.
#pragma once

#include "pack/art/weapons/arsenal.h"

namespace art {

// What the hand holds.
Part grip(Ramp r);
void hook(Bench& b);
void wire(Bench& b);
Part rod(int length, Ramp r = wood);

// Along the barrel.
Part barrel(int length, Ramp r = steel, int thick = 3);
Part bell(int length, double from, double to, Ramp r);
Part pipes(const std::vector<int>& lengths, Ramp r = steel);
Part coils(int count, Ramp r);
Part chambers(Ramp r);
Part warhead(double length, double thick, Ramp r);
Part sky(int length, int from, int to);
Part evening_star(int size);

// On the part before.
Part glass(int wide, Ramp r = cyan);
Part drum(int size, Ramp r);
Part clip(double high, Ramp r);
Part scope(int length, Ramp r);
Part pump(int length, Ramp r);
void rust_spots(Bench& b);
void hammer(Bench& b);
void sight(Bench& b);

struct Bow {
    int high, bend, thick = 3;
};
Shape limbs(Bow s);
Part bow(Bow s, Ramp r);
// Two pictures: at rest with an arrow, and "_drawn" without one, for the real arrow lies on it then.
void strung(const std::string& name, Rank rank, Bow s, std::vector<Part> parts, Ramp tip = cyan, int strings = 1);

// A straight stick from one point to another.
inline Shape stick(double x1, double y1, double x2, double y2, double thick = 2) {
    return {[=](int x, int y) {
        const double dx = x2 - x1, dy = y2 - y1, px = x + .5 - x1, py = y + .5 - y1;
        const double along = (px * dx + py * dy) / (dx * dx + dy * dy), off = px * dy - py * dx;
        return along >= 0 && along <= 1 && off * off <= thick * thick / 4 * (dx * dx + dy * dy);
    }};
}

}  // namespace art
