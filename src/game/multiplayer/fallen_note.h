// Tells a player who has fallen in company what happens now. It stands on the screen until the hero gets up, or nobody is left to help.
#pragma once

#include "game/game.h"

class NetTeammateHp;

class FallenNote : public Behaviour {
public:
    Ref<NetTeammateHp> bar;  // of the fallen hero: friends get him up there

    void WhenStarted() override;
    void EveryFrame() override;

private:
    Ref<CanvasGroup> group;
};
