// Keeps a spell on the foe that it was cast at, until its clip lets it go.
#pragma once

#include "game/game.h"

class PriestSetParent : public Behaviour {
public:
    bool shouldFollow = false;

    void Follow(bool follow) { shouldFollow = follow; }
    void SetParent();  // it stays where it is from now on
    void EveryFrame() override;
};
