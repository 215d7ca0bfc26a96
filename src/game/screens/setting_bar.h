#pragma once

#include "game/game.h"

// Music, sounds, shaking, controls.
class UISettingBar : public Behaviour {
public:
    bool awake = false;

    void ShowBar(bool) { UNBUILT("the settings bar"); }
};
