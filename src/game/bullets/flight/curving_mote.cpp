/*
 * Gives motes a common flight: SetOff picks a random slant and starts the subclass's steering, and
 * FlyOn moves them along their facing until they are near.
 */
#include "game/bullets/flight/curving_mote.h"

#include "game/foundation/util/sight.h"

Vec2 CurvingMote::Way() const { return target->Position() + eye_height - Position(); }

void CurvingMote::SetOff() {
    angle += float(Random::Range(-90, 90));
    object()->SetAngle(angle);
    // Otherwise a mote that sets off again would be steered twice.
    StopRoutine("AdjustingAngle");
    StartRoutine(AdjustingAngle());
}

bool CurvingMote::FlyOn(float within) {
    if (arrived || !target) return false;
    object()->Translate(object()->Right() * (float(speed) * Time::Delta()));
    return Way().Length() < within;
}

CLASS(CurvingMote, Behaviour) {
    FIELDS(speed, angleSpeed);
    METHODS(DestroySelf);
}
