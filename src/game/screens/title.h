#pragma once

#include "game/game.h"

// The castle across the water, and the ways into it.
class UITitle : public Behaviour {
public:
    void WhenStarted() override;
    void BtnNewGameClick();
    void RefreshButtonBar();  // the run that can go on, if there is one
};
