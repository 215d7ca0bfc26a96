// What a piece of furniture is worth at each level. Its window promises it; hero, pet and purse have it.
#pragma once

#include <algorithm>

struct FurnitureGains {
    static constexpr int Coins(int safe) { return 2 * safe; }  // to begin a run with
    static constexpr int PetHealth(int food) { return 3 * std::min(food, 3); }
    static constexpr int PetBite(int food) { return std::max(0, food - 3); }
    static constexpr int Critical(int books) { return books; }
    static constexpr float Speed(int plant) { return .2f * float(plant); }
};
