#pragma once

#include "game/windows/window.h"

// A window that stands in for one of a store's own. It lies over any scene, and is answered once.
class BridgeWindow : public RGUIWindow {
public:
    static constexpr int closed = -1;
    float lasts = 0;  // real seconds after which it answers 0 by itself; 0: never

    // Nothing if one of this template is open already. `answered` hears the number of the button, or `closed`.
    static Ref<BridgeWindow> Show(const std::string& name, std::function<void(BridgeWindow&, int)> answered = {});
    void Write(const std::string& path, const std::string& words);
    void EveryFrame() override;
    void Answer(int button);
    void CloseBtnClick() override { Answer(closed); }

private:
    std::function<void(BridgeWindow&, int)> answered;
    float age = 0;
};
