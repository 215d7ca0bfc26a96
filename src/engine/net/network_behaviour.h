// The object that stands for one player, on every peer. It outlives scenes, and goes with its connection.
#pragma once

#include "engine/core/behaviour.h"

namespace engine {

class NetReader;
class NetWriter;

class NetworkBehaviour : public Behaviour {
public:
    int netId = 0;                // the same on every peer; later players have greater ones
    bool isLocalPlayer = false;   // its player sits at this device
    int connectionToClient = -1;  // on the host: whose it is

    virtual void WhenSpawned() {}  // with its id, owner and state set, before its start and before any call reaches it
    // The state that the host's copy hands to all others: when they are made, and after each SetDirty.
    virtual void OnSerialize(NetWriter&) {}
    virtual void OnDeserialize(NetReader&) {}
    void SetDirty();
};

}  // namespace engine
