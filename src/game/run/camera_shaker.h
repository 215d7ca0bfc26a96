#pragma once

#include "game/game.h"

// Lets a clip shake the screen.
class CameraShakerWrapper : public Behaviour {
public:
    void CameraShake(int level);
};
