/*
 * Leads the cloud save page from the login to the server's save: it gets an account logged in,
 * checks that this device may use it, downloads the save and tells the page what to offer.
 * FetchGameIfNotFetched is the gate; it starts whichever step is due, and a store login that
 * succeeds comes back to it. The makers' accounts are handled by the forms of uiWindowAccount,
 * while for a store's user this class logs in, registers and retries by itself. Replies arrive
 * later, through callbacks bound to this object's life. What is known of the server's save is set
 * in Learn, which also refreshes the page.
 */
#include "game/cloud/cloud_save_agent.h"

#include "engine/core/unknown_name.h"
#include "game/account/error_texts.h"
#include "game/account/limits/real_name_windows.h"
#include "game/account/login_api.h"
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/save_record.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/date_time.h"
#include "game/foundation/util/log_util.h"
#include "game/screens/account/account_window.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/screens/account/compare_panel.h"
#include "game/screens/account/registration_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/agents/pellmar_agent.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"
#include "game/windows/canvas_root.h"
#include "game/windows/dialog.h"

CLASS(CloudSaveAgent, Behaviour) {}
RECORD(SaveADT) { FIELDS(retcode, msg); }
RECORD(LoadADT) { FIELDS(retcode, msg, data); }

static constexpr const char* login_failed = "account/login_error";

// Not every store's agent knows of the makers' accounts.
static bool SdkLoggedIn() {
    // For the makers' accounts a known uid is enough here; whether the server has let it in is a
    // separate mark, LoginApi's IsLogin.
    return ChannelConfig::UseTolvaAccount() ? !CloudSaveUtil::uid().empty() : SdkManager::Instance()->hasLogin("");
}

void CloudSaveAgent::WhenStarted() {
    // The methods below use these three without a check, so they must not be called before the
    // start.
    uiTitle = FindOfType<UITitle>(true);
    windowSave = uiTitle->GetInChildren<UIWindowCloudSave>(true);
    uiWindowAccount = windowSave->winAccount;
}

bool CloudSaveAgent::UseTolvaAccount() { return ChannelConfig::UseTolvaAccount(); }
std::string CloudSaveAgent::GetPlatfromId() { return ChannelConfig::GetChannelName(); }
std::string CloudSaveAgent::SaveUrl() { return SdkConfigManager_RunTime::projConfig().cloudSaveUrl; }
std::string CloudSaveAgent::LoadUrl() { return SdkConfigManager_RunTime::projConfig().cloudLoadUrl; }
std::string CloudSaveAgent::Secret() { return SdkConfigManager_RunTime::projConfig().secret; }
std::string CloudSaveAgent::GetUserId() { return CloudSaveUtil::uid(); }
std::string CloudSaveAgent::Say(const std::string& term) { return ScriptLocalization::Get(term); }
void CloudSaveAgent::ShowMessage(const std::string& msg, float duration) const { uiTitle->ShowTempMessage(msg, duration, false); }
void CloudSaveAgent::AwaitLogin(const char* failure) const { windowSave->Await(uiTitle->object(), failure); }

void CloudSaveAgent::Ask(const std::string& text, std::function<void()> confirmed) const {
    UIWindowDialog::ShowDialog(uiTitle->object(), Say("I_mul_tip6"), text, std::move(confirmed))->SuggestNo();
}

void CloudSaveAgent::FetchAnew() {
    // Allows OnDeviceChecked one more login of its own accord. Learn then forgets the old answer,
    // without which the gate would take the save as fetched and stop.
    logged_in_anew = false;
    Learn(false, "", nullptr);
    FetchGameIfNotFetched();
}

