// Small things that change how an object is drawn. Those that only content names are in looks.cpp.
#pragma once

#include "game/game.h"

// Turns a picture's colours. Pictures that share their material change together.
class HSVShader : public Behaviour {
public:
    float hueShift = 0, saturation = 1, value = 1;

    void WhenCreated() override { EveryFrame(); }
    void EveryFrame() override;
};

// Lets a clip shake the screen.
class CameraShakerWrapper : public Behaviour {
public:
    void CameraShake(int level);
};
