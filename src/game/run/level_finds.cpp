/*
 * Keeps the finds of a level apart from the lasting records until HandOver pours them in. Each
 * list is emptied once it has been passed on, so a second call adds nothing twice.
 */
#include "game/run/level_finds.h"

#include "game/companions/wild_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/saves/task_data.h"

RECORD(LevelFinds) { FIELDS(got_pickable, object2Objtain, events); }

// Adds the record and this level: 3 on record and 2 here answer 5, and an event unknown here adds
// 0.
int LevelFinds::CountOf(const std::string& event) const {
    const auto here = events.find(event);
    return StatisticData::data().GetEventCount(event) + (here == events.end() ? 0 : here->second);
}

void LevelFinds::HandOver() {
    for (const PickableInfo& item : got_pickable) ItemData::data().AddPickable(item);
    BattleData::data().AddPickables(got_pickable);
    got_pickable.clear();
    StatisticData& statistics = StatisticData::data();
    for (const auto& [name, count] : events) statistics.AddEventCount(name, count, false);
    events.clear();
    RGWildController::MoveIn();
    for (const auto& [name, count] : object2Objtain) {
        statistics.AddObtainTimes(name, count, false);
        // Tasks are told one by one, so a count of 3 makes three calls.
        for (int foe = 0; foe < count && RGSaveManager::Exists(); ++foe) TaskDatas::data().OnEnemyDead(name);
    }
    object2Objtain.clear();
    statistics.Save();  // also what was only counted since the last time
}
