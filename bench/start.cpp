// From the start until the game is ready to show the title; the splash plays meanwhile. With a screen the game's clock follows the wall's,
// so the fifth of a second that it waits at the end counts, too.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>

#include "game/startup/splash.h"
#include "game/startup/start.h"

static void ReadyForTheTitle(benchmark::State& state) {
    const std::string folder = std::filesystem::temp_directory_path() / ("first-start-" + std::to_string(getpid()));
    setenv("SDL_VIDEODRIVER", "offscreen", false);
    for (auto _ : state) {
        Options options;
        options.headless = !state.range(0);
        options.silent = true;
        options.files = folder;
        PrepareGame(options);
        Application::Start(options);
        Ref<UISplash> splash;
        auto last = std::chrono::steady_clock::now();
        while (!splash || !splash->readyToNextScene) {
            const auto now = std::chrono::steady_clock::now();
            const double passed = std::chrono::duration<double>(now - std::exchange(last, now)).count();
            Application::Step(options.headless ? 1. / 60 : std::min(passed, .1));
            if (!splash) splash = FindOfType<UISplash>();
        }
        state.PauseTiming();
        Application::Stop();
        std::filesystem::remove_all(folder);
        state.ResumeTiming();
    }
}
// Only the first start in a process counts: a second one finds everything in place.
BENCHMARK(ReadyForTheTitle)->ArgName("screen")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(1);
