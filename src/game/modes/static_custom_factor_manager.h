// The factors that players choose for a run themselves.
#pragma once

#include "game/game.h"

struct StaticCustomFactorManager {
    static void Init() { UNBUILT("custom factors"); }
    static void Clear() {}
    static bool HasFactor() { return false; }
    static Sprite GetCurrentSprite() { return {}; }
    static void EventDispatch(const std::string& event, Ref<Component> subject) { (void)event, (void)subject; }
};
