// While it lives, the game that begins is a build with a store behind it: the ordinary one sells nothing, and shows no adverts.
#pragma once

#include "game/sdk/sdk_config.h"

struct WithStore {
    WithStore() { SdkConfigManager_RunTime::UseBuild("bazaar"); }
    ~WithStore() { SdkConfigManager_RunTime::UseBuild(""); }
    WithStore(const WithStore&) = delete;
};
