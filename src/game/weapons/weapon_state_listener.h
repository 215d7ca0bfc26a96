// Beside a weapon: tells when each of its attacks begins and when it is over. The hands of mounts count them.
#pragma once

#include "game/game.h"

class WeaponStateListener : public Behaviour {
public:
    Event<void()> onWeaponAttackStart, onWeaponAttackFinished;

    void OnWeaponAttackStart() { onWeaponAttackStart(); }
    void OnWeaponAttackFinished() { onWeaponAttackFinished(); }
};

// The numbers that only some weapons have; talents and items find them by these names.
struct WeaponConst {
    static constexpr const char *BulletSize = "bulletSize", *Angle = "angle", *Count = "multiCount", *ContinuousCount = "continuousCount",
                                *ReflectCount = "reflectCount", *HoldSpeed = "holdSpeed";
};
