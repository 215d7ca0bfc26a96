// The whirl of air that stays on a heavy fist while it dashes.
#pragma once

#include "game/game.h"

class RGWeapon;

class HeavyPunchDrill : public Behaviour {
public:
    std::string animBoolString = "atk";  // its animator drills while this is set
    Ref<RGWeapon> heavyPunch;
    Ref<Object> followTransform;

    void Init(Ref<RGWeapon> fist, Ref<Object> point);
    void EndDrill();
    void EveryStep() override;
};
