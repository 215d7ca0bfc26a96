// Pieces that many drawings share. Each is drawn in the file it belongs to.
#pragma once

#include "pack/art/kit/kit.h"

namespace art {

// hero_looks.cpp
struct Feet {
    int near_x, near_y, far_x, far_y;  // how far each boot is from where it stands
};
inline constexpr Feet step[] = {{-3, -1, 3, 0}, {1, 0, -1, -2}, {3, 0, -3, -1}, {-1, -2, 1, 0}};
void boots(Art& a, int x, int y, Feet feet, Ramp r = wood, int gap = 4);

// weapons.cpp
Art& cell(Art& a, int x, int y, int w, int h);  // the glass with the light that feeds a weapon

// shots.cpp
Art orb(int size, Ramp r, double square = 2);
Art star(int size, int points, Ramp r, double turn = 0, double hole = 0);
std::vector<Art> streak(double length, double thick, Ramp r);  // sixteen frames: to the right, then clockwise

}  // namespace art
