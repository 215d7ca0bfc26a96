// A price in health: what it takes off a hero's greatest health is gone for the rest of the run.
#pragma once

#include "game/game.h"

class RGController;

struct HealthPrice {
    static bool Bearable(int price, const RGController& hero);  // he survives it
    static void Take(int price, RGController& hero);            // from him, and from what his run remembers
    static std::string InRed(int number);                       // for labels
};
