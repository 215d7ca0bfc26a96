// Tells of everything that a chest, a seller or a foe has just put into the world from a stream that all players share.
#pragma once

#include "game/game.h"

inline Event<void(Ref<Object>)>& OnGiven() {
    static Event<void(Ref<Object>)> event;
    return event;
}
