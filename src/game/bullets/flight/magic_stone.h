// A stone that curves towards a boss, and makes it stronger when it arrives.
#pragma once

#include "game/game.h"

class BulletMagicStone : public Behaviour {
public:
    Ref<Object> target;
    int speed = 18;         // units a second
    float angleSpeed = 22;  // most degrees of a turn
    float angle = 0;
    bool arrived = false;

    void EveryFrame() override;
    void SetTarget(Ref<Object> target);
    void AdjustAngle(float most);
    void ArriveTarget();
    void DestroySelf() { Destroy(object()); }

private:
    Routine AdjustingAngle();
};
