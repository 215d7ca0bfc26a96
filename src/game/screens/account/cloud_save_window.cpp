/*
 * Ties the cloud-save page to the login service and the save agent. Clicks for upload and download
 * pass a real-name check before they reach the agent. The page's own requests share one wait:
 * Await covers an object and starts a timer, and the answer, a failure or the timer ends it.
 * Confirming a mail address runs through ShowGoConfirm, the request, a trip to the mailbox and a
 * check when focus returns; what that check leads to depends on the state LoginApi is in by then.
 */
#include "game/screens/account/cloud_save_window.h"

#include "engine/content/translated.h"
#include "engine/interface/fingers.h"
#include "game/account/account_settings.h"
#include "game/account/credentials.h"
#include "game/account/login_api.h"
#include "game/account/real_name.h"
#include "game/cloud/cloud_save_agent.h"
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/save_record.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/build_settings.h"
#include "game/screens/account/account_detail_window.h"
#include "game/screens/account/account_window.h"
#include "game/screens/account/compare_panel.h"
#include "game/screens/account/registration_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/native.h"
#include "game/windows/canvas_root.h"
#include "game/windows/countdown_button.h"
#include "game/windows/ui_util.h"

CLASS(UIWindowCloudSave, AccountPanel) {
    METHODS(SaveGame, LoadGame, OnClickClose, OnClick_AccountDetail, OnClick_CloudSaveInfo, OnClick_CloudSaveInfoiOS);
    METHODS(OnClick_GoConfirmEmail, OnClick_CancelGoConfirmEmail, OnClick_ShowConfirmEmail, OnClickShowWindowSetEmail,
            OnClickHideWindowSetEmail, HideSundryView);
    PATHS("cloud_panel/text", "local_panel", "btn_save_root", "btn_load_root/label", "nothing_to_save", "window_account", "window_detail",
          "btn_cloudsave_info", "window_cloudsave_info", "btn_cloudsave_confirm_email", "window_set_email",
          "window_email_verify/window_go_confirm/content/Text", "window_email_verify/content_email_change",
          "window_email_verify/content_email_confirm", "window_email_verify/win_forget_password", "window_email_verify/window_user_notice");
}
CLASS(UIWindowCloudSaveInfo, AccountPanel) {
    FIELDS(needReadTime);
    METHODS(OnClickAgree, OnClickDisagree, OnClickClose);
    PATHS("btn_agree");
}

void UIWindowCloudSave::WhenCreated() {
    cloudPanel = Find("cloud_panel")->Get<CloudComparePanel>();
    localPanel = Find("local_panel")->Get<CloudComparePanel>();
    btnSave = Find("btn_save_root");
    btnLoad = Find("btn_load_root");
    window_go_confirm = Find("window_email_verify/window_go_confirm");
    window_set_email = Find("window_set_email");
    winAccount = Find("window_account")->Get<UIWindowAccount>();
    // Taken from winAccount's own object, so winAccount has to be found first.
    windowRegiste = winAccount->Get<UIWindowRegiste>();
    winAccountDetail = Find("window_detail")->Get<UIWindowAccountDetail>();
}

void UIWindowCloudSave::WhenStarted() {
    // SaveGame, LoadGame and OnLogout use agent without a test, so they may run only after this.
    agent = FindOfType<CloudSaveAgent>();
    winAccount->object()->SetActive(ChannelConfig::UseTolvaAccount());
    Find("btn_cloudsave_info")->SetActive(ChannelConfig::UseTolvaAccount());
}

// The busy marks are kept by LoginApi and not by the page, so they are cleared here and not left
// to an answer the page can no longer take.
void UIWindowCloudSave::WhenDestroyed() { LoginApi::ClearBusyMarks(); }

void UIWindowCloudSave::EveryFrame() {
    if (!Seen()) return;
    // Worked out anew in each frame in which the page is seen, because both conditions change
    // elsewhere. A hidden upload button alone is not enough: on a device that has been played the
    // hint stays off.
    Find("nothing_to_save")->SetActive(!btnSave->ActiveSelf() && PlayerSaveData::first_in_room == 0);
    Fingers::StayIn(object());  // panels come and go above each other
}

bool UIWindowCloudSave::Seen() const { return Get<CanvasGroup>()->alpha > 0; }

void UIWindowCloudSave::FlushLocal() {
    // Refresh gets a bare pointer from a smart pointer that lives only until the end of this
    // statement, so the panel must not keep it.
    localPanel->Refresh(CloudSaveGameData::CreateFromPlayerPref().get());
    winAccount->OnShown();
}

// An empty game would take the place of the account's only save.
void UIWindowCloudSave::OfferUpload(bool offer) { btnSave->SetActive(offer && PlayerSaveData::first_in_room != 0); }

void UIWindowCloudSave::Offer(Download what) {
    btnLoad->SetActive(what != Download::none);
    // Only new_game has a term of its own; none also writes the download term, unseen on the
    // hidden button.
    btnLoad->Find("label")->Get<Translated>()->Say(what == Download::new_game ? "cloudsave/new_game" : "cloudsave/download");
}

