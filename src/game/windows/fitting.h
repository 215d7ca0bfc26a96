// Keeps the interface whole on screens with a cut-out, with round corners, or of an unusual shape.
#pragma once

#include "game/game.h"

// Held so, the device has its cut-out on the left, or on the right.
enum class emOrientation { LandscapeLeft = 3, LandscapeRight = 4 };

// What the device tells of its screen, in pixels. A question that fails counts as no cut-out.
struct CutOut {
    static int Height();
    static int StatusBarHeight();
    static emOrientation Orientation();
};

// Moves or widens its panel by the cut-out, while that is on its side. A panel has this or a SafeAreaFitter, never both.
class LimitCanvas : public Behaviour {
public:
    enum class emAdaptMode { Anchor, Size };

    emOrientation activateOnOrientation = emOrientation::LandscapeLeft;
    emAdaptMode mode = emAdaptMode::Anchor;
    inline static bool is_ipx = false;  // the device has a cut-out
    bool needAdjust = true;

    static void EnableSimIPX() { is_ipx = true; }
    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Ref<Place> rectTrans;
    Vec2 originAnchorMax, originAnchorMin, originDeltaSize;
    int frame_count = -1;
};
