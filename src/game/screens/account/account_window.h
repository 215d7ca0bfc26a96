#pragma once

#include "game/screens/account/account_panel.h"

// Logs the player in with a mail address, or asks for a new password. It lies over the cloud-save page until the server has let this
// device in. Its second view is that of UIWindowRegiste, on the same object.
class UIWindowAccount : public AccountPanel {
public:
    enum class ShowView { LoginView, RegisteView, UnKnown };
    inline static bool validateAccount = false;  // the server has let this device in
    Event<void(std::string)> onLoginSuccess;     // with the address as it was typed

    void WhenCreated() override { Init(); }
    void Init();
    void OnShown();
    void OnLogout();

    void OnClick_Login();
    void DefaultLogin();    // with what the device remembers, if that will do
    void RefleshIPLogin();  // once more, on a spare server
    void OnValidateAccount(Err result);
    static void SetRealName(std::uint32_t hash, const std::string& accountId, std::function<void()> onSuccess,
                            std::function<void()> onFail);

    bool CheckAccountValid(const std::string& text, bool showMsg) const { return CheckMail(text, showMsg); }
    bool CheckPasswordValid(const std::string& text, bool showMsg) const { return CheckPassword(text, false, showMsg); }
    bool CheckIsFrequentInvalid();  // counts an attempt; after too many the window is covered for a while
    void AddUsedAccounts(std::string account);
    void SetAccount(const std::string& account) { inputAccount->Set(account); }
    void ClearPassWord() { inputPassword->Set(""); }
    std::string GetCurrectAccount() const { return inputAccount->text; }
    std::string GetCurrectPW() const { return inputPassword->text; }

    void OnClick_ForgetPassword();
    void OnClick_ForceChangePassword();
    void OnClick_ForgetCancel();
    void OnClick_Signup();
    void OnClick_Signup_Confirm();
    void OnClick_Signup_Cancel() { trSignup->SetActive(false); }
    void OnClick_ShowPassword() { ShowPassword(true); }
    void OnClick_HidePassword() { ShowPassword(false); }

    void SetShowView(ShowView view);
    bool isShowLogin() const { return currectShowView == ShowView::LoginView; }
    void OnClick_LoginView() { SetShowView(ShowView::LoginView); }
    void OnClick_RegisteView() { SetShowView(ShowView::RegisteView); }
    void OnClick_Register() { OnClick_RegisteView(); }
    void OnClick_Close();
    void ShowTips(int index) { ShowOnly(Find("loginContent/tips"), index); }
    void UpdateArror();
    void ChangeExplainText() { Toggle(Find("registeContent/account/explain")); }
    void ShowWindow() { Get<Animator>()->SetBool("show", true); }
    void HideWindow() { Get<Animator>()->SetBool("show", false); }
    void ShowLoading();
    void HideLoading();

private:
    void Login(const std::string& account, const std::string& password);
    void OnLogin(Err result);
    void OnLoggedIn();
    void OnRealNameAnswer(Err result);
    void OnForceChangePassword(Err result);
    void ShowUsedAccounts();
    void ShowPassword(bool plain);
    void ShowHelpdesk();

    Ref<InputField> inputAccount, inputPassword, inputForgetAccount, inputNewPassword, inputConfirmNewPassword;
    Ref<Object> trForget, trSignup;
    Ref<Dropdown> usedAccountsDropdown;
    ShowView currectShowView = ShowView::LoginView;
    bool inited = false;
};
