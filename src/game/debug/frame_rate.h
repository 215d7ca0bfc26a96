// The frame rate, written over the game.
#pragma once

#include "game/game.h"

// Small and white in the lower left corner of a development build.
class ShowFPS : public Behaviour {
public:
    static constexpr double m_UpdateShowDeltaTime = .5;  // seconds

    void WhenStarted() override;
    void EveryFrame() override;

private:
    void Show(double fps);
    Ref<Text> label;
    double m_LastUpdateShowTime = 0;
    int m_FrameUpdate = 0;
};

// Large, and in the colours of a traffic light, in the upper left corner of a test scene.
class DebugScreen : public Behaviour {
public:
    inline static std::int64_t mLastFps = 0;

    static Colour ColourOf(std::int64_t fps);
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Ref<Text> label;
    std::int64_t mFrameCount = 0;
    std::int64_t mLastFrameTime = 0;  // of the clock, in milliseconds
};
