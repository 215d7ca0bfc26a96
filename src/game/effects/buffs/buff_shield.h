// A shield around a hero that takes one hit.
#pragma once

#include "game/bullets/offensive_interface.h"
#include "game/effects/buffs/buff.h"

class RGController;

class BuffShield : public RGBuff, public OffensiveInterface {
public:
    Ref<RGController> controller;

    void SetSourceObject(Ref<Object> value) override;
    Ref<Object> GetSourceObject() override;
    void SetController(Ref<RGController> hero);
    void EndBuff();
};
