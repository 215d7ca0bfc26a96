// The game's figures were made on screens that show sixty frames a second. What counts frames counts sixtieths of a second instead, or
// the same weapon would be another one on a faster screen. A routine waits for the next one by `co_await Seconds{sixtieth}`.
#pragma once

#include "game/game.h"

inline constexpr float sixtieth = 1 / 60.f;

inline float Sixtieths() { return Time::Delta() * 60; }  // how many this frame has lasted
// What is left after this frame of something that loses such a share of itself in each of them.
inline float LeftAfterFrame(float lost) { return std::pow(1 - lost, Sixtieths()); }
