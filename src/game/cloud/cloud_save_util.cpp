#include "game/cloud/cloud_save_util.h"

#include "game/data/remote/config.h"
#include "game/sdk/sdk_manager.h"

std::string CloudSaveUtil::mac() {
    return SdkManager::Instance()->getAndroidID() + (ChannelConfig::UseTolvaAccount() ? "" : ChannelConfig::GetChannelName());
}

std::string CloudSaveUtil::uid() {
    if (ChannelConfig::UseTolvaAccount()) return _uid;
    UNBUILT("the form in which the server knows a channel's user");
    return SdkManager::Instance()->uid;
}

std::string CloudSaveUtil::version() { return CurrentBundleVersion::currentBundleVersion().version; }
