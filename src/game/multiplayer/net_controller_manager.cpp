#include "game/multiplayer/net_controller_manager.h"

#include "game/multiplayer/net_player_controller.h"

Ref<NetPlayerController> NetControllerManager::GetNetControllerByIndex(int i) {
    return i >= 0 && i < int(controllers.size()) ? controllers[i] : Ref<NetPlayerController>();
}

std::vector<Ref<NetPlayerController>> NetControllerManager::GetOtherControllers() {
    std::vector<Ref<NetPlayerController>> others;
    for (const Ref<NetPlayerController>& controller : controllers)
        if (controller != localController) others.push_back(controller);
    return others;
}

bool NetControllerManager::HasHero(int heroIndex) {
    return std::any_of(controllers.begin(), controllers.end(), [&](const Ref<NetPlayerController>& controller) {
        return controller->battleData && controller->battleData->playerIndex == heroIndex;
    });
}

void NetControllerManager::UpdateBattleData() {
    if (localController) localController->UploadData(false);
}

float NetControllerManager::GetHpFactor() { return playerCount < 2 ? 1 : (UNBUILT("factors by the number of players"), 1); }
float NetControllerManager::GetBossHpFactor() { return playerCount < 2 ? 1 : (UNBUILT("factors by the number of players"), 1); }
float NetControllerManager::GetShootSpeedFactor() { return playerCount < 2 ? 1 : (UNBUILT("factors by the number of players"), 1); }
float NetControllerManager::GetBuffImmune() { return playerCount < 2 ? 1 : (UNBUILT("factors by the number of players"), 1); }
float NetControllerManager::GetBuffFactor() { return playerCount < 2 ? 1 : (UNBUILT("factors by the number of players"), 1); }

CLASS(NetControllerManager, Behaviour) {}
