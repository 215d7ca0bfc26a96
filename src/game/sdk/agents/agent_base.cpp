/*
 * Holds what doesn't depend on the channel: starting the SDK and its services, restoring orders
 * when the player comes back, and handing requests to the bridge. Starting sets the activity flag,
 * and until then requests for prices and for the Android uid are dropped without a word. Answers
 * arrive through the methods registered at the end. A paid product goes to the pay listener, else
 * to the restore listener, else straight to RestoreRole.
 */
#include "game/sdk/agents/agent_base.h"

#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/screens/title/title.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/restore_role.h"
#include "game/windows/ui_util.h"

// The listeners are copied: each may empty its own slot.
bool SdkCallback::OnPaySuccess(SdkText productId) { return onPaySuccess ? Grant(onPaySuccess)(productId) : OnRestoreSuccess(productId); }
bool SdkCallback::OnRestoreSuccess(SdkText productId) {
    return onRestoreSuccess ? Grant(onRestoreSuccess)(productId) : RestoreRole::RestoreProduct(productId);
}

// The SDK comes first: initLogin may call setAndroidUid, which does nothing until initSdk has set
// activity.
void AgentBase::onAgentStart() {
    initSdk();
    initAd("");
    initLogin("");
    initPay("");
    initOrder("");
    initStatistics("");
}

void AgentBase::initSdk() {
    activity = true;
    Bridge::Call("initSdk");
}

void AgentBase::onAppFocus(bool focus) {
    Log("OnApplicationFocus" + std::string(BoolText(focus)));
    restorePayingOrders(focus);
}

// A change of focus ends the wait that is under way, so quick switching leads to one restore at
// most, three quarters of a second after the last return. Losing the focus only cancels.
void AgentBase::restorePayingOrders(bool isFocus) {
    StopRoutine(restoring);
    if (isFocus) restoring = StartRoutine(restoringPayingOrder());
}

Routine AgentBase::restoringPayingOrder() {
    co_await RealSeconds{.75f};
    Bridge::Call("restorePayingOrders", Bridge::Arguments(1));
}

void AgentBase::requestPayInfo(SdkText priceType, SdkText requestIds) {
    if (activity) Bridge::Call("requestPayInfo", {priceType, requestIds});
}
void AgentBase::setAndroidUid(SdkText targetUid, SdkText extra) {
    if (activity) Bridge::Call("setAndroidUid", {targetUid, extra});
}
void AgentBase::restoreAllUnConsunmeProduct(SdkText extra) { Bridge::Call("restoreAllUnConsunmeProduct", {extra}); }
void AgentBase::toast(SdkText message) { Bridge::Call("toast", {message}); }
std::string AgentBase::getAndroidID() { return Bridge::Call("getAndroidID"); }

// A store without a list of orders restores them instead. The call at the end is virtual, so an
// agent can note there that the player asked for it. Without a title on the screen the restore
// still runs, only silently.
void AgentBase::showHistoryOrders() {
    if (!RestoresForHistory()) return void(Bridge::Call("showHistoryOrders"));
    if (const Ref<UITitle> title = FindOfType<UITitle>()) UiUtil::ShowLoadingWindow(title->object(), 3);
    TellOnTitle("pay/pay_restore_order", "正在恢复订单");
    restoreAllUnConsunmeProduct("");
}

void AgentBase::TellOnTitle(const char* term, const char* otherwise) {
    const std::string words = ScriptLocalization::Get(term);
    // The fixed words step in when the term has no text in the current language.
    if (const Ref<UITitle> title = FindOfType<UITitle>()) title->ShowTempMessage(words.empty() ? otherwise : words, 2.5f, false);
}

// The messages of the device's side; no others reach an agent.
CLASS(AgentBase, Behaviour) {
    METHODS(setUid, onLogin, onLogout, onSwitchUser, onPayCheckSuccess, onPayFail, onRestoreOrders, onPayInfoSuccess, onPayInfoFail);
    METHODS(onAdShow, onAdClick, onAdClose, onAdComplete, onConfirmExit, onConfigurationChanged);
}
