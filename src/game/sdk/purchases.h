// The front of all purchases. It isn't SdkManager, which speaks with the channel.
#pragma once

#include "game/foundation/singleton.h"

class SDKManager : public Singleton<SDKManager> {
public:
    void WhenCreated() override;  // opens the player's data: nothing may be bought, or given, before that
};
