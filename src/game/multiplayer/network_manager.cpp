/*
 * Lets players into a networked game, moves its devices from scene to scene and takes a device
 * back to the title when its connection ends. The host turns away whoever comes when the game is
 * full or between scenes, and stops or resumes announcing the room as places fill and empty. A
 * guest's first scene change is also its entrance check: LoadScene asks WhyNotIn whether its run
 * fits the host's. After that, scene changes go to the hub and the asset loader.
 */
#include "game/multiplayer/network_manager.h"

#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/multiplayer/discovery.h"
#include "game/multiplayer/game_hub.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/runs_together.h"
#include "game/run/game_process.h"
#include "game/screens/run/statement_owed.h"
#include "game/sdk/analytics.h"

static Ref<RGNetWorkManager> instance;

static bool IsLobby(const std::string& scene) { return scene == RGGameConst::SCENE_HERO_ROOM || scene == RGGameConst::SCENE_MULTI_ROOM; }

Ref<RGNetWorkManager> RGNetWorkManager::Inst() {
    if (instance) return instance;
    instance = Clone(ResourcesUtil::Load<RGNetWorkManager>("network_manager"));
    KeepAcrossScenes(instance->object());
    return instance;
}

void RGNetWorkManager::WhenCreated() {
    networkPort = BuildSettings::Number("game_port", networkPort);
    loopbackOnly = StaysAtHome();
    Scene::OnLoaded().Add(this, &RGNetWorkManager::OnSceneLoaded);
}

void RGNetWorkManager::LeaveGame() {
    // Doesn't go through Inst(), which would make a manager only to stop it.
    if (!instance) return;
    // While the connection still stands, as it can't be sent once the host or client has stopped.
    RGGameInfo::Inst()->SendForceDisConnect();
    if (NetworkServer::active())
        instance->StopHost();
    else
        instance->StopClient();
    NetControllerManager::netContinue = false;
    const Ref<MyDiscovery> discovery = MyDiscovery::Inst();
    if (discovery->isBroadcasting()) discovery->StopBroadcast();
    if (discovery->isDiscovering()) discovery->StopDiscovering();
}

// --- The host ---

void RGNetWorkManager::OnStartHost() { Log("OnStartHost"); }

// Whoever came while the others report for a scene, or read their statement, would be waited for and never report.
static bool BetweenScenes() {
    return Scene::Name() == "Loading" || Scene::Name() == "Statements" || RGGameInfo::Inst()->hub().ChangingScene();
}

void RGNetWorkManager::OnServerConnect(int connection) {
    Log("OnServerConnect");
    // Connections count from 0, so with room for 4 the numbers 0 to 3 come in and 4 is turned
    // away.
    if (connection >= maxPlayers)
        NetworkServer::Disconnect(connection, NetworkError::Full);
    else if (BetweenScenes())
        NetworkServer::Disconnect(connection, NetworkError::Busy);
}

void RGNetWorkManager::OnServerDisconnect(int connection) {
    Log("OnServerDisconnect");
    // Or the host could go on waiting for the report of a device that has gone.
    RGGameInfo::Inst()->hub().ForgetReport(connection);
    NetworkManager::OnServerDisconnect(connection);
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    // OnServerAddPlayer stops the announcement when the last place is taken; here a place is free
    // again. It resumes only in a lobby and before the run starts.
    if (IsLobby(Scene::Name()) && players->playerCount < maxPlayers && players->isServer && !players->runStarted)
        MyDiscovery::Inst()->BroadcastRoomInfo(BattleData::data().isBadass());
}

