/*
 * Joins the game's side of an agent to the bridge: requests go out as calls by name with text
 * arguments, and answers come back later as messages that are handed to the slots of SdkCallback.
 * Orders are the exception, as they are settled and saved before they are confirmed. ChannelAgent
 * builds on this with limits for adverts and a listener for restored goods. An agent for a new
 * channel overrides only what its SDK does differently.
 */
#pragma once

#include "game/sdk/agents/agent_base.h"
#include "game/sdk/bridge/bridge.h"

// Hands each request to the bridge's call of the same name, and each answer to its slot.
class DefaultAgent : public AgentBase {
public:
    void initLogin(SdkText extra) override;
    // Returns before anybody has logged in; the answer comes through onLogin, while the uid that
    // hasLogin looks at is set by a message of its own.
    void login(SdkText extra) override { Bridge::Call("login", {extra}); }
    void onLogin(SdkText args) override { SdkCallback::OnLogin(args); }
    void logout(SdkText extra) override { Bridge::Call("logout", {extra}); }
    void onLogout(SdkText args) override { SdkCallback::OnLogout(args); }
    void switchUser(SdkText extra) override { Bridge::Call("switchUser", {extra}); }
    void onSwitchUser(SdkText args) override { SdkCallback::OnSwitchUser(args); }

    // Empty, but needed: AgentBase calls every init at start, and the interface leaves this one
    // abstract.
    void initStatistics(SdkText) override {}
    void logConsumnVirtualProduct(SdkText id, SdkText name, SdkText value) override {
        Bridge::Call("logConsumnVirtualProduct", {id, name, value});
    }
    void logBuyVirtualProduct(SdkText id, SdkText name, SdkText value) override { Bridge::Call("logBuyVirtualProduct", {id, name, value}); }
    void logPay(SdkText orderId, SdkText productId, SdkText productName, double CNY, SdkText channel, SdkText extra) override;
    void logEvent(SdkText category, SdkText action, SdkText label, std::int64_t value) override;

    void initPay(SdkText) override {}
    void onPayFail(SdkText productId) override { SdkCallback::OnPayFail(productId); }
    void onPayCheckSuccess(SdkText args) override;

    void initAd(SdkText) override {}
    void showAd(SdkText adTag, SdkText placement) override { Bridge::Call("showAd", {adTag, placement}); }
    void loadAd(SdkText adTag, SdkText placement) override { Bridge::Call("loadAd", {adTag, placement}); }
    // Only the exact text "true" counts as yes; an empty or different answer means no.
    bool canShowAd(SdkText adTag, SdkText placement) override { return Bridge::Call("canShowAd", {adTag, placement}) == "true"; }
    void onAdShow(SdkText adTag) override { SdkCallback::OnAdShow(adTag); }
    void onAdClick(SdkText adTag) override { SdkCallback::OnAdClick(adTag); }
    void onAdClose(SdkText adTag) override { SdkCallback::OnAdClose(adTag); }
    void onAdComplete(SdkText adTag) override { SdkCallback::OnAdComplete(adTag); }

    void initOrder(SdkText) override {}
    void checkOrder(SdkText orderId, SdkText extra) override { Bridge::Call("checkOrder", {orderId, extra}); }
    // Settle calls this once the goods are saved. Calling it earlier would let the channel forget
    // an order whose goods could still be lost.
    void confirmOrder(SdkText orderId, SdkText extra) override { Bridge::Call("confirmOrder", {orderId, extra}); }
    void requestOrder(SdkText productId, SdkText productName, SdkText price, SdkText payChannel, SdkText extra) override;
    // Every fourth call in a row sends "clear" in place of extra; an order or the start of a game
    // begins the count anew.
    void restoreAllOrders(SdkText extra) override;
    void clearPendingOrders(SdkText extra) override { Bridge::Call("clearPendingOrders", {extra}); }
    void onRestoreOrders(SdkText args) override;

    void onCreate(SdkText extra) override { Bridge::Call("onCreate", {extra}); }
    void onStartGame(SdkText extra) override;
    void showExitDialog(SdkText extra) override { Bridge::Call("showExitDialog", {extra}); }

protected:
    // A hook for telling the player or the log. It grants nothing, so an override may leave out
    // the base's version.
    virtual void TellOfRestored(SdkText) {}

private:
    // The grant answers whether the player got the goods, and isn't called for an order that is
    // already marked.
    void Settle(SdkText orderId, const std::function<bool()>& grant);
};

// What the agents of real channels share: they tell of what is restored, and show only so many adverts between scenes.
class ChannelAgent : public DefaultAgent {
public:
    std::map<std::string, int> maxAdTime = {{"pause", 2}, {"Statement", 1}};  // by placement, until the program ends
    // Kept in memory alone, so the limits by placement start afresh with each run, unlike the
    // day's count in the player's save.
    std::map<std::string, int> shownAdTime;

    // Takes over the restore slot for this agent; whatever listener was there before is replaced.
    void initOrder(SdkText extra) override;
    void showAd(SdkText adTag, SdkText placement) override;

protected:
    void TellOfRestored(SdkText itemId) override { Log("OnRestoreSuccess: " + itemId); }
    // When off, the limits by placement still hold; only show_ad_time stays as it is, and the
    // detailed log line is left out.
    bool counts_adverts = true;  // towards the day's
};
