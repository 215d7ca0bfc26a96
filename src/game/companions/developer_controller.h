// One of the three worn-out makers who sit in the hire corner. Being healed brings it back to life, once.
#pragma once

#include "game/companions/pet_controller.h"

class RGDeveloperController : public RGPetController {
public:
    int index = 0;  // which of the three
    bool restored = false;
    Template restoreFire;  // of the first
    Sprite restoreSprite;  // of the second

    // It is a pet only to those who heal: it neither thinks nor walks.
    void WhenCreated() override {}
    void WhenStarted() override {}
    void EveryStep() override {}
    void GetHurt(int) override {}

    void Restore();
};

class RoleAttributeDeveloper : public RoleAttribute {
public:
    void RestoreHealth(int value, bool sync) override;
};
