// What first weapons share that come as a pair.
#pragma once

#include "game/weapons/double_weapon.h"
#include "game/weapons/weapon.h"

// The Knight's skill makes it twice as fast instead of copying it.
template <class Base> class AlreadyAPair : public Base, public IDoubleWeapon {
public:
    void DoubleWeaponBoostStart() override { this->SetWeaponSpeed(2, 0); }
    void DoubleWeaponBoostEnd() override { this->SetWeaponSpeed(.5f, 0); }
};

// Its first child is only its sign on buttons and labels. The next two are the right and the left hand, which aim by themselves; the
// first child of each is what that hand holds.
template <class Base> class InTwoHands : public Base {
public:
    Ref<Object> right, left;
    Ref<SpriteRenderer> right_renderer, left_renderer;

    void WhenCreated() override {
        Base::WhenCreated();
        right = this->object()->Child(1);
        left = this->object()->Child(2);
        right_renderer = right->Child(0)->template Get<SpriteRenderer>();
        left_renderer = left->Child(0)->template Get<SpriteRenderer>();
    }
    void StartUseWeapon() override {
        Base::StartUseWeapon();
        this->Trigger("start");
    }
    void StopWeapon() override {
        Base::StopWeapon();
        PositionInit();
    }
    void LockedProcess(float angle) override {
        for (const Ref<Object>& hand : {right, left}) hand->SetLocalRotation({angle});
    }
    void PositionInit() { LockedProcess(0); }

    // The holder's body stands between the two.
    using Base::SpriteLayerSetting;
    void SpriteLayerSetting(int target_layer, bool is_pet) override {
        constexpr int in_a_heros_hand = 7;
        if (!is_pet && target_layer != in_a_heros_hand) return Base::SpriteLayerSetting(target_layer, is_pet);
        right_renderer->order = target_layer;
        left_renderer->order = target_layer - (is_pet ? 2 : 3);
    }
};
