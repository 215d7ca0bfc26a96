// Who makes game time stand still.
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_util.h"

static std::vector<Ref<Object>> holders;
static bool stands = false;  // by what is decided here

// The host's friends have left, or wait for the next level. Nothing may happen to him while he looks away; a lost run ends all the same.
static bool Deserted() {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    return Scene::Name() == "Scene_Game" && RGGameInfo::Inst()->isSetUp() && !players->AllFallen() &&
           std::ranges::none_of(players->GetOtherControllers(),
                                [](const Ref<NetPlayerController>& each) { return bool(each->controller); });
}

static void StopOrGoOn() {
    std::erase_if(holders, [](const Ref<Object>& holder) { return !holder || holder->Destroyed() || !holder->Active(); });
    // Players of one dungeon share its time, and it never stops.
    const bool held = GameUtil::IsSingleGame() ? !holders.empty() : World::Paused() && Deserted();
    if (held)
        Time::SetScale(0);
    else if (stands)
        Time::SetScale(1);
    stands = held;
}
// When this frame's objects have gone, and those of an old scene: the next one finds time as it should be.
[[maybe_unused]] static const bool hung = (World::At(World::frame_end, [](float) { StopOrGoOn(); }), true);

void RGGameInfo::PauseGame(const Ref<Object>& holder) {
    if (std::find(holders.begin(), holders.end(), holder) == holders.end()) holders.push_back(holder);
    StopOrGoOn();
}
void RGGameInfo::ContinueGame(const Ref<Object>& holder) {
    if (std::erase(holders, holder)) StopOrGoOn();
}
