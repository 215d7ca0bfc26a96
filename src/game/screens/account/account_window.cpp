/*
 * Logs the player in, signs up new accounts and resets forgotten passwords. Init finds the fields
 * once and fills in the remembered login. Login checks the texts, starts the page's waiting and
 * sends the request; OnLogin sorts the answer, and OnLoggedIn goes on to the real name where one
 * is needed, to the list of used accounts and to the saved game. Signing up ends in that same
 * Login. OnValidateAccount is the last step: it closes the window and stores the address and
 * password.
 */
#include "game/screens/account/account_window.h"

#include "game/account/account_settings.h"
#include "game/account/credentials.h"
#include "game/account/login_api.h"
#include "game/account/real_name.h"
#include "game/cloud/cloud_save_agent.h"
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/real_name_transfer.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/lists/game_constants.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/screens/title/title.h"
#include "game/windows/canvas_root.h"
#include "game/windows/ui_util.h"

CLASS(UIWindowAccount, AccountPanel) {
    METHODS(OnClick_Login, OnClick_ForgetPassword, OnClick_ForceChangePassword, OnClick_ForgetCancel);
    METHODS(OnClick_Signup, OnClick_Signup_Confirm, OnClick_Signup_Cancel, OnClick_ShowPassword, OnClick_HidePassword);
    METHODS(OnClick_LoginView, OnClick_RegisteView, OnClick_Register, OnClick_Close, UpdateArror, ChangeExplainText);
    METHODS(ShowWindow, HideWindow, ShowLoading, HideLoading);
    PATHS("loginContent/account/input", "loginContent/password/input", "loginContent/password/btn_pw_seen",
          "loginContent/password/btn_pw_unseen", "loginContent/usedAccountDropdown/arrow", "loginContent/win_signup",
          "loginContent/window_user_notice", "loginContent/tips/tips_0", "registeContent/tips/tips_0", "registeContent/account/explain",
          "loginButton", "registeButton");
}

void UIWindowAccount::Init() {
    // Several methods call this, whichever comes first. Without the guard the listeners below
    // would be added again each time, and one login would be handled twice.
    if (std::exchange(inited, true)) return;
    inputAccount = Field("loginContent/account/input");
    inputPassword = Field("loginContent/password/input");
    trSignup = Find("loginContent/win_signup");
    // This window lies beside the present one and not inside it, so hiding the present one doesn't
    // hide it. OnClick_Close therefore closes it separately.
    trForget = object()->Parent()->Find("window_email_verify/win_forget_password");
    inputForgetAccount = trForget->Find("account/input")->Get<InputField>();
    inputNewPassword = trForget->Find("password/input")->Get<InputField>();
    inputConfirmNewPassword = trForget->Find("confirm_password/input")->Get<InputField>();
    usedAccountsDropdown = Find("loginContent/usedAccountDropdown")->Get<Dropdown>();

    ShowUsedAccounts();
    SetAccount(RememberedLogin::Account());
    inputPassword->Set(RememberedLogin::Password());
    usedAccountsDropdown->on_change.Add(this, [this](int chosen) {
        SetAccount(usedAccountsDropdown->options[chosen]);
        usedAccountsDropdown->value = -1;  // so that the same one can be chosen again after typing
    });
    onLoginSuccess.Add(this, &UIWindowAccount::AddUsedAccounts);
    Find("loginContent/window_user_notice")->SetActive(!CloudSaveUtil::UserNoticeAgreed());
}

void UIWindowAccount::OnShown() {
    Init();
    ShowHelpdesk();
    GetInChildren<UIWindowCloudSaveInfo>(true)->OnShown();
    // Offers the first used account only while no address is known, so that of a player who is
    // logged in isn't replaced.
    if (CloudSaveUtil::email.empty() && !usedAccountsDropdown->options.empty()) SetAccount(usedAccountsDropdown->options[0]);
}