void UIWindowCloudSave::SetLoadText(const std::string& text) { cloudPanel->Find("text")->Get<Text>()->SetText(text); }

void UIWindowCloudSave::AskForRealName() {
    ShowMessage(Say("cloudsave/real_name_first"));
    UICanvasRoot::Inst()->ShowRealnameWindow(false);
}

// Nothing here remembers a refused click: after registering, the player has to press upload or
// download again.
bool UIWindowCloudSave::MayUseTheCloud() {
    if (!ChannelConfig::NeedCheckRealName() || RealNameUtil::IsRegistered()) return true;
    AskForRealName();
    return false;
}
void UIWindowCloudSave::SaveGame() {
    if (MayUseTheCloud()) agent->SaveGame();
}
void UIWindowCloudSave::LoadGame() {
    // The title is tested last, so the real-name window can open before the title is awake, while
    // the download itself is then dropped.
    if (MayUseTheCloud() && Title()->awake) agent->LoadGame();
}

void UIWindowCloudSave::OnLogout() {
    // LoginApi changes before the windows and the agent hear of the logout, so whatever they ask
    // it then already finds nobody logged in.
    LoginApi::Inst()->IsLogin = false;
    LoginApi::Inst()->SetState(LoginApi::State::UnLogin);
    winAccount->object()->SetActive(ChannelConfig::UseTolvaAccount());
    winAccountDetail->object()->SetActive(false);
    winAccount->OnLogout();
    winAccountDetail->OnLogout();
    SetLoadText(Say("cloudsave/not_logged_in"));
    ShowConfirmMailButton(false);
    agent->OnLogout();
    windowRegiste->OnClick_Close();
    OnClickClose();
}

void UIWindowCloudSave::OnClickClose() { Title()->BtnWindowClick(UITitle::none); }
void UIWindowCloudSave::OnClick_AccountDetail() { winAccountDetail->ShowWindow(); }

// --- Waiting for the server ---

void UIWindowCloudSave::Await(const Ref<Object>& over, const std::string& failure, float seconds, bool says_why) {
    // A new wait replaces the old one. Without this the first timer would cut the second wait
    // short: begun 12 seconds into a wait of 15, it would end after 3.
    EndWait();
    covered = over, awaited = failure, awaited_says_why = says_why;
    UiUtil::ShowLoadingWindow(over, -1);
    StartRoutine(Silence(seconds));
}

void UIWindowCloudSave::EndWait() {
    // The routine is stopped by name, so renaming Silence means changing this string too.
    StopRoutine("Silence");
    // covered also marks that a wait is on. It is emptied as it is read, so a second EndWait hides
    // nothing and a late GiveUp stops at its test.
    if (const Ref<Object> over = std::exchange(covered, {})) UiUtil::HideLoadingWindow(over);
}

Routine UIWindowCloudSave::Silence(float seconds) {
    co_await RealSeconds{seconds};
    // GiveUp stops this very routine through EndWait, so nothing may follow it here.
    GiveUp();
}

// Reached by the timer and by failed answers alike. The busy marks are cleared in either case, but
// whichever comes second finds covered empty and shows no second message.
void UIWindowCloudSave::GiveUp() {
    LoginApi::ClearBusyMarks();
    if (!covered) return;
    EndWait();
    UiUtil::HideLoadingWindow(Title()->object());
    // EndWait leaves awaited and awaited_says_why as they were, and they are still read here.
    ShowMessage(awaited_says_why ? FailureText(awaited, Say("account/no_connection")) : Say(awaited), 4);
    SetLoadText(Say(awaited));
}

void UIWindowCloudSave::FindSpareServer(const Ref<Object>& over, const std::string& failure, std::function<void()> found) {
    Await(over, failure);
    LoginApi::Inst()->CallNewIp(WhileAlive(this, [this, found](bool success) {
        if (!success) return GiveUp();
        // The wait ends before found runs, so found may begin a wait of its own; the other way
        // round, that new wait would be ended at once.
        EndWait();
        found();
    }));
}

// --- Confirming a mail address ---

void UIWindowCloudSave::ShowGoConfirm(const std::string& address) {
    // Kept for the later steps: choosing the mailbox page, the check after the return, and the
    // login remembered after a change of address.
    confirmEmail = address;
    window_go_confirm->Find("content/Text")->Get<Text>()->SetText(Format(Say("account/go_confirm"), {address}));
    window_go_confirm->SetActive(true);
}

void UIWindowCloudSave::CallVerifyEmail() { ShowGoConfirm(CloudSaveUtil::needVerityEmail); }

void UIWindowCloudSave::OnClick_GoConfirmEmail() {
    const LoginApi::State state = LoginApi::Inst()->GetState();
    if (state == LoginApi::State::Registe || state == LoginApi::State::ChangeEmail) return GoToTheLetter();  // it is on its way
    Await(object(), "account/verify_failed", 10);
    LoginApi::Inst()->CallVerfyEmail(CloudSaveUtil::needVerityEmail, WhileAlive(this, &UIWindowCloudSave::OnVerfyEmail));
}

