/*
 * Makes the boss half transparent and `invisible` for two seconds; a call during that time neither
 * restarts nor extends it.
 */
#include "game/bosses/boss_05.h"

void BossAI05::TurnInvisible() {
    if (std::exchange(invisible, true)) return;
    body_render->colour = Colour::white.Alpha(.5f);
    CallLater("BackInvisible", 2);
}

void BossAI05::BackInvisible() {
    body_render->colour = Colour::white;
    invisible = false;
}

CLASS(BossAI05, RGEBossController) { METHODS(BackInvisible); }
