#include "game/run/hit_stop.h"

#include "game/run/game_util.h"

static constexpr float held = .04f;  // nearly nothing, and told apart from a pause
static float left = 0;

static void GoOn(float) {
    if (left <= 0) return;
    left -= Time::RealDelta();
    if (left <= 0 && Time::Scale() == held) Time::SetScale(1);
}

void HitStop(float seconds) {
    // Players of one dungeon share its time, and nobody feels what he doesn't see.
    if (GameUtil::IsMultiGame() || !GameUtil::CameraFollower()) return;
    if (Time::Scale() != 1 && Time::Scale() != held) return;
    [[maybe_unused]] static const bool hung = (World::At(World::frame_end, GoOn), true);
    left = std::max(left, seconds);
    Time::SetScale(held);
}