void UIWindowCloudSave::OnVerfyEmail(Err result) {
    EndWait();
    OnClick_CancelGoConfirmEmail();
    switch (result) {
        // Of these results only Success sets needVerifyEmail, by way of GoToTheLetter, and so
        // leads to a check when the player comes back.
        case Err::Success: return GoToTheLetter();
        case Err::Invalid: return ShowMessage(Say("account/verify_check_form"));
        case Err::Operate_too_often: return ShowMessage(Say("account/mail_already_sent"));
        default: ShowMessage(FailureText("account/verify_failed", result));
    }
}

void UIWindowCloudSave::GoToTheLetter() {
    if (const std::string url = GetEmailMainUrl(confirmEmail); !url.empty())
        AppExtendAndroid::RedirectUrl(url);
    else
        ShowMessage(Format(Say("account/go_confirm"), {confirmEmail}), 10);
    // Set even if no page was opened: the player may go to the mailbox unaided, and the next
    // return of focus must still start the check.
    needVerifyEmail = true;
    OnClick_CancelGoConfirmEmail();
}

std::string UIWindowCloudSave::GetEmailMainUrl(const std::string& address) {
    const std::string search = BuildSettings::Text("search_site");
    if (address.empty()) return LogError("null confirmEmail"), search;
    // Without an '@', rfind gives npos, and npos + 1 wraps to 0, so the whole text is taken.
    std::string provider = address.substr(address.rfind('@') + 1);
    // Cuts only the last part: name.co.uk becomes name.co. A dot in first place is left alone, or
    // the provider would end up empty.
    if (const std::size_t dot = provider.rfind('.'); dot != provider.npos && dot > 0) provider.resize(dot);
    const EmailUrl& settings = EmailUrl::emailUrl();
    if (const std::string page = settings.MailPage(provider); settings.isAutoGotoUrl && !page.empty()) return page;
    return search.empty() ? "" : Format("{0}/s?wd={1}", {search, provider});
}

void UIWindowCloudSave::WhenFocused(bool focused) {
    // The order matters: losing focus returns before the flag is touched, and regaining it spends
    // the flag, so one trip to the mailbox gives one check.
    if (!focused || !std::exchange(needVerifyEmail, false)) return;
    Await(object(), "account/verify_failed", 10);
    LoginApi::Inst()->CheckIsValidBindInfo(confirmEmail, WhileAlive(this, &UIWindowCloudSave::OnAddressChecked));
}

void UIWindowCloudSave::OnAddressChecked(Err result) {
    using State = LoginApi::State;
    EndWait();
    // Other results pass without a message. The flag is already spent, so another check needs
    // another pass through GoToTheLetter.
    if (result != Err::Success) return;
    CloudSaveUtil::isValidEmail = true;
    ShowConfirmMailButton(false);
    const Ref<LoginApi> api = LoginApi::Inst();
    // The new address is stored after OnLogout, so nothing the logout does can overwrite it.
    const auto log_in_anew = [this] {
        CloudSaveUtil::Reset();
        OnLogout();
        RememberedLogin::Set(confirmEmail, "");
        winAccount->AddUsedAccounts(confirmEmail);
    };
    switch (api->GetState()) {
        case State::UnLogin: return;
        // The registration window shows its data while the state is still Registe; a confirmed
        // address alone is not a login, so UnLogin follows.
        case State::Registe: return windowRegiste->ShowAccountData(), api->SetState(State::UnLogin);
        case State::Logined: return HideSundryView();
        case State::ChangeEmail:
            // The login stands until the dialog is answered; log_in_anew then moves on to UnLogin.
            api->SetState(State::Logined);
            HideSundryView();
            UiUtil::ShowDialogWindow(object(), Say("I_mul_tip6"), Say("account/changed"), log_in_anew, log_in_anew);
    }
}

void UIWindowCloudSave::HideSundryView() {
    for (const char* panel : {"content_email_change", "content_email_confirm"}) Find("window_email_verify")->Find(panel)->SetActive(false);
    OnClick_CancelGoConfirmEmail();
    OnClickHideWindowSetEmail();
}

// --- The notice ---

void UIWindowCloudSaveInfo::OnShown() {
    if (object()->Active()) Find("btn_agree")->Get<CountdownButton>()->Begin(needReadTime ? 5 : 0);
}

void UIWindowCloudSaveInfo::OnClickAgree() {
    // A click can come before the countdown is over, and agreement must not be recorded then.
    if (!Find("btn_agree")->Get<CountdownButton>()->Ready()) return;
    CloudSaveUtil::SetUserNoticeAgreed(true);
    OnClickClose();
}

// The notice has to lie somewhere below a UIWindowAccount, because a refusal closes that window.
void UIWindowCloudSaveInfo::OnClickDisagree() { GetInParents<UIWindowAccount>(true)->OnClick_Close(); }
