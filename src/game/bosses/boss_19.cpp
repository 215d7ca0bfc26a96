/*
 * Gathers hatchlings into a list, leaving out empty references and those already listed.
 */
#include "game/bosses/boss_19.h"

#include <algorithm>

void BossAI19::AddCallEgg(Ref<Object>, Ref<RGEController> rge_ctrl) {
    if (rge_ctrl && std::ranges::find(egg_dic, rge_ctrl) == egg_dic.end()) egg_dic.push_back(rge_ctrl);
}

CLASS(BossAI19, RGEBossController) {}
