// Everything that follows from a wave's number.
#pragma once

#include <algorithm>
#include <cmath>

struct Wave {
    static constexpr int cycle = 15;  // waves of a scene; the last one brings its bosses
    static constexpr int loop = 45;   // waves until the scenes come round again

    int number = 0;

    int place() const { return number % cycle; }  // in its cycle; 0 for the bosses
    int chestLevel() const { return number / 5 + 1; }
    int loopIndex() const { return (number - 1) / loop; }
    bool isBossWave() const { return place() == 0; }
    bool isExWave() const { return number % 5 == 0 && !isBossWave(); }
    bool isDenseWave() const { return (number + 2) % 5 == 0; }
    bool isSpecial() const { return number % 5 == 0 || isDenseWave(); }

    // Before the first wave they are those of the first.
    float priceFactor() const { return float(std::log(std::max(number, 1)) / std::log(cycle)) + 1; }
    float hpFactor() const { return priceFactor() + float(2 * loopIndex()); }

    float budget() const { return float(std::min(40, number + 15)); }  // of each gate, in the foes' points
    int gates() const {
        if (number <= 5) return isDenseWave() ? 3 : 2;
        return std::min(6, (!isDenseWave() ? 2 : number / 5 % 3 == 0 ? 3 : 4) + number / 90);
    }
    const char* warning() const {  // a term; none for an ordinary wave
        return isDenseWave() ? "df/warn_dense" : isExWave() ? "df/warn_ex" : isBossWave() ? "df/warn_boss" : nullptr;
    }
};
