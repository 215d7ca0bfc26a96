#pragma once

#include <benchmark/benchmark.h>

#include <fstream>

// What the process holds now.
inline double Megabytes() {
    std::ifstream of("/proc/self/statm");
    long all = 0, resident = 0;
    of >> all >> resident;
    return double(resident) * 4096 / 1e6;
}

struct Held {
    double megabytes = 0;
    std::size_t components = 0;
};

inline void ReportGrowth(benchmark::State& state, Held before, Held after) {
    state.counters["MB more"] = after.megabytes - before.megabytes;
    state.counters["components more"] = double(after.components) - double(before.components);
}
