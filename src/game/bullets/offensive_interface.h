// Whoever answers for some damage: a hero, an enemy, a pet, or what they made.
#pragma once

#include "game/game.h"

class OffensiveInterface {
public:
    virtual ~OffensiveInterface() = default;
    virtual void SetSourceObject(Ref<Object> value) = 0;
    virtual Ref<Object> GetSourceObject() = 0;
};
