// What a mount does on the special button: a hand of its own fires, and while it does, the others rest.
#pragma once

#include "game/game.h"

class MultiHand;

class IMountSpecialAttack {
public:
    virtual ~IMountSpecialAttack() = default;
    virtual void SpecialDown() = 0;
    virtual void SpecialUp() = 0;
    virtual bool IsSpecialAttacking() const = 0;  // from when all weapons of its hand have begun until all have finished
    virtual Event<void()>& OnAttackStart() = 0;
    virtual Event<void()>& OnAttackEnd() = 0;
    virtual bool ShouldHideWeapon() const = 0;  // those of the other hands, meanwhile
    virtual Ref<MultiHand> SpecialHand() const = 0;
    virtual void Interrupt() = 0;  // the rider gets off
};