void CloudSaveAgent::FetchGameIfNotFetched() {
    // While a login, a registration or its check is under way nothing new starts; the log tells
    // which mark stands.
    if (LoginApi::Busy())
        return LogUtil::LogErrorFormat(
            "FetchGameIfNotFetched return {0} {1} {2}",
            {BoolText(LoginApi::IsLogining), BoolText(LoginApi::isRegistering), BoolText(LoginApi::isRegisteChecking)});
    const std::string& opened_for = UIWindowCloudSave::currectUID;
    // The page's account may bear the store's name before the user id, so the id is searched for
    // within it. An account that ends in 42 still fits user 42, but a change to user 57 logs the
    // page out.
    if (!UseTolvaAccount() && !opened_for.empty() && opened_for.find(SdkManager::Instance()->uid) == std::string::npos)
        windowSave->OnLogout();
    if (!RealNameAllows()) return;

    const Ref<LoginApi> api = LoginApi::Inst();
    // Both branches start a login whose reply comes later. This pass then normally ends at the
    // test below, and OnChannelUserLoggedIn calls the gate again.
    if (!SdkLoggedIn())
        DefaultLogin();
    else if (!UseTolvaAccount() && !api->IsLogin)
        LoginChannelUser();

    // hasFetchData without loadedGameData means that the server has answered but gave no usable
    // save; that too counts as fetched and isn't asked for twice.
    if (!SdkLoggedIn() || loadedGameData || hasFetchData || !api->IsLogin || api->IsSaveServerNull()) return;
    AwaitLogin();
    // The download waits for this check: OnDeviceChecked starts it once the device is accepted.
    api->CheckSaveMac(WhileAlive(this, &CloudSaveAgent::OnDeviceChecked));
}

void CloudSaveAgent::OnLogout() {
    Learn(false, "", nullptr);
    LoginApi::Inst()->IsLogin = false;
    HttpClient::ForgetCookies();
    // LoginByUid fills this only when it is empty, so the next user's account could not take its
    // place otherwise.
    UIWindowCloudSave::currectUID.clear();
}

// The server doesn't let this login on: a day has passed, or it has got an older database back. The page shows where to log in.
void CloudSaveAgent::LoseLogin() {
    Learn(false, "", nullptr);
    LoginApi::Inst()->IsLogin = false;
    CloudSaveUtil::Reset();
    // Only the makers' accounts have a form to log in with; for a store's user it is hidden.
    uiWindowAccount->object()->SetActive(UseTolvaAccount());
}

// --- Real names ---

bool CloudSaveAgent::RealNameAllows() {
    // True means that the fetch may go on, not that the name is known: without
    // checkRealnamAfterlogin the page asks for it and the fetch goes on meanwhile. False ends this
    // pass of the gate and leaves the question to the store, two seconds later.
    if (!ChannelConfig::NeedCheckRealName()) return true;
    if (RealNameUtil::IsRegistered()) return UIWindowRealName::GiveRealNameAward(), true;
    if (!RealNameUtil::config()->checkRealnamAfterlogin) return windowSave->AskForRealName(), true;
    ShowMessage(Say("cloudsave/real_name_at_store"));
    // A repeated call restarts the two seconds instead of leaving two requests pending.
    StopRoutine("DelayCallVerifyRealName");
    StartRoutine(DelayCallVerifyRealName());
    return false;
}

Routine CloudSaveAgent::DelayCallVerifyRealName() {
    co_await RealSeconds{2};
    // This one agent has its earlier request cancelled before the new one goes out; with others
    // the cast gives null and just the request below is made.
    if (auto* pellmar = dynamic_cast<PellmarAgent*>(SdkManager::Instance().agent.Get())) {
        RealNameUtil::NeedOpenCloudSaveAfterRequesetRealName = true;
        pellmar->CancelRequesetRealName();
    }
    RealNameUtil::RequestChannelRealNameData();
}

// --- Logging in ---

void CloudSaveAgent::DefaultLogin() {
    // The mark is set by the first call, whatever the kind of account. The makers' form thus logs
    // in by itself once; later calls reach Login, which does nothing for those accounts, while a
    // store is asked on each call.
    if (!std::exchange(defaultLogedin, true) && UseTolvaAccount()) return uiWindowAccount->DefaultLogin();
    Login();
}

void CloudSaveAgent::Login() {
    if (!UseTolvaAccount()) SdkManager::Instance()->login("");
}

