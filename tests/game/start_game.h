// The whole game without a window, and waiting for what it does.
#pragma once

#include "game/game.h"
#include "game/startup/start.h"

// Without a scene it begins at the splash; without a folder it keeps its files in one that goes with it.
inline void StartGame(const std::string& scene = {}, const std::string& files = {}, long long seed = 7) {
    Options options;
    options.headless = true;
    options.scene = scene;
    options.files = files;
    options.seed = seed;
    PrepareGame(options);
    Application::Start(options);
}

// Plays until it is so, for at most that many seconds.
inline bool Soon(const std::function<bool()>& there, double most = 20) {
    for (const double began = Time::Real(); !there() && Time::Real() - began < most;) Application::Step();
    return there();
}

// Down, up, and time for the screen to answer.
inline void PressAndWait(const std::string& key) {
    Input::PressKey(key, true);
    Application::Run(.05);
    Input::PressKey(key, false);
    Application::Run(.3);
}
