/*
 * Keeps in the preferences what must outlive a closed game: the run that ended without a
 * statement, as JSON, and the gems and room steps still owed. Remember writes the run, Last reads
 * it, and Restore puts it over the loaded save so that its statement can be shown. Remember clears
 * has_save_date and GoesOn sets it again, so a run is either waiting for its statement or open to
 * be continued. Owed adds up what statements grant until TakeGems, RaiseRoom or HandOver pays it
 * out.
 */
#include "game/screens/run/statement_owed.h"

#include "game/bullets/offensive_interface.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/modes/defence_mode_data.h"
#include "game/run/game_process.h"
#include "game/run/level_ends.h"
#include "game/workshop/gain_windows.h"

RECORD(EndedRun) { FIELDS(level, coins, kills, time, ended_by, ended_by_thing, finds, wave); }

// What earlier versions wrote instead of its finds.
struct OlderEndedRun {
    std::vector<PickableInfo> found;
    int paid_engineer = 0;
    bool only_left = false;  // continued, and closed before the next portal: such a run goes on
};
RECORD(OlderEndedRun) { FIELDS(found, paid_engineer, only_left); }

static constexpr StoredText ended_run{"ended_run"};
static constexpr StoredInt owed_gems{"owed_gems"}, owed_room{"owed_room"};

// What hurts may be a part of a foe, or fight for one.
static Ref<RGEController> FoeBehind(const Ref<Object>& thing) {
    if (!thing) return {};
    if (const Ref<RGEController> foe = thing->GetInParents<RGEController>(true)) return foe;
    const Ref<OffensiveInterface> servant = thing->Get<OffensiveInterface>();
    const Ref<Object> master = servant ? servant->GetSourceObject() : Ref<Object>();
    return master ? master->GetInParents<RGEController>(true) : Ref<RGEController>();
}

void EndedRun::Remember(const Ref<Object>& by) {
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    // Before level 1, and in the sandbox, nothing is noted and has_save_date stays as it was.
    if (process->this_index < 1 || BattleData::data().IsSandbox()) return;
    PlayerSaveData::has_save_date = false;
    const std::optional<EndedRun> before = Last();
    EndedRun run;
    // A later call without a cause, such as the one in Restore, would otherwise wipe out who ended
    // the run.
    if (before) run.ended_by = before->ended_by, run.ended_by_thing = before->ended_by_thing;
    run.level = process->this_index, run.coins = process->coin_value, run.kills = process->kill_count, run.finds = process->finds;
    run.time = process->PlayedTime();
    if (const Ref<RGEController> foe = FoeBehind(by))
        run.ended_by = foe->enemy_id;
    else if (by)
        run.ended_by_thing = by->Get<RGController>() ? "itself" : by->name;
    if (const auto& defence = BattleData::data().defenceMode) run.wave = defence->waveIndex;
    ended_run = JsonUtil::ToJson(run);
}

// Ends a saved run that nobody continues. The level and the wave are moved on first, because
// Remember copies them from the process and the battle data.
void EndedRun::RememberSaved() {
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    process->LoadSavedGame();
    process->coin_value = BattleData::data().coinValue;
    process->this_index = LevelAfter(process->this_index);  // the saved one lay behind him
    if (const auto& defence = BattleData::data().defenceMode) ++defence->waveIndex;
    // This comes before Remember, so that finds already handed over aren't noted to be handed over
    // again.
    process->AddPickableAndStatistic();
    Remember();
    BattleData::Save();  // the statement lists them
}

void EndedRun::Forget() { Preferences::Remove(ended_run.key); }
void EndedRun::GoesOn() {
    Forget();
    PlayerSaveData::has_save_date = true;
}

// Reading can change what is stored: an older run that was only left becomes one to continue, and
// a text that can't be read is removed.
std::optional<EndedRun> EndedRun::Last() {
    const std::string text = ended_run;
    if (text.empty()) return std::nullopt;
    try {
        if (const std::shared_ptr<EndedRun> run = JsonUtil::ParseJson<EndedRun>(text)) {
            // The same text is read a second time for the older fields, which are then merged into
            // the finds, so callers see one form only.
            const std::shared_ptr<OlderEndedRun> older = JsonUtil::ParseJson<OlderEndedRun>(text);
            if (older->only_left) return GoesOn(), std::nullopt;
            std::ranges::move(older->found, std::back_inserter(run->finds.got_pickable));
            if (older->paid_engineer > 0) run->finds.events[RGGameConst::STATIC_DATA_BOSSRUSH] += older->paid_engineer;
            return *run;
        }
    } catch (const std::exception& error) { LogError(std::string("The last run can't be read: ") + error.what()); }
    // Reached when parsing gives nothing or throws. Without this the same bad text would fail
    // again at the next start.
    Forget();
    return std::nullopt;
}

bool EndedRun::Restore() {
    const std::optional<EndedRun> run = Last();
    if (!run) return false;
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    // The save is loaded first, since the noted values are laid over it; the other way round,
    // loading would undo them.
    process->LoadSavedGame();
    if (BattleData::data().isNewGame) return Forget(), false;  // its file is gone
    // The greater wave counts: with 4 in the save and 5 in the note it becomes 5, and a save that
    // is ahead isn't set back.
    if (const auto& defence = BattleData::data().defenceMode) defence->waveIndex = std::max(defence->waveIndex, run->wave);
    process->this_index = run->level;
    process->coin_value = run->coins;
    process->kill_count = run->kills;
    process->finds = run->finds;
    PlayerSaveData::game_time = run->time;
    process->AddPickableAndStatistic();
    Remember();  // without what has just been handed over, but the statement shows it
    BattleData::Save();
    return true;
}

// Adds to what is still waiting: 30 gems and then 20 make 50. The room is only a yes or no, so two
// grants before it is raised count as one.
void Owed::Write(int gems, bool room) {
    owed_gems = owed_gems + gems;
    owed_room = owed_room || room;
}

// The note is removed even at 0, and the answer lets the caller tell how many there were.
int Owed::TakeGems() {
    const int gems = owed_gems;
    if (gems != 0) RGSaveManager::Inst()->AddGem(gems);
    Preferences::Remove(owed_gems.key);
    return gems;
}

std::vector<int> Owed::RaiseRoom() {
    Preferences::Remove(owed_room.key);
    std::vector<int> steps;
    // From level 0, which asks for 4, the steps are 0 and 1 and the room ends at 2, as the next
    // one asks for 5. From 7 there is the single step 7. At 10 the table is over and nothing is
    // raised.
    const int first = std::max(0, int(PlayerSaveData::room_level));
    for (int level = first; level < int(room_asks.size()) && room_asks[level] == room_asks[first]; ++level) {
        steps.push_back(level);
        PlayerSaveData::room_level = level + 1;
    }
    return steps;
}

void Owed::HandOver() {
    // RaiseRoom takes the note away even if the room is at its highest; the window is shown only
    // for a real step.
    if (owed_room && !RaiseRoom().empty())
        UIWinodwShowObject::ShowUIWinowObject(Sprite::Named("home_gate"), ScriptLocalization::Get("statement/late_room"));
    if (const int gems = TakeGems()) {
        const std::string text = Format(ScriptLocalization::Get("statement/late_gems"), {std::to_string(gems)});
        UIWinodwShowObject::ShowUIWinowObject(Sprite::Named("icon_gem"), text);
    }
}
