// Every device keeps a copy of every player's run. A record belongs to its player; what holds for the whole run comes from the host's.
#include <set>

#include "engine/net/remote_call.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/lists/furniture_gains.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/buff_bar.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/network_manager.h"
#include "game/multiplayer/record_checks.h"
#include "game/run/game_process.h"

namespace {

using Player = NetPlayerController;

// The answer is a thousand times the question, and goes to everybody.
bool HasAskedInThisFrame(const Player& asking) {
    static auto frame = Time::Frame();
    static std::set<int> asked;
    if (std::exchange(frame, Time::Frame()) != Time::Frame()) asked.clear();
    return !asked.insert(asking.netId).second;
}

bool AnswerRequest(Player& asking) {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    // The host's answer sets every client's level counter: in the middle of a run that would be the level before.
    if (players->runStarted || (!asking.isLocalPlayer && HasAskedInThisFrame(asking))) return false;
    for (const auto& [id, player] : players->id2Controllers)
        if (player != &asking) player->BroadcastData();
    return false;
}

bool PassOn(Player& sender, const std::string&, const bool&) { return Log("CmdSetBattleData:" + sender.Name()), true; }

const Command CmdSetBattleData{14, "SetBattleData", &Player::RpcSetBattleData, PassOn};
const Command<Player> CmdRequestData{15, "RequestData", nullptr, AnswerRequest};
const ClientCall StartGame{16, "StartGame", &Player::RpcStartGame};

std::shared_ptr<BattleData> NewRecord() {
    const auto record = std::make_shared<BattleData>();
    record->Init();
    record->playerIndex = -1;
    return record;
}

}  // namespace

void NetPlayerController::InitBattleData() {
    if (!isLocalPlayer) return void(battleData = NewRecord());
    if (!BattleData::localData()) BattleData::Load();
    battleData = BattleData::localData();
    if (!battleData->isNewGame) return;
    battleData->playerIndex = -1;
    RGGameProcess::Inst()->coin_value += FurnitureGains::Coins(PlayerSaveData::furniture_safe_level);
    UploadData(true);
}

void NetPlayerController::ReSetInfo() {
    battleData = NewRecord();
    set_controller = started = false;
}

// --- Telling and asking ---

void NetPlayerController::UploadData(bool fromMenu) {
    if (!isLocalPlayer) return;
    Log("UploadData:" + Name());
    CmdSetBattleData(*this, JsonUtil::ToJson(*battleData), fromMenu);
}

void NetPlayerController::RequestAllData() {
    if (isLocalPlayer) CmdRequestData(*this);
}

void NetPlayerController::BroadcastData() { CmdSetBattleData.ToClients(*this, JsonUtil::ToJson(*battleData), true); }

void NetPlayerController::LoadNetData() {
    if (!isLocalPlayer) return;
    if (!battleData->isNewGame) {
        battleDataReady = false;
        RGGameProcess::Inst()->LoadSavedGame();
        RGGameProcess::Inst()->coin_value = battleData->coinValue;
        PlayerSaveData::magic_stone_index = battleData->GetMark(stone_mark);
        UploadData(true);
    }
    RequestAllData();
}

void NetPlayerController::WaitForNextLevel() {
    LoadNetData();  // the others see who waits
    // The run may end in this level, by a press of which only those with a hero hear. Its statement must not wait for this device.
    RGGameInfo::Inst()->SendCliendReadyToNextScence("Statements", false);
    const Ref<NetPlayerController> host = NetControllerManager::Inst()->serverController;
    if (!host) return;
    // Whoever continues this run begins where the others do.
    battleData->levelIndex = host->run_level - 1;
    BattleData::Save();
}

void NetPlayerController::RpcSetBattleData(std::string dataJson, bool fromMenu) {
    Log("RpcSetBattleData:" + Name());
    if (!isLocalPlayer) {
        const std::shared_ptr<BattleData> record = ReadPeersRecord(dataJson);
        if (!record) return;
        battleData = record;
        if (isServerController) TakeHostsSettings(fromMenu);
    }
    battleDataReady = true;
    Log("RpcSetBattleData Ready:" + Name());
    RefreshInterface();
}

