// A boss that lobs eggs, and fewer of them while enough of its hatchlings live.
#pragma once

#include "game/bosses/boss_controller.h"

class BossAI19 : public RGEBossController {
public:
    std::vector<Ref<RGEController>> egg_dic;  // its hatchlings

    void AddCallEgg(Ref<Object> obj, Ref<RGEController> rge_ctrl);  // called by an egg that hatches
};
