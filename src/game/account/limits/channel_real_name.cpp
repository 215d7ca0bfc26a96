// Builds whose channel verifies its users: the game only asks it "adult, minor or unknown?".
#include "game/account/limits/play_time.h"
#include "game/account/login_api.h"
#include "game/account/net_time.h"
#include "game/account/real_name.h"
#include "game/account/server_addresses.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/asset_bundle_loader.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/screens/title/title.h"
#include "game/sdk/agents/pellmar_agent.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"
#include "game/windows/canvas_root.h"

namespace {

enum Status { adult = 1, minor = 2, unverified = 3 };

// Leap days are ignored, which gives 63,072,000 seconds. The channel's status tells no age, so
// DoHandleRealNameData takes this off the present time to get a minor's birthday.
constexpr std::int64_t two_years = 2 * 365 * 86400;
constexpr float message_time = 2.5f;

// The last started ShowMsgAndTryLogin, kept so that a repeated check can stop it before starting
// another.
RoutineHandle reminder;

Ref<PellmarAgent> Agent() { return SdkManager::Instance().agent ? SdkManager::Instance()->Get<PellmarAgent>() : Ref<PellmarAgent>(); }

void CoverTitle(float seconds) {
    if (const Ref<UITitle> title = FindOfType<UITitle>()) title->ShowUiLoading(seconds);
}
void TellOnTitle(const std::string& words) {
    if (const Ref<UITitle> title = FindOfType<UITitle>()) title->ShowTempMessage(words, message_time, false);
}

// Which key the user's records lie under depends on whether the account server knows them.
void WhenUserIsKnown(std::function<void()> go_on) {
    const std::string uid = SdkManager::Instance()->uid;
    // With the user already recorded, or no account server to ask, go_on runs before this function
    // returns; otherwise it waits for RegCheck to answer.
    if (CloudSaveUtil::ChannelUidRegDic().contains(uid) || !LoginApi::HasServer()) return go_on();
    LoginApi::Inst()->RegCheck(uid, LoginApi::BindType::name, [=](Err result, std::string) {
        // Not_found is an answer too, and is recorded as false. After other errors go_on is not
        // called.
        if (result != Err::Success && result != Err::Not_found) return LogUtil::Log("RegCheck of " + uid + ": " + NameOf(result));
        // Recorded before go_on, because the work that follows may already need the right key.
        CloudSaveUtil::AddChannelUidData(uid, result == Err::Success);
        go_on();
    });
}

// The flag picks between sending the user to the channel's own check and, for a guest under play
// limits, opening the guest window. Played time is merged after either, provided the gateway
// server was fetched.
void OnUnverified() {
    if (!ChannelConfig::NeedCheckRealName()) return;
    if (RealNameUtil::NeedShowChannelCheckRealNameIfNotRegiste) {
        TellOnTitle(ScriptLocalization::Get("realname/go_to_channel"));
        RealNameUtil::ShowChannelCheckRealName();
    } else if (!RealNameUtil::IsRegistered() && ChannelConfig::NeedAntiAddition())
        UICanvasRoot::Inst()->ShowGuestConfirmWindow();
    if (ChannelConfig::NeedAntiAddition() && AssetBundleLoader::fetchGatewayServerSuccess)
        LoginApi::Inst()->GetPlayedTime(CloudSaveUtil::mac(), RealNameUtil::MergePlayedTime);
}

void OnVerified(std::int64_t birthday, const std::string& name) {
    RealNameUtil::SetBirthdayTicks(birthday);
    // An empty name is replaced, so a verified user has one even if the channel sends none.
    RealNameUtil::SetPersonName(name.empty() ? RealNameUtil::UnKnownName : name);
    RealNameUtil::showType = RealNameGuide::NotShow;
    if (const Ref<PellmarAgent> agent = Agent()) agent->CancelRequesetRealName();
    if (!RealNameUtil::NeedOpenCloudSaveAfterRequesetRealName) return;
    if (const Ref<UITitle> title = FindOfType<UITitle>()) title->OnClick_CloudSave();
    // Cleared even when no title is found, so one request to open the cloud save is acted on at
    // most once.
    RealNameUtil::NeedOpenCloudSaveAfterRequesetRealName = false;
}

}  // namespace

