// The front of all purchases. It isn't SdkManager, which speaks with the channel. Where there is no store, it takes gems.
#pragma once

#include "game/foundation/io/file_util.h"
#include "game/foundation/io/xml_util.h"
#include "game/foundation/util/singleton.h"

class SDKManager : public Singleton<SDKManager> {
public:
    // True after the grant, false when the order fails. A purchase that is refused before there is an order tells nobody.
    using PurchaseDone = std::function<void(bool)>;
    std::function<void(std::string)> OnRestoreRole;  // is never told: what was bought comes back through the channel's agent

    void WhenCreated() override;  // opens the player's data: nothing may be bought, or given, before that
    void WhenPaused(bool paused) override;
    void BuyRole(const std::string& key, PurchaseDone OnPurchaseDone);  // anything but gems and fish chips
    void BuyCoin(const std::string& key, PurchaseDone OnPurchaseDone);
    void SetBazaarNoServiceGuide(const std::string& price);
    std::string GetPriceDiscription(const std::string& productid, bool use_bmf);  // "-" for what isn't sold here
    static int PriceInGems(const std::string& productid);                         // where there is no store; 0: can't be had for gems
    std::string GetPriceDiscriptionGem(const std::string& productid, bool use_bmf) { return GetPriceDiscription(productid, !use_bmf); }
    void SetRestore(std::function<void(std::string)> restored) { OnRestoreRole = std::move(restored); }
    void RestorePurchases() {}

private:
    void Buy(const std::string& key, PurchaseDone done, bool cheap_for_developers);
    static void BuyForGems(const std::string& key, const PurchaseDone& done);
};

// One order, as the channel hears of it.
struct PayInfo {
    std::string PlatformId;
    int PayId = 0;
    std::string AppId;
    int ItemId = 0;
    std::string ItemKey, ItemName;
    std::string Price;  // in hundredths
    std::string PackageId;

    PayInfo() = default;
    PayInfo(std::string itemKey, std::string itemName, int itemId, std::string price);
};

struct PaySDK {
    // `channel` is the way to pay, where there are several.
    static void Pay(const PayInfo& order, const std::string& channel, SDKManager::PurchaseDone done);
    static void ShowPayChannelDialog(const PayInfo& payInfo);

    // Failures raise an error.
    template <class T> static T ReadFromXmlFile(const std::string& filePath) { return XmlUtil::ParseXml<T>(FileUtil::ReadFile(filePath)); }
    template <class T> static void WriteToXmlFile(const std::string& filePath, const T& objectToWrite, bool append) {
        const std::string before = append && FileUtil::Exists(filePath) ? FileUtil::ReadFile(filePath) : "";
        FileUtil::WriteFile(filePath, before + XmlUtil::ToXml(objectToWrite));
    }
};
