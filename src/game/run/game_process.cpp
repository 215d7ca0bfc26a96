/*
 * Carries a run from level to level and to its end, with its coins, clock, finds and difficulty.
 * SetUpPlayerInfo books and saves what a level has brought; NextScene moves this_index on and
 * leaves for "Loading" or "Statements". GameFail adjusts the difficulty and goes through
 * StateMents to EndRun. During play coin_value and kill_count live here; SaveThisGame copies them
 * to PlayerSaveData, and LoadSavedGame brings them back. Finds gather in memory until
 * AddPickableAndStatistic hands them over.
 */
#include "game/run/game_process.h"

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/maxima.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/bugly_util.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/income.h"
#include "game/lobby/lobby_exit.h"
#include "game/modes/defence_mode_data.h"
#include "game/multiplayer/game_hub.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/runs_together.h"
#include "game/objects/focus.h"
#include "game/run/game_util.h"
#include "game/run/level_ends.h"
#include "game/screens/run/statement_owed.h"

void RGGameProcess::WhenStarted() {
    Time::SetFrameRate(180);
    BattleData::data();  // read at its first use: that may have been before, and changed it since
}

// The heroes of the waiting room may carry nothing yet: what each brings from home stands in the record.
void RGGameProcess::BeginTogether() {
    BattleData& run = BattleData::data();
    // Stands before the return below, so the host remembers a continued run too.
    if (NetControllerManager::Inst()->isServer) RunsTogether::Remember(run.gameId);
    if (!run.isNewGame) return;  // it goes on, and has been saved
    // Cleared before the save, so that the run is saved as begun and a second call does not set it
    // up again.
    run.isNewGame = false;
    run.isHost = NetControllerManager::Inst()->isServer;
    run.coinValue = coin_value;
    run.furnitureLevel = BattleData::GetFurnitureLevel();  // some of it may have been bought since the hall opened
    LobbyExit::RunBeginsTogether();
    AddPickableAndStatistic();
    SaveThisGame();
}

void RGGameProcess::SetUpPlayerInfo() {
    // Whoever listens for the level's end goes first, so that changes made there are in the save
    // below.
    OnLevelEnds()();
    BattleData::data().UpdateData(false);  // it is written once, at the end
    AddPickableAndStatistic();
    UpdateGameTime();
    SaveThisGame();
}

// The conditional picks the flag to set: the first revival sets has_reborn, a later one
// has_reborn_twice.
void RGGameProcess::SetUpPlayerInfoReBorn() {
    if (this_index > 0) PlayerSaveData::has_save_date = true;
    EndedRun::Forget();
    (PlayerSaveData::has_reborn ? PlayerSaveData::has_reborn_twice : PlayerSaveData::has_reborn) = true;
}

// With 120 seconds stored, a start at 300 and the time now 345, this gives 165.
float RGGameProcess::PlayedTime() const { return PlayerSaveData::game_time + float(Time::Now()) - start_time; }

void RGGameProcess::UpdateGameTime() {
    PlayerSaveData::game_time = PlayedTime();
    // The start moves along with the stored time; otherwise the same seconds would be added again
    // at the next call.
    start_time = float(Time::Now());
}

// The flag is cleared and saved at the end, so going through several levels charges one ticket. A
// client gives up no ticket, but its visit is counted.
void RGGameProcess::CheckUseBossRushTicket() {
    BattleData& run = BattleData::data();
    if (!run.IsBossRushMode() || !run.IsCostBossrushTicket()) return;
    ItemData& items = ItemData::data();
    if (!NetControllerManager::Inst()->isClient()) items.ConsumeMaterial(RGGameConst::MAT_TICKET_BOSSRUSH, 1);
    items.AddBossRushTime(1, true);
    run.SetCostBossrushTicket(false);
    BattleData::Save();
}

