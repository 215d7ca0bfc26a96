// Bullets that spin, grow, slow down, circle or weave.
#pragma once

#include "game/bullets/bullet.h"

// A streak belongs behind whatever stands.
void SetUpTrail(const Ref<Object>& bullet);

// May spin on its way.
class SpinningBullet : public RGBullet {
public:
    void WhenStarted() override;
    void EveryStep() override { Spin(float(rotate_angle)); }

protected:
    void Spin(float angle);
};

// Flies straight.
class Bullet01 : public SpinningBullet {};
