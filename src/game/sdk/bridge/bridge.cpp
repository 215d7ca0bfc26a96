/*
 * Passes calls from the game to the device's side, and messages back. Call tells the OnCall
 * listeners first and then performs the call, so they hear of it before its effects. Deliver picks
 * the receiver by the methods that the classes describe.
 */
#include "game/sdk/bridge/bridge.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "game/sdk/sdk_manager.h"

Event<void(std::string, Bridge::Arguments)>& Bridge::OnCall() {
    static Event<void(std::string, Arguments)> event;
    return event;
}

std::string Bridge::Call(const std::string& method, const Arguments& arguments) {
    OnCall()(method, arguments);
    return OfThisDevice().Perform(method, arguments);
}

// What a listener describes as its methods is all that the device's side can send it.
static bool Hears(const char* listener, const std::string& message) {
    const std::vector<Method>& messages = ClassInfo::Find(listener)->methods;
    return std::ranges::find(messages, message, &Method::name) != messages.end();
}

void Bridge::Deliver(const std::string& message, const std::string& text) {
    // The agent's methods are asked first, so a message that both classes list goes to
    // SdkManager's object alone.
    if (Hears("AgentBase", message)) return SdkManager::Instance()->object()->Send(message, text);
    if (message == "initPayInfo") return SdkManager::Instance()->initPayInfo();
    if (!Hears("TpfSdk_callback", message)) return LogWarning("The channel sends an unknown message: " + message);
    if (const Ref<Object> receiver = FindObject("/TpfSdk_callback"))
        receiver->Send(message, message == "onCutOut" ? Data(text == "true") : Data(text));
}
