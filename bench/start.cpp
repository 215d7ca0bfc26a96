// From the start until the game is ready to show the title; the splash plays meanwhile. The fifth of a second that it waits at the end is
// game time, and not counted here.
#include <benchmark/benchmark.h>

#include "game/foundation/startup/splash.h"
#include "game/start.h"

static void ReadyForTheTitle(benchmark::State& state) {
    for (auto _ : state) {
        Options options;
        options.headless = true;
        PrepareGame(options);
        Application::Start(options);
        Ref<UISplash> splash;
        while (!splash || !splash->readyToNextScene) {
            Application::Step();
            if (!splash) splash = FindOfType<UISplash>();
        }
        state.PauseTiming();
        Application::Stop();
        state.ResumeTiming();
    }
}
BENCHMARK(ReadyForTheTitle)->Unit(benchmark::kMillisecond)->Iterations(1);  // a second start would find everything in place
