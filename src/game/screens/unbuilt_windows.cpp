#include "game/screens/hero_choice.h"
#include "game/workshop/gain_windows.h"
#include "game/workshop/shop_window.h"

// Content may name them already. Whoever builds one takes its line along.
CLASS(UIChoseHero, RGUIWindow) {}
CLASS(UIWinodwShop, RGUIWindow) {}
CLASS(UIWinodwShowObject, Behaviour) {}
