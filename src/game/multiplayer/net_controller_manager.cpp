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

Ref<RGController> NetControllerManager::GetNextController(const Ref<RGController>& hero) {
    if (controllers.empty()) return {};
    for (std::size_t i = 0; i + 1 < controllers.size(); ++i)
        if (controllers[i]->controller == hero) return controllers[i + 1]->controller;
    return controllers.front()->controller;
}

bool NetControllerManager::HasHero(int heroIndex) {
    return std::any_of(controllers.begin(), controllers.end(), [&](const Ref<NetPlayerController>& controller) {
        return controller->battleData && controller->battleData->playerIndex == heroIndex;
    });
}

void NetControllerManager::UpdateBattleData() {
    if (localController) localController->UploadData(false);
}

// More heroes meet stronger foes. By the number of players: 0 and 1 are one alone.
static float By(int players, const std::array<float, 5>& factors) { return factors[std::clamp(players, 0, 4)]; }

float NetControllerManager::GetHpFactor() { return By(playerCount, {1, 1, 1.25f, 1.75f, 2.25f}); }
float NetControllerManager::GetBossHpFactor() { return GetHpFactor() + .25f; }
float NetControllerManager::GetShootSpeedFactor() { return By(playerCount, {1, 1, 1, .95f, .9f}); }
float NetControllerManager::GetBuffImmune() { return By(playerCount, {1, 1, 1, .9f, .8f}); }

CLASS(NetControllerManager, Behaviour) {}
