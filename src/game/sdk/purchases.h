// The front of all purchases. It isn't SdkManager, which speaks with the channel.
#pragma once

#include "game/foundation/util/singleton.h"

class SDKManager : public Singleton<SDKManager> {
public:
    void WhenCreated() override;  // opens the player's data: nothing may be bought, or given, before that
    void BuyRole(const std::string& key, std::function<void(bool)> OnPurchaseDone);  // a hero, a skin or a skill, for money
    void BuyCoin(const std::string& key, std::function<void(bool)> OnPurchaseDone);  // gems: as many as the key says
    std::string GetPriceDiscription(const std::string& key, bool withCurrency);      // "-" for what isn't sold here
    std::string GetPriceDiscriptionGem(const std::string& key, bool withCurrency);
};
