#include "game/screens/hero_choice.h"
#include "game/screens/pause_window.h"
#include "game/screens/revive_windows.h"
#include "game/screens/setting_bar.h"
#include "game/workshop/gain_windows.h"
#include "game/workshop/shop_window.h"

// Content may name them already. Whoever builds one takes its line along.
CLASS(UIWindowPause, Behaviour) { FIELDS(unKnown_buff_sprite, buff_sprite_list); }
CLASS(UISettingBar, Behaviour) {}
CLASS(UIChoseHero, RGUIWindow) {}
CLASS(UIWindowReborn, RGUIWindow) {}
CLASS(UIWinodwTryAgain, RGUIWindow) {}
CLASS(UIWinodwShop, RGUIWindow) {}
CLASS(UIWinodwShowObject, Behaviour) {}
