// An agent speaks for the game with one channel's SDK. `extra` is a free text for that SDK; the game leaves it empty.
#pragma once

#include "game/game.h"

using SdkText = const std::string&;

// The channel's answers, each for one listener at a time.
struct SdkCallback {
    using Slot = std::function<void(SdkText)>;
    using Grant = std::function<bool(SdkText productId)>;  // answers whether the player got it
    static constexpr const char *AD_BANNER = "BANNER", *AD_SPLASH = "SPLASH", *AD_VIDEO = "VIDEO", *AD_INTERSTITIAL = "INTERSTITIAL";

    inline static Slot onLogin, onLogout, onSwitchUser, onPayFail, onAdShow, onAdClose, onAdComplete, onAdClick;
    inline static Grant onPaySuccess, onRestoreSuccess;

    static void OnLogin(SdkText json) { Tell(onLogin, json); }
    static void OnLogout(SdkText json) { Tell(onLogout, json); }
    static void OnSwitchUser(SdkText json) { Tell(onSwitchUser, json); }
    static void OnPayFail(SdkText productId) { Tell(onPayFail, productId); }
    static void OnAdShow(SdkText adTag) { Tell(onAdShow, adTag); }
    static void OnAdClose(SdkText adTag) { Tell(onAdClose, adTag); }
    static void OnAdClick(SdkText adTag) { Tell(onAdClick, adTag); }
    static void OnAdComplete(SdkText adTag) { Tell(onAdComplete, adTag); }
    // What was paid for is granted also when nobody listens, as after a restart.
    static bool OnPaySuccess(SdkText productId);
    static bool OnRestoreSuccess(SdkText productId);

private:
    static void Tell(Slot listener, SdkText text) {  // a copy: it may empty its own slot
        if (listener) listener(text);
    }
};

class IAgent {
public:
    virtual ~IAgent() = default;
};

class ILoginAgent : public virtual IAgent {
public:
    virtual void initLogin(SdkText extra) = 0;
    virtual void login(SdkText extra) = 0;
    virtual void onLogin(SdkText args) = 0;
    virtual void logout(SdkText extra) = 0;
    virtual void onLogout(SdkText args) = 0;
    virtual void switchUser(SdkText extra) = 0;
    virtual void onSwitchUser(SdkText args) = 0;
    virtual bool hasLogin(SdkText extra) = 0;
};

class IStatisticsAgent : public virtual IAgent {
public:
    virtual void initStatistics(SdkText extra) = 0;
    virtual void logConsumnVirtualProduct(SdkText productId, SdkText productName, SdkText value) = 0;
    virtual void logBuyVirtualProduct(SdkText productId, SdkText productName, SdkText value) = 0;
    virtual void logPay(SdkText orderId, SdkText productId, SdkText productName, double CNY, SdkText channel, SdkText extra) = 0;
    virtual void logEvent(SdkText eventCategory, SdkText eventAction, SdkText eventLabel, std::int64_t value) = 0;
};

class IPayAgent : public virtual IAgent {
public:
    virtual void initPay(SdkText extra) = 0;
    virtual void onPayFail(SdkText productId) = 0;
    virtual void onPayCheckSuccess(SdkText args) = 0;  // "order;product"
    virtual void onPayInfoSuccess(SdkText) {}          // the store's prices, as JSON
    virtual void onPayInfoFail(SdkText) {}
    virtual void requestPayInfo(SdkText priceType, SdkText requestIds) = 0;
    virtual void initPayInfo() {}
};

class IAdAgent : public virtual IAgent {
public:
    virtual void initAd(SdkText extra) = 0;
    virtual void showAd(SdkText adTag, SdkText placement) = 0;
    virtual void loadAd(SdkText adTag, SdkText placement) = 0;
    virtual bool canShowAd(SdkText adTag, SdkText placement) = 0;
    virtual void onAdShow(SdkText adTag) = 0;
    virtual void onAdClick(SdkText adTag) = 0;
    virtual void onAdClose(SdkText adTag) = 0;
    virtual void onAdComplete(SdkText adTag) = 0;
};

class IOrderAgent : public virtual IAgent {
public:
    virtual void initOrder(SdkText extra) = 0;
    virtual void checkOrder(SdkText orderId, SdkText extra) = 0;
    virtual void confirmOrder(SdkText orderId, SdkText extra) = 0;
    virtual void requestOrder(SdkText productId, SdkText productName, SdkText price, SdkText payChannel, SdkText extra) = 0;
    virtual void restoreAllOrders(SdkText extra) = 0;
    virtual void restoreAllUnConsunmeProduct(SdkText extra) = 0;
    virtual void clearPendingOrders(SdkText extra) = 0;
    virtual void onRestoreOrders(SdkText args) = 0;  // "order;product", perhaps with ";message"
};

class ILifeCycle : public virtual IAgent {
public:
    virtual void onCreate(SdkText extra) = 0;
    virtual void onStartGame(SdkText extra) = 0;
    virtual void showExitDialog(SdkText extra) = 0;
    virtual void onConfigurationChanged(SdkText) {}
};

// What all agents share. Operations that begin with "on" are messages from the bridge.
class AgentBase : public Behaviour,
                  public ILoginAgent,
                  public IStatisticsAgent,
                  public IPayAgent,
                  public IAdAgent,
                  public IOrderAgent,
                  public ILifeCycle {
public:
    std::string uid;        // of the channel's user; empty until one has logged in
    bool activity = false;  // the SDK has been started

    void WhenStarted() override { onAgentStart(); }
    void WhenFocused(bool focus) override { onAppFocus(focus); }
    void WhenDestroyed() override { onAgentDestroy(); }

    virtual void onAgentStart();
    virtual void initSdk();
    virtual void onAppFocus(bool focus);
    virtual void onAgentDestroy() { activity = false; }
    virtual bool RestoresForHistory() const { return false; }  // its store has no list of orders to show

    bool hasLogin(SdkText) override { return !uid.empty(); }
    void requestPayInfo(SdkText priceType, SdkText requestIds) override;
    void restoreAllUnConsunmeProduct(SdkText extra) override;

    void setUid(SdkText value) { uid = value; }
    void setAndroidUid(SdkText targetUid, SdkText extra);
    void showHistoryOrders();
    void restorePayingOrders(bool isFocus);
    void onConfirmExit(SdkText) { World::Quit(); }
    void toast(SdkText message);
    std::string getAndroidID();

protected:
    static void TellOnTitle(const char* term, const char* otherwise);

private:
    Routine restoringPayingOrder();
    RoutineHandle restoring;
};
