// How all devices come to build the same level: the host draws every seed, and changes the scene when its clients are ready for it.
#include "engine/net/network.h"

#include <algorithm>

#include "game/data/asset_bundle_loader.h"
#include "game/foundation/lists/game_constants.h"
#include "game/multiplayer/game_hub.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/network_manager.h"
#include "game/multiplayer/players_in_level.h"
#include "game/multiplayer/runs_together.h"
#include "game/run/game_process.h"
#include "game/run/random_behaviour.h"
#include "game/screens/run/statement_owed.h"

static int came_into_level = 0;  // players; 0 outside a level, and in one that a host has entered alone

int PlayersInLevel() {
    const int now = NetControllerManager::Inst()->playerCount;
    return now > 0 && came_into_level > 0 ? came_into_level : now;
}

// --- The run's seeds ---

void RGGameInfo::SendSampleSeedMessage() {
    AwaitClients("Scene_Game");
    GameHub::SendToClients(MsgSampleSeed, ToWire(SampleRandomSeedMessage{sample_random_seed, map_random_seed}));
}

void GameHub::GetSampleSeedMessage(const SampleRandomSeedMessage& message, int) {
    if (takes_seeds) seeds = message;
}

void GameHub::CheckSampleSeedMessage() {
    if (!seeds || !info.bundleLoaded || Scene::Name() != "Loading") return;
    info.SetSampleRandomSeed(seeds->f_sample_seed);
    info.SetMapRandomSeed(seeds->f_map_seed);
    seeds.reset();
    info.SendCliendReadyToNextScence("Scene_Game", false);
}

void RGGameInfo::SendMapSeedMessage(int value) { NetworkServer::SendToAll(MsgMapSeed, ToWire(IntegerMessage{value})); }
void GameHub::GetMapSeedMessage(const IntegerMessage& seed, int) { info.SetMapRandomSeed(seed.value); }

// --- The seeds of objects. The host tells all when its object starts, and answers each client whose object starts later. ---

void RGGameInfo::SendRandomSeedMessage(int id, int seed, int netId) {
    NetworkServer::SendToAll(MsgRandomSeed, ToWire(RandomSeedMessage{id, seed, netId}));
}

void RGGameInfo::SendRandomReadyMessage(int id, int netId) {
    if (!NetControllerManager::Inst()->isClient()) return;
    const Ref<RGRandomInterface> seeded = RGGetPath::Get<RGRandomInterface>(id);
    if (const std::optional<int> early = RGGetPath::TakeEarlySeed(id); early && seeded) return seeded->SetRGRandomSeed(*early);
    NetworkClient::Send(MsgRandomReady, ToWire(SeedRequireMessage{id, netId}));
}

void GameHub::GetRandomReadyMessage(const SeedRequireMessage& message, int from) {
    if (const Ref<RGRandomInterface> seeded = RGGetPath::Get<RGRandomInterface>(message.transformNetId))
        seeded->ClientReady(NetworkServer::PlayerOf(from)->netId);
}

void GameHub::GetRandomSeedMessage(const RandomSeedMessage& message, int) {
    if (message.netId != RandomSeedMessage::everybody && message.netId != NetControllerManager::Inst()->localNetId) return;
    if (const Ref<RGRandomInterface> seeded = RGGetPath::Get<RGRandomInterface>(message.transformId))
        seeded->SetRGRandomSeed(message.seed);
    else if (!NetworkServer::active())
        RGGetPath::KeepEarlySeed(message.transformId, message.seed);
}

// --- Readiness ---

void RGGameInfo::SendCliendReadyToNextScence(std::string scene, bool server_included) {
    if (!NetControllerManager::Inst()->isClient() && !server_included) return;
    AssetBundleLoader::Inst()->LoadSceneBundle(scene, [scene] { NetworkClient::Send(MsgReadyNextScene, ToWire(StringMessage{scene})); });
}

void RGGameInfo::AwaitClients(const std::string& scene) { hub().AwaitClients(scene); }
void GameHub::AwaitClients(const std::string& scene) {
    if (NetworkServer::active() && scene != changed_to) opened = scene;
}

// A client reports once, and may be ready before the host has opened that scene: then its report waits.
void GameHub::GetCliendReadyToNextScence(const StringMessage& report, int from) {
    const std::string& scene = report.value;
    if (scene == changed_to || (scene != "Loading" && scene != "Scene_Game" && scene != "Statements" && scene != "HeroRoom")) return;
    NetControllerManager::Inst()->readyClient.emplace(from, scene);
    if (Application::Given().debug) Log("client ready: " + std::to_string(from));
    if (from == own_client) AwaitClients(scene);  // the way home, when the host has read its statement
    // Whoever comes back to wait for the next level says this. There may be none any more.
    if (scene == "Statements" && EndedRun::Last()) NetworkServer::SendToClient(from, MsgRunEnded, {});
}

void GameHub::ForgetReport(int connection) {
    std::erase_if(NetControllerManager::Inst()->readyClient, [&](const auto& report) { return report.first == connection; });
}

void GameHub::CheckingNextScenePlayer() {
    if (opened.empty()) return;
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    const auto ready = [&](const Ref<NetPlayerController>& player) {
        return player->connectionToClient == own_client || players->readyClient.contains({player->connectionToClient, opened});
    };
    if (std::ranges::all_of(players->controllers, ready)) ChangeScene(opened);
}

void GameHub::ChangeScene(std::string scene) {
    NetControllerManager::Inst()->readyClient.clear();
    opened.clear();
    changed_to = scene;
    loading = true;
    AssetBundleLoader::Inst()->LoadSceneBundle(scene, [scene] {
        const Ref<RGNetWorkManager> network = RGNetWorkManager::Inst();
        if (scene == RGGameConst::SCENE_HERO_ROOM) network->onlineScene = scene;
        network->ServerChangeScene(scene);
    });
}

void GameHub::OnHostChangesScene(const std::string& scene) {
    if (scene == "Statements") {
        info.CancelCalls("GameFail");  // also of whoever has heard of the last fall only now
        EndRunOfWaiting();
        RunsTogether::Remember(BattleData::data().gameId);
        NetControllerManager::netContinue = false;
    }
    heroes_come = scene == "Scene_Game";
    kept.clear();
    takes_seeds = scene == "Loading";
    seeds.reset();
    offered.reset();
    if (takes_seeds) info.bundleLoaded = false;
    // What was numbered while the last level ran out differs from device to device.
    if (scene == "Scene_Game") RGGetPath::ResetDic();
    if (scene == "Scene_Game") came_into_level = NetControllerManager::Inst()->playerCount;
}

void GameHub::OnSceneLoaded(const std::string& scene) {
    loading = false;
    if (scene != "Scene_Game") came_into_level = 0;
    if (scene != changed_to) changed_to.clear();  // a host that is alone goes on without telling anybody
    if (scene == RGGameConst::SCENE_HERO_ROOM) failed = false;
}

void GameHub::KeepForHeroes(std::function<void()> said) {
    constexpr std::size_t most = 1024;
    if (heroes_come && kept.size() < most) kept.push_back(std::move(said));
}

void GameHub::CheckScenes() {
    if (info.isSetUp()) heroes_come = false;
    while (info.isSetUp() && !kept.empty()) {
        const std::function<void()> said = std::move(kept.front());
        kept.pop_front();
        Guarded(nullptr, "what waited for the heroes", said);
    }
    if (NetworkServer::active())
        CheckingNextScenePlayer();
    else
        CheckSampleSeedMessage();
}