void RGNetWorkManager::OnServerAddPlayer(int connection) {
    // The run may have gone on since it connected.
    if (connection != 0 && BetweenScenes()) return NetworkServer::Disconnect(connection, NetworkError::Busy);
    if (connection != 0 && Scene::Name() == "Scene_Game") networkSceneName = Scene::Name();  // a lone host went there without a word
    NetworkManager::OnServerAddPlayer(connection);
    // Counted after the base method has added the newcomer, so the one who takes the last place
    // ends the announcement.
    if (NetworkServer::PlayerCount() < maxPlayers || !MyDiscovery::Inst()->isBroadcasting()) return;
    MyDiscovery::Inst()->StopBroadcast();
    Log("StopBroadcast");
}

// --- Every device ---

void RGNetWorkManager::OnClientDisconnect(NetworkError error) {
    // Whether this device had a player yet is asked now, before LeaveGame takes the connection
    // down.
    GoBackToTheTitle(error, WhyItEnded(error, bool(NetControllerManager::Inst()->localController)));
}

void RGNetWorkManager::GoBackToTheTitle(NetworkError error, WhyHere why) {
    why_here = why;
    NetworkManager::OnClientDisconnect(error);
    LeaveGame();
    Log("OnClientDisconnect:" + NameOf(error));
    FirebaseUtil::LogEvent("MultiGameDisconnect", "LastError", NameOf(error));
}

// Also in place of a scene that is still being read.
void RGNetWorkManager::GoOffline() { AssetBundleLoader::Inst()->LoadScene(offlineScene); }

// No list has checked an address that was typed. A new run begins in the hero room; any other scene needs a hero of the same run.
static WhyHere WhyNotIn(const std::string& scene) {
    const BattleData& own = BattleData::data();
    const bool begins = scene == RGGameConst::SCENE_HERO_ROOM;
    // With a new run, the hero room lets him in, and any other scene means that the others have
    // begun without him.
    if (own.isNewGame) return begins ? WhyHere::meant_to : WhyHere::run_begun;
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    // Has to come first, as serverController is read right after it.
    players->SetupServerController();
    const Ref<NetPlayerController> host = players->serverController;
    // He comes back to a run under way: with game id 42 he needs a host whose run is 42 too, and a
    // scene other than the hero room, where a new run would begin.
    if (!begins && host && host->run_id == own.gameId) return WhyHere::meant_to;
    // Nobody can open his run again. He is paid for as far as he came along.
    if (host && RunsTogether::Lists(host->runs_over, own.gameId)) EndedRun::RememberSaved();
    return WhyHere::another_run;
}

void RGNetWorkManager::LoadScene(const std::string& scene) {
    // The name may come from the host, so only the scenes of a networked game are loaded and any
    // other is ignored.
    if (!IsLobby(scene) && scene != "Loading" && scene != "Scene_Game" && scene != "Statements") return;
    // Only a guest who is still in the offline scene is checked, which is when he joins. Later
    // changes of scene pass without it.
    if (!NetworkServer::active() && Scene::Name() == offlineScene) {
        why_here = WhyNotIn(scene);
        if (why_here != WhyHere::meant_to) return GoBackToTheTitle(NetworkError::Refused, why_here);
        if (!IsLobby(scene)) NetControllerManager::netContinue = true, why_here = WhyHere::joins_next_level;
    }
    RGGameInfo::Inst()->hub().OnHostChangesScene(scene);
    // Reading the bundle takes time, and another change may come meanwhile. If changes 1 and 2 are
    // both under way, the first finds the counter at 2 and does nothing. The same goes if the
    // connection has ended by then.
    AssetBundleLoader::Inst()->LoadSceneBundle(scene, [self = Ref<RGNetWorkManager>(this), scene, change = ++changes] {
        if (self && self->changes == change && NetworkClient::active()) AssetBundleLoader::Inst()->LoadScene(scene);
    });
}

void RGNetWorkManager::OnSceneLoaded(std::string scene) { RGGameInfo::Inst()->hub().OnSceneLoaded(scene); }

void RGNetWorkManager::OnClientSceneChanged() { Log("OnClientSceneChanged"); }

CLASS(RGNetWorkManager, NetworkManager) {}
