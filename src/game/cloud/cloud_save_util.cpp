#include "game/cloud/cloud_save_util.h"

std::string CloudSaveUtil::mac() { return UNBUILT("the device's id"), "device" + ChannelConfig::GetChannelName(); }
