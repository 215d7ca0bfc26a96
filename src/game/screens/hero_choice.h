#pragma once

#include "game/screens/window.h"

// Chooses a hero in the hero room: "/Canvas/ui_chose".
class UIChoseHero : public RGUIWindow {
public:
    void GetChoice(int /*hero*/, bool) { UNBUILT("choosing a hero"); }
    void GetChoicePet() { UNBUILT("choosing a pet"); }
};
