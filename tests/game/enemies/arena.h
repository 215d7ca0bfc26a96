/*
 * Opens a bare floor before a test and clears the world after.
 */
#pragma once

#include "../bare_world.h"
#include "bare_floor.h"

class Arena : public BareWorld {
protected:
    void SetUp() override { scene = OpenBareFloor(); }
    void TearDown() override { World::Clear(); }

    Ref<RGGameSceneManager> scene;
};
