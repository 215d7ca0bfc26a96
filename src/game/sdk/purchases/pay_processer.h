#pragma once

#include "game/game.h"

struct ProductInfo {
    std::string cnName, name, productId;  // name: the catalogue's key; empty: no such product
    int price = 0;                        // whole units
    Sprite sprite;
};

// Turns a purchase that the channel has confirmed into what the player gets. It stands beside SDKManager.
class GenericPayProcesser : public Behaviour {
public:
    std::vector<ProductInfo> ProductInfos;

    static Ref<GenericPayProcesser> Inst();
    void WhenCreated() override { AdjustProductInfo(); }
    void AdjustProductInfo();                                             // to the catalogue's ids
    bool ProcessPurchase(const std::string& productId, bool showWindow);  // false, and nothing is given, for an unknown id
    void GiveEarned(const std::string& productName);                      // what was paid for in gems: no purchase, so nothing is recorded
    ProductInfo GetProductInfo(const std::string& productId) const;
    ProductInfo GetProductInfoByName(const std::string& productName) const;
    static bool IsFish(const std::string& productName);
    static bool IsGem(const std::string& productName);
    static std::string GetName(const ProductInfo& info);  // under its picture in the gain window

private:
    static void Grant(const std::string& productName, bool bought);
    static void Report(const ProductInfo& info);
};
