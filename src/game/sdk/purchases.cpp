#include "game/sdk/purchases.h"

#include "game/data/saves/save_manager.h"

void SDKManager::WhenCreated() {
    RGSaveManager::Inst()->Init();
    UNBUILT("purchases");
}

void SDKManager::BuyRole(const std::string&, std::function<void(bool)> OnPurchaseDone) {
    UNBUILT("purchases");
    OnPurchaseDone(false);
}
void SDKManager::BuyCoin(const std::string&, std::function<void(bool)> OnPurchaseDone) {
    UNBUILT("purchases");
    OnPurchaseDone(false);
}
std::string SDKManager::GetPriceDiscription(const std::string&, bool) { return "-"; }
std::string SDKManager::GetPriceDiscriptionGem(const std::string&, bool) { return "-"; }

CLASS(SDKManager, Behaviour) {}
