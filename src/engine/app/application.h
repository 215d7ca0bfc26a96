// The program around the game: window, clock and options.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/math.h"

namespace engine {

struct Options {
    std::string title = "Game", files, shipped, picture, scene, keys;
    double at = 2;          // seconds until the picture is taken
    bool headless = false;  // no window, no sound, a clock that runs as fast as it can
    bool silent = false;
    bool verbose = false;  // prints the whole log, not only warnings and errors
    bool debug = false;    // a development build: tools and switches that players never see
    long long seed = -1;   // clock-drawn seeds come from it
    int width = 1280, height = 720;
    std::function<void()> start;  // makes the first objects
    std::function<bool()> done;   // asked each frame
};

struct Application {
    static int Run(const Options& options);     // until the game quits
    static void Start(const Options& options);  // for tests: then step by hand
    static void Step(double seconds = 1. / 60);
    static void Run(double seconds);  // many steps
    static void Stop();
    static bool Headless();
    static bool Drawing();  // somebody wants to see a picture
    static const Options& Given();
    static std::string PackedFolder();  // beside the program: where content lies unless the options say otherwise
    static int ClockSeed();             // from the clock, or from --seed: a new one each time
    static void Quit(int code = 0);
};

}  // namespace engine