// Whoever plays alone goes at once. A host takes everybody along when all have reported.
static void LeaveFor(const std::string& scene) {
    if (GameUtil::IsMultiGame()) EventManager::Call(EventName::OnExitNetGameScene);
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    const Ref<RGGameInfo> info = RGGameInfo::Inst();
    // Also covers a shared game with nobody else left in it, where there are no reports to wait
    // for.
    if (players->playerCount < 2) return void(AssetBundleLoader::Inst()->LoadScene(scene));
    if (players->isClient())
        info->SendCliendReadyToNextScence(scene, false);
    else
        info->AwaitClients(scene);
}

// Stops at the mode's last level, taken as at least 1. With 15 as the last, 14 leads to 15, and 15
// stays 15, which is how NextScene knows that the run is won.
int LevelAfter(int level) { return std::min(level + 1, std::max(ModeTraits::Of(BattleData::data().gameMode).last_level, 1)); }

static constexpr StoredInt hardened_by{"hardened_by"};  // the furthest level of this run that has made foes harder

// Whoever comes further than last time gets harder enemies: by each level once, however often he begins it anew.
static void GetHarder(int level) {
    // At a difficulty of 4 it still rises to 5, and there it stops.
    if (level <= PlayerSaveData::last_index || level <= hardened_by || PlayerSaveData::difficulty > 4) return;
    PlayerSaveData::difficulty += 1;
    hardened_by = level;
}

void RGGameProcess::NextScene() {
    // Nothing in the level hurts him any more, however long the next scene takes to come.
    if (const Ref<RGController> hero = Focus::OwnHero()) hero->PausePlayer();
    cur_bossrush_room.clear();
    CheckUseBossRushTicket();
    RGGetPath::ResetDic();
    Log("this index:" + std::to_string(this_index));

    const Ref<PrefabPool> pool = PrefabPool::Inst();
    // Asked while this_index is still the level that is being left. A new area empties the pool;
    // otherwise the objects in use and the invalid ones are cleared out.
    if (BeginsArea())
        pool->Reset();
    else {
        pool->ClearAllUsing();
        pool->ClearInvalidObjects();
    }

    BattleData& run = BattleData::data();
    const int before = std::exchange(this_index, LevelAfter(this_index));
    // A level that has not moved means a win, but only in modes with levels, since others may
    // stand still as well.
    const bool won = ModeTraits::Of(run.gameMode).HasLevels() && this_index == before;
    // A win counts as one level further: at 15 it asks for 16, so winning can still raise the
    // difficulty.
    if (GameUtil::IsSingleGame()) GetHarder(this_index + won);
    const std::string target = won || (run.IsSandbox() && !run.IsSandboxEditing()) ? "Statements" : "Loading";
    if (target == "Statements") EndedRun::Remember();

    // Leaving level 0 is where a run really starts, so kills and clock begin here.
    if (before == 0) {
        PlayerSaveData::kill_count = 0;
        start_time = float(Time::Now());
        PlayerSaveData::game_time = 0;
        run.has_weapon = false;
    }
    // Sets has_weapon but does not clear it: once true, it stays so until a run starts from level
    // 0.
    for (const WeaponInBattle& weapon : run.weapons)
        if (!weapon.weaponName.empty() && weapon.weaponName != RGGameConst::WEAPON_NULL) run.has_weapon = true;

    const Ref<AssetBundleLoader> loader = AssetBundleLoader::Inst();
    const char* needed = run.IsSandbox() ? AssetBundleLoader::Sandbox : run.IsDefenceMode() ? AssetBundleLoader::Defence : nullptr;
    if (GameUtil::IsSingleGame() && needed) {
        Log(std::string("Begin Load ") + (run.IsSandbox() ? "Sandbox" : "Defence") + " Bundle");
        // The scene may load only when its bundle is there, so it waits in the callback, which
        // keeps its own copies of loader and target. The return keeps LeaveFor from loading the
        // scene a second time.
        loader->StartRoutine(loader->LoadBundle(needed, [loader, target] { loader->LoadScene(target); }));
        return;
    }
    // An empty input replaces the last one, so the hero does not keep walking during the change.
    if (const Ref<NetPlayerController> me = NetControllerManager::Inst()->localController) me->ChangeMovementInput(MovementInput());
    LeaveFor(target);
}