// Older accounts bear the store's bare user id; newer ones have the store's name before it. The server tells which this one is.
void CloudSaveAgent::LoginChannelUser() {
    // Two separate budgets for one user: logins_left for logins without a reply,
    // defaultRegisteCount for registrations.
    defaultRegisteCount = logins_left = most_rounds;
    const std::string user = SdkManager::Instance()->uid;
    // An answer from an earlier check is kept by user, so the server needn't be asked again.
    if (CloudSaveUtil::ChannelUidRegDic().contains(user)) return LoginByUid(GetUserId());
    AwaitLogin();
    LoginApi::Inst()->RegCheck(user, LoginApi::BindType::name, WhileAlive(this, [this, user](Err result, const std::string&) {
                                   windowSave->EndWait();
                                   // Not_found is an answer as well: the bare id isn't registered,
                                   // so the account takes the newer form.
                                   if (result != Err::Success && result != Err::Not_found) {
                                       LogUtil::Log("RegCheck Unexcepted err " + user);
                                       // A mark left standing would make FetchGameIfNotFetched
                                       // return at once from then on.
                                       LoginApi::ClearBusyMarks();
                                       return ShowMessage(FailureText(login_failed, result));
                                   }
                                   // Stored before GetUserId is called, because the form of the
                                   // account's id depends on it.
                                   CloudSaveUtil::AddChannelUidData(user, result == Err::Success);
                                   LoginByUid(GetUserId());
                               }));
}

void CloudSaveAgent::LoginByUid(const std::string& account) {
    if (UseTolvaAccount()) return;
    if (UIWindowCloudSave::currectUID.empty()) UIWindowCloudSave::currectUID = account;
    AwaitLogin();
    LoginApi::Inst()->AccountLogin(account, "", WhileAlive(this, &CloudSaveAgent::OnLoginByUid), windowSave->Unanswered());
}

void CloudSaveAgent::OnLoginByUid(Err result) {
    // Counts lost replies alone, as the second test isn't reached for other results. With
    // logins_left at 3, two of them lead to a search for a spare server and the third gives up.
    if (result == Err::ConnectError && --logins_left <= 0) return windowSave->GiveUp();
    windowSave->EndWait();
    if (result == Err::Success) return OnChannelUserLoggedIn();
    if (result == Err::ConnectError)
        return windowSave->FindSpareServer(uiTitle->object(), login_failed, [this] { LoginByUid(GetUserId()); });
    // An account that doesn't exist yet is registered, and OnDefaultRegistered logs in again. The
    // count falls first, so a server that goes on denying the account can't keep the two going in
    // a circle.
    if (result == Err::Not_found && defaultRegisteCount > 0) return --defaultRegisteCount, DefaultRegister();
    ShowMessage(result == Err::Passwd_err ? Say("accout/password_err") : FailureText(login_failed, result));
}

void CloudSaveAgent::OnChannelUserLoggedIn() {
    uiTitle->ShowCloudSave();
    UIWindowDialog::ShowDialog(uiTitle->object(), Say("I_mul_tip6"), Say("cloudsave/bound_to_store"), {}, {}, 2);
    const std::string user = GetUserId();
    // A store's user is listed under the account's id in place of an e-mail address; an entry that
    // exists is left alone.
    if (CloudSaveUtil::GetAccounByEmail(user).empty()) CloudSaveUtil::SetAccounByEmail(user, user);
    // Back to the gate, now with a login, for the device check. The real name is dealt with
    // afterwards and doesn't hold up the fetch.
    FetchGameIfNotFetched();
    if (!ChannelConfig::NeedCheckRealName()) return;
    if (RealNameUtil::IsRegistered())
        RealNameUtil::CheckIncomeFactor();
    else
        UICanvasRoot::Inst()->ShowRealnameWindow(false);
}

