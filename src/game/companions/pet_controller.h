#pragma once

#include "game/characters/base_controller.h"

class RGWeapon;

// A companion that follows its master and fights beside it.
class RGPetController : public RGBaseController {
public:
    Ref<Object> master_tf;

    virtual void GetHurt(int) { UNBUILT("pets that can be hurt"); }
};

class NpcMercenaryController : public RGPetController {
public:
    void StartPickWeapon(Ref<RGWeapon>) { UNBUILT("mercenaries that take weapons"); }
    void StopPickWeapon(Ref<RGWeapon>) {}
    void SetUpWeapon() { UNBUILT("the mercenary's weapon"); }
};
