// A gas that hurts heroes and lays a further curse on them with every beat.
#pragma once

#include "game/bullets/areas/beating_area.h"

class BulletCurse : public BeatingArea<> {
public:
    Template buff;
    float damage_radius = 3;
    int damage = 1;
    int duration = 6;        // seconds
    float hit_invert = .5f;  // seconds between beats

    void WhenCreated() override { FitPictures(damage_radius); }
    void WhenStarted() override;  // it starts by itself, and is nobody's

protected:
    AreaTimes Times() const override { return {.beat = hit_invert, .end = float(duration), .gone = 8.5f}; }
    void Beat() override;
};
