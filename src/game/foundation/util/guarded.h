#pragma once

#include "game/game.h"

// Runs a step whose failure must not stop the steps after it: the error goes into the log, behind `what`.
template <class Step> void Guarded(const std::string& what, Step&& step) {
    try {
        step();
    } catch (const std::exception& error) { LogError(what + ": " + error.what()); }
}
