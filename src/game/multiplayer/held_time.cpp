// Who makes game time stand still.
#include "game/multiplayer/game_info.h"
#include "game/run/game_util.h"

static std::vector<Ref<Object>> holders;
static bool stands = false;  // because of them

static void StopOrGoOn() {
    std::erase_if(holders, [](const Ref<Object>& holder) { return !holder || holder->Destroyed() || !holder->Active(); });
    // Players of one dungeon share its time, and it never stops.
    const bool held = !holders.empty() && GameUtil::IsSingleGame();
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
