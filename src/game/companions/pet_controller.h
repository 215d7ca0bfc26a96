#pragma once

#include "game/game.h"

// A companion that follows its master and fights beside it.
class RGPetController : public Behaviour {
public:
    Ref<Object> master_tf;
    bool awake = false;
};

class NpcMercenaryController : public RGPetController {
public:
    void SetUpWeapon() { UNBUILT("the mercenary's weapon"); }
};
