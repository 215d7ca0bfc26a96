// The shop's own services behind one front: logging in, paying, adverts.
#pragma once

#include "game/game.h"

struct SdkAgent {
    virtual ~SdkAgent() = default;
};
struct PellmarAgent : SdkAgent {};

struct SdkManager {
    std::shared_ptr<SdkAgent> agent = std::make_shared<SdkAgent>();

    static SdkManager& Instance() {
        static SdkManager instance;
        return instance;
    }
};
