#include "game/sdk/sdk_manager.h"

#include "game/sdk/agents/default_agent.h"
#include "game/sdk/sdk_config.h"

static SdkManager manager;

SdkManager& SdkManager::Instance() {
    if (!manager.agent) CreateAgent();
    return manager;
}

void SdkManager::CreateAgent() {
    // The Pellmar agent tells the configuration itself, once it knows its store.
    if (SdkConfigManager_RunTime::config().agentName != "Pellmar") SdkConfigManager_RunTime::SyncConfig();
    SdkConfigManager_RunTime::SyncProjectConfig();
    if (manager.agent) return;
    const Ref<Object> holder = Object::Make(ObjectName);
    manager.agent = AgentGetter::GetAgent(holder);
    KeepAcrossScenes(holder);
}

Ref<AgentBase> AgentGetter::GetAgent(const Ref<Object>& holder) {
    static Ref<AgentBase> agent;
    if (agent) return agent;
    const std::string& name = SdkConfigManager_RunTime::config().agentName;
    if (!name.empty()) holder->Add(name + "Agent");  // which logs a name that is no class
    agent = holder->Get<AgentBase>();
    if (!agent) agent = holder->Add<DefaultAgent>();
    return agent;
}
