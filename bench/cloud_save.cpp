// How long the cloud-save page takes to show two saves that hold everything, up to its next frame.
#include <benchmark/benchmark.h>

#include "../tests/game/dungeon/level.h"
#include "engine/interface/build.h"
#include "game/cloud/save_record.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/screens/account/compare_panel.h"

namespace {

// Marks as owned what the new save already lists of heroes and pets, while blueprints, materials
// and seeds are added by the names of the templates, so new content joins by itself.
std::shared_ptr<CloudSaveGameData> FullSave() {
    const auto save = CloudSaveGameData::CreateNew();
    for (auto& [hero, owned] : save->gameData->heroUnlock) owned = true, save->gameData->heroLevel[hero] = 7;
    for (auto& [pet, owned] : save->gameData->petUnlock) owned = true;
    for (const std::string& name : Content::Templates()) {
        if (name.starts_with("blueprint_")) save->itemData->blueprints[name] = emBluePrintStatus::Researched;
        if (name.starts_with("material_")) save->itemData->materials[name] = 999;
        if (name.ends_with("_seed")) save->itemData->seeds[name] = 99;
    }
    // All pots end up pointing at the same plant, the one of the first pot, so changing it through
    // one pot changes it for all.
    for (std::shared_ptr<PlantInfo>& pot : save->itemData->plants) pot = save->itemData->plants[0];
    return save;
}

void RefreshingBothPanelsOfAFullSave(benchmark::State& state) {
    OpenDungeon(true);
    EnterLevel(1, "A", 1);
    const Ref<Object> canvas = MakeCanvas("saves");
    const Template title = Content::FindTemplate("canvas_title");
    std::vector<Ref<CloudComparePanel>> panels;
    for (const Ref<CloudComparePanel>& panel : title->GetAllInChildren<CloudComparePanel>(true)) panels.push_back(Clone(panel, canvas));
    const auto save = FullSave();
    for (auto _ : state) {
        for (const Ref<CloudComparePanel>& panel : panels) panel->Refresh(save.get());
        World::Frame(.02);
    }
    // Shows how many materials were listed, so that a time can be judged by its amount of work.
    // The at() throws if the title template holds no panel.
    state.counters["items"] = panels.at(0)->Find("viewport/content/material_panel")->ChildCount();
    DestroyNow(canvas);
}
// Must stay registered before the one below: benchmarks run in this order by default, and a later
// first run would find the templates already read.
BENCHMARK(RefreshingBothPanelsOfAFullSave)->Unit(benchmark::kMillisecond)->Iterations(1);  // the first time, which reads the templates
BENCHMARK(RefreshingBothPanelsOfAFullSave)->Unit(benchmark::kMillisecond);

}  // namespace
