// The priest's circle: it heals heroes and pets three times, and closes with a blast on the enemies inside.
#pragma once

#include "game/bullets/areas/beating_area.h"

// Whom a priest blesses, each once.
std::vector<Ref<class RGBaseController>> HeroesAndPets(Vec2 centre, float radius);

class BulletGreenLight : public BeatingArea<> {
public:
    bool strengthen = false;  // heroes are armoured too
    Template armor_buff;
    Sound audio_clip;       // of its closing
    float duration = 4.5f;  // seconds until it is gone
    int hpValue = 1;        // for a hero, each beat

    void GasEnd() override;

protected:
    AreaTimes Times() const override { return {.beat = .8f, .end = 1.8f, .gone = duration}; }
    void Beat() override;

private:
    static constexpr float radius = 4;
};
