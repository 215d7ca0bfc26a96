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
