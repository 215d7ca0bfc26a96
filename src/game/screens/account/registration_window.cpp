/*
 * Takes a new account from the typed fields to the login server and back to the login view. A
 * confirmed form first opens a question about the address; agreeing to it calls Register, and the
 * answer arrives in OnRegistered. When the connection fails, a spare server is sought and the form
 * is confirmed again. UIWindowRegisteConfirm shows the finished account and, once agreed to, hands
 * its address back to the login fields.
 */
#include "game/screens/account/registration_window.h"

#include "game/account/login_api.h"
#include "game/account/remote_log.h"
#include "game/foundation/language/text_util.h"
#include "game/screens/account/account_window.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/windows/countdown_button.h"
#include "game/windows/dialog.h"

CLASS(UIWindowRegiste, AccountPanel) {
    METHODS(OnClick_Signup_Confirm, OnClick_Close);
    PATHS("registeContent/account/input", "registeContent/password/input", "registeContent/confirm_password/input",
          "registeContent/confirm_password/DifferentPassword", "registeContent/registe_confirm_email_yours/content/Text");
}
CLASS(UIWindowRegisteConfirm, AccountPanel) {
    FIELDS(needReadTime);
    METHODS(OnClickAgree, OnClickDisagree, OnClickClose);
    PATHS("content/text", "btn_agree");
}

void UIWindowRegiste::Init() {
    // The account window's reference doubles as the mark that this has run. A second run would
    // subscribe again, and one agreement would then register twice.
    if (uIWindowAccount) return;
    uIWindowAccount = Get<UIWindowAccount>();
    inputAccount = Field("registeContent/account/input");
    inputPassword = Field("registeContent/password/input");
    confirmInputPassword = Field("registeContent/confirm_password/input");
    registe_confirm_email_yours = Find("registeContent/registe_confirm_email_yours")->Get<DelayConfirm>();
    registe_confirm_email_yours->afterAgreeClick.Add(this, &UIWindowRegiste::Register);
    LoginApi::Inst()->onAlreadySendNeedVarifyEmail.Add(this, [this] {
        if (ActiveAndEnabled()) Page()->ShowGoConfirm(Address());
    });
}

std::string UIWindowRegiste::EmailToLowerCase(const std::string& address) {
    const std::size_t at = address.rfind('@');
    return at == address.npos || at == 0 ? "" : address.substr(0, at) + LowerCase(address.substr(at));
}

std::string UIWindowRegiste::Address() const {
    return uIWindowAccount->isShowLogin() ? uIWindowAccount->GetCurrectAccount() : EmailToLowerCase(inputAccount->text);
}

void UIWindowRegiste::OnClick_Signup_Confirm() {
    const std::string address = EmailToLowerCase(inputAccount->text);
    // The passwords are compared first, then address and password are checked, and the check for
    // too frequent tries comes last, so a form with mistakes never reaches it. Nothing is sent
    // here: the last line only opens the question whose agreement calls Register.
    if (!Repeated(inputPassword, confirmInputPassword, "DifferentPassword")) return;
    if (!CheckAccountValid(address, true) || !RegisteCheckPasswordValid(inputPassword->text, true)) return;
    if (uIWindowAccount->CheckIsFrequentInvalid()) return;
    registe_confirm_email_yours->Find("content/Text")->Get<Text>()->SetText(Format(Say("account/address_is"), {address}));
    registe_confirm_email_yours->object()->SetActive(true);
}

void UIWindowRegiste::Register() {
    const std::string address = EmailToLowerCase(inputAccount->text);
    const auto answered = WhileAlive(this, [this, address](Err result) { OnRegistered(result, address); });
    const auto unanswered = WhileAlive(this, [this](auto...) {
        ShowMessage(Say("account/no_connection"));
        RefleshIPRegiste();
    });
    Page()->Await(object(), "accout/reg_fal");
    LoginApi::Inst()->RegAccount(address, inputPassword->text, answered, unanswered);
}

void UIWindowRegiste::OnRegistered(Err result, const std::string& address) {
    // Waiting ends before the result is looked at, so each case leaves the page usable, even the
    // one that shows nothing.
    Page()->EndWait();
    ShowTips(0);
    switch (result) {
        case Err::Success:
            ShowMessage(Say("accout/reg_success"));
            BackToLogin(address);
            return RemoteLogManager::SendRemoteLogLoginServerData(LoginApi::Inst(), "");
        case Err::Data_repeat: return ShowMessage(FailureText("accout/reg_fal", Say("account/registered_twice")));
        case Err::Account_repeat: return ShowMessage(Say("accout/reg_already"));
        case Err::ConnectError: return RefleshIPRegiste();
        case Err::Email_try_send_please_check: return;  // the page already leads to the letter
        default: ShowMessage(FailureText("accout/reg_fal", result));
    }
}

void UIWindowRegiste::RefleshIPRegiste() {
    Page()->FindSpareServer(object(), "accout/reg_fal", [this] {
        // The flag is cleared as it is read, so one failed registration leads to one repeat. The
        // repeat starts at the form's checks and asks about the address again.
        if (std::exchange(LoginApi::isRegistering, false)) OnClick_Signup_Confirm();
    });
}

void UIWindowRegiste::BackToLogin(const std::string& address) {
    uIWindowAccount->SetAccount(address);
    uIWindowAccount->ClearPassWord();
    OnClick_Close();
}

void UIWindowRegiste::OnClick_Close() {
    // Closing may come before WhenCreated has run, and the fields emptied below must have been
    // found.
    Init();
    for (const Ref<InputField>& field : {inputAccount, inputPassword, confirmInputPassword}) field->Set("");
    uIWindowAccount->SetShowView(UIWindowAccount::ShowView::LoginView);
    registe_confirm_email_yours->object()->SetActive(false);
}

void UIWindowRegiste::ShowAccountData() {
    // Both are read before the notice opens, and the address is copied into its action, because
    // agreeing empties this view's fields.
    const std::string address = Address(),
                      password = uIWindowAccount->isShowLogin() ? uIWindowAccount->GetCurrectPW() : inputPassword->text;
    ShowMessage(Say("accout/reg_success"));
    const Ref<UIWindowRegisteConfirm> notice = Page()->GetInChildren<UIWindowRegisteConfirm>(true);
    notice->afterAgreeAction = [this, address] { BackToLogin(address); };
    // Stars are counted in UTF-16 units, not bytes: "abc" gives three, and "é", two bytes in
    // UTF-8, gives one.
    notice->SetEmail(address).SetPassword(std::string(ToUtf16(password).size(), '*')).OnShown();
}

void UIWindowRegisteConfirm::OnShown() {
    object()->SetActive(true);
    Find("content/text")->Get<Text>()->SetText(Format(Say("account/your_account"), {email, password}));
    Find("btn_agree")->Get<CountdownButton>()->Begin(needReadTime ? 5 : 0);
}

void UIWindowRegisteConfirm::OnClickAgree() {
    if (!Find("btn_agree")->Get<CountdownButton>()->Ready()) return;
    // The notice is hidden before its action runs, so the action finds the login view uncovered.
    OnClickClose();
    if (afterAgreeAction) afterAgreeAction();
}
