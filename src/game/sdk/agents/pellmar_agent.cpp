/*
 * Connects a publisher's SDK to the game: it turns a store's number into that store's settings,
 * and passes real-name answers on to RealNameUtil. SetChannel finds the store's entries in the
 * build's tables and refreshes the configuration with them. DelayRequestRealName starts a chain of
 * timed calls in which RequesetRealName counts DelayRequestTime down and sets its own next call;
 * CancelRequesetRealName breaks it off. Answers come in through the TpfSdk_callback object, which
 * onAgentStart ties to the agent.
 */
#include "game/sdk/agents/pellmar_agent.h"

#include "game/account/real_name.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/foundation/util/singleton.h"
#include "game/sdk/agents/pellmar_sdk.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/sdk_config.h"

// The object to which the SDK sends what it knows of real names.
class TpfSdk_callback : public Singleton<TpfSdk_callback> {
public:
    // Bridge::Deliver looks for its receiver under the path /TpfSdk_callback, so this name and
    // that path must stay the same.
    static constexpr const char* callBackGaName = "TpfSdk_callback";
    Ref<PellmarAgent> agent;

    void Init(Ref<PellmarAgent> served) { agent = served, object()->name = callBackGaName; }
    void onQueryRealName(SdkText data) { agent->OnQueryRealName(data); }
    void onCutOut(bool) {}
};

// One of the build's tables by store, which stand as JSON among its parameters.
template <class Entry> static Entry OfStore(const char* table, const std::string& store) {
    const auto all = JsonUtil::ParseJson<OrderedMap<std::string, Entry>>(SdkConfigManager_RunTime::config().appParams[table]);
    if (!all || !all->contains(store)) throw std::runtime_error(std::string(table) + " doesn't know " + store);
    return all->at(store);
}

std::string PellmarAgent::GetChannelId() try {
    const std::string number = Bridge::Call("GetChannelId");
    Log("GetChannelId:" + number);
    return number;
} catch (const std::exception& error) { return Log(std::string("GetChannelId:") + error.what()), ""; }

void PellmarAgent::SetChannel(SdkText channelID) try {
    Log("SetChannel " + channelID);
    ChannelManager& manager = ChannelManager::Instance();  // made of the build's own name, before the store's takes its place
    // An empty text, which GetChannelId gives on failure, makes stoi throw here before channel is
    // written. A number such as 11 becomes ChannelId::OPPO, whose name is the key into the three
    // tables below.
    channel = ChannelId(std::stoi(channelID));
    const std::string store = NameOf(channel);
    // The tables are read while the arguments are made, so a store that one of them lacks throws
    // before the call, and this refresh doesn't happen.
    SdkConfigManager_RunTime::RefleshPellmarConfig(
        store, OfStore<std::string>("ChannelIdDatas", store), OfStore<emSdkTag>("TagDatas", store),
        std::string(SdkConfigManager_RunTime::config().packageName), OfStore<SdkConfigManager_RunTime::AdParams>("AdDatas", store));
    if (const std::optional<emChannel> known = ValueOf<emChannel>(store)) manager.Channel = *known;
} catch (const std::exception& error) { LogWarning("The store " + channelID + " is unknown: " + error.what()); }

void PellmarAgent::onAgentStart() {
    // The callback gets its agent and its name first, so that it can be found and can pass on an
    // answer to whatever the base class starts.
    TpfSdk_callback::Inst()->Init(this);
    ChannelAgent::onAgentStart();
}

void PellmarAgent::TellOfRestored(SdkText itemId) {
    if (LogUtil::Detailed()) ChannelAgent::TellOfRestored(itemId);
}

void PellmarAgent::OnQueryRealName(SdkText data) {
    LogUtil::Log("OnQueryRealName");
    std::shared_ptr<RealNameExtraData> record;
    // A parser that throws and one that gives null end in the same error below, and neither log
    // line holds the data.
    try {
        record = JsonUtil::ParseJson<RealNameExtraData>(data);
    } catch (const std::exception&) {}  // the parser's words would quote a name or a number
    if (!record) return LogError("The store's answer about the real name can't be read");
    RealNameUtil::OnRealNameData(record->Status, record->RealName, record->IdCard, record->CardType, record->LeftTime);
}

