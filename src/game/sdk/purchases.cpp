#include "game/sdk/purchases.h"

#include "game/data/save_manager.h"

void SDKManager::WhenCreated() {
    RGSaveManager::Inst()->Init();
    UNBUILT("purchases");
}

CLASS(SDKManager, Behaviour) {}
