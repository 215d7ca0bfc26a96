/*
 * Keeps the registry of the players and answers for the group: who is who, whether all are ready
 * or fallen, and how strong the foes are. id2Controllers is the source, and GenControllerList
 * derives the sorted list, the count and the own id from it, so it has to follow each change of
 * the map. RpcStartGame lets the host begin a run once, CheckAllDead ends it or grants a second
 * life, and ResetNetControllers makes room for the next.
 */
#include "game/multiplayer/net_controller_manager.h"

#include <algorithm>

#include "engine/net/network.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"

// --- Who plays ---

Ref<NetPlayerController> NetControllerManager::GetNetController(const Ref<RGController>& hero) {
    // An empty hero is refused, since it would otherwise match a player who has no hero yet.
    for (const Ref<NetPlayerController>& player : controllers)
        if (hero && player->controller == hero) return player;
    return {};
}

Ref<NetPlayerController> NetControllerManager::GetNetControllerByIndex(int i) {
    return i >= 0 && i < int(controllers.size()) ? controllers[i] : Ref<NetPlayerController>();
}

int NetControllerManager::GetControllerIndex(const Ref<NetPlayerController>& player) {
    const auto found = std::ranges::find(controllers, player);
    return found == controllers.end() ? -1 : int(found - controllers.begin());
}

std::vector<Ref<NetPlayerController>> NetControllerManager::GetOtherControllers() {
    std::vector<Ref<NetPlayerController>> others;
    for (const Ref<NetPlayerController>& controller : controllers)
        if (controller != localController) others.push_back(controller);
    return others;
}

Ref<RGController> NetControllerManager::GetNextController(const Ref<RGController>& hero) {
    if (controllers.empty()) return {};
    // Stops one short of the end, so the last hero falls through to the first: of three, 0 leads
    // to 1, 1 to 2, and 2 to 0. A hero who isn't in the list also leads to the first.
    for (std::size_t i = 0; i + 1 < controllers.size(); ++i)
        if (controllers[i]->controller == hero) return controllers[i + 1]->controller;
    return controllers.front()->controller;
}

Ref<RGController> NetControllerManager::HeroOf(int netId) {
    const auto found = id2Controllers.find(netId);
    return found != id2Controllers.end() && found->second ? found->second->controller : nullptr;
}

bool NetControllerManager::HasHero(int heroIndex) {
    return std::ranges::any_of(controllers, [&](const Ref<NetPlayerController>& player) {
        return player->battleData && player->battleData->playerIndex == heroIndex;
    });
}

bool NetControllerManager::IsAllPlayerReady() {
    // This is true for an empty list too, so it doesn't prove that anybody is there.
    return std::ranges::all_of(controllers, [](const Ref<NetPlayerController>& player) { return player->IsReady(); });
}

bool NetControllerManager::HostIsSilent() { return serverController && serverController->Silent(); }

// --- Coming and going ---

void NetControllerManager::RegisterController(const Ref<NetPlayerController>& player) {
    id2Controllers[player->netId] = player;
    if (player->isLocalPlayer) localController = player;
    // Only on the host does the local player register while a server is active. Elsewhere
    // SetupServerController looks for the host later.
    if (player->isLocalPlayer && NetworkServer::active()) {
        serverController = player;
        player->SetNetworkisServerController(true);
        isServer = true;
    }
    GenControllerList();
    // Comes last because playerCount, and with it isClient(), is only right after
    // GenControllerList.
    if (player->isLocalPlayer) RGGameInfo::Inst()->SetClient();
}

void NetControllerManager::RemoveController(int netId) {
    if (!id2Controllers.erase(netId)) return;
    // When the last player goes, the host's role and the state of the run go too, not just the
    // entry.
    if (id2Controllers.empty()) return Clear();
    GenControllerList();
}

