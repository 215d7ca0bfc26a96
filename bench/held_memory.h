#pragma once

#include <fstream>

// What the process holds now.
inline double Megabytes() {
    std::ifstream of("/proc/self/statm");
    long all = 0, resident = 0;
    of >> all >> resident;
    return double(resident) * 4096 / 1e6;
}
