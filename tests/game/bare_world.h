#pragma once

#include <gtest/gtest.h>

#include "game/open_game.h"

// Tests of what stands in no scene, and is moved on frame by frame.
class BareWorld : public testing::Test {
protected:
    static void Run(double seconds, int frames_a_second = 50) { RunWorld(seconds, frames_a_second); }
};
