// Objects that make their contents from a seed which all players share.
#pragma once

#include "game/foundation/random/rg_random.h"

class RGRandomInterface {
public:
    virtual ~RGRandomInterface() = default;
    virtual void ClientReady(int clientNetId) = 0;  // the host answers a player who asks for the seed
    virtual void SetUpRGRandom() = 0;               // call it when the object starts (or is created): the seed is drawn, or asked for
    virtual void SetRGRandomSeed(int seed) = 0;     // the first seed counts
    virtual void OnSetRGRandomSeed(int seed) = 0;   // make the contents here, from rg_random
};

class RandomBehaviour : public Behaviour, public RGRandomInterface {
public:
    RGRandom rg_random;

    void ClientReady(int clientNetId) override;
    void SetUpRGRandom() override;
    void SetRGRandomSeed(int seed) override;
    void OnSetRGRandomSeed(int) override {}
};

// The same; its name is known to content.
using SerializedRandomBahaviour = RandomBehaviour;
