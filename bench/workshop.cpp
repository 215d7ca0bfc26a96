// How long the workshop's fullest windows take to open, up to their first frame.
#include <benchmark/benchmark.h>

#include "../tests/game/dungeon/level.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/workshop/forge_window.h"
#include "game/workshop/open_window.h"
#include "game/workshop/station_window.h"

namespace {

// Each round opens the window, lets choose bring it to the wanted page and then plays the frame,
// so that the frame shows that page.
template <class Window> void Opening(benchmark::State& state, const char* name, void (*choose)(Window&)) {
    OpenDungeon(true);
    EnterLevel(1, "A", 1);
    if (!UICanvas::GetInstance()) Clone(ResourcesUtil::Load("Canvas"))->name = "Canvas";
    // Gives every weapon of the table an entry in the saved data. ResetData takes them away again,
    // lest later benchmarks start with them.
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons) StatisticData::data().object2ObtainTime[row.name] = 8;
    for (auto _ : state) {
        const Ref<Window> window = OpenWindow<Window>(name);
        window->ShowWindow();
        choose(*window);
        World::Frame(.02);
        // One child of the content is not counted as a row.
        state.counters["rows"] = window->template GetInChildren<ScrollView>()->content->object()->ChildCount() - 1;
        window->Close();
        // At once, so that the next round builds a new window.
        DestroyNow(window->object());
    }
    StatisticData::ResetData();
}

void OpeningTheStation(benchmark::State& state) {
    Opening<UIWeaponStation>(state, "window_weapon_station", [](UIWeaponStation&) {});
}
BENCHMARK(OpeningTheStation)->Unit(benchmark::kMillisecond)->Iterations(1);  // the first time, which reads the templates
BENCHMARK(OpeningTheStation)->Unit(benchmark::kMillisecond);

void OpeningTheForgeAtATab(benchmark::State& state) {
    // Static, because a lambda that captures nothing is needed for the plain function pointer, and
    // it can still reach this.
    static int tab;
    tab = int(state.range(0));
    Opening<UIForge>(state, "window_forge", [](UIForge& forge) { forge.MoveToolbar(tab); });
}
BENCHMARK(OpeningTheForgeAtATab)->Unit(benchmark::kMillisecond)->Arg(1)->Arg(6)->Arg(9)->Iterations(1);

}  // namespace