void NetControllerManager::GenControllerList() {
    controllers.clear();
    for (const auto& [id, player] : id2Controllers)
        if (player) controllers.push_back(player);
    // Net ids are the same on each device, so sorting by them gives the same places, whatever the
    // order of arrival: 9 and then 4 becomes 4, 9.
    std::ranges::sort(controllers, {}, [](const Ref<NetPlayerController>& player) { return player->netId; });
    if (const int index = GetControllerIndex(localController); index >= 0) localControllerIndex = index;
    // Counts the entries of the map, so a player whose object is gone still counts until the entry
    // is removed.
    registered = int(id2Controllers.size());
    own_id = localController ? localController->netId : 0;
}

void NetControllerManager::SetupServerController() {
    for (const Ref<NetPlayerController>& player : controllers)
        if (!serverController && player->isServerController) serverController = player;
}

void NetControllerManager::Clear() {
    isServer = runStarted = false;
    localController = serverController = nullptr;
    id2Controllers.clear();
    readyClient.clear();
    gone.clear();
    GenControllerList();
}

// --- A run ---

void NetControllerManager::RpcStartGame() {
    // A guest returns before runStarted is touched; on the host, a second call finds it true and
    // sends nothing.
    if (!isServer || std::exchange(runStarted, true)) return;
    for (const Ref<NetPlayerController>& player : controllers) player->CallRpcStartGame();
}

void NetControllerManager::StartGame() {
    runStarted = true;
    GenControllerList();
    SetupServerController();
    RGGameProcess::Inst()->BeginTogether();
    RGGameProcess::Inst()->NextScene();
}

void NetControllerManager::UpdateBattleData() {
    if (localController) localController->UploadData(false);
}

// Between two scenes nobody has a hero, and nobody falls. A phoenix brings its hero back, who needs nobody.
bool NetControllerManager::AllFallen() {
    return RGGameInfo::Inst()->isSetUp() && std::ranges::all_of(controllers, [](const Ref<NetPlayerController>& player) {
               return player->IsDead() && !(player->controller && player->controller->IsCallPending("ForceReborn"));
           });
}

// The host decides, since devices see the same falls in another order, and may not remember the same second life. The others already owe
// themselves the run that they take for lost.
void NetControllerManager::CheckAllDead() {
    if (!AllFallen()) return;
    if (GameUtil::HasFactor(emBattleFactor::RebornTwice) && !PlayerSaveData::has_reborn) {
        // Whoever fell last may leave before that: it is the host's own hero who waits.
        const Ref<RGController> own = isServer ? localController->controller : Ref<RGController>();
        // Another fall within the two seconds comes here again, and the pending call keeps the
        // revival from being planned twice. Guests do nothing but wait.
        if (own && !own->IsCallPending("RebornTwiceInNet")) own->CallLater("RebornTwiceInNet", 2);
        return;
    }
    RGGameInfo::Inst()->SendGameFailMessage();
    RGGameProcess::Inst()->EndRun();
}

void NetControllerManager::ResetNetControllers() {
    runStarted = false;
    // Goes through a copy, because RemoveController erases from the map itself.
    for (const auto& [id, player] : OrderedMap(id2Controllers))
        if (player)
            player->ReSetInfo();
        else
            RemoveController(id);
}

// --- More heroes meet stronger foes ---

// By the number of players: 0 and 1 are one alone.
static constexpr std::array<float, 5> count2Hp{1, 1, 1.25f, 1.75f, 2.25f}, count2Speed{1, 1, 1, .95f, .9f},
    count2buffFactor{1, 1, 1, .9f, .8f};
// Five or more players get the factor for four; three get 1.75 times the health.
static float By(int players, const std::array<float, 5>& factors) { return factors[std::clamp(players, 0, 4)]; }

float NetControllerManager::GetHpFactor() { return Application::Given().debug ? .5f : By(playerCount, count2Hp); }
// Bosses get .25 on top of the factor, not times it: 1.25 for one player, 2 for three. In debug it
// is left out.
float NetControllerManager::GetBossHpFactor() { return Application::Given().debug ? .5f : By(playerCount, count2Hp) + .25f; }
float NetControllerManager::GetShootSpeedFactor() { return By(playerCount, count2Speed); }
float NetControllerManager::GetBuffImmune() { return By(playerCount, count2buffFactor); }

CLASS(NetControllerManager, Behaviour) {}
