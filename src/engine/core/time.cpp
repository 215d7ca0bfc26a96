/*
 * Holds the clocks that World::Frame moves and answers for them through Time. While a physics step
 * runs, Delta and Now speak of the step rather than the frame, so the same hook code works in
 * both.
 */
#include "engine/core/time.h"

#include <chrono>

#include "engine/core/life.h"

namespace engine {

double Clocks::now = 0, Clocks::real = 0, Clocks::scene_began = 0, Clocks::step_now = 0;
float Clocks::delta = 0, Clocks::real_delta = 0, Clocks::scale = 1;
std::int64_t Clocks::frame = 0;
bool Clocks::stepping = false;

namespace {
int frame_rate = 60;
std::int64_t fixed_day = -1;
}  // namespace

float Time::Delta() { return Clocks::stepping ? step : Clocks::delta; }
float Time::RealDelta() { return Clocks::real_delta; }
double Time::Now() { return Clocks::stepping ? Clocks::step_now : Clocks::now; }
double Time::Real() { return Clocks::real; }
double Time::SceneNow() { return Now() - Clocks::scene_began; }
std::int64_t Time::Frame() { return Clocks::frame; }
float Time::Scale() { return Clocks::scale; }
// Anything not above 0 stops game time, so it cannot run backwards.
void Time::SetScale(float scale) { Clocks::scale = scale > 0 ? scale : 0; }
int Time::FrameRate() { return frame_rate; }
void Time::SetFrameRate(int rate) { frame_rate = rate > 0 ? rate : 60; }
std::int64_t Time::Clock() {
    if (fixed_day >= 0) return fixed_day + std::int64_t(Clocks::real * 1000);
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}
// Real time already gone is taken off, because Clock adds it again: fixed to 1000000 at 5 real
// seconds, it stores 995000, and two seconds later Clock gives 1002000.
void Time::FixClock(std::int64_t milliseconds) { fixed_day = milliseconds < 0 ? -1 : milliseconds - std::int64_t(Clocks::real * 1000); }

}  // namespace engine
