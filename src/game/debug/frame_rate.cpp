/*
 * Counts frames and, once enough time has passed, divides them by the time that really went by and
 * writes the result to a cloned label. ShowFPS and DebugScreen do this independently, over at
 * least half a second and one second.
 */
#include "game/debug/frame_rate.h"

#include "game/foundation/content/resources_util.h"

static Ref<Text> PutLabel(const std::string& name, const Ref<Object>& owner) {
    return Clone(ResourcesUtil::Load(name), owner)->GetInChildren<Text>();
}

void ShowFPS::WhenStarted() {
    label = PutLabel("fps_small", object());
    m_LastUpdateShowTime = Time::Real();
    Show(0);
}

void ShowFPS::EveryFrame() {
    ++m_FrameUpdate;
    const double passed = Time::Real() - m_LastUpdateShowTime;
    if (passed < m_UpdateShowDeltaTime) return;
    // The exchange reads the count and restarts it in one step: 31 frames in .5 seconds give 62.0.
    Show(std::exchange(m_FrameUpdate, 0) / passed);
    m_LastUpdateShowTime = Time::Real();
}

void ShowFPS::Show(double fps) {
    char text[32];
    std::snprintf(text, sizeof text, "FPS: %.1f", fps);
    label->SetText(text);
}

// The bounds are exclusive: 50 is yellow and 40 is red.
Colour DebugScreen::ColourOf(std::int64_t fps) { return fps > 50 ? Colour{0, 1, 0} : fps > 40 ? Colour{1, 1, 0} : Colour{1, 0, 0}; }

void DebugScreen::WhenStarted() { label = PutLabel("fps_large", object()); }

void DebugScreen::EveryFrame() {
    ++mFrameCount;
    const std::int64_t now = Time::Clock();
    // Zero means that no period has begun, so the first frame just sets its start.
    if (mLastFrameTime == 0) mLastFrameTime = now;
    if (const std::int64_t passed = now - mLastFrameTime; passed >= 1000) {
        // The fraction is cut off: 90 frames in 1500 ms give 60, and 59.9 would show as 59.
        mLastFps = std::int64_t(float(std::exchange(mFrameCount, 0)) / (float(passed) / 1000));
        mLastFrameTime = now;
    }
    label->colour = ColourOf(mLastFps);
    label->SetText("fps: " + std::to_string(mLastFps));
}

CLASS(ShowFPS, Behaviour) {}
CLASS(DebugScreen, Behaviour) {}
