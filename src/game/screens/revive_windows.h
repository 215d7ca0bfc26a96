#pragma once

#include "game/screens/window.h"

// Offer another life, and another run.
class UIWindowReborn : public RGUIWindow {
public:
    void ShowWindow() { UNBUILT("the revive window"); }
};
class UIWinodwTryAgain : public RGUIWindow {
public:
    void ShowWindow() { UNBUILT("the window to try again"); }
};
