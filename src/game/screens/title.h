#pragma once

#include "game/game.h"

class UITitle : public Behaviour {
public:
    void RefreshButtonBar();  // the run that can go on, if there is one
};