void RealNameUtil::AddAfterChannelLoginCheckRealNameAndCountingTime() {
    SdkCallback::onLogin = [](SdkText) {
        // The handler removes itself, so a second login doesn't start the counting again.
        SdkCallback::onLogin = nullptr;
        WhenUserIsKnown(RequesetRealNameData_CountTime);
    };
}

void RealNameUtil::RequesetRealNameData_CountTime() {
    RequestChannelRealNameData();
    GameTimeCounter::StartCounting(AssetBundleLoader::Inst());
}

void RealNameUtil::RequestChannelRealNameData() {
    const Ref<PellmarAgent> agent = Agent();
    if (!agent) return;
    if (NeedShowChannelCheckRealNameIfNotRegiste) CoverTitle(2);
    agent->CallRequesetRealName();
}

void RealNameUtil::ShowChannelCheckRealName() {
    const Ref<PellmarAgent> agent = Agent();
    if (!agent) return;
    // The agent's delayed request is set up before CallRealNameVerify. OnVerified calls
    // CancelRequesetRealName on the same agent once the user turns out to be adult or minor.
    agent->DelayRequestTime = 1;
    agent->NeedDelayRequest = true;
    agent->DelayRequestRealName();
    CoverTitle(1);
    agent->CallRealNameVerify();
}

void RealNameUtil::OnRealNameData(const std::string& status, const std::string& realName, const std::string& idCard,
                                  const std::string& cardType, const std::string& leftTime) {
    if (!ChannelConfig::NeedCheckRealName()) return;
    if (!SdkManager::Instance().agent || SdkManager::Instance()->uid.empty())
        return LogUtil::LogError("The channel tells a real name, but nobody is logged in");
    // The strings are captured by value, since RegCheck may answer after the caller's own are
    // gone.
    WhenUserIsKnown([=] { DoHandleRealNameData(status, realName, idCard, cardType, leftTime); });
}

void RealNameUtil::DoHandleRealNameData(const std::string& status, const std::string& realName, const std::string&, const std::string&,
                                        const std::string&) {
    const std::int64_t unix_now = NetTime::Time().Seconds() - DateTime::FromUnix(0).Seconds();
    // Skipped without network time. At 1,600,000,000 the candidate is 1,536,928,000; max keeps
    // Young from moving back.
    if (NetTime::networkTime) Young = std::max(Young, unix_now - two_years);

    const std::optional<int> answer = WholeNumber(status);
    if (answer == unverified) {
        OnUnverified();
        showType = ChannelConfig::GetChannelName() == "VIVO" ? RealNameGuide::VIVO : RealNameGuide::OHM;
    } else if (answer == adult || answer == minor)
        OnVerified(answer == adult ? AdultTicks : Young, realName);
    else
        LogUtil::LogError("DoHandleRealNameData unKnown Status " + status);
    // Text that is no number stops here. A number outside the enum, such as 7, is logged above but
    // still counts as an answer.
    if (!answer) return;
    getRealName = true;
    if (AssetBundleLoader::loadBundleSuccess) AssetBundleLoader::Inst()->ShowGuideRealName();
}

bool RealNameUtil::IsChannelLogined() {
    if (SdkConfigManager_RunTime::config().agentName != "Pellmar") return true;
    if (!SdkManager::Instance().agent) return false;
    if (SdkManager::Instance()->hasLogin("")) return true;
    DescribeText = ScriptLocalization::Get(IPManager::IsNetworkReachability() ? "realname/log_in_first" : "realname/connect_and_log_in");
    // Stopping the earlier routine restarts its two seconds, so quick repeated checks lead to one
    // login call instead of several.
    reminder.Stop();
    reminder = AssetBundleLoader::Inst()->StartRoutine(ShowMsgAndTryLogin());
    return false;
}

Routine RealNameUtil::ShowMsgAndTryLogin() {
    TellOnTitle(DescribeText);
    co_await RealSeconds{2};
    SdkManager::Instance()->login("");
}
