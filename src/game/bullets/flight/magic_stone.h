// A stone that curves towards a boss, and makes it stronger when it arrives.
#pragma once

#include "game/bullets/flight/curving_mote.h"

class BulletMagicStone : public CurvingMote {
public:
    void EveryFrame() override;
    void SetTarget(Ref<Object> target);
    void AdjustAngle(float most);
    void ArriveTarget();

private:
    Routine AdjustingAngle() override;
};
