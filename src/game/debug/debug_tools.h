// What only testers see.
#pragma once

#include "game/game.h"

// Three presses in the right places open the tools.
class PasswordTrigger : public Behaviour {
public:
    void Unlock() { UNBUILT("the debug tools"); }
};

class DebugPasswordUnlocker : public Behaviour {
public:
    inline static Ref<DebugPasswordUnlocker> inst;
    void UnlockSuccess() {
        Log("UnlockSuccess!!");
        UNBUILT("the debug tools");
    }
};

// The frame rate in a corner.
class ShowFPS : public Behaviour {};
