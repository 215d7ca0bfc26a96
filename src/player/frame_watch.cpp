/*
 * Takes the processor and wall time at Start and again at Stop, and prints the difference for slow
 * frames. Stop asks IsLoading first, which also notes a change of scene, so loading frames are
 * neither counted nor printed. Quick frames are counted without a line, for Close to report.
 */
#include "player/frame_watch.h"

#include <cstdio>
#include <ctime>

#include "game/run/game_process.h"

static constexpr double building = .25;  // seconds at a scene's beginning

static double Milliseconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

FrameWatch::Clocks FrameWatch::Clocks::Now() { return {Milliseconds(CLOCK_THREAD_CPUTIME_ID), Milliseconds(CLOCK_MONOTONIC)}; }

void FrameWatch::Start() { began = Clocks::Now(); }

void FrameWatch::Stop() {
    // Zero means that Start hasn't run yet, and there is nothing to measure from.
    if (began.wall == 0) return;
    const Clocks now = Clocks::Now();
    if (IsLoading()) return;
    ++watched;
    if (now.wall - began.wall < 1) return;
    const int level = RGGameProcess::Exists() ? RGGameProcess::Inst()->this_index : 0;
    std::printf("figures of=frame at=%.2f scene=%s level=%d processor=%.2f wall=%.2f\n", Time::Real(), scene.c_str(), level,
                now.processor - began.processor, now.wall - began.wall);
}

void FrameWatch::Close() const { std::printf("figures of=frames watched=%d\n", watched); }

bool FrameWatch::IsLoading() {
    // A scene first seen at 10 s counts as loading until 10.25 s.
    if (scene != Scene::Name()) scene = Scene::Name(), scene_began = Time::Real();
    return scene.empty() || scene == "Scene_Splash" || scene == "Loading" || Time::Real() < scene_began + building;
}
