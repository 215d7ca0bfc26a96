#pragma once

#include "game/game.h"

// Turns a picture's colours. Pictures that share their material change together.
class HSVShader : public Behaviour {
public:
    float hueShift = 0, saturation = 1, value = 1;

    void WhenCreated() override { EveryFrame(); }
    void EveryFrame() override;
};
