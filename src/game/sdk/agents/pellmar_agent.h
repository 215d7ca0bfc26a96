#pragma once

#include "game/sdk/agents/default_agent.h"

// The agent of a publisher whose one SDK serves many stores. It learns its store when the game starts, and asks it for real names.
class PellmarAgent : public ChannelAgent {
public:
    enum class ChannelId {
        Pellmar = 2,
        OPPO = 11,
        VIVO,
        HuaWei,
        UC,
        Xiaomi = 16,
        _360,
        Baidu,
        MeiZu,
        Lenovo,
        CoolPad,
        JinLi,
        YYB,
        _4399 = 26,
        Nubia = 29,
        Bilibili,
        TapTap = 101,
        GamePop,
    };
    inline static ChannelId channel = ChannelId::Pellmar;
    bool NeedDelayRequest = false;  // the real-name flow waits for a request that is still to come
    int DelayRequestTime = 3;       // requests still to make

    static std::string GetChannelId();
    static void RefleshChannelId() { SetChannel(GetChannelId()); }
    static void SetChannel(SdkText channelID);  // a store that the build doesn't know leaves the channel as it was

    void onAgentStart() override;
    void CallRealNameVerify() { Bridge::Call("realNameVerify", {""}); }
    void CallRequesetRealName() { Bridge::Call("queryRealName", {""}); }
    bool CallIsAutoPopAuth() { return Bridge::Call("isAutoPopAuth") == "true"; }
    void OnQueryRealName(SdkText data);

    // After a login the store needs a while to know its user: it is asked several times.
    void DelayRequestRealName();
    void CancelRequesetRealName();
    void RequesetRealName();
    void ChangeNeedShowChannelCheckRealNameIfNotRegiste();
    void DelayCloseNeedOpenCloudSaveAfterRequesetRealName();

private:
    void TellOfRestored(SdkText itemId) override;
    void CallAnew(const char* method, float delay);
    void LogRequests(const char* form) const;
};