void UIWindowAccount::ShowHelpdesk() {
    const std::string contacts = EmailUrl::GetQQString();
    const std::string helpdesk = contacts.empty() ? Say("account/no_helpdesk") : Say("account/helpdesk") + contacts;
    Find("loginContent/tips/tips_0")->Get<Text>()->SetText(helpdesk);
    Find("registeContent/tips/tips_0")->Get<Text>()->SetText(Say("account/use_own_mail") + "\n" + helpdesk);
}

void UIWindowAccount::OnLogout() {
    // A logout can come before the window was ever shown, and then the fields haven't been found
    // yet.
    Init();
    for (const Ref<InputField>& field : {inputAccount, inputPassword, inputForgetAccount, inputNewPassword, inputConfirmNewPassword})
        field->Set("");
    validateAccount = false;
}

void UIWindowAccount::AddUsedAccounts(std::string account) {
    RememberedLogin::AddUsedAccount(account);
    // The list is filled anew from what is stored, so the account has to be stored first.
    ShowUsedAccounts();
    SetAccount(account);
}

void UIWindowAccount::ShowUsedAccounts() {
    usedAccountsDropdown->options = RememberedLogin::UsedAccounts();
    // No entry counts as chosen, so a click on any of them is a change and reaches the listener.
    usedAccountsDropdown->value = -1;
    usedAccountsDropdown->object()->SetActive(!usedAccountsDropdown->options.empty());
}

// --- Logging in ---

bool UIWindowAccount::CheckIsFrequentInvalid() {
    // True means that the attempt is barred. The loading window then stands for the rest of the
    // freeze, and a time below zero counts as none.
    if (MayAttempt()) return false;
    UiUtil::ShowLoadingWindow(object(), float(std::max(EmailUrl::emailUrl().freezeTime, 0)));
    return true;
}

void UIWindowAccount::OnClick_Login() {
    const std::string account = GetCurrectAccount();
    // Login checks the same again, but the steps around it here mustn't happen with texts that
    // fail.
    if (!CheckAccountValid(account, true) || !CheckPasswordValid(GetCurrectPW(), true)) return;
    LoginApi::Inst()->SetChangeServerMaxCount(3);
    Login(account, GetCurrectPW());
    // Fills the remembered account only if there is none. An existing one is replaced in
    // OnValidateAccount, once the login has proved good.
    if (RememberedLogin::Account().empty()) RememberedLogin::SetAccount(account);
}

// Logs in with the remembered account and no click. It does nothing, and says nothing, until the
// notice is agreed to and both account and password are there.
void UIWindowAccount::DefaultLogin() {
    Init();
    const std::string account = RememberedLogin::Account(), password = RememberedLogin::Password();
    if (!CloudSaveUtil::UserNoticeAgreed() || account.empty() || password.empty()) return;
    // OnLoggedIn reads the account back from the field, so it has to stand there before the login.
    SetAccount(account);
    Login(account, password);
}

void UIWindowAccount::Login(const std::string& account, const std::string& password) {
    if (!CheckAccountValid(account, true) || !CheckPasswordValid(password, true) || CheckIsFrequentInvalid()) return;
    if (ChannelConfig::NeedCheckRealName()) UiUtil::ShowLoadingWindow(Title()->object(), 5);
    // The server may know the address under another account name from an earlier login; if none is
    // stored, the address itself is sent.
    const std::string stored = CloudSaveUtil::GetAccounByEmail(account);
    Page()->Await(object(), "account/login_error");
    // Called when no answer comes at all. It takes whatever arguments it is given and ignores
    // them, then looks for another server.
    const auto unanswered = WhileAlive(this, [this](auto...) {
        ShowMessage(Say("account/no_connection"));
        RefleshIPLogin();
    });
    LoginApi::Inst()->AccountLogin(stored.empty() ? account : stored, password, WhileAlive(this, &UIWindowAccount::OnLogin), unanswered);
}

void UIWindowAccount::RefleshIPLogin() {
    Page()->FindSpareServer(object(), "account/login_error", [this] {
        // The login is repeated only if one was under way. The mark is taken down in the same
        // step, so that one interrupted login isn't repeated twice. The repeat takes the texts
        // that stand in the fields by then.
        if (std::exchange(LoginApi::IsLogining, false)) OnClick_Login();
    });
}

