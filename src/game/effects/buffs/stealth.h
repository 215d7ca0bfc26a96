// Hides a hero from enemies until he gives himself away, or its time is over.
#pragma once

#include "game/effects/buffs/buff.h"

class RGController;

class BuffStealth : public RGBuff {
public:
    Colour buff_color;  // of his body meanwhile
    Ref<RGController> controller;

    void WhenDestroyed() override;
    void BuffSetting(Ref<RGController> hero);

private:
    void OnAttack();
    void Reveal() { DestroyNow(object()); }  // before a skill's clip begins, which gives back the colour that it finds
};
