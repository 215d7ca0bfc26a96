/*
 * Reads the heap in use, separately mapped large blocks included, and reports the difference
 * between two readings as counters of a benchmark.
 */
#pragma once

#include <benchmark/benchmark.h>
#include <malloc.h>

// What the program has asked for, and not given back.
inline double Megabytes() {
    const struct mallinfo2 heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / (1 << 20);
}

struct Held {
    double megabytes = 0;
    std::size_t components = 0;
};

inline void ReportGrowth(benchmark::State& state, Held before, Held after) {
    state.counters["MB more"] = after.megabytes - before.megabytes;
    // Converted first: subtracting unsigned counts would wrap to a huge number if there were fewer
    // afterwards.
    state.counters["components more"] = double(after.components) - double(before.components);
}
