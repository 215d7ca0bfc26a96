/*
 * Keeps a flat copy of the catalogue in ProductInfos and uses it to turn a confirmed product id
 * into goods. ProcessPurchase is the path for money: it looks up the id, grants the goods, notes
 * the purchase for the real-name rules, shows the gain and reports it. GiveEarned is the path for
 * gems and shares only the grant and the gain window. The copy must be rebuilt with
 * AdjustProductInfo whenever the catalogue's ids change.
 */
#include "game/sdk/purchases/pay_processer.h"

#include "game/account/net_time.h"
#include "game/account/real_name.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/language/language_util.h"
#include "game/run/music_manager.h"
#include "game/sdk/analytics.h"
#include "game/sdk/purchases.h"
#include "game/sdk/purchases/catalogue.h"
#include "game/sdk/restore_role.h"
#include "game/windows/ui_util.h"

CLASS(GenericPayProcesser, Behaviour) {}

// The first call adds the processer to SDKManager's object, so that object has to exist by then.
Ref<GenericPayProcesser> GenericPayProcesser::Inst() { return SDKManager::Inst()->object()->GetOrAdd<GenericPayProcesser>(); }

void GenericPayProcesser::AdjustProductInfo() {
    // This runs at creation and again after ResetProductId. Without clearing, records with
    // outdated ids would stay in front of the new ones.
    ProductInfos.clear();
    // The id comes from the altered entry, but the price from the row, as a whole number that a
    // store's wording can't change.
    for (const ProductRow& row : PurchaseConfig::Rows())
        ProductInfos.push_back({row.display, row.name, PurchaseConfig::Products()[row.name].productId, row.price,
                                row.icon ? row.icon : RestoreRole::PictureOfGift(row.name)});
}

ProductInfo GenericPayProcesser::GetProductInfo(const std::string& productId) const {
    for (const ProductInfo& info : ProductInfos)
        if (info.productId == productId) return info;
    return Log("info not found : " + productId), ProductInfo();
}
ProductInfo GenericPayProcesser::GetProductInfoByName(const std::string& productName) const {
    for (const ProductInfo& info : ProductInfos)
        if (info.name == productName) return info;
    return Log("info not found by name : " + productName), ProductInfo();
}

bool GenericPayProcesser::IsFish(const std::string& productName) { return RestoreRole::IsFish(productName); }
bool GenericPayProcesser::IsGem(const std::string& productName) {
    // A closed list: a numeric key that isn't in it goes on to RestoreRoleByKey, although
    // RestoreRole::IsGemKey takes any whole number. A new amount in the table needs its place here
    // too.
    const auto amounts = {"500", "800", "5000", "12000", "25000", "35000"};
    return std::find(amounts.begin(), amounts.end(), productName) != amounts.end();
}
std::string GenericPayProcesser::GetName(const ProductInfo& info) {
    // For "500" this gives "500" or "500G", depending on the language; other products get no
    // caption.
    return IsGem(info.name) ? info.name + (LanguageUtil::IsChineseSensitive() ? "" : "G") : "";
}

// What `bought` says matters only in the last branch, where it decides whether the key is recorded
// for a later restore.
void GenericPayProcesser::Grant(const std::string& productName, bool bought) {
    if (IsFish(productName)) {
        Log("Purchase Fish");
        RestoreRole::GiveFishChip();
    } else if (IsGem(productName)) {
        Log("Purchase Gem:" + productName);
        RGSaveManager::Inst()->AddGem(std::stoi(productName));
    } else {
        Log("Purchase Role: " + productName);
        RestoreRole::RestoreRoleByKey(productName, bought);
    }
}

bool GenericPayProcesser::ProcessPurchase(const std::string& productId, bool showWindow) {
    Log("Generic Process Purchase: " + productId);
    const ProductInfo info = GetProductInfo(productId);
    // This comes before the grant, so an unknown id leaves no trace in the save, the real-name
    // record or the reports.
    if (info.name.empty()) return false;
    Grant(info.name, true);
    RealNameUtil::OnPurchase(info.name);
    if (showWindow && info.sprite) UiUtil::ShowGainWindow(info.sprite, GetName(info));
    RGMusicManager::Inst()->PlayEffect(Sound::Named("purchase_done"));
    // The report comes last and keeps its errors to itself, so a failure in it can't turn a
    // granted purchase into a failed one.
    Report(info);
    return true;
}

void GenericPayProcesser::GiveEarned(const std::string& productName) {
    // False keeps the key out of ItemData's restore list.
    Grant(productName, false);
    UiUtil::ShowGainWindow(GetProductInfoByName(productName).sprite, PurchaseConfig::Title(productName));
}

void GenericPayProcesser::Report(const ProductInfo& info) try {
    const std::string now = NetTime::Time().ToText("%Y-%m-%d %H:%M:%S");
    TAUtil::UserAdd("pay_money_total", info.price);
    TAUtil::UserSetOnce({{"first_pay_time", now}});
    TAUtil::UserSet({{"last_pay_time", now}});
    TAUtil::Track("pay_success", {{"item_id", info.name}, {"item_name", info.cnName}, {"price", info.price}});

    StatisticData& statistics = StatisticData::data();
    const int before = statistics.purchaseCount();
    // The count rises by one with each report up to 4. At 3 the event below is still sent and the
    // count becomes 4; from the next purchase on, this return skips the Firebase events.
    if (before >= 4) return;
    if (before == 1) {
        FirebaseUtil::LogEvent("FirstPurchase", "Commodity", info.name);
        FirebaseUtil::LogEvent("FirstPurchase", "MaxLevel", statistics.maxLevelIndex());
    }
    FirebaseUtil::LogEvent("ThreeTimesPurchase", "Commodity", info.name);
    statistics.SetPurchaseCount(before + 1);
} catch (const std::exception& error) { Log(error.what()); }
