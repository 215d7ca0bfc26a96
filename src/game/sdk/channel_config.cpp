/*
 * Reads the real-name settings at each call; either anti-addition switch alone is enough.
 */
#include "game/account/real_name.h"
#include "game/sdk/channel_manager.h"

bool ChannelConfig::NeedCheckRealName() { return RealNameUtil::config()->openRealName; }
bool ChannelConfig::NeedAntiAddition() {
    return RealNameUtil::config()->openAntiAdditionTime || RealNameUtil::config()->openAntiAdditionNight;
}
