/*
 * Stands in for a store's agent in test scenes: a request ends as a line in the log and sets off
 * no answer. Whether a player is logged in and whether an advert can be shown are two fields that
 * the scene's data can set. Messages about results are logged like requests, so a login or a
 * payment reported to this agent changes none of its state.
 */
#include "game/sdk/agents/agent_base.h"

// An agent for test scenes: it only writes each call to the log.
class MockAgent : public AgentBase {
public:
    // No method here writes these two: hasLogin and canShowAd hand them back as they stand,
    // without a log line. Both start false, so code that asks first takes the path without a login
    // and without adverts until they are set.
    bool has_login = false, can_show_ad = false;

    void initLogin(SdkText) override { Log(__func__); }
    void login(SdkText) override { Log(__func__); }
    void onLogin(SdkText) override { Log(__func__); }
    void logout(SdkText) override { Log(__func__); }
    void onLogout(SdkText) override { Log(__func__); }
    void switchUser(SdkText) override { Log(__func__); }
    void onSwitchUser(SdkText) override { Log(__func__); }
    bool hasLogin(SdkText) override { return has_login; }

    void initStatistics(SdkText) override { Log(__func__); }
    // Goes through logBuyVirtualProduct, so this call leaves a line of the same form as a
    // purchase, without its own name in it.
    void logConsumnVirtualProduct(SdkText id, SdkText name, SdkText value) override { logBuyVirtualProduct(id, name, value); }
    void logBuyVirtualProduct(SdkText id, SdkText name, SdkText value) override {
        Log(Format("productId: {0} productName: {1} value: {2}", {id, name, value}));
    }
    void logPay(SdkText order, SdkText id, SdkText name, double CNY, SdkText channel, SdkText) override {
        // std::to_string writes a double with six decimals, so a CNY of 6 is logged as 6.000000.
        // The last argument has no name and is left out of the line.
        Log(Format("orderId: {0} productId: {1} productName: {2} CNY: {3} channel: {4}", {order, id, name, std::to_string(CNY), channel}));
    }
    void logEvent(SdkText category, SdkText action, SdkText label, std::int64_t value) override {
        Log(Format("eventCategory: {0} eventAction: {1} eventLabel: {2} value: {3}", {category, action, label, std::to_string(value)}));
    }

    void initPay(SdkText) override { Log(__func__); }
    void onPayFail(SdkText) override { Log(__func__); }
    void onPayCheckSuccess(SdkText) override { Log(__func__); }

    void initAd(SdkText) override { Log(__func__); }
    void showAd(SdkText, SdkText) override { Log(__func__); }
    void loadAd(SdkText, SdkText) override { Log(__func__); }
    bool canShowAd(SdkText, SdkText) override { return can_show_ad; }
    void onAdShow(SdkText) override { Log(__func__); }
    void onAdClick(SdkText) override { Log(__func__); }
    void onAdClose(SdkText) override { Log(__func__); }
    void onAdComplete(SdkText) override { Log(__func__); }

    void initOrder(SdkText) override { Log(__func__); }
    void checkOrder(SdkText, SdkText) override { Log(__func__); }
    void confirmOrder(SdkText, SdkText) override { Log(__func__); }
    void requestOrder(SdkText id, SdkText name, SdkText price, SdkText payChannel, SdkText) override {
        Log(Format("productId: {0} productName: {1} price: {2} payChannel: {3}", {id, name, price, payChannel}));
    }
    void restoreAllOrders(SdkText) override { Log(__func__); }
    void clearPendingOrders(SdkText) override { Log(__func__); }
    void onRestoreOrders(SdkText) override { Log(__func__); }

    void onCreate(SdkText) override { Log(__func__); }
    void onStartGame(SdkText) override { Log(__func__); }
    void showExitDialog(SdkText) override { Log(__func__); }
};

CLASS(MockAgent, AgentBase) { FIELDS(has_login, can_show_ad); }
