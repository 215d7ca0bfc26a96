// Tells of everything that a chest, a seller or a foe has just put into the world from a stream that all players share.
#pragma once

#include "game/game.h"

enum class Given { to_take, on_display };

inline Event<void(Ref<Object>, Given)>& OnGiven() {
    static Event<void(Ref<Object>, Given)> event;
    return event;
}

// What every device makes by itself, as the result of a use, has its number and its seed from the moment when it is made: a device that is
// late may hear in the same frame that somebody has taken it.
void Introduce(const Ref<Object>& made);
