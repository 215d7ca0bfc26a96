// What blades, spears and axes share.
#pragma once

#include "game/weapons/weapon.h"

// Hangs on a back otherwise than it lies in a hand: the animator's "back" tells.
template <class Base> class RestsOnBack : public Base {
public:
    void SetBackState(bool on) {
        if (this->anim) this->anim->SetBool("back", on);
    }
    void SetWeaponBack(Ref<Object> parent) override {
        Base::SetWeaponBack(parent);
        SetBackState(true);
    }
    void SetWeaponFront(Ref<Object> parent, int target_layer) override {
        Base::SetWeaponFront(parent, target_layer);
        SetBackState(false);
    }
};

// Strikes also without energy; only what flies off the blade costs some.
template <class Base> class StrikesForFree : public Base {
public:
    void SetAttack(bool down, bool manual) override {
        // A key that was let go is no longer held, whatever blocks the weapon.
        if (!down)
            this->AttackKeyUp(manual);
        else if (this->activate && !this->atk_b())
            this->AttackKeyDown(manual);
    }
    bool TakesHeldKey() override { return this->activate; }
    void MakeConsume() override { this->SpendAnyway(); }
};