void UIWindowAccount::OnLogin(Err result) {
    Page()->EndWait();
    if (result == Err::Success) return OnLoggedIn();
    // DefaultLogin starts without the player's doing, so after a failure the page is brought up
    // before the reason is given.
    Title()->ShowCloudSave();
    UiUtil::HideLoadingWindow(Title()->object());
    // The password is cleared where the account or the password itself was refused. After a full
    // queue or another failure it stays, so the player can simply try again.
    switch (result) {
        case Err::ConnectError: return RefleshIPLogin();
        case Err::Not_found:
            ClearPassWord();
            return UiUtil::ShowDialogWindow(Page()->object(), Say("I_mul_tip6"), Say("account/unknown"), {}, {}, 1);
        case Err::Passwd_err:
        case Err::Account_mismatch_passwd: return ClearPassWord(), ShowMessage(Say("accout/password_err"));
        case Err::Login_queue_full: return ShowMessage(Say("account/queue_full"));
        default: ShowMessage(FailureText("account/login_error", result));
    }
}

void UIWindowAccount::OnLoggedIn() {
    if (ChannelConfig::UseTolvaAccount()) {
        // Takes the last account's id, or the device's if there is none. If both are empty, what
        // was set before stays.
        std::string key = PlayerSaveData::last_account_id;
        if (key.empty()) key = CloudSaveUtil::mac();
        if (!key.empty()) CloudSaveUtil::SetAndroidUid(key);
    }
    if (ChannelConfig::NeedCheckRealName()) {
        // A birthday known on this device lets the page open at once. Otherwise the loading window
        // stays until OnRealNameAnswer. The account's real name is asked for in both cases.
        if (std::int64_t birthday; RealNameUtil::TryGetBirthdayTicks(birthday, RGGameConst::LOCAL)) {
            Title()->ShowCloudSave();
            UiUtil::HideLoadingWindow(Title()->object());
        }
        ShowMessage(Say("account/fetching_real_name"));
        AssetBundleLoader::Inst()->RuquestRealName(CloudSaveUtil::uid(), WhileAlive(this, &UIWindowAccount::OnRealNameAnswer));
    }
    const std::string typed = GetCurrectAccount();
    // An address without a stored account name is stored as its own, so the next Login finds an
    // entry for it.
    if (CloudSaveUtil::GetAccounByEmail(typed).empty()) CloudSaveUtil::SetAccounByEmail(typed, typed);
    // AddUsedAccounts listens here and puts the address into the dropdown.
    onLoginSuccess(typed);
    Page()->agent->FetchGameIfNotFetched();
}

void UIWindowAccount::OnValidateAccount(Err result) {
    // An answer that no record was found passes as well as a success. Any other leaves the window
    // open and the remembered login as it was.
    if (result != Err::Success && result != Err::Record_cannot_find) return;
    HideLoading();
    object()->SetActive(false);
    RememberedLogin::Set(CloudSaveUtil::email, CloudSaveUtil::password);
    validateAccount = true;
    Page()->ShowConfirmMailButton(!CloudSaveUtil::isValidEmail);
}

// --- The account's real name, and the device's ---