void CloudSaveAgent::DefaultRegister() {
    AwaitLogin("accout/reg_fal");
    LoginApi::Inst()->RegAccount(GetUserId(), "", WhileAlive(this, &CloudSaveAgent::OnDefaultRegistered), windowSave->Unanswered());
}

void CloudSaveAgent::OnDefaultRegistered(Err result) {
    uiWindowAccount->ShowTips(0);
    // Shares its count with OnLoginByUid. From 2, the missing account takes it to 1 and a first
    // lost reply to 0, so a second lost reply gives up.
    if (result == Err::ConnectError && defaultRegisteCount <= 0) return windowSave->GiveUp();
    windowSave->EndWait();
    switch (result) {
        // Registering doesn't log in, so the new account goes through the login like an old one.
        case Err::Success: return LoginByUid(GetUserId());
        case Err::ConnectError:
            return windowSave->FindSpareServer(uiTitle->object(), "accout/reg_fal", [this] {
                --defaultRegisteCount;
                LoginApi::ClearBusyMarks();  // or the second registration would be dropped as a double
                DefaultRegister();
            });
        case Err::Data_repeat: return ShowMessage(FailureText("accout/reg_fal", Say("account/registered_twice")));
        case Err::Account_repeat: return ShowMessage(Say("accout/reg_already"));
        default: ShowMessage(FailureText("accout/reg_fal", result));
    }
}

void CloudSaveAgent::HandleOriginException() {
    ShowMessage(Say("account/no_connection"));
    // The makers' accounts retry from whichever form is open; a store's login has no form and
    // looks for a spare server here.
    if (UseTolvaAccount())
        return uiWindowAccount->isShowLogin() ? uiWindowAccount->RefleshIPLogin() : windowSave->windowRegiste->RefleshIPRegiste();
    windowSave->FindSpareServer(uiTitle->object(), login_failed, [this] {
        // If the call has ended while the spare server was sought, there is nothing to restart. If
        // not, its marks must go first, or the gate would refuse the new attempt.
        if (!LoginApi::Busy()) return;
        LoginApi::ClearBusyMarks();
        FetchGameIfNotFetched();
    });
}

// --- May this device use the account's save? ---

void CloudSaveAgent::ValidateAccount(Err result) {
    if (UseTolvaAccount()) uiWindowAccount->OnValidateAccount(result);
}

// Decides by the server's answer whether this device goes on to the save. Cases that return have
// chosen their own next step; those that break, and the default, end in LoseLogin after telling
// the reason.
void CloudSaveAgent::OnDeviceChecked(Err result) {
    windowSave->EndWait();
    switch (result) {
        case Err::Success:
        // No record is no refusal: the device is accepted, but there is nothing to download, so
        // onLoadGameFail reports the empty place directly.
        case Err::Record_cannot_find:
            ShowMessage(Say("account/login_success"));
            ProgressOwner::Recognise();
            ValidateAccount(result);
            return result == Err::Success ? FetchGame() : onLoadGameFail(result);
        case Err::Record_mac_already_bind: {
            if (UseTolvaAccount()) return UnbindDevice();
            // A second answer of this kind while the question is open must not put up another
            // dialog. Both buttons clear the mark, or the question could not be asked again.
            if (std::exchange(showUnbindDialog, true)) return;
            const auto yes = [this] { showUnbindDialog = false, UnbindDevice(); };
            const auto no = [this] { showUnbindDialog = false, windowSave->OnClickClose(); };
            return UIWindowDialog::ShowDialog(uiTitle->object(), Say("I_mul_tip6"), Say("accout/unbind_device"), yes, no)->SuggestNo();
        }
        case Err::Offline:
            LoseLogin();
            // One new login is tried without asking. If the server turns that down too, the mark
            // is already set and the user stays logged out until FetchAnew clears it.
            if (!std::exchange(logged_in_anew, true)) UseTolvaAccount() ? uiWindowAccount->DefaultLogin() : LoginChannelUser();
            return;
        case Err::Record_bind_limit:
        // The question about the waiting time is sent before LoseLogin below gives up the login.
        case Err::Record_bind_max: TellBindingWait(result == Err::Record_bind_max); break;
        default: ShowMessage(FailureText(login_failed, result));
    }
    LoseLogin();
}