void NetPlayerController::TakeHostsSettings(bool fromMenu) {
    const BattleData& host = *battleData;
    BattleData& own = BattleData::data();
    own.branchIndex = host.branchIndex;
    own.killed_br_boss = host.killed_br_boss;
    own.patternMap = host.patternMap;
    // He may have waited while the others felled its boss.
    PlayerSaveData::magic_stone_index = own.marks[stone_mark] = KnownStone(host.GetMark(stone_mark));
    if (!fromMenu && !NetControllerManager::netContinue) return;
    const bool goes_on = !own.isNewGame && own.gameId == host.gameId;  // whoever has saved another run is about to be sent away
    own.gameId = host.gameId;
    own.serverAddress = RGNetWorkManager::Inst()->networkAddress;
    own.gameMode = host.gameMode;  // who typed an address has read it in no list
    own.gameProperties = host.gameProperties;
    own.factors = host.factors;
    own.mercenary = host.mercenary;
    own.levelIndex = host.levelIndex;
    own.buffs = host.buffs;
    own.marks[UIBuffBar::talent_level] = host.GetMark(UIBuffBar::talent_level);
    own.buffsAddtion = host.buffsAddtion;
    own.buffsCharactor = host.buffsCharactor;
    // Whoever has found a new room in the list comes into his hall, not into a level.
    RGGameProcess::Inst()->this_index = host.levelIndex + (std::exchange(NetControllerManager::netContinue, false) && !own.isNewGame);
    if (goes_on) BattleData::Save();  // whoever leaves now finds the others again, at their level
    OnGetBattleFacotr();
}

void NetPlayerController::OnGetBattleFacotr() {
    BattleData& own = BattleData::data();
    if (std::exchange(own.factorsInited, true)) return;
    own.ResetFactorsEffect();
    for (const emBattleFactor factor : own.factors)
        own.buffCount += factor == emBattleFactor::LessBuff ? -3 : factor == emBattleFactor::MoreBuff ? 3 : 0;
}

// --- Before a run ---

void NetPlayerController::ConfirmChoice(int hero_index, int ring_index, int skin_index, int skill_index) {
    BattleData& run = *battleData;
    run.playerIndex = hero_index;
    run.skinIndex = skin_index;
    run.heroLevel = hero_index >= 0 ? RGSaveManager::Inst()->char_list.at(hero_index).level : 0;
    run.skillIndex = skill_index;
    const auto put = [&](std::size_t slot, const std::string& name) {
        if (slot < run.weapons.size())
            run.weapons[slot] = {name, {}, 0};
        else if (!name.empty())
            run.weapons.push_back({name, {}, 0});
    };
    put(0, hero_index < 0 ? "" : RGController::GetInitWeaponName(emHero(hero_index), skin_index));
    put(1, ring_index < 0 ? "" : "ring_" + std::to_string(ring_index));
}

std::string NetPlayerController::GetWeaponName(int index) {
    return index >= 0 && index < int(battleData->weapons.size()) ? battleData->weapons[index].weaponName : "";
}

bool NetPlayerController::IsReady() {
    return !BattleData::data().isNewGame || (battleData->playerIndex != -1 && battleData->enter_multi_room);
}

void NetPlayerController::CallRpcStartGame() { StartGame.ToClients(*this); }

void NetPlayerController::RpcStartGame() {
    if (std::exchange(started, true)) return;  // each player begins once a run, however often the host says so
    if (const std::string ring = GetWeaponName(1); battleData->isNewGame && ring.starts_with("ring_"))
        StatisticData::data().AddObtainTimes(ring, 1, true);
    if (isLocalPlayer) NetControllerManager::Inst()->StartGame();
}
