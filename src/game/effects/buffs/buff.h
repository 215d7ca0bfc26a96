// Something that goes on on a character for a while: fire, ice, a charm. It hangs below whom it affects.
#pragma once

#include "game/game.h"

class RGBuff : public Behaviour {
public:
    bool is_enemy = true;      // whom it hangs on
    float buff_time = 6;       // seconds
    bool canMultiple = false;  // a second one of the kind may join it

    virtual void BuffEnd() { Destroy(object()); }
};

// How every giver hands one over. None if the target has one of that kind already.
Ref<Object> AttachBuff(const Template& buff, const Ref<Object>& target, bool is_enemy, const Ref<Object>& source, bool several = false);

// Death takes these off whom they hang on; others run out by themselves.
inline constexpr const char* buffs_ended_by_death[] = {"buff_ele",     "buff_fire",      "buff_posion",    "buff_ice",        "buff_druid",
                                                       "buff_stealth", "buff_lightning", "buff_inversdir", "buff_atkspeedup", "buff_curse"};
