#include "game/debug/debug_tools.h"

CLASS(PasswordTrigger, Behaviour) { METHODS(Unlock); }
CLASS(DebugPasswordUnlocker, Behaviour) {}
CLASS(ShowFPS, Behaviour) {}
