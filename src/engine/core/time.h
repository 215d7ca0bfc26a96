// The clocks. Game time stands still at scale 0; real time never does.
#pragma once

#include <cstdint>

namespace engine {

struct Time {
    static constexpr float step = .02f;  // game seconds of a physics step

    static float Delta();         // game seconds of this frame; inside a physics step, of the step
    static float RealDelta();     // unscaled
    static double Now();          // game seconds since the start
    static double Real();         // real seconds since the start; headless, the stepped clock's
    static double SceneNow();     // game seconds since the scene was loaded
    static std::int64_t Frame();  // frames since the start
    static float Scale();
    static void SetScale(float scale);
    static int FrameRate();  // wanted frames a second
    static void SetFrameRate(int rate);
    static std::int64_t Clock();                      // milliseconds since 1970, UTC; headless with a seed, they start at a fixed day
    static void FixClock(std::int64_t milliseconds);  // from now on it starts there, and goes with Real(); -1: the true one
};

}  // namespace engine
