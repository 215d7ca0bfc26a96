// One link of a chain weapon: it reaches from where it stands to a point.
#pragma once

#include "game/game.h"

class BulletChain : public Behaviour {
public:
    Ref<Object> head, body, tail;  // the body is one unit long, and is stretched

    virtual void SetTarget(Vec2 point);
    void SetTarget(const Ref<Object>& target) { SetTarget(target->Position()); }
};
