// The one way to the channel's agent: SdkManager::Instance()->login(""). It isn't SDKManager, which sells.
#pragma once

#include "game/sdk/agents/agent_base.h"

struct SdkManager {
    static constexpr const char* ObjectName = "SdkManager";
    Ref<AgentBase> agent;

    static SdkManager& Instance();  // with its agent
    static void CreateAgent();
    AgentBase* operator->() const { return agent.Get(); }
};

struct AgentGetter {
    static Ref<AgentBase> GetAgent(const Ref<Object>& holder);  // the one that the build names; made on the first holder
};
