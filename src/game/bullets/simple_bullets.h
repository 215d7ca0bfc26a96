// Bullets that spin, grow, slow down, circle or weave.
#pragma once

#include "game/bullets/bullet.h"

// A streak belongs behind whatever stands.
void SetUpTrail(const Ref<Object>& bullet, const char* sorting_layer = "Wall", int order = 0);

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

// Grows on its way.
class Bullet03 : public SpinningBullet {
public:
    float start_size = 0, max_size = 1;
    float max_time = 1.5f;  // seconds until it has grown by max_size
    float a_time = 0;
    Ref<Particles> ps_trail;  // "b/particle_trail": they are turned as the bullet is

    void WhenCreated() override;
    void OnTaken() override;
    void EveryStep() override {}
    void EveryFrame() override;
};

// Slows down, or becomes faster and faster.
class Bullet04 : public SpinningBullet {
public:
    float rate = .1f;  // seconds between two changes
    float this_time = 0;
    float speed_value = .95f;  // times the speed, at each
    float min_speed = 1, max_speed = 100;

    void OnTaken() override {
        RGBullet::OnTaken();
        this_time = 0;
    }
    void EveryFrame() override;
};