void UIWindowAccount::OnRealNameAnswer(Err result) {
    UiUtil::HideLoadingWindow(Title()->object());
    // Not_found isn't a failure here: the account has no real name yet, and the one on this device
    // may serve.
    if (result != Err::Success && result != Err::Not_found)
        return ShowMessage(FailureText("account/real_name_failed", result) + Say("account/try_later"));
    // Both ways to a known name end in this, whether the account has one already or gets the
    // device's.
    const auto known = WhileAlive(this, [this] {
        Title()->ShowCloudSave();
        UICanvasRoot::Inst()->HideRealnameWindow();
        RealNameUtil::CheckIncomeFactor();
    });
    if (result == Err::Success && RealNameUtil::IsRegistered()) {
        TakeOverOlderRealName(CloudSaveUtil::uid());
        SettingData::Save();
        return known();
    }
    std::int64_t birthday = 0;
    std::uint32_t identity = 0;
    // Birthday and person id are both needed to give the account the device's name. If either is
    // missing, the player is asked.
    if (!RealNameUtil::TryGetBirthdayTicks(birthday, RGGameConst::LOCAL) || !RealNameUtil::GetPersonID(RGGameConst::LOCAL, identity))
        return Page()->AskForRealName();
    // The device's identity is handed to the account, so the player needn't enter it again.
    SetRealName(identity, CloudSaveUtil::uid(), known, WhileAlive(this, [this] { ShowMessage(Say("realname/set_fail"), 5); }));
}

// Stores what the server answers and not what was sent, and stores nothing after a failure. Either
// callback may be empty. The lambda holds copies, since the answer can come after this method has
// returned.
void UIWindowAccount::SetRealName(std::uint32_t hash, const std::string& accountId, std::function<void()> onSuccess,
                                  std::function<void()> onFail) {
    LoginApi::Inst()->SetRealNameInfoByHash(hash, accountId, [=](Err result, std::int64_t birthday, int changes, const std::string& name) {
        if (result != Err::Success) {
            if (onFail) onFail();
            return;
        }
        UICanvasRoot::Inst()->HideLoadingWindow();
        RealNameUtil::SetBirthdayTicks(birthday);
        RealNameUtil::SetPersonName(name);
        RealNameUtil::SetPersonID(RealNameUtil::AccountId(), hash);
        RealNameUtil::SetRealNameChangeCount(changes);
        UICanvasRoot::Inst()->ShowMessage("realname/set_success", 3, true);
        // Runs last, so that it finds the new birthday and identity already stored.
        if (onSuccess) onSuccess();
    });
}

// --- A forgotten password ---

void UIWindowAccount::OnClick_ForgetPassword() {
    LoginApi::Inst()->SetState(LoginApi::State::UnLogin);
    trForget->SetActive(true);
    // Takes over the address from the login's field, so it needn't be typed twice.
    inputForgetAccount->Set(GetCurrectAccount());
}

void UIWindowAccount::OnClick_ForceChangePassword() {
    const std::string account = inputForgetAccount->text, password = inputNewPassword->text;
    if (!Repeated(inputNewPassword, inputConfirmNewPassword, "DifferentPassword")) return;
    if (!CheckAccountValid(account, true) || !CheckPassword(password, true)) return;
    // The login's fields are made ready for afterwards: the account is filled in, and the old
    // password goes because it is about to lose its force.
    SetAccount(account);
    ClearPassWord();
    Page()->Await(Page()->object(), "account/reset_failed", 10);
    LoginApi::Inst()->ChangePasswordForce(account, password, WhileAlive(this, &UIWindowAccount::OnForceChangePassword));
    // Empties the fields and closes the window. This can't disturb the request, which was given
    // copies of the texts.
    OnClick_ForgetCancel();
}

void UIWindowAccount::OnClick_ForgetCancel() {
    for (const Ref<InputField>& field : {inputForgetAccount, inputNewPassword, inputConfirmNewPassword}) field->Set("");
    trForget->SetActive(false);
}

void UIWindowAccount::OnForceChangePassword(Err result) {
    Page()->EndWait();
    switch (result) {
        case Err::Success: return ShowTips(1), ShowMessage(Say("accout/email_sent"), 10);
        // A request made too soon after another gets the same tip as a success, since a mail is on
        // its way in both cases.
        case Err::Operate_too_often: return ShowTips(1), ShowMessage(Say("account/mail_already_sent"));
        case Err::Invalid: return ShowMessage(Say("account/reset_undeliverable"), 4);
        default: ShowMessage(FailureText("account/reset_failed", result));
    }
}

// --- Signing up with what stands in the login's fields ---

