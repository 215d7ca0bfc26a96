/*
 * Takes the build's channel from the SDK settings on first use, keeps it, and answers questions
 * that depend on channel, tags, language or real-name settings. After Forget the next question
 * reads the channel again; without it, a changed setting goes unnoticed.
 */
#include "game/sdk/channel_manager.h"

#include "game/account/real_name.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/persian_store.h"
#include "game/sdk/agents/pellmar_agent.h"
#include "game/sdk/sdk_config.h"

static std::optional<ChannelManager> instance;
// Runs for its side effect: it hands over the function itself, not its answer, so no channel is
// looked up during static initialisation.
[[maybe_unused]] static const bool told = (for_the_persian_store = ChannelConfig::IsBazaar, true);

ChannelManager& ChannelManager::Instance() {
    return instance ? *instance : instance.emplace(ChannelManager{SdkConfigManager_RunTime::config().Channel()});
}
void ChannelManager::Forget() { instance.reset(); }

bool ChannelConfig::UseTolvaAccount() { return SdkTagUtil::HasTag(emSdkTag::UseTolvaAccount); }
// A build for no channel is nobody's to sell. Testers have the test store there, too.
bool ChannelConfig::HasStore() { return !Is(emChannel::None) || Application::Given().debug; }
bool ChannelConfig::IsChineseLanguage(bool includeTW) { return LanguageUtil::IsChineseSystem(includeTW); }

void ChannelConfig::ConfirmChannelName() {
    Log("ConfirmChannelName");
    if (SdkConfigManager_RunTime::config().agentName == "Pellmar") PellmarAgent::RefleshChannelId();
}

bool ChannelConfig::NeedCheckRealName() { return RealNameUtil::config()->openRealName; }
bool ChannelConfig::NeedAntiAddition() {
    return RealNameUtil::config()->openAntiAdditionTime || RealNameUtil::config()->openAntiAdditionNight;
}
bool ChannelConfig::NeedLimitPurchase() { return RealNameUtil::config()->openAntiAdditionPurchase; }
// Needs both switches on and a count of zero, so one counted change ends the permission.
bool ChannelConfig::CanChangeRealName() {
    return NeedCheckRealName() && RealNameUtil::config()->openRealNameChange && RealNameUtil::RealNameChangeCount() == 0;
}
