// Flies straight for its `delay_time`, then turns back and homes on its thrower, faster and faster.
#pragma once

#include "game/bullets/homing_bullets.h"

class BulletRoundabout : public Bullet02 {
public:
    void OnTaken() override;
    Routine AdjustmentAngle() override;
    void FindTarget() override {}
};
