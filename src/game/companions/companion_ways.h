// How companions look around, walk, face and recover, tame and wild ones alike.
#pragma once

#include "game/foundation/util/sight.h"

class RGBaseController;
class RoleAttribute;

struct Scan {
    float radius = 12;
    LayerMask blocking = hides_all;  // what one can't see through
    bool limited = true;             // of a crowd, only the nearest eight are noticed
};

void WalkOrBePushed(RGBaseController& walker, Vec2 direction);
void MirrorTowardsTarget(RGBaseController& walker);

// A fifth of its health comes back after `rest` + `interval` seconds on the clock, and then after every `interval`. True when that
// has just filled it.
bool Recover(RoleAttribute& health, float& clock, float rest, float interval);

void SayAbove(const Ref<Object>& speaker, const std::string& text, float seconds, int level = 0);
