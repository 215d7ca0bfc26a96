// Windows that lie over every scene.
#pragma once

#include "game/account/real_name.h"
#include "game/foundation/singleton.h"

// One shared entry point for windows above the scenes; each call passes its window's name to
// UNBUILT and ignores any argument.
class UICanvasRoot : public Singleton<UICanvasRoot> {
public:
    void ShowPrivacyPolicy() { UNBUILT("the privacy window"); }
    void ShowGuideRealnameWindow(UIWindowGuideRealName::ShowType) { UNBUILT("the real-name guide"); }
    void ShowRealnameWindow(int) { UNBUILT("the real-name window"); }
};