void RGGameProcess::GoToMultiRoom() {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    if (const Ref<NetPlayerController> me = players->localController) {
        BattleData& run = BattleData::data();
        me->ConfirmChoice(run.playerIndex, -1, run.skinIndex, run.skillIndex);
        // Weapon and mount are brought up to date before UploadData, which sends them to the
        // others.
        run.RefreshWeapon();
        run.RefreshMount();
        run.enter_multi_room = true;
        me->UploadData(true);
        me->RequestAllData();
    }
    Log("goto multi room");
    // If the connection has been lost by now, the game counts as single, and the room is not
    // loaded.
    if (GameUtil::IsSingleGame()) return LogError("掉线了");
    AssetBundleLoader::Inst()->LoadScene(RGGameConst::SCENE_MULTI_ROOM);
    Log("Multi Scene Loaded");
}

void RGGameProcess::TryAgain() {
    // NextScene adds the level again: 7 becomes 6 and then 7. It also keeps a retry of the last
    // level from looking like a win. From level 1 it goes back to 0, so kills and clock begin
    // anew.
    --this_index;
    BattleData& run = BattleData::data();
    run.UpdateData(false);
    if (const Ref<RGController> hero = Focus::OwnHero()) {
        // Filled up after UpdateData, so that the update cannot put other values over them.
        run.hp = hero->role_attribute->max_hp;
        run.energy = hero->role_attribute->max_energy;
    }
    BattleData::Save();
    UpdateGameTime();
    SaveThisGame();
    NextScene();
}

// The finds are handed over before the record is saved, and the others hear of the end last.
void RGGameProcess::EndRun() {
    AddPickableAndStatistic();
    EndedRun::Remember();
    BattleData::Save();
    GameHub::TellRunEnded();
}

void RGGameProcess::StateMents() {
    // The clock of a won run has stopped by now. A defence always counts as one, and goes on until it is lost.
    if (const BattleData& run = BattleData::data(); run.IsDefenceMode() || !run.IsPassGame()) UpdateGameTime();
    EndRun();
    if (GameUtil::IsMultiGame()) RGGetPath::ResetDic();
    LeaveFor("Statements");
}

// Whoever comes further than last time gets harder enemies; whoever fails twice before that, easier ones.
void RGGameProcess::GameFail() {
    // With a difficulty of 3 and level 8 reached last time, failing at 6 only counts one failure.
    // Failing at 5 the next time lowers the difficulty to 2. The count stays at 1, so another
    // failure without progress lowers it again. At 0 nothing more happens.
    int difficulty = PlayerSaveData::difficulty, fails = PlayerSaveData::fail_time;
    if (this_index > PlayerSaveData::last_index) {
        if (difficulty < 5) ++difficulty, fails = 0;
    } else if (difficulty >= 1) {
        if (fails < 1)
            ++fails;
        else
            --difficulty;
    }
    PlayerSaveData::difficulty = difficulty;
    // Written after the comparison, and even if it is lower than before: the next run is measured
    // against this one, not against the best.
    PlayerSaveData::last_index = this_index;
    PlayerSaveData::fail_time = fails;
    StateMents();
}

std::string RGGameProcess::GetManagerName() { return MapManager::GetMapManagerName(this_index); }

// Counters, pool and finds are emptied in both cases. Only resetBattleData also drops the record
// of the run and its revivals.
void RGGameProcess::ReSetInfo(bool resetBattleData) {
    if (resetBattleData) {
        PlayerSaveData::has_save_date = false;
        PlayerSaveData::has_reborn = false;
        hardened_by = 0;
        EndedRun::Forget();
        BattleData::Reset();
    }
    PrefabPool::Inst()->Reset();
    RGGetPath::ResetDic();
    this_index = coin_value = kill_count = 0;
    cur_bossrush_room.clear();  // or its boss would count as beaten in the next rush, too
    PlayerSaveData::coin_value = 0;
    PlayerSaveData::need_ad = false;
    PlayerSaveData::SetBool("has_again", false);
    PlayerSaveData::magic_stone_index = 0;
    use_br_ticket_flag = false;
    // Finds that have not been handed over are lost here, so AddPickableAndStatistic has to run
    // first if they shall count.
    finds = {};
}

