#pragma once

#include "game/account/real_name.h"
#include "game/sdk/channel_manager.h"

// False for minors after hours, on the channels that ask for it: they gain nothing.
inline bool IncomeAllowed() { return !ChannelConfig::NeedAntiAddition() || RealNameUtil::IncomeFactor() != 0; }