void PellmarAgent::CallAnew(const char* method, float delay) {
    // Clearing the waiting call first keeps at most one timer for each method: a second
    // DelayRequestRealName moves the next request to 5 seconds from then, instead of starting
    // another chain beside the first.
    CancelCalls(method);
    CallLater(method, delay);
}
void PellmarAgent::LogRequests(const char* form) const {
    LogUtil::LogFormat(form, {std::to_string(Time::Now()), std::to_string(DelayRequestTime)});
}

void PellmarAgent::DelayRequestRealName() {
    LogRequests("DelayRequestRealName+{0}+{1}");
    CallAnew("RequesetRealName", 5);
}

void PellmarAgent::RequesetRealName() {
    // Without a login the chain stops here: nothing is counted and no further call is set.
    if (!hasLogin("")) return;
    NeedDelayRequest = RealNameUtil::NeedShowChannelCheckRealNameIfNotRegiste = false;
    LogUtil::Log("on ==RequesetRealName");
    RealNameUtil::RequestChannelRealNameData();
    // From 3 the count goes to 2, 1 and 0, with waits of 4 - 2 = 2 and 4 - 1 = 3 seconds between
    // the requests. The third is the last, and 2 seconds after it
    // NeedShowChannelCheckRealNameIfNotRegiste is set again.
    const bool last = --DelayRequestTime < 1;
    LogRequests(last ? "end--RequesetRealName+{0}+{1}" : "--RequesetRealName+{0}+{1}");
    if (last)
        CallAnew("ChangeNeedShowChannelCheckRealNameIfNotRegiste", 2);
    else
        CallAnew("RequesetRealName", float(4 - DelayRequestTime));
}

void PellmarAgent::ChangeNeedShowChannelCheckRealNameIfNotRegiste() {
    RealNameUtil::NeedShowChannelCheckRealNameIfNotRegiste = true;
    LogUtil::LogFormat("change NeedShowChannelCheckRealNameIfNotRegiste {0}, {1}", {std::to_string(Time::Now()), BoolText(true)});
}

void PellmarAgent::CancelRequesetRealName() {
    DelayRequestTime = 0;
    NeedDelayRequest = false;
    CancelCalls("RequesetRealName");
    // With its timer gone the chain may not reach the step that sets this flag again, so it is
    // done here. The cloud-save flag stands for another 2.5 seconds, and the log line below still
    // shows its old value.
    RealNameUtil::NeedShowChannelCheckRealNameIfNotRegiste = true;
    CallAnew("DelayCloseNeedOpenCloudSaveAfterRequesetRealName", 2.5f);
    LogUtil::LogFormat("CancelRequesetRealName {0}", {BoolText(RealNameUtil::NeedOpenCloudSaveAfterRequesetRealName)});
}

void PellmarAgent::DelayCloseNeedOpenCloudSaveAfterRequesetRealName() {
    RealNameUtil::NeedOpenCloudSaveAfterRequesetRealName = false;
    LogUtil::LogFormat("DelayCloseNeedOpenCloudSaveAfterRequesetRealName {0}", {BoolText(false)});
}

using PellmarChannelId = PellmarAgent::ChannelId;
ENUM(PellmarChannelId) {
    VALUES(Pellmar, OPPO, VIVO, HuaWei, UC, Xiaomi, _360, Baidu, MeiZu, Lenovo, CoolPad, JinLi, YYB, _4399, Nubia, Bilibili, TapTap,
           GamePop);
}
CLASS(TpfSdk_callback, Behaviour) { METHODS(onQueryRealName, onCutOut); }
CLASS(PellmarAgent, ChannelAgent) {
    // These are the names that CallAnew passes on as text, so renaming a method means changing
    // both places.
    METHODS(RequesetRealName, ChangeNeedShowChannelCheckRealNameIfNotRegiste, DelayCloseNeedOpenCloudSaveAfterRequesetRealName);
}