// The question covers the fields, so what is wrong with them is said first.
void UIWindowAccount::OnClick_Signup() {
    // The password is held to the rules for a new one here, unlike in OnClick_Login.
    if (CheckAccountValid(GetCurrectAccount(), true) && CheckPassword(GetCurrectPW(), true)) trSignup->SetActive(true);
}

void UIWindowAccount::OnClick_Signup_Confirm() {
    // These copies also serve the login after a success, so it uses the pair that was signed up,
    // whatever stands in the fields by then.
    const std::string account = GetCurrectAccount(), password = GetCurrectPW();
    if (!CheckAccountValid(account, true) || !CheckPassword(password, true)) return;
    const auto answered = [=, this](Err result) {
        Page()->EndWait();
        OnClick_Signup_Cancel();
        ShowTips(0);
        if (result == Err::ConnectError) LoginApi::ClearBusyMarks();  // nothing here tries again
        if (result == Err::Success) {
            ShowMessage(Say("accout/reg_success"));
            Login(account, password);
        } else if (result == Err::Account_repeat)
            ShowMessage(Say("accout/reg_already"));
        else if (result != Err::Email_try_send_please_check)
            ShowMessage(FailureText("accout/reg_fal", NameOf(result)));
    };
    Page()->Await(object(), "accout/reg_fal", 10);
    LoginApi::Inst()->RegAccount(account, password, WhileAlive(this, answered), Page()->Unanswered());
}

// --- The window ---

void UIWindowAccount::ShowPassword(bool plain) {
    // One of the two buttons is visible at a time, and they change places together with the way
    // the password is shown.
    Find("loginContent/password/btn_pw_seen")->SetActive(!plain);
    Find("loginContent/password/btn_pw_unseen")->SetActive(plain);
    PasswordEye::ShowOrHidePassWord(inputPassword, plain);
}

void UIWindowAccount::SetShowView(ShowView view) {
    // As long as the notice is open neither tab can be chosen, and an unknown view changes
    // nothing.
    if (Find("loginContent/window_user_notice")->ActiveSelf() || view == ShowView::UnKnown) return;
    currectShowView = view;
    Find("loginContent")->SetActive(isShowLogin());
    Find("registeContent")->SetActive(!isShowLogin());

    const auto place = [](const Ref<Object>& tab, int order, float x, const char* look) {
        tab->SetSiblingIndex(order);
        tab->Get<Image>()->sprite = Sprite::Named(look);
        // Stops a move that is still going on, or after quick clicks two of them would pull the
        // tab to different places.
        KillTweens(tab);
        MoveLocal(tab, {x, tab->LocalPosition().y}, .3f).SetEase(Ease::out_expo).SetUnscaled();
    };
    // The chosen tab gets the later place among its siblings, so it is drawn over its neighbours,
    // and stands a little further left, at -335.7 against -329.
    place(Find(isShowLogin() ? "loginButton" : "registeButton"), 4, -335.7f, "ui_button_gold");
    place(Find(isShowLogin() ? "registeButton" : "loginButton"), 1, -329, "ui_button");
}

void UIWindowAccount::OnClick_Close() {
    // The inner windows are closed first, or they would still be open when the page is shown
    // again.
    OnClick_ForgetCancel();
    if (trSignup->ActiveSelf()) OnClick_Signup_Cancel(), ShowTips(0);
    if (const Ref<UIWindowCloudSave> page = Page()) page->OnClickClose();
}

void UIWindowAccount::UpdateArror() {
    const Ref<Object> arrow = usedAccountsDropdown->Find("arrow");
    // Half a turn each time, so the arrow points up and down by turns: 0, 180, 360.
    arrow->SetLocalAngle(arrow->LocalAngle() + 180);
}

void UIWindowAccount::ShowLoading() { UiUtil::ShowLoadingWindow(object(), 5); }
// Ends only the loading window over this window. The one over the title, which a login may open,
// is hidden by the methods that take the answers.
void UIWindowAccount::HideLoading() { UiUtil::HideLoadingWindow(object()); }