// Does not write the clock: call UpdateGameTime before it if the time played shall be saved as
// well.
void RGGameProcess::SaveThisGame() {
    EndedRun::GoesOn();
    PlayerSaveData::coin_value = coin_value;
    PlayerSaveData::kill_count = kill_count;
    PlayerSaveData::sample_random_seed = RGGameInfo::Inst()->sample_random_seed;
    BattleData::Save();
}

void RGGameProcess::LoadSavedGame() {
    finds = {};
    BattleData::Load();
    // Needs the loaded record, and must follow the clearing above, or the finds of a defence would
    // be lost again.
    if (const auto& defence = BattleData::data().defenceMode; defence && IncomeAllowed()) finds.got_pickable = defence->lyingFinds;
    PrefabPool::Inst()->ForgetParked();  // it may know other talents
    this_index = BattleData::data().levelIndex;
    coin_value = PlayerSaveData::coin_value;
    kill_count = PlayerSaveData::kill_count;
    RGGameInfo::Inst()->SetSampleRandomSeed(PlayerSaveData::sample_random_seed);
    // The clock goes on from now, so the time between saving and loading does not count.
    start_time = float(Time::Now());
}

void RGGameProcess::SaveBuffChoice() { BattleData::Save(); }

void RGGameProcess::SyncGetLoadingBuff(int value) {
    LearnBuff(value);
    // LearnBuff saves by itself only if the buff raises a maximum during a run; this covers the
    // other cases.
    BattleData::Save();
}

// The parked objects are forgotten because they were made without this buff. Health and energy
// rise at once only from level 1 on, and by as much as the maxima do.
void RGGameProcess::LearnBuff(int buffIndex) {
    BattleData& mine = BattleData::data();
    mine.buffs.push_back(emBuff(buffIndex));
    PrefabPool::Inst()->ForgetParked();
    const Maxima added = AddedBy(emBuff(buffIndex));
    if (this_index < 1 || (!added.hp && !added.energy)) return;
    mine.hp += added.hp;
    mine.energy += added.energy;
    for (const auto& [id, player] : NetControllerManager::Inst()->id2Controllers) {
        // The own record may also be listed under a player. It has been raised above and must not
        // get the same again.
        if (!player || !player->battleData || player->battleData.get() == &mine) continue;
        player->battleData->hp += added.hp;
        player->battleData->energy += added.energy;
    }
    BattleData::Save();
}

int RGGameProcess::GetBuffCount() { return int(BattleData::data().buffs.size()); }

void RGGameProcess::StatisticObtainObject(const std::string& name, int count) {
    if (!BattleData::data().IsSandbox()) finds.object2Objtain[name] += count;
}

// In a run or the tutorial a find waits in finds until it is handed over or dropped; outside, it
// goes to the item data directly.
void RGGameProcess::PickUp(const PickableInfo& item) {
    if (this_index > 0 || InAdvToturial())
        finds.got_pickable.push_back(item);
    else
        ItemData::data().AddPickable(item);
}

void RGGameProcess::AddPickableAndStatistic() {
    // What is found in a sandbox or the tutorial is thrown away and does not reach the player's
    // belongings.
    if (BattleData::data().IsSandbox() || InAdvToturial()) {
        finds = {};
        return;
    }
    try {
        // A failure is logged and reported but goes no further, so the callers still get to save
        // the run.
        finds.HandOver();
    } catch (const std::exception& error) {
        LogError(error.what());
        BuglyUtil::ReportException("AddPickableAndStatistic", error.what());
    }
}

// Takes either the whole sum or nothing: with 30 coins, asking for 40 returns false and leaves 30.
// A negative count is taken as 0 and succeeds without giving coins.
bool RGGameProcess::ConsumeCoin(int count) {
    count = std::max(count, 0);
    if (coin_value < count) return false;
    coin_value -= count;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateCoin();
    return true;
}

CLASS(RGGameProcess, Behaviour) {}
