// For what only counts the players of a networked game. Tests of what they do together are in together/.
#pragma once

#include "game/multiplayer/net_controller_manager.h"

inline void PretendPlayers(int count) {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    players->id2Controllers.clear();
    for (int id = 1; id <= count; ++id) players->id2Controllers[id] = nullptr;
    players->GenControllerList();
}
