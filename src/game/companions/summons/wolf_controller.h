// One of the druid's two wolves. Its mind draws from a seeded stream, so that all players see it choose alike.
#pragma once

#include "game/companions/pet_controller.h"
#include "game/foundation/random/rg_random.h"

class RGController;

class WolfController : public RGPetController {
public:
    bool strengthen = false;
    bool showSmoke = false;     // it comes in a puff
    Template bullet1, bullet2;  // its slash, and that of a strengthened one
    Sound audio_clip;
    RGRandom rg_random;
    int index = 1;  // tells its stream from its brother's
    float swordScale = 1;
    Ref<Object> atk_point;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override;
    void Scout() override;
    void RunReflection() override;

    void OnAtk();

private:
    Ref<RGController> Druid() const;
};
