// Making an account by mail address.
#pragma once

#include "game/screens/account/account_panel.h"

class DelayConfirm;
class UIWindowAccount;

// Shows the new account once its address has been confirmed by the letter.
class UIWindowRegisteConfirm : public AccountPanel {
public:
    bool needReadTime = false;
    std::function<void()> afterAgreeAction;

    UIWindowRegisteConfirm& SetEmail(const std::string& address) { return email = address, *this; }
    UIWindowRegisteConfirm& SetPassword(const std::string& shown) { return password = shown, *this; }
    void OnShown();
    void OnClickAgree();
    void OnClickDisagree() { OnClickClose(); }
    void OnClickClose() { object()->SetActive(false); }

private:
    std::string email, password;
};

// The account window's second view.
class UIWindowRegiste : public AccountPanel {
public:
    void WhenCreated() override { Init(); }

    void OnClick_Signup_Confirm();
    void OnClick_Close();
    void RefleshIPRegiste();  // once more, on a spare server
    void ShowAccountData();   // the letter's link has been opened
    void ShowTips(int index) { ShowOnly(Find("registeContent/tips"), index); }

    bool CheckAccountValid(const std::string& text, bool showMsg) const { return CheckMail(text, showMsg); }
    bool RegisteCheckPasswordValid(const std::string& text, bool showMsg) const { return CheckPassword(text, true, showMsg); }
    static std::string EmailToLowerCase(const std::string& address);  // its host; empty if it has no name before an "@"

private:
    void Init();
    void Register();
    void OnRegistered(Err result, const std::string& address);
    void BackToLogin(const std::string& address);
    std::string Address() const;  // that is being registered, here or from the login's fields

    Ref<UIWindowAccount> uIWindowAccount;
    Ref<InputField> inputAccount, inputPassword, confirmInputPassword;
    Ref<DelayConfirm> registe_confirm_email_yours;
};