void CloudSaveAgent::UnbindDevice() {
    AwaitLogin();
    LoginApi::Inst()->UnbindMac2(WhileAlive(this, &CloudSaveAgent::OnUnbound));
}

void CloudSaveAgent::OnUnbound(Err result, int wait) {
    windowSave->EndWait();
    // Unbinding alone doesn't admit this device; a new login leads back to the device check.
    if (result == Err::Success) return UseTolvaAccount() ? uiWindowAccount->OnClick_Login() : LoginByUid(GetUserId());
    // Just this refusal comes with a waiting time; other failures are told as the device still
    // being bound elsewhere.
    ShowMessage(result == Err::Operate_too_often ? FailureText(login_failed, WaitingText("account/record_unbind_device_limit", wait))
                                                 : FailureText(login_failed, Err::Record_mac_already_bind));
    if (!UseTolvaAccount()) windowSave->OnClickClose();
    LoseLogin();
}

// The refusal carries no time, so the server is asked for it separately. used_up picks the wait
// until the bindings are reset; otherwise it is the wait until the next binding. If this question
// fails, its own error becomes the reason.
void CloudSaveAgent::TellBindingWait(bool used_up) {
    AwaitLogin();
    LoginApi::Inst()->GetSaveTimeInfo(WhileAlive(this, [this, used_up](Err result, std::int64_t, int rebind_wait, int reset_wait) {
        windowSave->EndWait();
        std::string reason = CloudSaveLocalization::GetMessage(result);
        if (result == Err::Record_cannot_find) reason = Say("cloudsave/no_such_save");
        if (result == Err::Unknow_error) reason = Say("cloudsave/server_trouble");
        if (result == Err::Success)
            reason =
                used_up ? WaitingText("account/record_limit", reset_wait) : WaitingText("account/record_bind_device_limit", rebind_wait);
        ShowMessage(FailureText(login_failed, reason));
    }));
}

std::string CloudSaveAgent::WaitingText(const std::string& term, int seconds) {
    using Unit = TimeUtil::TimeUnit;
    int count = 0;
    const Unit unit = TimeUtil::GetTimeMaxUnitFromDay2Minute(std::chrono::seconds(seconds), count);
    // The unit picks the text: a wait counted in hours takes the term with "_hour" and has the
    // number put into it.
    if (unit != Unit::Invalid)
        return Format(Say(term + (unit == Unit::Day ? "_day" : unit == Unit::Hour ? "_hour" : "_minute")), {std::to_string(count)});
    // A wait that fits no unit is written out as a clock with its sign: -90061 seconds give past =
    // 90061, one day and 01:01:01, so "-1.01:01:01". Widening before the minus keeps the smallest
    // int from overflowing.
    const std::int64_t past = -std::int64_t(seconds), days = past / 86400;
    const DateTime clock{.hour = int(past / 3600 % 24), .minute = int(past / 60 % 60), .second = int(past % 60)};
    return Say("cloudsave/odd_wait") + (past > 0 ? "-" : "") + (days > 0 ? std::to_string(days) + "." : "") + clock.ToText("%H:%M:%S");
}

// --- The server's save ---

bool CloudSaveAgent::MayAskServer() {
    // Starts the login but still answers false: the caller's request is dropped, not resumed after
    // it.
    if (!SdkLoggedIn()) {
        ShowMessage(Say("cloudsave/log_in_first"));
        if (UseTolvaAccount())
            uiWindowAccount->DefaultLogin();
        else
            Login();
        return false;
    }
    if (GetPlatfromId().empty()) return ShowMessage(Say("account/invalid_pf_id")), false;
    return true;
}

