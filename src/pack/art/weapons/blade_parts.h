// The parts of whatever is swung, thrust or thrown, from the hand to the edge. Drawn in arsenal_blades.cpp.
#pragma once

#include "pack/art/weapons/arsenal.h"

namespace art {

Part hilt(Ramp r, int length = 5, Ramp knob = gold);
Part guard(Ramp r = gold, int high = 9);
Part shaft(int length, int hand, Ramp r = wood);
Part blade(int length, int thick);
Part point(double length, double thick);
Shape long_edge(double length, int thick);

inline Part turns_around(int x, int y = 0) {  // for what spins in flight; from the end of the last part
    return [=](Bench& b) { b.hold(x, y); };
}

}  // namespace art
