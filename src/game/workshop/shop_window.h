#pragma once

#include "game/screens/window.h"

// Gems, cards and bundles for money.
class UIWinodwShop : public RGUIWindow {
public:
    std::function<void()> onBuyRebornCard;

    void ShowWindow(Ref<RGUIWindow>) { UNBUILT("the shop"); }
};
