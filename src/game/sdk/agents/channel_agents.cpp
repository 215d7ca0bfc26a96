// The agents of channels whose SDK needs more than to be passed through.
#include "game/account/server_addresses.h"
#include "game/cloud/cloud_save_util.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/hud/hud_canvas.h"
#include "game/sdk/agents/default_agent.h"
#include "game/sdk/purchases/catalogue.h"

// For channels that may use the maker's accounts in place of their own.
class CommonAgent : public ChannelAgent {
public:
    bool hasLogin(SdkText extra) override {
        // With the maker's accounts, the cloud save's uid decides, not the channel user's that
        // setUid stores.
        return ChannelConfig::UseTolvaAccount() ? !CloudSaveUtil::uid().empty() : ChannelAgent::hasLogin(extra);
    }
};

// As the common one, but without a limit to adverts.
class IAppPayAgent : public CommonAgent {
public:
    // Goes past ChannelAgent::showAd, and so past its limits by placement and its count for the
    // day. A video that isn't ready is also passed on here, not loaded instead.
    void showAd(SdkText adTag, SdkText placement) override { DefaultAgent::showAd(adTag, placement); }
};

// For stores that have prices of their own, and no list of orders to show.
class PricingAgent : public ChannelAgent {
public:
    // The map is replaced as a whole, not merged, and a placement it doesn't name has no limit in
    // showAd. With counting off, adverts shown here don't use up the day's interstitials.
    PricingAgent() { maxAdTime = {{"pause", 2}, {"state", 1}}, counts_adverts = false; }

    void initPayInfo() override;
    void onPayInfoSuccess(SdkText data) override;
    void onConfigurationChanged(SdkText) override {
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance(); canvas && ChannelConfig::Is(emChannel::HuaWei))
            canvas->CameraSizeReconfiguration();
    }

protected:
    static void TellPlayerOfRestore() {
        // Success is told only with a network at hand; otherwise the player is asked to go online
        // first.
        if (IPManager::IsNetworkReachability()) return TellOnTitle("pay/pay_restore_order_success", "订单恢复成功");
        TellOnTitle("realname/open_net", "请先连接互联网再进行操作");
    }
};

// Sends one request for each product type, with its ids joined by commas, as in "a,b,c". The type
// goes along as its number in text. The prices come back later through onPayInfoSuccess or
// onPayInfoFail.
void PricingAgent::initPayInfo() {
    Log("start initPayInfo");
    for (const emProductType type : {emProductType::Consumeable, emProductType::UnConsumeable}) {
        std::string ids;
        for (const auto& [key, product] : PurchaseConfig::Products())
            if (product.productType == type) ids += (ids.empty() ? "" : ",") + product.productId;
        requestPayInfo(std::to_string(int(type)), ids);
    }
}

void PricingAgent::onPayInfoSuccess(SdkText data) {
    // An empty answer leaves the prices as they are.
    if (data.empty()) return;
    Log(data);
    const std::shared_ptr<std::vector<ProductEntry>> entries = JsonUtil::ParseJson<std::vector<ProductEntry>>(data);
    // BrightlineAgent catches this and marks the prices as failed; in an agent that doesn't
    // override the method it reaches the caller.
    if (!entries) throw std::runtime_error("the store lists no prices");
    Log("productEntry" + ProductEntry::Joined(*entries));
    PurchaseConfig::ResetProductInfo(*entries);
}

// Tells the player of each restored order, whether or not a click asked for it.
class BazaarAgent : public PricingAgent {
    bool RestoresForHistory() const override { return true; }
    void TellOfRestored(SdkText itemId) override {
        PricingAgent::TellOfRestored(itemId);
        TellPlayerOfRestore();
    }
};

class BrightlineAgent : public PricingAgent {
public:
    // Set when a restore is asked for and cleared by the first restored order. If one click brings
    // back three orders, the first shows a message and the other two are only logged.
    bool playerClickRestore = false;

    bool RestoresForHistory() const override { return ChannelConfig::IsHuaWeiOutseas(); }
    void restoreAllUnConsunmeProduct(SdkText extra) override {
        playerClickRestore = true;
        PricingAgent::restoreAllUnConsunmeProduct(extra);
    }
    // Whatever goes wrong while reading or storing the prices ends as onPayInfoFail does, so the
    // catalogue is told of the failure either way.
    void onPayInfoSuccess(SdkText data) override try { PricingAgent::onPayInfoSuccess(data); } catch (const std::exception& error) {
        LogError(std::string("set data fail ") + error.what());
        PurchaseConfig::SetFailProductInfo();
    }
    void onPayInfoFail(SdkText data) override {
        Log("onPayInfoFail " + data);
        PurchaseConfig::SetFailProductInfo();
    }

private:
    void TellOfRestored(SdkText itemId) override {
        LogUtil::Log("OnRestoreSuccess: " + itemId + "," + BoolText(playerClickRestore));
        if (std::exchange(playerClickRestore, false)) TellPlayerOfRestore();
    }
};

CLASS(CommonAgent, ChannelAgent) {}
CLASS(IAppPayAgent, CommonAgent) {}
CLASS(PricingAgent, ChannelAgent) {}
CLASS(BazaarAgent, PricingAgent) {}
CLASS(BrightlineAgent, PricingAgent) {}
