#pragma once

#include "game/game.h"

// Something harmless that sets off aslant and curves its way to a target.
class CurvingMote : public Behaviour {
public:
    Ref<Object> target;
    int speed = 18;         // units a second
    float angleSpeed = 22;  // most degrees of a turn
    float angle = 0;
    bool arrived = false;

    void DestroySelf() { Destroy(object()); }

protected:
    Vec2 Way() const;          // to the target's eyes
    void SetOff();             // up to a quarter turn beside `angle`, steered by AdjustingAngle
    bool FlyOn(float within);  // for one frame; true when that has brought it so near
    virtual Routine AdjustingAngle() = 0;
};