// Whatever the page offers follows from this: nothing before it is known what an upload would replace.
void CloudSaveAgent::Learn(bool told, const std::string& digest, const Record& record) {
    using Download = UIWindowCloudSave::Download;
    // told says that the server has answered, be it with nothing or with a damaged save. All three
    // values are stored before the page is refreshed, since the offers below are worked out from
    // them.
    hasFetchData = told, held = digest, loadedGameData = record;
    windowSave->cloudPanel->Refresh(record.get());
    windowSave->OfferUpload(told);
    // A readable save can be downloaded. A new game is offered if the server holds nothing and the
    // local save id isn't valid; in other cases, such as a damaged save, there is no download.
    windowSave->Offer(record ? Download::save : HoldsNothing() && !saveIdValid() ? Download::new_game : Download::none);
}

void CloudSaveAgent::FetchGame(std::function<void()> then) {
    if (LoginApi::Inst()->IsSaveServerNull() || !MayAskServer()) return;
    // Withdraws the upload while the download runs, as the old answer may no longer hold.
    Learn(false, "", nullptr);
    windowSave->Await(windowSave->object(), "cloudsave_fetch_fail");
    windowSave->SetLoadText(Say("cloudsave_fetching"));
    RealNameUtil::RefreshAndCheck();
    const auto go_on = [this, then] {
        // Runs after failures too, because an empty place on the server arrives as one and yet is
        // an answer. then is skipped if nothing was learnt or the user has left the page.
        if (then && hasFetchData && windowSave->Seen()) then();
    };
    // The handler comes first, as it calls Learn, which sets the hasFetchData that go_on reads.
    // go_on and then are copied, since the reply outlives this call.
    const auto fetched = [=, this](std::string json, const std::string& digest) { onLoadGameSuccess(std::move(json), digest), go_on(); };
    const auto failed = [=, this](Err result, const std::string& digest) { onLoadGameFail(result, digest), go_on(); };
    LoginApi::Inst()->DnloadSave(WhileAlive(this, fetched), WhileAlive(this, failed));
}

void CloudSaveAgent::onLoadGameSuccess(std::string json, const std::string& digest) {
    Record record;
    try {
        if (!json.empty()) record = CloudSaveGameData::Read(json);
    } catch (const UnknownName&) { return onLoadGameFail(Err::Version_not_match); }
    // Text that yields no record is damaged. Here the digest goes along and an upload stays
    // possible.
    if (!json.empty() && !record) return onLoadGameFail(Err::remoteCloudSaveDataBroke, digest);
    windowSave->EndWait();
    if (!record) windowSave->SetLoadText(Say("cloudsave_undetected"));
    windowSave->localPanel->Refresh(CloudSaveGameData::CreateFromPlayerPref().get());
    Learn(true, digest, record);
    // If the server holds the digest of an upload whose reply never came, that upload did arrive,
    // and its success is handled now.
    if (std::erase(unanswered, digest)) onSaveGameSuccess();
}

void CloudSaveAgent::onLoadGameFail(Err result, const std::string& digest) {
    const bool nothing = result == Err::Record_cannot_find, damaged = result == Err::remoteCloudSaveDataBroke;
    windowSave->EndWait();
    // An empty or damaged place is known well enough to be replaced by an upload; after other
    // failures the page offers none.
    Learn(nothing || damaged, digest, nullptr);
    if (nothing) return windowSave->SetLoadText(Say("cloudsave_undetected"));
    if (result == Err::Offline) LoseLogin();
    // Set after LoseLogin, which refreshes the page through Learn.
    windowSave->SetLoadText(Say(damaged ? "cloudsave/damaged" : "cloudsave_fetch_fail"));
    ShowMessage(result == Err::Version_not_match ? FailureText("cloudsave_fetch_fail", Say("cloudsave/newer_version"))
                                                 : FailureText("cloudsave_fetch_fail", result));
}

// Shows the failure without calling Learn, so what is known of the server's save, and what the
// page offers, stay as they were.
void CloudSaveAgent::onFetchGameFail() {
    windowSave->EndWait();
    ShowMessage(Say("cloudsave_fetch_fail"));
    windowSave->SetLoadText(Say("cloudsave_fetch_fail"));
}
