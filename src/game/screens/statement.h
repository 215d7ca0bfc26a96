#pragma once

#include "game/game.h"

// The end of a run: how far it went, and what it brought.
class UIStatement : public Behaviour {
public:
    void WhenStarted() override;
    void OnBtnClick();
};
