#pragma once

#include "game/screens/window.h"

// Chooses a hero in the hero room: "/Canvas/ui_chose".
class UIChoseHero : public RGUIWindow {};
