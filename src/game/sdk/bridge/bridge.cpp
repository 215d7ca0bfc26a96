#include "game/sdk/bridge/bridge.h"

#include <nlohmann/json.hpp>
#include <set>

#include "game/sdk/sdk_manager.h"

Event<void(std::string, Bridge::Arguments)>& Bridge::OnCall() {
    static Event<void(std::string, Arguments)> event;
    return event;
}

std::string Bridge::Call(const std::string& method, const Arguments& arguments) {
    OnCall()(method, arguments);
    return OfThisDevice().Perform(method, arguments);
}

void Bridge::Deliver(const std::string& message, const std::string& text) {
    static const std::set<std::string> to_agent = {
        "setUid",    "onLogin",         "onLogout",         "onSwitchUser",  "onPayCheckSuccess",
        "onPayFail", "onRestoreOrders", "onPayInfoSuccess", "onPayInfoFail", "onAdShow",
        "onAdClick", "onAdClose",       "onAdComplete",     "onConfirmExit", "onConfigurationChanged"};
    if (to_agent.contains(message)) return SdkManager::Instance()->object()->Send(message, text);
    if (message == "initPayInfo") return SdkManager::Instance()->initPayInfo();
    if (message != "onQueryRealName" && message != "onCutOut") return LogWarning("The channel sends an unknown message: " + message);
    if (const Ref<Object> receiver = FindObject("/TpfSdk_callback"))
        receiver->Send(message, message == "onCutOut" ? Data(text == "true") : Data(text));
}
