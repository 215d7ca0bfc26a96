// Tells of everything that a chest, a seller or a foe has just put into the world from a stream that all players share.
#pragma once

#include "game/game.h"

enum class Given { to_take, on_display };

inline Event<void(Ref<Object>, Given)>& OnGiven() {
    static Event<void(Ref<Object>, Given)> event;
    return event;
}
